// What the statistics and supervision of call distribution, a process of its own (AFE), are told: everything
// at the start, then each change. That process reads the bytes; the layouts stand in afe_messages.cpp.
//
// A message begins with its invoke id and its type, 16 bits each. A directory number is a text in 9 bytes. An
// element is a number and a state, 1 for closed. Groups and pilots must exist unless it is said otherwise.
#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "acd/pilots.h"
#include "base/call_server.h"
#include "base/fixed_file.h"

inline port_address afePort;         // not set: nobody receives, and no message is filled
inline std::uint16_t afe_invoke_id;  // of the next message

constexpr int pilots_of_a_message = 100;

// Of two types with one layout, the second answers a request with the flag set.
enum afe_type : std::uint16_t {
    afe_pg_managed = 0,  // one element
    afe_pg_state = 1,
    afe_rg_managed = 2,
    afe_secondary_rule = 3,
    afe_primary_rule = 4,
    afe_start = 5,
    afe_pg_directions_managed = 6,      // and 7
    afe_rg_directions_managed = 8,      // and 9
    afe_pilot_directions_managed = 10,  // and 11
    afe_all_directions_managed = 12,
    afe_pilots_of_rg = 13,
    afe_directions_of_pg = 14,
    afe_pilot = 15,
    afe_rg_states = 16,
    afe_rg_state = 17,
    afe_pg_states = 18,
    afe_all_directions = 19,
    afe_pilots_of_rgs = 20,
    afe_pilots = 21,
    afe_average_waits = 22,
    afe_emergency_list = 23,
    afe_pilot_state = 24,
    afe_agents_of_rg = 25,
    afe_agents_of_call = 26,
};

// A message that is being filled: a head, and elements that in some types belong to entries. What its type
// has no room for is left out.
class AcdAfeMess {
  public:
    // Empty. Some types have the number of what they are about in their head.
    explicit AcdAfeMess(afe_type type, const BTYRQ_abpqmcdu_TA1D &subject = {});

    bool empty() const { return entries_ == 0 && elements_ == 0; }

    // Begins an entry, to which the next elements belong.
    void add_entry(const BTYRQ_abpqmcdu_TA1D &number);
    // Each adds an element.
    void ElemStateUpdate(const BTYRQ_abpqmcdu_TA1D &number, int state);
    // Adds the entry of a pilot, with the directions of `table` unless that is null.
    void PiState_Update(int pilot, int state, const typ_PiRule *table = nullptr);

    // A field of the head.
    template <class Number>
    void put(std::size_t offset, std::type_identity_t<Number> value) {
        if (record_) record_->put<Number>(offset, value);
    }
    void put_bytes(std::size_t offset, std::string_view bytes);

    // Asked by the running exchange.
    void PrimDirMAO_Update(int rg, const PiRgBox &normal, const PiRgBox &forwarding, const PiRgBox &blocking);
    void ElemRgAverageWaitUpdate(int rg);

  private:
    friend void SendAFE(AcdAfeMess &message);
    std::optional<std::size_t> add_element(const BTYRQ_abpqmcdu_TA1D &number);
    void put_number(std::size_t offset, const BTYRQ_abpqmcdu_TA1D &number);

    afe_type type_;
    std::optional<fixed_record> record_;
    int entries_ = 0, elements_ = 0, elements_of_entry_ = 0;
    std::optional<std::size_t> entry_;  // where the present one begins
};

// A message that cannot be sent is traced and lost.
void SendAFE(AcdAfeMess &message);
inline void send_unless_empty(AcdAfeMess &message) {
    if (!message.empty()) SendAFE(message);
}

// Changes. `index` is a processing group, resource group or pilot, as the type says; a pilot's state is told
// to the other nodes too.
void SendAFE_ElemState(afe_type type, int index, int state);

// Asked by the running exchange.
void SendAFE_PiState(int pilot, int state);
void SendAFE_PrimRuleRock(int pilot);  // its rule, then that rule's directions
void SendAFE_SecRuleRock();            // the rule in force, then its directions
void SendAFE_EmergList(int list);      // nothing for one that does not exist; its pilots' states go out too

// The directions as management has set them under the rules in force. `flag` chooses the second type.
void SendAFE_PiPrimDir_MAO(int pilot, bool flag);
void SendAFE_RgSecDir_MAO(int rg, bool flag);
void SendAFE_PgSecDir_MAO(int pg, bool flag);
void SendAFE_AllRg_SecDir_MAO();

// Everything, and the parts of it in their order. Pilots go a hundred to a message.
void SendAFE_ACDV2();
void SendAFE_Start_ACDV2();
void SendAFE_AllPg();
void SendAFE_AllRg_SecDir();
void SendAFE_AllPilot();
void SendAFE_AllPilotMess(int first, int end);

void SendAFE_RgAverageWait();  // of every waiting queue and waiting room

// The agents who could take a waiting call, or each call of the waiting room with a directory number. From
// byte 8 on the calls follow one another, as many as the message holds and its count says: the equipment
// number (32 bits), the resource group (16), the agents as compressNum packs them, and a zero byte. The calls
// share 400 agents.
void SendAFE_AgentList(int call);
void SendAFE_AgentList(const BTYRQ_abpqmcdu_TA1D &number);
