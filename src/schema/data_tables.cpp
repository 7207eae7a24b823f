#include "schema/atm.h"
#include "schema/data.h"
#include "schema/schema_table.h"
#include "schema/x25.h"

static constexpr schema_table tables[] = {
    // data.h
    {"TABDATA", allocate<tabdata_table>},
    {"TABTMDATA", allocate<tabtmdata_table>},
    {"TABACC", allocate<tabacc_table>},
    {"TABSETUP", allocate<tabsetup_table>},
    {"FLOWCTRL", allocate<flowctrl_table>},
    {"TABINP", allocate<tabinp_table>},
    {"TABOUTP", allocate<taboutp_table>},
    {"TABLOGON", allocate<tablogon_table>},
    {"TABFMODEM", allocate<tabfmodem_table>},
    {"TABJMODEM", allocate<tabjmodem_table>},
    {"TABV120", allocate<tabv120_table>},
    {"TABDAPPLI", allocate<tabdatappli_table>},
    // x25.h
    {"TABGUNNER", allocate<tabx25gun_table>},
    {"TABDATAPT", allocate<tabx25dtp_table>},
    {"X25ADD", allocate<x25add_table>},
    {"TABX25PROF", allocate<tabx25prof_table>},
    {"TABL2PROF", allocate<x25l2prof_table>},
    {"X25CUG", allocate<x25cug_table>},
    {"X25GAT", allocate<x25gat_table>},
    {"X25PVC", allocate<x25pvc_table>},
    {"X25NET", allocate<x25net_table>},
    {"X25DID", allocate<x25did_table>},
    {"X25PADDR", allocate<x25paddr_table>},
    {"X25IADDR", allocate<x25iaddr_table>},
    {"X25CMD", allocate<x25cmd_table>},
    {"X25APP", allocate<x25app_table>},
    {"TABX25PRFX", allocate<tabx25prfx_table>},
    {"TABPKTHD", allocate<tabx25pkhd_table>},
    {"X31DESC", allocate<x31desc_table>},
    // atm.h
    {"ATMSYST", allocate<atm_system_table>},
    {"ATMPORT", allocate<atm_port_table>},
    {"ATMPORTE1", allocate<atm_portE1_table>},
    {"ATMACC", allocate<atmacc_table>},
    {"DFNACC", allocate<dfnacc_table>},
    {"ATMTRAF", allocate<traff_desc_table>},
    {"ATMPPCX", allocate<pt_to_pt_cnx_table>},
    {"ATMRCNX", allocate<multi_pt_cnx_root_table>},
    {"ATMLCNX", allocate<multi_pt_cnx_leaf_table>},
    {"ATMPADR", allocate<atm_pnni_adr_table>},
    {"ATMADDR", allocate<ATM_address_table>},
    {"ATMLECS", allocate<atm_lecs_table>},
    {"ATMELAN", allocate<atm_elan_table>},
    {"ATMEFILT", allocate<atm_efilt_table>},
};

const std::span<const schema_table> data_tables = tables;
