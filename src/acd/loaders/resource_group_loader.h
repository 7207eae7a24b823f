// The loading of the resource groups.
#pragma once

// Step: reads TAB_RG and fills pt_tab_rg; each group gets an equipment number in tabneph too. Needs the
// numbering plan and the dialog contexts.
void initRgGroup();
