#include "iptel/servers/passive_servers.h"

#include <algorithm>
#include <charconv>

#include "base/is_one_of.h"

namespace {

constexpr int minute = 60, hour = 60 * minute, day = 24 * hour, days_a_week = 7;

// The index of the first entry that matches, or `otherwise`.
template <class Entry, class Matches>
int index_where(const remanent_table<Entry> &table, Matches matches, int otherwise) {
    const Entry *found = std::find_if(table.begin(), table.end(), matches);
    return found == table.end() ? otherwise : static_cast<int>(found - table.begin());
}

bool has_state(int index, scs_state state) {
    const t_ScsAddress *server = record_at(tab_ScsAddress, index);
    return server != nullptr && server->state == state;
}

bool read_up_to(unsigned highest, std::string_view digits, unsigned &number) {
    const char *end = digits.data() + digits.size();
    const auto read = std::from_chars(digits.data(), end, number);
    return read.ec == std::errc() && read.ptr == end && number <= highest;
}

}  // namespace

bool t_ScsAddress::add_ipdomain(int domain) {
    if (!dom_ip_tab.contains(domain) || domains[domain]) return false;
    domains.set(domain);
    return true;
}

bool t_ScsAddress::remove_ipdomain(int domain) {
    if (!dom_ip_tab.contains(domain) || !domains[domain]) return false;
    domains.reset(domain);
    return true;
}

bool t_ScsAddress::setUpdateRemainingTime(const std::tm &now, std::int32_t *seconds) const {
    constexpr int just_passed = 10;
    if (!is_one_of(update_type, {update_weekly, update_daily}) || update_hour == -1 || update_minute == -1)
        return false;
    const int period = update_type == update_weekly ? days_a_week * day : day;
    const int due = update_day * day + update_hour * hour + update_minute * minute;
    const int present = now.tm_wday * day + now.tm_hour * hour + now.tm_min * minute + now.tm_sec;
    const int since = ((present - due) % period + period) % period;
    *seconds = since <= just_passed ? -since : period - since;
    return true;
}

int get_firstFreeIndexScs() {
    return index_where(
        tab_ScsAddress, [](const t_ScsAddress *server) { return server == nullptr; }, -1);
}

int get_numberOfScs() {
    return static_cast<int>(
        std::ranges::count_if(tab_ScsAddress, [](const t_ScsAddress *server) { return server != nullptr; }));
}

bool isScsAddressRecorded(const t_IP_Address &address, int *index) {
    const int found = index_where(
        tab_ScsAddress,
        [&](const t_ScsAddress *server) { return server != nullptr && server->address == address; }, -1);
    if (found < 0 || !address.is_set()) return false;
    if (index != nullptr) *index = found;
    return true;
}

bool addNewScsAddress(const t_ScsAddress &server, int *index) {
    *index = -1;
    const int slot = get_firstFreeIndexScs();
    if (slot < 0 || isScsAddressRecorded(server.address)) return false;
    t_ScsAddress *copy = newtel<t_ScsAddress>();
    if (copy == nullptr) return false;
    *copy = server;
    copy->domains.reset();
    tab_ScsAddress[slot] = copy;
    *index = slot;
    return true;
}

bool deleteScsAddress(const t_IP_Address &address) {
    int index;
    if (!isScsAddressRecorded(address, &index)) return false;
    freetel(tab_ScsAddress[index]);
    tab_ScsAddress[index] = nullptr;
    return true;
}

bool isScsActive(int index) { return has_state(index, scs_active); }
bool isCSanActiveSCS() { return isScsActive(scs_MyIndex); }
bool isScsInActive_Star(int index) { return has_state(index, scs_inactive) && scs_secure_dom(index); }

bool scs_secure_dom(int index) {
    const t_ScsAddress *server = record_at(tab_ScsAddress, index);
    if (server == nullptr || !server->address.is_set()) return false;
    for (int domain = 0; domain <= last_ip_domain; ++domain)
        if (dom_ip_tab[domain].secured && dom_ip_tab[domain].backup_ip_addr == server->address) return true;
    return false;
}

bool isAShortTime(std::string_view text, std::int16_t *hours, std::int16_t *minutes) {
    *hours = *minutes = -1;
    if (text.empty()) return true;
    const std::size_t colon = text.find(':');
    unsigned before = 0, after = 0;
    if (colon > 2 || !read_up_to(23, text.substr(0, colon), before) ||
        !read_up_to(59, text.substr(colon + 1), after))
        return false;
    *hours = static_cast<std::int16_t>(before);
    *minutes = static_cast<std::int16_t>(after);
    return true;
}

int checkUpdateDay(int type, int weekday) {
    const bool valid = type == update_weekly ? weekday >= 1 && weekday <= days_a_week
                                             : is_one_of(type, {update_never, update_daily}) && weekday == 0;
    return valid ? 0 : bad_update_parameters;
}

int checkUpdateTime(int type, std::string_view time) {
    constexpr std::size_t longest = 5;
    std::int16_t hours, minutes;
    const bool valid = is_one_of(type, {update_weekly, update_daily})
                           ? !time.empty() && time.size() <= longest && isAShortTime(time, &hours, &minutes)
                           : type == update_never && time.empty();
    return valid ? 0 : bad_update_parameters;
}

int checkUpdateParameters(int type, int weekday, std::string_view time) {
    const int refusal = checkUpdateDay(type, weekday);
    return refusal != 0 ? refusal : checkUpdateTime(type, time);
}

int checkResetTime(int type, std::string_view time) {
    return (type == reset_at_fixed_time) != time.empty() ? 0 : bad_reset_parameters;
}

std::tm local_time_in(int offset) {
    const std::time_t moment = std::time(nullptr) + offset;
    std::tm local{};
    localtime_r(&moment, &local);
    return local;
}

bool t_ScsRec::isTimeToUpdate() const {
    constexpr int soon = 5 * minute;
    int index;
    std::int32_t left;
    return isScsAddressRecorded(address, &index) &&
           tab_ScsAddress[index]->setUpdateRemainingTime(local_time_in(0), &left) &&
           (seconds <= soon || left <= soon || left > seconds);
}

void t_tab_ScsRec::buildTabScsRec(int offset) {
    erase();
    const std::tm moment = local_time_in(offset);
    for (const t_ScsAddress *server : tab_ScsAddress)
        if (std::int32_t left;
            server != nullptr && server->address.is_set() && server->setUpdateRemainingTime(moment, &left))
            add(server->address, left);
}

int t_tab_ScsRec::getIndexForInsert(std::int32_t seconds) const {
    if (records_.size() > max_passive_servers) return -1;
    return static_cast<int>(std::ranges::upper_bound(records_, seconds, {}, &t_ScsRec::seconds) -
                            records_.begin());
}

bool t_tab_ScsRec::add(const t_IP_Address &address, std::int32_t seconds) {
    const int place = getIndexForInsert(seconds);
    if (place >= 0) records_.insert(records_.begin() + place, {address, seconds});
    return place >= 0;
}

const t_ScsRec *t_tab_ScsRec::get_ScsRec(int place) const {
    return place >= 0 && place < std::ssize(records_) ? &records_[place] : nullptr;
}
