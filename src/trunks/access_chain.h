// The digital accesses of a trunk group and their time slots.
//
// A group numbers the time slots (ITs) of all its accesses from 0 on. Each access is a c_interface with a
// range of these numbers, and the interfaces are chained in the order of their ranges. An operation that
// takes an IT or an address is called on the head of the chain and finds the interface itself. When there is
// none it changes nothing and answers false, or what its comment gives in parentheses.
#pragma once

#include <compare>
#include <cstdint>
#include <vector>

#include "base/digits.h"
#include "trunks/time_slots.h"

// Where an access is. Without a crystal it is nowhere: its interface is empty.
struct access_address {
    static constexpr int none = 255;
    int crystal = none, coupler = none, position = none;

    auto operator<=>(const access_address &) const = default;
};

// What an access is made with.
struct access_identity {
    static constexpr std::uint8_t no_number = 255;
    access_address address{};
    std::uint8_t number = no_number;  // among the accesses of a link, or from 1 of a group over IP
    std::int16_t lap = -1;
    BTYRQ_numunpack_TA1D isdn_node_num{};
};

// What taking or releasing a time slot answers.
enum slot_answer {
    slot_beyond_reservation = 0,  // a both-way slot serves; also an IT that is not on the chain
    slot_outgoing = 1,            // within the slots reserved for that direction
    slot_incoming = 2,
    slot_unchanged = 3,  // it was in that state already
};

// The calls that ask for a slot.
struct slot_wish {
    bool outgoing;
    bool accepts_both_way;
};

// The slots of a group's accesses, and how many of them calls have.
struct slot_resources {
    int total = 0, q0 = 0;
    int used = 0, transparent = 0;  // at 64 kbit/s, and the others
    int priority = 0;
};
struct slot_summary {
    slots_by_quality maxima, in_use;
    int priority = 0;
};

struct c_interface {
    int first_it = 0, last_it = -1;
    c_interface *next = nullptr, *previous = nullptr;

    // What stays with the access when the chain is rearranged.
    struct access_state : access_identity {
        slot_table slots;
        std::int32_t neqt_fant = -1;  // the access's own equipment
        std::int16_t ind_absad = 0;   // subscriber address
        int last_it_taken = 0;
        std::int16_t trunks = 0;
        slot_counts reserved;
        slot_counts calls;  // `mixed`: those beyond their reservation, which count in their direction too
        std::int16_t priority_calls = 0, transparent_calls = 0;
        slots_by_quality maxima, vpn_maxima;
        bool mode_reseau = false;  // the exchange is the network's side
        bool choix_canal = false, reserved_state = false, out_of_service = false, activite_x25_dyn = false;
    } access;

    bool is_empty() const { return access.address == access_address{}; }
    bool holds(int it) const { return it >= first_it && it <= last_it; }
    int slot_count() const { return last_it - first_it + 1; }
    c_interface *find(int it);  // null when there is none
    c_interface *find(const access_address &address);
    const c_interface *find(int it) const { return const_cast<c_interface *>(this)->find(it); }
    const c_interface *find(const access_address &at) const {
        return const_cast<c_interface *>(this)->find(at);
    }

    // Gives the interface of `first` its range and a new access, whose slots are all busy and without trunks.
    // IT 0 always means this interface.
    void init(bool new_chain, int first, int last, const slot_table &slots, const access_identity &identity);
    // Makes room for `count` ITs from `first` on. False when the empty head serves and `spare` is not needed.
    bool create_new_interface(int first, c_interface *spare, int count);

    struct_ocupjonc *d_ocup(int it);                              // (null)
    int rech_ref_interface(const access_address &address) const;  // its first IT (-1)
    const slot_table &lect_pocupjonc() const { return access.slots; }
    slot_answer state_False(int it);  // ends the call on a slot

    void count_reservation(const struct_ocupjonc &slot);  // of this interface, which has just got its trunk
    bool lect_dep_mix_arr_max_q0_q1(int it, slots_by_quality &maxima) const;
    int lect_nbr_jonc(int it) const;  // (-1)
    bool inc_nbr_jonc(int it);

    int l_monlap() const { return access.lap; }
    bool e_monlap(const access_address &address, int lap);
    bool e_eqt_fant(const access_address &address, int neqt);
    int l_cristal() const { return access.address.crystal; }
    int l_coupleur() const { return access.address.coupler; }
    int l_position() const { return access.address.position; }
    bool l_mode_reseau() const { return access.mode_reseau; }
    bool ecr_mode_reseau(int it, bool network_side);

    // Asked by the running exchange.

    // Where `count` ITs in a row are free. An empty head that is large enough is moved to 0 and serves.
    int rech_ind_ocupj_libre(int count, bool &needs_interface);
    // Takes an access out; those behind it move up into the ranges before them.
    struct removal {
        c_interface *spare = nullptr;            // the record that is free now, with the slots of the access
        int removed_last_it = -1, last_it = -1;  // the end of the range that it had, and the chain's new end
    };
    removal del_interface(int it);

    // Searches.

    // The interface of the IT, or the first behind it (null); the range of the last one looked at.
    c_interface *rech_interface(int it, int &first, int &last);
    int rech_interface_addres_from_numacces(int number, access_address &address) const;  // first IT (-1)
    int rech_neqt_ptdemi(const access_address &address, int channel) const;              // (-1)
    // One step of a hunt over the chain that has got to the IT `current`. Null when that ends this interface.
    struct hunt_bounds {
        int first = 0, last = 0;  // the range that is searched
        int next_boundary = 0, chain_end = 0;
    };
    c_interface *rech_acces_index(int it, int current, hunt_bounds &bounds);
    int first_nulog(int it) const;  // the first trunk of the IT's interface (-1)
    // `count` and one for each interface before that of the IT; all of them for an IT beyond the chain.
    int nbr_acces(int it, int count) const;
    // The crystals that the accesses are in, and for each access its crystal and its last IT. The hybrid
    // crystal counts as crystal 0. At most 32 accesses are listed; more than that is dumped as a fault of the
    // caller.
    struct crystal_list {
        struct crystal_access {
            int crystal, last_it;
        };
        std::vector<int> crystals;
        std::vector<crystal_access> accesses;
    };
    crystal_list l_list_crist() const;
    c_interface *get_next_ocupjonc() const { return next; }
    c_interface *get_prev_ocupjonc() const { return previous; }

    // Calls on time slots.

    slot_answer state_T_64(int it, bool outgoing, bool priority);
    slot_answer state_T_n64(int it, bool outgoing, bool priority);

    // Without a wish these ask for a slot with a trunk, with one for a slot that is kept for such calls.
    bool libre_64(int it) const;
    bool libre_64(int it, slot_wish wish) const;
    bool libre_n64(int it) const { return libre_transp(it); }
    bool libre_transp(int it) const;
    bool libre_transp(int it, slot_wish wish) const;
    bool transparent(int it) const;
    bool transparent(int it, slot_wish wish) const;
    bool qual_64(int it) const;
    bool qual_64(int it, slot_wish wish) const;
    bool en_depart(int it) const;       // its call is outgoing
    bool is_compression(int it) const;  // its call may be compressed; tells the monitor
    int read_prio(int it) const;        // (63)
    bool write_prio(int it, int priority);
    bool led(const access_address &address) const;  // a trunk of the access is busy

    // Counters and reservations.

    bool maj_nb_it_reserv(int it);  // counts them all anew
    bool init_cpt_occup(int it, int value);
    bool lect_dep_mix_arr_reserv(int it, slot_counts &counts) const;
    bool ecr_dep_mix_arr_reserv(int it, const slot_counts &counts);
    bool ecr_dep_mix_arr_max_q0_q1(int it, const slots_by_quality &maxima);
    bool lect_dep_mix_arr_vpn_q0_q1(int it, slots_by_quality &maxima) const;
    bool ecr_dep_mix_arr_vpn_q0_q1(int it, const slots_by_quality &maxima);
    int lect_nbr_dep(int it) const;   // (-1)
    int lect_nbr_arr(int it) const;   // (-1)
    int lect_nbr_mixt(int it) const;  // (-1)
    bool dec_nbr_jonc(int it);
    int lect_dernier_it_pris(int it) const;  // (0)
    bool ecr_dernier_it_pris(int it);
    // `total` and `priority` of the accesses in service, of all or of one board.
    slot_resources lect_ressource_vpn_occ() const;
    slot_resources lect_ressource_vpn_occ_par_carte(int crystal, int coupler) const;
    // An access out of service counts as fully used. `q0` is that of the last access.
    slot_resources lect_ressource() const;
    // Of the interface of the IT, or with -1 of that at the address (all 0). Calls beyond the maximum of
    // their direction count as both-way.
    slot_summary read_counters(int it, const access_address &address) const;

    // Fields.

    int monlap(int it) const;                                  // (-1)
    int l_monlap_hybrid(const access_address &address) const;  // (-1)
    bool e_monlap_hybrid(const access_address &address, int lap) { return e_monlap(address, lap); }
    int lect_eqt_fant(int it) const;   // (-1)
    int l_acces_number(int it) const;  // (255)
    bool e_acces_number(const access_address &address, int number);
    bool l_isdn_node_num(int it, BTYRQ_numunpack_TA1D &number) const;
    bool e_isdn_node_num(const access_address &address, const BTYRQ_numunpack_TA1D &number);
    bool l_activite_x25_dyn(int it) const;
    bool e_activite_x25_dyn(int it, bool active);
    int l_ind_absad(int it) const;  // (-1)
    bool e_ind_absad(int it, int index);
    bool lect_mode_reseau(int it) const;
    bool ecr_choix_canal(int it, bool choice);
    bool is_acces_hs() const { return access.out_of_service; }
    bool ecr_pas_circuit(int it, bool out_of_service);

    // For an IT beyond the chain these answer for its last interface.
    int lect_index_it(int it) const { return it - holder_or_last(it).first_it; }
    int l_num_crist(int it) const { return holder_or_last(it).l_cristal(); }
    int l_num_cpl(int it) const { return holder_or_last(it).l_coupleur(); }
    int l_num_term(int it) const { return holder_or_last(it).l_position(); }
    bool lect_choix_canal(int it) const { return holder_or_last(it).access.choix_canal; }

  private:
    const c_interface &holder_or_last(int it) const;
};

// Slots and interfaces that were released, kept for the next access: 32 of each. These forget them.
void init_new_ocupjonc();
void init_new_acces();

// Asked by the running exchange.

// `kind` tells the sizes of slot tables apart and is not 0. Giving one to a full store answers false.
bool liberation_ocupjonc(const slot_table &slots, int kind);
slot_table new_ocupjonc(int kind);  // of size 0 when there is none
bool liberation_acces(c_interface *spare);
c_interface *new_acces();  // null when there is none
