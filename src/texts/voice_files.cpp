/*
 * Keeps the files of each sub-message in a slot that is null or holds at least one file. Names
 * enter through listed, which makes slot and node when needed; init and remove end with
 * drop_if_empty, which frees an emptied slot. The current file's name points into a node of the
 * same list, so it must be unselected before that node alone is freed.
 */
#include "texts/voice_files.h"

void SmList::prepend(SmNode *node) {
    if (node == nullptr) return;
    node->next = first_;
    first_ = node;
    ++size_;
}

bool SmList::del(SmNode *node) {
    // link points to the pointer that leads to the node, so removing the first one needs no case
    // of its own.
    SmNode **link = &first_;
    while (*link != nullptr && *link != node) link = &(*link)->next;
    if (*link == nullptr) return false;
    *link = node->next;
    --size_;
    freetel(node);
    return true;
}

void SmList::clear() {
    while (!empty()) del(first_);
}

SmNode *fileInfo::find(std::string_view name) const {
    // Cut to 15 characters like the stored names, or a longer name would never match.
    const decltype(SmNode::name) kept = name;
    SmNode *node = files.first();
    while (node != nullptr && node->name != kept) node = node->next;
    return node;
}

void SmFileTable::init() {
    for (int id = 0; id <= last_submessage; ++id) {
        if (slots_[id] == nullptr) continue;
        // SmList has no destructor: its nodes must be freed before the slot that holds it.
        slots_[id]->files.clear();
        drop_if_empty(id);
    }
}

void SmFileTable::drop_if_empty(int id) {
    if (!slots_[id]->files.empty()) return;
    freetel(slots_[id]);
    slots_[id] = nullptr;
}

SmNode *SmFileTable::listed(int id, std::string_view name) {
    fileInfo *&info = slots_[id];
    if (info == nullptr) info = newtel<fileInfo>();
    if (info == nullptr) return nullptr;
    if (SmNode *known = info->find(name)) return known;
    SmNode *node = newtel<SmNode>();
    if (node != nullptr) node->name = name;
    info->files.prepend(node);
    // Without memory for the node, prepend adds nothing, and a slot made just above goes again.
    drop_if_empty(id);
    return node;
}

bool SmFileTable::add_alternative_file(int id, std::string_view name) {
    if (is_current_file(id, name)) unselect_current_file(id);
    return listed(id, name) != nullptr;
}

bool SmFileTable::set_current_file(int id, std::string_view name, std::uint32_t data_length,
                                   std::uint32_t checksum, std::uint32_t file_size) {
    const SmNode *node = listed(id, name);
    if (node == nullptr) return false;
    // The name is the node's copy, since the caller's view may not last. A former current file
    // stays listed as an alternative.
    slots_[id]->current = {node->name.c_str(), data_length, checksum, file_size};
    return true;
}

void SmFileTable::unselect_current_file(int id) {
    if (slots_[id] != nullptr) slots_[id]->current = {};
}

void SmFileTable::remove(int id, std::string_view name) {
    if (!is_in_list(id, name)) return;
    if (is_current_file(id, name)) unselect_current_file(id);
    slots_[id]->files.del(slots_[id]->find(name));
    drop_if_empty(id);
}

const current_voice_file *SmFileTable::get_current_file(int id) const {
    return slots_[id] != nullptr && slots_[id]->current.name != nullptr ? &slots_[id]->current : nullptr;
}

bool SmFileTable::is_current_file(int id, std::string_view name) const {
    const current_voice_file *current = get_current_file(id);
    return current != nullptr && decltype(SmNode::name)(name) == std::string_view(current->name);
}

bool SmFileTable::is_in_list(int id, std::string_view name) const {
    return slots_[id] != nullptr && slots_[id]->find(name) != nullptr;
}

int SmFileTable::getSize(int id) const { return slots_[id] == nullptr ? 0 : slots_[id]->files.getSize(); }

const char *SmFileTable::get_filename(int id, int index) const {
    // getSize is 0 for a null slot, so the slot is not touched below.
    if (index < 0 || index >= getSize(id)) return nullptr;
    const SmNode *node = slots_[id]->files.first();
    while (index-- > 0) node = node->next;
    return node->name.c_str();
}
