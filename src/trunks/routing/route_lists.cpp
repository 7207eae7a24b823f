/*
 * Builds the route lists of automatic route selection from four database tables, and resets parts
 * of them on request. iniarsrl reads the lists first, then their routes, the qualities of those
 * routes and the orders of choice. The rows of the later tables find their list through pt_rln, so
 * one whose list was not made is reported and dropped. Numbers that serve as an index are checked
 * against the bounds of their array before anything is stored. Two further steps empty the tables
 * for poor routes and for SIP servers.
 */
#include "trunks/routing/route_lists.h"

#include <algorithm>
#include <cstring>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/text.h"
#include "base/trace.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "iptel/sip_gateway.h"
#include "schema/routing.h"

namespace {

// The list that a row belongs to. Null when there is none, which is reported under `key` with the row's
// `part`.
route_list *list_of_row(reported_table table, const char *key, int list, incident_detail part) {
    // The range is tested first, since pt_rln[list] may be read only for a number within the
    // table. The reports tell the two failures apart: a list in range but not defined has the
    // extra detail "pointer".
    if (!pt_rln.contains(list))
        sgnalinc_data_inconsistent(table, key, list, {part});
    else if (pt_rln[list] == nullptr)
        sgnalinc_data_inconsistent(table, key, list, {part, {"pointer"}});
    return record_at(pt_rln, list);
}

// Makes an empty list, then adds its pin code. The range check has to precede initRouteList, which
// indexes pt_rln without a check of its own.
void load_list(const arsrl_table &row) {
    const int list = row.routelist;
    Trace("arsrl routelist = %d name = '%s'", list, row.name.c_str());
    if (!pt_rln.contains(list))
        return sgnalinc_data_inconsistent("ARSRL", "invalid routelist", list,
                                          {{"currMaxRouteList", currMaxRouteList}});
    if (!initRouteList(list))
        return sgnalinc_newtel("ARSRL", "function", formatted("initRouteList(%d)", list));
    pt_rln[list]->pin_code = byte(row.pin_code);
}

// Fills one route of a list that load_list made. Qualities are left alone, as they come from
// ARSRLQ.
void load_route(const arsrls_table &row) {
    Trace(" routelist = %d route = %d name = '%s'", +row.routelist, +row.route, row.name.c_str());
    Trace(" trunkgroup = %d diallingcommand = %d del = %d insert = '%s'", +row.trunkgroup,
          +row.diallingcommand, +row.del, row.insdgt.c_str());
    Trace(" vpncost = %d npd = %d proto %d public %d\n", +row.vpncost, +row.npd, +row.protocol,
          +row.publicroute);
    Trace(" atm_id = %d \n", +row.atm_id);
    route_list *list = list_of_row("ARSRLS", "routelist", row.routelist, {"route", row.route});
    if (list == nullptr) return;
    if (!list->routes.contains(row.route)) return report_inconsistent("ARSRLS", row.route);
    ars_route &route = list->routes[row.route];
    route.trunkgroup = row.trunkgroup;
    route.diallingcommand = row.diallingcommand;
    route.vpncost = row.vpncost;
    route.atm_id = row.atm_id;
    route.del = byte(row.del);
    route.protocol = byte(row.protocol);
    route.npd = byte(row.npd);
    route.publicroute = byte(row.publicroute);
    route.trunkgrp_sce = byte(row.trunkgrp_sce);
    route.prio_call = low_bit(row.prio_call);
    ars_cql_to_rem(route.insdgt.digits, row.insdgt);
}

// Each row adds one quality to the set of its route, so a route with three qualities has three
// rows, and a repeated row changes nothing.
void load_quality(const arsrlq_table &row) {
    Trace(" routelist = %d route = %d quality = %d", +row.routelist, +row.route, +row.quality);
    route_list *list = list_of_row("ARSRLQ", "invalid routelist", row.routelist, {"route", row.route});
    if (list == nullptr) return;
    // The bound is the size of the bitset, 9, so 0 to 8 pass. std::bitset::set throws for a
    // position beyond it.
    if (row.quality < 0 || row.quality >= std::ssize(ars_route().qualities))
        return sgnalinc_data_inconsistent("ARSRLQ", "routelist", row.routelist,
                                          {{"route", row.route}, {"invalid quality", row.quality}});
    if (!list->routes.contains(row.route)) return report_inconsistent("ARSRLQ", row.route);
    list->routes[row.route].qualities.set(row.quality);
}

// Puts a route at one place in an order of choice: subroutelist selects the order, 1 to 8, and
// number the place in it, 1 to 10. Places without a row keep 255.
void load_choice(const arssrls_table &row) {
    Trace(" routelist = %d route = %d number = %d route = %d wait = %d stop = %d", +row.routelist,
          +row.subroutelist, +row.number, +row.route, +row.wait, +row.stop);
    const incident_detail sub_list{"subroutelist", row.subroutelist};
    route_list *list = list_of_row("ARSSRLS", "invalid routelist", row.routelist, sub_list);
    if (list == nullptr) return;
    const auto refuse = [&](incident_details details) {
        sgnalinc_data_inconsistent("ARSSRLS", "routelist", row.routelist, details);
    };
    if (!list->sub_route_lists.contains(row.subroutelist))
        return refuse({{"invalid subroutelist", row.subroutelist}});
    if (!sub_route_list::contains(row.number)) return refuse({sub_list, {"invalid number", row.number}});
    // Only the range of the route number is checked. A choice may therefore name a route that had
    // no row in ARSRLS and still has trunk group -2.
    if (!list->routes.contains(row.route)) return refuse({sub_list, {"invalid route", row.route}});
    list->sub_route_lists[row.subroutelist][row.number] = {byte(row.route), byte(row.wait), byte(row.stop)};
}

route_list &defined_list(int list) {
    if (pt_rln[list] == nullptr) trap();
    return *pt_rln[list];
}

}  // namespace

// Stores the pointer before testing it, so after a failure the list is undefined instead of
// keeping its former content.
bool initRouteList(int list) {
    pt_rln[list] = newtel<route_list>();
    return pt_rln[list] != nullptr;
}

// Assigning {} restores the defaults in place. Choices that name the route are not touched and
// then lead to a route without a trunk group.
void initOneRoute(int list, int route) { defined_list(list).routes[route] = {}; }
void initOneSubRouteList(int list, int number) { defined_list(list).sub_route_lists[number] = {}; }

// For example, "0*#xA9" gives 10, 11, 12, 13, 9: the digit 0 has the code 10, and x takes up no
// place.
void ars_cql_to_rem(std::span<std::uint8_t> codes, const char *text) {
    // Filling the whole span first ends the digits and also removes what a longer earlier text
    // left behind. When the digits take up the whole span, no digit_end follows them, so a reader
    // must stop at its size too.
    std::ranges::fill(codes, digit_end);
    // The end of the text has to be tested before std::strchr, which would also find the
    // terminating zero.
    for (std::size_t count = 0; *text != '\0' && count < codes.size(); ++text)
        if (std::strchr("0123456789*#ABCD", *text) != nullptr) codes[count++] = Cvt_Char_To_Digit_Type(*text);
}

void iniarsrl() {
    Trace("iniarsrl");
    arsrl_table list;
    const int lists = load_rows(
        list, "ARSRL", [&] { load_list(list); },
        [&] { sgnalinc_longjmp("ARSRL", "routelist", list.routelist, {{list.name}}); });
    // A negative count means that ARSRL could not be read. The other three tables are then
    // skipped, as their rows need the lists.
    if (lists < 0) return;

    Trace("iniarsrls");
    arsrls_table route;
    load_rows(
        route, "ARSRLS", [&] { load_route(route); },
        [&] {
            sgnalinc_longjmp("ARSRLS", "routelist", route.routelist, {{"route", route.route}, {route.name}});
        });

    Trace("iniarsrlq");
    arsrlq_table quality;
    load_rows(quality, "ARSRLQ", [&] { load_quality(quality); });

    Trace("iniarssrl");
    arssrls_table choice;
    load_rows(choice, "ARSSRLS", [&] { load_choice(choice); });
}

void ars_poor_route_data_TG_init() {
    idx_poor_ars_data = tab_poor_ars_data.lowest();
    std::ranges::fill(tab_poor_ars_data, poor_route_data{});
}

void ini_service_route() { std::ranges::fill(sip_servroute, sip_server_route{}); }
