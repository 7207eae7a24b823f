#include "datanet/atm_services/lan_emulation.h"

#include <algorithm>
#include <span>
#include <utility>

#include "base/byte.h"
#include "base/fixed_file.h"
#include "check/row_loop.h"
#include "check/switches.h"
#include "datanet/atm/atm_kinds.h"
#include "datanet/atm_services/applications.h"
#include "datanet/atm_text/address_text.h"
#include "schema/atm.h"

namespace {

enum changed_record : std::uint8_t { changed_server = 1, changed_lan, changed_filter };

// A change message while its record is written. Numbers of 16 bits stand at even places.
class change_message {
  public:
    change_message(changed_record what, int index) {
        bytes_.put<std::uint8_t>(0, {1, 6});
        bytes_.put<std::int16_t>(4, 52);
        bytes_.put<std::uint8_t>(8, what);
        bytes_.put<std::int16_t>(10, static_cast<std::int16_t>(index));
    }
    change_message &add(std::uint8_t value) {
        bytes_.put<std::uint8_t>(end_++, value);
        return *this;
    }
    template <class Bytes>
    change_message &add_all(const Bytes &values) {
        for (const auto value : values) add(byte(value));
        return *this;
    }
    change_message &add_word(int value) {
        end_ += end_ % 2;
        return add(byte(value)).add(byte(value >> 8));
    }
    int send() {
        constexpr int lecs_application = 1;
        const s_atm_api_sap *server = AApiSapFindByAppliType(lecs_application, 0);
        if (server == nullptr) return 0;
        bytes_.put<std::int16_t>(2, server->app_id);
        return AApiSendDataToAppli(server->app_id, bytes_.bytes());
    }

  private:
    fixed_record bytes_{264};
    std::size_t end_ = 12;
};

template <class Test>
s_atm_lane_elan *find_elan(Test test) {
    return atm_lane_elan_table.record(atm_lane_elan_table.find_if(test));
}

template <class T>
T *record_for(lane_pool<T> &pool, int id, bool reuse_id, int appli, atm_resource resource) {
    T *record = reuse_id ? pool.get(id) : pool.alloc(id);
    if (record == nullptr) report_atm_exhausted(appli, resource);
    return record;
}

// Stores a status, and answers whether it is a new one.
bool change_status(std::uint8_t &status, int wanted) {
    return std::exchange(status, byte(wanted)) != byte(wanted);
}

// False when an address that comes into service cannot be registered.
bool follow_status(const atm_user_part &address, int status) {
    if (status == atm_enabled) return AtmUniAddressRegistrate(atm_system.peww_port, address) >= 0;
    AtmUniAddressDeregistrate(address);
    return true;
}

void set_up_rows(cql_table &row, row_action set_up) {
    read_rows(row, [&] {
        if (trace) row.print_row();
        return set_up() || report_last_row(row);
    });
}

}  // namespace

bool pool_atm_lane_elan::init() { return atm_pool::init(atm_resources.CFG_MAX_ATM.LANE_ELAN); }
bool pool_atm_lane_filter::init() { return atm_pool::init(atm_resources.CFG_MAX_ATM.LANE_FILTER); }

s_atm_lane_elan *AtmLaneElanFindByName(std::string_view name) {
    return find_elan([&](const s_atm_lane_elan &elan) { return elan.elan_name == name; });
}

s_atm_lane_elan *AtmLaneElanFindByAddress(const atm_user_part &address) {
    return find_elan([&](const s_atm_lane_elan &elan) { return elan.elan_address == address; });
}

s_atm_lane_elan *AtmLaneElanFindDefault() {
    constexpr int open_to_all = 1;
    return find_elan([](const s_atm_lane_elan &elan) { return elan.access_filter == open_to_all; });
}

int AtmLaneLecsModifyMsg() {
    const t_atm_lecs &server = atm_lane_lecs;
    change_message message(changed_server, 0);
    return message.add(server.admin_status)
        .add(server.configured)
        .add(server.local)
        .add_all(server.network_address)
        .send();
}

int AtmLaneElanModifyMsg(const s_atm_lane_elan &elan) {
    change_message message(changed_lan, atm_lane_elan_table.index_of(&elan));
    message.add(elan.admin_status).add(elan.in_use).add_all(elan.elan_address).add(elan.lan_type);
    message.add_word(elan.max_frame_size).add_word(elan.ctrl_timout).add(elan.access_filter);
    return message.add_all(std::string_view(elan.elan_name)).send();
}

int AtmLaneFilterModifyMsg(const s_atm_lane_filter &filter) {
    change_message message(changed_filter, atm_lane_filter_table.index_of(&filter));
    return message.add(filter.admin_status)
        .add_word(filter.elan_id)
        .add(filter.address_mask)
        .add_all(filter.address)
        .send();
}

void uti_inilecs(const t_ini_lecs &setup, bool reuse_id) {
    t_atm_lecs &server = atm_lane_lecs;
    if (!reuse_id) {
        server.admin_status = atm_disabled;
        server.configured = true;
    }
    server.network_address = cv_hexchar(setup.network_address);
    server.local = setup.local != 0;
    if (!change_status(server.admin_status, setup.admin_status)) return;

    atm_user_part user_part;
    std::ranges::copy(std::span(server.network_address).last(user_part.size()), user_part.begin());
    if (!server.local || follow_status(user_part, server.admin_status)) AtmLaneLecsModifyMsg();
}

s_atm_lane_elan *uti_inielan(const t_ini_elan &setup, int appli, bool reuse_id) {
    s_atm_lane_elan *elan = record_for(atm_lane_elan_table, setup.elan_id, reuse_id, appli, atm_emulated_lan);
    if (elan == nullptr) return nullptr;
    elan->in_use = true;
    elan->elan_address = packed_digits<atm_user_part>(setup.elan_address);
    elan->lan_type = byte(setup.lan_type);
    elan->max_frame_size = static_cast<std::uint16_t>(setup.max_frame_size);
    elan->ctrl_timout = static_cast<std::uint16_t>(setup.ctrl_timout);
    elan->access_filter = byte(setup.access_filter);
    elan->elan_name = setup.elan_name;
    if (change_status(elan->admin_status, setup.admin_status) &&
        follow_status(elan->elan_address, elan->admin_status) && elan->admin_status == atm_enabled)
        AtmLaneElanModifyMsg(*elan);
    return elan;
}

s_atm_lane_filter *uti_iniefilt(const t_ini_efilt &setup, int appli, bool reuse_id) {
    s_atm_lane_filter *filter =
        record_for(atm_lane_filter_table, setup.elan_filter_id, reuse_id, appli, atm_lan_filter);
    if (filter == nullptr) return nullptr;
    filter->elan_id = static_cast<std::int16_t>(setup.elan_id);
    filter->address_mask = byte(setup.address_mask);
    filter->address = cv_hexchar(setup.atm_address);
    if (change_status(filter->admin_status, setup.admin_status) && filter->admin_status == atm_enabled)
        AtmLaneFilterModifyMsg(*filter);
    return filter;
}

void ini_atm_lecs() {
    atm_lecs_table row;
    set_up_rows(row, [&] {
        uti_inilecs({row.admin_status, row.local, sup_blank(row.network_address)}, false);
    });
}

void ini_atm_elan() {
    atm_elan_table row;
    set_up_rows(row, [&] {
        return uti_inielan({row.elan_id, row.admin_status, sup_blank(row.elan_address), row.lan_type,
                            row.max_frame_size, row.access_filter, row.ctrl_timout, sup_blank(row.elan_name)},
                           0, false) != nullptr;
    });
}

void ini_atm_efilt() {
    atm_efilt_table row;
    set_up_rows(row, [&] {
        return uti_iniefilt({row.elan_filter_id, row.admin_status, row.elan_id, sup_blank(row.atm_address),
                             row.address_mask},
                            0, false) != nullptr;
    });
}
