/*
 * Checks the helpers that count, sum, choose, clone and convert over vectors, strings, maps, List
 * and Dictionary. The cases gather at the edges: absent against empty containers, null elements,
 * equal keys, values at the limit of their type and elements of the wrong class. The helpers do
 * not treat these alike, as some return a default where others throw, so the expectations show
 * which behaviour callers can count on.
 */
#include "core/containers/ContainerAggregates.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>
#include <map>

#include "core/containers/Dictionary.h"

namespace game {
namespace {

using namespace ContainerExtention;
using testing::ElementsAre;
using Ints = std::vector<int32_t>;

constexpr float infinity = std::numeric_limits<float>::infinity();

struct Scored {
    std::string name;
    float score;
};

// The virtual destructor makes the class polymorphic, so a pointer to it can be checked for its
// real class at run time.
struct Record {
    virtual ~Record() = default;
    int value = 0;
};

// Clone returns a pointer to the base, so the helper has to cast the copy back to the element's
// class.
struct CloneableRecord : Record {
    std::shared_ptr<Record> Clone() const { return std::make_shared<CloneableRecord>(*this); }
};

// Its Clone yields a plain Record, which is no PlainClone, so casting the copy back must fail.
struct PlainClone : Record {
    std::shared_ptr<Record> Clone() const { return std::make_shared<Record>(*this); }
};

TEST(ContainerAggregates, CountsWhatPassesAndNeverAsksForNull) {
    const auto one = std::make_shared<Record>();
    const std::vector<std::shared_ptr<Record>> list{nullptr, one, nullptr, one};
    // The predicate reads through the pointer and would crash on null, so nulls have to be passed
    // over before it is called.
    EXPECT_EQ(Count(list, [](const auto& record) { return record->value == 0; }), 2);
    EXPECT_EQ(Count(std::string("a-b-c"), [](char c) { return c == '-'; }), 2);
    EXPECT_EQ(Count(List<int32_t>(), [](int32_t) { return true; }), 0);

    const std::vector<std::shared_ptr<Record>> clones{std::make_shared<CloneableRecord>(), nullptr};
    const auto any = [](const CloneableRecord&) { return true; };
    EXPECT_EQ(Count<CloneableRecord>(clones, any), 1);
    // Nulls are skipped here too, but a plain Record is not a CloneableRecord and is reported
    // instead of being left out.
    EXPECT_THROW(Count<CloneableRecord>(list, any), InvalidCastException);
}

TEST(ContainerAggregates, SumsWrapAndKeepSinglePrecision) {
    EXPECT_EQ(Sum(List<int32_t>()), 0);
    EXPECT_EQ(Sum(Ints{INT32_MAX, 1}), INT32_MIN);
    // Added in this order, the ones are lost in single precision.
    const std::vector<float> floats{16777216, 1, 1};
    // A sum kept in double precision would give 16777218.
    EXPECT_EQ(Sum(floats, [](float value) { return value; }), 16777216.0f);
}

TEST(ContainerAggregates, BestElementIsTheFirstOfEqualsAndNeverOneAtTheLimit) {
    struct Eval : IEval<const Scored&> {
        float eval(const Scored& scored) const override { return scored.score; }
    };
    struct Case {
        std::vector<float> scores;
        int lowest, highest; // -1 is none
    };
    const float lowest = std::numeric_limits<float>::lowest();
    // Each element is named by its index. In {2, 1, 5, 1, 5} the lowest is 1 and the highest 2,
    // the first of their equals. NAN never wins. The search for the highest begins at the lowest
    // finite float and wants something greater, so {lowest, -infinity} has none, just as infinity
    // is never chosen as the lowest.
    const Case cases[] = {
        {{}, -1, -1},
        {{2, 1, 5, 1, 5}, 1, 2},
        {{NAN, 3, NAN}, 1, 1},
        {{infinity, infinity}, -1, 0},
        {{lowest, -infinity}, 1, -1},
    };
    for (const Case& c : cases) {
        std::vector<Scored> list;
        for (std::size_t i = 0; i < c.scores.size(); ++i) list.push_back({std::to_string(i), c.scores[i]});
        const auto nameOf = [](int index) { return index < 0 ? "" : std::to_string(index); };
        SCOPED_TRACE(testing::PrintToString(c.scores));
        EXPECT_EQ(SelectOneOrderBy(list, Eval()).name, nameOf(c.lowest));
        EXPECT_EQ(SelectOneOrderByDesc(list, Eval()).name, nameOf(c.highest));
        EXPECT_EQ(Max(list, [](const Scored& scored) { return scored.score; }).name, nameOf(c.highest));
    }
    const std::vector<std::string> texts{"a", "b"};
    // Zero is the limit of an unsigned key, so nothing exceeds it and a default string comes back.
    // Signed keys may be negative: -97 for "a" beats -98 for "b".
    EXPECT_EQ(Max(texts, [](const std::string&) { return uint64_t{0}; }), "");
    EXPECT_EQ(Max(texts, [](const std::string& text) { return -int64_t{text[0]}; }), "a");
}

TEST(ContainerAggregates, MinByAndMaxByTakeTheFirstOfEqualKeys) {
    const std::vector<std::pair<std::string, int>> list{{"a", 3}, {"b", 1}, {"c", 1}, {"d", 3}};
    const auto key = [](const auto& pair) { return pair.second; };
    // Turns the order round, so MinBy finds the largest key and MaxBy the smallest, still taking
    // the first of equals.
    const auto reversed = [](int a, int b) { return b - a; };
    EXPECT_EQ(MinBy(list, key).first, "b");
    EXPECT_EQ(MaxBy(list, key).first, "a");
    EXPECT_EQ(MinBy(list, key, reversed).first, "a");
    EXPECT_EQ(MaxBy(list, key, reversed).first, "b");
    EXPECT_EQ(MinBy(Dictionary<int, int>{{1, 9}, {2, 8}}, key).first, 2);

    // An absent list is a wrong argument, while an empty one is a sequence without elements; each
    // has its own exception.
    EXPECT_THROW(MinBy(List<int>(), [](int value) { return value; }), ArgumentException);
    try {
        MaxBy(Ints(), [](int value) { return value; });
        ADD_FAILURE();
    } catch (const InvalidOperationException& e) {
        EXPECT_STREQ(e.what(), "Sequence contains no elements");
    }
}

TEST(ContainerAggregates, CloneCopiesCloneableRecordsAndSharesTheOthers) {
    const List<std::shared_ptr<CloneableRecord>> records(
        std::vector{std::make_shared<CloneableRecord>(), std::shared_ptr<CloneableRecord>()});
    const auto copy = Clone(records);
    // Changing the copy must leave the original at 0, which shows that the record itself was
    // copied. A null stays null.
    copy[0]->value = 5;
    EXPECT_EQ(records[0]->value, 0);
    EXPECT_EQ(copy[1], nullptr);

    const Dictionary<int, std::shared_ptr<Record>> shared{{1, std::make_shared<Record>()}};
    // Record has no Clone, so the new dictionary holds the same pointers and compares equal.
    EXPECT_EQ(Clone(shared), shared);
    const std::map<int, std::shared_ptr<CloneableRecord>> map{{1, records[0]}};
    EXPECT_NE(Clone(map).at(1), records[0]);

    // Absent stays absent and empty stays empty; callers can still tell them apart after cloning.
    EXPECT_TRUE(Clone(List<int32_t>()).absent());
    EXPECT_TRUE(Clone(List<int32_t>(Ints())).present());
    EXPECT_THROW(Clone(std::vector{std::make_shared<PlainClone>()}), InvalidCastException);
}

TEST(ContainerAggregates, Conversions) {
    // Gives null for odd values, so the tests below can see what becomes of nulls.
    const auto half = [](int32_t value) { return value % 2 ? nullptr : std::make_shared<int>(value / 2); };
    EXPECT_THAT(ConvertAll(Ints{1, 2}, [](int32_t value) { return value * 0.5f; }), ElementsAre(0.5f, 1.0f));
    // The null made from 1 keeps its place, so the size stays 2.
    EXPECT_EQ(ConvertAllSafe(List<int32_t>(Ints{1, 2}), half).size(), 2u);
    EXPECT_TRUE(ConvertAllSafe(List<int32_t>(), half).absent());
    EXPECT_TRUE(ConvertAllSafe(List<int32_t>(Ints()), half).present());
    // Here the nulls from 1 and 3 are dropped, which leaves 2 / 2 = 1 and 4 / 2 = 2.
    const auto halves = ConvertAllWithoutNull(Ints{1, 2, 3, 4}, half);
    EXPECT_THAT(halves, ElementsAre(testing::Pointee(1), testing::Pointee(2)));
}

} // namespace
} // namespace game
