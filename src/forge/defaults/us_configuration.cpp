// The stations that a whole database for the United States comes with.
#include "forge/defaults/us_configuration.h"

#include <algorithm>
#include <cstdio>
#include <string>
#include <string_view>
#include <vector>

#include "base/is_one_of.h"
#include "forge/countries.h"
#include "forge/filler.h"
#include "forge/phonetic_key.h"
#include "forge/row_counts.h"
#include "schema/accesses.h"
#include "schema/agents.h"
#include "schema/boards.h"
#include "schema/ip_phones.h"
#include "schema/keys.h"
#include "schema/numbering.h"
#include "schema/stations.h"

namespace {

// The values go unchanged into key_type of KEYBOARD, so renumbering them changes what is stored.
enum key_kind : std::uint8_t { number_key = 0, special_key = 4, prefix_key = 36, function_key = 255 };
constexpr int own_line = 11;  // a function

// One key of a set: function ends up in genrtou and digits in chiftp. The digits are a view and
// must outlive the tables, as string literals do.
struct programmed_key {
    int id;
    key_kind kind;
    int function;
    std::string_view digits;
};
using programmed_keys = std::vector<programmed_key>;

// add_keys locks a key with these digits on whatever station it stands, while a number key with
// 506 stays open on a hotel set.
constexpr std::string_view service = "D34";
constexpr programmed_key number(int id, std::string_view digits = "") { return {id, number_key, 0, digits}; }
constexpr programmed_key special(int id, int function) { return {id, special_key, function, ""}; }
constexpr programmed_key prefix(int id) { return {id, prefix_key, 0, service}; }
constexpr programmed_key function(int id, int function) { return {id, function_key, function, ""}; }
constexpr programmed_key line(int id) { return function(id, own_line); }

// What the station is to the call distribution; an agent and a supervisor log on at another set.
enum distribution_role : std::uint8_t { no_role, operator_set, agent, supervisor };

// nulog ties the rows of a station together, from POSTE and TABTRAD to KEYBOARD and ADRFICT, so it
// must differ from station to station. The name decides something too: add_keys looks for "-Busin"
// in it.
struct ready_station {
    int nulog;
    int type;
    std::string_view number, name;
    programmed_keys keys;
    distribution_role role = no_role;
};

// clang-format off
const programmed_keys
    business_J301 = {special(1, 24), number(2, service), special(3, 11), special(4, 12), special(7, 13)},
    business_J317 = {line(1), line(3), special(4, 6), prefix(5), special(7, 20), special(8, 11), special(10, 24)},
    business_J327 = {line(1), line(3), special(7, 9), special(8, 21), special(9, 49), special(10, 11), prefix(12),
                     special(15, 24)},
    business_J332 = {line(1), line(3), prefix(11), special(12, 49), special(22, 21), special(23, 20), special(24, 9)},
    business_small = {line(1), line(2), special(5, 24), prefix(6)},
    business_lines = {line(1), line(3)};

const ready_station first_stations[] = {
    {0, 122, "DDBA01", "J301-Business", business_J301},
    {1, 123, "DDBA02", "J317-Business", business_J317},
    {2, 124, "DDBA03", "J327-Business", business_J327},
    {3, 125, "DDBA04", "J332-Business", business_J332},
};
// Nine of these take a fictive place, in the order of this list and after the free ones: station
// 12 gets position 50 and station 23 position 58 when no insertion fails. The first four stations
// need none, which keeps the free places at 0 to 49.
const ready_station other_stations[] = {
    {12, 134, "DDBA05", "J301-IP-Busin", business_J301},
    {13, 135, "DDBA06", "J317-IP-Busin", business_J317},
    {14, 136, "DDBA07", "J327-IP-Busin", business_J327},
    {15, 137, "DDBA08", "J332-IP-Busin", business_J332},
    {4, 122, "DDBB01", "J301-ACD", {number(1), number(2), number(3), number(4), special(7, 13)}, operator_set},
    {5, 125, "DDBB04", "J332-ACD", {number(11), number(12), special(22, 21), special(23, 20), special(24, 9)},
     operator_set},
    {6, 122, "DDBC01", "J301-Hotel", {number(1), number(2, service), special(3, 20), number(4, "506"), number(7)}},
    {7, 123, "DDBC02", "J317-Hotel",
     {number(4, "506"), special(5, 13), number(7, service), special(8, 12), special(10, 20)}},
    {8, 124, "DDBC03", "J327-Hotel",
     {number(2, "506"), number(4, "42"), special(5, 13), special(6, 12), number(7), special(8, 11), special(9, 20),
      special(10, 24), number(12, service), special(15, 21)}},
    {9, 125, "DDBC04", "J332-Hotel",
     {number(8, "42"), special(9, 13), special(10, 12), number(11, service), special(12, 11), number(20, "506"),
      special(22, 21), special(23, 24), special(24, 20)}},
    {10, 137, "DDBB05", "AGENT",
     {function(1, 20), number(11), number(12), special(22, 21), special(23, 20), special(24, 9)}, agent},
    {11, 137, "DDBB06", "SUPERVISOR",
     {function(1, 20), function(2, 13), function(3, 14), function(4, 19), number(11), number(12), special(22, 21),
      special(23, 20), special(24, 9)}, supervisor},
    {16, 148, "DDBA18", "J315-Business", business_small},
    {17, 147, "DDBA19", "J316-Business", business_small},
    {18, 150, "DDBA28", "J325-Business", business_lines},
    {19, 149, "DDBA29", "J326-Business", business_lines},
    {20, 152, "DDBA38", "J335-Business", business_lines},
    {21, 151, "DDBA39", "J336-Business", business_lines},
    {22, 154, "DDBA68", "J365-Business", business_lines},
    {23, 156, "DDBA20", "J305-Business", business_small},
};
// clang-format on

// The family of IP phones with settings and applications of their own.
constexpr bool has_phone_settings(const ready_station &station) { return station.type >= 147; }

// IP sets that are reached through a place on the fictive coupler. Agents use that of the set they log on at.
constexpr bool needs_fictive_place(const ready_station &station) {
    // The role is tested as well because the agent and the supervisor also have type 137: station
    // 15 gets a place, stations 10 and 11 do not.
    return station.role == no_role && is_one_of(station.type, {134, 135, 136, 137, 148, 150, 152, 154, 156});
}

// One object serves one run, since the count of places starts at zero with it. The functions that
// return bool answer false at the first row that is refused, and add drops that answer so that the
// next station still gets its turn.
class us_configuration {
  public:
    void create();

  private:
    void add_rack();
    void add_free_places();
    void add(const ready_station &station);
    bool add_rows(const ready_station &station);
    bool add_keys(const ready_station &station);
    bool add_fictive_place(int kind, int instance);
    bool insert(cql_table &row, const std::string &detail = "");

    // Grows after a successful insertion and not before, so a refused row leaves no gap in the
    // positions.
    int next_place_ = 0;                      // on the fictive coupler
    const ready_station *station_ = nullptr;  // that is being added
};

// Returns whether the row went in, and reports the failure if not. Failures for stations of type
// 147 and up name the station and the detail, as in "KEYBOARD mcdu=DDBA18 key 5"; the others go
// through the general report with table and error code.
bool us_configuration::insert(cql_table &row, const std::string &detail) {
    const int code = row.insert_row();
    if (code == 0) return true;
    const char *table = row.table_name().c_str();
    // The null test has to come first: station_ is null while the rack and the free places go in,
    // and has_phone_settings would read through it.
    if (station_ == nullptr || !has_phone_settings(*station_)) {
        report_insert_failure(table, code);
        return false;
    }
    note_failure(table);
    if (row.table_name() == "ADRFICT")
        std::fprintf(stderr, "ERROR inserting into ADRFICT nulog=%d\n", station_->nulog);
    // Printing data() with %s works because the numbers are string literals and end in a zero; a
    // view of part of a longer text would print beyond its end.
    std::fprintf(stderr, "ERROR inserting into %s mcdu=%s%s\n", table, station_->number.data(),
                 detail.c_str());
    return false;
}

void us_configuration::add_rack() {
    class_rack_table row;
    row.rack_id = 1;
    row.rack_type = 27;
    row.rack_role = 2;
    row.sig_mode = 1;
    row.sig_n64_size = 4;
    row.teleserv_incid = 1;
    row.mg_rack_role = 1;
    row.mg_main_rack = -1;
    row.mg_law = 2;
    insert(row);
}

// Kind 0 belongs to the station whose logical number is the instance, kind 1 is free for a set that
// registers.
bool us_configuration::add_fictive_place(int kind, int instance) {
    adrfict_table row;
    row.type = kind;
    row.instance = instance;
    row.crystal = row.coupler = 1;
    row.position = next_place_;
    row.nulog_z_cp = row.asso_cr = row.asso_cpl = row.asso_pos = -1;
    if (!insert(row)) return false;
    ++next_place_;
    return true;
}

void us_configuration::add_free_places() {
    constexpr int free_places = 50;
    // Stopping at the first refusal gives one message instead of up to fifty. The stations that
    // follow still ask for their places.
    for (int i = 0; i < free_places; ++i)
        if (!add_fictive_place(1, i)) break;
}

bool us_configuration::add_keys(const ready_station &station) {
    keyboard_table row;
    const bool business = station.name.find("-Busin") != std::string_view::npos;
    for (const programmed_key &key : station.keys) {
        char id[8];
        // The column holds three digits, so key 2 is written as 002.
        std::snprintf(id, sizeof id, "%03d", key.id);
        // The row object is reused, and without this the mcdutou of a line key or the octet1 of
        // another function key could pass on to the next key.
        row.clear_row();
        row.poste_id = std::to_string(station.nulog);
        row.key_id = id;
        row.key_type = key.kind;
        row.key_locked = business || key.kind == special_key || key.digits == service;
        row.genrtou = key.function;
        row.chiftp = key.digits;
        if (key.kind == function_key && key.function == own_line)
            row.mcdutou = station.number;
        else if (key.kind == function_key)
            row.octet1 = 255;
        if (!insert(row, " key " + std::to_string(key.id))) return false;
    }
    return true;
}

// Writes the rows of one station table by table, POSTE first and ADRFICT last, and stops at the
// first refusal. The rows before it stay and are committed: if key 5 of station 16 is refused, its
// POSTE, TABTRAD and PHONEB rows remain, but it gets no RALBIT row and no place.
bool us_configuration::add_rows(const ready_station &station) {
    poste_table set;
    set.nulog = station.nulog;
    set.dtyterm = station.type;
    set.crystal = set.coupler = set.position = 255;  // on no board
    set.numan = set.numdest = station.number;
    set.disp_name = station.name;
    set.cattax = set.plazas_moc = set.typ_chbr = set.n_standard = set.langue = 1;
    set.stap = set.PIN_group = set.droit_ctq = 1;
    set.etat_chbr = set.typ_suit = 2;
    set.renvoi = set.typdest = set.caller_cat = 4;
    set.msg_class_nb = 7;
    set.text_msg_number = 8;
    set.centfrai = set.ngrhot = set.tituvolr = set.nufaisrech = set.catptt_renvext = set.typ_of_keyb = 255;
    set.pickup_id = set.suiv_suit = set.chb_main_second = set.encadenado = -1;
    set.conference_group = set.announce_group = set.yrd_user_list = set.gfu_no_list = set.gfu_pref = -1;
    set.typ_acd = station.role;
    // Gives 0 for the agent, 1 for the supervisor and -1 for the rest. This needs the two to stay
    // last and in this order in the enum.
    set.no_agent = station.role >= agent ? station.role - agent : -1;
    if (!insert(set)) return false;

    translator_table number;
    number.number = station.number;
    number.subtype = 1;
    number.info = station.nulog;
    if (!insert(number)) return false;

    const std::string_view surname = station.role == supervisor ? "SUPERV" : station.name;
    const name_keys keys = directory_name_keys(surname);
    phoneb_table entry;
    entry.Mcdu = station.number;
    entry.S_Name = entry.S_Name_Annu = surname;  // cut, and whole
    // Assigned from the right, so the long column gets the text before the short one cuts it: an
    // agent has Profil-J332 in F_Name_Annu and Profil-J in F_Name.
    entry.F_Name = entry.F_Name_Annu = station.role >= agent ? "Profil-J332" : "Profil";
    entry.Index_abr = -1;
    entry.Phonem = keys.Phonem;
    entry.Pre_Ph = keys.Pre_Ph;
    if (!insert(entry) || !add_keys(station)) return false;

    if (has_phone_settings(station)) {
        ralbit_table option;
        option.nulog = station.nulog;
        for (int bit : {0, 1}) {
            option.bit = bit;
            if (!insert(option, " bit=" + std::to_string(bit))) return false;
        }
        qev_param_table settings;
        settings.nulog = station.nulog;
        settings.DefHomePage = 1;
        settings.ExternRing = settings.BossRing = settings.PriorityRing = 4;
        if (!insert(settings)) return false;
    }
    if (station.role >= agent) {
        tab_ag_table agent_row;
        agent_row.nulog = station.nulog;
        if (!insert(agent_row)) return false;
    }
    // Left to the end, so a station that failed earlier uses up no position. A station that needs
    // no place counts as complete.
    return !needs_fictive_place(station) || add_fictive_place(0, station.nulog);
}

void us_configuration::add(const ready_station &station) {
    station_ = &station;
    add_rows(station);
    station_ = nullptr;
}

// All of it is one transaction, so that a killed run leaves nothing of it.
void us_configuration::create() {
    add_rack();
    for (const ready_station &station : first_stations) add(station);
    add_free_places();
    for (const ready_station &station : other_stations) add(station);
    // A refused row does not prevent the commit, and what went in is kept. When the commit itself
    // fails, the rollback drops the whole configuration, and POSTE stands for it in the report.
    if (const int code = sql1("COMMIT WORK;")) {
        sql1("ROLLBACK WORK;");
        report_insert_failure("POSTE", code);
    }
}

// For tables that this run has made. A database of this country without any station or equipment is what a
// killed run left; any other stays as it is.
bool is_due() {
    // TABTRAD is not among them: it has to be readable, but it may already hold rows.
    constexpr const char *to_fill[] = {"RACK",     "ADRFICT",   "POSTE",  "PHONEB",
                                       "KEYBOARD", "TAB_AGENT", "RALBIT", "QEV_PARAM"};
    std::int32_t rows;
    if (chosen_country != united_states || count_rows("TABTRAD", rows) != sql_done) return false;
    std::int16_t begun_for;
    const bool begun = country_from_general_data(begun_for) && begun_for == united_states;
    return std::all_of(std::begin(to_fill), std::end(to_fill), [begun, &rows](const char *table) {
        // Each table is judged by itself. If it was made in this run, its rows do not matter;
        // otherwise the database must have been begun for the United States and the table be
        // empty. The order of the tests ensures that rows is read after a count that succeeded.
        return created_in_this_run(table) || (begun && count_rows(table, rows) == sql_done && rows == 0);
    });
}

}  // namespace

void create_us_configuration() {
    if (is_due()) us_configuration().create();
}
