// The voice guides on a board: its memory cards, and which messages are on them. The exchange keeps this up
// to date while messages are downloaded; a check begins with empty slots.
#pragma once

#include <array>
#include <cstdint>

#include "base/remanent_table.h"
#include "hardware/board_config.h"

class hvk_vg {
  public:
    hvk_vg();

    // Asked by the running exchange.

    // Memory is counted in pages.
    static constexpr unsigned nb_of_pages(unsigned size) {
        constexpr unsigned page = 4094;
        return size / page + (size % page != 0);
    }

    bool is_no_mem_card(int slot) const { return has(card_state[slot], no_card); }
    bool is_write_protected(int slot) const { return has(card_state[slot], write_protected); }
    bool is_ram_card(int slot) const { return has(card_state[slot], ram_card); }
    bool is_quorvan_ram(int slot) const { return has(card_state[slot], own_ram_card); }
    bool is_flash_embedded(int slot) const { return has(card_state[slot], embedded_flash); }

    bool is_msg_in_config(int message) const { return has(msg_state[message], in_configuration); }
    bool has_msg_failed_to_dow(int message) const { return has(msg_state[message], download_failed); }
    bool is_msg_waiting_for_dow(int message) const {
        return (msg_state[message] & waiting_for_download) != 0;
    }
    bool is_msg_present_on_slot(int message, int slot) const { return has(msg_state[message], slot & 31); }
    bool has_messages() const;  // of the configuration

    // Sizes in pages.
    bool no_ramcard_on_coupler() const;
    bool write_protected_ramcard_on_coupler() const;
    bool enough_space_on_coupler(int size) const;
    // The free space of a slot that can be written, else 0 and false.
    bool find_free_dynamic_memory(int slot, std::uint16_t *free) const;
    // The writable slot with the most free space; of equals the last.
    bool find_bigest_writable_memory(std::uint16_t *free, std::uint16_t *slot) const;

    bounded_array<std::array<std::uint8_t, 16>, 0, 4> card_header;
    bounded_array<std::int16_t, 0, 4> card_counter{};
    bounded_array<std::uint16_t, 0, 5999> msg_state{};
    std::uint8_t vg_flag = 0;
    bounded_array<std::uint8_t, 0, 59> vg_map;  // by channel
    bounded_array<std::int32_t, 0, 5999> msg_size{};
    bounded_array<std::uint8_t, 0, 4> card_state;
    bounded_array<std::uint16_t, 0, 4> card_total{}, card_used{}, card_free{};

    enum card_bit { no_card = 0, write_protected = 1, ram_card = 4, own_ram_card = 5, embedded_flash = 6 };

  private:
    // The lowest bits of a message's state are the slots that have it.
    enum message_bit { download_failed = 14, in_configuration = 15 };
    static constexpr unsigned waiting_for_download = 1 << 8 | 1 << 9 | 1 << 12;

    static bool has(unsigned state, int bit) { return (state >> bit & 1) != 0; }
    bool holds_ram_card(int slot) const { return !is_no_mem_card(slot) && is_ram_card(slot); }
};

// The memory of a board, allocated unless it is there.
bool ini_pt_vg_hvk(hvk_vg *&memory, creation_error &error);
