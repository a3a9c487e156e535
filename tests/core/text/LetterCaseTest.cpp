/*
 * Compares letters by index, so both texts need the same length; signs without a lower case, such
 * as × and [, stay as they are.
 */
#include "core/text/LetterCase.h"

#include <gtest/gtest.h>

#include <string_view>

namespace game {
namespace {

TEST(LetterCase, KnowsTheLettersOfAllAlphabets) {
    constexpr std::u16string_view capitals = u"AZÀÖ×ØĀāİŸŽΣЁЯѠẞẢỸΩⅠＺ가[";
    constexpr std::u16string_view small = u"azàö×øāāiÿžσёяѡßảỹωⅰｚ가[";
    ASSERT_EQ(capitals.size(), small.size());
    for (std::size_t i = 0; i < capitals.size(); ++i) EXPECT_EQ(lowerLetter(capitals[i]), small[i]) << i;
}

} // namespace
} // namespace game
