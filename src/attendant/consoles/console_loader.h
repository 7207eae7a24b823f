// The making of attendants' consoles.
#pragma once

// Step: reads ATTENDANT and makes for each console its station (ptdopost, tabneph) and its record (tabopc);
// then reads what the consoles keep for themselves from YDL_STORE and YDL_DATA. Also fills tab_netw_entite
// and tab_netw_grpt, and marks the boards for IP phones that are full now. Needs the boards, the fictive
// addresses, the stations and ini_att_grp.
void ini_att();
