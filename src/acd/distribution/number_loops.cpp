/*
 * Finds out whether calls to one number can end up at another through forwardings, diversions and
 * keys. A list of pending numbers drives the search: each one taken from it is compared with the
 * target and, if it differs, classified by the translator, and the numbers it can lead to are
 * added. Numbers are handled as text, so that those from different records compare alike. The
 * search ends at the target or when nothing is pending.
 */
#include "acd/distribution/number_loops.h"

#include <set>
#include <string>
#include <vector>

#include "acd/ccdn.h"
#include "acd/numbers.h"
#include "acd/operator_kinds.h"
#include "attendant/hunt_groups.h"
#include "features/calls/destination.h"
#include "terminals/keys/key_search.h"
#include "terminals/keys/keys.h"
#include "translator/abbreviated_resolution.h"
#include "translator/number_classes.h"
#include "translator/translators.h"

namespace {

// The numbers that are still to be followed.
class pending_numbers {
  public:
    // A number stays in seen_ after it has been taken, so it is followed only once. Without this,
    // two stations forwarded to each other would keep the search running for ever when neither is
    // the target.
    void add(const std::string &number) {
        if (seen_.insert(number).second) pending_.push_back(number);
    }
    void add(const BTYRQ_abpqmcdu_TA1D &number) { add(conv_mcdu_en_char(number)); }
    bool empty() const { return pending_.empty(); }
    // Takes the number added last; the order does not change the answer. The list must not be
    // empty.
    std::string take() {
        std::string number = std::move(pending_.back());
        pending_.pop_back();
        return number;
    }

  private:
    std::set<std::string> seen_;
    std::vector<std::string> pending_;
};

void add_secretaries(const ralpost &keys, pending_numbers &numbers) {
    constexpr int while_active = 3, at_all_times = 4;  // functions that send calls to the key's number
    // Keys count from 1. One with function 4 always adds its number, one with function 3 only
    // while tou_acti is set.
    for (int key = 1; key <= last_key(keys); ++key)
        if (is_programmed(keys, key, at_all_times) ||
            (is_programmed(keys, key, while_active) && keys.infotou[key].tou_acti))
            numbers.add(keys.infotou[key].mcdutou());
}

void add_next_numbers(const std::string &number, pending_numbers &numbers) {
    const c_Tsl_Tsl_Status status = Tsl->Tsl_CH_Number(number.c_str(), 1);
    // A number that the translator gives no usable data for leads nowhere, and its branch ends
    // here.
    if (!number_CH_Data(status)) return;
    const int index = status.info;
    switch (status.subtype) {
        case local_station:
        case local_second_station:
            if (const poste_tel *station = find_station(index)) {
                // A station can lead to several numbers: its forwarding destination and, for a
                // patron, those of his keys. Both are entered, since either may close the loop.
                if (forwards_to_number(station->zd.renvoi)) numbers.add(station->zd.numdest);
                if (status.subtype == local_station && patron(index))
                    add_secretaries(*station->zd.pt_rall, numbers);
            }
            break;
        case local_hunt_group:
            if (p_tagpbx.contains(index) && p_tagpbx[index].debor) numbers.add(p_tagpbx[index].mcdudeb);
            break;
        case local_abbreviated_number:
        case local_abbreviated_area:
            // The short number is replaced by the full one, which is classified in its turn. A
            // refused one adds nothing.
            if (std::string final; DepackNumAbr(number.c_str(), final).state != tsl_refused)
                numbers.add(final);
            break;
        case local_pilot:
            // All three diversions are followed whatever state the pilot is in, so a loop shows
            // even while the diversion that closes it is not in use.
            if (const typ_pil *pilot = record_at(pt_tab_pil, index))
                for (const pilot_diversion *diversion :
                     {&pilot->on_forward, &pilot->on_closing, &pilot->on_emergency})
                    numbers.add(diversion->number);
            break;
        case local_resource_group:
            if (ACD_ReceGroup(index)) numbers.add(pt_tab_rg[index]->numan);
            break;
        case local_processing_group:
            if (ACD_TypeProcGroup(index, pg_agents)) numbers.add(pt_tab_pg[index]->agents.deb_sup_ring);
            break;
        case local_statistics_pilot:
            if (ACD_PilotStatistic(index)) numbers.add(pt_tab_pilStat[index]->numan);
            break;
        case local_ccdn:
            if (ACD_IsValidCCDn(index)) numbers.add(pt_tab_ccdn[index]->of_addr);
            break;
    }
}

}  // namespace

bool acdv2loop(const BTYRQ_abpqmcdu_TA1D &target, const BTYRQ_abpqmcdu_TA1D &number) {
    const std::string wanted = conv_mcdu_en_char(target);
    pending_numbers numbers;
    // The starting number is compared too, so a number given as its own target is a loop at once.
    numbers.add(number);
    while (!numbers.empty()) {
        const std::string next = numbers.take();
        if (next == wanted) return true;
        add_next_numbers(next, numbers);
    }
    return false;
}
