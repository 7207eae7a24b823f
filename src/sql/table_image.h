// The rows of one table in memory, and their order by the unique key.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "sql/store.h"

constexpr std::uint8_t live_row = 0, deleted_row = 0xFF;  // a row's first byte

class table_image final : public table_rows {
  public:
    explicit table_image(std::shared_ptr<const table_definition> definition);
    // With the rows of a data file, deleted ones included; a part of a row at the end is left out. The file
    // should have had `expected_rows`.
    table_image(std::shared_ptr<const table_definition> definition, std::vector<std::uint8_t> rows,
                std::uint32_t expected_rows);

    const table_definition &definition() const override { return *definition_; }
    std::int32_t end() const override { return end_; }
    const std::uint8_t *row(std::int32_t number) const override;
    std::int32_t live_rows() const override { return live_rows_; }
    std::vector<std::int32_t> find(const std::uint8_t *sample, int columns) const override;

    // Whether a live row other than `number` has the unique key of `row`.
    bool key_taken(const std::uint8_t *row, std::int32_t number) const;

    // Makes `row` the row of that number; null deletes it. A number from end() on makes the table longer;
    // rows that nobody gave are deleted ones. Asks no uniqueness.
    void put(std::int32_t number, const std::uint8_t *row);

    // How many rows the data file has lost; not 0 until the table is recovered, whatever is written to it.
    std::uint32_t lost_rows() const { return lost_rows_; }

    int row_length() const { return row_length_; }
    const std::vector<std::uint8_t> &bytes() const { return bytes_; }
    // Live rows by unique key, equal ones by number.
    const std::vector<std::int32_t> &order() const;
    // Takes over an order that was kept in a file, when it is that of these rows.
    bool take_order(std::vector<std::int32_t> order);

  private:
    const std::uint8_t *at(std::int32_t number) const {
        return bytes_.data() + static_cast<std::size_t>(number) * row_length_;
    }
    int compare_keys(const std::uint8_t *left, const std::uint8_t *right, std::size_t columns) const;
    bool precedes(std::int32_t left, std::int32_t right) const;

    std::shared_ptr<const table_definition> definition_;
    std::vector<column_definition> key_;
    std::vector<std::uint8_t> bytes_;
    int row_length_;
    std::uint32_t lost_rows_ = 0;
    std::int32_t end_ = 0, live_rows_ = 0;
    // Made when first needed: a table that is only walked never sorts.
    mutable std::vector<std::int32_t> order_;
    mutable bool ordered_ = false;
};
