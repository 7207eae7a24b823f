/*
 * Holds a table's rows in chunks of equal size, and its live rows in key order once that is asked
 * for. A row number is split by shift and mask into chunk and place. Changes to stored rows go
 * through to_write, which first gives this table its own copy of a chunk that is shared. sorted
 * builds the order on first use; from then on put keeps it in step, so that find and key_taken can
 * search it.
 */
#include "sql/table_image.h"

#include <algorithm>
#include <bit>
#include <cstring>

namespace {

constexpr int chunk_bytes = 1 << 16;

}  // namespace

table_image::table_image(std::shared_ptr<const table_definition> definition, std::uint16_t numbering)
    : definition_(std::move(definition)), row_length_(definition_->row_length()), numbering_(numbering) {
    for (const column_definition &column : definition_->columns)
        if (column.marks & unique) key_.push_back(column);
    while (row_length_ << (chunk_shift_ + 1) <= chunk_bytes) ++chunk_shift_;
}

// The bytes are left uninitialised, so a row must be written before end_ passes it.
void table_image::add_chunk() {
    chunks_.emplace_back(new std::uint8_t[static_cast<std::size_t>(row_length_) << chunk_shift_]);
}

std::uint8_t *table_image::to_write(std::int32_t number) {
    std::shared_ptr<std::uint8_t[]> &chunk = chunks_[number >> chunk_shift_];
    if (chunk.use_count() > 1) {
        // Keeps the old bytes alive until they are copied, even if the other owners let go
        // meanwhile.
        const std::shared_ptr<std::uint8_t[]> shared = std::move(chunk);
        const std::size_t length = static_cast<std::size_t>(row_length_) << chunk_shift_;
        chunk.reset(new std::uint8_t[length]);
        std::memcpy(chunk.get(), shared.get(), length);
    }
    return const_cast<std::uint8_t *>(at(number));
}

void table_image::stretches(std::int32_t first, std::int32_t last,
                            const std::function<void(const std::uint8_t *, std::size_t)> &take) const {
    while (first < last) {
        // With 512 rows to a chunk, rows 500 to 1100 come as 500-511, 512-1023 and 1024-1099.
        const std::int32_t next = std::min(last, ((first >> chunk_shift_) + 1) << chunk_shift_);
        take(at(first), static_cast<std::size_t>(next - first) * row_length_);
        first = next;
    }
}

bool table_image::equals(const table_image &other) const {
    if (end_ != other.end_ || numbering_ != other.numbering_ || row_length_ != other.row_length_)
        return false;
    for (std::int32_t i = 0; i < end_; ++i)
        if (!has_same_row(other, i)) return false;
    return true;
}

// A chunk that is not filled ends the reading. When the rows end exactly with a chunk, one more
// read gives nothing and leaves a spare chunk, which put uses before it adds another.
void table_image::fill(const std::function<std::size_t(std::uint8_t *, std::size_t)> &read) {
    std::int32_t rows;
    do {
        add_chunk();
        rows = static_cast<std::int32_t>(
            read(chunks_.back().get(), static_cast<std::size_t>(row_length_) << chunk_shift_) / row_length_);
        for (const std::int32_t end = end_ + rows; end_ < end; ++end_) {
            // A damaged mark is taken for the one that it has more bits of.
            if (const std::uint8_t mark = *at(end_); mark != live_row && mark != deleted_row)
                *to_write(end_) = std::popcount(mark) < 4 ? live_row : deleted_row;
            live_rows_ += is_live(end_);
        }
    } while (rows == rows_of_chunk());
}

// Strictly rising order rules out duplicates, so with the right count and only live rows each live
// row is there once. The test for live rows comes before the comparison, which would otherwise
// read at numbers out of range.
bool table_image::is_order(const std::vector<std::int32_t> &order) const {
    const auto follows = [this](std::int32_t left, std::int32_t right) { return !precedes(left, right); };
    return order.size() == static_cast<std::size_t>(live_rows_) &&
           std::all_of(order.begin(), order.end(), [this](std::int32_t i) { return row(i) != nullptr; }) &&
           std::adjacent_find(order.begin(), order.end(), follows) == order.end();
}

// Most tables were filled in the order of their key. For another, the kept order is tried before it is
// sorted.
const row_order &table_image::sorted() const {
    if (ordered_) return order_;
    std::vector<std::int32_t> order;
    for (std::int32_t i = 0; i < end_ && !key_.empty(); ++i)
        if (is_live(i)) order.push_back(i);
    const auto by_key = [this](std::int32_t left, std::int32_t right) { return precedes(left, right); };
    if (!std::is_sorted(order.begin(), order.end(), by_key)) {
        std::vector<std::int32_t> kept = kept_order_ ? kept_order_() : std::vector<std::int32_t>();
        if (is_order(kept))
            order = std::move(kept);
        else
            std::sort(order.begin(), order.end(), by_key);
    }
    order_.clear();
    for (const std::int32_t number : order) order_.append(number);
    ordered_ = true;
    return order_;
}

// Compares only the first `columns` columns of the key, with `sample` laid out like a row. With
// none to compare, all live rows match. The result is in ascending row number, not in key order.
std::vector<std::int32_t> table_image::find(const std::uint8_t *sample, int columns) const {
    const std::size_t compared = std::min<std::size_t>(std::max(columns, 0), key_.size());
    std::vector<std::int32_t> found;
    if (compared == 0) {
        for (std::int32_t i = 0; i < end_; ++i)
            if (is_live(i)) found.push_back(i);
        return found;
    }
    const row_order &order = sorted();
    const auto first =
        order.find([&](std::int32_t number) { return compare_keys(at(number), sample, compared) < 0; });
    const auto end =
        order.find([&](std::int32_t number) { return compare_keys(at(number), sample, compared) <= 0; });
    found = order.between(first, end);
    if (!std::is_sorted(found.begin(), found.end())) std::sort(found.begin(), found.end());
    return found;
}

bool table_image::key_taken(const std::uint8_t *row, std::int32_t number) const {
    if (key_.empty() || sorted().empty()) return false;
    // Most tables are filled in the order of their key.
    if (compare_keys(at(order_.last()), row, key_.size()) < 0) return false;
    const std::vector<std::int32_t> same = find(row, static_cast<int>(key_.size()));
    // The row may keep its own key: for number 7, a find of {7} is free, but {3, 7} is taken.
    return !same.empty() && (same.front() != number || same.size() > 1);
}

void table_image::put(std::int32_t number, const std::uint8_t *row) {
    const auto place_in_order = [this](std::int32_t wanted) {
        if (order_.empty() || precedes(order_.last(), wanted)) return order_.end();
        return order_.find([&](std::int32_t other) { return precedes(other, wanted); });
    };
    for (; end_ <= number; ++end_) {
        if (end_ >> chunk_shift_ == static_cast<std::int32_t>(chunks_.size())) add_chunk();
        if (end_ < number || !row) std::memset(to_write(end_), 0, row_length_);
        *to_write(end_) = deleted_row;
    }
    std::uint8_t *place = to_write(number);
    const bool was_live = *place != deleted_row;
    // A row's place depends on its key and number alone, so a change to other columns leaves the
    // order as it is.
    const bool order_stays =
        !ordered_ || key_.empty() || (was_live && row && compare_keys(place, row, key_.size()) == 0);

    // The search compares the stored bytes, so the old entry must go before they are overwritten,
    // and the new one can be placed only afterwards.
    if (was_live && !order_stays) order_.erase(place_in_order(number));
    if (row) std::memcpy(place, row, row_length_);
    *place = row ? live_row : deleted_row;
    if (row && !order_stays) order_.insert(place_in_order(number), number);
    live_rows_ += (row != nullptr) - was_live;
}
