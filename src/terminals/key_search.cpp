#include "terminals/key_search.h"

#include "attendant/hunt_groups.h"
#include "base/is_one_of.h"

namespace {

constexpr auto any = [](const typ_keyinfo &) { return true; };

// Reception groups, and what stands for one.
bool groupaccv1v2(int nulog, int group) {
    return reception_of(group) != nullptr || group == future_agent || get_acd_supervisions(nulog) > 0;
}

}  // namespace

int rectouc(int nulog, int function, int group) {
    const zdpost_tel &zd = ptdopost[nulog]->zd;
    const auto of_group = [group](const typ_keyinfo &key) { return key.grp == group; };
    switch (function) {
        case 15:
        case 19:
        case headset_key:
            return find_key(*zd.pt_rall, function, any);
        case group_entry_key:
            return find_key(*zd.pt_rall, function, of_group);
        case group_withdrawal_key:
        case group_supervision_key: {
            const bool one_group =
                groupaccv1v2(nulog, zd.hunt_group) ? !superv(nulog) : zd.typ_acd == acd_agent;
            return one_group ? find_key(*zd.pt_rall, function, any)
                             : find_key(*zd.pt_rall, function, of_group);
        }
        default:
            return -1;
    }
}

int HeadsetKeyActiv(int nulog) {
    const int key = rectouc(nulog, headset_key);
    return key != -1 && ptdopost[nulog]->zd.pt_rall->infotou[key].etat_tou == key_active ? key : -1;
}

bool mmcdu_unique(const ralpost &record) {
    const int first = find_key(record, multi_line_key, any);
    return first == -1 || find_key(record, multi_line_key, [&](const typ_keyinfo &key) {
                              return !same_number(key, record.infotou[first]);
                          }) == -1;
}

bool multiligne_avec_second(const zdpost_tel &zd) {
    return zd.postmultil && zd.pt_rall != nullptr &&
           find_key(*zd.pt_rall, multi_line_key,
                    [&](const typ_keyinfo &key) { return !(key.mcdutou() == zd.numan); }) != -1;
}
