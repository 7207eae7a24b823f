// What a caller may do: access categories and classes of service.
#include <array>
#include <string>
#include <utility>
#include <vector>

#include "forge/countries.h"
#include "forge/defaults/domains.h"
#include "forge/defaults/factory_categories.h"
#include "forge/factory_files.h"
#include "sql/sql.h"

namespace {

// The rights of the classes of service: one character for each, "1" when the class has it.
struct rights_column {
    factory_kind replaced_by;
    std::size_t width;
    const char *replace;
};
constexpr rights_column rights_columns[] = {
    {factory_kind::RIT, 64, "UPDATE CLASEXP SET exright = ? WHERE catexpl_id = ?;"},
    {factory_kind::SET, 64, "UPDATE CLASEXP SET exges_pos = ? WHERE catexpl_id = ?;"},
    {factory_kind::GEN, 3, "UPDATE CLASEXP SET exgene = ? WHERE catexpl_id = ?;"},
    {factory_kind::LOC, 48, "UPDATE CLASEXP SET exlocale = ? WHERE catexpl_id = ?;"},
    {factory_kind::EXT, 40, "UPDATE CLASEXP SET exexter = ? WHERE catexpl_id = ?;"},
    {factory_kind::SUF, 40, "UPDATE CLASEXP SET exsuffix = ? WHERE catexpl_id = ?;"},
};

// A country's factory files may replace single columns. Those of the generic country, which serve the others,
// hold only when all are there.
int replace_rights_from_factory() {
    const bool alone = row_of_country(chosen_country).own_rights;
    using rights_of_classes = std::array<std::string, 256>;
    std::vector<std::pair<const rights_column *, rights_of_classes>> replaced;
    for (const rights_column &column : rights_columns) {
        rights_of_classes rights;
        rights.fill(std::string(column.width, '0'));
        const auto take = [&](const right_record &record) {
            if (record.position >= static_cast<int>(column.width)) return;
            for (std::size_t i = 0; i < rights.size(); ++i)
                rights[i][record.position] = record.values[i] != 0 ? '1' : '0';
        };
        if (read_right_file(alone ? chosen_country : int{generic}, column.replaced_by, take))
            replaced.emplace_back(&column, std::move(rights));
    }
    if (!alone && replaced.size() < std::size(rights_columns)) return 0;
    for (const auto &[column, rights] : replaced)
        for (std::size_t i = 0; i < rights.size(); ++i)
            if (const int code = sql1(column->replace, {rights[i], i})) return code;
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
            {"catptt", "CATTRKG", {"0..31, 0..last_trunk_group, 0..3"}, row_failure_as_creation},
            {"clasexp",
             "CLASEXP",
             {
                 "0..255, exright='0000100000110001000000000000111000000000000000001000010000000000', "
                 "exges_pos='1111111111111111111111111111111111111111111111111111111111111111', "
                 "exgene='111', "
                 "exlocale='111111111111111111111111111111111111111111111111', "
                 "exexter='1111111111111111111111111111111111111111', "
                 "exsuffix='1111111111111111111111111111111111111111', "
                 "exabvarea='1111111111111111111111111111111111111111111111111111111111111111', etatdec=3, "
                 "vmailaccess=1, typ_rv_def=4, ip_qual_prof=3, dload_policy=3, dload_start=1200, "
                 "callpark_timer=-1",
                 "US: also 0..255, vmailaccess=2, dest_rv_def=1",
                 "US: also 0..30, exright='000010000011000100000000001111000000000000000000'",
                 "FR: also 0..30, exright='011011011101001010000000000001100000000000000000', "
                 "exges_pos='1100100000110111101000100110000000001000000000000000000000000000', "
                 "exgene='110', "
                 "exlocale='100001100000000100000000000000000000000000000000', "
                 "exexter='0010000010000100000000000000000000000000', "
                 "exsuffix='0111000100010000000000000000000000000000'",
                 // The last class that these countries use has no right; the others are blank.
                 "FR US: also 31, exright='000000000000000000000000000000000000000000000000', "
                 "exges_pos='0000000000000000000000000000000000000000000000000000000000000000', "
                 "exgene='000', "
                 "exlocale='000000000000000000000000000000000000000000000000', "
                 "exexter='0000000000000000000000000000000000000000', "
                 "exsuffix='0000000000000000000000000000000000000000'",
                 "FR US: also 32..255, exright='', exges_pos='', exgene='', exlocale='', exexter='', "
                 "exsuffix=''",
             },
             row_failure_as_creation,
             replace_rights_from_factory},
        },
};
