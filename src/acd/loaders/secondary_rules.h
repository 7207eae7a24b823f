// The loading of the secondary rules, which say what processing groups serve each resource group.
#pragma once

// Step: numbers the directions that the resource groups list (tabSecDir), reads TAB_SR_DI and TAB_SR_ST into
// pt_tabSecondaryDir and pt_tabSecRule, and gives the groups of both kinds their lists of directions. Then
// opens the processing groups, and with them resource groups and pilots, and saves the rule in force. Needs
// the groups of both kinds and the primary rules.
void initSecRules();

// Asked by the running exchange.
bool ACD_IsThereASecRule();  // some rule has a name
