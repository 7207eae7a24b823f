#include <gtest/gtest.h>

#include "check/config_file.h"
#include "features/csta/csta_chains.h"
#include "features/csta/csta_pools.h"
#include "features/csta_options.h"
#include "features/test_stations.h"
#include "support/printed.h"
#include "support/test_database.h"

namespace {

// Every pool has three buffers.
struct CstaBuffers : testing::Test, feature_exchange {
    csta_chain chain{};
    CstaLinkedBufferManager device{chain};

    CstaBuffers() {
        csta_caid_counter = 1;
        for (const csta_kind &kind : csta_kinds()) {
            *kind.pool = newtel<CstaBufferList>();
            (*kind.pool)->tag = kind.tag;
            (*kind.pool)->allocateBuffers(3);
        }
    }
    ~CstaBuffers() override {
        for (const csta_kind &kind : csta_kinds()) EXPECT_TRUE((*kind.pool)->isCoherent()) << kind.name;
    }

    std::string queries() {
        std::string ids;
        for (CstaLinkedBufferIterator buffers(chain); CstaLinkedBuffer *buffer = buffers.next();)
            if (buffer->tag == csta_query) ids += std::to_string(static_cast<CstaQueryBuffer *>(buffer)->id);
        return ids;
    }
};

TEST_F(CstaBuffers, AnExhaustedPoolIsReportedOnceUntilABufferComesBack) {
    const std::string incident = "ERROR 4033 : 76 105 115 0 0 0 0 0 0 0 0 0\n";
    CstaBuffer *taken[] = {pLisBufL->pop(), pLisBufL->pop(), pLisBufL->pop()};
    const auto run_dry = [] {
        while (pLisBufL->pop() != nullptr) {
        }
        pLisBufL->pop();
    };
    EXPECT_EQ(printed_by(run_dry), incident);
    EXPECT_FALSE(pPilBufL->push(taken[1]) || pLisBufL->add(taken[1]));
    EXPECT_TRUE(pLisBufL->push(taken[1]));
    EXPECT_FALSE(pLisBufL->push(taken[1]));
    EXPECT_EQ(printed_by(run_dry), incident);
}

TEST_F(CstaBuffers, ACallGoesBackWithItsLastHolderAndTakesItsData) {
    CstaMonitoringBuffer *monitoring = device.addMonitoringBuffer(7);
    EXPECT_EQ(device.addMonitoringBuffer(7), nullptr);
    {
        CstaCallRefBufferPtr call;
        call.create();
        call.create();
        call->associate.create();
        EXPECT_EQ(call->global_id.c2, 0x50002U);
        EXPECT_FALSE(isCallRefBusy(call.get()));
        monitoring->acd.call = device.addServiceBuffer(7)->calls[1] = call;
        EXPECT_TRUE(isCallRefBusy(call.get()) && cstaIsAssociateBusy(call->associate.get()));
    }
    EXPECT_EQ(device.removeBuffer(csta_monitoring), monitoring);
    EXPECT_EQ(monitoring->owner, CstaLinkedBuffer::released);
    EXPECT_EQ(pCallRefBufL->counts().busy, 1);
    device.removeAll();
    EXPECT_EQ(pCallRefBufL->counts().busy + pAssoBufL->counts().busy + pServBufL->counts().busy, 0);
    EXPECT_TRUE(chain.head == nullptr && chain.tail == nullptr);
}

TEST_F(CstaBuffers, ABufferThatIsTakenAgainStartsAnew) {
    CstaPilotBuffer *pilot = device.addPilotBuffer(7);
    pilot->handling.words.fill(255);
    pilot->handling.bytes.fill(1);
    device.removeAll();
    ASSERT_EQ(device.addPilotBuffer(8), pilot);
    EXPECT_EQ(pilot->handling.words, (std::array<std::int16_t, 4>{0, -1, 1025, 0xFC}));
    EXPECT_EQ(pilot->handling.bytes.back(), 0);
    EXPECT_EQ(pilot->calls.back().equipments.front(), 8);
}

TEST_F(CstaBuffers, StrangeAndForcedBuffersHarmNoPointer) {
    CstaCallRefBuffer stranger;
    CstaCallRefBufferPtr call;
    call.create();
    call->associate.create();
    call->forcedDelete();
    printed_by([&] { call = &stranger; }, stderr);
    EXPECT_FALSE(call);
    EXPECT_EQ(
        std::tuple(pCallRefBufL->counts().free, pCallRefBufL->counts().forced, pAssoBufL->counts().free),
        std::tuple(3, 1, 3));
}

TEST_F(CstaBuffers, OnlyTheFirstTransferCountsAndNoCallHasIdentifierZero) {
    csta_caid_counter = -1;
    CstaRoutingBuffer &routing = *device.addRoutingBuffer(7);
    routing.calls[0].create();
    CstaCallRefBufferPtr next;
    for (int transfer = 0; transfer < 2; ++transfer) {
        next.create();
        routing.setTransferCallRef(next);
    }
    EXPECT_EQ(routing.old_id.c2, 0x5FFFFU);
    EXPECT_EQ(routing.calls[0]->caid, 1);
}

TEST_F(CstaBuffers, QueriesStayInTheOrderOfTheirActivity) {
    for (const std::uint32_t id : {1, 2, 3}) device.addQueryBuffer(7, id);
    device.addPilotBuffer(7);
    device.rescheduleQueryBuffer(1);
    EXPECT_EQ(queries(), "231");
    device.removeQueryBuffer(1);
    device.addQueryBuffer(8, 4);
    EXPECT_EQ(queries(), "234");
    printed_by([&] { device.clean(7); }, stderr);
    EXPECT_EQ(queries(), "23");
    EXPECT_EQ(chain.tail, device.getQueryBuffer(3));
    EXPECT_EQ(pQueryBufL->counts().busy, 3);
}

TEST_F(CstaBuffers, ARescueTakesOnlyWhatNoDeviceHolds) {
    terminaison zone{};
    exchange.zones[7] = &zone;
    CstaLinkedBufferManager(zone.csta_buffers).addTrunkBuffer(7);
    CstaTrunkBuffer *lost = device.addTrunkBuffer(101);
    lost->calls[2].create();
    CstaLinkedBufferManager(station(1).pt_rall->csta_buffers).addTrunkBuffer(101);
    pTrunkBufL->rescues = true;
    EXPECT_EQ(pTrunkBufL->pop(), lost);
    EXPECT_EQ(pTrunkBufL->counts().forced, 1);
    EXPECT_EQ(pCallRefBufL->counts().busy, 0);
}

TEST(CstaPools, CountsHaveAFloorAndACeiling) {
    temporary_root root;
    CFG_File.createFile();
    for (const int parameter : {config_monitorings, config_pilots, config_services})
        CFG_File.writeParam(parameter, 0);
    CFG_File.writeParam(config_routings, 70000);
    CFG_File.writeParam(config_calls, 150);
    ini_csta_buf_tab();
    std::string sizes;
    for (const CstaBufferList *pool :
         {pAssoBufL, pCallRefBufL, pMoniBufL, pPilBufL, pRoutBufL, pServBufL, pTrunkBufL})
        sizes += std::to_string(pool->counts().size) + " ";
    EXPECT_EQ(sizes, "150 200 110 60 32767 20 0 ");

    newtel_grants = 12;  // the two blocks, and all pools but the last
    const std::string lines = printed_by(ini_csta_buf_tab);
    newtel_grants = LONG_MAX;
    EXPECT_TRUE(
        lines.starts_with("ERROR 4353 : LACK OF MEMORY, Table No -01 , pointer=pConnBufL \n"
                          "ERROR 4353 : LACK OF MEMORY, Table No -01 , pointer=CstaAssociateBuffer \n"))
        << lines;
}

TEST(CstaOptions, EachFlagIsTheLowestBitOfItsColumn) {
    std::vector<std::pair<std::string, const bool *>> flags = {
        {"secret_id", &csta_data.secret_id},
        {"callback", &csta_data.callback},
        {"auto_rcnx", &csta_data.auto_rcnx},
        {"mkcall_dto", &csta_data.mkcall_dto},
        {"busy_tone", &csta_data.busy_tone},
        {"commut", &csta_data.commut},
        {"vad_on_isdn_connect", &csta_data.vad_on_isdn_connect},
        {"answ_mach_detect", &csta_data.answ_mach_detect},
        {"tsf_on_mach_detect", &csta_data.tsf_on_mach_detect},
        {"csta_logoff_wo_pswd", &csta_data.csta_logoff_wo_pswd},
        {"cli_allowed", &csta_data.cli_allowed},
        {"calling_name_only", &csta_data.calling_name_only},
        {"nice_central_node", &csta_data.nice_central_node},
        {"dr_link_ip_support", &csta_data.dr_link_ip_support},
        {"end_rec_end_of_call", &csta_data.end_rec_end_of_call},
    };
    for (int number = 4; number <= 20; ++number)
        flags.emplace_back(formatted("csta_info_bool_%d", number), &csta_data.csta_info_bool[number]);

    test_database database{"CSTA"};
    database.insert("CSTA",
                    "csta_inst, nice_ass_node, csta_info_value_1, csta_info_value_2, csta_info_value_3, "
                    "csta_info_value_4",
                    {"1, 55, 11, 22, 33, 44"});
    for (const auto &[column, chosen] : flags) {
        database.run("UPDATE CSTA SET " + column + " = 3");
        EXPECT_EQ(printed_by(ini_csta), "");
        for (const auto &[other, flag] : flags) EXPECT_EQ(*flag, flag == chosen) << column << ' ' << other;
        database.run("UPDATE CSTA SET " + column + " = 2");
    }
    EXPECT_EQ(csta_data.nice_ass_node, 55);
    for (int value = 1; value <= 4; ++value) EXPECT_EQ(csta_data.csta_info_value[value], 11 * value);
}

}  // namespace
