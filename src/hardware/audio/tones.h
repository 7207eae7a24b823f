// Tones: chains of elements in the guide table, and the same for every country when there are several.
#pragma once

#include "check/country_tables.h"

// False when the table could not be opened.
bool ini_tona_tones();
bool ini_tona_links();

void ini_multi_country();

// Enters one element into the country's tones. `next` is the tone number of the element after it, -1 behind
// the last; `link` is the next free one of the links that continue a tone.
void update_multi_country_tona(int country, const tone_struct &tone, int next, int &link);
