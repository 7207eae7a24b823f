// The start of the link to computers (CSTA): its pools of buffers, and the tables that its call handling
// fills.
#pragma once

#include <array>
#include <cstdint>

#include "base/remanent_table.h"
#include "features/csta/csta_buffers.h"

// Step: sizes the pools by config.mao, makes all but that of Lis and fills them, that of trunks excepted;
// gives the tables below their start.
void ini_csta_buf_tab();

// Step: makes and fills the pool of Lis buffers, and makes lis_pt_ref and lis_pt_trad. Needs the maxima.
void ini_lis_buf_tab();

// The parameters of config.mao that size pools, and their value: never 0, and at most 32767.
enum csta_parameter {
    config_monitorings = 29,
    config_pilots,
    config_services,
    config_routings,
    config_calls
};
int getCstaBufValue(int parameter);

// Gives a pool as many buffers as its count says. A lack of memory is reported.
void fill_csta_pool(csta_tag tag);

inline std::array<std::uint8_t, 16> *RmgrMonoservData;
inline std::array<std::uint8_t, 6402> *pCstaTabPilotSupFais;

struct pilot_call {
    std::int16_t caid = 0, pilot = 255;
    std::int32_t neqt = 0;
};
inline std::array<pilot_call, 200> TabPilotNeqtCaid;

inline int cstaNbErrIpcOther, cstaNbErrIpcSendFull;  // messages that could not be sent

// Set while there are too many monitorings of a kind.
struct csta_overflows {
    bool ByPass, Pilot, DRLink, Tsapi, Agent, AcdAgent, RSI, GPBX;
};
inline csta_overflows cstaMonitOverflow;

inline std::int16_t currMaxAlernateRoute;

struct csta_search {
    bool in_use;
    std::array<std::uint8_t, 24> data;
};
inline bounded_array<csta_search, 0, 10> cstaSearchTrans;

// The translator of Lis.
inline std::int16_t currMaxLisTslRef, currMaxLisTslTable;
inline remanent_table<std::array<std::uint8_t, 8>> lis_pt_ref;
inline remanent_table<std::array<std::uint8_t, 20>> lis_pt_trad;
