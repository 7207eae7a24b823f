// A numbering plan and a station table without entries, for tests of this room.
#pragma once

#include <gtest/gtest.h>

#include "base/byte.h"
#include "check/general_data.h"
#include "terminals/station.h"
#include "translator/number_classes.h"
#include "translator/test_plan.h"
#include "translator/translators.h"

struct small_plan {
    static constexpr int own_network = 2, own_node = 5;

    small_plan() {
        size_small_exchange();
        currMaxStation = currMaxUser;
        currMaxCustomer = 0;
        site_reseau = own_network;
        site_noeud = own_node;
        Remanent_Translator_Initialization();
        ptdopost.allocate(currMaxUser);
    }

    // For a number of another node: its network, its node, and what it is there.
    static void number(const std::string &digits, int type, int subtype, int info, int remote_kind = 0) {
        c_Tsl_Global_Status answer;
        answer.apl = common_plan;
        answer.type = byte(type);
        answer.subtype = static_cast<std::uint16_t>(subtype);
        answer.info = static_cast<std::int16_t>(info);
        answer.ext3 = byte(remote_kind);
        ASSERT_EQ(Tsl->Create_Number(digits.c_str(), answer).state, tsl_created) << digits;
    }

    // Station n has the number 2000 + n and the equipment 500 + n.
    static poste_tel &station(int nulog) {
        poste_tel &made = *(ptdopost[nulog] = newtel<poste_tel>());
        fill_def_station(&made.zd);
        init_donpost(&made.zd, std::to_string(2000 + nulog).c_str());
        made.nulog = tagged_station(nulog);
        made.neqt = 500 + nulog;
        number(std::to_string(2000 + nulog), tsl_local, local_station, nulog);
        return made;
    }
};
