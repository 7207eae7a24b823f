/*
 * Loads the number translations, the prefixes and the packet handler numbers from database rows
 * into global translators and tables. Each loader gives load_rows an action that handles the
 * current row and reports it when it is refused.
 */
#include "datanet/x25/x25_numbers.h"

#include <iterator>

#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/x25.h"
#include "translator/translators.h"
#include "trunks/network/packet_handlers.h"

namespace {

// One pass over TABPKTHD: for the rows of whole networks, or for those of nodes.
void load_packet_handlers(bool of_networks) {
    tabx25pkhd_table row;
    load_rows(
        row, "TABPKTHD",
        [&] {
            // The kind of row is tested first, so a row that belongs to the other pass creates
            // nothing in this one.
            if ((row.noeud == -1) == of_networks &&
                create_PH_mcdu(row.reseau, row.noeud, row.PH_mcdu) != no_incident)
                report_no_memory("TABPKTHD");
        },
        [&] {
            sgnalinc_longjmp("TABPKTHD", "network", row.reseau, {{"node", row.noeud}});
        });
}

}  // namespace

void inix25did() {
    x25did_table row;
    load_rows(row, "X25DID", [&] {
        c_Xnc_Status pair;
        pair.internal = c_Xnc_Number(row.internal.c_str());
        // The range is tested before X25_did is indexed. An application outside it counts as a
        // refused answer and so gets the same two reports, the state and then the application.
        const bool is_application = row.application >= 0 && row.application < std::ssize(X25_did);
        const int state = is_application
                              ? X25_did[row.application]->Create_Number(row.external.c_str(), pair).state
                              : +tsl_answer_refused;
        if (state == tsl_created) return;
        report_inconsistent("X25DID", state);
        report_inconsistent("X25DID", row.application);
    });
}

void inix25paddr() {
    x25paddr_table row;
    load_rows(row, "X25PADDR", [&] {
        c_Xnc_Addr_Status address;
        address.index = row.internal;
        address.main = byte(row.main_addr);
        const int state = X25_Phy_Addr->Create_Number(row.external.c_str(), address).state;
        if (state != tsl_created) report_inconsistent("X25PADDR", state);
    });
}

void inix25iaddr() {
    x25iaddr_table row;
    load_rows(row, "X25IADDR", [&] {
        c_Xnc_Isdn_Status pair;
        pair.internal = row.internal.c_str();
        const int state = X25_Isdn_Addr->Create_Number(row.external.c_str(), pair).state;
        if (state != tsl_created) report_inconsistent("X25IADDR", state);
    });
}

void ini_x25prefix() {
    // Emptied first, so that an entry without a row keeps no older value.
    tab_short_abv_x25 = {};
    billet_svp = {};
    tabx25prfx_table row;
    load_rows(row, "ABX25PRFX", [&] {
        // type_long picks the table, and pref_id has to lie in that one. With a type other than 0,
        // pref_id 2 sets one character of billet_svp and 5 is reported; with type 0, 5 is a
        // prefix.
        if (row.type_long != 0 && billet_svp.contains(row.pref_id))
            billet_svp[row.pref_id] = *row.info_str.c_str();
        else if (row.type_long == 0 && tab_short_abv_x25.contains(row.pref_id))
            tab_short_abv_x25[row.pref_id] = row.info_str.c_str();
        else
            report_inconsistent("ABX25PRFX", row.pref_id);
    });
}

void ini_x25packethandler() {
    // The reset would wipe out either pass if it came later. Reading the table twice puts networks
    // before nodes whatever the order of the rows.
    reset_tab_nod();
    load_packet_handlers(true);
    load_packet_handlers(false);
}
