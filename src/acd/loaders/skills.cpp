/*
 * Fills the tables of skill domains, skills and call profiles, gives the operators their skills
 * and makes two pools of boxes. A row is tested before it changes anything: its numbers must be
 * possible and the records it adds to must be there. A second domain, skill or profile with a
 * number already taken is reported and dropped, so the first one stays. The order inside initSkill
 * is therefore binding, with skills before the profiles that list them. load_agent_skills runs
 * apart, once skills and operators exist, and shares the count SkillOpeNumber with
 * load_agent_skill.
 */
#include "acd/loaders/skills.h"

#include "acd/loaders/loading.h"
#include "acd/numbers.h"
#include "acd/operator_kinds.h"
#include "acd/tables.h"
#include "base/byte.h"
#include "schema/agents.h"

namespace {

// Inserts the box of a row that joins two numbers; a failure is reported with each of them.
template <class List, class B>
bool insert_pair(List &list, B *box, reported_table table, int first, int second) {
    // Insert is given a null box too and has to refuse it, because load_agent_skill writes to the
    // box after a success. Once inserted, the box belongs to the list; a refused one is freed
    // here.
    if (list.Insert(box)) return true;
    for (const int number : {first, second}) {
        // For profile 4 and skill 12, missing memory is reported as 1004 and 1012, a list that
        // refuses the box as 2004 and 2012.
        if (box == nullptr)
            report_no_memory(table, number + 1000);
        else
            report_list_full(table, number + 2000);
    }
    freetel(box);
    return false;
}

void initSkillDomData() {
    skilldom_table row;
    load_rows(row, "SKILLDOM", [&] {
        const int number = row.skilldo_nb;
        if (!ACD_SkillDomainNumber(number)) return report_row("SKILLDOM", "Inval SkillDo Nb", number);
        if (IsSkillDomainDefined(number)) return report_row("SKILLDOM", "SkillDo def bef", number);
        skill_domain *domain = pt_tab_skilldom[number] = newtel<skill_domain>();
        if (domain == nullptr) return report_no_memory("SKILLDOM", number);
        *domain = {row.name, row.hierarchy};
    });
}

void initSkillData() {
    skill_table row;
    load_rows(row, "SKILL", [&] {
        const int number = row.skill_nb;
        if (!ACD_SkillNumber(number)) return report_row("SKILL", "Inval Skill Nb", number);
        // The domain's number only has to be a possible one; whether SKILLDOM had a row for it is
        // not asked.
        if (!ACD_SkillDomainNumber(row.skilldo_nb)) return report_row("SKILL", "Inval Skill Dom", number);
        if (IsSkillDefined(number)) return report_row("SKILL", "Skill def bef", number);
        skill_record *skill = pt_tab_skill[number] = newtel<skill_record>();
        if (skill == nullptr) return report_no_memory("SKILL", number);
        *skill = {row.skilldo_nb, row.name, row.abvname};
    });
}

void load_profile(const callprof_tab &row) {
    const int number = row.callprof_id;
    if (!ACD_CallProfNumber(number)) return report_row("CALLPROF", "Inval C.Prof Nb", number);
    if (IsCallProfDefined(number)) return report_row("CALLPROF", "C.Prof def bef", number);
    call_profile *profile = pt_tab_call_profile[number] = newtel<call_profile>();
    if (profile == nullptr) return report_no_memory("CALLPROF", number + 1000);
    profile->name = row.name;
}

void load_profile_skill(const callprofs_tab &row) {
    const int profile = row.callprof_id, skill = row.skill_nb;
    if (!ACD_CallProfNumber(profile)) return report_row("CALLPROFS", "Inval C.Prof nb", profile, skill);
    if (!IsCallProfDefined(profile)) return report_row("CALLPROFS", "C.Prof not init", profile, skill);
    if (!IsSkillDefined(skill)) return report_row("CALLPROFS", "Skill not def", profile, skill);
    auto *box = new_box<CallProfileBox>(skill);
    if (box != nullptr) {
        box->order = row.position;
        box->level = row.expert;
        box->mandatory = byte(row.mandatory);
    }
    insert_pair(pt_tab_call_profile[profile]->skills, box, "CALLPROFS", profile, skill);
}

void initCallProfile() {
    callprof_tab profile;
    // CALLPROF is read to its end before CALLPROFS is begun, because load_profile_skill refuses a
    // profile that has no record yet.
    load_rows(profile, "CALLPROF", [&] { load_profile(profile); });
    callprofs_tab skill;
    load_rows(skill, "CALLPROFS", [&] { load_profile_skill(skill); });
}

void initCallProfileFreeList() {
    ptCallProfBoxFreeList = newtel<box_pool<CallProfileBox>>();
    if (ptCallProfBoxFreeList == nullptr) report_no_memory("CALLPROFS", 3000);
}

void load_agent_skill(const skillope_table &row) {
    constexpr int max_skills = 20000;
    const int skill = row.skill_nb, nulog = row.agent_nb;
    const auto refuse = [&](const char *text) { report_row("SKILLOPE", text, skill, nulog); };
    if (!IsSkillDefined(skill)) return refuse("Inval skill nb");
    if (!ACD_IsOperateur(nulog)) return refuse("Inval ope nb");
    typ_spe_ag *agent = find_agent_data(nulog);
    if (agent == nullptr) return refuse("Dat spe not init");
    if (!agent->completed) return refuse("Dat skill not init");
    // The limit holds for all operators together, not for each: with 19,999 skills given one more
    // row is accepted, and from 20,000 on rows are refused.
    if (SkillOpeNumber >= max_skills) return refuse("Too much Ag skill");

    auto *box = new_box<SkillAgBox>(skill);
    if (!insert_pair(agent->skills, box, "SKILLOPE", skill, nulog)) return;
    box->level = row.skill_level;
    box->activation = byte(row.skill_activate);
    // Counted only after the insertion, so refused rows use up nothing of the limit.
    ++SkillOpeNumber;
}

}  // namespace

void initSkill() {
    pt_tab_skilldom = {};
    pt_tab_skill = {};
    pt_tab_call_profile = {};
    initSkillDomData();
    initSkillData();
    initCallProfile();
    initCallProfileFreeList();
    ACD_IsALBInService = false;
}

void initAgentBox() {
    ptBoxWithAgentFreeList = newtel<box_pool<BoxWithAgent>>();
    if (ptBoxWithAgentFreeList == nullptr) report_no_memory("TAB_RG", 10000);
}

void load_agent_skills() {
    // A new reading starts the count again; otherwise the skills of an earlier one would count
    // towards the limit.
    SkillOpeNumber = 0;
    skillope_table row;
    load_rows(row, "SKILLOPE", [&] { load_agent_skill(row); });
}
