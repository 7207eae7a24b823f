/*
 * An IP set and its analog companion find each other through link_z_cp, and companion_has_port
 * tells how to read the set's link: the companion's logical number before a physical port is
 * given, its equipment number afterwards. The companion's own link is the set's equipment number.
 */
#include "terminals/stations/companion.h"

#include "terminals/pseudo_station.h"

namespace {

poste_tel *other_of_pair(const zdpost_tel &zd) {
    return zd.companion_has_port ? station_on(zd.link_z_cp) : find_station(zd.link_z_cp & 0xFFFF);
}

}  // namespace

bool alloc_init_anal_cp(int neqt_ip, int nulog_z) {
    if (!ok_ini_zone_poste(nulog_z, 12)) return false;
    zdpost_tel &zd = station_of(nulog_z).zd;
    zd.companion = true;
    zd.link_z_cp = neqt_ip;
    return true;
}

void give_port_to_companion(poste_tel *ip_set, int port) {
    // The link is read here as a logical number, before it is overwritten with the port below.
    poste_tel *companion = ptdopost[ip_set->zd.link_z_cp];
    ip_set->zd.companion_has_port = companion->zd.companion_has_port = true;
    ip_set->zd.link_z_cp = port;
    companion->neqt = port;
    tabneph[port] = companion;
}

int nulog_anal_cp(int nulog) {
    if (nulog == -1) return -1;
    const zdpost_tel &zd = station_of(nulog).zd;
    if (!zd.companion) return -1;
    // The cast drops the station tag and leaves -1 as -1.
    return zd.companion_has_port ? tabneph[zd.link_z_cp]->nulog & 0xFFFF
                                 : static_cast<std::int16_t>(zd.link_z_cp);
}

void init_postalamp_on_z_cp(zdpost_tel *zd) {
    if (!zd->companion) return;
    if (poste_tel *other = other_of_pair(*zd)) other->zd.alarm_lamp_1 = zd->alarm_lamp_1;
}

void move_companion(int nulog, int free_nulog) {
    poste_tel *companion = ptdopost[nulog];
    ptdopost[free_nulog] = companion;
    companion->nulog = tagged_station(free_nulog);
    // With an equipment number of its own, or without a link, no logical number has to follow the
    // move.
    if (companion->neqt != -1 || companion->zd.link_z_cp == -1) return;
    if (poste_tel *ip_set = station_on(companion->zd.link_z_cp)) ip_set->zd.link_z_cp = free_nulog;
}
