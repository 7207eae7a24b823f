/*
 * Checks how versions are read, which file a language or class gets for each model, and when a
 * station counts as lacking it. The two list tests write small files under a temporary root, fill
 * a list from them, and then question it by user and set type. After that they note a file in a
 * station and ask again, to see that the answer changes. The order matters within a test, as later
 * checks build on the list and the station left by earlier ones.
 */
#include "terminals/phones/phone_files.h"

#include <gtest/gtest.h>

#include "check/general_data.h"
#include "support/printed.h"
#include "support/temporary_root.h"
#include "terminals/phones/phone_classes.h"
#include "terminals/ralpost.h"

namespace {

// The offsets and the size must agree with those in read_header. The zero bytes around the texts
// end them.
std::string phone_file_content(const std::string &version, const std::string &models = "") {
    std::string content(256, '\0');
    content.replace(27, version.size(), version);
    content.replace(112, models.size(), models);
    return content;
}

// A file without a valid version gives its name and a trailing space, which tells it from no file
// at all.
std::string name_for(const phone_file_list &list, int user, typterm set) {
    const downloadable_file *file = list.file_for(user, set);
    return file == nullptr ? "" : file->name + ' ' + file->version.text();
}

// A station with a set of model C.
struct phone_station : zdpost_tel {
    phone_station() : zdpost_tel() {
        typterm_set = 151;
        pt_rall = newtel<ralpost>();
        pt_rall->pt_ral_qev = ralpost_qev::createRemanent(typterm_set);
    }
};

TEST(phone_files, a_version_has_three_numbers) {
    EXPECT_EQ(t_file_version("4.08.09").numbers(), (std::array{4, 8, 9}));
    EXPECT_LT(t_file_version("4.9.0"), t_file_version("4.10.0"));
    EXPECT_STREQ(get_version_str("cust-bells-4.1.0"), "4.1.0");
    EXPECT_EQ(get_version_str("cust-"), nullptr);
    // The first two exceed the limits 9 and 99, "4.1.2x" has a rest after the third number, and
    // "-1.0.0" fails for its sign.
    for (const char *text : {"", "10.00.00", "4.100.00", "4.1", "4.1.", "4.1.2x", "-1.0.0"})
        EXPECT_EQ(t_file_version(text).text(), "") << text;
}

TEST(phone_files, a_set_gets_the_texts_of_its_language) {
    temporary_root root;
    displang_ISO2[0] = "eng-GB";
    displang_ISO2[1] = "fra-FR";
    root.write("/KRV3bin/downbin/eng-J3x5", phone_file_content("4.00.00"));
    root.write("/KRV3bin/downbin/eng-J335", phone_file_content("4.01.00"));
    // J315 is row 0 of the models, before the first localised one, so this file is not listed.
    root.write("/KRV3bin/downbin/fra-J315", phone_file_content("4.01.00"));
    set_Local_Files_List();
    EXPECT_EQ(name_for(qev_local_files, 0, 149), "eng-J3x5 4.00.00");
    EXPECT_EQ(name_for(qev_local_files, 0, 151), "eng-J335 4.01.00");
    EXPECT_EQ(name_for(qev_local_files, 0, 147), "") << "a set without texts of its own";
    EXPECT_EQ(name_for(qev_local_files, 1, 147), "");

    phone_station station;
    // The station must come out at display language 0, the only one here with a file for set 151.
    station.langue = 1;
    usaglang[usaglang.lowest()].display_language = 0;
    EXPECT_TRUE(qev_local_files.GetLocalFileUpdatedInfo(&station));
    EXPECT_FALSE(qev_local_files.GetLocalFileUpdatedInfo(&station)) << "it has the file now";
    station.pt_rall->pt_ral_qev->localisation.version = "4.00.00";
    EXPECT_NE(qev_local_files.HasNewLocalFile(&station), nullptr);
    EXPECT_NE(printed_by([] {
                  qev_local_files.dump();
              }).find("|    0      |     eng-J3x5    |.|X|X|.|X|   4.00.00   |\n"),
              std::string::npos);
}

TEST(phone_files, customisation_follows_the_class_of_service) {
    temporary_root root;
    p_qev_phone_cos.allocate(0, phone_classes - 1);
    for (int cos : {3, 4}) p_qev_phone_cos[cos].MelodyFile = "bells";
    p_qev_phone_cos[5].MelodyFile = "../x";
    // "AD" gives bits 0 and 4. The download of the same name is hidden, so its "ABCD" does not
    // help set 149, which is model B.
    root.write("/KRV3ext/client/bin/cust-bells-J3x5", phone_file_content("1.00.00", "AD"));
    root.write("/KRV3bin/downbin/cust-bells-J3x5", phone_file_content("9.00.00", "ABCD"));
    // This text is no version, yet the file is listed and serves model C.
    root.write("/KRV3bin/downbin/cust-bells-J335", phone_file_content("none"));
    set_Custom_Files_List();
    EXPECT_EQ(qev_custom_files.files().size(), 2U);
    for (int cos : {3, 4}) {
        EXPECT_EQ(name_for(qev_custom_files, cos, 153), "cust-bells-J3x5 1.00.00");
        EXPECT_EQ(name_for(qev_custom_files, cos, 151), "cust-bells-J335 ");
        EXPECT_EQ(name_for(qev_custom_files, cos, 149), "");
    }
    EXPECT_EQ(name_for(qev_custom_files, 5, 153), "");
    EXPECT_EQ(qev_custom_files.file_exist("cust-bells-J3x5")->origin, file_origin::client_directory);
    // Classes 3 and 4 share the entry: bits 3 and 4 make 0x18.
    EXPECT_NE(printed_by([] {
                  qev_custom_files.dump();
              }).find("| 0x0018 |       cust-bells-J3x5|X|.|.|.|X|      1.00.00   |\n"),
              std::string::npos);

    phone_station station;
    station.pt_rall->pt_ral_qev->PhoneCosId = 3;
    const downloadable_file *file = qev_custom_files.HasNewCustomFile(&station);
    ASSERT_NE(file, nullptr);
    QevCustomFiles::setFileInfoInTerm(*file, &station);
    EXPECT_EQ(qev_custom_files.HasNewCustomFile(&station), nullptr);
    // The list is not filled again, so it still offers cust-bells-J335, which the station holds.
    // The answer changes because "horns" does not begin with "bells".
    p_qev_phone_cos[3].MelodyFile = "horns";
    EXPECT_NE(qev_custom_files.HasNewCustomFile(&station), nullptr) << "its class has another customisation";
}

}  // namespace
