// Reads the five fields of a crontab's line, keeps the lines as a list, and asks the host's programs for a
// crontab or gives them one.
#include "iptel/servers/crontab.h"

#include <algorithm>
#include <charconv>
#include <cstdlib>
#include <sstream>
#include <vector>

#include "base/fixed_file.h"
#include "base/host_path.h"
#include "base/process.h"
#include "base/settings.h"

namespace {

constexpr char separators[] = " \t", digits[] = "0123456789";

// The position in this table is the position in Cron_Schedule::fields, because Analyze indexes
// both with the same number. The highest bound, 59, is also the last bit that cron_field::values
// can hold. Sunday is 0 only, so a 7 in the last field is refused.
constexpr struct { int first, last; } field_ranges[] = {{0, 59}, {0, 23}, {1, 31}, {1, 12}, {0, 6}};

std::string_view first_word(std::string_view text) { return text.substr(0, text.find_first_of(separators)); }

// What is wrong with a character that stands where it may not.
cron_result misplaced(char character) {
    switch (character) {
        case ',':
            return cron_misplaced_comma;
        case '-':
            return cron_misplaced_dash;
        case '*':
            return cron_misplaced_star;
        default:
            // A digit is a known character in the wrong place, like the 5 left over in "*5". A
            // letter or a slash belongs in no field.
            return character >= '0' && character <= '9' ? cron_misplaced_value : cron_invalid_character;
    }
}

// Takes a value from the text; a negative cron_result when it does not begin with one in the range.
int take_value(std::string_view &text, int first, int last) {
    constexpr std::size_t most_digits = 10;
    if (text.empty()) return cron_unfinished_field;
    // At the end of the text find_first_not_of gives npos, and substr then takes everything that
    // is left.
    const std::string_view number = text.substr(0, text.find_first_not_of(digits));
    if (number.empty()) return misplaced(text[0]);
    text.remove_prefix(number.size());
    int value = -1;
    std::from_chars(number.data(), number.data() + number.size(), value);
    // from_chars leaves the -1 in place on overflow, so "9999999999", with ten digits, fails the
    // range check. "00000000001" would read as 1 and is refused for its eleven digits.
    return number.size() <= most_digits && value >= first && value <= last ? value : cron_invalid_value;
}

bool take(std::string_view &text, char wanted) {
    if (!text.starts_with(wanted)) return false;
    text.remove_prefix(1);
    return true;
}

// Blanks may stand before the name and before the sign, so " PATH = /bin" counts. "PATHS=/bin"
// does not, since an S stands where the sign must follow.
bool sets_path(const Cron_Schedule &schedule) {
    constexpr std::string_view name = "PATH";
    std::string_view text = schedule.line;
    Strip_Leading_Separator(text);
    if (!text.starts_with(name)) return false;
    text.remove_prefix(name.size());
    Strip_Leading_Separator(text);
    return text.starts_with('=');
}

// Runs the program of a setting; empty arguments are left out.
int run(const setting &program, std::vector<std::string> arguments, std::string *output = nullptr,
        std::string *errors = nullptr) {
    const std::string path = program.value();
    // An empty user name disappears here, so {"-l", ""} becomes a plain "-l", which asks for the
    // current user's crontab. It must happen before the program's name is put in front.
    std::erase(arguments, "");
    // The program gets the last part of its path as its own name: "crontab" for
    // "/usr/bin/crontab". Without a slash, npos + 1 is 0 and the whole path is taken.
    arguments.insert(arguments.begin(), path.substr(path.rfind('/') + 1));
    return run_program(path, arguments,
                       {.time_limit = std::chrono::seconds(10), .output = output, .errors = errors});
}

}  // namespace

std::string cron_field::text() const {
    if (all) return "*";
    std::string text;
    // The inner loop moves `value` to the end of a run of neighbours, so the outer loop goes on
    // behind it. With 1, 2, 3 and 5 set, the first round writes "1-3" and the next ",5".
    for (std::size_t value = 0; value < values.size(); ++value) {
        if (!values[value]) continue;
        const std::size_t first = value;
        while (value + 1 < values.size() && values[value + 1]) ++value;
        if (!text.empty()) text += ',';
        text += std::to_string(first);
        if (value > first) text.append("-").append(std::to_string(value));
    }
    return text;
}

void Strip_Leading_Separator(std::string_view &text) {
    // With nothing but blanks left the search gives npos. The minimum keeps remove_prefix within
    // the text, which then becomes empty.
    text.remove_prefix(std::min(text.find_first_not_of(separators), text.size()));
}

// The text must not begin with a blank, or its first word is empty and is refused as an invalid
// character. Analyze strips blanks before each call.
int Get_Numeric_List_End(std::string_view text) {
    if (text.empty()) return cron_missing_field;
    const std::string_view field = first_word(text);
    if (field.starts_with('*')) return field.size() == 1 ? 1 : cron_star_in_list;
    if (field.find_first_of(digits) != 0 || field.find_first_not_of("0123456789,-") != field.npos)
        return cron_invalid_character;
    return static_cast<int>(field.size());
}

// Each round of the loop takes one value or interval, and a comma asks for another round. In
// "1-2-3" the first round takes "1-2", the dash is no comma, and the rest "-3" is reported as a
// misplaced dash. In "1," the second round finds no text and reports an unfinished field.
int Analyze_List(std::string_view text, int first, int last, cron_field &field) {
    std::string_view rest = first_word(text);
    const int length = static_cast<int>(rest.size());
    field = {};
    field.all = take(rest, '*');
    for (bool more = !field.all; more; more = take(rest, ',')) {
        const int from = take_value(rest, first, last);
        // A single value is treated as an interval from itself to itself. A negative `from` is
        // passed on as `to`, so one check catches the errors of both ends.
        const int to = from >= 0 && take(rest, '-') ? take_value(rest, first, last) : from;
        if (to < 0) return to;
        if (to < from) return cron_invalid_interval;
        for (int value = from; value <= to; ++value) field.values.set(value);
    }
    return rest.empty() ? length : misplaced(rest[0]);
}

// Works on a separate schedule and replaces this one only at the end, so a line refused in its
// fourth field leaves none of its first three behind.
cron_result Cron_Schedule::Analyze(std::string_view text) {
    Cron_Schedule read;
    for (std::size_t i = 0; i < fields.size(); ++i) {
        Strip_Leading_Separator(text);
        int length = Get_Numeric_List_End(text);
        if (length >= 0)
            length = Analyze_List(text, field_ranges[i].first, field_ranges[i].last, read.fields[i]);
        if (length < 0) {
            *this = {};
            return static_cast<cron_result>(length);
        }
        text.remove_prefix(length);
        // Rebuilds the line from the parsed values, with one blank behind each field: "5,1,2,3"
        // becomes "1-3,5 ". Only the fields are rewritten; blanks inside the command stay.
        read.line += read.fields[i].text() + ' ';
    }
    Strip_Leading_Separator(text);
    read.command = text;
    read.line += text;
    read.understood = true;
    *this = std::move(read);
    return command == bare_copy_command ? cron_bare_copy_line : cron_line;
}

// A variable in a crontab counts for the lines below it, so a job placed above the PATH line would
// run without that PATH. Each new line goes above those inserted before it.
void Cron_List::Insert(const Cron_Schedule &schedule) {
    const auto path = std::ranges::find_if(lines, sets_path);
    lines.insert(path == lines.end() ? lines.begin() : std::next(path), schedule);
}

void Cron_List::Overwrite_Command(const Cron_Schedule &schedule) {
    const auto same = [&](const Cron_Schedule &each) {
        // Lines that were not understood have an empty command. Without the first test, a schedule
        // whose command is empty would replace comments and variables.
        return each.understood && each.command == schedule.command;
    };
    const auto first = std::ranges::find_if(lines, same);
    if (first == lines.end()) return Insert(schedule);
    *first = schedule;
    // The first match keeps its place in the list with the new schedule, and only the later
    // duplicates go.
    lines.erase(std::remove_if(std::next(first), lines.end(), same), lines.end());
}

bool Cron_List::Getout(Cron_Schedule &schedule) {
    if (lines.empty()) return false;
    schedule = std::move(lines.front());
    lines.pop_front();
    return true;
}

void Cron_List::insertKzplPath() {
    const char *environment = std::getenv("PATH");
    if (environment == nullptr || std::ranges::any_of(lines, sets_path)) return;
    const std::string_view value = environment;
    // The value is cut at a newline, because the rest would stand in the crontab as a line of its
    // own.
    lines.push_front({.line = std::string("PATH = ").append(value.substr(0, value.find('\n')))});
}

std::string Cron_List::text() const {
    std::string text;
    // The last line gets its newline too; crontab programs commonly refuse a file that ends
    // without one.
    for (const Cron_Schedule &schedule : lines) text += schedule.line + '\n';
    return text;
}

int Cron_List::Copy_To_File(const std::string &path) {
    // This adds the line to the list itself, not just to the file, so a later text() contains it
    // too.
    if (path == management_crontab) insertKzplPath();
    return replace_file(path, text());
}

bool ReadUsrCron(Cron_List &list, const std::string &user) {
    // The exit status is the same for a user without a crontab and for one whose crontab cannot be read,
    // which must not be replaced by a new one.
    constexpr std::string_view has_none = "no crontab for ";
    // The crontab program would take a name with a leading dash for an option.
    if (user.starts_with('-')) return false;
    std::string listing, errors;
    if (run(crontab_program, {"-l", user}, &listing, &errors) != 0 && !errors.starts_with(has_none))
        return false;

    std::istringstream text(listing);
    for (std::string line; std::getline(text, line);) {
        Cron_Schedule schedule;
        // Such a line is dropped here, so it disappears from the crontab once the list is written
        // back and installed.
        if (schedule.Analyze(line) == cron_bare_copy_line) continue;
        // Analyze has stored the normal form, or nothing after an error. Putting the text back
        // keeps an untouched "1,2,3 * * * * run" from becoming "1-3 * * * * run".
        schedule.line = line;
        list.lines.push_back(std::move(schedule));
    }
    return true;
}

bool RestartCron(const std::string &path, const std::string &user, bool notify) {
    // The programs on this host need the path as host_path gives it, while the twin gets the plain
    // path. If a step for the twin fails, the result is false although the crontab here is already
    // installed.
    if (user.starts_with('-') || run(crontab_program, {user, host_path(path)}) != 0) return false;
    const std::string twin = host_of_twin_cpu.value();
    // The copy must come first, because the crontab program on the twin reads the copied file. If
    // copying fails, that program is not started.
    return !notify || (run(remote_copy_program, {host_path(path), twin + ':' + path}) == 0 &&
                       run(remote_shell_program, {twin, crontab_program.value(), path}) == 0);
}
