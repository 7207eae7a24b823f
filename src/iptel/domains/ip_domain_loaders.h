// The steps that fill the IP domains.
#pragma once

// Step: reads IPDOMAIN and fills dom_ip_tab, the managed time zones and the domains of the passive call
// servers. Needs those servers and the country.
void ini_ipdomain();

// Step: reads IPDOMADDR and fills dom_entry_ip_tab, then checks that each backup address is a passive call
// server or lies in its own domain. Needs the domains.
void ini_ipdomainaddr();

// Step: reads SIP_SURVI and fills the records of the domains that are in survivability mode.
void ini_domain_qevsip();
