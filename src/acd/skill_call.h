// What a waiting call carries for routing by skills: the skills it needs, and the agents who could take it.
// Their boxes come from two pools and go back there.
#pragma once

#include <array>
#include <cstdint>

#include "acd/boxes.h"
#include "base/digits.h"

// A skill that a call needs. The key is the skill, `order` its position in the profile.
struct CallProfileBox : BoxOrder {
    std::int16_t level = 0;
    std::uint8_t mandatory = 0;
};
constexpr int skills_of_a_profile = 7;

// The skills of a call profile of the database.
class BasicListOrderForPositionInCallProfile : public BasicListOrder<CallProfileBox> {
  public:
    BasicListOrderForPositionInCallProfile() : BasicListOrder(skills_of_a_profile) {}

    // As BasicListOrder::Insert, but one of the skills 1 to 79 without position takes the last position,
    // unless it is alone. Whoever had that position takes the one before, and so on down to the first gap.
    bool Insert(CallProfileBox *box);
    CallProfileBox *findBoxBefore(const CallProfileBox *box) const;  // null for the head
};

// A call profile as it travels with a call.
struct typ_skillcall {
    std::int16_t count;
    std::array<std::uint16_t, 8> skills;  // bit 0 mandatory, bits 1 to 11 the skill, bits 12 to 15 the level
};

// An agent who could take a call.
struct BoxWithAgent : Box {
    enum rule : std::uint32_t { checks_call_profile = 1, checks_skill_87 = 64, ivr_rule = 512 };

    BTYRQ_abpqmcdu_TA1D numan;
    std::uint32_t rule_kind = 0;  // bits of `rule`
    std::int32_t station = -1;
    std::int16_t remote_pg = -1;
    std::int16_t cost = 0;

    std::uint8_t profile_index = 0;  // which of the call's three profiles is tried next

    // Asked by the running exchange.
    bool IsLocalAgent() const;    // an operator of this node, reached through no remote group
    bool IsNetworkAgent() const;  // of another node, reached through a remote group
    bool IsRuleIvr() const { return rule_kind == ivr_rule; }
};

// Null until initSkill and initAgentBox have made them. Each trunk adds to both.
inline box_pool<CallProfileBox> *ptCallProfBoxFreeList;
inline box_pool<BoxWithAgent> *ptBoxWithAgentFreeList;

// The profile of a waiting call. What the pool has no box for is left out.
class DynamicCallProfileBox : public BasicListOrder<CallProfileBox> {
  public:
    DynamicCallProfileBox() : BasicListOrder(skills_of_a_profile) {}

    // Asked by the running exchange.
    void ReleaseDynamicCallProfileBox();

    // Each releases what the call had. The first two copy; the last leaves `other` empty.
    DynamicCallProfileBox &operator=(const typ_skillcall &profile);
    DynamicCallProfileBox &operator=(const BasicListOrderForPositionInCallProfile &profile);
    DynamicCallProfileBox &operator=(DynamicCallProfileBox &&other);

    // The same skills with the same levels and flags, in any order.
    bool operator==(const DynamicCallProfileBox &other) const;

  private:
    bool append(int skill, int order, int level, int mandatory);
};
using call_profiles = std::array<DynamicCallProfileBox, 3>;

// The agents who could take a waiting call.
class DynamicAgentGroup : public HeadFloatList<BoxWithAgent> {
  public:
    DynamicAgentGroup() : HeadFloatList(400) {}

    // Asked by the running exchange.

    using HeadFloatList::Insert;
    // Before the first agent whose last call was later than `last_date`; with `by_cost` only before one of
    // that cost. When the last agent is none such, behind him.
    bool Insert(BoxWithAgent *box, std::uint32_t last_date, int cost, bool by_cost);

    // The first with this number; by the station where both name one. Null when there is none.
    BoxWithAgent *Get(const BTYRQ_abpqmcdu_TA1D &number) const { return Get(-1, number); }
    BoxWithAgent *Get(int station, const BTYRQ_abpqmcdu_TA1D &number) const;

    void ReleaseDynamicAgentGroup();
    // Releases what the call had and leaves `other` empty.
    DynamicAgentGroup &operator=(DynamicAgentGroup &&other);
};

// Asked by the running exchange.

// By which the agents of a call are ranked. The date is 0 for an entry that is no agent.
std::uint32_t ACD_ACRGetAgentLastDateCall(const BoxWithAgent &agent);
inline int ACD_ACRGetAgentCost(const BoxWithAgent &agent) { return agent.cost; }
