// Processing groups: those who answer distributed calls. Numbers are -1 where there is none.
#pragma once

#include <array>
#include <cstdint>
#include <optional>

#include "acd/agent_chain.h"
#include "acd/attach_list.h"
#include "acd/boxes.h"
#include "acd/dimensions.h"
#include "base/digits.h"
#include "base/remanent_table.h"
#include "base/text.h"

class DialogContext;

enum typ_PgTyp : std::uint8_t {
    pg_agents = 0,
    pg_rerouting = 1,
    pg_forwarding = 2,
    pg_voice_guide = 3,
    pg_voice_servers = 4,
    pg_waiting_voice_servers = 5,  // at which a call stays while it waits
    pg_remote = 6,
    pg_ccdn_agents = 7,  // of networked distribution
    pg_none = 8,
};
constexpr bool is_agent_group(int kind) {
    return kind == pg_agents || kind == pg_voice_servers || kind == pg_waiting_voice_servers ||
           kind == pg_ccdn_agents;
}

// A guide, how long it is played and how often.
struct played_guide {
    std::int16_t guide = 0, timer = 0, diffusions = 0;
};

// A secondary direction, between a resource group and a processing group. Each of the two has a box of it,
// whose key is the other.
struct DirBox : Box {
    std::int16_t sec_dir = -1;  // in pt_tabSecondaryDir
};
constexpr int directions_of_a_group = 30;

// How a group looks for an agent: `modcycle` and `rech_type`.
enum search_type : std::uint8_t {
    search_pltr = 0,  // for the agent who has been idle longest
    search_by_position = 1,
    search_cyclic = 2,
    search_none
};

// The two values of `steady_idr`, and of `presence` once agents are shown and hidden.
constexpr std::uint8_t agents_free = 0, no_agent_free = 10;

constexpr int supervisors_of_a_group = 40;
struct supervisor_place {
    std::int16_t station = -1;
    bool flag = false;
};

// What a group of agents has. The names are those of the columns of TAB_PGAG.
struct typ_pgag {
    std::optional<AffAgAnchor> anchor;  // its assigned agents; none without a row
    bounded_array<supervisor_place, 0, supervisors_of_a_group - 1>
        supervisors{};  // by their positions in tab_attach
    DialogContext *overflow_context = nullptr;
    std::int16_t steady_idr = no_agent_free;
    std::int16_t pending_agents = 0;  // whose `pending_pg` it is

    std::uint8_t modcycle = 0, catconxaff = 0, grcatptt = 0, displ_ope = 0;
    std::int16_t trotation = 0, t_sup_ring = 0, twqsuperv = 0, twrapup = 0, twrup_pause = 0;
    std::int16_t t_disp_wai = 0, t_disp_call_tag = 0;
    BTYRQ_abpqmcdu_TA1D deb_sup_ring;  // overflow of calls that ring too long
    std::int16_t dir_call_pil = -1;    // the pilot of direct calls
    std::uint8_t nb_withd = 0;
    bounded_array<string6, 1, 9> str_withd{};  // reasons to withdraw

    bool autoret = false, forcasque = false, spearacc = false, ann_renv = false, ret_in = false;
    bool help_outcall = false, sho_list_sup = false, rot_with = false, for_real_call = false;
    bool acd_out_call = false, with_dcall = false, sup_wq = false, pau_af_wrup = false, eternel_wrup = false;
    bool logofflast = false, email_inter = false, cco = false, AcdCallOnBusyAg = false;
};

struct BoxWithCtx : Box {
    // Takes a source context of ptCtxManager. Null when there is none left.
    DialogContext *AssociateContext();
    void UnbindContext() { context = nullptr; }

    DialogContext *context = nullptr;
};

// The pilot of another node to which a group hands its calls. The key is the place of the number that is
// dialled in RE_Bitmap or REM_Bitmap.
struct RemBox : BoxWithCtx {
    std::int16_t node = -1;
    BTYRQ_abpqmcdu_TA1D remote_number;
    std::uint32_t last_call_date = 0;  // of the agent whom the other node offers
};
using ReBox = RemBox;

struct typ_pgrem {
    std::uint8_t rech_type = 0;
    bool serves_waiting_rooms = false, serves_waiting_queues = false;
};

struct typ_pg {
    string16 name;
    BTYRQ_abpqmcdu_TA1D numan;
    std::uint8_t kind = pg_agents;  // typ_PgTyp
    float ksec1 = 0, ksec2 = 0;
    bool man_closed = false;    // by hand
    bool auto_closed = false;   // for want of agents, or of the other node
    std::uint8_t presence = 0;  // no_agent_free, raised by each agent who is loaded into the group
    std::uint32_t opening_time = 0;
    std::uint8_t closing_marks = 0;  // two bits of call handling, which last until it opens by itself
    BasicList<DirBox> rg_dir_list{directions_of_a_group};

    // By kind. A list is none without a row in the table of the kind, and holds one box.
    typ_pgag agents;
    std::optional<HeadFloatList<RemBox>> remote_anchor;  // of a rerouting or remote group
    typ_pgrem remote;
    std::optional<HeadFloatList<Box>> forwarding_anchor;  // the key is a place in FOR_Bitmap
    played_guide guide;
};
inline bounded_array<typ_pg *, 0, processing_groups - 1> pt_tab_pg;  // null: no such group

// Traps when there is no such group.
inline typ_pg &processing_group(int pg) {
    if (pt_tab_pg[pg] == nullptr) trap();
    return *pt_tab_pg[pg];
}

// Of the groups of kind pg_agents and pg_ccdn_agents; null for the others.
inline bounded_array<AttachList *, 0, processing_groups - 1> tab_attach;

// The numbers that forwarding, rerouting and remote groups dial.
struct number_slot {
    static constexpr std::uint8_t unused = 0xFF;
    BTYRQ_abpqmcdu_TA1D number;
    std::uint8_t digits = 0;  // or `unused`
};
using number_slots = bounded_array<number_slot, 0, processing_groups - 1>;
inline number_slots FOR_Bitmap, RE_Bitmap, REM_Bitmap;
