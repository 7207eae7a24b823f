// The hotel, voice mail, voice guides with their files, the automated attendant, charging, group calls, and
// those who manage the exchange.
#include <filesystem>

#include "base/fixed_file.h"
#include "base/host_path.h"
#include "schema/access_rights.h"
#include "schema/attendants.h"
#include "schema/audio.h"
#include "schema/charging.h"
#include "schema/groups.h"
#include "schema/stations.h"
#include "schema/system.h"
#include "schema/voice_mail.h"
#include "support/exchange/site.h"
#include "texts/voice_directory.h"
#include "texts/wav_file.h"
#include "translator/number_classes.h"

namespace {

// The rooms and guests are stations.
void add_hotel(site &s) {
    constexpr int flags_at = 50, is_a_hotel = 1 << 6;
    fixed_record hotel(flags_at + 1);
    read_file("DONHOT.dat", hotel);
    s.patch("DONHOT.dat", flags_at, std::string(1, hotel.get<char>(flags_at) | is_a_hotel));
    s.run("UPDATE GROUPHOT SET groupname = 'Congress' WHERE grouphot_id = 1");
}

// The server runs on the call server's own host.
void add_voice_mail(site &s) {
    constexpr int server_on_ip = 6, type_at = 35, server_at = 36;
    fixed_record server(2 + 9);
    server.put_text(0, 9, "localhost");
    s.patch("DONVOLR.dat", 0, "\1");
    s.patch("DONVOLR.dat", type_at, std::string(1, server_on_ip));
    s.patch("DONVOLR.dat", server_at, server.bytes());

    s.rows<tabmevo_table>(s.share(100), [&](auto &row, int n) {
        s.plan(number(voice_mail_numbers, n), tsl_service, service_voice_mail, 1 + n);
        row.vm_id = 1 + n;
        row.vm_Directory_Number = number(voice_mail_numbers, n);
        row.vm_Type = server_on_ip;
        row.vm_Name = "Voice mail";
    });
    s.rows<vmtmpld_table>(s.share(127), [&](auto &row, int n) {
        s.plan(number(mail_template_numbers, n), tsl_service, service_linked_template, n);
        row.id = n;
        row.vm_box = number(mail_template_numbers, n);
        row.vm_mcdu = number(voice_mail_numbers, 0);
        row.vmb_passwd = "73197319";
    });
    s.rows<vmtmplo_table>(s.share(127), [&](auto &row, int n) {
        row.id = n;
        row.opt_idx = row.opt_typ = 1;
        row.opt_num = s.stations[digital_sets].number(n);
    });
}

void add_guide(site &s, int guide, int type, int dynamic_kind = 0) {
    s.row<v_guide_table>([&](auto &row) {
        row.number = guide;
        row.type = type;
        row.dyn_guide = dynamic_kind;
        row.crystal = row.coupler = row.term = 255;
    });
}

// A new database has the languages of the two guides that tell a caller his place in the queue.
void add_guides(site &s) {
    constexpr int dynamic = 2, of_several_languages = 5, first_own_guide = 600;
    add_guide(s, 518, dynamic, 4);
    add_guide(s, 520, dynamic, 5);
    for (int guide = first_own_guide; guide < first_own_guide + s.share(1600); ++guide) {
        add_guide(s, guide, of_several_languages);
        s.rows<lang_guide_table>(2, [&](auto &row, int n) {
            row.number = guide;
            row.lang_nb = 1 + n;
            row.mess_nb = 2 * (guide - first_own_guide) + n;
        });
    }

    std::error_code ignored;
    std::filesystem::create_directories(host_path(voice_database_directory), ignored);
    const std::string audio(4000, '\x55');
    for (int id = 0; id < s.share(last_submessage + 1, 4); ++id) {
        const std::string path = formatted("%s%d_greeting^", voice_database_directory, id);
        Wavfile file;
        s.expect(!(file.create(path, wav_a_law) && file.add_data(audio) && file.close("Greeting")), path);
    }
    s.rows<pprg_msg_table>(s.share(128), [](auto &row, int n) {
        row.msg_type = 1 + n / 8;
        row.msg_num = 1 + n % 8;
        row.message = "Back soon";
    });
}

constexpr int menu = 6, go_to_leaf = 12;  // a type of leaf, and what a key does

// Each menu is a leaf that leads to a second one.
void add_automated_attendant(site &s) {
    const int trees = s.share(64);
    s.rows<class_oaileave_table>(2 * trees, [](auto &row, int n) {
        row.lea_num = 1 + n;
        row.lea_type = menu;
        if (n % 2 != 0) return;
        row.q23_1 = "1";
        row.act_type_1 = go_to_leaf;
        row.follow_1 = 2 + n;
    });
    s.rows<oaitree_table>(trees, [](auto &row, int n) {
        row.tr_id = 1 + n;
        row.leave = 1 + 2 * n;
    });
    s.rows<oaiaccess_table>(s.share(8), [&](auto &row, int n) {
        s.plan(number(automated_attendant_numbers, n), tsl_local, local_automated_attendant, n);
        row.mcdu = number(automated_attendant_numbers, n);
        row.access = 1 + n;
    });
}

void add_charging(site &s) {
    const int scales = s.share(30);
    s.rows<tabnumaf_table>(s.share(9999), [](auto &row, int n) {
        row.numaf_idx = n;
        row.digit1 = n / 100;
        row.digit2 = n % 100;
    });
    s.rows<dahours_table>(80, [](auto &row, int n) {
        row.daytype_id = n / 10;
        row.period_id = 1 + n % 10;
        row.time = 120 * (n % 10);
        row.tariff = 1 + n % 5;
    });
    s.rows<danwd_table>(s.share(80), [](auto &row, int n) {
        row.year = 2030;
        row.month = n % 12;
        row.day = 1 + n / 12;
    });
    s.rows<dachgsc_table>(scales, [](auto &row, int n) { row.chargescale_id = 1 + n; });
    s.rows<dachgsct_table>(5 * scales, [](auto &row, int n) {
        row.chargescale_id = 1 + n / 5;
        row.tariff_id = 1 + n % 5;
        row.stage_id = row.numberofchargeunit = 1;
        row.duration = 60;
    });
    s.rows<daareas_table>(s.share(1000), [&](auto &row, int n) {
        row.minimumnumber = formatted("0%03d0", n);
        row.maximumnumber = formatted("0%03d9", n);
        row.chargescale_number = 1 + n % scales;
    });
}

void add_group_calls(site &s) {
    constexpr int members = 28;
    const station_range &sets = s.stations[digital_sets];
    s.rows<conf_group_table>(s.share(256), [](auto &row, int n) { row.group_id = row.list_id = n; });
    s.rows<conf_list_table>(s.share(256) * members, [&](auto &row, int n) {
        row.list_id = n / members;
        row.indice_in_list = n % members;
        row.no_member = sets.number(n);
    });
    s.rows<yrd_server_table>(s.share(10), [](auto &row, int n) {
        row.yrd_server_index = n;
        row.yrd_server_mcdu = number(radio_server_numbers, n);
    });
    s.rows<yrd_server_list_table>(s.share(10), [&](auto &row, int n) {
        row.yrd_server_index = n;
        row.subscriber_number = sets.number(n);
    });
    s.rows<yrd_list_table>(s.share(32), [](auto &row, int n) { row.list_id = row.profile_id = n; });
    s.rows<yrd_profile_table>(s.share(384) * members, [&](auto &row, int n) {
        row.profile_id = n / members;
        row.indice_in_profile = n % members;
        row.no_member = sets.number(n);
    });
    s.rows<yrd_user_table>(s.share(500), [&](auto &row, int n) {
        row.poste_id = sets.nulog(n);
        row.numero = sets.number(n + 1);
    });
    s.rows<gfu_table>(s.share(2200), [](auto &row, int n) {
        row.gfu_nb = n;
        row.gfu_type_0 = 1;
        row.gfu_abs_0 = n;
    });
}

void add_administration(site &s) {
    const auto user = [](int n) { return formatted("USER%d", n); };
    s.rows<access_user_table>(s.share(250), [&](auto &row, int n) {
        row.Identity = user(n);
        row.Validity = 1;
    });
    s.rows<user_right_table>(s.share(250), [&](auto &row, int n) {
        row.Identity = user(n);
        row.Domain = 1 + n % 8;
        row.Right = 2;
    });
    s.rows<access_station_table>(s.share(30), [](auto &row, int n) {
        row.Identity = formatted("DESK%d", n);
        row.Password = "s3cret7319";
        row.Liste = 1;
    });
    s.rows<access_list_user_table>(s.share(250), [&](auto &row, int n) {
        row.Id_List = row.Type = 1;
        row.Username = user(n);
    });
    s.rows<snmpsup_table>(s.share(20), [](auto &row, int n) {
        row.name = formatted("watch%d", n);
        row.IPaddress = formatted("10.0.1.%d", 1 + n);
        row.v3username = "watch";
        row.community = row.v3userpassword = row.v3passphrase = "s3cret7319";
    });
    s.rows<tabincfilter_table>(s.share(100), [](auto &row, int n) { row.incident_number = 2000 + n; });
    s.row<broadcast_table>([](auto &row) { row.param_id = row.param_value = 1; });
    s.rows<dxolog_table>(s.share(4), [](auto &row, int n) {
        row.name = formatted("remote%d", n);
        row.passwd = "s37319";
    });
}

}  // namespace

void add_features(site &s) {
    add_hotel(s);
    add_voice_mail(s);
    add_guides(s);
    add_automated_attendant(s);
    add_charging(s);
    add_group_calls(s);
    add_administration(s);
}
