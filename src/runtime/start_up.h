// What every program of the exchange does before anything else.
#pragma once

// With argv[0]: keeps the numbers of closed standard streams from the files that the program will open, lets
// it learn how the programs that it starts have ended, lets a bad access end it with a dump, and loads its
// patches.
void start_up(const char *program_path);

// Reserves the descriptors of closed standard streams: writing to them still fails, but cannot reach a file
// of the database.
void occupy_closed_streams();
