// The keys of the sets, all of them programmed, and their repertories.
#include "schema/keys.h"

#include <optional>
#include <span>

#include "base/is_one_of.h"
#include "support/exchange/sets.h"
#include "terminals/key_record.h"
#include "terminals/station.h"

namespace {

// Whom a key names.
enum aim { nobody, own_set, partner, far_station, data_terminal };

// The digits come first and the number of whoever is named is appended, so "123#" with
// data_terminal dials the terminal behind that prefix. Whatever is left out means no function,
// nobody and no digits.
struct programmed_key {
    int type, function = 0;
    aim names = nobody;
    const char *digits = "";
};

constexpr int second_line = 29, ordered_line = 56, own_line = 57, forwarding = 49, redial = 20;
// The fixed layout of the first keys: 1 and 2 are lines, 3 is for boss or secretary, 4 is the
// headset, and the list for the kind of set begins at 5. function_of relies on these places.
constexpr int lines = 2, key_of_boss = 3, key_of_headset = 4, first_further_key = 5;

// What follows the keys that all sets have. The prefixes are the factory's.
constexpr programmed_key keys_of_an_office[] = {
    {prefix_key, 0, nobody, "51"},   // forwarding
    {number_key, 0, nobody, "487"},  // voice mail
    {special_key, forwarding},
    {special_key, redial},
    {function_key, second_line, own_set},
    {function_key, ordered_line, own_set},
    {function_key, own_line, own_set},
    {function_key, owner_key, partner},
    {function_key, voice_mail_supervision_key, partner},
    {function_key, 5, partner},
    {function_key, 26},
    {function_key, terminal_key, data_terminal},
    {data_terminal_key, 0, data_terminal},
    {data_key, 0, nobody, "12*345"},
    {data_key, 0, data_terminal, "123#"},
    {prefix_key, 0, nobody, "42"},
    {prefix_key, 0, nobody, "45"},
};
constexpr programmed_key keys_of_a_reception[] = {
    {number_key, 0, nobody, "481"},  // leaves the group
    {function_key, reception_group_key},
    {function_key, group_supervision_key},
};
constexpr programmed_key keys_of_an_agent[] = {{function_key, group_withdrawal_key},
                                               {function_key, group_entry_key}};

// The spans refer to the constant arrays themselves. function_of recognises an office set by
// comparing the pointer, so a copy of the array would not do.
std::span<const programmed_key> further_keys(station_kind kind) {
    if (kind == reception_sets) return keys_of_a_reception;
    if (kind == agents || kind == team_supervisors) return keys_of_an_agent;
    if (is_one_of(kind, {digital_sets, older_ip_sets, ip_sets})) return keys_of_an_office;
    return {};
}

class keyboard {
  public:
    // The site and the model are held by reference and must outlive the keyboard.
    keyboard(site &s, station_kind kind, int n, const installed_set &set)
        : s(s), kind_(kind), n_(n), set_(set), id_(std::to_string(s.stations[kind].nulog(n))) {}

    void add_keys() {
        s.rows<keyboard_table>(set_.keys, [&](auto &row, int index) { fill(row, 1 + index); });
        s.row<tabral_table>([&](auto &row) {
            row.poste_id = s.stations[kind_].nulog(n_);
            row.niv_son = n_ % 7;
            // Sets with fewer than four keys have no headset key, so they never have a headset in
            // use.
            row.exfutur1_act = set_.keys >= key_of_headset && n_ % 3 == 0;  // the headset is in use
            row.exsecret_act = row.exsecret_rep = set_.repertory > 0;
            // Every fifth set is forwarded, and only those get a destination.
            row.renvoi_sec = row.typdest_sec = n_ % 5 == 0 ? forwarded_at_once : not_forwarded;
            if (row.renvoi_sec != not_forwarded) row.numdest_sec = number_of(partner);
        });
    }

    // The first two sets of each model have it full.
    void add_repertory(bool full) {
        s.rows<repert_table>(full ? set_.repertory : std::min(set_.repertory, 3), [&](auto &row, int index) {
            row.poste_id = id_;
            row.key_id = std::to_string(index + 1);
            row.numero = outside_number(n_ + index);
            row.mnemo = "Home";
        });
    }

  private:
    void fill(keyboard_table &row, int key) {
        row.poste_id = id_;
        row.key_id = std::to_string(key);
        if (key % 4 == 1) row.mnemo = "Office";
        if (const std::optional<programmed_key> programmed = function_of(key)) {
            row.key_type = programmed->type;
            row.genrtou = programmed->function;
            // Function keys keep the number in mcdutou, all others in chiftp.
            const std::string number = programmed->digits + number_of(programmed->names);
            (programmed->type == function_key ? row.mcdutou : row.chiftp) = number;
            // The first two keys carry their own position, and every programmed key from the third
            // on carries 3.
            row.octet2 = std::min(key, key_of_boss);
            // Of the groups of attendants, fifty can have assistants.
            if (row.genrtou == attendant_supervision_key) row.inf_num = n_ % s.share(50);
        } else {
            // A key without a function dials a station if its place is even and an outside number
            // if it is odd. The locked ones, every eighth, are thus always among those for
            // stations.
            row.key_locked = key % 8 == 0;
            row.chiftp = key % 2 == 0 ? s.stations[kind_].number(n_ + key) : outside_number(n_ + key);
        }
    }

    // Nothing for a key that dials a number. Of two partners the first is the boss.
    std::optional<programmed_key> function_of(int key) const {
        constexpr int bosses_at_other_nodes = 500;
        const std::span<const programmed_key> further = further_keys(kind_);
        // Negative up to the last key of the list, 0 for the first key after it. The office list
        // has 17 entries on keys 5 to 21, so key 22 gives 0; the reception list has three, so
        // there it is key 8.
        const int behind_further = key - first_further_key - std::ssize(further);
        // The tests run from the fixed keys to the special cases, and the first match wins.
        if (key <= lines) return programmed_key{function_key, multi_line_key, own_set};
        if (key == key_of_headset) return programmed_key{function_key, headset_key};
        if (kind_ == handsets && key == key_of_boss && n_ < s.share(bosses_at_other_nodes))
            return programmed_key{function_key, boss_key, far_station};
        if (kind_ == reception_sets && behind_further == 0)
            return programmed_key{function_key, attendant_supervision_key};
        const bool has_data =
            kind_ == digital_sets ? has_data_port(kind_, n_) : owns_data_terminal(s, kind_, n_);
        if (has_data && behind_further == 1) return programmed_key{data_terminal_key};  // its own
        // Key 3 gives a negative value as well, so the lower bound is needed to keep it from
        // indexing before the list.
        if (key >= first_further_key && behind_further < 0) return further[key - first_further_key];
        // Sets are paired by flipping the lowest bit: 4 with 5, 6 with 7. Only office sets whose
        // partner exists go on to the boss and secretary keys; the last of an odd number has none,
        // and its key dials.
        if (further.data() != keys_of_an_office || (n_ ^ 1) >= s.stations[kind_].count) return std::nullopt;
        if (key == key_of_boss)
            return programmed_key{function_key, n_ % 2 == 0 ? secretary_key : boss_key, partner};
        // The boss is the even one of the pair, so only the odd one, the secretary, gets a key for
        // the boss's line.
        if (behind_further == 0 && n_ % 2 != 0) return programmed_key{function_key, boss_line_key, partner};
        return std::nullopt;
    }

    std::string number_of(aim named) const {
        const station_range &kind = s.stations[kind_];
        switch (named) {
            case own_set:
                return kind.number(n_);
            case partner:
                // A set without a partner names itself: of 7 sets, number 6 would pair with 7,
                // which does not exist.
                return kind.number((n_ ^ 1) < kind.count ? n_ ^ 1 : n_);
            case far_station:
                return s.far_station(n_);
            case data_terminal:
                return number(data_terminal_numbers, n_ % s.data_terminals);
            default:
                return "";
        }
    }

    site &s;
    const station_kind kind_;
    const int n_;
    const installed_set &set_;
    const std::string id_;
};

}  // namespace

void add_keys(site &s) {
    // Models are told apart by the address of their description, so for_each_set has to pass the
    // same object for every set of a model.
    std::map<const installed_set *, int> of_model;
    for_each_set(s, [&](station_kind kind, int n, const installed_set &set) {
        keyboard keys(s, kind, n, set);
        if (set.keys > 0) keys.add_keys();
        // The count is raised before the comparison, so the first and second set of a model get a
        // full repertory. This is done for sets without keys too.
        keys.add_repertory(++of_model[&set] <= 2);
    });
}
