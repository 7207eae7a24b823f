// The applications that IP phones offer on their screens and keys: internal ones of the set itself, and
// external ones that the management or their own server declares. Which of them a user has follows from his
// application class of service ("cos") and the kind of his set.
#pragma once

#include <array>
#include <bitset>
#include <cstdint>
#include <optional>
#include <string_view>

#include "base/remanent_table.h"
#include "base/text.h"
#include "terminals/phones/phone_classes.h"
#include "terminals/type.h"

// Applications are known by a key. The internal ones also have a number.
constexpr int internal_applications = 14;
constexpr int log_on_application = 8;  // by which agents of call distribution log on
constexpr int unknown_internal_application = 15;
string6 BUILD_INT_APP_ID(int application);  // empty outside 1 to 15
string6 BUILD_EXT_APP_ID(const char *name);
int get_internal_application_identity(std::string_view key);

// The kinds of sets that an application may be kept from.
enum term_access { qev_a_ip, qev_b_ip, qev_c_ip, qev_color_ip, qev_a, qev_b, qev_c, qev_color, qev_mobile };
constexpr int no_term_access = qev_mobile + 1;  // of a set that has no applications
using term_accesses = std::bitset<no_term_access>;
int get_term_access_bit(typterm type);

enum t_qev_link_type { qev_link_jq, qev_link_ip, qev_link_ip_2 };

enum t_qev_app_state : std::uint8_t {
    app_free,
    app_running,
    app_suspended,  // still displayed; its server takes it up again with a mere change of state
    app_stopped,    // declared by the management, without a server
    app_waiting,    // copied from the other CPU: displayed, and waiting to hear its state
};

using QevAppUID = std::uint8_t;                                     // 1 to 254; 0 is none
using app_key_positions = std::array<std::uint8_t, phone_classes>;  // by cos; 0: not offered
using app_key_words = std::array<string8, 16>;
constexpr int app_languages = 8;

struct t_qev_app_name {
    std::int16_t language = -1;
    base_string<17> short_name;
    base_string<63> long_name;
};

// What the management declares of an application.
struct t_qev_mao_appli_data {
    string6 key;
    bool internal = false;
};

struct t_qev_appli_data : t_qev_mao_appli_data {
    bool self_declared = false;  // by its server
    bool mao_declared = false;   // by the management
    std::uint8_t name_count = 0;
    std::array<t_qev_app_name, app_languages> names;
    std::uint8_t kind = 0, display_rank = 0;
    std::array<std::uint8_t, 2> options = {1, 0};  // of its declaration; only the sets read them
    std::uint8_t requested_key_position = 0xFF;
    std::uint8_t key_word_count = 0;
    app_key_words key_words;
    QevAppUID uid = 0;
    t_qev_app_state state = app_free;
    app_key_positions key_position{};
    bool visible = true;
    term_accesses access = term_accesses().set();

    int get_key_position(int cos) const { return cos >= 0 && cos < phone_classes ? key_position[cos] : 0; }
    void set_key_position(int cos, int position);  // a cos outside the classes changes nothing
    void set_with_app_req_key_position() { key_position.fill(requested_key_position); }
    bool runs() const { return state == app_running || state == app_suspended || state == app_waiting; }
    void delete_entry() { *this = {}; }

    // Asked by the running exchange.
    bool has_user_access(int cos, typterm type) const;
    bool is_displayed(int cos, typterm type) const { return runs() && visible && has_user_access(cos, type); }
    bool has_key_word(int cos, std::string_view word) const;

    // Opens or closes the application to a model on both its links: 0 to 3 are A, B, C and colour, 4 mobile.
    void set_term_access(int model, bool on);
    void reset_term_access_for(t_qev_link_type link);
    void reset_term_access() { access.reset(); }

    void set_app_coll_data(int count, const app_key_words &words);
    // Takes key, names, key words, kind and rank of a server's declaration.
    void set_other_data(const t_qev_appli_data &declared);
};

// What the standby CPU is told of an application.
struct t_qev_sec_appli_data {
    string6 key;
    QevAppUID uid = 0;
    t_qev_app_name name;
    bool self_declared = false, mao_declared = false, visible = true;
    t_qev_app_state state = app_free;
    app_key_positions key_position{};
    term_accesses access;
    std::uint8_t display_rank = 0, requested_key_position = 0xFF, key_word_count = 0;
    app_key_words key_words;
};

// The soft keys of an application: one for each call state from 1 to 16, labelled in each language.
struct t_qev_appli_sfk_data {
    static constexpr int call_states = 16;

    std::uint8_t order = 0xFF;  // its priority in lists of soft keys
    bounded_array<bool, 1, call_states> present{};
    bounded_array<std::array<t_qev_app_name, app_languages>, 1, call_states> labels{};

    bool is_call_state_availabled(int state) const { return present.contains(state) && present[state]; }
    void delete_entry() { *this = {}; }
};

constexpr int most_applications = 49;

// An application by its index in the table or by its key.
struct app_reference {
    app_reference(int index) : index(index) {}
    app_reference(const string6 &key) : key(key) {}
    app_reference(const char *key) : key(key) {}
    std::optional<int> index;
    string6 key;
};

class t_qev_app_list;
struct t_app_list_data;

// The table of applications. It holds none until it is allocated. An operation on an application that is not
// in it changes nothing and answers false, 0, null or `unknown`.
class t_qev_app {
  public:
    static constexpr int unknown = -1;

    bool allocate();  // all entries free; false without memory

    int get_entry_index(std::string_view key) const;
    int get_entry_index(QevAppUID uid) const;
    const t_qev_appli_data *get_appli_data(app_reference application) const { return entry(application); }
    const t_qev_appli_data &operator[](int index) const { return entries_[index]; }
    bool is_uid_used(QevAppUID uid) const { return get_entry_index(uid) != unknown; }
    int get_key_position(app_reference application, int cos) const;

    // The management's declaration. An external application that is declared again loses its keys. Answers
    // the index, -1 when the table is full, -2 when the key is that of an internal application.
    int insert_app(const t_qev_mao_appli_data &declared);
    bool set_mao_declared(app_reference application, bool declared);
    bool set_app_key_position(app_reference application, int cos, int position);

    // Asked by the running exchange.
    QevAppUID get_app_uid(const string6 &key) const;
    bool is_internal(const string6 &key) const;
    bool is_displayed(const string6 &key, int cos, typterm type) const;
    bool has_user_access(const string6 &key, int cos, typterm type) const;
    const t_qev_app_name *get_app_name_desc(const string6 &key, int language) const;
    int get_running_app_nb() const;
    int get_app_waiting_for_state(string6 &key) const;  // the first one in app_waiting

    // A server's declaration. Answers the index, -1 for an internal or running application, -2 when the
    // table is full.
    int insert_app(const t_qev_appli_data &declared);
    // Withdraws the management's declaration of an external application.
    bool delete_app(const t_qev_mao_appli_data &declared);

    // Only what an application's life allows takes effect. One that stops and that the management has not
    // declared leaves the table.
    bool set_state(app_reference application, t_qev_app_state state);
    void set_all_ext_app_state(t_qev_app_state state);
    bool set_visibility(app_reference application, bool visible);  // internal ones cannot be hidden
    bool set_term_access(app_reference application, term_accesses access);
    bool set_app_coll_data(app_reference application, int count, const app_key_words &words);
    bool set_other_data(app_reference application, const t_qev_appli_data &declared);
    bool set_app_key_position(app_reference application, const app_key_positions &positions);

    // The maintenance walk: the next external application behind the last one, most_applications at the end.
    int mnt_next();
    bool in_maintenance() const { return in_maintenance_; }

    // The copy on the standby CPU, where an application that runs is app_waiting. majInfoCpuSec answers the
    // index, or `unknown` when the table is full.
    bool getInfoCpuSec(app_reference application, t_qev_sec_appli_data &copy) const;
    int majInfoCpuSec(const t_qev_sec_appli_data &copy);
    bool updateSecState(app_reference application, t_qev_app_state state);

    // The lists that sets show (phone_app_lists.h). select_app_list appends, and answers the list's length.
    int select_app_list(t_qev_app_list &list, const t_app_list_data &wanted) const;
    int get_app_list_nb(const t_app_list_data &wanted) const;  // a search by key word counts 0
    int get_displayed_app_nb(int cos, typterm type) const;

  private:
    t_qev_appli_data *entry(const app_reference &application) const;
    int index_of(const t_qev_appli_data *application) const;
    t_qev_appli_data *get_empty_entry();
    void delete_entry(t_qev_appli_data &application);
    QevAppUID get_a_uid();
    void set_sec_uid(QevAppUID last);

    remanent_table<t_qev_appli_data> entries_;
    QevAppUID next_uid_ = 1;
    int maintenance_cursor_ = 0;
    bool in_maintenance_ = true;
};
inline t_qev_app qev_app;

// The soft keys of the applications of qev_app, under the same indexes.
struct t_qev_app_sfk : remanent_table<t_qev_appli_sfk_data> {
    bool allocate() { return remanent_table::allocate(0, most_applications - 1); }

    // Asked by the running exchange.

    // Gives all labels of an application the languages and short names of its own names.
    void copy_info_lang(int index);
    // Fills the empty labels of the first seven soft keys with the application's key; false if there was one.
    bool verify_label_present(int index, int languages);
};
inline t_qev_app_sfk qev_app_sfk;
