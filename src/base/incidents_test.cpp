/*
 * Checks the exact text that each kind of incident prints, down to double spaces and the space
 * before the newline. Both tests walk through a table of calls, run each through printed_by and
 * compare the result with the expected line. The first covers numbers, files, tables and payloads,
 * the second the lines that name a row. A change to a text, a format or a table's name in the code
 * under test shows up here.
 */
#include "base/incidents.h"

#include <gtest/gtest.h>

#include <functional>

#include "support/printed.h"

namespace {

TEST(incidents, print_their_line) {
    // Bytes that are not set stay zero, so that the counter in 28 to 31 reads 01 00 00 ab, and the
    // 11 in byte 52 is the low byte of a number.
    t_infos_inc fault("inidonpo");
    fault.bytes[28] = 0x01;
    fault.bytes[31] = 0xab;
    fault.bytes[52] = 11;
    t_infos_inc download("AB");
    download.bytes[4] = 3;
    download.bytes[5] = 12;
    // The zero in byte 8 ends this text after one character, which the line pads to four.
    download.bytes[7] = 'o';
    download.bytes[24] = 2;
    // Longer than the 63 characters a payload keeps, so that the expected line has seven digits
    // fewer.
    const std::string long_number(70, '7');

    // Some calls hold fault, download and long_number by reference; these must live until the loop
    // below has run.
    const struct {
        std::function<void()> report;
        const char *line;
    } cases[] = {
        {[] { report_file_error("TEMPOS", 2, file_operation::open); },
         "ERROR 251 : FILE TEMPOS errno=2 open\n"},
        {[] { report_file_error(276, 0, file_operation::long_line); },
         "ERROR 251 : FILE No 276  errno=0 line too long\n"},
        {[] { sgnalinc(2, incident_file, 279, 2, -1); }, "ERROR 251 : FILE TEMPOS errno=2 info3=-1\n"},
        {[] { report_unreadable(271); }, "ERROR 2651 : ERROR READING SYSOPT info3=0\n"},
        {[] { report_no_memory(-1); }, "ERROR 2657 : MEMORY ALLOCATION FAILURE No -01  info3=-1\n"},
        {[] { sgnalinc(2, incident_w148_wrong_crystal, 0, -1, -1); },
         "ERROR 1280 : W148 coupler registred in a wrong crystal appli=0 -1 -1\n"},
        {[] { sgnalinc(4, incident_remote_extensions_full, 70000, -1, -1); }, "ERROR 5900 : 70000 -1 -1\n"},
        {[] { sgnalinc(2, incident_translator_problem, 1, 2, 3); }, "ERROR 2671 : 1 2 3\n"},
        {[&] { sgnalinc_trad(incident_translator_problem, long_number.c_str()); },
         "ERROR 2671 : TRANSLATOR PROBLEM for mcdu "
         "777777777777777777777777777777777777777777777777777777777777777\n"},
        {[&] { sgnalinc(2, incident_exception, fault); },
         "ERROR 2675 : EXCEPTION 11, function inidonpo, PC = 0x010000ab\n"},
        {[&] { sgnalinc(3, incident_phone_file, download); },
         "ERROR 1411 : KTXA Dow: file AB   ope 3, format error 12 errno 2 (o   )\n"},
        {[] { sgnalinc_trad(incident_overflow_loop, "12"); }, "ERROR 253 : 49 50 0 0 0 0 0 0 0 0 0 0\n"},
        {[] { sendinci(4, incident_yrd_no_circuit, "server 1"); }, ""},
    };
    for (const auto &c : cases) EXPECT_EQ(printed_by(c.report), c.line);
}

TEST(incidents, name_the_row) {
    // The first case shows the three kinds of detail: 70000 cut to 4464, a name without a value,
    // and an empty detail that prints nothing. ENTBASCU2 comes out as ENTBASCUL2 because the line
    // is composed from the table's number, not from the name that was passed.
    const struct {
        std::function<void()> report;
        const char *line;
    } cases[] = {
        {[] {
             sgnalinc_data_inconsistent("KEYBOARD", "nulog", 12, {{"invalid key", 70000}, {"last_key"}, {}});
         },
         "ERROR 4351 : DATA INCONSISTENCY, Table KEYBOARD, nulog=12 invalid key=4464 last_key \n"},
        {[] {
             sgnalinc_data_inconsistent("IPDOMAIN", "", "Wrong backup IP address", {{"Domain number", 7}});
         },
         "ERROR 4351 : DATA INCONSISTENCY, Table IPDOMAIN, cause=Wrong backup IP address Domain number=7 \n"},
        {[] { sgnalinc_data_inconsistent("POSTE", "numan", "1\nERROR 1 : \x1b[2J"); },  // a text of a row
         "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, numan=1\\x0aERROR 1 : \\x1b[2J \n"},
        {[] { sgnalinc_data_inconsistent("SCSADDR", "V620 Cpu => No PCS", -1, -1, -1); },
         "ERROR 4351 : DATA INCONSISTENCY, Table SCSADDR, V620 Cpu => No PCS=-1 \n"},
        {[] { sgnalinc_data_inconsistent(418, "Inval type", 5, 2, 3); },
         "ERROR 4351 : DATA INCONSISTENCY, Table LANGGUIDE, Inval type=5 2 3 \n"},
        {[] { sgnalinc_longjmp("ENTBASCU2", "", "text"); },
         "ERROR 4352 : INSTANCE EXCEPTION, Table ENTBASCUL2, text \n"},
        {[] { sgnalinc_newtel_pointer("pt_menu"); },
         "ERROR 4353 : LACK OF MEMORY, Table No -01 , pointer=pt_menu \n"},
        {[] {
             sgnalinc_WinNT_error("VPNCANAL", "", "B_CHANNEL not allowed", {{"node", 3}});
         },
         "ERROR 2699 : NT INCOMPATIBILITY, Table VPNCANAL, cause=B_CHANNEL not allowed node=3 \n"},
    };
    for (const auto &c : cases) EXPECT_EQ(printed_by(c.report), c.line);
}

}  // namespace
