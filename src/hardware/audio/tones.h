// Tones: chains of elements in the guide table, and such chains for every country when there are several.
#pragma once

#include "check/country_tables.h"
#include "check/guide_table.h"

// ini_tona_tones reads TONA, ini_tona_links TONELNK. False when the table could not be opened.
bool ini_tona_tones();
bool ini_tona_links();

void ini_multi_country();

// Enters one element into the country's tones. `next` is the tone number of the element after it, -1 behind
// the last; `link` is the next free one of the links that continue a tone.
void update_multi_country_tona(int country, const tone_struct &tone, int next, int &link);

// Step: gives guide_tbl its defaults, then reads TONA and TONELNK into it.
void ini_tona();
// Step: with the option for several countries, allocates pt_param_country and fills it with the timers and
// tones of each country.
void inimulticountry();
