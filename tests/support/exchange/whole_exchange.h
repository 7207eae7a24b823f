// A whole exchange that is right: it uses every subsystem as a real site does, and the check prints no
// incident over it. Tests spoil it; benches time it. The program fill_exchange makes one from a shell:
//
//     dbforge -country FR -create; fill_exchange 200
//
// Each file of this folder writes one subject. site.h says what they share: the numbering and the places.
#pragma once

// An exchange is measured by its stations. The largest also has 7,000 boards, 16,000 trunks, 5,000 agents,
// and its other tables full. A smaller one has its share of all that, and a few of everything at least.
constexpr int largest_exchange = 17'000;

// Fills the new database of the working directory, of any country, and writes the host's files below
// KRV3_ROOT, which tools/make_root has made. The same size gives the same rows. False, and said on standard
// error, when there is no such root or database, or something is refused.
bool fill_exchange(int stations);
