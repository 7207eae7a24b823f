// What the numbers of a translator designate, apart from the digits that lead there.
//
// A number has up to three answers side by side (apl 0; for call handling type 0, for data type 3, for X.25
// type 10), or one answer of any other kind, which serves all three uses where it makes sense for them.
#pragma once

#include <cstdint>
#include <vector>

#include "translator/numbered_pool.h"
#include "translator/tsl_status.h"

// What a number is translated for, by the type of the answers that are for this use alone.
enum tsl_use : std::uint8_t { for_calls = tsl_local, for_data = tsl_data, for_x25 = tsl_x25 };

// Which results an audit marks.
enum audit_mode : std::uint8_t {
    audit_one_node = 0,
    audit_all_nodes = 1,
    audit_network_removal = 2,  // also what depends on the network; prefixes and services only with `c`
};

class c_Tsl_Rfr {
  public:
    static constexpr int most_results = 150000;

    // The id of the new result, 1 .. 150000 in ascending order, a released one first; 0 when the answer is
    // not valid or no room is left. Only what the kind of answer needs of the status is kept.
    int Create(const c_Tsl_Global_Status &answer);

    // Gives what the result says for a use; its `apl` is 2 when that is nothing.
    void Get_Rfr(int id, tsl_use use, c_Tsl_Global_Status &answer) const {
        const result &of = results_[id];
        if (use == for_calls || (of.alone && serves(of.ch, use)))
            answer = of.ch;
        else
            answer = beside(of, use);
    }
    c_Tsl_Global_Status Get_Rfr(int id, tsl_use use) const {
        c_Tsl_Global_Status answer;
        Get_Rfr(id, use, answer);
        return answer;
    }

    // Adds an answer to the others of its number, or replaces it. False, and nothing changed, when it cannot
    // stand beside what is there.
    bool Modify(int id, const c_Tsl_Global_Status &answer);

    bool Delete_All_Rfr(int id);  // with all its answers

    // The number that designates an abbreviated entry, the earliest result first; null when there is none.
    const c_Tsl_CH_Number *abbreviated_number(int entry) const;

    int free_results() const { return results_.free(); }

    // Asked by the running exchange.

    // Whether the result says something else than what it says for this use.
    bool has_other_answers(int id, tsl_use use) const;

    // Removes one answer, and the result with the last one.
    bool Delete_Rfr(int id, tsl_use use);

    // Walks the results: the first one after `id`, which begins as 0, or -1 at the end.
    int Get_Number(int id, c_Tsl_Global_Status *ch, c_Tsl_Global_Status *dc, c_Tsl_Global_Status *x25,
                   bool marked_only) const;

    bool Rfr_Set_Flag(int id);
    bool Rfr_Unset_Flag(int id);
    bool Rfr_Is_Flagged(int id) const { return results_[id].marked; }

    // Marks the results that lead to another exchange. `a` is a network and `b` its node.
    void Rfr_Audit_Flag(audit_mode mode, int a, int b, bool c);
    void Rfr_Audit_Unflag();

  private:
    // A data or X.25 answer beside the call-handling one.
    struct side_answer {
        std::int16_t info = 0;
        std::int8_t subtype = -1;  // there is none
        bool exists() const { return subtype >= 0; }
    };
    struct result {
        c_Tsl_Global_Status ch;
        side_answer dc, x25;
        bool alone : 1 = false;  // ch is the one answer for all uses
        bool marked : 1 = false;
    };

    static bool store(const c_Tsl_Global_Status &answer, result &where);
    static bool serves(const c_Tsl_Global_Status &answer, tsl_use use);
    static c_Tsl_Global_Status beside(const result &of, tsl_use use);

    numbered_pool<result> results_{most_results};
    mutable std::vector<int> abbreviated_;  // result of each abbreviated entry; empty after a change
};
