/*
 * Keeps a history of sets of database states, the last of which holds all that the database may
 * contain now. Commits, power failures, restored files and some readings append a set through
 * become(), so an index into history_ serves as a moment in time. begin_commit() has to come
 * before end_commit(), which chooses among the states that the former has stored. accepts() holds
 * a reading against the history and may narrow the last set by it.
 */
#include "model.h"

#include <algorithm>
#include <iterator>

database_model truth;

// A missing table equals only another missing one: null and an empty map differ.
bool same(const table_state &left, const table_state &right) {
    return left == right || (left && right && *left == *right);
}

bool same(const database_state &left, const database_state &right) {
    return std::equal(left.begin(), left.end(), right.begin(),
                      [](const auto &one, const auto &other) { return same(one, other); });
}

namespace {

std::vector<database_state> different(const std::vector<database_state> &states) {
    std::vector<database_state> different;
    for (const database_state &one : states)
        if (std::none_of(different.begin(), different.end(),
                         [&](const database_state &other) { return same(other, one); }))
            different.push_back(one);
    return different;
}

}  // namespace

std::string text(const table_state &table) {
    constexpr int most = 12;
    if (!table) return "no table";
    std::string text = "{";
    int count = 0;
    // Rows after the twelfth are counted but not written, so that 15 rows end in " ...15 rows}".
    for (const auto &[key, value] : *table)
        if (++count <= most)
            text += (count > 1 ? " " : "") + std::to_string(key) + "=" + std::to_string(value);
    return text + (count > most ? " ..." + std::to_string(count) + " rows}" : "}");
}

void database_model::become(const std::vector<database_state> &states) {
    for (auto &[table, contents] : restored_)
        for (const database_state &one : states) {
            // What the new states have in a restored table joins the contents that a reader may
            // find there. This must happen before with_restored() combines them.
            const auto is_same = [&content = one[table]](const table_state &known) {
                return same(known, content);
            };
            if (std::none_of(contents.begin(), contents.end(), is_same)) contents.push_back(one[table]);
        }
    history_.push_back(std::make_shared<const std::vector<database_state>>(different(with_restored(states))));
}

bool database_model::may_have(int table, const table_state &rows) const {
    return std::any_of(now().begin(), now().end(),
                       [&](const database_state &one) { return same(one[table], rows); });
}

std::vector<database_state> database_model::since(std::size_t moment) const {
    std::vector<database_state> found;
    for (; moment < history_.size(); ++moment)
        found.insert(found.end(), history_[moment]->begin(), history_[moment]->end());
    return found;
}

void database_model::begin_commit(std::vector<database_state> from, std::vector<database_state> to) {
    olds_ = std::move(from);
    news_ = std::move(to);
    under_way_ = true;
    seen_ = false;
    std::vector<database_state> both = olds_;
    both.insert(both.end(), news_.begin(), news_.end());
    become(both);
}

void database_model::end_commit(result result) {
    under_way_ = false;
    // An unknown result leaves all of now() possible, unless a reading has already found what only
    // the new states explain.
    become(result == refused ? olds_ : result != unknown || seen_ ? news_ : now());
    const bool has_changes =
        !std::equal(olds_.begin(), olds_.end(), news_.begin(), news_.end(),
                    [](const auto &old, const auto &changed) { return same(old, changed); });
    // moment() is taken after become(), so lose_power() will not go back beyond the set just
    // added. A commit that changed nothing does not move this limit.
    if (result == on_disk && has_changes) reach_disk(moment());
}

bool database_model::accepts(int table, const table_state &found, std::size_t moment) {
    const auto fits = [&](const database_state &one) { return same(one[table], found); };
    std::size_t place = moment;
    while (place < history_.size() && std::none_of(history_[place]->begin(), history_[place]->end(), fits))
        ++place;
    if (place == history_.size()) return false;
    if (under_way_) {
        const auto olds = with_restored(olds_);
        // The commit is known to have happened only if the first set that fits is the last one and
        // no old state could have shown the same.
        seen_ = seen_ || (place + 1 == history_.size() && std::none_of(olds.begin(), olds.end(), fits));
    } else if (restored_.empty() && moment + 1 == history_.size() && now().size() > 1) {
        // A reading that began in the last set decides between its states for all later readers.
        // One that began earlier may have seen a former set and decides nothing.
        std::vector<database_state> left;
        std::copy_if(now().begin(), now().end(), std::back_inserter(left), fits);
        become(left);
    }
    return true;
}

void database_model::lose_power() {
    // Whatever was possible since the last commit known to be on disk may come back. What has come
    // back is then on disk itself, hence the new limit.
    become(since(on_disk_since_));
    on_disk_since_ = moment();
}

void database_model::restore(int table, const table_state &content) {
    // The entry must exist before become(), which adds the table's present contents to it.
    restored_[table].push_back(content);
    become(now());
}

std::vector<database_state> database_model::with_restored(std::vector<database_state> states) const {
    for (const auto &[table, contents] : restored_) {
        // Without its own content in this table, a state may equal another. Two states that differ
        // only here become one, and with three contents give three states, not six.
        for (database_state &one : states) one[table] = nullptr;
        const std::vector<database_state> others = different(states);
        states.clear();
        for (const database_state &one : others)
            for (const table_state &content : contents) {
                states.push_back(one);
                states.back()[table] = content;
            }
    }
    return states;
}
