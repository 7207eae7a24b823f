// Loads the terminal adapters of TABTMDATA, then the data terminals of TABDATA: a row is checked, its
// equipment looked up, its columns copied, and the terminal hung on its set. At the end the groups are
// chained.
#include "datanet/data/terminal_loader.h"

#include <algorithm>

#include "attendant/attendant_lines.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "datanet/data_terminals.h"
#include "hardware/coupler.h"
#include "hardware/jq_positions.h"
#include "schema/data.h"
#include "terminals/stations/set_parts.h"
#include "terminals/stations/sub_devices.h"
#include "translator/number_classes.h"

namespace {

// An address counts only when its three parts are set. A single nowhere makes the row one without
// equipment, which is not an error in itself.
template <class Row>
bool has_position(const Row &row) {
    return row.crystal != nowhere && row.coupler != nowhere && row.position != nowhere;
}

// What a board has at a position: an equipment number, or a link of digital sets. -1 beyond its terminals.
int entry_at(const coupleur_rout &board, int position) {
    // The last valid position depends on the board: for a CPL_JQ board it is asked by board type,
    // for others it stands in the description of the type.
    const int last = board.type_cpl == CPL_JQ ? getIND_END_TERM_JQ(board.cpl_type)
                                              : type_of_board(board.cpl_type).last_term;
    // The board's own index in tabeqt is the base and the position an offset: base 200 and
    // position 3 read tabeqt[203]. A board without a range has a negative base, which must be
    // caught before the sum is used.
    return position < 0 || position > last || board.ind_eqt_cpl < 0 ? -1
                                                                    : tabeqt[board.ind_eqt_cpl + position];
}

// Where the set at a position and its devices stand in tab_jq_typ; -1 when there is none.
int jq_entry_at(const coupleur_rout &board, int position) {
    // On a CPL_JQ board tabeqt does not hold the set's equipment number but a link, which then has
    // to be looked up in tab_jq_typ.
    const int link = entry_at(board, position);
    return link < 0 ? -1 : find_tabjq_typ(link);
}

// Adapters.

ralpost *Alloc_MemRal() {
    ralpost *record = newtel<ralpost>();
    // Null stands for a failed allocation as well as a failed initialisation, so the caller has
    // one case to handle.
    return record != nullptr && Init_pt_rall(record, xj2_set, xj2_set, {}, false, false) ? record : nullptr;
}

// A row without a full address gives -1 in silence, while a board of another type is reported
// first. load_adapter skips the row in both cases.
int jq_entry_of_adapter(const tabtmdata_table &row) {
    if (!has_position(row)) return -1;
    const coupleur_rout &board = varcpl_rout[row.crystal][row.coupler];
    if (board.type_cpl == CPL_JQ) return jq_entry_at(board, row.position);
    sgnalinc_data_inconsistent("TABTMDATA", "address",
                               formatted("%d-%d-%d", +row.crystal, +row.coupler, +row.position),
                               {{"bad type_cpl", board.type_cpl}});
    return -1;
}

// Gives the adapter's devices their equipment numbers. When no number is free, that is reported
// and the remaining devices are left out, but the station made by load_adapter stays.
void add_devices(const tabtmdata_table &row, ralpost *record, int jq_entry) {
    const auto free_number = [&](const char *purpose) {
        const int neqt = find_terminal_neqt();
        if (neqt < 0)
            sgnalinc_data_inconsistent(
                "TABTMDATA", "function", purpose,
                {{"rack", row.crystal}, {"coupler", row.coupler}, {"position", row.position}});
        return neqt;
    };
    const physical_address place{byte(row.crystal), byte(row.coupler), 0, byte(row.position)};
    if (row.subdevice_v24_1 == 1) {
        const int neqt = free_number("find_neqt_free(0)");
        if (neqt < 0) return;
        fill_subdev_v24(record, jq_entry, neqt);
        // The V24 device has its address entered here; for the Z device the address is handed to
        // fill_subdev_Z.
        tabadrphy[neqt] = place;
    }
    if (row.subdevice_Z != 0) {
        const int neqt = free_number("find_neqt_free(1)");
        if (neqt < 0) return;
        fill_subdev_Z(record, jq_entry, neqt, place);
    }
    Ini_subdev_s0(jq_entry, row.subdevice_s0 != 0);
}

// Answers true to go on with the next row, also when this one is skipped, and false to end the
// table when memory has run out.
bool load_adapter(const tabtmdata_table &row) {
    const int jq_entry = jq_entry_of_adapter(row);
    if (jq_entry < 0) return true;
    poste_tel *&entry = ptdopost[row.tm_nulog];
    poste_tel *station = newtel<poste_tel>();
    // The second allocation is tried only after the first has succeeded, so a null record covers
    // the failure of either.
    ralpost *record = station != nullptr ? Alloc_MemRal() : nullptr;
    if (record == nullptr) {
        sgnalinc_newtel("TABTMDATA", "pointer", "pt.pos",
                        {{"rack", row.crystal}, {"coupler", row.coupler}, {"position", row.position}});
        return false;
    }
    // The slot is written only once both allocations have succeeded, so a failure leaves ptdopost
    // as it was.
    entry = station;
    enter_terminal(tab_jq_typ[jq_entry].neqt, *station);
    // hang_on_set recognises an adapter by this typterm when it places a data terminal.
    station->typterm = terminal_adapter;
    station->parts = has_station_data;
    station->nulog = row.tm_nulog;
    fill_def_station(&station->zd);
    init_donpost(&station->zd, "");
    Init_zdpost_tel(&station->zd);
    // What is particular to the adapter is written after the general initialisation of zd, so that
    // no default can replace it.
    station->zd.typterm = terminal_adapter;
    station->zd.pt_rall = record;
    station->zd.with_uta = low_bit(row.with_uta);
    add_devices(row, record, jq_entry);
    return true;
}

// Terminals.

void copy_columns(const tabdata_table &row, zddata_tel &zd) {
    zd.langue = byte(row.langue);
    zd.catptt = byte(row.catptt);
    zd.cattax = byte(row.cattax);
    zd.ctconx = byte(row.ctconx);
    zd.cat_robinet = byte(row.cat_robinet);
    zd.n_standard = byte(row.n_standard);
    zd.b_chanel_nbr = byte(row.b_chanel_nbr);
    zd.t_teleservice = byte(row.t_teleservice);
    zd.s_tyterm = byte(row.s_tyterm);
    zd.typ_termi = byte(row.typ_termi);
    zd.typ_connection = byte(row.typ_connection);
    zd.ind_setup = byte(row.ind_setup);
    zd.ind_fctrl = byte(row.ind_fctrl);
    zd.ind_output = byte(row.ind_output);
    zd.ind_input = byte(row.ind_input);
    zd.ind_v120 = byte(row.ind_v120);
    zd.ind_hayes = byte(row.ind_hayes);
    zd.rate_adaption_p = byte(row.rate_adaption_p);
    zd.sync_data = byte(row.sync_data);
    // Comparing with 1 makes a flag false for any other value in the column, not just for 0.
    zd.transparence = row.transparence == 1;
    zd.dec108 = row.dec108 == 1;
    zd.dec105 = row.dec105 == 1;
    zd.rac108 = row.rac108 == 1;
    zd.rac105 = row.rac105 == 1;
    zd.tempo108 = row.tempo108 == 1;
    zd.tempo105 = row.tempo105 == 1;
    zd.obs125 = row.obs125 == 1;
    zd.int125 = row.int125 == 1;
    zd.cad125 = row.cad125 == 1;
    zd.obs108 = row.obs108 == 1;
    zd.obs105 = row.obs105 == 1;
    zd.rep_108 = row.rep_108 == 1;
    zd.rep_105 = row.rep_105 == 1;
    zd.rep_auto = row.rep_auto == 1;
    zd.semiper1 = row.semiper1 == 1;
    zd.ass_ext = row.ass_ext == 1;
    zd.numan = conv_char_en_mcdu(row.numan);
    zd.numero_PNIA = conv_char_en_nfszpqmcdu(row.numero_PNIA);
    zd.passwd = conv_char_en_4digit(row.passwd);
    zd.implicit_prio = create_prio(row.Implicit_Mode, row.Implicit_Level);
    zd.nbchmemo = row.nbchmemo;
    zd.centfrai = row.centfrai;
    zd.gfu.init_gfu(1);
    zd.x25dte = low_bits(row.x25dte, 3);
    zd.data_securise = low_bit(row.data_securise);
    // The row gives either ind_ext and lg_num or the text dat_ass. What belongs to the other case
    // is not touched.
    if (row.ass_ext != 0) {
        zd.ind_ext = row.ind_ext;
        zd.lg_num = row.lg_num;
    } else {
        zd.dat_ass = conv_char_en_mcdu(row.dat_ass);
    }
    // The group is set only if the text resolves to a data group and that group is an index of
    // tab_gtna. Otherwise zd keeps the group it was created with; ini_gtna leaves out terminals
    // whose group is no_data_group.
    if (std::int16_t group = -1;
        mcdu_data_grp(sup_blank(row.mcduadt).c_str(), &group) && tab_gtna.entries.contains(group))
        zd.group = byte(group);
}

// Takes the rows of TABDATA one by one through check and creation. load_rows fills row,
// is_acceptable leaves the equipment numbers in neqt_ and set_neqt_, and create reads them from
// there, so create must not run without the check before it.
class terminal_loader {
  public:
    void run() {
        std::ranges::fill(ptdata, nullptr);
        const auto name_row = [&] {
            sgnalinc_longjmp("TABDATA", "station", number(),
                             {{"rack", row.crystal}, {"coupler", row.coupler}, {"position", row.position}});
        };
        // A refused row has already been reported and answers true, so the load goes on. Only a
        // create that finds no memory answers false and ends it.
        const auto load = [&] { return !is_acceptable() || create(); };
        // The groups are chained once the terminals are in place, and not at all after a failed or
        // broken-off load.
        if (load_rows(row, "TABDATA", load, name_row) >= 0 && !is_out_of_memory_) ini_gtna();
    }

  private:
    std::string number() const { return sup_blank(row.numan); }

    // Reports and answers false, so that a check can fail in a single expression.
    bool refuse(incident_details details) const {
        sgnalinc_data_inconsistent("TABDATA", "station", number(), details);
        return false;
    }
    bool refuse_position(incident_detail why) const {
        return refuse({{"rack", row.crystal}, {"coupler", row.coupler}, why});
    }

    bool is_acceptable() {
        constexpr int connection_not_on_pc = 7;
        // create writes through ptdopost[row.ass_nulog] without a test of its own and relies on
        // this one.
        if (row.ass_nulog != -1 && find_station(row.ass_nulog) == nullptr)
            return refuse({{"ass_nulog", row.ass_nulog}});
        // This case is reported, but it does not refuse the row.
        if (isSystemNT() && row.typ_connection == connection_not_on_pc)
            sgnalinc_WinNT_error(
                "TABDATA", "", "Parmelot not allowed",
                {{"rack", row.crystal}, {"coupler", row.coupler}, {"position", row.position}});
        // nulog becomes the index into ptdata, so it has to be in range before create runs.
        if (row.nulog < 0 || row.nulog >= currMaxTermData) return refuse({{"Invalid nulog", row.nulog}});
        // The members outlive the row. Without this reset a terminal that has no position would
        // take over the equipment of the row before it.
        neqt_ = set_neqt_ = -1;
        return !has_position(row) || find_equipment();
    }

    // On a CPL_DSI board the position leads straight to the terminal's number, and set_neqt_ stays
    // -1. On a CPL_JQ board it leads to a set, whose entry in tab_jq_typ is followed by those of
    // its devices. create tells the two apart by set_neqt_.
    bool find_equipment() {
        const coupleur_rout &board = varcpl_rout[row.crystal][row.coupler];
        if (board.type_cpl == CPL_DSI) {
            neqt_ = entry_at(board, row.position);
            return neqt_ >= 0 || refuse_position({"Invalid neqph for CPL_DSI, position", row.position});
        }
        if (board.type_cpl != CPL_JQ) return refuse_position({"bad coupler type", board.type_cpl});
        if (const int jq_entry = jq_entry_at(board, row.position); jq_entry >= 0) {
            set_neqt_ = tab_jq_typ[jq_entry + device_set].neqt;
            neqt_ = tab_jq_typ[jq_entry + device_v24].neqt;
        }
        return neqt_ >= 0 || refuse_position({"Invalid neqph for CPL_JQ, position", row.position});
    }

    bool create() {
        constexpr std::uint8_t wants_incidents = 1 << 5;
        data_device *terminal = newtel<data_device>();
        if (terminal == nullptr) {
            sgnalinc_newtel("TABDATA", "station", number(), {{"nulog", row.nulog}});
            is_out_of_memory_ = true;
            return false;
        }
        // This type holds until equipment is found; create or hang_on_set then replaces it.
        terminal->typterm = data_without_equipment;
        terminal->parts = has_terminal_data;
        terminal->sous_etat = low_bit(row.teleserv_incid) ? wants_incidents : 0;
        terminal->neqt = -1;
        terminal->nulog = row.nulog;
        copy_columns(row, terminal->zd);
        // The terminal is entered before its equipment is looked at, so one without equipment can
        // still be reached by its nulog.
        ptdata[row.nulog] = terminal;
        if (row.ass_nulog != -1) ptdopost[row.ass_nulog]->zd.index_data = row.nulog;
        if (neqt_ == -1) return true;

        enter_terminal(neqt_, *terminal);
        fill_adrphy(neqt_, row.crystal, row.coupler, 0, row.position);
        if (set_neqt_ == -1)
            terminal->typterm = data_on_coupler;
        else
            hang_on_set(*terminal);
        return true;
    }

    // Ties the terminal to the set on the same link and chooses its typterm by what that set is.
    // It runs after enter_terminal and needs both equipment numbers.
    void hang_on_set(data_device &terminal) const {
        it1_local[neqt_] = byte(get_itb2_jq(row.position));
        terminal.zd.set_neqt = set_neqt_;
        terminaison &set = *tabneph[set_neqt_];
        if (set.typterm == digital_station || set.typterm == attendant_position) {
            terminal.typterm = data_on_set;
            // The cast below holds only for a record that has station data, so this test must come
            // before it.
            if ((set.parts & has_station_data) == 0) return;
            if (ralpost *record = static_cast<poste_tel &>(set).zd.pt_rall) {
                record->neqt_data = neqt_;
                record->data_released = false;
            }
        } else if (set.typterm == terminal_adapter) {
            terminal.typterm = data_on_adapter;
        } else {
            // The terminal already exists at this point, so refuse serves only to report.
            refuse({{"type_cpl", CPL_JQ}, {"dtyterm", set.typterm}});
        }
    }

    tabdata_table row;
    int neqt_ = -1, set_neqt_ = -1;  // of the row's terminal, and of the set that it hangs on
    bool is_out_of_memory_ = false;
};

}  // namespace

void initmdata() {
    tabtmdata_table row;
    load_rows(
        row, "TABTMDATA", [&] { return load_adapter(row); },
        [&] {
            sgnalinc_longjmp("TABTMDATA", "nulog", row.tm_nulog,
                             {{"rack", row.crystal}, {"coupler", row.coupler}, {"position", row.position}});
        });
}

void inidataterm() { terminal_loader().run(); }

void ini_gtna() {
    bounded_array<zddata_tel *, 0, decltype(tab_gtna.entries)::highest()> heads{};
    // ptdata is walked by rising nulog, so the first terminal met in a group is its lowest and
    // becomes the head.
    for (data_device *terminal : ptdata) {
        if (terminal == nullptr || terminal->zd.group == no_data_group) continue;
        const auto nulog = static_cast<std::int16_t>(terminal->nulog);
        zddata_tel *&head = heads[terminal->zd.group];
        if (head == nullptr) {
            head = &terminal->zd;
            head->heads_group = true;
            tab_gtna.entries[head->group].gtna_state = nulog;
        } else {
            // New members go in directly behind the head. With 3, 7 and 9 in a group, 3 first
            // points to 7; then 9 takes over that 7 and 3 points to 9, so the chain is 3, 9, 7 and
            // then what the head pointed to at first.
            terminal->zd.next_in_group = head->next_in_group;
            head->next_in_group = nulog;
        }
    }
}
