// The dialogue in which an operator creates, views, changes and deletes the lines of a crontab.
#pragma once

#include <cstdio>
#include <string>

#include "iptel/servers/crontab.h"

// Asked by the running exchange.
// Each dialogue ends with its input too.
struct cron_dialogue {
    std::FILE *input = stdin, *output = stdout;
    std::FILE *errors = nullptr;  // null: refused lines are not explained

    void Manage_Schedule(Cron_List &list) const;

    // Reads lines up to an empty one. Those that mention PATH are skipped. With `overwrite` a line replaces
    // the one with the same command.
    void Get_Schedule(Cron_List &list, bool overwrite) const;

    // The next line that is no comment, without the blanks in front; at most 1000 characters of it.
    std::string Get_String() const;

    void Schedule_Error(int code) const;

  private:
    void fflush_stdin() const;
    int choice(const char *choices, const char *prompt) const;
    void view(Cron_List &list) const;
    void modify(Cron_Schedule &schedule) const;
};
