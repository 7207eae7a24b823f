#include "terminals/stations/station_columns.h"

#include <ctime>

#include "base/byte.h"
#include "base/is_one_of.h"

namespace {

bool requires_secret_code(int droit_cs) { return is_one_of(droit_cs, {1, 3, -1}); }

template <class Field, class Column>
struct column_of_station {
    Column poste_table::*column;
    Field zdpost_tel::*field;
};

#define SAME(name) \
    { &poste_table::name, &zdpost_tel::name }

constexpr column_of_station<bool, cql_smallint> flags[] = {
    SAME(resintemp),     SAME(postmultil),     SAME(d_prliaut),   SAME(a_prliaut),   SAME(d_prliaut_MLA),
    SAME(dr_tax),        SAME(p_superv_dec),   SAME(chbr_occ),    SAME(videophone),  SAME(cmf_Y390),
    SAME(gesacomp),      SAME(postclass),      SAME(assqdw),      SAME(dondist),     SAME(posblo),
    SAME(env_codsec),    SAME(appel_urgent),   SAME(multiocc),    SAME(vip),         SAME(aff_ident_ext),
    SAME(code_sec_mes),  SAME(conforme_ident), SAME(teleacteur),  SAME(mask_number), SAME(with_uta),
    SAME(transp_vsi),    SAME(potentiometer),  SAME(emul_paging), SAME(ghost_z),     SAME(routing_flag),
    SAME(z_ivr),         SAME(TAPI_prem_serv), SAME(vad_use),     SAME(sip_tls),     SAME(Pri_Line_Prio),
    SAME(Sec_Line_Prio), SAME(Prio_Present),   SAME(droit_ctq),   SAME(camp_on),
};

constexpr column_of_station<std::uint8_t, cql_smallint> bytes[] = {
    SAME(numadec),          SAME(catexploit),     SAME(catptt),        SAME(cattax),
    SAME(ctconx),           SAME(catptt_renvext), SAME(catcnxdata),    SAME(caller_cat),
    SAME(cat_robinet),      SAME(droit_robinet),  SAME(t_teleservice), SAME(stap),
    SAME(PIN_control),      SAME(analogtyp),      SAME(cliptyp),       SAME(cpc_timer),
    SAME(int_keyb),         SAME(EK_pres),        SAME(typ_of_keyb),   SAME(typ_of_QW492),
    SAME(typ_acd),          SAME(ghost_z_feat),   SAME(role),          SAME(prof_key_func),
    SAME(msg_class_nb),     SAME(nufaisrech),     SAME(typdest),       SAME(renvoi),
    SAME(fonct_pos),        SAME(func_moc),       SAME(plazas_moc),    SAME(typ_chbr),
    SAME(typ_suit),         SAME(etat_chbr),      SAME(ngrhot),        SAME(yrd_act_mode),
    SAME(yrd_service_type), SAME(reserve_12),
};

constexpr column_of_station<std::int16_t, cql_smallint> numbers[] = {
    SAME(pickup_id),       SAME(conference_group), SAME(announce_group),  SAME(n_supmcdu),
    SAME(n_supmevo),       SAME(centfrai),         SAME(prio_appel),      SAME(nuaffco),
    SAME(nuaffmemo),       SAME(VM_Box_Type),      SAME(VM_COS),          SAME(nb_v_mail_days),
    SAME(text_msg_number), SAME(nb_ddi_days),      SAME(nb_dect_days),    SAME(nb_s0_days),
    SAME(encadenado),      SAME(suiv_suit),        SAME(chb_main_second), SAME(no_agent),
    SAME(yrd_user_list),   SAME(reserve_13),
};

constexpr column_of_station<BTYRQ_abpqmcdu_TA1D, cql_char> directory_numbers[] = {
    SAME(numan),   SAME(numass),   SAME(dect_associe), SAME(num_secretaire),
    SAME(rsi_ass), SAME(mcdu_enr), SAME(numdest),      SAME(prof_set_mcdu),
};

#undef SAME

message_counter counter(int new_messages, int old_messages) {
    return {byte(new_messages),
            new_messages != 0   ? new_messages_wait
            : old_messages != 0 ? old_messages_remain
                                : no_message,
            byte(old_messages)};
}

void take_hotel_dates(zdpost_tel &zd, const poste_table &row) {
    const sql_date arrival = row.dath_arr, departure = row.dath_dep;
    const int fields[] = {arrival.year - 1900, arrival.month,  arrival.day,
                          arrival.hour,        arrival.minute, arrival.second};
    for (int i = 0; i < 6; ++i) zd.dath_arr[i] = byte(fields[i]);

    zd.dath_dep = 0;
    if (departure == sql_date{}) return;  // no guest
    std::tm local{};
    local.tm_year = departure.year - 1900;
    local.tm_mon = departure.month - 1;
    local.tm_mday = departure.day;
    local.tm_hour = departure.hour;
    local.tm_min = departure.minute;
    local.tm_sec = departure.second;
    local.tm_isdst = -1;
    zd.dath_dep = static_cast<std::int32_t>(std::mktime(&local));
}

}  // namespace

void take_station_columns(zdpost_tel &zd, const poste_table &row) {
    for (const auto &[column, field] : flags) zd.*field = low_bit(row.*column);
    for (const auto &[column, field] : bytes) zd.*field = byte(row.*column);
    for (const auto &[column, field] : numbers) zd.*field = row.*column;
    for (const auto &[column, field] : directory_numbers) zd.*field = conv_char_en_mcdu(row.*column);

    zd.valdeb = row.valdeb & 3;
    zd.codsecre = conv_char_en_4digit(row.codsecre);
    zd.bipmcdu = conv_char_en_4digit(row.bipmcdu);
    zd.PIN_group = static_cast<std::int16_t>(row.PIN_group);
    zd.gfu = {row.gfu_no_list, row.gfu_pref, byte(row.gfu_sort), byte(row.gfu_entr)};
    zd.implicit_prio = create_prio(row.Implicit_Mode, row.Implicit_Level);
    zd.explicit_prio = create_prio(row.Explicit_Mode, row.Explicit_Level);
    zd.code_required = requires_secret_code(row.droit_cs);
    zd.code_required_outside = row.droit_cs > 1;
    zd.alarm_lamp_1 = row.postalamp == 1;
    zd.alarm_lamp_2 = row.postalamp == 2;
    zd.lg_numeenr = static_cast<std::int16_t>(compact(sup_blank(row.numeenr).c_str(), zd.numeenr));
    zd.msg_counters[1] = counter(row.VM_New_Msg, row.VM_Old_Msg);
    zd.msg_counters[2] = counter(row.Fax_New_Msg, row.Fax_Old_Msg);
    zd.acom_tot = static_cast<float>(row.acom_tot);
    take_hotel_dates(zd, row);
}
