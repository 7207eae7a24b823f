// What follows from the type by which the management created a station: how it is handled, which model its
// set then is, and how it is reached.
#pragma once

#include <algorithm>
#include <iterator>

#include "terminals/type.h"

// How a station is reached when it is on no line of its own.
enum class connection : std::uint8_t { line, radio, outside, network, companion };

struct managed_type {
    typterm managed, handled, model;
    connection by = connection::line;
};
inline constexpr managed_type managed_types[] = {
    {95, 95, 95, connection::radio},
    {112, 95, 112, connection::radio},
    {115, 115, 115, connection::radio},
    {121, 73, 121},
    {122, 73, 122},
    {123, 74, 123},
    {124, 75, 124},
    {125, 77, 125},
    {127, 73, 127, connection::radio},
    {128, 74, 128, connection::radio},
    {129, 75, 129, connection::radio},
    {130, 77, 130, connection::radio},
    {133, 77, 125, connection::companion},
    {134, 73, 122, connection::network},
    {135, 74, 123, connection::network},
    {136, 75, 124, connection::network},
    {137, 77, 125, connection::network},
    {138, 115, 138, connection::radio},
    {139, 77, 125},
    {140, 77, 125, connection::network},
    {141, 77, 125},
    {145, 145, 145, connection::outside},
    {148, 147, 147, connection::network},
    {150, 149, 149, connection::network},
    {152, 151, 151, connection::network},
    {153, 151, 153},
    {154, 151, 153, connection::network},
    {155, 155, 155, connection::network},
    {156, 147, 147, connection::network},
    {157, 147, 147},
};

// A type that has no row is handled as it is.
constexpr managed_type managed_type_of(typterm managed) {
    const auto *known = std::find_if(std::begin(managed_types), std::end(managed_types),
                                     [managed](const managed_type &type) { return type.managed == managed; });
    return known == std::end(managed_types) ? managed_type{managed, managed, managed} : *known;
}
