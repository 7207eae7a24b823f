// For the tests of keys: a small exchange without stations, and the keys of a set as one line.
#pragma once

#include <gtest/gtest.h>

#include "base/remanent_memory.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "sql/sql.h"
#include "support/temporary_root.h"
#include "terminals/cordless/dect.h"
#include "terminals/ipui.h"
#include "terminals/pseudo_station.h"
#include "terminals/ralpost.h"
#include "terminals/stations/set_parts.h"
#include "translator/plan/numbering_plan.h"
#include "translator/translators.h"

// Every key that is more than an empty number key, as "key:type/function or number".
inline std::string programmed_keys(const ralpost &record) {
    std::string text;
    for (int key = 1; key <= record.typtou.highest(); ++key) {
        const int type = record.typtou[key];
        const typ_keyinfo &info = record.infotou[key];
        const bool dials = (type & ~locked_key) == number_key || (type & ~locked_key) == prefix_key;
        // Compares the whole type, so a locked number key is listed even without digits.
        if (type == number_key && info.nbdig == 0) continue;
        text += formatted("%s%d:%d/", text.empty() ? "" : " ", key, type);
        text += dials ? NumpackToChar(info.numero, info.nbdig) : std::to_string(info.genrtou);
    }
    return text;
}

class keys : public testing::Test {
  protected:
    // The maxima come first, because tables below are allocated by them. The country is set back
    // to 1 for each test.
    void SetUp() override {
        ASSERT_EQ(sqlConnect(".", "T414195556"), 0);
        currMaxStation = 80;
        currMaxCustomer = 20;
        currMaxUser = 300;
        currMaxEqt = 500;
        currMaxNbCrist = 1;
        currMaxNode = currMaxNetwork = 20;
        currMaxDECT = 10;
        allocate_tab_trad_ipui(currMaxDECT);
        dect_handset.allocate(currMaxDECT);
        dect_ext_visitor.allocate(currMaxDECT);
        dect_expired_visitor.allocate(currMaxDECT);
        country = 1;
        ptdopost.allocate(currMaxUser);
        tabneph.allocate(0, max_nb_eqt());
        tabadrphy.allocate(0, max_nb_eqt());
        Remanent_Translator_Initialization();
        tab_ext_prefx[17] = conv_char_en_mcdu("*17");
        tab_local_prefx[20] = conv_char_en_mcdu("*20");
        tab_poste_prefx[0] = conv_char_en_mcdu("*30");
        tab_poste_prefx[8] = conv_char_en_mcdu("*38");
        tab_poste_prefx[11] = conv_char_en_mcdu("*41");
    }

    void TearDown() override { sqlDisconnect(); }

    // Makes station nulog with an initialised key record and returns that record itself, so a
    // test's changes reach the station. EXPECT is used because googletest's ASSERT macros need a
    // function that returns void.
    ralpost &add(int nulog, typterm type, typterm model, std::uint8_t station_class = digital_station) {
        EXPECT_TRUE(ok_ini_zone_poste(nulog, 77));
        poste_tel *station = ptdopost[nulog];
        // The station's typterm holds its class here, while zd.typterm holds the type.
        station->typterm = station_class;
        zdpost_tel &zd = station->zd;
        zd.typterm = type;
        zd.typterm_set = model;
        zd.nulog_logag = -1;
        zd.pt_rall = newtel<ralpost>();
        EXPECT_TRUE(Init_pt_rall(zd.pt_rall, type, model, {}, false, station_class == attendant_position));
        return *zd.pt_rall;
    }

    // As a member it is built before SetUp and destroyed after TearDown, so it outlasts the
    // database connection.
    temporary_root root;
};
