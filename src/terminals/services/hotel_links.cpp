#include "terminals/services/hotel_links.h"

#include <algorithm>
#include <vector>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/network_address.h"
#include "base/remanent_memory.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "check/system_options.h"
#include "features/hotel.h"
#include "schema/hotel.h"
#include "terminals/station.h"
#include "translator/number_classes.h"

namespace {

constexpr int end_of_chain = -1;

class hotel_walk {
  public:
    void link_all_rooms() {
        for (int nulog = 0; nulog <= currMaxUser; ++nulog) {
            const poste_tel *station = ptdopost[nulog];
            if (station == nullptr || station->zd.func_moc != hotel_room || station->zd.typ_suit == 0)
                continue;
            if (!meet(nulog))
                report(nulog, "Room Still Used");
            else
                link_room(nulog);
        }
    }

  private:
    void link_room(int room) {
        link_guests(room);
        zdpost_tel &zd = station_of(room).zd;
        if (zd.encadenado == end_of_chain) return;
        zd.chbr_occ = true;
        for (int last = room; poste_tel *next = follow(last, "suiv_suit", &zdpost_tel::suiv_suit);) {
            last = station_of(last).zd.suiv_suit;
            if (!meet(last)) {
                next->zd.suiv_suit = end_of_chain;
                return report(room, "Slave Still Used");
            }
            next->zd.chbr_occ = true;
        }
    }

    // A guest has the equipment of the room.
    void link_guests(int room) {
        for (int last = room; poste_tel *next = follow(last, "encadenado", &zdpost_tel::encadenado);) {
            last = station_of(last).zd.encadenado;
            if (!meet(last)) {
                station_of(room).zd.encadenado = end_of_chain;
                return report(last, "Guest Still Used");
            }
            if (next->zd.func_moc == hotel_guest) next->neqt = station_of(room).neqt;
        }
    }

    // The station that a link leads to, null at the end of the chain.
    poste_tel *follow(int nulog, const char *name, std::int16_t zdpost_tel::*link) {
        std::int16_t &next = station_of(nulog).zd.*link;
        if (next == end_of_chain) return nullptr;
        poste_tel *station = find_station(next);
        if (station == nullptr) {
            sgnalinc_data_inconsistent("POSTE", "nulog", nulog, {{name, next}});
            next = end_of_chain;
        }
        return station;
    }

    // False for a station that was met before.
    bool meet(int nulog) {
        const bool first_time = !met_[nulog];
        met_[nulog] = true;
        return first_time;
    }

    static void report(int nulog, const char *text) {
        sgnalinc_data_inconsistent("POSTE", "nulog", nulog, {{text}});
    }

    std::vector<bool> met_ = std::vector<bool>(currMaxUser + 1);
};

}  // namespace

void ini_chb_client() { hotel_walk().link_all_rooms(); }

void inithotstat() {
    constexpr int option_hotel_status = 41, linked_numbers = 10;
    if (!moc_ghot || systemOption[option_hotel_status] < linked_numbers) return;
    hot_stat_table row;
    load_rows(
        row, "HOTSTAT",
        [&] {
            std::int16_t room, guest;
            poste_tel *room_set = find_station(sup_blank(row.room_set).c_str(), &room);
            poste_tel *guest_set = find_station(sup_blank(row.guest_set).c_str(), &guest);
            if (room_set == nullptr || guest_set == nullptr) return;
            room_set->zd.hotstat_partner = guest;
            guest_set->zd.hotstat_partner = room;
        },
        [&] { sgnalinc_longjmp("HOTSTAT", "room_set", row.room_set); });
}

void initghot() {
    tabgroup = newtel<hotel_group_list>();
    if (tabgroup == nullptr) return report_no_memory("GROUPHOT");
    grouphot_table row;
    const int rows = load_rows(
        row, "GROUPHOT",
        [&] {
            if (tabgroup->names.contains(row.grouphot_id))
                tabgroup->names[row.grouphot_id] = row.groupname;
            else
                sgnalinc_data_inconsistent("GROUPHOT", "grouphot_id", row.grouphot_id);
        },
        [&] { sgnalinc_longjmp("GROUPHOT", "grouphot_id", row.grouphot_id); });
    if (rows < 0) return;
    tabgroup->mask = (1u << hotel_groups) - 1;
    if (rows != hotel_groups) report_inconsistent("GROUPHOT", rows);
}

void ini_hotfocl() {
    hotfocl_table row;
    bool loaded = false;
    const int rows = read_rows(row, [&] {
        if (donhotel == nullptr) return false;
        hotel_data &hotel = *donhotel;
        hotel.v24_ordi = byte(row.v24_ordi);
        hotel.v_secours = byte(row.v_secours);
        hotel.justchord = low_bit(row.justchord);
        hotel.justadord = low_bit(row.justadord);
        hotel.etachord = low_bit(row.etachord);
        hotel.arrdepord = low_bit(row.arrdepord);
        hotel.jusopord = low_bit(row.jusopord);
        hotel.mesmevord = low_bit(row.mesmevord);
        hotel.mesrevord = low_bit(row.mesrevord);
        hotel.messuitord = low_bit(row.messuitord);
        hotel.longjustord = low_bit(row.longjustord);
        hotel.all_tickets = low_bit(row.all_tickets);
        hotel.Nb_Ch_Cli = byte(row.Nb_Ch_Cli);
        hotel.bufsizord = byte(row.bufsizord);
        hotel.ack_time = byte(row.ack_time);
        hotel_computer = {byte(row.interf_config),
                          row.linf_param.c_str(),
                          row.slave_nr,
                          fill_IP_address_u_long(row.ext_appl_add),
                          fill_IP_address_u_long(row.master_ip_add),
                          conv_char_en_mcdu(row.prefix_filter)};
        loaded = true;
        return false;  // the table has one row
    });
    if (rows < 0)
        report_unreadable("HOTFOCL");
    else if (!loaded)
        report_inconsistent("HOTFOCL", 0);
}
