// Remote maintenance (DXO): the number that it answers on, who may log in, and whom alarms call.
#pragma once

#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"
#include "base/text.h"

struct remote_maintenance {
    struct login {
        string8 name, passwd;
        std::uint8_t action = 0, callback_type = 1;
        BTYRQ_numunpack_TA1D callback_nr;
    };
    struct alarm {
        std::uint8_t action = 0;
        BTYRQ_numunpack_TA1D alarm_nr;
    };
    BTYRQ_abpqmcdu_TA1D call_number;
    std::int16_t nb_login = 3, login_delay = 15, incident_delay = 15;
    bounded_array<login, 1, 10> logins;
    bounded_array<alarm, 0, 3> alarms;  // by level
};
inline remote_maintenance *eDXO_data;

// Step: reads DXOAPP, of which the last row counts, the first ten rows of DXOLOG, and DXOACT, and fills
// eDXO_data.
void ini_dxo();
