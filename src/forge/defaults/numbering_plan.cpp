// The numbering plan, the discriminators of outside numbers and the directory.
#include <cstdio>
#include <span>
#include <sstream>
#include <string>
#include <string_view>
#include <vector>

#include "base/is_one_of.h"
#include "forge/countries.h"
#include "forge/defaults/domains.h"
#include "forge/numbering_file.h"
#include "schema/numbering.h"
#include "translator/tsl_status.h"

namespace {

// `local_kind` and what follows it in translator/number_classes.h name the subtypes.
struct plan_number {
    // The three numbers go unchanged into a numbering_record, in this order, followed by the
    // digits.
    std::int16_t type, subtype, info;
    const char *number;
};

// The features' prefixes, as most countries dial them.
struct feature_prefix {
    std::int16_t subtype, info;
    const char *number;
};
// The position in this table ties a code in other_prefixes to its feature. Inserting, removing or
// moving an entry shifts the codes of all the countries listed there, so a new feature belongs at
// the end.
constexpr feature_prefix usual_prefixes[] = {
    {3, 0, "51"},   {3, 1, "52"},   {3, 2, "53"},   {3, 3, "54"},   {3, 4, "41"},   {3, 5, "508"},
    {3, 6, "502"},  {3, 7, "503"},  {3, 8, "481"},  {3, 9, "480"},  {3, 10, "504"}, {3, 11, "45"},
    {3, 13, "505"}, {3, 14, "405"}, {3, 15, "403"}, {3, 16, "42"},  {3, 17, "400"}, {3, 18, "404"},
    {3, 19, "501"}, {3, 20, "484"}, {3, 22, "44"},  {3, 23, "581"}, {3, 24, "582"}, {3, 25, "474"},
    {3, 26, "408"}, {3, 29, "485"}, {3, 30, "486"}, {3, 32, "586"}, {3, 36, "583"}, {3, 39, "490"},
    {3, 40, "495"}, {1, 0, "56"},   {1, 1, "55"},   {2, 0, "#"},    {2, 1, "46"},   {2, 2, "500"},
    {2, 3, "473"},  {2, 4, "43"},   {2, 5, "506"},  {2, 6, "580"},  {2, 10, "472"}, {2, 14, "509"},
    {2, 15, "507"}, {2, 16, "482"}, {2, 17, "587"}, {2, 18, "588"}, {2, 20, "487"}, {2, 24, "570"},
    {2, 28, "483"}, {2, 29, "401"}, {2, 30, "584"}, {2, 31, "585"}, {0, 1, "471"},  {0, 2, "406"},
    {0, 3, "407"},  {0, 5, "402"},  {0, 6, "470"},  {0, 8, "*"},    {0, 13, "409"}, {0, 17, "D34"},
};

// Codes that a country dials, in the order of a table of features; "-" where it has none.
struct country_codes {
    // A row without countries is the fallback. It must be the last one, because of_country returns
    // the last row when no other fits.
    std::initializer_list<int> countries;
    const char *codes;
};

// Prefixes instead of the usual ones.
constexpr country_codes other_prefixes[] = {
    {{belgium}, "*60 *61 *62 *63 *64"},
    {{denmark}, "*21* - - - #21#"},
    {{russia},
     "40 41 42 43 44 45 46 47 48 49 50 51 52 53 54 55 56 57 58 59 60 61 62 63 64 65 66 67 68 69 70 71 72 73 "
     "74 75 76 77 78 79 80 81 82 83 84 85"},
    {{}, ""},
};

// What a country's plan has besides, most of all its services and the way to the attendant.
struct country_numbers {
    // As in country_codes, an empty list of countries marks the fallback row at the end. An empty
    // list of numbers means something else: the country then has no built-in plan at all, not even
    // the usual prefixes.
    std::initializer_list<int> countries;
    std::initializer_list<plan_number> numbers;
};
// These numbers also push out usual prefixes that begin alike: "521" in the row of Brazil removes
// the usual "52", and "*9" of the United Kingdom removes "*". A country of the last row that has
// no prefixes of its own keeps all 60 usual ones and gets 63 numbers in all.
constexpr country_numbers other_numbers[] = {
    {{austria}, {{9, 2, 0, "0"}, {0, 6, 0, "*"}}},
    {{belgium},
     {{8, 2, 0, "11"},
      {8, 1, 0, "*885"},
      {8, 0, 0, "90"},
      {8, 0, 1, "91"},
      {0, 6, 0, "**"},
      {0, 6, 1, "*1"},
      {8, 9, 0, "1600"}}},
    {{denmark}, {{8, 2, 0, "9"}, {9, 2, 0, "0"}, {0, 6, 0, "1"}}},
    {{united_kingdom},
     {{8, 2, 0, "0"},
      {8, 0, 0, "#6"},
      {8, 0, 1, "#7"},
      {9, 2, 0, "9"},
      {9, 5, 0, "*9"},
      {9, 2, 0, "**90"},
      {9, 2, 1, "**91"}}},
    {{italy}, {{8, 2, 0, "9"}, {9, 2, 0, "0"}, {0, 6, 1, "4"}}},
    {{portugal, estonia, lithuania, latvia, luxembourg}, {{8, 2, 0, "9"}, {9, 2, 0, "0"}}},
    {{hungary, poland, czech_republic, slovakia, bulgaria, croatia, argentina}, {{8, 2, 0, "9"}}},
    {{norway}, {{8, 2, 0, "9"}, {8, 0, 0, "*65*"}, {8, 0, 1, "#65*"}, {0, 6, 0, "**"}}},
    {{sweden},
     {{1, 3, 16, "#27#"}, {1, 2, 23, "#23#"}, {8, 0, 0, "*65*"}, {8, 0, 1, "#65*"}, {0, 6, 1, "**"}}},
    {{australia}, {{8, 2, 0, "9"}, {0, 6, 1, "*2"}}},
    {{switzerland}, {{8, 2, 0, "111"}}},
    {{ireland}, {{0, 6, 0, "1"}, {8, 2, 0, "9"}}},
    {{russia}, {{8, 2, 0, "0"}, {9, 2, 0, "9"}, {9, 0, 0, "#"}, {8, 1, 0, "86"}}},
    {{greece}, {}},  // has no plan
    {{romania}, {{8, 2, 0, "9"}, {9, 2, 0, "0"}, {8, 0, 0, "785"}, {8, 0, 1, "786"}, {8, 1, 0, "787"}}},
    {{slovenia}, {{8, 2, 0, "9"}, {9, 2, 0, "0"}, {0, 6, 0, "*#"}}},
    {{finland},
     {{0, 6, 1, "71"},
      {0, 6, 2, "72"},
      {0, 6, 3, "73"},
      {0, 6, 4, "74"},
      {0, 6, 5, "75"},
      {8, 0, 1, "790"},
      {8, 0, 0, "791"},
      {8, 2, 0, "9"}}},
    {{brazil, chile, colombia, mexico, venezuela}, {{8, 2, 0, "9"}, {8, 0, 0, "521"}, {8, 0, 1, "522"}}},
    {{spain}, {{8, 2, 0, "9"}, {8, 0, 0, "5890"}, {8, 0, 1, "5891"}}},
    {{}, {{8, 2, 0, "9"}, {8, 0, 0, "5890"}, {8, 0, 1, "5891"}}},  // everywhere else
};

// Codes dialled during a call.
constexpr std::int16_t suffix_subtypes[] = {0, 7, 1, 2, 3, 4, 5, 6, 8, 9, 10, 11, 12, 13, 14, 11};
// A code belongs to the subtype at the same position in suffix_subtypes, which isn't in numerical
// order: Austria's "2 1 3" gives 2 to subtype 0, 1 to subtype 7 and 3 to subtype 1. Subtype 11
// comes twice so that a country can have two codes for it; Finland uses both, with 890 and C. A
// row with fifteen codes leaves the second one empty.
constexpr country_codes suffixes[] = {
    {{austria}, "2 1 3 4 5 6 - 7 - - - - - - -"},
    {{belgium}, "2 1 3 6 4 5 91 7 8 92 - # 93 90 95"},
    {{denmark}, "1 2 3 4 6 5 - 0 - 7 - * - - -"},
    {{united_kingdom}, "1 2 3 4 5 6 8 - - - - - - 7 -"},
    {{italy}, "1 2 3 4 5 6 8 71 72 77 73 * 74 70 75"},
    {{portugal}, "1 2 3 4 5 6 7 86 87 88 84 85 80 81 83"},
    {{hungary, poland, czech_republic, slovakia, bulgaria}, "*1 1 3 6 5 4 82 7 *96 *99 81 80 - 83 -"},
    {{norway}, "1 2 3 4 5 - - - - - - * - - -"},
    {{sweden}, "2 - 3 1 5 4 - - 7 - - - - 8 -"},
    {{australia}, "2 1 3 4 5 6 - #* - - - ## - - -"},
    {{switzerland}, "2 1 3 4 #* 5 6 7 8 *3 - - 9 *2 -"},
    {{russia}, "10 11 12 13 14 15 16 17 18 19 20 21 22 23 24"},
    {{greece}, "1 2 3 4 5 6 - - - - - - - - -"},
    {{estonia, lithuania, latvia}, "*1 2 3 6 5 4 84 7 *96 *99 81 82 86 83 80"},
    {{croatia}, "*1 1 3 6 5 4 82 7 *96 *99 81 80 - 83 -"},
    {{romania}, "4 5 83 1 3 2 61 62 63 64 65 66 67 *1 *3"},
    {{slovenia}, "8 2 3 6 5 - - - - - - - - - -"},
    {{finland}, "1 2 3 4 5 6 - # 7 - - 890 895 * - C"},
    {{argentina}, "1 2 3 4 5 6 - 8 - - - - - 9 -"},
    {{brazil, chile, colombia, mexico, venezuela}, "5 1 3 4 2 6 - 84 79 - - - - - -"},
    {{luxembourg}, "1 2 3 4 5 6 - - - - - - - - -"},
    {{}, "1 2 3 4 5 6 - - 7 - - - - 8 -"},  // everywhere else
};

// The country's row; the last one when it has none of its own.
template <class row>
const row &of_country(std::span<const row> table) {
    // The first row that names the country is taken, so a country should stand in one row only; a
    // second one would have no effect.
    for (const row &each : table)
        if (is_one_of(chosen_country, each.countries)) return each;
    // The table must not be empty. The reference points into the caller's table and stays valid
    // because the tables here are static.
    return table.back();
}

// For each of so many features the country's code, or none.
std::vector<std::string> codes_of_country(std::span<const country_codes> table, std::size_t features) {
    std::istringstream words(of_country(table).codes);
    std::vector<std::string> codes(features);
    // A short list is fine: once the words run out, the remaining codes stay empty. Belgium's five
    // prefixes thus fill the first five features and leave 55 empty, and a "-" in the middle is
    // emptied by hand to keep the later words at their places. Words beyond the number of features
    // are ignored.
    for (std::string &code : codes)
        if (words >> code && code == "-") code.clear();
    return codes;
}

// True when one number is the beginning of the other, or both are equal: after dialling 52 it
// would be unclear whether 521 is still to come. An empty text is the beginning of any number, so
// callers must leave empty ones out.
bool hide_each_other(std::string_view a, std::string_view b) { return a.starts_with(b) || b.starts_with(a); }

// The country's own numbers, and of the usual prefixes those that can be dialled beside them.
std::vector<numbering_record> built_in_plan() {
    // The row type is given explicitly because it can't be deduced from an array through the span
    // parameter.
    const auto &others = of_country<country_numbers>(other_numbers).numbers;
    // Greece ends here: its row is there but has no numbers, so the usual prefixes are left out as
    // well.
    if (others.size() == 0) return {};
    const std::vector<std::string> prefixes = codes_of_country(other_prefixes, std::size(usual_prefixes));
    // Compares a usual prefix with all the codes and numbers of the country, not only with the
    // code for the same feature. In Denmark the usual "#" falls away because of "#21#", and "*"
    // because of "*21*".
    const auto is_free = [&](std::string_view number) {
        // Without the check for empty codes, one feature without a code of its own would rule out
        // every usual prefix.
        for (const std::string &own : prefixes)
            if (!own.empty() && hide_each_other(number, own)) return false;
        for (const plan_number &own : others)
            if (hide_each_other(number, own.number)) return false;
        return true;
    };
    std::vector<numbering_record> plan;
    // A feature gets one prefix at most: the country's code, else the usual one if it is free,
    // else none. Russia's 46 codes from 40 to 85 cover the first 46 features; of the other 14 only
    // "*" and "D34" remain, since the rest begin with digits already in use.
    for (std::size_t i = 0; i < prefixes.size(); ++i) {
        const feature_prefix &usual = usual_prefixes[i];
        if (!prefixes[i].empty())
            plan.push_back({tsl_prefix, usual.subtype, usual.info, prefixes[i]});
        else if (is_free(usual.number))
            plan.push_back({tsl_prefix, usual.subtype, usual.info, usual.number});
    }
    // Added without a check, so numbers in one country's list must be kept from hiding each other
    // by hand.
    for (const plan_number &own : others) plan.push_back({own.type, own.subtype, own.info, own.number});
    return plan;
}

// Unlike the prefixes, a suffix that the country lacks isn't replaced by a usual one: the fallback
// row holds only for a country without a row, as a whole. No check for hidden codes is made here
// either.
std::vector<numbering_record> built_in_suffixes() {
    std::vector<numbering_record> plan;
    const std::vector<std::string> codes = codes_of_country(suffixes, std::size(suffix_subtypes));
    for (std::size_t i = 0; i < codes.size(); ++i)
        if (!codes[i].empty()) plan.push_back({tsl_suffix, suffix_subtypes[i], 0, codes[i]});
    return plan;
}

// What the factory gives for the country holds over the built-in plan, and what it gives for any country over
// the usual one.
template <class table>
int fill_numbers(std::initializer_list<int> types, bool has_own_plan,
                 std::vector<numbering_record> (*built_in)()) {
    // Collected before the first insertion, so that files and built-in lists go through the same
    // loop below.
    std::vector<numbering_record> numbers;
    // One numbering file serves both tables, so each call keeps only the types of its own table.
    // The built-in lists don't pass through this filter and must hold fitting types by themselves.
    const auto take = [&](const numbering_record &each) {
        if (is_one_of(each.type, types)) numbers.push_back(each);
    };
    // The order of the tests sets the precedence: the country's file, then the generic file, then
    // the built-in list. The generic file is tried only for a country without a row of its own, as
    // it would otherwise displace that row. A file that was read is never topped up from the
    // built-in list, so one without numbers of the wanted types leaves the table empty.
    if (!read_numbering_file(chosen_country, take) && (has_own_plan || !read_numbering_file(generic, take)))
        numbers = built_in();

    table row;
    // The loop sets only four columns; any others keep their cleared values in all the rows.
    row.clear_row();
    for (const numbering_record &each : numbers) {
        row.number = each.number;
        row.type = each.type;
        row.subtype = each.subtype;
        // Suffixes are stored with info 0 even when a file gives another value.
        row.info = each.type == tsl_suffix ? 0 : each.info;
        // The first failure ends the filling, and the message names the number that caused it.
        if (const int code = row.insert_row()) {
            std::fprintf(stderr, "Error %d for insert %s in the table %s\n", code, each.number.c_str(),
                         row.table_name().c_str());
            return code;
        }
    }
    // An empty list counts as success too, as for Greece without a file.
    return 0;
}

int fill_tabtrad() {
    // The fallback row is the one without countries, so a size above 0 means that the country has
    // a row of its own. Greece counts as having one, which keeps the generic file from giving it a
    // plan.
    return fill_numbers<translator_table>({tsl_prefix, tsl_service, tsl_route},
                                          of_country<country_numbers>(other_numbers).countries.size() > 0,
                                          built_in_plan);
}

int fill_tabsuff() {
    // Whether a country has its own suffixes is judged apart from its prefixes. Spain has a row in
    // other_numbers but none in suffixes, so it skips the generic file for TABTRAD and tries it
    // for TABSUFF.
    return fill_numbers<tabsuff_table>({tsl_suffix}, of_country<country_codes>(suffixes).countries.size() > 0,
                                       built_in_suffixes);
}

}  // namespace

// Country marks keep rows of one number from meeting: in DISCRNAME, number 1 is 'private' outside
// the US and 'International calls' in it, and CBTRCNT gets one of three rows, 'DEFAULT' being for
// countries other than NL and US. A new country with a row of its own must also be excluded from
// the general one. Entries marked needs_previous or with_next depend on their neighbours, so the
// groups of discr, did and cbtrans must keep their order.
const domain_defaults numbering_plan_defaults = {
    .tables =
        {
            {"tabtrad", "TABTRAD", {}, 0, fill_tabtrad},
            {"tabsuff", "TABSUFF", {}, 0, fill_tabsuff},
            {"discr",
             "DISCR",
             {
                 "US: 0, '0', 1, 255, 0, -1",   "US: 0, '00', 1, 2, 0, -1",     "US: 0, '011', 1, 255, 0, -1",
                 "US: 0, '10', 3, 7, 2, -1",    "US: 0, '1010', 1, 255, 0, -1", "US: 0, '11', 4, 2, 4, -1",
                 "US: 0, '12', 2, 11, 1, -1",   "US: 0, '13', 2, 11, 1, -1",    "US: 0, '14', 2, 11, 1, -1",
                 "US: 0, '15', 2, 11, 1, -1",   "US: 0, '16', 2, 11, 1, -1",    "US: 0, '17', 2, 11, 1, -1",
                 "US: 0, '18', 2, 11, 1, -1",   "US: 0, '1800', 3, 11, 1, -1",  "US: 0, '1877', 3, 11, 1, -1",
                 "US: 0, '1888', 3, 11, 1, -1", "US: 0, '19', 2, 11, 1, -1",    "US: 0, '1900', 5, 11, 1, -1",
                 "US: 0, '1976', 5, 11, 1, -1", "US: 0, '2', 3, 7, 2, -1",      "US: 0, '3', 3, 7, 2, -1",
                 "US: 0, '4', 3, 7, 2, -1",     "US: 0, '411', 3, 3, 2, -1",    "US: 0, '5', 3, 7, 2, -1",
                 "US: 0, '6', 3, 7, 2, -1",     "US: 0, '7', 3, 7, 2, -1",      "US: 0, '8', 3, 7, 2, -1",
                 "US: 0, '9', 3, 7, 2, -1",     "US: 0, '911', 4, 3, 2, -1",
             },
             row_failure_as_creation},
            {.keyword = "discr",
             .table_name = "DISCRNAME",
             .rows = {"0, 'public'", "!US: 1, 'private'", "US: 1, 'International calls'",
                      "US: 2, 'Long distance calls'", "US: 3, 'Locals calls + 800 numbers'",
                      "US: 4, 'Emergency (911)'", "US: 5, '900 numbers'"},
             .behaviour = needs_previous,
             .reported_as = "DISCR"},
            {"did", "DIDNAME", {"0, 'LIMITED_LOCAL_DID', 0"}, row_failure_as_creation},
            {"did", "DIDTRAD", {}, needs_previous},
            {"did", "DIDNODE", {}, needs_previous},
            {"did", "NNPRFX", {}, needs_previous},
            {"did", "DIDNET", {}, needs_previous},
            {"did", "NETPRFX", {}, needs_previous},
            {"cbtrans",
             "CBTRCNT",
             {"NL: 0, 0, 'NETHERLANDS'", "US: 0, 0, 'USA'", "!NL US: 0, 0, 'DEFAULT'"},
             with_next},
            {"cbtrans",
             "CBTRANS",
             {"NL: '0', 0, '0', 0", "NL: 'DEF', 0, '00', 0", "NL: 'A', 1, '000', 0", "US: 'A', 1, '9011', 0",
              "US: 'DEF', 0, '91', 0"}},
            {"phoneb", "PHONEB"},
        },
};
