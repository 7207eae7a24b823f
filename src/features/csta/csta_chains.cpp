/*
 * Keeps the buffers of a device on a singly linked chain with a head and a tail, joined through
 * next_on_device. Buffers are popped from their pool, stamped with the equipment number and then
 * hung on the chain: single kinds in front, queries behind. Lookups walk from the head, and
 * removal goes through the iterator, which remembers the predecessor, before the buffer returns to
 * its pool. The pools use the same chains in the other direction, to find busy buffers that no
 * device holds any more.
 */
#include "features/csta/csta_chains.h"

#include "base/call_server.h"
#include "base/kernel.h"
#include "terminals/ralpost.h"
#include "terminals/station.h"

namespace {

CstaLinkedBuffer *find_on(const csta_chain &chain, auto test) {
    CstaLinkedBuffer *buffer = chain.head;
    while (buffer != nullptr && !test(*buffer)) buffer = buffer->next_on_device;
    return buffer;
}

// Until the caller hangs the buffer on a chain it is busy but on none, just what a rescue takes
// back; so no other pop from that pool may come in between.
CstaLinkedBuffer *take(CstaLinkedBufferList *pool, int neqt) {
    auto *buffer = pool != nullptr ? static_cast<CstaLinkedBuffer *>(pool->pop()) : nullptr;
    if (buffer != nullptr) buffer->owner = neqt;
    return buffer;
}

}  // namespace

// The pool is tested before its tag is read. The buffer goes in front, which leaves the queries at
// the end in their order, and the first buffer of an empty chain is the tail as well.
CstaLinkedBuffer *CstaLinkedBufferManager::addBuffer(CstaLinkedBufferList *pool, int neqt) {
    CstaLinkedBuffer *buffer =
        pool != nullptr && getBuffer(pool->tag) == nullptr ? take(pool, neqt) : nullptr;
    if (buffer == nullptr) return nullptr;
    buffer->next_on_device = std::exchange(chain_.head, buffer);
    if (chain_.tail == nullptr) chain_.tail = buffer;
    return buffer;
}

// Does not look for a buffer of the same kind, so a device can have several queries.
CstaLinkedBuffer *CstaLinkedBufferManager::addBufferLast(CstaLinkedBufferList *pool, int neqt) {
    CstaLinkedBuffer *buffer = take(pool, neqt);
    if (buffer != nullptr) append(buffer);
    return buffer;
}

CstaQueryBuffer *CstaLinkedBufferManager::addQueryBuffer(int neqt, std::uint32_t id) {
    auto *query = static_cast<CstaQueryBuffer *>(addBufferLast(pQueryBufL, neqt));
    if (query == nullptr) return nullptr;
    // Comes before the id and the time are written, so that it cannot wipe them.
    query->init();
    query->id = id;
    query->scheduled = kernelTime();
    return query;
}

CstaLinkedBuffer *CstaLinkedBufferManager::getBuffer(csta_tag tag) const {
    return find_on(chain_, [tag](const CstaLinkedBuffer &buffer) { return buffer.tag == tag; });
}

// The buffer answered is free already and is the next one its pool hands out, so use the pointer
// only to learn whether there was one. A null buffer passes through remove harmlessly, as unlink
// finds no match.
CstaLinkedBuffer *CstaLinkedBufferManager::removeBuffer(csta_tag tag) {
    CstaLinkedBuffer *buffer = getBuffer(tag);
    remove(buffer);
    return buffer;
}

CstaQueryBuffer *CstaLinkedBufferManager::getQueryBuffer(std::uint32_t id) const {
    return static_cast<CstaQueryBuffer *>(find_on(chain_, [id](const CstaLinkedBuffer &buffer) {
        return buffer.tag == csta_query && static_cast<const CstaQueryBuffer &>(buffer).id == id;
    }));
}

CstaQueryBuffer *CstaLinkedBufferManager::removeQueryBuffer(std::uint32_t id) {
    CstaQueryBuffer *query = getQueryBuffer(id);
    remove(query);
    return query;
}

CstaQueryBuffer *CstaLinkedBufferManager::rescheduleQueryBuffer(std::uint32_t id) {
    CstaQueryBuffer *query = getQueryBuffer(id);
    // Also false for an unknown id, so append never gets null. The query stays busy throughout and
    // keeps its contents.
    if (!unlink(query)) return nullptr;
    append(query);
    query->scheduled = kernelTime();
    return query;
}

bool CstaLinkedBufferManager::contains(const CstaLinkedBuffer *buffer) const {
    return find_on(chain_, [buffer](const CstaLinkedBuffer &other) { return &other == buffer; }) != nullptr;
}

bool CstaLinkedBufferManager::remove(CstaLinkedBuffer *buffer) {
    if (!unlink(buffer)) return false;
    buffer->remove();
    return true;
}

void CstaLinkedBufferManager::removeAll() {
    for (CstaLinkedBufferIterator buffers(chain_); buffers.next() != nullptr;) buffers.remove();
}

// Walks by the address of each link, so cutting at the head needs no special case. With owners 12,
// 12, 40, 12 and neqt 12, the chain ends after the second buffer; the last one is cut off too,
// although it is the device's own.
void CstaLinkedBufferManager::clean(int neqt) {
    CstaLinkedBuffer *last_own = nullptr, **link = &chain_.head;
    for (; *link != nullptr && (*link)->owner == neqt; link = &last_own->next_on_device) last_own = *link;
    if (*link == nullptr) return;
    *link = nullptr;
    chain_.tail = last_own;
    dump_stack();
}

bool CstaLinkedBufferManager::unlink(const CstaLinkedBuffer *buffer) {
    for (CstaLinkedBufferIterator buffers(chain_); const CstaLinkedBuffer *at = buffers.next();)
        if (at == buffer) return buffers.unlink() != nullptr;
    return false;
}

void CstaLinkedBufferManager::append(CstaLinkedBuffer *buffer) {
    // A query that is rescheduled still carries its old successor, which would otherwise tie the
    // chain into a loop.
    buffer->next_on_device = nullptr;
    (chain_.tail != nullptr ? chain_.tail->next_on_device : chain_.head) = buffer;
    chain_.tail = buffer;
}

CstaLinkedBuffer *CstaLinkedBufferIterator::next() {
    // After an unlink current_ is null, so previous_ stays on the last buffer still in the chain.
    // With A, B, C and B unlinked, the next step gives C with A before it.
    if (current_ != nullptr) previous_ = current_;
    current_ = next_;
    if (current_ != nullptr) next_ = current_->next_on_device;
    return current_;
}

void CstaLinkedBufferIterator::reinit() {
    previous_ = current_ = nullptr;
    next_ = chain_.head;
}

CstaLinkedBuffer *CstaLinkedBufferIterator::unlink() {
    if (current_ == nullptr) return nullptr;
    (previous_ != nullptr ? previous_->next_on_device : chain_.head) = next_;
    // Taking off the last buffer moves the tail back, to null when the chain is now empty.
    if (next_ == nullptr) chain_.tail = previous_;
    return std::exchange(current_, nullptr);
}

void CstaLinkedBufferIterator::remove() {
    if (CstaLinkedBuffer *buffer = unlink()) buffer->remove();
}

// Searches by the owner's number, so the owner must still be set when this is asked. Being found
// on either chain is enough to count as used.
bool cstaBufferIsNotUsed(const CstaLinkedBuffer *buffer) {
    void *zone = nullptr;
    interro_neqt(buffer->owner, &zone);
    if (zone != nullptr &&
        CstaLinkedBufferManager(static_cast<terminaison *>(zone)->csta_buffers).contains(buffer))
        return false;
    const poste_tel *station = station_on(buffer->owner);
    return station == nullptr || station->zd.pt_rall == nullptr ||
           !CstaLinkedBufferManager(station->zd.pt_rall->csta_buffers).contains(buffer);
}
