/*
 * Gives the devices of a set their entries and, where needed, equipment numbers. Ini_subdev_JQ
 * places the key modules first, then either marks the devices of an agent's set or looks for a
 * free number for each device that needs one. Entries are reached through sub_device; the global
 * equipment tables are written only for a set that has a position in tab_jq_typ. The S0 port, the
 * modules of older sets and the SIP device are handled on their own.
 */
#include "terminals/stations/sub_devices.h"

#include "base/byte.h"
#include "base/remanent_memory.h"
#include "check/maxima.h"
#include "check/system_options.h"
#include "hardware/jq_positions.h"
#include "terminals/set_access.h"
#include "terminals/set_traits.h"

namespace {

// For a module, neqt holds the number of its first key, not an equipment number. With a first key
// of 18 and modules of 20, 0 and 40 keys the entries become 18, no_device and 38. The place
// advances for an absent module too, so the third module keeps the third place.
void Init_AOM(ralpost *record, int jq_entry, const managed_devices &devices, typterm type) {
    int next_key = First_Key_JQ(type);
    int place = device_aom_1;
    for (const int module : {devices.AOM1_typ, devices.AOM2_typ, devices.AOM3_typ}) {
        jq_device &device = sub_device(record, jq_entry, static_cast<typ_device>(place++));
        device.type = byte(module);
        device.neqt = no_device;
        if (const int keys = infoKeyNumber(module); keys != 0) {
            device.neqt = next_key;
            next_key += keys;
        }
    }
}

// The marks stand in the record, and on the set's position as well.
void mark_devices_of_agent(ralpost *record, int jq_entry, const managed_devices &devices) {
    for (const int place : {-1, jq_entry}) {
        // The return type must be a reference: the computer's type is set through the result, and
        // a copy would lose it.
        const auto mark = [&](typ_device device) -> jq_device & {
            jq_device &marked = sub_device(record, place, device);
            marked.neqt = device_of_operator_set;
            return marked;
        };
        if (devices.V24_pres) mark(device_v24);
        if (devices.EK_pres) mark(device_extra_keyboard);
        if (devices.MAC_PC_pres != 0) mark(device_mac_pc).type = devices.MAC_PC_pres == 2;
        // Without a position the second round would only mark the record again.
        if (jq_entry == -1) break;
    }
}

}  // namespace

// When a number cannot be found, devices filled before that point keep their entries.
bool Ini_subdev_JQ(ralpost *record, poste_tel *station, int jq_entry, const managed_devices &devices) {
    Init_AOM(record, jq_entry, devices, station->zd.typterm);
    if (isACDAgentType(static_cast<typ_ACDTyp>(station->zd.typ_acd))) {
        mark_devices_of_agent(record, jq_entry, devices);
        return true;
    }

    // A station without equipment has neqt -1, which must not index tabadrphy.
    const physical_address set =
        station->neqt == -1 ? physical_address{255, 255, 0, 255} : tabadrphy[station->neqt];
    if (devices.V24_pres) {
        const int neqt = find_terminal_neqt();
        if (neqt == -1) return false;
        fill_subdev_v24(record, jq_entry, neqt);
    }
    // The extra keyboard shares the set's own number, so this step cannot run out of numbers.
    if (devices.EK_pres) sub_device(record, jq_entry, device_extra_keyboard).neqt = station->neqt;
    if (devices.MAC_PC_pres != 0) {
        const int neqt = find_terminal_neqt();
        if (neqt == -1) return false;
        jq_device &computer = sub_device(record, jq_entry, device_mac_pc);
        computer.type = devices.MAC_PC_pres == 2;
        computer.neqt = neqt;
        if (jq_entry != -1) {
            // The computer's number leads to the same station and the same address as the set
            // itself.
            tabneph[neqt] = station;
            tabadrphy[neqt] = set;
        }
    }
    if (devices.Z_pres) {
        const int neqt = find_terminal_neqt();
        if (neqt == -1) return false;
        fill_subdev_Z(record, jq_entry, neqt, set);
    }
    return true;
}

void fill_subdev_v24(ralpost *record, int jq_entry, int neqt) {
    sub_device(record, jq_entry, device_v24).neqt = neqt;
}

// The port takes crystal, coupler and terminal from the set.
void fill_subdev_Z(ralpost *record, int jq_entry, int neqt, physical_address set) {
    sub_device(record, jq_entry, device_z_port).neqt = neqt;
    if (jq_entry == -1) return;
    it1_local[neqt] = byte(get_itb2_jq(set.terminal));
    tabadrphy[neqt] = {set.crystal, set.coupler, 0, set.terminal};
}

// Switches only between no_device and the mark. A real equipment number in the entry survives both
// calls.
void Ini_subdev_s0(int jq_entry, bool on) {
    if (jq_entry == -1) return;
    std::int32_t &port = tab_jq_typ[jq_entry + device_s0_port].neqt;
    if (on && port == no_device) port = device_of_operator_set;
    if (!on && port == device_of_operator_set) port = no_device;
}

void Ini_subdev_PN(ralpost *record, typterm type, int second_module) {
    record->aom[4].first_key = 11;
    if (type == dfs_set) record->aom[4].first_key = 35;
    if (type == y390_set_with_modules) record->aom[4].first_key = 29;
    record->device_address[device_aom_1] = 0;  // configured from the start: no link gives it one
    if (type == y390_set_with_modules && second_module == aom_16_keys) {
        // The first module starts at 29, and 16 keys further on is 45.
        record->aom[5].first_key = 45;
        record->device_address[device_aom_2] = 0;
    }
    record->aom[5].module_type = aom_16_keys;
}

sip_device *createRalSipDevice() {
    sip_device *device = newtel<sip_device>();
    if (device == nullptr) return nullptr;
    device->address.Init(systemOption[option_ipv6]);
    // Stands for no gateway; copySipDeviceParametersFromMainSet hands this value on.
    device->ext_gw = -1;
    return device;
}
