/*
 * Splits the bytes of a transaction into its changes, and refuses the whole when one of them is
 * impossible. read_changes() copies each header out, has its numbers and then its name checked,
 * and takes name and rows off the front until nothing is left. Names are copied, but first_byte
 * points into the transaction, which must outlive the answer.
 */
#include "sql/journal_changes.h"

#include <algorithm>
#include <cstring>

namespace {

bool has_sound_numbers(const change_header &change) {
    if (change.action > change_action::based_on_file || change.first_row < 0) return false;
    const bool names_file = change.rows == 1 && change.row_length == sizeof(file_checksum);
    if (change.action == change_action::based_on_file) return names_file;
    if (change.action == change_action::abandoned) return change.rows == 0;
    if (change.action != change_action::changed_rows)
        return (change.rows == 0 || names_file) && change.first_row <= UINT16_MAX;
    // Reckoned in 64 bits, so that first row 2147483646 with one row gives 2147483647 and does not
    // wrap before it is found too large.
    return change.rows > 0 && change.row_length > 0 &&
           (std::int64_t{change.first_row} + change.rows) * change.row_length <= largest_table;
}

// The name becomes that of a file.
bool is_sound_name(std::string_view name) {
    return !name.empty() &&
           std::none_of(name.begin(), name.end(), [](char c) { return c == '/' || c == '\0'; });
}

}  // namespace

std::optional<std::vector<journal_change>> read_changes(std::string_view transaction) {
    std::vector<journal_change> changes;
    while (!transaction.empty()) {
        change_header header;
        if (transaction.size() < sizeof header) return {};
        std::memcpy(&header, transaction.data(), sizeof header);
        transaction.remove_prefix(sizeof header);
        if (!has_sound_numbers(header)) return {};

        // The checks above leave no negative `rows`, so the cast keeps its value.
        const std::size_t length =
            header.name_length + static_cast<std::size_t>(header.rows) * header.row_length;
        const std::string_view name = transaction.substr(0, header.name_length);
        if (transaction.size() < length || !is_sound_name(name)) return {};
        changes.push_back(
            {header, std::string(name), reinterpret_cast<const std::uint8_t *>(name.data() + name.size())});
        transaction.remove_prefix(length);
    }
    return changes;
}
