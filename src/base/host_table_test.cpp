#include "base/host_table.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "base/settings.h"
#include "support/temporary_root.h"

namespace {

TEST(host_table, finds_names_and_addresses_in_the_file_below_the_root_alone) {
    temporary_root root;
    root.write("/etc/hosts",
               "# 10.0.0.9 exchange\n::1 exchange\nnonsense exchange\n10.1.2.3\tcs Exchange # main\n"
               "10.1.2.4 exchange\n10.1.2.30 last");
    const char *const cases[][2] = {{"cs", "10.1.2.3"},
                                    {"exchange", "10.1.2.3"},
                                    {"last", "10.1.2.30"},
                                    {"10.9.9.9", "10.9.9.9"},
                                    {"main", ""},
                                    {"c", ""},
                                    {"", ""},
                                    {"localhost", ""}};
    for (const auto &[name, address] : cases) EXPECT_EQ(address_in_host_table(name), address) << name;
    EXPECT_EQ(name_in_host_table("10.1.2.3"), "cs");
    EXPECT_EQ(name_in_host_table("10.0.0.9"), "");
}

TEST(host_table, this_cpu_is_its_alias_or_else_the_local_host) {
    temporary_root root;
    setenv(host_of_this_cpu.environment, "cpu_a", 1);
    root.write("/etc/hosts", "10.0.0.1 " + local_host_name() + "\n10.0.0.2 cpu_a\n10.0.0.3 twincpu\n");
    EXPECT_EQ(address_of_this_cpu(), "10.0.0.2");
    EXPECT_EQ(address_of_twin_cpu(), "10.0.0.3");
    root.write("/etc/hosts", "10.0.0.1 " + local_host_name() + "\n");
    EXPECT_EQ(address_of_this_cpu(), "10.0.0.1");
    EXPECT_EQ(address_of_twin_cpu(), "");
    unsetenv(host_of_this_cpu.environment);
}

}  // namespace
