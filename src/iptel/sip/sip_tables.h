// The steps that fill what iptel/sip_gateway.h and sip_directory.h keep, and the changes that the management
// makes to it.
#pragma once

#include <string>

#include "iptel/sip_gateway.h"

// Step: reads SIPGWSYST and fills gateway_sip, starts the writer of the SIP name servers, and checks the
// gateway's trunk group in TRK_GRP_OVW.
void ini_sipgwsyst();
// Step: reads SIPDICT and fills sip_dictionnary. Needs gateway_sip.
void ini_sipdict();
// Step: reads SIPAUTH and fills sip_authentification.
void ini_sipauth();
// Step: reads COUNTCOD and fills country_code; of two codes of which one begins the other, the first counts.
void ini_country_code();
// Step: reads SIPROXY and fills sip_proxy.
void ini_siproxy();
// Step: reads SIPREG and fills sip_registrar.
void ini_sipreg();
// Step: reads SIPEXTGW and fills sip_extgw and sip_pool; a pool keeps its first two gateways.
void ini_sipextgw();
// Step: reads TRUSTIPAD and fills list_trusted_ip_ad.
void ini_trustipad();
// Step: reads QUARIPAD and fills list_Quaranted_ip_ad.
void ini_quaripad();

// Reports a gateway whose trunk group is missing or is none for SIP.
void check_tg();

// Starts write_sip_dns, and shows what it says; without a domain or a first server, to erase what it wrote.
// False when it is not started, which it is not for a text that is no domain name or no address.
bool exec_resolve_adns_file(const std::string &domain, const std::string &first_server,
                            const std::string &second_server);

// Insertion appends; deletion takes the first such address and is false when there is none.
void insert_trustipad(const std::string &address);
void insert_quaripad(const std::string &address);

// Asked by the running exchange.
bool delete_trustipad(const std::string &address);
bool delete_quaripad(const std::string &address);

// Writes the installation's names into SIPGWSYST; the caller commits. False also for a character that no host
// name has.
bool update_host_in_sipgwsyst(const std::string &domain, const std::string &hostname);

// Takes a gateway off its server route, which is emptied when it was the last user.
void rstservroute_one(sip_external_gateway &gateway);

void dump_gateway_sip();  // on standard output
