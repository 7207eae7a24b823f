// The records of the X.25 packet handler: gunners, their data points, permanent circuits, X.31 descriptors.
//
// A gunner (tireur) is one logical access of the handler; a data point is a subscriber or service behind a
// gunner. These records and those of the network's topology share one area of 917,504 bytes. Each kind is
// charged its `area_bytes`, and nothing is given back before the whole area is reset.
#pragma once

#include <array>
#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"
#include "base/text.h"
#include "trunks/access_chain.h"
#include "trunks/physical_gunners.h"

constexpr int x25_area_bytes = 917504;

void reset_x25_area();  // all of it is free; the tables that point into it are the caller's to clear
int x25_area_used();

// Takes so many bytes, rounded up to whole words. False when the area is full; x25_charge also traces that.
bool fb_charge(int bytes);
bool x25_charge(int bytes);

// A new record of the packet handler; null when the area is full.
template <class Record>
Record *x25_malloc() {
    return x25_charge(Record::area_bytes) ? newtel<Record>() : nullptr;
}

// A new record of the topology, counted under its `area_kind`; null when the area is full.
enum topology_record {
    TS_MEM_BLOC,
    TS_GATE_DESCR,
    TS_L2_BUCKET,
    TS_LAP,
    TS_MIC,
    TS_LK_DESCR,
    TS_NODE_DESCR,
    TS_OVPN_DESCR,
    TS_OVPN_LOC_PART,
    TS_TRNK_DESCR,
    TS_PROFIL,
    TS_POINT,
    TS_TIR,
};
inline bounded_array<std::int16_t, TS_MEM_BLOC, TS_TIR> d_Nb_TS;

template <class Record>
Record *fb_malloc() {
    Record *record = fb_charge(Record::area_bytes) ? newtel<Record>() : nullptr;
    if (record != nullptr) ++d_Nb_TS[Record::area_kind];
    return record;
}

// The `type` of a gunner.
enum gunner_type : std::uint8_t {
    gunner_on_t0 = 2,  // of a trunk group or link
    gunner_on_t2 = 3,
    gunner_of_applications = 4,
    gunner_in_standby = 11,  // a hybrid one that never carries a link's traffic by choice
    gunner_unusable = 19,    // its row failed a check
};
constexpr bool is_hybrid_hvk(int type) { return (type >= 8 && type <= 13) || type == 15 || type == 16; }
constexpr bool is_physical_hvk(int type) {
    return (type >= 0 && type <= 3) || type == 6 || type == 7 || type == 14 || is_hybrid_hvk(type);
}
constexpr bool is_gunner_on_group(int type) { return type == gunner_on_t0 || type == gunner_on_t2; }
constexpr int link_access = 2;  // as the `access_type` of a gunner
constexpr bool is_link_hvk(int type, int access_type) {
    return is_gunner_on_group(type) && access_type == link_access;
}
constexpr bool is_trunk_hvk(int type, int access_type) {
    return is_gunner_on_group(type) && (access_type == 0 || access_type == 1);
}

enum x25_state : std::uint8_t { x25_at_rest = 0, x25_active = 1, x25_inactive = 2 };

struct x25_subscription;
struct x31_descriptor;

struct permanent_circuit {
    static constexpr int area_bytes = 28;
    permanent_circuit *next = nullptr;
    std::uint8_t pvc_number = 0, remote_pvc_number = 0;
    base_string<16> remote_sub_address;
    std::uint8_t state = x25_inactive;
    std::uint8_t class_in = 0, class_out = 0;  // of throughput
};

// A data point. Most fields have the names of their columns in TABDATAPT and X31DESC.
struct DescAcces {
    static constexpr int area_bytes = 96;
    static constexpr int no_circuits = -1;

    DescAcces *next = nullptr;  // of its gunner
    std::int16_t gunner = no_gunner;
    std::int16_t Nupoint = 0;             // its number there
    std::int16_t circuits = no_circuits;  // their chain in nulog_cvp
    std::uint8_t state = x25_at_rest;
    bool is_descriptor = false;  // describes an access and is no point of one
    bool dynamic = false, has_pvc = false;
    std::int16_t calls = 0;  // under way

    BTYRQ_abpqmcdu_TA1D Dtp_mcdu;
    std::uint8_t Profile_id = 0, Layer2_prof_id = 0, CUG_Profile_Id = 0, Number_Of_PVC = 0, B_coeff = 0;
    x25_subscription *subscription = nullptr;  // the rest of its row; null for the point of the applications
    x31_descriptor *descriptor = nullptr;      // of a point that is reached over ISDN
};

struct tireur {
    static constexpr int area_bytes = 24;

    DescAcces *points = nullptr;  // in the order of their insertion
    std::uint8_t type = 0, access_type = 0;
    std::uint8_t state = x25_at_rest;
    bool in_activity = false;
    bool single_datapoint = false;  // of a gunner_on_t2, which else takes 16
    access_address address;
    std::uint8_t access_number = 0;  // among the accesses of its link

    std::int16_t trunk_group = -1;  // or link; -1 none
    std::int16_t Adj_node = 0;
    std::uint8_t Routpref = 0, Virtpref = 0;
    bool is_twin = false;                          // of a hybrid access, whose number it shares
    bool mode_reseau = false, deborde_it = false;  // as its trunk group has them
    bool has_pvc = false;
    slots_by_quality slots;
};

struct x31_descriptor {
    static constexpr int area_bytes = 132;
    DescAcces *point = nullptr;

    // The columns of X31DESC.
    base_string<15> x31_name;
    bool bearer_cap = false;
    std::int16_t tg_id = 0;
    std::uint8_t cost = 0;
    char operateur_pfx = 0;
    base_string<30> local_address, distant_address;
    base_string<20> local_sub_add, distant_sub_add;
};

// A packet-level profile as the handler begins it.
struct x25_profil {
    std::int16_t parameter = 0;
};

// Null where there is no record.
inline bounded_array<tireur *, 0, 511> nulog_gunner;
inline bounded_array<DescAcces *, 0, 511> nulog_point;
inline bounded_array<permanent_circuit *, 0, 255> nulog_cvp;
inline bounded_array<x31_descriptor *, 0, 254> tab_x31_desc_ptr;

constexpr int default_points_gunner = 510;
inline std::int16_t apli_gunner = -1;
inline bool b_X25_is_started = false;  // the packet handler runs

tireur *usable_gunner(int gunner);  // null when it does not exist or is unusable

DescAcces *point_of_gunner(int gunner, int Nupoint);  // null when there is none

// The system parameters and the layer-2 profiles, in the packed form that the handler reads.
struct x25_system_parameters {
    std::array<std::uint8_t, 12> bytes{};

    int flow_control_base() const { return bytes[3]; }
    bool remote_pabx_is_slave() const { return (bytes[7] & 1) != 0; }
    bool wants_decimal_numbers() const { return (bytes[7] & 1) != 0; }  // of the data points

    // Asked by the running exchange.
    bool offers(int service) const;  // false for what is no service
};
inline x25_system_parameters s_syst_x25;
inline bounded_array<std::uint32_t, 0, 7> as_lapB_prof_tab;

void init_x25_sys_param();
void init_lapB_profil();

// Makes a data point unless it exists, and with `link` appends it to the gunner's chain unless it is there.
// One that hangs on another gunner stays with that one.
enum datapoint_answer {
    datapoint_done,
    datapoint_area_full,
    datapoint_no_gunner,
    datapoint_gunner_full,
    datapoint_elsewhere,
};
datapoint_answer insert_newdatapoint(int gunner, int point, bool link);
bool insert_newx31desc(int id);  // makes it unless it exists; false when the area is full
// Appends a circuit to a data point's. It is left out when the area is full or all chains are taken.
void insert_newCVP(int point, int pvc_number, int remote_pvc_number, const char *remote_sub_address,
                   int class_in, int class_out);

// Enters a gunner where its type belongs: most on the terminal at their address. False when that has no
// place.
bool OK_update_caract_gunner(int gunner, int type, const access_address &address);

// These reset what the running handler keeps in a record.
void InitX25_HVK(tireur &gunner);
void InitX25_Access_Point(DescAcces &point);
void InitX25_Access_Desc(DescAcces &descriptor);

// Asked by the running exchange.

void InitX25_Prof(x25_profil &profile);

struct gunner_kind {
    int type = no_gunner, access_type = 0;
};
gunner_kind recup_type_tireur(int gunner);  // as it begins when there is no usable gunner

// The transit category and the overflow coefficient of an external network; left when there is no such
// network.
void setCatTiRfromX25Net(std::uint8_t &category, int network);
void setOvbkfromX25Net(std::uint8_t &overflow, int network);

// Gives the data points of the gunners that lead to other nodes a coefficient.
void maj_B_coeff_datapoint_link(int coefficient);

// Whether the management may change a gunner or a data point while the handler runs.
enum x25_change_answer { x25_may_change = 0, x25_unknown_object = 328, x25_object_active = 380 };
x25_change_answer test_synchro_mao_x25_hvk(int gunner);
x25_change_answer test_synchro_mao_x25_dtp(int point);

void dump_gunner_and_his_datapoints(int gunner);  // as a trace
