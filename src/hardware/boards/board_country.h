// The country whose signalling a board follows. An exchange may have media gateways in other countries.
#pragma once

// 0 stands for the country of the system.
int get_board_country(int crystal, int coupler);
int get_mg_country(int crystal, int coupler);
int get_cr_country(int crystal);
int get_domain_country(int domain);

bool isAMediaGatewayMultiCountry(int crystal);
