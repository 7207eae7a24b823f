// The internal applications and the sets that have them; one application; then the table of all: looking up,
// declaring, changing, the copy on the standby CPU, and the soft keys.
#include "terminals/phones/phone_apps.h"

#include <algorithm>

#include "base/byte.h"

namespace {

// Each kind of set gives the bit of its number in term_access, so {qev_a_ip, qev_a}, numbers 0 and
// 4, becomes 0x11. These bits must match the positions in term_accesses, to which the masks are
// converted.
constexpr unsigned these(std::initializer_list<term_access> sets) {
    unsigned mask = 0;
    for (const term_access set : sets) mask |= 1U << set;
    return mask;
}
constexpr unsigned all_sets = (1U << no_term_access) - 1;
constexpr unsigned a_sets = these({qev_a_ip, qev_a}), b_sets = these({qev_b_ip, qev_b}),
                   c_sets = these({qev_c_ip, qev_c}), color_sets = these({qev_color_ip, qev_color}),
                   mobile_sets = these({qev_mobile});
// The mobile set is in neither mask, because its access does not depend on a link:
// reset_term_access_for leaves it as it was.
constexpr unsigned sets_on_jq = these({qev_a, qev_b, qev_c, qev_color}),
                   sets_on_ip = these({qev_a_ip, qev_b_ip, qev_c_ip, qev_color_ip});

struct internal_application {
    std::string_view name;
    unsigned sets = all_sets;
};

// By their number, from 1 on.
constexpr internal_application int_app_ids[unknown_internal_application] = {
    {"SETTI"},
    {"REDIA", all_sets & ~a_sets},
    {"APPMT", all_sets & ~a_sets},
    {"SLOCK"},
    {"TEXTO", all_sets & ~a_sets},
    {"FORWD"},
    {"NOANS"},
    {"LOGON", c_sets | color_sets},
    {"WHOAM", a_sets},
    {"REPER", mobile_sets},
    {"BOSSA", mobile_sets},
    {"SERVI", color_sets},
    {"PLGOT", color_sets},
    {"INFOM", color_sets},
    {"?????"},
};

// A key that is not internal gets number 15, whose row closes the list, so the subtraction stays
// within the array for any key.
term_accesses get_int_app_term_access(std::string_view key) {
    return int_app_ids[get_internal_application_identity(key) - 1].sets;
}

// Searches in the order of the indexes, so the lowest index wins. The pointer leads into the table
// itself: callers change the entry through it, and index_of computes the index from it.
template <class Test>
t_qev_appli_data *first_of(const remanent_table<t_qev_appli_data> &entries, Test test) {
    t_qev_appli_data *found = std::find_if(entries.begin(), entries.end(), test);
    return found == entries.end() ? nullptr : found;
}

}  // namespace

string6 BUILD_INT_APP_ID(int application) {
    const bool known = application >= 1 && application <= unknown_internal_application;
    return known ? string6(int_app_ids[application - 1].name) : string6();
}

string6 BUILD_EXT_APP_ID(const char *name) { return string6(std::string_view(name).substr(0, 12)); }

int get_internal_application_identity(std::string_view key) {
    int number = 1;
    while (number < unknown_internal_application && int_app_ids[number - 1].name != key) ++number;
    return number;
}

// The mobile set is asked for first because it has one bit whatever its link. A type on neither
// link answers no_term_access, which is no valid position in term_accesses, so callers must test
// for it before they index. A set on a link that is none of the three lettered models counts as
// colour.
int get_term_access_bit(typterm type) {
    if (isQEV_MOBIL(type)) return qev_mobile;
    const bool over_ip = isIP_QEV(type);
    if (!over_ip && !isJQ_QEV(type)) return no_term_access;
    if (isQEV_A(type)) return over_ip ? qev_a_ip : qev_a;
    if (isQEV_B(type)) return over_ip ? qev_b_ip : qev_b;
    if (isQEV_C(type)) return over_ip ? qev_c_ip : qev_c;
    return over_ip ? qev_color_ip : qev_color;
}

// One application.

bool t_qev_appli_data::has_user_access(int cos, typterm type) const {
    // The order of the conditions matters: no_term_access is 9 while the bitset ends at 8, so it
    // has to be ruled out before access[set] is read. A cos outside the classes has position 0 and
    // is thereby refused.
    const int set = get_term_access_bit(type);
    return (mao_declared || self_declared) && set != no_term_access && access[set] &&
           get_key_position(cos) != 0;
}

// The search ends at the count or at the first empty word, whichever comes first. So an empty word
// is never found, nor one that stands behind a blank. The kind of set plays no part here, only the
// class of service.
bool t_qev_appli_data::has_key_word(int cos, std::string_view word) const {
    if (!mao_declared && !self_declared) return false;
    for (std::size_t i = 0; i < key_word_count && i < key_words.size() && !key_words[i].empty(); ++i)
        if (key_words[i] == word) return get_key_position(cos) != 0;
    return false;
}

void t_qev_appli_data::set_key_position(int cos, int position) {
    if (cos >= 0 && cos < phone_classes) key_position[cos] = byte(position);
}

// Each mask holds the model's bits on both links, so one call opens or closes both. A model
// outside 0 to 4 changes nothing.
void t_qev_appli_data::set_term_access(int model, bool on) {
    constexpr bounded_array<unsigned, 0, 4> models = {{a_sets, b_sets, c_sets, color_sets, mobile_sets}};
    if (!models.contains(model)) return;
    const term_accesses sets = models[model];
    access = on ? access | sets : access & ~sets;
}

void t_qev_appli_data::reset_term_access_for(t_qev_link_type link) {
    if (link == qev_link_jq) access &= ~sets_on_jq;
    if (link == qev_link_ip || link == qev_link_ip_2) access &= ~sets_on_ip;
}

// The count is held between 0 and the 16 places, and the places behind it are emptied. With a
// count of 2, the words "sun", "rain", "snow" leave only the first two.
void t_qev_appli_data::set_app_coll_data(int count, const app_key_words &words) {
    key_word_count = byte(std::clamp<int>(count, 0, words.size()));
    for (std::size_t i = 0; i < words.size(); ++i) key_words[i] = i < key_word_count ? words[i] : string8();
}

// Leaves uid, state, mao_declared, access and key positions alone. insert_app relies on this to
// keep the keys that the management gave before the server came.
void t_qev_appli_data::set_other_data(const t_qev_appli_data &declared) {
    static_cast<t_qev_mao_appli_data &>(*this) = declared;
    self_declared = declared.self_declared;
    name_count = std::min<std::uint8_t>(declared.name_count, app_languages);
    for (int i = 0; i < name_count; ++i) names[i] = declared.names[i];
    set_app_coll_data(declared.key_word_count, declared.key_words);
    kind = declared.kind;
    display_rank = declared.display_rank;
}

// Looking up.

bool t_qev_app::allocate() {
    // The numbering of uids and the maintenance walk start afresh with the table, so allocating
    // again gives the first application uid 1 once more.
    next_uid_ = 1;
    maintenance_cursor_ = 0;
    in_maintenance_ = true;
    return entries_.allocate(0, most_applications - 1);
}

// An index takes precedence, and the key is searched only without one. The index may be `unknown`:
// -1 is not in the table, so the result of a failed search can be passed on and ends as null.
t_qev_appli_data *t_qev_app::entry(const app_reference &application) const {
    const int index = application.index ? *application.index : get_entry_index(application.key);
    return entries_.contains(index) ? &entries_[index] : nullptr;
}

// The difference of the pointers is the index because the table starts at 0. The pointer must be
// null or lead into entries_.
int t_qev_app::index_of(const t_qev_appli_data *application) const {
    return application == nullptr ? unknown : static_cast<int>(application - entries_.begin());
}

// The test of the uid passes over empty entries, whose key is blank; otherwise a search for a
// blank key would find a free place. An entry that was set to app_free but not yet emptied keeps
// its uid and is still found.
int t_qev_app::get_entry_index(std::string_view key) const {
    return index_of(first_of(entries_, [key](auto &app) { return app.uid != 0 && app.key == key; }));
}

// Uid 0 finds nothing, although empty entries carry it.
int t_qev_app::get_entry_index(QevAppUID uid) const {
    return index_of(first_of(entries_, [uid](auto &app) { return uid != 0 && app.uid == uid; }));
}

QevAppUID t_qev_app::get_app_uid(const string6 &key) const {
    const t_qev_appli_data *app = entry(key);
    return app == nullptr ? 0 : app->uid;
}

bool t_qev_app::is_internal(const string6 &key) const {
    const t_qev_appli_data *app = entry(key);
    return app != nullptr && app->internal;
}

bool t_qev_app::is_displayed(const string6 &key, int cos, typterm type) const {
    const t_qev_appli_data *app = entry(key);
    return app != nullptr && app->is_displayed(cos, type);
}

bool t_qev_app::has_user_access(const string6 &key, int cos, typterm type) const {
    const t_qev_appli_data *app = entry(key);
    return app != nullptr && app->has_user_access(cos, type);
}

int t_qev_app::get_key_position(app_reference application, int cos) const {
    const t_qev_appli_data *app = entry(application);
    return app == nullptr ? 0 : app->get_key_position(cos);
}

// The language is a place in `names`, from 0 to 7, not the language number stored there. A place
// without a name answers an empty description, not null.
const t_qev_app_name *t_qev_app::get_app_name_desc(const string6 &key, int language) const {
    const t_qev_appli_data *app = entry(key);
    return app == nullptr || language < 0 || language >= app_languages ? nullptr : &app->names[language];
}

int t_qev_app::get_running_app_nb() const {
    return static_cast<int>(
        std::count_if(entries_.begin(), entries_.end(), [](auto &app) { return app.runs(); }));
}

// The key is left as it was when no application is waiting.
int t_qev_app::get_app_waiting_for_state(string6 &key) const {
    const t_qev_appli_data *waiting = first_of(entries_, [](auto &app) { return app.state == app_waiting; });
    if (waiting != nullptr) key = waiting->key;
    return index_of(waiting);
}

// Declaring.

// An entry that was merely set free still holds its former application, of which the next must inherit
// nothing.
t_qev_appli_data *t_qev_app::get_empty_entry() {
    t_qev_appli_data *free = first_of(entries_, [](auto &app) { return app.state == app_free; });
    // A uid other than 0 shows that the entry was set free without being emptied. Deleting it also
    // clears the soft keys under its index, which the next application would otherwise show.
    if (free != nullptr && free->uid != 0) delete_entry(*free);
    return free;
}

// Both tables use the same index, so an application and its soft keys must go together. The index
// is tested because the soft keys have an allocation of their own.
void t_qev_app::delete_entry(t_qev_appli_data &application) {
    const int index = index_of(&application);
    application.delete_entry();
    if (qev_app_sfk.contains(index)) qev_app_sfk[index].delete_entry();
}

// Goes from 254 back to 1, so that 0 stays reserved for "none". After 15 comes 16.
void t_qev_app::set_sec_uid(QevAppUID last) {
    constexpr QevAppUID highest = 254;
    next_uid_ = last >= highest ? 1 : last + 1;
}

// The loop ends because 49 entries cannot use up 254 uids. Moving on behind the uid just given
// means that one set free is not given again until the numbers have gone round.
QevAppUID t_qev_app::get_a_uid() {
    while (is_uid_used(next_uid_)) set_sec_uid(next_uid_);
    const QevAppUID uid = next_uid_;
    set_sec_uid(uid);
    return uid;
}

int t_qev_app::insert_app(const t_qev_mao_appli_data &declared) {
    constexpr int table_full = -1, key_is_internal = -2;
    if (t_qev_appli_data *known = entry(declared.key)) {
        if (known->internal) return key_is_internal;
        // Must run even for a known application: one that so far only its server declared now
        // belongs to the management too, and stays in the table when it stops.
        set_mao_declared(index_of(known), true);
        known->key_position = {};
        return index_of(known);
    }
    t_qev_appli_data *app = get_empty_entry();
    if (app == nullptr) return table_full;
    // The internal mark has to be copied before set_mao_declared, which makes an external
    // application app_stopped but leaves an internal one for the lines below. The call goes by
    // index because a search by key passes over the entry while its uid is 0.
    static_cast<t_qev_mao_appli_data &>(*app) = declared;
    set_mao_declared(index_of(app), true);
    app->uid = get_a_uid();
    if (app->internal) {
        app->access = get_int_app_term_access(app->key);
        app->state = app_running;
    }
    return index_of(app);
}

int t_qev_app::insert_app(const t_qev_appli_data &declared) {
    constexpr int refused = -1, table_full = -2;
    t_qev_appli_data *app = entry(declared.key);
    // An application that is suspended, stopped, waiting or set free may be declared by its
    // server; one that runs must leave that state first.
    if (app != nullptr && (app->internal || app->state == app_running)) return refused;
    if (app == nullptr) {
        app = get_empty_entry();
        if (app == nullptr) return table_full;
        app->uid = get_a_uid();
    }
    const int index = index_of(app);
    // A suspended application keeps what it declared before, and only its state changes. In the
    // other cases the declaration is taken over in full, save that key positions from the
    // management take precedence: a 7 given there is not replaced by the server's 1.
    if (app->state != app_suspended) {
        set_other_data(index, declared);
        app->access = declared.access;
        if (!app->mao_declared) app->key_position = declared.key_position;
        set_visibility(index, declared.visible);
    }
    set_state(index, declared.state);
    return index;
}

bool t_qev_app::delete_app(const t_qev_mao_appli_data &declared) {
    // The table is asked as well as the declaration, so an internal application is refused even
    // when the caller marks it as external.
    return !declared.internal && !is_internal(declared.key) && set_mao_declared(declared.key, false);
}

bool t_qev_app::set_mao_declared(app_reference application, bool declared) {
    t_qev_appli_data *app = entry(application);
    if (app == nullptr) return false;
    // Withdrawing an internal application changes nothing but still answers true, since false
    // means that it is not in the table.
    if (app->mao_declared == declared || (app->internal && !declared)) return true;
    app->mao_declared = declared;
    if (declared) {
        if (!app->internal && app->state == app_free) app->state = app_stopped;
    } else if (app->state == app_stopped) {
        // A stopped application has no server, so without the management nothing holds it in the
        // table.
        delete_entry(*app);
    } else if (app->visible && app->self_declared) {
        // The management's key positions end with its declaration, and the position that the
        // server asked for takes their place in all classes.
        app->set_with_app_req_key_position();
    }
    return true;
}

// Changing.

bool t_qev_app::set_state(app_reference application, t_qev_app_state state) {
    t_qev_appli_data *app = entry(application);
    if (app == nullptr) return false;
    // An internal application can only become free or running. An external one can take any state
    // up to app_waiting, but app_suspended only if it runs already: from app_stopped it is
    // refused. A refused state still answers true.
    const bool allowed = state == app_free || state == app_running ||
                         (!app->internal && state <= app_waiting && (state != app_suspended || app->runs()));
    if (!allowed) return true;
    // Must precede the plain assignment: without a declaration by the management the entry is
    // emptied, soft keys included, and its index becomes free.
    if (state == app_stopped && app->runs() && !app->mao_declared)
        delete_entry(*app);
    else
        app->state = state;
    return true;
}

void t_qev_app::set_all_ext_app_state(t_qev_app_state state) {
    // set_state may empty an entry during the walk. That is done in place, so the entries behind
    // it do not move.
    for (const t_qev_appli_data &app : entries_)
        if (app.state != app_free && !app.internal) set_state(index_of(&app), state);
}

bool t_qev_app::set_visibility(app_reference application, bool visible) {
    t_qev_appli_data *app = entry(application);
    if (app != nullptr && (visible || !app->internal)) app->visible = visible;
    return app != nullptr;
}

bool t_qev_app::set_term_access(app_reference application, term_accesses access) {
    t_qev_appli_data *app = entry(application);
    if (app != nullptr) app->access = access;
    return app != nullptr;
}

bool t_qev_app::set_app_coll_data(app_reference application, int count, const app_key_words &words) {
    t_qev_appli_data *app = entry(application);
    if (app != nullptr) app->set_app_coll_data(count, words);
    return app != nullptr;
}

// Options and requested position are taken here because the entry's own set_other_data leaves them
// out.
bool t_qev_app::set_other_data(app_reference application, const t_qev_appli_data &declared) {
    t_qev_appli_data *app = entry(application);
    if (app == nullptr) return false;
    app->set_other_data(declared);
    app->options = declared.options;
    app->requested_key_position = declared.requested_key_position;
    return true;
}

bool t_qev_app::set_app_key_position(app_reference application, int cos, int position) {
    t_qev_appli_data *app = entry(application);
    if (app != nullptr) app->set_key_position(cos, position);
    return app != nullptr;
}

bool t_qev_app::set_app_key_position(app_reference application, const app_key_positions &positions) {
    t_qev_appli_data *app = entry(application);
    if (app != nullptr) app->key_position = positions;
    return app != nullptr;
}

int t_qev_app::mnt_next() {
    // Once the end is reached, further calls answer most_applications again, until allocate
    // restarts the walk.
    while (entries_.contains(++maintenance_cursor_)) {
        const t_qev_appli_data &app = entries_[maintenance_cursor_];
        if (app.state != app_free && !app.internal) return maintenance_cursor_;
    }
    in_maintenance_ = false;
    maintenance_cursor_ = most_applications;
    return maintenance_cursor_;
}

// The standby CPU.

bool t_qev_app::getInfoCpuSec(app_reference application, t_qev_sec_appli_data &copy) const {
    const t_qev_appli_data *app = entry(application);
    if (app == nullptr) return false;
    // Of the names, only the first language is copied.
    copy = {.key = app->key,
            .uid = app->uid,
            .name = app->names[0],
            .self_declared = app->self_declared,
            .mao_declared = app->mao_declared,
            .visible = app->visible,
            .state = app->state,
            .key_position = app->key_position,
            .access = app->access,
            .display_rank = app->display_rank,
            .requested_key_position = app->requested_key_position,
            .key_word_count = app->key_word_count,
            .key_words = app->key_words};
    return true;
}

int t_qev_app::majInfoCpuSec(const t_qev_sec_appli_data &copy) {
    t_qev_appli_data *app = entry(copy.key);
    if (app == nullptr) {
        app = get_empty_entry();
        if (app == nullptr) return unknown;
        app->key = copy.key;
        app->uid = copy.uid;
        // The standby CPU goes on numbering behind the copied uid, so its next application does
        // not get one that was just taken over.
        set_sec_uid(copy.uid);
        // The one name that was copied serves the first seven languages; the eighth stays empty.
        std::fill(app->names.begin(), app->names.end() - 1, copy.name);
        app->self_declared = copy.self_declared;
        app->mao_declared = copy.mao_declared;
        app->key_position = copy.key_position;
        app->visible = copy.visible;
        app->access = copy.access;
        app->display_rank = copy.display_rank;
        app->requested_key_position = copy.requested_key_position;
        app->set_app_coll_data(copy.key_word_count, copy.key_words);
    }
    // This is all that happens to an application already in the table: its other data stay as they
    // are here. It goes by index, which still holds if the entry is emptied.
    updateSecState(index_of(app), copy.state);
    return index_of(app);
}

bool t_qev_app::updateSecState(app_reference application, t_qev_app_state state) {
    // Running, suspended and waiting all become app_waiting. For an internal application set_state
    // refuses that, so it keeps its state.
    return set_state(application, state == app_free || state == app_stopped ? state : app_waiting);
}

// Soft keys.

void t_qev_app_sfk::copy_info_lang(int index) {
    const t_qev_appli_data *app = qev_app.get_appli_data(index);
    if (app == nullptr || !contains(index)) return;
    for (auto &labels : (*this)[index].labels)
        for (int i = 0; i < app->name_count; ++i) {
            // Long names are not touched, so texts already given to the soft keys remain.
            // Languages from name_count on keep what they had.
            labels[i].language = app->names[i].language;
            labels[i].short_name = app->names[i].short_name;
        }
}

bool t_qev_app_sfk::verify_label_present(int index, int languages) {
    constexpr int labelled_soft_keys = 7;
    const t_qev_appli_data *app = qev_app.get_appli_data(index);
    if (app == nullptr || !contains(index)) return false;
    t_qev_appli_sfk_data &soft_keys = (*this)[index];
    bool all_present = true;
    // Goes through all labels instead of stopping at the first empty one, so a single call fills
    // them and a second one answers true. Soft keys that are not present are passed over.
    for (int key = 1; key <= labelled_soft_keys; ++key)
        for (int i = 0; soft_keys.present[key] && i < std::min(languages, app_languages); ++i) {
            t_qev_app_name &label = soft_keys.labels[key][i];
            if (!label.long_name.empty()) continue;
            label.long_name = app->key;
            all_present = false;
        }
    return all_present;
}
