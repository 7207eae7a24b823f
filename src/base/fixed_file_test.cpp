#include "base/fixed_file.h"

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <csignal>
#include <filesystem>

#include "base/host_path.h"
#include "support/temporary_root.h"

namespace {

using std::int16_t, std::int32_t, std::uint16_t;
using namespace std::string_literals;

TEST(fixed_record, fields_lie_at_their_places_with_the_low_byte_first) {
    fixed_record record(20);
    record.put<int16_t>(1, -2);
    record.put<int32_t>(3, 0x01020304);
    record.put<float>(7, -1.0F);
    record.put<int16_t>(11, {1, 256});
    EXPECT_EQ(record.bytes(), "\0\xFE\xFF\x04\x03\x02\x01\0\0\x80\xBF\x01\0\0\x01\0\0\0\0\0"s);
    EXPECT_EQ(record.get<int16_t>(1), -2);
    EXPECT_EQ(record.get<int32_t>(3), 0x01020304);
    EXPECT_EQ(record.get<float>(7), -1.0F);
}

TEST(fixed_record, a_text_never_exceeds_its_capacity) {
    fixed_record record(8, 0xFF);
    record.put_text(0, 4, "ABCDEF");
    EXPECT_EQ(record.bytes(), "\4\0ABCD\xFF\xFF"s);
    record.put_text(0, 4, "X");
    EXPECT_EQ(record.bytes(), "\1\0X\0\0\0\xFF\xFF"s);
    record.put<uint16_t>(0, 0x8000 | 500);  // a damaged length
    EXPECT_EQ(record.text(0, 4), "X\0\0\0"s);
}

TEST(fixed_record, a_field_outside_traps) {
    fixed_record record(8);
    for (std::size_t offset : {std::size_t{5}, std::size_t{8}, ~std::size_t{0}}) {
        fault what;
        EXPECT_FALSE(run_guarded([&] { record.get<int32_t>(offset); }, what)) << offset;
    }
}

TEST(fixed_file, a_short_file_fills_only_its_part_of_the_record) {
    temporary_root root;
    root.write("SITACC.dat", "ab");
    fixed_record record(4, 'x');
    EXPECT_EQ(read_file("SITACC.dat", record), 2);
    EXPECT_EQ(record.bytes(), "abxx");
    EXPECT_EQ(read_file("MISSING.dat", record), -1);
    EXPECT_EQ(errno, ENOENT);
}

TEST(fixed_file, creating_never_touches_a_file_that_is_there) {
    temporary_root root;
    EXPECT_EQ(create_file("/KRV3data/mao/A.dat", "first"), 0);
    const pid_t killed = fork();
    if (killed == 0) _exit(0);
    waitpid(killed, nullptr, 0);
    std::filesystem::create_hard_link("A.dat", "A.dat.unfinished" + std::to_string(killed));
    EXPECT_EQ(create_file("A.dat", "second"), EEXIST);
    EXPECT_EQ(root.read("A.dat"), "first");
    EXPECT_EQ(std::filesystem::hard_link_count("A.dat"), 1u) << "what its killed maker left is gone";
}

TEST(fixed_file, other_users_get_no_rights_to_a_new_file_of_the_database_and_a_replaced_one_keeps_its_own) {
    temporary_root root;
    const auto mode_of = [&](const char *path) {
        struct stat now {};
        stat(host_path(path).c_str(), &now);
        return now.st_mode & 0777;
    };
    EXPECT_EQ(replace_file("A.dat", "first"), 0);
    EXPECT_EQ(mode_of("A.dat"), 0640U);  // the umask is 022
    EXPECT_EQ(create_file("/KRV3data/mao/B.dat", "first"), 0);
    EXPECT_EQ(mode_of("B.dat"), 0640U);
    EXPECT_EQ(replace_file("/KRV3dyn/tmp/option.init", "first"), 0);
    EXPECT_EQ(mode_of("/KRV3dyn/tmp/option.init"), 0644U);

    chmod("A.dat", 0604);
    EXPECT_EQ(replace_file("A.dat", "second"), 0);
    EXPECT_EQ(root.read("A.dat"), "second");
    EXPECT_EQ(mode_of("A.dat"), 0604U);
    EXPECT_EQ(create_file("C.dat", "", "A.dat"), 0);  // an older database, open to all
    EXPECT_EQ(mode_of("C.dat"), 0600U);
}

TEST(fixed_file, what_root_makes_in_a_database_belongs_to_its_owner) {
    if (geteuid() != 0) GTEST_SKIP() << "only root can be somebody else";
    constexpr uid_t owner = 65534;
    temporary_root root;
    ASSERT_EQ(chown(".", owner, owner), 0);
    const int errors[] = {create_file("created", ""), replace_file("replaced", "")};
    for (const int error : errors) EXPECT_EQ(error, 0);
    for (const char *name : {"created", "replaced"}) {
        struct stat now;
        ASSERT_EQ(stat(name, &now), 0);
        EXPECT_EQ(now.st_uid, owner) << name;
        EXPECT_EQ(now.st_gid, owner) << name;
    }
}

TEST(fixed_file, a_full_disk_leaves_the_former_state) {
    temporary_root root;
    root.write("OLD.dat", "old");
    rlimit former{};
    getrlimit(RLIMIT_FSIZE, &former);
    const rlimit full{100, former.rlim_max};
    std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &full);
    const std::string bytes(5000, 'n');
    const int created = create_file("NEW.dat", bytes), replaced = replace_file("OLD.dat", bytes);
    setrlimit(RLIMIT_FSIZE, &former);
    std::signal(SIGXFSZ, SIG_DFL);

    EXPECT_EQ(created, EFBIG);
    EXPECT_EQ(replaced, EFBIG);
    EXPECT_EQ(root.read("OLD.dat"), "old");
    const std::filesystem::directory_iterator left(".");
    EXPECT_EQ(std::distance(begin(left), end(left)), 1) << "only the old file may remain";
}

}  // namespace
