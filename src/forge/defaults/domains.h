// The subjects that the defaults are written by, each in the file of its name.
#pragma once

#include <array>

#include "forge/module.h"

// These declarations are needed for linking as well as for the list below: a const object at
// namespace scope is private to its source file unless an extern declaration of it has been seen.
// A source file that defines one of these objects must therefore include this header, or the
// addresses in all_defaults stay unresolved.
extern const domain_defaults system_options_defaults;
extern const domain_defaults general_data_defaults;
extern const domain_defaults data_files_defaults;
extern const domain_defaults charging_files_defaults;
extern const domain_defaults access_categories_defaults;
extern const domain_defaults trunk_categories_defaults;
extern const domain_defaults early_tables_defaults;
extern const domain_defaults dates_and_domains_defaults;
extern const domain_defaults voice_mail_sip_phones_defaults;
extern const domain_defaults encryption_security_defaults;
extern const domain_defaults audio_files_defaults;
extern const domain_defaults numbering_plan_defaults;
extern const domain_defaults stations_and_trunks_defaults;
extern const domain_defaults attendants_and_groups_defaults;
extern const domain_defaults charging_defaults;
extern const domain_defaults data_network_defaults;
extern const domain_defaults coupler_parameters_defaults;
extern const domain_defaults access_quality_defaults;
extern const domain_defaults call_distribution_defaults;
extern const domain_defaults routing_defaults;
extern const domain_defaults atm_x25_defaults;
extern const domain_defaults administration_defaults;
extern const domain_defaults dect_defaults;
extern const domain_defaults features_defaults;

// A new subject needs two changes here, a declaration above and an entry in this array; the
// declaration alone doesn't put it in the list. The element type and the length, now 24, are
// deduced from the entries, so all of them must be pointers to const domain_defaults. Being
// inline, the array is one object for all the source files that include it.
inline const std::array all_defaults = {
    &system_options_defaults,
    &general_data_defaults,
    &data_files_defaults,
    &charging_files_defaults,
    &access_categories_defaults,
    &trunk_categories_defaults,
    &early_tables_defaults,
    &dates_and_domains_defaults,
    &voice_mail_sip_phones_defaults,
    &encryption_security_defaults,
    &audio_files_defaults,
    &numbering_plan_defaults,
    &stations_and_trunks_defaults,
    &attendants_and_groups_defaults,
    &charging_defaults,
    &data_network_defaults,
    &coupler_parameters_defaults,
    &access_quality_defaults,
    &call_distribution_defaults,
    &routing_defaults,
    &atm_x25_defaults,
    &administration_defaults,
    &dect_defaults,
    &features_defaults,
};
