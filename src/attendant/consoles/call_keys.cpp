// Making a key of the types that it serves and sorting its files, then giving it up, then what makes keys
// anew: another group, changed files of an entity, changed priorities.
#include "attendant/consoles/call_keys.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "attendant/attendant_groups.h"
#include "attendant/consoles/console_keys.h"
#include "attendant/consoles/distribution_files.h"
#include "attendant/entities.h"
#include "base/byte.h"

namespace {

// Types of call that keys treat apart. The last four are served by computed keys.
constexpr int miscellaneous_calls = 12;
constexpr int calls_of_key_118 = 6, calls_on_keys = 13, calls_of_key_117 = 15, other_calls_of_key_117 = 17;
// These follow directly on the programmed keys, so a comparison with last_programmed_key tells the
// two sorts apart.
constexpr int first_computed_key = last_programmed_key + 1, second_computed_key = last_programmed_key + 2;
constexpr int all_calls_key = last_console_key;

constexpr std::uint32_t bit(int type) { return 1U << type; }
// The masks of an entity begin at its first type: first_entity_call_type is bit 0 there, not the
// bit that bit() would give.
constexpr std::uint32_t entity_bit(int type) { return 1U << (type - first_entity_call_type); }

att_console &console_record(int console) {
    if (tabopc[console] == nullptr) trap();
    return *tabopc[console];
}

entity_record &entity_of(int entity) {
    if (tb_entite[entity] == nullptr) trap();
    return *tb_entite[entity];
}

const att_group &group_record(int group) {
    if (tb_gpe_ope[group] == nullptr) trap();
    return *tb_gpe_ope[group];
}

const att_group &group_of(int console) { return group_record(tb_distri_cdt[console].group); }

// A list ends before its first -1, or at the end of the span when there is none.
key_entities listed(key_entities entities) {
    return entities.first(std::ranges::find(entities, -1, &Key_entity::entity) - entities.begin());
}

// Calls `visit` with the entity and the record of each type of call in the list.
void for_each_entity_type(key_entities entities, const auto &visit) {
    for (const auto &[number, mask] : listed(entities)) {
        entity_record &entity = entity_of(number);
        for (int type = first_entity_call_type; type <= last_entity_call_type; ++type)
            if ((mask & entity_bit(type)) != 0) visit(entity, entity.call_types[type]);
    }
}

// The files of a record are numbered from 1, the span from 0: the first of the span is files[1].
std::span<key_record::served_file> files_of(const key_record &record) {
    return {record.files.begin(), static_cast<std::size_t>(record.count)};
}

enum slot_choice { all_slots, even_slots, odd_slots };

// Odd slots begin at 1 and even ones at 0, both in steps of 2: of four slots the one choice takes
// 1 and 3, the other 0 and 2. Slots with -1 add nothing. The record must have room, which
// set_button provides by count_files.
void append_files(const call_files &files, key_record &record, slot_choice choice = all_slots) {
    int count = record.count;
    for (std::size_t slot = choice == odd_slots; slot < files.size(); slot += choice == all_slots ? 1 : 2)
        if (files[slot] != -1) record.files[++count] = {files[slot], false};
    record.count = count;
}

// The key that takes all calls has only half the files of some types.
slot_choice slots_on(int key, int type) {
    if (key != all_calls_key) return all_slots;
    if (type == calls_on_keys || type == calls_of_key_117) return odd_slots;
    return type == other_calls_of_key_117 ? even_slots : all_slots;
}

// Marks where a new priority begins, so the files must be sorted: priorities 2, 2, 5 give true,
// false, true. Starting from -1 makes the first file begin a level.
void mark_prio_changes(key_record &record) {
    int former = -1;
    for (key_record::served_file &served : files_of(record)) {
        const int priority = tb_file_distri[served.file].priority;
        served.new_level = priority != std::exchange(former, priority);
    }
}

// The rest keep their order and need no sorting, but a level may have lost its first file, so the
// marks are set anew.
void remove_files(const call_files &files, key_record &record) {
    const auto served = files_of(record);
    const auto end = std::remove_if(served.begin(), served.end(), [&](const auto &entry) {
        return std::ranges::count(files, entry.file) > 0;
    });
    record.count = static_cast<int>(end - served.begin());
    mark_prio_changes(record);
}

// A file gives way to the one in the same slot of the other group, and the count stays. The new
// files may have other priorities, so the caller has to sort afterwards.
void replace_files(const call_files &former, const call_files &files, key_record &record) {
    for (key_record::served_file &served : files_of(record))
        if (const auto *slot = std::ranges::find(former, served.file); slot != former.end())
            served.file = files[slot - former.begin()];
}

void free_key(key_record *&record) {
    if (record == nullptr) return;
    freetel(record->files.begin());
    // `record` is the console's own pointer, which becomes null here, so no key is left pointing
    // to freed memory.
    freetel(std::exchange(record, nullptr));
}

// At most so many files has a key with these types.
int count_files(std::uint32_t mask, key_entities entities) {
    // This must never be less than what set_button appends. It may be more, as slots with -1 and
    // the halves left out on the key for all calls are counted in full.
    int files = get_att_nb_files(mask) + get_att_grp_nb_files(mask);
    // An entity with overflow brings a second set of files for each of its types.
    for (const auto &[entity, types] : listed(entities))
        files += get_entity_nb_files(types) * (entity_of(entity).overflowonrtg != 0 ? 2 : 1);
    return files;
}

// The entities that have a key on the console, in their order, with the types that have one. They are found
// through the console's keys: an exchange has far more entities than a console serves.
std::vector<Key_entity> entities_with_keys(int console) {
    std::vector<char> served(tb_entite.highest() + 1);
    // The key for all calls is left out: it is built from this answer, and its old files say
    // nothing new. The computed keys are looked at like the programmed ones.
    for (int key = 1; key < all_calls_key; ++key) {
        const key_record *record = tabopc[console]->keys[key];
        if (record == nullptr) continue;
        for (const key_record::served_file &file : files_of(*record))
            if (const int owner = tb_file_distri[file.file].owner; owner != -1) served[owner] = true;
    }
    std::vector<Key_entity> entities;
    // Going by number puts the entities in rising order, whichever key they were found on.
    for (int number = 0; number <= tb_entite.highest(); ++number) {
        // A file may still name an owner whose record has gone.
        if (!served[number] || tb_entite[number] == nullptr) continue;
        std::uint16_t mask = 0;
        for (int type = first_entity_call_type; type <= last_entity_call_type; ++type)
            if (tb_entite[number]->call_types[type].entity_keys[console] != 0) mask |= entity_bit(type);
        if (mask != 0) entities.push_back({static_cast<std::int16_t>(number), mask});
    }
    return entities;
}

// Calls `visit` with each console and each of its keys that serves the entity, until it answers false.
bool all_keys_of(int entity, const auto &visit) {
    // A key that serves three types of the entity is visited three times. The key is read afresh
    // for each type, so a visit that sets it to 0 for the later types spares them theirs.
    for (int console = 0; console < max_consoles; ++console)
        for (const entity_record::call_type &type : entity_of(entity).call_types)
            if (const int key = type.entity_keys[console];
                key != 0 && tabopc[console] != nullptr && !visit(console, key))
                return false;
    return true;
}

// The files of a key have other priorities now, and so have the same files on the key for all calls.
void sort_again(int console, int key) {
    // Key 0 means that no key serves the type, and then the key for all calls has no files of it
    // either.
    if (key == 0) return;
    for (const int changed : {key, all_calls_key})
        if (key_record *record = tabopc[console]->keys[changed]) sort_files(*record);
}

}  // namespace

bool check_entities_existence(key_entities entities) {
    return std::ranges::all_of(listed(entities), [](const Key_entity &slot) {
        return record_at(tb_entite, slot.entity) != nullptr;
    });
}

// A type is free when no key serves it or when this very key does, so a key can be programmed
// again with the types that it has.
bool test_button_PCOTs(int console, int key, std::uint32_t mask, key_entities entities, bool loading) {
    const att_console &record = console_record(console);
    // Except while loading, miscellaneous calls do not stand in the way, whichever key has them.
    if (!loading) mask &= ~bit(miscellaneous_calls);
    // While no programmed key has these calls, set_pprg_buttons puts them on the first computed
    // key. That must not count as taken, or no programmed key could ever get them.
    if (!record.calls_on_keys) mask &= ~bit(calls_on_keys);
    bool free = true;
    const auto test = [&](int serving) { free = free && (serving == 0 || serving == key); };
    for (int type = 0; type < console_call_types; ++type)
        if ((mask & bit(type)) != 0) test(record.call_type_files[type].key);
    for_each_entity_type(entities,
                         [&](const entity_record &, const auto &type) { test(type.entity_keys[console]); });
    return free;
}

// Makes the key from nothing: the old record goes first, then room for all files is allocated,
// filled type by type and sorted. The files of one priority depend on the order of appending, so
// that order is part of the result.
bool set_button(int console, int key, std::uint32_t mask, key_entities entities) {
    att_console &owner = console_record(console);
    const int room = count_files(mask, entities);
    key_record *&record = owner.keys[key];
    free_key(record);
    // Without files the key has no record, and that is no failure. The types are not told of the
    // key then.
    if (room == 0) return true;
    record = newtel<key_record>();
    // Either allocation may fail. What was got is given back, and the key stays without a record.
    if (record == nullptr || !record->files.allocate(1, room)) {
        free_key(record);
        return false;
    }

    // The key for all calls only repeats files of other keys. Each type goes on naming the key it
    // belongs to, which is where clear_button and sort_again look for it.
    const auto serves = [key](std::uint8_t &serving) {
        if (key != all_calls_key) serving = byte(key);
    };
    for (int type = 0; type < console_call_types; ++type) {
        if ((mask & bit(type)) == 0) continue;
        serves(owner.call_type_files[type].key);
        append_files(owner.call_type_files[type].files, *record, slots_on(key, type));
        // Files of the group are appended whole; the halving on the key for all calls concerns the
        // console's own files.
        if (type < group_call_types) append_files(group_of(console).files[type], *record);
    }
    for_each_entity_type(entities, [&](const entity_record &entity, entity_record::call_type &type) {
        serves(type.entity_keys[console]);
        append_files(type.files, *record);
        if (entity.overflowonrtg != 0) append_files(type.overflow_files, *record);
    });
    sort_files(*record);
    // Only a programmed key sets this. When a computed key takes these calls in its absence, the
    // flag stays false and a later programmed key can still have them.
    if ((mask & bit(calls_on_keys)) != 0 && key <= last_programmed_key) owner.calls_on_keys = true;
    return true;
}

// The order matters: the key for all calls comes last, since it gathers the types that have a key,
// and those of the computed keys get theirs just before.
bool set_pprg_buttons(int console) {
    const att_console &record = console_record(console);
    // The first computed key takes the calls on keys as long as no programmed key has them.
    const std::uint32_t first_mask =
        bit(calls_of_key_117) | bit(other_calls_of_key_117) | (record.calls_on_keys ? 0 : bit(calls_on_keys));
    if (!set_button(console, first_computed_key, first_mask, {}) ||
        !set_button(console, second_computed_key, bit(calls_of_key_118), {}))
        return false;
    // A type that no key serves stays off the key for all calls too.
    std::uint32_t served = 0;
    for (int type = 0; type < console_call_types; ++type)
        if (record.call_type_files[type].key != 0) served |= bit(type);
    return set_button(console, all_calls_key, served, entities_with_keys(console));
}

// By falling gaps. Consoles take calls in the order that this leaves files of one priority in, so no other
// way of sorting will do.
void sort_files(key_record &record) {
    struct ranked_file {
        std::int32_t file;
        int priority;
    };
    const auto files = files_of(record);
    // A copy with the priorities is sorted, so that each is looked up once and the marks in the
    // record are not moved about.
    std::vector<ranked_file> sorted(files.size());
    std::ranges::transform(files, sorted.begin(), [](const key_record::served_file &served) {
        return ranked_file{served.file, tb_file_distri[served.file].priority};
    });
    const int count = record.count;
    // Files of one priority may change places: priorities 2, 2, 1, 3 start with gap 2, where the
    // first and third are swapped. The first 2 now stands behind the second, and gap 1 leaves it
    // there. A stable sort would keep the two as they were.
    for (int gap = count / 2; gap > 0; gap /= 2)
        for (int start = 0; start + gap < count; ++start)
            for (int i = start; i >= 0 && sorted[i].priority > sorted[i + gap].priority; i -= gap)
                std::swap(sorted[i], sorted[i + gap]);
    for (int i = 0; i < count; ++i) files[i].file = sorted[i].file;
    // Only the file numbers were written back, so the marks still belong to the former order.
    mark_prio_changes(record);
}

// A key with a call on it is refused before anything is changed. The key for all calls keeps its
// copies of the files until set_pprg_buttons makes it anew.
bool clear_button(int console, int key) {
    if (att_call_on_buttons(console, key, 0)) return false;
    att_console &record = *tabopc[console];
    // This has to be asked before the loop below sets the key of that type to 0.
    if (record.call_type_files[calls_on_keys].key == key) record.calls_on_keys = false;
    for (att_console::call_type &type : record.call_type_files)
        if (type.key == key) type.key = 0;
    // All entities are gone through, because a type without files leaves no trace in the record of
    // the key.
    for (entity_record *entity : tb_entite) {
        if (entity == nullptr) continue;
        for (entity_record::call_type &type : entity->call_types)
            if (type.entity_keys[console] == key) type.entity_keys[console] = 0;
    }
    free_key(record.keys[key]);
    return true;
}

// Only the entities forget the console. Its key records and the keys of its own types stay as they
// are.
void clear_all_att_buttons(int console) {
    for (entity_record *entity : tb_entite) {
        if (entity == nullptr) continue;
        for (entity_record::call_type &type : entity->call_types) type.entity_keys[console] = 0;
    }
}

// The other types of the key keep their files, and the record lives on as long as one is left.
void remove_MISC(int console, int key) {
    att_console &owner = console_record(console);
    key_record *&record = owner.keys[key];
    if (record == nullptr) return;
    remove_files(owner.call_type_files[miscellaneous_calls].files, *record);
    // The type may have brought files of the console and of its group, so both sets are taken off.
    remove_files(group_of(console).files[miscellaneous_calls], *record);
    owner.call_type_files[miscellaneous_calls].key = 0;
    if (record->count != 0) return;
    free_key(record);
    empty_console_key(console, key);
}

// With 0 as the last key only the first is tested: 3 and 0 test key 3, 3 and 5 test the keys 3 to
// 5.
bool att_call_on_buttons(int console, int first, int last) {
    for (int key = first; key <= (last == 0 ? first : last); ++key)
        if (exist_call_on_bouton(console, key)) return true;
    return false;
}

bool entity_call_on_button(int entity) {
    // The visit answers false at the first key with a call, which ends the search, and the outer
    // negation turns that into true.
    return !all_keys_of(entity, [](int console, int key) { return !exist_call_on_bouton(console, key); });
}

void change_att_grp_files(int console, int old_group, int new_group) {
    const att_console &owner = console_record(console);
    const att_group &former = group_record(old_group), &group = group_record(new_group);
    // The new group must stand here before set_pprg_buttons runs, as set_button asks for the
    // console's group while it gathers files.
    tb_distri_cdt[console].group = new_group;
    for (int type = 0; type < group_call_types; ++type) {
        // Programmed keys keep their types and only swap the files of the group in place, which
        // spares a full rebuild.
        key_record *record = record_at(owner.keys, owner.call_type_files[type].key);
        if (record == nullptr) continue;
        replace_files(former.files[type], group.files[type], *record);
        sort_files(*record);
    }
    // The key for all calls is made anew here and so gets the files of the new group as well.
    set_pprg_buttons(console);
}

// What the key serves is read back from its files and handed to set_button. It is gathered in a
// mask and a list of its own, because set_button frees the record that is read here.
bool rebuild_button(int console, int key, int dropped) {
    std::uint32_t mask = 0;
    std::vector<Key_entity> entities;
    const key_record *record = console_record(console).keys[key];
    // There is nothing to rebuild on this key, but the computed keys may still be out of date.
    if (record == nullptr) return set_pprg_buttons(console);
    for (const key_record::served_file &served : files_of(*record)) {
        const distribution_file &file = tb_file_distri[served.file];
        // An overflow file never comes alone, and may bear the name of another entity that shares its block.
        if (file.overflow_on_routing) continue;
        // Tested before `dropped`, which is -1 when nothing is to be dropped: a file without an
        // owner must not be taken for a dropped one.
        if (file.owner == -1) {
            mask |= bit(file.call_type);
        } else if (file.owner == dropped) {
            // set_button only writes the types that it serves, so a dropped one has to lose its
            // key here.
            entity_of(dropped).call_types[file.call_type].entity_keys[console] = 0;
        } else {
            auto slot = std::ranges::find(entities, file.owner, &Key_entity::entity);
            // Each entity gets one slot, at its first file, and further types are added to the
            // mask. The list needs no -1 at its end, as listed() then takes the whole of it.
            if (slot == entities.end()) slot = entities.insert(slot, {file.owner, 0});
            slot->mask |= entity_bit(file.call_type);
        }
    }
    // When the key itself fails, the computed keys are not touched.
    return set_button(console, key, mask, entities) && set_pprg_buttons(console);
}

bool update_entity_button_files(int entity) {
    // Stops at the first key that cannot be rebuilt; the keys after it keep their former files.
    return all_keys_of(entity, [](int console, int key) { return rebuild_button(console, key, -1); });
}

void delete_entity_button_files(int entity) {
    // The answer of rebuild_button is passed over so that a failure on one console does not leave
    // the entity on the others.
    all_keys_of(entity, [entity](int console, int key) {
        rebuild_button(console, key, entity);
        return true;
    });
}

// An entity goes with the types from first_entity_call_type on, a negative one with the types
// below. Other pairs are left alone.
void update_all_att_files_prio(int entity, int type) {
    if (entity >= 0) {
        if (type < first_entity_call_type) return;
        const entity_record &record = entity_of(entity);
        // The files are dealt with before any key is sorted, because sort_files ranks by what
        // tb_file_distri holds at that moment.
        get_entity_files(entity, type, 0);
        get_entity_files(entity, type, record.overflowonrtg);
        for (int console = 0; console < max_consoles; ++console)
            if (tabopc[console] != nullptr) sort_again(console, record.call_types[type].entity_keys[console]);
        return;
    }
    if (type >= first_entity_call_type) return;
    // Types from group_call_types on have no files in the groups, and the loop ends before its
    // first round.
    for (int group = 0; type < group_call_types && group < max_attendant_groups; ++group)
        if (tb_gpe_ope[group] != nullptr) get_att_grp_files(group, type);
    for (int console = 0; console < max_consoles; ++console) {
        if (tabopc[console] == nullptr) continue;
        get_att_files(console, type);
        // Sorted after the console's own files and those of all groups are dealt with, as the key
        // may hold both.
        sort_again(console, tabopc[console]->call_type_files[type].key);
    }
}
