// Stations of every kind with their places and names; the hotel's rooms and guests and the agents among them.
#include "schema/stations.h"

#include "hardware/board_types.h"
#include "schema/dect.h"
#include "support/exchange/data_network.h"
#include "support/exchange/racks.h"
#include "support/exchange/sets.h"
#include "terminals/station.h"
#include "terminals/stations/remote_extension.h"
#include "terminals/stations/station_loader.h"
#include "translator/number_classes.h"

namespace {

// Writes one station per call of add and remembers what later ones build on: free ports of digital
// sets, the current bus, the places of the hotel rooms and the boards for recording. So one writer
// has to serve the whole exchange, the sets of a kind have to come in order from 0, and rooms have
// to come before their guests.
class station_writer {
  public:
    explicit station_writer(site &s) : s(s) {}

    void add(station_kind kind, int n, const installed_set &set) {
        const int nulog = s.stations[kind].nulog(n),
                  hunt_group = s.is_future_agent(nulog) ? -1 : s.hunt_group_of(nulog);
        const std::string own = number(station_numbers, nulog);
        s.plan(own, tsl_local, local_station, nulog);
        s.row<poste_table>([&](auto &row) {
            row.nulog = nulog;
            row.numan = own;
            row.dtyterm = set.type;
            put_at(row, place_of(kind, n, set));
            row.AOM1_typ = set.modules[0];
            row.AOM2_typ = set.modules[1];
            row.AOM3_typ = set.modules[2];
            row.postmultil = set.keys > 0;
            row.codsecre = formatted("%04d", nulog * 7919 % 10'000);
            row.langue = 1 + nulog % 9;
            row.catptt = 2;
            row.catexploit = nulog % 256;
            row.qoscat = nulog % 16;
            row.centfrai = nulog % 2000;
            row.n_standard = nulog % s.entities;
            // Stations with an even logical number have a mailbox, and neighbours among them get
            // different ones: 6 has mailbox 3, 7 has none, 8 has mailbox 4.
            row.tituvolr = nulog % 2 == 0 ? nulog / 2 % s.share(127) : no_voice_mail;
            row.VM_New_Msg = nulog % 6 == 0;
            row.VM_Old_Msg = row.Fax_New_Msg = nulog % 10 == 0;
            row.renvoi = row.typdest = not_forwarded;
            // A cleared row holds 0, which is also a number in use: pickup group 0 has the digital
            // sets 0 to 7. So -1 has to say that there is none, until fill_kind puts in a real
            // one.
            row.pickup_id = row.no_agent = row.encadenado = row.suiv_suit = row.ext_gw = -1;
            // Some members are absent from their hunt group: they keep its number in mcdupbx, but
            // are not present.
            row.pres_pbx = hunt_group != -1 && nulog % 7 != 6;
            if (hunt_group != -1) row.mcdupbx = number(hunt_group_numbers, hunt_group);
            // This comes last because it reads the place from the row and replaces defaults set
            // above.
            fill_kind(row, kind, n, set);
        });
        s.row<phoneb_table>([&](auto &row) {
            row.Mcdu = own;
            row.S_Name = row.S_Name_Annu = "Martin " + own;
            row.F_Name = row.F_Name_Annu = "Claude";
            if (nulog % 10 == 3) row.UTF8_S_Name = "Мартен";
            row.Index_abr = -1;
        });
    }

  private:
    // An agent who is logged on has the place of his set; over IP it stays that of the set.
    place place_of(station_kind kind, int n, const installed_set &set) {
        // A terminal is given to the agent or to his set, not to both. Of 8 operator sets, 6 have
        // an agent logged on: on boards, agents 0 to 5 take a terminal while their sets keep 255
        // everywhere, and sets 6 and 7 take their own. The agents without a set have no place.
        const bool logged_on = n < s.logged_on_agents();
        if (kind == team_supervisors || (kind == agents && (!logged_on || set.board == over_ip))) return {};
        if (kind == isdn_sets) return place_on_bus(n, set.board);
        if (kind == voice_servers) return recorded_line(n, set.board);
        // When the ports behind other sets are used up, an analog set goes on to the last line and
        // takes a terminal of a board.
        if (kind == analog_sets && !analog_ports_.empty()) return take(analog_ports_);
        // fill_hotel has stored the place of room n here, so there must be at least as many rooms
        // as guests.
        if (kind == hotel_guests) return rooms_[n];
        if (set.board == over_ip || (set.type == gap_handset_behind_ip && s.has_ip_base_stations()))
            add_fictive_address(s, s.stations[kind].nulog(n),
                                set.type == ip_set_with_port ? next_companion_++ : -1);
        return set.board < 0 || (kind == operator_sets && logged_on) ? place{} : take_terminal(s, set.board);
    }

    // The first bus has all the sets that it can have, the others one. Some are behind digital sets.
    place place_on_bus(int n, int board) {
        constexpr int sets_of_a_bus = 8;
        // Sets 1 to 7 share the place that set 0 has found, and add no bus of their own.
        if (n > 0 && n < sets_of_a_bus) return bus_;
        // This must be counted before a port is taken: taking the last one empties the list, and
        // its access would be missed.
        s.accesses += !s0_ports_.empty();  // a board has counted its own
        bus_ = s0_ports_.empty() ? take_terminal(s, board) : take(s0_ports_);
        s.row<s0bus_table>([&](auto &row) {
            row.cristal = bus_.crystal;
            row.coupler = bus_.coupler;
            row.position = bus_.position;
            row.nulog_def = s.stations[isdn_sets].nulog(n);
        });
        return bus_;
    }

    // They are spread over all the boards whose calls can be recorded, from the last line down.
    place recorded_line(int n, int board) {
        constexpr int boards = 20, last_line = 30;
        if (n < boards)
            recorded_boards_.push_back(add_board(s, board, [](auto &row) { row.netw_record = 1; }));
        place at = recorded_boards_[n % boards];
        at.position = last_line - n / boards;
        return at;
    }

    // The oldest port goes first. The caller must have checked that there is one.
    static place take(std::deque<place> &ports) {
        const place at = ports.front();
        ports.pop_front();
        return at;
    }

    // The columns that only some kinds have.
    void fill_kind(poste_table &row, station_kind kind, int n, const installed_set &set) {
        constexpr int first_ghost_service = 4;
        switch (kind) {
            case digital_sets:
                row.pickup_id = n / 8;
                row.yrd_service_type = n < s.share(100) && isJQ_XJ2(set.type);
                if (n % 2 == 0) row.num_secretaire = s.stations[kind].number(n + 1);
                if (n < tandems()) join_tandem(row, handsets, n);
                fill_devices(row, n, set.type);
                return fill_forwarding(row, n);
            case analog_sets:
                row.postclass = n % 4 == 1;
                return fill_forwarding(row, n);
            case sip_devices:
                if (n % 2 != 0) row.ext_gw = n % s.share(1000);
                return;
            case handsets:
                if (n < tandems()) join_tandem(row, digital_sets, n);
                return;
            case ghost_lines:
                row.ghost_z = 1;
                row.ghost_z_feat = n % 2 == 0 ? ghost_of_remote_extension : first_ghost_service + n / 2 % 4;
                return;
            case sets_with_port:
                if (n % 2 == 0) put_at(row, take_terminal(s, own_analog_board));
                return;
            case hotel_rooms:
            case hotel_guests:
                return fill_hotel(row, kind, n);
            default:
                return fill_call_centre(row, kind, n, set.type);
        }
    }

    // A digital set and a handset that ring together.
    int tandems() const { return s.stations[digital_sets].count / 10; }
    // Called for both partners with the same n, so that each names the other. The digital set is
    // the one with tandem_pr. Of 200 digital sets, 0 to 19 have a partner.
    void join_tandem(poste_table &row, station_kind of_other, int n) {
        row.tandem = s.stations[of_other].number(n);
        row.tandem_pr = of_other == handsets;
    }

    void fill_devices(poste_table &row, int n, typterm type) {
        // The place must already be in the row. Whatever later hangs on the port gets this same
        // place, not a terminal of its own.
        const place at{row.crystal, row.coupler, row.position};
        row.he_minitel = isJQ_HE(type);
        if (!isJQ_XJ2(type)) return;
        if (!has_data_port(digital_sets, n)) {
            row.Z_pres = row.EK_pres = row.MAC_PC_pres = row.typ_of_QW492 = 1;
            analog_ports_.push_back(at);
        } else {
            row.S0_pres = row.V24_pres = 1;
            s0_ports_.push_back(at);
            s.data_ports.push_back(at);
        }
    }

    // Every third set forwards, each in one of the four ways: to a colleague, to another node or outside.
    void fill_forwarding(poste_table &row, int n) {
        constexpr int to_outside = 97;
        if (n % 3 != 0) return;
        // The remainder is below not_forwarded, so a set that gets here does forward. The target
        // depends on n % 5: set 6 goes outside and fills numeenr, set 12 goes to another node, and
        // sets 0, 3 and 9 to a digital set, all through numdest.
        row.renvoi = n % not_forwarded;
        row.typdest = n % 5 == 1 ? to_outside : 0;
        if (row.typdest == to_outside)
            row.numeenr = outside_number(n);
        else
            row.numdest = n % 5 == 2 ? s.far_station(n) : s.stations[digital_sets].number(n + 1);
    }

    // Guest n lodges in room n, but every fourth with the guest before: his room is the second of their
    // suite.
    void fill_hotel(poste_table &row, station_kind kind, int n) {
        // With four guests, room 2 is the main room of a suite: suiv_suit leads to room 3 and
        // encadenado to guest 2, whose own encadenado leads to guest 3. Room 3 is secondary and
        // names no guest. With three guests, room 2 has no second, since guest 3 does not exist.
        const station_range &guests = s.stations[hotel_guests];
        const bool has_second = n % 4 == 2 && n + 1 < guests.count,
                   is_second = n % 4 == 3 && n < guests.count;
        row.fonct_pos = hotel_station;
        if (kind == hotel_guests) {
            row.func_moc = hotel_guest;
            row.ngrhot = 1 + n % 30;
            row.dath_arr = sql_date{.year = 2020, .month = 5, .day = 1};
            row.dath_dep = sql_date{.year = 2037, .month = 5, .day = 1};
            if (has_second) row.encadenado = guests.nulog(n + 1);
            return;
        }
        rooms_.push_back({row.crystal, row.coupler, row.position});
        row.func_moc = hotel_room;
        row.typ_suit = is_second ? secondary_room : main_room;
        row.multiocc = has_second;
        if (n < guests.count && !is_second) row.encadenado = guests.nulog(n);
        if (has_second) row.suiv_suit = row.nulog + 1;
    }

    void fill_call_centre(poste_table &row, station_kind kind, int n, typterm type) {
        const bool logged_on = n < s.logged_on_agents();
        const bool at_one_set = kind == operator_sets || (kind == agents && logged_on);
        if (at_one_set && type == xj2_set && n % 2 == 0) {
            row.V24_pres = row.MAC_PC_pres = row.EK_pres = row.Z_pres = 1;
            // Of an agent and his set, the one without a place must not offer a port, or an analog
            // set would be put at 255.
            if (row.crystal != place{}.crystal)
                analog_ports_.push_back({row.crystal, row.coupler, row.position});
        }
        if (kind == voice_servers) row.typ_acd = acd_voice_server;
        if (kind == operator_sets) {
            row.typ_acd = acd_professional;
            if (logged_on) row.mcdu_logag = s.stations[agents].number(n);
        }
        if (kind != agents && kind != team_supervisors) return;
        row.typ_acd = kind == agents ? acd_agent : acd_supervisor;
        // Agents are numbered on from the team supervisors, whose logical numbers lie just before
        // theirs: behind 4 supervisors, agent 0 is number 4.
        row.no_agent = row.nulog - s.stations[team_supervisors].first;
        if (kind == agents && logged_on)
            row.mcdu_logag = row.mcdu_assag = s.stations[operator_sets].number(n);
    }

    site &s;
    std::deque<place> analog_ports_, s0_ports_;  // of digital sets, and still free
    place bus_;
    std::vector<place> rooms_, recorded_boards_;
    int next_companion_ = adapters_of(s).end();
};

// Most handsets are registered for good. Of every ten, one is a visitor's from another site, whose time is
// over for every second, one waits for a visitor from outside, and one is a shell for a handset that roams
// here.
void add_handset(site &s, int n) {
    constexpr int internal_visitor = 1, external_visitor = 2;
    s.row<cordless_table>([&](auto &row) {
        row.poste_id = std::to_string(s.stations[handsets].nulog(n));
        row.shell = n % 10 == 9;
        row.handset_categ = value_of(n % 10, {{{7}, internal_visitor}, {{8}, external_visitor}}, 0);
        // A shell and a handset still awaited from outside have no identity yet, so their rows end
        // here, unregistered.
        if (row.shell != 0 || row.handset_categ == external_visitor) return;
        row.registered = 1;
        row.expiry_dd = row.expiry_mm = 1;
        // Internal visitors are the handsets whose number ends in 7: the time of 7 and 27 is over,
        // that of 17 and 37 is not.
        row.expiry_yy = n % 20 == 7 ? 2020 : 2037;
        row.terminal_reference = n % 15;
        row.gap_with_display = row.display_used = n % 3 != 0;
        if (s.has_ip_base_stations() && set_of(handsets, n).type == gap_handset_behind_ip)
            return;  // its base knows it
        row.ipui_n = formatted("0 1 2 %d %d", n / 256, n % 256);
        // The last two numbers hold four decimal digits, two in each byte: 1234 becomes 18 and 52,
        // which are 12 and 34 in hexadecimal.
        row.ipui =
            formatted("16 0 0 0 0 0 %d %d", n / 1000 % 10 * 16 + n / 100 % 10, n / 10 % 10 * 16 + n % 10);
        row.uak = "5ec2e75ec2e75ec2e75ec2e75ec2e700";
    });
}

}  // namespace

void add_stations(site &s) {
    // The other nodes take turns, beginning with the one after this node: with 3 of them, stations
    // 0 to 3 belong to nodes 2, 3, 4 and 2.
    for (int n = 0; n < s.far_stations(); ++n)
        s.plan_remote(s.far_station(n), own_node + 1 + n % s.other_nodes, remote_station);
    station_writer writer(s);
    // The analog sets come last, since some hang on others.
    for (const bool analog : {false, true})
        for_each_set(s, [&](station_kind kind, int n, const installed_set &set) {
            // The first pass takes every other kind and collects the analog ports behind those
            // sets. The second hands them to the analog sets.
            if ((kind == analog_sets) == analog) writer.add(kind, n, set);
        });
    add_registration_addresses(s);
    if (s.has_ip_base_stations()) s.run("UPDATE TAB_DECT SET ip_base_type = 1");
    for (int n = 0; n < s.stations[handsets].count; ++n) add_handset(s, n);
    s.rows<remote_extension_table>(s.stations[remote_extensions].count, [&](auto &row, int n) {
        row.poste_id = std::to_string(s.stations[remote_extensions].nulog(n));
        row.remote_ext_number = formatted("0612%06d", n);
    });
}
