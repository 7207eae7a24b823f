/*
 * Finds the applications registered for ATM and sends messages to them. The finders each give a
 * test to find_sap, which searches the shared atm_api_sap_table. That table must first be sized by
 * init, from the configured limits in atm_resources. AApiSendDataToAppli looks up an application's
 * port and leaves the sending to AApiSendData.
 */
#include "datanet/atm_services/applications.h"

#include "datanet/atm_files/atm_resources.h"

namespace {

template <class Test>
s_atm_api_sap *find_sap(Test test) {
    return atm_api_sap_table.record(atm_api_sap_table.find_if(test));
}

}  // namespace

bool pool_atm_api_sap::init() { return atm_pool::init(atm_resources.CFG_MAX_ATM.API_SAP); }

s_atm_api_sap *AApiSapFindById(int app_id) {
    return find_sap([&](const s_atm_api_sap &sap) { return sap.app_id == app_id; });
}

s_atm_api_sap *AApiSapFindByAddressIndex(int address_index) {
    return find_sap([&](const s_atm_api_sap &sap) { return sap.address_index == address_index; });
}

s_atm_api_sap *AApiSapFindByAddressPtr(const s_uni_adr *address) {
    return address == nullptr ? nullptr : AApiSapFindByAddressIndex(tab_uni_adr.index_of(address));
}

s_atm_api_sap *AApiSapFindByAppliType(int appli_type, int instance) {
    return find_sap(
        [&](const s_atm_api_sap &sap) { return sap.appli_type == appli_type && sap.instance == instance; });
}

int AApiSendData(const port_address &port, std::string_view data) {
    // The sign alone decides: 0 or 5 from ipcSend becomes 1, and -3 stays -3.
    const int status = ipcSend({.body = data}, ipc_default_source, port);
    return status < 0 ? status : 1;
}

int AApiSendDataToAppli(int app_id, std::string_view data) {
    port_address port;
    route_get_port(app_id, &port.words[0], &port.words[1]);
    return AApiSendData(port, data);
}
