/*
 * Sizes, creates and fills the pools of CSTA buffers, and sets up the tables and counters that go
 * with them. ini_csta_buf_tab works in a fixed order: counts from the configuration file, then
 * empty pools, then their buffers. The Lis pool has its own step, ini_lis_buf_tab, which derives
 * its count from the number of trunks. Most failures to get memory are reported as incidents and
 * the start goes on, so a pool may stay null or empty.
 */
#include "features/csta/csta_pools.h"

#include <algorithm>
#include <cstdarg>
#include <cstdio>
#include <string>

#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/config_file.h"
#include "check/maxima.h"
#include "check/switches.h"
#include "features/csta/csta_records.h"

namespace {

[[gnu::format(printf, 1, 2)]] void say(const char *format, ...) {
    if (!trace) return;
    std::va_list values;
    va_start(values, format);
    std::vprintf(format, values);
    va_end(values);
}

// Clips at the top only: 40000 becomes 32767, while a negative value passes unchanged.
std::int16_t as_count(int value) { return static_cast<std::int16_t>(std::min(value, INT16_MAX)); }

// The steps' own kinds; Lis has a step to itself.
bool is_of_first_step(const csta_kind &kind) { return kind.tag != csta_lis; }

void initCstaData() {
    cstaMonitOverflow = {};
    currMaxAlernateRoute = 3;
    std::fill(cstaSearchTrans.begin(), cstaSearchTrans.end() - 1, csta_search{});
}

void set_csta_buffer_pool_size() {
    // The file is created only when opening fails, and the message comes only when both fail. The
    // sizes are worked out in either case.
    if (CFG_File.cfgOpen() != 0 && CFG_File.createFile() != 0) say("problem to open config.mao\r\n");
    for (int level = 1; level <= 3; ++level)
        say("[set_csta_buffer_pool_size] CSTA buffer pool size setting : LEVEL %d\n", level);

    // Applies a lower bound after the configured value: with 150 calls, there are 150 associates
    // but 200 call references.
    const auto configured = [](csta_parameter parameter, int least = 0) {
        return as_count(std::max(getCstaBufValue(parameter), least));
    };
    nbAssociateBuffer = configured(config_calls);
    nbCallRefBuffer = configured(config_calls, 200);
    nbMonitoringBuffer = configured(config_monitorings, 110);
    nbPilotBuffer = configured(config_pilots);
    nbRoutingBuffer = configured(config_routings);
    nbServiceBuffer = configured(config_services);
    nbTrunkBuffer = 500;
    nbQueryBuffer = 50;
    nbOldRoutingBuffer = 200;
    nbTransConfBuffer = 20;

    say("[set_csta_buffer_pool_size]\n");
    for (const csta_kind &kind : csta_kinds())
        if (is_of_first_step(kind) && kind.size != 0)
            say("  - %-18s = %d\n", formatted("nb%sBuffer", kind.short_name).c_str(), *kind.count);
}

bool create_pool(const csta_kind &kind) {
    *kind.pool = newtel<CstaBufferList>();
    // A new pool carries the tag csta_connection, for which no record exists; without the right
    // tag it could not be filled.
    if (*kind.pool != nullptr) (*kind.pool)->tag = kind.tag;
    return *kind.pool != nullptr;
}

// The Connection kind gets a pool here as well, although getBufferList answers null for it and it
// is never filled by the step below.
void allocateCstaBufferLists() {
    for (const csta_kind &kind : csta_kinds())
        if (is_of_first_step(kind) && !create_pool(kind)) sgnalinc_newtel_pointer(kind.pool_name);
}

void allocateCstaBuffers() {
    for (const csta_tag tag : {csta_associate, csta_call_reference, csta_monitoring, csta_pilot, csta_routing,
                               csta_service, csta_old_routing, csta_trans_conf, csta_query})
        fill_csta_pool(tag);
}

template <class Table>
bool create_lis_table(Table &table, const char *name, int highest) {
    if (!table.allocate(0, highest)) {
        sgnalinc_newtel_pointer(name);
        return false;
    }
    say("%s.init\n", name);
    return true;
}

}  // namespace

// Zero and negative values count as not configured and get the default of the parameter.
int getCstaBufValue(int parameter) {
    const int value = CFG_File.readParam(parameter);
    return value > 0 ? as_count(value)
                     : value_of(parameter, {{{config_pilots}, 60}, {{config_services}, 20}}, 10);
}

// The tag must be in the table of kinds, as the result is dereferenced untested. Calling it twice
// adds a second block to the pool.
void fill_csta_pool(csta_tag tag) {
    const csta_kind &kind = *csta_kind_of(tag);
    const std::string record = formatted("Csta%sBuffer", kind.short_name);
    std::string speaker = "init" + record;
    if (tag == csta_query) speaker = record;
    if (tag == csta_lis) speaker = "ini_lis_buf_tab";
    CstaBufferList *pool = *kind.pool;
    if (pool == nullptr) return say("%s : no buffer list\n", speaker.c_str());
    // A count of 0 leaves the pool empty without an incident, since allocateConsecutiveBuffers
    // would answer false for it.
    if (*kind.count > 0 && !pool->allocateConsecutiveBuffers(*kind.count))
        sgnalinc_newtel_pointer(record.c_str());
    say("%s : size=%d  max=%d\n", speaker.c_str(), pool->counts().size, *kind.count);
}

void ini_csta_buf_tab() {
    initCstaData();
    RmgrMonoservData = newtel<std::array<std::uint8_t, 16>>();
    // Ends the whole step, so no pools are made; a failure of the next table is only reported.
    if (RmgrMonoservData == nullptr) return sgnalinc_newtel_pointer("RmgrMonoservData");
    say("[ini_csta_buf_tab] RmgrMonoservData memory allocation done\n");
    pCstaTabPilotSupFais = newtel<std::array<std::uint8_t, 6402>>();
    if (pCstaTabPilotSupFais == nullptr) sgnalinc_newtel_pointer("tabPilotSupFais");
    say("[ini_csta_buf_tab] tabPilotSupFais memory allocation done\n");

    // The counts must stand before the pools are filled, and the pools must exist by then, or
    // fill_csta_pool only traces their absence.
    set_csta_buffer_pool_size();
    allocateCstaBufferLists();
    allocateCstaBuffers();

    TabPilotNeqtCaid.fill({});
    csta_caid_counter = 1;
    cstaNbErrIpcOther = cstaNbErrIpcSendFull = 0;
}

void ini_lis_buf_tab() {
    say("ini_lis_buf_tab : init des constantes\n");
    say("maxInit MAX_NB_REEL_JONCT = %d\n", currMaxRealTrunk);
    // currMaxRealTrunk must be set by now. The division rounds down, so 301 trunks give 150
    // buffers.
    nbLisBuffer = as_count(currMaxRealTrunk / 2);
    currMaxLisTslRef = 1025;
    currMaxLisTslTable = 2000;
    say("nbLisBuffer        = %d\n", nbLisBuffer);
    say("currMaxLisTslRef   = %d\n", currMaxLisTslRef);
    say("currMaxLisTslTable = %d\n", currMaxLisTslTable);

    if (const csta_kind &lis = *csta_kind_of(csta_lis); create_pool(lis)) {
        fill_csta_pool(csta_lis);
    } else {
        say("ini_lis_buf_tab no lis buffer list\n");
        sgnalinc_newtel_pointer(lis.pool_name);
    }
    // The second table is tried only when the first could be allocated.
    if (create_lis_table(lis_pt_ref, "lis_pt_ref", currMaxLisTslRef))
        create_lis_table(lis_pt_trad, "lis_pt_trad", currMaxLisTslTable);
}
