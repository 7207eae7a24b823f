/*
 * Builds the wake-up lists at start-up and keeps the elements of each chain linked in the order of
 * time. initreveil makes the lists, lets read_records hand the contents of REVLIST.dat and then
 * REVEIL.dat to take_list and take_element, and passes the result through correct and
 * repair_chains, in that order. Afterwards pred, ajouter and enlever work on the chains, whose
 * links are station numbers inside the table of elements. tab_ptrev_multi is the state they share.
 */
#include "features/hotel/wakeup_lists.h"

#include <sys/stat.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <memory>

#include "base/fixed_file.h"
#include "base/incidents.h"
#include "base/records.h"
#include "check/maxima.h"
#include "check/option_names.h"
#include "check/switches.h"
#include "features/hotel/wakeup_repair.h"

namespace {

// Counts a step along a chain. False when it is one too many: the chain is then emptied.
bool may_go_on(int &steps, std::int32_t &head) {
    // A chain that holds every station, 0 to currMaxUser, has currMaxUser links. One that comes
    // back on itself exceeds any limit, which is how it is noticed.
    constexpr int longest_chain = 23175;
    if (++steps <= std::min(currMaxUser, longest_chain)) return true;
    sgnalinc(2, incident_wakeup_chain, 0, 0, 0);
    head = no_wakeup;
    return false;
}

bool is_station(int nulog) { return nulog >= 0 && nulog <= currMaxUser; }
bool is_in_use(int list) { return list >= 1 && list <= wakeup_lists_in_use(); }

void default_reveil_multi(toutreveil_multi &list) {
    std::ranges::fill(list.heads, no_wakeup);
    list.date = static_cast<std::int16_t>(wakeup_date_of_today());
}

bool create_list(int number) {
    toutreveil_multi list{};
    const bool has_elements = list.elements.allocate(0, currMaxUser);
    if (has_elements) tab_ptrev_multi[number] = newtel<toutreveil_multi>();
    // The slot has to be null on entry, as initreveil leaves it: only this shows that one of the
    // two allocations failed.
    if (tab_ptrev_multi[number] == nullptr) {
        freetel(list.elements.begin());
        sgnalinc_newtel(-1, "", "tab_ptrev_multi[i]", {{"i", number}, {"", has_elements}});
        return false;
    }
    if (trace) std::printf("initreveil : tab_ptttreveil_multi[%d]->tabwho_multi\n", number);
    default_reveil_multi(list);
    *tab_ptrev_multi[number] = list;
    return true;
}

// What incidents give in the place of an operation, and of the system's error.
constexpr int not_examined = -1, odd_size = -2;
constexpr int bad_value = -1, bad_list = -2;

enum empty_file { empty_is_opened, empty_is_passed_over };

// Hands each record of a file on. False, and reported, when the file cannot be read as such records.
bool read_records(const char *name, reported_table file, std::size_t size, empty_file empty,
                  void (*take)(const fixed_record &)) {
    const auto refuse = [&](int error, int operation) {
        sgnalinc(2, incident_file, file.number, error, operation);
        return false;
    };
    struct stat facts;
    if (stat(name, &facts) != 0) return refuse(errno, not_examined);
    // Opening a FIFO for reading would wait until somebody writes to it, so it is turned away
    // before fopen.
    if (S_ISFIFO(facts.st_mode)) return refuse(ESPIPE, static_cast<int>(file_operation::read));
    if (facts.st_size == 0 && empty == empty_is_passed_over) return true;
    // One odd byte refuses the whole file: with records of 24 bytes, 48 are read as two records
    // and 50 are rejected.
    if (facts.st_size % size != 0) return refuse(0, odd_size);
    constexpr off_t largest = 16 << 20;  // several times what all lists can hold
    if (facts.st_size > largest) return refuse(EFBIG, static_cast<int>(file_operation::read));
    const std::unique_ptr<std::FILE, int (*)(std::FILE *)> stream(std::fopen(name, "rb"), std::fclose);
    if (!stream) return refuse(errno, static_cast<int>(file_operation::open));
    fixed_record record(size);
    // The size seen above fixes the number of records, so a file that grows meanwhile is not
    // followed. One that shrinks ends the loop early and still counts as read, unless the stream
    // has an error.
    for (auto left = facts.st_size / size; left > 0 && std::fread(record.data(), size, 1, stream.get()) == 1;
         --left)
        take(record);
    return std::ferror(stream.get()) == 0 || refuse(errno, static_cast<int>(file_operation::read));
}

// A file that cannot be examined counts as written now, so that repair_chains still gets a time.
std::time_t last_change(const char *name) {
    struct stat facts;
    return stat(name, &facts) == 0 ? facts.st_mtime : std::time(nullptr);
}

void take_list(const fixed_record &record) {
    const int number = record.get<std::int32_t>(0);
    if (!is_in_use(number)) return report_file_error("REVLIST.dat", bad_value, file_operation::read);
    toutreveil_multi &list = *tab_ptrev_multi[number];
    list.date = record.get<std::int16_t>(4);
    list.flag = record.get<std::uint8_t>(6);
    // Chains count from 1, so the first head lies at 4 + 4 = 8 and the sixth at 28, the last four
    // of the 32 bytes. They are stored unchecked until correct looks at them.
    for (int chain = list.heads.lowest(); chain <= list.heads.highest(); ++chain)
        list.heads[chain] = record.get<std::int32_t>(4 + 4 * chain);
}

void take_element(const fixed_record &record) {
    const int nulog = record.get<std::int32_t>(0), list = record.get<std::int32_t>(4);
    if (!is_station(nulog) || !is_in_use(list))
        return report_file_error("REVEIL.dat", is_station(nulog) ? bad_list : bad_value,
                                 file_operation::read);
    // The links next and owner may still point outside the table here; correct has to run before a
    // chain is followed.
    tab_ptrev_multi[list]->elements[nulog] = {
        .next = record.get<std::int32_t>(8),
        .etats = record.get<std::int16_t>(12),
        .requested = record.get<std::uint16_t>(14),
        .owner = record.get<std::int32_t>(16),
        .attempts = record.get<std::uint16_t>(20),
        .WakeUpCyclical = record.get<std::uint16_t>(22),
    };
}

// True when a value had to be corrected.
bool correct(toutreveil_multi &list) {
    constexpr int last_minute = 1440, most_attempts = 4, last_cycle = 2;
    bool corrected = false;
    const auto demand = [&](bool sound, auto &field, auto replacement) {
        if (sound) return;
        field = replacement;
        corrected = true;
    };
    const auto demand_station = [&](std::int32_t &nulog) {
        demand(isvide(nulog) || is_station(nulog), nulog, no_wakeup);
    };

    std::ranges::for_each(list.heads, demand_station);
    for (wakeup_element &element : list.elements) {
        demand_station(element.next);
        demand_station(element.owner);
        // A negative word gives a negative remainder, which the second step brings back to 0 to
        // 1499: -1 becomes 1499. For 13507 the state would be 9, so only minute 7 is kept and the
        // word becomes 7 + 4 * 1500 = 6007.
        const int minute = (element.etats % minutes_of_a_state + minutes_of_a_state) % minutes_of_a_state;
        demand(element.etats >= 0 && element.etats / minutes_of_a_state <= last_wakeup_state, element.etats,
               packetat(minute, wakeup_idle));
        demand(element.requested <= last_minute || element.requested == no_requested_time, element.requested,
               no_requested_time);
        demand(element.attempts <= most_attempts, element.attempts, std::uint16_t{0});
        demand(element.WakeUpCyclical <= last_cycle, element.WakeUpCyclical, std::uint16_t{0});
    }
    return corrected;
}

}  // namespace

int toutreveil_multi::pred(int nulog, int chain) {
    int before = is_first, steps = 0;
    for (int at = heads[chain]; !isvide(at); at = next(at)) {
        if (at == untagged(nulog)) return before;
        before = at;
        // Only a link that leads on counts as a step. Past the limit the chain is already empty,
        // and the station counts as not being on it.
        if (!isvide(next(at)) && !may_go_on(steps, heads[chain])) break;
    }
    return no_wakeup;
}

// Walks along the links themselves, so that a head and a next field are changed alike. The station
// must be off its old chain, since its next is overwritten. With 420, 420 and 480 on the chain, a
// new 420 goes before 480.
void toutreveil_multi::ajouter(int nulog, int minute, int chain, int state) {
    std::int32_t *link = &heads[chain];
    // When the chain proves too long, may_go_on has emptied it; the link returns to the head,
    // which ends the loop and leaves the new element alone.
    for (int steps = 0; !isvide(*link) && heur(*link) <= minute;)
        link = may_go_on(steps, heads[chain]) ? &elements[*link].next : &heads[chain];
    wakeup_element &element = elements[untagged(nulog)];
    element.etats = packetat(minute, state);
    element.next = *link;
    *link = untagged(nulog);
}

// Changes nothing when pred does not find the station. Otherwise the link to it skips to its
// successor, while its own next, state and minute stay.
void toutreveil_multi::enlever(int nulog, int chain) {
    const int before = pred(nulog, chain);
    if (!isvide(before)) (before == is_first ? heads[chain] : elements[before].next) = next(nulog);
}

int wakeup_lists_in_use() { return std::clamp(wakeup_lists(), 0, most_wakeup_lists); }

int wakeupNumber(const toutreveil_multi *list) {
    for (int number = 1; is_in_use(number); ++number)
        if (tab_ptrev_multi[number] == list) return number;
    sgnalinc(2, incident_wakeup_chain, 0, 0, 0);
    return 0;
}

// A day stays below 32, so no two days of a year share a number: day 25 of month 3 gives 3 * 32 +
// 25 = 121. The year is lost.
int wakeup_date(std::time_t time) {
    const t_date date = local_date(time);
    return date.month * 32 + date.day;
}

void initreveil() {
    if (trace) std::printf("initrem : initreveil\n");
    tab_ptrev_multi = {};
    // All four lists are made, however many are in use. When one fails, the files are not read.
    for (int list = 1; list <= most_wakeup_lists; ++list)
        if (!create_list(list)) return;
    // The result can be ignored: without heads, repair_chains hangs the elements up again by state
    // and time.
    read_records("REVLIST.dat", "REVLIST.dat", 32, empty_is_opened, take_list);
    const bool has_elements =
        read_records("REVEIL.dat", "REVEIL.dat", 24, empty_is_passed_over, take_element);
    const std::time_t written = last_change("REVEIL.dat");
    bool corrected = false;
    for (int list = 1; is_in_use(list); ++list) {
        // The values come first because repair_chains uses the links as indices. Both calls are
        // made whatever was corrected before, as |= does not stop early.
        corrected |= correct(*tab_ptrev_multi[list]);
        corrected |= repair_chains(*tab_ptrev_multi[list], written);
    }
    // One report covers all lists. None is added when REVEIL.dat could not be read, which
    // read_records has reported already.
    if (corrected && has_elements) report_file_error("REVEIL.dat", bad_value, file_operation::read);
}
