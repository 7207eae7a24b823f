/*
 * Tests numbers and guides against the translator and the guide table before distribution uses
 * them, and packs numbers into half bytes for the statistics.
 */
#include "acd/distribution/checks.h"

#include "acd/numbers.h"
#include "base/is_one_of.h"
#include "check/guide_table.h"
#include "translator/abbreviated_resolution.h"
#include "translator/number_classes.h"
#include "translator/translators.h"
#include "trunks/abbreviated_numbers.h"

namespace {

// 0 to 9 keep their value, A to D become 10 to 13, # becomes 15, and any other character 14.
int half_byte_of(char digit) {
    if (isAbrevDigit(digit)) return digit - '0';
    if (digit >= 'A' && digit <= 'D') return digit - 'A' + 10;
    return digit == '#' ? 15 : 14;
}

}  // namespace

bool ACD_CheckWtdAdd(const char *number) {
    if (*number == '\0') return true;
    const c_Tsl_Tsl_Status status = Tsl->Tsl_CH_Number(number, 1);
    return mcdu_auto_att(status) ||
           (mcdu_pg(status) && ACD_TypeProcGroup(status.info, pg_waiting_voice_servers));
}

bool AbvNumDef(int zone, int entry) {
    // A zone with a negative start index or without entries counts as missing.
    return tabtrnab.contains(zone) && tabtrnab[zone].index_deb >= 0 && tabtrnab[zone].nbr_noab >= 1 &&
           entry >= dir_area_min() && entry <= dir_area_max();
}

bool guide_synchro(t_dynvg_st status) { return is_one_of(static_cast<int>(status), {0, 2, 3, 4, 5}); }
bool guide_synchro(int guide) {
    return guide_tbl.contains(guide) && guide_synchro(t_dynvg_st{guide_tbl[guide].type});
}

bool ACD_GuideDynWQ(int guide) {
    constexpr int position_guide = 518;
    // The number is compared first, so the table is read only at that one place.
    return guide == position_guide && guide_tbl[guide].type == dynamic_guide &&
           guide_tbl[guide].dyn_guide == tells_position;
}

bool ACD_GuideDynWQAutorise(int guide, int rg) {
    return ACD_GuideDynWQ(guide) && ACD_RgGroupType(rg) == rg_waiting_queue;
}

void compressNum(std::string_view number, std::string *out) {
    *out += static_cast<char>(number.size());
    // An odd count leaves the last low half 0: "123" gives the bytes 3, 0x12, 0x30, and the count
    // in front shows that this 0 is no digit.
    for (std::size_t i = 0; i < number.size(); i += 2) {
        const int low = i + 1 < number.size() ? half_byte_of(number[i + 1]) : 0;
        *out += static_cast<char>(half_byte_of(number[i]) << 4 | low);
    }
}
