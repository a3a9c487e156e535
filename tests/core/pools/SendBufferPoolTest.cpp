/*
 * Checks that the pool works as a stack, leaves the contents of returned buffers alone and locks
 * out parallel users.
 */
#include "core/pools/SendBufferPool.h"

#include <gtest/gtest.h>

#include <thread>

namespace game {
namespace {

TEST(SendBufferPool, HandsOutTheBufferGivenBackLastAsItWas) {
    SendBufferPool pool(3, 0, 4);
    std::vector<uint8_t> a = pool.AllocSendBuffer(), b = pool.AllocSendBuffer();
    EXPECT_EQ(a, std::vector<uint8_t>(3));
    a[0] = 1;
    b[0] = 2;
    pool.ReleaseSendBuffer(std::move(a));
    pool.ReleaseSendBuffer(std::move(b));
    // b came back last and so leaves first, still carrying its mark. The third buffer is new and
    // zeroed.
    EXPECT_EQ(pool.AllocSendBuffer()[0], 2);
    EXPECT_EQ(pool.AllocSendBuffer()[0], 1);
    EXPECT_EQ(pool.AllocSendBuffer()[0], 0);
}

// No buffer may be with two threads at once.
TEST(SendBufferPool, ParallelThreadsShareBuffers) {
    SendBufferPool pool(8, 0, 0);
    const auto work = [&](uint8_t mark) {
        for (int i = 0; i < 2000; ++i) {
            std::vector<uint8_t> buffer = pool.AllocSendBuffer();
            buffer.assign(8, mark);
            // Yielding gives the other threads time to write their mark, which would show if two
            // of them held the same buffer.
            std::this_thread::yield();
            EXPECT_EQ(buffer, std::vector<uint8_t>(8, mark));
            pool.ReleaseSendBuffer(std::move(buffer));
        }
    };
    std::thread first(work, 1), second(work, 2), third(work, 3);
    first.join();
    second.join();
    third.join();
}

} // namespace
} // namespace game
