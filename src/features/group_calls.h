// Numbers that are called together: by broadcasts, and by the push-to-talk users of radio conferences.
#pragma once

#include <array>

#include "base/digits.h"
#include "base/remanent_table.h"
#include "terminals/type.h"

struct DiffusionList {
    struct entry {
        std::int16_t length;  // 0: none
        BTYRQ_numpack_TA1D number;
    };
    bounded_array<entry, 0, 27> entries;

    void set_number(int place, const BTYRQ_numpack_TA1D &number, int length) {
        entries[place] = {static_cast<std::int16_t>(length), number};
    }
    void set_number(int place, const BTYRQ_numunpack_TA1D &number);
    int get_number_length(int place) const { return entries[place].length; }
    BTYRQ_numpack_TA1D get_number(int place) const;  // all zero when there is none
    int nb_members_in_list() const;
    int ind_last_member_in_list() const;  // -1 for an empty list
};

// A group names up to twelve lists by their number, -1 none.
using group_of_lists = bounded_array<std::int16_t, 0, 11>;

// Of broadcasts.
inline bounded_array<DiffusionList *, 0, 255> table_diffusion_list;  // null: no such list
inline bounded_array<group_of_lists, 0, 255> table_diffusion_group;

// Of radio conferences, whose lists are called profiles. A station's own numbers are its pt_profilinfo.
inline bounded_array<DiffusionList *, 0, 383> table_yrd_user_profile;
inline bounded_array<group_of_lists, 0, 31> table_yrd_user_list;

// Gives every station that uses push-to-talk an empty pt_profilinfo. False, and reported, without memory.
bool ini_all_profilinfo();

// Fills the operating class that lets a station add a party to a conference of another node.
void init_clasexp_remote_add_on_conference_service();
// Step: does that. Needs the operating classes.
void ini_clexpart();

// Step: reads CFNGROUP and CFNLIST and fills table_diffusion_group and table_diffusion_list.
void ini_diffusion_group();

// Step: reads YRDLIST and YRDPROFIL and fills table_yrd_user_list and table_yrd_user_profile.
void ini_yrd_user_list();

// Step: reads SUBPROFIL and fills pt_profilinfo of each station. Needs the stations.
void ini_yrd_sub_profil();

// Step: creates virtual_extension_pool and the stations from which broadcasts call. Needs ini_diff_member.
void ini_fict();

// Asked by the running exchange.

// Which sets can talk in the two services: 0, or why not.
bool extension_is_compatible_with_intercom_service(typterm type);
int extension_is_compatible_with_yrd_service(typterm type, int service);
