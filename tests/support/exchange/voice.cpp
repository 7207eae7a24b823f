// What speaks to callers: voice mail, voice guides with their files, and the automated attendant.
#include <filesystem>

#include "attendant/voice_mail_servers.h"
#include "base/fixed_file.h"
#include "base/host_path.h"
#include "base/is_one_of.h"
#include "check/guide_table.h"
#include "features/guides/automated_attendant.h"
#include "features/guides/voice_guides.h"
#include "hardware/board_types.h"
#include "hardware/rack.h"
#include "schema/attendants.h"
#include "schema/audio.h"
#include "schema/voice_mail.h"
#include "support/exchange/racks.h"
#include "support/exchange/sets.h"
#include "texts/voice_directory.h"
#include "texts/wav_file.h"
#include "translator/number_classes.h"

namespace {

void add_mail_port(site &s, const place &at) {
    s.row<octel_table>([&](auto &row) {
        row.rack = at.crystal;
        row.board = at.coupler;
        row.terminator = at.position;
    });
}

// It has all the ports that it can have. Answers its kind.
int connect_voice_mail(site &s) {
    // Indexed by mail_way, so the order must follow that enumeration; two of the ways answer the
    // same kind.
    constexpr int kinds[mail_ways] = {voice_mail_embedded, voice_mail_octel, voice_mail_built_in,
                                      voice_mail_octel, voice_mail_w124iv};
    constexpr int ports_at = 32, type_at = 35, server_at = 36, mail_board = 137, ports_of_a_board = 16;
    const mail_way way = s.voice_mail();
    // Four ports on the CPU, 16 on analog lines and 64 otherwise; each count fits the single byte
    // written at ports_at.
    const int ports = value_of(way, {{{mail_on_cpu}, 4}, {{mail_on_analog_lines}, 16}}, 64);
    s.patch("DONVOLR.dat", 0, "\1");
    s.patch("DONVOLR.dat", type_at, std::string(1, kinds[way]));
    if (way == mail_server) {
        add_rack(s, voice_mail_crystal, short_gateway_rack);
        add_board_at(s, {voice_mail_crystal, 1}, owu_board);
        fixed_record name(2 + 9);
        name.put_text(0, 9, "localhost");
        s.patch("DONVOLR.dat", server_at, name.bytes());
    } else {
        s.patch("DONVOLR.dat", ports_at, std::string(1, ports));
    }
    // Its boards must stand in one rack.
    if (way == mail_on_boards && s.last_board.coupler + ports / ports_of_a_board > last_board_position)
        s.last_board.coupler = last_board_position;
    // Only these two ways have ports on boards; for the others the loop ends at once. 64 ports at
    // 16 a board take four boards, which is why the last board was moved to the end of its rack
    // when fewer than four positions followed it.
    for (int port = 0; port < ports && (way == mail_on_analog_lines || way == mail_on_boards); ++port)
        add_mail_port(s, take_terminal(s, way == mail_on_boards ? mail_board : own_analog_board));
    return kinds[way];
}

// The first is this exchange's; the others are those of other nodes.
void add_voice_mails(site &s) {
    constexpr int options = 17, types_elsewhere[] = {voice_mail_built_in, voice_mail_octel,
                                                     voice_mail_embedded, voice_mail_ezw};
    const int own_type = connect_voice_mail(s), count = s.share(127);
    s.rows<tabmevo_table>(count, [&](auto &row, int n) {
        row.vm_id = n;
        row.vm_Directory_Number = number(voice_mail_numbers, n);
        row.vm_Type = n == 0 ? own_type : types_elsewhere[n % std::size(types_elsewhere)];
        row.vm_Name = "Voice mail";
        // Row 0 is a service of this node. Another is planned as a remote number: with 3 other
        // nodes, n = 4 gives own_node + 2. From the second row on, s.other_nodes must not be 0.
        if (n == 0)
            s.plan(number(voice_mail_numbers, n), tsl_service, service_voice_mail, n);
        else
            s.plan_remote(number(voice_mail_numbers, n), own_node + 1 + n % s.other_nodes, remote_voice_mail);
    });
    s.rows<vmtmpld_table>(count, [&](auto &row, int n) {
        s.plan(number(mail_template_numbers, n), tsl_service, service_linked_template, n);
        row.id = n;
        row.vm_box = number(mail_template_numbers, n);
        row.vm_mcdu = number(voice_mail_numbers, 0);
        row.vmb_passwd = "73197319";
    });
    // Every template gets options 0 to 16: n = 20 is option 3 of template 1.
    s.rows<vmtmplo_table>(count * options, [&](auto &row, int n) {
        row.id = n / options;
        row.opt_idx = n % options;
        row.opt_typ = 1;
        row.opt_num = s.stations[digital_sets].number(n);
    });
}

void add_languages(site &s, int guide, int count) {
    s.rows<lang_guide_table>(count, [&](auto &row, int n) {
        row.number = guide;
        row.lang_nb = 1 + n;
        // Guides start two messages apart, so neighbours with two languages share none until the
        // numbers wrap: guide 5 has 10 and 11, guide 6 has 12 and 13. The modulus is the number of
        // messages that add_recordings writes, so each number has a recording.
        row.mess_nb = (2 * guide + n) % s.share(last_submessage + 1, 4);
    });
}

// Every fiftieth guide tells the waiting time, and the one behind it is a machine on an analog line.
void add_guide(site &s, int guide) {
    constexpr int waiting_levels = 20, languages = 60, of_messages = 0;
    constexpr int in_turn[] = {language_guide, of_messages, language_guide, two_message_guide};
    const int nth = guide - first_guide;
    s.row<v_guide_table>([&](auto &row) {
        row.number = guide;
        // The two fixed guides are looked up first; any other tells the waiting time when nth is
        // 1, 51, 101 and so on.
        row.dyn_guide = value_of(guide, {{{position_guide}, tells_position}, {{digit_guide}, tells_digits}},
                                 nth % 50 == 1 ? tells_waiting_time : 0);
        row.type = in_turn[nth % 4];
        if (nth % 50 == 2) row.type = guide_on_board;
        // The order of these choices counts. The cycle of four gives a type, the guide on a board
        // replaces it, and a guide that tells something becomes dynamic whatever the earlier steps
        // chose, so no terminal is taken for it.
        if (row.dyn_guide != 0) row.type = dynamic_guide;
        const place at = row.type == guide_on_board ? take_terminal(s, own_analog_board) : place{};
        row.crystal = at.crystal;
        row.coupler = at.coupler;
        row.term = at.position;
        row.flash_msg1 = row.vg_class0 = 1;
        if (row.type == language_guide) add_languages(s, guide, nth == 0 ? languages : 2);
        // This leaves only the lambda of the row. The levels that follow start at 0, 30, 60 and so
        // on up to 570.
        if (row.dyn_guide != tells_waiting_time) return;
        s.rows<rsi_wtd_time_table>(waiting_levels, [&](auto &level, int n) {
            level.guide_id = guide;
            level.level = 1 + n;
            level.lowerAP = 30 * n;
            level.vg = first_guide;
        });
    });
}

// A new database has six languages of the two guides that tell a caller his place in the queue, and eight of
// the guides that boards keep.
void add_guides(site &s) {
    constexpr int last_guide = 2000;
    const int end = first_guide + s.share(last_guide + 1 - first_guide, 4);
    // The loop runs to the last guide even in a small exchange, so that the position and digit
    // guides are made when they lie behind end.
    for (int guide = first_guide; guide <= last_guide; ++guide)
        if (guide < end || guide == position_guide || guide == digit_guide) add_guide(s, guide);
    constexpr int given = 6, languages = 16;
    s.rows<vg_mess_pos_table>(s.share(languages - given), [](auto &row, int n) {
        row.lg_nb = given + 1 + n;
        row.lang = languages + n;
        row.max_pos = 100;
    });
    s.rows<vg_digit_table>(s.share(languages - given), [](auto &row, int n) {
        row.lg_nb = given + 1 + n;
        row.lang = languages + n;
    });
    s.rows<flashzvglng_table>(s.share(200 - 8), [](auto &row, int n) {
        row.zvg_index = 9 + n;
        row.zvg_language = 1 + n % 8;
    });
}

// Every hundredth message has an older recording beside the current one.
void add_recordings(site &s) {
    std::error_code ignored;
    std::filesystem::create_directories(host_path(voice_database_directory), ignored);
    const std::string audio(4000, '\x55');
    const auto record = [&](int id, const char *name) {
        const std::string path = formatted("%s%d_%s", voice_database_directory, id, name);
        Wavfile file;
        // The negation makes success false. The calls stop at the first that fails, and the path
        // tells which recording it was.
        s.expect(!(file.create(path, s.has_mu_law() ? wav_mu_law : wav_a_law) && file.add_data(audio) &&
                   file.close("Greeting")),
                 path);
    };
    for (int id = 0; id < s.share(last_submessage + 1, 4); ++id) {
        record(id, "greeting^");
        if (id % 100 == 1) record(id, "summer");
    }
}

// The menus are as deep as they may be: five leaves, each of which leads to the next or to a set.
void add_automated_attendant(site &s) {
    constexpr int menu = 2, levels = 5, transfer = 8;
    // There must be at least one full menu: with fewer than five leaves, leaves / levels below
    // would be 0 and the modulus would divide by zero.
    const int leaves = s.share(menu_leaves, levels);
    s.rows<class_oaileave_table>(leaves, [&](auto &row, int n) {
        row.lea_num = 1 + n;
        row.lea_type = menu;
        row.q23_1 = "1";
        row.q23_2 = "#";
        row.time_out_act = row.act_type_2 = transfer;
        row.mcdu = row.mcdu_2 = s.stations[digital_sets].number(n);
        // With 12 leaves, leaf 1 leads to 2 and so on to 5, which ends its menu; leaf 12 ends too,
        // because no leaf 13 exists. Such a leaf keeps only its transfers.
        if (n % levels == levels - 1 || n + 1 == leaves) return;
        row.act_type_1 = go_to_leaf;
        row.follow_1 = 2 + n;
    });
    s.rows<oaitree_table>(s.share(64), [&](auto &row, int n) {
        row.tr_id = 1 + n;
        // The first leaf of a menu: with 10 leaves there are two menus, and the trees enter at 1,
        // 6, 1, 6 in turn.
        row.leave = 1 + n % (leaves / levels) * levels;
    });
    s.rows<oaiaccess_table>(s.share(8), [&](auto &row, int n) {
        s.plan(number(automated_attendant_numbers, n), tsl_local, local_automated_attendant, n);
        row.mcdu = number(automated_attendant_numbers, n);
        row.access = 1 + n;
        row.entity_id = n % s.entities;
    });
}

}  // namespace

void add_voice(site &s) {
    // The voice mail options and the menus lead to digital sets, so the stations have to be made
    // before.
    add_voice_mails(s);
    add_guides(s);
    add_recordings(s);
    add_automated_attendant(s);
}
