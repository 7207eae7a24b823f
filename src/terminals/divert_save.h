// What an IP set keeps aside while it is out of service and its calls overflow: the forwarding that its user
// had chosen, for each of its two lines, and where its present call is redirected.
// features/calls/diversion.h has the entry points that find this record of a station.
#pragma once

#include <cstdint>

#include "base/digits.h"

// The `typdest` of a forwarding: what its number leads to.
enum forwarding_destination : std::uint8_t {
    to_ordinary_number = 4,
    to_outside = 97,
    to_destination_98 = 98,
    to_voice_mail = 99,
    to_destination_100 = 100,
};

// The saved forwarding of one line, without its number.
class InfoDivert {
  public:
    // What can be saved: kinds 0 to 6 and the destinations above. The setters trap for anything else.
    static constexpr bool holds_kind(int renvoi) { return renvoi >= 0 && renvoi <= 6; }
    static constexpr bool holds_destination(int typdest) {
        return typdest == to_ordinary_number || (typdest >= to_outside && typdest <= to_destination_100);
    }

    void setRenvoi(int kind);
    int getRenvoi() const { return kind_; }
    void setTypdest(int type);
    int getTypdest() const { return type_; }

    // A forwarding was replaced and is kept here.
    void setSaveActive(bool active) { active_ = active; }
    bool isSaveActive() const { return active_; }

    // The line refuses to overflow.
    void setTagOff(bool off) { tag_off_ = off; }
    bool isTagOff() const { return tag_off_; }

  private:
    std::uint8_t kind_ = 0, type_ = to_ordinary_number;
    bool active_ = false, tag_off_ = false;
};

// The saved number of the main line, and the number outside to which a call is redirected.
class NumIntOrExt {
  public:
    void setInternal(const BTYRQ_abpqmcdu_TA1D &number) { internal_ = number; }
    const BTYRQ_abpqmcdu_TA1D &getInternal() const { return internal_; }
    void setExternal(const BTYRQ_numpack_TA1D &number) { external_ = number; }
    const BTYRQ_numpack_TA1D &getExternal() const { return external_; }

  private:
    BTYRQ_abpqmcdu_TA1D internal_;
    BTYRQ_numpack_TA1D external_;
};

// `nulog` is always the station whose record this is.
class DataDivertSave {
  public:
    InfoDivert main_line, second_line;

    // Forwards a line at once to the station's overflow number and saves what it had. Nothing is diverted for
    // a station without equipment, an attendant, a class of service that forbids it, a line that is forwarded
    // at once already, or a number that would close a loop. A line that is diverted stays as it is.
    void DivertOnOverflow(int nulog);
    void DivertOnOverflowSecond(int nulog);

    // Asked by the running exchange.

    // Gives the lines their own forwarding back, unless it has been changed meanwhile.
    void RestoreDiversionStatus(int nulog);
    void CancelDivertSave(int nulog);  // forgets it instead

    // The overflow number of a set that is out of service has changed. Where it may not be used, the lines
    // get their own forwarding back.
    void ChangeOverflow(int nulog);

    // The station's data have a new forwarding for a line of a set that is out of service: its kind, its
    // number, or both. The other part is taken from the saved one, unless the user has entered it since, and
    // the line diverted again.
    void ChangeDivertPartial(int nulog, bool kind_changed, bool number_changed);
    void ChangeDivertSecondPartial(int nulog, bool kind_changed, bool number_changed);
    void RemoteChangeDivert(int nulog);  // both
    void RemoteChangeDivertSecond(int nulog);

    // The redirection of the call on a channel, 1 to 16; `attempt`: towards the associate.
    void setLocalRedirect(int channel, bool attempt) { redirect(local, channel, attempt); }
    void setNetworkRedirect(int channel, bool attempt) { redirect(network, channel, attempt); }
    void setExternalRedirect(int channel, bool attempt, const BTYRQ_numpack_TA1D &number);
    void resetRedirectInfo();
    bool isRedirectOn() const { return redirection_ != none; }
    bool isExternalRedirectOn() const { return redirection_ == external; }
    bool getExternalRedirect(BTYRQ_numpack_TA1D *number) const;  // false while there is none
    int getChIdRedirect() const { return channel_index_ + 1; }
    bool hasAttemptAssociate() const { return attempt_; }

  private:
    class line;
    enum redirection : std::uint8_t { none, external, network, local };
    void redirect(redirection where, int channel, bool attempt);

    NumIntOrExt number_;
    BTYRQ_abpqmcdu_TA1D second_number_;
    BTYRQ_abpqmcdu_TA1D overflow_, second_overflow_;  // where the lines were diverted to
    redirection redirection_ = none;
    std::uint8_t channel_index_ = 0;
    bool attempt_ = false;
};
