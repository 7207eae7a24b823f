/*
 * Checks the hotel's logic against stations and number plans built in memory and against
 * configuration files written into a temporary directory. The tests of files run `init_hot` on raw
 * bytes and look at `donhotel` and the tables it fills; the others hang guests and secondary rooms
 * on rooms, set an option or a field, and compare answers. Much of this state is global, so a test
 * sets what it depends on before it asks. Within a test the order counts too, since later
 * expectations build on what earlier steps left behind.
 */
#include "features/hotel/hotel_rooms.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include "check/option_names.h"
#include "features/hotel/room_numbers.h"
#include "features/hotel/wakeup.h"
#include "features/test_stations.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

struct HotelRooms : testing::Test, feature_exchange {};

TEST_F(HotelRooms, AFileThatOpensButCannotBeReadLeavesAnEmptyHotel) {
    temporary_root root;
    // A directory under the file's name can be opened but not read, hence errno 21. The second
    // file is merely too short, which is no system error, so errno stays 0; the third is absent,
    // errno 2.
    mkdir("DONHOT.dat", 0700);
    create_file("TRCHHOT.dat", "short");
    // Cleared first, so that the last expectation proves that `init_hot` makes a hotel even when
    // none of its files can be used.
    donhotel = nullptr;
    EXPECT_EQ(printed_by(init_hot),
              "ERROR 251 : FILE No 285  errno=21 read\n"
              "ERROR 251 : FILE No 293  errno=0 read\n"
              "ERROR 251 : FILE No 307  errno=2 open\n");
    EXPECT_NE(donhotel, nullptr);
}

TEST_F(HotelRooms, EachFieldOfItsFilesHasItsPlace) {
    temporary_root root;
    std::string hotel(148, '\0'), ranges(160, '\0'), rates(64, '\0');
    // Each byte holds its own offset, so a field's expected value below is also its place in the
    // file: `ack_time` is 104 because it is read from byte 104.
    for (std::string *file : {&hotel, &ranges})
        for (std::size_t at = 0; at < file->size(); ++at) (*file)[at] = static_cast<char>(at);
    // The text comes after its length, here 4.
    hotel.replace(0, 6, {4, 0, 'P', 'o', 'r', 't'});
    // An entry takes 8 bytes, so entry 1 begins at byte 8. Its amount is a float with the lowest
    // byte first, 0x41200000 or 10.0, and its flag follows at byte 12.
    rates.replace(8, 5, {0, 0, '\x20', 'A', 1});  // 10.0
    create_file("DONHOT.dat", hotel);
    create_file("TRCHHOT.dat", ranges);
    create_file("FORFHOT.dat", rates);
    init_hot();
    EXPECT_EQ(donhotel->text, "Port");
    EXPECT_EQ(std::tuple(donhotel->v24_ordi, donhotel->v_secours, donhotel->prefix_filter_mode,
                         donhotel->Nb_Ch_Cli, donhotel->bufsizord, donhotel->ack_time),
              std::tuple(45, 46, 53, 92, 94, 104));
    EXPECT_EQ(donhotel->other_ports, (std::array<std::uint8_t, 5>{44, 62, 69, 70, 71}));
    // The two printers use entries 1 and 4 of the five ports just checked.
    EXPECT_EQ(std::tuple(getv24_rev(first_hotel_printer), getv24_rev(second_hotel_printer)),
              std::tuple(62, 71));
    EXPECT_EQ(std::tuple(donhotel->number.digits[0], donhotel->voice_mail.digits[0]), std::tuple(72, 96));
    // A range is two numbers of 8 digits, 16 bytes. The last of the ten therefore starts at 9 * 16
    // = 144 and ends at 159.
    EXPECT_EQ(std::tuple(tab_sda_cli[9].lowest.digits[0], tab_sda_cli[9].highest.digits[7]),
              std::tuple(144, 159));
    EXPECT_EQ(std::tuple(tab_forfait[1].amount, tab_forfait[1].flag, tab_forfait[2].flag),
              std::tuple(10, true, false));

    // One bit at a time, in the order of `flags`.
    const auto flags = [] {
        // Looked up at each call, because `init_hot` runs between the calls. Two of the flags,
        // `moc_ghot` and `appel_chb`, live outside the hotel's data.
        const hotel_data &of = *donhotel;
        std::string all;
        for (const bool flag :
             {of.justchord, of.justadord, of.room_codes_reserved, of.etachord, of.marks_rooms, of.arrdepord,
              of.jusopord, moc_ghot, appel_chb != 0, of.mesmevord, of.mesrevord, of.messuitord,
              of.longjustord, of.all_tickets, of.other_kind_of_number})
            all += flag ? '1' : '0';
        return all;
    };
    // A single '1' wanders through this string in step with the table of bits. The whole string is
    // compared, so a bit that sets a wrong flag, or a second one, fails as well.
    std::string wanted(15, '0');
    auto expected = wanted.begin();
    for (const auto &[at, bit] : {std::pair(48, 0),
                                  {48, 1},
                                  {48, 7},
                                  {49, 3},
                                  {49, 4},
                                  {50, 3},
                                  {50, 5},
                                  {50, 6},
                                  {50, 7},
                                  {51, 6},
                                  {51, 7},
                                  {52, 0},
                                  {52, 1},
                                  {52, 3},
                                  {93, 3}}) {
        std::string file(148, '\0');
        // For the third pair this is byte 48 with bit 7, value 128, and only the third flag,
        // `room_codes_reserved`, may come on.
        file[at] = static_cast<char>(1 << bit);
        root.write("DONHOT.dat", file);
        init_hot();
        *expected = '1';
        EXPECT_EQ(flags(), wanted) << at << ' ' << bit;
        *expected++ = '0';
    }
}

TEST_F(HotelRooms, AHostWithoutSerialPortsHasNoneForTheHotel) {
    temporary_root root;
    data_for_monitel.machine_type = machine_nt;
    // 255 means no port, so a file full of it gives no cause for the message.
    std::string file(148, '\xFF');
    root.write("DONHOT.dat", file);
    root.write("TRCHHOT.dat", std::string(160, '\0'));
    root.write("FORFHOT.dat", std::string(64, '\0'));
    EXPECT_EQ(printed_by(init_hot), "");
    for (const int port : {44, 62, 69, 70, 71}) {
        // Starts again from the file without ports, so that one port alone must bring the message.
        std::string with_port = file;
        with_port[port] = 1;
        root.write("DONHOT.dat", with_port);
        EXPECT_EQ(printed_by(init_hot),
                  "ERROR 2699 : NT INCOMPATIBILITY, Table No 285 , cause=V24 on Hotel not allowed \n");
        // One configured port is enough to clear all five.
        EXPECT_EQ(donhotel->other_ports, (std::array<std::uint8_t, 5>{255, 255, 255, 255, 255}));
    }
}

TEST_F(HotelRooms, TheComputersOptionIsPartOfTheCleaningMode) {
    room(1, {10});
    donhotel = newtel<hotel_data>();
    donhotel->marks_rooms = true;
    for (const bool etachord : {true, false}) {
        donhotel->etachord = etachord;
        // Set anew in each round, as the round before may have changed it.
        ptdopost[1]->zd.etat_chbr = 3;
        set_room_to_be_done(1);
        // `marks_rooms` is on both times, so the difference comes from `etachord` alone: with it
        // the state stays 3, without it the room goes to 2.
        EXPECT_EQ(ptdopost[1]->zd.etat_chbr, etachord ? 3 : 2);
    }
}

TEST_F(HotelRooms, TheGuestsOfASuiteHangOnItsMainRoom) {
    room(1, {10});
    secondary(1, 2);
    secondary(1, 3);
    // Makes room 2 the S0 room for which guest 10 is charged below.
    ptdopost[2]->typterm = s0_station;
    room(4, {11, 12});
    EXPECT_EQ(client_du_main(2), 10);
    // Chains may be asked for with a tagged number, but list plain ones. In the suite, room 3
    // stands before room 2, though it was added later.
    constexpr int tag_of_stations = 1 << 16;
    EXPECT_EQ(suite_chain(tag_of_stations + 1), (std::vector{1, 3, 2}));
    EXPECT_EQ(guest_chain(tag_of_stations + 11), (std::vector{11, 12}));
    EXPECT_TRUE(chbr_avec_unseulclient(3) && plusduncli(4));
    EXPECT_TRUE(propre_guest(3, 10));
    EXPECT_FALSE(propre_guest(3, 11));
    tab_forfait = {};
    tab_forfait[room_rate].amount = 10;
    tab_forfait[s0_rate].amount = 2;
    ptdopost[10]->zd.nb_s0_days = 3;
    EXPECT_TRUE(client_S0(10));
    // The room rate 10 plus 3 S0 days at 2 each.
    EXPECT_EQ(forfaits(10), 16);
    // Without equipment the guest no longer pays the room rate, but the S0 days remain: 3 * 2 = 6.
    ptdopost[10]->neqt = -1;
    EXPECT_EQ(forfaits(10), 6);
    previent_copain(1);
    EXPECT_EQ(events(), (event_list{{103, 15, 43}}));
}

TEST_F(HotelRooms, WhichChangesOfASuiteAreRefused) {
    room(1);
    secondary(1, 2);
    room(3, {10});
    room(4).typterm = dect_set;
    room(5);
    // Room 6 names itself as its main secondary room, which is what makes it the head of a smaller
    // suite inside that of room 5.
    secondary(5, 6).chb_main_second = 6;
    for (const int same : {6, tagged_station(6)}) EXPECT_TRUE(p_suit_je_suis_main_secondaire(same));
    for (const int other : {2, 3, 5}) EXPECT_FALSE(p_suit_je_suis_main_secondaire(other)) << other;
    // The calls run from top to bottom, yet an accepted one leaves the suites as they are: room 2
    // may be taken from room 1 twice. Depth depends on the direction: room 5 under room 1 would
    // push the smaller suite of room 6 one level too far down, while room 1 under room 5 fits.
    const std::pair<suite_answer, int> answers[] = {{t_add_main_suite(2), 2},
                                                    {t_add_main_suite(4), 9},
                                                    {t_add_main_suite(3), 0},
                                                    {t_supp_main_suite(3), 2},
                                                    {t_add_suite(1, no_hotel_station), 5},
                                                    {t_add_suite(1, 2), 4},
                                                    {t_add_suite(1, 1), 1},
                                                    {t_add_suite(tagged_station(1), 1), 1},
                                                    {t_add_suite(1, 3), 3},
                                                    {t_add_suite(1, 5), 6},
                                                    {t_add_suite(5, 1), 0},
                                                    {t_supp_suite(1, 5), 7},
                                                    {t_supp_suite(1, 6), 10},
                                                    {t_supp_suite(1, 2), 0},
                                                    {t_supp_suite(tagged_station(1), 2), 0}};
    // The difference of the addresses is the row in the table, which names the failing case; it
    // needs the loop to go by reference.
    for (const auto &pair : answers) EXPECT_EQ(pair.first, pair.second) << &pair - answers;
}

TEST_F(HotelRooms, TheModeSaysWhoStandsForACall) {
    room(1, {10});
    // For the room and for the guest: on displays, on the bill.
    const std::pair<int, std::array<int, 4>> modes[] = {
        {1, {1, 1, 1, 1}}, {12, {10, 10, 10, 10}}, {3, {1, 1, 10, 10}}, {7, {1, 10, 1, 10}}};
    // Mode 1 puts the room in front everywhere, mode 12 the guest. Mode 3 shows the room but bills
    // the guest, and in mode 7 each station stands for itself.
    for (const auto &[mode, stations] : modes) {
        systemOption[hotel_mode.instance] = static_cast<std::int16_t>(mode);
        EXPECT_EQ((std::array{take_other_room(1), take_other_room(10), take_other_room_fact(1),
                              take_other_room_fact(10)}),
                  stations)
            << mode;
    }
}

TEST_F(HotelRooms, LinkedModesNeedAPartner) {
    room(1, {10});
    // Only the guest has a partner. He counts as linked in all three modes, whereas the room
    // passes without one in mode 3 alone.
    ptdopost[10]->zd.hotstat_partner = 1;
    ptdopost[1]->zd.hotstat_partner = -1;
    for (const auto &[mode, room_linked, room_shown] :
         {std::tuple(3, true, false), {11, false, true}, {12, false, false}}) {
        systemOption[hotel_mode.instance] = static_cast<std::int16_t>(mode);
        EXPECT_TRUE(mcdu_linked(10));
        EXPECT_EQ(mcdu_linked(1), room_linked) << mode;
        EXPECT_EQ(affi_room(true), room_shown) << mode;
    }
}

TEST_F(HotelRooms, AGuestGetsTheNumberThatHasRestedLongest) {
    room(1, {10, 11, 12, 20});
    // The first range lacks its lower end and must cover nothing; otherwise station 20 would get
    // an outside number too. The second one covers stations 10 to 12.
    tab_sda_cli = {{{{}, dialled(2999)}, {dialled(2010), dialled(2012)}}};
    // Guest 12 is left out and so stays occupied. Station 20 left earliest, but its number is
    // internal; of the other two, 11 left at 400, before 10 at 500.
    for (const auto &[guest, left] : {std::pair(10, 500), {11, 400}, {20, 0}}) {
        ptdopost[guest]->zd.chbr_occ = false;
        ptdopost[guest]->zd.dath_dep = left;
    }
    guest_number_kind given;
    EXPECT_EQ(cherche_mcdu(did_number, &given), 11);
    ptdopost[10]->zd.chbr_occ = ptdopost[11]->zd.chbr_occ = true;
    EXPECT_EQ(cherche_mcdu(did_number, &given), no_hotel_station);
    donhotel->other_kind_of_number = true;
    EXPECT_EQ(cherche_mcdu(did_number, &given), 20);
    EXPECT_EQ(given, internal_number);
    // One character that is no decimal digit spoils the whole number.
    EXPECT_EQ(number_value(conv_char_en_mcdu("20*1")), 0);
    for (const auto &[guest, has_did] :
         {std::pair{10, true}, {11, true}, {12, true}, {20, false}, {1, false}})
        EXPECT_EQ(client_sda(guest), has_did) << guest;
}

TEST_F(HotelRooms, WhereTheHotelsNumberLeads) {
    EXPECT_EQ(rend_nlrenv(), hotel_number_leads_nowhere);
    room(1);
    station(2, voice_mail_port);
    station(3, voice_mail_port);
    typgpbx &ports = group(1, {2, 3});
    plan(8000, tsl_network, 3, 1);
    // 7001 has to come last, because the search in the group below uses the number that this loop
    // leaves in `donhotel`.
    for (const auto &[number, answer] : {std::pair(2001, 1), {8000, -2}, {999, -1}, {7001, -3}}) {
        donhotel->number = dialled(number);
        EXPECT_EQ(rend_nlrenv(), answer) << number;
    }
    // Head and activity go by position in the group, counted from 1. Position 2 is station 3; once
    // that is inactive, the search wraps round to station 2.
    ports.head = 2;
    EXPECT_EQ(recher_element_group(), 3);
    ports.set_active(2, false);
    EXPECT_EQ(recher_element_group(), 2);
}

TEST_F(HotelRooms, ShortNumbers) {
    room(1);
    hotel_computer.Pfx_Filter = dialled(39);
    donhotel->Nb_Ch_Cli = 4;
    EXPECT_EQ(conv_8Dig_5Dig_h(dialled(39123), true), "123     ");
    // 38123 does not begin with the prefix 39, so just its last four digits remain.
    EXPECT_EQ(conv_8Dig_5Dig_h(dialled(38123), true), "8123    ");
    donhotel->prefix_filter_mode = prefix_is_kept;
    EXPECT_EQ(conv_8Dig_5Dig_h(dialled(39123), true), "9123    ");

    // "2001" is a station already and "20011" is not, as a digit is left over. The prefix fits
    // before six digits, making 8, but not before seven.
    const std::pair<const char *, const char *> typed[] = {{" 123", "39123"},
                                                           {"2001", "2001"},
                                                           {"20011", "3920011"},
                                                           {"1234567", "1234567"},
                                                           {"123456", "39123456"}};
    for (const auto &[text, whole] : typed)
        EXPECT_EQ(Trait_Pfx_Filter(text, dialled(39), 0, false, true), whole);
    // The computer's data is global and would carry the prefix into later tests.
    hotel_computer = {};
}

TEST_F(HotelRooms, NamesSurviveTheWayToTheSetsAndBack) {
    // The three special letters map to codes both above and below the ASCII letters, and each must
    // come back unchanged.
    const std::string name = "Andr\xE9 Wei\xDF \xC1";
    EXPECT_EQ(hot_latin_to_jq(name), "Andr\x82 Wei\x17 \x07");
    EXPECT_EQ(hot_jq_to_latin(hot_latin_to_jq(name)), name);
    EXPECT_EQ(hot_latin_to_jq("\xD7"), "\xD7");
    EXPECT_EQ(hot_jq_to_ascii_str("\x03\x82"), "fe");
}

}  // namespace
