// The management of hunt groups: what is asked for a group, and what its number then designates on the node
// that has the group and on the others.
#pragma once

#include "attendant/hunt_groups.h"
#include "translator/tsl_status.h"

// What the management asks for a group.
struct TypeStationGrp {
    struct member {
        string3 Station;     // number, empty for a free position
        std::int16_t noeud;  // network x 100 + node
    };
    typgpbx group;
    std::int16_t index = -1;
    bounded_array<member, 1, 40> members{};
    bool has_domain = false;
    std::int16_t domain = 0;
};

// Asked by the running exchange.

void Fill_Default_GPBX(TypeStationGrp *asked);
// The parameters, and not the members. Without overflow the group has no overflow number.
void mod_param_pbx(typgpbx *group, const TypeStationGrp *asked);
void Trace_Params_GPBX(const TypeStationGrp *asked);
void Update_mem_TABMEVO(const TypeStationGrp *asked);  // the group is the voice-mail server of its `vm_index`

bool is_ref_node(const TypeStationGrp *asked);  // a group of this node

// Answers for the translator: for a number that the group gets, and for one that it has already.
enum group_change : std::int16_t { group_set = 5, group_moved = 6, group_created = 7, group_deleted = 8 };
c_Tsl_Tsl_Status init_Tsl_Create_Prefix(const TypeStationGrp *asked, const char *number);
c_Tsl_Tsl_Status init_Tsl_Update_Prefix(const TypeStationGrp *asked, int change, const char *number);

// The group with a number, of this node or another; its record is copied when it is wanted.
bool ok_mcdu_pbx(const char *number, std::int16_t *group, typgpbx *copy = nullptr);

// A node as a message names it.
struct node_reference {
    std::int16_t network, node;
    bool operator==(const node_reference &) const = default;
};
bool idem_node_ref(node_reference named, int group);  // the node that has the group
bool move_node_ref(node_reference named, int group,
                   node_reference from);  // the group comes from there to here
