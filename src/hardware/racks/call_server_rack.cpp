// A call server has no rack of its own. The exchange gives it one in crystal 0 with its two CPU boards, in
// the database as in the model.
#include "hardware/racks/call_server_rack.h"

#include "base/incidents.h"
#include "base/settings.h"
#include "check/node_descriptor.h"
#include "hardware/board_types.h"
#include "hardware/boards/board_creation.h"
#include "hardware/coupler.h"
#include "hardware/rack.h"
#include "hardware/racks/rack_loader.h"
#include "hardware/rows/board_rows.h"

namespace {

constexpr int crystal = 0;
constexpr RackType rack_of_call_server = medium_act_rack;
constexpr int cpu_couplers[] = {6, 10};

bool create_rack_call_server() {
    rack_rec rack;
    rack.rack_id = crystal;
    rack.rack_type = rack_of_call_server;
    rack.rack_role = 1;
    return make_rack(rack) == 0;
}

bool create_cpu_call_server(int coupler) {
    own_board board(crystal, coupler,
                    call_server_cpu7.value().empty() ? call_server_cpu_board : call_server_cpu7_board);
    board.teleserv_incid = 0;
    board.vg_lang_one = "1";
    return make_board(board) == 0;
}

// In memory it is the same board for every CPU.
bool mem_create_cpu_call_server(int coupler) {
    board_config board;
    board.crystal = crystal;
    board.coupler = coupler;
    board.cpl_type = call_server_cpu_board;
    board.radio_cpl_nb = nowhere;
    board.par_by_def = true;
    board.tbl_itsig = 16;
    board.ethernet_used = own_ethernet;
    creation_error error;
    return create_krv3_board(board, error);
}

void complete_call_server() {
    const auto give_up = [] {
        sql1("ROLLBACK WORK;");
        sgnalinc(2, incident_no_resource, 0, 0, table_number("HARDCONF"));
    };
    if (rack_table[crystal].empty) {
        if (!create_rack_call_server()) return give_up();
        rack_entry rack;
        rack.rack_type = rack_of_call_server;
        rack.sig_mode = 0;
        rack.sig_n64_size = 1;
        rack.teleserv_incid = true;
        rack.pari_number = nowhere;
        rack.mg_main_rack = nowhere;
        rack.virtual_crystal = true;
        create_rack(crystal, rackType_to_usType(rack_of_call_server), rack);
        commit_new_rows("RACK");
    }
    if (data_for_monitel.duplicated_cpu) return;  // both CPU boards are there, wherever they stand
    for (const int coupler : cpu_couplers)
        if (varcpl_rout[crystal][coupler].type_cpl == CPL_LIBRE &&
            !(create_cpu_call_server(coupler) && mem_create_cpu_call_server(coupler)))
            return give_up();
    commit_new_rows("HARDCONF");
}

}  // namespace

void ini_rack_cs() {
    if (Call_Server()) complete_call_server();
    verif_mg_references();
}
