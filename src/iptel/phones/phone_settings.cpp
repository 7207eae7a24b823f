// Loads the settings of the IP phones: those of each phone, the classes that phones share, then what holds
// for all: levels, passwords, languages.
#include "iptel/phones/phone_settings.h"

#include <algorithm>

#include "acd/operator_kinds.h"
#include "attendant/attendants.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "base/settings.h"
#include "check/countries.h"
#include "check/general_data.h"
#include "check/row_loop.h"
#include "check/timers.h"
#include "schema/ip.h"
#include "schema/ip_phones.h"
#include "terminals/phones/phone_apps.h"
#include "terminals/phones/phone_files.h"
#include "terminals/ralpost.h"
#include "terminals/station_parts.h"
#include "terminals/stations/station_management.h"
#include "translator/number_classes.h"

namespace {

// What an incident prints as "Attribut".
enum refused_attribute {
    // Also printed when a class or home page is refused on an ordinary phone, since those have no
    // number there. The attributes 4 to 10 are given directly in initQevAudioPar.
    nothing_refused = 0,
    console_application_class = 1,
    console_phone_class = 2,
    no_sip_extension = 3,
    no_phone = 16,
};

// A value outside 0 to `highest` leaves the field as it is.
bool take(int value, int highest, std::uint8_t &field) {
    // The range is tested on the int, before it is narrowed: 256 does not fit the field and must
    // be refused, not cut down.
    if (value < 0 || value > highest) return false;
    field = byte(value);
    return true;
}
// Classes run from 0 to phone_classes - 1, the same range for which the two class tables are
// allocated, so an accepted class has an entry there.
bool take_class(int value, std::uint8_t &field) { return take(value, phone_classes - 1, field); }

// Answers the attribute of the last value that is refused.
int initQevAudioPar(const qev_param_table &row, QevAudioPar *audio) {
    // A caller without audio settings gets the same answer as for a missing phone, and nothing is
    // written.
    if (audio == nullptr) return no_phone;
    int refused = nothing_refused;
    // A refusal does not stop the others from being taken. With ProgressMode 5 and JackDevice 9
    // both fields keep their old values, the remaining ones are filled, and the answer is 9, the
    // later of the two attributes.
    const auto take_attribute = [&](int attribute, int value, int highest, std::uint8_t &field) {
        if (!take(value, highest, field)) refused = attribute;
    };
    // SilentMode is taken without a range test, so it can't be the attribute that is answered.
    audio->SilentMode = byte(row.SilentMode);
    take_attribute(4, row.ProgressMode, 4, audio->ProgressMode);
    take_attribute(5, row.NbBeepRing, 4, audio->NbBeepRing);
    take_attribute(6, row.ExternRing, UINT8_MAX, audio->ExternRing);
    take_attribute(7, row.BossRing, UINT8_MAX, audio->BossRing);
    take_attribute(8, row.PriorityRing, UINT8_MAX, audio->PriorityRing);
    take_attribute(9, row.JackDevice, 4, audio->JackDevice);
    take_attribute(10, row.UsbDevice, 4, audio->UsbDevice);
    // The two levels come from no column: the loudspeaker level depends on the country alone, the
    // hands-free level is fixed.
    audio->loudspeaker_level = country == austria ? 4 : 2;
    audio->hands_free_level = 4;
    return refused;
}

void refuse(const qev_param_table &row, int attribute) {
    sgnalinc_data_inconsistent("QEV_PARAM", "nulog", row.nulog, {{"Attribut", attribute}});
}

void load_console(const qev_param_table &row, const poste_tel &station, const att_console *console) {
    // The entry of tabopc may be null, in which case only the incident is made.
    if (console == nullptr) return refuse(row, no_phone);
    // A console keeps its audio settings in its own record, not in the phone part of its station.
    int refused = initQevAudioPar(row, console->audio);
    // Classes are stored only for an attendant set of this type that has a phone part. A refused
    // class replaces an audio attribute noted before, and the phone class replaces the application
    // class, so one incident names one attribute at most.
    if (ralpost_qev *phone = phone_part(&station);
        phone != nullptr && isQEVJ365AttendantSet(station.zd.typterm)) {
        if (!take_class(row.AppliCosId, phone->AppliCosId)) refused = console_application_class;
        if (!take_class(row.PhoneCosId, phone->PhoneCosId)) refused = console_phone_class;
    }
    if (refused != nothing_refused) refuse(row, refused);
}

void load_phone(const qev_param_table &row, const zdpost_tel &zd, ralpost_qev &phone) {
    constexpr int reference_bits = 7;
    // The results are gathered with &= and not with &&, so that a refused application class
    // doesn't keep the phone class from being taken.
    bool accepted = take_class(row.AppliCosId, phone.AppliCosId);
    accepted &= take_class(row.PhoneCosId, phone.PhoneCosId);
    // The variable page has a value only if take accepts the column, so it is used in this branch
    // alone. A jq_qev_a_set gets page 0 whatever the row says; for other sets the number is
    // converted by MAOtoCH_QevHomePage.
    if (std::uint8_t page; take(row.DefHomePage, UINT8_MAX, page))
        phone.DefHomePage = byte(zd.typterm_set == jq_qev_a_set ? 0 : MAOtoCH_QevHomePage(page));
    else
        accepted = false;
    // The identifier is built in the same way as the keys that RESAPPACC enters in qev_app, so the
    // two can match.
    phone.AppliId = BUILD_EXT_APP_ID(row.AppliId);
    phone.DefaultIME = byte(row.DefaultIME);
    // Just the three low bits of the column are kept: 13 becomes 5. Phones without a mobile part
    // skip this.
    if (isQEV_MOBIL(zd.typterm) && phone.mobile != nullptr)
        phone.mobile->ReferenceKOSU = byte(row.ReferenceKOSU & reference_bits);
    const int refused = initQevAudioPar(row, &phone.audio);
    // One incident covers the whole row. If only a class or the home page was refused, its
    // attribute is 0; an audio refusal gives its own number.
    if (!accepted || refused != nothing_refused) refuse(row, refused);
}

void load_parameters(const qev_param_table &row) {
    // The steps that load stations and consoles must have run, since a row only completes records
    // that exist.
    const poste_tel *station = find_station(row.nulog);
    if (station == nullptr) return refuse(row, no_phone);
    // The station's number decides the path. If mcdu_ope recognises it as that of an operator, it
    // sets the console number, which leads to the console record; otherwise the phone part is
    // filled. A station that is neither is refused with attribute 16.
    if (std::int16_t console; mcdu_ope(conv_mcdu_en_char(station->zd.numan).c_str(), &console))
        load_console(row, *station, tabopc[console]);
    else if (ralpost_qev *phone = phone_part(station))
        load_phone(row, station->zd, *phone);
    else
        refuse(row, no_phone);
    // This check only reports: the application class taken above stays in place even if it doesn't
    // suit an ACD set.
    if (ACD_IsProACD(row.nulog) && !COSAppliCompatibleWithACDPhoneSet(row.AppliCosId))
        sgnalinc_data_inconsistent("QEV_PARAM", "ACD incompatible", row.AppliCosId, {{"", row.nulog}});
}

void load_phone_class(const qev_phonecos_table &row) {
    // A class outside the table is reported and dropped, before it can serve as an index.
    if (!p_qev_phone_cos.contains(row.PhoneCosId))
        return sgnalinc_data_inconsistent("COSPHONE", "Phone Cos Id", row.PhoneCosId);
    // The entry is replaced as a whole, so a second row for the same class leaves nothing of the
    // first. Any value but 0 switches a flag on, and both texts pass through sup_blank.
    p_qev_phone_cos[row.PhoneCosId] = {.RightHomePage = row.RightHomePage != 0,
                                       .RightHomeBar = row.RightHomeBar != 0,
                                       .CbnDisplayName = row.CbnDisplayName != 0,
                                       .DisplayEncryptedCom = row.DisplayEncryptedCom != 0,
                                       .DisplaySupervState = row.DisplaySupervState != 0,
                                       .ShowTopInfoPage = row.ShowTopInfoPage != 0,
                                       .PosTopPersoPage = row.PosTopPersoPage != 0,
                                       .DisplayNoAnswCall = row.DisplayNoAnswCall != 0,
                                       .HideKeyForwardMevo = row.HideKeyForwardMevo != 0,
                                       .DisPersoPageOffHook = row.DisPersoPageOffHook != 0,
                                       .KeepRTPFlow = row.KeepRTPFlow != 0,
                                       .bluetoothEnabled = row.bluetoothEnabled != 0,
                                       .TransparentReboot = row.TransparentReboot != 0,
                                       .NoDialPadRotation = row.NoDialPadRotation != 0,
                                       .HideServicesLists = row.HideServicesLists != 0,
                                       .RingingCadencing = byte(row.RingingCadencing),
                                       .StateLedMsg = byte(row.StateLedMsg),
                                       .AuthorizedIME = byte(row.AuthorizedIME),
                                       .StatePCPort = byte(row.StatePCPort),
                                       .SkinNumber = byte(row.SkinNumber),
                                       .SecondCallRingType = byte(row.SecondCallRingType),
                                       .StableMode = byte(row.StableMode),
                                       .Reserv3 = row.Reserv3,
                                       .prsappid = sup_blank(row.prsappid),
                                       .MelodyFile = sup_blank(row.MelodyFile)};
}

void load_sip_class(const grindu_phonecos_table &row) {
    if (!p_grindu_phone_cos.contains(row.PhoneCosId))
        return sgnalinc_data_inconsistent("GRINDUCOS", "Grindu Phone Cos Id", row.PhoneCosId);
    // As with the other class table, a row replaces the whole entry. The reserved columns are
    // carried over too, the last four as an array in column order.
    p_grindu_phone_cos[row.PhoneCosId] = {.DisplayUTF8 = row.DisplayUTF8 != 0,
                                          .DisplayInfoCS = row.DisplayInfoCS != 0,
                                          .Bit_Reserv2 = row.Bit_Reserv2 != 0,
                                          .Bit_Reserv3 = row.Bit_Reserv3 != 0,
                                          .Bit_Reserv4 = row.Bit_Reserv4 != 0,
                                          .Bit_Reserv5 = row.Bit_Reserv5 != 0,
                                          .Bit_Reserv6 = row.Bit_Reserv6 != 0,
                                          .Bit_Reserv7 = row.Bit_Reserv7 != 0,
                                          .GrinduCosReserv = {row.GrinduCosReserv1, row.GrinduCosReserv2,
                                                              row.GrinduCosReserv3, row.GrinduCosReserv4}};
}

// The columns are ints, but a level is kept in eight signed bits, which hold -128 to 127.
std::int8_t decibels(int column) { return static_cast<std::int8_t>(column); }

// A template because the two level tables differ in length: level 11 exists for the handset, whose
// table ends at 12, but is refused for hands-free, which ends at 10. The answer false is passed up
// to load_rows.
template <class Levels>
bool set_level(const audioqev1 &row, Levels &levels, const char *label) {
    if (!levels.contains(row.level)) {
        sgnalinc_data_inconsistent("AUDIOQEV1", label, row.level);
        return false;
    }
    levels[row.level] = decibels(row.db);
    return true;
}

bool load_level(const audioqev1 &row) {
    enum { handset, hands_free };
    if (row.type == handset) return set_level(row, QEV_RLR_hdset_mode, "handset level");
    // A row of another type, say 2, is accepted without being stored, so it doesn't end the
    // reading.
    return row.type != hands_free || set_level(row, QEV_RLR_hdsfree_mode, "handfree level");
}

void set_loudness(const audioqev2 &row) {
    QEV_SLR_for_analogic_call = decibels(row.SLR_analogic);
    QEV_SLR_for_numeric_call = decibels(row.SLR_numeric);
    QEV_IP_STMR_handset_call = decibels(row.IP_STMR_handset);
    QEV_IP_STMR_headset_call = decibels(row.IP_STMR_headset);
    QEV_JQ_STMR_handset_ana_call = decibels(row.JQ_STMR_handset_ana);
    QEV_JQ_STMR_handset_num_call = decibels(row.JQ_STMR_handset_num);
    QEV_JQ_STMR_headset_ana_call = decibels(row.JQ_STMR_headset_ana);
    QEV_JQ_STMR_headset_num_call = decibels(row.JQ_STMR_headset_num);
}

// The third word alone makes no password.
QevPassword password_of(const std::array<std::int32_t, 4> &words) {
    // The length is 16, the size of four 32-bit words, or 0. The words {0, 0, 5, 0} are kept but
    // get length 0.
    return {words, byte((words[0] | words[1] | words[3]) != 0 ? sizeof words : 0)};
}

// By the column set_type.
constexpr displang_compatibility *compatibilities[] = {
    &kosu_displang_compatibility, &qev_a_displang_compatibility, &qev_bcd_displang_compatibility,
    &ope_qdw_displang_compatibility};

void load_compatibility(const langcomp_table &row) {
    // A row for an unknown kind of set is passed over silently, whereas a wrong lang_type below
    // traps.
    if (row.set_type < 0 || row.set_type >= std::ssize(compatibilities)) return;
    auto &types = (*compatibilities[row.set_type])[row.displang];
    // The set has eight bits, so lang_type must lie between 0 and 7.
    if (row.lang_type < 0 || row.lang_type >= static_cast<int>(types.size())) trap();
    types[row.lang_type] = row.compatib != 0;
}

}  // namespace

void ini_ralqev() {
    qev_param_table row;
    load_rows(
        row, "QEV_PARAM", [&] { load_parameters(row); },
        [&] { sgnalinc_longjmp("QEV_PARAM", "nulog", row.nulog); });
}

void ini_ralgrindu() {
    grindu_param_table row;
    load_rows(
        row, "GRINDU_PARAM",
        [&] {
            const ralpost_qev *phone = phone_part(find_station(row.nulog));
            // take_class reaches through the sip pointer, so this must be known before it is
            // called. The incident tells the cases apart: attribute 3 for a station that is no SIP
            // extension, 0 for a class out of range.
            const bool is_sip = phone != nullptr && phone->sip != nullptr;
            if (!is_sip || !take_class(row.PhoneCosId, phone->sip->PhoneCosId))
                sgnalinc_data_inconsistent("GRINDU_PARAM", "nulog", row.nulog,
                                           {{"Attribut", is_sip ? nothing_refused : no_sip_extension}});
        },
        [&] { sgnalinc_longjmp("GRINDU_PARAM", "nulog", row.nulog); });
}

void ini_phonecosqev() {
    // Room is made before the first row, as load_phone_class writes by index. Without memory
    // COSPHONE is not read.
    if (!p_qev_phone_cos.allocate(0, phone_classes - 1)) return report_no_memory("COSPHONE");
    qev_phonecos_table row;
    load_rows(
        row, "COSPHONE", [&] { load_phone_class(row); },
        [&] { sgnalinc_longjmp("COSPHONE", "Phone Cos Id", row.PhoneCosId); });
}

void ini_grinduphonecos() {
    // This table is allocated apart from that of COSPHONE, so one can fail while the other is
    // filled.
    if (!p_grindu_phone_cos.allocate(0, phone_classes - 1)) return report_no_memory("GRINDUCOS");
    grindu_phonecos_table row;
    load_rows(
        row, "GRINDUCOS", [&] { load_sip_class(row); },
        [&] { sgnalinc_longjmp("GRINDUCOS", "Grindu Phone Cos Id", row.PhoneCosId); });
}

void ini_custom_data() { set_Custom_Files_List(); }

void ini_audioqev() {
    // Both tables get default values first, and the rows of AUDIOQEV1 overwrite them level by
    // level. A level without a row therefore keeps its default: -127 for the handset; for
    // hands-free, 5 dB per level, from -20 at level 1 to 25 at level 10.
    QEV_RLR_hdset_mode = all_entries<handset_levels>(std::int8_t{-127});
    QEV_RLR_hdsfree_mode = {{-20, -15, -10, -5, 0, 5, 10, 15, 20, 25}};
    audioqev1 level;
    // The count is kept for the check at the end of the step, after AUDIOQEV2 has been read.
    const int levels = load_rows(
        level, "AUDIOQEV1", [&] { return load_level(level); },
        [&] { sgnalinc_longjmp("AUDIOQEV1", "Audio qev paths", level.level); });

    // Fixed here; no column sets it.
    QEV_feedbacktone_level = -20;
    audioqev2 row;
    set_loudness(row);  // all 0 without a row
    load_rows(
        row, {"AUDIOQEV2", exactly, 1}, [&] { set_loudness(row); },
        [&] { sgnalinc_longjmp("AUDIOQEV2", "Others audio qev parameters", row.SLR_analogic); });
    // 22 rows are the 12 handset levels and the 10 hands-free levels. A negative answer from
    // load_rows is reported as 0 rows.
    report_row_count({"AUDIOQEV1", exactly, 22}, std::max(levels, 0));
}

void ini_tempo_qev() {
    constexpr int telbox_timer = 330;
    // The timer counts in tenths of a second, and the division drops the rest: 305 becomes 30.
    qev_telbox_timeout = static_cast<std::int16_t>(tabtemp[telbox_timer] / 10);
}

void ini_iplumen() {
    // IPLUMEN may be empty, so the values that hold without a row are set first: no passwords, and
    // 500 for the timer.
    QEV_password_a = QEV_password_bcd = {};
    // The salt comes from a setting, so a row of IPLUMEN doesn't change it.
    QEV_mmi_salt = administration_salt.value();
    arp_spoofing_timer = 500;
    iplumen_table row;
    load_rows(
        row, {"IPLUMEN", at_most, 1},
        [&] {
            QEV_password_a = password_of({row.passwd1_a, row.passwd2_a, row.passwd3_a, row.passwd4_a});
            QEV_password_bcd =
                password_of({row.passwd1_bcd, row.passwd2_bcd, row.passwd3_bcd, row.passwd4_bcd});
            arp_spoofing_timer = row.arp_spoof_timer;
        },
        [] { sgnalinc_longjmp("IPLUMEN", "IP lumen parameters", 0); });
}

void ini_langcomp() {
    // The tables are emptied first, so a language pair that no row names counts as not compatible.
    for (displang_compatibility *table : compatibilities) *table = {};
    langcomp_table row;
    load_rows(
        row, {"LANGCOMP", exactly, 176}, [&] { load_compatibility(row); },
        [&] {
            sgnalinc_longjmp("LANGCOMP", "set_type", row.set_type,
                             {{"lang_type", row.lang_type}, {"displang", row.displang}});
        });
}

void ini_qev_diff() {
    qev_diff = newtel<c_qev_diffus>();
    // After a failure qev_diff stays null, and the incident is the only sign of it.
    if (qev_diff == nullptr) sgnalinc_newtel("qev_diff", "pointer", "qev_diff");
}
