// Choosing a free conference circuit, and counting them. Circuits go by their number; -1 is none.
#pragma once

#include <cstdint>

#include "attendant/conference_circuits.h"

struct tBoardPlace {
    std::uint8_t crystal, coupler;
};

// Where a circuit is wanted, the best place first. Only the crystals count.
class BoardList {
  public:
    tBoardPlace get(int position) const { return places_[position]; }  // from 1 on
    int length() const { return length_; }

    bool exhaustive() const { return exhaustive_; }  // no other place will do
    void exhaustive(bool only_these) { exhaustive_ = only_these; }

    // Asked by the running exchange.
    int add(tBoardPlace place);  // answers the new length; a list of 100 stays as it is

    bool contains(int crystal) const;

  private:
    bounded_array<tBoardPlace, 1, 100> places_{};
    int length_ = 0;
    bool exhaustive_ = false;
};

// Which sizes are tried after the one that is asked for. Circuits are chosen from 4 to 30 parties.
enum SizeChoice : std::uint8_t { this_size_or_smaller, this_size_only, this_size_or_larger };

// A free circuit of the kind; `boards` may be null. It is not taken.
int get_required_conference_circuit(int size, hvk_dsp_modular_conf_type kind, const BoardList *boards);
int get_conference_circuit(int size, hvk_dsp_modular_conf_type kind, SizeChoice choice,
                           const BoardList *boards);

// Asked by the running exchange.

// Chooses one and takes it for the owner.
int get_new_circuit(int owner, hvk_dsp_modular_conf_type kind, int size, SizeChoice choice,
                    const BoardList *boards);
inline void dispose_circuit(int circuit) { get_circuit(circuit).dispose(); }

// The listed circuits of a size: the free ones of a kind, all of a kind, all.
int nb_circuit_free(int size, hvk_dsp_modular_conf_type kind = ordinary_conference);
int nb_circuit_max(int size, hvk_dsp_modular_conf_type kind = ordinary_conference);
int nb_circuit_global(int size);

// Whether a signal processor of a board has conference circuits, and how many of its first five have.
bool DspConferencePresent(int crystal, int coupler, int dsp);
int nb_conference_circuit_on_board(int crystal, int coupler);
