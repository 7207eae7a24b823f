#include "terminals/stations/station_management.h"

#include <gtest/gtest.h>

#include "attendant/voice_mail_servers.h"
#include "base/byte.h"
#include "hardware/dect/dect_system.h"
#include "schema/stations.h"
#include "support/copied_columns.h"
#include "support/test_database.h"
#include "terminals/stations/station_columns.h"
#include "terminals/stations/subscriber_image.h"

namespace {

TEST(station_management, home_pages_are_read_both_ways) {
    for (int code = 0; code < 5; ++code) EXPECT_EQ(CHtoMAO_QevHomePage(MAOtoCH_QevHomePage(code)), code);
    EXPECT_EQ(MAOtoCH_QevHomePage(5), -1);
    EXPECT_EQ(CHtoMAO_QevHomePage(4), -1);
}

TEST(station_management, types_follow_from_the_managed_one) {
    const struct {
        typterm managed, handled, set;
        bool over_ip, companion;
    } types[] = {{77, 77, 77, false, false},    {133, 125, 125, false, true},  {134, 122, 122, true, false},
                 {139, 125, 125, false, false}, {153, 151, 153, false, false}, {154, 151, 153, true, false}};
    for (const auto &type : types) {
        zdpost_tel zd{};
        zd.typterm_mao = type.managed;
        update_term_fields(&zd);
        EXPECT_EQ(zd.typterm, type.handled) << int{type.managed};
        EXPECT_EQ(zd.typterm_set, type.set) << int{type.managed};
        EXPECT_EQ(zd.ip_flag, type.over_ip) << int{type.managed};
        EXPECT_EQ(zd.companion, type.companion) << int{type.managed};
    }
}

TEST(station_management, edits_four_options_of_a_set) {
    ralpost record{};
    record.ralbit = 0b110101;
    t_maoRalpost_bit options = 0b1001010;
    getMAOralpostbit(&options, &record);
    EXPECT_EQ(options, 0b1000101);
    options = 0b1001010;
    setCHralpostbit(&record, &options);
    EXPECT_EQ(record.ralbit, 0b111010);
    getMAOralpostbit(&options, nullptr);
    EXPECT_EQ(options, 0b1000000);
    EXPECT_EQ(CHtoMAOralpostbit(4), -1);
}

TEST(station_management, a_second_set_takes_what_the_main_set_has) {
    TypeSubscri image{};
    image.url.user = "former";
    fill_def_subscri(&image);
    EXPECT_TRUE(image.url.user.empty());
    EXPECT_EQ(image.zd.tituvolr, no_voice_mail);

    zdpost_tel main{};
    main.sip_tls = true;
    tbMarkAttribut marks;
    EXPECT_FALSE(copyQEVParametersFromMainSet(&image, &main));
    EXPECT_FALSE(copySipDeviceParametersFromMainSet(&image, &image.zd, &main, &marks));
    EXPECT_TRUE(image.zd.sip_tls && marks[attribute_sip_tls] && !marks[attribute_gateway]);
    EXPECT_FALSE(image.ip_phone.has_value());

    sip_device device{.address = {}, .ext_gw = 7, .secure = false};
    main.pt_sip_device = &device;
    ralpost record{};
    main.pt_rall = &record;
    record.pt_ral_qev = ralpost_qev::createRemanent(159);
    record.pt_ral_qev->AppliCosId = 3;
    record.pt_ral_qev->sip->PhoneCosId = 5;
    ASSERT_TRUE(copyQEVParametersFromMainSet(&image, &main) &&
                copyGrinduParametersFromMainSet(&image, &image.zd, &main) &&
                copySipDeviceParametersFromMainSet(&image, &image.zd, &main, &marks));
    EXPECT_EQ(image.ip_phone->AppliCosId, 3);
    EXPECT_EQ(image.sip_phone_class, 5);
    EXPECT_EQ(image.ext_gw, 7);
    EXPECT_TRUE(marks[attribute_gateway]);
    ralpost_qev::deleteRemanent(record.pt_ral_qev);
}

// The attributes that are marked.
std::vector<int> attributes(const tbMarkAttribut &marks) {
    std::vector<int> list;
    for (int attribute = 0; attribute < 160; ++attribute)
        if (marks[attribute]) list.push_back(attribute);
    return list;
}

TEST(station_management, a_second_set_has_the_rights_and_services_of_the_main_set) {
    const test_database database{"POSTE"};
    zdpost_tel main{}, set{};
    tbMarkAttribut of_rights, of_services, marks;
    with_patterned_rows<poste_table>(
        [](auto &) {},
        [&](const auto &row) {
            take_station_columns(main, row);
            main.n_standard = row.n_standard;
            main.qoscat = byte(row.qoscat);
            main.langue = byte(row.langue);
            copyRightFromMainSet(&set, &main, &of_rights);
            copyServiceParametersFromMainSet(&set, &main, &of_services);
            copyMultiLineParametersFromMainSet(&set, &main);
            expect_copied(set, main, [](const auto &of) {
                return values(of.centfrai, of.cattax, of.catptt, of.catexploit, of.ctconx, of.code_required,
                              of.aff_ident_ext, of.mask_number, of.t_teleservice, of.fonct_pos, of.catcnxdata,
                              of.n_standard, of.caller_cat, of.typ_acd, of.qoscat);
            });
            expect_copied(set, main, [](const auto &of) {
                return values(of.numadec, of.langue, of.codsecre, of.a_prliaut, of.d_prliaut,
                              of.d_prliaut_MLA, of.p_superv_dec);
            });
        });
    EXPECT_EQ(attributes(of_rights), (std::vector{20, 21, 22, 23, 24, 34, 35, 36, 46, 50, 59, 82, 90, 116}));
    EXPECT_EQ(attributes(of_services), (std::vector{13, 17, 18, 81, 93}));

    tab_mevo[3].type = 5;
    main.tituvolr = 3;
    main.VM_COS = 4;
    main.VM_Box_Type = 6;
    main.env_codsec = true;
    copyVMParametersFromMainSet(&set, &main, &marks);
    EXPECT_TRUE(set.tituvolr == 3 && set.VM_COS == 4 && set.VM_Box_Type == 6 && set.env_codsec);
    EXPECT_EQ(attributes(marks), (std::vector{30, 56, 109}));
    tab_mevo[3] = {};

    main.role = 3;  // a profile is one station alone
    copyRoleFromMainSet(&set, &main);
    EXPECT_EQ(set.role, 0);
    main.role = 4;
    copyRoleFromMainSet(&set, &main);
    EXPECT_EQ(set.role, 4);
}

TEST(station_management, changes_a_set_into_a_phone_that_can_replace_it) {
    zdpost_tel before{}, after{};
    const auto refusal = [&](typterm from, typterm to) {
        before.typterm_mao = from;
        after.typterm_mao = to;
        return isQevTypeSetToBeModified(&before, &after);
    };
    EXPECT_EQ(refusal(77, 152), accepted);
    EXPECT_EQ(refusal(155, 152), phone_type_refused);
    EXPECT_EQ(refusal(12, 152), set_type_refused);
    before.with_uta = true;
    EXPECT_EQ(refusal(77, 152), adapter_refused_on_phone);
    before.typ_acd = acd_voice_server;
    EXPECT_EQ(refusal(77, 152), function_refused_on_phone);

    dect_gen_param.ip_base_type = 0;
    EXPECT_TRUE(stationSIP_type(typterm{159}) == sip_extension &&
                stationSIP_type(typterm{142}) == sip_external_station);
    EXPECT_EQ(stationSIP_type(typterm{138}), no_sip_station);
    dect_gen_param.ip_base_type = 1;
    EXPECT_EQ(stationSIP_type(typterm{138}), sip_gap_handset);
    dect_gen_param.ip_base_type = 0;
}

TEST(station_management, addresses_are_made_of_numbers) {
    EXPECT_EQ(get_Psuedo_Ethernet_Address("1234"), "aa:bb:00:00:12:34");
    EXPECT_EQ(get_Psuedo_Ethernet_Address("12345678"), "aa:bb:12:34:56:78");
}

TEST(station_management, a_console_without_a_set_is_no_mistake) {
    EXPECT_TRUE(updateAssociatedJ356_IPAttendant(conv_char_en_mcdu("4001"), ""));
    EXPECT_TRUE(releaseAssociatedJ356_IPAttendant(""));
}

TEST(station_management, refuses_what_does_not_fit_a_role) {
    zdpost_tel wanted{}, existing{};
    const std::uint8_t number_key[] = {20, 255}, other_key[] = {1, 255};
    const auto refusal = [&](auto operation, std::span<const std::uint8_t> keys = {}, bool of_keys = false) {
        return isRoleToBeManaged({operation, wanted, &existing, keys, of_keys});
    };
    wanted.role = 4;
    EXPECT_EQ(refusal(role_change::modify, number_key), accepted);
    EXPECT_EQ(refusal(role_change::modify, other_key), key_refused_for_role);
    EXPECT_EQ(refusal(role_change::create), key_refused_for_role);
    wanted.role = 5;
    wanted.typterm_mao = 77;
    EXPECT_EQ(refusal(role_change::modify), role_needs_fixed_phone);
    wanted.typterm_mao = 152;
    EXPECT_EQ(refusal(role_change::modify), accepted);
    existing.role = 2;
    EXPECT_EQ(refusal(role_change::modify), role_cannot_change);
    EXPECT_EQ(refusal(role_change::remove), role_cannot_change);

    tab_mevo[3].type = 6;
    zdpost_tel mailbox{};
    mailbox.tituvolr = 3;
    mailbox.VM_Box_Type = 2;
    EXPECT_EQ(ConsistencyRoleBoxType(&mailbox), box_does_not_fit_role);
    mailbox.role = 4;
    EXPECT_EQ(ConsistencyRoleBoxType(&mailbox), accepted);
    tab_mevo[3] = {};
}

}  // namespace
