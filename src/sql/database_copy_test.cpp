/*
 * Checks that a copy has released the journal's lock by the time it syncs its disk: the syncfs
 * defined here takes the C library's place and runs a hook first, which tries that lock.
 */
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <functional>

#include "sql/directory_copy.h"
#include "sql/host_file.h"
#include "sql/journal.h"
#include "sql/store.h"
#include "sql/test_table.h"
#include "support/temporary_root.h"

namespace {
std::function<void()> meanwhile;  // called while the disk of a copy is waited for
}

extern "C" int syncfs(int file) noexcept {
    if (meanwhile) meanwhile();
    return static_cast<int>(syscall(SYS_syncfs, file));
}

namespace {

TEST(database_copy, nobody_waits_for_its_disk) {
    temporary_root root;
    ASSERT_EQ(store_connect(true), 0);
    ASSERT_EQ(store_create_table(test_table()), 0);
    ASSERT_EQ(store_commit(), 0);
    // Stays false if the hook never runs, so the test fails then too.
    bool is_free = false;
    meanwhile = [&] {
        const host_file journal(AT_FDCWD, journal_name, O_RDONLY);
        // A file opened anew conflicts with a flock held through another descriptor, even in one
        // process; without LOCK_NB a held lock would hang the test.
        is_free = flock(journal.descriptor(), LOCK_EX | LOCK_NB) == 0;
    };
    copy_gaps gaps;
    EXPECT_EQ(store_copy(root.path("/copy"), gaps), 0);
    // The hook refers to locals of this test, so no later syncfs may call it.
    meanwhile = nullptr;
    EXPECT_TRUE(is_free);
    store_disconnect();
}

}  // namespace
