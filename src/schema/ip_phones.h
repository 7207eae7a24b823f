// What the screens, keys and sound of IP phones are like.
#pragma once

#include "sql/cql_table.h"

// Settings of an IP phone.
struct qev_param_table : cql_table {
    cql_smallint nulog{this, "nulog", unique};
    cql_smallint AppliCosId{this, "AppliCosId"};
    cql_smallint PhoneCosId{this, "PhoneCosId"};
    cql_smallint DefHomePage{this, "DefHomePage"};
    cql_char AppliId{this, "AppliId", 4};
    cql_smallint DefaultIME{this, "DefaultIME"};
    cql_smallint SilentMode{this, "SilentMode"};
    cql_smallint ProgressMode{this, "ProgressMode"};
    cql_smallint NbBeepRing{this, "NbBeepRing"};
    cql_smallint ExternRing{this, "ExternRing"};
    cql_smallint BossRing{this, "BossRing"};
    cql_smallint PriorityRing{this, "PriorityRing"};
    cql_smallint JackDevice{this, "JackDevice"};
    cql_smallint UsbDevice{this, "UsbDevice"};
    cql_smallint ReferenceKOSU{this, "ReferenceKOSU"};
    explicit qev_param_table(const char *name = "QEV_PARAM") : cql_table(name) {}
};

// Classes of service of IP phones.
struct qev_phonecos_table : cql_table {
    cql_smallint PhoneCosId{this, "PhoneCosId", unique};
    cql_smallint RightHomePage{this, "RightHomePage"};
    cql_smallint RightHomeBar{this, "RightHomeBar"};
    cql_smallint RingingCadencing{this, "RingingCadencing"};
    cql_smallint StateLedMsg{this, "StateLedMsg"};
    cql_smallint CbnDisplayName{this, "CbnDisplayName"};
    cql_smallint DisplayEncryptedCom{this, "DisplayEncryptedCom"};
    cql_smallint DisplaySupervState{this, "DisplaySupervState"};
    cql_smallint ShowTopInfoPage{this, "ShowTopInfoPage"};
    cql_smallint PosTopPersoPage{this, "PosTopPersoPage"};
    cql_smallint StatePCPort{this, "StatePCPort"};
    cql_smallint Reserv3{this, "Reserv3"};
    cql_smallint SecondCallRingType{this, "SecondCallRingType"};
    cql_smallint StableMode{this, "StableMode"};
    cql_char MelodyFile{this, "MelodyFile", 12};
    cql_smallint AuthorizedIME{this, "AuthorizedIME"};
    cql_smallint DisplayNoAnswCall{this, "DisplayNoAnswCall"};
    cql_smallint HideKeyForwardMevo{this, "HideKeyForwardMevo"};
    cql_smallint DisPersoPageOffHook{this, "DisPersoPageOffHook"};
    cql_char PhoneCosName{this, "PhoneCosName", 20};
    cql_smallint KeepRTPFlow{this, "KeepRTPFlow"};
    cql_smallint bluetoothEnabled{this, "bluetoothEnabled"};
    cql_smallint TransparentReboot{this, "TransparentReboot"};
    cql_smallint HideServicesLists{this, "HideServicesLists"};
    cql_char prsappid{this, "prsappid", 4};
    cql_smallint SkinNumber{this, "SkinNumber"};
    cql_smallint NoDialPadRotation{this, "NoDialPadRotation"};
    explicit qev_phonecos_table(const char *name = "COSPHONE") : cql_table(name) {}
};

// The class of service of a SIP extension.
struct grindu_param_table : cql_table {
    cql_smallint nulog{this, "nulog", unique};
    cql_smallint PhoneCosId{this, "PhoneCosId"};
    explicit grindu_param_table(const char *name = "GRINDU_PARAM") : cql_table(name) {}
};

// Classes of service of SIP extensions.
struct grindu_phonecos_table : cql_table {
    cql_smallint PhoneCosId{this, "PhoneCosId", unique};
    cql_smallint DisplayUTF8{this, "DisplayUTF8"};
    cql_smallint DisplayInfoCS{this, "DisplayInfoCS"};
    cql_smallint Bit_Reserv2{this, "Bit_Reserv2"};
    cql_smallint Bit_Reserv3{this, "Bit_Reserv3"};
    cql_smallint Bit_Reserv4{this, "Bit_Reserv4"};
    cql_smallint Bit_Reserv5{this, "Bit_Reserv5"};
    cql_smallint Bit_Reserv6{this, "Bit_Reserv6"};
    cql_smallint Bit_Reserv7{this, "Bit_Reserv7"};
    cql_smallint GrinduCosReserv1{this, "GrinduCosReserv1"};
    cql_smallint GrinduCosReserv2{this, "GrinduCosReserv2"};
    cql_smallint GrinduCosReserv3{this, "GrinduCosReserv3"};
    cql_smallint GrinduCosReserv4{this, "GrinduCosReserv4"};
    explicit grindu_phonecos_table(const char *name = "GRINDUCOS") : cql_table(name) {}
};

// Applications that IP phones can be offered.
struct resappacc_table : cql_table {
    cql_char appli_id{this, "appli_id", 4, unique};
    cql_char appli_name{this, "appli_name", 16};
    explicit resappacc_table(const char *name = "RESAPPACC") : cql_table(name) {}
};

// Outside applications on the keys of a class of service.
struct cosappli_table : cql_table {
    cql_smallint appli_cos_id{this, "appli_cos_id", unique};
    cql_char appli_id{this, "appli_id", 4, unique};
    cql_smallint priority{this, "priority"};
    explicit cosappli_table(const char *name = "COSAPPLI") : cql_table(name) {}
};

// Built-in applications on the keys of a class of service.
struct cosintapp_table : cql_table {
    cql_smallint appli_cos_id{this, "appli_cos_id", unique};
    cql_smallint int_appli_id{this, "int_appli_id", unique};
    cql_smallint priority{this, "priority"};
    cql_char appli_cos_name{this, "appli_cos_name", 20};
    explicit cosintapp_table(const char *name = "COSINTAPP") : cql_table(name) {}
};

// Sound levels of IP phones.
struct audioqev1 : cql_table {
    cql_smallint type{this, "type", unique};
    cql_smallint level{this, "level", unique};
    cql_smallint db{this, "db"};
    explicit audioqev1(const char *name = "AUDIOQEV1") : cql_table(name) {}
};

// Loudness and side tone of IP phones.
struct audioqev2 : cql_table {
    cql_smallint SLR_analogic{this, "SLR_analogic", unique};
    cql_smallint SLR_numeric{this, "SLR_numeric"};
    cql_smallint IP_STMR_handset{this, "IP_STMR_handset"};
    cql_smallint IP_STMR_headset{this, "IP_STMR_headset"};
    cql_smallint JQ_STMR_handset_ana{this, "JQ_STMR_handset_ana"};
    cql_smallint JQ_STMR_handset_num{this, "JQ_STMR_handset_num"};
    cql_smallint JQ_STMR_headset_ana{this, "JQ_STMR_headset_ana"};
    cql_smallint JQ_STMR_headset_num{this, "JQ_STMR_headset_num"};
    explicit audioqev2(const char *name = "AUDIOQEV2") : cql_table(name) {}
};

// Languages that go together on a type of set.
struct langcomp_table : cql_table {
    cql_smallint set_type{this, "set_type", unique};
    cql_smallint lang_type{this, "lang_type", unique};
    cql_smallint displang{this, "displang", unique};
    cql_smallint compatib{this, "compatib"};
    explicit langcomp_table(const char *name = "LANGCOMP") : cql_table(name) {}
};
