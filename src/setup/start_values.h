// The steps that give the variables of check/system_variables.h and their like their start values. None reads
// the database.
#pragma once

// Step: resets data_for_monitel and the CPU's role, and reads the type of machine from the boot information.
void init_cpu_uq1();

// Step: resets line_settings.
void ini_line();

// Step: fills the tone numbers of the signalling digits: chifmfq23, chifr_r2, ton_r2av, ton_r2ar, ton_cgct.
void ini_aux_tona();

// Step: fills tabdio with its fixed values.
void ini_tabdio();

// Step: fills tab_pi from the display texts of the first language.
void ini_tab_pi();

// Step: sets nothing; it holds its place in the exchange's order of steps.
void ini_fil_op();

// Step: sets nothing; it holds its place in the exchange's order of steps.
void ini_remajq();

// Step: fills tabtmpsym and sizeeis with their fixed values.
void ini_volrin();

// Step: empties voice_mail_boards and leaves the voice mail without crystal and type.
void ini_rema_octel_hi();

// Step: resets clock_synchro and current_dom_sync.
void ini_clock_synchro();

// Step: empties ptdopost: no logical number has a station. Needs the allocated tables.
void ini_nulog();

// Step: fills pttabit with -2.
void initabit();

// Step: fills vter_enfi with -1.
void initenf();

// Step: clears pt_der_chk.
void inider_chk();

// Step: sets hr_latin.
void ini_hr();

// Step: empties the queue steps of tabfilat.
void inifilat();

// Step: empties the conference tables pt_tabconfn, pt_ocupconfn, pt_conf_urg and pt_eqtconfn.
void ini_conf();

// Step: empties pt_gtna and tab_gtna, and gives zonapp_data, in_ech and out_ech their fixed values.
void ini_data();

// Step: enters in tabneph the phantom that all video calls share, and sets neqt_phant_visio.
void inivisio();

// Step: resets tabadrphy, the night relays, the alarm counters, the cyclic tests, the management's locks and
// the call and IP settings. Needs the system options and the allocated tables.
void ini_var_rema();
