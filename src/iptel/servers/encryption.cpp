/*
 * Loads the settings for encrypted signalling and the encryption boxes in front of the protected
 * addresses. ini_crypgen sets the mode from a configuration file, clears the shared parameters,
 * keys and queues, and then takes the parameters from CRYPGEN. ini_crypaddr adds missing rows for
 * the two call servers and passes each row of CRYPADDR to the functions that keep the boxes. What
 * a row does can depend on the rows before it, since a call server may have more than one. Both
 * steps can also write to the database, and each such change is committed or rolled back at once.
 */
#include "iptel/servers/encryption.h"

#include <sys/random.h>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "check/system_options.h"
#include "hardware/board_types.h"
#include "hardware/equipment.h"
#include "iptel/cs_addresses.h"
#include "iptel/servers/encryption_boxes.h"
#include "iptel/servers/key_buffer.h"
#include "iptel/sip_mode.h"
#include "schema/encryption.h"

namespace {

constexpr int option_srtp_without_tls = 420;

void commit_or_roll_back(int code) {
    // The caller's statement has already run when its result arrives here. After a failed
    // statement no commit is tried, and a failed commit is rolled back as well.
    if (code != sql_done || sql1("COMMIT WORK;") != sql_done) sql1("ROLLBACK WORK;");
}

void load_parameters(const crypgen_table &row) {
    crypt_param.tos = byte(row.tos);
    crypt_param.soft_phone_secured = byte(row.soft_phone_secured);
    crypt_param.tls_authent_SRTP = byte(row.tls_authent_SRTP);
    crypt_param.tls_authent_mode = byte(row.tls_authent_mode);
    crypt_param.timer_out_sp_sig = row.timer_out_sp_sig;
    crypt_param.timer_out_sp_voix = row.timer_out_sp_voix;
    crypt_param.timer_polling_config = row.timer_polling_config;
    crypt_param.timer_polling_lanpbx = row.timer_polling_lanpbx;
    crypt_param.port_polling_config = row.port_polling_config;
    crypt_param.port_incident = row.port_incident;
    crypt_param.port_start_srtp = row.port_start_srtp;
    crypt_param.port_start_fax = row.port_start_fax;
    // The option counts only when SYSOPT was read whole; otherwise a 0 might just mean that it was
    // not loaded, and the row would be changed for no reason. The value in memory becomes 1 even
    // if the update is rolled back.
    if (was_read_whole("SYSOPT") && systemOption[option_srtp_without_tls] == 0 && row.tls_authent_SRTP != 1) {
        commit_or_roll_back(sql1("UPDATE CRYPGEN SET tls_authent_SRTP = 1;"));
        crypt_param.tls_authent_SRTP = 1;
    }
}

// The new row is treated like a board that has the address, if there is one.
void insert_missing_cpu(std::string address) {
    if (isNullAddress(address)) return;
    std::int32_t rows = 0;
    // A failed count ends the function just like an existing row, so no second row is added when
    // the table could not be read.
    if (sql1("SELECT COUNT(*) FROM CRYPADDR WHERE (type = 0 OR type = 2) AND csipad = ? AND position = ?;",
             {address, no_position}, &rows) < 0 ||
        rows > 0)
        return;
    // Stays 0 when no other row has this address.
    std::int16_t trait = 0;
    sql2("SELECT trait INTO FROM CRYPADDR WHERE csipad = ? AND position <> ?;", {trait},
         {address, no_position});
    commit_or_roll_back(sql1("INSERT INTO CRYPADDR VALUES (?, ?, ?, '', ?);",
                             {int{protected_cpu}, trait, address, no_position}));
}

// A gateway behind a box depends on SCSWorking alone. For the module types, the board at the
// position must exist and have the trait for that very role: a main board's row on a board that
// can only take the module as another board gives false.
bool secures_its_board(const crypaddr_table &row) {
    if (row.type == gateway_behind_box) return !SCSWorking;
    const int crystal = crystal_of_position(row.position), coupler = coupler_of_position(row.position);
    // This check must come before varcpl_rout is indexed, as the numbers were computed from a
    // position that may be negative.
    if (row.position < 0 || !OK_index_varcpl(crystal, coupler)) return false;
    const t_cmip_board board = varcpl_rout[crystal][coupler].cpl_type;
    return (row.type == main_board_with_module && has_trait(board, board_trait::module_as_main)) ||
           (row.type == other_board_with_module && has_trait(board, board_trait::module_as_other));
}

bool is_box(const std::string &address) { return isIPv4address(address.c_str(), false); }

// The box that rows before this one have given this call server or its twin.
std::string box_of_call_server(const std::string &address) {
    if (isCSAddress(address)) return dotted(cryptboxCS_IP);
    return isCSRDAddress(address) ? dotted(cryptboxCSRD_IP) : "";
}

void load_protected_address(const crypaddr_table &row) {
    if (secures_its_board(row)) setMGSecEtherpar(row.position, row.type);
    // A board with its own module is its own box, so its address serves as the box and the boxipad
    // column is ignored.
    const bool own_box = is_one_of(row.type, {main_board_with_module, other_board_with_module});
    const std::string address = sup_blank(row.csipad);
    std::string box = sup_blank(own_box ? row.csipad : row.boxipad);
    // Every call server has a row without a board. Where that names no box, the row of its board may, and the
    // other way round.
    if (row.position == no_position && isNullAddress(box)) return;
    // A row without a valid box would overwrite the one that an earlier row gave the same call
    // server. With an empty address setCryptbox_IP still updates the board at the position but
    // leaves the table entry of the call server alone.
    const bool leaves_box = !is_box(box) && is_box(box_of_call_server(address));
    setCryptbox_IP(row.position, row.type, leaves_box ? "" : address, box, false);
}

}  // namespace

void init_crypt_seed() {
    // The second way answers also while a host that has just started is still gathering randomness.
    for (unsigned way : {GRND_NONBLOCK, GRND_INSECURE})
        if (getrandom(crypt_seed.data(), crypt_seed.size(), way) == std::ssize(crypt_seed)) return;
    __CHECK__();
}

void ini_crypt_mode() {
    // Set first, so that a file that is missing or does not contain the word leaves the signalling
    // in clear and the seed untouched.
    crypt_mode = signalling_in_clear;
    BTbuffer file;
    if (!file.LoadFile(lanpbx_file) || !file.GetIndex("PROTECT")) return;
    crypt_mode = signalling_protected;
    init_crypt_seed();
}

void ini_crypgen() {
    ini_crypt_mode();
    // Everything is reset before the table is read, so without a row the defaults hold, such as 1
    // for tls_authent_mode, and nothing remains from an earlier load.
    crypt_param = {};
    for (network_encryption_key &key : tab_network_encryption_keys) key = {};
    tab_network_encryption_keys_last_index = 0;
    tab_SipMotor_to_CH = tab_CH_to_SipMotor = {{1, 0, 0, 0}};
    crypgen_table row;
    load_rows(
        row, {"CRYPGEN", at_most, 1}, [&] { load_parameters(row); },
        [] { sgnalinc_longjmp("CRYPGEN", "Crypt. general parameters", 0); });
}

void ini_crypaddr() {
    // box_of_call_server reads these two during the load. A box left from an earlier load would
    // look as if a previous row had given it.
    cryptboxCS_IP = cryptboxCSRD_IP = {};
    tab_crypt_address = {};
    // Both rows must be in the table before it is read below, so that they are loaded in the same
    // pass.
    insert_missing_cpu(getCSAddress());
    insert_missing_cpu(getCSRDAddress());
    crypaddr_table row;
    load_rows(
        row, "CRYPADDR", [&] { load_protected_address(row); },
        [&] { sgnalinc_longjmp("CRYPADDR", "Cryptographic addresses", row.csipad); });
}
