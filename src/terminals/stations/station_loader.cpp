// Loads POSTE. The table is walked once for each kind of station that needs others to be there
// (round_number). A row becomes a station in the order of load_row: its record under the logical number, its
// type, the set at which an agent works, its equipment number, the parts of its family, the columns, and last
// what call distribution and the devices on the set need. finish_stations then ties up what takes all the
// stations.
#include "terminals/stations/station_loader.h"

#include <algorithm>
#include <array>

#include "acd/agent_data.h"
#include "attendant/attendants.h"
#include "attendant/voice_mail_servers.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "base/remanent_memory.h"
#include "base/trace.h"
#include "check/maxima.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "check/system_options.h"
#include "check/system_variables.h"
#include "features/hotel.h"
#include "hardware/board_types.h"
#include "hardware/dect/dect_system.h"
#include "hardware/fictive/fictive_addresses.h"
#include "hardware/rack.h"
#include "schema/attendants.h"
#include "terminals/cordless/dect.h"
#include "terminals/handset.h"
#include "terminals/managed_types.h"
#include "terminals/pseudo_station.h"
#include "terminals/ralpost.h"
#include "terminals/stations/companion.h"
#include "terminals/stations/remote_extension.h"
#include "terminals/stations/s0_users.h"
#include "terminals/stations/station_columns.h"
#include "terminals/stations/station_equipment.h"
#include "terminals/stations/station_finish.h"
#include "terminals/stations/sub_devices.h"
#include "translator/number_classes.h"
#include "trunks/class_of_service.h"

namespace {

managed_type type_of(const poste_table &row) {
    // The cast itself checks nothing; take_type has refused unknown types before it calls this.
    const auto type = static_cast<typterm>(row.dtyterm);
    // The handsets of IP base stations are reached over the network, like the base.
    if (type == gap_handset_behind_ip && dect_gen_param.ip_base_type != 0) return {type, 115, type};
    return managed_type_of(type);
}

// The table is walked once for each of these kinds of stations, because some need others to be there: an
// agent the set at which he works, an analog set the digital one behind which it may stand.
enum round_number { first_round, round_of_agents, round_of_analog_sets, round_of_s0_sets, rounds };

round_number round_of(const poste_table &row) {
    const auto type = static_cast<typterm>(row.dtyterm);
    // The role goes before the type: an analog or S0 set of an agent waits for the agents' round.
    if (row.typ_acd == acd_agent || row.typ_acd == acd_supervisor) return round_of_agents;
    // An analog set with another role, such as acd_professional, falls through to the first round.
    // It is therefore loaded before the plain analog sets and wins a position that both claim.
    if (isAnalogStation(type) && row.typ_acd == acd_none) return round_of_analog_sets;
    return isS0Station(type) ? round_of_s0_sets : first_round;
}

// The logical numbers of the attendants' consoles, which no station may have.
class attendant_numbers {
  public:
    void load() {
        // -1 marks a console that no row has named.
        numbers_.fill(-1);
        attendant_table row;
        load_rows(
            row, "ATTENDANT",
            [&] {
                // networkId is the index into numbers_, so it is checked before use. Of two rows
                // with the same networkId the later one stays.
                if (row.networkId < 0 || row.networkId >= static_cast<int>(numbers_.size()))
                    return sgnalinc_data_inconsistent("ATTENDANT", "nulog", row.nulog,
                                                      {{"networkId", row.networkId}});
                numbers_[row.networkId] = row.nulog;
            },
            [&] {
                sgnalinc_longjmp("ATTENDANT", "nulog", row.nulog, {{"networkId", row.networkId}});
            });
    }
    bool contains(int nulog) const {
        // Without the test for negative numbers, -1 would match the unused entries.
        return nulog >= 0 && std::find(numbers_.begin(), numbers_.end(), nulog) != numbers_.end();
    }

  private:
    std::array<std::int16_t, max_consoles> numbers_;
};

// Builds one station at a time. The steps of load_row pass their results on through the members:
// row is what was read, station_ the record made from it, type_ what the type means for the
// loading. Most of the steps therefore depend on their order in load_row.
class station_loader {
  public:
    void load() {
        attendants_.load();
        // Maps the number of an agent to his logical number. The entries, like the counters and
        // lists below, are set back first, or those of an earlier run would remain.
        std::fill(corresp_table.begin(), corresp_table.end(), -1);
        SupervNb = IvrNb = nb_AA_Entry = 0;
        ini_tab_dect_handset();
        remote_sets_tab.clear();
        remote_ghost_Z_tab.clear();
        const int first_minitel = highest_managed_station() + first_pseudo_member;
        // The second argument is how many numbers there are from first_minitel up to and including
        // currMaxUser: 1000 and 1009 would give 10. They lie above the numbers that the management
        // can give, so a minitel cannot meet a row's station.
        minitel_numbers_.init(first_minitel, currMaxUser + 1 - first_minitel);
        for (int round = first_round; round < rounds; ++round) {
            // The first round is awaited from the start. It meets all the rows and marks the later
            // rounds that have some, so the table is not read again for a kind of station that
            // does not occur.
            if (!awaited_[round]) continue;
            round_ = static_cast<round_number>(round);
            const int rows = read_rows(row, [this] { return guarded_row(); });
            // Here and on lack of memory the step ends without finish_stations; the stations
            // loaded so far stay as they are.
            if (rows < 0) return report_unreadable("POSTE");
            if (out_of_memory_) return;
        }
        finish_stations();
    }

  private:
    bool guarded_row() {
        return guard_row([this] { return load_row(); }, [this] { report_fault_in_row(); });
    }

    // False ends the step.
    bool load_row() {
        // A row of another round is passed over. Marking its round matters in the first walk; in
        // later ones the mark is there already or its round is past.
        if (const round_number round = round_of(row); round != round_) {
            awaited_[round] = true;
            return true;
        }
        // False can mean a refused row or no memory. Only the second ends the step, and
        // out_of_memory_ tells them apart.
        if (!create_station()) return !out_of_memory_;
        // The station is already in ptdopost and stays there with little more than its number and
        // name, without equipment.
        if (!take_type()) return true;
        // Must come before create_acd_data, which looks at the set that is found here.
        find_operator_station();
        take_fictive_address(row, zd());
        const station_equipment equipment = find_station_equipment(row, station_, type_.by);
        // A faulty position ends the row, but a position that another station holds does not: that
        // station is loaded with equipment number -1.
        if (equipment.faulty) return true;
        // Sets the type in the record, by which create_parts and create_sub_devices choose what to
        // make.
        fill_header(equipment.neqt);
        if (isS0Station(zd().typterm))
            initrals0(row.nulog, row.crystal, row.coupler, row.position, row.ut_sad != 0);
        // The extension record made here is what create_sub_devices hangs the devices on. False
        // means that memory has run out.
        if (!create_parts()) return false;
        take_data();
        create_acd_data();
        create_sub_devices(equipment);
        count_station();
        return true;
    }

    int find_more_nulog_free();
    bool create_station();
    bool take_type();
    bool create_companion_pair();
    void find_operator_station();
    void fill_header(int neqt);
    bool create_parts();
    bool create_small_display_parts();
    void take_data();
    void take_hunt_group();
    void take_voice_mail();
    void create_acd_data();
    void take_ip_flag_of_operator_station();
    void create_sub_devices(const station_equipment &equipment);
    void count_station();

    zdpost_tel &zd() { return station_->zd; }
    void report(incident_details details) { report_station(row, details); }
    void report_fault_in_row() {
        sgnalinc_longjmp("POSTE", "station", row.numan,
                         {{"rack", row.crystal}, {"coupler", row.coupler}, {"position", row.position}});
    }
    // Gives false so that a caller can note the lack and return in one statement. Other failed
    // allocations are merely reported, and the loading goes on.
    bool memory_exhausted() {
        out_of_memory_ = true;
        return false;
    }

    poste_table row;
    // Until create_station has made a new record this is still the one of the row before, so zd()
    // may be used only after that.
    poste_tel *station_ = nullptr;
    managed_type type_{};
    attendant_numbers attendants_;
    round_number round_ = first_round;
    // Only the entry of first_round begins as true; the others follow as false.
    bool awaited_[rounds] = {true};
    int lowest_free_ = 0;  // no free logical number below
    station_numbers minitel_numbers_;
    bool out_of_memory_ = false;
};

// The lowest logical number that neither a station nor an attendant has, -1 when there is none.
int station_loader::find_more_nulog_free() {
    // The search resumes at lowest_free_, which only rises: with 0 to 4 taken it stops at 5 and
    // begins there the next time. The number is not reserved, so a second call gives the same one
    // until something is entered under it.
    const auto is_taken = [this](int nulog) {
        return ptdopost[nulog] != nullptr || attendants_.contains(nulog);
    };
    while (lowest_free_ <= highest_managed_station() && is_taken(lowest_free_)) ++lowest_free_;
    // When all are taken, lowest_free_ has come to rest one above the highest number.
    return lowest_free_ <= highest_managed_station() ? lowest_free_ : -1;
}

// Enters the station's record under its logical number. False: the row is not loaded further.
bool station_loader::create_station() {
    // These two reports do not stop the row. Whether the type can be loaded is decided in
    // take_type, so an attendant's position may be reported twice.
    if (row.dtyterm == attendant_position) report({{"dtyterm"}, {"POS_OP"}});
    if (row.dtyterm >= 102 && row.dtyterm <= 108) report({{"dtyterm"}, {"TNA|T16*"}});
    // Tested before the record is made, so nothing is allocated or entered for such a row.
    if (attendants_.contains(row.nulog)) {
        report({{"nulog", row.nulog}, {"Nulog Already Used For Attendant"}});
        return false;
    }

    station_ = newtel<poste_tel>();
    if (station_ == nullptr) {
        report({{"pointer"}, {"pt.pos"}});
        return memory_exhausted();
    }
    station_->parts = has_station_data;
    if (isJQ_QEV(static_cast<typterm>(row.dtyterm)) && !OK_term_JQ_QEV(row.crystal))
        report({{"nulog", row.nulog}, {"Bad Configuration for QEV TDM"}});
    // The number is used as an index into ptdopost from here on; highest_managed_station() itself
    // is still allowed.
    if (row.nulog < 0 || row.nulog > highest_managed_station()) {
        report({{"nulog", row.nulog}, {"MAXPOSREFIC", highest_managed_station()}});
        return false;
    }

    // The analog half of a pair was given a number that was free at the time, and a later row may
    // own it. The half then moves to another free number. The companion flag alone would not do,
    // since the set of the pair carries it too; the analog type tells them apart.
    if (const poste_tel *companion = ptdopost[row.nulog];
        companion != nullptr && companion->zd.companion && companion->typterm == analog_station) {
        if (const int free = find_more_nulog_free(); free != -1) {
            move_companion(row.nulog, free);
        } else {
            // With no number left this is reported, and the row takes its number all the same.
            report({{"function"}, {"find_more_nulog_free"}});
            sgnalinc(2, incident_no_resource, 0, 4, table_number("POSTE"));
        }
    }
    ptdopost[row.nulog] = station_;
    station_->nulog = tagged_station(row.nulog);
    // No equipment yet. This is what remains when the row is given up before fill_header.
    station_->neqt = -1;
    zd().numan = conv_char_en_mcdu(row.numan);
    zd().name = *row.disp_name.c_str() != '\0' ? row.disp_name : row.numan;
    // A guest belongs to no pickup group, whatever the row says.
    zd().pickup_id = row.func_moc == hotel_guest ? -1 : row.pickup_id;
    return true;
}

bool station_loader::take_type() {
    constexpr int s0_positions = 32;
    const int managed = row.dtyterm;
    // The range is tested first. unconnected_qev_a_set is named apart, so it is accepted even
    // where isTypterm does not know it.
    if (managed < 0 || managed > 255 ||
        !(isTypterm(static_cast<typterm>(managed)) || managed == unconnected_qev_a_set)) {
        report({{"Bad dtyterm", managed}});
        return false;
    }
    // Rack currMaxNbCrist and coupler last_coupler are still allowed, but position must be below
    // s0_positions: 31 passes and 32 is refused.
    if (isS0Station(static_cast<typterm>(managed)) &&
        (row.crystal < 0 || row.crystal > currMaxNbCrist || row.coupler < 0 || row.coupler > last_coupler ||
         row.position < 0 || row.position >= s0_positions)) {
        report({{"rack", row.crystal}, {"coupler", row.coupler}, {"position", row.position}});
        return false;
    }

    zd().n_standard = row.n_standard;
    // Entities run from 0 to currMaxEntity - 1. Another value is reported and replaced by 0, and
    // the row goes on.
    if (row.n_standard < 0 || row.n_standard >= currMaxEntity) {
        report({{"Bad entity", row.n_standard}});
        zd().n_standard = 0;
    }
    if (isSystemNT() && isJQ_HE(static_cast<typterm>(managed)))
        sgnalinc_WinNT_error("POSTE", "", "JQ_HE not allowed",
                             {{"rack", row.crystal}, {"coupler", row.coupler}, {"position", row.position}});

    type_ = type_of(row);
    zd().typterm_mao = type_.managed;
    // From here on the choices go by this handled type and not by dtyterm, apart from a few that
    // ask for the model in typterm_set.
    zd().typterm = type_.handled;
    zd().typterm_set = type_.model;
    zd().typ_acd = byte(row.typ_acd);
    // No companion yet. It has to be set before create_companion_pair, which writes the number of
    // the companion here.
    zd().link_z_cp = -1;
    zd().ip_flag = type_.by == connection::network;
    if (isSIPExtension(type_.managed)) activeGRINDU = true;
    return type_.by != connection::companion || create_companion_pair();
}

bool station_loader::create_companion_pair() {
    // The equipment number and, below, the number of the analog half come from tables indexed by
    // the logical number; -1 means that there is none.
    const int neqt = tab_eqt_fict[row.nulog];
    int companion = tab_nulog_z_cp[row.nulog];
    // A proposed number is kept if nobody has it, else a free one is sought. The test for -1 also
    // guards the index into ptdopost. A proposal of -1 stays and is reported below.
    if (companion != -1 && ptdopost[companion] != nullptr) companion = find_more_nulog_free();
    if (neqt == -1) {
        report({{"tab_eqt_fict"}});
        sgnalinc(2, incident_no_resource, 0, 0, table_number("POSTE"));
        return false;
    }
    if (companion == -1) {
        report({{"find_more_nulog_free"}});
        sgnalinc(2, incident_no_resource, 0, 4, table_number("POSTE"));
        return false;
    }
    if (!alloc_init_anal_cp(neqt, companion)) {
        sgnalinc_newtel(
            "POSTE", "function", "alloc_init_anal_cp",
            {{"nulog", row.nulog}, {formatted("neqph=%d", neqt).c_str()}, {"nulog_z", companion}});
        return false;
    }
    // The two halves are tied together only once the analog one exists, so a failure above leaves
    // a set without companion flag or link.
    tabneph[neqt] = station_;
    zd().companion = true;
    zd().link_z_cp = companion;
    return true;
}

void station_loader::find_operator_station() {
    // -1 stays for a blank number. A number that the local plan does not know is reported, and
    // loading continues.
    zd().nulog_logag = -1;
    const std::string number = sup_blank(row.mcdu_logag);
    if (!number.empty() && !mcdu_CH_local(number.c_str(), &zd().nulog_logag))
        sgnalinc_data_inconsistent("POSTE", "", "inval oper asso", {{"nulog", row.nulog}});
}

void station_loader::fill_header(int neqt) {
    const typterm type = zd().typterm;
    station_->typterm = digital_station;
    // Voice mail ports are asked for first, so that one which also counts as analog still becomes
    // voice_mail_port. What none of the tests claims remains a digital station.
    if (isAnalogVoiceMailStation(type))
        station_->typterm = voice_mail_port;
    else if (isAnalog(type) || isS0Station(type) || isExternStation(type))
        station_->typterm = type;
    station_->neqt = neqt;
    // Moves the lowest bit of teleserv_incid to bit 5: 1 gives 32, 0 gives 0, and higher bits are
    // dropped.
    station_->sous_etat = byte((row.teleserv_incid & 1) << 5);
}

// False when the step cannot go on for want of memory.
bool station_loader::create_parts() {
    // An analog station with postclass 0 gets no extension record, and therefore no devices
    // either.
    if (station_->typterm == digital_station || row.postclass != 0 || isS0Station(zd().typterm)) {
        // The station is named by its number, so it must already be in ptdopost.
        initral(row.nulog, row.filtselect, row.debmulti_nrep, row.debmulti_occ, row.type_upgrade);
        if (ralpost *extension = zd().pt_rall; extension != nullptr) {
            extension->tandem = conv_char_en_mcdu(row.tandem);
            extension->tandem_pr = low_bit(row.tandem_pr);
            extension->tandem_occ_part = low_bit(row.tandem_occ_part);
            extension->tandem_son_occ = low_bit(row.tandem_son_occ);
            extension->tandem_supv_spec = low_bit(row.tandem_supv_spec);
            // The minitel's number is kept in a part of the extension record, so this comes after
            // initral. It is the one failure in this function that ends the step.
            if (isJQ_HE(zd().typterm) && !create_small_display_parts()) return false;
        } else {
            sgnalinc_newtel("POSTE", "pointer", "ralong", {{"nulog", row.nulog}, {row.numan}});
        }
    }
    if (isExternStation(zd().typterm)) {
        zd().pt_sip_device = createRalSipDevice();
        if (zd().pt_sip_device == nullptr) {
            sgnalinc_newtel("POSTE", "pointer", "pt_rall_sip_device", {{"nulog", row.nulog}});
        } else {
            zd().pt_sip_device->ext_gw = row.ext_gw;
            zd().pt_sip_device->secure = SCSWorking;
        }
    }
    return true;
}

// A small-display set may have a minitel behind it, which is a station of its own.
bool station_loader::create_small_display_parts() {
    // The record may have come without pt_ral_names; the set is then loaded without a minitel.
    if (row.he_minitel == 0 || zd().pt_rall->pt_ral_names == nullptr) return true;
    const int nulog = minitel_numbers_.take();
    if (nulog == -1) {
        report({{"he_minitel", row.he_minitel}, {"find_nulog_minitel"}});
        sgnalinc(2, incident_no_resource, 0, 7, table_number("POSTE"));
        // Lack of a number is no lack of memory: the set goes on without its minitel.
        return true;
    }
    const int minitel = init_he_minitel_data(row, station_->neqt, nulog);
    zd().pt_rall->pt_ral_names->minitel = minitel;
    // Any failure of init_he_minitel_data counts as lack of memory and ends the step.
    return minitel != -1 || memory_exhausted();
}

// An analog station has its identity checked unless its operating class leaves that to the station's row.
static bool must_show_identity(const zdpost_tel &station) {
    if (!isAnalog(station.typterm) || station.typterm_set == kkwe_set) return false;
    // The class is looked up only if tacexp has it; a station of an unknown class is not forced.
    if ((station.fonct_pos == hotel_station && moc_ghot) || !tacexp.contains(station.catexploit))
        return false;
    const auto &rights = tacexp[station.catexploit].exright;
    // Without right_identity_as_managed the identity is forced. With it, it is forced only if the
    // class also has right_code_for_identity and the station requires no code.
    return !rights[right_identity_as_managed] || (!station.code_required && rights[right_code_for_identity]);
}

void station_loader::take_data() {
    constexpr int languages = 9, qualities_of_service = 16;
    // Comes first, because the checks below read fields that it fills and replace some of its
    // values.
    take_station_columns(zd(), row);
    // -1 means no partner. Links such as the pickup ring need the other stations and are made
    // after the last round.
    zd().pickup_next = zd().hotstat_partner = zd().role_partner = -1;
    if (mcdu_inex(row.numan)) sgnalinc_trad(incident_translator_problem, row.numan);
    zd().qoscat = byte(row.qoscat);
    // The row's value is tested, not the narrowed byte. 15 is kept; 16 is reported and becomes 0.
    if (row.qoscat < 0 || row.qoscat >= qualities_of_service) {
        report({{"Bad qoscat", row.qoscat}});
        zd().qoscat = 0;
    }
    // Only switches the flag on; a station that is not forced keeps what its row gave.
    if (must_show_identity(zd())) zd().conforme_ident = true;
    take_hunt_group();
    take_voice_mail();
    zd().langue = byte(row.langue);
    if (row.langue < 1 || row.langue > languages) {
        zd().langue = 1;
        report({{"Bad Language Id", row.langue}, {"New Language Id", 1}});
    }
    init_postalamp_on_z_cp(&zd());

    zd().nulog_assag = -1;
    const std::string assistant = sup_blank(row.mcdu_assag);
    if (!assistant.empty() && !mcdu_CH_local(assistant.c_str(), &zd().nulog_assag))
        sgnalinc_data_inconsistent("POSTE", "inval oper asso", row.nulog, -1, -1);

    // Values from not_forwarded upwards all mean that calls are not forwarded. They are brought to
    // that one value, with the station's own number as destination.
    if (zd().renvoi >= not_forwarded) {
        zd().renvoi = zd().typdest = not_forwarded;
        zd().numdest = zd().numan;
    }
    Init_zdpost_tel(&zd());
    zd().msg_class_cur = zd().msg_class_nb;
}

void station_loader::take_hunt_group() {
    constexpr number_class hunt_group{{tsl_local, {local_hunt_group}}};
    if (row.func_moc == hotel_guest) zd().mcdupbx = conv_char_en_mcdu(row.mcdupbx);
    const std::string number = sup_blank(row.mcdupbx);
    zd().hunt_group = -1;
    // A local group is tried first and one of the network only if that fails; both write
    // hunt_group. The row's pres_pbx is asked last, so the group is known even for a station that
    // is not present in it. A blank number leaves -1 and false.
    zd().pres_pbx =
        !number.empty() &&
        (hunt_group(number.c_str(), &zd().hunt_group) || mcdu_pbx_net(number.c_str(), &zd().hunt_group)) &&
        low_bit(row.pres_pbx);
}

void station_loader::take_voice_mail() {
    zd().tituvolr = no_voice_mail;
    // An entry without a number counts like an index outside the table: the station has no voice
    // mail.
    if (!tab_mevo.contains(row.tituvolr) || tab_mevo[row.tituvolr].number.empty()) return;
    zd().tituvolr = byte(row.tituvolr);
    const int kind = tab_mevo[row.tituvolr].type;
    if (!IsSubscriberVoiceMailInRelease(row.tituvolr)) report({{"VM Type", kind}});
    zd().server_keeps_messages = StationHasVoiceMail(row.tituvolr);
    if (kind != voice_mail_w124iv) return;
    constexpr int automated_attendant = 2;
    if (!local_voice_mail(row.tituvolr)) report({{"W124IV not local"}, {"nulog", row.nulog}});
    // The counter rises only for boxes of this type, since && stops before it otherwise. The first
    // is accepted in silence, each further one is reported.
    if (row.VM_Box_Type == automated_attendant && ++nb_AA_Entry > 1)
        report({{"Nb AA Entry > 1"}, {"nulog", row.nulog}});
}

void station_loader::create_acd_data() {
    const auto role = static_cast<typ_ACDTyp>(zd().typ_acd);
    // OK_index_varcpl has to stand before the look into varcpl_rout, which rack and coupler index.
    // The row is reported but still loaded.
    if (role == acd_professional && isJQ_QEV(zd().typterm) && row.position != 255 &&
        OK_index_varcpl(row.crystal, row.coupler) &&
        varcpl_rout[row.crystal][row.coupler].cpl_type == jq32_board)
        sgnalinc_data_inconsistent("POSTE", "bad cpl typ for ACD", std::atoi(row.numan), row.coupler, -1);

    if (isACDAgentType(role)) {
        take_ip_flag_of_operator_station();
        // A number outside the table is passed over without a report. Of two agents with the same
        // number the later one stays.
        if (corresp_table.contains(row.no_agent)) corresp_table[row.no_agent] = row.nulog;
        if (role == acd_supervisor) ++SupervNb;
    }
    if (isACDAgentType(role) || role == acd_voice_server) {
        zd().pt_acd = newtel<typ_spe_ag>();
        if (zd().pt_acd == nullptr) {
            sgnalinc_newtel("POSTE", "pointer", "ST_PtAgComp", {{"nulog", row.nulog}});
        } else if (role == acd_voice_server) {
            // The part for voice servers hangs on the record just made, and IvrNb counts only
            // servers that got both. SupervNb above counts supervisors even if their record then
            // fails.
            zd().pt_acd->spe_ivr = newtel<typ_spe_ivr>();
            if (zd().pt_acd->spe_ivr == nullptr)
                sgnalinc_newtel("POSTE", "pointer", "AG_PtIVR", {{"nulog", row.nulog}});
            else
                ++IvrNb;
        }
    }

    if (!zd().ghost_z) return;
    if (has_ghost_line(zd().ghost_z_feat)) {
        zd().pt_ghost = newtel<ghost_line>();
        if (zd().pt_ghost == nullptr) sgnalinc_newtel("POSTE", "nulog", row.nulog, {{"PtVirtualZ"}});
    } else if (zd().ghost_z_feat == ghost_of_remote_extension) {
        insert_remote_ghost_Z(row.nulog);
    }
}

// An agent is reached as the set is at which he works.
void station_loader::take_ip_flag_of_operator_station() {
    Trace("IPP : neqph %d nulog %d", station_->neqt, int{row.nulog});
    const poste_tel *set = find_station(zd().nulog_logag);
    if (zd().nulog_logag == -1 || set == nullptr) return;
    // An agent without equipment takes the flag only if the set belongs to a pair and names him in
    // turn as its partner.
    if (station_->neqt == -1 && !(set->zd.companion && set->zd.nulog_logag == row.nulog)) return;
    zd().ip_flag = set->zd.ip_flag;
    Trace("IPP : ST_ACDLogg  %d ipp %d", zd().nulog_logag, zd().ip_flag);
}

void station_loader::create_sub_devices(const station_equipment &equipment) {
    const typterm type = zd().typterm;
    ralpost *extension = zd().pt_rall;
    if (extension == nullptr) return;
    // Module type 1 is taken for all three kinds of sets, type 3 only for y390_set_with_modules.
    if (station_->typterm == digital_station &&
        (isK780Station(type) || type == y390_set_with_modules || type == dfs_set) &&
        (row.AOM1_typ == 1 || (row.AOM1_typ == 3 && type == y390_set_with_modules)))
        Ini_subdev_PN(extension, type, row.AOM2_typ);
    if (!Station_JQ(type)) return;

    int jq_entry = equipment.jq_entry;
    // A set behind a cordless handset has its devices where the handset's jq_link points, not at
    // its own equipment. The entry is replaced only if the handset could be inserted.
    if (Station_JQ_behind_WKP(zd().typterm_set) && insert_dect_handset(row.nulog))
        jq_entry = tab_jq[extension->pt_ral_cordless->jq_link][0];
    const managed_devices devices{row.AOM1_typ,
                                  row.AOM2_typ,
                                  row.AOM3_typ,
                                  row.V24_pres != 0,
                                  row.EK_pres != 0,
                                  row.Z_pres != 0,
                                  zd().ip_flag ? std::int16_t{0} : row.MAC_PC_pres};
    // A failure here is reported, and the S0 devices are still tried. MAC_PC_pres was passed as 0
    // for a set on the network.
    if (!Ini_subdev_JQ(extension, station_, jq_entry, devices)) sgnalinc(2, incident_no_resource, 0, -1, -1);
    Ini_subdev_s0(jq_entry, row.S0_pres);
}

void station_loader::count_station() {
    // Both conditions are needed: func_moc alone does not make a guest here. Guests and agents are
    // left out of the count, voice servers are in it.
    const bool guest = zd().fonct_pos == hotel_station && zd().func_moc == hotel_guest;
    if (!guest && !isACDAgentType(static_cast<typ_ACDTyp>(zd().typ_acd))) ++mnt_alr[ALR_SET].items;
}

}  // namespace

// A new loader for each call: awaited rounds, the lowest free number and the lack of memory begin
// afresh.
void inidonpo() { station_loader().load(); }
