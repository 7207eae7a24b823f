#include "hardware/boards/board_country.h"

#include "check/general_data.h"
#include "check/system_options.h"
#include "hardware/coupler.h"
#include "hardware/rack.h"
#include "iptel/ip_domains.h"

namespace {

bool is_place_of_board(int crystal, int coupler) {
    return OK_index_varcpl(crystal, coupler) && coupler < last_coupler;
}

}  // namespace

bool isAMediaGatewayMultiCountry(int crystal) {
    return systemOption[option_several_countries] != 0 && IsAMediaGateway(crystal);
}

int get_domain_country(int domain) {
    return dom_ip_tab.contains(domain) ? dom_ip_tab[domain].country : country;
}

int get_mg_country(int crystal, int coupler) {
    if (!is_place_of_board(crystal, coupler)) return country;
    const cpl_param *board = varcpl[crystal][coupler].pt_param;
    if (board != nullptr && board->country != 0) return board->country;
    return get_domain_country(rack_table[crystal].rack_domain);
}

int get_cr_country(int crystal) {
    const int main = IsAMediaGateway(crystal) ? rack_table[crystal].mg_main_rack : -1;
    return isAMediaGatewayMultiCountry(main) ? get_mg_country(main, 0) : country;
}

int get_board_country(int crystal, int coupler) {
    if (!is_place_of_board(crystal, coupler)) return country;
    const coupleur &board = varcpl[crystal][coupler];
    const int own = board.pt_rack != nullptr    ? board.pt_rack->country
                    : board.pt_hvk != nullptr   ? board.pt_hvk->country
                    : board.pt_param != nullptr ? board.pt_param->country
                                                : 0;
    return own == 0 && isAMediaGatewayMultiCountry(crystal) ? get_cr_country(crystal) : own;
}
