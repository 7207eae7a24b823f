// Remanent memory: the records of the exchange's model, zeroed, kept until the process ends or they are given
// back. An exhausted memory is a null answer that the caller reports, never an exception.
#pragma once

#include <climits>
#include <cstddef>
#include <cstdlib>
#include <new>
#include <type_traits>

// How many more requests are granted. A test lowers it to see how its subject goes on without memory.
inline long newtel_grants = LONG_MAX;

template <class T>
T *newtel(std::size_t count = 1) {
    static_assert(std::is_trivially_destructible_v<T>, "remanent records are never destroyed");
    static_assert(alignof(T) <= alignof(std::max_align_t));
    if (newtel_grants <= 0) return nullptr;
    --newtel_grants;
    // Pages that nobody touches cost nothing: most tables are allocated for the largest installation.
    T *records = static_cast<T *>(std::calloc(count == 0 ? 1 : count, sizeof(T)));
    if constexpr (!std::is_trivially_default_constructible_v<T>)
        for (std::size_t i = 0; records != nullptr && i < count; ++i) new (records + i) T();
    return records;
}

template <class T>
void freetel(T *records) {
    std::free(records);
}
