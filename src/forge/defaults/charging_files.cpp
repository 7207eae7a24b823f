// Tariffs, counters and notes that the exchange keeps beside its tables.
#include <cerrno>
#include <cstdio>

#include "base/fixed_file.h"
#include "forge/defaults/domains.h"
#include "forge/filler.h"
#include "sql/journal.h"

namespace {

// One that is there already, and can be read, is as good as new.
void create_netdata() {
    constexpr const char *name = "/KRV3data/mao/netdata.dat";
    const int error = create_file(name, "", journal_name);
    fixed_record first_byte(1);
    if (error == 0) {
        report_file_created(name);
    } else if (error == EEXIST && read_file(name, first_byte) >= 0) {
        std::printf("File %s is already created\n", name);
    } else {
        note_failure(name);
        std::fprintf(stderr, "Cannot create file %s\n", name);
    }
}

}  // namespace

const domain_defaults charging_files_defaults = {
    .files =
        {
            {"taxdon",
             "TAXDON.dat",
             620,
             {
                 // Counters.
                 "0: byte 1",
                 "104: int16 -1, -1",
                 "318: int16 -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1",
                 // Tariffs.
                 "360: byte 1",
                 "416: byte 2",
                 "424 464 490 593: byte 4, 0, 4, 4, 4, 4",
                 "434: byte 30, 1",
                 "438: int16 50",
                 "440: byte 75, 85",
                 "442 454 474 585: byte 0x1B, 0x18",
                 "450: int16 744",
                 "452: byte 66",
                 "462: byte 60, 85",
                 "484 502: int16 65, 1",
                 "508: byte 0xFF, 1",
                 "522: byte 1",
                 "536: byte 2",
                 "550: byte 4",
                 "564: byte 8",
                 "580: int16 65",
                 "582: byte 2, 1",
                 "604: int16 10",
                 "616: int16 -1",
                 // The price of a unit, then three steps, each with its price and how often it counts. Prices
                 // are given in the country's former currency and its rate.
                 "364 372: double 0.74/6.55957",
                 "384: double 1.0/6.55957",
                 "396: double 2.0/6.55957",
                 "GE LX: 364 372 384 396: double 0.12/1.95583",
                 "SP: 364 372 384 396: double 5.7/166.386",
                 "CH: 364 372 384 396: double 0.1",
                 "IE: 364 372 384 396: double 0.1/0.787564",
                 "380 404: int16 1",
                 "392: int16 5",
                 "GE LX SP CH: 392: int16 1",
                 "IE: 392: int16 0",
                 // Tax in percent.
                 "408: double 20.6",
                 "FR: 408: double 19.6",
                 "CH: 408: double 6.5",
                 "417: text 'E'",
                 "CH: 417: text 'FS'",
             }},
            {"taxctr", "TAXCTR.dat", 0},
            {"modtable", "MODTABLE.dat", 4, {"0: int32 -1"}, 500},
            {"nodenotes", "NODENOTES.dat", 0},
        },
    .specials = {{"netdata", create_netdata}},
};
