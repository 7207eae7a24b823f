// config.mao: the dimensions of the installation as numbered decimal fields of eight characters. Parameter n
// stands at byte 8 * (n - 1), padded on the left with zeros; a file made here holds 40 of them and a newline.
#pragma once

#include <string>

// The parameters that maxInit reads; the file holds others, which size nothing here.
enum config_parameter {
    config_stations = 1,
    config_data_terminals = 3,
    config_customers = 4,
    config_real_trunks = 5,
    config_nodes = 8,
    config_crystals = 10,
    config_half_contexts = 11,
    config_attendant_channels = 12,
    config_public_translator_tables = 13,
    config_satellite_translator_tables = 14,
    config_public_translator_references = 15,
    config_satellite_translator_references = 16,
    config_abbreviated_numbers = 17,
    config_dect_handsets = 18,
    config_supervised_numbers = 19,
    config_networks = 20,
    config_network_sets = 21,
    config_route_lists = 22,
    config_daa_areas = 24,
    config_da_charge_scales = 25,
    config_supervised_trunks = 26,
    config_network_supervisors = 27,
    config_x25_commands = 34,
    config_called_filters = 35,
    config_account_codes = 36,
    config_s0_users_behind_jq = 38,
    config_entities = 39,
    config_more_t0_trunks = 40,
};

class cfgFile {
  public:
    explicit cfgFile(std::string path = "/KRV3data/mao/config.mao") : path_(std::move(path)) {}

    // Reads the file; -1, with errno, when it cannot be read. Every parameter then has its default.
    int cfgOpen();
    // Makes a file with all defaults where there is none, and opens it; -1 when that fails.
    int createFile();

    bool holds(int n) const;
    // The parameter's default stands in for one that the file does not hold or that is no number.
    int readParam(int n) const;

    // Asked by the running exchange.
    // Writes that field into the file, which must be there, and reads the file again: what others have
    // changed since stays. Parameters missing before n are written with their defaults. Refuses with -1 a
    // negative value and one that is too long for its field.
    int writeParam(int n, int value);

  private:
    std::string path_, content_;
};

inline cfgFile CFG_File;

int getDefaultParValue(int n);
