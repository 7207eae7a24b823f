/*
 * Handles the lists that route a call by skills: the skills it needs and the agents who could take
 * it. Boxes are taken from the pools in `append` and go back through `release_to`, with which each
 * assignment starts. Moving a list exchanges the chains, so no box is copied or passes through a
 * pool. The rank of an agent comes from the date of his last call, looked up anew at each
 * insertion, and on request from his cost.
 */
#include "acd/skill_call.h"

#include <algorithm>

#include "acd/numbers.h"
#include "acd/operator_kinds.h"
#include "base/byte.h"
#include "check/maxima.h"

namespace {

template <class B>
void release_to(box_pool<B> *pool, BasicList<B> &list) {
    // Without a pool the boxes still leave the list but go to nobody.
    while (B *box = list.head()) {
        list.Suppress(box);
        if (pool != nullptr) pool->give_back(box);
    }
}

}  // namespace

bool BasicListOrderForPositionInCallProfile::Insert(CallProfileBox *box) {
    constexpr int first_placed_last = 1, last_placed_last = 79;
    if (box == nullptr || full()) return false;
    if (empty() || box->order != BoxOrder::unnumbered || box->key < first_placed_last ||
        box->key > last_placed_last)
        return BasicListOrder::Insert(box);

    // The new box gets 7 and goes behind the others up to 7. The loop then walks back while two
    // neighbours share a position: 3, 6, 7 become 3, 5, 6, 7, and the 3 stays because 5 and 3
    // differ.
    box->order = skills_of_a_profile;
    insert_behind(last_before([](CallProfileBox &other) { return other.order > skills_of_a_profile; }), box);
    for (CallProfileBox *before = findBoxBefore(box); before != nullptr && before->order == box->order;
         before = findBoxBefore(box)) {
        --before->order;
        box = before;
    }
    return true;
}

CallProfileBox *BasicListOrderForPositionInCallProfile::findBoxBefore(const CallProfileBox *box) const {
    return last_before([box](CallProfileBox &other) { return &other == box; });
}

bool BoxWithAgent::IsLocalAgent() const {
    return station >= 0 && station <= currMaxUser && ACD_IsOperateur(station) &&
           ACD_PgGroupType(remote_pg) == pg_none;
}

bool BoxWithAgent::IsNetworkAgent() const {
    return station > currMaxUser && ACD_PgGroupType(remote_pg) == pg_remote;
}

std::uint32_t ACD_ACRGetAgentLastDateCall(const BoxWithAgent &agent) {
    if (agent.IsLocalAgent()) return agent_data(agent.station).last_call_date;
    if (!agent.IsNetworkAgent()) return 0;
    // All agents behind one remote group get the same date, that of the box at its `floatHead`.
    const auto &anchor = processing_group(agent.remote_pg).remote_anchor;
    return anchor && anchor->floatHead != nullptr ? anchor->floatHead->last_call_date : 0;
}

void DynamicCallProfileBox::ReleaseDynamicCallProfileBox() { release_to(ptCallProfBoxFreeList, *this); }

bool DynamicCallProfileBox::append(int skill, int order, int level, int mandatory) {
    // A full list is found before a box is taken, so no box leaves the pool without a place.
    CallProfileBox *box =
        full() || ptCallProfBoxFreeList == nullptr ? nullptr : ptCallProfBoxFreeList->take();
    if (box == nullptr) return false;
    box->key = static_cast<std::int16_t>(skill);
    box->order = static_cast<std::int16_t>(order);
    box->level = static_cast<std::int16_t>(level);
    box->mandatory = byte(mandatory);
    return insert_behind(tail(), box);
}

DynamicCallProfileBox &DynamicCallProfileBox::operator=(const typ_skillcall &profile) {
    ReleaseDynamicCallProfileBox();
    for (int i = 0; i < std::min<int>(profile.count, capacity()); ++i) {
        // 0x3033 gives level 3, skill 25 and mandatory 1. The capacity of 7 also keeps `i` within
        // the 8 entries.
        const unsigned bits = profile.skills[i];
        if (!append(bits >> 1 & 0x7FF, BoxOrder::unnumbered, bits >> 12, bits & 1)) break;
    }
    return *this;
}

DynamicCallProfileBox &DynamicCallProfileBox::operator=(
    const BasicListOrderForPositionInCallProfile &profile) {
    ReleaseDynamicCallProfileBox();
    for (const CallProfileBox &box : profile)
        if (!append(box.key, box.order, box.level, box.mandatory)) break;
    return *this;
}

DynamicCallProfileBox &DynamicCallProfileBox::operator=(DynamicCallProfileBox &&other) {
    if (this == &other) return *this;
    ReleaseDynamicCallProfileBox();
    std::swap<BasicListOrder>(*this, other);
    return *this;
}

bool DynamicCallProfileBox::operator==(const DynamicCallProfileBox &other) const {
    // With equal counts the search in one direction is enough, provided that no skill stands twice
    // in a list.
    return count() == other.count() && std::all_of(begin(), end(), [&](const CallProfileBox &box) {
               const CallProfileBox *twin = other.Get(box.key);
               return twin != nullptr && twin->level == box.level && twin->mandatory == box.mandatory;
           });
}

bool DynamicAgentGroup::Insert(BoxWithAgent *box, std::uint32_t last_date, int cost, bool by_cost) {
    if (empty()) return Insert(box);
    // The comparison is strict, so an agent with an equal date stays in front. With dates 10, 20,
    // 30 a new 20 goes before the 30.
    const auto is_later = [&](BoxWithAgent &other) {
        return (!by_cost || ACD_ACRGetAgentCost(other) == cost) &&
               last_date < ACD_ACRGetAgentLastDateCall(other);
    };
    return insert_behind(is_later(*head()) || is_later(*tail()) ? last_before(is_later) : tail(), box);
}

BoxWithAgent *DynamicAgentGroup::Get(int station, const BTYRQ_abpqmcdu_TA1D &number) const {
    for (BoxWithAgent &box : *this)
        if (station != -1 && box.station != -1 ? box.station == station : box.numan == number) return &box;
    return nullptr;
}

void DynamicAgentGroup::ReleaseDynamicAgentGroup() {
    release_to(ptBoxWithAgentFreeList, *this);
    // It would otherwise still point to a box that was given back.
    floatHead = nullptr;
}

DynamicAgentGroup &DynamicAgentGroup::operator=(DynamicAgentGroup &&other) {
    if (this == &other) return *this;
    ReleaseDynamicAgentGroup();
    std::swap<HeadFloatList>(*this, other);
    return *this;
}
