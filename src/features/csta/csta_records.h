// The records of the kinds of CSTA buffers. `init` makes a buffer that has just been taken ready for its use.
#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <string_view>
#include <utility>

#include "base/digits.h"
#include "base/text.h"
#include "base/trace.h"
#include "features/csta/csta_buffers.h"

// Asked by the running exchange.

// Holds one buffer of a call, or none. The buffer goes back to its pool with the last pointer.
template <class Buffer>
class csta_pointer {
  public:
    csta_pointer() = default;
    csta_pointer(const csta_pointer &other) { *this = other.buffer_; }
    csta_pointer &operator=(const csta_pointer &other) { return *this = other.buffer_; }
    ~csta_pointer() { dec(); }

    // A buffer that is not of the pool leaves the pointer empty, and the stack is dumped.
    csta_pointer &operator=(Buffer *buffer) {
        if (buffer == buffer_) return *this;
        dec();
        if (pool() != nullptr && pool()->isValid(buffer))
            inc(buffer);
        else if (buffer != nullptr)
            dump_stack();
        return *this;
    }

    // Takes a new buffer. Empty when the pool is exhausted.
    void create() {
        dec();
        buffer_ = pool() != nullptr ? static_cast<Buffer *>(pool()->pop()) : nullptr;
        if (buffer_ == nullptr) return;
        buffer_->count = 1;
        buffer_->init();
    }

    Buffer *get() const { return buffer_; }
    Buffer *operator->() const { return buffer_; }
    explicit operator bool() const { return buffer_ != nullptr; }

  private:
    static CstaBufferList *pool() { return CstaBufferList::getBufferList(Buffer::own_tag); }

    void inc(Buffer *buffer) {
        buffer_ = buffer;
        ++buffer->count;
    }

    // A buffer that was taken back by force has no count any more.
    void dec() {
        Buffer *held = std::exchange(buffer_, nullptr);
        if (held != nullptr && held->count > 0 && --held->count == 0) held->remove();
    }

    Buffer *buffer_ = nullptr;
};

template <csta_tag kind, class Base>
struct csta_record : Base {
    static constexpr csta_tag own_tag = kind;
    csta_record() : Base(kind) {}
    void init() {}
    // Calls `visit` with each of its pointers to a call.
    void for_each_call(auto /* visit */) {}
};

// What only call handling gives a meaning: words and flag bytes that `init` gives their start values, and
// bytes that it clears.
template <int word_count, int byte_count = 0>
struct call_handling_part {
    std::array<std::int16_t, word_count> words{};
    std::array<std::uint8_t, byte_count> bytes{};
};

// A device as applications name it: its number, or one of two markers.
using CstaLdev = base_string<31>;
constexpr std::string_view device_without_number = "\xFF", device_not_yet_known = "\xE1";
inline void initCstaLdev(CstaLdev *device) { *device = {}; }
template <int capacity>
CstaLdev convToCstaLdev(const digit_record<capacity> &number) {
    return number.empty() ? CstaLdev(device_without_number) : CstaLdev(text_of(number));
}

// The identifier of the next call: every value of 16 bits in turn, but 0.
inline std::int16_t csta_caid_counter;
int cstaCaidGet();

// Names a call in the whole network: by when it began, then by its node and identifier.
struct GlobalCallID {
    std::uint32_t c1 = 0, c2 = 0;

    GlobalCallID() = default;
    explicit GlobalCallID(int caid);
    void init(int caid) { *this = GlobalCallID(caid); }
    void reset() { *this = {}; }
    bool isValid() const { return c1 != 0 && c2 != 0; }
    bool equals(const GlobalCallID &other) const { return *this == other; }
    auto operator<=>(const GlobalCallID &) const = default;
};

// Data that an application attaches to a call.
struct CstaAssociateBuffer : csta_record<csta_associate, CstaAutoDeleteBuffer> {
    std::array<std::uint8_t, 44> data{};
    void init() { data = {}; }
};
using CstaAssociateBufferPtr = csta_pointer<CstaAssociateBuffer>;

struct CstaCallRefBuffer : csta_record<csta_call_reference, CstaAutoDeleteBuffer> {
    GlobalCallID global_id;
    std::int16_t caid = 0;
    std::array<CstaLdev, 3> devices;
    CstaAssociateBufferPtr associate;
    call_handling_part<3, 12> handling;
    void init();
};
using CstaCallRefBufferPtr = csta_pointer<CstaCallRefBuffer>;

// One call of a monitored device.
struct InfoMon {
    std::int16_t state = 0;
    CstaCallRefBufferPtr call;
    CstaLdev device;
    std::array<std::int32_t, 2> equipments{};
    call_handling_part<7> handling;
};
void cstaInitInfoMon(InfoMon &info, int owner);

// A transfer or conference between two calls.
struct CstaTransConf {
    CstaCallRefBufferPtr first_call, second_call;
    std::array<std::int32_t, 4> equipments{};
    CstaLdev device;
    call_handling_part<3> handling;
};
void cstaInitTransConf(CstaTransConf &data);

// The call of an agent.
struct CstaAcd {
    CstaCallRefBufferPtr call;
    call_handling_part<3, 10> handling;
};
void cstaInitCstaAcd(CstaAcd &data);

// The buffer of a device that has up to so many calls.
template <csta_tag kind, int most_calls>
struct csta_watched_device : csta_record<kind, CstaLinkedBuffer> {
    CstaLdev device;
    std::array<InfoMon, most_calls> calls;

    void init() {
        initCstaLdev(&device);
        for (InfoMon &info : calls) cstaInitInfoMon(info, this->owner);
    }
    void for_each_call(auto visit) {
        for (InfoMon &info : calls) visit(info.call);
    }
};

struct CstaMonitoringBuffer : csta_watched_device<csta_monitoring, 11> {
    CstaTransConf transfer;
    CstaAcd acd;
    call_handling_part<8, 44> handling;

    void init();
    void for_each_call(auto visit) {
        csta_watched_device::for_each_call(visit);
        for (CstaCallRefBufferPtr *call : {&transfer.first_call, &transfer.second_call, &acd.call})
            visit(*call);
    }
};

struct CstaPilotBuffer : csta_watched_device<csta_pilot, 3> {
    CstaTransConf transfer;
    CstaLdev other_device;
    call_handling_part<4, 34> handling;

    void init();
    void for_each_call(auto visit) {
        csta_watched_device::for_each_call(visit);
        for (CstaCallRefBufferPtr *call : {&transfer.first_call, &transfer.second_call}) visit(*call);
    }
};

struct CstaOldRoutingBuffer : csta_watched_device<csta_old_routing, 3> {
    call_handling_part<4, 60> handling;
    void init();
};

// The buffer of a device that points to so many calls.
template <csta_tag kind, int slots>
struct csta_call_holder : csta_record<kind, CstaLinkedBuffer> {
    std::array<CstaCallRefBufferPtr, slots> calls;

    void for_each_call(auto visit) {
        for (CstaCallRefBufferPtr &call : calls) visit(call);
    }
};

struct CstaRoutingBuffer : csta_call_holder<csta_routing, 1> {
    std::array<std::uint8_t, 2> collect{};  // the collecting of digits
    std::array<std::uint8_t, 4> tones{};
    std::array<std::int32_t, 2> equipments{};
    bool transferred = false;
    BTYRQ_abpqmcdu_TA1D number;
    GlobalCallID old_id;  // of the call before the transfer
    call_handling_part<2, 10> handling;

    void init();
    void reinit();  // keeps the call, the number and old_id
    void resetCollect() { collect = {}; }
    void resetTones() { tones = {}; }
    void setTransferCallRef(const CstaCallRefBufferPtr &call);  // only the first transfer counts
};

struct CstaServiceBuffer : csta_call_holder<csta_service, 2> {
    std::int32_t equipment = 0;
    std::array<CstaLdev, 2> devices;
    call_handling_part<1> handling;

    void init();
    void reinit();  // keeps the second call
};

struct CstaTrunkBuffer : csta_call_holder<csta_trunk, 3> {};
struct CstaTransConfBuffer : csta_call_holder<csta_trans_conf, 2> {};
struct CstaLisBuffer : csta_record<csta_lis, CstaLinkedBuffer> {};

struct CstaQueryBuffer : csta_record<csta_query, CstaLinkedBuffer> {
    std::uint32_t scheduled = 0;  // kernelTime
    std::uint32_t id = 0;
    std::array<std::uint32_t, 2> progress{};
    void init() { progress = {}; }
};
