/*
 * Checks who owns an object at each moment: the pool, the caller or nobody. An ObjectPool gets new
 * objects from its creation policy and queues returned ones; if it follows what it hands out, it
 * can also take everything back at once. The pooled list and dictionary are wrappers that borrow a
 * container from a static pool and give it back when disposed of or destroyed.
 */
#include "core/pools/ObjectPool.h"

#include <gtest/gtest.h>

#include "core/pools/DictionaryPooled.h"
#include "core/pools/ListPooled.h"

namespace game {
namespace {

// An object of a scene that counts what it still has.
struct SceneObject {
    // Only clones are counted, so an original made directly does not show up here.
    static inline int living = 0;
    bool destroyed = false;

    bool alive() const { return !destroyed; }
    std::shared_ptr<SceneObject> clone() const {
        ++living;
        return std::make_shared<SceneObject>();
    }
    void destroyNow() {
        destroyed = true;
        --living;
    }
};

TEST(ObjectPool, TakesBackOnlyWhatItHandedOut) {
    DefaultObjectPool<int> pool(true);
    const auto a = pool.Get(), b = pool.Get(), c = pool.Get();
    pool.Return(nullptr);
    // Null, an object from elsewhere and a second return are all ignored. Otherwise b would be
    // queued twice and reach two callers.
    pool.Return(std::make_shared<int>());
    pool.Return(b);
    pool.Return(b);
    EXPECT_EQ(pool.availableObjects(), std::vector{b});
    EXPECT_EQ(pool.Get(), b);

    // Since b went out again last, the order is now a, c, b. The queue keeps it, so a and c come
    // next.
    pool.ReturnAll();
    EXPECT_TRUE(pool.dispatchedObjects().empty());
    EXPECT_EQ(pool.Get(), a);
    EXPECT_EQ(pool.Get(), c);
}

TEST(ObjectPool, WithoutFollowingItsObjectsClearsOnlyTheReturned) {
    const auto original = std::make_shared<SceneObject>();
    ObjectPool<SceneObject> pool(false, std::make_unique<InstantiateCreationPolicy<SceneObject>>(original));
    const auto kept = pool.Get(), returned = pool.Get();
    pool.Return(returned);
    // Without a record of what is out there is nothing to collect, so the kept object stays with
    // its caller and survives Clear.
    pool.ReturnAll();
    EXPECT_TRUE(pool.dispatchedObjects().absent());
    EXPECT_EQ(SceneObject::living, 2);
    pool.Clear();
    EXPECT_TRUE(kept->alive());
    EXPECT_FALSE(returned->alive());
    EXPECT_EQ(SceneObject::living, 1);
}

TEST(ObjectPool, HandsOutNullOnceItsOriginalIsGone) {
    const auto original = std::make_shared<SceneObject>();
    ObjectPool<SceneObject> pool(true, std::make_unique<InstantiateCreationPolicy<SceneObject>>(original));
    original->destroyed = true;
    EXPECT_EQ(pool.Get(), nullptr);
    pool.Clear();
    EXPECT_TRUE(pool.availableObjects().empty());
    // The failed Get must not leave a null among the objects handed out.
    EXPECT_TRUE(pool.dispatchedObjects().empty());
}

TEST(ListPooled, GivesItsListBackOnce) {
    ListPooled<double> first;
    first.AddRange(std::vector{1.0, 2.0});
    first.Add(3);
    EXPECT_EQ(first.Count(), 3);
    EXPECT_EQ(first.Last() + first[0], 4);
    EXPECT_TRUE(first.Contains(2));
    EXPECT_EQ(first.FindIndex([](double value) { return value > 1; }), 1);
    const double* memory = first.GetList().data();

    ListPooled<double> second = std::move(first);
    // The list has moved on to the second wrapper, so this must not give anything back.
    first.Dispose();
    EXPECT_EQ(second.Count(), 3);
    second.Dispose();
    second.Dispose();
    EXPECT_EQ(ListPool<double>::Get().data(), memory);
    // Had the second Dispose returned the list again, the pool would not be empty here. A fresh
    // vector has no memory yet.
    EXPECT_EQ(ListPool<double>::Get().data(), nullptr);
}

TEST(DictionaryPooled, GivesItsDictionaryBackEmpty) {
    {
        DictionaryPooled<int, char> dictionary;
        dictionary.Add(1, 'a');
        EXPECT_TRUE(dictionary.ContainsKey(1));
        EXPECT_EQ(dictionary.Count(), 1);
    }
    // If the released dictionary kept its entries, key 1 would turn up here.
    EXPECT_FALSE((DictionaryPooled<int, char>().ContainsKey(1)));
}

} // namespace
} // namespace game
