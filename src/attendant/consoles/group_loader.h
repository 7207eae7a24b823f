// The making of attendant groups.
#pragma once

// Prepares the new record of a group: its entry of the call-distribution table, its files, its set of
// entities. False when memory is exhausted; the record is gone then.
bool init_att_grp(int group);

// Step: reads ATT_GRP and fills tb_gpe_ope. Needs ini_cdt.
void ini_att_grp();

// The consoles of a small group show the lists of waiting calls; tells those of one group, or of all, whether
// they do.
void ini_QDW_lst_grp(int group);
void ini_QDW_lst();
