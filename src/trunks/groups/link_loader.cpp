// Two steps. The first makes each link with the chain of its accesses, assigns these and makes their fictive
// trunks. The second, once TABJONC is read, gives every channel that is left a trunk.
#include "trunks/groups/link_loader.h"

#include <map>
#include <string>
#include <vector>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/trace.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "check/trace_switches.h"
#include "hardware/boards/board_creation.h"
#include "hardware/boards/hybrid_bus.h"
#include "hardware/rack.h"
#include "trunks/digital_access.h"
#include "trunks/groups/access_rows.h"
#include "trunks/groups/group_columns.h"
#include "trunks/trunk.h"

// The arguments are evaluated just when loader_trace.inilink is on, so nothing with an effect of
// its own may stand among them. As the macro is an expression and not an if statement, it can be
// used in an unbraced if/else, as fill_bus does.
#define TRACE(...) static_cast<void>(loader_trace.inilink && Trace(__VA_ARGS__))

namespace {

// What the loader remembers of an access between reading it and assigning it: the two sources fill
// it, `add` keeps it once it is in the chain, and the assign methods read it back.
struct link_access {
    access_identity identity;
    bool mode_reseau = false;
    int node = 0;
    // Set for the accesses from ACCES; those from HYBRIDBUS keep the -1.
    int t0bus_id = -1;
    bool twin = false;  // stands by for the access before it
};

// The width of one access's block in the chain: an access with n others before it starts at slot n
// times this value. With the two channels of a T0, the third access starts at slot 4.
int its_per_access(const donfais &link) { return link.typjo == typjo_t0 ? t0_channels : t2_channels; }

// A hybrid access exists only for its link.
bool create_hybrid_access(const access_address &at) {
    std::int16_t &on_bus = tabhybridbus[at.coupler][at.position];
    // A reference to the live entry, so the type that chooses the block further down is read after
    // the board has been created and not before.
    const coupleur_rout &board = varcpl_rout[at.crystal][at.coupler];
    // An access on a free coupler has the board created first; where the entry already has a type,
    // the access goes on the board that is there.
    if (board.type_cpl == CPL_LIBRE) {
        TRACE("---- ok_ini_one_link_acces creation carte hybride %d-%d ", at.crystal, at.coupler);
        if (!ok_create_one_hybrid_board(at.crystal, at.coupler)) return false;
    }
    on_bus = 1;
    constexpr int t1_block = 50, t2_block = 64;  // equipment numbers
    const int block = board.type_cpl == CPL_DPT1 ? t1_block : t2_block;
    if (creation_error error; init_acces_hybride(at.crystal, at.coupler, at.position, block, error))
        return true;
    TRACE("--- PB init_acces_hybride %d-%d-%d", at.crystal, at.coupler, at.position);
    report_no_memory(-1, -1);
    return false;
}

// Appends an access to the `earlier` ones of a link. A failure is reported.
bool ok_ini_one_link_acces(donfais &link, int earlier, const link_access &access) {
    // `first` serves the traces alone; add_access is given `earlier` and `its` instead.
    const access_address &at = access.identity.address;
    const int its = its_per_access(link), first = earlier * its;
    TRACE("--- ok_ini_one_link_acces debut %d-%d-%d", at.crystal, at.coupler, at.position);
    // The board and the position of a hybrid access are needed before it joins the chain, so a
    // failure here leaves before add_access has touched the link.
    if (link.hybrid && !create_hybrid_access(at)) return false;
    TRACE("------- (lect d'acces):  hybridbus_id %d-%d, debut_bloc %d ", at.coupler, at.position, first);
    const access_answer answer = add_access(link, earlier, its, access.identity, access.mode_reseau);
    if (answer == no_memory_for_interface)
        TRACE("------- PB ok_ini_one_link_acces %d-%d plus de place", at.coupler, at.position);
    // Each refusal ends alike, in an incident and false, and the false keeps `add` from counting
    // the access.
    if (answer != access_added) {
        report_no_memory(-1, -1);
        return false;
    }
    if (earlier > 0) {
        TRACE("------ (lect d'acces):  newtel c_interface ok pour debut_bloc %d ", first);
        TRACE("------ (lect d'acces):  create_new_interface ok pour debut_bloc %d ", first);
    }
    TRACE("------ acces T0-T2 debut_bloc, fin_bloc : %d, %d", first, link.last_it);
    TRACE("------ (lect d'acces):  ocupjonc.init ok pour debut_bloc %d ", first);
    TRACE("--- ok_ini_one_link_acces fin ok %d-%d-%d", at.crystal, at.coupler, at.position);
    return true;
}

// Works in two phases. Building the object gathers HYBRIDBUS into lists by link; run then goes
// through TABLINK, and for each row load_row makes a record, chains its accesses, enters it in
// faisceaux and has the trunks made. row_ and added_ describe the present link, so the private
// methods make sense only while its row is being loaded.
class link_loader {
  public:
    link_loader() {
        hybridbus_table bus;
        // num_crystal_hybrid is copied into the addresses here, so it must have its value before a
        // link_loader is built. The rows of a link keep their reading order, which becomes the
        // order of its chain.
        read_rows(bus, [&] {
            link_access access{
                .identity = {.address = {num_crystal_hybrid, bus.hybridcpl_id, bus.hybridbus_id},
                             .number = byte(bus.acces_id)},
                .node = bus.node};
            // push_back stores a copy, so the same object can be altered and stored again for the
            // twin.
            hybrid_accesses_[bus.link_id].push_back(access);
            // This leaves the lambda for one row, not the constructor.
            if (bus.twin_acces != 1) return;
            // The twin keeps the number and node of its access and differs in address and mark. It
            // is stored right behind its partner, so it also follows it in the chain unless one of
            // them fails.
            access.identity.address = {num_crystal_hybrid, bus.twin_hybridcpl_id, bus.twin_hybridbus_id};
            access.twin = true;
            hybrid_accesses_[bus.link_id].push_back(access);
        });
    }

    void run() {
        // The first function loads a row and ends the table by returning false; the second names
        // the link in an incident.
        load_rows(
            row_, "TABLINK", [this] { return load_row(); },
            [this] { sgnalinc_longjmp("TABLINK", "Link", number()); });
    }

  private:
    int number() const { return row_.link_id; }

    // False ends the table.
    bool load_row() {
        // The unary plus turns the column into a plain number that can pass through variable
        // arguments.
        TRACE("- inilink_acces  : %d, %s, (type %d) site_node:%d", number(), row_.nomfais.c_str(),
              +row_.typjo, site_noeud);
        // A refused row still gives true, since the one thing that ends the table is a lack of
        // memory for the record.
        if (!is_to_be_loaded()) return true;
        donfais *link = newtel<donfais>();
        if (link == nullptr) {
            report_no_memory(-1, -1);
            return false;
        }
        // Has to come first: `hybrid` decides where the accesses are taken from, typjo the width
        // of their blocks, and node the side that a hybrid access takes.
        take_link_columns(*link, row_);
        TRG_TableMonitored[number()] = row_.csta_moni == 1;

        // The list outlives the row. Left as it was, it would give the first access of this link a
        // rank behind those of the link before.
        added_.clear();
        if (link->hybrid)
            add_hybrid_accesses(*link);
        else
            add_real_accesses(*link);
        TRACE("-- inilink_acces fin des acces, index_max : %d", link->last_it);
        // Also true when the link has accesses but none could be added. The chain then gets one
        // block with an empty identity, and as added_ stays empty the assigning below finds
        // nothing to do.
        if (added_.empty()) {
            TRACE("--- pas acces T0-T2 init vide! debut_bloc, fin_bloc : %d, %d", 0,
                  its_per_access(*link) - 1);
            // Unlike the failure to make the record, this one is reported without ending the
            // table, and the link is still entered.
            if (add_access(*link, 0, its_per_access(*link), {}, false) != access_added)
                report_no_memory(-1, -1);
        }
        TRACE("-- suite inilink_acces apres lecture des acces");
        // The assigning calls pass on the number of the link and not its record, so the record
        // must stand under that number before them. link_channels finds it there in the second
        // step.
        faisceaux[number()] = link;
        TRACE("- suite inilink_acces apres faisceaux.init");

        if (link->typjo == typjo_t0)
            assign_buses();
        else
            assign_primary_accesses(*link);
        TRACE("---fin link %d ; passer a la suivante", number());
        return true;
    }

    // More than a question: a link that passes the first two tests is marked in tb_local_hyb on
    // the way.
    bool is_to_be_loaded() const {
        // Tested first so that, under SCSWorking, the links of other nodes are neither marked nor
        // reported.
        if (SCSWorking && row_.node != site_noeud) return false;
        if (!tb_local_hyb.contains(number() - first_link)) {
            sgnalinc_data_inconsistent("TABLINK", "empty line", number());
            return false;
        }
        // Entries count from first_link, so link first_link + 3 has entry 3. The mark is set
        // before the rack is looked at, and a hybrid link refused below keeps it.
        tb_local_hyb[number() - first_link] = true;
        if (row_.typjo != typjo_hybrid_link || num_crystal_hybrid != no_crystal) return true;
        TRACE(" artere hybride %s (%d) sans cristal fictif !!!", row_.nomfais.c_str(), number());
        sgnalinc_data_inconsistent("RACK", "no fictif rack", number());
        return false;
    }

    // The size of added_ is the rank of the new access and grows on success alone, so added_[i]
    // goes with rank i. If the second of three accesses fails, the third gets rank 1 and no rank
    // is left out.
    bool add(donfais &link, const link_access &access) {
        if (!ok_ini_one_link_acces(link, static_cast<int>(added_.size()), access)) return false;
        added_.push_back(access);
        return true;
    }

    void add_real_accesses(donfais &link) {
        TRACE("-- inilink_acces -- lecture des acces t0/t2 %d", number());
        for (const access_row &row : accesses_.of_group(number())) {
            const auto [crystal, coupler, position] = row.address;
            TRACE("--- inilink_acces acces  trouve : %d, %d, %d", crystal, coupler, position);
            if (link.typjo == typjo_t0) {
                TRACE("- inilink_acces acces T0 trouve : %d, %d, %d ,  t0bus_id=%d", crystal, coupler,
                      position, row.t0bus_id);
                enter_t0_bus(link, row.t0bus_id);
            } else {
                TRACE("--- inilink_acces acces T2 trouve : %d, %d, %d", crystal, coupler, position);
            }
            const access_identity identity{row.address, byte(row.acces_id), -1,
                                           ToNumunpack(row.isdn_node_num.c_str())};
            // A failure is traced and the loop goes on, so a link may be loaded with part of its
            // accesses.
            if (!add(link, {identity, row.mode_reseau, link.node, row.t0bus_id}))
                TRACE("---- *** inilink_acces :  %d pb ok_ini_one_hybrid_acces t0/t2 (%d-%d-%d) ", number(),
                      crystal, coupler, position);
            TRACE("--- inilink_acces %d voir si un autre acces t0/t2 ", number());
        }
        TRACE("--- inilink_acces %d plus d acces t0/t2 ", number());
    }

    void add_hybrid_accesses(donfais &link) {
        TRACE("-- inilink_acces -- artere hybride %d", number());
        // A copy, since mode_reseau is filled in below while the stored entry stays as read. For a
        // link without rows the lookup makes an empty list, and load_row then builds the empty
        // block.
        for (link_access access : hybrid_accesses_[number()]) {
            const access_address &at = access.identity.address;
            TRACE("- inilink_acces :  %d lect acces (hb_hybridbus_id %d-%d, %d-%d) ", number(), at.coupler,
                  at.position, access.identity.number, access.node);
            // The end with the lower node number gets true. Node 3 with a link to node 5 gets
            // true, and node 5 with its link to node 3 gets false, so the two ends take opposite
            // sides.
            access.mode_reseau = site_noeud < link.node;
            if (!add(link, access))
                TRACE("- inilink_acces :  %d pb ok_ini_one_hybrid_acces (hbus_id %d-%d) ", number(),
                      at.coupler, at.position);
        }
    }

    void assign_primary_accesses(const donfais &link) const {
        TRACE("-- inilink_acces create fictif trunk for t2, hyb, comp");
        const int count = static_cast<int>(added_.size());
        for (int i = 0; i < count; ++i) {
            const link_access &access = added_[i];
            const access_address &at = access.identity.address;
            if (at.crystal == access_address::none) {
                TRACE("--- inilink_acces acces vide (acces=%d/%d) (cris %d, coup %d, pos %d) ", i, count,
                      at.crystal, at.coupler, at.position);
                continue;
            }
            TRACE(
                "--- inilink_acces avant cre_jonc_t2 (occup=%d/%d) (cris %d, coup %d, pos %d)(sec %d, "
                "num_acc %d, node %d)",
                i, count, at.crystal, at.coupler, at.position, access.twin, access.identity.number,
                access.node);
            // A twin goes through the same call as its partner but asks for no fictive trunks, so
            // the pair has one set of them.
            cre_jonc_t2(number(), at,
                        {.number = access.identity.number,
                         .node = access.node,
                         .without_fictive_trunks = access.twin,
                         .hybrid = link.hybrid});
            TRACE("--- inilink_acces apres cre_jonc_t2 ");
        }
    }

    void assign_buses() const {
        TRACE("-- inilink_acces create fictif trunk for t0");
        std::map<int, access_identity> buses;
        // The map keeps one entry for a bus, with the last access found on it, which is used for
        // the trace. Accesses on buses 7, 4 and 7 lead to two calls, for 4 and then for 7.
        for (const link_access &access : added_) buses[access.t0bus_id] = access.identity;
        for (const auto &[bus, access] : buses) {
            TRACE(
                "--- inilink_acces avant cre_fictif_jonc_t0 t0 -- t0bus_id : %d, index_acces %d en "
                "(%d-%d-%d)",
                bus, access.number, access.address.crystal, access.address.coupler, access.address.position);
            cre_fictif_jonc_t0(number(), bus);
            TRACE("------ inilink_acces apres cre_fictif_jonc_t0 ");
        }
        TRACE("------ inilink_acces plus de t0 ");
    }

    tablink_table row_;
    const access_rows accesses_;
    std::map<int, std::vector<link_access>> hybrid_accesses_;  // by link
    std::vector<link_access> added_;                           // to the present link
};

// One object serves the links in turn: next_number_ runs on from link to link, while number_,
// link_ and at_ are set by `fill` for the methods below it. The chains must have been built, and
// the trunks of TABJONC entered in reseaux, before it starts; otherwise their numbers would look
// free.
class link_channels {
  public:
    // The link must have a record, which inilink_it checks before the call.
    void fill(int number) {
        number_ = number;
        link_ = faisceaux[number];
        // The first interface is part of the record itself; the others hang on `next`.
        for (const c_interface *each = &link_->ocupjonc; each != nullptr; each = each->next) {
            TRACE("- inilink_it -- %d i_occup %d en min/max %d-%d", number, each->first_it, each->first_it,
                  each->last_it);
            // An empty block has no address at which a trunk could be put.
            if (each->is_empty()) continue;
            // free_channel and both fill methods read the address from at_, so it is set before
            // they run.
            at_ = each->access.address;
            TRACE("-- inilink_it  => acces en  %d-%d-%d ", at_.crystal, at_.coupler, at_.position);
            if (link_->hybrid)
                fill_hybrid_access(*each);
            else
                fill_real_access();
            TRACE("--- inilink_it %d passer a l'acces suivant", number);
        }
        TRACE("-- fin inilink_it %d \n", number);
    }

  private:
    int last_channel() const {
        // The value is itself a channel, so the loop over it is inclusive. T0 is settled first,
        // because the T1 flag and the compression are looked at for the other links.
        if (link_->typjo == typjo_t0) return t0_channels;
        if (link_->t1) return t1_channels;
        return link_->is_comp == compressed_accesses ? compressed_channels : t2_last_channel;
    }

    std::vector<int> channels() const {
        std::vector<int> all;
        // On a T1 link the number of the signalling channel is a channel like the rest; elsewhere
        // it is left out. A T0 link gives 1 and 2.
        for (int channel = 1; channel <= last_channel(); ++channel)
            if (link_->t1 || channel != t2_signalling_channel) all.push_back(channel);
        return all;
    }

    // A fictive trunk for a channel, under the lowest real number that is left; -1 as its number when none
    // is.
    new_trunk free_channel(int channel) {
        while (next_number_ <= currMaxRealTrunk && reseaux[next_number_].neqt != -1) ++next_number_;
        // The number is looked up, not reserved: it is offered again until reseaux shows an
        // equipment number for it, so a caller creates its trunk before asking for the next. With
        // 0 to 11 taken, 12 is the answer. Once the range is used up, next_number_ stays beyond
        // its end and later calls give -1 at once.
        const bool has_number = next_number_ <= currMaxRealTrunk;
        if (!has_number) TRACE("--  -- joncteur non cree recup   => no_jct %d", next_number_);
        return {.numfais = number_,
                .nulog = has_number ? next_number_ : -1,
                .neqt = get_trunk_equipment_number(at_, channel),
                .address = at_,
                .pos_jonc = channel,
                .catjr = link_->cat_signa,
                .nomjonct = name_of_free_channel,
                .data_transp = true,
                .real = false};
    }

    // The channels that TABJONC has given no trunk.
    void fill_hybrid_access(const c_interface &access) {
        TRACE("-- inilink_it ===> hybride : deja init ; mettre des nulog sur it libres");
        for (const int channel : channels()) {
            // The index counts within this access; first_it added to it, as in the trace, gives
            // the place in the whole chain.
            const int index = slot_of_channel(*link_, channel);
            const struct_ocupjonc &slot = access.access.slots[index];
            TRACE("--  -- i_occup %d => nulog %d", access.first_it + index, slot.nulog);
            // Tested before free_channel, so that a channel with a trunk keeps it and no second
            // one is made for the same equipment.
            if (slot.has_trunk()) continue;
            const new_trunk trunk = free_channel(channel);
            if (trunk.nulog == -1) continue;
            TRACE("--  -- create_trunk  no_jct %d => neqph %d en %d-%d-%d-%d", trunk.nulog, trunk.neqt,
                  at_.crystal, at_.coupler, at_.position, channel);
            create_trunk(trunk);
        }
        TRACE("--- fin inilink_it %d hybrid \n", number_);
    }

    void fill_real_access() {
        TRACE("-- inilink_it -- recup it t0/t2 %d en %d-%d-%d", number_, at_.crystal, at_.coupler,
              at_.position);
        // The chain gives the address and the ACCES row tells how the channels are used, so the
        // two are matched by address. The first match ends the search; an access without a
        // matching row gets no trunks.
        for (const access_row &row : accesses_.of_group(number_)) {
            if (row.address != at_) continue;
            if (link_->typjo == typjo_t0) return fill_bus(row);
            TRACE("-- inilink_it avant create_trunk reel t2  (cris %d, coup %d, pos %d)", at_.crystal,
                  at_.coupler, at_.position);
            for (const int channel : channels()) make_trunk(row, channel);
            TRACE("--- fin inilink_it %d t2 \n", number_);
            return;
        }
    }

    void fill_bus(const access_row &row) {
        TRACE("creation artere t0 %d", number_);
        TRACE("creation artere t0 ------ t0bus_id : %d,  en (%d-%d-%d)", row.t0bus_id, at_.crystal,
              at_.coupler, at_.position);
        // A bus whose entry is -1 gets no trunks at all.
        if (tb_acces_t0[row.t0bus_id] == -1)
            TRACE("---ind_itspyd == -1........................ ");
        else
            for (const int channel : channels()) make_trunk(row, channel);
        TRACE("--- fin inilink_it %d t0", number_);
    }

    // 'x' makes no trunk, '0' a fictive one and '2' a real one with data_transp false. Any other
    // character, a blank included, makes a real trunk with data_transp true.
    enum usage : char { unused = 'x', kept_free = '0', compressed = '2' };

    // The row has a character for each time slot of the access, 0 and the signalling channel among them. A
    // text of two is for the two channels of a bus.
    char usage_of(const access_row &row, int channel) const {
        // In the text "12" of a T0 link, channel 1 reads '1' and channel 2 reads '2'. In a longer
        // one such as "0120", channel 1 reads the '1' at place 1. A place beyond the text gives a
        // blank, which make_trunk takes as in use.
        const bool has_channels_only = link_->typjo == typjo_t0 && row.b_used_comp.size() == t0_channels;
        const int place = has_channels_only ? channel - 1 : channel;
        return place < std::ssize(row.b_used_comp) ? row.b_used_comp[place] : ' ';
    }

    void make_trunk(const access_row &row, int channel) {
        const bool on_bus = link_->typjo == typjo_t0;
        const char used_as = usage_of(row, channel);
        if (used_as == unused) return;
        new_trunk trunk = free_channel(channel);
        if (trunk.nulog == -1) return;
        TRACE(on_bus ? "-----------t0 it %d  => neqph=%d" : "-----------it %d utilisee => neqph=%d", channel,
              trunk.neqt);
        // The trunk gets a pointer into this string, so the string has to live until create_trunk
        // has returned. Channel 5 of T2 link 203 is named "203jt2-5".
        const std::string name = formatted(on_bus ? "%djt0-%d" : "%djt2-%d", number_, channel);
        // For '0' the trunk stays as free_channel made it, with the free name and not real.
        if (used_as != kept_free) {
            trunk.nomjonct = name.c_str();
            trunk.real = true;
            trunk.data_transp = used_as != compressed;
        }
        create_trunk(trunk);
    }

    const access_rows accesses_;
    // Moves upwards only, so a number once found taken is not looked at again for later channels
    // or links.
    int next_number_ = 0;

    // The present link and access.
    int number_ = 0;
    // Points to the record in faisceaux, which this class reads and does not own.
    const donfais *link_ = nullptr;
    access_address at_;
};

}  // namespace

void inilink_acces() {
    TRACE(" inilink_acces debut ");
    link_loader().run();
    TRACE("-fin inilink_acces");
}

void inilink_it() {
    TRACE(" inilink_it debut ");
    // Built once, outside the loop, so that the search for free numbers carries on from one link
    // to the next.
    link_channels channels;
    // Links are filled in ascending order, so the lower ones get the lower free numbers. A number
    // without a record was not loaded and is passed over.
    for (int link = first_link; link <= last_link; ++link)
        if (faisceaux[link] != nullptr)
            guard_row([&] { channels.fill(link); }, [&] { sgnalinc_longjmp("TABLINK", "Link", link); });
    TRACE("- fin inilink_it \n");
}
