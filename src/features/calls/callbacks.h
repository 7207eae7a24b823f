// Callback requests and waiting messages, in the zones of features/callback_zones.h. A `zone` that is passed
// by pointer is the field in which a station or hunt group holds its zone: it is set when one is taken, and
// becomes 0 when that is given back. A requester is a station or, on another node, a number.
#pragma once

#include <cstdint>

#include "features/callback_zones.h"

// Asked by the running exchange.

// Whether a holder has room for a request; one without zone gets one. Where a station may have only one
// callback, a second is refused unless it is `anotherRequest`.
bool rap_pos(bool anotherRequest, std::int16_t *zone);

// A zone that is not in use is reported by the first two, and they answer false.
bool zrokdeur(int zone);  // holds no callback that its holder has asked for
bool zrlib(int zone);     // has a free entry
bool aucunrap(int zone);  // has only free entries

// Whether there is a free zone. A first free one that is in use is reported, and the chain is searched anew.
bool okzrapp();
void search_idx_raplib();  // finds the head of the free chain from its end

void delete_rapmes(std::int16_t *zone, int entry);  // the last entry takes the zone with it
void zero_rap(int nulog);  // sets `lampmess` by the entries of a station, and gives an empty zone back

// Enter a request. In a full zone it replaces the last one.
void krv3_memorap(int zone, typ_rap kind, int nuloarap, int nutoarap);
void krv3_memorap(int zone, typ_rap kind, const BTYRQ_abpqmcdu_TA1D &number);

// Whether a station has a request. One port of the voice mail stands for all of its hunt group.
bool exi_rappel(int nulog, int requester, typ_rap kind);
bool exis_rappel(int nulog, const BTYRQ_abpqmcdu_TA1D &number, typ_rap kind);

// Leave a message for a station and light its lamp. True too when it is there already; false when there is no
// room, and for stations on an S0 bus.
bool memomssa(int requester, int nulog, typ_rap kind, int nutoarap);
bool memomssa_nulog(int nulog, const BTYRQ_abpqmcdu_TA1D &number, typ_rap kind);
bool memomssa(int neqt, const BTYRQ_abpqmcdu_TA1D &number, typ_rap kind);

// Erase the messages of a requester, and put the lamp out; true when there were any.
bool ef_mssag(int nulog, int requester);
bool ef_mssag_nulog(int nulog, const BTYRQ_abpqmcdu_TA1D &number);
bool ef_mssag(int neqt, const BTYRQ_abpqmcdu_TA1D &number);
// The same in the other rooms of a station's suite.
void suit_ef_messag(int neqt, int requester);
void suit_ef_messag(int neqt, const BTYRQ_abpqmcdu_TA1D &number);
void suit_ef_messag_nulog(int nulog, const BTYRQ_abpqmcdu_TA1D &number);

bool mess_rap_voc(int nulog);  // all its messages, if any, are of the voice mail

// Erase one request, and its messages in the suite of the holder's equipment (-1 none).
void effrap(std::int16_t *zone, typ_rap kind, int requester, int neqt);
void effrap(std::int16_t *zone, typ_rap kind, const BTYRQ_abpqmcdu_TA1D &number, int neqt);

// Gives a zone back, and erases what the other sides of its requests hold of `requester` and of `other` (-1
// none). Traps for a request on a trunk group that does not exist.
void wipe_rappel(std::int16_t *zone, int requester, int other);

// Take the first zone of a station, an equipment or a trunk out of a trunk group's chain, and free it.
void efrapfais(std::int16_t *head, int nulog);
void efrapfais_term(std::int16_t *head, int neqt);
void efrapfais_jct(std::int16_t *head, int trunk);
