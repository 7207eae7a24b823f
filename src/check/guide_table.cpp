/*
 * Puts guide entries into the state of a guide that is not set.
 */
#include "check/guide_table.h"

// The tone, next and the fields of voice guides keep their values.
void init_default_guide(guide_entry &guide) {
    constexpr std::int16_t default_backup_tone = 19;
    guide.type = guide_not_set;
    guide.type_as_read = 0;
    guide.backup_tone = default_backup_tone;
    guide.spare_word = -1;
    guide.spare_byte = 0;
}

void init_default_guide_tbl() {
    for (guide_entry &guide : guide_tbl) init_default_guide(guide);
}
