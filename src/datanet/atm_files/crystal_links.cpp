// Sets up one link between crystals, stage by stage in the order of iniAtmIclLink. link_file.cpp reads the
// links.
#include "datanet/atm_files/crystal_links.h"

#include <algorithm>
#include <vector>

#include "base/byte.h"
#include "check/maxima.h"
#include "datanet/atm/E1_links.h"
#include "datanet/atm/atm_kinds.h"
#include "datanet/atm/connection_setup.h"
#include "datanet/atm_files/crystal_map.h"
#include "sql/sql.h"
#include "terminals/service_state.h"

namespace {

// A place out of range gives -1 instead of a read beyond varcpl_rout. The checks below take -1 for
// a board that does not exist.
int board_neqt(const board_of_link &place) {
    return OK_index_varcpl(place.crystal, place.coupler)
               ? varcpl_rout[place.crystal][place.coupler].neqt_fantome
               : -1;
}

int sdh_port(const t_half_link &half) {
    return AtmPortFindNeqtByActPosition(half.sdh_board.crystal, half.sdh_board.coupler, 0);
}

// The E1 ports follow the board's SDH port.
atm_port_position E1_position(const t_half_link &half, int E1) {
    // Port 0 is the SDH port, so E1 0..3 of a link are ports 1..4 of the board.
    return {half.E1_board.crystal, half.E1_board.coupler, E1 + 1};
}

s_term_atm_port_E1 *E1_port_of(const t_half_link &half, int E1) {
    const atm_port_position at = E1_position(half, E1);
    return AtmPortE1FindByNeqt(AtmPortFindNeqtByActPosition(at.crystal, at.coupler, at.port));
}

// Null stands for one that does not exist.
std::vector<s_term_atm_port_E1 *> E1_group(const t_half_link &half) {
    std::vector<s_term_atm_port_E1 *> ports;
    // Both ends belong to the range: 0..3 gives four entries, in that order, and a last_E1 below
    // first_E1 gives an empty group.
    for (int E1 = half.first_E1; E1 <= half.last_E1; ++E1) ports.push_back(E1_port_of(half, E1));
    return ports;
}

// An empty group counts as whole.
bool is_whole(const std::vector<s_term_atm_port_E1 *> &group) {
    return std::ranges::count(group, nullptr) == 0;
}

// The ports of a crystal's line boards that lead one way.
std::vector<sdatmport_base *> ports_leading(int crystal, atm_direction direction) {
    std::vector<sdatmport_base *> ports;
    for (int coupler = 0; coupler <= last_coupler; ++coupler) {
        // atmDfn is asked first, and a coupler without an ATM board is skipped by the null test in
        // the inner loop.
        const atm_board *board = atmDfn(crystal, coupler) ? atm_board_at(crystal, coupler) : nullptr;
        for (int number = 0; board != nullptr && number < board->ports; ++number)
            if (sdatmport_base *port =
                    AtmPortFindByNeqt(AtmPortFindNeqtByActPosition(crystal, coupler, number));
                port != nullptr && port->direction == direction)
                ports.push_back(port);
    }
    return ports;
}

// A port up on the link's own SDH board does not count, so a link that is already set up can be
// set up again.
bool has_other_way_up(const t_half_link &remote) {
    return std::ranges::any_of(
        ports_leading(remote.sdh_board.crystal, direction_up),
        [&](const sdatmport_base *port) { return port->board != board_neqt(remote.sdh_board); });
}

// `passed` are the crystals that the levels have come through.
bool pass_level_on(int main_neqt, int remote_neqt, std::vector<int> &passed) {
    const sdatmport_base *main = AtmPortFindByNeqt(main_neqt);
    // Both ports must be found before tabadrphy is read with their numbers. This also ends the
    // walk at a way down for which getOppositePort found no partner.
    if (main == nullptr || AtmPortFindByNeqt(remote_neqt) == nullptr) return false;
    passed.push_back(tabadrphy[main_neqt].crystal);
    const int crystal = tabadrphy[remote_neqt].crystal;
    // Tested before a level is written. A crystal that was passed before closes a ring, which
    // would keep the recursion going for ever; one with several ways up would have no single
    // level.
    if (std::ranges::count(passed, crystal) > 0 || ports_leading(crystal, direction_up).size() > 1)
        return false;

    // The main port's board may have got its level one call earlier: from a main board at level 0,
    // the remote crystal gets 1 and the crystals below it get 2.
    const int level = atm_board_of(main->board)->level + 1;
    for (int coupler = 0; coupler <= last_coupler; ++coupler)
        if (atm_board *board = atm_board_at(crystal, coupler)) board->level = byte(level);
    bool consistent = true;
    // `&=` does not stop at a failure, so the other branches still get their levels. Each port
    // down becomes the main port of the next call, and the port that leads up to it the remote
    // one.
    for (const sdatmport_base *port : ports_leading(crystal, direction_down))
        consistent &= pass_level_on(port->neqt, getOppositePort(port->neqt), passed);
    return consistent;
}

void put_in_service(terminaison &terminal) { terminal.etat &= byte(~out_of_service); }

}  // namespace

// Tells by the INT boards that the two crystals differ. The search for another way up comes last,
// when the remote SDH board is known to be defined.
bool checkGlobalLink(const t_Ilink &link) {
    const auto exists = [](const t_half_link &half) {
        return board_neqt(half.int_board) != -1 && atmDfn(half.sdh_board.crystal, half.sdh_board.coupler);
    };
    return link.main.int_board.crystal != link.remote.int_board.crystal && exists(link.main) &&
           exists(link.remote) && !has_other_way_up(link.remote);
}

bool checkLinkObjects(const t_half_link &half) {
    const std::vector<s_term_atm_port_E1 *> group = E1_group(half);
    if (board_neqt(half.sdh_board) == -1 || board_neqt(half.int_board) == -1 || !is_whole(group))
        return false;
    const int connected = isAtmE1ConnectAccess(half.int_board.crystal, half.int_board.coupler, 0);
    // An INT board that is already connected passes if its port is one of this side's, so an
    // existing link can be checked again. The group holds no null here, so a port that is not
    // found cannot match.
    if (connected != -1) return std::ranges::count(group, AtmPortE1FindByNeqt(connected)) > 0;
    // The INT board is free, so none of the ports may be connected to another access. is_whole has
    // ruled out null, which makes the dereference possible.
    return std::ranges::none_of(group,
                                [](const sdatmport_base *port) { return isAccessConnectAtmE1(port->neqt); });
}

bool setE1AssoLink(const t_half_link &half) {
    const std::vector<s_term_atm_port_E1 *> group = E1_group(half);
    for (s_term_atm_port_E1 *port : group) {
        // A missing port does not keep the others from being marked; it shows in the answer.
        if (port == nullptr) continue;
        port->access_rack = byte(half.int_board.crystal);
        port->access_board = byte(half.int_board.coupler);
        port->access_nb = whole_board;
    }
    return is_whole(group);
}

bool setSDHAssoLink(const t_Ilink &link) {
    sdatmport_base *main = AtmPortFindByNeqt(sdh_port(link.main)),
                   *remote = AtmPortFindByNeqt(sdh_port(link.remote));
    // Refuses before the first write, so a refused link leaves both ports as they were.
    if (main == nullptr || remote == nullptr || has_other_way_up(link.remote)) return false;
    remote->opposite = main->neqt;
    remote->direction = direction_up;
    set_switch_direction(link.remote.sdh_board.crystal, link.remote.sdh_board.coupler, direction_up);
    // The remote port alone stores its partner. From the main side the partner is found by the
    // search in getOppositePort, which needs the remote's direction to be up.
    main->opposite = -1;
    main->direction = direction_down;
    return true;
}

bool atmBoardUpdateLevel(int main_neqt, int remote_neqt) {
    std::vector<int> passed;
    return pass_level_on(main_neqt, remote_neqt, passed);
}

bool setRemotePseudoOp(const t_half_link &half) {
    const atm_board *board = atm_board_at(half.E1_board.crystal, half.E1_board.coupler);
    if (board == nullptr || board->E1_ports == 0) return false;
    for (int E1 = 0; E1 < board->E1_ports; ++E1) {
        s_term_atm_port_E1 *port = E1_port_of(half, E1);
        // Ports outside the link's range are put out of service, and one that is missing there
        // does not matter.
        if (E1 < half.first_E1 || E1 > half.last_E1) {
            if (port != nullptr) port->etat |= horserv;
        } else if (port == nullptr) {
            // Ends half-way: the ports handled so far keep their new state, and the SDH board is
            // not put in service.
            return false;
        } else {
            put_in_service(*port);
        }
    }
    if (terminaison *sdh_board = record_at(tabneph, board_neqt(half.sdh_board))) put_in_service(*sdh_board);
    return true;
}

// With circuits, the ports share one path and take successive circuits: E1 0..3 with VP=0
// VC=32..35 gives E1 2 the channel VP 0, VC 34. Without circuits each port takes a whole path:
// VP=4..7 gives E1 2 the VP 6. The answer is false if one connection fails, but the rest are still
// tried.
bool setPseudoE1PCnx(const t_half_link &half, bool remote) {
    constexpr int connections = 4;
    bool all_made = true;
    for (int i = 0; i < connections; ++i) {
        t_ini_ptpcx setup;
        setup.a.position = {half.sdh_board.crystal, half.sdh_board.coupler, 0};
        setup.b.position = E1_position(half, half.first_E1 + i);
        setup.forward.index = setup.backward.index = default_descriptor_index();
        if (half.vc.low == not_given) {
            setup.cnx_type = remote ? vp_res_link_perm_cnx : vp_link_perm_cnx;
            setup.a.channel.vpi = byte(half.vp.low + i);
        } else {
            setup.cnx_type = remote ? vc_res_link_perm_cnx : vc_link_perm_cnx;
            setup.a.channel.vpi = byte(half.vp.low);
            setup.a.channel.vci = static_cast<std::uint16_t>(half.vc.low + i);
        }
        all_made &= uti_iniptpcx(setup, 0) == atm_done;
    }
    return all_made;
}

int getOppositePort(int neqt) {
    // Ports down do not name their partner, so the ports up of the crystals are searched for one
    // whose opposite is this port. currMaxNbCrist itself is included.
    for (int crystal = 0; crystal <= currMaxNbCrist; ++crystal)
        for (const sdatmport_base *port : ports_leading(crystal, direction_up))
            if (port->opposite == neqt) return port->neqt;
    return -1;
}

// The order matters. setSDHAssoLink sets the directions that atmBoardUpdateLevel follows, so it
// comes before it. The remote E1 ports must be in service before they are connected, and are not
// connected if that fails; the main side is connected in either case.
void iniAtmIclLink(const t_Ilink &link) {
    setE1AssoLink(link.main);
    setE1AssoLink(link.remote);
    setSDHAssoLink(link);
    atmBoardUpdateLevel(sdh_port(link.main), sdh_port(link.remote));
    if (setRemotePseudoOp(link.remote)) setPseudoE1PCnx(link.remote, true);
    setPseudoE1PCnx(link.main, false);
}

bool setE1AssoLinkInDB(const t_half_link &half) {
    // access_nb counts from the side's first port: E1 4..7 get 0..3. The first update that fails
    // rolls back the earlier ones, and the commit decides the answer.
    for (int E1 = half.first_E1; E1 <= half.last_E1; ++E1)
        if (sql1("UPDATE ATMPORTE1 SET access_rack = ?, access_board = ?, access_nb = ? "
                 "WHERE no_port = ? AND no_card = ? AND no_act = ?;",
                 {half.int_board.crystal, half.int_board.coupler, E1 - half.first_E1, E1,
                  half.E1_board.coupler, half.E1_board.crystal}) != sql_done) {
            sql1("ROLLBACK WORK;");
            return false;
        }
    return sql1("COMMIT WORK;") == sql_done;
}

bool checkVpiVciRange(const t_Ilink &link) {
    const int from = link.main.sdh_board.crystal, to = link.remote.sdh_board.crystal;
    // The crystals are checked before they are used as indexes of the map.
    if (!crystal_map::contains(from) || !crystal_map::contains(to)) return false;
    const auto is_inside = [reserved = atm_inter_cr_vp_vc_map[from][to]](const t_half_link &half) {
        // Both ends are inclusive: with VC 32..100 reserved, 97..100 fits and 98..101 does not.
        return half.vp.low >= reserved.vp_min && half.vp.high <= reserved.vp_max &&
               half.vc.low >= reserved.vc_min && half.vc.high <= reserved.vc_max;
    };
    return is_inside(link.main) && is_inside(link.remote);
}
