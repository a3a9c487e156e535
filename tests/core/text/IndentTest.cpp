/*
 * Each living Indent after the first adds a tab, and leaving its scope takes it away.
 */
#include "core/text/Indent.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(Indent, TheFirstScopeHasNone) {
    const Indent first;
    EXPECT_EQ(Indent::space(), "");
    {
        const Indent second, third;
        EXPECT_EQ(Indent::space(), "\t\t");
    }
    EXPECT_EQ(Indent::space(), "");
}

} // namespace
} // namespace game
