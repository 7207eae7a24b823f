// What the subjects of a whole exchange share: its size, its numbering, the places in its racks, and the way
// to write a row or a file.
#pragma once

#include <array>
#include <deque>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <typeindex>
#include <utility>
#include <vector>

#include "base/text.h"
#include "check/config_file.h"
#include "sql/cql_table.h"

// The numbering plan: thing n of a kind has the kind's first number plus n. The factory's prefixes that
// stay begin with 0, 4, 5, 9 or no digit.
enum numbering {
    station_numbers = 10'000,  // by logical number
    console_numbers = 30'000,
    attendant_group_numbers = 30'300,
    logical_console_numbers = 30'400,
    hunt_group_numbers = 31'000,
    pilot_numbers = 32'000,
    resource_group_numbers = 32'200,
    processing_group_numbers = 32'400,
    ccdn_numbers = 33'000,
    statistics_pilot_numbers = 35'000,
    voice_mail_numbers = 36'000,
    mail_template_numbers = 36'200,
    gateway_modem_numbers = 36'400,
    automated_attendant_numbers = 36'700,
    data_terminal_numbers = 37'000,
    data_group_numbers = 36'800,
    radio_server_numbers = 36'900,
    called_filter_numbers = 39'000,
    abbreviated_numbers = 600'000,
    stations_of_other_nodes = 640'000,
    entity_numbers = 680'000,
    numbers_of_other_nodes = 70'000,
    pilots_of_other_nodes = 79'000,
    prefixes_of_call_centre = 79'900,
    trunk_group_prefixes = 80'000,
};
inline std::string number(numbering first, int n) { return std::to_string(first + n); }
inline std::string outside_number(int n) { return formatted("0298%06d", n); }

// The stations have their logical numbers kind by kind, in this order.
enum station_kind {
    digital_sets,
    analog_sets,
    older_ip_sets,
    ip_sets,
    sip_extensions,
    sip_devices,
    handsets,
    remote_extensions,
    ghost_lines,  // analog lines without a set, through which services call
    isdn_sets,
    older_sets,      // of older families, and the ports of their voice mails
    sets_with_port,  // IP sets whose analog port is a station of its own
    reception_sets,  // the members of the reception groups
    hotel_rooms,
    hotel_guests,  // guest n lodges in room n
    operator_sets,
    voice_servers,
    team_supervisors,
    agents,  // those who are logged on come first: agent n works at operator set n
    station_kinds
};
struct station_range {
    int first = 0, count = 0;
    int end() const { return first + count; }
    // Station n of the kind, going round; and its directory number.
    int nulog(int n) const { return first + n % count; }
    std::string number(int n) const { return ::number(station_numbers, nulog(n)); }
};

struct place {
    int crystal = 255, coupler = 255, position = 255;
};
template <class Row>
void put_at(Row &row, const place &at) {
    row.crystal = at.crystal;
    row.coupler = at.coupler;
    row.position = at.position;
}

constexpr int own_node = 1;
constexpr int members_of_a_hunt_group = 10, far_members_of_a_hunt_group = 30;  // at this node, and at others
constexpr char dpnss_prefix[] = "590";
constexpr int first_reception_group = 468;  // among the hunt groups
constexpr int sip_trunk_group = 1;
constexpr int display_languages = 8;
constexpr int first_guide = 257;  // behind the tones

// The boards that the hybrid crystal has beside its two IP boards.
enum hybrid_coupler { coupler_of_modems = 3, first_coupler_of_accesses = 4 };

// An exchange has one voice mail: a server on the call server's own host, a machine on analog lines, its own,
// a machine on boards, or a daughter of the CPU boards.
enum mail_way { mail_server, mail_on_analog_lines, mail_built_in, mail_on_boards, mail_on_cpu, mail_ways };

class site {
  public:
    explicit site(int stations);

    // How many this site has of what the largest has `most` of.
    int share(int most, int least = 2) const;

    std::array<station_range, station_kinds> stations;
    int all_stations() const { return stations.back().end(); }
    // The consoles have the logical numbers behind the stations.
    const int consoles, data_terminals, entities, hunt_groups, trunk_groups, other_nodes, networks,
        ip_domains;
    int hunt_group_of(int nulog) const;  // -1: none
    // The last member of a reception group is assigned to it, but has no group yet.
    bool is_future_agent(int nulog) const;
    int logged_on_agents() const { return stations[operator_sets].count * 3 / 4; }
    // The stations of other nodes that the numbering plan knows. Station n goes round.
    int far_stations() const { return hunt_groups * far_members_of_a_hunt_group; }
    std::string far_station(int n) const { return number(stations_of_other_nodes, n % far_stations()); }
    // Where an exchange can only be one way, its size chooses: which of so many ways this one is.
    int way_among(int ways) const { return size_ % ways; }
    bool has_ip_base_stations() const { return way_among(2) != 0; }
    bool has_mu_law() const { return way_among(3) == 1; }
    mail_way voice_mail() const { return mail_way(way_among(mail_ways)); }
    // Else it runs on a call server, and only then it can have passive ones.
    bool runs_on_cpu_boards() const { return voice_mail() == mail_on_cpu; }

    // Adds a row: `fill` is given one whose columns are 0 or empty.
    template <class Table, class Fill>
    void row(Fill fill) {
        std::unique_ptr<cql_table> &table = tables_[typeid(Table)];
        if (!table) table = std::make_unique<Table>();
        row(static_cast<Table &>(*table), fill);
    }
    template <class Table, class Fill>
    void row(Table &table, Fill fill) {
        table.clear_row();
        fill(table);
        insert(table);
    }
    // Adds the rows 0 to `count` - 1: `fill` is also given the row's number.
    template <class Table, class Fill>
    void rows(int count, Fill fill) {
        for (int n = 0; n < count; ++n) row<Table>([&](Table &table) { fill(table, n); });
    }
    void run(const char *statement, sql_values values = {});
    int rows_of(const char *table);

    // Enters a number into the numbering plan.
    void plan(const std::string &number, int type, int subtype, int info);
    // The same for a remote_kind of thing that another node has under this index.
    void plan_remote(const std::string &number, int node, int kind, int index = 0);

    void set_dimension(config_parameter parameter, int value);
    void set_option(int option, int value);

    // Files of the database, or below the root with their directories.
    void write(const std::string &path, std::string_view content);
    void write_program(const std::string &path, std::string_view script);
    void patch(const std::string &path, int offset, std::string_view bytes);

    // Whether nothing has been refused. `expect` takes an answer that should be 0.
    bool is_sound() const { return sound_; }
    void expect(int answer, const std::string &what);

    // What hardware.cpp has given out.
    int last_crystal = 0, boards = 0, accesses = 0, ip_addresses = 0;
    place last_board;
    std::map<int, std::deque<place>> free_terminals;  // by type of board
    // What stations.cpp has made: the digital sets on which a data terminal is to hang.
    std::vector<place> data_ports;
    // What the trunks and the network have made.
    int groups = 0, trunks = 0, hybrid_accesses = 0, gunners = 0;
    std::vector<std::pair<int, place>> primary_accesses, basic_accesses;  // each with its trunk group
    place atm_access_board;

  private:
    // A row of the new database with the same key gives way.
    void insert(cql_table &row);

    int size_;
    std::map<std::type_index, std::unique_ptr<cql_table>> tables_;
    std::map<std::string, std::set<std::string>> factory_keys_;  // by table, of the rows that still stand
    bool sound_ = true;
};

// Puts a board into the next free position of the racks; a full rack is followed by a new one.
place add_board(site &s, int type);
// A free terminal of a board of that type, which is added when there is none.
place take_terminal(site &s, int board_type);
// Gives an IP set its place. `companion` is the logical number of its analog port.
void add_fictive_address(site &s, int nulog, int companion = -1);
// Gives their places to the phones that register by themselves.
void add_registration_addresses(site &s);

// The subjects. Each may refer to all the others, but the racks come first and the spare boards last.
void clear_the_way(site &s);
void add_host(site &s);
void add_hardware(site &s);
void add_stations(site &s);
void add_keys(site &s);
void add_station_services(site &s);
void add_trunks(site &s);
void add_routing(site &s);
void add_attendants(site &s);
void add_hunt_groups(site &s);
void add_call_centre(site &s);
void add_hotel(site &s);
void add_voice(site &s);
void add_features(site &s);
void add_ip_phones(site &s);
void add_ip_telephony(site &s);
void add_data_network(site &s);
void add_spare_boards(site &s);
