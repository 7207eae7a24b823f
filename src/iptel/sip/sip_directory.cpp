#include "iptel/sip/sip_directory.h"

#include <strings.h>

#include "base/trace.h"

namespace {

template <class Result>
Result traced(Result result, const char *name) {
    Trace("%s", name);
    return result;
}

base_string<101> qualified_host_name() {
    base_string<101> name = gateway_sip.URL_inst_hostname;
    name += ".";
    return name += gateway_sip.DNS_localDomName;
}

}  // namespace

void t_sipdict_tbl::init() {
    for (const auto &[key, entry] : by_number_) freetel(entry);
    *this = {};
}

t_sipdict_rec *t_sipdict_tbl::get_url(const sip_number &number, std::uint8_t alias) const {
    const auto found = alias == any_alias ? by_number_.lower_bound({number.digits, 0})
                                          : by_number_.find({number.digits, alias});
    return found != by_number_.end() && found->first.first == number.digits ? found->second : nullptr;
}

t_sipdict_rec *t_sipdict_tbl::get_mcdu(const sip_text &name, const sip_text &domain) const {
    const auto found = by_url_.find({name.c_str(), domain.c_str()});
    if (found != by_url_.end()) return found->second;
    if (cmp_to_local_domain(domain.c_str()) != 0) return nullptr;
    for (auto url = by_url_.lower_bound({name.c_str(), ""}); url != by_url_.end() && name == url->first.first;
         ++url)
        if (cmp_to_local_domain(url->first.second.c_str()) == 0) return url->second;
    return nullptr;
}

sipdict_result t_sipdict_tbl::add(const sip_number &number, std::uint8_t alias, const sip_text &name,
                                  const sip_text &domain, std::uint8_t origin, std::uint8_t type) {
    if (is_full()) return SIPDICT_FULL;
    if (get_url(number, alias) != nullptr) return traced(SIPDICT_MCDU_EXIST, "SIPDICT_MCDU_EXIST");
    if (get_mcdu(name, domain) != nullptr) return traced(SIPDICT_URL_EXIST, "SIPDICT_URL_EXIST");
    t_sipdict_rec *entry = newtel<t_sipdict_rec>();
    if (entry == nullptr) return SIPDICT_NO_MEMORY;
    *entry = {number, alias, name, domain, origin, type, false};
    by_url_[{name.c_str(), domain.c_str()}] = by_number_[{number.digits, alias}] = entry;
    return SIPDICT_OK;
}

sipdict_result t_sipdict_tbl::set(const sip_number &number, std::uint8_t alias, const sip_text &name,
                                  const sip_text &domain, std::uint8_t type) {
    t_sipdict_rec *entry = get_url(number, alias);
    if (entry == nullptr) return traced(SIPDICT_MCDU_NOT_FOUND, "SIPDICT_MCDU_NOT_FOUND");
    const auto former = by_url_.find({entry->url_name.c_str(), entry->url_domain.c_str()});
    if (former == by_url_.end()) return traced(SIPDICT_URL_NOT_FOUND, "SIPDICT_URL_NOT_FOUND old");
    if (get_mcdu(name, domain) != nullptr) return traced(SIPDICT_URL_EXIST, "SIPDICT_URL_EXIST");
    by_url_.erase(former);
    by_url_[{name.c_str(), domain.c_str()}] = entry;
    entry->url_name = name;
    entry->url_domain = domain;
    entry->sipType = type;
    return SIPDICT_OK;
}

sipdict_result t_sipdict_tbl::del(const sip_number &number, std::uint8_t alias) {
    t_sipdict_rec *entry = get_url(number, alias);
    if (entry == nullptr) return traced(SIPDICT_MCDU_NOT_FOUND, "SIPDICT_MCDU_NOT_FOUND");
    if (by_url_.erase({entry->url_name.c_str(), entry->url_domain.c_str()}) == 0)
        return traced(SIPDICT_URL_NOT_FOUND, "SIPDICT_URL_NOT_FOUND");
    by_number_.erase({number.digits, entry->alias});
    freetel(entry);
    return SIPDICT_OK;
}

void t_sipdict_tbl::del_all(const sip_number &number) {
    if (del(number, 0) != SIPDICT_OK) return;
    while (get_url(number, any_alias) != nullptr && del(number, any_alias) == SIPDICT_OK) continue;
}

void t_sipauth_tbl::init() {
    for (const auto &[key, entry] : by_number_) freetel(entry);
    by_number_.clear();
}

sipauth_result t_sipauth_tbl::add(const sip_number &number, std::string_view password) {
    if (is_full()) return SIPAUTH_FULL;
    if (by_number_.contains(number.digits)) return traced(SIPAUTH_MCDU_EXIST, "SIPAUTH_MCDU_EXIST");
    t_sipauth_rec *entry = newtel<t_sipauth_rec>();
    if (entry == nullptr) return SIPAUTH_NO_MEMORY;
    *entry = {number, password};
    by_number_[number.digits] = entry;
    return SIPAUTH_OK;
}

sipauth_result t_sipauth_tbl::set(const sip_number &number, std::string_view password) {
    const auto found = by_number_.find(number.digits);
    if (found == by_number_.end()) return traced(SIPAUTH_MCDU_NOT_FOUND, "SIPAUTH_MCDU_NOT_FOUND");
    found->second->password = password;
    return SIPAUTH_OK;
}

sipauth_result t_sipauth_tbl::del(const sip_number &number) {
    const auto taken = by_number_.extract(number.digits);
    if (!taken) return traced(SIPAUTH_MCDU_NOT_FOUND, "SIPAUTH_MCDU_NOT_FOUND");
    freetel(taken.mapped());
    return SIPAUTH_OK;
}

sipauth_result t_sipauth_tbl::get_login(const sip_number &number, std::string &login,
                                        std::string &password) const {
    const auto found = by_number_.find(number.digits);
    const t_sipdict_rec *url = sip_dictionnary.get_url(number);
    if (found == by_number_.end() || url == nullptr) return SIPAUTH_MCDU_NOT_FOUND;
    login = calcul_login(url->url_name, url->url_domain);
    password = found->second->password.c_str();
    return SIPAUTH_OK;
}

std::string get_URLdomain(int gateway) {
    const sip_external_gateway *record = record_at(sip_extgw, gateway);
    if (record == nullptr) return "";
    const std::string_view url = record->URL_domain;
    return std::string(url.substr(url.find('@') + 1));
}

int cmp_to_local_domain(const char *name, int gateway) {
    const auto is = [name](const auto &own) { return strcasecmp(name, own.c_str()) == 0; };
    if (is(gateway_sip.URL_inst_domain) || is(gateway_sip.URL_inst_hostname) ||
        (record_at(sip_extgw, gateway) != nullptr && is(get_URLdomain(gateway))))
        return 0;
    return strcasecmp(name, qualified_host_name().c_str());
}

sipdict_result Global_get_mcdu(const sip_text &name, const sip_text &domain, BTYRQ_abpqmcdu_TA1D *number) {
    const t_sipdict_rec *entry = sip_dictionnary.get_mcdu(name, domain);
    *number = entry != nullptr ? entry->mcdu : BTYRQ_abpqmcdu_TA1D{};
    return entry != nullptr ? SIPDICT_OK : SIPDICT_MCDU_NOT_FOUND;
}

std::string calcul_login(std::string_view name, std::string_view domain) {
    const bool own = gateway_sip.URL_inst_domain == domain || gateway_sip.URL_inst_hostname == domain ||
                     qualified_host_name() == domain;
    return own ? std::string(name) : std::string(name).append("@").append(domain);
}

int getOldAlias(const sip_number &number) {
    constexpr std::uint8_t last_alias = 14;
    for (std::uint8_t alias = 1; alias <= last_alias; ++alias)
        if (sip_dictionnary.get_url(number, alias) == nullptr) return alias;
    return -1;
}
