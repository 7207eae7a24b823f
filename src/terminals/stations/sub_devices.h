// The devices that hang on a digital set: a data adapter, key modules, an extra keyboard, a computer, an
// analog port and an S0 port. Most have an equipment number of their own.
//
// `jq_entry` is the set's entry in tab_jq_typ, which has its devices behind it; a set without one (-1) has
// them in its record.
#pragma once

#include <array>

#include "schema/stations.h"
#include "terminals/ralpost.h"
#include "terminals/station.h"

// Add-on modules by their type, and how many keys each has.
enum typ_AOM : std::uint8_t {
    no_aom,
    aom_20_keys,
    aom_40_keys,
    aom_16_keys,
    aom_10_keys,
    aom_electronic_labels
};
constexpr int infoKeyNumber(int module) {
    constexpr int keys[] = {0, 20, 40, 16, 10, 14};
    return module >= no_aom && module <= aom_electronic_labels ? keys[module] : 0;
}

// Of the three modules of a set, by their types.
using module_types = std::array<int, 3>;
constexpr int countNbKeyAOM(const module_types &modules) {
    return infoKeyNumber(modules[0]) + infoKeyNumber(modules[1]) + infoKeyNumber(modules[2]);
}
constexpr bool has_module(const module_types &modules, typ_AOM type) {
    return modules[0] == type || modules[1] == type || modules[2] == type;
}
constexpr bool presenceAOM(const module_types &modules) { return modules != module_types{}; }
constexpr bool presenceAOM10(const module_types &modules) { return has_module(modules, aom_10_keys); }
constexpr bool presenceAOM16(const module_types &modules) { return has_module(modules, aom_16_keys); }
constexpr bool presenceELAOM(const module_types &modules) {
    return has_module(modules, aom_electronic_labels);
}

constexpr bool isQEVwithoutAOM(typterm type) { return isQEV_A(type) || isQEV_MOBIL(type); }
constexpr bool setWithoutAOM(typterm type) {
    return Poste_anal_s0(type) || Poste_kwe(type) || Poste_Y390_sans_cds(type) || isSIPExtension(type) ||
           isJQ_KKWE_3G(type) || isJQ_KWE_3G(type);
}

// Whether a set can have a data device.
constexpr bool DataStation(typterm type) {
    return !(type == kkwe_set || type == kwe_set || type == dect_set || type == dfs_set || isGAP(type) ||
             isRemoteExtension(type) || isJQ_XJ1(type) || isK780Station(type) || isY390Station(type));
}

// What a row of stations or of attendants says of the devices.
struct managed_devices {
    std::int16_t AOM1_typ, AOM2_typ, AOM3_typ;
    bool V24_pres, EK_pres, Z_pres;
    std::int16_t MAC_PC_pres;  // 0 none, 1 a PC, 2 a MAC
};

// Creates the devices of a new set on its position. False when no equipment number is free. The set of an
// agent gets marks instead: its devices are those of the set at which the agent works.
bool Ini_subdev_JQ(ralpost *record, poste_tel *station, int jq_entry, const managed_devices &devices);
void Ini_subdev_s0(int jq_entry, bool on);
void Ini_subdev_PN(ralpost *record, typterm type, int second_module);  // key modules of older sets

void fill_subdev_v24(ralpost *record, int jq_entry, int neqt);
void fill_subdev_Z(ralpost *record, int jq_entry, int neqt, physical_address set);

sip_device *createRalSipDevice();  // null when memory is exhausted
