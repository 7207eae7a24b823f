// Which calls the outside recording system takes now: over the time slots of recording boards, of this node
// or of others, or over IP. A time slot outside 1 to 30, or of a board that is not listed, holds nothing.
#pragma once

#include <cstdint>

#include "base/digits.h"
#include "base/network_address.h"
#include "terminals/station.h"

// Asked by the running exchange.

// The equipment that a time slot records, -1 none.
int checkLocalResourcesUsed(int crystal, int coupler, int slot);
int checkRemoteResourcesUsed(int crystal, int coupler, int slot);
void memoRecordedNeqt_Local(int crystal, int coupler, int slot, int neqt);
void memoRecordedNeqt(int crystal, int coupler, int slot, int neqt);  // on a remote board
void razRecordedNeqt(int neqt);                                       // no slot records it any more
void resetRecordedNeqt();                                             // nor any other

// Whether a time slot has a number, and whether none has.
bool RecordingDansLocalList(int crystal, int coupler, int slot);
bool RecordingDansRemoteListEtTtraducteur(int crystal, int coupler, int slot);
bool LocalRecordingListVide();
bool RemoteRecordingListVide();

// Whether a remote time slot records an equipment that is not recorded here; `withNumber`: and under which.
bool getRecordingMcdu(int neqt, BTYRQ_numunpack_TA1D *number, bool withNumber);

// Over IP only the fixed IP phones are recorded, and only when the options of CSTA say so. Recording cannot
// start for an agent who is logged on at a set on a line.
bool isIpRecordingPossibleOnDevice(int nulog);
bool isStopIpRecordingPossibleOnDevice(int nulog);
bool isLogOnAuthorizedWithIpRecord(int agent,
                                   int set);  // an agent who is recorded so needs a set that can be

// The loggers that take such recordings.
bool IpRecordingLoggerListEmpty();
bool IpRecordingLoggerInList(const t_IP_Address &address, std::uint8_t *index);  // 255 when it is not

// The `csta_recording` of a station, which must exist.
void setIpRecordingDataDevice(int nulog, int logger, int port1, int port2);
void resetIpRecordingDataDevice(int nulog);
// False unless it is recorded over IP.
bool getIpRecordingDataDevice(int nulog, std::uint8_t &logger, std::uint16_t &port1, std::uint16_t &port2);
void setRecordingType(int nulog, t_recordingType type);
t_recordingType getRecordingType(int nulog);
void setIpBeepDataDevice(int nulog, int slot, int presence, int silence);
inline void resetIpBeepDataDevice(int nulog) { setIpBeepDataDevice(nulog, -1, -1, -1); }
bool isIpBeepStartedOnDevice(int nulog);
void resetCstaRecording(int nulog);
