// What an operator's set shows of call distribution: soft keys, which are entries of its repertory that dial
// the prefix of call distribution and a code, and the icons of its function keys.
//
// The operator's record may be of another family than the set under it: what it lacks is not written.
#pragma once

#include "terminals/key_record.h"
#include "terminals/station.h"

// Whether an entry of a repertory is such a soft key: on a set at which operators log on, on an operator's
// station, on either. False for null.
bool ReservProACDV2Sfk(const poste_tel *station, int entry);
bool ReservACDV2OperatorSfk(const poste_tel *station, int entry);
inline bool ReservACDV2Softkey(const poste_tel *station, int entry) {
    return ReservProACDV2Sfk(station, entry) || ReservACDV2OperatorSfk(station, entry);
}

// The parts of an entry. Only some types of sets keep a label.
void setRepType(int nulog, int entry, std::uint8_t type);
void setRepNumber(int nulog, int entry, const char *number);
void setRepMnemo(int nulog, int entry, const char *label);

// `text` is the index of the label among the display texts of call distribution.
void ACD_CreateASoftkey(int nulog, int code, int text, int entry, bool active);

// The soft keys that fit the operator's role and station state; nothing on a set without soft keys.
void ACD_InitOperatorSoftkey(int nulog);

// What has led to a new display. The values are named by what they do to the icons.
enum typ_ACD2_Action : std::uint8_t {
    action_resets_headset = 1,
    action_keeps_reception = 2,
    action_keeps_reception_too = 3,
};
void SetIconeOperator(int nulog, typ_ACD2_Action action);

// Switches on the operator's headset key, as a group does that demands headsets. The set then uses the
// headset if he is in distribution, or if it is a KKWE set whose key says so.
void force_headset(int nulog, typ_keyinfo &key);

// Asked by the running exchange.
bool ACDPrefixUndefined();

void ResetASoftkey(int nulog, int entry);

void ResetSoftkey(int nulog);
void SetSoftkeyOperator(int nulog);  // resets them and makes them anew

// Soft keys, keys and icons, as far as the set has them.
void SetOperatorDisplay(int nulog, typ_ACD2_Action action);

// Gives the headset key of all agents of a group who are in distribution the state `icon`, and has it shown.
void ACD_icone_pg_headset(int pg, int icon);
