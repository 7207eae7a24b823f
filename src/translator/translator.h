// A numbering plan: what a dialled number designates, for call handling (CH), data communication (DC) and
// X.25.
//
// Answers have the `state` found when the number, or a stored number that it begins with, designates
// something. An equivalent number stands for another one: with digits after it, it is replaced and the whole
// is translated again.
#pragma once

#include "base/kernel.h"
#include "translator/digit_tree.h"
#include "translator/tsl_results.h"

class c_Tsl_Translator {
  public:
    explicit c_Tsl_Translator(semaphore &changes) : changes_(changes) {}
    bool is_usable() const { return tree_.has_nodes(); }  // false when it got no memory

    // With `complete`, an answer must have used every digit, unless further digits may follow it. With `sip`,
    // what is reached over SIP is answered as the SIP gateway's network.
    c_Tsl_Tsl_Status Tsl_CH_Number(const c_Tsl_Number &number, int complete = 0, int sip = 0) const;
    c_Tsl_Tsl_Status Tsl_DC_Number(const c_Tsl_Number &number, int complete = 0) const;
    c_Tsl_Tsl_Status Tsl_X25_Number(const c_Tsl_Number &number, int complete = 0) const;

    // Enters a number of at most 10 digits, or adds a data or X.25 answer to one that is there: created.
    // Other states: already present, refused (it would hide a number or be hidden), answer refused, no room,
    // locked. `answer.number` need not be set.
    c_Tsl_Tsl_Status Create_Number(const c_Tsl_Number &number, const c_Tsl_Global_Status &answer);

    // One digit more: `previous` is the answer to the digits before, a fresh status for the first. The state
    // is partial while more digits are needed.
    c_Tsl_Tsl_Status Tsl_CH_Digit(const c_Tsl_Tsl_Status &previous, e_Digit_Enum digit, int sip = 0) const;

    // Makes an answer that is reached over SIP one of the SIP gateway's network.
    static void Sip_Dynamic_Update(c_Tsl_Global_Status &answer);

    const c_Tsl_Rfr &results() const { return results_; }

    // Asked by the running exchange.

    // As Tsl_CH_Digit.
    c_Tsl_Tsl_Status Tsl_DC_Digit(const c_Tsl_Tsl_Status &previous, e_Digit_Enum digit) const;
    c_Tsl_Tsl_Status Tsl_X25_Digit(const c_Tsl_Tsl_Status &previous, e_Digit_Enum digit, int root) const;

    // Changes what a stored number designates: modified.
    c_Tsl_Tsl_Status Modify_Number(const c_Tsl_Number &number, const c_Tsl_Global_Status &answer);

    // Removes one answer, and the number with the last one: deleted.
    c_Tsl_Tsl_Status Delete_CH(const c_Tsl_Number &number);
    c_Tsl_Tsl_Status Delete_DC(const c_Tsl_Number &number);
    c_Tsl_Tsl_Status Delete_X25(const c_Tsl_Number &number, int root);

    // Removes a number with all its answers; answers the state.
    int Delete_Number_All_Rfr(const c_Tsl_Number &number);

    // Which answers a number has: bit 0 for calls, 1 for data, 2 for X.25.
    int Tsl_All_Number(const c_Tsl_Number &number) const;

    // An X.25 number of the second plan alone.
    c_Tsl_Tsl_Status Tsl_X25_Exc_Number(const c_Tsl_Number &number, int complete) const;

    // Marks on results, named by the `ref` of an answer: created when set, deleted when cleared, not found.
    int Set_Flag(const c_Tsl_Number_Status &status);
    int Unset_Flag(const c_Tsl_Number_Status &status);
    bool Is_Flagged(const c_Tsl_Number_Status &status) const {
        return results_.Rfr_Is_Flagged(result_id(status));
    }

    // Sets and clears the marks of many results at once; results().Get_Number walks the marked ones.
    void Rfr_Audit_Flag(audit_mode mode, int a, int b, bool c) { results_.Rfr_Audit_Flag(mode, a, b, c); }
    void Rfr_Audit_Unflag() { results_.Rfr_Audit_Unflag(); }

    void Occupation(int *free_nodes, int *free_results) const {
        *free_nodes = tree_.free_nodes();
        *free_results = results_.free_results();
    }

  private:
    // Nodes and results are told apart by their number: a result's reference is its id and this.
    static int result_id(const c_Tsl_Number_Status &found) {
        return static_cast<int>(found.ref - digit_tree::first_reference);
    }

    void answer(c_Tsl_Tsl_Status &status, tsl_use use) const;
    c_Tsl_Tsl_Status translate(const c_Tsl_Number &number, bool complete, tsl_use use, int root) const;
    void follow_equivalents(c_Tsl_Tsl_Status &status, const c_Tsl_Number &number, tsl_use use) const;
    c_Tsl_Tsl_Status next_digit(const c_Tsl_Tsl_Status &previous, e_Digit_Enum digit, tsl_use use,
                                int root) const;
    c_Tsl_Tsl_Status through_target(const c_Tsl_Tsl_Status &equivalent, e_Digit_Enum digit, tsl_use use,
                                    int root) const;
    tsl_state insert(const c_Tsl_Number &number, const c_Tsl_Global_Status &answer, bool overwrite, int root);
    c_Tsl_Tsl_Status remove(const c_Tsl_Number &number, tsl_use use, int root);

    semaphore &changes_;
    digit_tree tree_{2, 10};  // the common plan and the second plan
    c_Tsl_Rfr results_;
};
