/*
 * Keeps the pool of text buffers and answers which stations may use texts. Each walk along a chain
 * goes through `record_string_chain_and_status`, which stops at a bad link or a repeated buffer,
 * so that damaged chains can still be counted, cut and freed. Freed buffers go to the front of
 * `tete_suu_libre`. `make_string_buffers_free` collects lost buffers by marking what stations hold
 * and what is free, then freeing the rest. The functions for rights share `has_right` where the
 * class of the station decides first.
 */
#include "features/messages/text_buffers.h"

#include "base/incidents.h"
#include "base/trace.h"
#include "check/maxima.h"
#include "features/calls/destination.h"
#include "terminals/ralpost.h"
#include "trunks/class_of_service.h"

namespace {

// Consoles and S0 terminals have a right whenever they have text mail; digital sets when `set_may` says so.
template <class Test>
bool has_right(int nulog, Test set_may) {
    const poste_tel *station = fpt_post(nulog);
    if (has_class(station, attendant_position) || has_class(station, s0_station))
        return station->zd.mail_enabled;
    // For a digital set `mail_enabled` is not looked at here; a right that depends on it tests it
    // in `set_may`.
    return has_class(station, digital_station) && station->zd.mail_on_set && set_may(station->zd);
}

// The head is emptied even when nothing was freed; only the trace depends on the count.
void free_unused_texts(int neqt, const char *name, std::int16_t &head) {
    if (const int freed = lib_string_chain(head); freed != 0)
        Trace("Neqt %d: %s: liberation %d buffers", neqt, name, freed);
}

}  // namespace

void init_rep_suu() {
    tete_suu_libre = end_of_chain;
    if (!pt_iuu_rnis.allocate(0, text_buffers - 1)) return report_no_memory(-1);
    // Each buffer goes to the front, so counting down leaves the free chain in the order 0, 1, up
    // to 450.
    for (int buffer = text_buffers - 1; buffer >= 0; --buffer) lib_string_buffer(buffer);
}

string_chain record_string_chain_and_status(int head) {
    string_chain chain{.buffers = {}, .end = static_cast<std::int16_t>(head)};
    // `contains` comes first, so that `met` is not indexed with -1 or a bad link. For 0, 1, 0 the
    // walk records 0 and 1 and stops with `end` at 0.
    for (buffer_set met; pt_iuu_rnis.contains(chain.end) && !met[chain.end];
         chain.end = pt_iuu_rnis[chain.end].next) {
        met.set(chain.end);
        chain.buffers.push_back(chain.end);
    }
    // An end inside the table can only be a buffer met before, hence a loop.
    if (chain.end != end_of_chain)
        chain.status = pt_iuu_rnis.contains(chain.end) ? chain_has_loop : chain_has_bad_link;
    return chain;
}

int record_string_chain(buffer_set &recorded, int head) {
    const string_chain chain = record_string_chain_and_status(head);
    // A buffer that is already in the set still counts in the length.
    for (const int buffer : chain.buffers) recorded.set(buffer);
    return static_cast<int>(chain.buffers.size());
}

// When the head itself is bad there is no sound buffer, and the head is what gets cut.
bool deplombe_chainage(std::int16_t &head) {
    const string_chain chain = record_string_chain_and_status(head);
    (chain.buffers.empty() ? head : pt_iuu_rnis[chain.buffers.back()].next) = end_of_chain;
    return chain.buffers.empty() || chain.status != chain_whole;
}

// Does not test whether the buffer is free already. Freeing the head of the free chain again would
// link it to itself, so callers check first.
void lib_string_buffer(int buffer) {
    pt_iuu_rnis[buffer].next = tete_suu_libre;
    tete_suu_libre = static_cast<std::int16_t>(buffer);
}

int lib_string_chain_and_status(std::int16_t &head, chain_status &status) {
    // The whole chain is noted before anything is freed, because `lib_string_buffer` overwrites
    // the links.
    const string_chain chain = record_string_chain_and_status(head);
    status = chain.status;
    head = end_of_chain;
    if (chain.buffers.empty()) return 0;

    // Cutting the free chain first makes sure that `free` describes all of it.
    deplombe_chainage(tete_suu_libre);
    buffer_set free;
    record_string_chain(free, tete_suu_libre);
    int freed = 0;
    for (const int buffer : chain.buffers) {
        // The chain may have run into the free chain; putting such a buffer there twice would
        // close a loop.
        if (is_in_the_chainage(free, buffer)) continue;
        lib_string_buffer(buffer);
        ++freed;
    }
    return freed;
}

int lib_string_chain(std::int16_t &head) {
    chain_status ignored;
    return lib_string_chain_and_status(head, ignored);
}

bool neqt_is_using_buffers(int neqt) {
    constexpr int text_mail_screen = 18;
    const poste_tel *station = station_on(neqt);
    const ralpost *set = station != nullptr ? station->zd.pt_rall : nullptr;
    // A console also counts as showing a text while its screen is the one for text mail, whatever
    // `shows_text` says.
    return set != nullptr &&
           (set->shows_text || (station->typterm == attendant_position && set->pt_ral_rep != nullptr &&
                                set->pt_ral_rep->screen == text_mail_screen));
}

// Goes by equipment first and by station number afterwards. The order matters: the first pass
// empties the heads of sets that show no text, so the second no longer records those buffers.
// Excuses are met in both passes, which does no harm in a set.
void record_busy_string_chain(buffer_set &recorded) {
    for (int neqt = 0; neqt <= max_nb_eqt(); ++neqt) {
        poste_tel *station = station_on(neqt);
        if (!has_class(station, digital_station) && !has_class(station, attendant_position)) continue;
        zdpost_tel &zd = station->zd;
        if (neqt_is_using_buffers(neqt)) {
            const int used = record_string_chain(recorded, zd.idx_dsp_str) +
                             record_string_chain(recorded, zd.idx_diff_suu);
            Trace("Neqt %d is using %d buffers for mail", neqt, used);
        } else {
            free_unused_texts(neqt, "idx_dsp_str", zd.idx_dsp_str);
            free_unused_texts(neqt, "idx_diff_suu", zd.idx_diff_suu);
        }
        if (const int used = record_string_chain(recorded, zd.idx_excuse); used != 0)
            Trace("Neqt %d is using %d buffers for excuse", neqt, used);
    }
    // Stations on an S0 bus keep all their texts, and so do those without a set of their own.
    for (int nulog = 0; nulog <= currMaxUser; ++nulog)
        if (const poste_tel *station = find_station(nulog))
            for (const int head : {station->zd.idx_dsp_str, station->zd.idx_diff_suu, station->zd.idx_excuse})
                record_string_chain(recorded, head);
}

int make_string_buffers_free() {
    buffer_set held;
    record_busy_string_chain(held);
    // Must follow the call above, which may have added to the free chain; those buffers would
    // otherwise be freed a second time below.
    record_string_chain(held, tete_suu_libre);
    int freed = 0;
    for (int buffer = 0; buffer <= pt_iuu_rnis.highest(); ++buffer) {
        if (held[buffer]) continue;
        Trace("Forcage liberation elem %d", buffer);
        lib_string_buffer(buffer);
        ++freed;
    }
    return freed;
}

bool acces_text_mail(int nulog) {
    return has_right(nulog,
                     [](const zdpost_tel &zd) { return reads_texts(zd.typterm) && !zd.display_barred; });
}

bool acces_depot_suu(int nulog, bool anyCategory) {
    return has_right(nulog, [anyCategory](const zdpost_tel &zd) {
        return keeps_left_texts(zd.typterm) && zd.mail_enabled && !zd.display_barred &&
               (anyCategory || !tacexp[zd.catexploit].exright[right_refuses_left_texts]);
    });
}

bool acces_emet_suu(int nulog) {
    return has_right(nulog, [](const zdpost_tel &zd) {
        constexpr int sends_mail = 2;  // in `ralbit`
        // Any one of three is enough: the type of set, the station's own mark, or the bit in its
        // set's data.
        return zd.mail_enabled && (has_flag(zd.typterm, sends_texts) || zd.mail_sender ||
                                   (zd.pt_rall != nullptr && zd.pt_rall->ralbit[sends_mail]));
    });
}

bool acces_data_rnis(int nulog) {
    // `ptdopost[nulog]` is read only once the class test has passed.
    return has_class(fpt_post(nulog), s0_station) && ptdopost[nulog]->zd.mail_enabled;
}

bool acces_repertoire(int nulog) {
    const poste_tel *station = fpt_post(nulog);
    // A station with equipment is judged by the station found on that equipment; one with -1 is
    // judged by itself.
    if (station != nullptr && station->neqt != -1) station = station_on(station->neqt);
    if (!has_class(station, digital_station)) return false;
    const zdpost_tel &zd = station->zd;
    return zd.pt_rall != nullptr && zd.pt_rall->gap_display && has_text_repertory(zd.typterm) &&
           zd.mail_enabled;
}
