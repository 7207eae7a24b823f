// ATM and X.25.
#include "forge/defaults/domains.h"

const domain_defaults atm_x25_defaults = {
    .tables =
        {
            {"x25did", "X25DID", {}, silent},
            {"x25cmd", "X25CMD", {}, silent},
            {"x25iaddr", "X25IADDR", {}, silent},
            {"x25paddr", "X25PADDR", {}, silent},
            {"x25net", "X25NET"},

            // Addresses in hexadecimal digits, to be replaced by those of the network.
            {"atmsyst",
             "ATMSYST",
             {"1, 1, '39555555555555555555555555', 155000, '3955555555555555555555555555555555555555', 5, 1, "
              "0, 0, 0"}},
            {"atmlecs", "ATMLECS", {"1, 1, 1, '0000000000000000000000000000000000000000', 0, 0, 0"}},
            {"atmlcnx", "ATMLCNX"},
            {"atmrcnx", "ATMRCNX"},
            {"atmpadr", "ATMPADR"},
            {"atmport", "ATMPORT"},
            {"atmporte1", "ATMPORTE1"},
            {"atmppcx", "ATMPPCX"},
            {"atmtraf", "ATMTRAF"},
            {"atmelan", "ATMELAN"},
            {"atmefilt", "ATMEFILT"},
            {"atmaddr", "ATMADDR"},
        },
};
