// Commands that clean up files and tables, alone or in a row. Each of their steps can be traced.
#pragma once

#include <string>
#include <vector>

#include "base/operation.h"

// Runs its children in the order in which they were added. It either stops at the first that fails, and fails
// with it, or runs them all and succeeds.
class operationcomposite : public operation {
  public:
    explicit operationcomposite(bool stop_on_failure) : stop_on_failure_(stop_on_failure) {}
    void add(smartptr<operation> child) override;
    bool preExecute() override;
    bool execute() override;
    void postExecute() override;
    void unExecute() override;

  private:
    void createNode(smartptr<operation> child);

    std::vector<smartptr<operation>> children_;
    bool stop_on_failure_;
    traced_life life_{*this, "operationcomposite", "const char *"};
};

// A command on a file; it closes the file that it has left open.
class operationfile : public operation {
  public:
    operationfile() { trace("operationfile", "operationfile()\n"); }
    ~operationfile() override {
        trace("operationfile", "~operationfile()\n");
        closingFile(descriptor_);
    }

  protected:
    void closingFile(int &descriptor);  // and sets it to -1

    int descriptor_ = -1;
};

class deletefile : public operationfile {
  public:
    explicit deletefile(std::string file_name) : name_(std::move(file_name)) {}
    bool execute() override;

  private:
    std::string name_;
    traced_life life_{*this, "deletefile"};
};

// A command on a table; it reports its failures to `printer`.
class operationtable : public operation {
  public:
    operationtable(smartptr<abstractprint> printer, std::string table_name)
        : printer_(std::move(printer)), name_(std::move(table_name)) {}

  protected:
    smartptr<abstractprint> printer_;
    std::string name_;

  private:
    traced_life life_{*this, "operationtable"};
};

// Needs a connection and a table that can be read; otherwise it does nothing and fails silently.
class droptable : public operationtable {
  public:
    using operationtable::operationtable;
    bool preExecute() override;
    bool execute() override;

  private:
    traced_life life_{*this, "droptable"};
};
