/*
 * Answers questions about stations from their records, the data of agents and the options of
 * groups, and changes none of them. Questions by equipment number first go through `set_on`, which
 * lets only analog and digital stations pass. The narrower questions call the wider ones first,
 * and often rely on them to prove that a station or agent data exists before reading it, so the
 * order of the tests matters. Whether a skill is activated depends on its box, on the media of the
 * agent and, for call-backs, on his group.
 */
#include "acd/operator_kinds.h"

#include <algorithm>

#include "acd/numbers.h"
#include "base/is_one_of.h"

namespace {

bool is_set(const terminaison &zone) {
    return zone.typterm == analog_station || zone.typterm == digital_station;
}

// What a skill needs beside being active.
enum skill_needs { needs_nothing, needs_media_1, needs_media_2, needs_outgoing_calls };

// Skill 88 gives `needs_media_2` and 90 gives `needs_outgoing_calls`; a number outside the table,
// such as 5, needs nothing more.
int needs_of(int skill) {
    return value_of(skill,
                    {{{skill_email, skill_email_too}, needs_media_1},
                     {{skill_chat, skill_cobrowsing}, needs_media_2},
                     {{skill_callback_voip, skill_callback_audio}, needs_outgoing_calls}},
                    needs_nothing);
}

bool is_active(int nulog, int skill) {
    const SkillAgBox *box = agent_data(nulog).skills.Get(skill);
    // Only skill 87 counts without a box. Once it is listed, its box decides, so an activation of
    // 0 turns it off.
    return box == nullptr ? skill == skill_by_default : box->activation != 0;
}

}  // namespace

poste_tel *set_on(int neqt) {
    poste_tel *station = station_on(neqt);
    return station != nullptr && is_set(*station) ? station : nullptr;
}

int operator_kind(std::int32_t nulog) {
    const poste_tel *station = find_station(nulog);
    // A missing station gets the kind `acd_none`, which makes the questions about one particular
    // kind false without a test of their own.
    return station == nullptr ? +acd_none : station->zd.typ_acd;
}

// The kind is tested first: it differs from `acd_none` only when the station exists, so the
// pointer can then be followed.
bool ACD_IsACDSet(int nulog) { return operator_kind(nulog) != acd_none && is_set(*find_station(nulog)); }

bool ACD_IsACDSet(const data_communication *dcom) {
    const poste_tel *station = dcom == nullptr ? nullptr : set_on(dcom->neqt);
    return station != nullptr && station->zd.typ_acd != acd_none;
}

bool ACD_IsLogged(int nulog) {
    const poste_tel *station = find_station(nulog);
    return station != nullptr && station->neqt != -1;
}

bool ACD_IsAffected(int nulog) {
    const typ_spe_ag *agent = find_agent_data(nulog);
    return agent != nullptr && ACD_IsLogged(nulog) && agent->aff_pg != -1;
}

bool ACD_IsAssocie(int nulog) { return ACD_IsProACD(nulog) && find_station(nulog)->zd.nulog_logag != -1; }

bool ACD_IsHSLogged(int nulog) {
    // The same field is read in two ways: on a professional set it names the operator, on an
    // operator the set.
    return ACD_IsAssocie(nulog) || (ACD_IsOperateur(nulog) && find_station(nulog)->zd.nulog_logag == -1);
}

bool ACD_IsOperatorZJQ(int nulog) {
    if (!ACD_IsOperateur(nulog) || !ACD_IsLogged(nulog)) return false;
    const poste_tel *station = find_station(nulog);
    // `typterm` of the station tells analog from digital; the one in `zd` tells the type of set.
    return station->typterm == digital_station && station->zd.companion;
}

bool ACD_IsOperatorISM(int nulog) {
    const typ_spe_ag *agent = find_agent_data(nulog);
    return ACD_IsOperateur(nulog) && agent != nullptr && !agent->skills.empty();
}

bool ACD_ACRIsSkillActivatedForMono(int nulog, int skill) {
    if (!is_active(nulog, skill)) return false;
    const typ_spe_ag &agent = agent_data(nulog);
    switch (needs_of(skill)) {
        case needs_media_1:
            return agent.acr_media1;
        case needs_media_2:
            return agent.acr_media2;
        case needs_outgoing_calls:
            // Skill 90 thus needs an active box, `acr_media2`, and a group with both a pilot of
            // direct calls and `acd_out_call`.
            return agent.acr_media2 && calls_out_through_pilot(nulog);
        default:
            return true;
    }
}

bool ACD_ACRIsSkillActivatedForMmcdu(int nulog, int skill) {
    return needs_of(skill) == needs_nothing && is_active(nulog, skill);
}

bool ACD_ACRIsSkillActivated(int nulog, int skill) {
    // This also proves that there is agent data, which both rules read.
    if (!ACD_IsOperatorISM(nulog)) return false;
    return ptdopost[nulog]->zd.postmultil ? ACD_ACRIsSkillActivatedForMmcdu(nulog, skill)
                                          : ACD_ACRIsSkillActivatedForMono(nulog, skill);
}

bool ACD_IsOperatorACR(int nulog) {
    if (!ACD_IsOperatorISM(nulog)) return false;
    const auto &skills = agent_data(nulog).skills;
    // Only listed skills are tried. An operator whose boxes are all inactive is refused, although
    // skill 87, if unlisted, would count as activated for him.
    return std::any_of(skills.begin(), skills.end(), [nulog](const SkillAgBox &skill) {
        return ACD_ACRIsSkillActivated(nulog, skill.key);
    });
}

bool ACD_Is_Not_Only_CCDn(int nulog) {
    const typ_spe_ag *agent = find_agent_data(nulog);
    if (agent == nullptr) return false;
    // Whoever is no supervisor must be logged on and is judged by his one assigned group. A
    // supervisor need not be logged on; one attached group of local agents is enough.
    if (!ACD_IsSuperv(nulog))
        return ACD_IsLogged(nulog) && agent->station_state != agent_without_group &&
               ACD_PgGroupType(agent->aff_pg) == pg_agents;
    for (int pg = 0; pg < processing_groups; ++pg)
        if (agent->att_pg_bitmap[pg] && ACD_PgGroupType(pg) == pg_agents) return true;
    return false;
}

const typ_pgag *assigned_group_options(int nulog) {
    const typ_spe_ag *agent = find_agent_data(nulog);
    const typ_pg *group = agent == nullptr ? nullptr : record_at(pt_tab_pg, agent->aff_pg);
    // Points into the record of the group, whatever its kind, so a result that is not null does
    // not prove a group of agents.
    return group == nullptr ? nullptr : &group->agents;
}

bool calls_out_through_pilot(int nulog) {
    const typ_pgag *options = ACD_IsAffOperateur(nulog) ? assigned_group_options(nulog) : nullptr;
    return options != nullptr && options->dir_call_pil != -1 && options->acd_out_call;
}

bool is_available(int nulog) {
    const typ_spe_ag *agent = find_agent_data(nulog);
    return agent != nullptr && agent->station_state != agent_withdrawn &&
           !is_one_of(agent->calling_state, {calling_unavailable, calling_excluded});
}

bool is_present(int nulog) {
    // `is_available` is true only with agent data, so the second lookup finds it.
    return is_available(nulog) && agent_data(nulog).station_state == agent_in_distribution;
}

bool ACD_IsIVRAccess(int neqt) {
    constexpr typterm sip_extension = 159;
    const poste_tel *station = set_on(neqt);
    return station != nullptr && station->zd.typ_acd == acd_voice_server &&
           (station->typterm == analog_station || station->zd.typterm == sip_extension);
}

bool ACD_IsCTIVirtualZ(int neqt) {
    const poste_tel *station = set_on(neqt);
    return station != nullptr && station->typterm == analog_station && station->zd.ghost_z &&
           has_ghost_line(station->zd.ghost_z_feat);
}

bool ACD_IsConvDirCall(int neqt) {
    const poste_tel *station = set_on(neqt);
    return station != nullptr && calls_out_through_pilot(station->nulog);
}

bool ACD_IsOpera_en_retrait_total(int neqt) {
    const poste_tel *station = set_on(neqt);
    const typ_pgag *options = station == nullptr ? nullptr : assigned_group_options(station->nulog);
    return options != nullptr && !options->with_dcall && station->zd.pt_acd->station_state == agent_withdrawn;
}

std::array<skill_parameter, 50> SauvSkill(const typ_spe_ag &agent) {
    std::array<skill_parameter, 50> parameters;
    auto place = parameters.begin();
    // Boxes after the fiftieth are left out. With three skills, places 0 to 2 are filled and 3 to
    // 49 keep the initial skill of -1.
    for (auto box = agent.skills.begin(); box != agent.skills.end() && place != parameters.end(); ++box)
        *place++ = {box->key, box->level, box->activation};
    return parameters;
}
