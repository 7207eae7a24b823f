#include "sql/table_image.h"

#include <algorithm>
#include <cstring>

table_image::table_image(std::shared_ptr<const table_definition> definition)
    : table_image(definition, {}, 0) {}

table_image::table_image(std::shared_ptr<const table_definition> definition, std::vector<std::uint8_t> rows,
                         std::uint32_t expected_rows)
    : definition_(std::move(definition)), bytes_(std::move(rows)), row_length_(definition_->row_length()) {
    for (const column_definition &column : definition_->columns)
        if (column.marks & unique) key_.push_back(column);
    end_ = static_cast<std::int32_t>(bytes_.size() / row_length_);
    bytes_.resize(static_cast<std::size_t>(end_) * row_length_);
    lost_rows_ = expected_rows - static_cast<std::uint32_t>(end_);
    for (std::int32_t i = 0; i < end_; ++i) live_rows_ += *at(i) != deleted_row;
}

const std::uint8_t *table_image::row(std::int32_t number) const {
    if (number < 0 || number >= end_ || *at(number) == deleted_row) return nullptr;
    return at(number);
}

int table_image::compare_keys(const std::uint8_t *left, const std::uint8_t *right,
                              std::size_t columns) const {
    for (std::size_t i = 0; i < columns; ++i)
        if (const int difference = compare_column(key_[i], left, right)) return difference;
    return 0;
}

bool table_image::precedes(std::int32_t left, std::int32_t right) const {
    const int difference = compare_keys(at(left), at(right), key_.size());
    return difference != 0 ? difference < 0 : left < right;
}

const std::vector<std::int32_t> &table_image::order() const {
    if (!ordered_) {
        order_.clear();
        if (!key_.empty()) {
            order_.reserve(live_rows_);
            for (std::int32_t i = 0; i < end_; ++i)
                if (*at(i) != deleted_row) order_.push_back(i);
            const auto by_key = [this](std::int32_t left, std::int32_t right) {
                return precedes(left, right);
            };
            if (!std::is_sorted(order_.begin(), order_.end(), by_key))
                std::sort(order_.begin(), order_.end(), by_key);
        }
        ordered_ = true;
    }
    return order_;
}

bool table_image::take_order(std::vector<std::int32_t> order) {
    const std::size_t expected = key_.empty() ? 0 : live_rows_;
    const bool fits =
        order.size() == expected &&
        std::all_of(order.begin(), order.end(), [this](std::int32_t i) { return row(i) != nullptr; }) &&
        std::adjacent_find(order.begin(), order.end(), [this](std::int32_t left, std::int32_t right) {
            return !precedes(left, right);
        }) == order.end();
    if (!fits) return false;
    order_ = std::move(order);
    ordered_ = true;
    return true;
}

std::vector<std::int32_t> table_image::find(const std::uint8_t *sample, int columns) const {
    const std::size_t compared = std::min<std::size_t>(std::max(columns, 0), key_.size());
    std::vector<std::int32_t> found;
    if (compared == 0) {
        for (std::int32_t i = 0; i < end_; ++i)
            if (*at(i) != deleted_row) found.push_back(i);
        return found;
    }
    const auto first = std::partition_point(order().begin(), order().end(), [&](std::int32_t number) {
        return compare_keys(at(number), sample, compared) < 0;
    });
    const auto last = std::partition_point(first, order().end(), [&](std::int32_t number) {
        return compare_keys(at(number), sample, compared) == 0;
    });
    found.assign(first, last);
    std::sort(found.begin(), found.end());
    return found;
}

bool table_image::key_taken(const std::uint8_t *row, std::int32_t number) const {
    if (key_.empty() || order().empty()) return false;
    // Most tables are filled in the order of their key.
    if (compare_keys(at(order_.back()), row, key_.size()) < 0) return false;
    auto place = std::partition_point(order_.begin(), order_.end(), [&](std::int32_t other) {
        return compare_keys(at(other), row, key_.size()) < 0;
    });
    if (place != order_.end() && *place == number) ++place;
    return place != order_.end() && compare_keys(at(*place), row, key_.size()) == 0;
}

void table_image::put(std::int32_t number, const std::uint8_t *row) {
    const auto place_in_order = [this](std::int32_t wanted) {
        if (order_.empty() || precedes(order_.back(), wanted)) return order_.end();
        return std::partition_point(order_.begin(), order_.end(),
                                    [&](std::int32_t other) { return precedes(other, wanted); });
    };
    const std::size_t place = static_cast<std::size_t>(number) * row_length_;
    const bool was_live = number < end_ && *at(number) != deleted_row;
    const bool order_stays =
        !ordered_ || key_.empty() || (was_live && row && compare_keys(at(number), row, key_.size()) == 0);

    if (was_live && !order_stays) order_.erase(place_in_order(number));
    if (number >= end_) {
        bytes_.resize(place + row_length_, 0);
        for (; end_ <= number; ++end_) bytes_[static_cast<std::size_t>(end_) * row_length_] = deleted_row;
    }
    if (row) {
        std::memcpy(&bytes_[place], row, row_length_);
        bytes_[place] = live_row;
        if (!order_stays) order_.insert(place_in_order(number), number);
    } else {
        bytes_[place] = deleted_row;
    }
    live_rows_ += (row != nullptr) - was_live;
}
