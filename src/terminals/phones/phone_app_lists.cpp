/*
 * Picks the applications that a phone may use, orders them and steps through the result.
 * select_app_list runs its entries through is_chosen, gives each chosen one a priority and inserts
 * it in the list; get_app_list_nb counts with the same test and no list. The list keeps a cursor,
 * which sorting, stepping and removing move, and the order of its last sort, by which elt_priority
 * answers.
 */
#include "terminals/phones/phone_app_lists.h"

#include <algorithm>
#include <tuple>

namespace {

bool is_chosen(const t_qev_appli_data &app, int index, const t_app_list_data &wanted) {
    if (!app.has_user_access(wanted.cos, wanted.type)) return false;
    switch (wanted.kind) {
        case displayed_apps:
            return app.is_displayed(wanted.cos, wanted.type);
        case reachable_apps:
            return true;
        case reachable_external_apps:
            return !app.internal;
        case apps_with_key_word:
            return !app.internal && app.state == app_running && app.has_key_word(wanted.cos, wanted.key_word);
        case apps_on_soft_keys:
            return qev_app_sfk.contains(index) &&
                   qev_app_sfk[index].is_call_state_availabled(wanted.call_state);
    }
    return false;
}

// What only its own server has declared comes behind all that the management has placed.
std::uint16_t priority_of(const t_qev_appli_data &app, int index, const t_app_list_data &wanted) {
    constexpr int behind_all = 255;
    // Reads qev_app_sfk without a check: is_chosen has already made sure that it contains the
    // index.
    if (wanted.kind == apps_on_soft_keys) return qev_app_sfk[index].order;
    const int place = wanted.kind == apps_with_key_word ? 1 : app.get_key_position(wanted.cos);
    // Place 3 becomes 258 for an external application that only its server declared. With a key
    // word the result is 1 or 256, and arrival decides within each group.
    return place + (!app.internal && app.self_declared && !app.mao_declared ? behind_all : 0);
}

int priority_in(t_qev_app_sort_order order, const t_qev_app_list_elt &element) {
    return order == by_second_priority ? element.second_priority : element.priority;
}

}  // namespace

// Adds to the list without emptying it, so the size returned also counts elements that were there
// before.
int t_qev_app::select_app_list(t_qev_app_list &list, const t_app_list_data &wanted) const {
    if (get_term_access_bit(wanted.type) == no_term_access) return 0;
    for (const t_qev_appli_data &app : entries_)
        if (const int index = index_of(&app); is_chosen(app, index, wanted))
            list.insert(index, priority_of(app, index, wanted), app.display_rank, app.key);
    // Other kinds stay in the order of the table until sort is called.
    if (wanted.kind == apps_with_key_word && !wanted.key_word.empty()) list.sort(by_priority);
    return list.size();
}

int t_qev_app::get_app_list_nb(const t_app_list_data &wanted) const {
    if (wanted.kind == apps_with_key_word) return 0;
    return static_cast<int>(std::count_if(entries_.begin(), entries_.end(),
                                          [&](auto &app) { return is_chosen(app, index_of(&app), wanted); }));
}

int t_qev_app::get_displayed_app_nb(int cos, typterm type) const {
    return get_app_list_nb({displayed_apps, cos, type});
}

void t_qev_app_list::insert(int index, std::uint16_t priority, std::uint16_t second_priority,
                            const string6 &key) {
    // A full list drops the newcomer without a report.
    if (size() == most_applications) return;
    // remove does not lower arrivals_, so the number stays unique after a removal, which size()
    // would not.
    elements_.push_back({index, key, priority, second_priority, arrivals_++});
}

void t_qev_app_list::remove(int index) {
    const auto found = std::find_if(elements_.begin(), elements_.end(),
                                    [index](auto &element) { return element.index == index; });
    if (found == elements_.end()) return;
    // Steps back if the element at or before the cursor goes, so that next() skips none: with the
    // cursor at 2, removing 1 or 2 sets it to 1. From 0 it becomes none, and next() starts at 0
    // again.
    if (cursor_ != none && cursor_ >= found - elements_.begin()) cursor_ = cursor_ == 0 ? none : cursor_ - 1;
    elements_.erase(found);
}

void t_qev_app_list::sort(t_qev_app_sort_order order) {
    if (size() < 2) return;
    order_ = order;
    // std::sort may swap elements of equal priority; the arrival number keeps them in order.
    std::sort(elements_.begin(), elements_.end(), [order](auto &a, auto &b) {
        return std::tuple(priority_in(order, a), a.arrival) < std::tuple(priority_in(order, b), b.arrival);
    });
    // From the last element, next() first gives none and then 0.
    cursor_ = size() - 1;
}

int t_qev_app_list::elt_priority(int position) const {
    if (position < 0 || position >= size()) trap();
    return priority_in(order_, elements_[position]);
}

int t_qev_app_list::next() {
    cursor_ = cursor_ == none ? 0 : cursor_ + 1;
    if (cursor_ >= size()) cursor_ = none;
    return cursor_;
}

// nth counts from 1. Outside 1 to most_applications the cursor stays put; within that range but
// past the end it becomes none. Both give -1.
int t_qev_app_list::goTo(int nth) {
    if (nth < 1 || nth > most_applications) return -1;
    cursor_ = nth <= size() ? nth - 1 : none;
    return cursor_ == none ? -1 : 0;
}

// The position counts from 1, as in goTo, so that 0 can mean absent.
int t_qev_app_list::has_this_app_as_elt(std::string_view key) const {
    for (int position = 0; position < size(); ++position)
        if (elements_[position].key == key) return position + 1;
    return 0;
}

std::uint32_t BuildAppCatPosBitmapDiff(const app_key_positions &positions) {
    std::uint32_t mask = 0;
    // A class whose position is 0 adds no bits to the mask.
    for (int cos = 0; cos < phone_classes; ++cos)
        if (positions[cos] != 0) mask |= BuildAppTermCatBitmapDiff(cos);
    return mask;
}
