// A process that works on the simulated database, one task of its recipe after the other, and compares
// all that the engine answers with the model. No call may answer an error without a cause.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "model.h"
#include "recipe.h"
#include "simulated_host.h"
#include "sql/database.h"
#include "tampering.h"

struct client : process {
    client(int number, std::vector<task> tasks, int checkpoint_at);
    void work() override;
    void restart() override;

    // Reads all tables, with which the model must agree.
    void read_all(const char *when);
    // Writes one row more, to the end of the transaction.
    void write_once();
    void disconnect();
    // Looks at tables that must have the rows of the files that somebody has put there. Where the engine says
    // that these are not the journal's, they are his from then on.
    void read_put_files(const std::map<int, table_state> &put);

    // The engine keeps one database for each process, so each simulated one has its own.
    std::unique_ptr<database> here = std::make_unique<database>();
    bool defers_sync = false;

  private:
    struct world {
        database_state base, work;  // as the transaction found it, and with its changes
    };

    void perform_guarded(const task &one);
    void perform(const task &one);
    void perform_connected(const task &one);
    void forget_transaction();
    void note_renewals(tampering::renewal most);
    void settle_changed_tables();
    void end_commit(int code);
    void end_process();

    template <class Engine, class Prediction>
    bool change(const std::string &what, Engine act, Prediction predict);
    void insert(int table, int key, int value);
    void change_row(const task &one);
    void empty_table(const task &one);
    void read_table(int table, const std::string &when = "");
    void commit();
    void roll_back();
    void recover_table(int table, bool salvages);
    void renew_dictionary();

    void fail(const std::string &what) const;
    bool is_troubled();
    // Whether a table may since the task or its transaction began.
    bool may_lack_rows();
    bool has_cause(int code);
    // Keeps the worlds in which the open transaction sees this table so.
    bool keeps_worlds(int table, const table_state &seen);
    void add_restored_worlds();
    static std::vector<world> worlds_since(std::size_t moment);

    std::vector<task> tasks_;
    std::size_t next_ = 0;
    int checkpoint_at_;

    bool is_open_ = false;       // a transaction
    std::vector<world> worlds_;  // that it may be in
    std::size_t known_moment_ = 0;
    int given_up_ = 0;  // the code with which it was
    bool in_commit_ = false;
    std::map<int, tampering::renewal> renewed_tables_;  // by the transaction
    std::size_t last_commit_ = 0;                       // that did not wait for the disk
    // Of somebody else, when the task or its transaction began.
    int touches_before_ = 0, deeds_before_ = 0;
    bool may_lack_rows_ = false;
};

extern tampering somebody;
