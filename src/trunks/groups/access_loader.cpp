/*
 * Loads the rows of ACCES one at a time into the clock sources, the zones of the terminals and the
 * T0 buses. A row is placed by its rack, coupler and position; on boards that get their accesses
 * one by one, the access is made first and its zone looked up afterwards. The type of the zone
 * then decides which columns it takes. The current row and the count of buses are members of one
 * loader object, shared by the callbacks, the reports and the final check.
 */
#include "trunks/groups/access_loader.h"

#include <algorithm>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/row_loop.h"
#include "hardware/access_zone.h"
#include "hardware/board_types.h"
#include "hardware/boards/accesses.h"
#include "hardware/boards/clock_sources.h"
#include "hardware/rack.h"
#include "schema/accesses.h"
#include "trunks/buses.h"
#include "trunks/digital_access.h"

namespace {

constexpr int t0_access = 2;  // a `typ_acces`, beside acces_ccs and acces_cas

bool is_set(int column) { return low_bit(column); }

void take_options(access_options &options, const acces_table &row) {
    options.network_mode = row.mode_reseau != 0;
    options.tieline = is_set(row.tieline);
    options.typ_acces_s0 = is_set(row.typ_acces_s0);
    options.spare_1 = is_set(row.spare_1);
    options.spare_2 = is_set(row.spare_2);
    options.isdn_datim_upd = is_set(row.isdn_datim_upd);
}

void take_t1_line(acces_zone &zone, const acces_table &row) {
    if (!is_one_of(row.typ_acces, {acces_ccs, acces_cas})) return;
    // This points into the variant that the assignment below replaces, so the rate has to be
    // worked out first. An acces_cas row does not bring the rate: the zone keeps the one it had,
    // or gets false when it held no t1_line.
    const t1_line *former = std::get_if<t1_line>(&zone.acc_variant);
    const bool rate =
        row.typ_acces == acces_ccs ? is_set(row.b_channel_rate) : former && former->b_channel_rate;
    zone.acc_variant = t1_line{.mult_frame_typ = byte(row.mult_frame_typ),
                               .line_length = byte(row.line_length),
                               .port_class = byte(row.port_class),
                               .pulses_encod = is_set(row.pulses_encod),
                               .b_channel_rate = rate,
                               .retrans_timer = row.retrans_timer,
                               .id_check_timer = row.id_check_timer,
                               .polling_timer = row.polling_timer,
                               .max_frame = row.max_frame,
                               .retrans_number = byte(row.retrans_number),
                               .window_size = byte(row.window_size),
                               .window_size_sapiP = byte(row.window_size_sapiP)};
}

// Each class of zone takes its own options; what is no access takes none.
void take_row(terminaison &terminal, const acces_table &row) {
    // Nothing checks this cast at run time, so call it only under a typterm whose terminal is an
    // acces_zone.
    const auto as_access = [&]() -> acces_zone & { return static_cast<acces_zone &>(terminal); };
    switch (terminal.typterm) {
        case bus_terminal:
            if (auto &bus = static_cast<bus_zone &>(terminal); bus.takes_options) take_options(bus, row);
            break;
        case acces_of_dpnss:
        case acces_of_small_dpnss:
            as_access().network_mode = row.mode_reseau != 0;
            break;
        // Such an access takes the options, the two flags and, by falling through, the T1 line;
        // acces_of_cas takes the T1 line alone.
        case acces_terminal:
            take_options(as_access(), row);
            as_access().crc4 = is_set(row.crc4);
            as_access().mu_law = is_set(row.mu_law);
            [[fallthrough]];
        case acces_of_cas:
            take_t1_line(as_access(), row);
    }
}

// The equipment number of the access at an address, or of whatever terminal the board has there.
int equipment_at(const access_address &at) {
    if (const int access = access_at(at); access != -1) return access_equipment(access, 0);
    const int neqt = at.position < 0 ? -1 : TradAdrPhysNeqt(at.crystal, at.coupler, 0, at.position);
    if (tabadrphy[neqt].crystal != at.crystal || tabadrphy[neqt].coupler != at.coupler) trap();
    return neqt;
}

class access_loader {
  public:
    void run() {
        // Has to come before the rows, or it would wipe out what they put in tb_acces_t0.
        std::ranges::fill(tb_acces_t0, -1);
        load_rows(
            row_, "ACCES", [this] { load_row(); },
            [this] {
                sgnalinc_longjmp("ACCES", "rack", row_.crystal,
                                 {{"coupler", row_.coupler}, {"position", row_.position}});
            });
        // The count is complete only after the last row. Going over the limit is reported here,
        // and the buses already made stay.
        if (buses_ > t0_buses)
            sgnalinc_data_inconsistent("ACCES", "invalid number of inst.", buses_, {{"NBMAT0", t0_buses}});
    }

  private:
    void report(const char *key, const incident_value &value) const {
        sgnalinc_data_inconsistent(
            "ACCES", key, value,
            {{"rack", row_.crystal}, {"coupler", row_.coupler}, {"position", row_.position}});
    }

    void load_row() {
        if (is_link_of_other_node(row_.numfais)) return;
        const access_address at{row_.crystal, row_.coupler, row_.position};
        if (Call_Server() && row_.sync_prio < first_own_priority) report("", "Synch. prior. < 200");

        const int board = varcpl_rout[at.crystal][at.coupler].cpl_type;
        const bool is_atm = gets_accesses_one_by_one(board);
        if (!is_atm) equipment_at(at);  // a position without terminals is no source of the clock either
        ini_tab_cpl_sync(at.crystal, at.coupler, row_.sync_prio, at.position);
        // Other boards skip the call through the short circuit. On failure two incidents are
        // raised and the row ends, with its clock source entered but its columns not taken and no
        // bus made.
        if (creation_error error; is_atm && !create_atm_acces(at.crystal, at.coupler, at.position, error)) {
            sgnalinc(2, error.code, 0, error.info, -1);
            return report("type_cpl_mao", board);
        }
        // Looked up here because on an ATM board the access is made just above; an empty entry of
        // tabneph is passed over.
        if (terminaison *terminal = tabneph[equipment_at(at)]) take_row(*terminal, row_);

        if (row_.typ_acces != t0_access || row_.t0bus_id == -1) return;
        if (!tb_acces_t0.contains(row_.t0bus_id)) return report("t0bus_id", row_.t0bus_id);
        cre_t0_bus(at.crystal, at.coupler, at.position, row_.t0bus_id);
        ++buses_;
    }

    acces_table row_;
    int buses_ = 0;
};

}  // namespace

void ini_acces() { access_loader().run(); }
