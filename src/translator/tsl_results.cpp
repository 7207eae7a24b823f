#include "translator/tsl_results.h"

#include "check/maxima.h"
#include "features/group_call_sizes.h"

namespace {

// A value stays below its limit, which often is a size of the installation.
using limit = int (*)();
template <int n>
int below() {
    return n;
}
constexpr limit any = below<65536>;
int users() { return currMaxUser + 1; }
int abbreviated() { return currMaxAbbrev; }
int data_terminals() { return currMaxTermData + 1; }
int entities() { return currMaxEntity; }
int racks() { return currMaxNbCrist + 1; }
int networks() { return currMaxNetwork; }
int conference_servers() { return currMaxYrdServers; }
constexpr limit nodes = below<2099>;
constexpr limit routes = below<2000>;

// What an answer keeps of its status, beside domain, application, type, subtype and number.
enum kept_field : std::uint16_t {
    nothing_more = 0,
    info = 1 << 0,
    info_byte = 1 << 1,
    aux1 = 1 << 2,
    aux2_byte = 1 << 3,
    aux3 = 1 << 4,
    aux4 = 1 << 5,
    aux4_byte = 1 << 6,
    aux5 = 1 << 7,
    aux5_byte = 1 << 8,
    remote_kind = 1 << 9,     // ext3
    network_marks = 1 << 10,  // ext2 and ext4
    target = 1 << 11,
};

struct answer_rule {
    std::uint8_t type;
    std::uint16_t first_subtype, last_subtype;
    limit infos;
    int kept;
    limit subtypes = any;
    limit aux4s = any;
};

// What is not here cannot be the answer to a number.
constexpr answer_rule rules[] = {
    {tsl_local, 0, 0, below<100>, info},
    {tsl_local, local_station, local_station, users, info | remote_kind},
    {tsl_local, 2, 2, users, info},
    {tsl_local, 3, 3, below<251>, info},
    {tsl_local, 4, 4, below<500>, info},
    {tsl_local, local_abbreviated_number, local_abbreviated_number, abbreviated, info},
    {tsl_local, local_abbreviated_area, local_abbreviated_area, below<32>, info},
    {tsl_local, 7, 7, below<81>, info},
    {tsl_local, 13, 14, below<200>, info},
    {tsl_local, 15, 15, below<150>, info},
    {tsl_local, 16, 16, conference_servers, info},
    {tsl_local, 17, 17, below<1000>, info},
    {tsl_local, 18, 18, below<1500>, info},
    {tsl_local, 19, 19, any, nothing_more},

    {tsl_data, 0, 0, data_terminals, info},
    {tsl_data, 1, 1, below<40>, info},
    {tsl_data, 2, 2, below<15>, info},
    {tsl_data, data_abbreviated_number, data_abbreviated_number, abbreviated, info},
    {tsl_data, data_abbreviated_area, data_abbreviated_area, below<32>, info},
    {tsl_data, 6, 6, any, nothing_more},

    {tsl_x25, 0, 0, below<512>, info},
    {tsl_x25, 1, 1, below<100>, info},
    {tsl_x25, 2, 2, below<32>, info},
    {tsl_x25, 3, 3, below<2>, info},

    {tsl_prefix, 0, 0, below<18>, info_byte},
    {tsl_prefix, 1, 1, below<3>, info_byte},
    {tsl_prefix, 2, 2, below<44>, info_byte},
    {tsl_prefix, 3, 3, below<45>, info_byte},
    {tsl_prefix, 4, 4, below<10>, info_byte},
    {tsl_suffix, 0, 65535, any, nothing_more},
    {4, 0, 0, below<2>, info_byte},
    {tsl_equipment, 0, 255, below<29>, info_byte | aux1 | aux2_byte, racks},

    {tsl_network, 0, 255, nodes, info | aux4 | aux5 | remote_kind | network_marks, networks},
    {tsl_network_prefix, 0, 255, nodes, info | aux4 | remote_kind | network_marks, networks},
    {tsl_open_network_prefix, 0, 255, nodes, info | remote_kind | network_marks, networks},

    {tsl_service, 0, 0, below<2>, info_byte},
    {tsl_service, 1, 3, any, nothing_more},
    {tsl_service, 4, 4, users, info},
    {tsl_service, 5, 5, below<255>, info},
    {tsl_service, 6, 6, any, nothing_more},
    {tsl_service, 7, 7, below<251>, info},
    {tsl_service, 8, 8, below<81>, info},
    {tsl_service, 9, 9, any, nothing_more},
    {tsl_service, 10, 11, users, nothing_more},
    {tsl_service, 12, 12, entities, info},
    {tsl_service, 13, 13, any, nothing_more},
    {tsl_service, service_equivalent, service_equivalent, any, target},
    {tsl_service, 16, 17, any, nothing_more},
    {tsl_service, 18, 18, any, info | aux4_byte},
    {tsl_service, 19, 19, any, info},
    {tsl_service, 20, 20, entities, info},
    {tsl_service, 21, 21, any, nothing_more},
    {tsl_service, 22, 22, any, info},
    {tsl_service, 23, 23, any, info_byte},
    {tsl_service, 24, 26, any, info},
    {tsl_service, 28, 28, any, nothing_more},

    {tsl_route, 0, 3, routes, info | aux4 | aux5_byte, any, below<1000>},
    {tsl_route, 4, 4, any, info | aux4 | aux5_byte},
    {tsl_route, 5, 6, routes, info | aux3 | aux4 | aux5_byte, any, below<1000>},
    {tsl_route, 7, 10, below<8>, info},
    {tsl_route, 11, 12, below<8>, info | aux3},
    {tsl_route, route_open_prefix, route_open_prefix, routes, info | aux4 | aux5_byte},

    {tsl_vpn, 3, 4, any, info | aux3 | aux4},
    {tsl_vpn, 5, 5, any, info},
    {tsl_direct_route, 0, 255, nodes, info | aux4, networks, below<8>},
    {tsl_called_filter, 0, 255, any, info},
    {tsl_entity, 0, 255, entities, info},
    {17, 0, 255, any, nothing_more},
};

const answer_rule *rule_of(const c_Tsl_Global_Status &answer) {
    for (const answer_rule &rule : rules)
        if (rule.type == answer.type && answer.subtype >= rule.first_subtype &&
            answer.subtype <= rule.last_subtype)
            return &rule;
    return nullptr;
}

// The number has other answers, or none, for the other uses.
bool is_for_one_use(std::uint8_t type) { return type == tsl_local || type == tsl_data || type == tsl_x25; }

bool is_equivalent(const c_Tsl_Global_Status &answer) {
    return answer.apl < no_application && answer.type == tsl_service && answer.subtype == service_equivalent;
}

bool is_valid(const c_Tsl_Global_Status &answer, const answer_rule &rule) {
    const int index = rule.kept & info_byte ? answer.info & 0xFF : static_cast<std::uint16_t>(answer.info);
    if (index >= rule.infos() || answer.aux4 >= rule.aux4s()) return false;
    // The second plan has numbers in networks of its own.
    const bool in_own_network = answer.apl == second_plan && (rule.kept & network_marks) != 0;
    if (answer.subtype >= rule.subtypes() && !in_own_network) return false;
    return answer.type != tsl_equipment || (answer.aux1 <= 32726 && (answer.aux2 & 0xFF) != 0xFF);
}

// The answer as it will be given: what its kind does not use is left out.
c_Tsl_Global_Status kept(const c_Tsl_Global_Status &answer, int fields) {
    c_Tsl_Global_Status kept;
    kept.domain = answer.domain;
    kept.apl = answer.apl;
    kept.type = answer.type;
    kept.subtype = answer.subtype;
    kept.number = answer.number;
    if (fields & info) kept.info = answer.info;
    if (fields & info_byte) kept.info = answer.info & 0xFF;
    if (fields & aux1) kept.aux1 = answer.aux1;
    if (fields & aux2_byte) kept.aux2 = answer.aux2 & 0xFF;
    if (fields & aux3) kept.aux3 = answer.aux3;
    if (fields & aux4) kept.aux4 = answer.aux4;
    if (fields & aux4_byte) kept.aux4 = answer.aux4 & 0xFF;
    if (fields & aux5) kept.aux5 = answer.aux5;
    if (fields & aux5_byte) kept.aux5 = answer.aux5 & 0xFF;
    if (fields & remote_kind) kept.ext3 = answer.ext3 & 0x0F;
    if (fields & network_marks) {
        kept.ext2 = answer.ext2 & 1;
        kept.ext4 = answer.ext4;
    }
    if (fields & target) kept.target = answer.target;
    return kept;
}

}  // namespace

// A route out of the exchange, a service and the like are the answer for every use.
bool c_Tsl_Rfr::serves(const c_Tsl_Global_Status &answer, tsl_use use) {
    switch (answer.type) {
        case tsl_suffix:
        case tsl_equipment:
        case tsl_network:
        case tsl_network_prefix:
        case tsl_service:
        case tsl_route:
        case tsl_called_filter:
        case tsl_entity:
        case 17:
        case tsl_open_network_prefix:
            return use == for_x25 || answer.apl == common_plan;
        case 4:
            return use == for_data && answer.apl == common_plan;
        default:
            return false;
    }
}

c_Tsl_Global_Status c_Tsl_Rfr::beside(const result &of, tsl_use use) {
    const side_answer &side = use == for_data ? of.dc : of.x25;
    c_Tsl_Global_Status answer;
    answer.domain = of.ch.domain;
    answer.number = of.ch.number;
    answer.type = 0;
    if (side.exists()) {
        answer.apl = common_plan;
        answer.type = use;
        answer.subtype = static_cast<std::uint16_t>(side.subtype);
        answer.info = side.info;
    }
    return answer;
}

bool c_Tsl_Rfr::store(const c_Tsl_Global_Status &answer, result &where) {
    if (answer.domain == 255 || answer.apl >= no_application) return false;
    if (answer.number.Get_Length() > 10 || answer.target.Get_Length() > 10) return false;

    c_Tsl_Global_Status stored;
    if (answer.apl == second_plan && is_for_one_use(answer.type)) {
        // Of these the second plan knows no more than that the number is there.
        stored = kept(answer, nothing_more);
        stored.type = tsl_suffix;
        stored.subtype = 0;
    } else {
        const answer_rule *rule = rule_of(answer);
        if (rule == nullptr || !is_valid(answer, *rule)) return false;
        stored = kept(answer, rule->kept);
    }

    if (answer.apl == second_plan || !is_for_one_use(answer.type)) {
        if (stored.type == tsl_network_prefix && stored.aux4 == any_length)
            stored.type = tsl_open_network_prefix;
        if (stored.type == tsl_open_network_prefix) stored.aux4 = any_length;
        where.ch = stored;
        where.dc = where.x25 = {};
        where.alone = true;
        return true;
    }
    if (where.alone) return false;
    const side_answer side{stored.info, static_cast<std::int8_t>(stored.subtype)};
    if (answer.type == tsl_local) where.ch = stored;
    if (answer.type == tsl_data) where.dc = side;
    if (answer.type == tsl_x25) where.x25 = side;
    where.ch.domain = stored.domain;
    where.ch.number = stored.number;
    return true;
}

int c_Tsl_Rfr::Create(const c_Tsl_Global_Status &answer) {
    result created;
    created.ch.type = tsl_suffix;
    if (!store(answer, created)) return 0;
    abbreviated_.clear();
    return results_.add(created);
}

bool c_Tsl_Rfr::Modify(int id, const c_Tsl_Global_Status &answer) {
    if (!results_.holds(id)) return false;
    result changed = results_[id];
    // What stands for another number is not turned into anything else, and nothing into it.
    if (is_equivalent(changed.ch) != is_equivalent(answer) || !store(answer, changed)) return false;
    results_[id] = changed;
    abbreviated_.clear();
    return true;
}

bool c_Tsl_Rfr::has_other_answers(int id, tsl_use use) const {
    const result &of = results_[id];
    if (of.alone) return false;
    return (use != for_calls && of.ch.apl != no_application) || (use != for_data && of.dc.exists()) ||
           (use != for_x25 && of.x25.exists());
}

bool c_Tsl_Rfr::Delete_Rfr(int id, tsl_use use) {
    if (!has_other_answers(id, use)) return Delete_All_Rfr(id);
    result &of = results_[id];
    if (use == for_data) of.dc = {};
    if (use == for_x25) of.x25 = {};
    if (use == for_calls) {
        of.ch = kept(of.ch, nothing_more);
        of.ch.subtype = 0;
        of.ch.apl = no_application;
        of.ch.type = tsl_suffix;
        abbreviated_.clear();
    }
    return true;
}

bool c_Tsl_Rfr::Delete_All_Rfr(int id) {
    abbreviated_.clear();
    return results_.release(id);
}

int c_Tsl_Rfr::Get_Number(int id, c_Tsl_Global_Status *ch, c_Tsl_Global_Status *dc, c_Tsl_Global_Status *x25,
                          bool marked_only) const {
    *ch = *dc = *x25 = {};
    while (++id <= results_.last()) {
        const result &of = results_[id];
        if (!results_.holds(id) || (marked_only && !of.marked)) continue;
        *ch = of.ch;
        *dc = beside(of, for_data);
        *x25 = beside(of, for_x25);
        return id;
    }
    return -1;
}

const c_Tsl_CH_Number *c_Tsl_Rfr::abbreviated_number(int entry) const {
    if (abbreviated_.empty()) {
        abbreviated_.resize(currMaxAbbrev + 1);
        for (int id = results_.last(); id > 0; --id) {
            const result &of = results_[id];
            if (!of.alone && of.ch.apl == common_plan && of.ch.subtype == local_abbreviated_number)
                abbreviated_[of.ch.info] = id;
        }
    }
    if (entry < 0 || entry >= static_cast<int>(abbreviated_.size()) || abbreviated_[entry] == 0)
        return nullptr;
    return &results_[abbreviated_[entry]].ch.number;
}

bool c_Tsl_Rfr::Rfr_Set_Flag(int id) { return results_.holds(id) && (results_[id].marked = true); }

bool c_Tsl_Rfr::Rfr_Unset_Flag(int id) {
    if (!results_.holds(id)) return false;
    results_[id].marked = false;
    return true;
}
