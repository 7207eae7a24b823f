// What a caller may do: access categories and classes of service.
#include <array>
#include <string>
#include <string_view>

#include "base/is_one_of.h"
#include "forge/countries.h"
#include "forge/defaults/domains.h"
#include "forge/defaults/factory_categories.h"
#include "forge/factory_files.h"
#include "schema/access_rights.h"

namespace {

constexpr int classes = 256;

// A set of rights of a class: one character for each, "1" when the class has it.
struct rights_column {
    factory_kind replaced_by;
    cql_char clasexp_table::*column;
    std::size_t width;
    std::string_view usual;  // of every class, where the country has none of its own
};
const rights_column rights_columns[] = {
    {factory_kind::RIT, &clasexp_table::exright, 64,
     "0000100000110001000000000000111000000000000000001000010000000000"},
    {factory_kind::SET, &clasexp_table::exges_pos, 64,
     "1111111111111111111111111111111111111111111111111111111111111111"},
    {factory_kind::GEN, &clasexp_table::exgene, 3, "111"},
    {factory_kind::LOC, &clasexp_table::exlocale, 48, "111111111111111111111111111111111111111111111111"},
    {factory_kind::EXT, &clasexp_table::exexter, 40, "1111111111111111111111111111111111111111"},
    {factory_kind::SUF, &clasexp_table::exsuffix, 40, "1111111111111111111111111111111111111111"},
};
constexpr std::size_t columns = std::size(rights_columns);

// Classes of a country: the first have these rights, the last of them has none, and the others are blank.
struct country_classes {
    int country;
    std::array<std::string_view, columns> rights;  // an empty one is as usual
};
constexpr int last_country_class = 31;
constexpr int france = 5, united_states = 93;
constexpr country_classes own_classes[] = {
    {france,
     {"011011011101001010000000000001100000000000000000",
      "1100100000110111101000100110000000001000000000000000000000000000", "110",
      "100001100000000100000000000000000000000000000000", "0010000010000100000000000000000000000000",
      "0111000100010000000000000000000000000000"}},
    {united_states, {"000010000011000100000000001111000000000000000000"}},
};

// Countries whose factory files replace single columns. The others share those of the generic country, which
// hold only when all are there.
constexpr auto countries_with_classes = {1,  2,  3,  4,  5,  6,  7,  8,  11, 15, 19,
                                         24, 26, 27, 28, 29, 30, 31, 35, 40, 63, 93};

std::string rights_of_class(const country_classes *own, std::size_t column, int number) {
    const rights_column &rights = rights_columns[column];
    if (own == nullptr) return std::string(rights.usual);
    const std::string_view given = own->rights[column].empty() ? rights.usual : own->rights[column];
    if (number > last_country_class) return "";
    return number < last_country_class ? std::string(given) : std::string(given.size(), '0');
}

// The rights of each class in one column.
using column_rights = std::array<std::string, classes>;

bool read_factory_rights(int country, const rights_column &column, column_rights &rights) {
    rights.fill(std::string(column.width, '0'));
    return read_right_file(country, column.replaced_by, [&](const right_record &record) {
        if (record.position >= static_cast<int>(column.width)) return;
        for (int number = 0; number < classes; ++number)
            rights[number][record.position] = record.values[number] != 0 ? '1' : '0';
    });
}

int fill_clasexp() {
    const bool has_classes = is_one_of(country_code, countries_with_classes);
    const country_classes *own = nullptr;
    for (const country_classes &each : own_classes)
        if (each.country == country_code) own = &each;

    std::array<column_rights, columns> rights;
    std::array<bool, columns> from_factory;
    bool all_from_factory = true;
    for (std::size_t i = 0; i < columns; ++i) {
        from_factory[i] = read_factory_rights(has_classes ? country_code : 0, rights_columns[i], rights[i]);
        all_from_factory &= from_factory[i];
    }
    for (std::size_t i = 0; i < columns; ++i)
        if (!from_factory[i] || !(has_classes || all_from_factory))
            for (int number = 0; number < classes; ++number)
                rights[i][number] = rights_of_class(own, i, number);

    clasexp_table row;
    row.etatdec = 3;
    row.exabvarea = std::string(64, '1');
    row.vmailaccess = country_code == united_states ? 2 : 1;
    row.typ_rv_def = 4;
    row.dest_rv_def = country_code == united_states ? 1 : 0;
    row.ip_qual_prof = 3;
    row.dload_policy = 3;
    row.dload_start = 1200;
    row.callpark_timer = -1;
    for (int number = 0; number < classes; ++number) {
        row.catexpl_id = number;
        for (std::size_t i = 0; i < columns; ++i) row.*rights_columns[i].column = rights[i][number];
        if (const int code = row.insert_row()) return code;
    }
    return 0;
}

}  // namespace

const domain_defaults access_categories_defaults = {
    .tables =
        {
            {.keyword = "catptt",
             .table_name = "CATACC",
             .rows =
                 {
                     "0..31, 0..20 1000..1002, 0, 0, 0, 0",
                     "also 0..31, 1002, night=-1, day=-1, mode1=-1, mode2=-1",
                     "!FR: also 0, 1 10..12, night=1, day=1, mode1=1, mode2=1",
                     "!FR: also 1..31, 0..12, night=1, day=1, mode1=1, mode2=1",
                     "FR: also 0..2, 0..12 17, night=1, day=1, mode1=1, mode2=1",
                     "FR: also 3..31, 0 10..12 17, night=1, day=1, mode1=1, mode2=1",
                 },
             .behaviour = row_failure_as_creation,
             .from_factory = read_catacc_factory_file},
            {.keyword = "catptt",
             .table_name = "CATPUB",
             .rows = {"!FR: 1..31, 1..9, 0..3", "FR: 0, 1..3, 0..3", "FR: 1, 1..2, 0..3", "FR: 2, 1, 0..3"},
             .behaviour = row_failure_as_creation,
             .from_factory = read_catpub_factory_file},
            {"catptt", "CATBUS", {"!FR: 1..31, 1..64, 0..3"}, row_failure_as_creation},
            {"catptt", "CATPRIV", {"0..31, 1..64, 0..3"}, row_failure_as_creation},
            {"catptt", "CATNET2", {"0..31, 0..255, 0..3"}, row_failure_as_creation},
            {"catptt", "CATTRKG", {"0..31, 0..1999, 0..3"}, row_failure_as_creation},
            {"clasexp", "CLASEXP", {}, row_failure_as_creation, fill_clasexp},
        },
};
