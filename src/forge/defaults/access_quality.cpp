// Digital accesses and the quality of voice over IP.
#include "forge/defaults/domains.h"

const domain_defaults access_quality_defaults = {
    .tables =
        {
            {"virtacc", "VIRTACC"},
            {"tfixacc", "TFIXACC"},
            {"etherpar", "ETHERPAR"},
            {"atmacc", "ATMACC"},
            {"dfnacc", "DFNACC"},
            {"intact", "INTACT"},

            // Gains in dB between each two classes of ports: out of the first and into it, then the second.
            {"dynagain",
             "DYNAGAIN",
             {"2, 2, -3, -3, -3, -3",   "2, 3..4, 0, -3, -3, -3", "2, 5, 0, -6, -3, -3",
              "2, 6..9, 0, 0, -3, -3",  "2, 10, 3, 3, -3, -3",    "2, 11, -3, -3, -3, -3",
              "2, 12, 0, -3, -3, -3",   "3, 3..5, 0, 0, 0, 0",    "3, 6..7, 0, 0, 0, -6",
              "3, 8, 0, 0, 0, -3",      "3, 9, 0, 0, 0, -6",      "3, 10, 0, 3, 0, -3",
              "3, 11, -3, 0, 3, 0",     "3, 12, 0, 0, 0, 0",      "4, 4..5, 0, 0, 0, 0",
              "4, 6, 0, 0, 0, -6",      "4, 7..8, 0, 0, 0, -3",   "4, 9, 0, 0, 0, -6",
              "4, 10, 0, 3, 0, -3",     "4, 11, -3, 0, 3, 0",     "4, 12, 0, 0, 0, 0",
              "5, 5, 0, 0, 0, 0",       "5, 6..7, 0, 0, 0, -6",   "5, 8, 0, 0, 3, -3",
              "5, 9, 0, -3, 3, -6",     "5, 10, 0, 0, 0, -6",     "5, 11, 0, 0, 3, -3",
              "5, 12, 0, 0, 0, 0",      "6, 6..10, 0, 0, 0, 0",   "6, 11, -3, -3, 0, 0",
              "6, 12, 3, 0, 0, 0",      "7, 7, 0, -3, 0, -3",     "7, 8, -2, -2, 0, 0",
              "7, 9..11, 0, 0, 0, 0",   "7, 12, 0, 0, 0, 3",      "8, 8..9, 0, 0, 0, 0",
              "8, 10, 0, 0, -2, -2",    "8, 11, 0, 0, 0, 0",      "8, 12, 3, 0, 0, 0",
              "9, 9..10, 0, 0, 0, 0",   "9, 11, -3, -3, 0, 0",    "9, 12, 3, 0, 0, 0",
              "10, 10..11, 0, 0, 0, 0", "10, 12, 3, 3, 0, 3",     "11, 11, 0, 0, 0, 0",
              "11, 12, 0, 0, -3, 0",    "12, 12, 0, 0, 0, 0"}},

            {"qualip",
             "QUALIP",
             {"2, 5, 75, 600", "3, 3, 50, 400", "4, 1, 20, 150"},
             row_failure_as_creation},
            {"qoscat", "QOSCAT", {"0..15, 0, 5, 0, 46, 7, 7, 15, '', 40, 5, 30"}},
            {"cliptim",
             "CLIPTIM",
             {"rba_min_dur_sig=10, rba_max_dur_sig=100, fr_min_dur_sig=50, fr_max_dur_sig=250, "
              "dta_min_dur_tone=5, dta_max_dur_tone=40, r_min_dur_reversal=10, r_min_dur_tone=5, "
              "r_max_dur_tone=40, os_min_dur_open=5"},
             row_failure_as_creation},

            {"authcode", "AUTHCODE"},
            {"tabmevo", "TABMEVO"},
            {"hvkprg", "HVKPRG"},
            {"freergl", "FREERGL"},
            {"keybdrem", "KEYBDREM"},
            {"catsio", "CATSIO", {"-1, -1, 0"}, silent},
        },
};
