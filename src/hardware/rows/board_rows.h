// Racks and boards as the database stores them: RACK, HARDCONF (boards of KRV3 racks) and USCONFIG (boards of
// the older racks). A board has rows of other tables that depend on it; they come and go with it.
//
// Unless said otherwise a function answers its statement's code: 0 done, 100 no such row, negative an error.
// The caller commits. A text with a quote is refused before anything is written.
#pragma once

#include "base/table_numbers.h"
#include "schema/boards.h"
#include "sql/sql.h"

// A row that begins as a new board or a new rack.
struct board_rec : hardconf_table {
    board_rec();
    board_rec(int crystal, int coupler, int type);
};
struct own_board : board_rec {  // a board that the exchange makes for itself
    own_board(int crystal, int coupler, int type);
};
struct rack_rec : class_rack_table {
    rack_rec();
};

// Keeps the rows that a step of the check has made. When the disk refuses them it says so of their table, and
// the check goes on as if they were there.
void commit_new_rows(reported_table table);
// The answer of such a change of rows, which counts as done when the disk refuses it.
constexpr int done_or_refused(int code) { return code == sql_not_written ? sql_done : code; }

// make_rack and make_board insert a row that the exchange makes for itself. Two checks at once may both do
// so: the second one finds the row made, which is as good when it is of the same type.
int make_rack(class_rack_table &rack);
int make_board(hardconf_table &board);

// Racks. `us_type` is the line configuration that the boards of the rack take over.
int select_rack(class_rack_table &rack);  // the row with its rack_id
int insert_rack(class_rack_table &rack, int us_type);
int createDBRackHybrid(int crystal);  // the rack of the IP phones
// Where a fictive board for another IP phone can stand. 1106 when there is no place; a new hybrid rack may
// have been made for it, the first one of all or another.
int findCrystalCouplerIPPhone(int &crystal, int &coupler, bool &first_hybrid);

// Boards of KRV3 racks.
int select_krv_board(hardconf_table &board);  // the row at its crystal and cpl_nb
// Inserts the board with the rows that depend on it, as far as they can be written. `ports_up`: its ATM ports
// are in service.
int insert_krv_board(hardconf_table &board, bool ports_up);
int get_board_type(int crystal, int coupler, std::int16_t &type);
int get_IP_version(int crystal, int coupler);  // 0 when it cannot be told
int get_a_rack_address(int crystal);  // the rack that an IP board of the crystal is linked to, or `nowhere`
int set_numfais(int crystal, int coupler, int position, int numfais);  // an access's trunk group

// Asked by the running exchange.

int empty_ops_tables();  // 100 when there is neither rack nor board

// Racks.
int cre_rack_cursor();
int open_rack_cursor();
int fetch_rack(class_rack_table &rack);
int drop_rack_cursor();
int update_rack(const class_rack_table &rack, int us_type);  // but for its part in a media gateway
int delete_rack(const class_rack_table &rack);
int DB_update_rack_type(int rack, int type);
bool ACT_in_third_level(int crystal);  // reached over a rack that is linked to the main one itself
int compute_board_on_rack(int rack, int position, int &count);  // the boards behind a position

// Boards of KRV3 racks.
int cre_krv_board_cursor();
int open_krv_board_cursor();
int fetch_krv_board(hardconf_table &board);
int drop_krv_board_cursor();
int update_krv_board(hardconf_table &board);
int update_database(int crystal, int coupler, int type);  // changes nothing but the board's type
int delete_krv_board(const hardconf_table &board);
int get_board_asso(int crystal, int coupler, std::int16_t &asso_crystal, std::int16_t &asso_coupler);
int set_MG_PRA_T1_mode(int crystal, int coupler, int mode);
int CountKrv3Board(int type, int crystal);  // on every crystal when `nowhere`; 0 when they cannot be counted

// The board at the other end of an RXV link; `nowhere` when there is none.
int select_rxvb_remote(hardconf_table &board);
int raz_RXVa_intact(int rack, int board);  // links that begin at the board begin nowhere

// Boards of the older racks. The rack's type says how the board's circuits are numbered.
int cre_mig_board_cursor();
int open_mig_board_cursor();
int fetch_mig_board(usconfig_table &board);
int drop_mig_board_cursor();
int select_mig_board(usconfig_table &board);  // the row at its rack and position
int insert_mig_board(usconfig_table &board, int rack_type);
int update_mig_board(usconfig_table &board, int rack_type);
int delete_mig_board(const usconfig_table &board);
int CountMigBoard(int type, int rack);  // in every rack when `nowhere`; 0 when they cannot be counted

// An access's trunk group and type.
int get_numfais(int crystal, int coupler, int position, std::int16_t &numfais);
int set_type_acces(int crystal, int coupler, int position, int type);

// Counts of rows; 0 when there is nothing to count.
int CountOKW(int rack);
int Count_OKW_On_Board(int rack, int board);
int CountSynchroAccess(int crystal);  // the rack's clock sources
