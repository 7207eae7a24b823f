// Times for those who asked for them with -time, and for the long jobs.
#pragma once

extern bool timing_wanted;

class t_timer {
  public:
    void timer_start();
    void timer_stop();
    int milliseconds() const { return static_cast<int>(stop_ - start_); }
    void print_elapsed() const;  // "time=MINUTES'SECONDS.MILLISECONDS"

  private:
    long long start_ = 0, stop_ = 0;
};
