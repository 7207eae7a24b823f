/*
 * Fills the rights of each access category and operating mode from the database. inicaptt
 * allocates the table, then lets CATACC set numbered rights and values, and five further tables
 * switch members of a set on or off against the defaults of access_rights. ini_cat_sio fills its
 * own sets by mode and does not need that table.
 */
#include "trunks/categories/access_categories.h"

#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/access_rights.h"

namespace {

constexpr int first_call_category = 1;

// What the set does not have is ignored.
template <std::size_t size>
void set_if_known(std::bitset<size> &set, int bit, bool value) {
    // The size is cast to int because a negative bit compared with an unsigned size would turn
    // into a huge number.
    if (bit >= 0 && bit < static_cast<int>(size)) set[bit] = value;
}

void take_right(access_rights &rights, int type, std::int16_t value) {
    enum { type_of_a = 1000, type_of_b, type_of_c };
    // Only the low byte counts, so 256 refuses the right. Types 1000 to 1002 lie outside the set
    // and pass through here without effect.
    set_if_known(rights.rights, type, byte(value) != 0);
    if (type == type_of_a) rights.value_a = byte(value);
    if (type == type_of_b) rights.value_b = byte(value);
    if (type == type_of_c) rights.value_c = value;
}

void init_cat_pub_acc() {
    public_access_category_table row;
    load_rows(row, "CATACC", [&] {
        if (!tabcataccptt.contains(row.id)) return report_unreadable("CATACC", row.id);
        by_operating_mode<access_rights> &category = tabcataccptt[row.id];
        take_right(category[night_mode], row.type, row.night);
        take_right(category[day_mode], row.type, row.day);
        take_right(category[mode_1], row.type, row.mode1);
        take_right(category[mode_2], row.type, row.mode2);
    });
}

// Each row names a member of one set, the lowest being `first`, that is `granted` or not.
template <class Set>
void load_members(access_category_table &&row, reported_table table, Set access_rights::*set, int first,
                  bool granted) {
    // The member pointer picks the set, so one loop serves five tables. With `first` 1, type 64
    // sets bit 63 and type 65 is ignored.
    load_rows(row, table, [&] {
        if (!tabcataccptt.contains(row.id)) return report_unreadable(table, row.id);
        by_operating_mode<access_rights> &category = tabcataccptt[row.id];
        if (category.contains(row.mode)) set_if_known(category[row.mode].*set, row.type - first, granted);
    });
}

void init_access_category() {
    if (!tabcataccptt.allocate(0, 31)) return report_no_memory("CATACC");
    init_cat_pub_acc();
    using table = access_category_table;
    // `granted` must be the opposite of the set's default in access_rights, or the rows would
    // change nothing.
    load_members(table("CATPUB"), "CATPUB", &access_rights::public_categories, first_call_category, true);
    load_members(table("CATBUS"), "CATBUS", &access_rights::business_categories, first_call_category, true);
    load_members(table("CATPRIV"), "CATPRIV", &access_rights::private_categories, first_call_category, false);
    load_members(table("CATTRKG"), "CATTRKG", &access_rights::trunk_groups, 0, false);
    load_members(table("CATNET2"), "CATNET2", &access_rights::networks, 0, false);
}

}  // namespace

void inicaptt() { init_access_category(); }

void ini_cat_sio() {
    sioAuthAccess = {};
    nfsio = -1;
    access_category_table row("CATSIO");
    load_rows(row, "CATSIO", [&] {
        // A row with id -1 gives its type to nfsio and still goes on to set its category below.
        if (row.id == -1) nfsio = row.type;
        if (sioAuthAccess.contains(row.mode))
            set_if_known(sioAuthAccess[row.mode], row.type - first_call_category, true);
    });
}
