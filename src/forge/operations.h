// Commands that clean up files and tables, alone or in a row. Each of their steps can be traced.
#pragma once

#include <string>
#include <vector>

#include "base/operation.h"

// Runs its children in the order in which they were added. It either stops at the first that fails, and fails
// with it, or runs them all and succeeds.
class operationcomposite : public operation {
  public:
    explicit operationcomposite(bool stop_on_failure);
    ~operationcomposite() override;
    void add(smartptr<operation> child) override;
    bool preExecute() override;
    bool execute() override;
    void postExecute() override;
    void unExecute() override;

  private:
    void createNode(smartptr<operation> child);

    std::vector<smartptr<operation>> children_;
    bool stop_on_failure_;
};

// A command on a file; it closes the file that it has left open.
class operationfile : public operation {
  public:
    operationfile();
    ~operationfile() override;

  protected:
    void closingFile(int &descriptor);  // and sets it to -1

    int descriptor_ = -1;
};

class deletefile : public operationfile {
  public:
    explicit deletefile(std::string file_name);
    ~deletefile() override;
    bool preExecute() override { return true; }
    bool execute() override;
    void postExecute() override {}
    void unExecute() override {}

  private:
    std::string name_;
};

// A command on a table; it reports its failures to `printer`.
class operationtable : public operation {
  public:
    operationtable(smartptr<abstractprint> printer, std::string table_name);
    ~operationtable() override;

  protected:
    smartptr<abstractprint> printer_;
    std::string name_;
};

// Needs a connection and a table that can be read; otherwise it does nothing and fails silently.
class droptable : public operationtable {
  public:
    droptable(smartptr<abstractprint> printer, std::string table_name);
    ~droptable() override;
    bool preExecute() override;
    bool execute() override;
    void postExecute() override {}
    void unExecute() override {}
};
