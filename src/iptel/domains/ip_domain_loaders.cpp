// Loads the IP domains with their time zones and passive call servers, then the addresses that lie in them,
// then how their SIP sets survive when they are cut off.
#include "iptel/domains/ip_domain_loaders.h"

#include <algorithm>
#include <bitset>
#include <functional>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/general_data.h"
#include "check/table2remanent.h"
#include "hardware/rack.h"
#include "iptel/cs_addresses.h"
#include "iptel/domains/domain_options.h"
#include "iptel/domains/ip_addresses.h"
#include "iptel/domains/managed_time_zones.h"
#include "iptel/ip_domains.h"
#include "iptel/servers/passive_servers.h"
#include "iptel/servers/server_rows.h"
#include "schema/sip.h"

namespace {

// Answers false so that a caller can write `attempt || no_memory_for(...)` and return the whole.
bool no_memory_for(const char *pointer) {
    sgnalinc_newtel("IPDOMAIN", "pointer", pointer);
    return false;
}

bool load_zone(int slot, const std::string &name) {
    return load_managed_zone(slot, name) || no_memory_for("managed_timezone_tab");
}

bool schedule_updates(int slot) {
    // The second free index must be asked for after the first call has used its own; && keeps that
    // order and drops the second call when the first fails.
    return (addUpdateForIndex(getFreeUpdateIndex(), slot, false) &&
            addUpdateForIndex(getFreeUpdateIndex(), slot, true)) ||
           no_memory_for("mtz_update_tab");
}

// Loads IPDOMAIN into dom_ip_tab. init_remanents gives the domains their defaults, load_one_row
// overwrites those that have a row, and after_loading makes a check on the passive servers as a
// whole.
class ipdomain : public table2remanent<ipdomain_table> {
  public:
    ipdomain() : table2remanent({"IPDOMAIN", at_most, 1000}) {}

  private:
    bool init_remanents() override;
    bool load_one_row() override;
    void catch_one_row() override { sgnalinc_longjmp("IPDOMAIN", "IP domain Id", row.domain_id); }
    bool after_loading() override;

    void copy_columns(t_ip_domain &domain) const;
    bool attach_to_passive_server(const t_ip_domain &domain) const;
};

bool ipdomain::init_remanents() {
    for (int domain = 0; domain <= spare_ip_domain; ++domain) initDefaultIpdomain(domain);
    dom_ip_tab[spare_ip_domain].type = 0;
    // Starting from an empty word, this leaves the first option as the only one set.
    dom_ip_tab[spare_ip_domain].facility2 = set_Voice_Services(true, 0);
    reset_managed_zones();
    // The system zone must be in its slot before the rows come, because a row that finds no free
    // slot falls back on it.
    return load_zone(system_zone_slot, system_time_zone_name) && schedule_updates(system_zone_slot);
}

void ipdomain::copy_columns(t_ip_domain &domain) const {
    // -1 and 255 both stand for "not given" and yield the type of a fresh t_ip_domain.
    domain.type = is_one_of(row.type, {-1, 255}) ? t_ip_domain().type : byte(row.type);
    // Country 0 takes the system-wide `country`.
    domain.country = byte(row.country == 0 ? country : row.country);
    domain.facility2 = row.facility2;
    domain.facility3 = row.facility3;
    domain.IntraD_VCA = byte(row.IntraD_VCA);
    domain.ExtraD_VCA = byte(row.ExtraD_VCA);
    domain.fax_TranspIntra = byte(row.fax_TranspIntra);
    domain.fax_TranspExtra = byte(row.fax_TranspExtra);
    domain.WB_Allowed_Intra_Dom = byte(row.WB_Allowed_Intra_Dom);
    domain.WB_Allowed_Inter_Dom = byte(row.WB_Allowed_Inter_Dom);
    domain.qoscat = byte(row.qoscat);
    domain.qos_ip_record = byte(row.qos_ip_record);
    domain.Dom_maxVConnex = row.Dom_maxVConnex;
    domain.Tandem_Primary_Dom = row.Tandem_Primary_Dom;
    domain.Tandem_CAC_Factor = row.Tandem_CAC_Factor;
    domain.contact_number = row.contact_number;
    domain.calling_number = conv_char_en_isdnmcdu(row.calling_number);
    domain.sup_calling_number = conv_char_en_isdnmcdu(row.sup_calling_number);
    domain.trunkgrp_id = row.trunkgrp_id;
    domain.backup_ip_addr = address_in_system_family(row.backup_ip_addr);
    // Tells a text that is no address from a blank one. ipdomainadd::after_loading reports the
    // first and accepts the second.
    domain.backup_unreadable = !domain.backup_ip_addr.is_set() && !sup_blank(row.backup_ip_addr).empty();
}

bool ipdomain::load_one_row() {
    t_ip_domain &domain = dom_ip_tab[row.domain_id];
    copy_columns(domain);

    std::string zone;
    convertTimezoneName(row.time_zone_id, zone);
    // Domains with the same converted zone name share one slot, so a zone is loaded and its
    // updates are scheduled only for the first of them.
    int slot = findUsedIndex(zone);
    if (slot < 0) {
        slot = findFirstFreeId();
        if (slot == max_time_zones) {
            // The table is full: the domain is reported but still loaded, with the system zone.
            sgnalinc_data_inconsistent("IPDOMAIN", "function", "Load_TimeZone",
                                       {{"IP domain Id", row.domain_id}, {"MAX TIME ZONES", max_time_zones}});
            slot = system_zone_slot;
        } else if (!load_zone(slot, zone)) {
            // The row ends here, before its survivability block and its passive server; the
            // columns copied above stay.
            return true;
        } else if (!schedule_updates(slot)) {
            return false;
        }
    }
    domain.time_zone = byte(slot);

    if (row.SIP_SurviMode == 1) {
        // load_survivability fills this block later and reports a SIP_SURVI row whose domain has
        // none. When memory is short the row still goes on.
        domain.pt_SIP_SurviParam = cSIP_SurviParam::createRemanent();
        if (domain.pt_SIP_SurviParam == nullptr) no_memory_for("pt_SIP_SurviParam");
    }
    return attach_to_passive_server(domain);
}

bool ipdomain::attach_to_passive_server(const t_ip_domain &domain) const {
    int server;
    // `server` has no value until this call answers true. A backup address that is no passive
    // server is normal here; whether it is acceptable at all is judged once the addresses are
    // loaded.
    if (!isScsAddressRecorded(domain.backup_ip_addr, &server)) return true;
    if (tab_ScsAddress[server]->add_ipdomain(row.domain_id)) return true;
    sgnalinc_data_inconsistent("IPDOMAIN", "function", "add_ipdomain",
                               {{"IP domain Id", row.domain_id}, {"PCS index", server}});
    return false;
}

bool ipdomain::after_loading() {
    if (!Call_Server() && cql_getScsNumber() > 0)
        sgnalinc_data_inconsistent("SCSADDR", "V620 Cpu => No PCS", -1);
    return true;
}

// Loads IPDOMADDR into dom_entry_ip_tab, one entry per row, and then checks the backup addresses
// of the domains against the entries. It therefore needs the domains loaded.
class ipdomainadd : public table2remanent<ipdomainaddr_table> {
  public:
    ipdomainadd() : table2remanent({"IPDOMADDR", at_most, 5000}) {}

  private:
    bool init_remanents() override {
        // Buckets and slots are emptied together; an index left in a bucket would later point at
        // whatever entry takes that slot.
        init_dom_ip_h_tab();
        dom_entry_ip_tab = {};
        return true;
    }
    bool load_one_row() override;
    void catch_one_row() override { sgnalinc_longjmp("IPDOMADDR", "IP domain Id", row.domain_id); }
    bool after_loading() override;

    // The next free slot. The slots below it are filled, which lets after_loading dereference them
    // without a test.
    int entries_ = 0;
};

// An IPv4 address of zeros is neither an address nor a mask.
bool is_usable(const t_IP_Address &address) {
    return address.is_set() && (address.is_IPv6() || std::ranges::any_of(address.bytes(), std::identity()));
}

// What is no valid range or subnet is taken as a host. An entry without a high address ends where it begins,
// a subnet at its last address.
t_ip_domain_entry classified(t_ip_domain_entry entry) {
    const bool readable = entry.low.is_set() && is_usable(entry.mask);
    entry.type = readable ? type_sequence(entry.low, entry.high, entry.mask) : sequence_host;
    // Compares with the entries inserted so far, so the order of the rows matters: of two that
    // overlap in one subnet the earlier keeps its type and the later becomes a host. The entry
    // itself must not be inserted yet, or it would clash with its own start.
    if (entry.type != sequence_host && valide_sequence(entry.low, entry.high, entry.mask) != sequence_valid)
        entry.type = sequence_host;
    if (!entry.high.is_set()) {
        entry.high = entry.low;
        if (entry.type == sequence_subnet) entry.high.get_ip_high_address(entry.mask);
    }
    return entry;
}

bool ipdomainadd::load_one_row() {
    const t_ip_domain_entry read{address_in_system_family(row.ipaddress_low),
                                 address_in_system_family(row.ipaddress_high),
                                 address_in_system_family(row.ipaddress_mask), sequence_host,
                                 static_cast<std::uint16_t>(row.domain_id)};
    // Only reports: the row is loaded all the same, and classified makes a host of it if the low
    // address or the mask is unusable. An empty high address is allowed.
    if (!is_usable(read.low) || !is_usable(read.mask) ||
        !(is_usable(read.high) || *row.ipaddress_high == '\0'))
        sgnalinc_data_inconsistent("IPDOMADDR", "Domain number", row.domain_id,
                                   {{"Bad IP address"}, {row.ipaddress_low}});
    // A reference to the slot, so that the assignment below fills the table itself.
    t_ip_domain_entry *&entry = dom_entry_ip_tab[entries_];
    entry = newtel<t_ip_domain_entry>();
    if (entry == nullptr) {
        sgnalinc_newtel("IPDOMADDR", "pointer", "tempo_domain_ptr");
        // entries_ has not moved, so the next row tries the same slot again and no gap arises.
        return true;
    }
    *entry = classified(read);
    // Comes after the entry is complete, because its buckets are computed from the low address and
    // the mask.
    insert_ip_entry(entries_++);
    return true;
}

bool ipdomainadd::after_loading() {
    // One bit per domain, set when one of the domain's own entries spans its backup address. An
    // entry with a domain number outside dom_ip_tab is passed over before it can index the table
    // or the set.
    std::bitset<spare_ip_domain + 1> holds_its_backup;
    for (int i = 0; i < entries_; ++i) {
        const t_ip_domain_entry &entry = *dom_entry_ip_tab[i];
        if (dom_ip_tab.contains(entry.domain) &&
            ip_addr_in_the_range(dom_ip_tab[entry.domain].backup_ip_addr, entry.low, entry.high))
            holds_its_backup.set(entry.domain);
    }
    for (int number = 0; number <= spare_ip_domain; ++number) {
        const t_ip_domain &domain = dom_ip_tab[number];
        // A readable backup address must lie in its own domain or belong to a recorded passive
        // server. A domain without one is not reported.
        if (domain.backup_unreadable || (domain.backup_ip_addr.is_set() && !holds_its_backup[number] &&
                                         !isScsAddressRecorded(domain.backup_ip_addr)))
            sgnalinc_data_inconsistent("IPDOMAIN", "cause", "Wrong backup IP address",
                                       {{"Domain number", number}});
    }
    return true;
}

void load_survivability(const domain_qevsip_table &row) {
    cSIP_SurviParam *survival = dom_ip_tab[row.domainId].pt_SIP_SurviParam;
    // The block exists only if the domain's IPDOMAIN row had SIP_SurviMode 1 and memory was found
    // for it.
    if (survival == nullptr)
        return sgnalinc_data_inconsistent("SIP_SURVI", "IP domain Id", row.domainId,
                                          {{"Domain not in Survivability Mode"}});
    // Read as IPv4 whatever the system's family, unlike the addresses of the other two tables.
    survival->dns_address = ipv4_address(row.sip_dns_addr);
    survival->domain_name = row.sip_domain_name;
    survival->auth_realm = row.sip_auth_realm;
    survival->proxy_address = row.sip_proxy_addr;
    survival->proxy_port = row.sip_proxy_port;
    survival->transport_mode = byte(row.sip_transport_mode);
}

}  // namespace

// Must run before the two loaders below, which read the backup addresses and the survivability
// blocks that it stores.
void ini_ipdomain() { ipdomain().run(); }
// Each run uses a new object, so entries_ starts at 0 again along with the emptied table.
void ini_ipdomainaddr() { ipdomainadd().run(); }

void ini_domain_qevsip() {
    domain_qevsip_table row;
    load_rows(
        row, "SIP_SURVI", [&] { load_survivability(row); },
        [&] { sgnalinc_longjmp("SIP_SURVI", "IP Domain Id", row.domainId); });
}
