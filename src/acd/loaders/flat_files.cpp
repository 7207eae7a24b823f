#include "acd/loaders/flat_files.h"

#include <bitset>
#include <cerrno>
#include <cstdint>
#include <cstdio>
#include <iterator>
#include <map>
#include <vector>

#include "acd/agent_data.h"
#include "acd/agents/soft_keys.h"
#include "acd/loaders/loading.h"
#include "acd/operator_kinds.h"
#include "acd/tables.h"
#include "base/fixed_file.h"
#include "check/maxima.h"
#include "check/switches.h"
#include "check/system_variables.h"

namespace {

// Reports a file that is missing or short.
bool read_whole(const char *name, reported_table reported_as, fixed_record &record) {
    const int size = read_file(name, record);
    if (size < 0)
        report_file_error(reported_as, errno, file_operation::open);
    else if (size < static_cast<int>(record.size()))
        report_file_error(reported_as, 0, file_operation::read);
    return size == static_cast<int>(record.size());
}

constexpr int entry_size = 2, position_bits = 0x7FFF, preferred_bit = 0x8000;

// What each of the 150 blocks asks about an agent index, found once.
struct indexed_agent {
    typ_spe_ag *data = nullptr;  // null: nobody has the index
    std::int16_t nulog = -1;
    std::uint8_t role = acd_none;
};

std::vector<indexed_agent> agents_by_index() {
    std::vector<indexed_agent> agents;
    agents.reserve(acd_agents);
    for (const std::int16_t nulog : corresp_table) {
        typ_spe_ag *data = find_agent_data(nulog);
        agents.push_back(data == nullptr ? indexed_agent{}
                                         : indexed_agent{data, nulog, ptdopost[nulog]->zd.typ_acd});
    }
    return agents;
}

// Attaches the agents of one block to their group.
class group_attacher {
  public:
    group_attacher(int pg, AttachList &list) : pg_(pg), group_(processing_group(pg)), list_(list) {}

    void attach(int index, const indexed_agent &agent, int position, bool preferred) {
        const auto refuse = [&](const char *text) { report_row("AGATT", text, pg_, index); };
        typ_spe_ag *data = agent.data;
        if (data == nullptr) return refuse("Ope not init");
        if (!list_.Insert(agent.nulog, position)) return report_list_full("AGATT", pg_ + 2000);
        if (agent.role == acd_supervisor && !note_supervisor(agent.nulog)) refuse("Too much superv");
        if (preferred) {
            if (agent.role != acd_agent) return refuse("Pref PG on superv");
            if (data->pref_pg != -1) return refuse("Aff Pref PG done");
            data->pref_pg = static_cast<std::int16_t>(pg_);
        }
        if (data->att_pg_bitmap[pg_]) return refuse("Aff Order nb done");
        data->att_pg_bitmap[pg_] = true;
        if (data->aff_pg == pg_ && ACD_IsAffOperateur(agent.nulog)) chain(agent.nulog, position);
    }

    // Enters the supervisors in the order of the list. To be called when all are attached: until then an
    // agent may still move up.
    void SetSuperviTable() const {
        auto *place = group_.agents.supervisors.begin();
        const auto *end = place + supervisor_count_;
        for (int position = 1; place != end; ++position)
            if (const int station = list_[position]; station != -1 && supervisors_[station])
                (place++)->station = static_cast<std::int16_t>(station);
    }

  private:
    // False when the group has all the supervisors that it can have.
    bool note_supervisor(int station) {
        if (supervisor_count_ == supervisors_of_a_group) return false;
        supervisors_.set(station);
        ++supervisor_count_;
        return true;
    }

    // Puts an assigned agent into the group's chain, unless the group has none. The chain is sorted by
    // position, and the search begins at the nearest agent with a lower one: a thousand agents that come in
    // any order would each walk half the chain.
    void chain(int nulog, int position) {
        if (!group_.agents.anchor) return;
        const auto behind = chained_.lower_bound(position);
        const int lower = behind == chained_.begin() ? -1 : std::prev(behind)->second;
        if (!group_.agents.anchor->InsertAgent(nulog, position, lower))
            return report_list_full("AGATT", pg_ + 1000);
        chained_.emplace_hint(behind, position, nulog);
        note_chained(nulog, group_, position);
    }

    int pg_;
    typ_pg &group_;
    AttachList &list_;
    std::bitset<INT16_MAX + 1> supervisors_;  // by station
    int supervisor_count_ = 0;
    std::map<int, int> chained_;  // for each position in the chain, an agent who has it
};

void load_attachments(const fixed_record &file) {
    const std::vector<indexed_agent> agents = agents_by_index();
    for (int pg = 0; pg < processing_groups; ++pg) {
        const typ_pg *group = pt_tab_pg[pg];
        if (group == nullptr || (group->kind != pg_agents && group->kind != pg_ccdn_agents)) continue;
        AttachList *list = tab_attach[pg] = newtel<AttachList>();
        if (list == nullptr) return report_no_memory("AGATT");

        group_attacher attacher(pg, *list);
        for (int index = 0; index < acd_agents; ++index) {
            const int entry = file.get<std::uint16_t>((pg * acd_agents + index) * entry_size);
            const int position = entry & position_bits;
            if (position >= 1 && position <= AttachList::last_position)
                attacher.attach(index, agents[index], position, (entry & preferred_bit) != 0);
        }
        attacher.SetSuperviTable();
        if (!list->IsConsecutive()) report_row("AGATT", "Attaching list not consecutive in PG", pg);
    }
}

}  // namespace

void initsacc() {
    constexpr int size = 20, text_at = 0, text_capacity = 4, utf8_bit = 0x8000, values_at = 6, flag_at = 16;
    if (!pttseuil.allocate(0, currMaxACDStation + 1)) sgnalinc_newtel_pointer("pttseuil");
    if (trace) std::printf("tseuilpost.init\n");
    ryareset = 1;

    fixed_record file(size);
    if (!read_whole("SITACC.dat", "SITACC.dat", file)) return;
    rsitacc.text = file.text(text_at, text_capacity);
    rsitacc.text_is_utf8 = (file.get<std::uint16_t>(text_at) & utf8_bit) != 0;
    for (std::size_t i = 0; i < rsitacc.values.size(); ++i)
        rsitacc.values[i] = file.get<std::int16_t>(values_at + 2 * i);
    rsitacc.flag = file.get<std::uint8_t>(flag_at);
}

void initAttach() {
    tab_attach = {};
    fixed_record file(processing_groups * acd_agents * entry_size);
    if (read_whole("AGATT.dat", "AGATT", file)) load_attachments(file);
    for (const int nulog : corresp_table)
        if (const typ_spe_ag *agent = find_agent_data(nulog);
            agent != nullptr && agent->station_state != agent_logged_off)
            ACD_InitOperatorSoftkey(nulog);
}
