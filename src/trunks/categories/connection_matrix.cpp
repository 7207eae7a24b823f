/*
 * Keeps square tables of rights as packed bits and loads four of them from TABCATCON. Rows are
 * first written into working matrices that start fully granted, while the results start refused;
 * only after the last row are the rights copied over, so a failed read leaves the results refused.
 * Accesses go through P_setbytes and P_getbytes, which hold the bounds check.
 */
#include "trunks/categories/connection_matrix.h"

#include <algorithm>

#include "base/incidents.h"
#include "check/row_loop.h"
#include "check/system_options.h"
#include "schema/access_rights.h"

bool gescatcon::reserve_ressources(int categories, bool granted) {
    constexpr int most_categories =
        4096;  // the memory grows with the square: a damaged option would take it all
    const bool reserved = categories > 0 && categories <= most_categories &&
                          words_.allocate(0, categories * (categories / slice_width));
    // A failed reservation sets the count to 0, and with it the bounds check refuses every access.
    categories_ = reserved ? categories : 0;
    if (reserved && granted) std::ranges::fill(words_, ~std::uint32_t{0});
    return reserved;
}

void gescatcon::P_setbytes(int row, int slice, std::uint32_t rights) {
    // Rows follow one another: with 70 categories a row has 2 words, so row 69, slice 1 is word
    // 139.
    if (has(row, slice)) words_[row * slices() + slice] = rights;
}

std::uint32_t gescatcon::P_getbytes(int row, int slice) const {
    return has(row, slice) ? words_[row * slices() + slice] : 0;
}

bool gescatcon::allows(int from, int to) const {
    // A negative `to` must be stopped here: -1 / 32 is 0, which passes as a slice, and the shift
    // would then be 32.
    return to >= 0 && (P_getbytes(from, to / slice_width) >> (slice_width - 1 - to % slice_width) & 1) != 0;
}

void gescatcon::recupere(const gescatcon &source) {
    for (int row = 0; row < source.categories(); ++row)
        for (int slice = 0; slice < source.slices(); ++slice)
            P_setbytes(row, slice, source.P_getbytes(row, slice));
}

void gescatcon::release() {
    // The words are freed before the assignment, which forgets where they are.
    freetel(words_.begin());
    *this = {};
}

namespace {

// One kind of connection while the table is read.
struct working_matrix {
    gescatcon &result;
    // Refers into the row being read, so the row must outlive the matrix.
    const cql_int &column;  // a slice of its rights
    gescatcon rights{};

    // Frees the working rights on each way out of inicattrf.
    ~working_matrix() { rights.release(); }
};

}  // namespace

void inicattrf() {
    const int categories = systemOption[option_connection_categories];
    nb_cat_cnx = static_cast<std::int16_t>(categories - 1);
    tabcatcon_table row;
    working_matrix kinds[] = {
        {tab_conex, row.cat_connexion},
        {tab_trf, row.cat_transfer},
        {tab_cnxdata, row.cat_cnxdata},
        {tab_privc, row.cat_privcnx},
    };
    const auto reserve = [&](working_matrix &kind) {
        return kind.result.reserve_ressources(categories, false) &&
               kind.rights.reserve_ressources(categories, true);
    };
    if (!std::ranges::all_of(kinds, reserve)) {
        // Some kinds may have been reserved before the failure; the four are emptied together.
        for (working_matrix &kind : kinds) kind.result.release();
        return report_no_memory("TABCATCON");
    }

    int largest_category = -1, largest_slice = -1;
    const int rows = load_rows(row, "TABCATCON", [&] {
        // Reported at once, since the check of the largest numbers at the end would not notice a
        // negative one.
        if (row.catcon_id < 0 || row.catcon_set < 0)
            return report_inconsistent("TABCATCON", row.catcon_id < 0 ? row.catcon_id : row.catcon_set);
        for (working_matrix &kind : kinds)
            kind.rights.P_setbytes(row.catcon_id, row.catcon_set, static_cast<std::uint32_t>(+kind.column));
        largest_category = std::max<int>(largest_category, row.catcon_id);
        largest_slice = std::max<int>(largest_slice, row.catcon_set);
    });
    if (rows < 0) return;
    for (working_matrix &kind : kinds) kind.result.recupere(kind.rights);
    // Rights outside the matrix were dropped by P_setbytes; one report covers them. With 70
    // categories, category 70 or slice 2 is too large.
    if (largest_category > nb_cat_cnx || largest_slice >= tab_conex.slices())
        report_inconsistent("TABCATCON", largest_category);
}
