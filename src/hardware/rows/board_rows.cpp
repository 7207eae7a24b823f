// Racks first, then boards of KRV3 racks with the rows that depend on them, then boards of the older racks.
#include "hardware/rows/board_rows.h"

#include <algorithm>
#include <cstring>

#include "base/incidents.h"
#include "base/is_one_of.h"
#include "base/text.h"
#include "base/trace.h"
#include "hardware/board_types.h"
#include "hardware/boards/clock_sources.h"
#include "hardware/coupler.h"
#include "hardware/equipment.h"
#include "hardware/rack.h"
#include "hardware/rows/board_defaults.h"
#include "hardware/virtual_couplers.h"
#include "sql/quotes.h"

namespace {

// A query that fails counts as 0 rows, so callers cannot tell an empty table from an error by this
// answer.
int count(const char *statement, sql_values values) {
    std::int32_t rows = 0;
    return sql1(statement, values, &rows) == 0 ? rows : 0;
}

// A change that concerns no row is as good as done.
int done(int code) { return code == sql_no_row ? 0 : code; }

constexpr int text_refused = sql_unknown_operation;  // one with a quote
// The texts checked here are written as they come; insert_krv_board and update_krv_board ask this
// before they touch the board or the database.
bool has_quote(const hardconf_table &board) {
    return any_has_quote(board.ctl_id, board.vg_lang_one, board.vg_lang_two, board.vg_lang_three,
                         board.vg_lang_four, board.list_of_used_ts, board.serial_nb);
}

// What programs of all ages have written reads alike.
int tidied(int code, hardconf_table &board) {
    if (code != 0) return code;
    // Negative counts become 0: a stored -1 is read as 0, a stored 4 stays 4.
    board.compress_nb = std::max<std::int16_t>(board.compress_nb, 0);
    board.nb_ubac = std::max<std::int16_t>(board.nb_ubac, 0);
    // Folds every non-zero value into 1, so that callers can compare with 1.
    board.teleserv_incid = board.teleserv_incid != 0;
    for (cql_char *text :
         {&board.ctl_id, &board.vg_lang_one, &board.vg_lang_two, &board.vg_lang_three, &board.vg_lang_four})
        *text = sup_blank(text->c_str());
    return 0;
}

int tidied(int code, class_rack_table &rack) {
    if (code == 0) rack.teleserv_incid = rack.teleserv_incid != 0;
    return code;
}

int tidied(int code, usconfig_table &board) {
    if (code == 0) board.ctl_id = sup_blank(board.ctl_id);
    return code;
}

}  // namespace

// Starts a row that belongs to no place: the position and the associated position are nowhere and
// the type is no_board, so a caller must set them before the row is stored.
board_rec::board_rec() {
    crystal = cpl_nb = asso_cryst = asso_cpl = nowhere;
    cpl_type = no_board;
    sync_prio = no_clock_source;
    us_type = 29;
    ctl_id = "XXXXXXXXXXXXXXX";
    vg_lang_one = vg_lang_two = vg_lang_three = vg_lang_four = "000";
    teleserv_incid = par_by_def = mutual_aid = volume_sys = T1_mode = conf_n_type = mg_zone_paging = 1;
}

// Delegates first, so the fields not named here keep the defaults of a new row. The arguments are
// narrowed to the 16 bits of the columns.
board_rec::board_rec(int crystal_, int coupler, int type) : board_rec() {
    crystal = static_cast<std::int16_t>(crystal_);
    cpl_nb = static_cast<std::int16_t>(coupler);
    cpl_type = static_cast<std::int16_t>(type);
}

// The base constructor runs first and what follows overrides it; us_type, for instance, is 29
// after the base and 0 here.
own_board::own_board(int crystal, int coupler, int type) : board_rec(crystal, coupler, type) {
    us_type = 0;
    short_two = 1;
    list_of_used_ts = "01111111111111110111111111111111";
    radio_cpl_nb = nowhere;
    t200 = t201 = 100;
    t203 = 1000;
    n200 = 3;
    n201 = 260;
    ks_s0t0 = 1;
    kp_s0t0 = 3;
    ks_t2 = kp_t2 = 7;
    tbl_itsig = 16;
    ethernet_used = own_ethernet;
}

// The identifier starts as nowhere, so it must be set before insert_rack; createDBRackHybrid shows
// the usual order.
rack_rec::rack_rec() {
    rack_id = pari_number = nowhere;
    sig_mode = teleserv_incid = 1;
    mg_rack_role = mg_main;
    sig_n64_size = 4;
    mg_main_rack = -1;
    mg_law = law_of_system;
}

// Nothing is returned: a commit that fails becomes an incident that carries the number of the
// table, and the caller goes on.
void commit_new_rows(reported_table table) {
    if (sql1("COMMIT WORK;") != 0) sgnalinc(2, incident_no_resource, 0, 0, table.number);
}

// Answers sql_no_row when RACK, HARDCONF and USCONFIG are all empty, 0 as soon as one of them has
// a row, and the code of the query when one fails. With 0 racks and 3 rows in HARDCONF, the second
// round returns 0 and USCONFIG is not asked.
int empty_ops_tables() {
    for (const char *statement : {"SELECT COUNT(*) INTO FROM RACK;", "SELECT COUNT(*) INTO FROM HARDCONF;",
                                  "SELECT COUNT(*) INTO FROM USCONFIG;"}) {
        std::int32_t rows = 0;
        const int code = sql1(statement, {}, &rows);
        if (code != 0 || rows > 0) return code;
    }
    return sql_no_row;
}

// The cursor has a fixed name, so these four functions share one position in the table. They go in
// the order declare, open, fetch until the code is not 0, close.
int cre_rack_cursor() { return sql1("DECLARE RACKCUR CURSOR FOR SELECT * FROM RACK;"); }
int open_rack_cursor() { return sql1("OPEN RACKCUR;"); }
int fetch_rack(class_rack_table &rack) { return tidied(sql2("FETCH RACKCUR INTO;", rack), rack); }
int drop_rack_cursor() { return sql1("CLOSE RACKCUR;"); }

// The key is read from rack.rack_id, which the caller sets; the other fields are filled in when a
// row is found.
int select_rack(class_rack_table &rack) {
    return tidied(sql2("SELECT * INTO FROM RACK WHERE rack_id = ?;", rack, {rack.rack_id}), rack);
}

namespace {

// The boards changed are those whose asso_cryst is this rack, wherever they sit, because they are
// the other end of its links. A rack that no board leads to gives 0.
int hand_over_line_configuration(int rack, int us_type) {
    return done(sql1("UPDATE HARDCONF SET us_type = ? WHERE asso_cryst = ?;", {us_type, rack}));
}

}  // namespace

// The row of the rack goes in first, and the boards that lead to it take over us_type after that
// succeeded. A name with a quote is refused before anything is written.
int insert_rack(class_rack_table &rack, int us_type) {
    if (any_has_quote(rack.name)) return text_refused;
    const int code = rack.insert_row();
    return code != 0 ? code : hand_over_line_configuration(rack.rack_id, us_type);
}

int update_rack(const class_rack_table &rack, int us_type) {
    if (any_has_quote(rack.name)) return text_refused;
    // The code does not go through done(), so a rack without a row is reported to the caller and
    // the boards that lead to it stay unchanged.
    const int code = sql1(
        "UPDATE RACK SET rack_type = ?, rack_role = ?, stand_by = ?, sig_mode = ?, sig_n64_size = ?, "
        "teleserv_incid = ?, pari_number = ?, remote_location = ?, name = ? WHERE rack_id = ?;",
        {rack.rack_type, rack.rack_role, rack.stand_by, rack.sig_mode, rack.sig_n64_size, rack.teleserv_incid,
         rack.pari_number, rack.remote_location, rack.name, rack.rack_id});
    return code != 0 ? code : hand_over_line_configuration(rack.rack_id, us_type);
}

// Boards that led to the rack are kept, but their link is undone, so that none names a rack that
// is gone.
int delete_rack(const class_rack_table &rack) {
    const int code = sql1("DELETE FROM RACK WHERE rack_id = ?;", {rack.rack_id});
    if (code != 0) return code;
    // For this type of rack the far coupler is cleared along with the far crystal; for the others
    // asso_cpl keeps its value.
    if (rack.rack_type == gateway_by_itself)
        return done(sql1("UPDATE HARDCONF SET asso_cryst = ?, asso_cpl = ? WHERE asso_cryst = ?;",
                         {nowhere, nowhere, rack.rack_id}));
    return done(sql1("UPDATE HARDCONF SET asso_cryst = ? WHERE asso_cryst = ?;", {nowhere, rack.rack_id}));
}

// Changes the type alone; unlike update_rack, it does not pass a us_type on to the boards that
// lead to the rack.
int DB_update_rack_type(int rack, int type) {
    return sql1("UPDATE RACK SET rack_type = ? WHERE rack_id = ?;", {type, rack});
}

// Can be repeated: a rack that exists already is a success if it has the type asked for, and a
// duplicate key otherwise. On a duplicate, `rack` comes back with the stored row instead of the
// values given.
int make_rack(class_rack_table &rack) {
    // The type is noted before the insertion, because select_rack overwrites rack.rack_type with
    // the stored one, and the comparison would then be of a value with itself.
    const int type = rack.rack_type, code = done_or_refused(insert_rack(rack, 0));
    return code == sql_duplicate_key && select_rack(rack) == 0 && rack.rack_type == type ? 0 : code;
}

// Works like make_rack, with ports_up false for a new board. When the row exists, insert_krv_board
// stops before the dependent rows, and `board` receives what is stored.
int make_board(hardconf_table &board) {
    const int type = board.cpl_type, code = done_or_refused(insert_krv_board(board, false));
    return code == sql_duplicate_key && select_krv_board(board) == 0 && board.cpl_type == type ? 0 : code;
}

int createDBRackHybrid(int crystal) {
    rack_rec rack;
    rack.rack_id = static_cast<std::int16_t>(crystal);
    rack.rack_type = ip_phone_rack;
    rack.rack_role = 2;
    rack.pari_number = 0;
    return make_rack(rack);
}

namespace {

// The crystals at the other end of a rack's links.
template <class Visit>
bool any_link(int crystal, Visit visit) {
    for (int coupler = 0; coupler <= last_coupler; ++coupler) {
        if (!leads_to_further_rack(varcpl_rout[crystal][coupler].cpl_type)) continue;
        const cpl_param *parameters = varcpl[crystal][coupler].pt_param;
        if (visit(parameters == nullptr ? no_crystal : parameters->link.crystal)) return true;
    }
    return false;
}

// One link is enough, whatever its far end, even one whose parameters are not there yet.
bool leads_on(int crystal) {
    return any_link(crystal, [](int) { return true; });
}

}  // namespace

// True when a link of this crystal ends at a rack in memory that has a link itself. If crystal 4
// leads to 7 and 7 has a link, the answer for 4 is true; if 7 has none, the other links of 4 are
// tried. Crystal 0 is excluded at both ends.
bool ACT_in_third_level(int crystal) {
    if (crystal < 1 || !rack_in_memory(crystal)) return false;
    // The order of the conditions matters: leads_on indexes the tables with `far`, so the rack
    // must be known to be in memory before.
    return any_link(crystal, [](int far) { return far != 0 && rack_in_memory(far) && leads_on(far); });
}

// Uses a place that exists if there is one. Otherwise it takes a free crystal, creates its rack in
// the database and offers coupler 0. On failure crystal and coupler are both -1.
int findCrystalCouplerIPPhone(int &crystal, int &coupler, bool &first_hybrid) {
    constexpr int no_place = 1106;
    crystal = getCrystalCouplerIPPhone(coupler);
    // Taken from the first answer, before `crystal` is replaced by a free one. It tells the case
    // without a hybrid crystal from the other negative answers, which also lead to a new rack.
    first_hybrid = crystal == no_hybrid_crystal;
    if (crystal >= 0) return 0;
    crystal = getCrystalFree();
    coupler = -1;
    if (crystal < 0 || createDBRackHybrid(crystal) != 0) {
        crystal = -1;
        return no_place;
    }
    coupler = 0;
    return 0;
}

// Counts the boards beyond `position`, which is itself not counted: with boards at 1, 3 and 6,
// position 3 gives 1. The family of the rack decides which table is asked; a rack of no family
// listed here gives 0 boards and code 0.
int compute_board_on_rack(int rack, int position, int &boards) {
    boards = 0;
    if (krv3RackNb(rack))
        return sql1("SELECT COUNT(*) INTO FROM HARDCONF WHERE crystal = ? AND cpl_nb > ?;", {rack, position},
                    &boards);
    if (k651RackNb(rack) || k7080RackNb(rack) || qwtzRackNb(rack) || tY390RackNb(rack) || tR970RackNb(rack))
        return sql1("SELECT COUNT(*) INTO FROM USCONFIG WHERE rack = ? AND position > ?;", {rack, position},
                    &boards);
    return 0;
}

int cre_krv_board_cursor() { return sql1("DECLARE HARDCONFCUR CURSOR FOR SELECT * FROM HARDCONF;"); }
int open_krv_board_cursor() { return sql1("OPEN HARDCONFCUR;"); }
int fetch_krv_board(hardconf_table &board) { return tidied(sql2("FETCH HARDCONFCUR INTO;", board), board); }
int drop_krv_board_cursor() { return sql1("CLOSE HARDCONFCUR;"); }

int select_krv_board(hardconf_table &board) {
    return tidied(sql2("SELECT * INTO FROM HARDCONF WHERE crystal = ? AND cpl_nb = ?;", board,
                       {board.crystal, board.cpl_nb}),
                  board);
}

namespace {

// The digital accesses that come and go with a board. ATM boards get theirs one by one.
int accesses_of(const hardconf_table &board) {
    return gets_accesses_one_by_one(board.cpl_type) ? 0
                                                    : compute_nb_acces(board.cpl_type, board.ethernet_used);
}

// Sets the fields that are derived rather than chosen. It changes the caller's board, so after an
// insertion or an update the caller holds what was written.
void complete(hardconf_table &board) {
    if (cmip_uscvg_board(board.cpl_type))
        board.us_type = static_cast<std::int16_t>(compute_us_type(board.cpl_type, board.us_type));
    board.compress_nb = std::max<std::int16_t>(board.compress_nb, 0);
    board.nb_ubac = std::max<std::int16_t>(board.nb_ubac, 0);
}

// Each step runs while the code is 0, so the first failure ends the work and the rows already
// written stay for the caller to deal with. The row in HARDCONF exists by then.
int insert_dependent_rows(hardconf_table &board, bool ports_up) {
    const int crystal = board.crystal, coupler = board.cpl_nb, type = board.cpl_type;
    int code = 0;
    if (const int accesses = accesses_of(board); accesses > 0)
        code = insert_acces(crystal, coupler, accesses, type, board);
    // A failure with the ports is reported as 1, not with the code of the database.
    if (code == 0 && cmip_atm_dfn(type) && insert_dfn_ports(crystal, coupler, type, ports_up) != 0) code = 1;
    if (const int accesses = compute_nb_virtual_acc(type, board.ethernet_used); code == 0 && accesses > 0)
        code = insert_virtacc(crystal, coupler, accesses, type);
    if (code == 0 && compute_nb_transfix_acc(type, board.ethernet_used) > 0)
        code = insert_tfixacc(crystal, coupler, type);
    if (code == 0 && exist_ethernet_param(type, board.ethernet_used)) {
        code = insert_etherpar(crystal, coupler);
        if (code == 0) code = insert_crypaddr(crystal, coupler);
    }
    if (code == 0 && (type == rxv_b_side_board || is_linked_over_ip(type))) {
        // insert_intact may replace the far rack. The copy starts with the value of the board, so
        // that value survives if nothing is put in its place.
        std::int16_t far_rack = board.asso_cryst;
        code = insert_intact(crystal, coupler, type, far_rack);
        board.asso_cryst = far_rack;
    }
    if (code == 0 && type == dfn_access_board) code = insert_dfnacc(crystal, coupler);
    return code;
}

}  // namespace

// The order is refusal, derived fields, clock priority, own row, dependent rows. If the own row
// fails, for example because the place is taken, no dependent row is tried.
int insert_krv_board(hardconf_table &board, bool ports_up) {
    if (has_quote(board)) return text_refused;
    complete(board);
    Trace("Nb acces = %d\n", accesses_of(board));
    // Only a board without accesses is a clock source by itself.
    if (accesses_of(board) > 0 || !sync_board_without_acces(board.cpl_type))
        board.sync_prio = no_clock_source;
    const int code = board.insert_row();
    return code != 0 ? code : insert_dependent_rows(board, ports_up);
}

// Changes the type alone: the rows for accesses, Ethernet and links stay as they were for the
// former type.
int update_database(int crystal, int coupler, int type) {
    return sql1("UPDATE HARDCONF SET cpl_type = ? WHERE crystal = ? AND cpl_nb = ?;",
                {type, crystal, coupler});
}

int update_krv_board(hardconf_table &board) {
    if (has_quote(board)) return text_refused;
    complete(board);
    Trace("Nb acces = %d\n", accesses_of(board));
    const hardconf_table &b = board;
    // The values are matched to the question marks by position, so a new column has to be added at
    // the same place in both lists. The last two values, crystal and cpl_nb, belong to the WHERE
    // clause and must stay last.
    const int code = sql1(
        "UPDATE HARDCONF SET cpl_type = ?, sync_prio = ?, asso_cryst = ?, asso_cpl = ?, us_type = ?, "
        "ctl_id = ?, bool_one = ?, short_one = ?, short_two = ?, short_three = ?, short_four = ?, "
        "vg_lang_one = ?, vg_lang_two = ?, vg_lang_three = ?, vg_lang_four = ?, radio_cpl_nb = ?, "
        "send_dyn_msg = ?, par_by_def = ?, list_of_used_ts = ?, clock_mode = ?, board_with_dtm = ?, "
        "teleserv_incid = ?, t200 = ?, t201 = ?, t203 = ?, n200 = ?, n201 = ?, ks_s0t0 = ?, kp_s0t0 = ?, "
        "ks_t2 = ?, kp_t2 = ?, tbl_sigSS7 = ?, tbl_itsig = ?, tbl_pramute = ?, use_data_comp = ?, "
        "mutual_aid = ?, tones_on_board = ?, compress_nb = ?, ethernet_used = ?, clip_signal = ?, "
        "ivr_proto = ?, vmu = ?, nb_ubac = ?, IP_version = ?, tbl_sigT2onPRA7 = ?, volume_sys = ?, "
        "loc_volume = ?, netw_record = ?, afu_daughter = ?, T1_mode = ?, cpu_appli = ?, eMG_rescue = ?, "
        "eDXO = ?, board_appli = ?, conf_n_nb = ?, conf_n_type = ?, mg_zone_paging = ?, serial_nb = ? "
        "WHERE crystal = ? AND cpl_nb = ?;",
        // clang-format off
        {b.cpl_type, b.sync_prio, b.asso_cryst, b.asso_cpl, b.us_type, b.ctl_id, b.bool_one, b.short_one,
         b.short_two, b.short_three, b.short_four, b.vg_lang_one, b.vg_lang_two, b.vg_lang_three,
         b.vg_lang_four, b.radio_cpl_nb, b.send_dyn_msg, b.par_by_def, b.list_of_used_ts, b.clock_mode,
         b.board_with_dtm, b.teleserv_incid, b.t200, b.t201, b.t203, b.n200, b.n201, b.ks_s0t0, b.kp_s0t0,
         b.ks_t2, b.kp_t2, b.tbl_sigSS7, b.tbl_itsig, b.tbl_pramute, b.use_data_comp, b.mutual_aid,
         b.tones_on_board, b.compress_nb, b.ethernet_used, b.clip_signal, b.ivr_proto, b.vmu, b.nb_ubac,
         b.IP_version, b.tbl_sigT2onPRA7, b.volume_sys, b.loc_volume, b.netw_record, b.afu_daughter,
         b.T1_mode, b.cpu_appli, b.eMG_rescue, b.eDXO, b.board_appli, b.conf_n_nb, b.conf_n_type,
         b.mg_zone_paging, b.serial_nb, b.crystal, b.cpl_nb});
    // clang-format on
    if (code != 0 || !may_replace_smaller_bra(board.cpl_type)) return code;
    // It may have taken the place of a board with fewer accesses.
    return insert_acces(board.crystal, board.cpl_nb, accesses_of(board), board.cpl_type, board);
}

namespace {

// A link that loses its end on this board ends again at the main board of its own gateway.
int give_back_companion(int crystal, int coupler) {
    std::int16_t far_crystal, far_coupler;
    if (const int code = get_board_asso(crystal, coupler, far_crystal, far_coupler)) return code;
    if (!OK_index_varcpl(far_crystal, far_coupler) ||
        varcpl_rout[far_crystal][far_coupler].cpl_type != small_gateway_main_board)
        return 0;
    // The far board is then linked to its own crystal: if this board led to crystal 9, coupler 0,
    // whose companion has associated_coupler 1, that row ends up with asso_cryst 9 and asso_cpl 1.
    const zdmg_cpl *companion = varcpl[far_crystal][far_coupler].pt_assoc;
    if (companion == nullptr) return 0;
    return done(sql1("UPDATE HARDCONF SET asso_cryst = ?, asso_cpl = ? WHERE crystal = ? AND cpl_nb = ?;",
                     {far_crystal, companion->associated_coupler, far_crystal, far_coupler}));
}

}  // namespace

// Dependent rows go first and the row of the board last, because the type and the far end are read
// from that row. A board without a row ends at the first query, with its code.
int delete_krv_board(const hardconf_table &board) {
    const int crystal = board.crystal, coupler = board.cpl_nb;
    std::int16_t type;
    if (const int code = get_board_type(crystal, coupler, type)) return code;

    using deleter = int(int crystal, int coupler);
    int code = 0;
    // Once a deletion has failed, the later ones are skipped and the failure is kept. A table that
    // has no row for this board is no failure, so the lists may name more tables than the board
    // uses.
    const auto drop = [&](bool has, std::initializer_list<deleter *> rows) {
        for (deleter *of_one_table : rows)
            if (has && code == 0) code = done(of_one_table(crystal, coupler));
    };
    // Asks compute_nb_acces itself and not accesses_of, which answers 0 for boards that get their
    // accesses one by one; their rows have to go as well.
    drop(compute_nb_acces(type, board.ethernet_used) > 0,
         {delete_acces, delete_virtacc, delete_tfixacc, delete_atmacc, delete_intact});
    drop(cmip_atm_dfn(board.cpl_type), {delete_dfn_ports});
    drop(board.cpl_type == dfn_access_board, {delete_dfnacc});
    drop(cmip_RXVa_board(board.cpl_type), {raz_RXVa_intact});
    // Asked as for a board with its own Ethernet, whatever board.ethernet_used says; if there are
    // no such rows, done() makes that a success.
    drop(exist_ethernet_param(type, own_ethernet), {delete_etherpar, delete_crypaddr});
    drop(is_linked_over_ip(type), {delete_intact});
    if (code == 0 && type == gateway_link_board) code = give_back_companion(crystal, coupler);
    if (code != 0) return code;
    return sql1("DELETE FROM HARDCONF WHERE crystal = ? AND cpl_nb = ?;", {crystal, coupler});
}

int get_board_type(int crystal, int coupler, std::int16_t &type) {
    return sql2("SELECT cpl_type INTO FROM HARDCONF WHERE crystal = ? AND cpl_nb = ?;", {type},
                {crystal, coupler});
}

int get_board_asso(int crystal, int coupler, std::int16_t &asso_crystal, std::int16_t &asso_coupler) {
    return sql2("SELECT asso_cryst, asso_cpl INTO FROM HARDCONF WHERE crystal = ? AND cpl_nb = ?;",
                {asso_crystal, asso_coupler}, {crystal, coupler});
}

int get_IP_version(int crystal, int coupler) {
    std::int16_t version = 0;
    sql2("SELECT IP_version INTO FROM HARDCONF WHERE crystal = ? AND cpl_nb = ?;", {version},
         {crystal, coupler});
    return version;  // 0 when no row was found, be it among those that are left of a damaged table
}

int set_MG_PRA_T1_mode(int crystal, int coupler, int mode) {
    return sql1("UPDATE HARDCONF SET T1_mode = ? WHERE crystal = ? AND cpl_nb = ?;",
                {mode, crystal, coupler});
}

// With nowhere as the crystal, the boards of all racks are counted.
int CountKrv3Board(int type, int crystal) {
    if (crystal == nowhere) return count("SELECT COUNT(*) INTO FROM HARDCONF WHERE cpl_type = ?;", {type});
    return count("SELECT COUNT(*) INTO FROM HARDCONF WHERE cpl_type = ? AND crystal = ?;", {type, crystal});
}

// Fills in asso_cryst and asso_cpl from INTACT; boards of other types are left alone. The link is
// stored with the B side, so a B board reads its own row, while an A board looks for a row that
// names it. For A at 3/5, a row 7/2 with far address 3/5 gives 7 and 2.
int select_rxvb_remote(hardconf_table &board) {
    if (!is_one_of(board.cpl_type, {rxv_a_side_board, rxv_b_side_board})) return 0;
    std::int16_t crystal = nowhere, coupler = nowhere;
    int code;
    if (board.cpl_type == rxv_a_side_board) {
        // The first of the boards that name this one as their other end.
        code = sql1(
            "DECLARE INTACTRXVBACUR CURSOR FOR SELECT crystal, coupler FROM INTACT "
            "WHERE a_rack_address = ? AND a_board_address = ?;",
            {board.crystal, board.cpl_nb});
        if (code == 0) code = sql1("OPEN INTACTRXVBACUR;");
        if (code == 0) code = sql2("FETCH INTACTRXVBACUR INTO;", {crystal, coupler});
        // Closed and released after a failure too, with the codes ignored, so that the cursor does
        // not stay behind and the code of the search is what counts.
        sql1("CLOSE INTACTRXVBACUR;");
        sql1("RELEASE INTACTRXVBACUR;");
    } else {
        code =
            sql2("SELECT a_rack_address, a_board_address INTO FROM INTACT WHERE crystal = ? AND coupler = ?;",
                 {crystal, coupler}, {board.crystal, board.cpl_nb});
    }
    // Without a partner this is still a success, and both fields become nowhere. With another
    // error the board keeps its values.
    if (done(code) != 0) return code;
    board.asso_cryst = crystal;
    board.asso_cpl = coupler;
    return 0;
}

// Searches by the far address, so it is the rows of the partners that change, not a row of the
// board given. They stay in INTACT but lead nowhere. No partner is a success.
int raz_RXVa_intact(int rack, int board) {
    constexpr int no_support = 2;
    return done(
        sql1("UPDATE INTACT SET a_support_type = ?, a_rack_address = ?, a_board_address = ? "
             "WHERE a_rack_address = ? AND a_board_address = ?;",
             {no_support, nowhere, nowhere, rack, board}));
}

// Answers the far rack of the first board on this crystal that is linked over IP, and nowhere if
// there is none or the query fails.
int get_a_rack_address(int crystal) {
    std::int16_t coupler, a_rack, type;
    if (sql1("DECLARE INTACTCUR CURSOR FOR SELECT coupler, a_rack_address FROM INTACT WHERE crystal = ?;",
             {crystal}) != 0)
        return nowhere;
    sql1("OPEN INTACTCUR;");
    bool found = false;
    // INTACT also holds links of other kinds, so the type of each board is looked up in HARDCONF.
    // A row whose board is not found there is passed over. `a_rack` counts only if the loop ended
    // with a match.
    while (!found && sql2("FETCH INTACTCUR INTO;", {coupler, a_rack}) == 0)
        found = get_board_type(crystal, coupler, type) == 0 && is_linked_over_ip(type);
    sql1("CLOSE INTACTCUR;");
    sql1("RELEASE INTACTCUR;");
    return found ? a_rack : nowhere;
}

int cre_mig_board_cursor() { return sql1("DECLARE USCONFIGCUR CURSOR FOR SELECT * FROM USCONFIG;"); }
int open_mig_board_cursor() { return sql1("OPEN USCONFIGCUR;"); }
int fetch_mig_board(usconfig_table &board) { return tidied(sql2("FETCH USCONFIGCUR INTO;", board), board); }
int drop_mig_board_cursor() { return sql1("CLOSE USCONFIGCUR;"); }

int select_mig_board(usconfig_table &board) {
    return tidied(sql2("SELECT * INTO FROM USCONFIG WHERE rack = ? AND position = ?;", board,
                       {board.rack, board.position}),
                  board);
}

namespace {

// The number of circuits comes first, because the first equipment number is computed from it.
void number_circuits(usconfig_table &board, int rack_type) {
    board.nb_cct = static_cast<std::int16_t>(compute_nb_cct(rack_type, board.board_type, board.position));
    board.neq_deb = static_cast<std::int16_t>(compute_neq_deb(rack_type, board.position, board.nb_cct));
}

}  // namespace

// rack_type is given by the caller because it is not part of the row. What the board held in
// nb_cct and neq_deb is replaced by computed values before the row is written.
int insert_mig_board(usconfig_table &board, int rack_type) {
    if (any_has_quote(board.ctl_id)) return text_refused;
    number_circuits(board, rack_type);
    return board.insert_row();
}

// Circuits are numbered anew here too, since a change of board_type can change them. A board that
// has no row is reported, not created.
int update_mig_board(usconfig_table &board, int rack_type) {
    if (any_has_quote(board.ctl_id)) return text_refused;
    number_circuits(board, rack_type);
    return sql1(
        "UPDATE USCONFIG SET board_type = ?, nb_cct = ?, neq_deb = ?, board_typ1 = ?, board_typ2 = ?, "
        "board_typ3 = ?, board_typ4 = ?, ctl_id = ?, bool_one = ? WHERE rack = ? AND position = ?;",
        {board.board_type, board.nb_cct, board.neq_deb, board.board_typ1, board.board_typ2, board.board_typ3,
         board.board_typ4, board.ctl_id, board.bool_one, board.rack, board.position});
}

int delete_mig_board(const usconfig_table &board) {
    return sql1("DELETE FROM USCONFIG WHERE rack = ? AND position = ?;", {board.rack, board.position});
}

int CountMigBoard(int type, int rack) {
    if (rack == nowhere) return count("SELECT COUNT(*) INTO FROM USCONFIG WHERE board_type = ?;", {type});
    return count("SELECT COUNT(*) INTO FROM USCONFIG WHERE board_type = ? AND rack = ?;", {type, rack});
}

// Reads through a reference to numfais, so the result is of use only when the code is 0.
int get_numfais(int crystal, int coupler, int position, std::int16_t &numfais) {
    return sql2("SELECT numfais INTO FROM ACCES WHERE crystal = ? AND coupler = ? AND position = ?;",
                {numfais}, {crystal, coupler, position});
}
int set_numfais(int crystal, int coupler, int position, int numfais) {
    return sql1("UPDATE ACCES SET numfais = ? WHERE crystal = ? AND coupler = ? AND position = ?;",
                {numfais, crystal, coupler, position});
}
int set_type_acces(int crystal, int coupler, int position, int type) {
    return sql1("UPDATE ACCES SET typ_acces = ? WHERE crystal = ? AND coupler = ? AND position = ?;",
                {type, crystal, coupler, position});
}

int CountOKW(int rack) { return count("SELECT COUNT(*) INTO FROM OKW WHERE rack = ?;", {rack}); }
int Count_OKW_On_Board(int rack, int board) {
    return count("SELECT COUNT(*) INTO FROM OKW WHERE rack = ? AND board = ?;", {rack, board});
}

// Adds boards and accesses that have a clock priority: 2 such boards and 3 such accesses give 5.
// If the boards cannot be counted the answer is 0; if the accesses cannot, the boards alone are
// answered.
int CountSynchroAccess(int crystal) {
    std::int32_t boards = 0;
    // A media gateway's virtual boards are no sources of their own.
    const int code =
        rack_in_memory(crystal) && isRackMG(rack_table[crystal].rack_type)
            ? sql1("SELECT COUNT(*) INTO FROM HARDCONF WHERE crystal = ? AND sync_prio <> ? AND cpl_nb < ?;",
                   {crystal, no_clock_source, first_virtual_position}, &boards)
            : sql1("SELECT COUNT(*) INTO FROM HARDCONF WHERE crystal = ? AND sync_prio <> ?;",
                   {crystal, no_clock_source}, &boards);
    if (code != 0) return 0;
    return boards + count("SELECT COUNT(*) INTO FROM ACCES WHERE crystal = ? AND sync_prio <> ?;",
                          {crystal, no_clock_source});
}
