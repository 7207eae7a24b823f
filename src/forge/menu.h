// The dialogue of a dbforge that was started without a word: a country, then the whole database or single
// modules.
#pragma once

// Runs the menu. False when the operator quits the choice of the country, or there is no database to connect
// to.
bool interactive_menu();
