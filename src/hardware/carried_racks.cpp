#include "hardware/carried_racks.h"

#include "base/is_one_of.h"
#include "check/maxima.h"
#include "hardware/coupler.h"
#include "hardware/equipment.h"
#include "hardware/rack_types.h"
#include "hardware/virtual_couplers.h"

namespace {

bool carries(int crystal, int coupler, int kind, int rack) {
    if (!OK_index_varcpl(crystal, coupler) || varcpl_rout[crystal][coupler].type_cpl != kind) return false;
    const carried_rack *carried = varcpl[crystal][coupler].pt_rack;
    return carried != nullptr && carried->rack == rack;
}

// Where each rack was found last: every board of a rack asks for it.
struct container_place {
    int crystal = -1, coupler = -1;
};
bounded_array<container_place, 256, 519> last_places;

}  // namespace

bool find_mig_board(int rack, int &crystal, int &coupler) {
    const int kind = mig_board_kind(rack);
    if (kind != 0) {
        container_place &last = last_places[rack];
        crystal = last.crystal;
        coupler = last.coupler;
        if (carries(crystal, coupler, kind, rack)) return true;
        for (crystal = 0; crystal <= currMaxNbCrist; ++crystal)
            for (coupler = 0; coupler <= last_coupler; ++coupler)
                if (carries(crystal, coupler, kind, rack)) {
                    last = {crystal, coupler};
                    return true;
                }
    }
    crystal = coupler = nowhere;
    return false;
}

mao_address fill_mao_adrphy(const physical_address &address) {
    mao_address managed{address.crystal, address.coupler, address.terminal};
    if (managed.crystal >= currMaxNbCrist || managed.coupler >= last_coupler) return managed;
    const carried_rack *rack = varcpl[managed.crystal][managed.coupler].pt_rack;
    const int kind = varcpl_rout[managed.crystal][managed.coupler].type_cpl;
    if (rack == nullptr || !is_one_of(kind, {cpl_r950, cpl_r970, cpl_y390})) {
        remplace_numero_de_coupleur_si_cpl_fictif(managed.crystal, managed.coupler, managed.position);
        return managed;
    }
    managed.crystal = rack->rack;
    for (int position = 0; position <= rack->boards.highest(); ++position) {
        const carried_board &board = rack->boards[position];
        if (managed.position < board.first || managed.position >= board.first + board.circuits) continue;
        managed.coupler = position;
        managed.position -= board.first;
        break;
    }
    return managed;
}

int find_us_board_type(int crystal, int coupler, int terminal) {
    const carried_rack *rack = varcpl[crystal][coupler].pt_rack;
    if (varcpl_rout[crystal][coupler].type_cpl != cpl_k651 || rack == nullptr) return carried_board::none;
    for (const carried_board &board : rack->boards)
        if (terminal >= board.first && terminal <= board.last) return board.code;
    return carried_board::none;
}
