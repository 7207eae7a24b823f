#include "runtime/patch_loader.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "support/printed.h"
#include "support/temporary_root.h"

namespace fs = std::filesystem;

// What the patches replace. Optimised builds align every function in this way.
[[gnu::weak, gnu::noinline, gnu::aligned(16)]] int tariff(int zone) { return zone; }
[[gnu::weak, gnu::noinline, gnu::aligned(16)]] int surcharge(int zone) { return zone * 2; }

namespace {

// A host with patches of the versions 1 to 3.
class patch_loader : public ::testing::Test {
  protected:
    void SetUp() override {
        install("/KRV3bin/patches/first.so", 1);
        install("/KRV3bin/patches/second.so", 2);
        install("/KRV3bin/patches/unsound.so", 3);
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

    void configure(const std::string &lines) { root.write("/KRV3bin/patches/exchange.conf", lines); }

    // Starts the program with this configuration; what it says on standard error.
    std::string start_with(const std::string &lines) {
        configure(lines);
        return printed_by([&] { __init_patch("/usr/bin/exchange"); }, stderr);
    }

    temporary_root root;
};

TEST_F(patch_loader, replaces_functions_of_the_running_program_and_withdraws_the_last_patch) {
    EXPECT_EQ(start_with("# corrections\n\n/KRV3bin/patches/first.so\n"), "");
    EXPECT_EQ(tariff(7), 107);
    EXPECT_EQ(surcharge(7), 1007);

    configure("/KRV3bin/patches/first.so\n/KRV3bin/patches/second.so\n");
    patch_pass();
    EXPECT_EQ(tariff(7), 207);
    EXPECT_EQ(surcharge(7), 2007);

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
          "/KRV3bin/patches/open/first.so", "/KRV3bin/patches/writable.so", "/KRV3bin/patches/missing.so"}) {
        EXPECT_NE(start_with(entry).find("refused"), std::string::npos) << entry;
        EXPECT_EQ(tariff(7), 7) << entry;
    }
    EXPECT_NE(root.read("/KRV3bin/patches/patcher.log").find(" - exchange("), std::string::npos);
}

TEST_F(patch_loader, takes_all_new_patches_or_none) {
    root.write("/KRV3bin/patches/damaged.so", "no library");
    const struct {
        const char *lines, *said;
        int tariff;
    } cases[] = {
        {"/KRV3bin/patches/second.so\n/KRV3bin/patches/first.so\n",
         "patch version 1 is lower than last applied patch 2", 7},
        {"/KRV3bin/patches/first.so\n/KRV3bin/patches/damaged.so\n",
         "dlopen of /KRV3bin/patches/damaged.so failed", 7},
        {"/KRV3bin/patches/first.so\n/KRV3bin/patches/unsound.so\n", "function 3 cannot be replaced", 7},
        {"/KRV3bin/patches/first.so\nno patch\n/KRV3bin/patches/second.so\n", "", 107},
    };
    for (const auto &each : cases) {
        const std::string said = start_with(each.lines);
        EXPECT_NE(said.find(each.said), std::string::npos) << said;
        EXPECT_EQ(tariff(7), each.tariff) << each.lines;
    }
}

TEST_F(patch_loader, logs_its_steps_while_asked_to) {
    EXPECT_EQ(start_with(""), "");
    EXPECT_FALSE(fs::exists(root.path("/KRV3bin/patches/patcher.log")));
    root.write("/KRV3bin/patches/exchange.dotrace", "");
    fs::create_directories(root.path("/usr2/patches"));
    EXPECT_EQ(start_with("/KRV3bin/patches/first.so\n"), "");
    EXPECT_NE(root.read("/usr2/patches/exchange.maps").find("/KRV3bin/patches/first.so\n"),
              std::string::npos);
    const std::string log = root.read("/KRV3bin/patches/patcher.log");
    for (const char *step :
         {"----- exchange -----", "0 patch already applied and 1 patches in conf file", "old=0x"})
        EXPECT_NE(log.find(step), std::string::npos) << step;
}

}  // namespace
