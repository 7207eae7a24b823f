// The small ready configuration that a database for the United States comes with: a rack, free places for IP
// sets, and one set of each model with its keys programmed for business, call distribution and hotels.
#pragma once

// Adds it when the run's country is the United States and the run has made all tables that it needs. Prints the
// stations that could not be added; each is there whole or not at all.
void create_us_configuration();
