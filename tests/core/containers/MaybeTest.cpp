/*
 * Checks that an absent Maybe can be read like an empty value and still be told apart from one,
 * and that assigning `{}` or `nullopt` makes it absent again.
 */
#include "core/containers/Maybe.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(Maybe, AbsentReadsAsEmptyButStaysApart) {
    Text name;
    List<int> numbers;
    EXPECT_TRUE(name.absent());
    EXPECT_EQ(name, "");
    EXPECT_NE(name, Text(""));
    for (int number : numbers) ADD_FAILURE() << number;

    // edit() turns the absent list into a present, empty one before the push.
    numbers.edit().push_back(7);
    name = "abc";
    EXPECT_TRUE(numbers.present());
    EXPECT_EQ(numbers[0], 7);
    EXPECT_EQ(std::string(name) + "d", "abcd");
    EXPECT_EQ(numbers, (std::vector{7}));

    EXPECT_EQ((List<std::string>{"a", "b"})[1], "b");

    name = {};
    numbers = std::nullopt;
    EXPECT_TRUE(name.absent());
    EXPECT_TRUE(numbers.absent());
    EXPECT_TRUE(numbers.empty());
}

} // namespace
} // namespace game
