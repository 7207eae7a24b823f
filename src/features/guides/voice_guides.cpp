// Loads the voice guides: first the guides themselves, then the languages, positions, digits and waiting
// times that fill their lists. A guide has a list only when its type uses one.
#include "features/guides/voice_guides.h"

#include <algorithm>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/guide_table.h"
#include "check/row_loop.h"
#include "features/feature_terminal.h"
#include "hardware/equipment_ranges.h"
#include "schema/audio.h"

namespace {

// Packs eight yes-or-no columns into one mask, with column k in bit k. Any value but zero counts
// as set: if only vg_class0 and vg_class3 are set, the mask is 1 + 8 = 9.
void take_flash_messages(const v_guide_table &row, guide_entry &guide) {
    guide.flash_msg = {{row.flash_msg1, row.flash_msg2, row.flash_msg3, row.flash_msg4, row.flash_msg5,
                        row.flash_msg6, row.flash_msg7, row.flash_msg8}};
    const int classes[] = {row.vg_class0, row.vg_class1, row.vg_class2, row.vg_class3,
                           row.vg_class4, row.vg_class5, row.vg_class6, row.vg_class7};
    guide.vg_classes = 0;
    for (std::size_t k = 0; k < std::size(classes); ++k) guide.vg_classes |= (classes[k] != 0) << k;
}

// Finds the equipment that plays the guide and creates a feature terminal on it. The guide gets
// its neqt only when both succeed.
void take_equipment(const v_guide_table &row, guide_entry &guide) {
    constexpr std::uint8_t guide_terminal = 26;
    // Set first, so that each early return below leaves the guide without equipment.
    guide.neqt = -1;
    const int kind = varcpl_rout[row.crystal][row.coupler].type_cpl;
    if (!is_one_of(kind, {cpl_z, cpl_k651, cpl_k7080})) return report_inconsistent("V_GUIDE", row.number);
    const int neqt = equipment_in_range(row.crystal, row.coupler, kind == cpl_z ? 0 : 1, row.term);
    // Ends here without a report of its own; the guide stays at -1.
    if (neqt < 0) return;
    if (!create_feature_terminal(neqt, guide_terminal, 0xFFFF))
        return report_no_memory("V_GUIDE", row.number);
    guide.neqt = neqt;
}

// Overwrites the entry with the fields that all types share, then adds what its type needs. A type
// that is not in the switch keeps just the shared fields.
void load_guide(const v_guide_table &row) {
    guide_entry &guide = guide_tbl[row.number];
    guide.type_as_read = byte(row.type);
    // A guide that is not set is handled as type 0 and so takes the flash messages; type_as_read
    // still tells the two apart.
    guide.type = guide.type_as_read == guide_not_set ? 0 : guide.type_as_read;
    guide.start_at_beg = byte(row.start_at_beg);
    guide.backup_tone = row.backup_tone;
    // Must come before the switch: the loaders of the other tables take a null list to mean that
    // the guide has no place for their rows.
    guide.list = nullptr;

    const auto create_list = [&] {
        guide.list = newtel<guide_list>();
        if (guide.list == nullptr) report_no_memory("V_GUIDE", row.number);
    };
    switch (guide.type) {
        case 0:
        case 3:
            return take_flash_messages(row, guide);
        case guide_on_board:
            return take_equipment(row, guide);
        case dynamic_guide:
            guide.dyn_guide = byte(row.dyn_guide);
            guide.nb_loop = byte(row.nb_loop);
            // A dynamic guide of another kind keeps a null list, as does one for which there was
            // no memory.
            if (is_one_of(guide.dyn_guide, {tells_waiting_time, tells_position, tells_digits})) create_list();
            return;
        case two_message_guide:
            guide.flash_msg = {{row.flash_msg1, row.flash_msg2}};
            return;
        case language_guide:
            return create_list();
    }
}

// Null unless the guide is a dynamic one of this kind.
guide_list *list_of_dynamic_guide(int number, dynamic_guide_kind kind) {
    // Type and kind must both match, since dyn_guide is set only for dynamic guides. The result
    // can be null for a matching guide too, when its list could not be created, so callers have to
    // test it.
    const guide_entry &guide = guide_tbl[number];
    return guide.type == dynamic_guide && guide.dyn_guide == kind ? guide.list : nullptr;
}

// Which row of which table a box comes from.
struct box_origin {
    reported_table table;
    int guide, detail;
};

// Puts a copy of `content` under `key` into a list. A failure is reported twice: with the guide and with the
// detail.
template <class B>
void enter_box(BasicList<B> &list, int key, B content, const box_origin &origin, bool in_order = false) {
    // The list owns the box once it has taken it; otherwise the box is freed here. The key is
    // written after the copy because `content` brings an empty base part that would overwrite it.
    B *box = newtel<B>();
    if (box != nullptr) {
        *box = content;
        box->key = static_cast<std::int16_t>(key);
    }
    if (in_order ? list.InsertOrder(box) : list.Insert(box)) return;
    // Must be settled before the box is freed, as it tells a missing box from one that the list
    // refused.
    const incident_code code = box == nullptr ? incident_no_memory : incident_list_full;
    freetel(box);
    for (const int value : {origin.guide, origin.detail}) sgnalinc(2, code, 0, origin.table.number, value);
}

void load_languages() {
    lang_guide_table row;
    load_rows(
        row, "LANGGUIDE",
        [&] {
            const guide_entry &guide = guide_tbl[row.number];
            // The two causes get different texts: a guide of another type is an error in the
            // tables, while a language guide without a list did not get its memory in load_guide.
            if (guide.type != language_guide || guide.list == nullptr)
                return sgnalinc_data_inconsistent("LANGGUIDE",
                                                  guide.type != language_guide ? "Inval type" : "Pt Not Init",
                                                  row.number, row.lang_nb, row.mess_nb);
            enter_box(guide.list->languages, row.lang_nb, {{}, row.mess_nb},
                      {"LANGGUIDE", row.number, row.lang_nb});
        },
        [&] {
            sgnalinc_longjmp("LANGGUIDE", "number", row.number, {{"lang_nb", row.lang_nb}});
        });
}

void load_message_positions() {
    vg_mess_pos_table row;
    load_rows(
        row, "VGMESPOS",
        [&] {
            // The rows name no guide; they all belong to position_guide, so one missing list makes
            // each of them inconsistent.
            guide_list *list = list_of_dynamic_guide(position_guide, tells_position);
            if (list == nullptr)
                return sgnalinc_data_inconsistent("VGMESPOS", "Pt Not Init", position_guide, row.lg_nb,
                                                  row.lang);
            enter_box(list->positions, row.lang, {{}, row.order, row.lg_nb, row.max_pos, byte(row.def_lang)},
                      {"VGMESPOS", position_guide, row.lg_nb});
        },
        [&] {
            sgnalinc_longjmp("VGMESPOS", "lg_nb", row.lg_nb, {{"order", row.order}});
        });
}

// The row with lg_nb 0 is no language: it says which of the others is the default.
void load_digit_languages() {
    // Reads the table twice. The row with lg_nb 0 may stand anywhere, and the default has to be
    // known before the first box is made, because is_default is worked out as a box is entered.
    guide_list *list = list_of_dynamic_guide(digit_guide, tells_digits);
    vg_digit_table row;
    Record0Found = false;
    CCDn_def_lg_nb = 0;
    const int rows = read_rows(row, [&] {
        // Assigned anew for each row, which is right only because the reading stops at the row
        // that sets it. Without a list it stays false even if the row exists.
        Record0Found = row.lg_nb == 0 && list != nullptr;
        // In this row `lang` holds the lg_nb of another row: with lg_nb 0 and lang 2, the box made
        // from the row with lg_nb 2 becomes the default.
        if (Record0Found) CCDn_def_lg_nb = row.lang;
        return !Record0Found;
    });
    // A negative count means that the reading itself failed, which says nothing about the row, so
    // it is not reported as missing.
    if (rows >= 0 && !Record0Found)
        sgnalinc_data_inconsistent("VG_DIGIT", ",should contains a record whose lg_nb=0", digit_guide, -1,
                                   -1);

    load_rows(
        row, "VG_DIGIT",
        [&] {
            // Skipped so that it makes no box. This also means that with no default found, where
            // CCDn_def_lg_nb is 0, no box is marked as default.
            if (row.lg_nb == 0) return;
            if (list == nullptr)
                return sgnalinc_data_inconsistent("VG_DIGIT", "Pt Not Init", digit_guide, row.lg_nb,
                                                  row.lang);
            enter_box(list->digit_languages, row.lang, {{}, row.lg_nb, row.lg_nb == CCDn_def_lg_nb},
                      {"VG_DIGIT", digit_guide, row.lg_nb});
        },
        [&] { sgnalinc_longjmp("VG_DIGIT", "lg_nb", row.lg_nb); });
}

void ini_vg() {
    v_guide_table row;
    const auto name_row = [&] {
        sgnalinc_longjmp("V_GUIDE", "number", row.number, {{"type", row.type}, {"ctystal", row.crystal}});
    };
    // The other tables fill lists that load_guide creates, so they are not read when V_GUIDE
    // fails.
    if (load_rows(
            row, "V_GUIDE", [&] { load_guide(row); }, name_row) < 0)
        return;
    load_languages();
    load_message_positions();
    load_digit_languages();
}

void ini_neqt_vg_emis() {
    std::ranges::fill(neqt_vg_emis, -1);
    vg_request_number = 0;
}

void ini_flash_zvg_data() {
    flash_zvg_sys_data = {};
    flashzvglng_table row;
    load_rows(
        row, "FLSHVGLNG",
        [&] {
            // The table takes indexes 1 to 200; a row with 0 or 201 is reported and the reading
            // continues.
            if (!flash_zvg_sys_data.contains(row.zvg_index))
                return report_inconsistent("FLSHVGLNG", row.zvg_index);
            flash_zvg_sys_data[row.zvg_index] = {byte(row.zvg_language), row.zvg_fl_vg_file};
        },
        [&] {
            sgnalinc_longjmp("FLSHVGLNG", "zvg index", row.zvg_index, {{"zvg language", row.zvg_language}});
        });
}

void ini_rsi_wtd_time() {
    rsi_wtd_time_table row;
    load_rows(
        row, "WTD_GUIDE",
        [&] {
            guide_list *list = list_of_dynamic_guide(row.guide_id, tells_waiting_time);
            if (list == nullptr)
                return sgnalinc_data_inconsistent("WTD_GUIDE", "bad dyn_type guide", row.guide_id, -1, -1);
            // Inserted in order, unlike the boxes of the other lists, so that the levels rise
            // whatever the order of the rows.
            enter_box(list->waiting_levels, row.level, {{}, static_cast<std::int16_t>(row.lowerAP), row.vg},
                      {"WTD_GUIDE", row.guide_id, row.level}, true);
        },
        [&] {
            sgnalinc_longjmp("WTD_GUIDE", "guide_id", row.guide_id, {{"level", row.level}});
        });
}

}  // namespace

// Copies at most 60 boxes. The places left over keep their initial -1 for language and message:
// boxes with keys 3 and 1 give languages 3, 1, then 58 times -1.
std::array<language_parameter, 60> SauvLang(const BasicList<LangStructBox> &languages) {
    std::array<language_parameter, 60> parameters;
    auto place = parameters.begin();
    for (auto box = languages.begin(); box != languages.end() && place != parameters.end(); ++box)
        *place++ = {box->key, box->mess_nb};
    return parameters;
}

void ini_v_guide() {
    // Has to run before ini_rsi_wtd_time, which puts its levels into lists created here.
    ini_vg();
    ini_neqt_vg_emis();
    ini_flash_zvg_data();
    ini_rsi_wtd_time();
}
