// Options of the exchange: numbers and texts.
#include "forge/defaults/domains.h"
#include "sql/sql.h"

namespace {

// A database that already encrypts without authentication goes on doing so.
int keep_authentication_of_encryption() {
    std::int32_t unauthenticated = 0;
    if (sql1("SELECT COUNT(*) FROM CRYPGEN WHERE tls_authent_SRTP = 0;", {}, &unauthenticated) != 0 ||
        unauthenticated == 0)
        return 0;
    return sql1("UPDATE SYSOPT SET value = 1 WHERE instance = 420;");
}

}  // namespace

const domain_defaults system_options_defaults = {
    .tables =
        {
            {"sysopt",
             "SYSOPT",
             {
                 "0..346 384 385 387 388 399 404 406 407 418 420 426 427 455 463, 0",
                 "also 0 1 4 8 10 13 26 29 37 44 47 48 50 52 55 61 67 68 88 90 101 105 111 112 115 "
                 "117 122 127 132 135 138 142..144 152 155 157 158 160 165 171 173 209 214 215 217 "
                 "219 227 231 235 243 250 265 266 271 294 296 300..302 328 332 384 387 388 404 407 "
                 "418 426, value=1",
                 "also 33 137 150 163 260 280, value=2",
                 "also 86 110 193 427, value=3",
                 "also 98, value=4",
                 "also 335, value=5",
                 "also 3, value=6",
                 "also 84 85 108 109 166 167 195 233, value=7",
                 "also 64 74, value=8",
                 "also 12 72 276 330, value=10",
                 "also 162, value=15",
                 "also 192 211 212, value=20",
                 "also 213 232 287 329, value=30",
                 "also 176, value=31",
                 "also 130, value=32",
                 "also 153 197, value=40",
                 "also 134, value=46",
                 "also 53 54, value=75",
                 "also 199, value=99",
                 "also 164, value=100",
                 "also 28, value=111",
                 "also 288, value=120",
                 "also 174, value=180",
                 "also 204, value=200",
                 "also 123, value=255",
                 "also 148 149, value=256",
                 "also 83 107 177, value=1024",
                 "also 308, value=1428",
                 "also 106, value=32000",
                 "also 69 161, value=32512",
                 "also 240, value=32513",
                 "also 58 97 178 216 333 385, value=-1",
                 // Where a country has its own.
                 "US HK JP: also 11, value=1",
                 "US: also 29, value=0",
                 "US: also 43 49 140 180 182 201, value=1",
                 "IL IT: also 128, value=1",
                 "MA: also 266, value=0",
                 "UK IE: also 284, value=1",
                 "IT CN BR NZ AS AU: also 289, value=1",
                 "HK US JP CN: also 331, value=1",
             },
             by_country_of_database,
             keep_authentication_of_encryption},
            {"sysstropt", "SYSSTROPT", {"0, 2, 2, 8, ''"}},
        },
};
