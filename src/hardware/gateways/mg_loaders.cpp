// What belongs to the boards of media gateways and is loaded after them: the indexes of their voice guides,
// and the way that their signalling takes when the network is down.
#include "hardware/gateways/mg_loaders.h"

#include "base/byte.h"
#include "base/digits.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "hardware/coupler.h"
#include "schema/accesses.h"
#include "schema/audio.h"

namespace {

// The backup counts as ready as soon as the row has a call number. With an empty number the state
// becomes no_backup, though the remaining fields are still copied, so backup_state tells whether
// they matter.
void load_backup(zdmg_cpl &part, const siglbck_table &row) {
    part.backup_number = ToNumunpack(row.call_number);
    // Whether there is a number is read from the text of the row, because the unpacked number does
    // not show it here.
    part.backup_numbered = *row.call_number.c_str() != '\0';
    part.backup_state = part.backup_numbered ? backup_ready : no_backup;
    part.backup_crystal = byte(row.backup_crystal);
    part.backup_cpl = byte(row.backup_cpl);
    part.backup_term = byte(row.backup_term);
    part.call_attempts = byte(row.call_attempts);
    part.nb_waited_digits = byte(row.nb_waited_digits);
    part.delay_between_calls = row.delay_between_calls;
    part.delay_tftp_req = row.delay_tftp_req;
    part.delay_resurection = row.delay_resurection;
    part.backup_type = byte(row.backup_type);
    part.first_retrans = byte(row.first_retrans);
    part.retransmission = byte(row.retransmission);
    part.keep_alive = byte(row.keep_alive);
    part.upd_lost = byte(row.upd_lost);
}

}  // namespace

void initmgvgidlg() {
    mgvgidlg_table row;
    load_rows(
        row, "MGVGIDLG",
        [&] {
            // A row names a gateway board by its rack and coupler, and a type that is neither WFT
            // nor WFS is reported and leaves no index behind.
            const t_cmip_board type = varcpl_rout[row.crystal][row.coupler].cpl_type;
            if (!is_WFT_board(type) && !is_WFS_board(type))
                return sgnalinc_data_inconsistent("MGVGIDLG", "", "Bad board type",
                                                  {{"rack", row.crystal}, {"coupler", row.coupler}});
            // The index is not kept with the board that the row names but with the HVK board
            // associated with it in the same rack. With coupler 27 associated to board 3/0, the
            // row (3, 0, 4, 14) sets vg_index[4] of 3/27 to 14.
            const zdmg_cpl *board = varcpl[row.crystal][row.coupler].pt_assoc;
            zdhvk_cpl *part =
                board != nullptr ? varcpl[row.crystal][board->associated_coupler].pt_hvk : nullptr;
            if (part == nullptr) trap();
            part->vg_index[row.instance] = byte(row.vg_index);
        },
        [&] {
            sgnalinc_longjmp("MGVGIDLG", "rack", row.crystal,
                             {{"coupler", row.coupler}, {"Instance", row.instance}});
        });
}

void initsiglbck() {
    siglbck_table row;
    load_rows(
        row, "SIGLBCK",
        [&] {
            zdmg_cpl *part = varcpl[row.crystal][row.coupleur].pt_assoc;
            // A coupler without a zdmg_cpl has nowhere to keep the backup, so the row is reported
            // and answered with false before load_backup would dereference the pointer.
            if (part == nullptr) {
                sgnalinc_data_inconsistent("SIGLBCK", "No eWFS found", row.crystal, row.coupleur, -1);
                return false;
            }
            load_backup(*part, row);
            return true;
        },
        [&] {
            sgnalinc_longjmp("SIGLBCK", "rack", row.crystal,
                             {{"coupler", row.coupleur},
                              {"Backup Coupleur", row.backup_cpl},
                              {"Backup Term", row.backup_term}});
        });
}
