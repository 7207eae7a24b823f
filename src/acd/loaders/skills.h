// The loading of what routing by skills works with.
#pragma once

// Step: reads SKILLDOM, SKILL, CALLPROF and CALLPROFS and fills pt_tab_skilldom, pt_tab_skill and
// pt_tab_call_profile. Makes ptCallProfBoxFreeList, still without boxes.
void initSkill();

// Step: makes ptBoxWithAgentFreeList, still without boxes. Reads no table.
void initAgentBox();

// Reads SKILLOPE and gives the operators their skills. Needs the skills and the operators' rows of TAB_AGENT.
void load_agent_skills();
