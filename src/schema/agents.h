// Agents, their skills, and the calls that ask for them.
#pragma once

#include "sql/cql_table.h"

// Agents of call distribution: groups, state and rights.
struct tab_ag_table : cql_table {
    cql_smallint nulog{this, "nulog"};
    cql_smallint pg_choice{this, "pg_choice"};
    cql_smallint state{this, "state"};
    cql_smallint compcs{this, "compcs"};
    cql_char mcdu_pbx_aff{this, "mcdu_pbx_aff", 8};
    cql_char private_mcdu{this, "private_mcdu", 8};
    cql_smallint with_type{this, "with_type"};
    cql_smallint act_gpres{this, "act_gpres"};
    cql_smallint mes_gpres{this, "mes_gpres"};
    cql_smallint vgf_gpres{this, "vgf_gpres"};
    cql_smallint act_forw{this, "act_forw"};
    cql_char new_pg{this, "new_pg", 8};
    cql_smallint out_pg{this, "out_pg"};
    cql_smallint newcanwith{this, "newcanwith"};
    cql_smallint modskill{this, "modskill"};
    cql_smallint OutCallOnACDKey{this, "OutCallOnACDKey"};
    explicit tab_ag_table(const char *name = "TAB_AGENT") : cql_table(name) {}
};

// Languages of agents. Created and left empty.
struct langope_table : cql_table {
    cql_smallint id{this, "id", unique};
    explicit langope_table(const char *name = "LANGOPE") : cql_table(name) {}
};

// Agents of other nodes. Created and left empty.
struct ag_netw_table : cql_table {
    cql_smallint id{this, "id", unique};
    explicit ag_netw_table(const char *name = "AG_NETW") : cql_table(name) {}
};

// Domains of skills.
struct skilldom_table : cql_table {
    cql_smallint skilldo_nb{this, "skilldo_nb"};
    cql_char name{this, "name", 16};
    cql_smallint hierarchy{this, "hierarchy"};
    cql_smallint display{this, "display"};
    cql_int uniquekey{this, "uniquekey"};
    explicit skilldom_table(const char *name = "SKILLDOM") : cql_table(name) {}
};

// Skills.
struct skill_table : cql_table {
    cql_smallint skill_nb{this, "skill_nb"};
    cql_smallint skilldo_nb{this, "skilldo_nb"};
    cql_char name{this, "name", 16};
    cql_char abvname{this, "abvname", 4};
    cql_int uniquekey{this, "uniquekey"};
    explicit skill_table(const char *name = "SKILL") : cql_table(name) {}
};

// Skills of an agent, with their levels.
struct skillope_table : cql_table {
    cql_smallint skill_nb{this, "skill_nb"};
    cql_smallint agent_nb{this, "agent_nb"};
    cql_smallint skill_level{this, "skill_level"};
    cql_smallint skill_activate{this, "skill_activate"};
    explicit skillope_table(const char *name = "SKILLOPE") : cql_table(name) {}
};

// Call profiles.
struct callprof_tab : cql_table {
    cql_smallint callprof_id{this, "callprof_id"};
    cql_char name{this, "name", 16};
    cql_int uniquekey{this, "uniquekey"};
    explicit callprof_tab(const char *name = "CALLPROF") : cql_table(name) {}
};

// Skills that a call profile asks for.
struct callprofs_tab : cql_table {
    cql_smallint callprof_id{this, "callprof_id"};
    cql_smallint skill_nb{this, "skill_nb"};
    cql_smallint expert{this, "expert"};
    cql_smallint mandatory{this, "mandatory"};
    cql_smallint position{this, "position"};
    explicit callprofs_tab(const char *name = "CALLPROFS") : cql_table(name) {}
};

// Customers of skill routing. Created and left empty.
struct cust_acr_tab : cql_table {
    cql_smallint id{this, "id", unique};
    explicit cust_acr_tab(const char *name = "CUST_ACR") : cql_table(name) {}
};

// White and black lists. Created and left empty.
struct wblist_tab : cql_table {
    cql_smallint id{this, "id", unique};
    explicit wblist_tab(const char *name = "WBLIST") : cql_table(name) {}
};

// Agents of the white and black lists. Created and left empty.
struct wblistag_tab : cql_table {
    cql_smallint id{this, "id", unique};
    explicit wblistag_tab(const char *name = "WBLISTAG") : cql_table(name) {}
};

// Call filters.
struct clfilt_tab : cql_table {
    cql_smallint clfilt_id{this, "clfilt_id"};
    cql_char name{this, "name", 20};
    cql_smallint type{this, "type"};
    cql_smallint wl_bl_nb{this, "wl_bl_nb"};
    cql_int uniquekey{this, "uniquekey"};
    explicit clfilt_tab(const char *name = "CLFILT") : cql_table(name) {}
};

// Skills of a call filter. Created and left empty.
struct clfiltsk_tab : cql_table {
    cql_smallint id{this, "id", unique};
    explicit clfiltsk_tab(const char *name = "CLFILTSK") : cql_table(name) {}
};

// Called-number filters.
struct tab_cledfil : cql_table {
    cql_smallint nulog{this, "nulog"};
    cql_char numan{this, "numan", 8};
    cql_smallint entity_nb{this, "entity_nb"};
    cql_smallint public_rerout{this, "public_rerout"};
    explicit tab_cledfil(const char *name = "CLEDFIL") : cql_table(name) {}
};

// Called-number filters: where each state sends the call.
struct tab_cledfilte : cql_table {
    cql_smallint nulog{this, "nulog"};
    cql_smallint tele_serv{this, "tele_serv"};
    cql_smallint state{this, "state"};
    cql_smallint index_filt{this, "index_filt"};
    cql_char overflow_no{this, "overflow_no", 8};
    explicit tab_cledfilte(const char *name = "CLEDFILTE") : cql_table(name) {}
};

// Caller-number filters.
struct tab_clerfil : cql_table {
    cql_smallint numab_id{this, "numab_id"};
    cql_smallint index_filt{this, "index_filt"};
    cql_char routing_no{this, "routing_no", 8};
    explicit tab_clerfil(const char *name = "CLERFIL") : cql_table(name) {}
};
