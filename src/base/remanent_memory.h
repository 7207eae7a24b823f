// Remanent memory: the records of the exchange's model, zeroed, kept until the process ends or they are given
// back. An exhausted memory is a null answer that the caller reports, never an exception.
#pragma once

#include <algorithm>
#include <climits>
#include <cstddef>
#include <cstdlib>
#include <new>
#include <type_traits>

// How many more requests are granted. A test lowers it to see how its subject goes on without memory.
inline long newtel_grants = LONG_MAX;

// Allocates `count` zeroed records; null when memory is exhausted. Small blocks are not reused once freed.
void *remanent_block(std::size_t count, std::size_t size);
void give_back_remanent_block(void *block);

// Whether a new T is all zero, so that zeroed memory needs no constructor. Tested on the first T made.
template <class T>
bool starts_as_zero() {
    if constexpr (std::is_trivially_default_constructible_v<T>) return true;
    static const bool zero = [] {
        auto *sample = static_cast<unsigned char *>(std::calloc(1, sizeof(T)));
        if (sample == nullptr) return false;
        new (sample) T();
        const bool is_zero =
            std::all_of(sample, sample + sizeof(T), [](unsigned char byte) { return byte == 0; });
        std::free(sample);
        return is_zero;
    }();
    return zero;
}

template <class T>
T *newtel(std::size_t count = 1) {
    static_assert(std::is_trivially_destructible_v<T>, "remanent records are never destroyed");
    static_assert(alignof(T) <= alignof(std::max_align_t));
    if (newtel_grants <= 0) return nullptr;
    --newtel_grants;
    // Pages that nobody touches cost nothing: most tables are allocated for the largest installation.
    T *records = static_cast<T *>(remanent_block(std::max<std::size_t>(count, 1), sizeof(T)));
    if (records != nullptr && !starts_as_zero<T>())
        for (std::size_t i = 0; i < count; ++i) new (records + i) T();
    return records;
}

template <class T>
void freetel(T *records) {
    give_back_remanent_block(records);
}
