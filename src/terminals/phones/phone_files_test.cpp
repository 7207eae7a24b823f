#include "terminals/phones/phone_files.h"

#include <gtest/gtest.h>

#include "support/temporary_root.h"
#include "terminals/phones/phone_classes.h"

namespace {

std::string phone_file_content(const std::string &version, const std::string &models = "") {
    std::string content(256, '\0');
    content.replace(27, version.size(), version);
    content.replace(112, models.size(), models);
    return content;
}

std::string name_for(const phone_file_list &list, int user, typterm set) {
    const downloadable_file *file = list.file_for(user, set);
    return file == nullptr ? "" : file->name + ' ' + file->version.text;
}

TEST(phone_files, a_version_has_three_numbers) {
    EXPECT_EQ(file_version("4.08.09").order, 40809);
    for (const char *text : {"", "10.00.00", "4.100.00", "4.1", "4.1.", "4.1.2x", "-1.0.0"})
        EXPECT_EQ(file_version(text).text, "") << text;
}

TEST(phone_files, a_set_gets_the_texts_of_its_language) {
    temporary_root root;
    displang_ISO2[0] = "eng-GB";
    displang_ISO2[1] = "fra-FR";
    root.write("/KRV3bin/downbin/eng-J3x5", phone_file_content("4.00.00"));
    root.write("/KRV3bin/downbin/eng-J335", phone_file_content("4.01.00"));
    root.write("/KRV3bin/downbin/fra-J315", phone_file_content("4.01.00"));
    set_Local_Files_List();
    EXPECT_EQ(name_for(qev_local_files, 0, 149), "eng-J3x5 4.00.00");
    EXPECT_EQ(name_for(qev_local_files, 0, 151), "eng-J335 4.01.00");
    EXPECT_EQ(name_for(qev_local_files, 0, 147), "") << "a set without texts of its own";
    EXPECT_EQ(name_for(qev_local_files, 1, 147), "");

    phone_file held{"eng-J335", "4.01.00"};
    EXPECT_EQ(qev_local_files.new_file_for(0, 151, held), nullptr);
    held.version = "4.00.00";
    EXPECT_NE(qev_local_files.new_file_for(0, 151, held), nullptr);
}

TEST(phone_files, customisation_follows_the_class_of_service) {
    temporary_root root;
    p_qev_phone_cos.allocate(0, phone_classes - 1);
    for (int cos : {3, 4}) p_qev_phone_cos[cos].MelodyFile = "bells";
    p_qev_phone_cos[5].MelodyFile = "../x";
    root.write("/KRV3ext/client/bin/cust-bells-J3x5", phone_file_content("1.00.00", "AD"));
    root.write("/KRV3bin/downbin/cust-bells-J3x5", phone_file_content("9.00.00", "ABCD"));
    root.write("/KRV3bin/downbin/cust-bells-J335", phone_file_content("none"));
    set_Custom_Files_List();
    EXPECT_EQ(qev_custom_files.files().size(), 2U);
    for (int cos : {3, 4}) {
        EXPECT_EQ(name_for(qev_custom_files, cos, 153), "cust-bells-J3x5 1.00.00");
        EXPECT_EQ(name_for(qev_custom_files, cos, 151), "cust-bells-J335 ");
        EXPECT_EQ(name_for(qev_custom_files, cos, 149), "");
    }
    EXPECT_EQ(name_for(qev_custom_files, 5, 153), "");
}

}  // namespace
