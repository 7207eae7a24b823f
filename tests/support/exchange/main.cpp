// fill_exchange STATIONS: makes a whole exchange of the new database in the working directory.
#include <cstdio>
#include <cstdlib>

#include "support/exchange/whole_exchange.h"

int main(int argc, char **argv) {
    const int stations = argc == 2 ? std::atoi(argv[1]) : 0;
    if (stations >= 1 && stations <= largest_exchange) return fill_exchange(stations) ? 0 : 1;
    std::fprintf(stderr, "usage: fill_exchange STATIONS (1 to %d)\n", largest_exchange);
    return 2;
}
