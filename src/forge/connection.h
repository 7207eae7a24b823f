// dbforge's connection to the database of the working directory, closed with its last user.
#pragma once

class database_connection {
  public:
    database_connection() = default;
    ~database_connection() { close(); }
    database_connection(const database_connection &) = delete;
    database_connection &operator=(const database_connection &) = delete;

    // Each answers 0 or the engine's code; 0 when it is open already. Only open_to_create takes a directory
    // without a database; what rebuilds the dictionary connects without one.
    int open();
    int open_to_create();
    int open_without_dictionary();
    bool is_open() const { return connected_; }
    void close();

  private:
    int connect(const char *authorisation);
    bool connected_ = false;
};
