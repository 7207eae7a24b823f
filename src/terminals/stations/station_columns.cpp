/*
 * Carries the columns of one station row over into the station's data, changing each to the form
 * that its field needs. Flags are reduced to a bit, small numbers to a byte, and numbers and codes
 * go through converters, while other columns are copied unchanged. Some fields are worked out from
 * one or two columns, such as the message states and the departure time. The row is only read, and
 * nothing is reported from here, so a caller learns nothing about odd values.
 */
#include "terminals/stations/station_columns.h"

#include <ctime>

#include "base/byte.h"
#include "base/is_one_of.h"

namespace {

// Whether a code is required inside; the test for outside, droit_cs > 1, is separate. So 0
// requires none, 1 and -1 only this one, 2 only the one outside, and 3 both.
bool requires_secret_code(int droit_cs) { return is_one_of(droit_cs, {1, 3, -1}); }

// New messages take precedence over old ones because their test comes last: counts of 2 and 5 give
// new_messages_wait, 0 and 5 give old_messages_remain, 0 and 0 give no_message. The state is
// chosen from the full counts, before they are narrowed to bytes.
message_counter counter(int new_messages, int old_messages) {
    message_state state = no_message;
    if (old_messages != 0) state = old_messages_remain;
    if (new_messages != 0) state = new_messages_wait;
    return {byte(new_messages), state, byte(old_messages)};
}

// The two dates are kept in different forms: the arrival as six separate bytes, the departure as a
// single time value.
void take_hotel_dates(zdpost_tel &zd, const poste_table &row) {
    const sql_date arrival = row.dath_arr, departure = row.dath_dep;
    // The year is counted from 1900 so that it fits a byte: 2024 is stored as 124. The month stays
    // as in the row, 1 for January.
    const int fields[] = {arrival.year - 1900, arrival.month,  arrival.day,
                          arrival.hour,        arrival.minute, arrival.second};
    for (int i = 0; i < 6; ++i) zd.dath_arr[i] = byte(fields[i]);

    zd.dath_dep = 0;
    // The zero set just before remains as the mark of an empty departure; the arrival has been
    // stored by then in either case.
    if (departure == sql_date{}) return;  // no guest
    std::tm local{};
    local.tm_year = departure.year - 1900;
    // std::tm counts months from 0, so March, 3 in the row, becomes 2 here, unlike in the arrival
    // bytes.
    local.tm_mon = departure.month - 1;
    local.tm_mday = departure.day;
    local.tm_hour = departure.hour;
    local.tm_min = departure.minute;
    local.tm_sec = departure.second;
    // A negative value lets mktime find out whether summer time applies on that day. With 0 it
    // would take the hour as standard time, and a departure in summer would usually come out an
    // hour off.
    local.tm_isdst = -1;
    // mktime reads the fields as local time, so the result depends on the time zone of the
    // process.
    zd.dath_dep = static_cast<std::int32_t>(std::mktime(&local));
}

}  // namespace

// The assignments are grouped by the kind of conversion, and none reads a field that another has
// set, so a new column can simply join the group that suits its field.
void take_station_columns(zdpost_tel &zd, const poste_table &row) {
    zd.resintemp = low_bit(row.resintemp);
    zd.postmultil = low_bit(row.postmultil);
    zd.d_prliaut = low_bit(row.d_prliaut);
    zd.a_prliaut = low_bit(row.a_prliaut);
    zd.d_prliaut_MLA = low_bit(row.d_prliaut_MLA);
    zd.dr_tax = low_bit(row.dr_tax);
    zd.p_superv_dec = low_bit(row.p_superv_dec);
    zd.chbr_occ = low_bit(row.chbr_occ);
    zd.videophone = low_bit(row.videophone);
    zd.cmf_Y390 = low_bit(row.cmf_Y390);
    zd.gesacomp = low_bit(row.gesacomp);
    zd.postclass = low_bit(row.postclass);
    zd.assqdw = low_bit(row.assqdw);
    zd.dondist = low_bit(row.dondist);
    zd.posblo = low_bit(row.posblo);
    zd.env_codsec = low_bit(row.env_codsec);
    zd.appel_urgent = low_bit(row.appel_urgent);
    zd.multiocc = low_bit(row.multiocc);
    zd.vip = low_bit(row.vip);
    zd.aff_ident_ext = low_bit(row.aff_ident_ext);
    zd.code_sec_mes = low_bit(row.code_sec_mes);
    zd.conforme_ident = low_bit(row.conforme_ident);
    zd.teleacteur = low_bit(row.teleacteur);
    zd.mask_number = low_bit(row.mask_number);
    zd.with_uta = low_bit(row.with_uta);
    zd.transp_vsi = low_bit(row.transp_vsi);
    zd.potentiometer = low_bit(row.potentiometer);
    zd.emul_paging = low_bit(row.emul_paging);
    zd.ghost_z = low_bit(row.ghost_z);
    zd.routing_flag = low_bit(row.routing_flag);
    zd.z_ivr = low_bit(row.z_ivr);
    zd.TAPI_prem_serv = low_bit(row.TAPI_prem_serv);
    zd.vad_use = low_bit(row.vad_use);
    zd.sip_tls = low_bit(row.sip_tls);
    zd.Pri_Line_Prio = low_bit(row.Pri_Line_Prio);
    zd.Sec_Line_Prio = low_bit(row.Sec_Line_Prio);
    zd.Prio_Present = low_bit(row.Prio_Present);
    zd.droit_ctq = low_bit(row.droit_ctq);
    zd.camp_on = low_bit(row.camp_on);

    zd.numadec = byte(row.numadec);
    zd.catexploit = byte(row.catexploit);
    zd.catptt = byte(row.catptt);
    zd.cattax = byte(row.cattax);
    zd.ctconx = byte(row.ctconx);
    zd.catptt_renvext = byte(row.catptt_renvext);
    zd.catcnxdata = byte(row.catcnxdata);
    zd.caller_cat = byte(row.caller_cat);
    zd.cat_robinet = byte(row.cat_robinet);
    zd.droit_robinet = byte(row.droit_robinet);
    zd.t_teleservice = byte(row.t_teleservice);
    zd.stap = byte(row.stap);
    zd.PIN_control = byte(row.PIN_control);
    zd.analogtyp = byte(row.analogtyp);
    zd.cliptyp = byte(row.cliptyp);
    zd.cpc_timer = byte(row.cpc_timer);
    zd.int_keyb = byte(row.int_keyb);
    zd.EK_pres = byte(row.EK_pres);
    zd.typ_of_keyb = byte(row.typ_of_keyb);
    zd.typ_of_QW492 = byte(row.typ_of_QW492);
    zd.typ_acd = byte(row.typ_acd);
    zd.ghost_z_feat = byte(row.ghost_z_feat);
    zd.role = byte(row.role);
    zd.prof_key_func = byte(row.prof_key_func);
    zd.msg_class_nb = byte(row.msg_class_nb);
    zd.nufaisrech = byte(row.nufaisrech);
    zd.typdest = byte(row.typdest);
    zd.renvoi = byte(row.renvoi);
    zd.fonct_pos = byte(row.fonct_pos);
    zd.func_moc = byte(row.func_moc);
    zd.plazas_moc = byte(row.plazas_moc);
    zd.typ_chbr = byte(row.typ_chbr);
    zd.typ_suit = byte(row.typ_suit);
    zd.etat_chbr = byte(row.etat_chbr);
    zd.ngrhot = byte(row.ngrhot);
    zd.yrd_act_mode = byte(row.yrd_act_mode);
    zd.yrd_service_type = byte(row.yrd_service_type);
    zd.reserve_12 = byte(row.reserve_12);

    // These keep their full value, negative ones included: ini_pickup takes a pickup_id of -1 to
    // mean that the station is in no group.
    zd.pickup_id = row.pickup_id;
    zd.conference_group = row.conference_group;
    zd.announce_group = row.announce_group;
    zd.n_supmcdu = row.n_supmcdu;
    zd.n_supmevo = row.n_supmevo;
    zd.centfrai = row.centfrai;
    zd.prio_appel = row.prio_appel;
    zd.nuaffco = row.nuaffco;
    zd.nuaffmemo = row.nuaffmemo;
    zd.VM_Box_Type = row.VM_Box_Type;
    zd.VM_COS = row.VM_COS;
    zd.nb_v_mail_days = row.nb_v_mail_days;
    zd.text_msg_number = row.text_msg_number;
    zd.nb_ddi_days = row.nb_ddi_days;
    zd.nb_dect_days = row.nb_dect_days;
    zd.nb_s0_days = row.nb_s0_days;
    zd.encadenado = row.encadenado;
    zd.suiv_suit = row.suiv_suit;
    zd.chb_main_second = row.chb_main_second;
    zd.no_agent = row.no_agent;
    zd.yrd_user_list = row.yrd_user_list;
    zd.reserve_13 = row.reserve_13;

    zd.numan = conv_char_en_mcdu(row.numan);
    zd.numass = conv_char_en_mcdu(row.numass);
    zd.dect_associe = conv_char_en_mcdu(row.dect_associe);
    zd.num_secretaire = conv_char_en_mcdu(row.num_secretaire);
    zd.rsi_ass = conv_char_en_mcdu(row.rsi_ass);
    zd.mcdu_enr = conv_char_en_mcdu(row.mcdu_enr);
    zd.numdest = conv_char_en_mcdu(row.numdest);
    zd.prof_set_mcdu = conv_char_en_mcdu(row.prof_set_mcdu);

    // Only the two lowest bits are kept, so the field ranges from 0 to 3; a 5 in the row becomes
    // 1.
    zd.valdeb = row.valdeb & 3;
    // init_he_minitel_data converts codsecre with the same function, so a set and the minitel
    // behind it hold the code in the same form.
    zd.codsecre = conv_char_en_4digit(row.codsecre);
    zd.bipmcdu = conv_char_en_4digit(row.bipmcdu);
    zd.PIN_group = static_cast<std::int16_t>(row.PIN_group);
    zd.gfu = {row.gfu_no_list, row.gfu_pref, byte(row.gfu_sort), byte(row.gfu_entr)};
    zd.implicit_prio = create_prio(row.Implicit_Mode, row.Implicit_Level);
    zd.explicit_prio = create_prio(row.Explicit_Mode, row.Explicit_Level);
    zd.code_required = requires_secret_code(row.droit_cs);
    zd.code_required_outside = row.droit_cs > 1;
    // One column drives both lamps: 1 selects the first, 2 the second, and another value neither,
    // so they are never both set.
    zd.alarm_lamp_1 = row.postalamp == 1;
    zd.alarm_lamp_2 = row.postalamp == 2;
    // compact writes into zd.numeenr and its result is kept as the length. The string from
    // sup_blank is a temporary that lives until the end of this statement, so its c_str must not
    // be stored for later use.
    zd.lg_numeenr = static_cast<std::int16_t>(compact(sup_blank(row.numeenr).c_str(), zd.numeenr));
    // Voice mail goes to entry 1 and fax to entry 2; entry 0 is left as it was.
    zd.msg_counters[1] = counter(row.VM_New_Msg, row.VM_Old_Msg);
    zd.msg_counters[2] = counter(row.Fax_New_Msg, row.Fax_Old_Msg);
    zd.acom_tot = static_cast<float>(row.acom_tot);
    take_hotel_dates(zd, row);
}
