// Access categories that a country's factory files give in place of the built-in lists.
#pragma once

// Inserts the rows of the country's file into CATACC or CATPUB. False when there is no file, and the built-in
// lists hold; otherwise `error` is 0 or that of the row that could not be inserted.
bool read_catacc_factory_file(int country, int &error);
bool read_catpub_factory_file(int country, int &error);
