/*
 * Plays one process of a simulated host: it carries out tasks in the engine and in the model
 * `truth` together, and stops the host when the two disagree without a cause. Several states can
 * be possible at once, so an open transaction keeps `worlds_`, pairs of the state it began from
 * and the state it has made. Changes and readings strike out the worlds that do not fit the
 * engine's answers, and a commit hands the rest to the model. Errors pass only when something such
 * as tampering, a busy lock or doubtful memory explains them.
 */
#include "client.h"

#include <fcntl.h>

#include <algorithm>
#include <utility>

#include "base/crash_guard.h"
#include "sql/sql.h"
#include "sql/store.h"
#include "tables.h"

tampering somebody;

namespace {

client &me() { return *static_cast<client *>(host.running); }

// Where the last transaction that has changed a table ends in the journal; 0 when its file has all.
std::uint64_t end_in_journal(std::string_view table) {
    journal present;
    present.open(AT_FDCWD);
    std::uint64_t end = 0;
    for (std::string transaction; present.read(transaction);) {
        const auto changes = read_changes(transaction);
        for (const journal_change &change : *changes) {
            // A table that is abandoned or based on its file needs nothing that stands before, so
            // the end falls back to 0 until a later change raises it again. With changes ending at
            // 100 and 250 the result is 250; with an abandonment after them it is 0.
            const bool leaves_file =
                change.action == change_action::abandoned || change.action == change_action::based_on_file;
            if (change.table_name == table) end = leaves_file ? 0 : present.position();
        }
    }
    return end;
}

// Whether a kept journal has all that this one says of a table.
bool is_kept(std::string_view table) {
    const std::uint64_t end = end_in_journal(table);
    const std::string &bytes = host.disk.find(journal_name)->bytes;
    // Only the first `end` bytes have to agree. A kept journal that is shorter does not match, and
    // with an end of 0 each kept one does, though there has to be one.
    return std::any_of(host.disk.files().begin(), host.disk.files().end(), [&](const auto &file) {
        return file.first.starts_with(std::string(journal_name) + ".") &&
               file.second->bytes.compare(0, end, bytes, 0, end) == 0;
    });
}

std::size_t journal_length() {
    const auto journal = host.disk.find(journal_name);
    return journal ? journal->bytes.size() : 0;
}

// States share their tables by pointer, so a table is copied before it is changed; without that a
// change to `work` would show in `base` and in other worlds too. The table must exist.
table_rows_by_key &changeable(database_state &state, int table) {
    const auto copy = std::make_shared<table_rows_by_key>(*state[table]);
    state[table] = copy;
    return *copy;
}

}  // namespace

// What the engine asks of its process. The linker puts these in the place of the engine's own functions.
extern "C" {
// The mangled names carry the parameter types. When one of these functions is renamed or takes
// another parameter, its name here must follow, or the replacement no longer takes effect. The
// answers depend on which client is running, as each has its own database.
database *__wrap__ZN8database7currentEv() {  // a reference, which C does not know
    me().here->enter_directory();
    return me().here.get();
}
bool __wrap__Z18memory_is_doubtfulv() { return me().has_doubtful_memory; }
int __wrap__Z15interrupt_notedv() { return me().is_interrupted; }
}

client::client(int number, std::vector<task> tasks, int checkpoint_at)
    : tasks_(std::move(tasks)), checkpoint_at_(checkpoint_at) {
    this->number = number;
}

void client::fail(const std::string &what) const { host.stop(std::to_string(number) + ": " + what); }

// Once true, it stays so until perform or read_all begins afresh, because the damage may be gone
// by the time an error shows. Touches are compared with the count noted at that beginning.
bool client::is_troubled() {
    was_troubled = was_troubled || touches_before_ != somebody.touches() || somebody.is_any_damaged() ||
                   !truth.restored().empty();
    return was_troubled;
}

bool client::may_lack_rows() {
    may_lack_rows_ = may_lack_rows_ || deeds_before_ != somebody.deeds() || somebody.is_any_damaged();
    return may_lack_rows_;
}

bool client::has_cause(int code) {
    return is_troubled() || (code == sql_locked && (found_lock_busy || is_interrupted)) ||
           (code == sql_not_written && (has_doubtful_memory || !may_write));
}

std::vector<client::world> client::worlds_since(std::size_t moment) {
    std::vector<world> found;
    for (const database_state &one : truth.since(moment)) found.push_back({one, one});
    return found;
}

// A table may be another when somebody has restored a file since the transaction began.
void client::add_restored_worlds() {
    if (touches_before_ == somebody.touches()) return;
    // Noting the moment keeps the same restorations from being multiplied in again on each call.
    // Each former world is paired with each restored content of a table: 2 worlds and 3 contents
    // give up to 6 more. The next table starts from the enlarged list, which covers combinations
    // of restored files. `base` and `work` both take the content, so earlier changes to that table
    // do not count there.
    if (worlds_.empty() || std::exchange(known_moment_, truth.moment()) == truth.moment()) return;
    for (const auto &[table, contents] : truth.restored()) {
        const std::vector<world> former = worlds_;
        for (const table_state &content : contents)
            for (world one : former) {
                one.base[table] = one.work[table] = content;
                const bool is_known = std::any_of(worlds_.begin(), worlds_.end(), [&](const world &known) {
                    return same(known.base, one.base) && same(known.work, one.work);
                });
                if (!is_known) worlds_.push_back(std::move(one));
            }
    }
}

bool client::keeps_worlds(int table, const table_state &seen) {
    add_restored_worlds();
    std::erase_if(worlds_, [&](const world &one) { return !same(one.work[table], seen); });
    return !worlds_.empty();
}

// ---- Changes

// Does one change in the engine and in the model. `predict` changes a state and answers the engine's code.
template <class Engine, class Prediction>
bool client::change(const std::string &what, Engine act, Prediction predict) {
    // The moment is taken before the engine acts, because other clients may commit while it does.
    // If the engine does not stay in a transaction, each state since then may explain its answer.
    const std::size_t before = truth.moment();
    const int code = act();
    // After a refusal that ends the whole transaction, the engine has to repeat the same code
    // until the transaction is over; the model is left alone meanwhile.
    if (given_up_ != 0) {
        if (code != given_up_)
            fail(what + " answers " + std::to_string(code) + " after " + std::to_string(given_up_));
        return false;
    }
    if (code == sql_locked || code == sql_not_written || code == sql_not_opened || code == sql_rows_lost) {
        if (!has_cause(code)) fail(what + " answers " + std::to_string(code));
        given_up_ = code;
        is_open_ = false;
        return false;
    }
    const bool stays_open = here->in_transaction_;
    if (!is_open_) worlds_ = worlds_since(stays_open ? truth.moment() : before);
    add_restored_worlds();
    std::string expected;
    std::vector<world> left;
    // Two worlds may differ in whether a key exists. When an insert then answers sql_done, the one
    // that predicts sql_duplicate_key drops out and the other goes on with the row added.
    for (const world &one : worlds_) {
        world changed = one;
        const int predicted = predict(changed.work);
        if (predicted == code)
            left.push_back(std::move(changed));
        else
            expected += " " + std::to_string(predicted);
    }
    // If no world fits, sql_done is a failure even in trouble. Another code may be excused by
    // trouble, and then the worlds stay as they were before the change.
    if (!left.empty())
        worlds_ = std::move(left);
    else if (code == sql_done || !is_troubled())  // otherwise it was refused
        fail(what + " answers " + std::to_string(code) + ", expected" + expected);
    is_open_ = stays_open;
    return code == sql_done;
}

void client::insert(int table, int key, int value) {
    change(
        "insert", [&] { return store_insert(table_names[table], bytes(make_row(table, key, value))); },
        [&](database_state &state) -> int {
            if (!state[table]) return sql_no_such_table;
            if (state[table]->contains(key)) return sql_duplicate_key;
            changeable(state, table)[key] = value;
            return sql_done;
        });
}

// Updates or erases the row of a key.
void client::change_row(const task &one) {
    const char *name = table_names[one.table];
    const bool erases = one.what == action::erase;
    change(
        text(one),
        [&]() -> int {
            // The transaction is opened before the reading, so that the place found there is still
            // the row's when it is changed. If the reading ends with an error and without the row,
            // its own code is passed on instead of sql_no_row, as the row may be among those it
            // lacks.
            if (const int code = store_begin()) return code;
            int code;
            const auto found = store_read(name, code);
            int place = 0;
            while (found && place < found->end() &&
                   (!found->row(place) || key_of(one.table, found->row(place)) != one.key))
                ++place;
            if (!found || place == found->end())
                return store_end_change(found && code == sql_done ? static_cast<int>(sql_no_row) : code);
            return erases ? store_erase(name, place)
                          : store_update(name, place, bytes(make_row(one.table, one.key, one.value)));
        },
        [&](database_state &state) -> int {
            if (!state[one.table]) return sql_no_such_table;
            if (!state[one.table]->contains(one.key)) return sql_no_row;
            table_rows_by_key &rows = changeable(state, one.table);
            if (erases)
                rows.erase(one.key);
            else
                rows[one.key] = one.value;
            return sql_done;
        });
}

void client::empty_table(const task &one) {
    const char *name = table_names[one.table];
    change(
        text(one),
        [&]() -> int {
            if (const int code = store_begin()) return code;
            int code;
            const auto found = store_read(name, code);
            for (int i = 0; found && i < found->end() && code == sql_done; ++i)
                if (found->row(i)) code = store_erase(name, i);
            return store_end_change(code);
        },
        [&](database_state &state) -> int {
            if (!state[one.table]) return sql_no_such_table;
            state[one.table] = std::make_shared<table_rows_by_key>();
            return sql_done;
        });
}

// ---- Readings

void client::read_table(int table, const std::string &when) {
    const std::size_t before = truth.moment();
    const std::string what = std::string("reading ") + table_names[table] + when;
    int code;
    const auto found = store_read(table_names[table], code);
    if (code != sql_done && code != sql_no_such_table) {
        if (!is_troubled()) fail(what + " answers " + std::to_string(code));
        if (!found || may_lack_rows()) return;  // an old file has all its rows
    }
    std::string fault;
    const table_state seen = found ? contents(table, *found, fault) : nullptr;
    if (!fault.empty()) fail(fault);
    if (is_open_) {
        // Written down first, because keeps_worlds empties the list when nothing fits. Inside its
        // transaction a client must see its own changes; outside, any state that was possible
        // since `before` will do.
        const std::string expected = worlds_.empty() ? "" : text(worlds_.front().work[table]);
        if (!keeps_worlds(table, seen))
            fail(what + " gives " + text(seen) + ", not " + expected + " (in its transaction)");
    } else if (!truth.accepts(table, seen, before)) {
        std::string expected;
        for (const database_state &one : truth.now()) expected += " " + text(one[table]);
        fail(what + " gives " + text(seen) + ", not" + expected);
    }
}

void client::read_put_files(const std::map<int, table_state> &put) {
    for (const auto &[table, rows] : put) {
        int code;
        const auto found = store_read(table_names[table], code);
        std::string fault;
        const table_state seen = found ? contents(table, *found, fault) : nullptr;
        const bool may_be_dropped = code == sql_no_such_table && truth.may_have(table, nullptr);
        if (!same(seen, rows) && !may_be_dropped)
            fail("a new process gives " + text(seen) + " of " + table_names[table] + ", not the " +
                 text(rows) + " of the file that somebody has put there");
        // An error is passed on to `somebody` as a claim about the file. If the answer is sql_done
        // although the journal still holds commits for the table, these would vanish without a
        // word, which is the failure caught here.
        if (code != sql_done)
            somebody.claim(table, rows);
        else if (end_in_journal(table_names[table]) > 0)
            fail(std::string("nobody is told that the commits of ") + table_names[table] + " are lost");
    }
}

void client::read_all(const char *when) {
    was_troubled = may_lack_rows_ = false;
    deeds_before_ = somebody.deeds();
    touches_before_ = somebody.touches();
    for (int table = 0; table < tables; ++table) read_table(table, when);
    int code;
    const auto dictionary = store_read("SBDICTOP", code);
    const bool may_be_absent =
        !dictionary && std::any_of(truth.now().begin(), truth.now().end(),
                                   [](const database_state &one) { return same(one, database_state()); });
    if ((!dictionary || code != sql_done) && !may_be_absent)
        fail("the dictionary answers " + std::to_string(code));
}

// ---- Transactions

void client::forget_transaction() {
    is_open_ = false;
    given_up_ = 0;
    known_moment_ = 0;
    worlds_.clear();
    renewed_tables_.clear();
}

void client::note_renewals(tampering::renewal most) {
    // `most` caps what is noted. commit calls this first with perhaps_renewed, as the files may be
    // new before the engine has answered, and end_commit calls it again with the full grade after
    // a success.
    for (const auto &[table, how] : renewed_tables_)
        somebody.renew(table, std::min(how, most), deeds_before_);
}

// What a transaction has changed is as it has left it, unless somebody was at the files meanwhile.
void client::settle_changed_tables() {
    if (touches_before_ != somebody.touches()) return;
    // A table is settled only if each world has changed it; where one has not, it is open whether
    // the commit touched it. The list must not be empty here, or each table would pass.
    for (int table = 0; table < tables; ++table)
        if (std::all_of(worlds_.begin(), worlds_.end(),
                        [table](const world &one) { return !same(one.base[table], one.work[table]); }))
            truth.settle(table);
}

void client::end_commit(int code) {
    // False when no transaction was open, as the model was then told of no commit. With a deferred
    // sync the commit counts as done but not yet as on disk. Renewals and settled tables are read
    // from the transaction's records, so they come before forget_transaction.
    if (std::exchange(in_commit_, false)) {
        truth.end_commit(code != sql_done ? database_model::refused
                         : defers_sync    ? database_model::done
                                          : database_model::on_disk);
        if (code == sql_done) last_commit_ = truth.moment();
        if (code == sql_done) note_renewals(tampering::renewed);
        if (code == sql_done) settle_changed_tables();
    }
    if (given_up_ != 0 ? code != given_up_ : code != sql_done && !has_cause(code))
        fail("commit answers " + std::to_string(code));
    forget_transaction();
}

void client::commit() {
    if (is_open_) {
        // A table that is whole in the journal needs no file, and none that is put back is its own.
        for (int table = 0; table < tables; ++table)
            if (somebody.has_removed(table) &&
                std::any_of(worlds_.begin(), worlds_.end(),
                            [table](const world &one) { return !same(one.base[table], one.work[table]); }))
                renewed_tables_.try_emplace(table, tampering::perhaps_renewed);
        note_renewals(tampering::perhaps_renewed);
        add_restored_worlds();
        // A base that is no longer among the present states means that the database has moved on
        // since the transaction began. If no world is left, the engine has let another commit come
        // between.
        std::erase_if(worlds_, [](const world &one) {
            return std::none_of(truth.now().begin(), truth.now().end(),
                                [&](const database_state &state) { return same(state, one.base); });
        });
        if (worlds_.empty()) return fail("the transaction began in a state that is none");
        std::vector<database_state> from, to;
        for (const world &one : worlds_) {
            from.push_back(one.base);
            to.push_back(one.work);
        }
        // The model hears of the commit before the engine starts it, because another client may
        // read the old or the new state while it is under way.
        truth.begin_commit(from, to);
        in_commit_ = true;
    }
    if (checkpoint_at_ > 0) here->plan_ = {0, UINT64_MAX, static_cast<std::uint64_t>(checkpoint_at_)};
    end_commit(store_commit());
}

void client::roll_back() {
    store_rollback();
    forget_transaction();
}

void client::disconnect() {
    const std::size_t length = host.is_alone() ? journal_length() : SIZE_MAX;  // others make it longer
    const int code = store_disconnect();
    if (journal_length() > length) fail("disconnecting makes the journal longer");
    // A good disconnect promises that commits with a deferred sync have reached the disk, up to
    // the last one; the exchange makes sure that each is reported once.
    if (code == sql_done)
        truth.reach_disk(std::exchange(last_commit_, 0));
    else if (!is_troubled())
        fail("disconnecting answers " + std::to_string(code));
    forget_transaction();
}

void client::write_once() {
    touches_before_ = somebody.touches();
    if (!store_connected()) store_connect(false);
    insert(0, 2000 + number, 7);
    commit();
}

// ---- Repairs

// What dbforge force_recover does with a table.
void client::recover_table(int table, bool salvages) {
    const char *name = table_names[table];
    const auto refused = [&](const char *step, int code) {
        if (!has_cause(code)) fail(std::string(step) + " for a repair answers " + std::to_string(code));
        roll_back();
    };
    roll_back();
    if (const int code = store_mend_journal()) return refused("mending the journal", code);
    const int deeds = somebody.deeds();
    if (const int code = store_begin()) return refused("the beginning", code);
    is_open_ = true;
    worlds_ = worlds_since(truth.moment());
    int code;
    auto found = store_read(name, code);
    // Looked up before the replacement: the commits of an unreplayable table are given up by it,
    // and a kept journal must then still have them.
    const auto state = here->journalled_.find(name);
    const bool gives_up =
        found && state != here->journalled_.end() && state->second == database::unreplayable;
    if (salvages || code != sql_done) found = store_salvage(definitions[table]);
    std::string fault;
    const table_state seen = found ? contents(table, *found, fault) : nullptr;
    if (!fault.empty() && !is_troubled()) fail(fault);
    add_restored_worlds();
    const bool is_expected = std::any_of(worlds_.begin(), worlds_.end(),
                                         [&](const world &one) { return same(one.work[table], seen); });
    if (!is_expected && !is_troubled())
        fail("a repair of " + std::string(name) + " finds " + text(seen) + ", not " +
             text(worlds_.front().work[table]) + ", " + std::to_string(code));
    if (!found || !fault.empty()) return roll_back();
    // When the finding is as expected and no rows can be missing, it narrows the worlds like a
    // reading. Otherwise each world takes it over, since the repair makes what it has found the
    // contents of the table.
    if (is_expected && !may_lack_rows())
        keeps_worlds(table, seen);
    else
        for (world &one : worlds_) one.work[table] = seen;
    renewed_tables_[table] = is_expected ? tampering::perhaps_renewed : tampering::renewed;
    // The table begins anew under the next number, and the loop below puts the rows of `found`
    // back one by one. In 16 bits, 65535 is followed by 0.
    code = store_replace_table(definitions[table], static_cast<std::uint16_t>(found->numbering() + 1));
    if (code == sql_done && gives_up && deeds == somebody.deeds())
        host.run_alone(*this, [&] {
            if (!is_kept(name))
                fail("a repair gives up commits of " + std::string(name) + " that no kept journal has");
        });
    for (int i = 0; i < found->end() && code == sql_done; ++i)
        if (const std::uint8_t *row = found->row(i)) code = store_insert(name, row);
    if (code != sql_done) return refused("a change", code);
    commit();
}

// What dbforge force_recover_dico does.
void client::renew_dictionary() {
    roll_back();
    int code = store_mend_journal();
    if (code == sql_done) code = store_renew_dictionary({definitions.begin(), definitions.end()});
    if (code != sql_done) {
        if (!has_cause(code)) fail("renewing the dictionary answers " + std::to_string(code));
        return roll_back();
    }
    if (may_lack_rows()) return roll_back();  // it leaves out a table without a file
    // For the model this is a transaction that changes no table: base and work are equal, and its
    // commit leads from a state to itself.
    is_open_ = true;
    worlds_ = worlds_since(truth.moment());
    for (int table = 0; table < tables; ++table) somebody.renew(table, tampering::perhaps_renewed, 0);
    commit();
}

// ---- The recipe

void client::perform_connected(const task &one) {
    const char *name = table_names[one.table];
    bool was_removed = false;
    switch (one.what) {
        case action::insert:
        case action::insert_some:
        case action::insert_many:
            for (int i = 0; i < inserted_rows(one.what); ++i) insert(one.table, one.key + i, one.value + i);
            break;
        case action::update:
        case action::erase:
            change_row(one);
            break;
        case action::empty:
            empty_table(one);
            break;
        case action::commit:
            commit();
            break;
        case action::roll_back:
            roll_back();
            break;
        case action::read:
            read_table(one.table);
            break;
        case action::disconnect:
            disconnect();
            break;
        case action::restart:
            end_process();
            break;
        case action::drop:
            if (change(
                    "drop", [&] { return store_drop_table(name); },
                    [&](database_state &state) -> int {
                        return std::exchange(state[one.table], nullptr) ? sql_done : sql_no_such_table;
                    }))
                renewed_tables_[one.table] = tampering::perhaps_renewed;
            break;
        case action::create:
            if (change(
                    "create",
                    [&] {
                        // Asked before the engine creates and again in the prediction, as a file
                        // may be removed in between. With its file gone, a table that the model
                        // still has may be created anew and begins empty.
                        was_removed = somebody.has_removed(one.table);
                        return store_create_table(definitions[one.table]);
                    },
                    [&](database_state &state) -> int {
                        was_removed = was_removed || somebody.has_removed(one.table);
                        if (state[one.table] && !was_removed) return sql_already_in_dictionary;
                        state[one.table] = std::make_shared<table_rows_by_key>();
                        return sql_done;
                    }))
                renewed_tables_[one.table] = tampering::perhaps_renewed;
            break;
        case action::recover:
        case action::salvage:
            recover_table(one.table, one.what == action::salvage);
            break;
        case action::make_index:
            roll_back();
            if (const int code = store_rebuild_index(name);
                code != sql_done && code != sql_no_such_table && !has_cause(code))
                fail("making the index of " + std::string(name) + " answers " + std::to_string(code));
            break;
        case action::renew_dictionary:
            renew_dictionary();
            break;
        case action::damage_file:
        case action::put_file_back:
        case action::restore_file:
        case action::put_other_file:
            break;  // they are somebody else's
    }
}

void client::perform(const task &one) {
    if (!is_open_) {
        was_troubled = may_lack_rows_ =
            false;  // what a fault has refused is missing from the whole transaction
        deeds_before_ = somebody.deeds();
        touches_before_ = somebody.touches();
    }
    found_lock_busy = is_interrupted = false;
    is_troubled();  // a commit of somebody else may heal the file meanwhile
    may_lack_rows();
    if (host.trace) std::fprintf(host.trace, "%*s%d: == %s\n", number * 4, "", number, text(one).c_str());
    if (somebody.does(one)) {
        // Tampering is no work for this client's engine. A fresh client without tasks reads the
        // files that were put there while nobody else runs, and what it has opened is closed
        // again.
        client other(0, {}, 0);
        host.run_alone(other, [&other] { other.read_put_files(somebody.take_fresh()); });
        return host.close_all_of(other);
    }
    due = one.due;
    if (due != trouble::none) due_in = 1 + host.random.below(2 << host.random.below(7));
    store_defer_sync(defers_sync);
    const int code = store_connected() ? sql_done : store_connect(false);
    if (code == sql_done)
        perform_connected(one);
    else if (!is_troubled())
        fail("connecting answers " + std::to_string(code));
    due = trouble::none;
    is_troubled();
    if (const char *lost = somebody.find_lost())
        fail(std::string("the file that somebody has put there for ") + lost + " is gone");
}

void client::perform_guarded(const task &one) {
    // A trap ends the task either by a jump back here, which makes sigsetjmp return something
    // other than 0, or by a trap_thrown. Both go on below, where the outcome of a commit under way
    // is unknown. `in_commit_` has to be cleared there, or a later end_commit would end the same
    // commit again.
    if (sigsetjmp(guard, 0) == 0) try {
            return perform(one);
        } catch (const trap_thrown &) {
        }
    // The programs do the same.
    due = trouble::none;
    if (std::exchange(in_commit_, false)) truth.end_commit(database_model::unknown);
    roll_back();
}

void client::work() {
    while (next_ < tasks_.size()) {
        // Counted up before the task runs, so that a client whose work is begun again goes on with
        // the next task instead of repeating the one that broke off.
        const task &one = tasks_[next_++];
        if (!one.is_left_out) perform_guarded(one);
    }
    if (is_open_ || given_up_ != 0) roll_back();
}

void client::end_process() {
    // A new database object stands for a new process, and store_rollback is not called.
    // `last_commit_` is cleared so that a later disconnect vouches for no commit of the former
    // process.
    here = std::make_unique<database>();
    has_doubtful_memory = false;
    last_commit_ = 0;
    forget_transaction();
}

void client::restart() {
    if (std::exchange(in_commit_, false)) truth.end_commit(database_model::unknown);
    due = trouble::none;
    end_process();
}
