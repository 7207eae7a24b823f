// The monitor of open files: names the steps that leave files open.
#pragma once

class monitoropenedfile {
  public:
    // `rollback` ends the transaction that may hold files open. Unless every call counts, only the first and
    // the final one do.
    monitoropenedfile(bool every_call, void (*rollback)()) : every_call_(every_call), rollback_(rollback) {}

    // When more files are open than at the last count: rolls back, and prints a warning when that closed
    // them, an error when it did not.
    void monitor(bool final = false);

  private:
    bool every_call_;
    void (*rollback_)();
    int former_ = -1;
};
