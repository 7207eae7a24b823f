// Searches among the supervisors of one directory number, trunk group or attendants' group. `record` is its
// index in the table; one that the table lacks traps. Slots count from 1.
#pragma once

constexpr int no_slot = 0;

// Of a record of tab_supfj or tab_supopeassist.
template <class Record>
bool watches_nothing(const Record &record) {
    return record.typ_vise == Record{}.typ_vise && record.n_vise == Record{}.n_vise;
}

// Attendants' groups: tab_supopeassist.
int find_idx_tb_supope(int record, int nulog);
int find_free_idx_tb_supope(int record);
int find_viseur_spope(int record, int nulog);  // the station's slot, or else the first free one

// Asked by the running exchange.

// Directory numbers: tab_smcdu.
int find_idxnulog_in_tb_sp(int record, int nulog);      // the slot of a station of this node
int find_free_idx_tb_sp(int record);                    // the first free slot
int find_last_supervi_in_tb_sp(int record);             // how many slots are used before that
int count_other_nulog_in_tb_sp(int record, int nulog);  // supervisors of any kind beside this station
int find_superv_tab_vid();                              // the first record without any, 0 none

// Trunk groups and trunks: tab_supfj.
int find_idx_tb_spfj(int record, int nulog);
int find_free_idx_tb_spfj(int record);
int find_last_sp_in_tb_spfj(int record);
int count_supfj_viseur(int record);  // all its supervisors
int find_tab_spfj_free();            // the first record that watches nothing, -1 none

// Attendants' groups.
int find_last_sp_in_tb_supope(int record);
int count_supopeassist_viseur(int record);
