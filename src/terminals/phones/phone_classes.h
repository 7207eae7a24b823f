// Classes of service of IP phones: what their screens show, how they ring, what their users may do.
#pragma once

#include "base/remanent_table.h"
#include "base/text.h"

constexpr int phone_classes = 32;

struct QevPhoneCos {
    bool RightHomePage = true, RightHomeBar = true;
    bool CbnDisplayName = false, DisplayEncryptedCom = false, DisplaySupervState = false;
    bool ShowTopInfoPage = false, PosTopPersoPage = false, DisplayNoAnswCall = false;
    bool HideKeyForwardMevo = false, DisPersoPageOffHook = false;
    bool KeepRTPFlow = false, bluetoothEnabled = false, TransparentReboot = false, NoDialPadRotation = false;
    bool HideServicesLists = false;
    std::uint8_t RingingCadencing = 0, StateLedMsg = 0, AuthorizedIME = 0, StatePCPort = 0, SkinNumber = 0;
    std::uint8_t SecondCallRingType = 0, StableMode = 0;
    std::int16_t Reserv3 = 0;
    base_string<12> prsappid;    // application of the presentation server
    base_string<27> MelodyFile;  // names the customisation files of the class
};
inline remanent_table<QevPhoneCos> p_qev_phone_cos;

// Of SIP extensions.
struct GrinduPhoneCos {
    bool DisplayUTF8 = true, DisplayInfoCS = true;
    bool Bit_Reserv2 = false, Bit_Reserv3 = true, Bit_Reserv4 = false, Bit_Reserv5 = true;
    bool Bit_Reserv6 = false, Bit_Reserv7 = true;
    std::int16_t GrinduCosReserv[4] = {};
};
inline remanent_table<GrinduPhoneCos> p_grindu_phone_cos;
