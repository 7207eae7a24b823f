/*
 * Pins down which numeric terminal types each classifying predicate accepts, and how management
 * codes map to types and back. One test walks a table that pairs a predicate with its complete
 * expected set, puts the codes 0 to 255 to it and compares the two sets, so a code too many fails
 * just as a missing one does. The other test converts management codes to types and back again.
 * Both build their expected sets with the same range helper, and neither needs the other to have
 * run.
 */
#include "terminals/type.h"

#include <gtest/gtest.h>

#include <set>

namespace {

// When a predicate starts or stops accepting a type, the row for it has to change with it, or the
// comparison fails.
struct question {
    const char *name;
    // A plain function pointer: what goes in must take one typterm and return bool, so queries
    // with a second argument need one of the wrappers below.
    bool (*asks)(typterm);
    std::set<int> accepted;
};

// Ranges as they are easiest compared: {first, last} pairs.
std::set<int> codes(std::initializer_list<std::pair<int, int>> ranges) {
    // Both ends of a pair count, so {{32, 33}, {37, 37}} gives 32, 33 and 37. The set sorts the
    // codes and drops repeats, which makes the order of the pairs and any overlap harmless. A pair
    // whose last lies below its first adds nothing.
    std::set<int> all;
    for (const auto &[first, last] : ranges)
        for (int code = first; code <= last; ++code) all.insert(code);
    return all;
}

// The wrappers fix the second argument of has_flag or jq_visu, so that a single flag can be asked
// like any other predicate in the table.
bool sends(typterm type) { return has_flag(type, sends_texts); }
bool lists(typterm type) { return has_flag(type, lists_messages); }
bool reads_calls(typterm type) { return has_flag(type, large_display); }
// Not a weaker form of reads_calls: the two accept no common type. The table has 74 and 75 here,
// and 76 to 78 among those with large_display.
bool may_read_calls(typterm type) { return has_flag(type, small_display); }
bool has_keys_for_agents(typterm type) { return has_flag(type, has_agent_keys); }
bool calls_by_functions(typterm type) { return has_flag(type, has_function_keys); }
bool shows(typterm type) { return jq_visu(type, false); }
// Passing true widens the answer: the table expects what shows accepts and also 75, 115 and 145.
bool may_show(typterm type) { return jq_visu(type, true); }

// The preprocessor splits macro arguments at commas, even inside braces, so {{12, 12}} arrives in
// two pieces; __VA_ARGS__ joins them again. #question turns the name of the predicate into the
// text for the failure message.
#define ASK(question, ...) \
    { #question, question, codes(__VA_ARGS__) }
// A set is written out in full even where it is the union of others: isJQ_KKWE expects 73, 121,
// 122 and 127, which are the codes of isCordJQ_KKWE and isCordlessJQ_KKWE together. Similar rows
// may differ by a single code, so they can't be swapped: Poste_Y390_sans_cds leaves out 106, which
// isY390Station has, and isIP_phone_original leaves out 154, which isIP_phone has.
const question questions[] = {
    ASK(isAnalogStation, {{12, 12}}),
    ASK(isAnalogVoiceMailStation, {{30, 30}, {38, 38}}),
    ASK(isAnalog, {{12, 12}, {30, 30}, {38, 38}}),
    ASK(isS0Station, {{67, 67}}),
    ASK(Poste_anal_s0, {{12, 12}, {30, 30}, {38, 38}, {67, 67}}),
    ASK(isK780Station, {{32, 33}, {37, 37}}),
    ASK(isY390Station, {{102, 106}}),
    ASK(Poste_Y390_sans_cds, {{102, 105}}),
    ASK(isCordJQ_KKWE, {{73, 73}, {121, 122}}),
    ASK(isCordlessJQ_KKWE, {{127, 127}}),
    ASK(isJQ_KKWE_3G, {{122, 122}, {127, 127}}),
    ASK(isJQ_KKWE, {{73, 73}, {121, 122}, {127, 127}}),
    ASK(isCordJQ_KWE, {{74, 74}, {123, 123}}),
    ASK(isCordlessJQ_KWE, {{95, 95}, {128, 128}}),
    ASK(isJQ_KWE_3G, {{123, 123}, {128, 128}}),
    ASK(isJQ_KWE, {{74, 74}, {95, 95}, {123, 123}, {128, 128}}),
    ASK(isCordJQ_LE, {{75, 75}, {124, 124}}),
    ASK(isCordlessJQ_LE, {{129, 129}}),
    ASK(isJQ_LE_3G, {{124, 124}, {129, 129}}),
    ASK(isJQ_LE, {{75, 75}, {124, 124}, {129, 129}}),
    ASK(isCordJQ_XJ1, {{76, 76}}),
    ASK(isJQ_XJ1, {{76, 76}}),
    ASK(isCordJQ_XJ2, {{77, 77}, {125, 125}}),
    ASK(isCordlessJQ_XJ2, {{130, 130}}),
    ASK(isJQ_XJ2_3G, {{125, 125}, {130, 130}}),
    ASK(isJQ_XJ2, {{77, 77}, {125, 125}, {130, 130}}),
    ASK(isJQ_HE, {{78, 78}}),
    ASK(isCordJQ_3G, {{122, 125}}),
    ASK(isCordlessJQ_3G, {{127, 130}}),
    ASK(isJQ_3G, {{122, 125}, {127, 130}}),
    ASK(isJQ_WKP, {{127, 130}}),
    ASK(isJQ_YDL, {{89, 89}}),
    ASK(isJQ_DWM, {{131, 131}}),
    ASK(isJQ_YDLorDWM, {{89, 89}, {131, 131}}),
    ASK(isJQ_DWM_IP, {{158, 158}}),
    ASK(isQEV_Attendant, {{158, 158}}),
    ASK(isJQ_MtbaLoop, {{109, 109}}),
    ASK(isDECT, {{95, 95}, {112, 112}}),
    ASK(isGAP, {{115, 115}, {138, 138}}),
    ASK(isMobileStation, {{95, 95}, {112, 112}, {115, 115}, {138, 138}}),
    ASK(isCordlessStation, {{95, 95}, {112, 112}, {115, 115}, {127, 130}, {138, 138}}),
    ASK(isJQ, {{73, 78}, {89, 89}, {95, 95}, {109, 109}, {115, 115}, {121, 125}, {127, 131}, {138, 138}}),
    ASK(Poste_kwe, {{73, 74}, {95, 95}, {112, 112}, {115, 115}, {121, 121}, {138, 138}, {145, 145}}),
    ASK(Poste_anal_kwe, {{12, 12},
                         {30, 30},
                         {38, 38},
                         {67, 67},
                         {73, 74},
                         {95, 95},
                         {112, 112},
                         {115, 115},
                         {121, 121},
                         {138, 138},
                         {145, 145}}),
    ASK(isSubdeviceV24Allowed, {{75, 75}, {77, 78}, {87, 87}, {89, 89}, {131, 131}}),
    ASK(isMLA, {{74, 77}, {123, 125}, {147, 154}, {156, 157}}),
    ASK(isQEV_A, {{147, 148}, {156, 157}}),
    ASK(isQEV_B, {{149, 150}}),
    ASK(isQEV_C, {{151, 152}}),
    ASK(isQEV_C_Color, {{153, 154}}),
    ASK(isQEV_All_C, {{151, 154}}),
    ASK(isQEV_MOBIL, {{155, 155}}),
    ASK(isQEVStation, {{147, 157}}),
    ASK(isQEVWithCallbynameORMiniMail, {{147, 157}}),
    ASK(isJQ_QEV, {{147, 147}, {149, 149}, {151, 151}, {153, 153}}),
    ASK(is_fixed_IP_QEV, {{148, 148}, {150, 150}, {152, 152}, {154, 154}, {156, 156}}),
    ASK(isIP_QEV, {{148, 148}, {150, 150}, {152, 152}, {154, 156}}),
    ASK(isQEVStationWithPhysiqKey, {{149, 154}}),
    ASK(isQEVStationWithLabelDir, {{147, 148}, {155, 157}}),
    ASK(isQEVwithoutIAK, {{147, 148}, {155, 157}}),
    ASK(isQEVwithKeyMLA, {{147, 154}, {156, 157}}),
    ASK(isQEV_AssociatedJ356_IP, {{147, 154}, {156, 157}}),
    ASK(isQEVJ365AttendantSet, {{151, 151}, {154, 154}}),
    ASK(isConvTypSetQev, {{73, 77}, {121, 125}, {134, 137}, {147, 154}, {156, 157}}),
    ASK(isIP_phone, {{134, 137}, {140, 140}, {154, 154}, {158, 158}}),
    ASK(isIP_phone_original, {{134, 137}, {140, 140}, {158, 158}}),
    ASK(isIP_Station, {{134, 137}, {140, 140}, {148, 148}, {150, 150}, {152, 152}, {154, 156}, {158, 158}}),
    ASK(isPCMultimedia, {{139, 139}}),
    ASK(is_fixed_JQIP,
        {{134, 137}, {139, 140}, {148, 148}, {150, 150}, {152, 152}, {154, 154}, {156, 156}, {158, 158}}),
    ASK(isSIPExtension, {{159, 159}}),
    ASK(isExternStation, {{142, 142}}),
    ASK(isRemoteExtension, {{145, 145}}),
    ASK(Station_JQ, {{73, 78},
                     {89, 89},
                     {95, 95},
                     {109, 109},
                     {112, 112},
                     {115, 115},
                     {121, 125},
                     {127, 131},
                     {138, 138},
                     {145, 145},
                     {147, 158}}),
    ASK(is_a_sou_term_qev, {{147, 147}, {149, 149}, {151, 151}, {155, 155}, {159, 159}}),
    ASK(shows, {{74, 74}, {76, 77}, {95, 95}, {147, 147}, {149, 149}, {151, 151}, {155, 155}, {159, 159}}),
    ASK(may_show, {{74, 77},
                   {95, 95},
                   {115, 115},
                   {145, 145},
                   {147, 147},
                   {149, 149},
                   {151, 151},
                   {155, 155},
                   {159, 159}}),
    ASK(may_read_calls, {{74, 75}}),
    ASK(reads_calls, {{76, 78}, {90, 90}, {95, 95}, {147, 147}, {149, 149}, {151, 151}, {155, 155}}),
    ASK(lists, {{73, 78},
                {89, 90},
                {95, 95},
                {115, 115},
                {131, 131},
                {138, 138},
                {145, 145},
                {147, 147},
                {149, 149},
                {151, 151},
                {155, 155}}),
    ASK(sends, {{76, 78}, {115, 115}, {147, 147}, {149, 149}, {151, 151}, {155, 155}}),
    ASK(has_text_repertory,
        {{74, 78}, {95, 95}, {115, 115}, {145, 145}, {147, 147}, {149, 149}, {151, 151}, {155, 155}}),
    ASK(has_keys_for_agents,
        {{73, 78}, {89, 89}, {131, 131}, {147, 147}, {149, 149}, {151, 151}, {155, 155}}),
    ASK(calls_by_functions, {{12, 12},
                             {73, 78},
                             {112, 112},
                             {115, 115},
                             {121, 125},
                             {127, 130},
                             {134, 138},
                             {145, 145},
                             {147, 152},
                             {154, 156},
                             {159, 159}}),
    ASK(isWithFictiveAddress, {{133, 141}, {148, 148}, {150, 150}, {152, 152}, {154, 156}, {158, 159}}),
};

// Codes that no row lists, such as 0 or 255, are asked as well, so a predicate that accepts too
// much is caught.
TEST(terminal_type, each_question_accepts_exactly_its_types) {
    for (const question &question : questions) {
        std::set<int> accepted;
        for (int code = 0; code < 256; ++code)
            if (question.asks(static_cast<typterm>(code))) accepted.insert(code);
        // EXPECT_EQ lets the loop go on after a failure, so one run names all the predicates that
        // deviate.
        EXPECT_EQ(accepted, question.accepted) << question.name;
    }
}

TEST(terminal_type, management_codes_are_read_both_ways) {
    std::set<int> known;
    for (int code = 0; code < 256; ++code) {
        // Reset for each code, so that the 12 expected after a failed conversion must have been
        // written by conv_typ_post and can't be left from an earlier round.
        typterm type = 0;
        if (!conv_typ_post(code, &type)) {
            EXPECT_EQ(type, 12) << code;
            continue;
        }
        // Only the return value marks a code as known. Codes such as 12 or 17 to 21 are refused,
        // though the output then holds a type all the same.
        known.insert(code);
        // The way back must give the same code, which also proves that no two known codes share a
        // type.
        EXPECT_EQ(cod_typ_post(type), code);
    }
    // 48 codes in all: 12, then 4, then 32. A new management code has to be added here.
    EXPECT_EQ(known, codes({{0, 11}, {13, 16}, {22, 53}}));
    EXPECT_EQ(cod_typ_post(158), 0);
    // The predicates above don't depend on isTypterm: isMLA and isQEVStation, for example, accept
    // 157 although it is refused here.
    EXPECT_FALSE(isTypterm(157));
    typterm dect = 0;
    EXPECT_TRUE(conv_typ_post(15, &dect));
    EXPECT_EQ(dect, 112);
}

}  // namespace
