#include <algorithm>

#include "attendant/voice_mail_servers.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "check/general_data.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "check/system_options.h"
#include "features/voice_mail.h"
#include "hardware/board_types.h"
#include "schema/voice_mail.h"
#include "translator/number_classes.h"
#include "translator/translators.h"

namespace {

voice_mail_server server_of(const tabmevo_table &row) {
    voice_mail_server server;
    server.number = conv_char_en_mcdu(row.vm_Directory_Number);
    server.type = byte(row.vm_Type);
    server.network_number = row.vm_Number;
    const std::string name = sup_blank(row.vm_Name);
    server.name = name.empty() ? std::string(16, ' ') : name;
    server.catcnx = byte(row.vm_catcnx);
    server.def_vm_box_type = row.def_vm_box_type;
    server.def_vm_COS = row.def_vm_COS;
    server.record_number = conv_char_en_mcdu(row.vm__Number);
    server.cataccess = byte(row.vm_cataccess);
    server.Subs_On_Reg = row.Subs_On_Reg > 0;
    server.ContactWithIpAd = row.ContactWithIpAd > 0;
    server.entity = row.vm_entity;
    server.centfrai = row.vm_centfrai;
    server.cattax = byte(row.vm_cattax);
    server.ext_gw = row.vm_ext_gw;
    server.address.Init(systemOption[option_ipv6]);
    server.address.assign_str(sup_blank(row.vm_ipaddress).c_str());
    server.EZW_Type = byte(row.EZW_Type);
    server.Depost_Numan = conv_char_en_isdnmcdu(row.Depost_Numan);
    server.Retrive_Numan = conv_char_en_isdnmcdu(row.Retrive_Numan);
    return server;
}

// Finds from its number on which node a server is.
void locate(voice_mail_server &server) {
    const auto place = [&](int network, int node, bool within_reach) {
        server.location = static_cast<std::int16_t>(network * 256 + node);
        server.state = within_reach ? 0 : voice_mail_out_of_reach;
    };
    server.state = voice_mail_out_of_reach;
    const c_Tsl_Tsl_Status status = Tsl->Tsl_CH_Number(conv_mcdu_en_char(server.number).c_str(), 1, 0);
    if (!number_Com_Apl(status) || status.digits != server.number.length()) return;

    if (status.type == tsl_local && status.subtype == local_hunt_group) {
        place(site_reseau, site_noeud, false);
    } else if (status.type == tsl_service &&
               is_one_of(status.subtype, {service_voice_mail, service_voice_mail_station})) {
        server.local = is_one_of(server.type, {voice_mail_built_in, voice_mail_w124iv});
        place(site_reseau, site_noeud,
              server.local || is_one_of(server.type, {voice_mail_octel, voice_mail_embedded}));
    } else if (number_Network(status)) {
        place(status.subtype, status.info, status.subtype == site_reseau);
    }
}

}  // namespace

void initabmevo() {
    std::ranges::fill(tab_mevo, voice_mail_server());
    nb_abmevo = 0;
    tabmevo_table row;
    load_rows(
        row, "TABMEVO",
        [&] {
            if (row.vm_id > tab_mevo.highest()) return report_inconsistent("TABMEVO", nb_abmevo);
            if (isSystemNT() && !isMevoCompatibleNT(row.vm_Type))
                return sgnalinc_WinNT_error("TABMEVO", "", "This Mevo is not allowed on NT",
                                            {{"node", site_reseau}, {"mevo", row.vm_Type}});
            tab_mevo[row.vm_id] = server_of(row);
            locate(tab_mevo[row.vm_id]);
            ++nb_abmevo;
        },
        [&] {
            sgnalinc_longjmp("TABMEVO", "vm_id", row.vm_id,
                             {{"vm_Type", row.vm_Type}, {"vm_Number", row.vm_Number}});
        });
}
