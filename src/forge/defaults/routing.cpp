// Routing, automatic route selection, numbering plan descriptors.
#include <string>

#include "base/text.h"
#include "datanet/number_kinds.h"
#include "forge/defaults/domains.h"
#include "schema/numbering.h"

namespace {

int fill_b3map() {
    b3map_table row;
    for (int value = 0; value < numbering_bytes; ++value) {
        const int kind = default_number_kind(value);
        row.b3_val = value;
        row.internal = kind;
        if (number_kinds[kind].b3_val != value)
            row.name = formatted("unusual_npi_ton_%03d", value);
        else
            row.name = kind == 0 ? "unknown" : number_kinds[kind].name;
        if (const int code = row.insert_row()) return code;
    }
    return 0;
}

int fill_b3mapi() {
    b3mapi_table row;
    for (int kind = 0; kind < number_kind_count; ++kind) {
        row.internal = kind;
        row.name = number_kinds[kind].name;
        row.b3_val = number_kinds[kind].b3_val;
        if (const int code = row.insert_row()) return code;
    }
    return 0;
}

int fill_b3pub() {
    b3pub_table row;
    for (int kind = 0; kind < number_kind_count; ++kind) {
        row.b3_intern = kind;
        row.b3_public = is_public_by_default(kind);
        row.name = number_kinds[kind].name;
        if (const int code = row.insert_row()) return code;
    }
    return 0;
}

// Numbering plan descriptors, in the order of their ids. The name tells the rest: IU_IN_N_E_DDI.
int fill_npd() {
    constexpr char modes[] = {'E', 'P', 'N'};  // 0 to 2
    constexpr struct {
        std::uint8_t called, calling;          // kinds of numbers
        std::uint8_t used_inst, used_default;  // modes
        bool did;
    } descriptors[] = {
        {0, 0, 2, 2, false}, {0, 0, 2, 2, true},  {0, 0, 0, 0, false}, {0, 0, 0, 0, true},
        {0, 0, 1, 2, false}, {0, 3, 0, 0, false}, {0, 3, 0, 0, true},  {3, 5, 0, 0, false},
        {3, 5, 0, 0, true},  {3, 3, 0, 0, false}, {3, 3, 0, 0, true},  {0, 0, 1, 1, false},
        {3, 3, 2, 0, false}, {3, 3, 2, 0, true},  {0, 5, 0, 0, false}, {0, 5, 0, 0, true},
        {3, 5, 2, 0, false}, {3, 5, 2, 0, true},  {7, 3, 0, 0, false}, {7, 3, 2, 0, false},
        {7, 3, 2, 0, true},  {7, 5, 0, 0, false}, {7, 5, 0, 0, true},  {7, 5, 2, 0, false},
        {7, 5, 2, 0, true},  {5, 3, 0, 0, false}, {5, 3, 0, 0, true},  {5, 3, 2, 0, false},
        {5, 3, 2, 0, true},  {5, 5, 0, 0, false}, {5, 5, 0, 0, true},  {0, 3, 2, 0, false},
        {0, 3, 2, 0, true},
    };
    npd_table row;
    int id = 0;
    for (const auto &each : descriptors) {
        const number_kind &called = number_kinds[each.called], &calling = number_kinds[each.calling];
        row.id = id++;
        row.name = formatted("%s%s%c_%c_%s", called.prefix, calling.prefix, modes[each.used_inst],
                             modes[each.used_default], each.did ? "DDI" : "NDDI");
        row.incoming_did = row.outgoing_did = each.did ? 0 : -1;
        row.called_npi = called.b3_val;
        row.calling_npi = calling.b3_val;
        row.used_inst = each.used_inst;
        row.used_default = each.used_default;
        if (const int code = row.insert_row()) return code;
    }
    return 0;
}

}  // namespace

const domain_defaults routing_defaults = {
    .tables =
        {
            {"rtable",
             "RTABLE",
             {"0..255, rfds=1, protocol=1, npd=11, schedule_id=-1, atm_id=-1, sip_gateway=-1, unable_utf8=1"},
             row_failure_as_creation},
            {"netnode", "NETNODE", {"0, 1, 127, 1, 0, 0, 1"}, row_failure_as_creation},
            {"nttsel", "NTTSEL", {"0..1, disc_01=1"}},
            {"ss7prg", "SS7PRG"},
            {"tabsigr2", "TABSIGR2"},

            // Route lists with one route each.
            {"arsrl",
             "ARSRL",
             {"US: 0, 'Internat. calls', 0 | 0, '', 0", "US: 1, 'Long dist. calls', 0",
              "US: 2, 'Local calls', 0", "US: 3, 'Strip area code', 0", "US: 4, 'Emergency 911', 0"},
             row_failure_as_creation},
            {"arsrl",
             "ARSRLS",
             {"US: 0, 1, 'Internat. calls', trunkgroup=-1, npd=10, publicroute=1, atm_id=-1 | "
              "0, 1, '', trunkgroup=-1, npd=11, publicroute=1, atm_id=-1",
              "US: 1, 1, 'Long dist. calls', trunkgroup=-1, npd=10, publicroute=1, atm_id=-1",
              "US: 2, 1, 'Local calls', trunkgroup=-1, npd=10, publicroute=1, atm_id=-1",
              "US: 3, 1, 'Strip area code', trunkgroup=-1, del=4, npd=10, publicroute=1, atm_id=-1",
              "US: 4, 1, 'Emergency 911', trunkgroup=-1, insdgt='9', npd=10, publicroute=1, atm_id=-1"},
             row_failure_as_creation},
            {"arsrl", "ARSRLQ", {"US: 0..4, 1, 0..3 | 0, 1, 0..3"}, row_failure_as_creation},
            {"arssrl", "ARSSRL", {"US: 0..4, 1 | 0, 1"}, row_failure_as_creation},
            {"arssrl",
             "ARSSRLS",
             {"US: 0..4, 1, 1, 1, -1, -1 | 0, 1, 1, 1, -1, -1"},
             row_failure_as_creation},

            {"prvclprf", "PRVCLPRF", {"0..19, 1, 1, 0, 0, -1, 0, 0"}, row_failure_as_creation},
            {"b3map", "B3MAP", {}, row_failure_as_creation, fill_b3map},
            {"b3mapi", "B3MAPI", {}, row_failure_as_creation, fill_b3mapi},
            {"b3pub", "B3PUB", {}, row_failure_as_creation, fill_b3pub},
            {"npd", "NPD", {}, row_failure_as_creation, fill_npd},
        },
};
