// A row of ATTENDANT is first tested, then makes the station, the console and the devices behind the set, and
// is entered last. What consoles keep for themselves is read behind that.
#include "attendant/consoles/console_loader.h"

#include <algorithm>

#include "attendant/attendant_groups.h"
#include "attendant/attendants.h"
#include "attendant/consoles/distribution_files.h"
#include "attendant/consoles/group_loader.h"
#include "attendant/entities.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "base/trace.h"
#include "check/dimensions.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "check/system_variables.h"
#include "hardware/coupler.h"
#include "hardware/equipment_numbers.h"
#include "hardware/fictive/fictive_addresses.h"
#include "hardware/virtual_couplers.h"
#include "schema/attendants.h"
#include "terminals/ip_phone.h"
#include "terminals/phones/console_kinds.h"
#include "terminals/set_access.h"
#include "terminals/set_traits.h"
#include "terminals/stations/set_parts.h"
#include "terminals/stations/station_management.h"
#include "terminals/stations/sub_devices.h"
#include "translator/plan/numbering_plan.h"

namespace {

// Both tables get keys from 1 to `count`. `init_att` passes `soft_keys()` here, the number that
// also sizes the console's own `soft_keys`, so one key number fits all three tables.
bool init_tabsoftkey_qdw(int count, ralope_qdw *record) {
    return record->sfk_tab1.allocate(1, count) && record->sfk_tab2.allocate(1, count);
}

// What the station of any console has.
void init_att_zdpost(zdpost_tel *zd, const char *number) {
    // These are starting values only. `take_columns` runs later and puts the entity of the row in
    // place of the -1 in `n_standard`.
    init_donpost(zd, number);
    zd->hunt_group = -1;
    zd->pres_pbx = false;
    zd->n_standard = -1;
}

// One row of ATTENDANT. Its numbers are tested first; nothing is stored for a row that is refused.
class console_row {
  public:
    explicit console_row(const attendant_table &row)
        : row(row),
          kind_(row.stationType),
          type_(att_station_to_typterm(kind_)),
          over_ip_(isIP_Attendant(kind_) || isQEV_J365_Attendant(kind_)) {}

    // A refused row also answers true, so that the rest of the table is still read. False is kept
    // for exhausted memory and for devices that could not be made.
    bool load();  // false ends the table

  private:
    bool has_fitting_address() const;
    bool has_group() const;
    bool find_equipment();
    bool make_station();
    void take_columns(zdpost_tel &zd) const;
    bool ini_att_ral(zdpost_tel &zd) const;
    bool make_console();
    bool make_devices() const;
    bool init_att() const;

    // The size of the soft-key table of the console and of the two tables in its `qdw` record. It
    // must stay the one source for both.
    int soft_keys() const { return isQEVJ365AttendantSet(type_) ? 32 : MaxTouSoftkey(type_); }
    void report(incident_details details) const {
        sgnalinc_data_inconsistent("ATTENDANT", "station", row.numan, details);
    }
    void report_address() const {
        report({{"rack", row.crystal}, {"coupler", row.coupler}, {"position", row.position}});
    }
    bool no_memory(const char *key, const char *what) const {
        sgnalinc_newtel("ATTENDANT", "station", row.numan,
                        {{"rack", row.crystal}, {"coupler", row.coupler}, {"position", row.position}});
        sgnalinc_newtel("ATTENDANT", key, what);
        return false;
    }

    const attendant_table &row;
    // `type_` and `over_ip_` are computed from `kind_`, and members are initialised in the order
    // of their declaration, so `kind_` has to stay above them.
    const int kind_;
    const typterm type_;
    const bool over_ip_;
    // -1 and null until `find_equipment`, `make_station` and `make_console` have run. The later
    // steps use these members without testing them, which fixes the order of the calls in `load`.
    int jq_entry_ = -1, neqt_ = -1;
    poste_tel *station_ = nullptr;
    att_console *console_ = nullptr;
};

// The tests come first and only report. From `make_station` on, tables are filled step by step,
// and a failure there ends the reading of the table.
bool console_row::load() {
    if (!has_fitting_address() || !has_group()) return true;
    if (!tabopc.contains(row.networkId) || !ptdopost.contains(row.nulog)) trap();
    if (!find_equipment()) return true;
    // The station goes first: the console record stores the pointer to it, and the check of the
    // associated set reads its number.
    if (!make_station() || !make_console()) return false;

    // A console can take several equipment numbers in a row, and all of them lead to the same
    // station. With `neqt_` 100 and two numbers used, `tabneph[100]` and `tabneph[101]` both get
    // `station_`.
    for (int i = 0; i < att_nb_eqt_used(kind_); ++i) tabneph[neqt_ + i] = station_;
    if (Station_JQ(type_) && !make_devices()) {
        sgnalinc(2, incident_no_resource, 0, -1, -1);
        return false;
    }
    // The console must be in `tabopc` before `init_att` runs: that asks for the distribution
    // files, and the search for a file block traps when the owner's entry is null.
    tabopc[row.networkId] = console_;
    if (!init_att()) return no_memory("function", "init_att");
    // Reached only when all steps have succeeded, so refused or half-made consoles are not
    // counted.
    ++mnt_alr[ALR_SET].items;
    set_att_ringing(row.networkId, row.ring_delay);
    return true;
}

// A console on the IP network has no position, any other a whole one.
bool console_row::has_fitting_address() const {
    // Counts the missing parts, 0 to 3. A console over IP needs exactly 3 and any other exactly 0,
    // so an address with only one or two parts filled in is refused for both.
    const int missing = (row.crystal == nowhere) + (row.coupler == nowhere) + (row.position == nowhere);
    if (missing == (over_ip_ ? 3 : 0)) return true;
    report_address();
    sgnalinc_data_inconsistent("ATTENDANT", "", "Unexpected Address",
                               {{"stationType", kind_}, {"ipp", over_ip_}});
    return false;
}

// Tested before anything is made, because `init_att` later enters the console in the record of
// this group without looking for null again.
bool console_row::has_group() const {
    if (tb_gpe_ope[row.grpNetworkId] != nullptr) return true;
    report_address();
    sgnalinc_data_inconsistent("ATTENDANT", "pointer", "tb_gpe_ope[]",
                               {{"grpNetworkId", row.grpNetworkId}, {"networkId", row.networkId}});
    return false;
}

// Traps for an address that is no link of a board for digital sets.
bool console_row::find_equipment() {
    // Working copies: for a console over IP they are replaced below by the fictive address, while
    // the reports go on showing the columns as they stand in the row.
    int crystal = row.crystal, coupler = row.coupler, position = row.position;
    if (over_ip_) {
        // The station number of the row leads to the index of a fictive address. -1 means that the
        // station has none, and then only this row is skipped.
        const int fictive = tab_eqt_fict[row.nulog];
        if (fictive == -1) {
            report_address();
            sgnalinc(2, incident_no_resource, 0, 0, table_number("ATTENDANT"));
            return false;
        }
        crystal = tabadrphy[fictive].crystal;
        coupler = tabadrphy[fictive].coupler;
        position = tabadrphy[fictive].terminal;
    }
    const coupleur_rout &board = varcpl_rout[crystal][coupler];
    // Both kinds of address pass through this test. The board must have a first equipment number,
    // and the position may be anything from 0 up to and including the board's last terminal.
    if (board.type_cpl != CPL_JQ || board.ind_eqt_cpl < 0 || position < 0 ||
        position > getIND_END_TERM_JQ(board.cpl_type))
        trap();
    // The position is an offset from the board's first equipment entry. The entry found here is
    // kept because `make_devices` needs it again for the devices behind the set.
    jq_entry_ = find_tabjq_typ(tabeqt[board.ind_eqt_cpl + position]);
    neqt_ = tab_jq_typ[jq_entry_].neqt;
    // The equipment numbers used are consecutive, so testing the first and the last covers the
    // whole run that `load` writes. With 100 and two numbers used, 100 and 101 are tested.
    if (!tabneph.contains(neqt_) || !tabneph.contains(neqt_ + att_nb_eqt_used(kind_) - 1)) trap();
    return true;
}

bool console_row::make_station() {
    constexpr int teleservice_incident_bit = 5;
    station_ = newtel<poste_tel>();
    if (station_ == nullptr) return no_memory("pointer", "pt.pos");
    station_->typterm = attendant_position;
    station_->parts = has_station_data;
    // Only the lowest bit of the column counts, and it is moved to bit 5: 1 gives 32 and 2 gives
    // 0. The other bits of `sous_etat` start at zero.
    station_->sous_etat = byte((row.teleserv_incid & 1) << teleservice_incident_bit);
    station_->neqt = neqt_;
    // The station keeps its number in tagged form, while `ptdopost` below is indexed with the
    // plain number of the row.
    station_->nulog = tagged_station(row.nulog);

    zdpost_tel &zd = station_->zd;
    // The order matters: general defaults, then those of a console, then the columns of the row,
    // each overwriting what came before. `ini_att_ral` has to follow because it reads
    // `typterm_set`, which `take_columns` sets.
    fill_def_station(&zd);
    init_att_zdpost(&zd, row.numan);
    take_columns(zd);
    if (!ini_att_ral(zd)) return no_memory("function", "ini_att_ral");
    Init_zdpost_tel(&zd);
    ptdopost[row.nulog] = station_;
    return true;
}

void console_row::take_columns(zdpost_tel &zd) const {
    constexpr typterm j365_model = 153;
    zd.typterm = type_;
    zd.typterm_mao = conv_typ_attendant(kind_);
    // The type of the set is normally that of the console. The two exceptions below replace it, so
    // they must stay behind this line.
    zd.typterm_set = type_;
    if (isJQ_XJ2_3G_Attendant(kind_)) zd.typterm_set = xj2_3g_set;
    if (isQEV_J365_Attendant(kind_)) zd.typterm_set = j365_model;
    zd.assqdw = isAttassqdw(kind_);
    zd.ip_flag = over_ip_;
    zd.nuope = row.networkId;

    zd.catptt = byte(row.catptt);
    zd.cattax = byte(row.cattax);
    zd.caller_cat = byte(row.caller_cat);
    zd.langue = byte(row.langue);
    zd.int_keyb = byte(row.int_keyb);
    zd.EK_pres = byte(row.EK_pres);
    zd.typ_of_keyb = byte(row.typ_of_keyb);
    zd.cat_robinet = byte(row.cat_robinet);
    zd.droit_robinet = byte(row.droit_robinet);
    zd.centfrai = row.centfrai;
    zd.codsecre = conv_char_en_4digit(row.codsecre);
    zd.potentiometer = low_bit(row.potentiometer);
    zd.with_uta = low_bit(row.with_uta);
    zd.transp_vsi = low_bit(row.transp_vsi);
    zd.Prio_Present = low_bit(row.Prio_Present);
    zd.implicit_prio = create_prio(row.Implicit_Mode, row.Implicit_Level);
    zd.explicit_prio = create_prio(row.Explicit_Mode, row.Explicit_Level);

    // A value outside 0 to `limit` - 1 is reported and replaced by 0, but the console is still
    // made. For `qoscat`, 15 is kept, while 16 and -1 both become 0.
    const auto below = [this](int limit, int value, const char *complaint) {
        if (value >= 0 && value < limit) return value;
        report({{complaint, value}});
        return 0;
    };
    constexpr int qualities_of_service = 16;
    zd.n_standard = static_cast<std::int16_t>(below(currMaxEntity, row.entity_nbr, "Bad entity"));
    zd.qoscat = byte(below(qualities_of_service, row.qoscat, "Bad qoscat"));
}

bool console_row::ini_att_ral(zdpost_tel &zd) const {
    // The record is initialised only if there was memory for it. The caller treats a failure of
    // either step as lack of memory.
    zd.pt_rall = newtel<ralpost>();
    return zd.pt_rall != nullptr && Init_pt_rall(zd.pt_rall, type_, zd.typterm_set, {}, over_ip_, true);
}

bool console_row::make_console() {
    // Clears the top bit and keeps the 31 below it, so a column holding -1 becomes 0x7FFFFFFF.
    constexpr std::uint32_t services = 0x7FFFFFFF;
    constexpr std::uint8_t blank_soft_key = 255;
    console_ = newtel<att_console>();
    if (console_ == nullptr) return no_memory("pointer", "p_tabopc");
    att_console &console = *console_;
    console.station = station_;
    console.neqt = neqt_;
    console.autoriac = static_cast<std::uint32_t>(row.autoriac) & services;
    console.avecode = static_cast<std::uint32_t>(row.avecode) & services;
    console.sup_services = low_bit(row.sup_services);
    console.suu_secret_code = low_bit(row.suu_secret_code);
    console.tone_monitoring = byte(row.tone_monitoring);
    console.auto_withdraw = byte(row.auto_withdraw);
    console.inter_soc_call = byte(row.inter_soc_call);
    console.VIP_feature = row.VIP_feature;
    console.VIP_feature_type = byte(row.VIP_feature_type);

    if (!console.soft_keys.allocate(1, soft_keys())) return no_memory("pointer", "ptr_number");
    // Soft keys count from 1, and each starts as blank, which is 255 and not 0.
    std::fill(console.soft_keys.begin(), console.soft_keys.end(), blank_soft_key);

    // Most of the record is complete here. Two families of sets go on to get audio parameters, and
    // of these only the `isJQ_DWM_IP` one also has an associated set.
    if (!isJQ_DWM_IP(type_) && !isQEVJ365AttendantSet(type_)) return true;
    console.audio = QevAudioPar::createRemanentQevAudioPar();
    if (console.audio == nullptr) return no_memory("pointer", "ptQevAudioPar");
    if (!isJQ_DWM_IP(type_)) return true;
    console.Associated_Set = conv_char_en_mcdu(row.Associated_Set);
    // An associated set that does not fit is reported only. The console stays in service, since
    // true is returned all the same.
    if (!updateAssociatedJ356_IPAttendant(station_->zd.numan, sup_blank(row.Associated_Set).c_str()))
        report({{"Inconsistency Associated Set"}});
    return true;
}

// False when no equipment number is left for a device.
bool console_row::make_devices() const {
    // The columns say which devices are present, with two exceptions: a set for which `isJQ_YDL`
    // holds has V24 whatever the row says, and `Z_pres` is false for all.
    const managed_devices devices{.AOM1_typ = row.AOM1_typ,
                                  .AOM2_typ = row.AOM2_typ,
                                  .AOM3_typ = row.AOM3_typ,
                                  .V24_pres = row.V24_pres != 0 || isJQ_YDL(type_),
                                  .EK_pres = row.EK_pres != 0,
                                  .Z_pres = false,
                                  .MAC_PC_pres = row.MAC_PC_pres};
    if (!Ini_subdev_JQ(station_->zd.pt_rall, station_, jq_entry_, devices)) return false;
    Ini_subdev_s0(jq_entry_, row.S0_pres != 0);
    return true;
}

// Gives the console its name, its files and its place in its group. False when memory is exhausted.
bool console_row::init_att() const {
    const int number = row.networkId;
    att_console &console = *console_;
    // The entry of a console in this table is its own number. Groups and entities have theirs from
    // `first_group_cdt` and `first_entity_cdt` on.
    tb_distri_cdt[number].group = row.grpNetworkId;
    const BTYRQ_abpqmcdu_TA1D &preferred = tab_att_pref[number];
    // Without a preferred name the console gets 16 blanks rather than an empty string. The station
    // receives a copy of the same text.
    console.name = preferred.empty() ? std::string(16, ' ') : conv_mcdu_en_char(preferred);
    station_->zd.name = console.name;
    // Asking for the files also writes their entries in `tb_file_distri`. The first call gives the
    // console its block, and the calls for the other types find that block in `file_block`.
    for (int type = 0; type < console_call_types; ++type)
        console.call_type_files[type].files = get_att_files(number, type);
    // This is what makes the console a member of its group. `ini_QDW_lst_grp` passes over consoles
    // that are not in this set.
    tb_gpe_ope[row.grpNetworkId]->consoles.set(number);

    if (isJQ_XJ2(type_) && !iniralydl(station_->zd.pt_rall)) return false;
    console.qdw = newtel<ralope_qdw>();
    return console.qdw != nullptr && init_tabsoftkey_qdw(soft_keys(), console.qdw);
}

void ini_attendant() {
    // Empties the table first, so that afterwards an entry that is not null means a console made
    // from a row of this reading.
    tabopc = {};
    attendant_table row;
    load_rows(
        row, "ATTENDANT", [&] { return console_row(row).load(); },
        [&] {
            sgnalinc_longjmp("ATTENDANT", "station", row.numan,
                             {{"rack", row.crystal}, {"coupler", row.coupler}, {"position", row.position}});
        });
}

// The station of a console whose set keeps data of its own. Reports any other, and answers null.
poste_tel *get_att_ydl_block(reported_table table, int number) {
    // A console whose row in ATTENDANT was refused has no entry here, so its rows in the tables
    // read later are reported and skipped.
    if (tabopc[number] == nullptr) {
        sgnalinc_data_inconsistent(table, "pointer", "tabopc[]", {{"att_id", number}});
        return nullptr;
    }
    poste_tel *station = tabopc[number]->station;
    const typterm type = station->zd.typterm;
    if (isJQ_YDLorDWM(type) || isJQ_DWM_IP(type)) return station;
    sgnalinc_data_inconsistent(table, "station", conv_mcdu_en_char(station->zd.numan),
                               {{"att_id", number}, {"s_tyterm", type}});
    return nullptr;
}

void ini_YDL_store() {
    ydl_store_table row;
    load_rows(
        row, "YDL_STORE",
        [&] {
            const poste_tel *station = get_att_ydl_block("YDL_STORE", row.att_id);
            if (station == nullptr) return;
            set_rep_number(station->nulog, row.store_idx, row.info, true);
            set_rep_mnemo(station->nulog, row.store_idx, row.mnemo, true);
        },
        [&] {
            sgnalinc_longjmp("YDL_STORE", "att_id", row.att_id, {{"store_idx", row.store_idx}});
        });
}

void ini_YDL_data() {
    ydl_data_table row;
    load_rows(
        row, "YDL_DATA",
        [&] {
            const poste_tel *station = get_att_ydl_block("YDL_DATA", row.att_id);
            if (station == nullptr) return;
            // A reference, so the assignments below change the record of the set itself.
            ral_repertory &kept = *station->zd.pt_rall->pt_ral_rep;
            kept.logo = sup_blank(row.logo);
            kept.twelve_hour_clock = row.time_12_24 != 0;
            kept.automatic_record = row.auto_record != 0;
            kept.private_messages = {{sup_blank(row.private_msg1), sup_blank(row.private_msg2),
                                      sup_blank(row.private_msg3), sup_blank(row.private_msg4)}};
        },
        [&] {
            sgnalinc_longjmp("YDL_DATA", "att_id", row.att_id, {{"time_12_24", row.time_12_24}});
        });
}

// A terminal is unused when its equipment number leads to the shared record `term_resu`, which is
// compared by address. `last_term` is itself a terminal and is included. `pt_param` is used
// without a test, so the caller has to rule out null.
bool has_unused_terminal(int crystal, int coupler) {
    for (int terminal = 0; terminal <= varcpl[crystal][coupler].pt_param->last_term; ++terminal)
        if (record_at(tabneph, TradAdrPhysNeqt(crystal, coupler, 0, terminal)) == &term_resu) return true;
    return false;
}

// Has to run after the consoles are made, because they take equipment numbers on these boards.
// With `last_term` 2, a board whose terminals 0 and 1 are taken while 2 still leads to `term_resu`
// is not marked full.
void init_stateCouplerJQfictive() {
    for (int crystal = 0; crystal <= currMaxNbCrist; ++crystal) {
        if (!existeCrystalHybridIPPhone(crystal)) continue;
        for (int coupler = 0; coupler <= last_board_position; ++coupler) {
            cpl_param *board = varcpl[crystal][coupler].pt_param;
            // The test for null must come first, as `has_unused_terminal` reads through the same
            // pointer.
            if (board == nullptr || varcpl_rout[crystal][coupler].cpl_type != fictive_JQ_board ||
                has_unused_terminal(crystal, coupler))
                continue;
            board->full = true;
            Trace("init_stateCouplerJQfictive %d-%d", crystal, coupler);
        }
    }
}

// At the start every node knows every entity and every group.
void init_netw_entite() {
    // Without memory the function reports and returns before either table is filled, and `ini_att`
    // carries on with the next step.
    if (!tab_netw_entite.allocate(0, currMaxEntity - 1))
        return sgnalinc_newtel("CDT", "pointer", "tab_netw_entite");
    node_set all;
    for (int node = 0; node <= last_node; ++node) all.set(node);
    std::fill(tab_netw_entite.begin(), tab_netw_entite.end(), all);
    std::fill(tab_netw_grpt.begin(), tab_netw_grpt.end(), all);
}

}  // namespace

// The consoles must exist before the three readers that follow them: `ini_QDW_lst` needs the
// members of the groups, and the two YDL tables find their stations through `tabopc`.
void ini_att() {
    init_netw_entite();
    ini_attendant();
    ini_QDW_lst();
    ini_YDL_store();
    ini_YDL_data();
    init_stateCouplerJQfictive();
}
