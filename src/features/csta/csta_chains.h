// The CSTA buffers of one device: at most one of each kind, and its queries in the order of their last
// activity.
//
//     CstaLinkedBufferManager(zone.csta_buffers).addMonitoringBuffer(zone.neqt)
#pragma once

#include <cstdint>

#include "features/csta/csta_records.h"
#include "hardware/equipment.h"

// Asked by the running exchange.

class CstaLinkedBufferManager {
  public:
    explicit CstaLinkedBufferManager(csta_chain &chain) : chain_(chain) {}
    void init() { chain_ = {}; }  // forgets the buffers; they stay busy

    // Take a buffer from a pool. Null when there is no such pool or it is exhausted, and from addBuffer when
    // the device has one of the kind.
    CstaLinkedBuffer *addBuffer(CstaLinkedBufferList *pool, int neqt);
    CstaLinkedBuffer *addBufferLast(CstaLinkedBufferList *pool, int neqt);

    // The same, and the buffer is made ready.
    CstaMonitoringBuffer *addMonitoringBuffer(int neqt) { return add<CstaMonitoringBuffer>(neqt); }
    CstaPilotBuffer *addPilotBuffer(int neqt) { return add<CstaPilotBuffer>(neqt); }
    CstaRoutingBuffer *addRoutingBuffer(int neqt) { return add<CstaRoutingBuffer>(neqt); }
    CstaOldRoutingBuffer *addOldRoutingBuffer(int neqt) { return add<CstaOldRoutingBuffer>(neqt); }
    CstaServiceBuffer *addServiceBuffer(int neqt) { return add<CstaServiceBuffer>(neqt); }
    CstaTrunkBuffer *addTrunkBuffer(int neqt) { return add<CstaTrunkBuffer>(neqt); }
    CstaTransConfBuffer *addTransConfBuffer(int neqt) { return add<CstaTransConfBuffer>(neqt); }
    CstaLisBuffer *addLisBuffer(int neqt) { return add<CstaLisBuffer>(neqt); }
    CstaQueryBuffer *addQueryBuffer(int neqt, std::uint32_t id);

    // Each answers the buffer, or null when the device has none such. Removing gives it back to its pool.
    CstaLinkedBuffer *getBuffer(csta_tag tag) const;
    CstaLinkedBuffer *removeBuffer(csta_tag tag);
    CstaQueryBuffer *getQueryBuffer(std::uint32_t id) const;
    CstaQueryBuffer *removeQueryBuffer(std::uint32_t id);
    CstaQueryBuffer *rescheduleQueryBuffer(std::uint32_t id);  // it becomes the latest

    bool contains(const CstaLinkedBuffer *buffer) const;
    bool remove(CstaLinkedBuffer *buffer);
    void removeAll();

    // Cuts the chain before the first buffer of another equipment, and dumps the stack. What is cut off stays
    // busy.
    void clean(int neqt);

  private:
    template <class Record>
    Record *add(int neqt) {
        auto *buffer = static_cast<Record *>(addBuffer(CstaBufferList::getBufferList(Record::own_tag), neqt));
        if (buffer != nullptr) buffer->init();
        return buffer;
    }
    bool unlink(const CstaLinkedBuffer *buffer);
    void append(CstaLinkedBuffer *buffer);

    csta_chain &chain_;
};

class CstaLinkedBufferIterator {
  public:
    explicit CstaLinkedBufferIterator(csta_chain &chain) : chain_(chain), next_(chain.head) {}

    CstaLinkedBuffer *next();  // null behind the last
    void reinit();
    // Take the buffer that `next` gave last off the chain, which `remove` also gives back to its pool.
    CstaLinkedBuffer *unlink();
    void remove();

  private:
    csta_chain &chain_;
    CstaLinkedBuffer *previous_ = nullptr, *current_ = nullptr, *next_;
};

// True when a busy buffer is on no chain of its owner: neither of the equipment, nor of the station on it.
bool cstaBufferIsNotUsed(const CstaLinkedBuffer *buffer);
