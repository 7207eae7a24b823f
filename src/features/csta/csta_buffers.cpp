// The pools of CSTA buffers. The table of kinds comes first; whatever depends on the kind of a buffer asks
// there. A pool has a free and a busy chain, and every buffer is on one of them.
#include "features/csta/csta_buffers.h"

#include <algorithm>
#include <cstddef>
#include <new>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/remanent_memory.h"
#include "features/csta/csta_chains.h"
#include "features/csta/csta_records.h"

namespace {

// clang-format off
#define KIND(tag, name, size, short_name, pool) {tag, name, size, #short_name, #pool, &pool, &nb##short_name##Buffer}
// A size of 0 marks a kind that has a pool pointer and a count but no record; sizeOfBuffer then
// answers 0, so getBufferList gives null for it.
constexpr csta_kind kinds[] = {
    KIND(csta_associate,      "Associate",      52, Associate,  pAssoBufL),
    KIND(csta_call_reference, "CallReference", 140, CallRef,    pCallRefBufL),
    KIND(csta_monitoring,     "Monitoring",    996, Monitoring, pMoniBufL),
    KIND(csta_pilot,          "Pilot",         480, Pilot,      pPilBufL),
    KIND(csta_routing,        "Routing",        64, Routing,    pRoutBufL),
    KIND(csta_service,        "Service",       128, Service,    pServBufL),
    KIND(csta_trunk,          "Trunk",         292, Trunk,      pTrunkBufL),
    KIND(csta_query,          "Query",         248, Query,      pQueryBufL),
    KIND(csta_old_routing,    "OldRouting",    328, OldRouting, pOldRoutBufL),
    KIND(csta_trans_conf,     "TransConf",     192, TransConf,  pTransConfBufL),
    KIND(csta_connection,     "Connection",      0, Connection, pConnBufL),
    KIND(csta_lis,            "Lis",           200, Lis,        pLisBufL),
};
#undef KIND
// clang-format on

template <class... Records>
struct record_types {
    // Calls `work<Record>()` for the record of a tag and answers as it does; false when there is none.
    static bool with(csta_tag tag, auto work) {
        // The fold stops at the first record whose tag matches and whose work answers true. A tag
        // that no record owns, such as csta_connection, runs nothing.
        return ((tag == Records::own_tag && work.template operator()<Records>()) || ...);
    }
};
using csta_records = record_types<CstaAssociateBuffer, CstaCallRefBuffer, CstaMonitoringBuffer,
                                  CstaPilotBuffer, CstaRoutingBuffer, CstaServiceBuffer, CstaTrunkBuffer,
                                  CstaQueryBuffer, CstaOldRoutingBuffer, CstaTransConfBuffer, CstaLisBuffer>;

// The tag decides the cast, so the visitor reaches the call pointers of the real record without
// virtual methods. The lambda answers true only to end the search in with().
void for_each_call(CstaBuffer &buffer, auto visit) {
    csta_records::with(buffer.tag, [&]<class Record>() {
        static_cast<Record &>(buffer).for_each_call(visit);
        return true;
    });
}

// Decided from the record's type alone, so no buffer is needed. The casts to CstaLinkedBuffer in
// this file rely on it or on a fixed tag.
bool is_of_devices(csta_tag tag) {
    return csta_records::with(tag,
                              []<class Record>() { return std::is_base_of_v<CstaLinkedBuffer, Record>; });
}

// The owner becomes released and not never_used, so haveBeenUsed() stays true. Only for records
// derived from CstaLinkedBuffer, since the cast is unchecked.
void disown(CstaBuffer &buffer) {
    auto &linked = static_cast<CstaLinkedBuffer &>(buffer);
    linked.owner = CstaLinkedBuffer::released;
    linked.next_on_device = nullptr;
}

const char *name_of(int tag) { return csta_kind_of(tag) != nullptr ? csta_kind_of(tag)->name : "Unknown"; }

void incidentCstaBufferExceed(const char *name, int busy) {
    t_infos_inc infos(name);
    // Writes the count into the last four bytes, lowest part first: 300 is shifted to 300, 1, 0
    // and 0 before each is cut to a byte.
    for (int i = 0; i < 4; ++i) infos.bytes[sizeof infos.bytes - 4 + i] = byte(busy >> 8 * i);
    sgnalinc(2, incident_csta_buffers_exhausted, infos);
}

bool any_busy(const CstaBufferList *pool, auto test) {
    if (pool == nullptr) return false;
    for (CstaBufferBusyIterator busy(*pool); CstaBuffer *buffer = busy.next();)
        if (test(*buffer)) return true;
    return false;
}

}  // namespace

std::span<const csta_kind> csta_kinds() { return kinds; }

// A linear search that answers a pointer into the constant table, which stays valid for the whole
// run.
const csta_kind *csta_kind_of(int tag) {
    const auto found = std::ranges::find(kinds, tag, &csta_kind::tag);
    return found != std::end(kinds) ? found : nullptr;
}

int CstaBuffer::sizeOfBuffer(int tag) { return csta_kind_of(tag) != nullptr ? csta_kind_of(tag)->size : 0; }
const char *CstaBuffer::getName() const { return name_of(tag); }
CstaBufferList *CstaBuffer::getBufferList() const { return pool_; }

bool CstaBuffer::contains(const CstaCallRefBuffer *call) {
    bool found = false;
    // The visit cannot be broken off, so the result is gathered with |=. Testing held first keeps
    // an empty pointer from matching a null call.
    for_each_call(*this, [&](const CstaCallRefBufferPtr &held) { found |= held && held.get() == call; });
    return found;
}

// Clearing a counting pointer may send the buffer behind it back to its own pool. The associate of
// a call needs its own line, because for_each_call hands out only pointers to calls.
void CstaBuffer::release() {
    for_each_call(*this, [](CstaCallRefBufferPtr &held) { held = nullptr; });
    if (tag == csta_call_reference) static_cast<CstaCallRefBuffer *>(this)->associate = nullptr;
}

// push comes first and clears the busy mark, so a second remove of the same buffer answers false
// and releases nothing twice. Only monitoring buffers are disowned here; the other kinds of
// devices keep their old owner until take() writes a new one.
bool CstaBuffer::remove() {
    if (pool_ == nullptr || !pool_->push(this)) return false;
    if (tag == csta_monitoring) disown(*this);
    release();
    return true;
}

// The count is zeroed only once the pool has accepted the buffer; a buffer without a pool, or one
// that is not busy, keeps its count.
void CstaAutoDeleteBuffer::forcedDelete() {
    if (count > 0 && getBufferList() != nullptr && getBufferList()->force_back(this)) count = 0;
}

// A size other than 0 proves that the kind is known, so the result of csta_kind_of can be
// dereferenced. The pool itself may still be null.
CstaBufferList *CstaBufferList::getBufferList(int tag) {
    return CstaBuffer::sizeOfBuffer(tag) != 0 ? *csta_kind_of(tag)->pool : nullptr;
}

const char *CstaBufferList::getName() const { return name_of(tag); }

bool CstaBufferList::allocateBuffers(int count) {
    for (int made = 0; made < count; ++made)
        if (!allocateBuffer()) return false;
    return count > 0;
}

// The pool's tag chooses the record type, and so the size of a place. It is all or nothing: when
// the block cannot be had, the pool stays as it was.
bool CstaBufferList::allocateConsecutiveBuffers(int count) {
    return count > 0 && csta_records::with(tag, [&]<class Record>() {
               // Raw places, since remanent memory takes no records that have a destructor.
               struct alignas(Record) place {
                   std::byte bytes[sizeof(Record)];
               };
               place *block = newtel<place>(count);
               if (block == nullptr) return false;
               // Each record is built in its place and put at the head of the free chain, so a
               // block of three is handed out as third, second, first.
               for (place &free : std::span(block, count)) add(new (&free) Record);
               return true;
           });
}

// The latest freed buffer is the next one handed out. previous_ is left stale, since it is read
// only while a buffer is busy; a caller must have unhooked the buffer from the busy chain before.
void CstaBufferList::make_free(CstaBuffer *buffer) {
    buffer->busy_ = false;
    buffer->next_ = std::exchange(free_, buffer);
    ++counts_.free;
}

bool CstaBufferList::add(CstaBuffer *buffer) {
    if (buffer == nullptr || buffer->pool_ != nullptr || buffer->tag != tag) return false;
    buffer->pool_ = this;
    ++counts_.size;
    make_free(buffer);
    return true;
}

// Moves the head of the free chain to the head of the busy chain without a search. Only a pool
// that has run dry, and has rescues set, first pays for the walk that may refill it.
CstaBuffer *CstaBufferList::pop() {
    if (free_ == nullptr && rescues) rescueAllBusyBufferNotUsed();
    if (free_ == nullptr) {
        // exhausted holds back further incidents until push clears it, while ever_exhausted stays
        // set.
        if (!counts_.exhausted) incidentCstaBufferExceed(getName(), counts_.busy);
        counts_.exhausted = counts_.ever_exhausted = true;
        return nullptr;
    }
    CstaBuffer *buffer = std::exchange(free_, free_->next_);
    // The old head must learn its new predecessor while busy_ still points to it; push needs that
    // link to unhook a buffer from the middle.
    if (busy_ != nullptr) busy_->previous_ = buffer;
    buffer->busy_ = true;
    buffer->previous_ = nullptr;
    buffer->next_ = std::exchange(busy_, buffer);
    --counts_.free;
    // The count rises before the comparison, so the peak includes this buffer: with 4 busy and a
    // peak of 4, both become 5.
    counts_.most_busy = std::max(counts_.most_busy, ++counts_.busy);
    return buffer;
}

// containsBusy checks both pool and mark, which makes unhooking valid without a search and refuses
// a buffer given back twice. A buffer without a predecessor is the head, so busy_ itself moves on.
// The pointers that the buffer holds are left to remove and force_back.
bool CstaBufferList::push(CstaBuffer *buffer) {
    if (!containsBusy(buffer)) return false;
    (buffer->previous_ != nullptr ? buffer->previous_->next_ : busy_) = buffer->next_;
    if (buffer->next_ != nullptr) buffer->next_->previous_ = buffer->previous_;
    --counts_.busy;
    counts_.exhausted = false;
    make_free(buffer);
    return true;
}

bool CstaBufferList::force_back(CstaBuffer *buffer) {
    if (!push(buffer)) return false;
    ++counts_.forced;
    buffer->release();
    return true;
}

bool CstaBufferList::busy_one_holds(const CstaCallRefBuffer *call) const {
    return any_busy(this, [call](CstaBuffer &buffer) { return buffer.contains(call); });
}

// Each walk is bounded by its count, so a chain that loops still ends. With a count of 3 and only
// two buffers, the walk meets null with 1 left and answers false; a buffer left over after the
// count fails too.
bool CstaBufferList::isCoherent() const {
    const auto has_length = [this](const CstaBuffer *buffer, int length) {
        for (; length > 0 && isValid(buffer); --length) buffer = buffer->next_;
        return length == 0 && buffer == nullptr;
    };
    return has_length(free_, counts_.free) && has_length(busy_, counts_.busy) &&
           counts_.free + counts_.busy == counts_.size;
}

int CstaBufferList::rescueAllBusyBufferNotUsed() {
    if (!is_of_devices(tag)) return 0;
    int rescued = 0;
    // The iterator has read the following buffer already, so force_back may move the current one
    // to the free chain.
    for (CstaBufferBusyIterator busy(*this); CstaBuffer *buffer = busy.next();) {
        if (!cstaBufferIsNotUsed(static_cast<CstaLinkedBuffer *>(buffer))) continue;
        // Must follow the test above, which looks up the chains by the owner's number.
        disown(*buffer);
        rescued += force_back(buffer);
    }
    return rescued;
}

void CstaBufferList::setMaxAllowedSize(int size) {
    counts_.max_allowed = std::max(counts_.max_allowed, size);
}

// Reads the successor ahead, which is why the current buffer may leave. The successor must stay on
// the list, or the walk would follow its links elsewhere. Behind the end it keeps answering null.
CstaBuffer *CstaBufferIterator::next() {
    current_ = next_;
    if (current_ != nullptr) next_ = current_->next_;
    return current_;
}

// Forgets the buffer as it gives it back, so a second call before next() does nothing.
void CstaBufferBusyIterator::remove() {
    if (current_ != nullptr) std::exchange(current_, nullptr)->remove();
}

// Asks the pools of devices' buffers only, skipping those not made yet, and stops at the first
// that holds the call.
bool isCallRefBusy(const CstaCallRefBuffer *call) {
    return std::ranges::any_of(kinds, [call](const csta_kind &kind) {
        return is_of_devices(kind.tag) && *kind.pool != nullptr && (*kind.pool)->busy_one_holds(call);
    });
}

bool cstaIsAssociateBusy(const CstaAssociateBuffer *associate) {
    // Without the test for null, a busy call that has no associate would count as a match.
    return associate != nullptr && any_busy(pCallRefBufL, [associate](CstaBuffer &call) {
               return static_cast<CstaCallRefBuffer &>(call).associate.get() == associate;
           });
}
