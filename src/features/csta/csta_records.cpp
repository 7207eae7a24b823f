#include "features/csta/csta_records.h"

#include "base/kernel.h"
#include "check/general_data.h"
#include "check/maxima.h"

namespace {

// Stands where no equipment is known yet.
int no_equipment() { return currMinNeqtFictiveCsta + 1; }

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
}

void cstaInitInfoMon(InfoMon &info, int owner) { info = {0, {}, device_without_number, {owner, owner}}; }

void cstaInitTransConf(CstaTransConf &data) {
    data = {};
    data.equipments.fill(no_equipment());
    data.device = device_not_yet_known;
}

void CstaMonitoringBuffer::init() {
    csta_watched_device::init();
    cstaInitTransConf(transfer);
    cstaInitCstaAcd(acd);
}

void CstaPilotBuffer::init() {
    csta_watched_device::init();
    cstaInitTransConf(transfer);
    other_device = device_not_yet_known;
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
}
