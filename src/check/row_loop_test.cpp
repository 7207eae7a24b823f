/*
 * Checks the walk over a table against a small real database in a temporary directory: what
 * faults, interrupts, early ends, wrong row counts and cut files do to the rows loaded and to the
 * lines printed. Most tests call fill first, which connects and creates the table, then run a
 * loader inside printed_by and compare its output. The guard switches and the record of whole
 * tables are static and outlive a test, so what a test changes there can reach the next one.
 */
#include "check/row_loop.h"

#include <gtest/gtest.h>

#include <climits>

#include "base/incidents.h"
#include "check/switches.h"
#include "check/table2remanent.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

struct cost_table : cql_table {
    cql_smallint id{this, "id", unique};
    explicit cost_table(const char *name = "CTFRAIS") : cql_table(name) {}
};

// A database whose CTFRAIS holds the rows 0 to rows - 1.
class row_loop : public testing::Test {
  protected:
    void SetUp() override {
        // Without the handlers a fault raised on purpose would end the test program. The step set
        // below is the function name that the expected EXCEPTION lines show.
        install_fault_handlers();
        current_step = "inictfr";
    }
    void TearDown() override {
        // The switch is static: left at false, it would take the guard from the loaders of later
        // tests.
        longJumpKernel::allowingJump = true;
        sqlDisconnect();
        install_fault_handlers();  // trusts the memory again
    }
    // Connects, creates the table and commits the rows. fill(0) gives a table that can be opened
    // and has no rows, which is not the same as leaving fill out: then there is no table to open.
    void fill(int rows) {
        ASSERT_EQ(sqlConnect(".", "T414195556"), 0);
        ASSERT_EQ(row.create_table(), 0);
        for (int i = 0; i < rows; ++i) {
            row.clear_row();
            row.id = static_cast<short>(i);
            ASSERT_EQ(row.insert_row(), 0);
        }
        sql1("COMMIT WORK;");
    }
    // What a walk prints that loads nothing.
    std::string count_rows(loaded_table table) {
        return printed_by([&] {
            load_rows(
                row, table, [] {}, [] {});
        });
    }

    temporary_root root;
    cost_table row;
};

TEST_F(row_loop, a_fault_costs_one_row) {
    fill(5);
    std::vector<int> loaded, reported;
    int rows = 0;
    const std::string printed = printed_by([&] {
        rows = load_rows(
            row, "CTFRAIS",
            [&] {
                // Two ways into the guard, trap and a raised signal. Both come before push_back,
                // so a faulty row never reaches `loaded`, and their numbers 6 and 11 return in the
                // lines below.
                if (row.id == 1) trap(SIGABRT);
                if (row.id == 3) raise(SIGSEGV);
                loaded.push_back(row.id);
            },
            [&] { reported.push_back(row.id); });
    });
    // Faulty rows count too, since the walk counts a row before it visits it. After the fault in
    // row 1 the count is 2 and the walk goes on with row 2.
    EXPECT_EQ(rows, 5);
    EXPECT_EQ(loaded, (std::vector<int>{0, 2, 4}));
    EXPECT_EQ(reported, (std::vector<int>{1, 3}));
    EXPECT_NE(printed.find("ERROR 2675 : EXCEPTION 6, function inictfr, PC = 0x"), std::string::npos)
        << printed;
    EXPECT_NE(printed.find("ERROR 2675 : EXCEPTION 11, function inictfr, PC = 0x"), std::string::npos)
        << printed;
}

TEST_F(row_loop, an_interrupt_costs_no_row) {
    fill(5);
    std::vector<int> loaded, reported;
    const std::string printed = printed_by([&] {
        load_rows(
            row, "CTFRAIS",
            [&] {
                // The signal does not break off the row: row 1 is still pushed. The walk reports
                // the interrupt before it visits row 2.
                if (row.id == 1) raise(SIGTERM);
                loaded.push_back(row.id);
            },
            [&] { reported.push_back(row.id); });
    });
    EXPECT_EQ(loaded, (std::vector<int>{0, 1, 2, 3, 4}));
    EXPECT_TRUE(reported.empty());
    EXPECT_EQ(printed.find("ERROR 2675 : EXCEPTION 15, function inictfr, PC = 0x"), 0u) << printed;
    // The first line break is the last character, so the interrupt gave one line and nothing else.
    EXPECT_EQ(printed.find('\n'), printed.size() - 1) << printed;
}

TEST_F(row_loop, a_faulty_row_without_words_of_its_own_is_named_by_its_key) {
    fill(4);
    std::vector<int> loaded;
    const std::string printed = printed_by([&] {
        // Without a `report`, load_rows names the row by key_text. The row object still holds the
        // faulty row then, because the next one is read only after the report.
        load_rows(row, "CTFRAIS", [&] {
            if (row.id == 1 || row.id == 3) trap();
            loaded.push_back(row.id);
        });
    });
    EXPECT_EQ(loaded, (std::vector<int>{0, 2}));
    for (const char *line : {"ERROR 4352 : INSTANCE EXCEPTION, Table CTFRAIS, id=1 \n",
                             "ERROR 4352 : INSTANCE EXCEPTION, Table CTFRAIS, id=3 \n"})
        EXPECT_NE(printed.find(line), std::string::npos) << printed;
}

TEST_F(row_loop, without_a_unique_key_the_columns_are_shown_that_tell_the_row) {
    // No column is marked unique, so key_text has to find out which columns tell a row from the
    // others.
    struct guide_table : cql_table {
        cql_smallint state{this, "state"};
        cql_smallint party{this, "party"};
        cql_char guide{this, "guide", 4};
        guide_table() : cql_table("OAIAAGM") {}
    } guides;
    // Needed for its connection; the CTFRAIS table that it creates plays no part here.
    fill(0);
    ASSERT_EQ(guides.create_table(), 0);
    for (const char *row :
         {"INSERT INTO OAIAAGM VALUES (0, 0, 'a');", "INSERT INTO OAIAAGM VALUES (0, 1, 'a');",
          "INSERT INTO OAIAAGM VALUES (1, 1, 'a');", "INSERT INTO OAIAAGM VALUES (2, 2, 'a');",
          "INSERT INTO OAIAAGM VALUES (2, 2, 'b');", "INSERT INTO OAIAAGM VALUES (3, 0, 'c');",
          "INSERT INTO OAIAAGM VALUES (3, 0, 'c');"})
        ASSERT_EQ(sql1(row), sql_done);
    sql1("COMMIT WORK;");
    std::vector<std::string> told;
    read_rows(guides, [&] { told.push_back(guides.key_text()); });
    // Columns are added from the left until the row stands alone: state 1 occurs once and is
    // enough, state 0 needs the party, state 2 the guide as well. The two rows with state 3 are
    // equal, so no further column would help and only the state is shown.
    EXPECT_EQ(told, (std::vector<std::string>{"state=0 party=0", "state=0 party=1", "state=1",
                                              "state=2 party=2 guide=a", "state=2 party=2 guide=b", "state=3",
                                              "state=3"}));
}

TEST_F(row_loop, a_fault_in_a_report_or_without_guard_abandons_the_loader) {
    fill(2);
    fault what;
    int reports = 0;
    // The outer guard stands for the one around a step. The fault in the report leaves load_rows
    // altogether, so the second row is not tried and `reports` stops at 1.
    EXPECT_FALSE(run_guarded(
        [&] {
            load_rows(
                row, {"CTFRAIS", exactly, 9}, [] { trap(); },
                [&] {
                    ++reports;
                    trap();
                });
        },
        what));
    EXPECT_EQ(reports, 1);

    longJumpKernel::allowingJump = false;
    EXPECT_FALSE(run_guarded(
        [&] {
            load_rows(
                row, {"CTFRAIS", exactly, 9}, [] { trap(); }, [&] { ++reports; });
        },
        what));
    // Still 1 from the first half: without the inner guard the fault goes straight to the outer
    // one and the row is not named.
    EXPECT_EQ(reports, 1);
}

TEST_F(row_loop, the_number_of_rows_is_checked) {
    // fill has not run, so the table cannot be opened. The rule is checked all the same, with 0
    // rows, which gives the second line.
    EXPECT_EQ(count_rows({"CTFRAIS", at_least, 1}),
              "ERROR 2651 : ERROR READING CTFRAIS info3=0\n"
              "ERROR 4351 : DATA INCONSISTENCY, Table CTFRAIS, Number Of Rows=0 Expected=1 \n");
    fill(2);
    const std::string mismatch = "ERROR 4351 : DATA INCONSISTENCY, Table CTFRAIS, Number Of Rows=2 Expected=";
    EXPECT_EQ(count_rows({"CTFRAIS", exactly, 2}), "");
    EXPECT_EQ(count_rows({"CTFRAIS", exactly, 3}), mismatch + "3 \n");
    EXPECT_EQ(count_rows({"CTFRAIS", at_least, 2}), "");
    EXPECT_EQ(count_rows({"CTFRAIS", at_least, 3}), mismatch + "3 \n");
    EXPECT_EQ(count_rows({"CTFRAIS", at_most, 2}), "");
    EXPECT_EQ(count_rows({"CTFRAIS", at_most, 1}), mismatch + "1 \n");
    // The filter lets only id 1 through, so one of the two rows is left and `exactly 1` holds.
    row.id.set_filter(1, 1);  // a refused row is neither loaded nor counted
    EXPECT_EQ(count_rows({"CTFRAIS", exactly, 1}), "");
}

TEST_F(row_loop, a_row_that_ends_its_table_is_reported_once) {
    fill(4);
    const std::string last =
        "ERROR 4351 : DATA INCONSISTENCY, Table CTFRAIS, cause=Rows Not Loaded From Here On id=";
    for (const int end : {1, 3}) {  // the last row is not loaded either
        int visits = 0;
        EXPECT_EQ(printed_by([&] {
                      load_rows(row, "CTFRAIS", [&] {
                          ++visits;
                          return row.id != end;
                      });
                  }),
                  last + std::to_string(end) + " \n");
        // The row that ends the table is visited as well: with end 1 these are rows 0 and 1, so 2
        // visits.
        EXPECT_EQ(visits, end + 1);
    }
    const std::string named = "ERROR 4351 : DATA INCONSISTENCY, Table CTFRAIS, id=";
    // The walk compares the number of reported rows before and after the last visit only. A report
    // on row 0 therefore does not stand in for one on row 1, and the closing line is still
    // printed.
    for (const int reported : {0, 1})
        EXPECT_EQ(printed_by([&] {
                      load_rows(row, "CTFRAIS", [&] {
                          if (row.id == reported) sgnalinc_data_inconsistent("CTFRAIS", "id", row.id);
                          return row.id != 1;
                      });
                  }),
                  reported == 1 ? named + "1 \n" : named + "0 \n" + last + "1 \n");
    EXPECT_EQ(printed_by([&] {
                  load_rows(row, "CTFRAIS", [&] {
                      report_no_memory("CTFRAIS");
                      return false;
                  });
              }),
              "ERROR 2657 : MEMORY ALLOCATION FAILURE CTFRAIS info3=-1\n" + last + "0 \n")
        << "which names no row";
    EXPECT_EQ(printed_by([&] { read_rows(row, [] { return false; }); }), "") << "it has seen enough";
}

TEST_F(row_loop, lost_rows_are_reported_once) {
    fill(5);
    // The file is cut while no connection is open. A row takes 1 + sizeof(short) bytes, so two of
    // the five rows go and three are left; `exactly 3` then holds and adds no line of its own.
    sqlDisconnect();
    const std::string file = root.read("CTFRAISM.dat");
    root.write("CTFRAISM.dat", file.substr(0, file.size() - 2 * (1 + sizeof(short))));
    ASSERT_EQ(sqlConnect(".", "T414195556"), 0);
    EXPECT_EQ(count_rows({"CTFRAIS", exactly, 3}), "ERROR 2651 : ERROR READING CTFRAIS info3=-5\n");
    // The names of tables already reported are kept in a static set, so the second walk is silent.
    EXPECT_EQ(count_rows({"CTFRAIS", exactly, 3}), "");
}

TEST_F(row_loop, what_is_written_may_rest_on_a_table_that_was_read_whole) {
    const auto is_whole_after = [&](row_action load) {
        printed_by([&] { load_rows(row, "CTFRAIS", load); });
        return was_read_whole("CTFRAIS");
    };
    // Counts on no earlier test in the same process having left CTFRAIS marked as whole.
    EXPECT_FALSE(was_read_whole("CTFRAIS")) << "nobody has read it";
    EXPECT_FALSE(is_whole_after([] {})) << "there is none";
    fill(0);
    EXPECT_TRUE(is_whole_after([] {})) << "it has no rows";
    for (const char *insertion : {"INSERT INTO CTFRAIS VALUES (1);", "INSERT INTO CTFRAIS VALUES (2);"})
        ASSERT_EQ(sql1(insertion), sql_done);
    sql1("COMMIT WORK;");
    EXPECT_TRUE(is_whole_after([] {}));
    EXPECT_FALSE(is_whole_after([&] { return row.id != 1; })) << "its loader gave up";
    // With tracing each row has its own guard, without it one guard stands around the walk. In
    // both cases the walk reaches its end, and only the changed count of abandoned work shows the
    // fault.
    for (const bool traced : {false, true}) {
        longJumpKernel::jumpTrace = traced;
        EXPECT_FALSE(is_whole_after([&] {
            if (row.id == 1) trap();
        })) << "a row faulted";
    }
    longJumpKernel::jumpTrace = false;
    // read_rows marks a table as whole only if there is no entry for it yet, so the false left by
    // the faulty load stays until the next load.
    read_rows(row, [] {});
    EXPECT_FALSE(was_read_whole("CTFRAIS")) << "looking it through mends no row";
    EXPECT_TRUE(is_whole_after([] {}));

    sqlDisconnect();
    root.write("CTFRAISM.dat", root.read("CTFRAISM.dat").substr(0, 24));
    ASSERT_EQ(sqlConnect(".", "T414195556"), 0);
    // The visit stops at the first row, yet closing the file still finds the loss and turns the
    // true from the load above into false.
    printed_by([&] { read_rows(row, [] { return false; }); });
    EXPECT_FALSE(was_read_whole("CTFRAIS")) << "its rows are lost";
    EXPECT_FALSE(is_whole_after([] {}));
}

// Loads the rows up to the first that `last` names.
class cost_center : public table2remanent<cost_table> {
  public:
    cost_center(bool ready, int last) : table2remanent({"CTFRAIS", at_most, 2}), ready_(ready), last_(last) {}
    bool after = false;
    int loaded = 0;

  private:
    bool init_remanents() override { return ready_; }
    bool load_one_row() override {
        ++loaded;
        // Counted before the answer, so the row that ends the table is included: with last 1, rows
        // 0 and 1 give 2.
        return row.id < last_;
    }
    void catch_one_row() override {}
    bool after_loading() override { return after = true; }
    bool ready_;
    int last_;
};

TEST_F(row_loop, a_loader_may_refuse_to_start_and_stop_early) {
    fill(5);
    cost_center refused(false, 5), stopped(true, 1), whole(true, 5);
    std::string printed = printed_by([&] {
        EXPECT_FALSE(refused.run());
        EXPECT_TRUE(stopped.run());
    });
    // The refused loader prints nothing. The stopped one read 2 rows, which `at_most 2` allows, so
    // only the line for row 1 is left.
    EXPECT_EQ(printed,
              "ERROR 4351 : DATA INCONSISTENCY, Table CTFRAIS, cause=Rows Not Loaded From Here On id=1 \n");
    EXPECT_EQ(refused.loaded, 0);
    EXPECT_FALSE(refused.after);
    EXPECT_EQ(stopped.loaded, 2);
    EXPECT_TRUE(stopped.after);
    // All five ids are below 5, so the loader does not stop early. Breaking the row rule is
    // reported but does not make run fail.
    printed = printed_by([&] { EXPECT_TRUE(whole.run()); });
    EXPECT_EQ(printed, "ERROR 4351 : DATA INCONSISTENCY, Table CTFRAIS, Number Of Rows=5 Expected=2 \n");
}

}  // namespace
