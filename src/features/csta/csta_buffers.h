// The buffers in which the link to computers (CSTA) keeps the context of calls and devices. Each kind has a
// pool that is filled once and never grows. The buffers of a call are shared through counting pointers and go
// back with the last one; those of a device hang on its chain (csta_chains.h). csta_records.h has the records
// of the kinds.
#pragma once

#include <cstdint>
#include <span>

enum csta_tag : std::uint16_t {
    csta_associate = 0xC524,
    csta_call_reference = 0xC528,
    csta_monitoring = 0xC52E,
    csta_lis = 0xC534,
    csta_pilot = 0xC54C,
    csta_old_routing = 0xC564,
    csta_routing = 0xC56A,
    csta_service = 0xC58C,
    csta_trunk = 0xC5A2,
    csta_query = 0xC5AC,
    csta_trans_conf = 0xC5B4,
    csta_connection = 0xC5CE,  // has no record
};

class CstaBufferList;
struct CstaCallRefBuffer;
struct CstaAssociateBuffer;

class CstaBuffer {
  public:
    explicit CstaBuffer(csta_tag tag) : tag(tag) {}
    CstaBuffer(const CstaBuffer &) = delete;

    const csta_tag tag;

    // Asked by the running exchange.
    static int sizeOfBuffer(int tag);  // what the exchange reckons for one; 0 for a tag without record
    const char *getName() const;
    CstaBufferList *getBufferList() const;

    bool contains(const CstaCallRefBuffer *call);
    void release();  // lets go of the buffers that it points to
    bool remove();   // ... and goes back to its pool; false when it was not busy

  private:
    friend class CstaBufferList;
    friend class CstaBufferIterator;
    CstaBufferList *pool_ = nullptr;
    bool busy_ = false;
    CstaBuffer *next_ = nullptr,
               *previous_ = nullptr;  // on the pool's lists; only busy ones know the previous
};

// The buffer of a call.
struct CstaAutoDeleteBuffer : CstaBuffer {
    using CstaBuffer::CstaBuffer;
    std::int16_t count = 0;  // of the pointers that hold it

    // Asked by the running exchange.
    void forcedDelete();  // back to its pool, however many those are
};

// The buffer of a device.
struct CstaLinkedBuffer : CstaBuffer {
    using CstaBuffer::CstaBuffer;
    static constexpr std::int32_t never_used = -2, released = -1;
    CstaLinkedBuffer *next_on_device = nullptr;
    std::int32_t owner = never_used;  // its equipment number

    bool isFree() const { return owner == never_used; }
    bool isBusy() const { return !isFree(); }
    bool haveBeenUsed() const { return !isFree(); }
};

// The pool of one kind. Every buffer is free or busy; none of its operations searches but those that say so.
class CstaBufferList {
  public:
    explicit CstaBufferList(csta_tag tag = csta_connection) : tag(tag) {}

    csta_tag tag;
    bool rescues = false;  // a pool of devices' buffers looks for lost ones before it runs dry

    // Make new free buffers: one by one, keeping those that there was memory for, or in one block. False too
    // for none, and for a kind without record.
    bool allocateBuffer() { return allocateConsecutiveBuffers(1); }
    bool allocateConsecutiveBuffers(int count);
    bool add(CstaBuffer *buffer);  // false for one of another kind, or of a pool already

    struct counters {
        int size = 0, free = 0, busy = 0;
        int most_busy = 0, max_allowed = 0, forced = 0;
        bool exhausted = false, ever_exhausted = false;
    };
    const counters &counts() const { return counts_; }

    // Asked by the running exchange.
    static CstaBufferList *getBufferList(int tag);  // null for a kind without record or pool
    const char *getName() const;

    bool allocateBuffers(int count);

    // Null when none is free. That is reported once, until a buffer comes back.
    CstaBuffer *pop();
    bool push(CstaBuffer *buffer);  // false unless it is busy here
    bool force_back(
        CstaBuffer *buffer);  // the same for one that its holder did not give back; it is released

    bool isValid(const CstaBuffer *buffer) const { return buffer != nullptr && buffer->pool_ == this; }
    bool containsFree(const CstaBuffer *buffer) const { return isValid(buffer) && !buffer->busy_; }
    bool containsBusy(const CstaBuffer *buffer) const { return isValid(buffer) && buffer->busy_; }

    // These search.
    bool busy_one_holds(const CstaCallRefBuffer *call) const;
    bool isCoherent() const;           // the lists agree with the counts
    int rescueAllBusyBufferNotUsed();  // takes back what is on no device's chain; answers how many

    void setMaxAllowedSize(int size);  // only ever rises

  private:
    friend class CstaBufferFreeIterator;
    friend class CstaBufferBusyIterator;
    void make_free(CstaBuffer *buffer);

    counters counts_;
    CstaBuffer *free_ = nullptr, *busy_ = nullptr;  // the latest first
};
using CstaLinkedBufferList = CstaBufferList;

// The pools, null until they are made, and how many buffers each is to have.
inline CstaBufferList *pAssoBufL, *pCallRefBufL;
inline CstaLinkedBufferList *pMoniBufL, *pPilBufL, *pRoutBufL, *pServBufL, *pTrunkBufL, *pQueryBufL,
    *pOldRoutBufL, *pTransConfBufL, *pConnBufL, *pLisBufL;
inline std::int16_t nbAssociateBuffer, nbCallRefBuffer, nbMonitoringBuffer, nbPilotBuffer, nbRoutingBuffer,
    nbServiceBuffer, nbTrunkBuffer, nbQueryBuffer, nbOldRoutingBuffer, nbTransConfBuffer, nbConnectionBuffer,
    nbLisBuffer;

struct csta_kind {
    csta_tag tag;
    const char *name;
    int size;
    const char *short_name;  // in the names of its record and count: CstaPilotBuffer, nbPilotBuffer
    const char *pool_name;
    CstaBufferList **pool;
    std::int16_t *count;
};
std::span<const csta_kind> csta_kinds();
const csta_kind *csta_kind_of(int tag);  // null for an unknown tag

// Asked by the running exchange.

// Walks one list of a pool. The buffer that `next` gave last may leave the list meanwhile.
class CstaBufferIterator {
  public:
    CstaBuffer *next();  // null behind the last

  protected:
    explicit CstaBufferIterator(CstaBuffer *first) : next_(first) {}
    CstaBuffer *current_ = nullptr, *next_;
};
class CstaBufferFreeIterator : public CstaBufferIterator {
  public:
    explicit CstaBufferFreeIterator(const CstaBufferList &pool) : CstaBufferIterator(pool.free_) {}
};
class CstaBufferBusyIterator : public CstaBufferIterator {
  public:
    explicit CstaBufferBusyIterator(const CstaBufferList &pool) : CstaBufferIterator(pool.busy_) {}
    void remove();  // gives that buffer back
};

// Whether a busy buffer points to this one.
bool isCallRefBusy(const CstaCallRefBuffer *call);
bool cstaIsAssociateBusy(const CstaAssociateBuffer *associate);
