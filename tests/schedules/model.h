// What the database may hold at each moment, for whoever reads it:
//
//   - What was committed is seen by every later reading, in every process, and stays.
//   - What was rolled back or refused is never there. A transaction is whole or absent, also that of a killed
//     process, and then the same for everybody.
//   - A power failure takes nothing of which the commit was acknowledged.
#pragma once

#include <algorithm>
#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

constexpr int tables = 3;
using table_rows_by_key = std::map<int, int>;                  // a value for each key
using table_state = std::shared_ptr<const table_rows_by_key>;  // null: no such table
using database_state = std::array<table_state, tables>;

bool same(const table_state &left, const table_state &right);
bool same(const database_state &left, const database_state &right);
std::string text(const table_state &table);

class database_model {
  public:
    explicit database_model(const database_state &first = {}) { become({first}); }

    // The states that the database may be in now. There are several while a commit is under way, and after
    // its process was killed until somebody reads.
    const std::vector<database_state> &now() const { return *history_.back(); }
    bool may_have(int table, const table_state &rows) const;
    // A moment in the past, for those who ask what may have held since.
    std::size_t moment() const { return history_.size() - 1; }
    std::vector<database_state> since(std::size_t moment) const;

    void begin_commit(std::vector<database_state> from, std::vector<database_state> to);
    enum result { on_disk, done, refused, unknown };
    void end_commit(result result);
    // What was committed before that moment has reached the disk.
    void reach_disk(std::size_t moment) { on_disk_since_ = std::max(on_disk_since_, moment); }

    // Whether a reading that began at that moment may have found this. What one has read then holds for all.
    bool accepts(int table, const table_state &found, std::size_t moment);

    void lose_power();

    // Somebody has put an old file in the place of a table's. From then on every process may see the table as
    // it is there, or as it has been since: that depends on when he looks at the file. But nobody may see a
    // mixture.
    void restore(int table, const table_state &content);
    const std::map<int, std::vector<table_state>> &restored() const { return restored_; }
    // The last commit, which was acknowledged, began after that: the table is as it has left it.
    void settle(int table) {
        if (restored_.erase(table) > 0) become(news_);
    }

  private:
    std::vector<database_state> with_restored(std::vector<database_state> states) const;
    void become(const std::vector<database_state> &states);

    std::vector<std::shared_ptr<const std::vector<database_state>>> history_;
    std::size_t on_disk_since_ = 0;
    std::vector<database_state> olds_, news_;  // of the commit under way
    bool under_way_ = false, seen_ = false;
    std::map<int, std::vector<table_state>> restored_;  // all that the tables may be
};
extern database_model truth;
