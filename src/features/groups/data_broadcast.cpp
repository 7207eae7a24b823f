#include "features/groups/data_broadcast.h"

#include <algorithm>
#include <array>

#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/groups.h"

namespace {

// Objects of the management are numbered from here.
constexpr int first_object = 890000;

// The objects of the families that have others than themselves.
struct object_family {
    std::int16_t family;
    std::array<std::int16_t, 6> objects;  // closed by a zero
};
constexpr object_family larger_families[] = {
    {176, {177, 176, 209}},
    {2, {2, 1, 210}},
    {245, {245, 243, 244, 242}},
    {158, {158, 159}},
    {128, {128, 129}},
    {291, {286, 287, 288}},
    {289, {289, 18}},
    {257, {257, 258, 259, 260, 261, 262}},
};
constexpr std::int16_t single_families[] = {
    480, 37, 81,  118, 127, 150, 152, 157, 151, 14,  40,  53,  54,  12,  13,  256, 263, 239,
    280, 21, 142, 364, 187, 185, 206, 51,  238, 132, 86,  80,  114, 212, 174, 87,  45,  90,
    91,  92, 93,  30,  77,  107, 215, 363, 253, 285, 255, 464, 465, 547, 167, 518, 549};

void authorise(int family, std::uint8_t authorisation) {
    if (std::find(std::begin(single_families), std::end(single_families), family) !=
        std::end(single_families))
        ObjBroadcastAuth[family] = authorisation;
    for (const object_family &larger : larger_families)
        for (const std::int16_t object : larger.objects)
            if (larger.family == family && object != 0) ObjBroadcastAuth[object] = authorisation;
}

bool is_authorisation(int value) { return (value & 0x0F) <= 2 && (value >> 4 & 0x0F) <= 2; }

}  // namespace

void inibroadcast() {
    constexpr std::uint8_t everybody = 0x22;
    data_broadcast &settings = data_broadcast_settings;
    settings = {};
    std::fill(ObjBroadcastAuth.begin(), ObjBroadcastAuth.end(), everybody);
    std::int16_t *const parameters[] = {&settings.normalPolling,   &settings.bufferTimer,
                                        &settings.dynamicTimer,    &settings.maxLogFile,
                                        &settings.dynThresLogFile, &settings.broadcastArea};
    broadcast_table row;
    load_unguarded(row, "BROADCAST", [&] {
        const int parameter = row.param_id;
        const int family = parameter < first_object ? -1 : parameter - first_object;
        if (parameter >= 1 && parameter <= static_cast<int>(std::size(parameters)))
            *parameters[parameter - 1] = row.param_value;
        else if (!ObjBroadcastAuth.contains(family))
            report_inconsistent("BROADCAST", parameter);
        else if (!is_authorisation(row.param_value))
            report_inconsistent("BROADCAST", family);
        else
            authorise(family, static_cast<std::uint8_t>(row.param_value));
    });
}
