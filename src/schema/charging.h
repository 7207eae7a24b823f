// What calls cost, and who pays.
#pragma once

#include "sql/cql_table.h"

// Cost centres.
struct ctfrais_table : cql_table {
    cql_smallint ctfrais_id{this, "ctfrais_id", unique};
    cql_char ctfrais_name{this, "ctfrais_name", 10};
    explicit ctfrais_table(const char *name = "CTFRAIS") : cql_table(name) {}
};

// Account codes that a caller dials to charge a call to a project.
struct tabnumaf_table : cql_table {
    cql_smallint numaf_idx{this, "numaf_idx", unique};
    cql_smallint digit1{this, "digit1"};
    cql_smallint digit2{this, "digit2"};
    cql_smallint digit3{this, "digit3"};
    cql_smallint digit4{this, "digit4"};
    cql_smallint digit5{this, "digit5"};
    cql_smallint digit6{this, "digit6"};
    cql_smallint digit7{this, "digit7"};
    cql_smallint digit8{this, "digit8"};
    cql_smallint digit9{this, "digit9"};
    cql_smallint digit10{this, "digit10"};
    cql_smallint digit11{this, "digit11"};
    cql_smallint digit12{this, "digit12"};
    explicit tabnumaf_table(const char *name = "TABNUMAF") : cql_table(name) {}
};

// Charging tickets, which the accounting server writes and repairs.
struct tabjustif_table : cql_table {
    cql_smallint id{this, "id", unique};
    explicit tabjustif_table(const char *name = "TABJUSTIF") : cql_table(name) {}
};

// Resources of charging. Created and left empty.
struct actgrsc_table : cql_table {
    cql_smallint id{this, "id", unique};
    explicit actgrsc_table(const char *name = "ACTGRSC") : cql_table(name) {}
};

// Charging by duration: whether it is done, and the calendar used.
struct dacal_table : cql_table {
    cql_smallint cal_id{this, "cal_id", unique};
    cql_smallint notworkingdays{this, "notworkingdays"};
    cql_smallint calculation{this, "calculation"};
    explicit dacal_table(const char *name = "DACAL") : cql_table(name) {}
};

// Charging by duration: days that are not worked.
struct danwd_table : cql_table {
    cql_smallint year{this, "year", unique};
    cql_smallint month{this, "month", unique};
    cql_smallint day{this, "day", unique};
    explicit danwd_table(const char *name = "DANWD") : cql_table(name) {}
};

// Charging by duration: the tariff of each period of a day.
struct dahours_table : cql_table {
    cql_smallint daytype_id{this, "daytype_id", unique};
    cql_smallint period_id{this, "period_id", unique};
    cql_smallint time{this, "time"};
    cql_smallint tariff{this, "tariff"};
    explicit dahours_table(const char *name = "DAHOURS") : cql_table(name) {}
};

// Charging by duration: how trunk groups are treated.
struct datkgp_table : cql_table {
    cql_smallint tkgp_nbr{this, "tkgp_nbr", unique};
    cql_int behaviour{this, "behaviour"};
    explicit datkgp_table(const char *name = "DATKGP") : cql_table(name) {}
};

// Charging by duration: scales.
struct dachgsc_table : cql_table {
    cql_smallint chargescale_id{this, "chargescale_id", unique};
    cql_smallint conversationtimer{this, "conversationtimer"};
    cql_smallint stage1{this, "stage1"};
    cql_smallint stage2{this, "stage2"};
    explicit dachgsc_table(const char *name = "DACHGSC") : cql_table(name) {}
};

// Charging by duration: units and durations of a scale's tariffs.
struct dachgsct_table : cql_table {
    cql_smallint chargescale_id{this, "chargescale_id", unique};
    cql_smallint tariff_id{this, "tariff_id", unique};
    cql_smallint stage_id{this, "stage_id", unique};
    cql_smallint numberofchargeunit{this, "numberofchargeunit"};
    cql_smallint duration{this, "duration"};
    explicit dachgsct_table(const char *name = "DACHGSCT") : cql_table(name) {}
};

// Charging by duration: the scale of each range of numbers.
struct daareas_table : cql_table {
    cql_char minimumnumber{this, "minimumnumber", 8, unique};
    cql_char maximumnumber{this, "maximumnumber", 8};
    cql_smallint chargescale_number{this, "chargescale_number"};
    explicit daareas_table(const char *name = "DAAREAS") : cql_table(name) {}
};

// Charging of data calls: ten times of the day and the scale from each on.
struct x25acc_table : cql_table {
    cql_smallint daytype_id{this, "daytype_id"};
    cql_smallint time1{this, "time1"};
    cql_double scale1{this, "scale1"};
    cql_smallint time2{this, "time2"};
    cql_double scale2{this, "scale2"};
    cql_smallint time3{this, "time3"};
    cql_double scale3{this, "scale3"};
    cql_smallint time4{this, "time4"};
    cql_double scale4{this, "scale4"};
    cql_smallint time5{this, "time5"};
    cql_double scale5{this, "scale5"};
    cql_smallint time6{this, "time6"};
    cql_double scale6{this, "scale6"};
    cql_smallint time7{this, "time7"};
    cql_double scale7{this, "scale7"};
    cql_smallint time8{this, "time8"};
    cql_double scale8{this, "scale8"};
    cql_smallint time9{this, "time9"};
    cql_double scale9{this, "scale9"};
    cql_smallint time10{this, "time10"};
    cql_double scale10{this, "scale10"};
    explicit x25acc_table(const char *name = "X25ACC") : cql_table(name) {}
};
