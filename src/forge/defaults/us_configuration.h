// The small ready configuration that a database for the United States comes with: a rack, free places for IP
// sets, and one set of each model with its keys programmed for business, call distribution and hotels.
#pragma once

// Adds it to a new database of that country, also when the run that began the database was killed. Prints the
// stations that could not be added.
void create_us_configuration();
