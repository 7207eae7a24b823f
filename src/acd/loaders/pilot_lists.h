// The loading of the small tables around the pilots.
#pragma once

// Step: reads EMER and EMERLIST and fills pt_tab_pil_emer_list.
void initEmergency();

// Step: reads the one row of CCDCOM into pt_tab_ccdcom.
void initCCDCom();

// Step: reads TAB_WTD and fills pt_tab_wtd. A later row of a descriptor replaces the earlier one.
void initWtd();

// Step: reads TRKG_LIM and gives the pilots their `trunk_limits`. Needs the pilots and the trunk groups.
void initACDV2Limitation();
