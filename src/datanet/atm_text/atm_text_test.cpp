#include <gtest/gtest.h>

#include "base/trace.h"
#include "datanet/atm_text/address_text.h"
#include "datanet/atm_text/atm_messages.h"
#include "datanet/atm_text/atm_names.h"
#include "support/printed.h"

TEST(atm_text, dotted_addresses_become_digits) {
    const std::string prefix = "47.0005.80.ffe100.0000.f215.0b00", digits = "47000580ffe1000000f2150b00";
    const struct {
        std::string dotted;
        int code;
        atm_address_error error;
        std::string digits = {};
    } cases[] = {
        {prefix + ".0020481a2b3c.01", full_address_1, address_is_good, digits + "0020481a2b3c01"},
        {digits + "0020481a2b3c01", full_address_2, address_is_good, digits + "0020481a2b3c01"},
        {prefix + ".3c.01", full_address_1, address_is_good, digits + "00000000003c01"},
        {prefix + ".3c", full_address_1, address_is_good, digits + "0000000000003c"},
        {prefix, pnni_prefix, address_is_good, digits},
        {"39.12.ab", pnni_prefix, address_is_good, "3912ffab"},
        {"1a2b", esi_alone_1, address_is_good, "00000000001a2b"},
        {prefix + ".00", pnni_prefix, address_bad_form},
        {"48.0005", full_address_1, address_bad_afi},
        {"4.0005", full_address_1, address_short_afi},
        {"47.0005.801", full_address_1, address_odd_digits},
        {prefix + ".0020481a2b3c.1.", full_address_1, address_short_sel},
        {prefix + ".0020481a2b3c.012", full_address_1, address_bad_form},
        {prefix, 890402, address_bad_form},
    };
    for (const auto &each : cases) {
        std::string found;
        EXPECT_EQ(AtmFormatAddress(each.dotted, found, each.code), each.error) << each.dotted;
        EXPECT_TRUE(each.error != address_is_good || found == each.digits) << each.dotted << ": " << found;
    }
    EXPECT_EQ(PnniAddressPrint(cases[0].digits, full_address_3), cases[0].dotted);
    EXPECT_EQ(PnniAddressPrint(cases[0].digits, pnni_prefix), prefix);
    EXPECT_EQ(BcdToAscii(packed_digits<atm_user_part>("47aB5")), "47AB0000000000");
}

TEST(atm_text, values_have_names) {
    const std::uint8_t bytes[70] = {0x47, 0, 5};
    EXPECT_EQ(AtmTraceAddress(bytes, 3), "47.00.05");
    EXPECT_EQ(AtmTraceBytes(bytes).size(), 66u * 3 - 1);
    EXPECT_EQ(AtmTraceAddress(nullptr, 3), "error");
    EXPECT_EQ(AtmTraceQ93BCauseName(16), "NORMAL_CALL_CLEARING(16)");
    EXPECT_EQ(AtmTraceQ93BCauseName(200), "Cause 200");
    EXPECT_EQ(AtmTraceSigStatusName(4), "Unknown(4)");
    EXPECT_EQ(AtmDumpCnxTypeName(0x191), "Vc Link Perm Cnx");
    EXPECT_EQ(AtmDumpCnxTypeName(0x13), "UNKNOWN (19)");
}

TEST(atm_text, a_message_shows_the_elements_that_it_has) {
    t_atm_api_setup setup;
    setup.appId = 7;
    setup.info.cnx_type = 0x21;
    setup.info.aal.present = setup.info.blli.present = true;
    setup.info.aal.sscs = setup.info.aal.cbr_rate = 2;
    setup.info.blli.items.push_back({{6, 2}, {11}, 0, 128, {{0, 0xA0, 0x3E, 0, 1}}});
    setup.info.qos = {true, 1, 2};
    const auto shown = [](const auto *record, int indent) {
        std::string text = printed_by([&] { AtmTraceType(record, "it", indent); });
        for (std::size_t address; (address = text.find(" (0x")) != std::string::npos;)
            text.erase(address, text.find(')', address) + 1 - address);
        return text;
    };
    EXPECT_EQ(shown(&setup, 0), "");

    debug[debug_atm] = 1;
    EXPECT_EQ(shown(&setup, 0), R"(it = t_atm_api_setup {
  appId = 7;
  info = t_atm_api_info {
    aal = t_aal_param {
      type = AAL_5;
      aal_info.aal5.sscs = 2;
    }; /*aal*/
    blli = t_blli {
      number = 1;
      item = t_blli_item {
        layer2.type = X25;
        layer2.itu_info.mode = EXTENDED;
        layer3.type = ISO_TR_9577;
        layer3.ipi_info.ipi = IPI_SNAP;
        oui=00.A0.3E, pid=00.01;
      }; /*item*/
    }; /*blli*/
    qos = t_qos { class_forward = 1; class_backward = 2; };
    cnx type = cnx_type (33) {
      cnx_type = Vc Switched Cnx;
    }; /*cnx type*/
  }; /*info*/
}; /*it*/
)");
    t_atm_api_add_party party;
    party.endPointRef = 1;
    party.app_id = 2;
    party.port_adr = {true, 3, 4, 5};
    party.vpi_vci = {true, 6, 7, 8};
    EXPECT_TRUE(shown(&party, 0).starts_with(R"(it = t_atm_api_add_party {
  endPointRef = 1;
  app_id = 2;
  port adr = t_port_adr { no_act = 3; no_cpl = 4; no_port = 5; };
  vpi/vci = t_vpi_vci { fixed = 6; vpi = 7; vci = 8; };
  info = )"))
        << shown(&party, 0);
    const t_atm_api_perm_cnx_delete removal{1, 0x21, {true, 2, 3, 4}, {true, 5, 6, 7}};
    EXPECT_EQ(shown(&removal, 0), R"(it = t_atm_api_perm_cnx_delete {
  app_id      = 1;
  cnx_type    = Vc Switched Cnx;
  Port        = (02,03,04);
  Vpi/Vci     = (6,7);
}; /*it*/
)");
    EXPECT_EQ(shown(&setup.info.vpi_vci, 150), std::string(100, ' ') + "it = t_vpi_vci {present=False};\n");
    EXPECT_EQ(shown(static_cast<const t_cause *>(nullptr), 1), " it = 0x00000000;\n");
    debug[debug_atm] = 0;
}
