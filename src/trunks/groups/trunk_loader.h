#pragma once

// Step: reads TABJONC and makes its trunks in reseaux. Needs the groups and the links with their accesses.
void inijonct();
