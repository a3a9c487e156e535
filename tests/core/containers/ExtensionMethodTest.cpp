/*
 * Checks short forms for reading and writing dictionaries and lists, the parsing of integers and
 * the cloning of things that may be missing. Reads of a missing key give a default; writes create
 * what they need. ToInt separates text that is no number from a number that does not fit.
 */
#include "core/containers/ExtensionMethod.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>

#include "core/containers/CloneHelper.h"
#include "core/containers/Dictionary.h"
#include "core/values/Tuple2.h"

namespace game {
namespace {

using namespace ExtensionMethod;
using testing::ElementsAre;

TEST(ExtensionMethod, MissingKeysReadAsDefaults) {
    const auto object = std::make_shared<int>(1);
    const Dictionary<int32_t, std::shared_ptr<int>> objects{{1, object}};
    EXPECT_EQ(Get(objects, 1), object);
    EXPECT_EQ(Get(objects, 2), nullptr);
    EXPECT_EQ(Get(std::map<std::string, int32_t>{{"a", 3}}, "a"), 3);
    EXPECT_EQ(Get(Maybe<Dictionary<int32_t, int32_t>>(), 1), 0);
}

TEST(ExtensionMethod, NumberListsByNameAreMadeWhenTheyAreWritten) {
    Dictionary<std::string, std::vector<int32_t>> lists;
    // On a dictionary that may be changed, Get inserts an empty list for a missing key, so
    // push_back reaches the stored list. Through `as_const` the same read adds nothing, and the
    // size stays 1.
    Get(lists, "a").push_back(4);
    EXPECT_THAT(Get(lists, "a"), ElementsAre(4));
    EXPECT_TRUE(Get(std::as_const(lists), "b").empty());
    EXPECT_EQ(lists.size(), 1u);

    // Creates list "b" and pads it to 0, 0, 9; the next call then overwrites index 0.
    Set(lists, "b", 2, 9);
    Set(lists, "b", 0, 4);
    EXPECT_THAT(Get(lists, "b"), ElementsAre(4, 0, 9));

    std::vector<Tuple2> pairs;
    Set(pairs, 2, {3, 4});
    EXPECT_THAT(pairs, ElementsAre(Tuple2{}, Tuple2{}, Tuple2{3, 4}));
}

TEST(ExtensionMethod, ToIntTellsMalformedFromTooLarge) {
    // `{}` gives 0, whereas the empty string below is malformed.
    EXPECT_EQ(ToInt({}), 0);
    EXPECT_EQ(ToInt(" 42 "), 42);
    EXPECT_EQ(ToInt("-7"), -7);
    for (const char* text : {"", " ", "-", "4a", "4 2", "1.0", "--1"}) {
        EXPECT_THROW(ToInt(text), FormatException) << text;
    }
    // The first two lie one beyond the int32_t range on either side.
    for (const char* text : {"2147483648", " -2147483649", "99999999999999999999999"}) {
        EXPECT_THROW(ToInt(text), OverflowException) << text;
    }
}

struct Skill {
    int32_t level = 0;
    std::shared_ptr<Skill> Clone() const { return std::make_shared<Skill>(*this); }
};

TEST(CloneHelper, NoneStaysNone) {
    EXPECT_EQ(CloneHelper::SafeClone(std::shared_ptr<Skill>()), nullptr);
    EXPECT_TRUE(CloneHelper::SafeClone(List<int32_t>()).absent());

    const auto skill = std::make_shared<Skill>();
    // The change goes to a separate object, so the level of the original stays 0.
    CloneHelper::SafeClone(skill)->level = 3;
    EXPECT_EQ(skill->level, 0);
}

} // namespace
} // namespace game
