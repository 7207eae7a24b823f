/*
 * Checks how a directory of voice files is scanned, logged and cleaned, and how new files reach
 * the standby processor. The fixture gives a temporary root with the database, the delivery
 * directory and /usr/bin. Apart from the test of names, the tests put whole, damaged or empty
 * files there, call the manager and compare its result, the status bits and what is left on disk.
 */
#include "texts/voice_directory.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "support/printed.h"
#include "support/temporary_root.h"
#include "texts/wav_file.h"

namespace {

using namespace std::string_literals;

const std::string database = voice_database_directory, delivered = new_voice_files_directory;

struct voice_directory : testing::Test, temporary_root {
    voice_directory() {
        for (const std::string &directory : {database, delivered, "/usr/bin"s})
            std::filesystem::create_directories(path(directory));
    }
    // The file is complete, since close adds checksum and memo. An ASSERT that fails here leaves
    // only this function: the test goes on.
    static void record(const std::string &name, int format = wav_a_law) {
        Wavfile file;
        ASSERT_TRUE(file.create(name, format) && file.add_data("audio") && file.close());
    }
    smMngr manager;
    flist files;
    int status = 0;
};

TEST_F(voice_directory, names) {
    int id;
    voice_name_kind kind;
    // 5999 is last_submessage and thus the highest id; a line end behind the name is tolerated.
    ASSERT_TRUE(parse_number("5999_a_1^\n", &id, &kind));
    EXPECT_EQ(id, 5999);
    EXPECT_EQ(kind, name_with_suffix);
    ASSERT_TRUE(parse_number("0__", &id, &kind));
    EXPECT_EQ(kind, plain_name);
    for (const char *name : {"012_a", "12_A", "12_a.wav", "6000_a", "12_", "12_^", "_a", "12", "12a_b",
                             "1_a^^", "", "99999999999_a"})
        EXPECT_FALSE(parse_number(name, &id, &kind)) << name;
}

TEST_F(voice_directory, a_current_file_replaces_only_its_own_plain_form) {
    // Both long names of 12 agree in their first 15 characters, a_very_long_nam, which is all that
    // an SmNode keeps. The check has to compare whole names, or 12_a_very_long_name_2 would go as
    // well.
    for (const char *name :
         {"12_a_very_long_name_1", "12_a_very_long_name_1^", "12_a_very_long_name_2", "7_other"})
        record(database + name);
    smMap map;
    ASSERT_EQ(manager.get_list_of_db_submsg_id(map), sm_done);
    EXPECT_EQ(map.size(), 2u);
    EXPECT_EQ(map[7], std::vector{"7_other"s});

    manager.id = 12;
    ASSERT_EQ(manager.db_sanity_check(files, &status), sm_done);
    EXPECT_EQ(status, 0);
    ASSERT_EQ(files.size(), 2u);
    EXPECT_TRUE(files.begin()->current);
    EXPECT_FALSE(file_exist(database + "12_a_very_long_name_1"));
    EXPECT_TRUE(file_exist(database + "12_a_very_long_name_2"));

    record(database + "12_later");
    write(database + "12_later^", "");
    manager.db_sanity_check(files, &status);
    // Four files give three entries: 12_later and 12_later^ share one.
    EXPECT_EQ(files.size(), 3u);
    EXPECT_TRUE(file_exist(database + "12_later")) << "the current one is cut short";
    record(database + "12_later^", wav_four_bits);
    manager.db_sanity_check(files, &status);
    EXPECT_TRUE(file_exist(database + "12_later")) << "the current one cannot be played";
    std::filesystem::remove_all(path(database));
    EXPECT_EQ(manager.db_sanity_check(files, &status), sm_no_directory);
}

TEST_F(voice_directory, faults_are_logged_once_for_a_file) {
    record(database + "3_a^");
    write(database + "3_b^", "damaged");
    std::filesystem::create_directory(path(database + "3_c"));
    write(delivered + "3_a", "damaged");
    record(delivered + "3_d");
    manager.id = 3;
    Log log;
    // Without an open log the faults do not pass for logged, so the next call still writes them.
    EXPECT_EQ(manager.db_sanity_check(files, &status, &log), sm_not_logged);

    ASSERT_TRUE(log.open("faults"));
    ASSERT_EQ(manager.db_sanity_check(files, &status, &log), sm_done);
    // 3_b^ is both a second current file and damaged. Both show in the status, but the log gets a
    // single entry for it.
    EXPECT_EQ(status, several_current_files | unopened_file | inconsistent_file);
    ASSERT_EQ(manager.db_file_transfer_check(files, &status, &log), sm_done);
    EXPECT_EQ(files.size(), 4u);
    EXPECT_EQ(files.find("3_a")->transfer_faults, inconsistent_file);

    // 26 bytes: the id in two, the name in sixteen filled up with zeros, step and error in two
    // each, then four of 0xff.
    const auto entry = [](char name, char step, char error) {
        return "\3\0"s + name + std::string(15, '\0') + step + '\0' + error + "\0\xff\xff\xff\xff"s;
    };
    EXPECT_EQ(read("faults"), entry('a', 0, 0) + entry('b', 0, 0) + entry('c', 0, 1) + entry('a', 1, 2));
}

TEST_F(voice_directory, only_valid_new_files_stay_and_are_copied) {
    for (const char *name : {"3_a", "3_b^", "-oProxy"}) write(delivered + name, "");
    sm_result result = sm_done;
    EXPECT_EQ(printed_by([&] { result = manager.copy_new_files_on_standby_cpu(); }),
              "ERROR 251 : FILE No 00  errno=2 info3=6\n");
    EXPECT_EQ(result, sm_not_copied);

    // The script notes its arguments and exits with 1; sm_done is expected all the same, as the
    // exit status does not enter the result. The single line noted shows that names with a suffix
    // or a leading dash are not handed over.
    write("/usr/bin/scp", "#!/bin/sh\necho \"$@\" >>copied; exit 1\n");
    std::filesystem::permissions(path("/usr/bin/scp"), std::filesystem::perms::owner_all);
    EXPECT_EQ(manager.copy_new_files_on_standby_cpu(), sm_done);
    EXPECT_EQ(read("copied"), path(delivered) + "3_a twincpu:" + delivered + "3_a\n");

    manager.delete_all_files_with_an_invalid_name(delivered);
    EXPECT_TRUE(file_exist(delivered + "3_a"));
    // The suffix is valid in the database but not on a delivered file.
    EXPECT_FALSE(file_exist(delivered + "3_b^") || file_exist(delivered + "-oProxy"));
    manager.delete_all_files_in_directory(delivered);
    EXPECT_TRUE(std::filesystem::is_empty(path(delivered)));
}

}  // namespace
