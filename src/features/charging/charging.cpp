// Loads the tables of charging, one step each. DATKGP is read by two steps, which report its bad rows
// differently.
#include "features/charging/charging.h"

#include <algorithm>
#include <new>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/trace.h"
#include "check/data_file.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "features/calendar/dates.h"
#include "schema/charging.h"
#include "translator/tables/account_codes.h"

namespace {

bool is_behaviour(int behaviour) { return behaviour >= 0 && behaviour <= 2; }

// Stores the rows of DATKGP that are right and gives the others to `refuse`. Answers how many were stored, -1
// when the table cannot be read.
template <class Report>
int load_behaviours(Report refuse) {
    // Cleared before the read, so a trunk group without a good row stands at 0, and so do all of
    // them when the table cannot be read. A second call starts afresh and keeps nothing of the
    // first.
    pfcal->behaviour = {};
    datkgp_table row;
    int stored = 0;
    const int rows = load_rows(row, "DATKGP", [&] {
        if (!pfcal->behaviour.contains(row.tkgp_nbr) || !is_behaviour(row.behaviour))
            return refuse(row.tkgp_nbr, row.behaviour);
        pfcal->behaviour[row.tkgp_nbr] = byte(row.behaviour);
        ++stored;
    });
    // A failed read is kept apart from a table without good rows: inida complains about the number
    // of trunk groups only for the latter.
    return rows < 0 ? -1 : stored;
}

// Months count from 0. A day of 1970 or before is one of every year.
void inidanwd() {
    constexpr int every_year = 1970, last_year = 2037;
    Trace("inidanwd");
    danwd_table row;
    int number = 0;
    const int rows = load_rows(row, "DANWD", [&] {
        const std::string date = formatted("%04d/%02d/%02d", +row.year, row.month + 1, +row.day);
        Trace(" %d %s", ++number, date.c_str());
        // A year of 1969 is raised to 1970, the mark of a day of every year, before the check; the
        // reports below still show the year as the row has it.
        const int year = std::max<int>(row.year, every_year);
        if (year > last_year || !isCorrectDate(year, row.month, row.day))
            return sgnalinc_data_inconsistent("DANWD", "invalid date", date, {{"day_type", row.year}});
        std::tm day{};
        // std::tm counts years from 1900 and months from 0: 2037 becomes 137, while the month of
        // the row fits as it is.
        day.tm_year = year - 1900;
        day.tm_mon = row.month;
        day.tm_mday = row.day;
        if (!pfcal->calendar.insert(day))
            sgnalinc_data_inconsistent("DANWD", "function", "calendar.insert()",
                                       {{"year", row.year}, {"month", row.month}, {"day", row.day}});
    });
    // One sort after the last insertion is enough; it is left out when the table could not be
    // read.
    if (rows >= 0) pfcal->calendar.sort();
}

bool is_scale_of_a_row(int scale) { return scale >= 1 && scale <= currMaxDAChargeScales; }

bool load_scales() {
    dachgsc_table row;
    const auto load = [&] {
        if (!is_scale_of_a_row(row.chargescale_id)) return report_inconsistent("DACHGSC", row.chargescale_id);
        pbareme[row.chargescale_id] = {byte(row.conversationtimer), true, row.stage1, row.stage2, {}};
    };
    const auto name_row = [&] {
        sgnalinc_longjmp("DACHGSC", "chargescale_id", row.chargescale_id,
                         {{"conversationtimer", row.conversationtimer}, {"stage1", row.stage1}});
    };
    // An empty table counts as success; only a failed read keeps inidachgsc from going on to the
    // rates.
    return load_rows(row, "DACHGSC", load, name_row) >= 0;
}

void load_rates() {
    dachgsct_table row;
    load_rows(
        row, "DACHGSCT",
        [&] {
            // All three indexes are checked before the nested tables are accessed: the scale from
            // 1 to currMaxDAChargeScales, the stage from 1 to 3, the tariff from 1 to 5. A rate is
            // also taken for a scale that had no row in DACHGSC; its `defined` then stays false.
            if (!is_scale_of_a_row(row.chargescale_id) ||
                !decltype(charge_scale::stages)::contains(row.stage_id) ||
                !charge_scale::rates_by_tariff::contains(row.tariff_id))
                return report_inconsistent("DACHGSCT", row.chargescale_id);
            pbareme[row.chargescale_id].stages[row.stage_id][row.tariff_id] = {row.numberofchargeunit,
                                                                               row.duration};
        },
        [&] {
            sgnalinc_longjmp("DACHGSCT", "chargescale_id_t", row.chargescale_id,
                             {{"tariff_id", row.tariff_id}, {"stage_id", row.stage_id}});
        });
}

// Lays at most eight characters over a bound full of 0x7F. Thus 02 becomes the two digits and six
// times 0x7F, and sorts behind 029, whose third character is smaller than 0x7F. Digits from the
// ninth on are dropped.
number_area::bound bound_of(const char *number) {
    number_area::bound bound = number_area::no_digits;
    std::ranges::copy(sup_blank(number).substr(0, bound.size()), bound.begin());
    return bound;
}

}  // namespace

void inictfr() {
    if (!ptcfrais.allocate(0, cost_centres - 1)) return sgnalinc_newtel("CTFRAIS", "pointer", "ptcfrais");
    ctfrais_table row;
    load_rows(
        row, {"CTFRAIS", exactly, cost_centres},
        [&] {
            // An empty name leaves the entry untouched. The id is not tested here: for 2000, one
            // behind the last cost centre, the report comes from the second function, which names
            // the row.
            if (*row.ctfrais_name.c_str() != '\0') ptcfrais[row.ctfrais_id] = row.ctfrais_name;
        },
        [&] { sgnalinc_longjmp("CTFRAIS", "Cost Center Id", row.ctfrais_id); });
}

void initnumaf() {
    // The same limit sizes the table here and caps the rows read below, so change both together.
    ptnumaf = new projectAccountCode(currMaxAccountCodes);
    if (ptnumaf == nullptr) return sgnalinc_newtel("TABNUMAF", "pointer", "ptnumaf");
    if (!ptnumaf->rightAllocation()) return sgnalinc_newtel("TABNUMAF", "pointer", "ptnumaf->init()");
    tabnumaf_table row;
    load_rows(
        row, {"TABNUMAF", at_most, currMaxAccountCodes},
        [&] {
            const BTYRQ_tynumaf_TA1D code{{byte(row.digit1), byte(row.digit2), byte(row.digit3),
                                           byte(row.digit4), byte(row.digit5), byte(row.digit6),
                                           byte(row.digit7), byte(row.digit8), byte(row.digit9),
                                           byte(row.digit10), byte(row.digit11), byte(row.digit12)}};
            ptnumaf->insert(row.numaf_idx, code);
        },
        [&] { sgnalinc_longjmp("TABNUMAF", "numaf_idx", row.numaf_idx); });
}

void inidahours() {
    constexpr int periods = 80, last_tariff = 5;
    pfcal = newtel<da_charging>();
    if (pfcal == nullptr) return sgnalinc_newtel("DAHOURS", "pointer", "pfcal");
    dahours_table row;
    const int rows = load_rows(row, "DAHOURS", [&] {
        if (!pfcal->hours.contains(row.daytype_id) || !pfcal->hours[row.daytype_id].contains(row.period_id))
            return sgnalinc_data_inconsistent("DAHOURS", "daytype_id", row.daytype_id,
                                              {{"period_id", row.period_id}});
        da_charging::period &period = pfcal->hours[row.daytype_id][row.period_id];
        // The start is stored before the tariff is checked: a row with time 60 and tariff 6 is
        // reported, yet leaves a period that starts at 60 with tariff 0.
        period.time = row.time;
        if (row.tariff < 0 || row.tariff > last_tariff)
            return sgnalinc_data_inconsistent("DAHOURS", "daytype_id", row.daytype_id,
                                              {{"period_id", row.period_id}, {"tariff", row.tariff}});
        period.tariff = row.tariff;
    });
    // Eight types of day with ten periods each make 80. Only a surplus is reported; fewer rows
    // pass in silence, and their periods keep 0.
    if (rows > periods)
        sgnalinc_data_inconsistent("DAHOURS", "invalid number of inst.", rows, {{"expected", periods}});
}

void inida() {
    constexpr int trunk_groups = last_trunk_group + 1;
    if (pfcal == nullptr) return sgnalinc_newtel("DACAL", "pointer", "pfcal");
    dacal_table row;
    const int result = sql2("SELECT * INTO FROM DACAL WHERE cal_id = 1;", row);
    // Both returns leave pfcal as inidahours made it, with calculation off and no days off loaded.
    if (result < 0) return report_unreadable("DACAL", result);
    if (result == sql_no_row) return report_inconsistent("DACAL", result);
    pfcal->calculation = row.calculation > 0;

    const int stored = load_behaviours([](int group, int behaviour) {
        sgnalinc_data_inconsistent("DATKGP", "tkgp_nbr", group, {{"behaviour", behaviour}});
    });
    // Only stored rows count, so one bad row among 2000 is reported twice: by itself, and through
    // the total of 1999.
    if (stored >= 0 && stored != trunk_groups)
        sgnalinc_data_inconsistent("DATKGP", "invalid number of trunk groups", stored,
                                   {{"NBMAFAIS", trunk_groups}});
    // The calendar must be initialised before inidanwd inserts its days and sorts them.
    pfcal->calendar.init(row.notworkingdays);
    inidanwd();
}

void inidatrkgrp() {
    if (pfcal == nullptr) return report_no_memory("DATKGP");
    load_behaviours([](int group, int) {
        // The sign tells what was wrong: trunk group 2000 is out of range and reported as 2000,
        // while group 5 with behaviour 3 is reported as -5.
        report_inconsistent("DATKGP", pfcal->behaviour.contains(group) ? -group : group);
    });
}

void inidachgsc() {
    std::ranges::fill(pbareme, charge_scale());
    if (!load_scales()) return;
    load_rates();
    for (charge_scale &scale : pbareme) {
        // Has to follow load_rates, which takes rates for each stage whatever the ends are. A
        // scale with ends 0 and 9 loses stages 2 and 3, one with 5 and 0 only stage 3. An end of
        // -1 clears nothing.
        if (scale.stage1 == 0) scale.stages[2] = {};
        if (scale.stage1 == 0 || scale.stage2 == 0) scale.stages[3] = {};
    }
}

void inidaareas() {
    ptz.count = 0;
    std::ranges::fill(ptz.tr_num, number_area());
    daareas_table row;
    load_rows(
        row, "DAAREAS",
        [&] {
            // Scale 0 is accepted here, unlike in is_scale_of_a_row. A full table, a negative
            // scale and one too high all give the same report, -1.
            if (ptz.count >= currMaxDAAareas || row.chargescale_number < 0 ||
                row.chargescale_number > currMaxDAChargeScales)
                return report_inconsistent("DAAREAS", -1);
            ptz.tr_num[ptz.count] = {bound_of(row.minimumnumber), bound_of(row.maximumnumber),
                                     row.chargescale_number};
            ++ptz.count;
        },
        [&] {
            sgnalinc_longjmp("DAAREAS", "chargescale_number", row.chargescale_number,
                             {{row.minimumnumber}, {row.maximumnumber}});
        });
    // Sorts the used front part alone. Areas with an equal minimum may end up in either order, as
    // this sort is not stable.
    std::ranges::sort(ptz.tr_num.begin(), ptz.tr_num.begin() + ptz.count, {}, &number_area::minimum);
}

void inifncl() {
    // The first date takes bytes 0 to 13 and the second 15 to 28; byte 14 between them is skipped.
    // Each is copied into a string of its own because the record has no terminator behind a date.
    constexpr int current_at = 0, next_at = 15, date_size = 14;
    fixed_record file(70);
    read_data_file("TAXFNCL.dat", "TAXFNCL.dat", file);
    const auto date_at = [&](int offset) { return std::string(file.bytes().substr(offset, date_size)); };
    fr = {date_at(current_at).c_str(), date_at(next_at).c_str()};
}
