// Voice guides: the announcements that the exchange plays. They share guide_tbl (check/guide_table.h) with
// the tones.
#pragma once

#include <array>
#include <cstdint>

#include "acd/boxes.h"
#include "base/remanent_table.h"
#include "base/text.h"

// The guides that tell a caller his position in a queue, and that speak digits.
constexpr int position_guide = 518, digit_guide = 520;

// The key of the first three is a language.
struct LangStructBox : Box {
    std::int16_t mess_nb = 0;
};
struct MessagePositionBox : Box {
    std::int16_t order = 0, lg_nb = 0, max_pos = 0;
    std::uint8_t def_lang = 0;
};
struct CCDnDigitStructBox : Box {
    std::int16_t lg_nb = 0;
    bool is_default = false;
};
struct WaitLevelBox : Box {  // its key is the level
    std::int16_t lowerAP = 0, vg = 0;
};

// A guide uses one of these: a language guide the first, a dynamic guide that of its kind.
struct guide_list {
    BasicList<LangStructBox> languages{60};
    BasicList<MessagePositionBox> positions{16};
    BasicList<CCDnDigitStructBox> digit_languages{17};
    BasicList<WaitLevelBox> waiting_levels{20};  // rising
};

// VG_DIGIT has the row that names the default language of digits, and that language.
inline bool Record0Found;
inline std::int16_t CCDn_def_lg_nb;

inline bounded_array<std::int32_t, 0, 2000> neqt_vg_emis;  // by guide: who plays it, -1 nobody
inline std::uint8_t vg_request_number;

// The guides in the flash memory of boards.
struct flash_guide {
    std::uint8_t language;
    base_string<14> file;
};
inline bounded_array<flash_guide, 1, 200> flash_zvg_sys_data;

// Step: reads V_GUIDE, LANGGUIDE, VGMESPOS, VG_DIGIT, FLSHVGLNG and WTD_GUIDE and fills guide_tbl and the
// above. Needs the boards.
void ini_v_guide();

// Asked by the running exchange.

// The languages of a guide as management shows them: in their order, then empty places.
struct language_parameter {
    std::int16_t language = -1, message = -1;
};
std::array<language_parameter, 60> SauvLang(const BasicList<LangStructBox> &languages);
