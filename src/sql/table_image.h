// The rows of one table in memory, and their order by the unique key.
//
// Rows lie together in chunks that a copy of the table shares until one of the two changes them.
#pragma once

#include <cstdint>
#include <cstring>
#include <functional>
#include <memory>
#include <vector>

#include "sql/row_order.h"
#include "sql/store.h"

constexpr std::uint8_t live_row = 0, deleted_row = 0xFF;  // a row's first byte

class table_image final : public table_rows {
  public:
    explicit table_image(std::shared_ptr<const table_definition> definition, std::uint16_t numbering = 0);

    const table_definition &definition() const override { return *definition_; }
    const std::shared_ptr<const table_definition> &shared_definition() const { return definition_; }
    std::uint16_t numbering() const override { return numbering_; }
    std::int32_t end() const override { return end_; }
    const std::uint8_t *row(std::int32_t number) const override {
        if (number < 0 || number >= end_) return nullptr;
        const std::uint8_t *const row = at(number);
        return *row == deleted_row ? nullptr : row;
    }
    std::int32_t live_rows() const override { return live_rows_; }
    std::vector<std::int32_t> find(const std::uint8_t *sample, int columns) const override;

    // Whether a live row other than `number` has the unique key of `row`.
    bool key_taken(const std::uint8_t *row, std::int32_t number) const;

    // Makes `row` the row of that number; null deletes it. A number from end() on makes the table longer;
    // rows that nobody gave are deleted ones. Asks no uniqueness.
    void put(std::int32_t number, const std::uint8_t *row);

    // Whether both have the same rows at the same places.
    bool equals(const table_image &other) const;

    // The same for one place, of tables whose rows have the same length.
    bool has_same_row(const table_image &other, std::int32_t number) const {
        const std::uint8_t *own = row(number), *others = other.row(number);
        return own && others ? std::memcmp(own, others, row_length_) == 0 : own == others;
    }

    int row_length() const { return row_length_; }
    std::size_t bytes() const { return static_cast<std::size_t>(end_) * row_length_; }
    // The rows from `first` to before `last`, deleted ones included, as they lie: one call for each stretch.
    void stretches(std::int32_t first, std::int32_t last,
                   const std::function<void(const std::uint8_t *, std::size_t)> &take) const;

    // Fills an empty table with the rows of a data file: `read` gives the next bytes, fewer at the end. A
    // part of a row is left out.
    void fill(const std::function<std::size_t(std::uint8_t *, std::size_t)> &read);

    // A damaged table stays so whatever is written to it, and never becomes a data file.
    const table_damage &damage() const override { return damage_; }
    void set_damaged(std::uint32_t lost_rows) { damage_ = {true, lost_rows}; }

    // Live rows by unique key, equal ones by number.
    std::vector<std::int32_t> order() const { return sorted().all(); }
    // Where to find an order that was kept in a file. It is asked for when one is first needed, and taken
    // when it is that of these rows.
    void expect_order(std::function<std::vector<std::int32_t>()> kept) { kept_order_ = std::move(kept); }

  private:
    const std::uint8_t *at(std::int32_t number) const {
        return chunks_[number >> chunk_shift_].get() +
               static_cast<std::size_t>(number & (rows_of_chunk() - 1)) * row_length_;
    }
    std::uint8_t *to_write(std::int32_t number);
    bool is_live(std::int32_t number) const { return *at(number) != deleted_row; }
    std::int32_t rows_of_chunk() const { return 1 << chunk_shift_; }
    void add_chunk();
    // In the header, since every insertion compares.
    int compare_keys(const std::uint8_t *left, const std::uint8_t *right, std::size_t columns) const {
        for (std::size_t i = 0; i < columns; ++i)
            if (const int difference = compare_column(key_[i], left, right)) return difference;
        return 0;
    }
    bool precedes(std::int32_t left, std::int32_t right) const {
        const int difference = compare_keys(at(left), at(right), key_.size());
        return difference != 0 ? difference < 0 : left < right;
    }

    const row_order &sorted() const;
    bool is_order(const std::vector<std::int32_t> &order) const;

    std::shared_ptr<const table_definition> definition_;
    std::vector<column_definition> key_;
    std::vector<std::shared_ptr<std::uint8_t[]>> chunks_;
    int row_length_, chunk_shift_ = 0;
    std::uint16_t numbering_;
    std::int32_t end_ = 0, live_rows_ = 0;
    table_damage damage_;
    // Made when first needed: a table that is only walked never sorts.
    mutable row_order order_;
    mutable bool ordered_ = false;
    std::function<std::vector<std::int32_t>()> kept_order_;
};
