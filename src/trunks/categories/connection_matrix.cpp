#include "trunks/categories/connection_matrix.h"

#include <algorithm>

#include "base/incidents.h"
#include "check/row_loop.h"
#include "check/system_options.h"
#include "schema/access_rights.h"

bool gescatcon::reserve_ressources(int categories, bool granted) {
    const bool reserved = categories > 0 && words_.allocate(0, categories * (categories / slice_width));
    categories_ = reserved ? categories : 0;
    if (reserved && granted) std::ranges::fill(words_, ~std::uint32_t{0});
    return reserved;
}

void gescatcon::P_setbytes(int row, int slice, std::uint32_t rights) {
    if (has(row, slice)) words_[row * slices() + slice] = rights;
}

std::uint32_t gescatcon::P_getbytes(int row, int slice) const {
    return has(row, slice) ? words_[row * slices() + slice] : 0;
}

bool gescatcon::allows(int from, int to) const {
    return to >= 0 && (P_getbytes(from, to / slice_width) >> (slice_width - 1 - to % slice_width) & 1) != 0;
}

void gescatcon::refuse_all() { std::ranges::fill(words_, 0); }

namespace {

constexpr struct {
    gescatcon *matrix;
    cql_int tabcatcon_table::*column;
} kinds[] = {
    {&tab_conex, &tabcatcon_table::cat_connexion},
    {&tab_trf, &tabcatcon_table::cat_transfer},
    {&tab_cnxdata, &tabcatcon_table::cat_cnxdata},
    {&tab_privc, &tabcatcon_table::cat_privcnx},
};

void refuse_everything() {
    for (const auto &kind : kinds) kind.matrix->refuse_all();
}

}  // namespace

void inicattrf() {
    const int categories = systemOption[option_connection_categories];
    nb_cat_cnx = static_cast<std::int16_t>(categories - 1);
    if (!std::ranges::all_of(
            kinds, [&](const auto &kind) { return kind.matrix->reserve_ressources(categories, true); })) {
        refuse_everything();
        return report_no_memory("TABCATCON");
    }

    tabcatcon_table row;
    int largest_category = -1, largest_slice = -1;
    const int rows = load_unguarded(row, "TABCATCON", [&] {
        if (row.catcon_id < 0 || row.catcon_set < 0)
            return report_inconsistent("TABCATCON", row.catcon_id < 0 ? row.catcon_id : row.catcon_set);
        for (const auto &[matrix, column] : kinds)
            matrix->P_setbytes(row.catcon_id, row.catcon_set, static_cast<std::uint32_t>(+(row.*column)));
        largest_category = std::max<int>(largest_category, row.catcon_id);
        largest_slice = std::max<int>(largest_slice, row.catcon_set);
    });
    if (rows < 0) return refuse_everything();
    if (largest_category > nb_cat_cnx || largest_slice >= tab_conex.slices())
        report_inconsistent("TABCATCON", largest_category);
}
