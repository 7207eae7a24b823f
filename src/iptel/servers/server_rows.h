// The rows of SCSADDR: passive call servers, and the addresses of the exchange's own two CPUs.
#pragma once

#include "schema/ip.h"

enum scs_row_type : int { passive_server_row = 0, own_cpu_row = 1 };

int cql_getScsNumber();  // rows of passive call servers; 0 when they cannot be counted
bool cql_isLocalCsRecordedAsScs();

// The rows of the own CPUs; the caller commits. A CPU whose name has no address gets no row.
bool cql_delete_CsAddress();
int insert_scsaddr();

// Makes the rows of the own CPUs agree with the host table, all or nothing. Writes nothing when they do, when
// this host has no address, or when it is a passive call server.
bool cql_ScsaddrDefaultRecords();

// Step: reads SCSADDR and fills tab_ScsAddress and SCSWorking; a refused row ends the table. Unless
// this node is a passive call server it then renews the rows of the own CPUs and the copy job. Needs the
// system options.
void initscsaddr();

// Step: reads SCSGEN and fills SCSDatabaseValidity.
void initscsgen();

// Asked by the running exchange.

// A row as the management begins it.
struct t_DB_ScsAddress : scsaddr_table {
    t_DB_ScsAddress();
};

// These find the row by its IPAddress and answer an sql_code; the caller commits. A text with a quote is
// refused with sql_no_row.
int cql_select_ScsAddress(t_DB_ScsAddress &row);
int cql_update_ScsAddress(const t_DB_ScsAddress &row);
int cql_delete_ScsAddress(const t_DB_ScsAddress &row);
constexpr int address_is_a_backup = 1514;  // refuses a new server that an IP domain names already
int cql_create_ScsAddress(t_DB_ScsAddress &row);
