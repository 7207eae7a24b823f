/*
 * Programs the keys of the consoles from ATT_KEY and keeps track of which stations they show. Each
 * row becomes a key_row, which writes the key into the console's set and, for keys that take
 * calls, has set_button make the call record. When the rows are read, the computed keys are made
 * from the programmed ones. Each station shown carries a set of bits, one per console; loading
 * sets them, pai_ok relies on them and del_PAI clears them.
 */
#include "attendant/consoles/console_keys.h"

#include <algorithm>

#include "attendant/consoles/call_keys.h"
#include "attendant/entities.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/attendants.h"
#include "terminals/keys/keys.h"
#include "translator/number_classes.h"
#include "trunks/trunk_groups.h"

namespace {

ralpost &set_of(int console) {
    if (tabopc[console] == nullptr) trap();
    return *tabopc[console]->station->zd.pt_rall;
}

// The station that a key shows, null when it is another key.
poste_tel *station_on(const typ_keyinfo &key) {
    return key.grp == console_station_key ? find_station(key.inf_num) : nullptr;
}

// One row of ATT_KEY, for a console that exists. Traps when its set has no such key.
class key_row {
  public:
    // Holds references to the loader's row and to the key inside the set, so it must not outlive
    // the row being loaded.
    explicit key_row(const att_key_table &row) : row(row), key_(set_of(row.att_id).infotou[row.key_id]) {}

    bool load();  // false ends the table

  private:
    void load_station_key();
    bool load_call_key();
    bool load_trunk_group_key();

    // The digits are stored packed, and nbdig says how many of them count.
    void take_number(int length) {
        const BTYRQ_numunpack_TA1D number = ToNumunpack(row.chiftp, length);
        key_.nbdig = byte(compact(number, key_.numero, number.length()));
    }
    // The entities are checked first because test_button_PCOTs needs them to exist. With `loading`
    // true, miscellaneous calls already on another key are refused too.
    bool may_serve(std::uint32_t mask, key_entities entities) const {
        if (!tabopc[row.att_id]->keys.contains(row.key_id)) trap();
        return check_entities_existence(entities) &&
               test_button_PCOTs(row.att_id, row.key_id, mask, entities, true);
    }
    void report(incident_detail what) const {
        sgnalinc_data_inconsistent("ATT_KEY", "att_id", row.att_id, {{"key_id", row.key_id}, what});
    }
    // The key stays on the set as an empty number key, and loading goes on with the next row.
    void refuse() const {
        report({"key_type", row.key_type});
        empty_console_key(row.att_id, row.key_id);
    }

    static constexpr int directory_number = 8, any_number = 30;  // digits
    const att_key_table &row;
    typ_keyinfo &key_;
};

bool key_row::load() {
    key_.genrtou = byte(row.key_id);
    key_.grp = byte(row.key_type);
    key_.etat_tou = key_inactive;
    // Stays -1 for a number key and for types that the switch does not name.
    key_.inf_num = -1;
    if (row.key_id <= last_programmed_key) tabopc[row.att_id]->key_labels[row.key_id] = row.label.c_str();

    switch (row.key_type) {
        case console_station_key:
            load_station_key();
            break;
        case console_value_key:
        case console_second_value_key:
            key_.inf_num = row.info;
            break;
        case console_call_key:
            return load_call_key();
        case console_number_key:
            take_number(any_number);
            break;
        case console_service_key:
            // One byte is kept: 259 becomes 3.
            key_.inf_num = byte(row.info);
            take_number(directory_number);
            break;
        case console_trunk_group_key:
            return load_trunk_group_key();
        default:
            break;
    }
    return true;
}

// The station is named by its number, or else by its logical number.
void key_row::load_station_key() {
    // The number wins over `info` when both are given. One that leads to no local station refuses
    // the key without falling back on `info`.
    int nulog = row.info;
    if (const std::string number = sup_blank(row.chiftp); !number.empty()) {
        std::int16_t designated;
        if (!mcdu_loc_station(number.c_str(), &designated)) return refuse();
        nulog = designated;
    }
    // A reference to the station's own pointer, so that the set of bits made for its first console
    // stays with the station. Without memory the key keeps the value -1 and loading goes on.
    std::bitset<max_consoles> *&consoles = station_of(nulog).zd.pt_ope_bits;
    if (consoles == nullptr) consoles = newtel<std::bitset<max_consoles>>();
    if (consoles == nullptr) return sgnalinc_newtel("ATT_KEY", "pointer", "liste_pai_ope");
    consoles->set(row.att_id);
    key_.inf_num = nulog;
}

// The column is signed but the mask is a row of bits: -32768 becomes 0x8000, bit 15 alone.
Key_entity slot(std::int16_t entity, std::int16_t mask) { return {entity, static_cast<std::uint16_t>(mask)}; }

// A key that may not serve its types is emptied and answers true, so the table goes on; a failure
// of set_button answers false and ends it.
bool key_row::load_call_key() {
    const Key_entity entities[] = {slot(row.entity1, row.PCOTs1), slot(row.entity2, row.PCOTs2),
                                   slot(row.entity3, row.PCOTs3), slot(row.entity4, row.PCOTs4),
                                   slot(row.entity5, row.PCOTs5), slot(row.entity6, row.PCOTs6),
                                   slot(row.entity7, row.PCOTs7), slot(row.entity8, row.PCOTs8)};
    const auto mask = static_cast<std::uint32_t>(row.PCOTs);
    if (!may_serve(mask, entities)) {
        refuse();
        return true;
    }
    if (set_button(row.att_id, row.key_id, mask, entities)) return true;
    report({"set_button"});
    return false;
}

bool key_row::load_trunk_group_key() {
    const Key_entity entities[] = {slot(row.entity1, row.PCOTs1)};
    donfais *group = record_at(faisceaux, row.info);
    entity_record *entity = record_at(tb_entite, row.entity1);
    // The order counts: the entity's record is tested before may_serve, and `group` before its
    // entity is read. The group must belong to the entity whose calls the key takes.
    if (entity == nullptr || !may_serve(0, entities) || group == nullptr || group->entity != row.entity1) {
        report_inconsistent("ATT_KEY", row.key_id);
        empty_console_key(row.att_id, row.key_id);
        return true;
    }
    key_.inf_num = row.info;
    take_number(directory_number);
    if (!set_button(row.att_id, row.key_id, 0, entities)) {
        report_no_memory("ATT_KEY");
        return false;
    }
    // Counted after set_button has succeeded, so that a refused or failed key leaves no trace in
    // the counters.
    ++group->attendant_keys;
    ++entity->trunk_group_keys;
    return true;
}

}  // namespace

// Touches the set's key alone: the call record, the label and the bits of a station shown there
// are left as they are. A key number outside the set is passed over.
void empty_console_key(int console, int key) {
    ralpost &set = set_of(console);
    if (!set.infotou.contains(key)) return;
    typ_keyinfo &info = set.infotou[key];
    info.grp = console_number_key;
    info.inf_num = info.nbdig = 0;
    info.numero = {};
}

bool pai_ok(int console, int key, int nulog) {
    const poste_tel *station = find_station(nulog);
    if (station == nullptr) return false;
    const ralpost &set = set_of(console);
    // A station without this console's bit is on none of its keys, which saves the search. This
    // holds as long as whoever puts a station on a key also sets the bit.
    if (station->zd.pt_ope_bits == nullptr || !station->zd.pt_ope_bits->test(console)) return true;
    for (int other = 1; other <= last_key(set); ++other)
        if (other != key && station_on(set.infotou[other]) == station) return false;
    return true;
}

// Finds the stations through the keys' present contents, so it must run before those keys are
// emptied or given another value; afterwards the bits could no longer be found.
void del_PAI(int console, int first, int last) {
    const ralpost &set = set_of(console);
    for (int key = first; key <= std::min(last, last_key(set)); ++key) {
        const poste_tel *station = station_on(set.infotou[key]);
        if (station != nullptr && station->zd.pt_ope_bits != nullptr) station->zd.pt_ope_bits->reset(console);
    }
}

void ini_att_key() {
    att_key_table row;
    const int rows = load_rows(
        row, "ATT_KEY",
        [&] {
            // A row for a console that does not exist is reported and skipped; the table goes on.
            if (tabopc[row.att_id] != nullptr) return key_row(row).load();
            sgnalinc_data_inconsistent("ATT_KEY", "pointer", "tabopc[]", {{"att_id", row.att_id}});
            return true;
        },
        [&] {
            sgnalinc_longjmp("ATT_KEY", "attribute id", row.att_id, {{"key id", row.key_id}});
        });
    // Waits until the whole table is read, since the computed keys depend on what the programmed
    // ones serve. A negative count of rows leaves them unmade.
    for (int console = 0; rows >= 0 && console < max_consoles; ++console)
        if (tabopc[console] != nullptr && !set_pprg_buttons(console)) return report_no_memory("ATT_KEY");
}
