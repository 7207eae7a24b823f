#include "schema/accesses.h"
#include "schema/routing.h"
#include "schema/schema_table.h"
#include "schema/trunk_categories.h"
#include "schema/trunks.h"

static constexpr schema_table tables[] = {
    // trunks.h
    {"TRK_GRP", allocate<trunkgrp_table>},
    {"TRK_GRP_OVW", allocate<trk_grp_ovw_table>},
    {"NPDSEL", allocate<npdsel_table>},
    {"TABJONC", allocate<tabjonc_table>},
    {"TABLINK", allocate<tablink_table>},
    {"VPNLINK", allocate<vpnlink_table>},
    {"VPNCANAL", allocate<vpncanal_table>},
    {"HYBRIDBUS", allocate<hybridbus_table>},
    // trunk_categories.h
    {"TABCATJR", allocate<tabcatjr_table>},
    {"TABCATR2", allocate<tabcatr2_table>},
    {"TABSIGR2", allocate<tabsigr2_table>},
    {"TABPROTO", allocate<tabproto_table>},
    {"PROTOCOLE", allocate<protocole_table>},
    {"SS7PRG", allocate<SS7_prg_table>},
    {"ADT", allocate<access_digit_table>},
    // routing.h
    {"ARSCAL", allocate<arscal_table>},
    {"ARSSCH", allocate<arssch_table>},
    {"ARSSCHDAY", allocate<arsschday_table>},
    {"ARSTT", allocate<arstt_table>},
    {"ARSTTS", allocate<arstts_table>},
    {"ARSRL", allocate<arsrl_table>},
    {"ARSRLS", allocate<arsrls_table>},
    {"ARSRLQ", allocate<arsrlq_table>},
    {"ARSSRL", allocate<arssrl_table>},
    {"ARSSRLS", allocate<arssrls_table>},
    {"RTABLE", allocate<rtable_table>},
    {"NETNODE", allocate<netnode_table>},
    // accesses.h
    {"ACCES", allocate<acces_table>},
    {"VIRTACC", allocate<virtacc_table>},
    {"TFIXACC", allocate<tfixacc_table>},
    {"INTACT", allocate<intact_table>},
    {"VIPACC", allocate<vipacc_table>},
    {"ADRFICT", allocate<adrfict_table>},
    {"SIGLBCK", allocate<siglbck_table>},
};

const std::span<const schema_table> network_tables = tables;
