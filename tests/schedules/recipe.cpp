/*
 * Turns a seed and a mix into lists of tasks, one list for each process, and writes them as text.
 * make_recipe() draws actions and troubles by letter from the strings of the mix, and the tables
 * of kinds translate these letters and actions into enumerators and words. remainder_of() and
 * leave_out() save and restore which tasks and troubles are still wanted, by position alone. They
 * therefore need a recipe made from the same mix and seed.
 */
#include "recipe.h"

#include <algorithm>
#include <utility>

#include "tables.h"

// A letter given twice is drawn twice as often: in "iiimuue" three of seven changes are single
// inserts. Letters of actions must be values of the enum action, as make_recipe() casts them
// unchecked. A mix with a number for troubled_in needs at least one letter of trouble, since
// nothing can be drawn from an empty string.
const std::vector<mix> mixes = {
    {"writers", "iiimuue", 0},
    {"readers and writers", "iiimuue", 1},
    {"kills", "iiimmuue", 0, "k", 6},
    {"kills and readers", "iiimmuue", 1, "k", 5},
    {"checkpoints", "iimuuez", 0, "", 0, 8192},
    {"checkpoints and kills", "iimuuez", 1, "k", 8, 8192},
    {"drops and creations", "iiueDNDN", 0, "k", 10, 8192},
    {"repairs", "iiueFFSIY", 0},
    {"repairs and kills", "iiuemFFSIYDN", 0, "k", 8, 16384},
    {"long transactions", "iMMMez", 1, "k", 6, 100000},
    {"files put back", "iiiuueXXB", 1},
    {"files put back, kills", "imueeeXXB", 1, "k", 8, 8192},
    {"old files restored", "iimuueOOF", 1, "", 0, 4096},
    {"old files restored, kills", "iimueOFSDN", 0, "k", 8, 8192},
    {"files over repaired tables", "iiuXXFFSPB", 0},
    {"files over new tables, kills", "iimuXFSPPBDNIY", 0, "k", 8, 8192},
    {"failing disk", "iiimmuuez", 1, "fem", 6},
    {"failing disk, all", "iimMuueDNFI", 0, "kkkffeemm", 5, 8192},
    {"first tables", "iNNN", 0, "", 0, 0, false},
    {"first tables, kills", "iNNN", 0, "k", 8, 4096, false},
    {"faults", "iiimmuuez", 1, "tthhi", 5},
    {"faults, all", "iimMuueDNFSIY", 0, "tthhik", 5, 8192},
    {"power failures", "iiimmuue", 1, "pppk", 8},
    {"power failures, all", "iimMuuezDN", 0, "ppke", 8, 8192},
    {"first tables, power failures", "iNNN", 0, "p", 8, 4096, false},
    {"nearly full disk", "iimMuuezDNFSY", 1, "pkkkt", 8, 8192, true, false},
    {"nearly full disk, files put back", "iimMuuezDNFSYXPB", 1, "kkkt", 8, 8192, true, false},
};

namespace {

struct trouble_kind {
    trouble what;
    char letter;
    const char *words;
};
// The rows must stand in the order of the enum trouble, because text() uses the enumerator as an
// index. trouble_of() searches by letter instead.
constexpr trouble_kind trouble_kinds[] = {
    {trouble::none, ' ', ""},
    {trouble::killed, 'k', " (killed)"},
    {trouble::power_failure, 'p', " (the power fails)"},
    {trouble::disk_full, 'f', " (disk full)"},
    {trouble::error, 'e', " (input/output error)"},
    {trouble::too_many_files, 'm', " (too many open files)"},
    {trouble::interrupt, 'i', " (interrupted)"},
    {trouble::trap, 't', " (a trap)"},
    {trouble::hardware_fault, 'h', " (a hardware fault)"},
};

// The letter must be in the table; there is no answer for others.
trouble trouble_of(char letter) {
    return std::find_if(std::begin(trouble_kinds), std::end(trouble_kinds),
                        [letter](const trouble_kind &kind) { return kind.letter == letter; })
        ->what;
}

struct action_kind {
    action what;
    const char *words;
    // The order matters: text() writes a key for with_key and all that follows it.
    enum { alone, with_table, with_key, with_value } object;
};
constexpr action_kind action_kinds[] = {
    {action::insert, "insert", action_kind::with_value},
    {action::insert_some, "insert 5 rows from", action_kind::with_key},
    {action::insert_many, "insert 60 rows from", action_kind::with_key},
    {action::update, "update", action_kind::with_value},
    {action::erase, "erase", action_kind::with_key},
    {action::empty, "empty", action_kind::with_table},
    {action::commit, "COMMIT", action_kind::alone},
    {action::roll_back, "ROLLBACK", action_kind::alone},
    {action::read, "read", action_kind::with_table},
    {action::disconnect, "disconnect", action_kind::alone},
    {action::restart, "another process", action_kind::alone},
    {action::drop, "drop", action_kind::with_table},
    {action::create, "create", action_kind::with_table},
    {action::recover, "force_recover", action_kind::with_table},
    {action::salvage, "force_recover, salvaging,", action_kind::with_table},
    {action::make_index, "recover", action_kind::with_table},
    {action::renew_dictionary, "force_recover_dico", action_kind::alone},
    {action::damage_file, "somebody damages the file of", action_kind::with_table},
    {action::put_file_back, "somebody puts back the file of", action_kind::with_table},
    {action::restore_file, "somebody restores an old file of", action_kind::with_table},
    {action::put_other_file, "somebody puts another file there for", action_kind::with_table},
};

}  // namespace

// An insert of key 3 with value 200 becomes "insert 3=200" and the table's name, a commit just
// "COMMIT". Trouble that is due is added at the end.
std::string text(const task &one) {
    const auto &kind = *std::find_if(std::begin(action_kinds), std::end(action_kinds),
                                     [&](const action_kind &kind) { return kind.what == one.what; });
    std::string text = kind.words;
    if (kind.object >= action_kind::with_key) text += " " + std::to_string(one.key);
    if (kind.object == action_kind::with_value) text += "=" + std::to_string(one.value);
    if (kind.object != action_kind::alone) text += std::string(" ") + table_names[one.table];
    return text + trouble_kinds[static_cast<int>(one.due)].words;
}

// These numbers also stand in the words of action_kinds and have to change together. Everything
// else counts as one row.
int inserted_rows(action what) {
    return what == action::insert_many ? 60 : what == action::insert_some ? 5 : 1;
}

recipe make_recipe(const mix &mix, std::uint64_t seed) {
    random_source random{seed};
    const auto any_of = [&random](std::string_view letters) {
        return letters[random.below(static_cast<int>(letters.size()))];
    };
    // Each task gets a value of its own, 100, 200, 300 and so on across all processes, so that a
    // value found later tells which task it came from.
    int next_value = 100;
    const auto make = [&](action what) {
        task one{what};
        // With a database only tables 1 and 2 are dropped or created, so table 0 is there
        // throughout; without one, table 0 may be chosen too. Of twelve other tasks about nine go
        // to table 0, two to table 1 and one to table 2, which makes the processes meet often.
        if (what == action::drop || what == action::create)
            one.table = 1 + random.one_in(2) - (!mix.has_database && random.one_in(3));
        else if (random.one_in(4))
            one.table = 1 + random.one_in(3);
        if (what == action::restore_file) one.table = 0;  // one that differs is enough
        // Single rows share six keys, so that processes collide. The large inserts begin at 1000,
        // 1100 and so on up to 1400, away from these.
        one.key = what == action::insert_many   ? 1000 + 100 * random.below(5)
                  : what == action::insert_some ? 1 + random.below(30)
                                                : 1 + random.below(6);
        one.value = next_value;
        next_value += 100;
        // Any task may be hit, also a reading or a commit. With troubled_in at 6 it is one in six.
        if (mix.troubled_in > 0 && random.one_in(mix.troubled_in)) one.due = trouble_of(any_of(mix.troubles));
        return one;
    };

    // Three processes in three cases of four, otherwise two.
    recipe result(random.one_in(4) ? 2 : 3);
    for (std::size_t i = 0; i < result.size(); ++i) {
        const bool is_reader = static_cast<int>(i) < mix.readers;
        const auto add = [&](action what) { result[i].push_back(make(what)); };
        if (random.one_in(2)) add(action::read);
        for (int transactions = 1 + random.below(4); transactions > 0; --transactions) {
            if (is_reader) {
                add(action::read);
                if (random.one_in(3)) add(action::read);
            }
            // A reader changes something only in its last round, while the others do so in each.
            if (!is_reader || transactions == 1) {
                for (int changes = 1 + random.below(3); changes > 0; --changes)
                    add(static_cast<action>(any_of(mix.actions)));
                if (random.one_in(8)) add(action::read);
                // One transaction in eight is rolled back, so that the model also sees changes
                // that must leave no trace.
                add(random.one_in(8) ? action::roll_back : action::commit);
            }
            if (random.one_in(4)) add(action::read);
            if (random.one_in(5)) add(action::disconnect);
            if (random.one_in(12)) add(action::restart);
        }
    }
    return result;
}

void tell(const recipe &recipe, std::FILE *to) {
    for (std::size_t i = 0; i < recipe.size(); ++i) {
        std::fprintf(to, "  process %zu:", i + 1);
        // The exchange gives a space before the first task that is told and "; " before each later
        // one, whether or not tasks before it were left out.
        const char *separator = " ";
        for (const task &one : recipe[i])
            if (!one.is_left_out) std::fprintf(to, "%s%s", std::exchange(separator, "; "), text(one).c_str());
        std::fprintf(to, "\n");
    }
}

// A '+' is a task that stays and has no trouble. The letters of all processes follow each other
// without a separator.
std::string remainder_of(const recipe &recipe) {
    std::string letters;
    for (const auto &tasks : recipe)
        for (const task &one : tasks) letters += one.is_left_out ? '-' : one.due == trouble::none ? '+' : '!';
    return letters;
}

// Applied to lists of two tasks and one, "+-!" keeps the first without its trouble, leaves out the
// second, and keeps the third as it was made.
void leave_out(recipe &recipe, std::string_view remainder) {
    std::size_t place = 0;
    for (auto &tasks : recipe)
        for (task &one : tasks) {
            // Tasks beyond the end of the word stay as they are, so an empty word leaves out
            // nothing. A '!' does not bring trouble, it only keeps what the seed gave.
            const char letter = place < remainder.size() ? remainder[place++] : '!';
            one.is_left_out = letter == '-';
            if (letter == '+') one.due = trouble::none;
        }
}
