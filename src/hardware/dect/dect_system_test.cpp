#include "hardware/dect/dect_system.h"

#include <gtest/gtest.h>

TEST(dect_system, identities_are_written_in_octal) {
    EXPECT_EQ(cvt_pari_octal_to_long("00000000104"), 0x11u);
    EXPECT_EQ(cvt_pari_octal_to_long("0000000010"), 0x10u);  // the last character is missing
    for (const t_pari pari : {0x7FFFFFFFu, 0x12345678u, 1u})
        EXPECT_EQ(cvt_pari_octal_to_long(cvt_pari_long_to_octal(pari).c_str()), pari);
}

TEST(dect_system, the_park_takes_in_every_identity) {
    const struct {
        t_pari first, second, okw, park;
        int length;
    } cases[] = {
        {0, 0, 0, 0, 0}, {0x40, 0, 0, 0x40, 31}, {0x41, 0x40, 0, 0x40, 30}, {0x41, 0x43, 0x1000, 0x41, 18}};
    for (const auto &[first, second, okw, park, length] : cases) {
        oxq_gen_param.paris[0].pari = first;
        oxq_gen_param.paris[7].pari = second;
        okw_gen_param.pari = okw;
        construct_subscription_park();
        EXPECT_EQ(oxq_gen_param.park, park);
        EXPECT_EQ(oxq_gen_param.park_length, length) << first;
        EXPECT_FALSE(IsOxqPari(0));
    }
}
