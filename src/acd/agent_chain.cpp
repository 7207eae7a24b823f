/*
 * Rewires chains whose links stand in the agents' own data: a closed ring, whose tail leads back
 * to its head, and an open list that ends in nobody. Inserting and suppressing keep `count`, while
 * Link and Unlink touch only links, head and tail.
 */
#include "acd/agent_chain.h"

#include <utility>

#include "acd/agent_data.h"

namespace {

constexpr std::int16_t nobody = -1;

std::int16_t &next_of(int agent) { return agent_data(agent).aff_next; }
int position_of(int agent) { return agent_data(agent).aff_position; }

void shift_positions(const AffAgAnchor &anchor, int above, int by) {
    for (const int agent : anchor)
        if (std::int16_t &position = agent_data(agent).aff_position; position > above)
            position = static_cast<std::int16_t>(position + by);
}

}  // namespace

// Back where the round began, it turns to nobody, which end() holds; an empty ring begins there
// already.
AffAgAnchor::iterator &AffAgAnchor::iterator::operator++() {
    agent = next_of(agent);
    if (agent == start) agent = nobody;
    return *this;
}

// Does not store `position`: later searches read `aff_position`, which the caller must set.
void AffAgAnchor::Link(int agent, int position, int lower) {
    const auto newcomer = static_cast<std::int16_t>(agent);
    if (count == 0 || head == nobody) {
        head = tail = next_of(agent) = newcomer;
        return;
    }

    const bool first = position == in_front || (position != at_end && position < position_of(head));
    // The tail's link leads to the head, so a newcomer behind the tail becomes either the new head
    // or the new tail.
    int previous = tail;
    // Among positions 2, 5, 5, 8 a newcomer at 5 stops behind the 2, ahead of both fives; one at 9
    // needs no search.
    if (!first && position != at_end && position <= position_of(tail)) {
        previous = lower != nobody ? lower : head;
        for (int next = next_of(previous); previous != tail;) {
            const typ_spe_ag &data = agent_data(next);
            if (data.aff_position >= position) break;
            previous = std::exchange(next, data.aff_next);
        }
    }
    next_of(agent) = std::exchange(next_of(previous), newcomer);
    if (first)
        head = newcomer;
    else if (previous == tail)
        tail = newcomer;
}

bool AffAgAnchor::InsertAgent(int agent, int position, int lower) {
    if (count >= capacity) return false;
    Link(agent, position, lower);
    ++count;
    return true;
}

bool AffAgAnchor::Unlink(int agent) {
    // Starts at the tail, so that the ring closes again when the head leaves.
    int previous = tail;
    for (const int member : *this) {
        if (member != agent) {
            previous = member;
            continue;
        }
        if (head == tail) {
            head = tail = nobody;
        } else {
            next_of(previous) = next_of(agent);
            if (agent == head) head = next_of(agent);
            if (agent == tail) tail = static_cast<std::int16_t>(previous);
        }
        // Cleared last, since the lines above still read this link.
        next_of(agent) = nobody;
        return true;
    }
    return false;
}

bool AffAgAnchor::SuppressAgent(int agent) {
    if (!Unlink(agent)) return false;
    --count;
    if (current == agent) current = nobody;
    return true;
}

// With `>> 3`, positions 3, 4, 6 become 3, 5, 7.
void AffAgAnchor::operator>>(int position) { shift_positions(*this, position, 1); }
void AffAgAnchor::operator<<(int position) { shift_positions(*this, position, -1); }

bool TimeAgentList::InsertAgent(int agent, std::uint32_t time) {
    if (count >= capacity) return false;
    std::int16_t *link = &head;
    // Into times 10, 20, 20 another 10 goes before the head, but another 20 goes last.
    if (head != nobody && time > agent_data(head).time_before_free)
        while (*link != nobody && agent_data(*link).time_before_free <= time)
            link = &agent_data(*link).time_next;

    typ_spe_ag &data = agent_data(agent);
    data.time_before_free = time;
    data.time_next = std::exchange(*link, static_cast<std::int16_t>(agent));
    if (data.time_next == nobody) tail = static_cast<std::int16_t>(agent);
    ++count;
    return true;
}

bool TimeAgentList::SuppressAgent(int agent) {
    std::int16_t previous = nobody;
    for (std::int16_t *link = &head; *link != nobody; link = &agent_data(previous).time_next) {
        if (*link != agent) {
            previous = *link;
            continue;
        }
        *link = std::exchange(agent_data(agent).time_next, nobody);
        // `previous` is still nobody if he was the first, so a sole agent leaves the tail at -1.
        if (tail == agent) tail = previous;
        --count;
        return true;
    }
    return false;
}
