// The applications that IP phones offer on their screens and keys: those of the set itself, and outside ones
// that the management declares. Which of them a user has follows from his class of service and his set.
#pragma once

#include <bitset>
#include <vector>

#include "base/remanent_table.h"
#include "base/text.h"
#include "terminals/phones/phone_classes.h"
#include "terminals/type.h"

// Applications are known by a key: internal ones by theirs, outside ones by the name that they are declared
// with.
constexpr int log_on_application = 8;       // by which agents of call distribution log on
string6 BUILD_INT_APP_ID(int application);  // 1 to 14; empty for any other number
string6 BUILD_EXT_APP_ID(const char *name);

// Kinds of sets, of which an application may be kept away.
enum term_access { qev_a_ip, qev_b_ip, qev_c_ip, qev_color_ip, qev_a, qev_b, qev_c, qev_color, qev_mobile };
using term_accesses = std::bitset<9>;
int get_term_access_bit(typterm type);  // 9: a set that has no applications

struct phone_application {
    string6 key;  // empty: a free entry
    bool internal = false;
    bool running = false;
    term_accesses access = term_accesses().set();
    bounded_array<std::uint8_t, 0, phone_classes - 1> key_position{};  // by class of service, 0: not offered

    bool has_user_access(int cos, typterm type) const;
    bool is_displayed(int cos, typterm type) const { return running && has_user_access(cos, type); }
};

class t_qev_app {
  public:
    enum { unknown = -1, table_full = -1, is_internal = -2 };

    // The entry of a new application, or of an outside one that is declared again and loses its keys; else
    // table_full or is_internal.
    int insert_app(const string6 &key, bool internal);

    int get_entry_index(std::string_view key) const;
    const phone_application &operator[](int index) const { return applications_[index]; }

    // False when there is no such application.
    bool set_app_key_position(std::string_view key, int cos, int position);
    int get_key_position(std::string_view key, int cos) const;  // 0: not offered

    // The applications that a set shows, that its user may reach, and those of them from outside.
    enum list_kind { displayed, reachable, reachable_from_outside };
    std::vector<const phone_application *> select_app_list(list_kind kind, int cos, typterm type) const;

  private:
    bounded_array<phone_application, 0, 48> applications_;
};
inline t_qev_app qev_app;
