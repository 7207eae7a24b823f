// An exchange with conference circuits and nothing else, for tests of group calls.
#pragma once

#include <gtest/gtest.h>

#include <string>
#include <utility>
#include <vector>

#include "attendant/conferences/dsp_circuits.h"
#include "attendant/radio/radio_registry.h"
#include "features/group_call_sizes.h"
#include "hardware/audio/conference_dsp.h"
#include "hardware/test_exchange.h"
#include "support/call_server_recorder.h"

class with_circuits : public testing::Test {
  protected:
    using lines = std::vector<std::string>;

    with_circuits() {
        ini_modular_quotas();
        ini_modular_structure();
        pt_tabconfn = {};
        ini_pt_confn();
        table_yrd_server = {};
        Presence_X25 = true;
    }

    // The entries of the circuits follow each other in tabeqt, from 0 on. Entry n has the equipment 100 + n.
    Circuit &add_circuit(int size, hvk_dsp_modular_conf_type kind = ordinary_conference, int crystal = 1) {
        Circuit &circuit = *find_free_conference_circuit();
        init_conference_circuit(circuit, size, kind);
        circuit.etat = 0;
        circuit.neqt = first_equipment + entries_;
        varcpl_rout[crystal][board].ind_eqt_cpl = 0;
        for (const int end = entries_ + size; entries_ < end; ++entries_) {
            tabeqt[entries_] = first_equipment + entries_;
            tabneph[first_equipment + entries_] = &circuit;
            fill_adrphy(first_equipment + entries_, crystal, board, 0, entries_);
        }
        set_modular_conference_circuit(circuit);
        return circuit;
    }

    // What has been sent since the last call, a line each: "6913>101 2 -1" is an event to an equipment with
    // its order and value, "node 3: 8" a frame with its action. Changes of parties and tones of a new circuit
    // are left out.
    lines sent() {
        lines found;
        for (const call_server_request &request : std::exchange(exchange.requests, {})) {
            const fixed_record bytes = record_of(request);
            if (request.sender == "sendlgevt")
                found.push_back(formatted("%d>%d %d %d", static_cast<int>(request.numbers[1]),
                                          static_cast<int>(request.numbers[0]), bytes.get<std::uint8_t>(4),
                                          bytes.get<std::int32_t>(8)));
            if (request.sender == "send_virtual")
                found.push_back(formatted("node %d: %d", static_cast<int>(request.numbers[2]),
                                          bytes.get<std::uint8_t>(6)));
        }
        return found;
    }

    // The short events of one number since the last call, as "equipment value", the value in hexadecimal.
    lines events(int wanted) {
        lines found;
        for (const call_server_request &request : std::exchange(exchange.requests, {})) {
            const fixed_record block = record_of(request);
            if (request.sender == "tstpasm" && block.get<std::uint16_t>(0) == wanted)
                found.push_back(formatted("%d %x", block.get<std::int32_t>(4), block.get<std::uint32_t>(8)));
        }
        return found;
    }

    static constexpr int first_equipment = 100, board = 2;
    empty_exchange hardware;
    call_server_recorder exchange;

  private:
    int entries_ = 0;
};
