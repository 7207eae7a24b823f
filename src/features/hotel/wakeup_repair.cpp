#include "features/hotel/wakeup_repair.h"

#include <algorithm>
#include <bit>
#include <cstdint>
#include <functional>
#include <utility>
#include <vector>

#include "base/byte.h"
#include "base/is_one_of.h"
#include "base/records.h"
#include "features/hotel/wakeup_lists.h"

namespace {

class chain_repair {
  public:
    explicit chain_repair(toutreveil_multi &list)
        : list_(list), chain_of_(list.elements.highest() + 1, no_chain) {}

    // Finds the chain of each element that a head leads to. False when a chain cannot be followed to its end.
    bool follow_heads() {
        bool sound = true;
        for (int chain = list_.heads.lowest(); chain <= list_.heads.highest(); ++chain)
            if (!follow(chain)) sound = false;
        return sound;
    }

    // Finds a chain for each element that should be on one. False when there is none such.
    bool place_lost(std::time_t written) {
        for (int nulog = 0; nulog <= list_.elements.highest(); ++nulog)
            if (is_lost(nulog)) let_go(list_.next(nulog));
        const int first = list_.heads[programmed_today];
        const bool has_first = chain_at(first) == programmed_today;
        for (int nulog = list_.elements.highest(); nulog >= 0; --nulog) {
            if (!is_lost(nulog)) continue;
            const int state = list_.queletat(nulog), minute = list_.heur(nulog);
            const bool tomorrow = state == wakeup_programmed &&
                                  (has_first ? minute < list_.heur(first) : is_for_tomorrow(minute, written));
            chain_of_[nulog] = byte(tomorrow ? programmed_tomorrow : first_chain_of(state));
            lost_.push_back(nulog);
        }
        return !lost_.empty();
    }

    // Of the same minute those stay in front whose links lead to the others.
    void link() {
        std::vector<int> last_to_first;
        std::vector<bool> listed(chain_of_.size());
        const auto list_from = [&](int nulog) {
            const auto size = static_cast<std::ptrdiff_t>(last_to_first.size());
            for (; chain_at(nulog) != no_chain && !listed[nulog]; nulog = list_.next(nulog)) {
                last_to_first.push_back(nulog);
                listed[nulog] = true;
            }
            std::reverse(last_to_first.begin() + size, last_to_first.end());
        };
        std::ranges::for_each(lost_, list_from);
        std::ranges::for_each(list_.heads, list_from);
        std::ranges::stable_sort(last_to_first, std::greater(),
                                 [this](int nulog) { return list_.heur(nulog); });

        std::ranges::fill(list_.heads, no_wakeup);
        for (const int nulog : last_to_first)
            list_.elements[nulog].next = std::exchange(list_.heads[chain_of_[nulog]], nulog);
    }

  private:
    static constexpr std::uint8_t no_chain = 0;

    static int first_chain_of(int state) { return std::countr_zero(static_cast<unsigned>(chains_of(state))); }

    int chain_at(int nulog) const { return isvide(nulog) ? no_chain : chain_of_[nulog]; }

    // The steps of a wake-up that is under way.
    bool is_lost(int nulog) const {
        return chain_of_[nulog] == no_chain &&
               is_one_of(list_.queletat(nulog), {wakeup_programmed, wakeup_ringing, 2, 5});
    }

    bool follow(int chain) {
        int minute = 0;
        for (int at = list_.heads[chain]; !isvide(at); at = list_.next(at)) {
            if (!has_bit(chains_of(list_.queletat(at)), chain) || list_.heur(at) < minute) return false;
            if (chain_of_[at] != no_chain) {
                if (chain_of_[at] != chain) let_go(at);
                return false;
            }
            chain_of_[at] = byte(chain);
            minute = list_.heur(at);
        }
        return true;
    }

    // Where two chains meet, neither is believed.
    void let_go(int nulog) {
        const int chain = chain_at(nulog);
        for (; chain != no_chain && chain_at(nulog) == chain; nulog = list_.next(nulog))
            chain_of_[nulog] = no_chain;
    }

    // A programmed wake-up was still to come when it was written, on the day of the list or on the next one.
    // When a whole hotel is woken at once, some of the last minutes still wait for their turn.
    bool is_for_tomorrow(int minute, std::time_t written) const {
        constexpr std::time_t longest_wait = 15 * 60;
        const std::time_t rung = std::min(written, std::time(nullptr) - longest_wait);
        if (list_.date != wakeup_date(rung)) return list_.date != wakeup_date_of_today();
        const t_date time = local_date(rung);
        return minute <= time.hour * 60 + time.minute;
    }

    toutreveil_multi &list_;
    std::vector<std::uint8_t> chain_of_;  // by logical number
    std::vector<int> lost_;               // from the highest number on
};

}  // namespace

bool repair_chains(toutreveil_multi &list, std::time_t written) {
    chain_repair repair(list);
    const bool followed = repair.follow_heads(), has_lost = repair.place_lost(written);
    if (followed && !has_lost) return false;
    repair.link();
    return true;
}
