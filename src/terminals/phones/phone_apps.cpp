#include "terminals/phones/phone_apps.h"

#include <algorithm>

namespace {

constexpr unsigned these(std::initializer_list<term_access> sets) {
    unsigned mask = 0;
    for (const term_access set : sets) mask |= 1U << set;
    return mask;
}
constexpr unsigned all_sets = 0x1FF;

struct own_application {
    std::string_view name;
    unsigned sets = all_sets;
};

// By their number, from 1 on.
constexpr own_application own_applications[] = {
    {"SETTI"},
    {"REDIA", all_sets & ~these({qev_a_ip, qev_a})},
    {"APPMT", all_sets & ~these({qev_a_ip, qev_a})},
    {"SLOCK"},
    {"TEXTO", all_sets & ~these({qev_a_ip, qev_a})},
    {"FORWD"},
    {"NOANS"},
    {"LOGON", these({qev_c_ip, qev_color_ip, qev_c, qev_color})},
    {"WHOAM", these({qev_a_ip, qev_a})},
    {"REPER", these({qev_mobile})},
    {"BOSSA", these({qev_mobile})},
    {"SERVI", these({qev_color_ip, qev_color})},
    {"PLGOT", these({qev_color_ip, qev_color})},
    {"INFOM", these({qev_color_ip, qev_color})},
};

}  // namespace

string6 BUILD_INT_APP_ID(int application) {
    const bool known = application >= 1 && application <= static_cast<int>(std::size(own_applications));
    return known ? string6(own_applications[application - 1].name) : string6();
}

string6 BUILD_EXT_APP_ID(const char *name) { return string6(std::string_view(name).substr(0, 12)); }

int get_term_access_bit(typterm type) {
    constexpr typterm sets[][2] = {{148, qev_a_ip},     {156, qev_a_ip},  {150, qev_b_ip}, {152, qev_c_ip},
                                   {154, qev_color_ip}, {147, qev_a},     {149, qev_b},    {151, qev_c},
                                   {153, qev_color},    {155, qev_mobile}};
    const auto *known =
        std::find_if(std::begin(sets), std::end(sets), [type](auto &s) { return s[0] == type; });
    return known == std::end(sets) ? qev_mobile + 1 : (*known)[1];
}

bool phone_application::has_user_access(int cos, typterm type) const {
    const int set = get_term_access_bit(type);
    return set <= qev_mobile && access[set] && key_position[cos] != 0;
}

int t_qev_app::get_entry_index(std::string_view key) const {
    const auto *known = std::find_if(applications_.begin(), applications_.end(),
                                     [key](const phone_application &app) { return app.key == key; });
    return key.empty() || known == applications_.end() ? unknown
                                                       : static_cast<int>(known - applications_.begin());
}

int t_qev_app::insert_app(const string6 &key, bool internal) {
    if (const int known = get_entry_index(key); known != unknown) {
        if (applications_[known].internal) return is_internal;
        applications_[known].key_position = {};
        return known;
    }
    auto *free = std::find_if(applications_.begin(), applications_.end(),
                              [](const phone_application &app) { return app.key.empty(); });
    if (free == applications_.end()) return table_full;
    *free = {};
    free->key = key;
    free->internal = free->running = internal;
    for (const own_application &own : own_applications)
        if (internal && key == own.name) free->access = own.sets;
    return static_cast<int>(free - applications_.begin());
}

bool t_qev_app::set_app_key_position(std::string_view key, int cos, int position) {
    const int application = get_entry_index(key);
    if (application == unknown) return false;
    if (cos >= 0 && cos < phone_classes)
        applications_[application].key_position[cos] = static_cast<std::uint8_t>(position);
    return true;
}

int t_qev_app::get_key_position(std::string_view key, int cos) const {
    const int application = get_entry_index(key);
    return application == unknown || cos < 0 || cos >= phone_classes
               ? 0
               : applications_[application].key_position[cos];
}

std::vector<const phone_application *> t_qev_app::select_app_list(list_kind kind, int cos,
                                                                  typterm type) const {
    std::vector<const phone_application *> list;
    for (const phone_application &app : applications_)
        if (app.has_user_access(cos, type) && (kind != displayed || app.running) &&
            (kind != reachable_from_outside || !app.internal))
            list.push_back(&app);
    return list;
}
