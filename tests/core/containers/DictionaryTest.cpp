/*
 * Pins down the order in which Dictionary and HashSet iterate, their handling of duplicates and
 * how well they spread keys. Entries come out in the order of their places, and a removal leaves a
 * place that a later entry fills. CountedKey measures the spreading by counting comparisons.
 */
#include "core/containers/Dictionary.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/containers/HashSet.h"

namespace game {

// A number that counts how often it is compared.
struct CountedKey {
    uint64_t number = 0;
    // Static, because containers compare copies of the keys and the operator is const; the count
    // is never reset.
    static inline int compared = 0;
    bool operator==(const CountedKey& other) const {
        ++compared;
        return number == other.number;
    }
};

} // namespace game

template <>
struct std::hash<game::CountedKey> {
    // The number is its own hash, so any spreading has to come from the set.
    std::size_t operator()(const game::CountedKey& key) const { return key.number; }
};

namespace game {
namespace {

std::vector<int> keysOf(const Dictionary<int, std::string>& dictionary) {
    std::vector<int> keys;
    for (const auto& [key, value] : dictionary) keys.push_back(key);
    return keys;
}

TEST(Dictionary, NewEntryTakesThePlaceVacatedLast) {
    // Removing 2 and then 4 vacates the second and the fourth place. They are refilled in reverse:
    // 5 goes to the fourth, 6 to the second, and 7 finds none free and goes to the end.
    Dictionary<int, std::string> dictionary{{1, "a"}, {2, "b"}, {3, "c"}, {4, "d"}};
    EXPECT_TRUE(dictionary.remove(2));
    EXPECT_TRUE(dictionary.remove(4));
    EXPECT_FALSE(dictionary.remove(4));
    dictionary.add(5, "e");
    EXPECT_EQ(keysOf(dictionary), (std::vector{1, 3, 5}));
    dictionary[6] = "f";
    dictionary[7] = "g";
    EXPECT_EQ(keysOf(dictionary), (std::vector{1, 6, 3, 5, 7}));
}

TEST(Dictionary, KeepsEveryEntryWhileItGrowsAndShrinks) {
    Dictionary<std::string, int> dictionary;
    for (int i = 0; i < 5000; ++i) dictionary.add(std::to_string(i), i);
    for (int i = 0; i < 5000; i += 2) dictionary.remove(std::to_string(i));
    EXPECT_EQ(dictionary.size(), 2500u);
    for (int i = 0; i < 5000; ++i) {
        const int* value = dictionary.find(std::to_string(i));
        EXPECT_EQ(value ? *value : -1, i % 2 == 1 ? i : -1);
    }
    EXPECT_THAT([&] { dictionary.add("1", 0); },
                testing::ThrowsMessage<ArgumentException>(testing::EndsWith("already been added. Key: 1")));
}

// These keys are the multiples of a number. A hash that multiplies by its inverse would send all of them to
// one place.
TEST(HashSet, KeysThatWereChosenToCollideDoNot) {
    HashSet<CountedKey> set;
    // The product wraps at 64 bits, but the factor is odd, so the 2000 keys remain distinct.
    for (uint64_t i = 0; i < 2000; ++i) set.add({i * 0xF1DE83E19937733Du});
    EXPECT_EQ(set.size(), 2000u);
    EXPECT_LT(CountedKey::compared, 100);
}

TEST(HashSet, HoldsEachKeyOnce) {
    HashSet<int> set{3, 1, 3};
    EXPECT_EQ(std::vector<int>(set.begin(), set.end()), (std::vector{3, 1}));
    EXPECT_FALSE(set.add(1));
    // Equality ignores the order of insertion, which iteration does show.
    EXPECT_EQ(set, (HashSet<int>{1, 3}));
}

} // namespace
} // namespace game
