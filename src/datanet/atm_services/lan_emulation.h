// LAN emulation: the emulated LANs, the filters that say who may join them, and the configuration server
// (LECS), whose record is atm_lane_lecs. While one of them is in service, its address is registered on the
// port of the PEWW board. The server's application is told of changes.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/text.h"
#include "datanet/atm/atm_pool.h"
#include "datanet/atm_system.h"

// The fields are the columns of ATMELAN and of ATMEFILT.
struct s_atm_lane_elan {
    std::uint8_t admin_status = atm_disabled;
    bool in_use = false;
    atm_user_part elan_address{};
    std::uint8_t lan_type = 0;
    std::uint16_t max_frame_size = 0, ctrl_timout = 0;
    std::uint8_t access_filter = 0;
    base_string<32> elan_name;
};
struct s_atm_lane_filter {
    std::uint8_t admin_status = atm_disabled;
    std::int16_t elan_id = 0;
    std::uint8_t address_mask = 0;
    atm_address address{};
};

template <class T>
struct lane_pool : atm_pool<T> {
    // Exactly that record, or any free one for an index outside the pool. Null when it cannot be had.
    T *alloc(int index) { return this->record(this->has(index) ? ctx::alloc(index, index) : ctx::alloc()); }
};
struct pool_atm_lane_elan : lane_pool<s_atm_lane_elan> {
    bool init();
};
struct pool_atm_lane_filter : lane_pool<s_atm_lane_filter> {
    bool init();
};
inline pool_atm_lane_elan atm_lane_elan_table;
inline pool_atm_lane_filter atm_lane_filter_table;

// Send a record to the server's application. They answer 0 while none is registered, else as AApiSendData
// does.
//
// The message has 264 bytes: 1, 6, the application (16 bits), 52 (16 bits); at 8 what has changed (1 the
// server, 2 a LAN, 3 a filter); at 10 its index (16 bits); from 12 on its fields in the order of its record.
int AtmLaneLecsModifyMsg();
int AtmLaneElanModifyMsg(const s_atm_lane_elan &elan);
int AtmLaneFilterModifyMsg(const s_atm_lane_filter &filter);

// Addresses are hexadecimal digits.
struct t_ini_lecs {
    int admin_status, local;
    std::string network_address;
};
struct t_ini_elan {
    int elan_id, admin_status;
    std::string elan_address;
    int lan_type, max_frame_size, access_filter, ctrl_timout;
    std::string elan_name;
};
struct t_ini_efilt {
    int elan_filter_id, admin_status, elan_id;
    std::string atm_address;
    int address_mask;
};

// These make a record, or with `reuse_id` change the one that is there. Null, reported, when it cannot be
// had.
void uti_inilecs(const t_ini_lecs &setup, bool reuse_id);
s_atm_lane_elan *uti_inielan(const t_ini_elan &setup, int appli, bool reuse_id);
s_atm_lane_filter *uti_iniefilt(const t_ini_efilt &setup, int appli, bool reuse_id);

// Steps: read ATMLECS into atm_lane_lecs, ATMELAN into atm_lane_elan_table and ATMEFILT into
// atm_lane_filter_table, each up to the first row that fails. A table that is missing is not reported. They
// need the PEWW board.
void ini_atm_lecs();
void ini_atm_elan();
void ini_atm_efilt();

// Asked by the running exchange.
// The first emulated LAN that fits, or null; the pool knows its index.
s_atm_lane_elan *AtmLaneElanFindByName(std::string_view name);
s_atm_lane_elan *AtmLaneElanFindByAddress(const atm_user_part &address);
s_atm_lane_elan *AtmLaneElanFindDefault();  // that anybody may join
