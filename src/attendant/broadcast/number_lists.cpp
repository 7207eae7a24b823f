// The lists of numbers that group calls load.
#include <algorithm>

#include "features/group_calls.h"

void DiffusionList::set_number(int place, const BTYRQ_numunpack_TA1D &number) {
    BTYRQ_numpack_TA1D packed;
    const int length = compact(number, packed, number.length());
    set_number(place, packed, length);
}

// An entry of length 0 is empty, whatever digits it holds, so a blank number is returned.
BTYRQ_numpack_TA1D DiffusionList::get_number(int place) const {
    return entries[place].length == 0 ? BTYRQ_numpack_TA1D{} : entries[place].number;
}

int DiffusionList::nb_members_in_list() const {
    return static_cast<int>(
        std::count_if(entries.begin(), entries.end(), [](const entry &one) { return one.length != 0; }));
}

// Searches from the end and gives -1 for an empty list. Gaps count here: places 0, 3 and 10 give
// 10, where nb_members_in_list gives 3.
int DiffusionList::ind_last_member_in_list() const {
    int place = entries.highest();
    while (place >= 0 && entries[place].length == 0) --place;
    return place;
}
