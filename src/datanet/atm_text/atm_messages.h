// The messages between the ATM layer and its applications, with the information elements of ITU-T Q.2931 that
// they carry, and how the monitor trace shows them:
//
//   setup = t_atm_api_release (0x0804A010) {
//     cause = 16;
//   }; /*setup*/
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "datanet/atm_system.h"

// Asked by the running exchange.

constexpr int debug_atm = 13;  // in `debug`: nothing is printed without it

// A value that an element may leave out.
using given_value = std::optional<std::uint32_t>;

enum aal_type : std::uint8_t { AAL_1 = 1, AAL_34 = 3, AAL_5 = 5, AAL_PROPRIETY = 16 };
struct t_aal_param {
    bool present = false;
    aal_type type = AAL_5;
    std::array<std::uint8_t, 4> aal0{};
    given_value sub_type, cbr_rate, multiplier, clock_recovery, error_correction, data_transfer,
        part_fill_cells;
    given_value fwd_max_sdu_size, bwd_max_sdu_size, mid_range_low, mid_range_high, sscs;
};

struct t_cell_rates {
    given_value forward_clp0, backward_clp0, forward_clp01, backward_clp01;
};
struct t_traffic_descriptor {
    bool present = false;
    t_cell_rates peak_cell_rate, sust_cell_rate, max_burst_size;
    bool has_traffic_option = false, forward_tagging = false, backward_tagging = false, best_effort = false;
    std::uint8_t coding_standard = 0;
};

struct t_called_add {
    bool present = false;
    std::uint8_t num_type = 0, num_plan = 0;
    std::vector<std::uint8_t> address;
};

// Broadband low-layer information: the protocols that two users speak.
constexpr std::uint8_t blli_absent = 255;
struct t_blli_layer {
    std::uint8_t type = blli_absent;
    std::uint8_t mode = blli_absent;  // 1 normal, 2 extended
    std::uint8_t window = blli_absent, user_info = blli_absent;
};
struct t_blli_item {
    t_blli_layer layer2, layer3;
    std::uint8_t def_size = blli_absent, ipi = blli_absent;  // of layer 3
    std::optional<std::array<std::uint8_t, 5>> snap;         // its OUI and PID
};
struct t_blli {
    bool present = false;
    std::vector<t_blli_item> items;
};

struct t_one_cause {
    std::uint8_t location = 0, value = 0;
    std::vector<std::uint8_t> diag;
};
struct t_cause {
    bool present = false, repeat_indicator = false;
    std::vector<t_one_cause> causes;
};

struct t_end_point_ref {
    bool present = false, flag = false;
    std::uint16_t value = 0;
};
struct t_qos {
    bool present = false;
    std::uint8_t class_forward = 0, class_backward = 0;
};
struct t_vpi_vci {
    bool present = false;
    std::uint8_t fixed = 0, vpi = 0;
    std::uint16_t vci = 0;
};
struct t_port_adr {
    bool present = false;
    std::int16_t no_act = 0, no_cpl = 0, no_port = 0;
};

struct t_atm_api_info {
    t_aal_param aal;
    t_traffic_descriptor traffic_descriptor;
    t_blli blli;
    t_called_add called_address;
    t_qos qos;
    t_vpi_vci vpi_vci;
    t_port_adr port_adr;
    std::uint8_t cnx_type = 0;
};

struct t_atm_api_registrate {
    atm_address address{};
    std::array<std::int32_t, 2> portKernel{};
};
struct t_atm_api_deregistrate {
    std::int16_t appId = 0;
};
struct t_atm_api_setup {
    std::int16_t appId = 0;
    t_atm_api_info info;
};
struct t_atm_api_connect {
    t_atm_api_info info;
};
struct t_atm_api_release {
    std::uint8_t cause = 0;
};
struct t_atm_api_add_party {
    std::uint16_t endPointRef = 0;
    std::int16_t app_id = 0;
    t_port_adr port_adr;
    t_vpi_vci vpi_vci;
    t_atm_api_info info;
};
struct t_atm_api_drop_party {
    std::uint16_t endPointRef = 0;
    std::uint8_t cause = 0;
};
struct t_atm_api_port_config {
    std::int16_t app_id = 0;
    bool adr_present = false;
    atm_address adr{};
    t_port_adr port_adr;
};
struct t_atm_api_perm_cnx_create {
    std::int16_t app_id = 0;
    t_atm_api_info info;
};
struct t_atm_api_perm_cnx_delete {
    std::int16_t app_id = 0;
    std::uint8_t cnx_type = 0;
    t_port_adr port;
    t_vpi_vci channel;
};

// Prints any of the records above, which may be null, under a name and indented by at most 100 blanks.
template <class Record>
void AtmTraceType(const Record *record, const char *name, int indent);
void AtmTraceType_cnx_type(int cnx_type, const char *name, int indent);

// Prints one line with at most 30 bytes.
void AtmTraceShortDataArea(std::span<const std::uint8_t> bytes, const char *name, int indent);
