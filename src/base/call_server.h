// The exchange's own services. Beside these programs no exchange runs that could answer: a request is
// accepted and nothing leaves the process, a question has no answer. The loaders call them where the exchange
// would.
#pragma once

#include <cstddef>
#include <cstdint>

#include "base/trace.h"

// Messages between processes.
struct port_address {
    std::uint32_t words[2] = {};
};
struct ipc_message {
    int flags = 0;
    std::size_t size = 0;
    const void *body = nullptr, *annex = nullptr;
};
inline int portCreate(int /* actor */, port_address *) { return 0; }
inline int u_portCreate(port_address *) { return 0; }
inline int grpAllocate(int /* kind */, port_address *, int /* key */) { return 0; }
inline int u_grpAllocate(int /* kind */, port_address *, int /* key */) { return 0; }
inline int ipcTarget(const port_address &, int /* mode */) { return 0; }
inline int ipcSend(const ipc_message &, std::uint32_t /* source */, const port_address &) { return 0; }
inline void route_get_port(int /* route */, std::uint32_t * /* head */, std::uint32_t * /* tail */) {}

// Events to the processes that handle an equipment or an application.
inline int tstpasm(const void * /* event */, int) { return 0; }
inline int tstpasm_lowprio(const void * /* event */, int) { return 0; }
inline int xmon(int /* addressee */, int /* event */, const void * /* 8 bytes */) { return 0; }
inline int xmon_appli(int, int, int /* event */, const void * /* 8 bytes */) { return 0; }
inline int sendlgevt(int /* equipment */, int /* event */, const void *) { return 0; }
inline int sendlgevt_lowprio(int /* equipment */, int /* event */, const void *) { return 0; }
inline int sendboit(int mailbox, const void * /* message */, short *status) {
    *status = 0;
    return Trace("sendboit(%d,...)", mailbox);
}

// Frames to other nodes and to the packet service, and what came from there.
inline int send_virtual(int /* service */, int /* size */, const void *, int /* node */, int) { return 0; }
inline int shoot_packet(const void * /* 8 bytes */) { return 0; }
inline void *get_sig(int /* channel */, int /* kind */) { return nullptr; }
inline void *get_vir(int /* channel */) { return nullptr; }
inline void libmessage(void *) {}

// What runs on an equipment.
inline int dcom_number(int /* equipment */) { return -1; }
inline void interro_neqt(int /* equipment */, void ** /* zone */) {}

// The driver of a remote link.
inline void UpdateRemRXVlink(int, int, int /* far crystal */, int /* far coupler */) {}

// What the running exchange does for a call: messages to the standby CPU, connections, time-outs, keys.
inline void atm_maj_dup(int /* kind */, int /* equipment */, ...) {}
inline void SendSwitchIncident(int /* code */, ...) {}
inline void SendCpuSec(int, const void * /* message */) {}
inline void cx_tona(int /* equipment */, int /* tone */) {}
inline void MON_Start_A_Time_Out(const void * /* event */, int, int, int /* duration */) {}
inline void set_icon_sfkpc(int /* key */, const void * /* icon */) {}
inline int translate_segment_into_icon_sfkpc(const void * /* icon */) { return 0; }
