// Logical ports (LP): the small numbers by which the call server names the flow at an extremity of a
// connection. The kind of the connection chooses one of three pools.
#pragma once

#include <cstdint>

#include "datanet/atm/atm_pool.h"

// Where that goes which arrives on a signalling port.
struct lp_destination {
    enum : std::uint8_t { none, equipment, application, chain } kind = none;
    std::int32_t value = -1;  // the equipment number, the application, or the first row of the chain
};

struct signalling_lp {
    int uses = 0;
    lp_destination destination;
};

// The ports of the internal kinds, from 0 on. Several extremities may share one. Port 0 is reserved.
class pool_lp_sig : public atm_pool<signalling_lp> {
  public:
    bool init();
    int alloc(int lp);              // one more use of that port, or of a free one for -1
    void desalloc(int lp);          // one use less; the last one frees it
    void update(int lp, int neqt);  // leads an allocated port to an equipment, and to no application
};
inline pool_lp_sig tab_lp_sig;

// The ports of permanent VP connections, from 0 on.
using pool_lp_pvp = ctx;
inline pool_lp_pvp tab_lp_pvp;

// The ports of all other kinds. Their numbers follow those of the signalling ports.
class pool_lp_vc {
  public:
    bool init();
    // A permanent connection asks for its place in the pool: exactly that one. Any free one otherwise.
    int alloc(int place);
    // The last free one: the connections of a link are made before the permanent ones ask for their places.
    int alloc_last();
    void desalloc(int lp);
    int count() const { return places_.count(); }

    // Asked by the running exchange.
    bool get(int lp) const;
    int find_first(int from) const;

  private:
    bool has(int lp) const { return lp >= first_ && lp < first_ + places_.capacity(); }
    ctx places_;
    int first_ = 0;
};
inline pool_lp_vc tab_lp_vc;

// These work on the pool of a kind of connection, and answer -1 for no port.
int lp_alloc(int cnx_type, int lp);  // a VP connection gets any free port, whatever `lp`
void lp_desalloc(int cnx_type, int lp);
void lp_update(int cnx_type, int lp, int neqt);  // nothing unless the kind is internal
int lp_resource(int cnx_type);                   // how incidents name the pool

// Applications that share a signalling port form a chain, the newest first.
struct broadcast_row {
    std::int16_t app_id = 0;  // 0: the row is free
    std::int16_t next = -1;
};
inline remanent_table<broadcast_row> atm_api_broadcast_lp_table;
bool create_broadcast_lp_table();

// Step: makes tab_lp_pvp and tab_lp_vc and empties atm_api_broadcast_lp_table. Needs the sizes of ATM.cfg.
void lp_init();

// Asked by the running exchange.
int lp_find_first(int cnx_type, int from);

// Both fail for a port that leads to an equipment. Adding fails when no row is free, and for an application
// that is not numbered from 1 to 32,767. Removing fails when the application is not in the chain; one that
// never shared the port is removed whatever `app_id`.
bool lp_broadcast_add(int lp, int app_id);
bool lp_broadcast_remove(int lp, int app_id);
