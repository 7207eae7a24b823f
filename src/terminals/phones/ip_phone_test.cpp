/*
 * Tests that phones are built with the parts of their type, that copying parameters leaves a
 * phone's own devices alone, and that labels survive a change in the number of keys. The first
 * test uses newtel_grants to make the creation fail at one step after another.
 */
#include "terminals/ip_phone.h"

#include <gtest/gtest.h>

#include <climits>

#include "base/settings.h"

namespace {

TEST(ip_phone, has_the_parts_of_its_type_or_is_not_made) {
    const struct {
        typterm type;
        bool bluetooth, mobile, sip;
    } sets[] = {{151, false, false, false},
                {154, true, false, false},
                {155, false, true, false},
                {159, false, false, true}};
    for (const auto &set : sets) {
        SCOPED_TRACE(+set.type);
        ralpost_qev *phone = nullptr;
        // One more grant per round, from 0, until a phone is made. A round that runs short must
        // give null; a phone with parts missing would end the loop and fail the checks below.
        for (long grants = 0; phone == nullptr; ++grants) {
            newtel_grants = grants;
            phone = ralpost_qev::createRemanent(set.type);
        }
        // Lifts the limit, which would otherwise hold for later tests too.
        newtel_grants = LONG_MAX;
        EXPECT_EQ(phone->audio.bluetooth != nullptr, set.bluetooth);
        EXPECT_EQ(phone->mobile != nullptr, set.mobile);
        EXPECT_EQ(phone->sip != nullptr, set.sip);
        EXPECT_EQ(phone->soft_keys[20], unused_soft_key);
        ralpost_qev::deleteRemanent(phone);
    }
}

TEST(ip_phone, takes_the_choices_of_another_user_and_keeps_its_own_devices) {
    // Only the target has bluetooth, so taking over the source's pointer would show as null below.
    ralpost_qev *from = ralpost_qev::createRemanent(151), *to = ralpost_qev::createRemanent(154);
    t_qev_audio_parameters message;
    message.settings.BossRing = 7;
    from->audio = message;
    from->audio.loudspeaker_level = 5;
    from->AppliId = "WVRP";
    to->copyParametersQev(from);
    EXPECT_EQ(to->audio.BossRing, 7);
    EXPECT_EQ(to->AppliId, "WVRP");
    // The source's 5 is not among the copied settings, so the target keeps its 1.
    EXPECT_EQ(to->audio.loudspeaker_level, 1);
    ASSERT_NE(to->audio.bluetooth, nullptr);
    EXPECT_EQ(to->audio.bluetooth->found[8].code, default_bluetooth_code.value());
}

TEST(ip_phone, keeps_the_labels_that_fit_another_number_of_keys) {
    ralpost_qev *phone = ralpost_qev::createRemanent(151);
    phone->reAllocLabelAomVirtual(3);
    EXPECT_FALSE(phone->key_labels.contains(1)) << "there were none";
    phone->key_labels.allocate(1, 2);
    phone->key_labels[1] = {"Reception", 0};
    phone->key_labels[2] = {"Kitchen", 3};
    phone->reAllocLabelAomVirtual(4);
    EXPECT_EQ(phone->key_labels[2].language, 3);
    EXPECT_EQ(phone->key_labels[4].text, "");
    phone->reAllocLabelAomVirtual(1);
    EXPECT_EQ(phone->key_labels.highest(), 1);
    EXPECT_EQ(phone->key_labels[1].text, "Reception");
}

}  // namespace
