/*
 * Checks the pools reached through static functions. Lists and dictionaries come back empty, lists
 * keep their memory, and each thread has list pools of its own. Objects carry a flushed flag,
 * which tells whether they are already in their pool.
 */
#include <gtest/gtest.h>

#include <thread>

#include "core/pools/DictionaryPool.h"
#include "core/pools/ListPool.h"
#include "core/pools/ObjPool.h"

namespace game {
namespace {

TEST(ListPool, HandsOutTheListReleasedLastEmptyAndWithItsRoom) {
    std::vector<int> list = ListPool<int>::Get();
    list.assign(100, 7);
    const int* memory = list.data();
    ListPool<int>::Release(std::vector<int>(5));
    ListPool<int>::Release(std::move(list));

    const std::vector<int> again = ListPool<int>::Get();
    // The list of 100 was released after the one of 5 and is handed out first.
    EXPECT_TRUE(again.empty());
    EXPECT_EQ(again.data(), memory);
}

TEST(ListPool, ParallelThreadsHavePoolsOfTheirOwn) {
    ListPool<float>::Release(std::vector<float>(10));
    // The new thread starts with an empty pool and gets a list without any room.
    std::thread([] { EXPECT_EQ(ListPool<float>::Get().capacity(), 0u); }).join();
    EXPECT_GE(ListPool<float>::Get().capacity(), 10u);
}

TEST(DictionaryPool, HandsOutEmptyDictionaries) {
    DictionaryPool<int, int>::Release({{1, 2}});
    EXPECT_TRUE((DictionaryPool<int, int>::Get().empty()));
}

struct Effect : IFlushable, std::enable_shared_from_this<Effect> {
    bool flushed = false;
    bool GetFlushed() const override { return flushed; }
    void SetFlushed(bool value) override { flushed = value; }
    // Works only while a shared_ptr owns the effect, as shared_from_this needs one.
    void Flush() override { ObjPool<Effect>::Release(shared_from_this()); }
};

TEST(ObjPool, IgnoresASecondRelease) {
    const std::shared_ptr<Effect> effect = ObjPool<Effect>::Get();
    effect->Flush();
    // Without the flag the effect would be in the pool twice, and the two calls of Get below would
    // return the same object.
    effect->Flush();
    EXPECT_TRUE(effect->GetFlushed());
    EXPECT_EQ(ObjPool<Effect>::Get(), effect);
    EXPECT_FALSE(effect->GetFlushed());
    EXPECT_NE(ObjPool<Effect>::Get(), effect);

    // Get has cleared the flag, so this release counts again.
    effect->Flush();
    EXPECT_EQ(ObjPool<Effect>::Get(), effect);
}

} // namespace
} // namespace game
