// When a node has no conference circuit left, a broadcast takes one of another node. It then exists twice:
// virtual on the node of its owner, and with the circuit on the other.
#pragma once

#include <array>
#include <cstdint>

#include "attendant/broadcast/party.h"

// The link of a broadcast to its copy. -1 stands for none.
struct RemoteContext {
    bool is_virtual = false;         // this is the copy without the circuit
    std::int16_t node = -1;          // of the other copy
    std::int16_t object = -1;        // its number there, once that node has answered
    std::int16_t local_object = -1;  // as this one is announced to it
    std::int32_t extension = -1;     // virtual extension through which it was asked for
    std::int32_t entry = -1;         // equipment through which the owner reaches it
    bool pending_call = false;       // parties are to be called as soon as it is known

    // Asked by the running exchange.
    bool serves_other_node() const { return !is_virtual && node != -1; }
    bool awaits_answer() const { return is_virtual && object == -1; }

    void set(int local, int other_node);
    call_result get();          // asks for the copy; refused when no virtual extension is free
    void end();                 // gives the request and its extension up
    void cnx(int owner) const;  // the owner talks with the copy
};

// The equipment numbers that broadcasts borrow for such requests.
constexpr int virtual_extensions = 150;
class VirtualExtensionPool {
  public:
    // Asked by the running exchange.
    int get();                 // the first that is free and has a terminal, -1 none
    void free(int extension);  // ignores one that is not the pool's

  private:
    std::array<bool, virtual_extensions> taken_{};
};
inline VirtualExtensionPool *virtual_extension_pool;  // null until a step has made it
