/*
 * Keeps the tree in which the crystals hang and passes a coupler's IP domain on to its crystal. A
 * change enters through Modify_Coupler_IP_Domain or restore_domain_type, which update the coupler
 * descriptor, then goes through Update_Domain, which may turn the crystal into a root, and ends in
 * crystal_tree::update_domain. All of them work on the shared pTCRYSTAL, and Update_Domain leaves
 * alone a crystal whose root is not in the rack.
 */
#include "iptel/domains/crystal_tree.h"

#include "base/byte.h"
#include "hardware/rack.h"
#include "iptel/domains/coupler_descriptors.h"

namespace {

bool is_end_of_first_link(int list_crystal, int crystal, int coupler) {
    const int first = FirstLinkCr[list_crystal];
    // The search starts at the first link and may go on to later ones, so only a hit on the
    // starting descriptor itself counts.
    return first != no_descriptor && search_cpl(pTLINKDESC, first, crystal, coupler) == first;
}

}  // namespace

C_CRYSTAL &crystal_tree::operator[](int crystal) {
    return crystals_[rack_in_memory(crystal) ? crystal : crystals_.highest()];
}

void crystal_tree::new_cr(int crystal, int root, int parent, bool mark, bool behind_later_link) {
    // del_cr needs the old root and parent to find the list that holds the crystal, so it must run
    // before they are overwritten. Domain and children stay in the record.
    del_cr(crystal);
    C_CRYSTAL &record = (*this)[crystal];
    record.root = byte(root);
    record.parent = byte(root == crystal ? crystal : parent);
    record.mark = mark;
    record.behind_later_link = behind_later_link;
    (root == crystal ? roots_ : (*this)[parent].children).push_back(byte(crystal));
}

void crystal_tree::del_cr(int crystal) {
    C_CRYSTAL &record = (*this)[crystal];
    std::erase(record.root == crystal ? roots_ : (*this)[record.parent].children, crystal);
    record.root = record.parent = nowhere;
}

void crystal_tree::update_domain(int crystal, tip_domain domain, int coupler) {
    if (domain.number() > last_ip_domain) return;
    C_CRYSTAL &record = (*this)[crystal];
    record.domain = domain;
    const bool root_has_links = rack_in_memory(record.root) && FirstLinkCr[record.root] != no_descriptor;
    // This method raises the flag but never lowers it; new_cr sets it afresh.
    if (domain.number() != 0 && domain.kind() == default_ip_domain.kind() && root_has_links &&
        !is_end_of_first_link(record.root, record.root, coupler))
        record.behind_later_link = true;
}

void Update_Domain(int crystal, int coupler, tip_domain domain) {
    if (domain.number() > last_ip_domain) domain = no_ip_domain;
    if (crystal == 0) domain = default_ip_domain;
    if (!rack_in_memory(crystal) || !rack_in_memory(pTCRYSTAL[crystal].root)) return;
    // Must come before update_domain, which judges the link from the crystal's root: after new_cr
    // that is the crystal itself.
    if ((domain.number() == 0 || domain.kind() == 0) && is_end_of_first_link(crystal, crystal, coupler))
        pTCRYSTAL.new_cr(crystal, crystal, crystal, pTCRYSTAL[crystal].mark, false);
    pTCRYSTAL.update_domain(crystal, domain, coupler);
}

void Modify_Coupler_IP_Domain(int crystal, int coupler, int kind, int number) {
    const tip_domain domain = tip_domain::of(kind, number);
    if (FirstIPCpl.contains(crystal)) {
        int found = search_cpl(pTCPLDESC, FirstWKPRxvCpl[crystal], crystal, coupler);
        if (found == no_descriptor) found = search_cpl(pTCPLDESC, FirstIPCpl[crystal], crystal, coupler);
        if (found != no_descriptor) pTCPLDESC.objectaddr(found).setdomain(domain);
    }
    Update_Domain(crystal, coupler, domain);
}

void restore_domain_type(int crystal, int kind, int number) {
    if (!FirstIPCpl.contains(crystal)) return;
    pTCPLDESC.find(FirstIPCpl[crystal], [&](CPLDESC &board) {
        if (board.kind != CPLIP) {
            report_wrong_kind(board.kind);
            return true;
        }
        // Only the number is compared, so the old kind does not matter.
        if (board.domain.number() == number) {
            board.domain = tip_domain::of(kind, number);
            Update_Domain(board.place.crystal, board.place.coupler, board.domain);
        }
        return false;
    });
}
