// Pilots, the resource groups that their calls wait in, and the processing groups that take them.
#pragma once

#include "sql/cql_table.h"

// Pilots: the numbers that callers dial, with their forwarding and resource groups.
struct pilot_table : cql_table {
    // The pilot's number links this row to tab_pr_dir_table and tab_pr_gui_table, which use the
    // same column name. It carries no unique flag, and neither does any other column in the
    // structs for call distribution, so these declarations do not themselves state that a number
    // occurs once.
    cql_smallint pi_id{this, "pi_id"};
    cql_char name{this, "name", 16};
    // Directory numbers are text of declared length 8 and not integers, so leading zeros count:
    // 0123 and 123 are two numbers.
    cql_char numan{this, "numan", 8};
    cql_char adr_vm{this, "adr_vm", 8};
    // Three cases have their own address here: forward, closer and emer. The same prefixes return
    // below for guides and timers, so a change to one case usually concerns several distant
    // columns.
    cql_char forward_ad{this, "forward_ad", 8};
    cql_char closer_ad{this, "closer_ad", 8};
    cql_char emer_ad{this, "emer_ad", 8};
    cql_smallint k1{this, "k1"};
    cql_smallint k2{this, "k2"};
    cql_smallint prio_transf{this, "prio_transf"};
    cql_smallint rac_dissua{this, "rac_dissua"};
    cql_smallint forward{this, "forward"};
    // A rule exists for forward and for closer, but there is no such column for emer. Code that
    // treats the three cases alike has to leave this one out.
    cql_smallint forward_rule{this, "forward_rule"};
    cql_smallint closer_rule{this, "closer_rule"};
    cql_smallint business_code{this, "business_code"};
    cql_smallint rac_block{this, "rac_block"};
    cql_smallint autabc_local{this, "autabc_local"};
    cql_smallint taxfsda{this, "taxfsda"};
    cql_smallint routing_flag{this, "routing_flag"};
    cql_smallint trf_all_allowed{this, "trf_all_allowed"};
    cql_smallint transf_sup{this, "transf_sup"};
    cql_smallint rule_number{this, "rule_number"};
    cql_smallint catcon{this, "catcon"};
    cql_smallint digit_nb{this, "digit_nb"};
    // The spelling is langage here but language in ccdnRoutage_table. The string must match the
    // database, so it cannot be tidied in the C++ code alone.
    cql_smallint langage{this, "langage"};
    cql_smallint catexpl{this, "catexpl"};
    cql_smallint catext{this, "catext"};
    cql_smallint cattax{this, "cattax"};
    // The capitals are part of the column's name as given here; ccdnRoutage_table writes
    // public_rerout in small letters.
    cql_smallint Public_Rerout{this, "Public_Rerout"};
    cql_smallint cat_robinet{this, "cat_robinet"};
    cql_smallint inter_gn{this, "inter_gn"};
    cql_smallint transac_timer{this, "transac_timer"};
    cql_smallint treposa{this, "treposa"};
    cql_smallint hold_on_gn{this, "hold_on_gn"};
    cql_smallint twrapup{this, "twrapup"};
    cql_smallint entity{this, "entity"};
    cql_smallint centfrais{this, "centfrais"};
    // For each of the three cases there is a guide column ending in _gn, with its _timer and
    // _diffnb. The columns are grouped by kind and not by case, so the settings of one case lie
    // three columns apart.
    cql_smallint forward_gn{this, "forward_gn"};
    cql_smallint closer_gn{this, "closer_gn"};
    cql_smallint emer_gn{this, "emer_gn"};
    cql_smallint forward_gn_timer{this, "forward_gn_timer"};
    cql_smallint closer_gn_timer{this, "closer_gn_timer"};
    cql_smallint emer_gn_timer{this, "emer_gn_timer"};
    cql_smallint forward_gn_diffnb{this, "forward_gn_diffnb"};
    cql_smallint closer_gn_diffnb{this, "closer_gn_diffnb"};
    cql_smallint emer_gn_diffnb{this, "emer_gn_diffnb"};
    // The resource groups have twenty fixed places, rg0 to rg19. They are text of length 8, like
    // numan in rg_table, while rg_id in the rules is a cql_smallint, so a place cannot be compared
    // directly with a rule's rg_id.
    cql_char rg0{this, "rg0", 8};
    cql_char rg1{this, "rg1", 8};
    cql_char rg2{this, "rg2", 8};
    cql_char rg3{this, "rg3", 8};
    cql_char rg4{this, "rg4", 8};
    cql_char rg5{this, "rg5", 8};
    cql_char rg6{this, "rg6", 8};
    cql_char rg7{this, "rg7", 8};
    cql_char rg8{this, "rg8", 8};
    cql_char rg9{this, "rg9", 8};
    cql_char rg10{this, "rg10", 8};
    cql_char rg11{this, "rg11", 8};
    cql_char rg12{this, "rg12", 8};
    cql_char rg13{this, "rg13", 8};
    cql_char rg14{this, "rg14", 8};
    cql_char rg15{this, "rg15", 8};
    cql_char rg16{this, "rg16", 8};
    cql_char rg17{this, "rg17", 8};
    cql_char rg18{this, "rg18", 8};
    cql_char rg19{this, "rg19", 8};
    // The parameter hides the column called name, so the base is given the table's name. The
    // default TAB_PIL is the text to look for in SQL.
    explicit pilot_table(const char *name = "TAB_PIL") : cql_table(name) {}
};

// Primary rules of a pilot: the resource groups it may use in each state.
struct tab_pr_dir_table : cql_table {
    // A row stands for one pilot, one rule and one resource group. A rule 2 of pilot 5 that may
    // use groups 1 and 3 takes two rows, which differ in rg_id.
    cql_smallint pi_id{this, "pi_id"};
    cql_smallint ru_id{this, "ru_id"};
    cql_smallint rg_id{this, "rg_id"};
    // The open state has three columns: p_open, apdiff_open and state_open. The middle one is
    // cql_int while its neighbours are cql_smallint, so the three cannot share one type of
    // variable.
    cql_smallint p_open{this, "p_open"};
    cql_int apdiff_open{this, "apdiff_open"};
    cql_smallint state_open{this, "state_open"};
    // General forwarding repeats the three columns of the open state, so a group can be set
    // differently for the two. The suffix is gfor here but gfo in tab_pr_gui_table.
    cql_smallint p_gfor{this, "p_gfor"};
    cql_int apdiff_gfor{this, "apdiff_gfor"};
    cql_smallint state_gfor{this, "state_gfor"};
    // The blocked state has no p_ or apdiff_ column of its own, so the three states cannot be
    // handled by one loop over the same set of columns.
    cql_smallint state_blo{this, "state_blo"};
    cql_smallint used_blo_nor{this, "used_blo_nor"};
    cql_smallint used_blo_gfo{this, "used_blo_gfo"};
    // The default name is cut short to TAB_PR_DI, so neither the struct's name nor its full
    // spelling finds the table in SQL text.
    explicit tab_pr_dir_table(const char *name = "TAB_PR_DI") : cql_table(name) {}
};

// Primary rules of a pilot: the guides played while open, on general forwarding (gfo) and blocked.
struct tab_pr_gui_table : cql_table {
    // There is no rg_id here, so the guides belong to the pilot and the rule as a whole. A rule
    // with two resource groups has two rows in TAB_PR_DI but needs just one here.
    cql_smallint pi_id{this, "pi_id"};
    cql_smallint ru_id{this, "ru_id"};
    // The rule's name is kept in this table and not in tab_pr_dir_table, so listing rules with
    // their names has to read both.
    cql_char ru_name{this, "ru_name", 16};
    // The open state takes 36 columns: three for gpr, six for each of the steps 1 to 5, and three
    // for step 6. The same pattern follows for gfo and blo, which with the three leading columns
    // makes 111. A column added to one state normally has to be added to all three.
    cql_smallint gpr_open{this, "gpr_open"};
    cql_smallint tgpr_open{this, "tgpr_open"};
    cql_smallint dgpr_open{this, "dgpr_open"};
    // A step starts with its adpa address and goes on with gpa, tgpa, dgpa, wtpa and cgpa of the
    // same number. The address is text while the other five are numbers, so a step cannot be read
    // into a plain array of integers.
    cql_char adpa1_open{this, "adpa1_open", 8};
    cql_smallint gpa1_open{this, "gpa1_open"};
    cql_smallint tgpa1_open{this, "tgpa1_open"};
    cql_smallint dgpa1_open{this, "dgpa1_open"};
    cql_smallint wtpa1_open{this, "wtpa1_open"};
    cql_smallint cgpa1_open{this, "cgpa1_open"};
    cql_char adpa2_open{this, "adpa2_open", 8};
    cql_smallint gpa2_open{this, "gpa2_open"};
    cql_smallint tgpa2_open{this, "tgpa2_open"};
    cql_smallint dgpa2_open{this, "dgpa2_open"};
    cql_smallint wtpa2_open{this, "wtpa2_open"};
    cql_smallint cgpa2_open{this, "cgpa2_open"};
    cql_char adpa3_open{this, "adpa3_open", 8};
    cql_smallint gpa3_open{this, "gpa3_open"};
    cql_smallint tgpa3_open{this, "tgpa3_open"};
    cql_smallint dgpa3_open{this, "dgpa3_open"};
    cql_smallint wtpa3_open{this, "wtpa3_open"};
    cql_smallint cgpa3_open{this, "cgpa3_open"};
    cql_char adpa4_open{this, "adpa4_open", 8};
    cql_smallint gpa4_open{this, "gpa4_open"};
    cql_smallint tgpa4_open{this, "tgpa4_open"};
    cql_smallint dgpa4_open{this, "dgpa4_open"};
    cql_smallint wtpa4_open{this, "wtpa4_open"};
    cql_smallint cgpa4_open{this, "cgpa4_open"};
    cql_char adpa5_open{this, "adpa5_open", 8};
    cql_smallint gpa5_open{this, "gpa5_open"};
    cql_smallint tgpa5_open{this, "tgpa5_open"};
    cql_smallint dgpa5_open{this, "dgpa5_open"};
    cql_smallint wtpa5_open{this, "wtpa5_open"};
    cql_smallint cgpa5_open{this, "cgpa5_open"};
    // The sixth step is shorter than the others: it has an address, gpa6 and wtpa6, but no tgpa6,
    // dgpa6 or cgpa6. A loop over all steps must stop after 5 for those three columns.
    cql_char adpa6_open{this, "adpa6_open", 8};
    cql_smallint gpa6_open{this, "gpa6_open"};
    cql_smallint wtpa6_open{this, "wtpa6_open"};
    // The columns for general forwarding repeat those of the open state with another suffix. They
    // are separate values, so a guide changed for the open state does not change here.
    cql_smallint gpr_gfo{this, "gpr_gfo"};
    cql_smallint tgpr_gfo{this, "tgpr_gfo"};
    cql_smallint dgpr_gfo{this, "dgpr_gfo"};
    cql_char adpa1_gfo{this, "adpa1_gfo", 8};
    cql_smallint gpa1_gfo{this, "gpa1_gfo"};
    cql_smallint tgpa1_gfo{this, "tgpa1_gfo"};
    cql_smallint dgpa1_gfo{this, "dgpa1_gfo"};
    cql_smallint wtpa1_gfo{this, "wtpa1_gfo"};
    cql_smallint cgpa1_gfo{this, "cgpa1_gfo"};
    cql_char adpa2_gfo{this, "adpa2_gfo", 8};
    cql_smallint gpa2_gfo{this, "gpa2_gfo"};
    cql_smallint tgpa2_gfo{this, "tgpa2_gfo"};
    cql_smallint dgpa2_gfo{this, "dgpa2_gfo"};
    cql_smallint wtpa2_gfo{this, "wtpa2_gfo"};
    cql_smallint cgpa2_gfo{this, "cgpa2_gfo"};
    cql_char adpa3_gfo{this, "adpa3_gfo", 8};
    cql_smallint gpa3_gfo{this, "gpa3_gfo"};
    cql_smallint tgpa3_gfo{this, "tgpa3_gfo"};
    cql_smallint dgpa3_gfo{this, "dgpa3_gfo"};
    cql_smallint wtpa3_gfo{this, "wtpa3_gfo"};
    cql_smallint cgpa3_gfo{this, "cgpa3_gfo"};
    cql_char adpa4_gfo{this, "adpa4_gfo", 8};
    cql_smallint gpa4_gfo{this, "gpa4_gfo"};
    cql_smallint tgpa4_gfo{this, "tgpa4_gfo"};
    cql_smallint dgpa4_gfo{this, "dgpa4_gfo"};
    cql_smallint wtpa4_gfo{this, "wtpa4_gfo"};
    cql_smallint cgpa4_gfo{this, "cgpa4_gfo"};
    cql_char adpa5_gfo{this, "adpa5_gfo", 8};
    cql_smallint gpa5_gfo{this, "gpa5_gfo"};
    cql_smallint tgpa5_gfo{this, "tgpa5_gfo"};
    cql_smallint dgpa5_gfo{this, "dgpa5_gfo"};
    cql_smallint wtpa5_gfo{this, "wtpa5_gfo"};
    cql_smallint cgpa5_gfo{this, "cgpa5_gfo"};
    // As in the open state, the last step has just three columns.
    cql_char adpa6_gfo{this, "adpa6_gfo", 8};
    cql_smallint gpa6_gfo{this, "gpa6_gfo"};
    cql_smallint wtpa6_gfo{this, "wtpa6_gfo"};
    // The blocked state has a full set of guides, even though tab_pr_dir_table gives it fewer
    // columns than the other two states. The two tables are therefore not parallel for this state.
    cql_smallint gpr_blo{this, "gpr_blo"};
    cql_smallint tgpr_blo{this, "tgpr_blo"};
    cql_smallint dgpr_blo{this, "dgpr_blo"};
    cql_char adpa1_blo{this, "adpa1_blo", 8};
    cql_smallint gpa1_blo{this, "gpa1_blo"};
    cql_smallint tgpa1_blo{this, "tgpa1_blo"};
    cql_smallint dgpa1_blo{this, "dgpa1_blo"};
    cql_smallint wtpa1_blo{this, "wtpa1_blo"};
    cql_smallint cgpa1_blo{this, "cgpa1_blo"};
    cql_char adpa2_blo{this, "adpa2_blo", 8};
    cql_smallint gpa2_blo{this, "gpa2_blo"};
    cql_smallint tgpa2_blo{this, "tgpa2_blo"};
    cql_smallint dgpa2_blo{this, "dgpa2_blo"};
    cql_smallint wtpa2_blo{this, "wtpa2_blo"};
    cql_smallint cgpa2_blo{this, "cgpa2_blo"};
    cql_char adpa3_blo{this, "adpa3_blo", 8};
    cql_smallint gpa3_blo{this, "gpa3_blo"};
    cql_smallint tgpa3_blo{this, "tgpa3_blo"};
    cql_smallint dgpa3_blo{this, "dgpa3_blo"};
    cql_smallint wtpa3_blo{this, "wtpa3_blo"};
    cql_smallint cgpa3_blo{this, "cgpa3_blo"};
    cql_char adpa4_blo{this, "adpa4_blo", 8};
    cql_smallint gpa4_blo{this, "gpa4_blo"};
    cql_smallint tgpa4_blo{this, "tgpa4_blo"};
    cql_smallint dgpa4_blo{this, "dgpa4_blo"};
    cql_smallint wtpa4_blo{this, "wtpa4_blo"};
    cql_smallint cgpa4_blo{this, "cgpa4_blo"};
    cql_char adpa5_blo{this, "adpa5_blo", 8};
    cql_smallint gpa5_blo{this, "gpa5_blo"};
    cql_smallint tgpa5_blo{this, "tgpa5_blo"};
    cql_smallint dgpa5_blo{this, "dgpa5_blo"};
    cql_smallint wtpa5_blo{this, "wtpa5_blo"};
    cql_smallint cgpa5_blo{this, "cgpa5_blo"};
    // The short sixth step closes the third set, and with it the row.
    cql_char adpa6_blo{this, "adpa6_blo", 8};
    cql_smallint gpa6_blo{this, "gpa6_blo"};
    cql_smallint wtpa6_blo{this, "wtpa6_blo"};
    // A row is wide because states and steps are columns and not rows. A seventh step or a fourth
    // state would need new columns in the database as well as new members here.
    explicit tab_pr_gui_table(const char *name = "TAB_PR_GU") : cql_table(name) {}
};

// Resource groups: the queues in which calls wait, and the processing groups that serve them.
struct rg_table : cql_table {
    // The group's number is called log_num in its own table but rg_id in the rules, so a join has
    // to name both columns.
    cql_smallint log_num{this, "log_num"};
    cql_char name{this, "name", 16};
    cql_char numan{this, "numan", 8};
    cql_smallint type{this, "type"};
    cql_smallint kprim1{this, "kprim1"};
    cql_smallint kprim2{this, "kprim2"};
    cql_smallint bef_park_timer{this, "bef_park_timer"};
    // This timer and the address wq_sup_add further down share a prefix and belong together,
    // although other columns stand between them.
    cql_smallint wq_sup_timer{this, "wq_sup_timer"};
    cql_smallint pie{this, "pie"};
    cql_smallint am{this, "am"};
    cql_char wq_sup_add{this, "wq_sup_add", 8};
    cql_smallint man_closure{this, "man_closure"};
    cql_smallint ccivr_hoq{this, "ccivr_hoq"};
    // The ring_sup pair has the same form as the wq_sup one: a timer as a number and an address as
    // text.
    cql_smallint ring_sup_timer{this, "ring_sup_timer"};
    cql_char ring_sup_add{this, "ring_sup_add", 8};
    // The processing groups have thirty fixed places, pg0 to pg29, ten more than a pilot has for
    // resource groups. They have the type and length of numan in pg_table and not the type of
    // pg_id, so they cannot be compared directly with pg_id in the secondary rules.
    cql_char pg0{this, "pg0", 8};
    cql_char pg1{this, "pg1", 8};
    cql_char pg2{this, "pg2", 8};
    cql_char pg3{this, "pg3", 8};
    cql_char pg4{this, "pg4", 8};
    cql_char pg5{this, "pg5", 8};
    cql_char pg6{this, "pg6", 8};
    cql_char pg7{this, "pg7", 8};
    cql_char pg8{this, "pg8", 8};
    cql_char pg9{this, "pg9", 8};
    cql_char pg10{this, "pg10", 8};
    cql_char pg11{this, "pg11", 8};
    cql_char pg12{this, "pg12", 8};
    cql_char pg13{this, "pg13", 8};
    cql_char pg14{this, "pg14", 8};
    cql_char pg15{this, "pg15", 8};
    cql_char pg16{this, "pg16", 8};
    cql_char pg17{this, "pg17", 8};
    cql_char pg18{this, "pg18", 8};
    cql_char pg19{this, "pg19", 8};
    cql_char pg20{this, "pg20", 8};
    cql_char pg21{this, "pg21", 8};
    cql_char pg22{this, "pg22", 8};
    cql_char pg23{this, "pg23", 8};
    cql_char pg24{this, "pg24", 8};
    cql_char pg25{this, "pg25", 8};
    cql_char pg26{this, "pg26", 8};
    cql_char pg27{this, "pg27", 8};
    cql_char pg28{this, "pg28", 8};
    cql_char pg29{this, "pg29", 8};
    // As in pilot_table, the parameter and not the column called name is handed to the base.
    explicit rg_table(const char *name = "TAB_RG") : cql_table(name) {}
};

// Secondary rules: name and state.
struct tab_sr_st_table : cql_table {
    // Name and state are held once for the rule, apart from its directions in tab_sr_dir_table.
    // Renaming a rule therefore touches one row, however many groups it joins.
    cql_smallint ru_id{this, "ru_id"};
    cql_char ru_name{this, "ru_name", 16};
    cql_smallint state{this, "state"};
    explicit tab_sr_st_table(const char *name = "TAB_SR_ST") : cql_table(name) {}
};

// Secondary rules: when a resource group turns to a processing group.
struct tab_sr_dir_table : cql_table {
    // A direction is given by the rule, the resource group and the processing group. Where rule 1
    // lets group 2 turn to processing groups 7 and 8, there are two rows that may have different
    // priorities.
    cql_smallint ru_id{this, "ru_id"};
    cql_smallint rg_id{this, "rg_id"};
    cql_smallint pg_id{this, "pg_id"};
    // There are two priorities, prio_dw and prio_up, so the order may differ between the two uses
    // and one must not be taken for the other.
    cql_smallint prio_dw{this, "prio_dw"};
    cql_smallint pltrdiff{this, "pltrdiff"};
    cql_smallint prio_up{this, "prio_up"};
    // This is the one cql_int among the conditions; armin and apmin beside it are cql_smallint.
    cql_int ardiff{this, "ardiff"};
    cql_smallint armin{this, "armin"};
    // The direction has its own state besides the one that tab_sr_st_table holds for the whole
    // rule, so both have to be looked at to know how a direction stands.
    cql_smallint state{this, "state"};
    cql_smallint apmin{this, "apmin"};
    explicit tab_sr_dir_table(const char *name = "TAB_SR_DI") : cql_table(name) {}
};

// Processing groups.
struct pg_table : cql_table {
    // What all kinds of processing group share is kept here. The settings of a single kind are in
    // tables of their own, each with a differently named number column: pgag_id, pgre_id,
    // pgrem_id, pgfo_id and pgvg_id. Creating or deleting a group can thus concern two tables.
    cql_smallint pg_id{this, "pg_id"};
    cql_char numan{this, "numan", 8};
    cql_char name{this, "name", 16};
    cql_smallint type{this, "type"};
    cql_smallint ksec1{this, "ksec1"};
    cql_smallint ksec2{this, "ksec2"};
    cql_smallint man_closure{this, "man_closure"};
    // The hidden column called name is the group's own name; the base gets the parameter.
    explicit pg_table(const char *name = "TAB_PG") : cql_table(name) {}
};

// Processing groups of agents: timers, displays and rights.
struct pg_ag_table : cql_table {
    // The number column is pgag_id and not pg_id, so a join with pg_table has to spell out both
    // names. The group's name and directory number are not repeated here.
    cql_smallint pgag_id{this, "pgag_id"};
    cql_smallint modcycle{this, "modcycle"};
    cql_smallint trotation{this, "trotation"};
    // The limit on ringing is split into this time and the address deb_sup_ring, which is text and
    // stands after twqsuperv.
    cql_smallint t_sup_ring{this, "t_sup_ring"};
    cql_smallint twqsuperv{this, "twqsuperv"};
    cql_char deb_sup_ring{this, "deb_sup_ring", 8};
    cql_smallint twrapup{this, "twrapup"};
    cql_smallint catconxaff{this, "catconxaff"};
    cql_smallint grcatptt{this, "grcatptt"};
    cql_smallint displ_ope{this, "displ_ope"};
    cql_smallint autoret{this, "autoret"};
    cql_smallint forcasque{this, "forcasque"};
    cql_smallint spearacc{this, "spearacc"};
    cql_smallint ann_renv{this, "ann_renv"};
    cql_smallint ret_in{this, "ret_in"};
    cql_smallint help_outcall{this, "help_outcall"};
    cql_smallint sho_list_sup{this, "sho_list_sup"};
    cql_smallint rot_with{this, "rot_with"};
    cql_smallint for_real_call{this, "for_real_call"};
    cql_smallint acd_out_call{this, "acd_out_call"};
    cql_smallint with_dcall{this, "with_dcall"};
    cql_smallint sup_wq{this, "sup_wq"};
    cql_smallint pau_af_wrup{this, "pau_af_wrup"};
    cql_smallint eternel_wrup{this, "eternel_wrup"};
    cql_smallint logofflast{this, "logofflast"};
    cql_smallint email_inter{this, "email_inter"};
    cql_smallint t_disp_wai{this, "t_disp_wai"};
    cql_smallint t_disp_call_tag{this, "t_disp_call_tag"};
    cql_char dir_call_pil{this, "dir_call_pil", 8};
    // A count is stored beside nine fixed places, so the number and the texts have to be changed
    // together. With nb_withd at 3, str_withd1 to str_withd3 are the places that the count covers.
    cql_smallint nb_withd{this, "nb_withd"};
    // The places are counted from 1 to 9, so a counter that starts at 0 has to be raised by one: 0
    // leads to str_withd1 and 8 to str_withd9.
    cql_char str_withd1{this, "str_withd1", 15};
    cql_char str_withd2{this, "str_withd2", 15};
    cql_char str_withd3{this, "str_withd3", 15};
    cql_char str_withd4{this, "str_withd4", 15};
    cql_char str_withd5{this, "str_withd5", 15};
    cql_char str_withd6{this, "str_withd6", 15};
    cql_char str_withd7{this, "str_withd7", 15};
    cql_char str_withd8{this, "str_withd8", 15};
    cql_char str_withd9{this, "str_withd9", 15};
    cql_smallint twrup_pause{this, "twrup_pause"};
    cql_smallint svi_close{this, "svi_close"};
    // This name has the declared length of the other names in call distribution, 16, and not the
    // 15 of the withdrawal texts above.
    cql_char svi_name{this, "svi_name", 16};
    cql_smallint cco{this, "cco"};
    // The column's name mixes capitals and small letters, unlike its neighbours, and the string
    // has to keep that spelling.
    cql_smallint AcdCallOnBusyAg{this, "AcdCallOnBusyAg"};
    explicit pg_ag_table(const char *name = "TAB_PGAG") : cql_table(name) {}
};

// Processing groups that reroute to another node.
struct pg_re_table : cql_table {
    // Both addresses are text like the directory numbers, so they can be compared with a numan
    // column without conversion.
    cql_smallint pgre_id{this, "pgre_id"};
    cql_char mcdu_rerou{this, "mcdu_rerou", 8};
    cql_char mcdu_voice{this, "mcdu_voice", 8};
    explicit pg_re_table(const char *name = "TAB_PGRE") : cql_table(name) {}
};

// Processing groups on a remote node.
struct pg_rt_table : cql_table {
    // The prefix is pgrem and not pgrt as the table's name might suggest. Voice and data have
    // separate addresses, so one can be changed without the other.
    cql_smallint pgrem_id{this, "pgrem_id"};
    cql_char mcdu_voice{this, "mcdu_voice", 8};
    cql_char mcdu_data{this, "mcdu_data", 8};
    cql_smallint rech_type{this, "rech_type"};
    explicit pg_rt_table(const char *name = "TAB_PGRT") : cql_table(name) {}
};

// Processing groups that forward to a number.
struct pg_fo_table : cql_table {
    // Forwarding needs nothing but the number to forward to, so no timer or guide is kept for this
    // kind.
    cql_smallint pgfo_id{this, "pgfo_id"};
    cql_char mcdu_for{this, "mcdu_for", 8};
    explicit pg_fo_table(const char *name = "TAB_PGFO") : cql_table(name) {}
};

// Processing groups that play a voice guide.
struct pg_vg_table : cql_table {
    // The guide is given by its number, with a timer and a diffnb beside it, the same three
    // settings that a pilot has for its own guides.
    cql_smallint pgvg_id{this, "pgvg_id"};
    cql_smallint gu_number{this, "gu_number"};
    cql_smallint gu_timer{this, "gu_timer"};
    cql_smallint gu_diffnb{this, "gu_diffnb"};
    explicit pg_vg_table(const char *name = "TAB_PGVG") : cql_table(name) {}
};

// Waiting-time descriptors: up to six times, each with what the waiting caller then hears or is sent to.
struct tab_wtd_table : cql_table {
    // One row holds the whole descriptor: its number and six steps of six columns, 37 in all. The
    // steps are counted from 1, so a step's place in the row is 1 + 6 * (n - 1) after the first
    // column: step 3 starts at column 13, counting wtd_id as 0.
    cql_smallint wtd_id{this, "wtd_id"};
    // The waiting time is cql_int while the other numbers of the step are cql_smallint, so a
    // variable for it must have the wider type.
    cql_int ewt1{this, "ewt1"};
    // A step has room for an address and for a guide at once. The address is text, so an unused
    // one differs in form from an unused guide number.
    cql_char add1{this, "add1", 8};
    cql_smallint gu1{this, "gu1"};
    cql_smallint timer1{this, "timer1"};
    cql_smallint diffnb1{this, "diffnb1"};
    cql_smallint cut1{this, "cut1"};
    // The second step repeats the first under the number 2. Nothing in the declaration puts the
    // times in order, so whoever writes a row has to see to it that they make sense together.
    cql_int ewt2{this, "ewt2"};
    cql_char add2{this, "add2", 8};
    cql_smallint gu2{this, "gu2"};
    cql_smallint timer2{this, "timer2"};
    cql_smallint diffnb2{this, "diffnb2"};
    cql_smallint cut2{this, "cut2"};
    cql_int ewt3{this, "ewt3"};
    cql_char add3{this, "add3", 8};
    cql_smallint gu3{this, "gu3"};
    cql_smallint timer3{this, "timer3"};
    cql_smallint diffnb3{this, "diffnb3"};
    cql_smallint cut3{this, "cut3"};
    cql_int ewt4{this, "ewt4"};
    cql_char add4{this, "add4", 8};
    cql_smallint gu4{this, "gu4"};
    cql_smallint timer4{this, "timer4"};
    cql_smallint diffnb4{this, "diffnb4"};
    cql_smallint cut4{this, "cut4"};
    cql_int ewt5{this, "ewt5"};
    cql_char add5{this, "add5", 8};
    cql_smallint gu5{this, "gu5"};
    cql_smallint timer5{this, "timer5"};
    cql_smallint diffnb5{this, "diffnb5"};
    cql_smallint cut5{this, "cut5"};
    // The sixth step is complete, unlike the sixth step in tab_pr_gui_table, so a loop over this
    // row can treat all steps alike.
    cql_int ewt6{this, "ewt6"};
    cql_char add6{this, "add6", 8};
    cql_smallint gu6{this, "gu6"};
    cql_smallint timer6{this, "timer6"};
    cql_smallint diffnb6{this, "diffnb6"};
    cql_smallint cut6{this, "cut6"};
    // A seventh time would need six more columns in the database and here, since the steps are not
    // rows of their own.
    explicit tab_wtd_table(const char *name = "TAB_WTD") : cql_table(name) {}
};

// Share of a trunk group that a pilot's calls may take.
struct trkg_lim_table : cql_table {
    // The pilot's number is called pil_id here but pi_id in pilot_table, so a join has to name
    // both.
    cql_smallint pil_id{this, "pil_id"};
    cql_smallint trk_grp_id{this, "trk_grp_id"};
    // The share is set for one pilot and one trunk group. The declaration does not tie the shares
    // of different pilots together: 60 and 70 for the same trunk group can both be stored.
    cql_smallint percent{this, "percent"};
    explicit trkg_lim_table(const char *name = "TRKG_LIM") : cql_table(name) {}
};

// Statistics pilots: numbers that lead to a pilot and are counted by themselves.
struct tab_pilot_stat : cql_table {
    // The column has the same name and type as the number in pilot_table, so a query that uses
    // both tables must say which one it means.
    cql_smallint pi_id{this, "pi_id"};
    cql_char numan{this, "numan", 8};
    cql_char name{this, "name", 16};
    // This address is text of length 8, so it refers to a directory number and cannot be compared
    // directly with pi_id.
    cql_char pil_ovfl{this, "pil_ovfl", 8};
    // The tag has its own length of 32, twice that of the name, so a buffer sized for names is too
    // short for it.
    cql_char call_tag{this, "call_tag", 32};
    cql_smallint call_prio{this, "call_prio"};
    cql_smallint call_profile{this, "call_profile"};
    cql_smallint centfrais{this, "centfrais"};
    cql_smallint cattax{this, "cattax"};
    // The default PILSTAT differs by one letter from PILSTATE, the table of guides, so the two are
    // easily mistaken for one another in SQL text.
    explicit tab_pilot_stat(const char *name = "PILSTAT") : cql_table(name) {}
};

// Statistics pilots: the guide played in each state.
struct tab_pilot_stat_et : cql_table {
    // States are rows here, while tab_pr_gui_table has a set of columns for each. A pilot with
    // guides for three states has three rows, and a further state needs no new column.
    cql_smallint pi_id{this, "pi_id"};
    cql_smallint state{this, "state"};
    // The guide and its tguide and dguide belong to one state, so they have to be read from the
    // same row.
    cql_smallint guide{this, "guide"};
    cql_smallint tguide{this, "tguide"};
    cql_smallint dguide{this, "dguide"};
    explicit tab_pilot_stat_et(const char *name = "PILSTATE") : cql_table(name) {}
};

// Emergency lists.
struct emer_table : cql_table {
    // The list's own data is held once here, and its pilots are in emerlist_table under the same
    // list_id.
    cql_smallint list_id{this, "list_id"};
    cql_char name{this, "name", 16};
    cql_smallint state{this, "state"};
    // This key is a cql_int besides the list_id, and in spite of its name it is declared without
    // the unique flag.
    cql_int UniqueKey{this, "UniqueKey"};
    explicit emer_table(const char *name = "EMER") : cql_table(name) {}
};

// Pilots of an emergency list.
struct emerlist_table : cql_table {
    // A row is nothing but a pair of numbers, so a list may have many pilots and a pilot may be in
    // several lists. The declaration makes no link to EMER, so deleting a list there leaves its
    // pairs here for the caller to deal with.
    cql_smallint list_id{this, "list_id"};
    cql_smallint pi_id{this, "pi_id"};
    explicit emerlist_table(const char *name = "EMERLIST") : cql_table(name) {}
};

// Distribution numbers served by several nodes together.
struct ccdnRoutage_table : cql_table {
    // The number has its own column name, ccdn_id, and is not the pi_id of a pilot, although many
    // settings below bear the same names as in pilot_table.
    cql_smallint ccdn_id{this, "ccdn_id"};
    cql_char name{this, "name", 16};
    cql_char numan{this, "numan", 8};
    cql_smallint node{this, "node"};
    cql_smallint catcon{this, "catcon"};
    cql_smallint catexpl{this, "catexpl"};
    cql_smallint catext{this, "catext"};
    cql_smallint centfrais{this, "centfrais"};
    cql_smallint cattax{this, "cattax"};
    cql_smallint transac_timer{this, "transac_timer"};
    cql_smallint pause_time{this, "pause_time"};
    cql_smallint hold_on_gn{this, "hold_on_gn"};
    cql_smallint twrapup{this, "twrapup"};
    // The timeout and the address of_addr that follows it form a pair, again a number and a text.
    cql_smallint of_timout{this, "of_timout"};
    cql_char of_addr{this, "of_addr", 8};
    cql_smallint entity_nb{this, "entity_nb"};
    cql_smallint transdigitnb{this, "transdigitnb"};
    // This second pair, ringovtimout with ringovadd, has the same form and is set apart from the
    // of_ one.
    cql_smallint ringovtimout{this, "ringovtimout"};
    cql_char ringovadd{this, "ringovadd", 8};
    cql_smallint language{this, "language"};
    cql_smallint inter_guide{this, "inter_guide"};
    cql_smallint local_call_auth{this, "local_call_auth"};
    // The key is a cql_int, like UniqueKey in emer_table, but spelled in small letters with an
    // underscore.
    cql_int unique_key{this, "unique_key"};
    cql_smallint public_rerout{this, "public_rerout"};
    cql_smallint transf_sup{this, "transf_sup"};
    cql_smallint type_appli{this, "type_appli"};
    cql_smallint wait_answer{this, "wait_answer"};
    cql_smallint taxfsda{this, "taxfsda"};
    cql_smallint reroute_request{this, "reroute_request"};
    // The table is called CCDN in the database, so the longer name of the struct does not turn up
    // in SQL text. The parameter name also hides the column of that name.
    explicit ccdnRoutage_table(const char *name = "CCDN") : cql_table(name) {}
};

// Last keys given to the objects of call distribution.
struct ccdcom_table : cql_table {
    // The counters are kept by appli_id, so two applications can each go on from their own last
    // key.
    cql_smallint appli_id{this, "appli_id"};
    // The value is the last one given and not the next one free: after 41, the next key is 42.
    // Setting it back would lead to keys that objects already have. It is a cql_int, as are the
    // key columns of EMER and CCDN.
    cql_int last_key_id{this, "last_key_id"};
    // This counter is separate from last_key_id, so taking a key from one must not move the other.
    cql_int last_cnx_id{this, "last_cnx_id"};
    explicit ccdcom_table(const char *name = "CCDCOM") : cql_table(name) {}
};
