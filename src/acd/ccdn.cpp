#include "acd/ccdn.h"

int ACD_CCDnGetLogNum(const char *number, std::int16_t *node) {
    const BTYRQ_abpqmcdu_TA1D searched = conv_char_en_mcdu(number);
    if (searched.empty() || conv_mcdu_en_char(searched) != number) return -1;
    for (int i = pt_tab_ccdn.lowest(); i <= pt_tab_ccdn.highest(); ++i) {
        const ccdn_entry *entry = pt_tab_ccdn[i];
        if (entry == nullptr || !(entry->numan == searched)) continue;
        if (node != nullptr) *node = entry->node;
        return i;
    }
    return -1;
}
