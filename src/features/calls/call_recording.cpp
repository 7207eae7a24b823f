/*
 * Keeps two kinds of recording state: which equipment each time slot of the local and remote
 * boards records, and, in a station's `csta_recording`, how that station is recorded, with its
 * logger, ports and beep. The slot functions go through position_at, which turns a board and slot
 * into a position or null; null reads as -1 and swallows writes. In a position, `number` says that
 * the slot is set up and `recorded` who uses it; the functions here change `recorded` and leave
 * `number` alone. The setters and getters of a station index ptdopost directly, whereas the
 * questions about a device look the station up first.
 */
#include "features/calls/call_recording.h"

#include <algorithm>

#include "base/byte.h"
#include "features/csta_options.h"
#include "iptel/servers/ip_tables.h"
#include "terminals/services/recording.h"

namespace {

constexpr int nothing_recorded = -1;

// The search ends at the first board with this crystal and coupler, even when the slot is out of
// its range. Places in the list may be null and are stepped over.
recorded_position *position_at(const recorded_boards &boards, int crystal, int coupler, int slot) {
    for (recorded_board *board : boards)
        if (board != nullptr && board->crystal == crystal && board->coupler == coupler)
            return board->positions.contains(slot) ? &board->positions[slot] : nullptr;
    return nullptr;
}

// The first position of the boards that passes a test.
recorded_position *find_position(const recorded_boards &boards, auto test) {
    // When several positions pass, the one on the earliest board of the list is taken.
    for (recorded_board *board : boards) {
        if (board == nullptr) continue;
        if (auto *found = std::ranges::find_if(board->positions, test); found != board->positions.end())
            return found;
    }
    return nullptr;
}

// Matching positions in both lists go back to -1 but keep their number, so they stay set up for
// the next recording.
void stop_recording(auto of_equipment) {
    for (const recorded_boards *boards : {&NICE_Remote_Resources_List, &NICE_Local_Resources_List})
        for (recorded_board *board : *boards) {
            if (board == nullptr) continue;
            for (recorded_position &position : board->positions)
                if (of_equipment(position.recorded)) position.recorded = nothing_recorded;
        }
}

// Values below 1 count as nothing recorded: a position that holds 0 answers -1, one that holds 102
// answers 102.
int recorded_at(const recorded_position *position) {
    return position != nullptr && position->recorded >= 1 ? position->recorded : nothing_recorded;
}

void record_at_position(recorded_position *position, int neqt) {
    if (position != nullptr) position->recorded = neqt;
}

bool has_number(const recorded_position &position) { return !position.number.empty(); }
bool is_numbered(const recorded_position *position) { return position != nullptr && has_number(*position); }

// There is no null check, so the caller must know that the station exists.
recording_data &recording_of(int nulog) { return ptdopost[nulog]->zd.csta_recording; }

}  // namespace

int checkLocalResourcesUsed(int crystal, int coupler, int slot) {
    return recorded_at(position_at(NICE_Local_Resources_List, crystal, coupler, slot));
}

int checkRemoteResourcesUsed(int crystal, int coupler, int slot) {
    return recorded_at(position_at(NICE_Remote_Resources_List, crystal, coupler, slot));
}

void memoRecordedNeqt_Local(int crystal, int coupler, int slot, int neqt) {
    record_at_position(position_at(NICE_Local_Resources_List, crystal, coupler, slot), neqt);
}

void memoRecordedNeqt(int crystal, int coupler, int slot, int neqt) {
    record_at_position(position_at(NICE_Remote_Resources_List, crystal, coupler, slot), neqt);
}

// One equipment may stand at several slots, on boards of both lists; all of them are released, not
// just the first.
void razRecordedNeqt(int neqt) {
    stop_recording([neqt](int recorded) { return recorded == neqt; });
}

void resetRecordedNeqt() {
    stop_recording([](int) { return true; });
}

bool RecordingDansLocalList(int crystal, int coupler, int slot) {
    return is_numbered(position_at(NICE_Local_Resources_List, crystal, coupler, slot));
}

bool RecordingDansRemoteListEtTtraducteur(int crystal, int coupler, int slot) {
    return is_numbered(position_at(NICE_Remote_Resources_List, crystal, coupler, slot));
}

bool LocalRecordingListVide() { return find_position(NICE_Local_Resources_List, has_number) == nullptr; }
bool RemoteRecordingListVide() { return find_position(NICE_Remote_Resources_List, has_number) == nullptr; }

bool getRecordingMcdu(int neqt, BTYRQ_numunpack_TA1D *number, bool withNumber) {
    const poste_tel *station = station_on(neqt);
    // Free positions hold -1 themselves, so without the first test a question about -1 would find
    // a free slot that has a number. A station with a local recording is refused whatever the
    // remote boards hold.
    if (neqt == nothing_recorded || (station != nullptr && station->zd.neqt_local_recording != 0))
        return false;
    const recorded_position *found =
        find_position(NICE_Remote_Resources_List, [neqt](const recorded_position &position) {
            // Both conditions apply to the same position: a slot without a number is passed over,
            // and the search can still reach a numbered one that records the equipment.
            return position.recorded == neqt && has_number(position);
        });
    // `number` is written only on success and when asked for; otherwise it keeps what the caller
    // had in it.
    if (found != nullptr && withNumber) *number = ToNumunpack(text_of(found->number).c_str());
    return found != nullptr;
}

// Being logged on as an agent plays no part here, so a recording can be stopped on a device where
// starting one would be refused.
bool isStopIpRecordingPossibleOnDevice(int nulog) {
    const poste_tel *station = find_station(nulog);
    return csta_data.dr_link_ip_support && station != nullptr && is_fixed_IP_QEV(station->zd.typterm_mao);
}

bool isIpRecordingPossibleOnDevice(int nulog) {
    if (!isStopIpRecordingPossibleOnDevice(nulog)) return false;
    const poste_tel &station = *ptdopost[nulog];
    // A station that is no ACD agent passes at once. An agent passes without an equipment, or with
    // `ip_flag` set.
    return !isACDAgentType(static_cast<typ_ACDTyp>(station.zd.typ_acd)) || station.neqt == -1 ||
           station.zd.ip_flag;
}

bool isLogOnAuthorizedWithIpRecord(int agent, int set) {
    // The set is examined only for an agent recorded over IP; any other agent may log on anywhere
    // as far as recording goes.
    return getRecordingType(agent) != ip_recording || isIpRecordingPossibleOnDevice(set);
}

bool IpRecordingLoggerListEmpty() { return std::ranges::none_of(Recording_IP_Logger, &t_IP_Address::is_set); }

bool IpRecordingLoggerInList(const t_IP_Address &address, std::uint8_t *index) {
    const auto found = std::ranges::find(Recording_IP_Logger, address);
    // `index` is written in both cases: the place in the list counted from 0, or -1, which byte
    // turns into 255.
    const bool listed = found != Recording_IP_Logger.end();
    *index = byte(listed ? static_cast<int>(found - Recording_IP_Logger.begin()) : -1);
    return listed;
}

// The parameters are int so that -1 can mean none: it is stored as 255 for the logger and 65535
// for a port.
void setIpRecordingDataDevice(int nulog, int logger, int port1, int port2) {
    recording_data &data = recording_of(nulog);
    data.type = ip_recording;
    data.logger = byte(logger);
    data.port1 = static_cast<std::uint16_t>(port1);
    data.port2 = static_cast<std::uint16_t>(port2);
}

void resetIpRecordingDataDevice(int nulog) {
    // The order matters, because this call also sets the type to ip_recording. Were the type
    // cleared first, the station would stay marked as recorded over IP, with logger 255 and ports
    // 65535.
    setIpRecordingDataDevice(nulog, -1, -1, -1);
    setRecordingType(nulog, no_recording);
}

bool getIpRecordingDataDevice(int nulog, std::uint8_t &logger, std::uint16_t &port1, std::uint16_t &port2) {
    const recording_data &data = recording_of(nulog);
    // When this fails, the three outputs keep their former values.
    if (data.type != ip_recording) return false;
    logger = data.logger;
    port1 = data.port1;
    port2 = data.port2;
    return true;
}

void setRecordingType(int nulog, t_recordingType type) { recording_of(nulog).type = type; }
t_recordingType getRecordingType(int nulog) { return recording_of(nulog).type; }

void setIpBeepDataDevice(int nulog, int slot, int presence, int silence) {
    recording_data &data = recording_of(nulog);
    data.beep_slot = byte(slot);
    data.beep_presence = static_cast<std::uint16_t>(presence);
    data.beep_silence = static_cast<std::uint16_t>(silence);
}

bool isIpBeepStartedOnDevice(int nulog) {
    constexpr int first_beep_slot = 21, last_beep_slot = 30;
    const int slot = recording_of(nulog).beep_slot;
    // Both ends count as started. After resetIpBeepDataDevice the slot is 255, which lies outside
    // the range and so reads as not started.
    return slot >= first_beep_slot && slot <= last_beep_slot;
}

void resetCstaRecording(int nulog) { initCstaRecording(&ptdopost[nulog]->zd); }
