/*
 * Fills the supervision tables from the database in two separate steps. inislign empties the trunk
 * and attendant tables, then appends each row of TABSUPF to its record and notes the record under
 * the trunk or trunk group, so that it can be found from either side. inismcdu runs superv_init
 * over SUPERV, which puts each supervisor in the first free slot of the watched number's record. A
 * supervisor on another node takes an entry in supervisor_remote as well, and the slot holds its
 * index. Rows that do not fit are reported.
 */
#include "terminals/services/supervision.h"

#include <algorithm>

#include "attendant/radio/radio_registry.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "check/table2remanent.h"
#include "schema/stations.h"
#include "terminals/services/assistant_supervision.h"
#include "translator/number_classes.h"

void inislign() {
    std::fill(ta_spfai.begin(), ta_spfai.end(), -1);
    std::fill(ta_spjon.begin(), ta_spjon.end(), -1);
    std::fill(tab_supfj.begin(), tab_supfj.end(), trunk_supervision{});
    std::fill(tab_supopeassist.begin(), tab_supopeassist.end(), assistant_supervision{});

    tabsupf_table row;
    load_rows(row, "TABSUPF", [&] {
        const int id = row.supfj_id, supervised = row.n_vise;
        if (!tab_supfj.contains(id)) return sgnalinc_data_inconsistent("TABSUPF", "bad supfj_id", id, -1, -1);
        trunk_supervision &record = tab_supfj[id];
        // The count is also the last used slot, and slots start at 1, so a record with 100
        // supervisors has no room for another increment.
        if (record.count == supervisors_of_one)
            return sgnalinc_data_inconsistent("TABSUPF", "too many supervisors for supfj_id", id,
                                              row.n_viseur, -1);
        // Each row of the same supfj_id writes kind and number again, so the last row read decides
        // them.
        record.typ_vise = byte(row.typ_vise);
        record.n_vise = static_cast<std::int16_t>(supervised);
        record.stations[++record.count] = row.n_viseur;

        const bool group = row.typ_vise == supervised_trunk_group, trunk = row.typ_vise == supervised_trunk;
        // The record is already filled at this point; a number out of range just gets no entry in
        // the reverse tables, which it would index.
        if ((group && !ta_spfai.contains(supervised)) || (trunk && !ta_spjon.contains(supervised)))
            return sgnalinc_data_inconsistent("TABSUPF", "n_vise", supervised, {{"supfj_id", id}});
        if (group) ta_spfai[supervised] = static_cast<std::int16_t>(id);
        if (trunk) ta_spjon[supervised] = static_cast<std::int16_t>(id);
    });
}

namespace {

class superv_init : public table2remanent<tabsuperv_table> {
  public:
    superv_init() : table2remanent("SUPERV") {}

  private:
    bool init_remanents() override {
        std::fill(tab_smcdu.begin(), tab_smcdu.end(), supervisors{});
        std::fill(supervisor_remote.begin(), supervisor_remote.end(), remote_supervisor{});
        return true;
    }

    bool load_one_row() override {
        // A row with num_tab_vised -1 names no record and is passed over without a message.
        if (row.num_tab_vised != -1) load_supervisor();
        return true;
    }

    void catch_one_row() override {
        sgnalinc_longjmp("SUPERV", "mcdu_visor", row.mcdu_visor, {{"num_tab_vised", row.num_tab_vised}});
    }

    void report(const char *what, int supervised, int value = -1) const {
        sgnalinc_data_inconsistent("SUPERV", what, supervised, value, -1);
    }

    void load_supervisor() {
        const int supervised = row.num_tab_vised, own_row = row.num_tab_viseur;
        // Both limit checks report and carry on; neither ends the row.
        if (supervised > currMaxSupmcdu) report("max supervised", supervised);
        if (own_row > currMaxSupmcdu) report("max superviseur", own_row);

        supervisors &entries = tab_smcdu[supervised];
        // A free slot equals a default supervisor, kind none and number 0. Filling the first one
        // keeps the loaded records without gaps.
        supervisor *free = std::find(entries.begin(), entries.end(), supervisor{});
        // Record 0 is unused by convention and is refused like a full one. The value reported is
        // 101, the position that the supervisor would have had.
        if (supervised == 0 || free == entries.end())
            return report("max supervisors", supervised, supervisors_of_one + 1);

        std::int16_t number = -1, node = 0, network = 0;
        // Push-to-talk servers are looked up first, so a number that belongs to one is not treated
        // as a station. A number found neither way leaves the slot free.
        if (const int server = get_yrd_server_index(conv_char_en_mcdu(row.mcdu_visor)); server != -1) {
            *free = {supervisor::push_to_talk_server, static_cast<std::int16_t>(server)};
        } else if (mcdu_network_loc_station(row.mcdu_visor, &number, &node, &network)) {
            // The lookup succeeded but gave no local station, so the number belongs to another
            // node. Otherwise, the search for a duplicate applies to rows with an own record: it
            // stops at the free slot, and reaching that slot means that the station is new.
            if (number == -1)
                enter_remote(free, static_cast<int>(free - entries.begin()) + 1, node, network);
            else if (own_row <= 0)
                *free = {supervisor::station, number};
            else if (std::find(entries.begin(), free, supervisor{supervisor::station, number}) == free)
                enter_with_own_row(free, number, own_row);
        }
    }

    // The position counts from 1 and serves the messages alone. A supervisor in another network is
    // reported but still entered, with node 255 and this network in place of its own. The room in
    // supervisor_remote is checked before the slot is written, so a refused supervisor leaves the
    // slot free.
    void enter_remote(supervisor *entry, int position, std::int16_t node, std::int16_t network) {
        constexpr std::uint8_t unknown_node = 255;
        if (network != site_reseau) {
            report("remote network", row.num_tab_vised, position);
            node = unknown_node;
            network = site_reseau;
        }
        if (!supervisor_remote.contains(remote_supervisors_))
            return report("max remote supors", row.num_tab_vised, position);
        *entry = {supervisor::remote_station, static_cast<std::int16_t>(remote_supervisors_)};
        supervisor_remote[remote_supervisors_++] = {conv_char_en_mcdu(row.mcdu_visor), byte(node),
                                                    byte(network)};
    }

    // A supervisor whose own number is watched sees there whom he watches.
    void enter_with_own_row(supervisor *entry, std::int16_t station, int own_row) {
        *entry = {supervisor::station, station};
        std::int16_t watched = -1, node = 0, network = 0;
        if (!mcdu_network_loc_station(row.mcdu_vised, &watched, &node, &network)) return;
        supervisor &first = tab_smcdu[own_row][1];
        // For a watched number of another node the lookup leaves -1, and the own record stays as
        // it was.
        if (watched != -1) first = {supervisor::station, watched};
    }

    // The next free index in supervisor_remote. It starts at 0 because inismcdu builds a new
    // object for each run, in step with the table that init_remanents empties.
    int remote_supervisors_ = 0;
};

}  // namespace

void inismcdu() { superv_init().run(); }
