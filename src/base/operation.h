// Commands: pieces of work that are prepared, executed, and then finished or undone.
#pragma once

#include <memory>
#include <string>
#include <vector>

template <class T>
using smartptr = std::shared_ptr<T>;

class operation {
  public:
    virtual ~operation() = default;

    virtual void add(smartptr<operation>) {}  // only composed commands have children
    virtual bool preExecute() { return true; }
    virtual bool execute() = 0;
    virtual void postExecute() {}
    virtual void unExecute() {}

    // Runs the command. False when the preparation or the execution failed; a failed execution is undone.
    virtual bool run();

  protected:
    // Writes "$$ this=<address> <class_name>::<text>" to the log while the class is traced.
    [[gnu::format(printf, 3, 4)]] void trace(const char *class_name, const char *format, ...) const;

    // A member that traces the constructor and the destructor of its class.
    class traced_life {
      public:
        traced_life(const operation &command, const char *class_name, const char *parameters = "")
            : command_(command), class_name_(class_name) {
            command_.trace(class_name_, "%s(%s)\n", class_name_, parameters);
        }
        ~traced_life() { command_.trace(class_name_, "~%s()\n", class_name_); }
        traced_life(const traced_life &) = delete;
        traced_life &operator=(const traced_life &) = delete;

      private:
        const operation &command_;
        const char *class_name_;
    };
};

// Which commands are traced, and their log. /tmpd/operation.flags switches tracing on for the week after it
// was written: it names the classes, one a line, or all of them when it is empty. Each process that traces
// begins a new /tmpd/operation.log; the ten before it are kept as operation.log.1 to .10.
class operationtracer {
  public:
    operationtracer();
    static operationtracer &getInstance();

    bool isTraced(const std::string &class_name) const;
    void write(const std::string &line);

  private:
    bool all_ = false, log_begun_ = false;
    std::vector<std::string> classes_;
};

// Where a command reports what went wrong.
class abstractprint {
  public:
    virtual ~abstractprint() = default;
    virtual void printFailed() = 0;
    virtual void printError(int code) = 0;
};

class print : public abstractprint {  // on standard output
  public:
    void printFailed() override;
    void printError(int code) override;
};

class blindprint : public abstractprint {
  public:
    void printFailed() override {}
    void printError(int) override {}
};
