#include "attendant/voice_mail_servers.h"

#include "base/is_one_of.h"
#include "check/general_data.h"
#include "terminals/station.h"
#include "translator/number_classes.h"

namespace {

const voice_mail_server *defined_server(int server) {
    return tab_mevo.contains(server) && !tab_mevo[server].number.empty() ? &tab_mevo[server] : nullptr;
}

}  // namespace

int index_mevo(const BTYRQ_abpqmcdu_TA1D &number) {
    for (int server = 0; !number.empty() && tab_mevo.contains(server); ++server)
        if (tab_mevo[server].number == number) return server;
    return -1;
}

int rend_mcdu_mevo_mao(int station) {
    const poste_tel *of = record_at(ptdopost, station);
    return of != nullptr && defined_server(of->zd.tituvolr) != nullptr ? of->zd.tituvolr : -1;
}

bool StationHasVoiceMail(int server) {
    const voice_mail_server *defined = defined_server(server);
    return defined != nullptr && is_one_of(defined->type, {0, 1, 5, 6});
}

bool IsSubscriberVoiceMailInRelease(int server) {
    const voice_mail_server *defined = defined_server(server);
    return defined != nullptr && is_one_of(defined->type, {0, 1, 2, 3, 5, 6, 7});
}

bool local_voice_mail(int server) {
    std::int16_t node;
    return defined_server(server) != nullptr &&
           mcdu_voice_mail_local_or_network(conv_mcdu_en_char(tab_mevo[server].number).c_str(), &node) &&
           node == site_noeud;
}
