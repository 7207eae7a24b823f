// The host's management process works on the tables that are repaired, and is off meanwhile.
#pragma once

#include <chrono>
#include <csignal>

// Turns the management process off and on through its switch. Once that has not answered, or cannot be
// started though it is there, nothing more may be repaired; the end of the object says so, and what the
// operator has to do.
class management_switch {
  public:
    explicit management_switch(std::chrono::milliseconds patience = std::chrono::minutes(1))
        : patience_(patience) {}
    ~management_switch();
    management_switch(const management_switch &) = delete;
    management_switch &operator=(const management_switch &) = delete;

    // False when the process may be working on: it has been told to go on, and no table may be touched. A
    // host without the switch has no such process. Until it is on again, interrupts wait.
    bool turn_off();
    void turn_on() { turn_on(patience_); }
    bool answers() const { return stops_ && starts_; }

  private:
    void turn_on(std::chrono::milliseconds patience);
    bool has_answered(int status);

    std::chrono::milliseconds patience_;
    bool is_there_ = false, stops_ = true, starts_ = true;
    sigset_t former_{};
};
