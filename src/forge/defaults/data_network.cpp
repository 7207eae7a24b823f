// Data terminals, modem pools and the X.25 network.
#include <string>
#include <vector>

#include "forge/defaults/domains.h"
#include "schema/x25.h"
#include "translator/plan/tabtrad.h"

namespace {

// Where data calls begin and end: those of the exchange itself, then those of gunner 510.
struct data_point {
    std::int16_t point_id, gunner_id, Nupoint, Profile_id, Point_activ, Number_Of_PVC, B_coeff;
    const char *number = "";  // by which the point is called, if it has one
};
constexpr data_point data_points[] = {
    // clang-format off
    {1, 0, 108, 66, 1, 0, 1},
    {4, 0, 140, 70, 0, 0, 1},
    {134, 0, 134, 64, 1, 0, 1},
    {136, 0, 183, 68, 1, 0, 1},
    {137, 0, 184, 69, 1, 0, 1},
    {138, 0, 194, 69, 1, 0, 1},
    {177, 0, 205, 79, 0, 2, 1},
    {510, 510, 2, 71, 1, 0, 15},
    {511, 510, 1, 73, 1, 0, 15},
    {509, 510, 0, 72, 1, 0, 15},
    {508, 510, 128, 74, 1, 0, 8},
    {507, 510, 3, 80, 1, 0, 15},
    // clang-format on
};

int fill_tabdatapt() {
    tabx25dtp_table row;
    for (const data_point &point : data_points) {
        row.clear_row();
        row.point_id = point.point_id;
        row.gunner_id = point.gunner_id;
        row.Dtp_mcdu = point.number;
        row.Nupoint = point.Nupoint;
        row.Profile_id = point.Profile_id;
        row.X25_format = 1;
        row.Classdebit_neg = point.gunner_id == 0;
        row.Point_activ = point.Point_activ;
        row.Keep_dest_addr = point.gunner_id == 0;
        row.Prio_Pres = 1;
        row.Number_Of_PVC = point.Number_Of_PVC;
        row.Lg_max_call_addr = 15;
        row.Lg_max_X_call_addr = 15;
        row.Lapd_Addr_T70 = 1;
        row.B_coeff = point.B_coeff;
        if (const int code = row.insert_row()) return code;
        if (*point.number == '\0') continue;
        if (const int code = Insert_Into_TABTRAD(point.number, common_plan, tsl_x25, 0, point.point_id))
            return code;
    }
    return 0;
}

struct x25_profile {
    std::string profname;
    std::int16_t vl_mix_min, vl_mix_max, packet_size, window_size, class_debit, t_niv2_sa = 300;
};

// The profiles, each at the place of its number.
std::vector<x25_profile> x25_profiles() {
    const x25_profile free = {"libre", -1, -1, 7, 2, 10};
    const x25_profile applications[] = {
        // clang-format off
        {"Appli Tunnel", 1, 8, 8, 4, 10},
        {"Appli Incid", 1, 8, 8, 4, 8},
        {"Appli Mao", 1, 8, 8, 4, 8},
        {"Appli Pad", 1, 8, 8, 4, 10},
        {"Appli Hybrid", 1, 8, 8, 4, 10},
        {"Appli Svirt", 1, 8, 8, 4, 6},
        {"Appli Dyn", 1, 8, 8, 4, 10},
        {"Quelvo T2", 1, 64, 8, 2, 11},
        {"Quelvo T0", 1, 64, 8, 2, 10},
        {"Quelvo Hyb", 1, 64, 7, 2, 10},
        {"FrameRelay", 1, 1, 8, 4, 13},
        {"Term D", 1, 8, 7, 2, 10},
        {"Term B", 1, 8, 7, 2, 13},
        {"X31a", 1, 1, 7, 2, 13},
        {"Descript B", 1, 1, 7, 2, 13},
        {"Appli LIS", -1, -1, 7, 2, 10},
        {"Quelvo HybIP", 1, 64, 7, 2, 10},
        // clang-format on
    };
    std::vector<x25_profile> profiles(9, free);
    for (const std::int16_t packet : {7, 8})
        for (const std::int16_t window : {2, 3, 4})
            for (const std::int16_t debit : {10, 11, 12, 13})
                for (const std::int16_t circuits : {4, 8})
                    profiles.push_back({"P" + std::to_string(packet) + "W" + std::to_string(window) + "D" +
                                            std::to_string(debit) + "LCN" + std::to_string(circuits),
                                        1, circuits, packet, window, debit, 600});
    profiles.insert(profiles.end(), 7, free);
    profiles.insert(profiles.end(), std::begin(applications), std::end(applications));
    profiles.insert(profiles.end(), 8, free);
    return profiles;
}

int fill_tabx25prof() {
    tabx25prof_table row;
    row.clear_row();
    row.n_restart = 2;
    row.n_reset = 1;
    row.n_clear = 2;
    row.t_call = 1800;
    row.t_restart = row.t_reset = row.t_clear = 600;
    row.t_rec_cvp = 50;
    std::int16_t nuprof = 0;
    for (const x25_profile &profile : x25_profiles()) {
        row.nuprof = nuprof++;
        row.vl_mix_min = profile.vl_mix_min;
        row.vl_mix_max = profile.vl_mix_max;
        row.packet_size = profile.packet_size;
        row.window_size = profile.window_size;
        row.class_debit_in = row.class_debit_out = profile.class_debit;
        row.t_niv2_sa = profile.t_niv2_sa;
        row.profname = profile.profname;
        if (const int code = row.insert_row()) return code;
    }
    return 0;
}

}  // namespace

const domain_defaults data_network_defaults = {
    .tables =
        {
            {"tabsetup",
             "TABSETUP",
             {
                 "0..9, 8, 8, 3, 0, 128, 63, 0, 0", "10, 10, 10, 3, 0, 128, 63, 0, 0",
                 "11, 10, 10, 2, 0, 128, 63, 1, 0", "12, 10, 10, 2, 0, 128, 63, 2, 0",
                 "13, 8, 8, 3, 0, 128, 63, 0, 0",   "14, 8, 8, 2, 0, 128, 63, 1, 0",
                 "15, 8, 8, 2, 0, 128, 63, 2, 0",   "16, 12, 12, 3, 0, 128, 63, 0, 0",
                 "17, 12, 12, 2, 0, 128, 63, 1, 0", "18, 12, 12, 2, 0, 128, 63, 2, 0",
                 "19, 6, 6, 3, 0, 128, 63, 0, 0",   "20, 6, 6, 2, 0, 128, 63, 1, 0",
                 "21, 6, 6, 2, 0, 128, 63, 2, 0",   "22, 5, 5, 3, 0, 128, 63, 0, 0",
                 "23, 5, 5, 2, 0, 128, 63, 1, 0",   "24, 5, 5, 2, 0, 128, 63, 2, 0",
                 "25, 4, 4, 3, 0, 128, 63, 0, 0",   "26, 4, 4, 2, 0, 128, 63, 1, 0",
                 "27, 4, 4, 2, 0, 128, 63, 2, 0",   "28..48, 8, 8, 3, 0, 128, 63, 0, 0",
                 "49, 15, 15, 3, 0, 128, 63, 0, 0",
             }},
            {"tabfmodem", "TABFMODEM"},
            {"tabfmodem", "TABJMODEM", {}, needs_previous},
            {"flowctrl",
             "FLOWCTRL",
             {"flow_id=0..14, nb_imp_onchar=3",
              "flow_id=15, nb_imp_onchar=3, transmit_clock=16, receive_clock=32"}},
            {"tabinp", "TABINP", {"0..15, 1, 16, 32, 127, 127, 0, 127, 1, 4, 16, 8, 65, 1, 6"}},
            {"taboutp", "TABOUTP", {"0..15, 0, 0, 4, 16, 0, 0, 0"}},
            {"tabgunner",
             "TABGUNNER",
             {"nugun=0, Type=4, Gunner_activ=1, Num_TG=-1", "nugun=510, Type=17, Gunner_activ=1, Num_TG=-1"}},
            {"tabdatapt", "TABDATAPT", {}, row_failure_as_creation, fill_tabdatapt},
            {"tabx25prof", "TABX25PROF", {}, 0, fill_tabx25prof},
            {"tabv120",
             "TABV120",
             {"0..14, 256, 0, 64, 0, 3, 3, 250, 200, 20, 4", "15, 256, 128, 64, 32, 3, 3, 250, 200, 4, 4"}},
            {"tabdatappli", "TABDAPPLI"},
            {"tabpkhd", "TABPKTHD", {"0, -1, '00000000'"}, row_failure_as_creation},
            {"tabx25prfx", "TABX25PRFX"},
            {"tabtmdata", "TABTMDATA"},
            {"x25acc", "X25ACC", {"daytype_id=0..6"}, row_failure_as_creation},
            {"x31desc", "X31DESC"},
            {"tabl2prof",
             "TABL2PROF",
             {"0, 13, 1, 0, 7, 3, 3, 1, 10", "1, 13, 0, 0, 7, 3, 3, 1, 10", "2, 13, 2, 0, 7, 3, 3, 1, 10",
              "3, 11, 1, 0, 7, 3, 3, 2, 20", "4, 10, 1, 0, 7, 3, 3, 3, 30", "5, 9, 1, 0, 7, 3, 3, 6, 60",
              "6, 13, 1, 0, 7, 3, 3, 1, 1", "7, 13, 3, 0, 7, 3, 3, 1, 10"}},
            {"x25gat", "X25GAT", {"0..7, 0, -1, -1, -1, -1, -1, -1, -1, -1, 0"}},
            {"x25cug", "X25CUG", {"CUG_Profile_Id=0..127"}},
            {"x25pvc", "X25PVC"},
            {"x25add", "X25ADD"},
            {.keyword = "x25app",
             .table_name = "X25APP",
             .rows =
                 {
                     "0, 'FREE', 2",
                     "1, 'STAP', 0",
                     "2, 'SUPERVISION', 1",
                     "3, 'PARMELOT', 1",
                     "4, 'SEARCH_IT', 1",
                     "5, 'SEARCH_RET', 1",
                     "6, 'SEARCH_GET', 1",
                     "7, 'KTXA_VIRTUAL', 1",
                     "8, 'ATTENDANT', 2",
                     "9, 'VIRT_REGISTER', 1",
                     "10, 'FREE', 2",
                     "11, 'IPC_IPC', 1",
                     "12, 'LAUNCH_WAKEUP', 1",
                     "13, 'BOSSEC', 2",
                     "14, 'TRAFFIC_EMUL1', 0",
                     "15, 'TRAFFIC_EMUL2', 0",
                     "16, 'TRAFFIC_EMUL3', 0",
                     "17, 'PING_S', 0",
                     "18, 'CHANNEL_SUPER', 0",
                     "19, 'WR_INSC_CV', 1",
                     "20, 'TRAFFIC_EMUL4', 0",
                     "21, 'VIRTUAL_TEST', 1",
                     "22, 'ESTAB_DYN', 0",
                     "23, 'NETWORK_MONIT', 1",
                     "24..29, 'FREE', 2",
                     "30, 'GPBX_VIRTUEL', 1",
                     "31, 'TANDEM_VIRTUEL', 1",
                     "32, 'MEVO_VIRTUEL', 1",
                     "33, 'DEC_INST_SV', 1",
                     "34..49, 'FREE', 2",
                     "50, 'ACD_VIRTUAL', 1",
                     "51, 'FREE', 2",
                     "52, 'ACD_RESERVED1', 2",
                     "53, 'ACD_RESERVED2', 2",
                     "54, 'ACD_RESERVED3', 2",
                     "55, 'ACD_RESERVED4', 2",
                     "56..59, 'FREE', 2",
                     "60, 'BROADCAST_APPLI', 1",
                     "61, 'TUNNEL_APPLI', 2",
                     "62, 'X25_USER', 2",
                     "63..69, 'FREE', 2",
                 },
             .behaviour = row_failure_as_creation,
             .failure_prefix = "pb insertion x25app"},
        },
};
