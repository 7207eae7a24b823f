/*
 * Makes a failing recipe smaller by playing it again and again. Tasks and troubles go one by one
 * as long as some schedule still gives a fault of the same kind; then the schedule with the fewest
 * calls is sought. Everything is changed in place in the caller's failure, whose fault must not be
 * empty, because an empty text is how play() reports success.
 */
#include "shortener.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "order.h"

namespace {

// Of the same kind is a fault with other processes, keys and rows.
std::string kind_of(const std::string &fault) {
    // Without " gives" the whole text is taken. Digits go before the cut to 24 characters, so that
    // "process 1" and "process 12" compare equal.
    std::string kind = fault.substr(0, fault.find(" gives"));
    std::erase_if(kind, [](unsigned char c) { return std::isdigit(c); });
    return kind.substr(0, 24);
}

class shortener {
  public:
    explicit shortener(failure &found) : found_(found), wanted_(kind_of(found.fault)) {}

    void leave_out_tasks() {
        // A task that was needed may become superfluous once others are gone, hence another pass
        // after each success. leaves_out() stands first in the condition, or it would be skipped
        // after the first success.
        for (bool is_shorter = true; is_shorter;) {
            is_shorter = false;
            for (auto &list : found_.tasks)
                for (task &one : list) is_shorter = leaves_out(one) || is_shorter;
        }
    }

    void find_fewest_calls() {
        constexpr int tries = 3000;
        long fewest = play(found_.origin, found_.tasks, found_.schedule).calls;
        for (std::uint64_t schedule = 0; schedule < tries; ++schedule) {
            const outcome other = play(found_.origin, found_.tasks, schedule);
            if (kind_of(other.fault) != wanted_ || other.calls >= fewest) continue;
            fewest = other.calls;
            found_.schedule = schedule;
            found_.fault = other.fault;
        }
    }

  private:
    bool leaves_out(task &one) {
        if (one.is_left_out) return false;
        one.is_left_out = true;
        if (still_fails()) return true;
        one.is_left_out = false;
        if (one.due == trouble::none) return false;
        // The task is needed, but perhaps not its trouble.
        const trouble former = std::exchange(one.due, trouble::none);
        if (still_fails()) return true;
        one.due = former;
        return false;
    }

    // By the last schedule that failed, or by another.
    bool still_fails() {
        for (int i = 0; i < tries_ && all_tries_ > 0; ++i, --all_tries_) {
            const std::uint64_t schedule = found_.schedule + i;
            const outcome other = play(found_.origin, found_.tasks, schedule);
            if (kind_of(other.fault) != wanted_) continue;
            found_.schedule = schedule;
            found_.fault = other.fault;
            // A fault found only at the 1000th try raises the limit to 6000; one found at the
            // 100th leaves it at 1500.
            tries_ = std::max(tries_, std::min(6 * i, 20000));
            return true;
        }
        return false;
    }

    failure &found_;
    // Fixed at the start, so that the kind cannot drift while found_.fault is overwritten.
    const std::string wanted_;
    int tries_ = 1500;  // more for a rare fault
    // Shared by all tasks: when it is used up, nothing more is left out and the passes end.
    int all_tries_ = 60000;
};

}  // namespace

void shorten(failure &found) {
    shortener work(found);
    work.leave_out_tasks();
    work.find_fewest_calls();
}
