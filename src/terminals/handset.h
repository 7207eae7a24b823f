// Cordless handsets: what a station knows of its handset, and what kind of handset hangs on an equipment
// number.
#pragma once

#include <array>

#include "base/digits.h"
#include "base/records.h"
#include "base/remanent_table.h"
#include "base/text.h"
#include "terminals/ipui.h"
#include "terminals/ralpost.h"
#include "terminals/station.h"

// Models of the enhanced GAP family keep lists of their own in the exchange.
struct drumol_pro_memory {
    bounded_array<string6, 1, 10> names;
};
struct vorp_memory {
    struct directory_entry {
        std::uint8_t kind = 255;  // none
        string16 name;
    };
    bounded_array<string14, 1, 12> repertory_names;
    bounded_array<string14, 1, 10> key_labels;
    bounded_array<directory_entry, 3, 34> directory;
    redial_list<6, 35> redial;
};
struct memory_9d24 {
    std::uint8_t flags;  // of call handling
};

// The `manufacturer_code` of a handset.
enum handset_maker : std::uint8_t { older_maker = 17, own_maker = 34, other_maker = 53 };

// The families of handsets by their `terminal_reference`.
constexpr bool is_J371GB_reference(int reference) { return reference == 1 || reference == 2; }
constexpr bool is_drumol_pro_reference(int reference) { return reference == 5 || reference == 7; }
constexpr bool is_vorp_reference(int reference) { return reference == 8 || reference == 9; }
constexpr bool is_J379P_reference(int reference) { return reference == 10; }
constexpr bool is_9d24_reference(int reference) { return reference == 13 || reference == 14; }
constexpr bool is_own_makers_reference(int reference) {
    return is_drumol_pro_reference(reference) || is_vorp_reference(reference);
}
constexpr bool is_enhanced_reference(int reference) {
    return is_own_makers_reference(reference) || is_J379P_reference(reference) ||
           is_9d24_reference(reference);
}

enum handset_category : std::uint8_t { permanent_handset, internal_visitor, external_visitor };

struct ralpost_cordless {
    // Registration.
    bool registered;
    std::uint8_t handset_categ;
    t_ipui ipui_n, ipui;
    std::int16_t expiry_dd, expiry_mm, expiry_yy;  // of a visitor; the year in full, all zero for none
    bool ctm_autho;                                // may be used in other exchanges
    BTYRQ_abpqmcdu_TA1D visited_number;            // number of the system that it visits, or its own
    std::uint8_t cicd;

    // Secrets by which the handset proves who it is. They are never printed.
    std::array<std::uint8_t, 16> uak, ro_ks, ro_ks_p;
    std::array<std::uint8_t, 8> ro_rs;

    // A shell is a station that waits for a visiting handset.
    std::uint8_t shell;
    t_date shell_reg_time;

    std::uint8_t deb_pag_failure;  // forwards calls for which the handset is not found
    BTYRQ_abpqmcdu_TA1D dest_deb_pag;

    // The handset.
    std::uint8_t manufacturer_code, terminal_reference, software_reference, software_release;
    std::uint8_t gap_with_display, display_used, security, partial_rel_status;
    std::uint8_t campus_mode, orphan_mode, install_pli;
    drumol_pro_memory *drumol_pro_mem;
    vorp_memory *vorp_mem;
    memory_9d24 *mem_9d24;

    std::int16_t trunk = -1;  // of a cordless trunk group, that serves it; -1 none

    // Radio.
    bool radio_link_established;
    bool over_ip;                    // heard by an IP base station
    std::int32_t elastic_link = -1;  // equipment number of the link that carries it
    std::int16_t jq_link = -1;       // of a digital set behind a radio base: its entry in tab_jq
};

ralpost_cordless *cordless_part(const poste_tel *station);  // null for none, and for no station

// False for an equipment number on which no digital station stands.
bool is_a_gap(int neqt);
bool is_a_gap_enhanced_only(int neqt);
bool is_a_gap_with_display(int neqt);
bool is_a_dect(int neqt);
bool is_a_cordless(int neqt);
bool is_a_WKP(int neqt);          // a digital set behind a radio base of its own
bool is_a_radio_needy(int neqt);  // any of them

// By model. `strict`: known to be of the maker that builds it, too.
bool is_a_drumol_pro(int neqt);
bool is_a_vorp(int neqt, bool strict = false);
bool is_a_9d24(int neqt, bool strict = false);

bool is_shell(int nulog);

// Asked by the running exchange.
bool is_a_gap_normal(int neqt);
bool is_a_gap_enhanced(int neqt);  // of a model that the exchange knows
bool can_I_use_tpui(int neqt);     // takes a temporary identity
bool is_a_J371GB(int neqt);
bool is_a_J379P(int neqt);
bool is_a_vx651_752(int neqt);
bool is_qgap_v2(int neqt);
bool is_a_radio_link_established(int neqt);
bool is_an_elastic_link(int link, int handset);
bool is_a_shell(int nulog);       // of a cordless set
int audio_dect_family(int neqt);  // the handset's entry in audio_paths_dect
