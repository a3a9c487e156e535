/*
 * Checks the free functions that read, search, grow and shrink lists, and those that treat three
 * kinds of map alike. Most tests build a small list, call a few functions in turn and compare the
 * whole content afterwards, so a later expectation often depends on the calls above it. An absent
 * `List` runs through the tests as a case of its own: reads give defaults, removals leave it
 * absent, and it does not equal an empty list. The map tests run once for each container type in
 * `Maps`.
 */
#include "core/containers/ContainerExtention.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>
#include <unordered_map>

#include "core/containers/Dictionary.h"
#include "tests/support/MessageOf.h"

namespace game {
namespace {

using namespace ContainerExtention;
using testing::ElementsAre;
using Ints = std::vector<int32_t>;

// The sign of the difference gives the order. This holds only while a - b fits into int32_t, as it
// does for the values 1 to 3 sorted below.
int32_t compare(int32_t a, int32_t b) {
    return a - b;
}

TEST(ContainerExtention, ReadsGiveDefaultsOutsideTheList) {
    const List<std::string> absent;
    const List<std::string> list(std::vector<std::string>{"a", "b", "c"});
    struct Case {
        // Held by reference, so both lists have to outlive the table of cases.
        const List<std::string>& list;
        int32_t idx;
        std::string get, clamped;
    };
    // Index -1 and index 3 lie just outside the three elements: Get falls back to a default,
    // whereas GetClamp moves to the nearest end, "a" or "c". An absent list has no end to move to,
    // so both give the default.
    const Case cases[] = {{list, -1, "", "a"}, {list, 0, "a", "a"}, {list, 2, "c", "c"},
                          {list, 3, "", "c"},  {absent, 0, "", ""}, {absent, -1, "", ""}};
    for (const Case& c : cases) {
        EXPECT_EQ(Get(c.list, c.idx), c.get) << c.idx;
        // An empty `get` marks a case without an element, where the given fallback is due. This
        // works only as long as no element of the list is itself empty.
        EXPECT_EQ(Get(c.list, c.idx, "other"), c.get.empty() ? "other" : c.get) << c.idx;
        EXPECT_EQ(GetClamp(c.list, c.idx), c.clamped) << c.idx;
    }
    EXPECT_EQ(GetFirstSafe(list) + GetLastSafe(list) + Last(list), "acc");
    EXPECT_EQ(GetFirstSafe(absent) + GetLastSafe(absent), "");
    // Equal addresses show that Get hands out the element of a living list itself, not a copy.
    EXPECT_EQ(&Get(list, 1), &list[1]);

    // An element of a list that ends with the call is a copy.
    const std::string& copy = Get(std::vector<std::string>{"a long text that lives on the heap"}, 0);
    EXPECT_EQ(copy, "a long text that lives on the heap");
}

TEST(ContainerExtention, RangesEndWithTheList) {
    const Ints list{1, 2, 3};
    // The arguments are start and count: from index 1 only two elements are left, so a count of 10
    // is cut to 2.
    EXPECT_THAT(GetRangeSafe(list, 1, 10), ElementsAre(2, 3));
    EXPECT_THAT(GetRangeSafe(list, 0, 2), ElementsAre(1, 2));
    // A start equal to the size is still allowed and gives nothing; a negative start throws
    // instead of being moved to 0.
    EXPECT_THAT(GetRangeSafe(list, 3, 1), ElementsAre());
    EXPECT_THAT(GetRangeSafe(List<int32_t>(), 0, INT32_MAX), ElementsAre());
    EXPECT_THROW(GetRangeSafe(list, -1, 1), ArgumentException);

    EXPECT_THAT(GetLastRange(list, 2), ElementsAre(2, 3));
    EXPECT_THAT(GetLastRange(list, 0), ElementsAre());
    // Asking for more than there is gives the whole list, and the same data pointer shows that the
    // elements are not copied.
    EXPECT_EQ(GetLastRange(list, 5).data(), list.data());
    EXPECT_EQ(GetLastRange(list, 5).size(), 3u);
}

TEST(ContainerExtention, FindsByTestAndByIdentity) {
    EXPECT_EQ(IndexOf2(Ints{4, 5, 5}, [](int32_t value) { return value == 5; }), 1);
    EXPECT_EQ(IndexOf2(Ints{4}, [](int32_t value) { return value == 5; }), -1);

    // Both objects hold 1, so only a search that compares pointers can tell b, at index 1, from a.
    // A third object holding 1 is therefore not found.
    const auto a = std::make_shared<int>(1), b = std::make_shared<int>(1);
    const std::vector<std::shared_ptr<int>> list{a, b};
    EXPECT_EQ(FindIndexValue(list, b), 1);
    EXPECT_EQ(FindIndexValue(list, b.get()), 1);
    EXPECT_EQ(FindIndexValue(list, std::make_shared<int>(1)), -1);

    // `{}` stands for an absent list: two of them are equal, but absent and empty are not.
    EXPECT_TRUE(ListEquals({}, {}));
    EXPECT_FALSE(ListEquals({}, Ints{}));
    EXPECT_FALSE(ListEquals(Ints{1, 2}, Ints{2, 1}));
}

TEST(ContainerExtention, SetGrowsReplacesOrAppends) {
    Ints list{1};
    // Index 3 lies beyond the single element, so the gap at 1 and 2 is filled with 0 before 9 is
    // stored.
    Set(list, 3, 9);
    EXPECT_THAT(list, ElementsAre(1, 0, 0, 9));
    // Given a test instead of an index, Set replaces the first match only: of the zeros at 1 and
    // 2, the first becomes 5. No element is 8 in the next call, so 7 is appended.
    Set(list, 5, [](int32_t element) { return element == 0; });
    EXPECT_THAT(list, ElementsAre(1, 5, 0, 9));
    Set(list, 7, [](int32_t element) { return element == 8; });
    // The test gets the existing element and the new value: 5 == 6 - 1, so 5 gives way to 6 and
    // nothing is appended.
    ReplaceOrAdd(list, 6, [](int32_t existing, int32_t val) { return existing == val - 1; });
    EXPECT_THAT(list, ElementsAre(1, 6, 0, 9, 7));
    EXPECT_THROW(Set(list, -1, 0), ArgumentException);

    // The new value may be an element of the list itself.
    std::vector<std::string> texts{"a text too long for its own buffer"};
    // Growing to 41 elements moves the texts to new memory while the argument still refers to the
    // old first one, so the value has to survive that move.
    Set(texts, 40, texts[0]);
    EXPECT_EQ(texts[40], texts[0]);
}

TEST(ContainerExtention, AddsOnlyWhatPasses) {
    // The size goes from 1 to 4: `one`, the second object holding 1 (unique by pointer, not by
    // value) and the null that AddIf lets through. Compact then drops both nulls.
    std::vector<std::shared_ptr<int>> objects{nullptr};
    const auto one = std::make_shared<int>(1);
    AddNotNull(objects, nullptr);
    AddNotNull(objects, one);
    AddUnique(objects, one);
    AddUnique(objects, std::make_shared<int>(1));
    AddIf(objects, nullptr, true);
    AddIf(objects, one, false);
    EXPECT_EQ(objects.size(), 4u);
    Compact(objects);
    EXPECT_EQ(objects.size(), 2u);
    EXPECT_EQ(objects[0], one);
}

// The second number tells equal elements apart.
TEST(ContainerExtention, AddSortedFixesThePlaceAmongEquals) {
    using Pair = std::pair<int, int>;
    struct Case {
        std::vector<Pair> list;
        int key;
        int place;
    };
    // The place among equals depends on where they are: a key equal to the last element goes
    // behind it (5 at 3), one equal to the first goes before it (1 at 0), and 2 lands in the
    // middle of its run, at 2.
    const Case cases[] = {
        {{}, 1, 0},
        {{{1, 0}, {3, 0}, {5, 0}}, 5, 3},
        {{{1, 0}, {3, 0}, {5, 0}}, 1, 0},
        {{{1, 0}, {3, 0}, {5, 0}}, 4, 2},
        {{{1, 0}, {2, 0}, {2, 0}, {2, 0}, {5, 0}}, 2, 2},
    };
    for (const Case& c : cases) {
        std::vector<Pair> list = c.list;
        // Only the first number is compared, so the 1 in the second cannot influence the place and
        // merely marks the new pair.
        AddSorted(list, Pair(c.key, 1), [](const Pair& a, const Pair& b) { return a.first <=> b.first; });
        ASSERT_EQ(list.size(), c.list.size() + 1);
        EXPECT_EQ(list[c.place], Pair(c.key, 1)) << c.key;
    }
}

TEST(ContainerExtention, ResizeOnlyGrows) {
    List<int32_t> list{7, 8, 9};
    // A smaller size does not shorten the list. With `true` the first two elements are reset to 0
    // while the 9 beyond them stays.
    Resize(list, 2, true);
    EXPECT_THAT(list.get(), ElementsAre(0, 0, 9));
    Resize(list, 4, false);
    EXPECT_THAT(list.get(), ElementsAre(0, 0, 9, 0));

    List<int32_t> absent;
    // Growing does not create a list where there is none.
    Resize(absent, 3, false);
    EXPECT_TRUE(absent.absent());
}

TEST(ContainerExtention, RemovalsGiveTheElementAndLeaveAnAbsentListAbsent) {
    // The list shrinks step by step: 6, 5 and 1 go, leaving 2, 3, 4. The first element above 2 is
    // 3, which leaves 2, 4; nothing is above 4, so the default 0 comes back and the list stays as
    // it is.
    Ints list{1, 2, 3, 4, 5, 6};
    EXPECT_TRUE(RemoveLast(list));
    EXPECT_EQ(GetAndRemoveLast(list), 5);
    EXPECT_EQ(GetAndRemoveFirst(list), 1);
    EXPECT_EQ(FindAndRemove(list, [](int32_t value) { return value > 2; }), 3);
    EXPECT_EQ(FindAndRemove(list, [](int32_t value) { return value > 4; }), 0);
    EXPECT_THAT(list, ElementsAre(2, 4));
    EXPECT_EQ(RemoveAndGetFirst(list), 2);
    EXPECT_EQ(RemoveAndGetLast(list), 4);

    List<int32_t> absent;
    EXPECT_FALSE(RemoveLast(absent));
    // The two families differ on an empty list: GetAndRemove... gives the default, RemoveAndGet...
    // throws.
    EXPECT_EQ(GetAndRemoveLast(absent) + GetAndRemoveFirst(absent), 0);
    EXPECT_EQ(messageOf([&] { RemoveAndGetFirst(absent); }), "List is empty");
    EXPECT_EQ(messageOf([&] { RemoveAndGetLast(absent); }), "List is empty");
    EXPECT_EQ(messageOf([&] { Last(absent); }), "List is empty");
    EXPECT_TRUE(absent.absent());
}

TEST(ContainerExtention, BuildsListsFromLooseValuesAndSorted) {
    // Loose values and whole lists are flattened into one list in the order of the arguments. An
    // absent list among them is refused with an exception.
    EXPECT_THAT(CreateList<int32_t>(1, Ints{2, 3}, List<int32_t>(Ints{4}), 5), ElementsAre(1, 2, 3, 4, 5));
    EXPECT_EQ(messageOf([] { CreateList<int32_t>(1, List<int32_t>()); }),
              "Invalid type of list<int> element ");
    EXPECT_THAT(CreateSorted(Ints{3, 1, 2}, compare), ElementsAre(1, 2, 3));
}

template <class Map>
class ContainerExtentionMap : public testing::Test {};
using Maps = testing::Types<Dictionary<int, std::string>, std::map<int, std::string>,
                            std::unordered_map<int, std::string>>;
// The suite is instantiated for each type in `Maps`, so its body may use only what all three
// containers offer.
TYPED_TEST_SUITE(ContainerExtentionMap, Maps);

TYPED_TEST(ContainerExtentionMap, IsReadAndWrittenAlike) {
    TypeParam map;
    Set(map, 1, "a");
    Set(map, 1, "b");
    EXPECT_EQ(Get(map, 1, "none"), "b");
    EXPECT_EQ(Get(map, 2, "none"), "none");
    EXPECT_EQ(Get(Maybe<TypeParam>(map), 1, ""), "b");
    EXPECT_EQ(Get(Maybe<TypeParam>(), 1, "none"), "none");

    int made = 0;
    const auto make = [&] { return std::to_string(++made); };
    // The result refers to the stored value, so the appended "!" stays in the map. The second call
    // finds "1!" and does not call `make` again.
    TryGetAndAdd(map, 2, make) += "!";
    EXPECT_EQ(TryGetAndAdd(map, 2, make), "1!");
    EXPECT_EQ(made, 1);

    Set(map, 3, "b");
    int asked = 0;
    // The values are now "b", "1!" and "b". Each is asked about once, and both entries holding "b"
    // go.
    RemoveAll(map, [&](const std::string& value) { return ++asked, value == "b"; });
    EXPECT_EQ(asked, 3);
    EXPECT_EQ(map.size(), 1u);
    EXPECT_EQ(Get(map, 2, ""), "1!");

    // All are tested before the first goes.
    Set(map, 5, "c");
    // The test accepts "1!" but throws at "c". Both entries have to remain whichever of them is
    // visited first.
    EXPECT_THROW(RemoveAll(map, [](const std::string& value) { return value == "c" ? throw 1 : true; }), int);
    EXPECT_EQ(map.size(), 2u);
}

} // namespace
} // namespace game
