/*
 * Builds chains of tone elements, in which each entry names the number of the next and 0 ends the
 * chain. Tones have numbers up to 2000 and the links that continue them follow from 2001. The
 * common guide table is read from TONA and then TONELNK, whose rows name their successors. With
 * several countries, each also gets its own tones, links and timers from built-in lists, where the
 * successor is worked out from the order of the elements.
 */
#include "hardware/audio/tones.h"

#include <algorithm>
#include <cstdio>

#include "base/incidents.h"
#include "base/trace.h"
#include "check/row_loop.h"
#include "check/switches.h"
#include "check/system_options.h"
#include "schema/audio.h"

namespace {

constexpr int last_tone = 2000;         // links are numbered behind it, from 1 on
constexpr int last_country_tone = 270;  // what a country's tables have room for
constexpr int country_places = 99;      // in pt_param_country; the last have no country yet
static_assert(number_of_countries <= country_places + 1);

// 0 stays 0 as the end of a chain; link 3 becomes 2003.
int link_number(int link) { return link == 0 ? 0 : last_tone + link; }

template <class Row>
void enter(int number, const Row &row) {
    guide_entry &guide = guide_tbl[number];
    guide.type = guide_is_tone;
    guide.tone = {row.n_tona, row.n_it, row.teta};
    guide.next = static_cast<std::int16_t>(link_number(row.n_suiv));
}

const char *country_text(int country) {
    return TableMngr::ct.contains(country) ? TableMngr::ct[country].c_str() : "";
}

}  // namespace

void ini_tona() {
    init_default_guide_tbl();
    // Links are read only if TONA could be; the defaults come first because they would overwrite
    // both.
    if (ini_tona_tones()) ini_tona_links();
}

bool ini_tona_tones() {
    tona_table row;
    return load_rows(
               row, "TONA",
               [&] {
                   // Higher numbers belong to links and are passed over without a message.
                   if (row.n_tona <= last_tone) enter(row.n_tona, row);
               },
               [&] {
                   sgnalinc_longjmp("TONA", "n_tona", row.n_tona,
                                    {{"n_it", row.n_it}, {"read tones failed"}});
               }) >= 0;
}

bool ini_tona_links() {
    tonelnk_table row;
    return load_rows(
               row, "TONELNK",
               [&] {
                   // For example, -5 would land on 1995, among the tones.
                   if (row.n_tona < 0) trap();  // it would be a tone
                   if (guide_tbl.contains(last_tone + row.n_tona)) enter(last_tone + row.n_tona, row);
               },
               [&] {
                   sgnalinc_longjmp("TONELNK", "n_tona", last_tone + row.n_tona,
                                    {{"n_it", row.n_it}, {"read link tones failed"}});
               }) >= 0;
}

void inimulticountry() {
    if (systemOption[option_several_countries] == 0) return;
    if (!pt_param_country.allocate(1, country_places)) return sgnalinc_newtel_pointer("pt_param_country");
    ini_multi_country();
}

void ini_multi_country() {
    for (int country = 1; country <= country_places; ++country) {
        if (initona_trace) Trace("Treatment tempo for country:%s.. \n", country_text(country));
        BTYRQ_tbtempo_TA1D &timers = pt_param_country[country].timers;
        std::fill(timers.begin(), timers.end(), timer_not_set);
        default_tempo(timers, country);

        // Done before the check below, so that places without a known country have defaults too.
        init_multi_country(country);
        if (!TableMngr::is_country_implemented(country)) continue;
        if (initona_trace)
            Trace("Treatment tona country:%s.. (Limits:tones:%d-links:%d+%d)\n", country_text(country),
                  last_country_tone, last_tone, pt_param_country[country].links.highest() - last_tone);
        const std::span<const tone_struct> tones = TableMngr::get_tone_table(country);
        // Starts anew for each country, since each has its own links.
        int link = 1;
        for (std::size_t i = 0; i < tones.size(); ++i)
            update_multi_country_tona(country, tones[i], i + 1 < tones.size() ? tones[i + 1].n_tona : -1,
                                      link);
    }
    if (initona_trace) Trace("End of treatment of tona and tempo.....\n");
}

void update_multi_country_tona(int country, const tone_struct &tone, int next, int &link) {
    country_parameters &parameters = pt_param_country[country];
    if (tone.n_tona > last_country_tone) {
        if (initona_trace)
            Trace("initona=>tona %s ignored : %d>%d \n", country_text(country), tone.n_tona,
                  last_country_tone);
        return;
    }
    // An element without a positive number continues the one before it and takes the next free
    // link.
    const bool continues = tone.n_tona <= 0;
    const int number = continues ? link_number(link) : tone.n_tona;
    if (continues && !parameters.links.contains(number)) {
        std::printf("!!!!initona =>Pb tona link %s : %d>%d \n", country_text(country), number,
                    parameters.links.highest());
        return;
    }
    // Must precede the use of link for guide.next, which would otherwise point to the element
    // itself. For tone numbers 5, 0, 0, 7, tone 5 points to 2001, 2001 to 2002, and 2002 ends the
    // chain because 7 begins a new tone.
    if (continues) ++link;
    guide_entry &guide = continues ? parameters.links[number] : parameters.tones[number];
    init_default_guide(guide);
    guide.type = guide_is_tone;
    guide.tone = tone;
    guide.next = static_cast<std::int16_t>(next == 0 ? link_number(link) : 0);
    if (initona_trace)
        Trace(">>creating tone :%3d n_it:%d teta:%d suiv:%d \n", number, tone.n_it, tone.teta, guide.next);
}
