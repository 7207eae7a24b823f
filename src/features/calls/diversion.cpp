// Diverts the calls of sets that are out of service to their overflow number, and gives them their own
// forwarding back. `line` does it for one line of a station; the functions behind it choose the lines.
#include "features/calls/diversion.h"

#include "base/byte.h"
#include "features/calls/forwarding_loop.h"
#include "features/calls/reachability.h"
#include "features/hotel.h"
#include "terminals/ralpost.h"
#include "terminals/service_state.h"
#include "trunks/abbreviated_numbers.h"
#include "trunks/class_of_service.h"

namespace {

// A neqt of -1 means no set and is ruled out before station_on() is asked. Attendant positions do
// not count either, so divert() and RestoreDiversionStatus() leave their lines alone.
bool has_own_set(int nulog) {
    const poste_tel *station = fpt_post(nulog);
    return station != nullptr && station->neqt != -1 &&
           !has_class(station_on(station->neqt), attendant_position);
}

bool may_overflow(const zdpost_tel &zd) {
    return tacexp.contains(zd.catexploit) && tacexp[zd.catexploit].exright[right_forwarding_on_overflow];
}

// is_pt_rall_ok() has to come first, because the lines below go through ptdopost[nulog] and
// pt_rall untested. The result points into the station's own ral_ip part, so what is changed
// through it stays with the station; null tells the callers to do nothing.
DataDivertSave *divert_save_of(int nulog) {
    if (!is_pt_rall_ok(nulog)) return nullptr;
    const poste_tel &station = *ptdopost[nulog];
    const bool on_ip =
        station.zd.ip_flag || (station.typterm == digital_station && isSIPExtension(station.zd.typterm_mao));
    ral_ip *part = station.zd.pt_rall->pt_ral_ip;
    return on_ip && part != nullptr ? &part->divert_save : nullptr;
}

DataDivertSave *divert_save_out_of_service(int nulog) {
    DataDivertSave *save = divert_save_of(nulog);
    return save != nullptr && (ptdopost[nulog]->etat & horserv) != 0 ? save : nullptr;
}

}  // namespace

void InfoDivert::setRenvoi(int kind) {
    if (!holds_kind(kind)) __CHECK__();
    kind_ = byte(kind);
}

void InfoDivert::setTypdest(int type) {
    if (!holds_destination(type)) __CHECK__();
    type_ = byte(type);
}

// One line of a station: the forwarding in force, beside the saved one.
class DataDivertSave::line {
  public:
    enum which { first, second };

    // Binds references to the fields of the chosen line, so the methods write straight into the
    // station's record and its save. The station must exist, and for the second line pt_rall too.
    line(DataDivertSave &save, int nulog, which one)
        : nulog_(nulog),
          zd_(ptdopost[nulog]->zd),
          is_second_(one == second),
          save_(save),
          saved_(is_second_ ? save.second_line : save.main_line),
          overflow_(is_second_ ? save.second_overflow_ : save.overflow_),
          renvoi_(is_second_ ? zd_.pt_rall->renvoi_sec : zd_.renvoi),
          typdest_(is_second_ ? zd_.pt_rall->typdest_sec : zd_.typdest),
          numdest_(is_second_ ? zd_.pt_rall->numdest_sec : zd_.numdest) {}

    // A line already diverted must not be saved again, or the overflow number would replace the
    // station's own forwarding in the save.
    void divert() {
        if (!has_own_set(nulog_) || is_diverted()) return;
        // A save still active here belongs to a diversion that has since been overwritten; it is
        // dropped even if no new one follows.
        saved_.setSaveActive(false);
        BTYRQ_abpqmcdu_TA1D overflow;
        // A station's own forwarding at once stays in force. The overflow number must be fetched
        // before the loop test, which reads it.
        if (!exists() || renvoi_ == forwarded_at_once || !may_overflow(zd_) || saved_.isTagOff() ||
            !get_overflow_number_for_nulog(nulog_, &overflow) || !no_loop_if_divert(nulog_, overflow))
            return;
        // Must precede forward_to(), which overwrites the very fields that are saved here.
        save();
        forward_to(overflow);
    }

    // If the forwarding no longer is the one that divert() set, the fields stay as they are and
    // just the save is dropped.
    void restore() {
        if (is_diverted()) {
            restore_kind();
            restore_number();
        }
        saved_.setSaveActive(false);
    }

    // A diverted line moves to the new number without another save(), so the forwarding saved at
    // first survives. If the new number is missing or would loop, the line gets its own forwarding
    // back.
    void change_overflow() {
        BTYRQ_abpqmcdu_TA1D overflow;
        if (!is_diverted())
            divert();
        else if (get_overflow_number_for_nulog(nulog_, &overflow) && no_loop_if_divert(nulog_, overflow))
            forward_to(overflow);
        else
            restore();
    }

    // Say the line had no forwarding and number 200, and is diverted to 300. If only the number is
    // changed, to 250, the kind goes back to not forwarded and 250 stays; divert() then saves that
    // pair and forwards to 300 again, if it still may.
    void change(bool kind_changed, bool number_changed) {
        if (!kind_changed && !number_changed) return;
        // A part that is not what the line was diverted with has been entered since, and stays.
        if (saved_.isSaveActive() && !kind_changed && renvoi_ == forwarded_at_once) restore_kind();
        // The parts are tested one by one, since is_diverted() is already false once either has
        // been changed.
        if (saved_.isSaveActive() && !number_changed && numdest_ == overflow_) restore_number();
        saved_.setSaveActive(false);
        divert();
    }

  private:
    bool exists() const { return !is_second_ || multi_avec_second(nulog_); }

    // False too when the line has been given another forwarding without a word.
    bool is_diverted() const {
        // The comparison is with the number noted by forward_to(), not with the present overflow
        // number, so a new associate does not make a diverted line look undiverted.
        return saved_.isSaveActive() && renvoi_ == forwarded_at_once && numdest_ == overflow_;
    }

    // The database may hold any values: those that are none count as no forwarding to an ordinary number.
    void save() {
        saved_.setSaveActive(true);
        // Values are sifted before the setters, which run into __CHECK__() on a kind or type they
        // cannot hold.
        saved_.setRenvoi(InfoDivert::holds_kind(renvoi_) ? renvoi_ : not_forwarded);
        saved_.setTypdest(InfoDivert::holds_destination(typdest_) ? typdest_ : byte(to_ordinary_number));
        if (is_second_)
            save_.second_number_ = numdest_;
        else
            save_.number_.setInternal(numdest_);
    }

    void forward_to(const BTYRQ_abpqmcdu_TA1D &number) {
        renvoi_ = forwarded_at_once;
        numdest_ = overflow_ = number;
        typdest_ = get_typdest_from_number(number);
    }

    void restore_kind() { renvoi_ = byte(saved_.getRenvoi()); }
    // The type describes the number, so the two go back together.
    void restore_number() {
        numdest_ = is_second_ ? save_.second_number_ : save_.number_.getInternal();
        typdest_ = byte(saved_.getTypdest());
    }

    // Members are initialised in this order, not in that of the constructor's list: zd_ and
    // is_second_ must stay ahead of the references chosen by them.
    const int nulog_;
    zdpost_tel &zd_;
    const bool is_second_;
    DataDivertSave &save_;
    InfoDivert &saved_;
    BTYRQ_abpqmcdu_TA1D &overflow_;
    std::uint8_t &renvoi_, &typdest_;
    BTYRQ_abpqmcdu_TA1D &numdest_;
};

void DataDivertSave::DivertOnOverflow(int nulog) { line(*this, nulog, line::first).divert(); }
void DataDivertSave::DivertOnOverflowSecond(int nulog) { line(*this, nulog, line::second).divert(); }

void DataDivertSave::RestoreDiversionStatus(int nulog) {
    if (!has_own_set(nulog)) return;
    line(*this, nulog, line::first).restore();
    line(*this, nulog, line::second).restore();
}

// Forgets the saved forwarding without putting it back: what is in force now stays, and a later
// restore() changes nothing.
void DataDivertSave::CancelDivertSave(int nulog) {
    main_line.setSaveActive(false);
    if (multi_avec_second(nulog)) second_line.setSaveActive(false);
}

void DataDivertSave::ChangeOverflow(int nulog) {
    line(*this, nulog, line::first).change_overflow();
    line(*this, nulog, line::second).change_overflow();
}

void DataDivertSave::ChangeDivertPartial(int nulog, bool kind_changed, bool number_changed) {
    line(*this, nulog, line::first).change(kind_changed, number_changed);
}

void DataDivertSave::ChangeDivertSecondPartial(int nulog, bool kind_changed, bool number_changed) {
    line(*this, nulog, line::second).change(kind_changed, number_changed);
}

// With both parts marked as changed, nothing is taken from the save; the new forwarding is saved
// whole if the line is diverted again.
void DataDivertSave::RemoteChangeDivert(int nulog) { ChangeDivertPartial(nulog, true, true); }
void DataDivertSave::RemoteChangeDivertSecond(int nulog) { ChangeDivertSecondPartial(nulog, true, true); }

void DataDivertSave::redirect(redirection where, int channel, bool attempt) {
    constexpr int channel_bits = 0xF;
    redirection_ = where;
    // Channels 1 to 16 are kept as 0 to 15; the mask wraps others, so 0 gives 15 and 17 gives 0.
    channel_index_ = byte((channel - 1) & channel_bits);
    attempt_ = attempt;
}

void DataDivertSave::setExternalRedirect(int channel, bool attempt, const BTYRQ_numpack_TA1D &number) {
    redirect(external, channel, attempt);
    number_.setExternal(number);
}

void DataDivertSave::resetRedirectInfo() {
    redirect(none, 1, false);
    number_.setExternal({});
}

// The caller's number is left untouched when no external redirection is on.
bool DataDivertSave::getExternalRedirect(BTYRQ_numpack_TA1D *number) const {
    if (isExternalRedirectOn()) *number = number_.getExternal();
    return isExternalRedirectOn();
}

forwarding_destination get_typdest_from_number(const c_Tsl_Number &number) {
    constexpr number_class abbreviated{{tsl_local, {local_abbreviated_number}}};
    c_Tsl_Tsl_Status status = destination_of(number);
    // An abbreviated number is judged by the number it stands for. This is done once: the result
    // is not looked up again if it is abbreviated too.
    if (appel_mevo(status)) return to_voice_mail;
    if (abbreviated(status) && tchifabr.contains(status.info))
        status = destination_of(depact(tchifabr[status.info].numero, tchifabr[status.info].length));
    return numero_traduit(status) && status.type == tsl_route ? to_outside : to_ordinary_number;
}

// The station must exist. The number is written even when the answer is false, so callers may use
// it only after true.
bool get_overflow_number_for_nulog(int nulog, BTYRQ_abpqmcdu_TA1D *number) {
    const zdpost_tel &zd = ptdopost[nulog]->zd;
    if (zd.fonct_pos == hotel_station) {
        *number = donhotel != nullptr ? donhotel->number : BTYRQ_abpqmcdu_TA1D();
        return !number->empty();
    }
    *number = zd.numass;
    return !number->empty() && !(*number == zd.numan);
}

// The default forwarding of the classes is not followed here, as by_default keeps its value of
// false.
bool no_loop_if_divert(int nulog, const BTYRQ_abpqmcdu_TA1D &number) {
    return pas_bourv(station_element, nulog, destination_of(number), ligne_secondaire(number));
}

void set_divert_if_oos(int nulog) {
    DataDivertSave *save = divert_save_out_of_service(nulog);
    if (save == nullptr) return;
    save->DivertOnOverflow(nulog);
    save->DivertOnOverflowSecond(nulog);
}

// Does not ask whether the set is out of service, so the lines can be given back after it has
// returned.
void remove_divert_for_nulog_if_any(int nulog) {
    if (DataDivertSave *save = divert_save_of(nulog)) save->RestoreDiversionStatus(nulog);
}

// The lines' own changes come first and already divert to the present overflow number;
// ChangeOverflow() then reaches the lines for which nothing else changed.
void ch_change_divert_associate_for_nulog(bool kind_changed, bool number_changed, bool second_kind_changed,
                                          bool second_number_changed, bool overflow_changed, int nulog) {
    DataDivertSave *save = divert_save_out_of_service(nulog);
    if (save == nullptr) return;
    save->ChangeDivertPartial(nulog, kind_changed, number_changed);
    save->ChangeDivertSecondPartial(nulog, second_kind_changed, second_number_changed);
    if (overflow_changed) save->ChangeOverflow(nulog);
}

void ch_set_dnd_with_divert_for_nulog(int nulog) {
    if (DataDivertSave *save = divert_save_out_of_service(nulog)) save->RestoreDiversionStatus(nulog);
}

void ch_cancel_dnd_with_divert_for_nulog(int nulog) { set_divert_if_oos(nulog); }
