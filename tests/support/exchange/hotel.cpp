// The hotel, whose rooms and guests are stations, and the wake-up calls.
#include "schema/hotel.h"

#include "base/fixed_file.h"
#include "features/hotel/wakeup_lists.h"
#include "support/exchange/site.h"

namespace {

// Every station is woken once from each list. A list has them all on its chain for tomorrow, from six o'clock
// on.
void add_wakeups(site &s) {
    constexpr int option_wakeup_lists = 55, six_o_clock = 6 * 60, long_ago = 0;
    s.set_option(option_wakeup_lists, most_wakeup_lists);
    std::string lists, elements;
    for (int list = 1; list <= most_wakeup_lists; ++list) {
        // The head of a list: its number, a time, and then the first element of each chain, at 4 +
        // 4 * chain. Only the chain for tomorrow has one, element 0; the others are marked empty.
        fixed_record heads(32);
        heads.put<std::int32_t>(0, list);
        heads.put<std::int16_t>(4, long_ago);
        for (int chain = chain_of_state_5; chain <= ringing_tomorrow; ++chain)
            heads.put<std::int32_t>(4 + 4 * chain, chain == programmed_tomorrow ? 0 : no_wakeup);
        lists += heads.bytes();
        for (int nulog = 0; nulog < s.all_stations(); ++nulog) {
            // Each list spreads its calls over one hour, and the minutes never go down along the
            // chain. With 100 stations, nulog 50 in list 2 gets 360 + 60 + 30 = 450, which is half
            // past seven.
            const int minute = six_o_clock + 60 * (list - 1) + 60 * nulog / s.all_stations();
            fixed_record element(24);
            // Each element points to the next nulog, and the last one closes the chain with
            // no_wakeup.
            element.put<std::int32_t>(0, {nulog, list, nulog + 1 < s.all_stations() ? nulog + 1 : no_wakeup});
            element.put<std::int16_t>(12, packetat(minute, wakeup_programmed));
            element.put<std::uint16_t>(14, minute);
            element.put<std::int32_t>(16, nulog);
            elements += element.bytes();
        }
    }
    s.write("REVLIST.dat", lists);
    s.write("REVEIL.dat", elements);
}

}  // namespace

void add_hotel(site &s) {
    constexpr int flags_at = 50, is_a_hotel = 1 << 6, option_hotel_mode = 41, linked_numbers = 10;
    fixed_record hotel(flags_at + 1);
    read_file("DONHOT.dat", hotel);
    // The flag is added to the byte just read, so the other flags in it survive.
    s.patch("DONHOT.dat", flags_at, std::string(1, hotel.get<char>(flags_at) | is_a_hotel));
    s.run("UPDATE GROUPHOT SET groupname = 'Congress' WHERE grouphot_id = 1");
    s.set_option(option_hotel_mode, linked_numbers);
    // The guests set the number of rows, and guest n gets room n.
    s.rows<hot_stat_table>(s.stations[hotel_guests].count, [&](auto &row, int n) {
        row.room_set = s.stations[hotel_rooms].number(n);
        row.guest_set = s.stations[hotel_guests].number(n);
    });
    add_wakeups(s);
}
