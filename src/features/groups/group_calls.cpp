/*
 * Loads the lists behind group calls and prepares the stations and the operating class they use.
 * Broadcasts and radio users are held alike in two levels: a group or user list names member lists
 * or profiles by number, and these hold the telephone numbers, entered through enter_number.
 * Profiles that belong to a single station hang on the station itself. The last functions decide
 * from the type of a set whether it can use the intercom or the radio service.
 */
#include "features/group_calls.h"

#include <algorithm>

#include "attendant/broadcast/remote_context.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "base/remanent_memory.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "schema/groups.h"
#include "terminals/pseudo_station.h"
#include "trunks/class_of_service.h"

namespace {

bool takes_every_group_service(typterm type) {
    return is_one_of(type, {xj2_set, xj2_3g_set, ip_phone_137}) || isJQ_MtbaLoop(type);
}

template <class Groups>
void empty_groups(Groups &groups) {
    // -1 marks a place that names no list, so places without a row can be told from used ones.
    for (group_of_lists &group : groups) std::fill(group.begin(), group.end(), -1);
}

// False when memory is exhausted.
bool enter_number(DiffusionList *&list, int place, const char *number) {
    // The list is made with its first number. The pointer is taken by reference, so the new list
    // lands directly in the caller's table or station.
    if (list == nullptr) list = newtel<DiffusionList>();
    if (list == nullptr) return false;
    BTYRQ_numpack_TA1D packed;
    // The digits are stored packed, so their count has to be kept with them to unpack the number
    // again.
    const int length = compact(number, packed);
    list->set_number(place, packed, length);
    return true;
}

}  // namespace

void ini_diffusion_group() {
    // Emptied before the rows are read, so that entries from an earlier load do not survive.
    empty_groups(table_diffusion_group);
    conf_group_table group;
    load_rows(
        group, "CFNGROUP",
        [&] { table_diffusion_group[group.group_id][group.indice_of_list] = group.list_id; },
        [&] {
            sgnalinc_longjmp("CFNGROUP", "group_id", group.group_id,
                             {{"indice_of_list", group.indice_of_list}});
        });
    conf_list_table list;
    load_rows(
        list, "CFNLIST",
        [&] {
            if (!enter_number(table_diffusion_list[list.list_id], list.indice_in_list, list.no_member))
                report_no_memory("CFNLIST", 0);
        },
        [&] {
            sgnalinc_longjmp("CFNLIST", "list_id", list.list_id, {{"indice_in_list", list.indice_in_list}});
        });
}

// YRDLIST says which profiles a list has and YRDPROFIL which numbers a profile has. A profile is
// created by its own rows, whether or not a list names it.
void ini_yrd_user_list() {
    empty_groups(table_yrd_user_list);
    yrd_list_table list;
    load_rows(
        list, "YRDLIST", [&] { table_yrd_user_list[list.list_id][list.indice_of_profile] = list.profile_id; },
        [&] {
            sgnalinc_longjmp("YRDLIST", "list_id", list.list_id,
                             {{"indice_of_profile", list.indice_of_profile}});
        });
    yrd_profile_table profile;
    load_rows(
        profile, "YRDPROFIL",
        [&] {
            if (!enter_number(table_yrd_user_profile[profile.profile_id], profile.indice_in_profile,
                              profile.no_member))
                report_no_memory("YRDPROFIL");
        },
        [&] {
            sgnalinc_longjmp("YRDPROFIL", "profile_id", profile.profile_id,
                             {{"indice_in_profile", profile.indice_in_profile}});
        });
}

// Gives each station with a radio service an empty profile and sets the pointer of the others to
// null. Returns false at the first failed allocation; the stations behind it are then left
// untouched.
bool ini_all_profilinfo() {
    for (int nulog = 0; nulog <= highest_managed_station(); ++nulog) {
        poste_tel *station = ptdopost[nulog];
        if (station == nullptr) continue;
        station->zd.pt_profilinfo = nullptr;
        if (station->zd.yrd_service_type == 0) continue;
        station->zd.pt_profilinfo = newtel<DiffusionList>();
        if (station->zd.pt_profilinfo != nullptr) continue;
        report_no_memory("TABGFU");
        return false;
    }
    return true;
}

void ini_yrd_sub_profil() {
    constexpr int numbers_of_a_station = 27;
    // Has to come before the rows, because it replaces the profile of each station and would drop
    // numbers already entered.
    if (!ini_all_profilinfo()) return report_unreadable("SUBPROFIL");
    yrd_user_table row;
    load_rows(row, "SUBPROFIL", [&] {
        poste_tel *station = find_station(row.poste_id);
        if (station == nullptr || row.boucle_id < 0)
            return sgnalinc_data_inconsistent("SUBPROFIL", "nulog", row.poste_id,
                                              {{"boucle_nbr", row.boucle_id}, {"WITH_postel"}});
        // Valid places are 0 to 26; negative ones were refused together with unknown stations
        // above.
        if (row.boucle_id >= numbers_of_a_station)
            return sgnalinc_data_inconsistent(
                "SUBPROFIL", "nulog", row.poste_id,
                {{"invalid boucle_nbr", row.boucle_id}, {"MaxBoucleNbr", numbers_of_a_station}});
        if (!enter_number(station->zd.pt_profilinfo, row.boucle_id, row.numero))
            report_no_memory("SUBPROFIL");
    });
}

// Broadcasts call from stations of their own, one on each of these equipment numbers.
void ini_fict() {
    virtual_extension_pool = newtel<VirtualExtensionPool>();
    if (virtual_extension_pool == nullptr) report_no_memory(-1);
    const int first = equipment_of(first_virtual_extension);
    // With currMaxMember at 0 the body is not entered and no station is made.
    for (int neqt = first; currMaxMember != 0 && neqt < first + virtual_extensions; ++neqt) {
        // The first equipment number that fails ends the step. The incident is sent only if no
        // free station number can be taken either.
        if (init_diff_term(neqt)) continue;
        if (table_free_nulog_members.take() == -1) sgnalinc(2, incident_no_resource, 0, 4, -1);
        return;
    }
}

void init_clasexp_remote_add_on_conference_service() {
    operating_class &service = tacexp[remote_add_on_conference_class];
    // Clears the whole class first, so that the one right set below is the only one changed from
    // the defaults.
    service = {};
    service.remote_add_on_conference = true;
}

void ini_clexpart() { init_clasexp_remote_add_on_conference_service(); }

bool extension_is_compatible_with_intercom_service(typterm type) {
    return takes_every_group_service(type) || isQEVStation(type);
}

// Returns 0 when the set can use the service, otherwise the code of the reason. The type is judged
// before the service, so a set of the wrong type gets wrong_set for either service.
int extension_is_compatible_with_yrd_service(typterm type, int service) {
    constexpr int with_display_keys = 2, wrong_service = 292, wrong_set = 0xFEA;
    if (takes_every_group_service(type)) return 0;
    if (!isQEVStation(type) || isQEV_A(type)) return wrong_set;
    // The remaining sets are accepted for service 2 only: type 151 gives 0 with 2 and 292 with 1.
    return service == with_display_keys ? 0 : wrong_service;
}
