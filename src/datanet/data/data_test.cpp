#include <gtest/gtest.h>

#include "attendant/attendant_lines.h"
#include "base/fixed_file.h"
#include "datanet/data/keyed_tables.h"
#include "datanet/data/modem_pools.h"
#include "datanet/data/terminal_loader.h"
#include "datanet/data/v24_ports.h"
#include "datanet/data/virtual_accesses.h"
#include "datanet/data_terminals.h"
#include "hardware/access_zone.h"
#include "hardware/boards/board_creation.h"
#include "hardware/jq_positions.h"
#include "hardware/test_exchange.h"
#include "schema/accesses.h"
#include "schema/atm.h"
#include "schema/data.h"
#include "support/copied_columns.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "terminals/ralpost.h"
#include "terminals/station.h"
#include "translator/number_classes.h"
#include "translator/test_plan.h"
#include "translator/translators.h"

struct data_loaders : testing::Test {
    data_loaders() {
        size_small_exchange();
        ptdata.allocate(0, currMaxTermData);
        ptdopost.allocate(currMaxUser);
        tab_gtna = {};
        Remanent_Translator_Initialization();
    }
    static void build(int crystal, int coupler, int type) {
        creation_error error;
        ASSERT_TRUE(create_krv3_board({.crystal = crystal, .coupler = coupler, .cpl_type = type}, error));
    }
    static void dial(const char *number, data_kind kind, std::int16_t index) {
        c_Tsl_Global_Status answer;
        answer.apl = common_plan;
        answer.type = tsl_data;
        answer.subtype = kind;
        answer.info = index;
        ASSERT_EQ(Tsl->Create_Number(number, answer).state, tsl_created);
    }
    template <class Kind>
    static const Kind &access(int crystal, int coupler, int position) {
        return std::get<Kind>(access_zone_on(TradAdrPhysNeqt(crystal, coupler, 0, position))->acc_variant);
    }

    // What VIRTACC and INTACT both say of an access.
    template <class Row>
    static void expect_transport(const signalling_access &made, const Row &row) {
        expect_copied(made, row, [](const auto &of) {
            return values(of.mux, of.information_size, of.sscop_uu, of.connect_cmd_timer, of.request_timer,
                          of.no_answer_timer, of.no_info_timer, of.idle_timer, of.max_pdu_data,
                          of.max_pdu_control, of.n_s_n_r_field_size, of.min_voice_jitter, of.max_voice_jitter,
                          of.min_fax_jitter, of.max_fax_jitter);
        });
    }

    empty_exchange exchange{19};
    test_database database{"TABDATA",   "TABTMDATA", "TABFMODEM", "TABJMODEM", "TABLOGON",
                           "TABDAPPLI", "VIRTACC",   "TFIXACC",   "INTACT"};
};

TEST_F(data_loaders, the_terminals_of_a_group_form_a_chain) {
    dial("700", data_group, 2);
    dial("701", data_terminal, 3);
    database.insert("TABDATA", "nulog, mcduadt, crystal, ass_nulog",
                    {"12, '700', 255, -1", "4, '700', 255, -1", "9, '700', 255, -1", "5, '701', 255, -1"});
    EXPECT_EQ(printed_by(inidataterm), "");
    EXPECT_EQ(tab_gtna.entries[2].gtna_state, 4);
    EXPECT_TRUE(ptdata[4]->zd.heads_group);
    EXPECT_EQ(ptdata[4]->zd.next_in_group, 12);
    EXPECT_EQ(ptdata[12]->zd.next_in_group, 9);
    EXPECT_EQ(ptdata[9]->zd.next_in_group, -1);
    EXPECT_EQ(ptdata[5]->zd.group, no_data_group);
    EXPECT_EQ(ptdata[5]->typterm, data_without_equipment);
}

TEST_F(data_loaders, a_terminal_hangs_on_its_adapter_and_serves_in_a_pool) {
    build(1, 2, jq32_board);
    database.insert("TABTMDATA", "crystal, coupler, position, subdevice_v24_1, tm_nulog",
                    {"1, 2, 5, 1, 30", "1, 2, 32, 1, 31"});
    database.insert("TABDATA", "nulog, crystal, coupler, position, ass_nulog",
                    {"7, 1, 2, 5, 30", "8, 1, 2, 6, -1"});
    database.insert("TABJMODEM", "fmodem_id, jmodem_id, nuloanal, nulotna", {"2, 3, 30, 7", "2, 4, -1, -1"});
    EXPECT_EQ(printed_by(initmdata), "");
    printed_by(inidataterm);
    EXPECT_EQ(printed_by(inifmodem), "");

    EXPECT_EQ(ptdopost[31], nullptr);
    EXPECT_EQ(ptdata[8], nullptr) << "a refused row leaves no record";
    const data_device &terminal = *ptdata[7];
    EXPECT_EQ(terminal.typterm, data_on_adapter);
    EXPECT_EQ(tabneph[terminal.neqt], &terminal);
    EXPECT_EQ(it1_local[terminal.neqt], get_itb2_jq(5));
    EXPECT_EQ(terminal.zd.set_neqt, ptdopost[30]->neqt);
    EXPECT_EQ(ptdopost[30]->zd.index_data, 7);
    EXPECT_EQ(ptdopost[30]->zd.modem_member, 3);
    EXPECT_EQ(terminal.zd.modem_pool, 2);
    EXPECT_EQ(pttabfmodem[2].disp_modem, 0b100);
}

TEST_F(data_loaders, a_logon_is_its_actions_in_their_order) {
    database.insert("TABLOGON", "logon_id, action_id, whichaction, content",
                    {"3, 1, 1, ''", "1, 2, 4, '7.6'", "1, 1, 2, 'AB '", "1, 3, 5, ''"});
    EXPECT_EQ(printed_by(initlogon), "ERROR 2656 : DATA INCONSISTENCY TABLOGON info3=-1\n");
    EXPECT_EQ(std::string_view(pttablogon[1]), "\6AB\27\10");
    EXPECT_EQ(std::string_view(pttablogon[2]), std::string(1, '\0'));
    EXPECT_EQ(std::string_view(pttablogon[3]), "\5");
}

TEST_F(data_loaders, serial_ports_stand_for_terminals_and_applications) {
    dial("710", data_terminal, 6);
    dial("720", data_application, 3);
    database.insert("TABDATA", "nulog, crystal, ass_nulog", {"6, 255, -1"});
    database.insert("TABDAPPLI", "appli_id, name, connection_id", {"3, 'mail', 9"});
    std::string file(173 * 132, '\0');
    file.replace(20 * 132 + 121, 3, "720")
        .replace(77 * 132, 5,
                 "\1\1"
                 "710")
        .replace(10 * 132, 5,
                 "\1\1"
                 "710");
    database.write("V24_CONFIG.dat", file);
    UQ2_pres = true;
    SPB_board_pres = false;
    inidataterm();
    inidatappli();
    EXPECT_EQ(printed_by(ini_v24_port), "");
    UQ2_pres = false;

    EXPECT_STREQ(pttabdatappli[3].name.c_str(), "mail");
    EXPECT_EQ(pttabdatappli[3].connection_id, 0);
    EXPECT_EQ(pttabdatappli[4].connection_id, 255);
    EXPECT_EQ(tab_gtna.gtna_channels[20].nlg_tn, 3);
    EXPECT_EQ(ptdata[6]->zd.v24_port, 77);
    EXPECT_STREQ(tab_cpu_qlm_com[20].c_str(), "/dev/uq2tty06");
    EXPECT_STREQ(tab_cpu_qlm_com[77].c_str(), "/dev/rv24/b2/tty1");
    EXPECT_TRUE(tab_cpu_qlm_com[10].empty());
    EXPECT_EQ(tab_gtna.gtna_channels[10].nlg_tn, -1);
}

TEST_F(data_loaders, a_row_fills_the_access_at_its_position_and_no_other) {
    constexpr int with_fixed_access = 102;
    build(1, 2, jq32_board);
    build(1, 3, with_fixed_access);
    const int behind_the_sets = varcpl_rout[1][3].ind_eqt_cpl - varcpl_rout[1][2].ind_eqt_cpl;
    database.insert("VIRTACC", "crystal, coupler, position, virtual_type, dlci_or_cr",
                    {"1, 3, 5, 5, 16", "1, 2, 5, 5, 17", "1, 9, 6, 5, 18",
                     formatted("1, 2, %d, 5, 19", behind_the_sets + 5)});
    database.insert("TFIXACC", "crystal, coupler, position, acc_rate", {"1, 3, 4, 128", "1, 9, 0, 256"});
    EXPECT_EQ(printed_by(ini_virtacc) + printed_by(ini_tfixacc), "");
    EXPECT_EQ(access<signalling_access>(1, 3, 5).circuit.dlci, 16);
    EXPECT_TRUE(access<signalling_access>(1, 3, 5).on_frame_relay);
    EXPECT_FALSE(access<signalling_access>(1, 3, 6).on_frame_relay);
    EXPECT_EQ(access<isdn_access>(1, 3, 4).acc_rate, 128);
}

TEST_F(data_loaders, a_link_between_racks_fills_the_access_at_its_far_end) {
    build(1, 3, rxv_a_side_board);
    build(2, 4, rxv_b_side_board);
    database.insert("INTACT", "crystal, coupler, a_rack_address, a_board_address, a_support_type, dlci",
                    {"2, 4, 1, 3, 1, 33"});
    EXPECT_EQ(printed_by(ini_intact), "");
    EXPECT_EQ(access<signalling_access>(1, 3, 5).circuit.dlci, 33);
    EXPECT_EQ(varcpl[1][3].pt_param->link.coupler, 4);
    EXPECT_EQ(varcpl[2][4].pt_param->link.coupler, 3);
    EXPECT_EQ(tab_it_spyd[tabeqt[varcpl_rout[2][4].ind_eqt_cpl]].itspyd_kind, access_t0);
}

TEST_F(data_loaders, each_column_of_a_terminal_has_its_field) {
    with_patterned_rows<tabdata_table>(
        [](auto &row) {
            row.nulog = 5;
            row.crystal = nowhere;
            row.ass_nulog = -1;
        },
        [](const auto &row) {
            EXPECT_EQ(printed_by(inidataterm), "");
            const zddata_tel &terminal = ptdata[5]->zd;
            expect_copied(terminal, row, [](const auto &of) {
                return values(of.langue, of.catptt, of.cattax, of.ctconx, of.cat_robinet, of.n_standard,
                              of.nbchmemo, of.centfrai, of.b_chanel_nbr, of.t_teleservice, of.s_tyterm,
                              of.typ_termi, of.typ_connection, of.ind_setup, of.ind_fctrl, of.ind_output,
                              of.ind_input, of.ind_v120, of.ind_hayes, of.rate_adaption_p, of.sync_data,
                              of.x25dte);
            });
            expect_copied(terminal, row, [](const auto &of) {
                return values(of.transparence, of.dec108, of.dec105, of.rac108, of.rac105, of.tempo108,
                              of.tempo105, of.obs125, of.int125, of.cad125, of.obs108, of.obs105, of.rep_108,
                              of.rep_105, of.rep_auto, of.semiper1, of.data_securise, of.ass_ext);
            });
            if (terminal.ass_ext) {
                expect_copied(terminal, row, [](const auto &of) { return values(of.ind_ext, of.lg_num); });
            }
        });
    with_patterned_rows<tabfmodem_table>([](auto &row) { row.fmodem_id = 8; },
                                         [](const auto &row) {
                                             EXPECT_EQ(printed_by(inifmodem), "");
                                             expect_copied(pttabfmodem[8], row, [](const auto &of) {
                                                 return values(of.tytermacc, of.indexsetup,
                                                               of.connect_category);
                                             });
                                         });
}

TEST_F(data_loaders, each_column_of_an_access_has_its_field) {
    constexpr int with_fixed_access = 102, dfn2_board = 134, over_frame_relay = 5;
    build(1, 3, with_fixed_access);
    build(1, 4, dfn2_board);
    database.create({"DFNACC"});
    with_patterned_rows<virtacc_table>(
        [](auto &row) {
            row.crystal = 1;
            row.coupler = 3;
            row.position = 5;
            row.virtual_type = over_frame_relay;
        },
        [](const auto &row) {
            EXPECT_EQ(printed_by(ini_virtacc), "");
            const signalling_access &made = access<signalling_access>(1, 3, 5);
            expect_transport(made, row);
            expect_copied(made, row, [](const auto &of) {
                return values(of.volume_sys, of.loc_volume, of.protec_timer);
            });
            EXPECT_EQ(values(made.release_timer), values(row.rel_sup_timer));
            EXPECT_EQ(values(made.rate), values(row.bit_rate));
            EXPECT_EQ(values(made.circuit.dlci), values(row.dlci_or_cr));
            EXPECT_EQ(values(made.circuit.cir), values(row.cir_or_co));
            EXPECT_EQ(values(made.circuit.eir), values(row.eir_or_te));
            EXPECT_EQ(values(made.circuit.tc), values(row.tc_or_ts));
        });
    with_patterned_rows<tfixacc_table>(
        [](auto &row) {
            row.crystal = 1;
            row.coupler = 3;
            row.position = 4;
        },
        [](const auto &row) {
            EXPECT_EQ(printed_by(ini_tfixacc), "");
            expect_copied(access<isdn_access>(1, 3, 4), row, [](const auto &of) {
                return values(of.acc_rate, of.maxi_info_field_size, of.acc_type, of.signal_protoc_type,
                              of.full_stat_poll_count, of.error_thresh_count, of.monit_events_count,
                              of.link_integ_verif_tim, of.polling_verif_tim);
            });
        });
    with_patterned_rows<dfnacc_table>(
        [](auto &row) {
            row.crystal = 1;
            row.coupler = 4;
            row.position = 0;
        },
        [](const auto &row) {
            EXPECT_EQ(printed_by(ini_dfnacc), "");
            expect_copied(access<pra_parameters>(1, 4, 0), row, [](const auto &of) {
                return values(of.scr_sig_atm, of.scr_sig_faisc, of.scr_voice, of.pcr_sig_atm,
                              of.pcr_sig_faisc, of.pcr_sig_hybr, of.mbs_sig_atm, of.mbs_sig_faisc,
                              of.mbs_sig_hybr, of.mbs_voice, of.cell_delay, of.nb_comm_vcc, of.transit_delay,
                              of.ilmi_poll_timer, of.max_pdu_control, of.max_pdu_data);
            });
            expect_copied(access<pra_parameters>(1, 4, 0), row, [](const auto &of) {
                return values(of.connect_cmd_tim, of.request_timer, of.no_answer_timer, of.no_info_timer,
                              of.idle_timer, of.information_siz, of.sscop_uu, of.role, of.re_nego_debit,
                              of.nego_ilmi, of.etab_sig);
            });
        });

    build(1, 2, rxv_a_side_board);
    build(2, 4, rxv_b_side_board);
    with_patterned_rows<intact_table>(
        [](auto &row) {
            row.crystal = 2;
            row.coupler = 4;
            row.a_rack_address = 1;
            row.a_board_address = 2;
            row.a_support_type = row.b_support_type = 1;
        },
        [](const auto &row) {
            EXPECT_EQ(printed_by(ini_intact), "");
            const signalling_access &made = access<signalling_access>(1, 2, 5);
            expect_transport(made, row);
            EXPECT_EQ(values(made.release_timer), values(row.back_up_timer));
            EXPECT_EQ(values(made.rate), values(row.isdn_rate));
            expect_copied(made.circuit, row,
                          [](const auto &of) { return values(of.dlci, of.cir, of.eir, of.tc); });
        });
}
