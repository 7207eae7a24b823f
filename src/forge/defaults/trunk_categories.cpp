// How the trunks of a category signal, and in which times.
//
// All categories begin as the first does; what differs in a category, then in a country, follows.
#include "forge/defaults/domains.h"

const domain_defaults trunk_categories_defaults = {
    .tables =
        {
            {"tabcatjr",
             "TABCATJR",
             {
                 "0..31, catcnx=5, gardemusicale=1, tempdebnr=300, tempdebatt=300, DigitMake=32, "
                 "DigitBreak=64, masq_ib=1, emi_defaut=1, masqracc=1, chif_autor=-4194304, temp_emidef=10, "
                 "tintchi_em=7, tdecjonc=80, tw_seizure_ack=20, att_rep_de=1, temporato=5, tronron=1, "
                 "env_dec=1, dec_imp=1, conf_rac=1, cnx_ra=1, SignalMake=20, SignalBreak=20, InOutLevel=1, "
                 "tinter_em=10, td_seizure_ack=2, durminprise=10, durmaxprise=10, tempo_t303=100, "
                 "tempo_t304=300, tempo_t310=600, tempo_t313=40, tempo_t305=40, tempo_t308=40, "
                 "tempo_t309=900, tempo_t302=150, tempo_t306=300, tempo_t314=40, tempo_t381=1200, "
                 "tempo_t383=1200, tempo_t384=300, tempo_t386=200, tempo_t388=350, tempo_t389=150, "
                 "tempo_t390=1800, tempo_t392=50, tempo_t397=100, tempo_t301=1800, tempo_t316=1200, "
                 "tempo_t317=900, tempo_t322=450, tempo_t399=200, t_intermess=40, t_idle_timer=300, "
                 "short_pulse_dur=15, long_pulse_dur=60, droit_ctq=1",
                 // What several have in common.
                 "also 4..28 30 31, masq_ib=0, emi_defaut=0, temp_emidef=0, tintchi_em=0, tdecjonc=0, "
                 "durminprise=0, durmaxprise=0",
                 "also 5..7 10..12 15 20 22 30, DigitMake=50, DigitBreak=50, ic_seizure_ack=1, "
                 "og_seizure_ack=1, tempo_dis=3, tinter_rec=150, t_digit=5",
                 "also 8 16..19 23..28 31, DigitMake=20, DigitBreak=30, masqracc=0, tinter_em=0",
                 "also 1 3..14 23..27 30, d_numdp=2, num_q23=1, arrq23=1",
                 "also 15..19 21 22 31, d_numdp=1",
                 // What each has of its own.
                 "also 4, typjonc=2, DigitMake=40, DigitBreak=50, masqracc=0, nbc_util=4, tatt_lib=50, "
                 "tatt_chif=150, tinter_em=0, tdispolis=1, duree_prise=10, duree_lib=50, durminprise=12",
                 "also 5 10, typjonc=4",
                 "also 6 11, typjonc=5",
                 "also 7 12, typjonc=6, rec_num=1",
                 "also 8, typjonc=7, env_lib=1, env_ra=1, tdispolis=100, duree_prise=25, duree_lib=150, "
                 "durminprise=12, durmaxprise=37, durminlib=100, durmaxlib=250",
                 "also 9, typjonc=3, DigitMake=40, DigitBreak=50, masqracc=0, nbc_util=4, tatt_chif=150, "
                 "tinter_em=0",
                 "also 13, typjonc=26, DigitMake=50, DigitBreak=50, masqracc=0, att_repde=1, nbc_util=4, "
                 "tintchi_em=7, tw_seizure_ack=10, tatt_repon=1200, tatt_chif=150, ic_seizure_ack=4, "
                 "og_seizure_ack=4, line_signalling=1",
                 "also 14, typjonc=26, DigitMake=50, DigitBreak=50, masqracc=0, att_repde=1, nbc_util=4, "
                 "tintchi_em=7, tw_seizure_ack=50, tatt_repon=1200, tatt_chif=150, ic_seizure_ack=4, "
                 "og_seizure_ack=4, line_signalling=1",
                 "also 15, typjonc=8, masqracc=0, rec_num=1, durmaxlib=16",
                 "also 16, typjonc=19",
                 "also 17, typjonc=20",
                 "also 18, typjonc=15, tempo_t310=1100",
                 "also 19, typjonc=25, tempo_t303=40, tempo_t310=410, tempo_t305=300, tempo_t322=40",
                 "also 20, typjonc=23, masqracc=0",
                 "also 21, typjonc=27, DigitMake=60, DigitBreak=40, masqracc=0, temp_emidef=100, "
                 "tatt_chif=150, tinter_em=8, tempo_dis=300, tinter_rec=150",
                 "also 22, typjonc=13, masqracc=0",
                 "also 23, typjonc=22, att_rep=100, att_ssrm=150, tempo_canal=35",
                 "also 24, typjonc=21, att_rep=100, att_ssrm=150, tempo_canal=40, xy_collision=1",
                 "also 25, typjonc=21, att_rep=100, att_ssrm=150, tempo_canal=40",
                 "also 26, typjonc=10, signalling_type=1, tatt_repon=22, numengtr2=1, ic_seizure_ack=4, "
                 "og_seizure_ack=4, tattrepde=1200, tdispolis=1",
                 "also 27, typjonc=9, signalling_type=1, nbc_util=4, tdecjonc=20, numengtr2=2, "
                 "ic_seizure_ack=4, envoira=1, og_seizure_ack=4, tattrepde=1200, tdispolis=1, "
                 "duree_prise=10, duree_lib=10, durminprise=60, line_signalling=1",
                 "also 28, typjonc=11, signalling_type=1, nbc_util=4, numengtr2=3, ic_seizure_ack=4, "
                 "envoira=1, og_seizure_ack=4, tattrepde=1200, line_signalling=1",
                 "also 30, typjonc=18, masqracc=0, tintchi_em=20, rec_num=1, short_pulse_dur=20",
                 "also 31, catcnx=0, typjonc=15, tempo_t310=200, tempo_t306=60, tempo_t314=20, "
                 "tempo_t392=10",
                 // What differs in a country.
                 "DE: also 0..3 29, temp_emidef=5",
                 "UK: also 0..3 29, ExchangeType=10",
                 "FR: also 0..3 29, temp_emidef=9",
                 "IT: also 19, tempo_t304=200, tempo_t310=9999, tempo_t305=40, tempo_t309=150, "
                 "tempo_t302=60, tempo_t317=40",
                 "HU: also 0..3, tempdebnr=400",
                 "HU: also 13, tempdebnr=400, typjonc=0, DigitMake=32, DigitBreak=64, masq_ib=1, "
                 "emi_defaut=1, masqracc=1, att_repde=0, nbc_util=0, temp_emidef=10, tdecjonc=80, "
                 "tw_seizure_ack=20, tatt_repon=0, tatt_chif=0, ic_seizure_ack=0, og_seizure_ack=0, "
                 "durminprise=10, durmaxprise=10, line_signalling=0",
                 "HU: also 26, tw_seizure_ack=150, tattrepde=300, durminlib=11, durmaxlib=3",
                 "HU: also 27, tempdebnr=400, ic_seizure_ack=0, tattrepde=77, tempo_dis=10, tdispolis=11, "
                 "duree_lib=60, att_ssrm=31, line_signalling=0",
                 "PL: also 4, tdispolis=20, duree_lib=25",
                 "PL: also 26, tw_seizure_ack=150, og_release_meth=1, tempo_lib=900, tattrepde=300, "
                 "durminlib=11, durmaxlib=3",
                 "PL: also 27, ic_seizure_ack=0, tattrepde=77, tdispolis=20, duree_lib=23, "
                 "line_signalling=0",
                 "CZ SL: also 0..3, tempdebnr=400, ExchangeType=3, temp_emidef=40",
                 "CZ SL: also 4, tempdebnr=400, ExchangeType=3",
                 "CZ SL: also 13, tempdebnr=400, typjonc=0, ExchangeType=4, DigitMake=32, DigitBreak=64, "
                 "masq_ib=1, emi_defaut=1, masqracc=1, att_repde=0, nbc_util=0, temp_emidef=40, "
                 "tdecjonc=80, tw_seizure_ack=20, tatt_repon=0, tatt_chif=0, ic_seizure_ack=0, "
                 "og_seizure_ack=0, durminprise=10, durmaxprise=10, line_signalling=0",
                 "CZ SL: also 14, tempdebnr=400, typjonc=2, ExchangeType=3, DigitMake=40, att_repde=0, "
                 "tintchi_em=0, tw_seizure_ack=20, tatt_repon=0, tatt_lib=50, ic_seizure_ack=0, "
                 "og_seizure_ack=0, tinter_em=0, tdispolis=1, duree_prise=10, duree_lib=50, "
                 "durminprise=12, line_signalling=0",
                 "CZ SL: also 26, ExchangeType=4, tw_seizure_ack=100, og_release_meth=1, tempo_lib=1200, "
                 "tattrepde=6000, dtecte=1, tdispolis=5, durminlib=11, durmaxlib=45, att_rep=39, "
                 "att_ssrm=11",
                 "CZ SL: also 27, tempdebnr=400, ExchangeType=3, ic_seizure_ack=0, tattrepde=77, "
                 "tempo_dis=10, tdispolis=60, duree_lib=30, att_ssrm=11, line_signalling=0",
                 "CZ SL: also 29, ExchangeType=3, temp_emidef=40",
                 "AS: also 0..3 29, temp_emidef=40",
                 "SU: also 26, typjonc=30, signalling_type=0, ExchangeType=5, d_numdp=5, DigitMake=50, "
                 "DigitBreak=50, emi_defaut=1, num_q23=0, add_chif=2, temp_emidef=4, tatt_repon=600, "
                 "ic_seizure_ack=0, envoira=1, og_seizure_ack=0, tempo_lib=80, tattrepde=0, arrq23=0, "
                 "SignalMake=150, SignalBreak=150, TrunkType=2, tdispolis=10, durmaxprise=10",
                 "SU: also 27, typjonc=31, signalling_type=0, ExchangeType=5, d_numdp=5, DigitMake=150, "
                 "DigitBreak=150, num_q23=0, nbc_arr=4, tdecjonc=0, ic_seizure_ack=0, envoira=0, "
                 "og_seizure_ack=0, tattrepde=0, arrq23=0, SignalMake=150, SignalBreak=150, TrunkType=2, "
                 "tdispolis=0, duree_prise=0, duree_lib=0, durminprise=0, line_signalling=0",
                 "CO EG: also 29, typjonc=11, signalling_type=3, DigitMake=20, DigitBreak=30, masq_ib=0, "
                 "emi_defaut=0, masqracc=0, nbc_util=4, temp_emidef=0, tintchi_em=0, tdecjonc=0, "
                 "numengtr2=4, ic_seizure_ack=4, envoira=1, og_seizure_ack=4, tattrepde=1200, tinter_em=0, "
                 "durminprise=0, durmaxprise=0, line_signalling=1",
                 "MX: also 15, d_numdp=2, num_q23=1, arrq23=1, parol2_4fils=1",
                 "MX: also 28, tw_seizure_ack=250",
                 "MX: also 29, typjonc=11, signalling_type=3, DigitMake=20, DigitBreak=30, masq_ib=0, "
                 "emi_defaut=0, masqracc=0, nbc_util=4, temp_emidef=0, tintchi_em=0, tdecjonc=0, "
                 "tw_seizure_ack=250, numengtr2=4, ic_seizure_ack=4, envoira=1, og_seizure_ack=4, "
                 "tattrepde=1200, tinter_em=0, durminprise=0, durmaxprise=0, line_signalling=1",
                 "VE: also 14, ic_end_of_sel=1, tatt_repon=900, ic_seizure_ack=0, og_seizure_ack=0, "
                 "line_signalling=3",
                 "CN: also 26, signalling_type=2, og_release_meth=3, line_signalling=2",
                 "CN: also 27, signalling_type=2, ic_release_meth=3, duree_lib=0, line_signalling=2",
                 "CN: also 28, signalling_type=2, ic_release_meth=3, og_release_meth=3, line_signalling=2",
                 "CI SN X2: also 13, typjonc=0, DigitMake=32, DigitBreak=64, masq_ib=1, emi_defaut=1, "
                 "masqracc=1, att_repde=0, nbc_util=0, temp_emidef=10, tdecjonc=80, tw_seizure_ack=20, "
                 "tatt_repon=0, tatt_chif=0, ic_seizure_ack=0, og_seizure_ack=0, durminprise=10, "
                 "durmaxprise=10, line_signalling=0",
                 "IL: also 14, ic_release_meth=1, og_release_meth=1",
                 "TW: also 26, typjonc=33, signalling_type=0, ExchangeType=5, d_numdp=3, DigitMake=50, "
                 "DigitBreak=50, emi_defaut=1, num_q23=0, nbc_arr=4, nbc_util=4, add_chif=2, "
                 "temp_emidef=4, tatt_repon=6000, ic_seizure_ack=0, envoira=1, og_seizure_ack=0, "
                 "tempo_lib=80, tattrepde=0, arrq23=0, SignalMake=150, SignalBreak=150, TrunkType=2, "
                 "tdispolis=10, durmaxprise=40",
                 "US: also 0, ExchangeType=11, d_numdp=2, num_q23=1, arrq23=1, tinter_em=15",
                 "US: also 1, ExchangeType=11, tinter_em=15",
                 "US: also 2 3, ExchangeType=13, tinter_em=15",
                 "US: also 4, tatt_chif=200, ic_seizure_ack=2, duree_prise=25",
                 "US: also 13, tatt_repon=0, ic_seizure_ack=0, og_seizure_ack=0, tinter_em=15, "
                 "line_signalling=14",
                 "US: also 14, tatt_repon=0, ic_seizure_ack=2, og_seizure_ack=2, tinter_em=15, "
                 "line_signalling=14",
                 "US: also 15, d_numdp=2, num_q23=1, ic_seizure_ack=2, og_seizure_ack=2, dec_imp=0, "
                 "arrq23=1",
                 "US: also 29, ExchangeType=11",
             }},
            {"tabcatr2",
             "TABCATR2",
             {
                 "1..6, film_occu=22, film_inac=17, film_enco=136, temp_asser=250, tavnonemis=250, "
                 "tpimpmax=3, nbc_idpart=4, dem_d_refus=132, fin_d_ident=135, abo_d_sprio=121, "
                 "ope_d_ratri=125, com_d_data=126, group_b_state='032460033344444', chif_suivant=1, "
                 "chif_n_1=2, adres_compl=3, encombrement=4, dem_categ_dr=5, passage_conv=6, chif_n_2=7, "
                 "chif_n_3=8, codeb=1, tavdetgr1=1, tempchi=250, tattgr2=250, tempimpr2=2, tempech=40, "
                 "dem_refusee=12, fin_identif=15, group_2_routing='111112121133333', "
                 "tabidentif=-2013265920, a1_d_chifsuivant=111, a3_d_codeb=113, a4_d_b4=114, "
                 "a4_d_pulse=114, a5_d_demcategddr=115, a5_d_identif=115, a1_d_chifsuivddr=115, "
                 "a6_d_pasenconv=116, b1_d_expart=28, b2_d_abindispoc=112, b3_d_busy=113, b4_d_encom=114, "
                 "b5_d_nnu=115, b6_d_libtax=116, b7_d_libntax=117, b8_d_dergt=118, b5_toll_free=28, "
                 "b8_collect_call=28, i15_end_b_dial=28, c1_req_a_digit=28, c3_group_b=28, "
                 "c4_congestion=28, film_wrong=210, ka_caller_categ=28, kd_toll_call=28, "
                 "kd_local_voice=28, kd_local_data=28, first_signal=2, tbl_froutine=121, "
                 "tbl_fpriority=122, tbl_fprotected=126, tbl_npriority=15, tbl_nprotected=15",
                 "HU: also 1, tpimpmax=150, ope_d_ratri=121, com_d_data=121, i15_end_b_dial=135",
                 "HU: also 2, ic_caller_id=2, tempech=150, group_2_routing='111111111133113', "
                 "tabidentif=-1048576, b1_d_expart=115, b2_d_abindispoc=115, i_end_b_dial=15",
                 "PL: also 1, tavnonemis=150, tpimpmax=150, ope_d_ratri=121, "
                 "group_b_state='042440044444444', ident_compl=1, ident_parti=1, i15_end_b_dial=135",
                 "PL: also 2, tempech=150, group_2_routing='113313131111333', b1_d_expart=115, "
                 "b2_d_abindispoc=115, b4_d_encom=120, b7_d_libntax=116, i_end_b_dial=15",
                 "CZ SL: also 1, film_inac=61, tpimpmax=150, ope_d_ratri=121, com_d_data=121, "
                 "group_b_state='042460034444444', i15_end_b_dial=135",
                 "CZ SL: also 2, tempech=150, group_2_routing='111111111133113', tabidentif=-3407872, "
                 "b1_d_expart=115, b2_d_abindispoc=115, i_end_b_dial=15",
                 "SU: also 1, tpimpmax=45, dem_categ_dr=4, tavdetgr1=30, tempchi=7, tattgr2=4000, "
                 "tempimpr2=70, tempech=100",
                 "SU: also 2, temp_asser=200, tpimpmax=45, ic_caller_id=1, tavdetgr1=30, tempimpr2=70, "
                 "tempech=100",
                 "CY: also 3, group_b_state='023400333344444', chif_n_1=9, passage_conv=0, premier_chif=2",
                 "AR: also 3, ope_d_ratri=121, b1_d_expart=111, b2_d_abindispoc=118",
                 "BR: also 1, group_b_state='023400633344444', chif_n_1=9, passage_conv=0, premier_chif=2",
                 "BR: also 2, b3_d_busy=112, b5_d_nnu=117, b6_d_libtax=111, b7_d_libntax=111, "
                 "b8_d_dergt=113",
                 "BR: also 3, group_b_state='023400633344444', chif_n_1=9, passage_conv=0, premier_chif=2, "
                 "b3_d_busy=112, b5_d_nnu=117, b6_d_libtax=111, b7_d_libntax=111, b8_d_dergt=113",
                 "CO: also 4, dem_d_refus=135, abo_d_sprio=122, ope_d_ratri=121, com_d_data=122, "
                 "group_b_state='023410444444444', chif_n_1=0, dem_categ_dr=6, passage_conv=0, chif_n_2=0, "
                 "chif_n_3=0, premier_chif=2, ic_caller_id=2, dem_refusee=0, "
                 "group_2_routing='111331003333333', tabidentif=-536870912, a5_d_demcategddr=116, "
                 "a5_d_identif=28, a1_d_chifsuivddr=28, a6_d_pasenconv=28, b1_d_expart=116, "
                 "b2_d_abindispoc=114, b3_d_busy=112, b5_d_nnu=114, b6_d_libtax=111, b7_d_libntax=115, "
                 "b8_d_dergt=114, c_req_a_digit=1, c_first_b_digit=2, c_group_b=3, c_congestion=4, "
                 "c_next_b_digit=5, c_last_b_digit=6, c1_req_a_digit=111, c3_group_b=113, c4_congestion=114",
                 "MX: also 3, abo_d_sprio=122, ope_d_ratri=122, group_b_state='022460033344444', "
                 "chif_n_1=0, premier_chif=2, group_2_routing='111112000033333', b3_d_busy=112, "
                 "b6_d_libtax=111, b7_d_libntax=111, b8_d_dergt=112",
                 "MX: also 4, abo_d_sprio=122, ope_d_ratri=122, group_b_state='022460033344444', "
                 "dem_categ_dr=6, passage_conv=0, ic_caller_id=2, group_2_routing='111112000033333', "
                 "tabidentif=-131072, a5_d_demcategddr=116, a5_d_identif=28, a1_d_chifsuivddr=28, "
                 "a6_d_pasenconv=28, b3_d_busy=112, b6_d_libtax=111, b7_d_libntax=111, b8_d_dergt=112, "
                 "c_req_a_digit=1, c_first_b_digit=2, c_group_b=3, c_congestion=4, c_next_b_digit=5, "
                 "c_last_b_digit=6, c1_req_a_digit=111, c3_group_b=113, c4_congestion=114",
                 "VE: also 3, a5_d_identif=119, a1_d_chifsuivddr=119",
                 "CN: also 2, group_2_routing='AADG33333333333'",
                 "CN: also 3, dem_d_refus=135, abo_d_sprio=28, ope_d_ratri=28, com_d_data=28, "
                 "group_b_state='022460444444444', chif_n_1=0, dem_categ_dr=6, passage_conv=0, chif_n_2=0, "
                 "chif_n_3=0, premier_chif=2, ident_compl=1, ic_caller_id=2, dem_refusee=0, "
                 "group_2_routing='AADG33333333333', tabidentif=-268435456, a5_d_demcategddr=116, "
                 "a5_d_identif=111, a1_d_chifsuivddr=111, a6_d_pasenconv=28, b2_d_abindispoc=114, "
                 "b6_d_libtax=111, b7_d_libntax=111, b8_d_dergt=114, ka_caller_categ=121, "
                 "kd_toll_call=122, kd_local_voice=123, kd_local_data=124, a_next_a_digit=1, "
                 "a_wrong_number=5",
                 "TW: also 1, tpimpmax=45, dem_categ_dr=4, tavdetgr1=30, tempchi=7, tattgr2=4000, "
                 "tempimpr2=70, tempech=100",
             }},
        },
};
