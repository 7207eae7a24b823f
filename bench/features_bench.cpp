// The features: making the CSTA pools of a full exchange, and looking for forwarding loops in long chains.
#include <cstdio>
#include <string>

#include "base/large_pages.h"
#include "check/maxima.h"
#include "features/calls/forwarding_loop.h"
#include "features/csta/csta_pools.h"
#include "features/hotel.h"
#include "milliseconds.h"
#include "translator/translators.h"

namespace {

void report(const char *what, double measured, double allowed) {
    std::printf("%-58s %8.1f ms (%.0f allowed)%s\n", what, measured, allowed,
                measured <= allowed ? "" : "   (missed)");
}

// With the counts that config.mao has from the factory; the Lis pool for 10,000 trunks.
void make_pools() {
    setenv("KRV3_ROOT", "/nonexistent", 1);
    currMaxRealTrunk = 10'000;
    report("all CSTA pools", milliseconds([] {
               ini_csta_buf_tab();
               ini_lis_buf_tab();
           }),
           10);
    nbRoutingBuffer = INT16_MAX;
    report("a pool of 32,767 buffers, each taken and given back", milliseconds([] {
               fill_csta_pool(csta_routing);
               while (pRoutBufL->counts().free > 0) pRoutBufL->pop();
               for (CstaBufferBusyIterator busy(*pRoutBufL); busy.next() != nullptr;) busy.remove();
           }),
           10);
}

void walk_chains() {
    constexpr int sets = 17'000, chain = 500;
    currMaxUser = sets - 1;
    ptdopost.allocate(currMaxUser);
    Remanent_Translator_Initialization();
    const auto number_of = [](int nulog) {
        return conv_char_en_mcdu(std::to_string(20'000 + nulog).c_str());
    };
    for (int nulog = 0; nulog < sets; ++nulog) {
        zdpost_tel &zd = (ptdopost[nulog] = newtel<poste_tel>())->zd;
        zd.numan = number_of(nulog);
        zd.numdest = number_of(nulog + 1);
        zd.renvoi = nulog % chain == chain - 1 ? not_forwarded : forwarded_at_once;
        c_Tsl_Global_Status answer;
        answer.apl = common_plan;
        answer.type = tsl_local;
        answer.subtype = local_station;
        answer.info = static_cast<std::int16_t>(nulog);
        Tsl->Create_Number(zd.numan, answer);
    }

    int loops = 0;
    double translating = 1e9, walking = 1e9;
    for (int round = 0; round < 5; ++round) {
        translating = std::min(translating, milliseconds([] {
                                   for (int first = 0; first < sets; ++first)
                                       for (int at = first; ptdopost[at]->zd.renvoi == forwarded_at_once;)
                                           at = destination_of(ptdopost[at]->zd.numdest).info;
                               }));
        walking =
            std::min(walking, milliseconds([&] {
                         for (int nulog = 0; nulog < sets; ++nulog)
                             if (const zdpost_tel &zd = ptdopost[nulog]->zd; zd.renvoi == forwarded_at_once)
                                 loops += !pas_bourv(station_element, nulog, destination_of(zd.numdest));
                     }));
    }
    std::printf("translating 17,000 sets' chains of 500: %.1f ms; %d loops\n", translating, loops);
    report("walking them, beyond that", walking - translating, 40);
}

// Every set but the last is a guest of one room, and their calls go to that last one.
void forward_guests() {
    moc_ghot = true;
    const int last = currMaxUser;
    for (int nulog = 0; nulog < last; ++nulog) {
        zdpost_tel &zd = ptdopost[nulog]->zd;
        ptdopost[nulog]->neqt = -1;
        zd.fonct_pos = hotel_station;
        zd.func_moc = hotel_guest;
        zd.encadenado = static_cast<std::int16_t>(nulog + 1 < last ? nulog + 1 : -1);
    }
    const c_Tsl_Tsl_Status reception = destination_of(ptdopost[last]->zd.numan);
    int loops = 0;
    report("forwarding 17,000 guests of one room", milliseconds([&] {
               for (int nulog = 0; nulog < last; ++nulog)
                   loops += !pas_bourv(station_element, nulog, reception);
           }),
           1000);
    if (loops != 0) std::printf("%d loops that are none\n", loops);
}

}  // namespace

int main() {
    prepare_large_pages();
    make_pools();
    walk_chains();
    forward_guests();
}
