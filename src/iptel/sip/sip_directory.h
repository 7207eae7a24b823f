// Which SIP address (URL) belongs to which directory number, and the password with which a number registers.
//
// A number may have several URLs, told apart by their alias; a URL has one number. The exchange's own domain
// names (cmp_to_local_domain) count as one, as it knows them when it is asked.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <utility>

#include "base/digits.h"
#include "iptel/sip_gateway.h"

// A directory number, as a record or as its text.
struct sip_number : BTYRQ_abpqmcdu_TA1D {
    sip_number(const BTYRQ_abpqmcdu_TA1D &number) : sip_number(text_of(number).c_str()) {}
    sip_number(const char *text) : BTYRQ_abpqmcdu_TA1D(conv_char_en_mcdu(text)) {}
};

constexpr std::size_t most_sip_entries = 10240;  // in each of the two tables
constexpr std::uint8_t any_alias = 255;          // in a search

enum sipdict_result : int {
    SIPDICT_OK,
    SIPDICT_NO_MEMORY,
    SIPDICT_FULL,  // even for an entry that would be refused otherwise
    SIPDICT_MCDU_NOT_FOUND,
    SIPDICT_URL_NOT_FOUND,
    SIPDICT_MCDU_EXIST,
    SIPDICT_URL_EXIST,
};

struct t_sipdict_rec {
    BTYRQ_abpqmcdu_TA1D mcdu;
    std::uint8_t alias;
    sip_text url_name, url_domain;
    std::uint8_t origin, sipType;  // as the management gives them
    bool audit_flag;
};

// Names and domains count with their first 50 characters. Entries are remanent memory and stay where they are
// until they are deleted.
class t_sipdict_tbl {
  public:
    void init();
    bool is_full() const { return by_number_.size() >= most_sip_entries; }

    sipdict_result add(const sip_number &number, std::uint8_t alias, const sip_text &name,
                       const sip_text &domain, std::uint8_t origin, std::uint8_t type);
    t_sipdict_rec *get_url(const sip_number &number, std::uint8_t alias = 0) const;  // the entry, or null

    // Asked by the running exchange.
    t_sipdict_rec *get_mcdu(const sip_text &name, const sip_text &domain) const;
    // Gives an entry a URL that no entry has, itself included.
    sipdict_result set(const sip_number &number, std::uint8_t alias, const sip_text &name,
                       const sip_text &domain, std::uint8_t type);
    sipdict_result del(const sip_number &number, std::uint8_t alias);
    void del_all(const sip_number &number);  // nothing for a number without alias 0

  private:
    using number_key = std::pair<decltype(sip_number::digits), std::uint8_t>;

    std::map<number_key, t_sipdict_rec *> by_number_;
    std::map<std::pair<std::string, std::string>, t_sipdict_rec *> by_url_;  // by name, then domain
};
inline t_sipdict_tbl sip_dictionnary;

enum sipauth_result : int {
    SIPAUTH_OK,
    SIPAUTH_NO_MEMORY,
    SIPAUTH_FULL,
    SIPAUTH_MCDU_NOT_FOUND,
    SIPAUTH_MCDU_EXIST = 5,
};

struct t_sipauth_rec {
    BTYRQ_abpqmcdu_TA1D mcdu;
    base_string<10> password;  // secret
};

class t_sipauth_tbl {
  public:
    void init();
    bool is_full() const { return by_number_.size() >= most_sip_entries; }

    sipauth_result add(const sip_number &number, std::string_view password);

    // Asked by the running exchange.
    sipauth_result set(const sip_number &number, std::string_view password);
    sipauth_result del(const sip_number &number);

    // The number needs a password here and alias 0 in sip_dictionnary.
    sipauth_result get_login(const sip_number &number, std::string &login, std::string &password) const;

  private:
    std::map<decltype(sip_number::digits), t_sipauth_rec *> by_number_;
};
inline t_sipauth_tbl sip_authentification;

std::string get_URLdomain(int gateway);  // of an external gateway; empty when there is none

// 0 when a domain name, in either case, is one of the exchange's own or that of the external gateway.
int cmp_to_local_domain(const char *name, int gateway = no_external_gateway);

// Asked by the running exchange.
// The number that an incoming URL calls. SIPDICT_MCDU_NOT_FOUND, and an empty number, when there is none.
sipdict_result Global_get_mcdu(const sip_text &name, const sip_text &domain, BTYRQ_abpqmcdu_TA1D *number);

// The name alone in one of the exchange's own domains, spelt exactly so; else "name@domain".
std::string calcul_login(std::string_view name, std::string_view domain);

// The first alias from 1 to 14 under which a number has no URL; -1 when it has all.
int getOldAlias(const sip_number &number);
