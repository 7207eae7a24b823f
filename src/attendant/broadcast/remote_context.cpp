/*
 * Borrows a virtual extension to ask another node for the copy of a broadcast, and gives it back.
 * get() refuses when the pool does not exist or has none left. end() does nothing once the
 * extension is -1, so it may be repeated; otherwise the request ends before its extension can be
 * lent again.
 */
#include "attendant/broadcast/remote_context.h"

#include "hardware/equipment.h"

void RemoteContext::set(int local, int other_node) {
    local_object = static_cast<std::int16_t>(local);
    node = static_cast<std::int16_t>(other_node);
}

call_result RemoteContext::get() {
    extension = virtual_extension_pool == nullptr ? -1 : virtual_extension_pool->get();
    if (extension == -1) return call_refused;
    send_remote_object_request(extension, local_object);
    return call_done;
}

void RemoteContext::end() {
    if (extension == -1) return;
    send_end_remote_object_request(extension);
    virtual_extension_pool->free(extension);
    extension = -1;
}

void RemoteContext::cnx(int owner) const { send_cnx_master(owner, entry, connect_talk); }

int VirtualExtensionPool::get() {
    int extension = equipment_of(first_virtual_extension);
    for (bool &taken : taken_) {
        if (!taken && record_at(tabneph, extension) != nullptr) {
            taken = true;
            return extension;
        }
        // Advances past skipped places too, so place n is the first extension plus n, as free()
        // computes it.
        ++extension;
    }
    return -1;
}

void VirtualExtensionPool::free(int extension) {
    const int place = extension - equipment_of(first_virtual_extension);
    if (place >= 0 && place < static_cast<int>(taken_.size())) taken_[place] = false;
}
