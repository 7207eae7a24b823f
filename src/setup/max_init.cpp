// Computes the size of everything from the hardware parameters, config.mao, ATM.cfg and the database. Later
// sizes build on earlier ones: racks and trunks, then stations and users, then equipment numbers, then the
// rest.
#include "check/maxima.h"

#include <algorithm>
#include <cerrno>
#include <climits>
#include <cstdio>

#include "base/incidents.h"
#include "check/config_file.h"
#include "check/dimensions.h"
#include "check/hardware_parameters.h"
#include "check/node_descriptor.h"
#include "check/system_options.h"
#include "datanet/atm_files/atm_resources.h"
#include "hardware/board_types.h"
#include "setup/database_counts.h"

namespace {

// A value out of range is replaced by the fallback, not moved to the nearest limit: within(201, 1,
// 200, 50) gives 50. Callers that want a cap instead add std::min.
int within(int value, int lowest, int highest, int otherwise) {
    return value >= lowest && value <= highest ? value : otherwise;
}

// Used when only config.mao tells the number of stations: 7000 stations and 1000 data terminals
// give 8249.
int calculStation(int stations, int data_terminals) { return stations + data_terminals + 249; }
// It is constexpr because maxInit takes calculUser(0, 0), which is 733, out of its limit on users
// at compile time.
constexpr int calculUser(int stations, int customers) { return stations + customers + 733; }

// Half-communication contexts: the more stations, the smaller the share of them that talks at one time.
int calculDemiCom(int real_trunks, int stations, int s0_buses, int data_terminals) {
    // The rows must stay in descending order, as the first threshold that is exceeded wins;
    // INT_MIN catches the rest. Each base is what the row below it reaches at the threshold, so
    // the curve has no jump: 0.46 * 300 = 138, 138 + 0.35 * 700 = 383, 383 + 0.22 * 1000 = 603.
    const struct {
        int above;
        double base, share;
    } shares[] = {{2000, 603, 0.14}, {1000, 383, 0.22}, {300, 138, 0.35}, {INT_MIN, 0, 0.46}};
    const auto share =
        std::find_if(std::begin(shares), std::end(shares), [&](const auto &s) { return stations > s.above; });
    // The last row has no real threshold, and subtracting INT_MIN would overflow.
    const int over = share->above == INT_MIN ? stations : stations - share->above;
    // The floor of 100 holds up to 217 stations, as 0.46 * 217 is 99.82.
    const double talking = std::max(100.0, share->base + share->share * over);
    // The reduction applies to all terminals once there are more than 100, so the result drops
    // there: 100 terminals count as 100, 101 as 80.8.
    const double data = data_terminals > 100 ? 0.8 * data_terminals : data_terminals;
    // The limit is applied while the sum is still a double, so that a huge configuration cannot
    // overflow the cast. The fraction is cut off.
    return static_cast<int>(std::min(talking + real_trunks + 3.0 * s0_buses + data, double{SHRT_MAX}));
}

// A third more shelves than are declared leaves room for new ones.
int crystals(const cfgFile &config, const database_boards &boards) {
    // Both limits matter for what follows: an absurd number in the hardware parameters could
    // otherwise overflow the multiplication by 30.
    const int shelves = std::clamp(para_mao[hardware_crystals], absent, last_crystal);
    // This turns a count into a highest number, as crystals are numbered from 0: 50 shelves give
    // 50 + 15 - 1 = 64. The division drops fractions, so fewer than four shelves get no reserve.
    int highest = shelves + shelves * 30 / 100 - 1;
    // Reached when no shelves are declared. Without a remanent size either, the full range is
    // taken, and config.mao is not asked.
    if (highest < 0)
        highest =
            para_mao[hardware_remanent_size] == absent ? last_crystal : config.readParam(config_crystals);
    highest = std::max(highest, max_act_id());
    // This comes after the database has had its say, so it also bounds a number from config.mao or
    // the database. The minimum of 19 below means twenty crystals, 0 to 19.
    if (highest > last_crystal || boards.all_ip) highest = last_crystal;
    return std::max(highest, 19);
}

int real_trunks(const cfgFile &config, const database_boards &boards) {
    constexpr int spare = 60, least = 100;
    constexpr int most = SHRT_MAX / 2;  // as many again are virtual
    // Zero or less in the hardware parameters counts as not given, and config.mao decides.
    const int configured =
        para_mao[hardware_trunks] < 1 ? config.readParam(config_real_trunks) : para_mao[hardware_trunks];
    // Links and hybrid accesses are added to the highest trunk number with 30 and 32 trunks
    // apiece, whether or not that number already covers some of them.
    int in_database = max_nulog_jonct();
    in_database += 30 * number_ktx_link();
    in_database += 32 * max_hybridAccess();
    // The fictive trunks and the spare ones are added to what the database and the boards show,
    // but not to the configured number, which is taken as it stands.
    const int fictive = number_of_SIP_KTXIP() + spare;
    // The upper limit is applied last and beats the other figures. It is 16383, so that
    // currMaxTrunk, twice as much, is at most 32766 and still fits a short.
    return std::min(std::max({configured, in_database + fictive, boards.nb_jonct_on_board + fictive, least}),
                    most);
}

// Reads currMaxStation and currMaxUser, so both must be set before the call, and currMaxUser must
// not yet contain the pseudo members.
int jq_links(const database_boards &boards) {
    if (boards.number_stations_jq == 0) return 15240;
    // Stations count in whole blocks of 254: 458 stations give 761 / 254 = 2 blocks, 459 give 762
    // / 254 = 3.
    const int needed = boards.number_stations_jq + 32 + 254 * ((currMaxStation + 303) / 254);
    // The fifth in reserve is added only when the need exceeds the users. With 1280 digital sets,
    // 458 stations and no customers, 1820 are needed against 1191 users, which gives 2184.
    return std::min(currMaxUser < needed ? needed * 120 / 100 : currMaxUser, SHRT_MAX);
}

int account_codes(int configured) {
    constexpr int most = 9999, otherwise = 2000;
    // Only a number that is too large is reported. Zero or a negative one gets the same default of
    // 2000 in silence.
    if (configured > most)
        sgnalinc_data_inconsistent("config.mao", "Account Codes Number", configured,
                                   {{"set to default value", otherwise}});
    return within(configured, 1, most, otherwise);
}

// Each takes two equipment numbers, and every user needs one. There are none when the file asks for more.
int atm_connections(int spare_numbers) {
    auto &sizes = atm_resources.CFG_MAX_ATM;
    if (2 * (sizes.PERM_CNX + sizes.SWITCH_CNX) > spare_numbers) {
        std::puts("Too many connections: ATM.cfg");
        // The zeros go into the shared atm_resources, not into a copy, so that whatever reads
        // these sizes later agrees with the equipment numbers computed from the result.
        sizes.PERM_CNX = sizes.SWITCH_CNX = 0;
    }
    return sizes.PERM_CNX + sizes.SWITCH_CNX;
}

// False when the file was not there to be read: every parameter has its default then.
bool open_or_create(cfgFile &config) {
    if (config.cfgOpen() == 0) return true;
    // errno must be used before createFile, which may change it. A file that cannot be created is
    // reported as well, but the sizing goes on with the defaults.
    report_file_error("config.mao", errno, file_operation::open);
    if (config.createFile() < 0) report_file_error("config.mao", errno, file_operation::write);
    return false;
}

// An exchange whose file ends before this parameter has fewer than the default gives.
int supervised_numbers(const cfgFile &config, bool was_there) {
    constexpr int with_short_file = 300;
    // Without was_there, a file that has just been created would be mistaken for a short one and
    // give 300 instead of the default.
    if (was_there && !config.holds(config_supervised_numbers)) return with_short_file;
    return std::min(config.readParam(config_supervised_numbers), SHRT_MAX);
}

}  // namespace

// When true, maxInit fixes the half-communication contexts at 400 and the unanswered calls at
// 1000, whatever is configured.
bool isLimitationForPCS() { return SCSWorking && !keeps_full_size_as_pcs(data_for_monitel.machine_type); }

// The order of the assignments matters: many sizes are computed from globals set further up, and
// currMaxUser changes its meaning on the way, first without and then with the pseudo members.
void maxInit() {
    cfgFile config;
    const bool was_there = open_or_create(config);
    const auto parameter = [&config](config_parameter n) { return config.readParam(n); };
    const database_boards boards = number_jq_trunk();

    currMaxNode = within(parameter(config_nodes), 0, 100, 100);
    currMaxNbCrist = crystals(config, boards);
    currMaxS0Bus = 512;
    currMaxRealTrunk = real_trunks(config, boards);
    currMaxTrunk = 2 * currMaxRealTrunk;
    currMaxTermData = std::min(parameter(config_data_terminals), SHRT_MAX);
    currMaxITAtt = within(parameter(config_attendant_channels), 0, 10, 10);
    currMaxPubTslTable = std::min(parameter(config_public_translator_tables), 10000);
    currMaxSatTslTable = within(parameter(config_satellite_translator_tables), 0, 1000000, 1000);
    currMaxPubTslRef = std::min(parameter(config_public_translator_references), 10000);
    currMaxSatTslRef = within(parameter(config_satellite_translator_references), 0, 999999, 1000);
    currMaxACDStation = 260;

    // A number from the hardware parameters is raised to the highest one in the database: 300
    // declared and a station numbered 4000 give 4000. A number from config.mao is not compared
    // with the database, but gets the additions of calculStation.
    const bool stations_known = para_mao[hardware_stations] > 0;
    const int stations = std::min(
        stations_known ? std::max(para_mao[hardware_stations], max_nulog()) : parameter(config_stations),
        SHRT_MAX);
    // One station with a high number must not leave the pseudo stations behind it without a place.
    constexpr int most_users = 23752, most_stations = most_users - calculUser(0, 0);
    // The limit is 23752 - 733 = 23019 stations, which leaves the fixed part of calculUser its
    // place.
    currMaxStation =
        std::min(stations_known ? stations : calculStation(stations, currMaxTermData), most_stations);
    // Here only a negative number means not given; 0 is a valid wish for no customers. Customers
    // get what the stations leave: with 20000 stations, at most 3019.
    const int customers = para_mao[hardware_fictive_clients];
    currMaxCustomer = std::min(
        {customers < 0 ? parameter(config_customers) : customers, 15000, most_stations - currMaxStation});
    currMaxUser = calculUser(currMaxStation, currMaxCustomer);
    currMaxJQLink = jq_links(boards);

    // The option must have its final value by now. max_conf_init may switch it on from the
    // hardware parameters before it calls maxInit.
    currMinNeqtFictiveCsta = systemOption[option_large_equipment_capacity] != 0 ? 98299 : 31299;
    // Every crystal more costs ten equipment numbers: with a highest crystal of 249 there remain
    // 31299 - 2490 - 975 = 27834.
    currMaxEqt = currMinNeqtFictiveCsta - 10 * currMaxNbCrist - 975;
    currMaxEqt -= 2 * atm_connections(currMaxEqt - currMaxUser);
    currMaxEqtBloc = 8000;

    const bool limited = isLimitationForPCS();
    // The largest of three figures wins, so a configured number can raise the computed one but not
    // lower it. The computation takes the stations without the additions of calculStation.
    const int half_contexts =
        std::max({para_mao[hardware_half_contexts], parameter(config_half_contexts),
                  calculDemiCom(currMaxRealTrunk, stations, currMaxS0Bus, currMaxTermData)});
    currMaxDemiCom = limited ? 400 : std::min(half_contexts, SHRT_MAX);

    currMaxAbbrev = std::clamp(std::max(parameter(config_abbreviated_numbers), fFindMaxAbvInDB()), 1, 15000);
    currMaxDECT = within(parameter(config_dect_handsets), 0, 5000, 5000);
    currMaxRemoteExtension = 5000;
    currMaxSupmcdu = supervised_numbers(config, was_there);
    currMaxSupTrunk = within(parameter(config_supervised_trunks), 150, 1000, 150);
    currMaxNetwork = within(parameter(config_networks), 1, 256, 16);
    // The mix of fallback and cap is deliberate in its effect: 0 gives the default of 300, but
    // 40000 gives 32767 and not the default.
    currMaxNetsetpbx = std::min(within(parameter(config_network_sets), 1, INT_MAX, 300), SHRT_MAX);
    currMaxX25Cmd = within(parameter(config_x25_commands), 1, 200, 50);
    currMaxRouteList = std::min(within(parameter(config_route_lists), 1, INT_MAX, 400), 4000);
    currMaxNetSupervisor =
        std::min(within(parameter(config_network_supervisors), 1, INT_MAX, 1000), SHRT_MAX);
    // The fallback is the value that the variable already has, so it must hold a usable one before
    // this call.
    currMaxCledFilt = within(parameter(config_called_filters), 0, 500, currMaxCledFilt);
    currMaxDispLang = within(para_mao[hardware_display_languages], 1, 8, 4);
    currMaxDAAareas = parameter(config_daa_areas) == 0 ? 1000 : std::min(parameter(config_daa_areas), 10000);
    currMaxDAChargeScales =
        parameter(config_da_charge_scales) == 0 ? 30 : std::min(parameter(config_da_charge_scales), 200);

    // There are at most 23752 users so far, and 23752 + 8150 is 31902, so the members find room
    // even at the limit.
    constexpr int members = 8150, most_users_with_members = 31902;
    currMaxMember = std::min(members, most_users_with_members - currMaxUser);
    // Added only now because the JQ links and the spare equipment numbers above are reckoned
    // without the members.
    currMaxUser += currMaxMember;

    currMaxAccountCodes = account_codes(parameter(config_account_codes));
    currMaxUsgS0_JQ = within(parameter(config_s0_users_behind_jq), 1, 8, 8) + 1;
    currMaxAvgNoAnswCall =
        limited ? 1000 : std::clamp(currMaxStation * systemOption[option_unanswered_calls], 0, SHRT_MAX);
    currMaxEntity = parameter(config_entities) > 1001 ? 4001 : 1001;
    currMaxT0Trunk = parameter(config_more_t0_trunks) != 0 ? 8 : 4;
}

// Prints the globals as they stand at the call, so it tells something only after maxInit.
void maxDisplay() {
    const struct {
        const char *label;
        int value;
        // When set, this number is printed behind the value after a slash, to compare what was
        // asked for with what was computed.
        const int *configured = nullptr;
    } lines[] = {
        {"Nodes in the network\t\t\t", currMaxNode},
        {"Stations\t\t\t\t", currMaxStation},
        {"Customers\t\t\t\t", currMaxCustomer},
        {"Users (real and fictifs)\t\t", currMaxUser},
        {"Shelves\t\t\t\t\t", currMaxNbCrist},
        {"Real trunks\t\t\t\t", currMaxRealTrunk},
        {"Trunks\t\t\t\t\t", currMaxTrunk},
        {"Data terminals\t\t\t\t", currMaxTermData},
        {"ACD stations\t\t\t\t", currMaxACDStation},
        {"JQ links\t\t\t\t", currMaxJQLink},
        {"Tables in public translator\t\t", currMaxPubTslTable},
        {"Tables in satellite translator\t\t", currMaxSatTslTable},
        {"References in public translator\t\t", currMaxPubTslRef},
        {"References in satellite translator\t", currMaxSatTslRef},
        {"Half-com. contexts\t\t\t", currMaxDemiCom, &para_mao[hardware_half_contexts]},
        {"Abbreviated numbers\t\t\t", currMaxAbbrev},
        {"DECTs\t\t\t\t\t", currMaxDECT},
        {"Supervisable MCDU\t\t\t", currMaxSupmcdu},
        {"Supervisable trunk/trunk groups\t\t", currMaxSupTrunk},
        {"Sub-Networks\t\t\t\t", currMaxNetwork},
        {"ARS route list\t\t\t\t", currMaxRouteList},
        {"X25 Cmd abbreviated numbers\t\t", currMaxX25Cmd},
        {"Called filtering numbers\t\t", currMaxCledFilt},
        {"Number of display languages\t\t", currMaxDispLang},
        {"Number of pseudo members\t\t", currMaxMember},
        {"Maximum Number Of Account Codes\t\t", currMaxAccountCodes},
        {"Maximum Number Of S0 per bus behind JQ\t", currMaxUsgS0_JQ},
        {"Maximum Average number of not answered call\t", currMaxAvgNoAnswCall},
        {"Maximum of entities\t", currMaxEntity},
    };
    std::puts("Maximum values of the installation\n");
    for (const auto &line : lines) {
        std::printf("\t%s: %d", line.label, line.value);
        if (line.configured != nullptr) std::printf("/%d", *line.configured);
        std::putchar('\n');
    }
    std::putchar('\n');
}
