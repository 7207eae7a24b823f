#include "features/csta/csta_records.h"

#include "base/kernel.h"
#include "check/general_data.h"
#include "check/maxima.h"

namespace {

// Stands where no equipment is known yet.
int no_equipment() { return currMinNeqtFictiveCsta + 1; }

struct start_value {
    constexpr start_value(int value, int kept_bits = 0) : value(value), kept_bits(kept_bits) {}
    int value, kept_bits;
};
constexpr start_value keeps(int bits) { return {0, bits}; }  // a flag byte, whose other bits are cleared

template <int word_count, int byte_count>
void start(call_handling_part<word_count, byte_count> &part, const start_value (&values)[word_count]) {
    for (int i = 0; i < word_count; ++i)
        part.words[i] = static_cast<std::int16_t>((part.words[i] & values[i].kept_bits) | values[i].value);
    part.bytes = {};
}

}  // namespace

int cstaCaidGet() {
    const int caid = csta_caid_counter;
    csta_caid_counter = static_cast<std::int16_t>(caid == -1 ? 1 : caid + 1);
    return caid;
}

GlobalCallID::GlobalCallID(int caid)
    : c1(kernelTod()), c2(static_cast<std::uint32_t>(site_noeud) << 16 | static_cast<std::uint16_t>(caid)) {}

void CstaCallRefBuffer::init() {
    caid = static_cast<std::int16_t>(cstaCaidGet());
    global_id.init(caid);
    devices = {device_without_number, device_without_number, device_not_yet_known};
    associate = nullptr;
    start(handling, {-1, -1, -1});
}

void cstaInitInfoMon(InfoMon &info, int owner) {
    info = {0, {}, device_without_number, {owner, owner}, info.handling};
    start(info.handling, {0x600, 0, 255, 1, keeps(0xC0), 255, keeps(0x30)});
}

void cstaInitCstaAcd(CstaAcd &data) {
    data.call = nullptr;
    start(data.handling, {-1, -1, keeps(0xE0)});
}

void cstaInitTransConf(CstaTransConf &data) {
    data.first_call = data.second_call = nullptr;
    data.equipments.fill(no_equipment());
    data.device = device_not_yet_known;
    start(data.handling, {keeps(0xF8), 255, 0});
}

void CstaMonitoringBuffer::init() {
    csta_watched_device::init();
    cstaInitTransConf(transfer);
    cstaInitCstaAcd(acd);
    start(handling, {keeps(0xF0), 1, -1, keeps(0xFC), 255, 255, 255, 255});
}

void CstaPilotBuffer::init() {
    csta_watched_device::init();
    cstaInitTransConf(transfer);
    other_device = device_not_yet_known;
    start(handling, {0, -1, 1025, keeps(0xFC)});
}

void CstaOldRoutingBuffer::init() {
    csta_watched_device::init();
    start(handling, {1, keeps(0xE0), 0, 255});
}

void CstaRoutingBuffer::init() {
    reinit();
    calls = {};
    number = {};
    old_id.reset();
}

void CstaRoutingBuffer::reinit() {
    resetCollect();
    resetTones();
    equipments.fill(-1);
    transferred = false;
    start(handling, {255, keeps(0xF0)});
}

void CstaRoutingBuffer::setTransferCallRef(const CstaCallRefBufferPtr &call) {
    if (transferred) return;
    CstaCallRefBufferPtr &routed = calls.front();
    if (routed && routed->global_id.isValid()) old_id = routed->global_id;
    routed = call;
    transferred = true;
}

void CstaServiceBuffer::init() {
    reinit();
    calls.back() = nullptr;
}

void CstaServiceBuffer::reinit() {
    equipment = no_equipment();
    calls.front() = nullptr;
    devices.fill(device_not_yet_known);
    start(handling, {255});
}
