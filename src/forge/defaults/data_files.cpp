// Data files of the hotel, the voice mail, the couplers, the V.24 ports and others.
#include <cstdio>
#include <ctime>

#include "forge/defaults/domains.h"

namespace {

// The ports of the data applications, which have no terminal of their own.
void complete_v24_ports(std::string &bytes) {
    constexpr int record_size = 132, first = 15, last = 44;
    for (int port = first; port <= last; ++port) bytes[port * record_size + 1] = 1;
}

// The financial report counts from the month in which the database is made.
void complete_financial_periods(std::string &bytes) {
    const std::time_t now = std::time(nullptr);
    std::tm today{};
    localtime_r(&now, &today);
    constexpr int first_month = 1, months = 12, text_size = 15;
    const int year = today.tm_year + 1900, month = today.tm_mon + first_month;

    const auto put_start_of_month = [&bytes](int offset, int year, int month) {
        char text[32];
        std::snprintf(text, sizeof text, "%4.4d%2.2d%2.2d000000", year, month, 1);
        bytes.replace(offset, text_size - 1, text, text_size - 1);
    };
    for (const int offset : {0, 30, 45}) put_start_of_month(offset, year, month);
    put_start_of_month(15, month == months ? year + 1 : year, month == months ? first_month : month + 1);
}

}  // namespace

const domain_defaults data_files_defaults = {
    .files =
        {
            {"donhot",
             "DONHOT.dat",
             148,
             {"43: byte 24, 0xFF, 0xFF, 0, 2, 200, 55, 0x12, 32", "54: byte 24", "56: float -1.0",
              "60: byte 24, 24, 0xFF, 91, 1, 1", "69: byte 0xFF, 0xFF, 0xFF", "92: byte 5, 0, 1",
              "104: byte 5"}},
            {"donhot", "TRCHHOT.dat", 160},
            {"donhot", "FORFHOT.dat", 64},
            {"reveil", "REVEIL.dat", 0},
            {"reveil", "REVLIST.dat", 0},
            {"donvolr", "DONVOLR.dat", 88, {"12: int16 100", "14: string 'VOICE MAIL '", "35: byte 0xFF"}},
            {"sitacc", "SITACC.dat", 20, {"0: string '    '", "6: int16 20, 60, 10, 20, 30", "16: byte 1"}},
            {"V24_port", "V24_CONFIG.dat", 132, {"12: int32 13, 3"}, 173, complete_v24_ports},
            {"autdig", "AUTDIG.dat", 1, {"0: byte 1"}, 110},
            {"taxfncl", "TAXFNCL.dat", 70, {}, 1, complete_financial_periods},
            {"cplconf",
             "CPLCONF.dat",
             200,
             {
                 "3: byte 1",
                 "4: int32 0, 1, 30, 16, 24, 20, 20, 40, 10, 20, 20, 12, 4, 3, 30, 40, 60, 14, 15, "
                 "10, 0, 12, 50",
                 "96: int16 9, 25, 3, 4, 8, 25, 45, 20, 4, 15, 200, 2, 60, 200, 60, 100, 36, 80, 20, "
                 "60, 13, 3, 25, 27, 40, 52, 80, 8, 7, 3, 10, 10, 50, 10, 35, 15, 13, 20, 20, 100, 8, "
                 "20, 20, 10, 2, 3, 11, 3, 13, 7, 3, 2",
             }},
            {"systx25",
             "X25SYS.dat",
             12,
             {"0: byte 0x00, 0x00, 0x7B, 0x0A, 0x03, 0x0F, 0x05, 0xA8, 0xC8, 0x3C, 0x1E, 0x00"},
             1,
             nullptr,
             8},  // without what a check then adds
            {"agatt", "AGATT.dat", 2, {"0: int16 32767"}, 750000},
            {"dtopar",
             "DTOPAR.dat",
             70,
             {
                 "0: int16 40, 4, 3, 40, 60, 40, 60, 3, 40, 60, 40, 60, 80, 420",
                 "AU: 0: int16 74, 40, 3, 28, 42, 28, 42, 3, 28, 42, 28, 42, 80, 600",
                 "BE: 0: int16 42, 4, 3, 40, 60, 40, 60, 3, 40, 60, 40, 60, 80, 360",
                 "DE: 0: int16 74, 40, 3, 20, 30, 20, 30, 3, 20, 30, 20, 30, 80, 480",
                 "UK AS NZ: 0: int16 40, 4, 3, 28, 48, 28, 48, 3, 28, 48, 28, 48, 80, 480",
                 "FR: 0: int16 65, 30, 3, 40, 60, 40, 60, 3, 40, 60, 40, 60, 120, 420",
                 "GE LX: 0: int16 40, 4, 3, 14, 21, 36, 54, 5, 20, 28, 20, 28, 80, 480",
                 "IT NO CH: 0: int16 40, 4, 3, 40, 60, 40, 60, 3, 40, 60, 40, 60, 80, 480",
                 "PT: 0: int16 74, 40, 3, 40, 60, 40, 60, 3, 16, 24, 16, 24, 80, 600",
                 "HU: 0: int16 38, 40, 3, 24, 36, 24, 36, 3, 24, 36, 24, 36, 80, 480",
                 "PL: 0: int16 38, 40, 3, 40, 60, 40, 60, 3, 40, 60, 40, 60, 80, 480",
                 "CZ SL: 0: int16 38, 40, 3, 26, 39, 26, 39, 3, 26, 39, 26, 39, 80, 480",
                 "SV: 0: int16 20, 7, 3, 20, 30, 20, 30, 3, 20, 30, 20, 30, 80, 600",
                 "SP: 0: int16 100, 4, 3, 16, 24, 16, 24, 3, 16, 24, 16, 24, 120, 360",
                 "SU: 0: int16 13, 13, 3, 28, 42, 28, 42, 3, 28, 42, 28, 42, 80, 480",
                 "GR: 0: int16 15, 90, 3, 24, 36, 24, 36, 3, 24, 36, 24, 36, 80, 480",
                 "LV: 0: int16 40, 4, 3, 30, 40, 30, 40, 3, 15, 20, 15, 20, 80, 480",
                 "FI: 0: int16 40, 4, 3, 24, 36, 24, 36, 3, 24, 36, 24, 36, 80, 480",
                 "AR: 0: int16 40, 4, 8, 20, 40, 10, 30, 8, 20, 40, 10, 30, 80, 420",
                 "BR: 0: int16 40, 4, 3, 20, 30, 20, 30, 3, 20, 30, 20, 30, 80, 480",
                 "BH: 0: int16 40, 4, 3, 30, 45, 30, 45, 3, 30, 45, 30, 45, 80, 480",
                 "CN: 0: int16 40, 4, 3, 32, 38, 32, 38, 3, 32, 38, 32, 38, 80, 480",
                 "IN: 0: int16 40, 4, 3, 65, 85, 65, 85, 3, 65, 85, 65, 85, 80, 480",
                 "ZA: 0: int16 40, 4, 3, 40, 60, 40, 60, 3, 240, 260, 40, 60, 80, 480",
                 "KR: 0: int16 40, 4, 3, 45, 55, 45, 55, 3, 45, 55, 45, 55, 120, 420",
                 "JP: 0: int16 20, 20, 3, 45, 55, 45, 55, 3, 45, 55, 45, 55, 120, 420",
                 // Four groups of five.
                 "28: int16 10, 6, 7778, 61458, 0, 61440, 24, 7798, 61457, 0, 61440",
                 "50: int16 6, 7642, 61458, 0, 61440, 25, 7666, 61457, 0, 61440",
                 "UK AS NZ BH IN: 30 50: int16 9",
                 "UK AS NZ BH IN: 40: int16 28",
                 "UK AS NZ BH IN: 60: int16 27",
             }},
        },
};
