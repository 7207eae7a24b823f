#include "features/voice_mail.h"

#include <gtest/gtest.h>

#include "attendant/voice_mail_servers.h"
#include "base/fixed_file.h"
#include "check/general_data.h"
#include "check/system_options.h"
#include "check/system_variables.h"
#include "hardware/boards/board_creation.h"
#include "hardware/test_exchange.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "translator/test_plan.h"
#include "translator/translators.h"

namespace {

constexpr int analog_board = 3, board_of_8 = 45, other_board_of_8 = 46, board_of_16 = 137;
const std::string mixed_boards = "ERROR 1281 : Wrong type of W148 coupler appli=0 -1 -1\n";

struct voice_mail_ports : testing::Test {
    test_database database{"OCTEL"};
    empty_exchange exchange;

    voice_mail_ports() {
        vp_crystal = octel_voice_mail_type = 255;
        sym_dwm = nullptr;
    }
    ~voice_mail_ports() override { sym_dwm = nullptr; }

    static void board(int coupler, int type) {
        creation_error error;
        ASSERT_TRUE(create_krv3_board({.crystal = 1, .coupler = coupler, .cpl_type = type}, error));
    }
    std::string load(std::uint8_t type, std::int16_t ports) const {
        fixed_record file(88);
        file.put<std::uint8_t>(0, 1);
        file.put<std::int16_t>(32, ports);
        file.put<std::uint8_t>(35, type);
        database.write("DONVOLR.dat", std::string(file.bytes()));
        return printed_by(inivolrin);
    }
};

TEST_F(voice_mail_ports, the_file_says_how_the_voice_mail_is) {
    std::string bytes(88, '\0');
    for (std::size_t at = 0; at < bytes.size(); ++at) bytes[at] = static_cast<char>(at);
    bytes.replace(14, 5, {3, 0, 'O', 'w', 'l'});
    bytes.replace(32, 4, {0, 0, 0b101, voice_mail_w124iv});
    bytes[0] = 1;
    database.write("DONVOLR.dat", bytes);
    EXPECT_EQ(printed_by(inivolrin), "");
    EXPECT_EQ(sym_dwm->settings, (std::array<std::int32_t, 2>{0x03020101, 0x07060504}));
    EXPECT_EQ(sym_dwm->options, (std::array<std::uint8_t, 3>{8, 9, 10}));
    EXPECT_EQ(std::tuple(sym_dwm->type, sym_dwm->parameter), std::tuple(voice_mail_w124iv, 0x0D0C));
    EXPECT_EQ(sym_dwm->name, "Owl");
    EXPECT_EQ(sym_dwm->flags.to_string(), "1000");
}

TEST_F(voice_mail_ports, built_in_ones_follow_the_two_accesses) {
    EXPECT_EQ(load(voice_mail_built_in, 70), "");
    EXPECT_EQ(sym_dwm->access_count, 64);
    EXPECT_EQ(sym_dwm->accesses[63], sym_dwm->virtual_accesses[0] + 65);
    EXPECT_EQ(tabneph[sym_dwm->accesses[63]]->nulog, 63);
    EXPECT_EQ(it1_local[sym_dwm->accesses[14]], 68);
    EXPECT_EQ(it1_local[sym_dwm->accesses[16]], 0);
}

TEST_F(voice_mail_ports, on_analog_lines_each_row_is_one) {
    board(1, analog_board);
    board(2, analog_board);
    board(3, board_of_8);
    const int to_neighbour = varcpl_rout[1][2].ind_eqt_cpl - varcpl_rout[1][1].ind_eqt_cpl;
    database.insert(
        "OCTEL", "rack, board, terminator",
        {"1, 9, 0", "1, 1, 5", formatted("1, 1, %d", to_neighbour), "1, 2, 1", "1, 3, 0", "1, 2, 2"});
    EXPECT_EQ(load(voice_mail_octel, 40),
              mixed_boards +
                  "ERROR 4351 : DATA INCONSISTENCY, Table OCTEL, cause=Rows Not Loaded From Here On "
                  "rack=1 board=3 terminator=0 \n");
    EXPECT_EQ(sym_dwm->access_count, 16);
    EXPECT_EQ(nb_octel_volrin, 2);
    EXPECT_EQ(sym_dwm->accesses[1], TradAdrPhysNeqt(1, 2, 0, 1));
    EXPECT_EQ(load(voice_mail_octel, 2), "") << "the rows behind the last port are not read";
}

TEST_F(voice_mail_ports, on_boards_every_terminal_is_one) {
    board(1, board_of_8);
    EXPECT_EQ(load(voice_mail_unconfigured, 0), "");
    EXPECT_EQ(sym_dwm->type, voice_mail_octel);
    EXPECT_EQ(sym_dwm->access_count, 8);

    board(2, other_board_of_8);
    EXPECT_EQ(sym_dwm->access_count, 16) << "a later board brings its ports along";
    EXPECT_EQ(sym_dwm->accesses[8], TradAdrPhysNeqt(1, 2, 0, 0));
    EXPECT_EQ(load(voice_mail_octel, 0), mixed_boards);
}

TEST_F(voice_mail_ports, there_are_64_at_most) {
    for (int coupler = 1; coupler <= 5; ++coupler) board(coupler, board_of_16);
    EXPECT_EQ(load(voice_mail_octel, 0), "ERROR 2885 : Not enough access Reboot after deletion of board\n");
}

TEST(voice_mail_servers, each_column_has_its_field) {
    test_database database{"TABMEVO", "VMTMPLD", "VMTMPLO"};
    Remanent_Translator_Initialization();
    systemOption[option_ipv6] = 0;
    database.insert(
        "TABMEVO",
        "vm_id, vm_Directory_Number, vm_Type, vm_Number, vm_Name, vm_catcnx, def_vm_box_type, "
        "def_vm_COS, vm__Number, vm_cataccess, vm_entity, vm_centfrai, vm_cattax, vm_ipaddress, "
        "vm_ext_gw, EZW_Type, Depost_Numan, Retrive_Numan, Subs_On_Reg, ContactWithIpAd",
        {"126, '8126', 7, 12, 'Owl', 13, 14, 15, '8127', 16, 17, 18, 19, '10.0.0.9', 20, 21, '8128', "
         "'8129', 1, 0",
         "5, '', 0, 0, '', 0, 0, 0, '', 0, 0, 0, 0, '', 0, 0, '', '', 0, 1"});
    initabmevo();
    const voice_mail_server &server = tab_mevo[126];
    t_IP_Address address;
    address.Init(0);
    address.assign_str("10.0.0.9");
    EXPECT_EQ(std::tuple(server.type, server.network_number, server.catcnx, server.def_vm_box_type,
                         server.def_vm_COS, server.cataccess, server.entity, server.centfrai, server.cattax,
                         server.ext_gw, server.EZW_Type),
              std::tuple(7, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21));
    EXPECT_EQ(conv_mcdu_en_char(server.number) + " " + conv_mcdu_en_char(server.record_number) + " " +
                  text_of(server.Depost_Numan) + " " + text_of(server.Retrive_Numan) + " " +
                  server.name.c_str(),
              "8126 8127 8128 8129 Owl");
    EXPECT_EQ(server.address, address);
    EXPECT_TRUE(server.Subs_On_Reg && !server.ContactWithIpAd);
    EXPECT_TRUE(!tab_mevo[5].Subs_On_Reg && tab_mevo[5].ContactWithIpAd);
    EXPECT_EQ(tab_mevo[5].name, std::string(16, ' '));
    tab_mevo = {};

    database.insert("VMTMPLD", "id, vm_box, vm_mcdu, vmb_passwd, tmpl_ref_subnetwork, tmpl_ref_node",
                    {"126, '8001', '8002', '8003', 4, 5"});
    database.insert("VMTMPLO", "id, opt_idx, opt_typ, opt_num", {"126, 16, 3, '8004'", "126, 17, 3, ''"});
    const std::string printed = printed_by(ini_vmtmpl);
    EXPECT_TRUE(printed.ends_with("ERROR 2656 : DATA INCONSISTENCY VMTMPLO info3=126\n")) << printed;
    const voice_mail_template &box = *zenabolt_tmpl[126];
    EXPECT_EQ(
        conv_mcdu_en_char(box.vm_box) + conv_mcdu_en_char(box.vm_mcdu) + conv_mcdu_en_char(box.vmb_passwd),
        "800180028003");
    EXPECT_EQ(std::tuple(box.tmpl_ref_subnetwork, box.tmpl_ref_node, box.options[16].opt_typ),
              std::tuple(4, 5, 3));
    EXPECT_EQ(NumunpackToChar(box.options[16].opt_num), "8004");
}

TEST(voice_mail_servers, their_numbers_say_where_they_are) {
    test_database database{"TABMEVO"};
    size_small_exchange();
    Remanent_Translator_Initialization();
    site_reseau = 1;
    site_noeud = 2;
    const struct {
        std::uint8_t type;
        std::uint16_t subtype;
        std::int16_t info;
        int server_type, location, state;
    } cases[] = {{tsl_service, 3, 0, 0, 258, 0}, {tsl_service, 4, 0, 7, 258, 3}, {tsl_local, 4, 0, 1, 258, 3},
                 {tsl_network, 1, 9, 1, 265, 0}, {tsl_network, 2, 9, 1, 521, 3}, {tsl_local, 1, 0, 1, -1, 3}};
    int id = 0;
    for (const auto &each : cases) {
        c_Tsl_Global_Status answer;
        answer.apl = common_plan;
        answer.type = each.type;
        answer.subtype = each.subtype;
        answer.info = each.info;
        ASSERT_EQ(Tsl->Create_Number(formatted("80%d", id).c_str(), answer).state, tsl_created) << id;
        database.insert("TABMEVO", "vm_id, vm_Directory_Number, vm_Type",
                        {formatted("%d, '80%d', %d", id, id, each.server_type)});
        initabmevo();
        EXPECT_EQ(tab_mevo[id].location, each.location) << id;
        EXPECT_EQ(tab_mevo[id].state, each.state) << id;
        EXPECT_EQ(tab_mevo[id].local, id == 0);
        ++id;
    }
    tab_mevo = {};
}

}  // namespace
