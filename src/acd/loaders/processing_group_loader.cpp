// TAB_PG makes the groups. The tables of the kinds then complete them, and a group that none has completed is
// reported at the end.
#include "acd/loaders/processing_group_loader.h"

#include <algorithm>
#include <optional>
#include <string>

#include "acd/agents/busy_time.h"
#include "acd/distribution/openings.h"
#include "acd/loaders/loading.h"
#include "acd/numbers.h"
#include "base/byte.h"
#include "schema/call_distribution.h"
#include "translator/call_distribution_numbers.h"

namespace {

// The limit on accepted rows for each kind; refused rows do not use it up.
constexpr int rows_of_a_kind = 150;

// These four tests are the has_data entries of kinds. An anchor has a value only after a row of
// the kind's own table has reached the group.
bool has_chain(const typ_pg &group) { return group.agents.anchor.has_value(); }
bool has_remote_list(const typ_pg &group) { return group.remote_anchor.has_value(); }
bool has_forwarding_list(const typ_pg &group) { return group.forwarding_anchor.has_value(); }
// Guide number 0 means no guide, so a TAB_PGVG row that gives 0 still leaves its group reported by
// IsAllPgOk.
bool has_guide(const typ_pg &group) { return group.guide.guide != 0; }

// What the loading must know of each kind. The kind of a group is used directly as index into
// kinds, so the entries must stay in the order of typ_PgTyp, and a new type needs its entry at the
// matching place.
struct group_kind {
    reported_table table;
    // Becomes the first auto_closed of the group. Forwarding and voice guide groups start open,
    // the others closed.
    bool starts_closed;
    // Asked by IsAllPgOk after the tables of all kinds have been read; without_data is the text
    // for a group that fails it.
    bool (*has_data)(const typ_pg &);
    const char *without_data, *too_many;
};
// By typ_PgTyp.
constexpr group_kind kinds[] = {
    {"TAB_PGAG", true, has_chain, "Ag Anchor not init", "Too much AG PG"},
    {"TAB_PGRE", true, has_remote_list, "Re Anchor not init", "Too much RE PG"},
    {"TAB_PGFO", false, has_forwarding_list, "Fo Anchor not init", "Too much FO PG"},
    {"TAB_PGVG", false, has_guide, "Vg data not init", "Too much VG PG"},
    {"TAB_PGAG", true, has_chain, "Ag Anchor not init", "Too much AG PG"},
    {"TAB_PGAG", true, has_chain, "Ag Anchor not init", "Too much AG PG"},
    {"TAB_PGRT", true, has_remote_list, "Rem Anchor not init", "Too much RT PG"},
    {"TAB_PGAG", true, has_chain, "Ag Anchor not init", "Too much AG PG"},
};

void load_group(const pg_table &row) {
    const int pg = row.pg_id;
    if (!ACD_ProcGroupNum(pg)) return report_row("TAB_PG", "Inval PG lognum", pg);
    // The first row of a number wins; a second one is reported and changes nothing.
    if (ACD_ProcGroup(pg)) return report_row("TAB_PG", "Dble def", pg);
    // This range check protects the later uses of the kind as an index, both into kinds and into
    // the counters of initPgAgGroup.
    if (row.type < 0 || row.type >= pg_none) return report_row("TAB_PG", "Inval PG type", pg);
    auto *group = newtel<typ_pg>();
    if (group == nullptr) return report_no_memory("TAB_PG", pg + 7000);

    group->name = row.name;
    group->numan = conv_char_en_mcdu(row.numan);
    group->kind = byte(row.type);
    // The columns hold hundredths: 150 becomes 1.5. The F keeps the division from being done in
    // integers.
    group->ksec1 = row.ksec1 / 100.0F;
    group->ksec2 = row.ksec2 / 100.0F;
    if (is_agent_group(group->kind)) group->presence = no_agent_free;
    group->opening_time = ACD_GetCurrentTime1ms();
    group->man_closed = row.man_closure == 1;
    group->auto_closed = kinds[group->kind].starts_closed;
    pt_tab_pg[pg] = group;
}

bool initPgGroup() {
    pg_table row;
    return load_rows(row, "TAB_PG", [&] { load_group(row); }) >= 0;
}

// Builds a whole new block from one row, without the overflow context, which initPgAgGroup adds
// once the block is in its group.
typ_pgag agent_block(const pg_ag_table &row) {
    typ_pgag block;
    // Gives the anchor a value, empty as it is; this is what has_chain looks for.
    block.anchor = AffAgAnchor{};
    block.modcycle = byte(row.modcycle);
    block.catconxaff = byte(row.catconxaff);
    block.grcatptt = byte(row.grcatptt);
    block.displ_ope = byte(row.displ_ope);
    block.trotation = row.trotation;
    block.t_sup_ring = row.t_sup_ring;
    block.twqsuperv = row.twqsuperv;
    block.twrapup = row.twrapup;
    block.twrup_pause = row.twrup_pause;
    block.t_disp_wai = row.t_disp_wai;
    block.t_disp_call_tag = row.t_disp_call_tag;
    block.deb_sup_ring = conv_char_en_mcdu(row.deb_sup_ring);
    block.dir_call_pil = static_cast<std::int16_t>(Pi_Number(row.dir_call_pil));
    block.nb_withd = byte(row.nb_withd);
    // The entries are numbered from 1 like the columns, so entry 0 is not filled here.
    block.str_withd[1] = row.str_withd1;
    block.str_withd[2] = row.str_withd2;
    block.str_withd[3] = row.str_withd3;
    block.str_withd[4] = row.str_withd4;
    block.str_withd[5] = row.str_withd5;
    block.str_withd[6] = row.str_withd6;
    block.str_withd[7] = row.str_withd7;
    block.str_withd[8] = row.str_withd8;
    block.str_withd[9] = row.str_withd9;

    // For all these switches only 1 means yes.
    block.autoret = row.autoret == 1;
    block.forcasque = row.forcasque == 1;
    block.spearacc = row.spearacc == 1;
    block.ann_renv = row.ann_renv == 1;
    block.ret_in = row.ret_in == 1;
    block.help_outcall = row.help_outcall == 1;
    block.sho_list_sup = row.sho_list_sup == 1;
    block.rot_with = row.rot_with == 1;
    block.for_real_call = row.for_real_call == 1;
    block.acd_out_call = row.acd_out_call == 1;
    block.with_dcall = row.with_dcall == 1;
    block.sup_wq = row.sup_wq == 1;
    block.pau_af_wrup = row.pau_af_wrup == 1;
    block.eternel_wrup = row.eternel_wrup == 1;
    block.logofflast = row.logofflast == 1;
    block.email_inter = row.email_inter == 1;
    block.cco = row.cco == 1;
    block.AcdCallOnBusyAg = row.AcdCallOnBusyAg == 1;
    return block;
}

void initPgAgGroup() {
    // One counter for each kind, all starting at 0.
    int accepted[pg_none] = {};
    pg_ag_table row;
    load_rows(row, "TAB_PGAG", [&] {
        const int pg = row.pgag_id;
        typ_pg *group = record_at(pt_tab_pg, pg);
        // A row without a group from TAB_PG is passed over without a report.
        if (group == nullptr) return;
        // The two kinds of voice servers are counted together.
        int &count = accepted[group->kind == pg_waiting_voice_servers ? +pg_voice_servers : +group->kind];
        // The counter could be picked before this test because load_group bounds every kind; a
        // group without agents is turned away only here.
        if (!is_agent_group(group->kind) || count >= rows_of_a_kind)
            return report_row("TAB_PGAG", kinds[pg_agents].too_many, pg);
        ++count;
        // The reference is to the block inside the group, so the context set next lands there.
        // Taking the context before this assignment would lose it, since the assignment replaces
        // the whole block.
        typ_pgag &block = group->agents = agent_block(row);
        block.overflow_context =
            take_source_context(ring_overflow_context, pg, group->numan, block.deb_sup_ring);
        // The group keeps its block even without a context, and the row stays counted.
        if (block.overflow_context == nullptr) report_no_memory("TAB_PGAG", pg + 1000);
    });
}

// Reads the table of a kind without agents. `load` gets the group that the column `id` names, and answers
// whether it has accepted the row. A number that is no group is reported as `no_group`.
template <class Load>
void load_kind(typ_PgTyp kind, cql_table &row, const cql_smallint &id, const char *no_group, Load load) {
    const reported_table table = kinds[kind].table;
    int accepted = 0;
    load_rows(row, table, [&] {
        // The parameter id refers to a column inside row, so it gives the number of the row just
        // read each time.
        const int pg = id;
        if (accepted >= rows_of_a_kind) return report_row(table, kinds[kind].too_many, pg);
        if (!ACD_ProcGroup(pg)) return report_row(table, no_group, pg);
        // The group exists but TAB_PG gave it another kind, so its data would not fit.
        if (!ACD_TypeProcGroup(pg, kind)) return report_row(table, "Spe Pt not init", pg);
        if (load(pg, processing_group(pg))) ++accepted;
    });
}

// Has to run before the rows of the kind are read, because they fill the slots one by one; run
// later it would wipe them.
void free_all(number_slots &slots) {
    slots = all_entries<number_slots>(number_slot{{}, number_slot::unused});
}

void fill_slot(number_slot &slot, const char *number) {
    slot.number = conv_char_en_mcdu(number);
    // Counted on the converted number, not on the text of the column.
    slot.digits = byte(ACD_NbDigit_Mcdu(slot.number));
}

// The pilot of another node that a row names, or what is wrong with its numbers.
struct remote_pilot {
    // Empty for a rerouting group that only dials a route.
    std::string number;
    std::int16_t node = -1;
    // Null when the numbers fit together, otherwise the text that connect_group reports.
    const char *fault = nullptr;
};
remote_pilot refused(const char *fault) { return {"", -1, fault}; }

// For a row whose dialled number is such a pilot itself: the second number may only be another form of it.
std::optional<remote_pilot> dialled_pilot(const std::string &dialled, const std::string &second,
                                          const char *if_different) {
    // There are three outcomes: no value when the dialled number is no remote pilot, so that the
    // caller goes on with its own rules; a pilot; or a refusal.
    std::int16_t node = -1;
    if (!mcdu_RemotePilot(dialled.c_str(), &node)) return std::nullopt;
    if (second.empty()) return remote_pilot{dialled, node};
    // When both forms are given, the second is the one kept, with the node found from the dialled
    // one.
    return mcdu_equivalent(dialled.c_str(), second.c_str()) ? remote_pilot{second, node}
                                                            : refused(if_different);
}

// Without number for a group that only dials a route.
remote_pilot rerouting_target(const std::string &voice, const std::string &rerouting) {
    if (const auto pilot = dialled_pilot(voice, rerouting, "Incomp voice/data")) return *pilot;
    std::int16_t dialled_node = -1, node = -1;
    bool names_node = false;
    // For an ARS prefix the second test is not run, so names_node stays false and any node is
    // accepted below.
    if (!mcdu_ARSPrefix(voice.c_str()) && !mcdu_PgRerouting(voice.c_str(), &dialled_node, &names_node))
        return refused("Inval mcdu");
    // At this point node is still -1, so a route that names no node gives a target without node.
    if (rerouting.empty()) return {"", names_node ? dialled_node : node};
    if (!mcdu_RemotePilot(rerouting.c_str(), &node)) return refused("Inval remote pil");
    // If the voice number names node 3 and the rerouting pilot lies on node 5, the row is refused;
    // if it names no node, node 5 is taken.
    return names_node && node != dialled_node ? refused("Inval node") : remote_pilot{rerouting, node};
}

// Stricter than rerouting_target: the only route accepted is an ARS prefix, and the data number
// must lead to a remote pilot.
remote_pilot remote_target(const std::string &voice, const std::string &data) {
    if (const auto pilot = dialled_pilot(voice, data, "Not equiv mcdu")) return *pilot;
    if (!mcdu_ARSPrefix(voice.c_str())) return refused("Not ARS pref");
    std::int16_t node = -1;
    return mcdu_RemotePilot(data.c_str(), &node) ? remote_pilot{data, node} : refused("Not Remot pil");
}

// Gives a rerouting or remote group its box, the slot of the number that it dials and its dialog.
bool connect_group(int pg, typ_pg &group, const remote_pilot &target, const char *dialled) {
    const reported_table table = kinds[group.kind].table;
    if (target.fault != nullptr) {
        report_row(table, target.fault, pg);
        return false;
    }
    // There are as many slots as rows are accepted.
    const int slot = ACD_LookForPlaceInBitmap(group.kind);
    // The slot number is the key of the box and so ties the entry in the group's list to its entry
    // in the bitmap.
    RemBox *box = new_box<RemBox>(slot);
    // A missing box leaves the context null as well, so one test below covers both failures and
    // the box tells which of them it was.
    DialogContext *context = box == nullptr ? nullptr : box->AssociateContext();
    if (context == nullptr) {
        report_no_memory(table, box == nullptr ? -1 : pg + 2000);
        freetel(box);
        return false;
    }
    box->node = target.node;
    box->remote_number = conv_char_en_mcdu(target.number.c_str());
    group.remote_anchor->Insert(box);

    const bool remote = group.kind == pg_remote;
    // Filled only when box and dialog exist, so a row that failed above leaves its slot unmarked
    // for the next one.
    fill_slot((remote ? REM_Bitmap : RE_Bitmap)[slot], dialled);
    context->ownerIndex = static_cast<std::int16_t>(pg);
    context->kind = remote ? remote_group_context : rerouting_context;
    if (remote) context->searchType = group.remote.rech_type;
    context->Declare(group.numan, box->remote_number);
    return true;
}

void initPgReGroup() {
    free_all(RE_Bitmap);
    pg_re_table row;
    load_kind(pg_rerouting, row, row.pgre_id, "Spe Pt not init", [&](int pg, typ_pg &group) {
        // Made before the numbers are judged, because connect_group inserts into it. A group whose
        // row is refused therefore has an anchor, and IsAllPgOk does not report it a second time.
        group.remote_anchor.emplace(1);
        const remote_pilot target = rerouting_target(sup_blank(row.mcdu_voice), sup_blank(row.mcdu_rerou));
        // No dialog will ever open a group without pilot.
        if (target.fault == nullptr && target.number.empty()) group.auto_closed = false;
        return connect_group(pg, group, target, row.mcdu_voice);
    });
}

void initPgRemGroup() {
    free_all(REM_Bitmap);
    pg_rt_table row;
    load_kind(pg_remote, row, row.pgrem_id, "Spe Pt not init", [&](int pg, typ_pg &group) {
        // Must be set before connect_group, which copies rech_type into the dialog context.
        group.remote = {.rech_type = byte(row.rech_type), .serves_waiting_queues = true};
        group.remote_anchor.emplace(1);
        const remote_pilot target = remote_target(sup_blank(row.mcdu_voice), sup_blank(row.mcdu_data));
        if (!connect_group(pg, group, target, row.mcdu_voice)) return false;
        ACD_CtrlARSPfxPresence(pg);
        return true;
    });
}

void initPgFoGroup() {
    free_all(FOR_Bitmap);
    pg_fo_table row;
    load_kind(pg_forwarding, row, row.pgfo_id, "Inval PG Lognum", [&](int pg, typ_pg &group) {
        // An anchor that exists is kept, so several rows can each add a number to the same group.
        if (!group.forwarding_anchor) group.forwarding_anchor.emplace(1);
        // A column with nothing but blanks counts as missing.
        if (sup_blank(row.mcdu_for).empty()) {
            report_row("TAB_PGFO", "Undef mcdu", pg);
            return false;
        }
        const int slot = ACD_LookForPlaceInBitmap(pg_forwarding);
        // The box goes in first: if that fails, the slot has not been filled and stays free.
        if (!append_box(*group.forwarding_anchor, new_box(slot), "TAB_PGFO", pg + 1000)) return false;
        fill_slot(FOR_Bitmap[slot], row.mcdu_for);
        return true;
    });
}

void initPgVgGroup() {
    pg_vg_table row;
    load_kind(pg_voice_guide, row, row.pgvg_id, "Inval PG Lognum", [&](int, typ_pg &group) {
        // Replaces the guide as a whole, so with several rows for one group the last one holds.
        group.guide = {row.gu_number, row.gu_timer, row.gu_diffnb};
        return true;
    });
}

void IsAllPgOk() {
    // The highest number is included, and numbers without a group in between are skipped.
    for (int pg = 0; pg <= pt_tab_pg.highest(); ++pg)
        if (const typ_pg *group = pt_tab_pg[pg]; group != nullptr && !kinds[group->kind].has_data(*group))
            report_row("TAB_PG", kinds[group->kind].without_data, pg);
}

}  // namespace

void initProceGroup() {
    pt_tab_pg = {};
    // The other tables only complete groups made here, so nothing further is read when TAB_PG
    // fails.
    if (!initPgGroup()) return;
    initPgAgGroup();
    initPgReGroup();
    initPgRemGroup();
    initPgFoGroup();
    initPgVgGroup();
    IsAllPgOk();
    // Can only be checked now: resource groups hold mere numbers of processing groups, and
    // pt_tab_pg has just been filled.
    if (std::int16_t missing = -1; !IsRGDirListOk(&missing)) report_row("TAB_PG", "RG table not OK", missing);
}
