/*
 * Builds a gateway of two racks with real and virtual couplers and checks what is answered about
 * its places, law and backup. Further tests follow terminal numbers through the translating
 * functions, see which messages are dropped, and try changes of rack type. The fixture creates
 * both racks before it puts boards into them, and single tests add the boards that they need.
 */
#include "hardware/gateways/media_gateway.h"

#include <gtest/gtest.h>

#include "hardware/boards/board_creation.h"
#include "hardware/gateways/mg_rules.h"
#include "hardware/gateways/mg_view.h"
#include "hardware/test_exchange.h"

namespace {

// A gateway of the racks 3 and 4. Its ZVQ board at 3-2 has digital sets at 3-9 and analog lines at 3-10.
struct media_gateway : testing::Test {
    // Both racks name 3 as their main rack. The board at 5-9 stands in a crystal that is no
    // gateway, at a position that is virtual in one.
    media_gateway() {
        rack_entry rack;
        rack.rack_type = long_gateway_rack;
        rack.mg_main_rack = 3;
        create_rack(3, 0, rack);
        rack.mg_rack_role = mg_first_expansion;
        create_rack(4, 0, rack);
        build(3, 0, peldu3_board);
        build(3, 2, 654);
        build(3, 9, 632);
        build(3, 10, 635);
        build(4, 0, 645);
        build(5, 9, jq32_board);
    }
    static void build(int crystal, int coupler, int type) {
        creation_error error;
        // ASSERT_TRUE needs a function that returns void, which a constructor is not, so the
        // boards are made here.
        ASSERT_TRUE(create_krv3_board({.crystal = crystal, .coupler = coupler, .cpl_type = type}, error))
            << type;
    }
    empty_exchange exchange;
};

}  // namespace

TEST_F(media_gateway, tells_real_boards_from_virtual_ones) {
    // 3-27 is virtual by its position alone, 3-28 lies past those positions, and 4-0 is virtual
    // because its rack is a secondary one.
    const struct {
        int crystal, coupler;
        bool main_board, zvq, of_zvq, is_virtual;
    } places[] = {{3, 0, true, false, false, false},  {3, 2, false, true, false, false},
                  {3, 8, false, false, false, false}, {3, 9, false, false, true, true},
                  {3, 27, false, false, false, true}, {3, 28, false, false, false, false},
                  {4, 0, false, false, false, true},  {5, 9, false, false, false, false}};
    for (const auto &[crystal, coupler, main_board, zvq, of_zvq, is_virtual] : places) {
        SCOPED_TRACE(crystal * 100 + coupler);
        EXPECT_EQ(Is_Ewfs(crystal, coupler), main_board);
        EXPECT_EQ(IsAZvq(crystal, coupler), zvq);
        EXPECT_EQ(IsAZvqVirtualCard(crystal, coupler), of_zvq);
        EXPECT_EQ(IsAVirtualCardMG(crystal, coupler), is_virtual);
    }
}

TEST_F(media_gateway, is_counted_with_zlb_crystals_but_not_with_the_voice_mail) {
    // The voice mail has a main board too, but only crystal 3 counts until the ZLB board in
    // crystal 6 makes it two.
    build(voice_mail_crystal, 0, peldu3_board);
    EXPECT_TRUE(only_one_QX_or_ZLB());
    build(6, 4, 128);
    EXPECT_TRUE(is_ZLB_crystal(6));
    EXPECT_FALSE(only_one_QX_or_ZLB());
}

TEST_F(media_gateway, has_a_law_and_a_backup_of_its_own) {
    // Crystal 5 gets a law as well, which must have no effect because it is no gateway.
    rack_table[3].mg_law = rack_table[5].mg_law = law_mu;
    EXPECT_TRUE(IsMuLaw(3));
    EXPECT_FALSE(IsMuLaw(4) || IsMuLaw(5));
    systemOption[option_mu_law] = 1;
    rack_table[3].mg_law = law_a;
    EXPECT_FALSE(IsMuLaw(3));
    EXPECT_TRUE(IsMuLaw(4) && IsMuLaw(no_crystal));

    EXPECT_FALSE(MediaGateway_with_backup_activated(4));
    // Set on the board of rack 3 and asked of rack 4, which finds it through mg_main_rack.
    varcpl[3][0].pt_assoc->backup_state = backup_active;
    EXPECT_TRUE(MediaGateway_with_backup_activated(4));
    EXPECT_FALSE(MediaGateway_with_backup_activated(5));
    rack_table[4].mg_main_rack = -1;
    EXPECT_FALSE(MediaGateway_with_backup_activated(4));
}

TEST_F(media_gateway, messages_name_terminals_as_the_zvq_board_does) {
    const struct {
        int coupler;
        std::uint8_t type, terminal, in_header, in_body;
    } cases[] = {
        {9, 3, 8, 40, 40}, {10, 4, 31, 95, 95}, {9, 3, 32, 32, 64}, {10, 5, 1, 65, 1}, {0, 3, 1, 1, 1}};
    for (const auto &[coupler, type, terminal, in_header, in_body] : cases) {
        // Each byte holds the terminal number at first, so header and body start alike. For 32 on
        // coupler 9 the header stays, as 32 counts as shifted, and the body gets 32 + 32 = 64.
        // Type 5 is no data message, so its body stays at 1.
        fixed_record message(24, terminal);
        message.put<std::uint8_t>(7, type);
        TranslateTermNbr(3, coupler, message);
        TranslateTermDataNbr(message, 3, coupler);
        EXPECT_EQ(message.get<std::uint8_t>(9), in_header) << coupler;
        EXPECT_EQ(message.get<std::uint8_t>(12), in_body) << coupler;
    }
    for (const auto &[coupler, first] : {std::pair{9, 32}, {10, 64}, {0, 0}}) {
        short terminal = 3;
        DataTranslateTermNbr(3, coupler, terminal);
        EXPECT_EQ(terminal, first + 3) << coupler;
    }
}

TEST_F(media_gateway, some_messages_of_virtual_couplers_are_dropped) {
    fixed_record message(24);
    message.put<std::uint8_t>(7, 5);
    // Five words from 14 on: 3 lies at 14, 9 at 16 and 2042 at 22.
    message.put<std::int16_t>(14, {3, 9, 0, 0, 2042});
    EXPECT_TRUE(SupprimeMsg(27, message, 3, 9));
    EXPECT_FALSE(SupprimeMsg(7, message, 3, 9));
    EXPECT_FALSE(SupprimeMsg(27, message, 3, 2));
    // Changing one byte in a single one of these fields is enough to keep the message.
    for (const int field : {7, 14, 16, 22}) {
        fixed_record other = message;
        other.put<std::uint8_t>(field, 1);
        EXPECT_FALSE(SupprimeMsg(27, other, 3, 9)) << field;
    }
}

TEST_F(media_gateway, changes_the_type_of_a_rack_only_when_its_boards_fit) {
    // This board has to fit the new type of rack 4: a medium rack takes it, a short one answers
    // 2714. Crystal 5, which is no gateway, gets 2703.
    build(4, 5, 632);
    const struct {
        int rack;
        RackType type;
        int error;
    } changes[] = {{3, short_gateway_rack, 0},
                   {4, medium_gateway_rack, 0},
                   {4, short_gateway_rack, 2714},
                   {3, large_act_rack, 2703},
                   {5, long_gateway_rack, 2703}};
    for (const auto &[rack, type, expected] : changes) {
        MgView view;
        int error = 0;
        EXPECT_EQ(MgBoardRules::UpdateMGRackType(view, type, rack, error), expected == 0);
        EXPECT_EQ(error, expected) << rack << " to " << int{type};
    }
}
