/*
 * Reads and writes the redial list of a set through one helper, with_list, which finds the list
 * and hands it to a small function. The vorp list and the ordinary one are different types, so
 * these functions take the list as auto. If an ordinary set has no list, the function is not
 * called and a trace is left instead.
 */
#include "terminals/cordless/redial.h"

#include "base/byte.h"
#include "base/trace.h"
#include "terminals/handset.h"
#include "terminals/station.h"

namespace {

// What an access traces when the station has no extension record, and when that has no list.
struct missing_list {
    const char *no_record, *no_list;
};

// Applies `access` to the list, whichever kind it is.
template <class Access>
void with_list(bool vorp, int neqt, const missing_list &traces, Access access) {
    const poste_tel *station = station_on(neqt);
    const ralpost *record = station == nullptr ? nullptr : station->zd.pt_rall;
    // Decided first, so a vorp request never falls back to pt_ral_redial. A missing station,
    // extension record or cordless part ends in the same trap as missing vorp memory.
    if (vorp) {
        const ralpost_cordless *handset = record == nullptr ? nullptr : record->pt_ral_cordless;
        if (handset == nullptr || handset->vorp_mem == nullptr) trap();
        access(handset->vorp_mem->redial);
    } else if (record == nullptr) {
        // The text may be null, as get_redial_number_length passes it; the trap then comes without
        // a trace.
        if (traces.no_record != nullptr) Trace("%s", traces.no_record);
        trap();
    } else if (record->pt_ral_redial == nullptr) {
        Trace("%s", traces.no_list);
    } else {
        access(*record->pt_ral_redial);
    }
}

}  // namespace

int get_redial_nb_cells(bool vorp, int neqt) {
    // Remains 0 when with_list finds no list, which callers see as no cells in use.
    int cells = 0;
    with_list(
        vorp, neqt,
        {"get_redial_nb_cells PAS_DECT pt_rall == nil", "get_redial_nb_cells PAS_DECT  ptr_redialinfo=0"},
        [&](const auto &list) { cells = list.cells; });
    return cells;
}

void set_redial_nb_cells(bool vorp, int neqt, int cells) {
    with_list(vorp, neqt, {"set_redial_nb_cells PAS_DECT", "set_redial_nb_cells ptr_redialinfo=0"},
              [&](auto &list) { list.cells = byte(cells); });
}

int get_redial_number_length(bool vorp, int neqt, int cell) {
    int length = 0;
    with_list(vorp, neqt, {nullptr, "get_redial_number_length PAS_DECT  ptr_redialinfo=0"},
              [&](const auto &list) {
                  length = list.entries[cell].length;
                  if (!vorp) Trace("get_redial_number_length -> %d", length);
              });
    // Reached for both kinds of list, and with length 0 when there is none; the trace inside the
    // lambda covers the ordinary list alone.
    Trace("DECT: get_redial_number_length length=%d vorp=%d", length, vorp);
    return length;
}

void set_redial_number_length(bool vorp, int neqt, int cell, int length) {
    with_list(vorp, neqt, {"set_redial_number_length PAS_DECT", "set_redial_number_length ptr_redialinfo=0"},
              [&](auto &list) { list.entries[cell].length = static_cast<std::int16_t>(length); });
}

// Without a list, number and name keep what the caller had put in them, since nothing is assigned.
void get_redial_number(bool vorp, int neqt, int cell, BTYRQ_numpack_TA1D &number, string16 &name) {
    with_list(vorp, neqt, {"get_redial_number PAS_DECT", "get_redial_number ptr_redialinfo=0"},
              [&](const auto &list) {
                  number = list.entries[cell].numero;
                  name = list.entries[cell].name;
              });
}

// Replaces number and name but not the length or the count of cells, which have their own setters.
void set_redial_number(bool vorp, int neqt, int cell, const BTYRQ_numpack_TA1D &number,
                       std::string_view name) {
    with_list(vorp, neqt, {"set_redial_number PAS_DECT", "set_redial_number ptr_redialinfo=0"},
              [&](auto &list) {
                  list.entries[cell].numero = number;
                  list.entries[cell].name = name;
              });
}
