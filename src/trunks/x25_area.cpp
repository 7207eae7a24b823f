// How much of the area is used; then what gunners, data points, circuits and descriptors are made of it,
// their start values, and whether management may change one while the packet handler runs.
#include "trunks/x25_area.h"

#include <algorithm>

#include "base/byte.h"
#include "base/is_one_of.h"
#include "base/trace.h"
#include "check/system_variables.h"
#include "datanet/x25_networks.h"

namespace {

// Stays a multiple of 4 and goes down only in reset_x25_area.
int bytes_used;

// Gunners that lead to other nodes without a terminal of their own. They may be changed at any time.
constexpr bool is_tunnel_gunner(int type) { return is_one_of(type, {5, 17}); }
// Type 18 has no terminal either, but it is no tunnel: while it is active it may not be changed.
constexpr bool has_no_terminal(int type) { return is_tunnel_gunner(type) || type == 18; }

// The limit that insert_newdatapoint keeps for the chain of one gunner.
int most_points(const tireur &gunner) {
    if (gunner.type == gunner_on_t0) return 4;
    if (gunner.type == gunner_on_t2) return gunner.single_datapoint ? 1 : 16;
    return 511;
}

// Compares addresses, not point numbers. A null gunner has no points, so empty entries of
// nulog_gunner can be passed in.
bool has_point(const tireur *gunner, const DescAcces &wanted) {
    const DescAcces *point = gunner == nullptr ? nullptr : gunner->points;
    while (point != nullptr && point != &wanted) point = point->next;
    return point != nullptr;
}

bool handler_runs_here() {
    constexpr int standby = 2;
    return b_X25_is_started && role_cpu != standby;
}

}  // namespace

void reset_x25_area() { bytes_used = 0; }
int x25_area_used() { return bytes_used; }

// Only counts, in whole words: 5 bytes are charged as 8. In an area of 1000 bytes an end of 996 is
// accepted and 1000 is refused. A refusal leaves the count unchanged, so a smaller request may
// still succeed.
bool fb_charge(int bytes) {
    constexpr int word = 4, last_byte = x25_area_bytes - 1;
    const int end = bytes_used + (bytes + word - 1) / word * word;
    if (end >= last_byte) return false;
    bytes_used = end;
    return true;
}

bool x25_charge(int bytes) {
    if (fb_charge(bytes)) return true;
    Trace("Error at x25_malloc: *** The remanent X25 is full !!! ***\n");
    return false;
}

// A number outside the table, an empty entry and a gunner marked unusable all give null, so
// callers need a single test.
tireur *usable_gunner(int gunner) {
    tireur *record = record_at(nulog_gunner, gunner);
    return record != nullptr && record->type != gunner_unusable ? record : nullptr;
}

DescAcces *point_of_gunner(int gunner, int Nupoint) {
    const tireur *owner = usable_gunner(gunner);
    DescAcces *point = owner == nullptr ? nullptr : owner->points;
    while (point != nullptr && point->Nupoint != Nupoint) point = point->next;
    return point;
}

bool x25_system_parameters::offers(int service) const {
    // Services 0, 1, 3, 4 and 5 have bits 2, 3, 5, 6 and 7. Any other number, such as 2, has no
    // bit and is not offered.
    const int bit = value_of(service, {{{0}, 2}, {{1}, 3}, {{3}, 5}, {{4}, 6}, {{5}, 7}}, -1);
    return bit != -1 && has_bit(bytes[7], bit);
}

void init_x25_sys_param() {
    constexpr std::uint8_t defaults[] = {0x00, 0x00, 0x7B, 0x0A, 0x03, 0x0F, 0x45, 0xA8, 0xC8, 0x3C, 0x1E};
    std::ranges::copy(defaults, s_syst_x25.bytes.begin());
}

void init_lapB_profil() {
    // The fill has to come first, since it also writes entries 1 and 2, which then get values of
    // their own.
    std::ranges::fill(as_lapB_prof_tab, 0x28B01B9D);
    as_lapB_prof_tab[1] = 0x28B01B8D;
    as_lapB_prof_tab[2] = 0x28B01BAD;
}

datapoint_answer insert_newdatapoint(int gunner, int point, bool link) {
    // A reference to the table entry, so a new record is stored at once. It stays there when
    // linking fails below, and a second attempt uses it again without charging the area twice.
    DescAcces *&record = nulog_point[point];
    if (record == nullptr) record = x25_malloc<DescAcces>();
    if (record == nullptr) return datapoint_area_full;
    if (!link) return datapoint_done;
    tireur *owner = usable_gunner(gunner);
    if (owner == nullptr) return datapoint_no_gunner;

    // A repeated request for the same gunner succeeds without a second entry, even when the gunner
    // is full.
    if (has_point(owner, *record)) return datapoint_done;
    // A point has one `next` and can be in one chain only. Linking it to a second gunner would cut
    // off or mix up the points behind it in the first.
    if (std::ranges::any_of(nulog_gunner, [&](const tireur *other) { return has_point(other, *record); }))
        return datapoint_elsewhere;

    int points = 0;
    DescAcces **end = &owner->points;
    for (; *end != nullptr; end = &(*end)->next) ++points;
    // The loop has left `end` at the null link behind the last point, where the new one goes. A
    // gunner on T2 without single_datapoint takes 16 points; the 17th is refused and the chain
    // stays as it is.
    if (points >= most_points(*owner)) return datapoint_gunner_full;
    *end = record;
    record->next = nullptr;
    return datapoint_done;
}

bool insert_newx31desc(int id) {
    if (tab_x31_desc_ptr[id] == nullptr) tab_x31_desc_ptr[id] = x25_malloc<x31_descriptor>();
    return tab_x31_desc_ptr[id] != nullptr;
}

// All circuits of a point form one chain, and the point keeps the index of that chain in
// nulog_cvp. The first circuit claims an empty entry, later ones are put at the end. The point has
// to exist already.
void insert_newCVP(int point, int pvc_number, int remote_pvc_number, const char *remote_sub_address,
                   int class_in, int class_out) {
    constexpr int classes = 16;
    DescAcces *owner = nulog_point[point];
    if (owner == nullptr) trap();
    int chain = owner->circuits;
    if (chain == DescAcces::no_circuits)
        chain = static_cast<int>(std::ranges::find(nulog_cvp, nullptr) - nulog_cvp.begin());
    // When no entry is empty, the search gives the index behind the last one, and the circuit is
    // not made.
    if (!nulog_cvp.contains(chain)) return;
    permanent_circuit *circuit = x25_malloc<permanent_circuit>();
    if (circuit == nullptr) return;
    circuit->pvc_number = byte(pvc_number);
    circuit->remote_pvc_number = byte(remote_pvc_number);
    circuit->remote_sub_address = remote_sub_address;
    // Classes are kept within 0 to 15: 17 becomes 1.
    circuit->class_in = byte(class_in) % classes;
    circuit->class_out = byte(class_out) % classes;

    // Written only when the circuit exists, so that a lack of memory does not leave the point with
    // the index of an empty chain.
    owner->circuits = static_cast<std::int16_t>(chain);
    permanent_circuit **end = &nulog_cvp[chain];
    while (*end != nullptr) end = &(*end)->next;
    *end = circuit;
}

bool OK_update_caract_gunner(int gunner, int type, const access_address &address) {
    if (type == gunner_of_applications) apli_gunner = static_cast<std::int16_t>(gunner);
    // The tests stop at the first that holds, so create_physical_gunner_lap is called only for a
    // gunner with a terminal, and its answer is then the result.
    return type == gunner_of_applications || has_no_terminal(type) ||
           create_physical_gunner_lap(address.crystal, address.coupler, address.position, gunner);
}

void InitX25_HVK(tireur &gunner) { gunner.in_activity = false; }

void InitX25_Access_Desc(DescAcces &descriptor) {
    descriptor.is_descriptor = true;
    descriptor.state = x25_at_rest;
    descriptor.calls = 0;
}

void InitX25_Access_Point(DescAcces &point) {
    InitX25_Access_Desc(point);
    // Has to follow InitX25_Access_Desc, which sets is_descriptor to true.
    point.is_descriptor = point.dynamic = point.has_pvc = false;
}

void InitX25_Prof(x25_profil &profile) { profile.parameter = 50; }

gunner_kind recup_type_tireur(int gunner) {
    const tireur *record = usable_gunner(gunner);
    return record == nullptr ? gunner_kind{} : gunner_kind{record->type, record->access_type};
}

// The caller's value stays as it is when the network does not exist, so it should hold a default
// before the call.
void setCatTiRfromX25Net(std::uint8_t &category, int network) {
    if (const x25_network *record = record_at(tab_exnet_ptr, network)) category = record->Cat_TiR;
}

void setOvbkfromX25Net(std::uint8_t &overflow, int network) {
    if (const x25_network *record = record_at(tab_exnet_ptr, network)) overflow = record->DL_coeff;
}

void maj_B_coeff_datapoint_link(int coefficient) {
    constexpr int point_without_coefficient = 508, coefficients = 32;
    for (const tireur *gunner : nulog_gunner) {
        if (gunner == nullptr) continue;
        // Gunners that are neither links, hybrid nor tunnels keep the coefficients of their
        // points.
        if (!is_link_hvk(gunner->type, gunner->access_type) && !is_hybrid_hvk(gunner->type) &&
            !is_tunnel_gunner(gunner->type))
            continue;
        // The coefficient is kept within 0 to 31, so 40 is stored as 8. The point at entry 508 is
        // left out wherever it is chained.
        for (DescAcces *point = gunner->points; point != nullptr; point = point->next)
            if (point != nulog_point[point_without_coefficient])
                point->B_coeff = byte(coefficient) % coefficients;
    }
}

x25_change_answer test_synchro_mao_x25_hvk(int gunner) {
    // When the handler does not run here, any change is allowed, even for a number without a
    // gunner; the record is looked at only afterwards.
    if (!handler_runs_here()) return x25_may_change;
    const tireur *record = usable_gunner(gunner);
    if (record == nullptr) {
        Trace("erreur test_synchro_mao_x25_hvk pt_tireur (%d) nul", gunner);
        return x25_unknown_object;
    }
    return record->state == x25_active && !is_tunnel_gunner(record->type) ? x25_object_active
                                                                          : x25_may_change;
}

x25_change_answer test_synchro_mao_x25_dtp(int point) {
    if (!handler_runs_here()) return x25_may_change;
    const DescAcces *record = record_at(nulog_point, point);
    // A point that no gunner has counts as unknown, since its gunner's type is needed below to
    // tell whether it is in a tunnel.
    if (record == nullptr || record->gunner == no_gunner) {
        Trace("erreur test_synchro_mao_x25_dtp pt_point  (%d) nul", point);
        return x25_unknown_object;
    }
    const bool in_tunnel = is_tunnel_gunner(recup_type_tireur(record->gunner).type);
    return record->state == x25_active && !in_tunnel ? x25_object_active : x25_may_change;
}

void dump_gunner_and_his_datapoints(int gunner) {
    const tireur *record = record_at(nulog_gunner, gunner);
    if (record == nullptr) return;
    if (record->type == gunner_unusable) {
        Trace("dump_gunner_dtp tireur id=%d  inconnu !!!, type %x ", gunner, record->type);
        return;
    }
    if (record->points == nullptr) {
        Trace("tireur %d vide ", gunner);
        return;
    }
    Trace("tireur %d chaine avec :", gunner);
    for (const DescAcces *point = record->points; point != nullptr; point = point->next) {
        // The chain holds addresses only, so the number of a point is found as its index in
        // nulog_point.
        if (const auto entry = std::ranges::find(nulog_point, point); entry != nulog_point.end())
            Trace(" %d ", static_cast<int>(entry - nulog_point.begin()));
        else
            Trace("!! datapoint pas vu dans nulog !!, adr= %x ",
                  static_cast<unsigned>(reinterpret_cast<std::uintptr_t>(point)));
    }
    Trace(".");
}
