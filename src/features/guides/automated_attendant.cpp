// Loads the menus of the automated attendant. A leaf is taken from its row by the types of its actions; once
// all are there, a walk looks for menus that are too deep. The smaller tables follow, one step each.
#include "features/guides/automated_attendant.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <utility>

#include "attendant/entities.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "base/trace.h"
#include "check/data_file.h"
#include "check/row_loop.h"
#include "schema/attendants.h"

namespace {

// Where in a leaf an action stands.
enum action_place { at_time_out = 1, at_first_key = 2, at_other_keys = 4, anywhere = 7 };

// The actions that carry something, and where they do.
constexpr struct {
    std::uint8_t type;
    // A sum of action_place values; anywhere is 1 + 2 + 4.
    int places;
    // Whether the action uses the leaf, the telephone number or both.
    bool leaf, number;
} operands[] = {
    {8, anywhere, false, true},     {go_to_leaf, anywhere, true, false}, {13, anywhere, false, true},
    {17, at_first_key, true, true}, {18, at_first_key, true, true},      {19, at_time_out, true, true},
};

// Builds an action and copies only the operands that its type has at this place. Type 17 keeps its
// leaf and number at the first key, but at the time-out or another key both stay empty, whatever
// the row holds.
typeaction action_of(action_place place, int type, int leaf, const char *number) {
    typeaction action{byte(type), 0, {}};
    for (const auto &operand : operands) {
        if (operand.type != action.type || (operand.places & place) == 0) continue;
        if (operand.leaf) action.leaf = byte(leaf);
        if (operand.number) action.mcdu = conv_char_en_mcdu(number);
    }
    // The leaf later serves as an index from 1 to menu_leaves, so a higher one must not get into
    // the table.
    if (action.type == go_to_leaf && action.leaf > menu_leaves) trap();
    return action;
}

// The result is the number of key columns that load_leaf reads. It has four of them, so no type
// may be given more.
int keys_of_leaf_type(int type) { return value_of(type, {{{2, 4}, 4}, {{6, 7}, 1}}); }

void load_leaf(const class_oaileave_table &row) {
    const struct {
        const cql_char &key;
        int type;
        const cql_char &number;
        int follow;
    } columns[] = {{row.q23_1, row.act_type_1, row.mcdu_1, row.follow_1},
                   {row.q23_2, row.act_type_2, row.mcdu_2, row.follow_2},
                   {row.q23_3, row.act_type_3, row.mcdu_3, row.follow_3},
                   {row.q23_4, row.act_type_4, row.mcdu_4, row.follow_4}};
    // The columns leave and mcdu belong to the time-out action; those of the keys carry a number.
    // The keys start empty, so a key that the leaf type does not have keeps no action, even if its
    // columns are filled.
    menu_leaf leaf{byte(row.lea_type),
                   row.aux_ton,
                   row.time,
                   row.diff_nb,
                   action_of(at_time_out, row.time_out_act, row.leave, row.mcdu),
                   {}};
    for (int key = keys_of_leaf_type(leaf.lea_type); key >= 1; --key) {
        // Keys count from 1 and columns from 0.
        const auto &column = columns[key - 1];
        if (key <= 2) Trace("inioaileave lea_num=%d q23_%d=%s\n", +row.lea_num, key, column.key.c_str());
        leaf.keys[key] = {conv_touche(column.key), action_of(key == 1 ? at_first_key : at_other_keys,
                                                             column.type, column.follow, column.number)};
    }
    // Stored as a whole, so nothing of an earlier leaf with this number remains.
    ptab_feuille_OAI[row.lea_num] = leaf;
}

// Treats the leaves as a graph, with a link for each action that goes to another leaf, and looks
// for starts from which six links can be followed without meeting a leaf twice. reached_ holds the
// leaves that belong to a menu already walked, so that one deep menu is reported at its top and
// not again at each leaf below.
class menu_walk {
  public:
    // Reads ptab_feuille_OAI once, so the leaves have to be loaded before a walk is made.
    menu_walk() {
        for (int number = 1; number <= menu_leaves; ++number) {
            const menu_leaf &leaf = ptab_feuille_OAI[number];
            link(number, leaf.time_out);
            for (const menu_leaf::key_action &key : leaf.keys) link(number, key.action);
        }
    }

    // To be asked of the leaves in rising order. The walk from a leaf that an earlier walk has come to goes
    // to any depth; that from a new one ends where the menu is too deep.
    bool is_top_of_deep_menu(int start) {
        // In a chain from leaf 1 to 9, the walk from 1 reaches 2 to 7 and reports 1. Leaf 2 is
        // then already reached; the walk from it marks 8 and 9 too, so neither is taken for a top.
        if (reached_[start]) {
            reach_all_behind(start);
            return false;
        }
        // Marks the leaves below before the answer is known, since they are no tops even if this
        // menu is not too deep.
        reach_near(start);
        return has_path(start, too_many_links);
    }

  private:
    // Six links join seven leaves, one link more than the five levels that are allowed.
    static constexpr int too_many_links = 6;
    using leaf_set = bounded_array<bool, 1, menu_leaves>;

    void link(int from, const typeaction &action) {
        // Leaf 0 stands for no leaf and lies outside links_, which starts at 1.
        if (action.type == go_to_leaf && action.leaf != 0) links_[from].push_back(action.leaf);
    }

    void reach_all_behind(int leaf) {
        // Marked before going deeper, which ends the recursion when links lead in a circle and
        // saves walking a shared part twice.
        if (std::exchange(exhausted_[leaf], true)) return;
        reached_[leaf] = true;
        for (const int next : links_[leaf]) reach_all_behind(next);
    }

    // Goes level by level, up to six links from the start. The start counts as seen from the
    // beginning, so a link back to it does not mark it as reached.
    void reach_near(int start) {
        leaf_set seen{};
        seen[start] = true;
        std::vector<int> level{start};
        // Each round takes the old level out of the vector and leaves it empty for the next one.
        for (int links = 1; links <= too_many_links; ++links)
            for (const int leaf : std::exchange(level, {}))
                for (const int next : links_[leaf]) {
                    // A leaf found by a shorter way is not entered again, so it appears on its
                    // nearest level only.
                    if (std::exchange(seen[next], true)) continue;
                    reached_[next] = true;
                    level.push_back(next);
                }
    }

    // Tells whether a path with this many more links goes on from the leaf. Two leaves that lead
    // to each other give no deep path, because a leaf already on the path is refused.
    bool has_path(int leaf, int links) {
        // Comes before the count of links, so that a last link back into the path does not count
        // as the sixth.
        if (on_path_[leaf]) return false;
        if (links == 0) return true;
        on_path_[leaf] = true;
        const bool found =
            std::ranges::any_of(links_[leaf], [&](int next) { return has_path(next, links - 1); });
        // Taken off again on the way back, because another path may pass through this leaf.
        on_path_[leaf] = false;
        return found;
    }

    bounded_array<std::vector<int>, 1, menu_leaves> links_;
    leaf_set reached_{}, exhausted_{}, on_path_{};
};

// A character gives its lowest bit, so that "1" sets a right.
std::bitset<8> rights_of(std::string_view text) {
    // The second and third characters change places: "01" sets bit 2, and "001" sets bit 1.
    constexpr int bit_of_character[] = {0, 2, 1, 3, 4, 5, 6, 7};
    std::bitset<8> rights;
    // A shorter text leaves the remaining rights unset, and characters after the eighth are
    // ignored.
    for (std::size_t i = 0; i < std::min(text.size(), rights.size()); ++i)
        rights[bit_of_character[i]] = (text[i] & 1) != 0;
    return rights;
}

// The night guide comes first, as in the names of the columns; a swap would compile without a
// word.
night_and_day guides_of(int night, int day) { return {byte(night), byte(day)}; }

void load_exactly(cql_table &row, reported_table table, int expected, row_action load) {
    const int rows = load_rows(row, table, load);
    // A negative result is a failed load and no count, so it is not compared with the expected
    // number.
    if (rows >= 0 && rows != expected) report_inconsistent(table, rows);
}

}  // namespace

// Turns the text of a key column into a key code, or bad_menu_key when it names none. A single
// character is looked up as the key itself, while a longer text is read as the code in decimal.
std::uint8_t conv_touche(const char *text) {
    // The position is the code: "1" gives 1, "0" gives 10, "*" gives 11 and "D" gives 16.
    constexpr std::string_view keys = "-1234567890*#ABCD";
    const int length = static_cast<int>(std::strlen(text));
    Trace("conv_touche strlen(c)=%d\n", length);
    if (length == 1)
        return keys.find(*text) == keys.npos ? bad_menu_key : byte(static_cast<int>(keys.find(*text)));
    const int code = std::atoi(text);
    return code >= digit_1 && code <= digit_D ? byte(code) : bad_menu_key;
}

// Gives the top leaf of each menu that is too deep. The rising order of the loop is what
// is_top_of_deep_menu relies on.
std::vector<int> too_deep_menus() {
    menu_walk walk;
    std::vector<int> tops;
    for (int start = 1; start <= menu_leaves; ++start)
        if (walk.is_top_of_deep_menu(start)) tops.push_back(start);
    return tops;
}

void inioaiglob() {
    // Makes the record that later steps add to, so this step has to run before them; they skip
    // their part when there is none.
    pDonneeGlobaleOAI = newtel<automated_attendant_data>();
    if (pDonneeGlobaleOAI == nullptr) return report_no_memory("OAIGLOBAL");
    // The flags take byte 0, and the settings follow one byte each from offset 1.
    fixed_record file(24);
    read_data_file("OAIGLOBAL.dat", "OAIGLOBAL.dat", file);
    pDonneeGlobaleOAI->flags = file.get<std::uint8_t>(0);
    int offset = 1;
    for (std::uint8_t &setting : pDonneeGlobaleOAI->settings) setting = file.get<std::uint8_t>(offset++);
}

void inioaileave() {
    if (!ptab_feuille_OAI.allocate(1, menu_leaves)) return report_no_memory("OAILEAVE");
    class_oaileave_table row;
    // After a failed load the menus may be incomplete, so their depth is not judged.
    if (load_rows(row, "OAILEAVE", [&] { load_leaf(row); }) < 0) return;
    for (const int leaf : too_deep_menus())
        sgnalinc_data_inconsistent("OAILEAVE", "More than 5 level on leaf ", leaf, -1, -1);
}

void ini_oai_guide_aagm() {
    if (!ptab_affect_feuille_AAGM.allocate(0, 15)) return report_no_memory("OAIAAGM");
    oaiaagm_table row;
    // One row holds the guides of all 16 rights for one installation state and one called party.
    // In the table the right is the first index, so a row is spread over 16 entries.
    load_exactly(row, "OAIAAGM", 4, [&] {
        const std::int16_t guides[] = {row.Right0,  row.Right1,  row.Right2,  row.Right3,
                                       row.Right4,  row.Right5,  row.Right6,  row.Right7,
                                       row.Right8,  row.Right9,  row.Right10, row.Right11,
                                       row.Right12, row.Right13, row.Right14, row.Right15};
        int right = 0;
        for (const int guide : guides)
            ptab_affect_feuille_AAGM[right++][row.instal_state_id][row.called_party] = byte(guide);
    });
}

void ini_oai_guide_pre_decroche() {
    if (!ptab_affect_pre_decroche.allocate(0, 7)) return report_no_memory("OAIPREDEC");
    oaipredec_table row;
    const int rows = read_rows(row, [&] {
        const night_and_day guides[] = {guides_of(row.Int1DirGuide_Night, row.Int1DirGuide_Day),
                                        guides_of(row.Int2DirGuide_Night, row.Int2DirGuide_Day),
                                        guides_of(row.Pres1Guide_Night, row.Pres1Guide_Day),
                                        guides_of(row.Pres2Guide_Night, row.Pres2Guide_Day),
                                        guides_of(row.Pres3Guide_Night, row.Pres3Guide_Day),
                                        guides_of(row.Pres4Guide_Night, row.Pres4Guide_Day),
                                        guides_of(row.Pres5Guide_Night, row.Pres5Guide_Day),
                                        guides_of(row.Pres6Guide_Night, row.Pres6Guide_Day)};
        // The order of the list gives the index: 0 and 1 are the directory guides, 2 to 7 the
        // presentation guides.
        std::ranges::copy(guides, ptab_affect_pre_decroche.begin());
        if (pDonneeGlobaleOAI != nullptr) {
            // These two flags replace what OAIGLOBAL.dat gave for them. Only 1 sets a flag; any
            // other value clears it.
            pDonneeGlobaleOAI->flags[automated_attendant_data::Ok_free_att] = row.Ok_free_att == 1;
            pDonneeGlobaleOAI->flags[automated_attendant_data::Ok_busy_att] = row.Ok_busy_att == 1;
        }
        // False ends the reading after the first row.
        return false;  // the table has one row
    });
    // A table that can't be read and one without a row are told apart: the first gives a negative
    // count, the second 0.
    if (rows < 0) report_unreadable("OAIPREDEC");
    if (rows == 0) report_inconsistent("OAIPREDEC", 0);
}

void ini_oai_calling_attrib() {
    if (!ptab_attribut_OAI.allocate(0, 31)) return report_no_memory("OAIATTRIB");
    taboaiattr_table row;
    // One row is expected for each right from 0 to 31, and another count is reported after the
    // rows have been stored.
    load_exactly(row, "OAIATTRIB", 32,
                 [&] { ptab_attribut_OAI[row.Calling_right_id] = rights_of(row.Calling_rights.c_str()); });
}

void initoaitree() {
    if (!ptab_affect_feuille_OA.allocate(1, 64)) return report_no_memory("OAITREE");
    oaitree_table row;
    // The number of rows is not checked here, unlike for the tables of rights.
    load_rows(row, "OAITREE", [&] { ptab_affect_feuille_OA[row.tr_id] = byte(row.leave); });
}

void ini_oai_called_rights() {
    if (!ptab_categorie_droit_OAI.allocate(0, 31)) return report_no_memory("OAIRIGHT");
    oairight_table row;
    // Each row joins the rights of a called party, read as for the callers, with its two guides.
    load_exactly(row, "OAIRIGHT", 32, [&] {
        ptab_categorie_droit_OAI[row.Called_right_id] = {
            rights_of(row.Called_rights.c_str()), byte(row.Presentation_guide), byte(row.Directory_guide)};
    });
}

void inioaiaccess() {
    if (!ptab_affect_arbre_OA.allocate(1, 8)) return report_no_memory("OAIACCESS");
    oaiaccess_table row;
    // Each row describes one access. The position of a pair in the list is the right it belongs
    // to, so the 32 pairs have to stay in rising order.
    load_rows(row, "OAIACCESS", [&] {
        ptab_affect_arbre_OA[row.access] = {
            {guides_of(row.night_right0, row.day_right0),   guides_of(row.night_right1, row.day_right1),
             guides_of(row.night_right2, row.day_right2),   guides_of(row.night_right3, row.day_right3),
             guides_of(row.night_right4, row.day_right4),   guides_of(row.night_right5, row.day_right5),
             guides_of(row.night_right6, row.day_right6),   guides_of(row.night_right7, row.day_right7),
             guides_of(row.night_right8, row.day_right8),   guides_of(row.night_right9, row.day_right9),
             guides_of(row.night_right10, row.day_right10), guides_of(row.night_right11, row.day_right11),
             guides_of(row.night_right12, row.day_right12), guides_of(row.night_right13, row.day_right13),
             guides_of(row.night_right14, row.day_right14), guides_of(row.night_right15, row.day_right15),
             guides_of(row.night_right16, row.day_right16), guides_of(row.night_right17, row.day_right17),
             guides_of(row.night_right18, row.day_right18), guides_of(row.night_right19, row.day_right19),
             guides_of(row.night_right20, row.day_right20), guides_of(row.night_right21, row.day_right21),
             guides_of(row.night_right22, row.day_right22), guides_of(row.night_right23, row.day_right23),
             guides_of(row.night_right24, row.day_right24), guides_of(row.night_right25, row.day_right25),
             guides_of(row.night_right26, row.day_right26), guides_of(row.night_right27, row.day_right27),
             guides_of(row.night_right28, row.day_right28), guides_of(row.night_right29, row.day_right29),
             guides_of(row.night_right30, row.day_right30), guides_of(row.night_right31, row.day_right31)}};
        const std::int16_t entity = row.entity_id;
        // An entity without a record is stored as 0, so tb_entite has to be filled before this
        // step.
        const bool exists = record_at(tb_entite, entity) != nullptr;
        if (pDonneeGlobaleOAI != nullptr) pDonneeGlobaleOAI->entities[row.access] = exists ? entity : 0;
    });
}

void initoaistat() {
    // Only makes room, with the same numbers as the leaves; no rows are read.
    if (!ptab_cpt_stat_OAI.allocate(1, menu_leaves)) report_no_memory("OAISTAT");
}
