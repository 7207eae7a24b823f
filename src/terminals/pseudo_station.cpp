// Stations that no row describes: their ranges of logical numbers, an empty record, members of groups that
// are no stations, and subscribers behind a media gateway, which also have a directory number.
#include "terminals/pseudo_station.h"

#include <algorithm>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/remanent_memory.h"
#include "base/trace.h"
#include "hardware/coupler.h"
#include "hardware/equipment_numbers.h"
#include "hardware/rack.h"
#include "terminals/ralpost.h"
#include "terminals/service_state.h"
#include "translator/translators.h"

int highest_managed_station() { return currMaxStation + currMaxCustomer; }

// A count of 0 puts last_ below first_, and take then gives -1 at once.
void station_numbers::init(int first, int count) {
    first_ = lowest_free_ = first;
    last_ = first + count - 1;
}

// The number is not reserved: it counts as used only when the caller fills ptdopost[nulog], and
// until then a second call returns the same one. Numbers below lowest_free_ are taken to be in
// use, which is why release must lower it.
int station_numbers::take() {
    while (lowest_free_ <= last_ && ptdopost[lowest_free_] != nullptr) ++lowest_free_;
    return lowest_free_ <= last_ ? lowest_free_ : -1;
}

void station_numbers::release(int nulog) {
    if (contains(nulog)) lowest_free_ = std::min(lowest_free_, nulog);
}

void ini_diff_member() {
    table_free_nulog_members.init(highest_managed_station() + first_pseudo_member, currMaxMember);
}

// The three ranges follow one another without gaps, so all must be set again when a maximum
// changes. If the members start at 1001 with currMaxMember 50, and gateway_subscribers were 10,
// they would get 1001 to 1050, the modems 1051 to 1060 and the last range 1061 to 1070.
void ini_table_nulog_z_modem() {
    table_free_nulog_z_modem.init(highest_managed_station() + currMaxMember + first_pseudo_member,
                                  gateway_subscribers);
}

void ini_table_nulog_z_afu() {
    table_free_nulog_z_afu.init(
        highest_managed_station() + currMaxMember + first_pseudo_member + gateway_subscribers,
        gateway_subscribers);
}

// The entry is cleared without freeing what it held, so an old station must be freed beforehand.
// It is filled again only when the record is complete; if memory runs out it stays null. The
// equipment number remains -1 until a caller assigns one.
bool ok_ini_zone_poste(int nulog, typterm type) {
    ptdopost[nulog] = nullptr;
    poste_tel *station = newtel<poste_tel>();
    if (station == nullptr) return false;
    const bool analog = isAnalogStation(type);
    station->typterm = analog ? analog_station : digital_station;
    station->parts = has_station_data;
    station->neqt = -1;
    station->nulog = tagged_station(nulog);

    zdpost_tel &zd = station->zd;
    zd.typterm_set = type;
    zd.typterm = analog ? analog_set : xj2_set;
    zd.catptt = 2;
    zd.hunt_group = zd.pickup_id = -1;
    zd.pickup_next = -1;
    zd.renvoi = not_forwarded;
    zd.tituvolr = no_voice_mail;
    zd.msg_counters[2].state = no_message;
    zd.link_z_cp = -1;
    Init_zdpost_tel(&zd);
    ptdopost[nulog] = station;
    return true;
}

// The equipment entry is reset only if it still points to this station, and to term_resu rather
// than null, since createFictifSubcri recognises a free place by that. The extension goes first
// because its pointer lies in the station record.
void free_ptdopost(int nulog) {
    poste_tel *&station = ptdopost[nulog];
    if (station == nullptr) return;
    if (tabneph.contains(station->neqt) && tabneph[station->neqt] == station)
        tabneph[station->neqt] = &term_resu;
    freetel(station->zd.pt_rall);
    freetel(station);
    station = nullptr;
}

void init_profil(zdpost_tel *zd) {
    fill_def_station(zd);
    init_donpost(zd, "");
    zd->n_standard = 0;
    Init_zdpost_tel(zd);
}

// The record is allocated before a number is sought, and freed if there is none. The number needs
// no release then, because take reserves nothing; the entry in ptdopost is what marks it as used.
bool init_diff_term(int neqt) {
    poste_tel *member = newtel<poste_tel>();
    if (member == nullptr) {
        report_no_memory(-1);
        return false;
    }
    const int nulog = table_free_nulog_members.take();
    if (nulog < 0) {
        freetel(member);
        return false;
    }
    Trace("Create pseudo member equipment %d", neqt);
    member->typterm = analog_station;
    member->parts = has_station_data;
    member->neqt = neqt;
    member->nulog = nulog;
    init_profil(&member->zd);
    ptdopost[nulog] = member;
    tabneph[neqt] = member;
    init_state_in_serv(neqt);
    return true;
}

void reset_diff_term(int neqt) {
    if (neqt == -1) return;
    terminaison *zone = tabneph[neqt];
    if (zone == nullptr || zone->typterm != analog_station) return;
    Trace("Delete pseudo member equipment %d", neqt);
    // The number must be read before the record is freed. Only its low 16 bits index ptdopost.
    const int nulog = zone->nulog & 0xFFFF;
    ptdopost[nulog] = nullptr;
    freetel(static_cast<poste_tel *>(zone));
    release_neqt(neqt);
    table_free_nulog_members.release(nulog);
}

// Both ends are included. Entries of -1 have no equipment, and reset_diff_term passes over them.
void reset_diff_terms(int first, int last) {
    for (int entry = first; entry <= last; ++entry) reset_diff_term(tabeqt[entry]);
}

// The caller chooses nulog, which must lie in the range of its kind, or the program traps. The
// record is first made as an analog_set, which settles its station type; the actual kind goes into
// typterm_set afterwards.
bool ini_fictive_term(int neqt, int nulog, const char *number, typterm kind) {
    Trace("Create pseudo member equipment %d, nulog %d", neqt, nulog);
    if (!(kind == z_modem ? table_free_nulog_z_modem : table_free_nulog_z_afu).contains(nulog)) trap();
    if (!ok_ini_zone_poste(nulog, analog_set)) return false;
    poste_tel *subscriber = ptdopost[nulog];
    subscriber->neqt = neqt;
    tabneph[neqt] = subscriber;

    zdpost_tel &zd = subscriber->zd;
    fill_def_station(&zd);
    init_donpost(&zd, number);
    zd.typterm_mao = zd.typterm = analog_set;
    zd.typterm_set = kind;
    zd.n_standard = 0;
    init_state_in_serv(neqt);
    Trace("ini_fictive_term OK");
    return true;
}

// The station must exist, as its entry is used without a test. Call delete_fictive_mcdu before
// this, because it reads the directory number from the record freed here. The gateway link belongs
// to the station and is freed with it.
void delete_fictive_term(int nulog) {
    Trace("delete_fictive_term nulog = %d", nulog);
    poste_tel *subscriber = ptdopost[nulog];
    tabneph[subscriber->neqt] = &term_resu;
    if (subscriber->zd.pt_zmg_link != nullptr) Trace("Liberation memoire rallonge z_mg");
    freetel(subscriber->zd.pt_zmg_link);
    freetel(subscriber);
    ptdopost[nulog] = nullptr;
}

bool create_fictive_mcdu(int nulog, const char *number) {
    Trace("create_fictive_mcdu nulog = %d, numan = %s", nulog, number);
    c_Tsl_Global_Status station;
    station.apl = common_plan;
    station.type = tsl_local;
    station.subtype = local_station;
    station.info = static_cast<std::int16_t>(nulog);
    return Tsl->Create_Number(number, station).state == tsl_created;
}

bool delete_fictive_mcdu(int nulog) {
    Trace("delete_fictive_mcdu nulog = %d", nulog);
    return Tsl->Delete_CH(station_of(nulog).zd.numan).state == tsl_deleted;
}

// Sets the way from the station to its gateway; updateAssociatedEWFSWithFictive sets the way back.
// The station owns the new link until delete_fictive_term, and should have none yet, as the
// pointer is simply overwritten.
bool updateFictiveWithAssociatedEWFS(typterm kind, int nulog, int crystal, int coupler) {
    constexpr std::uint8_t modem_port = 126, analog_port = 122;
    Trace("updateFictiveWithAssociatedEWFS");
    media_gateway_link *link = newtel<media_gateway_link>();
    if (link == nullptr) return false;
    Trace("updateFictiveWithAssociatedEWFS for Z %s", kind == z_modem ? "modem" : "afu");
    *link = {byte(crystal), byte(coupler), kind == z_modem ? modem_port : analog_port};
    station_of(nulog).zd.pt_zmg_link = link;
    return true;
}

// Without a gateway on the coupler it returns false and changes nothing.
bool updateAssociatedEWFSWithFictive(typterm kind, int nulog, int crystal, int coupler) {
    Trace("updateAssociatedEWFSWithFictive");
    zdmg_cpl *gateway = varcpl[crystal][coupler].pt_assoc;
    if (gateway == nullptr) return false;
    Trace("updateAssociatedEWFSWithFictive for Z %s", kind == z_modem ? "modem" : "afu");
    (kind == z_modem ? gateway->z_modem : gateway->z_afu) = static_cast<std::int16_t>(nulog);
    return true;
}

// True does not prove that a subscriber was made: without a board, or with a position beyond its
// last_term, nothing is created and the result is still true. Otherwise the place must have an
// equipment number and be free, and the station is made before its directory number, which refers
// to it.
bool createFictifSubcri(typterm kind, int coupler, int position, int nulog, const char *number) {
    Trace("createFictifSubcri");
    const cpl_param *board = varcpl[num_crystal_hybrid][coupler].pt_param;
    if (board != nullptr && position <= board->last_term) {
        const int neqt = TradAdrPhysNeqt(num_crystal_hybrid, coupler, 0, position);
        if (neqt == -1 || tabneph[neqt] != &term_resu || !ini_fictive_term(neqt, nulog, number, kind))
            return false;
        Trace("Apres ini_fictive_term");
        if (!create_fictive_mcdu(nulog, number)) return false;
    }
    Trace("createFictifSubcri OK");
    return true;
}
