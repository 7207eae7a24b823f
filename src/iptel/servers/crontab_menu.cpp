/*
 * Lets an operator edit a Cron_List by typed letters and lines. Manage_Schedule repeats the main
 * menu and passes the list to Get_Schedule for new lines or to view, which walks through the
 * existing ones and calls modify. What is typed as a schedule goes through Get_String and must be
 * accepted by Cron_Schedule::Analyze, whose negative results Schedule_Error turns into text. At
 * the end of the input `choice` answers 'E' and Get_String an empty text, which closes every loop.
 * Only the list in memory changes; writing and installing it is left to the caller.
 */
#include "iptel/servers/crontab_menu.h"

#include <termios.h>
#include <unistd.h>

#include <cstring>

namespace {

constexpr struct {
    cron_result code;
    const char *text;
} error_texts[] = {
    {cron_invalid_value, "Invalid value"},
    {cron_misplaced_value, "Misplaced value"},
    {cron_invalid_interval, "Invalid interval"},
    {cron_misplaced_dash, "Interval mal declare"},
    {cron_misplaced_comma, "Misplaced list separator "},
    {cron_misplaced_star, "Misplaced * "},
    {cron_unfinished_field, "Invalid command"},
    {cron_missing_field, "Prematur end of list"},
    {cron_invalid_character, "Invaluid character"},
    {cron_star_in_list, "* character forbidden in list"},
};

constexpr char help[] =
    "<Filtre horaire> <Commande> \n\n"
    "\t<Filtre horaire>     : <Minutes> <Heures> <Jours> <Mois> <J de semaine>\n"
    "\t<Commande >          : commandes shell avec chemin explicite /KRV3xxx/...\n"
    "\t<Minutes|Heures|...> : <element1,element2,...,element3|*>\n"
    "\t *                   : toutes valeurs autorisees\n"
    "\t<Element>            : valeur | <interval>\n"
    "\t<Interval>           : valeur-valeur\n\n"
    "\tvaleur\t\t\t\t: jour de semaine 0 ( DIM ) a 6 ( VEN )\n"
    "\tExemple              : 0 10 * * * 0 cd /; Commande_du_dimanche_10h00\n\n";

// The first five follow the order of Cron_Schedule::fields and the sixth is the command. The loops
// in `show` and `modify` run over this table and part_of relies on its order.
constexpr const char *labels[] = {"Minutes", "Hours", "Day/Month", "Month", "Day/Week", "Command"};

// The text of a field, or behind them the command.
std::string part_of(const Cron_Schedule &schedule, std::size_t part) {
    return part < schedule.fields.size() ? schedule.fields[part].text() : schedule.command;
}

void show(std::FILE *output, const Cron_Schedule &schedule) {
    for (std::size_t part = 0; part < std::size(labels); ++part)
        std::fprintf(output, "\t%-10s: %s \n", labels[part], part_of(schedule, part).c_str());
}

void skip_line(std::FILE *input) {
    // At least one character is read, so this must not be called when the newline has already been
    // taken, or the next line is lost.
    for (int character = 0; character != '\n' && character != EOF;) character = std::getc(input);
}

}  // namespace

void cron_dialogue::Schedule_Error(int code) const {
    // Stays when the table has no entry for the code, as with a positive result.
    const char *text = "Unindentified error";
    for (const auto &each : error_texts)
        if (each.code == code) text = each.text;
    if (errors != nullptr) std::fprintf(errors, "%s\n", text);
}

std::string cron_dialogue::Get_String() const {
    constexpr std::size_t longest = 1000;
    // The prompts end without a newline, so they might otherwise stay in the buffer while the read
    // waits.
    std::fflush(output);
    std::string text;
    for (int character; (character = std::getc(input)) != '\n' && character != EOF;) {
        // Only a '#' in front of all other text starts a comment; the one in "echo #1" is kept.
        // After a comment the loop goes on with the following line. Characters beyond the limit
        // are still read, so that the next call starts on a new line.
        if (text.empty() && character == '#')
            skip_line(input);
        else if (text.size() < longest && !(text.empty() && (character == ' ' || character == '\t')))
            text += static_cast<char>(character);
    }
    return text;
}

void cron_dialogue::Get_Schedule(Cron_List &list, bool overwrite) const {
    std::fprintf(output, "Definition d'une nouvelle commande <RC pour terminer>\n%s\n", help);
    for (;;) {
        std::fputs("Command :", output);
        const std::string line = Get_String();
        if (line.empty()) return;
        if (line.find("PATH") != line.npos) continue;
        Cron_Schedule schedule;
        const cron_result result = schedule.Analyze(line);
        if (result < 0) Schedule_Error(result);
        // A bare copy line gives cron_bare_copy_line, which is neither an error nor cron_line, so
        // it is passed over without a message. Insert puts each line above the one typed before
        // it, so the list ends up in reverse order of typing.
        if (result == cron_line) overwrite ? list.Overwrite_Command(schedule) : list.Insert(schedule);
    }
}

// Discards the rest of the line, and what has been typed ahead at a terminal.
void cron_dialogue::fflush_stdin() const {
    skip_line(input);
    // Only a terminal is flushed. Input from a file or pipe keeps its following lines, which are
    // the next answers.
    if (isatty(fileno(input))) tcflush(fileno(input), TCIFLUSH);
}

// Asks until one of the choices comes; 'E' at the end of the input.
int cron_dialogue::choice(const char *choices, const char *prompt) const {
    std::fputc('\n', output);
    for (;;) {
        std::fprintf(output, "\t\t%s ", prompt);
        std::fflush(output);
        const int character = std::getc(input);
        if (character == EOF) return 'E';
        // strchr also finds the null character that ends `choices`, so that one has to be excluded
        // first. A character that is no choice, a newline or a small letter for instance, brings
        // the prompt again.
        if (character == '\0' || std::strchr(choices, character) == nullptr) continue;
        fflush_stdin();
        return character;
    }
}

// Joins the six answers into one line and has it analysed as a whole. An empty answer keeps the
// shown value. The result goes into `changed` first, so after an error the schedule still has its
// old values and all six parts are asked again.
void cron_dialogue::modify(Cron_Schedule &schedule) const {
    for (Cron_Schedule changed;;) {
        std::string line;
        for (std::size_t part = 0; part < std::size(labels); ++part) {
            const std::string shown = part_of(schedule, part);
            std::fprintf(output, "\t%-10s: (%s) : ", labels[part], shown.c_str());
            const std::string answer = Get_String();
            line.append(" ").append(answer.empty() ? shown : answer);
        }
        if (const cron_result result = changed.Analyze(line); result < 0) {
            Schedule_Error(result);
            continue;
        }
        schedule = changed;
        std::fputs("\n\n", output);
        show(output, schedule);
        std::fputs("\n\n", output);
        return;
    }
}

void cron_dialogue::view(Cron_List &list) const {
    for (auto line = list.lines.begin(); line != list.lines.end();) {
        // Lines that were not understood keep this 'N' and are passed over unseen, so comments and
        // variables can be neither changed nor deleted here.
        int wish = 'N';
        if (line->understood) {
            show(output, *line);
            wish = choice("NDME", "N(ext) D(elete) M(odify) E(nd)");
        }
        if (wish == 'E') return;
        if (wish == 'M') modify(*line);
        // Erasing gives the iterator of the following line, and the old one must not be used
        // again. After a change the walk goes on to the next line as well.
        line = wish == 'D' ? list.lines.erase(line) : std::next(line);
    }
}

void cron_dialogue::Manage_Schedule(Cron_List &list) const {
    for (int wish; (wish = choice("CVE", "C(reate) V(iew) E(nd)")) != 'E';)
        wish == 'C' ? Get_Schedule(list, false) : view(list);
}
