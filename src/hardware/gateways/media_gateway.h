// What calls ask of the racks and couplers of media gateways. The racks themselves are told in rack.h, the
// countries in board_country.h.
#pragma once

#include "base/fixed_file.h"
#include "hardware/equipment.h"

// Asked by the running exchange.

// Main boards and ZVQ boards.
bool Is_Ewfs(int crystal, int coupler);
bool IsAZvq(int crystal, int coupler);
// Couplers that stand for a part of a board: of a ZVQ board, or of any.
bool IsAZvqVirtualCard(int crystal, int coupler);
bool IsAVirtualCardMG(int crystal, int coupler);

bool is_ZLB_crystal(int crystal);
bool only_one_QX_or_ZLB();  // fewer than two gateways or ZLB crystals, the voice mail's left out
bool MediaGateway_with_backup_activated(int crystal);
bool IsMuLaw(int crystal);

// The terminals of a ZVQ board's virtual couplers, as that board counts them.
void DataTranslateTermNbr(int crystal, int coupler, short &terminal);
// Do that to the terminal in the header of a message, unless it is counted so already, and to the one in the
// body of a data message.
void TranslateTermNbr(int crystal, int coupler, fixed_record &header);
void TranslateTermDataNbr(fixed_record &message, int crystal, int coupler);

// Whether a message is to be dropped because the coupler is a virtual one.
bool SupprimeMsg(int kind, const fixed_record &message, int crystal, int coupler);

// A terminal of the exchange that stands for the analog port of a main board, and where that is.
bool IsZAfu(int neqt);
physical_address z_afu_get_addrphy(int neqt);
