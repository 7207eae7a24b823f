/*
 * Carries out the clean-up commands: a composite runs its children in order, and the others delete
 * a file or drop a table. A child's failure reaches the composite as the result of run(), and the
 * flag given at construction decides whether it ends the row.
 */
#include "forge/operations.h"

#include <unistd.h>

#include "forge/row_counts.h"
#include "sql/sql.h"

void operationcomposite::add(smartptr<operation> child) {
    trace("operationcomposite", "add(smartptr<operation>)\n");
    createNode(std::move(child));
}

void operationcomposite::createNode(smartptr<operation> child) {
    trace("operationcomposite", "createNode(smartptr<operation>)\n");
    children_.push_back(std::move(child));
}

bool operationcomposite::preExecute() {
    trace("operationcomposite", "preExecute()\n");
    return true;
}

bool operationcomposite::execute() {
    trace("operationcomposite", "execute()\n");
    for (const smartptr<operation> &child : children_)
        if (!child->run() && stop_on_failure_) return false;
    return true;
}

void operationcomposite::postExecute() { trace("operationcomposite", "postExecute()\n"); }
void operationcomposite::unExecute() { trace("operationcomposite", "unExecute()\n"); }

// Setting -1 through the reference makes a second call harmless; the number may by then belong to
// another open file.
void operationfile::closingFile(int &descriptor) {
    trace("operationfile", "closingFile()\n");
    if (descriptor >= 0) close(descriptor);
    descriptor = -1;
}

// A file that does not exist counts as a failure too.
bool deletefile::execute() {
    trace("deletefile", "execute()\n");
    return unlink(name_.c_str()) == 0;
}

// The count itself is not used; only whether the table could be read matters.
bool droptable::preExecute() {
    trace("droptable", "preExecute()\n");
    std::int32_t rows;
    return count_rows(name_, rows) == sql_done;
}

bool droptable::execute() {
    const std::string statement = "DROP TABLE " + name_ + "; ";
    trace("droptable", "execute()\n");
    trace("droptable", "buffer = '%s'\n", statement.c_str());
    const int code = sql1(statement.c_str());
    if (code == sql_done) return true;
    // A table that is already gone is as good as dropped.
    if (code == sql_no_such_table) {
        sql1("ROLLBACK;");
        return true;
    }
    printer_->printFailed();
    printer_->printError(code);
    return false;
}
