/*
 * Checks what starting the dialog tables does when memory runs short, and how a dialog recognises
 * the number that began it.
 */
#include "acd/dialog_contexts.h"

#include <gtest/gtest.h>

#include "support/printed.h"

namespace {

TEST(dialog_contexts, a_lack_of_memory) {
    // One grant goes to the manager and 99 to the lists of nodes 0 to 98, so node 99 is the first
    // to be refused.
    newtel_grants = 100;  // the manager and all nodes but the last
    EXPECT_EQ(printed_by(ini_context_dialog),
              "ERROR 4353 : LACK OF MEMORY, Table No -01 , ptCtxNode[i]=99 \n");
    EXPECT_TRUE(ptCtxManager->CanAllocateSrcCtx());
    EXPECT_EQ(ptCtxNode[98]->capacity, 200);
    const auto without_memory = [] {
        newtel_grants = 0;
        ini_context_dialog();
    };
    EXPECT_EXIT(without_memory(), testing::ExitedWithCode(1), "");
    newtel_grants = LONG_MAX;
}

TEST(dialog_contexts, belong_to_who_began_them) {
    DialogContext context;
    context.callingNumber = conv_char_en_mcdu("7400");
    EXPECT_TRUE(context.OriginatorIs(conv_char_en_mcdu("7400")));
    EXPECT_FALSE(context.OriginatorIs(conv_char_en_mcdu("7401")));
}

}  // namespace
