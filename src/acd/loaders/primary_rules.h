// The loading of the primary rules, which say to what resource groups each pilot sends its calls.
#pragma once

// Step: reads TAB_PR_GU and TAB_PR_DI, fills pt_tab_pi_rule and puts each pilot under its rule. Needs the
// pilots and the waiting-time descriptors.
void initPrimRules();

// Gives a pilot the table of its rule that fits its state, and saves the rule. Reports a rule that it lacks.
void InitPilotRule(int pilot);
