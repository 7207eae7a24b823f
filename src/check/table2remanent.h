// A loader as an object, for one that keeps something between its rows:
//
//   class cost_center : public table2remanent<ctfrais_table> {
//       bool init_remanents() override;
//       bool load_one_row() override;
//       void catch_one_row() override { sgnalinc_longjmp("CTFRAIS", "Cost Center Id", row.ctfrais_id); }
//
//     public:
//       cost_center() : table2remanent({"CTFRAIS", exactly, 2000}) {}
//   };
//   void inictfr() { cost_center().run(); }
#pragma once

#include <algorithm>

#include "check/row_loop.h"

template <class Table>
class table2remanent {
  public:
    table2remanent(const table2remanent &) = delete;
    virtual ~table2remanent() = default;

    // Answers what after_loading answers; false when the table was not read. The number of rows is checked
    // last.
    bool run() {
        bool done = false;
        int rows = 0;
        if (init_remanents()) {
            rows = load_rows(
                row, reported_table(what_.number), [this] { return load_one_row(); },
                [this] { catch_one_row(); });
            done = rows >= 0 && after_loading();
        }
        report_row_count(what_, std::max(rows, 0));
        return done;
    }

  protected:
    explicit table2remanent(loaded_table what) : what_(what) {}

    virtual bool init_remanents() { return true; }  // prepares what the rows fill; false: leave the table
    virtual bool load_one_row() = 0;                // false: read no further row
    virtual void catch_one_row() = 0;               // names the row whose loading faulted
    virtual bool after_loading() { return true; }

    Table row;

  private:
    loaded_table what_;
};
