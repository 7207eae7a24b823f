#pragma once

#include <cstring>
#include <initializer_list>

#include "base/fixed_file.h"
#include "base/incidents.h"

// The payload of an incident that carries numbers of one width: payload_of<std::int32_t>({id, column,
// value}).
template <class Number>
t_infos_inc payload_of(std::initializer_list<Number> numbers) {
    t_infos_inc payload;
    fixed_record record(sizeof payload.bytes);
    record.put<Number>(0, numbers);
    std::memcpy(payload.bytes, record.data(), record.size());
    return payload;
}
