/*
 * Checks that the helpers hand over each element, with its index if the function takes one, and
 * store what a function returns in place of the element.
 */
#include "client/app/helpers/Extensions.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace game {
namespace {

TEST(Extensions, CallForEachElementOrReplaceIt) {
    std::string seen;
    const std::vector<std::string> words{"a", "b"};
    Extensions::Apply(words,
                      [&](const std::string& word, int32_t index) { seen += word + std::to_string(index); });
    EXPECT_EQ(&Extensions::ForEach(words, [&](const std::string& word) { seen += word; }), &words);
    EXPECT_EQ(seen, "a0b1ab");

    std::vector<int> numbers{1, 2, 3};
    Extensions::ForEach(numbers, [](int number, int32_t index) { return number * 10 + index; });
    EXPECT_EQ(numbers, (std::vector{10, 21, 32}));
    Extensions::ForEach(numbers, [&](int number) { // the list shrinks meanwhile
        // Called with 10 it drops 32, called with 21 it drops 21 itself, so -21 has no place left
        // and must not be stored.
        numbers.pop_back();
        return -number;
    });
    EXPECT_EQ(numbers, std::vector{-10});
}

} // namespace
} // namespace game
