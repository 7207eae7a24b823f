#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "features/voice_mail.h"
#include "schema/voice_mail.h"
#include "translator/number_classes.h"

namespace {

void ini_vmtmpld() {
    constexpr number_class mcdu_template{{tsl_service, {service_linked_template}}};
    zenabolt_tmpl = {};
    vmtmpld_table row;
    load_rows(row, "VMTMPLD", [&] {
        voice_mail_template *&box = zenabolt_tmpl[row.id];
        box = newtel<voice_mail_template>();
        if (box == nullptr) return report_no_memory("VMTMPLD", row.id);
        *box = {conv_char_en_mcdu(row.vm_box),
                conv_char_en_mcdu(row.vm_mcdu),
                conv_char_en_mcdu(row.vmb_passwd),
                row.tmpl_ref_subnetwork,
                row.tmpl_ref_node,
                {}};
        if (std::int16_t designated; mcdu_template(row.vm_box, &designated) && designated == row.id) return;
        sgnalinc(2, incident_translator_inconsistent, 0, table_number("VMTMPLD"), 0);
        sgnalinc_trad(incident_translator_problem, row.vm_box);
    });
}

void ini_vmtmplo() {
    vmtmplo_table row;
    load_rows(row, "VMTMPLO", [&] {
        voice_mail_template *box = record_at(zenabolt_tmpl, row.id);
        if (box == nullptr) return;
        if (!box->options.contains(row.opt_idx)) return report_inconsistent("VMTMPLO", row.id);
        box->options[row.opt_idx] = {byte(row.opt_typ), ToNumunpack(row.opt_num)};
    });
}

}  // namespace

void ini_vmtmpl() {
    ini_vmtmpld();
    ini_vmtmplo();
}
