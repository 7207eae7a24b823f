// Each type of row stands for something else: sets, subscribers of gateways, accesses of SIP trunks. The
// loader comes first, then what makes and takes back a subscriber while the exchange runs.
#include "hardware/fictive/fictive_addresses.h"

#include <algorithm>
#include <set>

#include "base/incidents.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "hardware/board_types.h"
#include "hardware/boards/board_creation.h"
#include "hardware/boards/hybrid_bus.h"
#include "hardware/coupler.h"
#include "hardware/fictive/fictive_couplers.h"
#include "hardware/rack.h"
#include "hardware/rows/board_rows.h"
#include "hardware/rows/ip_board_addresses.h"
#include "hardware/virtual_couplers.h"
#include "schema/accesses.h"
#include "terminals/pseudo_station.h"

namespace {

// The values are compared with the type column of the rows, from 0 for a set to 5 for the second
// SIP access, so the order must stay.
enum row_type {
    fictive_set,
    registered_terminal,
    modem_of_gateway,
    analog_port_of_gateway,
    sip_access,
    second_sip_access
};

// Finds a number claimed twice, and lets is_promised answer without going through tab_eqt_fict.
std::set<int> claimed_by_sets;  // the equipment numbers in tab_eqt_fict

// Works through the ADRFICT rows one at a time: load_rows calls load_row for the row held in row_,
// and the helpers below read and report that same row. A refused row is reported and given up, and
// what it had already noted stays.
class fictive_address_loader {
  public:
    bool load() {
        ini_table_nulog_z_modem();
        ini_table_nulog_z_afu();
        claimed_by_sets.clear();
        // The tables are emptied first, so that an instance without an accepted row reads as -1.
        std::fill(tab_eqt_fict.begin(), tab_eqt_fict.end(), -1);
        std::fill(tab_eqt_term_reg.begin(), tab_eqt_term_reg.end(), -1);
        std::fill(tab_nulog_z_cp.begin(), tab_nulog_z_cp.end(), std::int16_t{-1});
        return load_rows(
                   row_, "ADRFICT", [this] { load_row(); },
                   [this] {
                       sgnalinc_longjmp("ADRFICT", "type", row_.type, {{"nulog", row_.instance}});
                   }) >= 0;
    }

  private:
    void load_row() {
        switch (row_.type) {
            case fictive_set:
            case registered_terminal:
                return load_set();
            case modem_of_gateway:
            case analog_port_of_gateway:
                return load_subscriber();
            case sip_access:
            case second_sip_access:
                // Without Presence_X25 these rows are passed over without a report.
                if (Presence_X25) load_access();
                return;
            default:
                return refuse("ini_adrfict",
                              {{"type", row_.type}, {"nulog", row_.instance}, {"Coupler", row_.coupler}});
        }
    }

    void refuse(const char *what, incident_details details) const {
        sgnalinc_data_inconsistent("ADRFICT", "function", what, details);
    }
    void refuse(const char *what) const { refuse(what, {{"type", row_.type}, {"nulog", row_.instance}}); }
    // Reports twice, as a lack of resources and as a row that cannot be used, but does not end the
    // row. For sets and subscribers the call of fits that follows does so when the coupler still
    // lacks the right board.
    void refuse_creation(const char *what) const {
        sgnalinc(2, incident_no_resource, 0, 0, table_number("ADRFICT"));
        refuse(what);
    }
    // Looked up at each call, so a coupler created in the middle of a row is seen by the checks
    // after it.
    const coupleur_rout &coupler() const { return varcpl_rout[row_.crystal][row_.coupler]; }

    // Whether the board has such a terminal.
    bool fits(int board) const {
        const incident_detail type{"type", row_.type}, nulog{"nulog", row_.instance};
        // The kind of board comes first, as pt_param is followed only for a coupler that has the
        // expected one.
        if (coupler().cpl_type != board) {
            refuse("Bad cpl", {type, nulog, {"Coupler", row_.coupler}});
            return false;
        }
        // last_term is itself a valid position: with 15, positions 0 to 15 pass.
        if (row_.position < 0 || row_.position > varcpl[row_.crystal][row_.coupler].pt_param->last_term) {
            refuse("Bad term", {type, nulog, {"Position", row_.position}});
            return false;
        }
        return true;
    }
    bool is_reserved(int neqt) const {
        // term_resu is the mark that find_neqt_free leaves in tabneph. An entry with a real
        // terminal, or an empty one, is refused.
        if (record_at(tabneph, neqt) == &term_resu) return true;
        refuse("addr already used",
               {{"type", row_.type}, {"nulog", row_.instance}, {"Coupler", row_.coupler}});
        return false;
    }

    // Only notes which equipment number belongs to the set; no terminal is entered in tabneph
    // here. The coupler is created on demand, so the first row on a free coupler brings its board
    // into being.
    void load_set() {
        const int instance = row_.instance;
        // Noted before any check, so it is kept even when the row is refused further down.
        if (row_.nulog_z_cp != -1) tab_nulog_z_cp[instance] = row_.nulog_z_cp;
        if (!existeCrystalHybridIPPhone(row_.crystal))
            return refuse("existeCrystalHybridIPPhone", {{"Crystal", row_.crystal}, {"nulog", instance}});
        if (coupler().type_cpl == CPL_LIBRE && CreateCouplerJQfictive(row_.crystal, row_.coupler) < 0)
            refuse_creation("CreateCouplerJQfictive");
        if (!fits(fictive_JQ_board)) return;
        const int neqt = TradAdrPhysNeqt(row_.crystal, row_.coupler, 0, row_.position);
        if (!is_reserved(neqt)) return;
        // Registered terminals go into a table of their own and do not take part in the check for
        // numbers claimed twice.
        if (row_.type == registered_terminal) {
            tab_eqt_term_reg[instance] = neqt;
            return;
        }
        tab_eqt_fict[instance] = neqt;
        // tabneph keeps its mark when a set is noted, so is_reserved cannot tell that an earlier
        // row took the number. The failed insert does.
        if (!claimed_by_sets.insert(neqt).second)
            refuse("addr already used",
                   {{"nulog", instance}, {"Coupler", row_.coupler}, {"Position", row_.position}});
    }

    // A Z modem or an analog port that the gateway's main board is reached through.
    void load_subscriber() {
        const bool modem = row_.type == modem_of_gateway;
        const int instance = row_.instance;
        // A board is made only for a free coupler of the hybrid crystal that tab_cpl_hyb does not
        // already mark.
        if (!tab_cpl_hyb[row_.coupler] && row_.crystal == num_crystal_hybrid &&
            coupler().type_cpl == CPL_LIBRE &&
            creation_coupleur_fictif(fictive_analog_board, row_.coupler) < 0)
            refuse_creation("creation coupleur fictif");
        if (!fits(fictive_analog_board)) return;
        const int neqt = tabeqt[coupler().ind_eqt_cpl + row_.position];
        is_reserved(neqt);
        if (instance < 0 || instance >= gateway_subscribers)
            refuse(modem ? "nulog z_modem" : "nulog z_afu",
                   {{"type", row_.type}, {"nulog", instance}, {"Coupler", row_.asso_cr}});
        // Modems come first and analog ports behind them, each kind with gateway_subscribers
        // places. Instance 3 is thus 3 behind the first pseudo member as a modem and
        // gateway_subscribers + 3 as a port, so the kinds do not overlap.
        const int nulog = highest_managed_station() + currMaxMember + first_pseudo_member + instance +
                          (modem ? 0 : gateway_subscribers);
        const typterm kind = modem ? z_modem : z_afu;
        if (!ini_fictive_term(neqt, nulog, row_.numan, kind)) return refuse("pb creation du poste");
        // The subscriber has to exist before it is tied to its gateway, first from the gateway's
        // side and then from its own. A failure ends the row, so the second step does not run
        // without the first.
        if (!updateAssociatedEWFSWithFictive(kind, nulog, row_.asso_cr, row_.asso_cpl))
            return refuse("pb update EWFS");
        if (!updateFictiveWithAssociatedEWFS(kind, nulog, row_.asso_cr, row_.asso_cpl))
            refuse("pb update fictive");
    }

    // A SIP trunk's access. It stands in the hybrid crystal, whatever the row says.
    void load_access() {
        std::int16_t &on_bus = tabhybridbus[row_.coupler][row_.position];
        if (num_crystal_hybrid == no_crystal) {
            int rack;
            // Zero means success. The new row is committed before the rack is built in memory from
            // the number found.
            if (find_and_create_crystal_hybrid_ondisk(rack) == 0) {
                commit_new_rows("RACK");
                createMemRackHybrid(rack);
            } else {
                refuse_creation("find_and_create_crystal_hybrid_ondisk");
            }
        }
        // Read only after the creation above, since until then it may still be no_crystal.
        const int crystal = num_crystal_hybrid;
        if (varcpl_rout[crystal][row_.coupler].type_cpl == CPL_LIBRE &&
            !ok_create_one_hybrid_board(crystal, row_.coupler))
            refuse_creation("ok_create_one_hybrid_board");
        // An access whose row names an associated crystal, 0 included, gets 5 channels; with -1 it
        // gets 64.
        const int channels = row_.asso_cr >= 0 ? 5 : 64;
        creation_error error;
        if (!init_acces_hybride(crystal, row_.coupler, row_.position, channels, error))
            return sgnalinc(2, incident_no_resource, 0, 0, table_number("ADRFICT"));
        // Marked last, so an access that could not be set up leaves the bus entry as it was.
        on_bus = 1;
    }

    adrfict_table row_;
};

// A gateway whose main board has no Z modem cannot be reached when the network is down.
void check_zmodem_presence() {
    // The voice mail crystal is left out by the condition of the inner loop, which then does not
    // run at all.
    for (int crystal = 0; crystal <= currMaxNbCrist; ++crystal)
        for (int coupler = 0; crystal != voice_mail_crystal && coupler < last_coupler; ++coupler) {
            if (varcpl_rout[crystal][coupler].type_cpl != cpl_wfs) continue;
            const zdmg_cpl *gateway = varcpl[crystal][coupler].pt_assoc;
            if (gateway == nullptr || gateway->z_modem == -1)
                sgnalinc_data_inconsistent("HARDCONF", "function", "eWFS-backup",
                                           {{"Rack", crystal}, {"Coupler", coupler}});
        }
}

// Makes the board in three steps, each run only when the one before succeeded, and commits the
// rows at the end. Any failure leads to one report and a rollback, so HARDCONF keeps no half-made
// board.
bool create_ip_board(int coupler) {
    own_board board(num_crystal_hybrid, coupler, korvu3a_board);
    board.vg_lang_one = "";
    creation_error error;
    int failure = make_board(board);
    if (failure == 0 && create_krv3_board(configuration_of(board), error)) {
        failure = SetCPUEthernetParams(num_crystal_hybrid, coupler);
        if (failure == 0) {
            commit_new_rows("HARDCONF");
            return true;
        }
    }
    // A failure of 0 here means that create_krv3_board refused, and then the reason stands in
    // error.
    sgnalinc_data_inconsistent("HARDCONF", "function", "Pb Creation",
                               {{"type", failure != 0 ? failure : error.code}, {"info", error.info}});
    sql1("ROLLBACK WORK;");
    return false;
}

// The IP phones need two IP boards in their crystal.
void complete_hybrid_crystal() {
    // Coupler 0 is neither counted nor used.
    constexpr int needed = 2, first = 1;
    if (num_crystal_hybrid == no_crystal) return;
    const auto find = [](int kind) {
        // Ends at last_coupler when there is no such coupler, which the caller has to check before
        // using the result.
        int coupler = first;
        while (coupler < last_coupler && varcpl_rout[num_crystal_hybrid][coupler].type_cpl != kind) ++coupler;
        return coupler;
    };
    int boards = 0;
    for (int coupler = first; coupler < last_coupler; ++coupler)
        boards += varcpl_rout[num_crystal_hybrid][coupler].type_cpl == cpl_korvua;
    // With one board present the loop runs once, with two or more not at all. Each turn searches
    // again for a free coupler, and the first failure ends the work.
    for (; boards < needed; ++boards) {
        const int coupler = find(CPL_LIBRE);
        if (coupler == last_coupler) return report_unreadable("ADRFICT");
        if (!create_ip_board(coupler)) return;
    }
}

}  // namespace

// Expects a real number: -1 stands in the unused entries of tab_eqt_term_reg and would be found
// there.
bool is_promised(int neqt) {
    return claimed_by_sets.contains(neqt) ||
           std::ranges::find(tab_eqt_term_reg, neqt) != tab_eqt_term_reg.end();
}

void ini_adrfict() {
    // When the rows could not be read, the two steps below are left out, so no boards are created
    // on the strength of an incomplete table.
    if (!fictive_address_loader().load()) return;
    check_zmodem_presence();
    complete_hybrid_crystal();
}
