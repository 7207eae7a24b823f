// Chains of agents. An agent is the logical number of his station, -1 nobody; the links stand in the agents'
// data (agent_data.h), so that each is in one chain of a kind at most.
#pragma once

#include <cstdint>

// The agents who are assigned to a processing group: a ring through `aff_next`, ordered by `aff_position`.
//
//   for (const int agent : anchor) ...   // once around, from the head
struct AffAgAnchor {
    static constexpr int in_front = 0, at_end = 0x7FFF;

    // Before the first agent whose `aff_position` is not below `position`, but behind a head who has just
    // that position. False when the chain is full. `lower` shortens the search: an agent of the chain whose
    // position is known to be lower.
    bool InsertAgent(int agent, int position, int lower = -1);
    // False when he is not in the chain. If he was `current`, nobody is.
    bool SuppressAgent(int agent);

    struct iterator {
        int operator*() const { return agent; }
        iterator &operator++();
        bool operator==(const iterator &other) const { return agent == other.agent; }
        int agent, start;
    };
    // The ring once around from one of its agents.
    struct round {
        iterator begin() const { return {start, start}; }
        iterator end() const { return {-1, start}; }
        int start;
    };
    static round from(int agent) { return {agent}; }
    iterator begin() const { return from(head).begin(); }
    iterator end() const { return from(head).end(); }

    std::int16_t count = 0, capacity = 1000;
    std::int16_t head = -1, tail = -1;
    std::int16_t current = -1;  // at whom distribution starts
    std::int16_t shown_count = 0, steady_count = 0;

    // Asked by the running exchange.

    // Every `aff_position` above `position` grows, or falls, by one.
    void operator>>(int position);
    void operator<<(int position);

  private:
    void Link(int agent, int position, int lower);
    bool Unlink(int agent);
};

// Asked by the running exchange.

// Agents by ascending `time_before_free`, linked through `time_next`.
struct TimeAgentList {
    explicit constexpr TimeAgentList(int capacity) : capacity(static_cast<std::int16_t>(capacity)) {}

    // `time` is what his `time_before_free` is or becomes. False when the list is full.
    bool InsertAgent(int agent, std::uint32_t time);
    // False when he is not in the list.
    bool SuppressAgent(int agent);

    std::int16_t count = 0, capacity;
    std::int16_t head = -1, tail = -1;
};
