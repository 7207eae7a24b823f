// The streams that a program is started with.
#pragma once

// Called first in main. A program started with a closed stream would open one of its own files in its place,
// and what it prints would be written into the database. The place is taken; using the stream goes on
// failing.
void hold_standard_streams();
