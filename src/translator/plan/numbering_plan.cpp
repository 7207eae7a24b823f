// A row of TABTRAD is turned into what its number designates, entered into the translators, and kept in the
// table of its kind. Then the suffixes.
#include "translator/plan/numbering_plan.h"

#include "base/byte.h"
#include "base/incidents.h"
#include "base/text.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "schema/numbering.h"
#include "translator/number_classes.h"
#include "translator/plan/tabtrad.h"
#include "translator/translators.h"

namespace {

// Reporting does not stop the loading; the callers go on with the next row.
void report(const std::string &problem) { sgnalinc_trad(incident_translator_problem, problem.c_str()); }

// Runs before the rows are read, so that a number which has left the plan does not survive a new
// loading. tab_suffix is left to initradsuf, which empties it itself.
void empty_tables() {
    tab_ext_prefx = {};
    tab_gene_prefx = {};
    tab_local_prefx = {};
    tab_poste_prefx = {};
    tab_mtba_prefx = {};
    ta_prifa = {};
    ta_abvarea = {};
    tab_services = {};
    tab_att_pref = {};
    tab_att_grp_pref = {};
    tab_zenabolt_svc = {};
    opgemcdu = {};
    Local_VPN_Table = {};
    for (auto &number : Direct_Number) number = {};
}

// One number of the plan, already in the main translator. A row that names an entry which its table does not
// have is a faulty one, and traps.
struct planned_number {
    std::string text;
    // Stays empty until the text is accepted by Tsl and belongs to the common plan; the keep
    // methods rely on it.
    BTYRQ_abpqmcdu_TA1D number;
    c_Tsl_Global_Status designates;

    // The same number, asked for by a data terminal.
    void enter_for_data(std::uint16_t subtype, const char *name) const {
        // Only type and subtype differ from the first entry, so info still leads to the same
        // thing.
        c_Tsl_Global_Status data = designates;
        data.type = tsl_data;
        data.subtype = subtype;
        const int state = Tsl->Create_Number(text.c_str(), data).state;
        if (state != tsl_created) report(formatted("%s %s=%d st=%d", text.c_str(), name, data.info, state));
    }

    // An area is kept in its table even when its entry for data terminals was refused and
    // reported.
    void keep_local() const {
        if (designates.subtype == local_abbreviated_number) enter_for_data(data_abbreviated_number, "Abv");
        if (designates.subtype == local_abbreviated_area) {
            enter_for_data(data_abbreviated_area, "Area");
            ta_abvarea[designates.info] = number;
        }
    }

    // The subtype chooses the table and info the entry. Of two rows with the same pair the later
    // one stays; other subtypes are found by translating alone.
    void keep_prefix() const {
        switch (designates.subtype) {
            case ext_prefx_group:
                tab_ext_prefx[designates.info] = number;
                break;
            case gene_prefx_group:
                tab_gene_prefx[designates.info] = number;
                break;
            case local_prefx_group:
                tab_local_prefx[designates.info] = number;
                break;
            case poste_prefx_group:
                tab_poste_prefx[designates.info] = number;
                break;
            case mtba_prefx_group:
                tab_mtba_prefx[designates.info] = number;
                break;
        }
    }

    void keep_network() const {
        const int network = designates.subtype;
        if (network < currMaxNetwork && designates.ext4) {
            // Unlike the other tables, the first direct number of a network stays. A second one is
            // reported, but still translates.
            if (Direct_Number[network].empty())
                Direct_Number[network] = number;
            else
                report(text);
        }
        // Only the prefix of this very node goes on to Tsl_Rout. A negative site_noeud lets
        // nothing through, not even a row whose info equals it.
        if (network != site_reseau || designates.info != site_noeud || site_noeud < 0) return;
        const int state = Tsl_Rout->Create_Number(text.c_str(), designates).state;
        if (state != tsl_created) report(formatted("%s Tsl_Rout st=%d", text.c_str(), state));
    }

    void keep_service() const {
        // Equivalents are entered the other way round as well: if 3100 stands for 4200,
        // Tsl_Inv_LSD leads from 4200 back to 3100. They return before tab_services and are not
        // kept there.
        if (designates.subtype == service_equivalent) {
            c_Tsl_Global_Status inverse = designates;
            inverse.target = c_Tsl_Number(text.c_str());
            Tsl_Inv_LSD->Create_Number(designates.target, inverse);
            return;
        }
        // One number for each kind: a later row of the same kind replaces the earlier one.
        // Attendants and their groups are also kept by info, so several of them remain reachable.
        tab_services[designates.subtype] = number;
        if (designates.subtype == service_logical_attendant) tab_att_pref[designates.info] = number;
        if (designates.subtype == service_logical_attendant_group) tab_att_grp_pref[designates.info] = number;
        // Further voice mails are found by translating alone.
        if (designates.subtype == service_linked_voice_mail && tab_zenabolt_svc.contains(designates.info))
            tab_zenabolt_svc[designates.info] = number;
    }

    void keep_route() const {
        // Subtypes from 7 up to, but not including, route_open_prefix are translated and not kept
        // in ta_prifa.
        if (designates.subtype < 7 || designates.subtype >= route_open_prefix)
            ta_prifa[designates.info] = number;
    }
};

// Holds the counts that run across the rows, so one object serves exactly one loading.
class plan_loader {
  public:
    // Conversion, entry into Tsl and keeping follow in this order, and a failure ends the row. The
    // tables filled here thus hold no number that Tsl has refused.
    void load(const translator_table &row) {
        planned_number planned{sup_blank(row.number), {}, {}};
        // Points into planned.text, which must not change while the row is handled.
        const char *text = planned.text.c_str();
        if (!c_Tsl_Cql_Status(row).CVT_CQLVar_To_Status(planned.designates))
            return report(formatted("%s Type=%d SubT=%d", text, int{row.type}, int{row.subtype}));
        // Such a row is deleted from TABTRAD and never reaches the translator.
        if (planned.text == "APPL") return forget_applications();

        const int state = Tsl->Create_Number(text, planned.designates).state;
        if (state != tsl_created) return report(formatted("%s st=%d", text, state));
        // Numbers of other plans translate, but the tables have no place for the plan and keep the
        // common one alone.
        if (planned.designates.apl != common_plan) return;

        planned.number = conv_char_en_mcdu(text);
        switch (planned.designates.type) {
            case tsl_local:
                return planned.keep_local();
            case tsl_prefix:
                return planned.keep_prefix();
            case tsl_network_prefix:
            case tsl_open_network_prefix:
                // The type in the row decides here, not the converted one.
                if (row.type == tsl_network_prefix) planned.keep_network();
                return;
            case tsl_service:
                return planned.keep_service();
            case tsl_route:
                return planned.keep_route();
            case tsl_vpn:
                return keep_vpn(planned);
        }
    }

    int distant_vpns() const { return distant_vpns_; }

  private:
    // A leftover of former versions.
    static void forget_applications() {
        const int code = Delete_From_TABTRAD("number='APPL'", true);
        // One deletion takes all such rows, so finding none left is no error.
        if (code != sql_done && code != sql_no_row) report(formatted("APPL error del st=%d", code));
    }

    void keep_vpn(const planned_number &planned) {
        if (planned.designates.subtype == vpn_begins_elsewhere) ++distant_vpns_;
        // Stops at 64 filled entries, 0 to 63, which leaves entry 64 empty as an end. Further
        // prefixes still translate.
        if (planned.designates.subtype != vpn_begins_here || local_vpns_ == Local_VPN_Table.highest()) return;
        Local_VPN_Table[local_vpns_++] = {planned.number, byte(planned.designates.info)};
    }

    // The next entry to fill, and so also the number filled.
    int local_vpns_ = 0;
    // Only counted while loading; the table of gateways is sized from it afterwards.
    int distant_vpns_ = 0;
};

void initDistantVPN(int count) {
    if (count > 0 && !tab_gwip_vpn.allocate(0, count)) sgnalinc_newtel("TABTRAD", "pointer", "pt_gwip_vpn");
}

}  // namespace

// The tables are emptied first and the rows read next. The general number and the gateways come
// last, since both depend on what the rows left behind.
void initradc() {
    empty_tables();
    std::int32_t dpnss_prefixes = 0;
    sql2("SELECT COUNT(*) INTO FROM TABTRAD WHERE info = 21 AND subtype = 2 AND type = 1", {dpnss_prefixes});
    // A missing prefix is reported and the loading continues.
    if (dpnss_prefixes == 0) sgnalinc_trad(incident_no_dpnss_prefix, "No DPNSS prefix added.");

    translator_table row;
    plan_loader plan;
    load_rows(
        row, "TABTRAD", [&] { plan.load(row); }, [&] { sgnalinc_longjmp("TABTRAD", "Number", row.number); });
    // A copy, empty when no row gave a general call service.
    opgemcdu = tab_services[service_general_call];
    initDistantVPN(plan.distant_vpns());
}

// The row gives only the number and the subtype; plan and type are the same for all suffixes.
void initradsuf() {
    tab_suffix = {};
    tabsuff_table row;
    load_rows(
        row, "TABSUFF",
        [&] {
            c_Tsl_Global_Status suffix;
            suffix.apl = common_plan;
            suffix.type = tsl_suffix;
            suffix.subtype = row.subtype;
            const std::string number = sup_blank(row.number);
            const int state = Tsl_Suf->Create_Number(number.c_str(), suffix).state;
            // Leaves only the handling of this row. A refused suffix does not enter tab_suffix.
            if (state != tsl_created) return sgnalinc(2, incident_translator_inconsistent, 0, state, -1);
            // Checked before indexing: a subtype outside 0 to 16 is reported, and its number stays
            // in Tsl_Suf without an entry in the table.
            if (!tab_suffix.contains(row.subtype)) return report_inconsistent("TABSUFF", row.subtype);
            tab_suffix[row.subtype] = conv_char_en_mcdu(number.c_str());
        },
        [&] { sgnalinc_longjmp("TABSUFF", "Cql_Subtype", row.subtype); });
}
