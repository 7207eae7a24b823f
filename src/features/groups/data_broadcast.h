// How the exchange tells others of changes in its management data: how often, and which objects.
#pragma once

#include "base/remanent_table.h"

struct data_broadcast {
    std::int16_t normalPolling = 10, bufferTimer = 10, dynamicTimer = 60;  // seconds
    std::int16_t maxLogFile = 20, dynThresLogFile = 50;
    std::int16_t broadcastArea = -1;
};
inline data_broadcast data_broadcast_settings;

// By object of the management; the two half bytes say to whom it is told.
inline bounded_array<std::uint8_t, 0, 700> ObjBroadcastAuth;

// Step: reads BROADCAST and fills data_broadcast_settings and ObjBroadcastAuth.
void inibroadcast();

// Asked by the running exchange.

// The objects that are authorised together form a family. Each pair of a family and one of its objects has an
// index; behind the last one stands a pair of zeros.
constexpr int broadcast_pairs = 78;
int GetObjectFamily(int pair);
int GetObjectId(int pair);
int GetCellule(int family);  // its first pair, -1 when there is none
