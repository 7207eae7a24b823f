#include "terminals/services/recording.h"

#include <algorithm>

#include "base/remanent_memory.h"

namespace {

recorded_board **find_board(recorded_boards &boards, int crystal, int coupler) {
    return std::find_if(boards.begin(), boards.end(), [&](const recorded_board *board) {
        return board != nullptr && board->crystal == crystal && board->coupler == coupler;
    });
}

}  // namespace

recording_answer insertNiceRecordMcdu(recorded_boards &boards, const char *number, int crystal, int coupler,
                                      int position) {
    if (!decltype(recorded_board::positions)::contains(position)) return recording_refused;
    recorded_board **board = find_board(boards, crystal, coupler);
    if (board == boards.end()) {
        board = std::find(boards.begin(), boards.end(), nullptr);
        if (board == boards.end()) return too_many_recorded_boards;
        *board = newtel<recorded_board>();
        if (*board == nullptr) return no_memory_for_recording;
        (*board)->crystal = static_cast<std::int16_t>(crystal);
        (*board)->coupler = static_cast<std::int16_t>(coupler);
    }
    recorded_position &recorded = (*board)->positions[position];
    if (!recorded.number.empty()) return recording_refused;
    recorded.number = conv_char_en_mcdu(number);
    return recording_done;
}

recording_answer deleteNiceRecordMcdu(recorded_boards &boards, const char *number, int crystal, int coupler,
                                      int position) {
    recorded_board **board = find_board(boards, crystal, coupler);
    if (board == boards.end()) return recording_done;
    auto &positions = (*board)->positions;
    if (!positions.contains(position) || !(positions[position].number == conv_char_en_mcdu(number)))
        return recording_refused;
    positions[position] = {};
    if (std::all_of(positions.begin(), positions.end(), [](auto &p) { return p.number.empty(); })) {
        freetel(*board);
        *board = nullptr;
    }
    return recording_done;
}
