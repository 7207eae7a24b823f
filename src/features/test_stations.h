// A small exchange for tests of the features. Station n has the number 2000 + n and the equipment 100 + n,
// hunt group g the number 7000 + g.
#pragma once

#include <algorithm>
#include <string>
#include <tuple>
#include <vector>

#include "attendant/hunt_groups.h"
#include "base/byte.h"
#include "check/general_data.h"
#include "check/system_variables.h"
#include "features/calls/destination.h"
#include "features/hotel.h"
#include "hardware/test_exchange.h"
#include "support/call_server_recorder.h"
#include "terminals/ralpost.h"
#include "terminals/stations/set_parts.h"
#include "translator/test_plan.h"
#include "translator/translators.h"
#include "trunks/class_of_service.h"

inline BTYRQ_abpqmcdu_TA1D dialled(int number) { return conv_char_en_mcdu(std::to_string(number).c_str()); }

struct feature_exchange : empty_exchange {
    call_server_recorder exchange;

    feature_exchange() : empty_exchange(19, 2000) {
        size_small_exchange();
        currMaxStation = 800;
        currMaxCustomer = 50;
        site_reseau = 2;
        site_noeud = 5;
        role_cpu = role_main;
        moc_ghot = false;
        donhotel = nullptr;
        ptdopost.allocate(currMaxUser);
        tacexp.allocate(0, 3);
        p_tagpbx.allocate(0, hunt_groups - 1);
        ptacc.allocate(0, reception_groups - 1);
        Remanent_Translator_Initialization();
    }

    static void plan(int number, tsl_type type, int subtype, int info = 0, int ext3 = 0) {
        c_Tsl_Global_Status answer;
        answer.apl = common_plan;
        answer.type = type;
        answer.subtype = static_cast<std::uint16_t>(subtype);
        answer.info = static_cast<std::int16_t>(info);
        answer.ext3 = byte(ext3);
        if (Tsl->Create_Number(dialled(number), answer).state != tsl_created) __CHECK__();
    }

    // A digital station has an extension record with four keys.
    static zdpost_tel &station(int nulog, station_class kind = digital_station, typterm type = xj2_set) {
        poste_tel *made = ptdopost[nulog] = newtel<poste_tel>();
        made->typterm = kind;
        made->parts = has_station_data;
        made->nulog = tagged_station(nulog);
        made->neqt = 100 + nulog;
        tabneph[made->neqt] = made;
        zdpost_tel &zd = made->zd;
        fill_def_station(&zd);
        init_donpost(&zd, std::to_string(2000 + nulog).c_str());
        Init_zdpost_tel(&zd);
        zd.msg_counters[voice_mail_counter].state = zd.msg_counters[fax_counter].state = no_message;
        zd.typterm = zd.typterm_mao = kind == digital_station ? type : typterm{kind};
        if (kind == digital_station) {
            zd.pt_rall = newtel<ralpost>();
            Init_pt_rall(zd.pt_rall, type, type, {}, true, false);
            zd.pt_rall->typtou.allocate(1, 4);
            zd.pt_rall->infotou.allocate(1, 4);
        }
        plan(2000 + nulog, tsl_local, local_station, nulog);
        return zd;
    }

    static typ_keyinfo &key(zdpost_tel &zd, int key, int function, int number = 0) {
        zd.pt_rall->typtou[key] = function_key;
        typ_keyinfo &info = zd.pt_rall->infotou[key];
        info.genrtou = byte(function);
        info.nbdig = byte(compact(std::to_string(number).c_str(), info.numero));
        return info;
    }

    // Gives a station the second number 3000 + n.
    static void second_line(int nulog) {
        ptdopost[nulog]->zd.postmultil = true;
        key(ptdopost[nulog]->zd, 1, multi_line_key, 3000 + nulog);
        plan(3000 + nulog, tsl_local, local_station, nulog);
    }

    static typgpbx &group(int number, std::initializer_list<int> members = {}, int overflow = 0) {
        typgpbx &made = p_tagpbx[number];
        made.mcduapp = dialled(7000 + number);
        made.debor = overflow != 0;
        if (made.debor) made.mcdudeb = dialled(overflow);
        for (const int member : members) {
            made.members[++made.nb_members].station = static_cast<std::int16_t>(member);
            made.set_active(made.nb_members, true);
            ptdopost[member]->zd.hunt_group = static_cast<std::int16_t>(number);
        }
        plan(7000 + number, tsl_local, local_hunt_group, number);
        return made;
    }

    // A room of the hotel, which then exists, with its guests.
    static zdpost_tel &room(int nulog, std::initializer_list<int> guests = {}) {
        moc_ghot = true;
        if (donhotel == nullptr) donhotel = newtel<hotel_data>();
        zdpost_tel &zd = station(nulog), *last = &zd;
        zd.fonct_pos = hotel_station;
        zd.func_moc = hotel_room;
        for (const int guest : guests) {
            last->encadenado = static_cast<std::int16_t>(guest);
            last = &station(guest, analog_station);
            last->fonct_pos = hotel_station;
            last->func_moc = hotel_guest;
            last->chbr_occ = true;
            tabneph[std::exchange(ptdopost[guest]->neqt, 100 + nulog)] = nullptr;
        }
        return zd;
    }

    // Makes a new room the next of a main room's suite.
    static zdpost_tel &secondary(int main, int nulog) {
        zdpost_tel &zd = room(nulog), &head = ptdopost[main]->zd;
        head.typ_suit = main_room;
        zd.typ_suit = secondary_room;
        zd.encadenado = static_cast<std::int16_t>(main);
        zd.suiv_suit = std::exchange(head.suiv_suit, static_cast<std::int16_t>(nulog));
        return zd;
    }

    // The events since the last call: addressee, event, value.
    using event_list = std::vector<std::tuple<int, int, int>>;
    event_list events() {
        event_list sent;
        for (const call_server_request &request : exchange.sent("tstpasm")) {
            const fixed_record block = record_of(request);
            sent.emplace_back(block.get<std::int32_t>(4), block.get<std::int16_t>(0),
                              block.get<std::int32_t>(8));
        }
        exchange.requests.clear();
        return sent;
    }
};
