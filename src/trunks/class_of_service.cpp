/*
 * Fills the table of operating classes from the rows of CLASEXP, each row going to the entry that
 * its catexpl_id names. iniclexp allocates the table first, because load_class writes straight
 * into its entries. load_class turns text columns into sets of bits and narrows most of the
 * numbers to bytes. The country must be known before the rows are read, as one right depends on
 * it.
 */
#include "trunks/class_of_service.h"

#include <string_view>

#include "base/byte.h"
#include "base/incidents.h"
#include "check/countries.h"
#include "check/general_data.h"
#include "check/row_loop.h"
#include "features/group_calls.h"
#include "schema/access_rights.h"

namespace {

constexpr int classes_with_rows = 256;

// A column is filled up with blanks, and only '0' refuses.
template <std::size_t size>
void take_features(std::bitset<size> &features, std::string_view text, std::size_t count = size) {
    // Characters missing from a short text grant: "10" for three features sets bits 0 and 2 and
    // clears bit 1.
    for (std::size_t i = 0; i < count; ++i) features[i] = i >= text.size() || text[i] != '0';
}

// 510 minutes give hour 8, minute 30.
time_of_day time_of(int minutes) { return {byte(minutes / 60), byte(minutes % 60)}; }

void load_class(const clasexp_table &row) {
    constexpr int quality_profiles = 5, usual_quality = 1, areas_of_row = 32;
    if (row.catexpl_id < 0 || row.catexpl_id >= classes_with_rows)
        return report_inconsistent("CLASEXP", row.catexpl_id);
    operating_class &rights = tacexp[row.catexpl_id];
    const std::string_view letters = row.exright.c_str();
    // Unlike the features, a right past the end of the text is refused. The low bit of the
    // character decides, so '1' grants and '0' does not.
    for (std::size_t i = 0; i < rights.exright.size(); ++i)
        rights.exright[i] = i < letters.size() && (letters[i] & 1) != 0;
    if (country != germany) rights.exright[right_in_germany] = false;

    rights.etatdec = byte(row.etatdec);
    rights.vmailaccess = byte(row.vmailaccess);
    rights.inter_society = byte(row.inter_society);
    rights.typ_rv_def = byte(row.typ_rv_def);
    rights.dest_rv_def = byte(row.dest_rv_def);
    rights.dload_policy = byte(row.dload_policy);
    rights.dload_start = time_of(row.dload_start);
    rights.dload_stop = time_of(row.dload_stop);
    rights.noreply_timer = row.noreply_timer;
    rights.callpark_timer = row.callpark_timer;
    // A profile outside 0 to 4 becomes profile 1 and is reported, but the rest of the row still
    // loads.
    const bool known_quality = row.ip_qual_prof >= 0 && row.ip_qual_prof < quality_profiles;
    rights.ip_qual_prof = byte(known_quality ? +row.ip_qual_prof : usual_quality);
    if (!known_quality) report_inconsistent("CLASEXP", row.catexpl_id);

    take_features(rights.exges_pos, row.exges_pos.c_str());
    take_features(rights.exgene, row.exgene.c_str());
    take_features(rights.exlocale, row.exlocale.c_str());
    take_features(rights.exexter, row.exexter.c_str());
    take_features(rights.exsuffix, row.exsuffix.c_str());
    // Areas 32 to 399 are not written here.
    take_features(rights.exabvarea, row.exabvarea.c_str(), areas_of_row);
}

}  // namespace

void iniclexp() {
    if (!tacexp.allocate(0, remote_add_on_conference_class)) return report_no_memory("CLASEXP", -1);
    clasexp_table row;
    const int rows = load_rows(row, "CLASEXP", [&] { load_class(row); });
    if (rows < 0) return;
    // A wrong number of rows is only reported; the classes that were read stay.
    if (rows != classes_with_rows) report_inconsistent("CLASEXP", rows);
    init_clasexp_remote_add_on_conference_service();
}
