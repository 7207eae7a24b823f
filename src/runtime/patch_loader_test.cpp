#include "runtime/patch_loader.h"

#include <gtest/gtest.h>

#include <csignal>
#include <filesystem>

#include "runtime/patch_log.h"
#include "runtime/process_kind.h"
#include "support/call_server_recorder.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace fs = std::filesystem;

// What the patches replace, and a function that reads like the first. They are called within their own file,
// as most functions of the programs are.
int tariff(int zone) {
    int price = 0;
    for (const char digit : std::to_string(zone)) price = 10 * price + (digit - '0');
    return price;
}
int night_tariff(int zone) {
    int price = 0;
    for (const char digit : std::to_string(zone)) price = 10 * price + (digit - '0');
    return price;
}
int surcharge(int zone) { return zone > 0 ? zone * 2 : -zone; }

namespace {

void end_with_tariff() {
    int (*volatile patched)(int) = tariff;
    _exit(patched(7));
}

// A host with patches of the versions 1 to 3.
class patch_loader : public ::testing::Test {
  protected:
    void SetUp() override {
        install("/KRV3bin/patches/first.so", 1);
        install("/KRV3bin/patches/second.so", 2);
        install("/KRV3bin/patches/unsound.so", 3);
        fs::create_directories(root.path("/usr2/patches"));
        for (const char *folder : {"", "/KRV3bin", "/KRV3bin/patches"})
            permissions(fs::path(root.path(folder)), fs::perms(0755));
        ASSERT_EQ(tariff(7), 7);
    }

    void TearDown() override {
        configure("");
        for (int patch = 0; patch < 2; ++patch) patch_pass();
        EXPECT_EQ(tariff(7), 7) << "a patch stayed";
    }

    void install(const std::string &path, int version) {
        const fs::path built = fs::canonical("/proc/self/exe").parent_path() /
                               ("libtariff_patch_" + std::to_string(version) + ".so");
        create_directories(fs::path(root.path(path)).parent_path());
        copy_file(built, root.path(path));
        permissions(fs::path(root.path(path)), fs::perms(0644));
    }

    void configure(const std::string &lines) { root.write("/KRV3bin/patches/" + program + ".conf", lines); }

    // Starts the program with this configuration; what it says on standard error.
    std::string start_with(const std::string &lines) {
        configure(lines);
        return printed_by([&] { __init_patch(("/usr/bin/" + program).c_str()); }, stderr);
    }

    temporary_root root;
    std::string program = "exchange";
};

TEST_F(patch_loader, replaces_functions_of_the_running_program_and_withdraws_the_last_patch) {
    EXPECT_EQ(start_with("# corrections\n\n/KRV3bin/patches/first.so\n"), "");
    EXPECT_EQ(tariff(7), 107);
    EXPECT_EQ(surcharge(7), 1007);
    EXPECT_EQ(night_tariff(7), 7);

    configure("/KRV3bin/patches/first.so\n/KRV3bin/patches/second.so\n");
    for (const char *pass : {"with a new patch", "with nothing new"}) {
        patch_pass();
        EXPECT_EQ(tariff(7), 207) << pass;
        EXPECT_EQ(surcharge(7), 2007) << pass;
    }

    configure("/KRV3bin/patches/first.so\n");
    patch_pass();
    EXPECT_EQ(tariff(7), 107);
    configure("");
    patch_pass();
    EXPECT_EQ(tariff(7), 7);
    EXPECT_EQ(surcharge(7), 14);
}

TEST_F(patch_loader, loads_nothing_that_others_could_have_put_there) {
    install("/tmpd/foreign/KRV3bin/patches/first.so", 1);
    fs::create_symlink(root.path("/tmpd/foreign/KRV3bin/patches/first.so"),
                       root.path("/KRV3bin/patches/link.so"));
    install("/KRV3bin/patches/open/first.so", 1);
    permissions(fs::path(root.path("/KRV3bin/patches/open")), fs::perms(0777));
    install("/KRV3bin/patches/writable.so", 1);
    permissions(fs::path(root.path("/KRV3bin/patches/writable.so")), fs::perms(0666));
    for (const char *entry :
         {"/tmpd/foreign/KRV3bin/patches/first.so",
          "/KRV3bin/patches/../../tmpd/foreign/KRV3bin/patches/first.so", "/KRV3bin/patches/link.so",
          "/KRV3bin/patches/open/first.so", "/KRV3bin/patches/writable.so"}) {
        EXPECT_NE(start_with(entry).find("refused"), std::string::npos) << entry;
        EXPECT_EQ(tariff(7), 7) << entry;
    }
    EXPECT_NE(root.read("/KRV3bin/patches/patcher.log").find(" - exchange("), std::string::npos);
}

TEST_F(patch_loader, takes_all_new_patches_or_none) {
    root.write("/KRV3bin/patches/damaged.so", "no library");
    const struct {
        std::string lines, said;
        int tariff;
    } cases[] = {
        {"/KRV3bin/patches/second.so\n/KRV3bin/patches/first.so\n",
         "patch version 1 is lower than last applied patch 2", 7},
        {"/KRV3bin/patches/first.so\n/KRV3bin/patches/damaged.so\n",
         "dlopen of /KRV3bin/patches/damaged.so failed", 7},
        {"/KRV3bin/patches/missing.so\n",
         "dlopen of /KRV3bin/patches/missing.so failed: No such file or directory\n", 7},
        {"/KRV3bin/patches/first.so\n/KRV3bin/patches/unsound.so\n", "function 3 cannot be replaced", 7},
        {"/KRV3bin/patches/" + std::string(240, '/') + "first.so\n",
         "entry 1 of /KRV3bin/patches/exchange.conf is too long", 7},
        {"/KRV3bin/patches/first.so\nno patch\n/KRV3bin/patches/second.so\n", "", 107},
    };
    for (const auto &each : cases) {
        const std::string said = start_with(each.lines);
        EXPECT_NE(said.find(each.said), std::string::npos) << said;
        EXPECT_EQ(tariff(7), each.tariff) << each.lines;
    }
}

TEST_F(patch_loader, lets_a_patch_call_an_earlier_one_and_tells_the_exchange) {
    install("/KRV3bin/patches/calling.so", 4);
    call_server_recorder exchange;
    before_patches_hook = [] { EXPECT_EQ(tariff(7), 7); };
    after_patches_hook = [] { EXPECT_EQ(tariff(7), 57); };
    EXPECT_EQ(start_with("/KRV3bin/patches/first.so\n/KRV3bin/patches/calling.so\n"), "");
    before_patches_hook = after_patches_hook = nullptr;
    EXPECT_EQ(tariff(7), 57);

    const auto events = exchange.sent("ipcSend");
    ASSERT_EQ(events.size(), 2U);
    constexpr char applied[] =
        "\0\0\x28\0\6b\xFF\xFF\xFF\xFF\5\0\x1C\0\6\0\x09\0\0\0\2\0\x80\x08"
        "exchange\0\0\0\0\0\0\0";
    EXPECT_EQ(events[1].bytes, std::string(applied, sizeof applied));
}

TEST_F(patch_loader, reports_a_failed_pass_and_what_the_exchange_refuses) {
    call_server_recorder exchange;
    exchange.status["ipcTarget"] = -4;
    exchange.status["ipcSend"] = -3;
    const std::string said = start_with("/KRV3bin/patches/missing.so\n");
    for (const char *line :
         {"Group_Initialize (106): bad ipcTarget, status=-4\n", "(6): bad ipcSend, status=-3\n"})
        EXPECT_NE(said.find(line), std::string::npos) << said;
    EXPECT_EQ(record_of(exchange.sent("ipcSend").at(0)).get<std::uint16_t>(22), 2177);
    EXPECT_TRUE(exchange.sent("uiSite").empty());
}

TEST_F(patch_loader, looks_again_when_a_resident_program_is_signalled) {
    for (const char *name : {"exchange", "mao"}) {
        program = name;
        start_with("");
        configure("/KRV3bin/patches/first.so\n");
        std::raise(SIGRTMIN + 7);
        EXPECT_EQ(tariff(7), 7) << "not inside the handler";
        patch_pass_if_asked();
        EXPECT_EQ(tariff(7), program == "mao" ? 107 : 7);
    }
}

TEST_F(patch_loader, has_a_thread_for_the_passes_of_a_threaded_program_and_outlasts_its_end) {
    program = "mao";
    root.write("/KRV3bin/patches/mao.dotrace", "");
    EXPECT_EXIT(
        {
            std::atexit(end_with_tariff);
            this_process = process_kind::multi;
            start_with("");
            configure("/KRV3bin/patches/first.so\n");
            std::raise(SIGRTMIN + 7);
            for (int waited = 0; waited < 6000 && !fs::exists(root.path("/usr2/patches/mao.maps")); ++waited)
                usleep(10000);
            std::exit(0);
        },
        testing::ExitedWithCode(107), "");
    EXPECT_NE(root.read("/KRV3bin/patches/patcher.log").find("closing handle"), std::string::npos);
}

TEST_F(patch_loader, keeps_two_former_logs) {
    for (const char *content : {"first", "second", "third"}) {
        root.write("/KRV3bin/patches/patcher.log", content);
        rotate_patch_log();
    }
    EXPECT_EQ(root.read("/KRV3bin/patches/patcher.log.1"), "third");
    EXPECT_EQ(root.read("/KRV3bin/patches/patcher.log.2"), "second");
}

TEST_F(patch_loader, logs_its_steps_while_asked_to) {
    EXPECT_EQ(start_with(""), "");
    EXPECT_FALSE(fs::exists(root.path("/KRV3bin/patches/patcher.log")));
    root.write("/KRV3bin/patches/exchange.dotrace", "");
    EXPECT_EQ(start_with("/KRV3bin/patches/first.so\n"), "");
    EXPECT_NE(root.read("/usr2/patches/exchange.maps").find("/KRV3bin/patches/first.so\n"),
              std::string::npos);
    const std::string log = root.read("/KRV3bin/patches/patcher.log");
    for (const char *step : {"----- exchange -----", "0 patch already applied and 1 patches in conf file",
                             "registered new patch 0", "old=0x", "original code { "})
        EXPECT_NE(log.find(step), std::string::npos) << step;
}

}  // namespace
