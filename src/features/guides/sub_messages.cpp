/*
 * Fills smfile_tbl with the sub-message files that pass their checks, and marks in the memory of
 * boards the sub-messages they are to hold. inisubmsg gets a map of ids and names from the
 * manager, has the files of one id checked at a time, and hands the results to enter_file, which
 * enters a file as current or alternative, or reports it. inismloc does not use that table: it
 * follows each SMLOC row to the voice guide memory of a coupler.
 */
#include "features/guides/sub_messages.h"

#include <algorithm>

#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "hardware/audio/voice_guide_memory.h"
#include "hardware/coupler.h"
#include "schema/audio.h"
#include "texts/voice_directory.h"

namespace {

// The payload is a 16-bit zero, the id in 16 bits, and the text.
void report(incident_code code, int id = 0, std::string_view text = "inisubmsg()") {
    // The id goes low byte first: 0x0102 puts 02 in byte 2 and 01 in byte 3. The text is cut so
    // that at least one byte stays free after it.
    constexpr int id_at = 2, text_at = 4;
    t_infos_inc infos;
    infos.bytes[id_at] = byte(id);
    infos.bytes[id_at + 1] = byte(id >> 8);
    std::ranges::copy(text.substr(0, sizeof infos.bytes - text_at - 1), infos.bytes + text_at);
    sgnalinc(2, code, infos);
}

// Only two of the failures are reported here; any other result but sm_done gives false silently.
bool succeeded(sm_result result) {
    if (result == sm_no_directory) report(incident_submessage_no_access);
    if (result == sm_no_memory) report(incident_submessage_scan_failed);
    return result == sm_done;
}

void enter_current_file(int id, const std::string &name, const wav_info &info) {
    if (!is_g711(info.format_tag)) return report(incident_submessage_bad_format, id, name);
    if (!smfile_tbl.set_current_file(id, name, info.data_size, info.checksum, info.file_size))
        report(incident_submessage_refused);
}

void enter_file(int id, const fnode &file) {
    const std::string name = skip_prefix(file.name);
    if ((file.check_faults & unopened_file) != 0 || name.size() > longest_voice_name)
        return report(incident_submessage_unopened, id, name);
    if ((file.check_faults & inconsistent_file) != 0) return report(incident_submessage_bad_format, id, name);

    // A file whose mark is removed goes on to the end of the function and is entered as an
    // alternative, so its recording stays in the table.
    if ((file.check_faults & several_current_files) != 0) {
        if (!is_g711(file.info.format_tag) && file_exist(absolute_path(voice_database_directory, file.name)))
            return report(incident_submessage_bad_format, id, name);
        if (!remove_current_mark(file.name)) return report(incident_submessage_no_access, id, name);
        report(incident_submessage_duplicate, id, name);
    } else if (file.current) {
        return enter_current_file(id, name, file.info);
    }
    if (!smfile_tbl.add_alternative_file(id, name)) report(incident_submessage_refused);
}

// Null when the board has none. The main board of a media gateway has those of its associated coupler.
hvk_vg *voice_guides_of(int crystal, int coupler) {
    // The board type is looked up before the kind of coupler, because for a gateway `coupler` is
    // replaced and all that follows looks at the associated one.
    const t_cmip_board type = varcpl_rout[crystal][coupler].cpl_type;
    if (is_WFS_board(type) || is_WFT_board(type)) {
        const zdmg_cpl *gateway = varcpl[crystal][coupler].pt_assoc;
        if (gateway == nullptr || gateway->associated_coupler == nowhere) return nullptr;
        coupler = gateway->associated_coupler;
    }
    const coupleur_rout &place = varcpl_rout[crystal][coupler];
    const coupleur &parts = varcpl[crystal][coupler];
    if (place.type_cpl == cpl_hvk && parts.pt_hvk != nullptr) return parts.pt_hvk->pt_vg;
    return has_own_voice_guides(place.cpl_type) && parts.pt_param != nullptr ? parts.pt_param->vg_tab
                                                                             : nullptr;
}

}  // namespace

void inisubmsg() {
    // Comes before the list is asked for, so that the table is initialised even when the step ends
    // early.
    smfile_tbl.init();
    smMngr manager;
    smMap map;
    if (!succeeded(manager.get_list_of_db_submsg_id(map))) return;
    flist files;
    for (const auto &[id, names] : map) {
        manager.id = id;
        int faults;
        // A failed check costs only the files of this id; the loop goes on with the next one.
        if (!succeeded(manager.db_sanity_check(files, &faults, nullptr, &names))) continue;
        for (const fnode &file : files) enter_file(id, file);
    }
}

void inismloc() {
    // This value replaces the whole state word, so a second row for the same sub-message changes
    // nothing.
    constexpr std::uint16_t in_configuration = 0x8000;
    smloc_table row;
    load_rows(row, "SMLOC", [&] {
        hvk_vg *memory = voice_guides_of(row.crystal, row.coupler);
        if (memory == nullptr)
            report_inconsistent("SMLOC", 0);
        else
            memory->msg_state[row.submsg_id] = in_configuration;
        return memory != nullptr;
    });
}
