/*
 * Loads from BROADCAST how often changes are told and who is told of which object. A low param_id
 * selects one of the settings, while one counted from first_object names a family, whose
 * authorisation is copied to each object paired with it in a constant table. The same table
 * answers questions by pair index: a caller gets the first pair of a family from GetCellule and
 * goes on from there until GetObjectFamily gives another number.
 */
#include "features/groups/data_broadcast.h"

#include <algorithm>

#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/groups.h"

namespace {

// Objects of the management are numbered from here.
constexpr int first_object = 890000;

// Both count from first_object. The objects of a family stand together.
struct family_member {
    std::int16_t family, object;
};
// A caller that walks a family stops at the first pair of another one, so an object added away
// from its family would be missed.
constexpr bounded_array<family_member, 0, broadcast_pairs - 1> table_broadcast = {
    {{480, 480}, {37, 37},   {81, 81},   {176, 177}, {176, 176}, {176, 209}, {2, 2},     {2, 1},
     {2, 210},   {118, 118}, {127, 127}, {150, 150}, {152, 152}, {157, 157}, {151, 151}, {14, 14},
     {40, 40},   {53, 53},   {54, 54},   {12, 12},   {13, 13},   {256, 256}, {263, 263}, {239, 239},
     {280, 280}, {21, 21},   {142, 142}, {364, 364}, {187, 187}, {185, 185}, {206, 206}, {51, 51},
     {245, 245}, {245, 243}, {245, 244}, {245, 242}, {158, 158}, {158, 159}, {238, 238}, {128, 128},
     {128, 129}, {132, 132}, {86, 86},   {80, 80},   {114, 114}, {212, 212}, {174, 174}, {87, 87},
     {45, 45},   {90, 90},   {91, 91},   {92, 92},   {93, 93},   {30, 30},   {77, 77},   {107, 107},
     {291, 286}, {291, 287}, {291, 288}, {215, 215}, {363, 363}, {253, 253}, {285, 285}, {289, 289},
     {289, 18},  {255, 255}, {257, 257}, {257, 258}, {257, 259}, {257, 260}, {257, 261}, {257, 262},
     {464, 464}, {465, 465}, {547, 547}, {167, 167}, {518, 518}, {549, 549}}};

// Goes through the whole table: a value for family 245 reaches objects 245, 243, 244 and 242. A
// number that is no family matches nothing.
void authorise(int family, std::uint8_t authorisation) {
    for (const family_member &member : table_broadcast)
        if (member.family == family) ObjBroadcastAuth[member.object] = authorisation;
}

// Each half byte may be 0 to 2, so 0x21 passes and 0x13 does not.
bool is_authorisation(int value) { return (value & 0x0F) <= 2 && (value >> 4 & 0x0F) <= 2; }

}  // namespace

int GetObjectFamily(int pair) {
    // The index just behind the table is allowed and gives 0, which ends a walk through the last
    // family without a check of the index.
    return pair == broadcast_pairs ? 0 : first_object + table_broadcast[pair].family;
}
int GetObjectId(int pair) {
    return pair == broadcast_pairs ? 0 : first_object + table_broadcast[pair].object;
}

int GetCellule(int family) {
    for (int pair = 0; pair < broadcast_pairs; ++pair)
        if (GetObjectFamily(pair) == family) return pair;
    return -1;
}

void inibroadcast() {
    constexpr std::uint8_t everybody = 0x22;
    data_broadcast &settings = data_broadcast_settings;
    settings = {};
    // Set before the rows are read, so that an object without a row of its family keeps this
    // value.
    std::fill(ObjBroadcastAuth.begin(), ObjBroadcastAuth.end(), everybody);
    // The order is the numbering of the rows: param_id 1 is normalPolling and 6 is broadcastArea.
    std::int16_t *const parameters[] = {&settings.normalPolling,   &settings.bufferTimer,
                                        &settings.dynamicTimer,    &settings.maxLogFile,
                                        &settings.dynThresLogFile, &settings.broadcastArea};
    broadcast_table row;
    load_rows(row, "BROADCAST", [&] {
        const int parameter = row.param_id;
        // 890245 becomes 245. A number below first_object becomes -1, which is outside
        // ObjBroadcastAuth and so is reported unless it names a setting.
        const int family = parameter < first_object ? -1 : parameter - first_object;
        if (parameter >= 1 && parameter <= static_cast<int>(std::size(parameters)))
            *parameters[parameter - 1] = row.param_value;
        else if (!ObjBroadcastAuth.contains(family))
            report_inconsistent("BROADCAST", parameter);
        else if (!is_authorisation(row.param_value))
            report_inconsistent("BROADCAST", family);
        else
            authorise(family, byte(row.param_value));
    });
}
