// Data terminals: the V.24 port of a digital set, a terminal on a data coupler, or one without equipment.
// ptdata has a terminal under its logical number, tabneph under its equipment number.
#pragma once

#include <cstdint>

#include "base/digits.h"
#include "base/records.h"
#include "base/text.h"
#include "hardware/equipment.h"

constexpr std::uint16_t has_terminal_data = 0x40;  // in `parts` of the header

// The `typterm` of a data terminal's header.
enum data_terminal_class : std::uint8_t {
    data_without_equipment = 29,
    data_on_set = 81,
    data_on_adapter = 82,
    data_on_coupler = 92,
};
// The `typterm` of a station that is only a terminal adapter, in its header and in its station data.
constexpr std::uint8_t terminal_adapter = 87;

constexpr std::uint8_t no_data_group = 255, no_modem_pool = 255;

// The fields without a comment are the columns of TABDATA.
struct zddata_tel {
    BTYRQ_abpqmcdu_TA1D numan;
    string16 name;  // from the phone book
    BTYRQ_nfszpqmcdu_TA1D numero_PNIA;
    std::int32_t passwd;  // as conv_char_en_4digit gives it
    std::uint8_t langue, catptt, cattax, ctconx, cat_robinet, n_standard;
    std::uint8_t implicit_prio;  // as create_prio gives it
    std::int16_t nbchmemo, centfrai;
    t_Gfu gfu;

    // The line. The indexes lead into the tables of data/keyed_tables.h.
    std::uint8_t b_chanel_nbr, t_teleservice, s_tyterm, typ_termi, typ_connection;
    std::uint8_t ind_setup, ind_fctrl, ind_output, ind_input, ind_v120, ind_hayes;
    std::uint8_t rate_adaption_p, sync_data, x25dte;
    bool transparence, dec108, dec105, rac108, rac105, tempo108, tempo105, obs125, int125, cad125, obs108,
        obs105, rep_108, rep_105, rep_auto, semiper1, data_securise;

    // Whom it calls by itself: an external number by its index and length, or a directory number.
    bool ass_ext;
    std::int16_t ind_ext, lg_num;
    BTYRQ_abpqmcdu_TA1D dat_ass;

    // The terminals of a group form a chain from its head, whom tab_gtna names.
    std::uint8_t group = no_data_group;
    bool heads_group;
    std::int16_t next_in_group = -1;

    std::int32_t set_neqt = -1;            // of the set that it hangs on, -1 none
    std::uint8_t subdevice_address = 255;  // on that set's link, given when an agent logs on
    std::uint8_t modem_pool = no_modem_pool, modem_member = no_modem_pool;
    std::int16_t v24_port = -1;  // the serial port of the host that it stands for
};

struct data_device : terminaison {
    std::int32_t station = -1;  // tagged logical number of the station that has a key for the terminal
    std::uint8_t key;           // that key, or the one by which the terminal's own set sends data
    zddata_tel zd;
};
inline remanent_table<data_device *> ptdata;  // null: no such terminal
