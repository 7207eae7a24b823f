#include "attendant/voice_mail_servers.h"

#include "terminals/station.h"

int rend_mcdu_mevo_mao(int station) {
    const poste_tel *of = record_at(ptdopost, station);
    if (of == nullptr || !tab_mevo.contains(of->zd.tituvolr)) return -1;
    return tab_mevo[of->zd.tituvolr].number.empty() ? -1 : of->zd.tituvolr;
}
