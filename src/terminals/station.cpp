/*
 * Gives a station's data its starting values and resolves terminals and directory numbers to
 * station records. The defaults are written in steps: init_donpost clears `appel_urgent` and
 * Init_zdpost_tel reads it, so whatever marks a station as an emergency one has to do so between
 * the two. The lookups answer with null when there is no station, and callers must test for that.
 */
#include "terminals/station.h"

#include <algorithm>
#include <cstdlib>

#include "base/is_one_of.h"
#include "base/settings.h"
#include "terminals/ralpost.h"
#include "translator/number_classes.h"

void fill_def_station(zdpost_tel *zd) {
    // Converted at the first call only; a later change of the setting does not reach stations made
    // afterwards in the same run.
    static const std::int32_t code = conv_char_en_4digit(default_secret_code.value().c_str());
    zd->codsecre = code;
    zd->numass = zd->dect_associe = zd->num_secretaire = zd->rsi_ass = zd->mcdu_enr = {};
    zd->bipmcdu = 0;
    zd->typterm_set = zd->analogtyp = zd->cliptyp = zd->int_keyb = zd->EK_pres = zd->typ_of_QW492 = 0;
    zd->typ_of_keyb = 255;

    zd->n_standard = 1;
    zd->numadec = zd->catexploit = zd->catptt = zd->ctconx = zd->qoscat = zd->catcnxdata = 0;
    zd->cattax = 1;
    zd->catptt_renvext = 255;
    zd->caller_cat = 4;
    zd->cat_robinet = zd->droit_robinet = zd->implicit_prio = zd->explicit_prio = zd->t_teleservice = 0;
    zd->stap = 1;
    zd->PIN_control = 0;
    zd->PIN_group = 1;
    zd->prio_appel = 0;
    zd->centfrai = 255;
    zd->gfu.init_gfu();
    zd->langue = 1;
    zd->droit_ctq = true;
    zd->sip_tls = false;

    zd->hunt_group = zd->pickup_id = zd->conference_group = zd->announce_group = -1;
    zd->pickup_next = -1;
    zd->nufaisrech = no_trunk_group;

    zd->msg_class_nb = 7;
    zd->tituvolr = no_voice_mail;
    zd->VM_Box_Type = zd->VM_COS = 0;
    zd->text_msg_number = 8;

    zd->fonct_pos = zd->func_moc = 0;
    zd->plazas_moc = zd->typ_chbr = 1;

    zd->typ_acd = acd_none;
    zd->no_agent = zd->nulog_assag = zd->nulog_logag = -1;
    zd->ghost_z_feat = 0;
    zd->link_z_cp = -1;

    zd->role = 0;
    zd->role_partner = -1;
    zd->yrd_act_mode = zd->yrd_service_type = 0;
    zd->yrd_user_list = -1;
    zd->pt_profilinfo = nullptr;
}

void init_donpost(zdpost_tel *zd, const char *number) {
    // The forwarding destination starts as the station's own number; `renvoi` below keeps it from
    // being used as a forwarding.
    zd->numan = zd->numdest = conv_char_en_mcdu(number);
    zd->typdest = zd->renvoi = not_forwarded;
    zd->numeenr = {};
    zd->lg_numeenr = zd->nuaffco = zd->nuaffmemo = 0;
    zd->n_supmcdu = zd->n_supmevo = 0;
    zd->appel_urgent = zd->postmultil = zd->dondist = zd->posblo = zd->multiocc = zd->camp_on = false;

    zd->chbr_occ = zd->gesacomp = false;
    // 2 is neither secondary_room (0) nor main_room (1), so the room starts in no suite.
    zd->etat_chbr = zd->typ_suit = 2;
    zd->ngrhot = 255;
    std::fill(std::begin(zd->dath_arr), std::end(zd->dath_arr), 0);
    zd->acom_tot = 0;
    zd->encadenado = zd->suiv_suit = zd->chb_main_second = zd->hotstat_partner = -1;
    // Cleared here as well as in fill_def_station: a companion link has to be entered after this
    // call or it is lost.
    zd->link_z_cp = -1;
}

void initCstaRecording(zdpost_tel *zd) {
    zd->csta_recording = {no_recording, 255, 255, 0xFFFF, 0xFFFF, 0xFFFF, 0xFFFF};
}

void Init_zdpost_tel(zdpost_tel *zd) {
    constexpr message_counter empty{0, no_message, 0};
    zd->pt_ope_bits = nullptr;
    zd->renvoi_nuit = false;
    zd->night_relay = -1;
    zd->index_data = -1;
    // Groups 1 and 2, voice mail and fax, are not touched here and keep what they hold.
    for (int group = 3; group <= 5; ++group) zd->msg_counters[group] = empty;
    zd->msg_class_cur = 7;
    zd->idx_dsp_str = zd->idx_diff_suu = zd->idx_excuse = -1;
    zd->first_text_message = zd->first_unanswered_call = zd->suite_holder = -1;
    zd->display_state = 255;
    zd->renvoi_defaut = not_forwarded;
    initCstaRecording(zd);
    // Nothing here remembers that a station was counted, so a second call for the same emergency
    // station would raise the total again.
    if (zd->appel_urgent) ++nb_posurg;
}

poste_tel *as_station(terminaison *terminal) {
    // The cast below is not checked at run time. It holds only because the header bit and the
    // class are tested first, and null before either.
    const bool station = terminal != nullptr && (terminal->parts & has_station_data) != 0 &&
                         is_one_of(terminal->typterm, {analog_station, digital_station, attendant_position,
                                                       voice_mail_port, s0_station, external_station});
    return station ? static_cast<poste_tel *>(terminal) : nullptr;
}

poste_tel *find_station(const char *number, std::int16_t *nulog) {
    // `nulog` must point to a variable: it is filled by the first call and read by the second,
    // which runs only if the number was found.
    return mcdu_loc_station(number, nulog) ? find_station(*nulog) : nullptr;
}

bool is_pt_rall_ok(int nulog) {
    const poste_tel *station = find_station(nulog);
    return station != nullptr && station->zd.pt_rall != nullptr;
}
