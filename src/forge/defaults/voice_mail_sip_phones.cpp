// Embedded voice mail, SIP, IP phones.
#include "forge/defaults/domains.h"
#include "forge/filler.h"
#include "forge/versions.h"
#include "iptel/sip/sip_tables.h"

namespace {

// Kept apart from the table list because create_sipgwsyst makes it and needs to know how that
// went. The two pieces of text are one literal, a single row of 30 values in the order of the
// columns, so a value added or dropped in the middle shifts those after it.
const table_defaults sip_gateway = {"sipgwsyst",
                                    "SIPGWSYST",
                                    {"0, -1, -1, 0, '', '', '', 0, '', 5060, 1, 1800, 86400, '', '', '', 1, "
                                     "0, 1800, 0, 1, 1, 0, 0, 97, 0, 0, 1, 900, 0"}};

// A new gateway knows no name server: what the host was told by an older one goes as well.
void create_sipgwsyst() {
    // The order of the tests matters: the host is left alone unless the table was made, and then
    // also unless it may be changed.
    if (make_tables({&sip_gateway, 1}) && may_change_host()) exec_resolve_adns_file("", "", "");
}

}  // namespace

// Rows are written in the notation of row templates. Thus 1..50 in EMB_COS stands for fifty rows,
// and COSINTAPP gets 32 times 14, or 448, its third value copied from the column int_appli_id. For
// AUDIOQEV2 the adjacent literals form one text with alternatives by country: the first that fits
// is taken, and the last, without countries, serves the rest. A comma between the literals would
// make separate texts of them.
const domain_defaults voice_mail_sip_phones_defaults = {
    .tables =
        {
            {"emb_aa", "EMB_AA"},
            {"emb_aa", "EMB_AAE"},
            {"emb_aa", "EMB_AAM"},
            {"emb_cos",
             "EMB_COS",
             {"1..50, 0, 0, 0, 0, 30, 180, 180, 20, 30, 15, 1, 60, 1, 1, 0, 0, 3, 3, 3"}},
            {"emb_sys", "EMB_SYS", {"1, 0, '', '', '', '', '', '', '', '', '', 40, 10, 10, 0, 0, 0, 0"}},
            {"emb_sys", "EMB_SYSL", {"1, 1..8, 0"}},
            {"emb_vpim", "EMB_VPIM"},

            {"sipdict", "SIPDICT"},
            {"sipauth", "SIPAUTH"},
            {"siproxy", "SIPROXY", {"0, 500, 4000, 0, 2, '', 5000, 1, 3, 25, 1800, 1, 30, 3"}},
            {"sipreg", "SIPREG", {"0, 1, 1800, 86400"}},
            {"sipextgw", "SIPEXTGW"},
            {"countcod", "COUNTCOD"},
            {"ip", "TABIP", {"1, '', 0, 31, 0"}, row_failure_as_creation},
            {"trustipad", "TRUSTIPAD"},
            {"quaripad", "QUARIPAD"},

            {"dxo", "DXOAPP", {"'', 3, 15, 15"}},
            {"dxo", "DXOLOG"},
            {"dxo", "DXOACT", {"0..3, 0, ''"}},
            {"ag_netw", "AG_NETW"},

            {"resappacc", "RESAPPACC"},
            {"cosappli", "COSAPPLI"},
            {"cosintapp", "COSINTAPP", {"0..31, 1..14, int_appli_id, ''"}},
            {"qev_param", "QEV_PARAM"},
            {"phonecos",
             "COSPHONE",
             {"PhoneCosId=0..31, RightHomePage=1, RingingCadencing=1, StateLedMsg=1, StatePCPort=2, "
              "bluetoothEnabled=1, NoDialPadRotation=1"}},
            {"audioqev1",
             "AUDIOQEV1",
             {"0, 1, -6", "0, 2, -3", "0, 3, 0", "0, 4, 3", "0, 5, 6", "0, 6, 9", "0, 7, 12", "0, 8, 15",
              "0, 9..12, -127", "1, 1, -20", "1, 2, -15", "1, 3, -10", "1, 4, -5", "1, 5, 0", "1, 6, 5",
              "1, 7, 10", "1, 8, 15", "1, 9, 20", "1, 10, 25"},
             row_failure_as_creation},
            {"audioqev1",
             "AUDIOQEV2",
             {"GE: 0, 5, 0, 0, -127, 0, -127, 0 |"
              "BE FR HU PL CZ SL NO AS SP CH LV BR MX CN HK NZ ZA US: 0, 0, 0, 0, 0, 0, 0, 0 |"
              "0, 0, 0, 0, -127, 0, -127, 0"},
             needs_previous | row_failure_as_creation},
        },
    .specials = {{"sipgwsyst", create_sipgwsyst}},
};
