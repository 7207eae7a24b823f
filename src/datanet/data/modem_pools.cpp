/*
 * Fills the modem pools from two tables: TABFMODEM gives the pools their columns, then TABJMODEM
 * puts the modems into them. The order matters, because load_modem reads the pool's tytermacc to
 * decide what kind of record the analog side is. It also writes the pool and member numbers into
 * the records of both sides.
 */
#include "datanet/data/modem_pools.h"

#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "datanet/data_terminals.h"
#include "schema/data.h"
#include "terminals/station.h"

namespace {

void load_modem(const tabjmodem_table &row) {
    constexpr int with_terminals_on_both_sides = 8;
    modem_pool &pool = pttabfmodem[row.fmodem_id];
    pool.members[row.jmodem_id] = {row.nuloanal, row.nulotna};
    // Members count from 1 and bits from 0: member 42 has bit 41.
    pool.disp_modem[row.jmodem_id - 1] = row.nuloanal != -1;

    const auto tell = [&](auto *side) {
        // A side without a record is passed over.
        if (side == nullptr) return;
        side->zd.modem_pool = byte(row.fmodem_id);
        side->zd.modem_member = byte(row.jmodem_id);
    };
    if (pool.tytermacc == with_terminals_on_both_sides)
        tell(record_at(ptdata, row.nuloanal));
    else
        tell(find_station(row.nuloanal));
    tell(record_at(ptdata, row.nulotna));
}

}  // namespace

void inifmodem() {
    if (!pttabfmodem.allocate(1, 8)) return report_no_memory("TABFMODEM");
    tabfmodem_table row;
    const int pools = load_rows(row, "TABFMODEM", [&] {
        modem_pool &pool = pttabfmodem[row.fmodem_id];
        pool.tytermacc = byte(row.tytermacc);
        pool.indexsetup = byte(row.indexsetup);
        pool.connect_category = byte(row.connect_category);
    });
    if (pools < 0) return;
    tabjmodem_table member;
    load_rows(member, "TABJMODEM", [&] { load_modem(member); });
}
