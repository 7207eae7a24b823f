/*
 * Builds the servers of radio conferences from two tables. The rows of YRDSERV create the server
 * objects in table_yrd_server, and those of YRDSERVL then add subscribers to servers found there
 * by index. In both loads the row function returns whether there is a server to work on, and false
 * ends that load.
 */
#include "features/groups/radio_conference.h"

#include "attendant/radio/radio_registry.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "features/group_call_sizes.h"
#include "schema/groups.h"

namespace {

// Copies one row into a new server. The numbers are text in the row and are converted to digits
// first.
void take_row(const yrd_server_table &row, YRDServer &server) {
    server.set_name(row.yrd_server_name);
    server.set_number(conv_char_en_mcdu(row.yrd_server_mcdu));
    server.set_radio_number(conv_char_en_mcdu(row.radio_channel_mcdu));
    server.set_activity_number(conv_char_en_mcdu(row.activity_mcdu));
    server.set_detection_number(conv_char_en_mcdu(row.detection_mcdu));
    server.set_record_number(conv_char_en_mcdu(row.record_mcdu));
    server.set_mod(row.modulo);
    server.operational(byte(row.operational) != 0);
    server.set_cat_robinet(row.cat_robinet);
    server.set_implicit_prio(row.Implicit_Mode, row.Implicit_Level);
    server.set_gfu_list(row.gfu_no_list);
    server.set_gfu_acc_entr(byte(row.gfu_acc_entr));
    server.set_type(row.yrd_server_type);
}

void load_servers() {
    yrd_server_table row;
    load_rows(row, "YRDSERV", [&] {
        // A reference into the table, so the new object is entered even before its fields are set.
        YRDServer *&server = table_yrd_server[row.yrd_server_index];
        server = new_group_call<YRDServer>(row.yrd_server_index);
        if (server == nullptr)
            report_no_memory("YRDSERV", 1);
        else
            take_row(row, *server);
        return server != nullptr;
    });
}

void load_subscribers() {
    yrd_server_list_table row;
    load_rows(row, "YRDSERVL", [&] {
        YRDServer *server = table_yrd_server[row.yrd_server_index];
        if (server == nullptr)
            report_unreadable("YRDSERVL", 1);
        else
            server->set_subscriber_number(row.subscriber_index, ToNumunpack(row.subscriber_number));
        // A subscriber of a missing server also stops the rows behind it, including those of
        // servers that exist.
        return server != nullptr;
    });
}

}  // namespace

void ini_yrd_server() {
    // The bound is the highest index, so 30 servers have the numbers 0 to 29.
    if (!table_yrd_server.allocate(0, currMaxYrdServers - 1)) return report_no_memory("YRDSERV", 0);
    load_servers();
    // Must follow load_servers, since a subscriber is refused when its server is not in the table
    // yet.
    load_subscribers();
}
