/*
 * Works out which entries of `tb_file_distri` belong to an owner and a type of call, and fills in
 * those entries on the way. The table holds the blocks of the consoles first, then those of the
 * groups, then one for each entity, and the overflow blocks at the end. A template gives the place
 * inside a block, and `build_files` adds the start of the block and copies the priorities.
 * `tb_prio_pcot` therefore has to be filled before files are asked for. Consoles and groups
 * remember their block in `file_block`, while that of an entity follows from its number.
 */
#include "attendant/consoles/distribution_files.h"

#include <algorithm>
#include <vector>

#include "attendant/attendant_groups.h"
#include "attendant/attendants.h"
#include "attendant/entities.h"
#include "base/byte.h"
#include "check/general_data.h"
#include "check/maxima.h"

namespace {

// The files of a type of call, by their place in the owner's block: `count` of them from `offset` on, for the
// priority slots from `slot` on.
struct file_template {
    int slot, count, offset;
};

// clang-format off
constexpr bounded_array<file_template, 0, console_call_types - 1> console_templates{{
    {0, 4, 38}, {0, 2, 42}, {2, 4, 44}, {0, 4, 48}, {2, 2,  0}, {0, 2,  2}, {4, 2,  4},  //  0 to  6
    {0, 2,  6}, {0, 2,  8}, {0, 6, 10}, {0, 2, 16}, {0, 1, 52}, {0, 1, 18},              //  7 to 12
    {0, 2, 19}, {0, 2, 21}, {0, 2, 23}, {0, 1, 25}, {0, 6, 26}, {0, 6, 32},              // 13 to 18
}};
// Within a template array the ranges must not overlap and must fill the block exactly. Here they
// cover 0 to 33, which is `group_block`. A changed count or offset has to be matched in the block
// size.
constexpr bounded_array<file_template, 0, group_call_types - 1> group_templates{{
    {0, 4, 19}, {0, 2, 23}, {2, 4, 25}, {0, 4, 29}, {2, 2,  0}, {0, 2,  2}, {4, 2,  4},  //  0 to  6
    {0, 2,  6}, {0, 2,  8}, {0, 6, 10}, {0, 2, 16}, {0, 1, 33}, {0, 1, 18},              //  7 to 12
}};
constexpr bounded_array<file_template, first_entity_call_type, last_entity_call_type> entity_templates{{
    {0, 4,  0}, {0, 2,  4}, {2, 4,  6}, {0, 4, 10},
}};
// clang-format on

constexpr int console_block = 53, group_block = 34, entity_block = 14;
constexpr int group_blocks = 50;
constexpr int first_group_file = max_consoles * console_block;
constexpr int first_entity_file = first_group_file + group_blocks * group_block;

// `kind` is what all these files have in common.
call_files build_files(const file_template &shape, int block_start, int row, distribution_file kind) {
    call_files files;
    files.fill(-1);
    for (int i = 0; i < shape.count; ++i) {
        const int slot = shape.slot + i;
        files[slot] = block_start + shape.offset + i;
        kind.priority = tb_prio_pcot[row][slot];
        tb_file_distri[files[slot]] = kind;
    }
    return files;
}

distribution_file file_of(int owner, int type, bool overflow = false) {
    return {-1, static_cast<std::int16_t>(owner), overflow, byte(type)};
}

int block_of(const auto &owners, int number, int blocks) {
    auto *owner = owners[number];
    // The block is stored in the owner's record, so the record must be in its table before files
    // are asked for.
    if (owner == nullptr) trap();
    if (owner->file_block != -1) return owner->file_block;
    std::vector<bool> held(blocks);
    for (const auto *other : owners)
        if (other != nullptr && other->file_block != -1) held[other->file_block] = true;
    owner->file_block =
        static_cast<std::int16_t>(std::find(held.begin(), held.end() - 1, false) - held.begin());
    return owner->file_block;
}

// Bit 0 stands for the first template of the array, whatever number its type has. For consoles,
// mask 5 picks types 0 and 2 and gives 4 + 4 = 8.
int count_files(const auto &templates, std::uint32_t mask) {
    int files = 0;
    for (const file_template &shape : templates) {
        if ((mask & 1) != 0) files += shape.count;
        mask >>= 1;
    }
    return files;
}

}  // namespace

int nb_distribution_files() {
    return first_entity_file + entity_block * (currMaxEntity + overflow_blocks) + 1;
}

call_files get_att_files(int console, int type) {
    const int start = console_block * block_of(tabopc, console, max_consoles);
    return build_files(console_templates[type], start, type, file_of(-1, type));
}

call_files get_att_grp_files(int group, int type) {
    const int start = first_group_file + group_block * block_of(tb_gpe_ope, group, group_blocks);
    return build_files(group_templates[type], start, type, file_of(-1, type));
}

call_files get_entity_files(int entity, int type, int overflow_block) {
    const bool overflow = overflow_block != 0;
    // Overflow blocks count from 1 and follow the last entity: with 100 entities, block 1 is at
    // place 100. The priorities are still those of the entity itself.
    const int block = overflow ? currMaxEntity - 1 + overflow_block : entity;
    return build_files(entity_templates[type], first_entity_file + entity_block * block,
                       priority_row(entity, type), file_of(entity, type, overflow));
}

int get_att_nb_files(std::uint32_t mask) { return count_files(console_templates, mask); }
int get_att_grp_nb_files(std::uint32_t mask) { return count_files(group_templates, mask); }
int get_entity_nb_files(std::uint32_t mask) { return count_files(entity_templates, mask); }
