// Conferences of media gateways: how many, and for how many parties each, by the code that their main board
// is configured with.
#pragma once

struct conference_size {
    int count, parties;
};
inline constexpr conference_size conferences_of_gateways[] = {{0, 0}, {1, 7},  {1, 15}, {1, 30},
                                                              {2, 7}, {2, 15}, {3, 7},  {4, 7}};

// Null for a code that does not exist.
constexpr const conference_size *getConfNumNConfSize(int code) {
    return code >= 0 && code < 8 ? &conferences_of_gateways[code] : nullptr;
}
