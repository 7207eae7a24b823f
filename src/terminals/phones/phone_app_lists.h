// The ordered lists of applications that an IP phone shows, chosen by t_qev_app::select_app_list, and the
// masks that tell the sets whom a change of the table concerns.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "terminals/phones/phone_apps.h"

// Asked by the running exchange.
enum app_list_kind : std::uint8_t {
    displayed_apps,
    reachable_apps,
    reachable_external_apps,
    apps_with_key_word,  // the only list that comes sorted
    apps_on_soft_keys,   // in a call state
};

struct t_app_list_data {
    app_list_kind kind = displayed_apps;
    int cos = 0;
    typterm type = 151;           // model C on a JQ link
    std::string_view key_word{};  // for apps_with_key_word
    int call_state = 0;           // for apps_on_soft_keys
};

struct t_qev_app_list_elt {
    int index;  // in qev_app
    string6 key;
    std::uint16_t priority, second_priority;
    int arrival;  // decides among equal priorities
};

enum t_qev_app_sort_order { by_priority, by_second_priority };

// Positions count from 0, in the order of the list. The cursor starts on the first.
class t_qev_app_list {
  public:
    static constexpr int none = 255;

    // Appends; a list that holds most_applications takes no more.
    void insert(int index, std::uint16_t priority, std::uint16_t second_priority, const string6 &key);
    // Takes out the application of that index; a cursor on it goes to the one before.
    void remove(int index);
    // Ascending; equal priorities stay in the order of insertion. The cursor ends on the last.
    void sort(t_qev_app_sort_order order);
    int elt_priority(int position) const;  // the one that was last sorted by

    int cursor() const { return cursor_; }
    int next();         // the new cursor: `none` behind the last, and from there the first again
    int goTo(int nth);  // counts from 1; 0, or -1 when the list is shorter
    int has_this_app_as_elt(std::string_view key) const;  // counts from 1; 0 when it is not in the list

    int size() const { return static_cast<int>(elements_.size()); }
    const std::vector<t_qev_app_list_elt> &elements() const { return elements_; }

  private:
    std::vector<t_qev_app_list_elt> elements_;
    int cursor_ = 0, arrivals_ = 0;
    t_qev_app_sort_order order_ = by_priority;
};

// Masks with a bit for each class of service, or for each term_access.
constexpr std::uint32_t BuildAppTermCatBitmapDiff(int cos) {
    return cos >= 0 && cos < phone_classes ? 1U << cos : 0;
}
constexpr std::uint32_t BuildAllAppCatPosBitmapDiff() { return 0xFFFFFFFF; }
std::uint32_t BuildAppCatPosBitmapDiff(const app_key_positions &positions);  // the classes that offer it
inline std::uint32_t BuildTermAccessBitmapDiff(term_accesses access) { return access.to_ulong(); }
