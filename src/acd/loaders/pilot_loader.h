// The loading of the pilots.
#pragma once

// Step: reads TAB_PIL and fills pt_tab_pil, and the pilot lists of the resource groups. Makes the destination
// contexts too. A pilot is left without rule, and so closed or forwarded. Needs the resource groups, the
// emergency lists and the dialog contexts.
void initPilot();
