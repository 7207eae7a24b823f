// What a terminal type is. Every station carries one, and whatever is asked about a type is asked here.
//
// A type is known by its row: the model of the set, how it is reached, and what else holds for it. A new type
// is a new row; the questions below it follow. A new model is entered in those that name its family.
#pragma once

#include <array>
#include <cstdint>

#include "base/is_one_of.h"

using typterm = std::uint8_t;

enum class set_model : std::uint8_t {
    none,
    analog,
    analog_voice_mail,
    s0,
    K780,
    Y390,
    JQ_KKWE,
    JQ_KWE,
    JQ_LE,
    JQ_XJ1,
    JQ_XJ2,
    JQ_HE,
    JQ_YDL,
    JQ_DWM,
    JQ_DWM_IP,
    JQ_MtbaLoop,
    DECT_handset,
    GAP_handset,
    IP_phone,  // a JQ set that speaks IP
    PC_multimedia,
    QEV_A,
    QEV_B,
    QEV_C,
    QEV_C_Color,
    QEV_MOBIL,
    extern_station,
    remote_extension,
    SIP_extension,
};

enum class bearer : std::uint8_t { none, line, radio, ip };

// What some types have beside their model and bearer.
enum type_flag : std::uint16_t {
    third_generation = 1,
    takes_v24 = 2,          // a data adapter may hang on the set
    fictive_address = 4,    // reached through an equipment number that stands for no position
    dect_protocol = 8,      // a handset of the system's own protocol, whatever its model
    j365_attendant = 16,    // serves as a J365 attendant's set
    becomes_ip_phone = 32,  // may be converted to an IP phone of the QEV families

    // What call handling gives a set by its type as handled.
    stands_for_family = 64,  // the sets of a QEV family, or of SIP, are handled as this type
    has_display = 128,
    may_have_display = 256,  // some sets of the type have one
    small_display = 512,     // reads unanswered calls on a display that the set may have
    large_display = 1024,    // reads them on every set
    lists_messages = 2048,   // shows who left a message, so that no lamp is needed
    sends_texts = 4096,
    has_agent_keys = 8192,  // its own keys count when an agent logs on at it

    has_function_keys = 16384,  // the management gives these sets the numbers behind their function keys

    text_set = large_display | lists_messages | sends_texts | has_agent_keys,
};

// The types that logic singles out. A number in a name stands where no more is known of the type.
constexpr typterm analog_set = 12;
constexpr typterm voice_mail_port_30 = 30;
constexpr typterm k780_set_with_display = 37;
constexpr typterm voice_mail_port_38 = 38;
constexpr typterm kkwe_set = 73;
constexpr typterm kwe_set = 74;
constexpr typterm le_set = 75;
constexpr typterm xj2_set = 77;
constexpr typterm dfs_set = 90;
constexpr typterm dect_set = 95;
constexpr typterm y390_set_with_screen = 102;
constexpr typterm y390_set_with_modules = 106;
constexpr typterm second_dect_set = 112;
constexpr typterm gap_set = 115;
constexpr typterm kwe_3g_set = 123;
constexpr typterm xj2_3g_set = 125;
constexpr typterm cordless_xj2_set = 130;
constexpr typterm ip_phone_136 = 136;
constexpr typterm ip_phone_137 = 137;
constexpr typterm gap_handset_behind_ip = 138;
constexpr typterm ip_terminal_141 = 141;
constexpr typterm jq_qev_a_set = 147;
constexpr typterm jq_qev_b_set = 149;
constexpr typterm jq_qev_c_set = 151;
constexpr typterm ip_qev_color_set = 154;
constexpr typterm unconnected_qev_a_set = 157;

constexpr std::uint8_t no_management_code = 255;

struct terminal_type {
    typterm code;
    std::uint8_t management_code;  // by which the management names the type
    set_model model;
    bearer reached_by;
    std::uint16_t flags = 0;
};

inline constexpr terminal_type terminal_types[] = {
    {12, 0, set_model::analog, bearer::line, has_function_keys},
    {30, 1, set_model::analog_voice_mail, bearer::line},
    {32, 2, set_model::K780, bearer::line},
    {33, 3, set_model::K780, bearer::line},
    {37, 4, set_model::K780, bearer::line},
    {38, 13, set_model::analog_voice_mail, bearer::line},
    {67, 11, set_model::s0, bearer::line},
    {73, 5, set_model::JQ_KKWE, bearer::line,
     becomes_ip_phone | lists_messages | has_agent_keys | has_function_keys},
    {74, 6, set_model::JQ_KWE, bearer::line,
     becomes_ip_phone | has_display | small_display | lists_messages | has_agent_keys | has_function_keys},
    {75, 7, set_model::JQ_LE, bearer::line,
     takes_v24 | becomes_ip_phone | may_have_display | small_display | lists_messages | has_agent_keys |
         has_function_keys},
    {76, 8, set_model::JQ_XJ1, bearer::line, becomes_ip_phone | has_display | text_set | has_function_keys},
    {77, 9, set_model::JQ_XJ2, bearer::line,
     takes_v24 | becomes_ip_phone | has_display | text_set | has_function_keys},
    {78, 10, set_model::JQ_HE, bearer::line, takes_v24 | text_set | has_function_keys},
    {87, no_management_code, set_model::none, bearer::line, takes_v24},
    {89, no_management_code, set_model::JQ_YDL, bearer::line, takes_v24 | lists_messages | has_agent_keys},
    {90, no_management_code, set_model::none, bearer::none, large_display | lists_messages},
    {95, 14, set_model::JQ_KWE, bearer::radio, dect_protocol | has_display | large_display | lists_messages},
    {102, no_management_code, set_model::Y390, bearer::line},
    {103, no_management_code, set_model::Y390, bearer::line},
    {104, no_management_code, set_model::Y390, bearer::line},
    {105, no_management_code, set_model::Y390, bearer::line},
    {106, no_management_code, set_model::Y390, bearer::line},
    {109, 52, set_model::JQ_MtbaLoop, bearer::line},
    {112, 15, set_model::DECT_handset, bearer::radio, dect_protocol | has_function_keys},
    {115, 16, set_model::GAP_handset, bearer::radio,
     may_have_display | lists_messages | sends_texts | has_function_keys},
    {121, 22, set_model::JQ_KKWE, bearer::line, becomes_ip_phone | has_function_keys},
    {122, 23, set_model::JQ_KKWE, bearer::line, third_generation | becomes_ip_phone | has_function_keys},
    {123, 24, set_model::JQ_KWE, bearer::line, third_generation | becomes_ip_phone | has_function_keys},
    {124, 25, set_model::JQ_LE, bearer::line, third_generation | becomes_ip_phone | has_function_keys},
    {125, 26, set_model::JQ_XJ2, bearer::line, third_generation | becomes_ip_phone | has_function_keys},
    {127, 27, set_model::JQ_KKWE, bearer::radio, third_generation | has_function_keys},
    {128, 28, set_model::JQ_KWE, bearer::radio, third_generation | has_function_keys},
    {129, 29, set_model::JQ_LE, bearer::radio, third_generation | has_function_keys},
    {130, 30, set_model::JQ_XJ2, bearer::radio, third_generation | has_function_keys},
    {131, no_management_code, set_model::JQ_DWM, bearer::line, takes_v24 | lists_messages | has_agent_keys},
    {133, 31, set_model::none, bearer::ip, fictive_address},
    {134, 32, set_model::IP_phone, bearer::ip, becomes_ip_phone | has_function_keys},
    {135, 33, set_model::IP_phone, bearer::ip, becomes_ip_phone | has_function_keys},
    {136, 34, set_model::IP_phone, bearer::ip, becomes_ip_phone | has_function_keys},
    {137, 35, set_model::IP_phone, bearer::ip, becomes_ip_phone | has_function_keys},
    {138, 36, set_model::GAP_handset, bearer::radio, fictive_address | lists_messages | has_function_keys},
    {139, 37, set_model::PC_multimedia, bearer::ip},
    {140, 38, set_model::IP_phone, bearer::ip},
    {141, 39, set_model::none, bearer::ip, fictive_address},
    {142, 40, set_model::extern_station, bearer::ip},
    {145, 41, set_model::remote_extension, bearer::none,
     may_have_display | lists_messages | has_function_keys},
    {147, 42, set_model::QEV_A, bearer::line, stands_for_family | text_set | has_function_keys},
    {148, 43, set_model::QEV_A, bearer::ip, has_function_keys},
    {149, 44, set_model::QEV_B, bearer::line, stands_for_family | text_set | has_function_keys},
    {150, 45, set_model::QEV_B, bearer::ip, has_function_keys},
    {151, 46, set_model::QEV_C, bearer::line,
     j365_attendant | stands_for_family | text_set | has_function_keys},
    {152, 47, set_model::QEV_C, bearer::ip, has_function_keys},
    {153, 48, set_model::QEV_C_Color, bearer::line},
    {154, 49, set_model::QEV_C_Color, bearer::ip, j365_attendant | has_function_keys},
    {155, 50, set_model::QEV_MOBIL, bearer::ip, stands_for_family | text_set | has_function_keys},
    {156, 51, set_model::QEV_A, bearer::ip, has_function_keys},
    {157, no_management_code, set_model::QEV_A, bearer::none},
    {158, no_management_code, set_model::JQ_DWM_IP, bearer::ip},
    {159, 53, set_model::SIP_extension, bearer::ip, stands_for_family | has_function_keys},
};

// The row of a type by its code; a code without a row belongs to no family.
inline constexpr auto terminal_type_by_code = [] {
    std::array<terminal_type, 256> by_code{};
    for (int code = 0; code < 256; ++code)
        by_code[code] = {static_cast<typterm>(code), no_management_code, set_model::none, bearer::none, 0};
    for (const terminal_type &type : terminal_types) by_code[type.code] = type;
    return by_code;
}();

constexpr set_model model_of(typterm type) { return terminal_type_by_code[type].model; }
constexpr bool reached_by(typterm type, bearer by) { return terminal_type_by_code[type].reached_by == by; }
constexpr bool has_flag(typterm type, type_flag flag) {
    return (terminal_type_by_code[type].flags & flag) != 0;
}

// Analog sets, S0 sets and the older digital sets.
constexpr bool isAnalogStation(typterm type) { return model_of(type) == set_model::analog; }
constexpr bool isAnalogVoiceMailStation(typterm type) {
    return model_of(type) == set_model::analog_voice_mail;
}
constexpr bool isAnalog(typterm type) { return isAnalogStation(type) || isAnalogVoiceMailStation(type); }
constexpr bool isS0Station(typterm type) { return model_of(type) == set_model::s0; }
constexpr bool Poste_anal_s0(typterm type) { return isAnalog(type) || isS0Station(type); }
constexpr bool isK780Station(typterm type) { return model_of(type) == set_model::K780; }
constexpr bool isY390Station(typterm type) { return model_of(type) == set_model::Y390; }
constexpr bool Poste_Y390_sans_cds(typterm type) {
    return isY390Station(type) && type != y390_set_with_modules;
}

// JQ sets by model: on a line, by radio, of the third generation.
constexpr bool isJQ_KKWE(typterm type) { return model_of(type) == set_model::JQ_KKWE; }
constexpr bool isJQ_KWE(typterm type) { return model_of(type) == set_model::JQ_KWE; }
constexpr bool isJQ_LE(typterm type) { return model_of(type) == set_model::JQ_LE; }
constexpr bool isJQ_XJ1(typterm type) { return model_of(type) == set_model::JQ_XJ1; }
constexpr bool isJQ_XJ2(typterm type) { return model_of(type) == set_model::JQ_XJ2; }
constexpr bool isJQ_HE(typterm type) { return model_of(type) == set_model::JQ_HE; }
constexpr bool isJQ_YDL(typterm type) { return model_of(type) == set_model::JQ_YDL; }
constexpr bool isJQ_DWM(typterm type) { return model_of(type) == set_model::JQ_DWM; }
constexpr bool isJQ_YDLorDWM(typterm type) { return isJQ_YDL(type) || isJQ_DWM(type); }
constexpr bool isJQ_DWM_IP(typterm type) { return model_of(type) == set_model::JQ_DWM_IP; }
constexpr bool isQEV_Attendant(typterm type) { return isJQ_DWM_IP(type); }
constexpr bool isJQ_MtbaLoop(typterm type) { return model_of(type) == set_model::JQ_MtbaLoop; }

constexpr bool isCordJQ_KKWE(typterm type) { return isJQ_KKWE(type) && reached_by(type, bearer::line); }
constexpr bool isCordJQ_KWE(typterm type) { return isJQ_KWE(type) && reached_by(type, bearer::line); }
constexpr bool isCordJQ_LE(typterm type) { return isJQ_LE(type) && reached_by(type, bearer::line); }
constexpr bool isCordJQ_XJ1(typterm type) { return isJQ_XJ1(type); }
constexpr bool isCordJQ_XJ2(typterm type) { return isJQ_XJ2(type) && reached_by(type, bearer::line); }

constexpr bool isCordlessJQ_KKWE(typterm type) { return isJQ_KKWE(type) && reached_by(type, bearer::radio); }
constexpr bool isCordlessJQ_KWE(typterm type) { return isJQ_KWE(type) && reached_by(type, bearer::radio); }
constexpr bool isCordlessJQ_LE(typterm type) { return isJQ_LE(type) && reached_by(type, bearer::radio); }
constexpr bool isCordlessJQ_XJ2(typterm type) { return isJQ_XJ2(type) && reached_by(type, bearer::radio); }

constexpr bool isJQ_3G(typterm type) { return has_flag(type, third_generation); }
constexpr bool isJQ_KKWE_3G(typterm type) { return isJQ_KKWE(type) && isJQ_3G(type); }
constexpr bool isJQ_KWE_3G(typterm type) { return isJQ_KWE(type) && isJQ_3G(type); }
constexpr bool isJQ_LE_3G(typterm type) { return isJQ_LE(type) && isJQ_3G(type); }
constexpr bool isJQ_XJ2_3G(typterm type) { return isJQ_XJ2(type) && isJQ_3G(type); }
constexpr bool isCordJQ_3G(typterm type) { return isJQ_3G(type) && reached_by(type, bearer::line); }
constexpr bool isCordlessJQ_3G(typterm type) { return isJQ_3G(type) && reached_by(type, bearer::radio); }
constexpr bool isJQ_WKP(typterm type) { return isCordlessJQ_3G(type); }  // behind a radio base of its own

// Handsets.
constexpr bool isDECT(typterm type) { return has_flag(type, dect_protocol); }
constexpr bool isGAP(typterm type) { return model_of(type) == set_model::GAP_handset; }
constexpr bool isMobileStation(typterm type) { return isDECT(type) || isGAP(type); }
constexpr bool isCordlessStation(typterm type) { return isMobileStation(type) || isJQ_WKP(type); }

constexpr bool isJQ(typterm type) {
    return isJQ_KKWE(type) || isJQ_KWE(type) || isJQ_LE(type) || isJQ_XJ1(type) || isJQ_XJ2(type) ||
           isJQ_HE(type) || isGAP(type) || isJQ_MtbaLoop(type) || isJQ_YDLorDWM(type);
}
constexpr bool isSubdeviceV24Allowed(typterm type) { return has_flag(type, takes_v24); }

// Stations outside the exchange, and those of SIP.
constexpr bool isExternStation(typterm type) { return model_of(type) == set_model::extern_station; }
constexpr bool isRemoteExtension(typterm type) { return model_of(type) == set_model::remote_extension; }
constexpr bool isSIPExtension(typterm type) { return model_of(type) == set_model::SIP_extension; }

// The first JQ sets from KKWE to XJ2, and what is handled as one: a handset, a remote extension.
constexpr bool is_older_jq_set(typterm type) {
    return (type >= kkwe_set && type <= xj2_set) || type == dect_set || type == gap_set ||
           isRemoteExtension(type);
}

// Sets that are handled like a KWE set.
constexpr bool Poste_kwe(typterm type) {
    return ((isCordJQ_KKWE(type) || isCordJQ_KWE(type)) && !isJQ_3G(type)) || isMobileStation(type) ||
           isRemoteExtension(type);
}
constexpr bool Poste_anal_kwe(typterm type) { return Poste_anal_s0(type) || Poste_kwe(type); }

// The QEV families: on a JQ link, or IP phones.
constexpr bool isQEV_A(typterm type) { return model_of(type) == set_model::QEV_A; }
constexpr bool isQEV_B(typterm type) { return model_of(type) == set_model::QEV_B; }
constexpr bool isQEV_C(typterm type) { return model_of(type) == set_model::QEV_C; }
constexpr bool isQEV_C_Color(typterm type) { return model_of(type) == set_model::QEV_C_Color; }
constexpr bool isQEV_All_C(typterm type) { return isQEV_C(type) || isQEV_C_Color(type); }
constexpr bool isQEV_MOBIL(typterm type) { return model_of(type) == set_model::QEV_MOBIL; }
constexpr bool isQEVwithKeyMLA(typterm type) { return isQEV_A(type) || isQEV_B(type) || isQEV_All_C(type); }
constexpr bool isQEVStation(typterm type) { return isQEVwithKeyMLA(type) || isQEV_MOBIL(type); }
constexpr bool isQEVWithCallbynameORMiniMail(typterm type) { return isQEVStation(type); }
constexpr bool isJQ_QEV(typterm type) { return isQEVStation(type) && reached_by(type, bearer::line); }
constexpr bool isIP_QEV(typterm type) { return isQEVStation(type) && reached_by(type, bearer::ip); }
constexpr bool is_fixed_IP_QEV(typterm type) { return isIP_QEV(type) && !isQEV_MOBIL(type); }
constexpr bool isQEVStationWithPhysiqKey(typterm type) { return isQEV_B(type) || isQEV_All_C(type); }
constexpr bool isQEVStationWithLabelDir(typterm type) { return isQEV_A(type) || isQEV_MOBIL(type); }
constexpr bool isQEVwithoutIAK(typterm type) { return isQEV_A(type) || isQEV_MOBIL(type); }
constexpr bool isQEV_AssociatedJ356_IP(typterm type) { return isQEVwithKeyMLA(type); }
constexpr bool isQEVJ365AttendantSet(typterm type) { return has_flag(type, j365_attendant); }
constexpr bool isConvTypSetQev(typterm type) {
    return isQEVwithKeyMLA(type) || has_flag(type, becomes_ip_phone);
}

// Sets with multi-line appearance keys.
constexpr bool isMLA(typterm type) {
    return isCordJQ_KWE(type) || isCordJQ_LE(type) || isCordJQ_XJ1(type) || isCordJQ_XJ2(type) ||
           isQEVwithKeyMLA(type);
}

// Sets with a display, by their type as handled. Some have one only `with_display`.
constexpr bool us_term_visu(typterm type) { return type == k780_set_with_display; }
constexpr bool is_a_sou_term_qev(typterm type) { return has_flag(type, stands_for_family); }
constexpr bool jq_visu(typterm type, bool with_display) {
    return is_a_sou_term_qev(type) || has_flag(type, has_display) ||
           (with_display && has_flag(type, may_have_display));
}
constexpr bool pn_visu(typterm type, bool with_display) {
    return us_term_visu(type) || jq_visu(type, with_display) || isJQ_HE(type);
}

// Sets by what they can do with text messages.
constexpr bool keeps_left_texts(typterm type) { return has_flag(type, sends_texts) || type == dect_set; }
constexpr bool reads_texts(typterm type) {
    return keeps_left_texts(type) || type == dfs_set || isRemoteExtension(type);
}
constexpr bool has_text_repertory(typterm type) {
    return keeps_left_texts(type) || has_flag(type, small_display) || isRemoteExtension(type);
}

// Telephony over IP.
constexpr bool isIP_phone_original(typterm type) {
    return model_of(type) == set_model::IP_phone || isJQ_DWM_IP(type);
}
constexpr bool isIP_phone(typterm type) {
    return isIP_phone_original(type) || (isQEV_C_Color(type) && isIP_QEV(type));
}
constexpr bool isIP_Station(typterm type) { return isIP_phone(type) || isIP_QEV(type); }
constexpr bool isPCMultimedia(typterm type) { return model_of(type) == set_model::PC_multimedia; }
constexpr bool is_fixed_JQIP(typterm type) {
    return isIP_phone(type) || is_fixed_IP_QEV(type) || isPCMultimedia(type);
}
constexpr bool isWithFictiveAddress(typterm type) {
    return isIP_Station(type) || isPCMultimedia(type) || isSIPExtension(type) ||
           has_flag(type, fictive_address);
}

// The groups that the loading of stations and keys tells apart.
constexpr bool Station_PN(typterm type) { return isK780Station(type); }
constexpr bool Station_Y390(typterm type) { return isY390Station(type); }
constexpr bool Station_JQ_behind_WKP(typterm type) { return isJQ_WKP(type); }
constexpr bool Station_JQ(typterm type) {  // digital, cordless and IP sets
    return isJQ(type) || isDECT(type) || isRemoteExtension(type) || isJQ_DWM_IP(type) || isQEVStation(type);
}
constexpr bool Poste_anal_pn_kwe_dfs(typterm type) {
    return Poste_anal_s0(type) || Station_PN(type) || Poste_kwe(type) || type == dfs_set;
}

// The management's code of a type and back. A type without a code is none that the management creates.
constexpr bool isTypterm(typterm type) {
    return terminal_type_by_code[type].management_code != no_management_code;
}
constexpr int cod_typ_post(typterm type) {  // 0 when it has none
    return isTypterm(type) ? terminal_type_by_code[type].management_code : 0;
}
constexpr bool conv_typ_post(int code, typterm *type) {  // an analog set for a code that stands for nothing
    for (const terminal_type &known : terminal_types)
        if (known.management_code == code && code != no_management_code) {
            *type = known.code;
            return true;
        }
    *type = analog_set;
    return false;
}
