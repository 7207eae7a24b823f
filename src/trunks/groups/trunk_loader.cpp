/*
 * Reads the rows of TABJONC and makes trunks of them. A row of an ordinary group gives a trunk at
 * the address in the row, and a second one on a free virtual number where the group has two
 * ranges. A row of a link gives a trunk on the hybrid crystal, tied to the line that carries it by
 * the equipment number of the line. new_trunk carries the values along this path and has to be
 * complete when create_trunk takes it.
 */
#include "trunks/groups/trunk_loader.h"

#include <map>
#include <optional>
#include <utility>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/trace.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "check/trace_switches.h"
#include "hardware/rack.h"
#include "schema/trunks.h"
#include "trunks/digital_access.h"
#include "trunks/groups/access_rows.h"
#include "trunks/trunk.h"

// The && leaves the arguments unevaluated while the switch is off, so they must have no effect
// that the loader needs.
#define TRACE(...) static_cast<void>(loader_trace.inijonct && Trace(__VA_ARGS__))

namespace {

// What the trunks of hybrid links need of other tables.
struct link_rows {
    link_rows() {
        hybridbus_table row;
        // emplace keeps the first row of a link and access; a later duplicate changes nothing.
        read_rows(row, [&] {
            hybrid_accesses.emplace(std::pair<int, int>(row.link_id, row.acces_id),
                                    access_address{num_crystal_hybrid, row.hybridcpl_id, row.hybridbus_id});
        });
    }
    access_rows accesses;
    std::map<std::pair<int, int>, access_address> hybrid_accesses;  // by link and access
};

// A link numbers the channels that a T1 line carries as that line does, for the time of one trunk.
class t1_numbering {
  public:
    // Can set the flag but not clear it: a link that is already t1 stays so on another line. The
    // destructor puts back the value found here.
    t1_numbering(donfais &link, bool on_t1)
        : link_(link), before_(std::exchange(link.t1, link.t1 || on_t1)) {}
    t1_numbering(const t1_numbering &) = delete;
    ~t1_numbering() { link_.t1 = before_; }

  private:
    donfais &link_;
    bool before_;
};

void trace_trunk(const char *kind, const new_trunk &trunk) {
    const access_address &at = trunk.address;
    TRACE("inijonc create_trunk %d %s, numfais %d, @%d-%d-%d-%d, neqph %d->neqph_reel %d", trunk.nulog, kind,
          trunk.numfais, at.crystal, at.coupler, at.position, trunk.pos_jonc, trunk.neqt, trunk.neqt_associe);
}

// False for a group over IP, which has its trunks from its accesses.
bool make_real_trunk(const donfais &group, new_trunk &trunk, int channel) {
    // Written to the caller's trunk even when the result is false, because load_link_trunk passes
    // this number on to the line.
    trunk.neqt = get_trunk_equipment_number(trunk.address, channel);
    trace_trunk("reel   ", trunk);  // the trace has this line twice
    trace_trunk("reel   ", trunk);
    if (group.is_over_ip()) return false;
    create_trunk(trunk);
    if (group.is_comp == accesses_without_fictive_trunks)
        tab_it_spyd[access_at(trunk.address)].itspyd_subkind = access_t2;
    return true;
}

void make_second_trunk(new_trunk trunk) {
    constexpr int trunk_numbers = 4;  // the resource that is lacking
    // trunk is a copy, so the caller's first trunk keeps its channel and number. The equipment
    // number has to come after the shift, as it depends on the channel.
    trunk.pos_jonc += second_trunk_channels;
    trunk.neqt = get_trunk_equipment_number(trunk.address, trunk.pos_jonc);
    trunk.nulog = find_free_virtual_trunk();
    trunk.catjr_reel = 0;
    if (trunk.nulog == -1)
        return sgnalinc(2, incident_no_resource, 0, trunk_numbers, table_number("TABJONC"));
    create_trunk(trunk);
}

class trunk_loader {
  public:
    void run() {
        load_rows(
            row_, "TABJONC", [this] { load_row(); },
            [this] { sgnalinc_longjmp("TABJONC", "nulog", row_.nulog); });
    }

  private:
    void load_row() {
        // nulog indexes reseaux further on, so its range is checked first; currMaxRealTrunk itself
        // is still allowed.
        if (row_.nulog < 0 || row_.nulog > currMaxRealTrunk)
            return sgnalinc_data_inconsistent("TABJONC", "nulog (TG) >> MAX_NB_REEL_JONCT ", row_.nulog,
                                              row_.numfais, -1);
        // Comes before the group is looked up, so that a link of another node is passed over
        // without a report.
        if (is_link_of_other_node(row_.numfais)) return;
        donfais *group = record_at(faisceaux, row_.numfais);
        if (group == nullptr || !(is_link(row_.numfais) || group->is_local()))
            return sgnalinc_data_inconsistent("TRK_GRP_OVW", "TG not local for trk (nulog) ", row_.numfais,
                                              row_.nulog, -1);

        new_trunk trunk{.numfais = row_.numfais,
                        .nulog = row_.nulog,
                        .neqt = -1,
                        .address = {row_.crystal, row_.coupler, row_.position},
                        .pos_jonc = row_.pos_jonc,
                        .catjr = row_.catjr,
                        .nomjonct = row_.nomjonct,
                        .mcdujonc = row_.mcdujonc,
                        .spe_canal = row_.spe_canal,
                        .data_transp = low_bit(row_.data_transp),
                        .catjr_reel = row_.catjr_reel};
        TRACE("--- inijonct: (TG %d) (nulog %d , ad=%d-%d-%d-%d)\n", trunk.numfais, trunk.nulog,
              trunk.address.crystal, trunk.address.coupler, trunk.address.position, trunk.pos_jonc);
        if (is_link(trunk.numfais)) {
            if (Presence_X25) load_link_trunk(*group, trunk);
        } else if (make_real_trunk(*group, trunk, trunk.pos_jonc) && group->typjo == typjo_two_ranges) {
            make_second_trunk(trunk);
        }
    }

    // The row says which line carries the trunk. The trunk itself is on the link's hybrid access.
    void load_link_trunk(donfais &link, new_trunk line) {
        if (!link_rows_) link_rows_.emplace();
        // Taken before a zero pos_jonc is replaced below. With position 3 and channel 0, the
        // number is that of channel 0, while pos_associe of the trunk becomes 3.
        line.neqt = get_trunk_equipment_number(line.address, line.pos_jonc);
        if (num_crystal_hybrid == no_crystal)
            return sgnalinc_data_inconsistent("RACK", "no hybrid rack (nulog) ", line.nulog);
        if (line.pos_jonc == 0) line.pos_jonc = line.address.position;
        const auto hybrid_access = link_rows_->hybrid_accesses.find({line.numfais, row_.acces_id});
        // Both are needed below: the hybrid access gives the trunk its address, and neqt indexes
        // tabneph.
        if (line.neqt == -1 || hybrid_access == link_rows_->hybrid_accesses.end()) trap();

        new_trunk trunk = line;
        trunk.address = hybrid_access->second;
        trunk.pos_jonc = row_.pos_jonc_fictif;
        trunk.neqt_associe = line.neqt;
        trunk.pos_associe = line.pos_jonc;
        TRACE("inijonc crystal_reel %d coupler_reel %d position %d pos_jonc %d", line.address.crystal,
              line.address.coupler, line.address.position, trunk.pos_jonc);
        // Has to run before line is completed: it sets trunk.neqt through the reference, and
        // line.neqt_associe is taken from that.
        make_hybrid_trunk(link, trunk, line.address);

        const access_row *access = link_rows_->accesses.at(line.address);
        if (access == nullptr || access->numfais == -1) {
            // No group has this line as its access, so it gets no trunk of its own and its
            // equipment number leads straight to the trunk of the link.
            tabneph[line.neqt] = &reseaux[trunk.nulog];
            reseaux[trunk.nulog].zd.carried_by_plain_line = true;
            return;
        }
        line.numfais = access->numfais;
        line.nulog = row_.trk_reel_id;
        line.real = false;
        line.neqt_associe = trunk.neqt;
        line.pos_associe = trunk.pos_jonc;
        trace_trunk("associe", line);
        create_trunk(line);
    }

    static void make_hybrid_trunk(donfais &link, new_trunk &trunk, const access_address &line) {
        const bool on_t1 = OK_index_varcpl(line.crystal, line.coupler) &&
                           varcpl_rout[line.crystal][line.coupler].type_cpl == CPL_DPT1;
        // The bool counts as 1 in the sum below. If the signalling channel is 16, channel 16 is
        // looked up as 16 and channel 17 as 18, while trunk.pos_jonc keeps 17.
        const bool behind_16 = on_t1 && trunk.pos_jonc > t2_signalling_channel;
        if (behind_16) TRACE("CPL_DPT1 position >16");
        const t1_numbering numbering(link, on_t1);
        make_real_trunk(link, trunk, trunk.pos_jonc + behind_16);
    }

    tabjonc_table row_;
    std::optional<link_rows> link_rows_;  // read for the first trunk of a link
};

}  // namespace

void inijonct() { trunk_loader().run(); }
