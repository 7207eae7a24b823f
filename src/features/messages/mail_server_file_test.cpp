#include "features/messages/mail_server_file.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "features/voice_mail.h"
#include "schema/boards.h"
#include "schema/ip.h"
#include "support/printed.h"
#include "support/test_database.h"

namespace {

namespace fs = std::filesystem;

// An exchange with a twin CPU, whose voice-mail server "mail" keeps in `received` what it is sent.
struct mail_server_file : testing::Test, test_database {
    mail_server_file() : test_database{"SCSADDR", "HARDCONF"} {
        scsaddr_table servers;
        hardconf_table boards;
        load_rows(servers, "SCSADDR", [] { return true; });
        load_rows(boards, "HARDCONF", [] { return true; });
        setenv("KRV3_HOST_NAME", "thiscpu", 1);
        data_for_monitel.duplicated_cpu = true;
        program("ping", "test ! -e is_down");
        program("scp", "cp \"$1\" received");
        program("ssh", "test ! -e refuses");
    }
    ~mail_server_file() override {
        unsetenv("KRV3_HOST_NAME");
        data_for_monitel.duplicated_cpu = false;
        owu_status = owu_none;
    }

    void program(const std::string &name, const std::string &command) const {
        write("/usr/bin/" + name, "#!/bin/sh\n" + command + "\n");
        fs::permissions(path("/usr/bin/" + name), fs::perms::owner_all);
    }
    // What the server is sent by one check.
    std::string sent() const {
        fs::remove("received");
        update_mail_server_file("mail");
        return read("received");
    }
};

std::string lines(const std::string &first, const std::string &second, const std::string &server) {
    return "callserver1=" + first + "\n" + (second.empty() ? "" : "callserver2=" + second + "\n") +
           "owu=" + server + "\n";
}

TEST_F(mail_server_file, keeps_what_the_host_table_cannot_tell) {
    const std::string debian = "127.0.0.1 localhost\n127.0.1.1 thiscpu\n::1 localhost\n",
                      mail = "10.1.0.9 mail\n", twin = "10.1.0.2 twincpu\n",
                      right = lines("10.1.0.1", "10.1.0.2", "10.1.0.9");
    const struct {
        const char *what;
        std::string hosts, before, after;
        bool is_sent = true, has_twin = true;
    } cases[] = {
        {"all is known", "10.1.0.1 localhost\n" + twin + mail, lines("10.1.0.3", "10.1.0.4", "10.1.0.9"),
         right},
        {"this CPU has loopback addresses only", debian + twin + mail, right, right},
        {"a new server", debian + mail, lines("10.1.0.1", "10.1.0.2", "10.1.0.8"), right},
        {"no name of the twin", "10.1.0.1 localhost\n" + mail, right, right},
        {"a loopback address of the twin", "10.1.0.1 localhost\n127.0.0.1 twincpu\n" + mail, right, right},
        {"no twin", "10.1.0.1 localhost\n" + mail, right, lines("10.1.0.1", "", "10.1.0.9"), true, false},
        {"lines with the ends of another system", debian + mail,
         "callserver1=10.1.0.1\r\ncallserver2=10.1.0.2\r\nowu=10.1.0.9\r\n", right},
        {"the server would call itself", debian + mail, "", lines("127.0.0.1", "", "10.1.0.9"), false},
        {"the server is this host", "10.1.0.1 localhost\n127.0.1.1 mail\n", lines("10.1.0.1", "", "10.1.0.1"),
         lines("10.1.0.1", "", "10.1.0.1"), false},
        {"from the twin CPU, whose name is known", debian + "10.1.0.1 twincpu\n" + mail, right,
         lines("10.1.0.2", "10.1.0.1", "10.1.0.9")},
        {"from the twin CPU, whose name is not known", "10.1.0.2 localhost\n" + mail, right,
         lines("10.1.0.2", "10.1.0.1", "10.1.0.9")},
        {"both lines are the twin's", debian + twin + mail, lines("10.1.0.2", "10.1.0.2", "10.1.0.9"),
         lines("127.0.0.1", "10.1.0.2", "10.1.0.9"), false},
        {"both lines are this CPU's", "10.1.0.1 localhost\n" + mail,
         lines("10.1.0.1", "10.1.0.1", "10.1.0.9"), lines("10.1.0.1", "", "10.1.0.9")},
        {"the server is this host by the address that the file knows", debian + twin + "10.1.0.1 mail\n",
         lines("10.1.0.1", "10.1.0.2", "10.1.0.1"), lines("10.1.0.1", "10.1.0.2", "10.1.0.1"), false},
        {"the server is this host, and the file a former one's", debian + "127.0.1.1 mail\n",
         lines("10.1.0.1", "10.1.0.2", "10.1.0.1"), lines("127.0.0.1", "10.1.0.2", "127.0.1.1"), false},
    };
    for (const auto &each : cases) {
        write("/etc/hosts", each.hosts);
        write("owu.cfg", each.before);
        fs::remove("owu.cfg.sent");
        data_for_monitel.duplicated_cpu = each.has_twin;
        EXPECT_EQ(sent(), each.is_sent ? each.after : "") << each.what;
        EXPECT_EQ(read("owu.cfg"), each.after) << each.what;
    }

    // Its boards do not tell whether there is a twin.
    write("/etc/hosts", "10.1.0.1 localhost\n" + mail);
    write("owu.cfg", right);
    data_for_monitel.duplicated_cpu = false;
    insert("HARDCONF", "crystal", {"1"});
    hardconf_table board;
    printed_by([&] { load_rows(board, "HARDCONF", [] { return false; }); });
    sent();
    EXPECT_EQ(read("owu.cfg"), right);

    // What cannot be read may be right.
    fs::remove("owu.cfg");
    fs::create_symlink("owu.cfg", "owu.cfg");
    sent();
    EXPECT_TRUE(fs::is_symlink("owu.cfg"));
}

TEST_F(mail_server_file, is_sent_until_it_has_arrived) {
    const std::string right = lines("10.1.0.1", "10.1.0.2", "10.1.0.9");
    write("/etc/hosts", "10.1.0.1 localhost\n10.1.0.2 twincpu\n10.1.0.9 mail\n");
    write("owu.cfg", right);
    write("owu.cfg.unsent", "");  // of an earlier version
    write("is_down", "");
    EXPECT_EQ(sent(), "");
    fs::remove("is_down");
    write("refuses", "");
    EXPECT_EQ(sent(), right);
    fs::remove("refuses");
    EXPECT_EQ(sent(), right) << "nobody could read it there";
    EXPECT_EQ(sent(), "") << "the server has it";
    EXPECT_FALSE(fs::exists("owu.cfg.unsent"));

    fs::remove("owu.cfg");
    EXPECT_EQ(sent(), right) << "somebody wants it anew";

    // As on a full disk: what has arrived could not be noted, and each check would send it.
    fs::remove("owu.cfg.sent");
    fs::create_directory("owu.cfg.sent");
    EXPECT_EQ(sent(), "");
}

}  // namespace
