// The applications of the call server that use ATM. Each registers at a service access point (SAP); none does
// while a database is checked.
#pragma once

#include <cstdint>
#include <string_view>

#include "base/call_server.h"
#include "datanet/atm/atm_addresses.h"

struct s_atm_api_sap {
    std::int16_t app_id = -1;
    std::int16_t address_index = -1;  // in tab_uni_adr
    std::uint8_t appli_type = 0, instance = 0;
};

struct pool_atm_api_sap : atm_pool<s_atm_api_sap> {
    bool init();
    s_atm_api_sap *alloc() { return record(ctx::alloc()); }  // null when none is free
};
inline pool_atm_api_sap atm_api_sap_table;

// The first that fits, or null.
s_atm_api_sap *AApiSapFindByAppliType(int appli_type, int instance);

// Send one message. They answer 1, or the negative status of the sender.
int AApiSendData(const port_address &port, std::string_view data);
int AApiSendDataToAppli(int app_id, std::string_view data);

// Asked by the running exchange.
s_atm_api_sap *AApiSapFindById(int app_id);
s_atm_api_sap *AApiSapFindByAddressIndex(int address_index);
s_atm_api_sap *AApiSapFindByAddressPtr(const s_uni_adr *address);
