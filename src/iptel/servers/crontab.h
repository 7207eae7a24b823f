// A user's crontab: its lines read, changed and installed. Lines that nobody changes, and those that are not
// understood here (comments, variables, "*/5", "@reboot"), are written back as they were.
#pragma once

#include <array>
#include <bitset>
#include <list>
#include <string>
#include <string_view>

inline constexpr char management_crontab[] = "/KRV3bin/kzpl/kzpl.cron";
inline constexpr char bare_copy_command[] = "/KRV3bin/oneshot/kzpl/pcscopy auto";

enum cron_result : int {
    cron_line = 1,
    cron_bare_copy_line = 2,  // its command is bare_copy_command: such a line is never taken into a list
    cron_invalid_value = -1,
    cron_misplaced_value = -2,
    cron_invalid_interval = -3,
    cron_misplaced_dash = -4,
    cron_misplaced_comma = -5,
    cron_misplaced_star = -6,
    cron_unfinished_field = -7,
    cron_missing_field = -10,
    cron_invalid_character = -20,
    cron_star_in_list = -30,
};

// One of the five fields of a line: "*", or values and intervals separated by commas.
struct cron_field {
    bool all = false;
    std::bitset<60> values;

    std::string text() const;  // in rising order, neighbours joined: "1-3,5"
};

void Strip_Leading_Separator(std::string_view &text);

// Both answer the length of the field with which the text begins, or a negative cron_result. The first looks
// only at its characters; the second reads it, with values from `first` to `last`.
int Get_Numeric_List_End(std::string_view text);
int Analyze_List(std::string_view text, int first, int last, cron_field &field);

struct Cron_Schedule {
    std::array<cron_field, 5> fields{};  // minute, hour, day of the month, month, day of the week (0 Sunday)
    std::string command{};
    bool understood = false;
    std::string line{};  // as it is written

    // Reads a line, which is then written in its normal form. After an error the schedule is empty.
    cron_result Analyze(std::string_view text);
};

class Cron_List {
  public:
    std::list<Cron_Schedule> lines;

    void Insert(const Cron_Schedule &schedule);  // at the front, but behind the line that sets PATH
    // In place of the lines with the same command, or as a new line.
    void Overwrite_Command(const Cron_Schedule &schedule);

    // Where no line sets PATH, a new first line gives it the value that this process has.
    void insertKzplPath();

    std::string text() const;
    // Replaces the file as a whole; the management's crontab always sets PATH. 0 or the system's error
    // number.
    int Copy_To_File(const std::string &path);

    // Asked by the running exchange.
    bool Getout(Cron_Schedule &schedule);  // takes the first line; false when there is none
};

// Reads the crontab of a user, by default the current one. A user without one has an empty one. False when
// the crontab program could not tell.
bool ReadUsrCron(Cron_List &list, const std::string &user = "");

// Installs a file as the user's crontab; with `notify`, on the twin CPU too. False when a program failed.
bool RestartCron(const std::string &path, const std::string &user, bool notify);
