/*
 * Checks the state of a new memory and then the choice of a slot among cards of several kinds.
 * States are written as raw bits, which ties the tests to the bit numbers of the class.
 */
#include "hardware/audio/voice_guide_memory.h"

#include <gtest/gtest.h>

#include <memory>

TEST(voice_guide_memory, begins_with_empty_slots) {
    const auto memory = std::make_unique<hvk_vg>();
    EXPECT_TRUE(memory->is_no_mem_card(4));
    EXPECT_TRUE(memory->no_ramcard_on_coupler());
    // Even a size of 0 needs a RAM card.
    EXPECT_FALSE(memory->enough_space_on_coupler(0));
    EXPECT_FALSE(memory->has_messages());
    memory->msg_state[5999] = 1 << 15 | 1 << 2 | 1 << 9;
    EXPECT_TRUE(memory->has_messages());
    EXPECT_TRUE(memory->is_msg_present_on_slot(5999, 2));
    EXPECT_TRUE(memory->is_msg_waiting_for_dow(5999));
    EXPECT_FALSE(memory->has_msg_failed_to_dow(5999));
}

TEST(voice_guide_memory, is_written_where_most_is_free) {
    const auto memory = std::make_unique<hvk_vg>();
    std::uint16_t free = 1, slot = 9;
    EXPECT_FALSE(memory->find_bigest_writable_memory(&free, &slot));
    EXPECT_EQ(free, 0);

    // Slots 0 to 3 hold RAM cards, the one in slot 1 write-protected, and slot 4 embedded flash.
    // That leaves 70, 80 and 80 pages to choose from, and the later 80 wins.
    memory->card_state = {{1 << 4, 1 << 4 | 1 << 1, 1 << 4, 1 << 4, 1 << 6}};
    memory->card_free = {{70, 900, 80, 80, 900}};
    EXPECT_TRUE(memory->find_bigest_writable_memory(&free, &slot));
    EXPECT_EQ(free, 80);
    EXPECT_EQ(slot, 3);
    EXPECT_TRUE(memory->write_protected_ramcard_on_coupler());
    EXPECT_TRUE(memory->enough_space_on_coupler(900));
    EXPECT_FALSE(memory->enough_space_on_coupler(901));
    EXPECT_EQ(hvk_vg::nb_of_pages(0), 0u);
    EXPECT_EQ(hvk_vg::nb_of_pages(4094), 1u);
    EXPECT_EQ(hvk_vg::nb_of_pages(4095), 2u);
}
