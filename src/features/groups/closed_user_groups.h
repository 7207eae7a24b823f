// Closed user groups: whom the members of a group may call, and who may call them. Stations and trunks name a
// list of groups.
#pragma once

#include <string>

#include "base/records.h"
#include "base/remanent_table.h"
#include "base/text.h"

struct tGfu_List {
    struct entry {
        typGfuAbs group;
        bool calls_out, is_called;  // from outside the group
    };
    base_string<8> name;
    bounded_array<entry, 0, 11> groups;
};
inline bounded_array<tGfu_List *, 0, 2199> tab_gfu;  // null: no such list

inline t_Gfu gfu_defaut;  // of who is in no group

// What a member is barred from, by the code of the restriction.
struct gfu_restriction {
    bool outgoing, incoming;
};
constexpr gfu_restriction gfuRESTversBOOL(int code) {
    return {code != 0 && code != 2, code != 0 && code != 1};
}

// Step: reads TABGFU and fills tab_gfu and gfu_defaut.
void ini_listgfu();
