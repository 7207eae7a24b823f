#include "check/country_tables.h"

// clang-format off
const bounded_array<const char *, 0, 96> TableMngr::ct{{
    "", "AU AUSTRIA", "BE BELGIUM", "DE DENMARK", "UK UK", "FR FRANCE", "GE GERMANY", "IT ITALY",
    "PO PORTUGAL", "HU HUNGARY", "PL POLAND", "CZ CZECH_REPUBLIC", "SL SLOVAKIA", "NO NORWAY", "SV SWEDEN",
    "AS AUSTRALIA", "SP SPAIN", "CH SWISS", "IE IRELAND", "SU RUSSIA_CIS", "", "", "CY CYPRUS", "MT MALTA",
    "GR GREECE", "BG BULGARIA", "EE ESTONIA", "LT LITHUANIA", "LV LATVIA", "HR CROATIA", "RO ROMANIA",
    "SI SLOVENIA", "NL NETHERLANDS", "FI FINLAND", "AR ARGENTINA", "BR BRAZIL", "CL CHILE", "CO COLOMBIA",
    "MX MEXICO", "VE VENEZUELA", "LX LUXEMBOURG", "DZ ALGERIA", "BH BAHRAIN", "BD BANGLADESH",
    "KH CAMBODIA", "CN CHINA", "CI COTE_D_IVOIRE", "EG EGYPT", "ET ETHIOPIA", "PF FRENCH_POLYNESIA",
    "HK HONG_KONG", "IN INDIA", "ID INDONESIA", "IL ISRAELD", "KE KENYA", "KW KUWAIT", "LA LAO",
    "LB LEBANON", "MY MALAYSIA", "MV MALDIVES", "MA MOROCCO", "MM MYANMAR", "NP NEPAL", "NZ NEW_ZEALAND",
    "NG NIGERIA", "OM OMAN", "PK PAKISTAN", "PH PHILIPPINES", "SA SAUDI_ARABIA", "SN SENEGAL",
    "SG SINGAPORE", "ZA SOUTH_AFRICA", "LK SRI_LANKA", "SY SYRIAN_REPUBLIC", "TW TAIWAN", "TH THAILAND",
    "TN TUNISIA", "TR TURKEY", "AE U_A_E", "VN VIET_NAM", "YU YUGOSLAVIA", "ZB ZIMBABWE", "X1 EXPORT_1",
    "X2 EXPORT_2", "X3 EXPORT_3", "X4 EXPORT_4", "X5 EXPORT_5", "CR COSTA_RICA", "EC ECUADOR",
    "SE EL_SALVADOR", "PE PERU", "UY URUGUAY", "LN LATIN_AMERICA", "US USA", "IR IRAN", "KR KOREA",
    "JP JAPAN",
}};

const bounded_array<const char *, 0, 59> TableMngr::lg{{
    "French", "English UK", "German", "Spanish", "Portuguese", "Flemish", "Danish", "Italian", "Austrian",
    "Swedish", "Norwegian", "Swiss", "Czech", "Polish", "Hungarian", "Finnish", "Brazilian", "Holland",
    "Russian", "Rumanian", "Slovak", "Generic English", "Catalonian",
}};

namespace {

// Every country is served with the tones of the standard one.
constexpr tone_struct standard_tones[] = {
    {1, 101, 0}, {2, 85, 20}, {0, 0, 20}, {0, 85, 20}, {0, 0, 500}, {19, 89, 0},
    {20, 85, 0}, {21, 93, 0}, {22, 85, 50}, {0, 0, 50}, {23, 85, 30}, {0, 0, 2000},
};
// clang-format on

}  // namespace

bool TableMngr::is_country_implemented(int country) { return ct.contains(country) && *ct[country] != '\0'; }

bool TableMngr::is_language_implemented(int language) {
    return lg.contains(language) && lg[language] != nullptr;
}

std::span<const tone_struct> TableMngr::get_tone_table(int country) {
    if (!is_country_implemented(country)) return {};
    return standard_tones;
}

void init_default_guide(guide_entry &guide) {
    constexpr std::int16_t default_backup_tone = 19;
    guide.type = guide_not_set;
    guide.type_as_read = 0;
    guide.backup_tone = default_backup_tone;
    guide.spare_word = -1;
    guide.spare_byte = 0;
}

void init_default_guide_tbl() {
    for (guide_entry &guide : guide_tbl) init_default_guide(guide);
}

void init_multi_country(int country) {
    for (guide_entry &guide : pt_param_country[country].tones) init_default_guide(guide);
    for (guide_entry &guide : pt_param_country[country].links) init_default_guide(guide);
}
