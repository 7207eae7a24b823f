// Loads KEYBOARD, a row for each key that somebody has programmed. load_key finds the station and its key,
// load_contents writes what the key does by its type, and load_label names it. What a function key holds
// stands in the table `functions`; what does not fit there is done by the member that its row names.
#include "terminals/keys/key_loader.h"

#include <cstdlib>
#include <string>

#include "acd/processing_groups.h"
#include "attendant/hunt_groups.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "check/system_options.h"
#include "datanet/data_terminals.h"
#include "schema/keys.h"
#include "terminals/handset.h"
#include "terminals/keys/key_labels.h"
#include "terminals/keys/keys.h"
#include "terminals/services/assistant_supervision.h"
#include "terminals/station_id.h"
#include "translator/number_classes.h"
#include "translator/plan/numbering_plan.h"
#include "translator/translators.h"

namespace {

// Values of genrtou. load_number_key leaves a special key with one of these as it is, unless the
// set is a DECT one.
bool is_kept_by_wired_set(int special_function) { return is_one_of(special_function, {2, 3, 4, 5, 15, 22}); }

// One object serves a whole load. `row` holds the current row, and load_key sets nulog_, key_ and
// station_ from it before the other members use them. number_ is renewed by take_number alone, so
// begins_with has a meaning for the current row only after that call. The two prefixes are
// converted when the object is made, so the prefix tables must be filled by then.
class key_loader {
  public:
    explicit key_loader(headset_users &headsets) : headsets_(headsets) {}
    bool load();

  private:
    // What a function key holds beside what all of them do.
    enum source : std::int16_t { kept = -1, octet1 = -2, octet2 = -3 };
    struct function_contents {
        std::uint8_t function;
        // Sixteen signed bits leave room for the negative sources beside the full range of a byte:
        // 45 is written as it stands, -2 fetches octet1 from the row.
        std::int16_t grp, etat_tou;  // a value, or a source
        bool without_number = false;
        void (key_loader::*more)() = nullptr;
    };
    static const function_contents functions[];

    void load_key();
    void load_contents();
    void take_number();
    void load_number_key();
    void load_data_key();
    void load_special_key();
    void load_data_terminal_key();
    void load_function_key();
    void load_label();

    void load_boss_or_secretary();
    void load_owner();
    void load_line();
    void load_withdrawal();
    void load_supervision();
    void load_headset();
    void load_terminal();
    void load_boss_line();
    void load_assistant();

    // What the designated station has; it is reported when it has no such line.
    const poste_tel *designated_station_with_line(const c_Tsl_Tsl_Status &designated);

    c_Tsl_Tsl_Status translated() const { return Tsl->Tsl_CH_Number(row.mcdutou.c_str(), 1); }
    // Every text starts with an empty prefix. Without the first test an unset voice mail prefix
    // would make each dialling key the voice mail key.
    bool begins_with(const std::string &prefix) const {
        return !prefix.empty() && number_.starts_with(prefix);
    }
    ralpost &record() { return *station_->zd.pt_rall; }
    typ_keyinfo &info() { return record().infotou[key_]; }
    void report(incident_detail what) {
        sgnalinc_data_inconsistent("KEYBOARD", "nulog", row.poste_id, {{"key", key_}, what});
    }

    keyboard_table row;
    int nulog_ = 0, key_ = 0;
    poste_tel *station_ = nullptr;
    std::string number_;  // `chiftp` without the blanks behind it
    headset_users &headsets_;

    const std::string voice_mail_prefix_ = conv_mcdu_en_char(tab_local_prefx[20]);
    const std::string group_exit_prefix_ = conv_mcdu_en_char(tab_poste_prefx[8]);
};

// A function without a row here gets just the fields common to all function keys. For a boss key
// with octet2 = 3, grp becomes 45, etat_tou 3 and inf_num -1, and then load_boss_or_secretary
// runs.
const key_loader::function_contents key_loader::functions[] = {
    {5, octet1, key_inactive},
    {6, octet1, key_inactive},
    {7, octet1, key_inactive},
    {boss_key, 45, octet2, true, &key_loader::load_boss_or_secretary},
    {secretary_key, 45, octet2, true, &key_loader::load_boss_or_secretary},
    {owner_key, 45, octet2, true, &key_loader::load_owner},
    {multi_line_key, kept, key_inactive, true, &key_loader::load_line},
    {group_withdrawal_key, octet1, key_inactive, false, &key_loader::load_withdrawal},
    {group_entry_key, octet1, 10},
    {15, no_key_group, key_inactive},
    {group_supervision_key, no_key_group, key_inactive, false, &key_loader::load_supervision},
    {reception_group_key, octet1, key_inactive, true},
    {headset_key, no_key_group, key_inactive, false, &key_loader::load_headset},
    {terminal_key, kept, kept, false, &key_loader::load_terminal},
    {boss_line_key, 45, octet2, true, &key_loader::load_boss_line},
    {26, octet1, key_inactive},
    {attendant_supervision_key, octet1, key_inactive, false, &key_loader::load_assistant},
    {voice_mail_supervision_key, octet1, key_inactive},
    {29, kept, key_inactive, true, &key_loader::load_line},
    {56, kept, key_inactive, true, &key_loader::load_line},
    {57, kept, key_inactive, true, &key_loader::load_line},
    {62, kept, key_inactive, true, &key_loader::load_line},
};

bool key_loader::load() {
    // load_key returns nothing, so a row that it reports as inconsistent does not by itself make
    // the result false; a negative value from load_rows does.
    return load_rows(
               row, "KEYBOARD", [this] { load_key(); },
               [this] {
                   sgnalinc_longjmp("KEYBOARD", "nulog", row.poste_id, {{"key", key_}});
               }) >= 0;
}

void key_loader::load_key() {
    nulog_ = station_id(row.poste_id);
    key_ = std::atoi(row.key_id);
    station_ = ptdopost[nulog_];
    if (!DigitalStation(station_)) return;
    if (station_->zd.pt_rall == nullptr)
        return sgnalinc_data_inconsistent("KEYBOARD", "pointer", "pralpos",
                                          {{"nulog", nulog_}, {"key", key_}});
    if (row.key_type == function_key && is_call_distribution_key(row.genrtou) && isSystemNT())
        sgnalinc_WinNT_error("KEYBOARD", "", "ACD key not allowed", {{"nulog", nulog_}, {"key", key_}});

    // The keys were allocated beforehand from the type of set and its modules, so a row may name a
    // key that the set does not have. typtou bounds every access to the arrays of keys that
    // follows.
    const remanent_table<std::uint8_t> &keys = record().typtou;
    if (!keys.contains(key_))
        sgnalinc_data_inconsistent(
            "KEYBOARD", "nulog", nulog_,
            {{"invalid key", key_}, {"firstou", keys.lowest()}, {"last_key", last_key(record())}});
    else if (station_->typterm == digital_station)
        load_contents();
    // This is reached for an invalid key and for stations other than digital_station too.
    // load_label therefore checks the range again before it touches the arrays, and it must follow
    // load_contents because the kind of the key decides whether it may be named.
    load_label();
}

void key_loader::load_contents() {
    // A type without a case leaves the key with the contents it had by default.
    switch (row.key_type) {
        case number_key:
        case 1:
        case 3:
        case prefix_key:
            return load_number_key();
        case data_key:
            return load_data_key();
        case special_key:
            return load_special_key();
        case data_terminal_key:
            return load_data_terminal_key();
        case function_key:
            return load_function_key();
    }
}

// The number that the key dials. With the prefix of the voice mail it is the key by which the set reaches it.
void key_loader::take_number() {
    // Blanks are cut first, so a text of blanks alone counts as empty. load_data_terminal_key
    // relies on this to recognise a key without a number.
    number_ = sup_blank(row.chiftp);
    set_key_number(&record(), key_, number_.c_str(), low_bit(row.key_locked), row.key_type);
    if (!begins_with(voice_mail_prefix_)) return;
    extension_feature &voice_mail = record().ext_info[feature_voice_mail];
    voice_mail.tou = byte(key_);
    voice_mail.act = true;
}

void key_loader::load_number_key() {
    // A wired set keeps the keys of some functions that it has by itself.
    const bool has_own_function =
        (record().typtou[key_] & ~locked_key) == special_key && is_kept_by_wired_set(info().genrtou);
    // This must be decided before take_number, which overwrites the type and contents that the
    // test reads. The lock is masked out above so that a locked special key is recognised as well.
    if (has_own_function && !isDECT(station_->zd.typterm_set)) return;

    take_number();
    if (row.key_type == prefix_key) fill_key_pfx(station_, key_);
    // The key for leaving the group is noted only for a station whose hunt group has a reception.
    // It depends on the number that take_number has just stored.
    if (begins_with(group_exit_prefix_) && reception_of(station_->zd.hunt_group) != nullptr)
        record().ext_info[feature_group_exit].tou = byte(key_);
}

// The text is a number, a sign and what the sign means: "12*345" or "12#" and, from the fifth character on,
// the number of a data terminal.
void key_loader::load_data_key() {
    record().typtou[key_] = byte(data_key + (low_bit(row.key_locked) ? locked_key : 0));
    typ_keyinfo &data = info();
    // The defaults come first so that each early return below leaves a key that calls nothing,
    // instead of one with remains of its former contents.
    data.data_mode = calls_nothing;
    data.etat_tou = key_inactive;
    data.inf_num = -1;
    data.data_num = 0;

    const char *text = row.chiftp;
    char *sign = nullptr;
    const long number = std::strtol(text, &sign, 10);
    if (sign == text || (*sign != '*' && *sign != '#')) return;
    data.data_num = static_cast<std::int16_t>(number);
    // "12*345" gives data_num 12 and inf_num 345. With "12*" no digits follow, so the key still
    // has the mode calls_number but inf_num stays -1.
    if (*sign == '*') {
        data.data_mode = calls_number;
        char *end = nullptr;
        const long value = std::strtol(sign + 1, &end, 10);
        if (end != sign + 1) data.inf_num = static_cast<std::int32_t>(value);
        return;
    }
    // The place is counted from the start of the text, not from the sign: in "12# 301" the
    // terminal is 301. A text of four characters or fewer has no terminal, and the key keeps
    // data_num while calling nothing.
    constexpr std::size_t place_of_terminal = 4;
    const std::string all = text;
    std::int16_t index = -1;
    if (all.size() <= place_of_terminal ||
        !mcdu_DC_local(Tsl->Tsl_DC_Number(all.c_str() + place_of_terminal), &index))
        return;
    // The translation yields an index into ptdata, but the key keeps the terminal's neqt.
    if (const data_device *terminal = record_at(ptdata, index); terminal != nullptr) {
        data.data_mode = calls_terminal;
        data.inf_num = terminal->neqt;
    }
}

void key_loader::load_special_key() {
    constexpr int repertory = 6, isdn = 21, forwarding = 49;
    const typterm type = station_->zd.typterm;
    const bool older_set = is_older_jq_set(type);
    if (!older_set && !is_one_of(type, {jq_qev_a_set, jq_qev_b_set, jq_qev_c_set})) return;
    if (row.genrtou == isdn && !older_set) return report({"T_ISDN"});
    if (row.genrtou == repertory && !older_set) return report({"T_REPERT"});
    // Forwarding becomes a key that dials the prefix tab_poste_prefx[0], except on kkwe_set, where
    // it is a special key like the rest.
    if (row.genrtou == forwarding && type != kkwe_set)
        set_key_number(&record(), key_, tab_poste_prefx[0], false);
    else
        set_special_key(&record(), key_, row.genrtou);
}

// Without a number the key is that of the set's own data terminal.
void key_loader::load_data_terminal_key() {
    take_number();
    if (!number_.empty()) return;

    const zdpost_tel &zd = station_->zd;
    terminaison *terminal = nullptr;
    // A terminal noted in the record comes first. Failing that, an agent, or a professional whose
    // neqt is -1, is looked up through index_data, where -1 means none and must not reach
    // record_at. Any other station has no terminal to offer and is reported.
    if (record().neqt_data != no_device) {
        terminal = tabneph[record().neqt_data];
    } else if (isACDAgentType(static_cast<typ_ACDTyp>(zd.typ_acd)) ||
               (zd.typ_acd == acd_professional && station_->neqt == -1)) {
        terminal = zd.index_data == -1 ? nullptr : record_at(ptdata, zd.index_data);
        if (terminal == nullptr) report({"CODE_KEY_DATA"});
    } else {
        report({"CODE_KEY_DATA"});
    }
    // tabneph yields the base type, so the part flag is tested before the cast: the field `key`
    // exists only in a data_device.
    if (terminal != nullptr && (terminal->parts & has_terminal_data) != 0)
        static_cast<data_device *>(terminal)->key = byte(key_);
}

void key_loader::load_function_key() {
    record().typtou[key_] = function_key;
    typ_keyinfo &key = info();
    key.genrtou = byte(row.genrtou);
    key.nbdig = byte(compact(row.mcdutou, key.numero));
    key.inf_num = row.inf_num;
    // Cleared for every function, because load_line alone sets them again, and then just for some
    // kinds of line.
    key.order_mla = key.key_mla = 0;
    key.sec_abs = row.sec_abs == 1;
    key.tou_acti = row.tou_acti == 1;
    // Function 26 has this set whatever the row says.
    key.sonsurson = row.sonsurson == 1 || row.genrtou == 26;
    key.sans_sonnerie = row.sans_sonnerie == 1;
    key.sonnerie_courte = row.sonnerie_courte == 1;
    key.differed_ring = key.second_line = false;
    key.no_call = low_bit(row.no_call);

    // `kept` matches no branch and leaves the field as it is. Any value that is not a source is
    // written directly.
    const auto take = [this](int from, std::uint8_t &field) {
        if (from == octet1)
            field = byte(row.octet1);
        else if (from == octet2)
            field = byte(row.octet2);
        else if (from != kept)
            field = byte(from);
    };
    // `more` runs after the fields of the row are written, so it can override them:
    // load_withdrawal turns key_inactive into key_active. load_line even changes genrtou, the
    // value searched for, and the search ends right after the call.
    for (const function_contents &contents : functions) {
        if (contents.function != key.genrtou) continue;
        take(contents.grp, key.grp);
        take(contents.etat_tou, key.etat_tou);
        if (contents.without_number) key.inf_num = -1;
        if (contents.more != nullptr) (this->*contents.more)();
        return;
    }
}

const poste_tel *key_loader::designated_station_with_line(const c_Tsl_Tsl_Status &designated) {
    std::int16_t nulog = -1;
    // A number that is not local gives null without a report, since its keys cannot be checked
    // here. For a local one octet2 is the key needed there: with octet2 = 5 a set whose last key
    // is 4 is reported.
    if (!mcdu_CH_local(designated, &nulog)) return nullptr;
    const poste_tel *station = find_station(nulog);
    if (station != nullptr && station->zd.pt_rall != nullptr && last_key(*station->zd.pt_rall) >= row.octet2)
        return station;
    sgnalinc_data_inconsistent("KEYBOARD", "nulog", nulog_, {{"invalid key", key_}, {row.mcdutou}});
    return nullptr;
}

// The other one of the pair may be at another node.
void key_loader::load_boss_or_secretary() {
    const c_Tsl_Tsl_Status other = translated();
    // The value -1 stays for a partner at this node, and also when the table of remote partners is
    // full.
    info().remote_boss_index = -1;
    if (!number_Network(other)) {
        // Called for its report alone; a local pair needs no entry in the table.
        designated_station_with_line(other);
        return;
    }
    if (!boss_sec_remote.contains(idx_remote_boss_sec))
        return report({"idx_remote_boss_sec", idx_remote_boss_sec});
    // The entry and the key refer to each other: the entry holds the station and key, the key
    // holds the index of the entry. The number is stored as the key has it, and
    // Find_Remote_Boss_Sec_Idx compares with that.
    boss_sec_remote[idx_remote_boss_sec] = {info().mcdutou(), byte(other.info), byte(other.subtype),
                                            byte(key_), static_cast<std::int16_t>(nulog_)};
    // The shared counter moves on only after the entry is written, so a row refused above uses up
    // no place.
    info().remote_boss_index = static_cast<std::int16_t>(idx_remote_boss_sec++);
}

void key_loader::load_owner() {
    const poste_tel *owned = designated_station_with_line(translated());
    if (owned == nullptr) return;
    // This writes into the record of the other station: the owned set learns the number and the
    // key of its owner, while the key being loaded is left alone.
    owned->zd.pt_rall->mcdu_keyowner = station_->zd.numan;
    owned->zd.pt_rall->key_keyowner = static_cast<std::int16_t>(key_);
}

void key_loader::load_line() {
    constexpr int second_line = 29, ordered_line = 56, own_line = 57, option_own_line_has_number = 387;
    typ_keyinfo &key = info();
    // Saved before genrtou is overwritten, because the tests below depend on which of the
    // functions the row had. Afterwards all of them are stored as multi_line_key, and the flags
    // tell them apart.
    const int function = key.genrtou;
    key.genrtou = multi_line_key;
    key.line = row.octet2;
    if (function != own_line) key.tou_b23 = byte(row.octet1);
    key.second_line = function == second_line;
    if (function == ordered_line || function == own_line) key.order_mla = byte(row.order_mla);
    if (function != own_line) return;
    key.key_mla = byte(row.key_mla);
    key.differed_ring = low_bit(row.differed_ring);
    // With the option at 0 the station's own number replaces the one that load_function_key took
    // from the row; otherwise the number of the row stays.
    if (systemOption[option_own_line_has_number] == 0)
        key.nbdig = byte(compact(conv_mcdu_en_char(station_->zd.numan).c_str(), key.numero));
}

void key_loader::load_withdrawal() {
    const typ_pg *group = record_at(pt_tab_pg, row.octet1);
    // The table has set the key inactive. It becomes active if the group in octet1 exists, is of
    // kind 0 and has man_closed set.
    if (group != nullptr && group->kind == 0 && group->man_closed) info().etat_tou = key_active;
}

void key_loader::load_supervision() {
    // The table has put no_key_group here, and that stays when superv refuses the station.
    if (superv(nulog_)) info().grp = byte(row.octet1);
}

void key_loader::load_headset() {
    typ_keyinfo &key = info();
    // This both asks and changes the caller's list, so it is called once and the answer kept for
    // the two uses below.
    const bool used = headsets_.remove(nulog_);
    if (used) key.etat_tou = key_active;
    key.with_headset = row.octet1 != 0;
    if (station_->zd.typterm == kkwe_set && used && key.with_headset) record().finterph = true;
}

void key_loader::load_terminal() {
    std::int16_t index = -1;
    if (!mcdu_DC_local(Tsl->Tsl_DC_Number(row.mcdutou.c_str(), 1), &index)) return;
    data_device *terminal = record_at(ptdata, index);
    if (terminal == nullptr) return;
    terminal->station = station_->nulog;
    terminal->key = byte(key_);
    // The table leaves etat_tou as it was, so the key is made inactive only once its terminal has
    // been found and tied to this station and key.
    info().etat_tou = key_inactive;
}

void key_loader::load_boss_line() {
    const c_Tsl_Tsl_Status boss = translated();
    // inf_num is -1 from the table and stays so for a boss at another node. A local one is noted
    // even if the check of its line below ends in a report.
    if (const poste_tel *station = designated_station(boss); station != nullptr && mcdu_CH_local(boss))
        info().inf_num = station->neqt;
    designated_station_with_line(boss);
}

void key_loader::load_assistant() {
    if (!supervise_attendant_group(row.inf_num, nulog_)) report({"T_OPEASSIST"});
}

void key_loader::load_label() {
    if (*row.mnemo.c_str() == '\0' || !record().typtou.contains(key_) || !okMnemoKey(station_, key_)) return;
    const typterm model = station_->zd.typterm_set;
    // Reaching the store requires a kind that may be named, and a successful store returns as
    // well. What follows is therefore the failed store alone; a name on an unsuitable key is
    // dropped without a report.
    if (!isValidMnemoKey(model, codMaoKeyType(record().typtou[key_], info().genrtou)) ||
        updateMemMnemo(station_, key_, sup_blank(row.mnemo).c_str()))
        return;
    // The report names the structure that could not take the label, chosen by the same families
    // that updateMemMnemo distinguishes.
    const char *where = isJQ_HE(model)                    ? "WITH_ralpost_he"
                        : is_a_drumol_pro(station_->neqt) ? "WITH_ralcordless_dpro"
                        : is_a_vorp(station_->neqt)       ? "WITH_ralcordless_vorp"
                        : isMnemoQEV(model)               ? "pt_rall_qev"
                                                          : "";
    sgnalinc_data_inconsistent("KEYBOARD", "pointer", where, {{"nulog", nulog_}, {"key", key_}});
}

int first_remote_key_with(const BTYRQ_abpqmcdu_TA1D &number) {
    // The search covers the whole table up to its highest index, not just the entries counted by
    // idx_remote_boss_sec, so it can also find one that is still free.
    for (int index = 0; index <= boss_sec_remote.highest(); ++index)
        if (boss_sec_remote[index].bs_mcdu == number) return index;
    return -1;
}

}  // namespace

// An entry with an empty number counts as free, so this gives the first free place, or -1 when
// there is none.
int Find_Remote_Boss_Sec_Idx() { return first_remote_key_with({}); }

int Find_Remote_Boss_Sec_Idx(const BTYRQ_abpqmcdu_TA1D &number) {
    // An empty number is refused, as it would match a free entry instead of a partner.
    return number.empty() ? -1 : first_remote_key_with(number);
}

bool load_programmed_keys(headset_users &headsets) { return key_loader(headsets).load(); }
