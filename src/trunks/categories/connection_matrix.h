// Which connection categories may be joined: a square of rights for each kind of connection.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

// A row is written and read in slices of 32 columns, the first in the highest bit. The columns of an
// incomplete last slice are always refused.
class gescatcon {
  public:
    static constexpr int slice_width = 32;

    // Makes it anew, with everything granted or refused. False, and it is empty, without memory, without
    // categories or with more than 4096.
    bool reserve_ressources(int categories, bool granted);

    int categories() const { return categories_; }
    int slices() const { return categories_ / slice_width; }

    // What lies outside is not written, and reads as refused.
    void P_setbytes(int row, int slice, std::uint32_t rights);
    std::uint32_t P_getbytes(int row, int slice) const;

    void recupere(const gescatcon &source);  // takes the rights that both have room for
    void release();                          // it is empty again

    // Asked by the running exchange.

    bool allows(int from, int to) const;  // false outside

  private:
    bool has(int row, int slice) const {
        return row >= 0 && row < categories_ && slice >= 0 && slice < slices();
    }

    remanent_table<std::uint32_t> words_;
    int categories_ = 0;
};

inline gescatcon tab_conex, tab_trf, tab_cnxdata, tab_privc;  // calls, transfers, data, private calls
inline std::int16_t nb_cat_cnx;                               // the highest category

// Step: reads TABCATCON into the four matrices, whose size is a system option. What no row refuses is
// granted, but only once the table is read to its end: until then nothing is.
void inicattrf();
