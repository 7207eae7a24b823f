#include "schema/encryption.h"
#include "schema/ip.h"
#include "schema/ip_phones.h"
#include "schema/schema_table.h"
#include "schema/sip.h"

static constexpr schema_table tables[] = {
    // ip.h
    {"IPDOMAIN", allocate<ipdomain_table>},
    {"IPDOMADDR", allocate<ipdomainaddr_table>},
    {"QUALIP", allocate<qualip_table>},
    {"QOSCAT", allocate<qoscat_table>},
    {"ETHERPAR", allocate<etherpar_table>},
    {"TABIP", allocate<ip_table>},
    {"IPLUMEN", allocate<iplumen_table>},
    {"SCSADDR", allocate<scsaddr_table>},
    {"SCSGEN", allocate<scsgen_table>},
    {"CACSERVE", allocate<cacserver_table>},
    {"EXTMGT", allocate<extern_management_table>},
    {"RIPLOG", allocate<riplog_table>},
    {"GATEKEEPER", allocate<gatekeeper_table>},
    {"LST164GK", allocate<lst164gk_table>},
    {"NUE164GK", allocate<nue164gk_table>},
    {"LDAPDIR", allocate<ldapdir_table>},
    // ip_phones.h
    {"QEV_PARAM", allocate<qev_param_table>},
    {"COSPHONE", allocate<qev_phonecos_table>},
    {"GRINDU_PARAM", allocate<grindu_param_table>},
    {"GRINDUCOS", allocate<grindu_phonecos_table>},
    {"RESAPPACC", allocate<resappacc_table>},
    {"COSAPPLI", allocate<cosappli_table>},
    {"COSINTAPP", allocate<cosintapp_table>},
    {"AUDIOQEV1", allocate<audioqev1>},
    {"AUDIOQEV2", allocate<audioqev2>},
    {"LANGCOMP", allocate<langcomp_table>},
    // sip.h
    {"SIPGWSYST", allocate<sipgwsyst_table>},
    {"SIPEXTGW", allocate<sipextgw_table>},
    {"SIPROXY", allocate<siproxy_table>},
    {"SIPREG", allocate<sipreg_table>},
    {"SIPDICT", allocate<sipdict_table>},
    {"SIPAUTH", allocate<sipauth_table>},
    {"SIP_SURVI", allocate<domain_qevsip_table>},
    {"TRUSTIPAD", allocate<trustipad_table>},
    {"QUARIPAD", allocate<quaripad_table>},
    {"COUNTCOD", allocate<country_code_table>},
    {"ERSIPCH", allocate<ersipch_table>},
    {"ERCHSIP", allocate<erchsip_table>},
    // encryption.h
    {"CRYPGEN", allocate<crypgen_table>},
    {"CRYPBOX", allocate<crypbox_table>},
    {"CRYPADDR", allocate<crypaddr_table>},
    {"CRYPAPPL", allocate<crypappli_table>},
    {"CRYPPROT", allocate<crypprot_table>},
};

const std::span<const schema_table> ip_tables = tables;
