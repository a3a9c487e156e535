/*
 * Checks how a menu group counts its rows while they are added and filtered.
 */
#include "client/tools/cheats/Menu.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(MenuGroup, ShowsWhatIsAddedUnlessItIsFiltered) {
    MenuStack stack([] {});
    const auto row = [](const char* name) { return std::make_shared<MenuCommand>(name, [] {}); };
    MenuGroup group(stack, "numbers", {row("one"), row("two")});
    EXPECT_EQ(group.count(), 2);
    EXPECT_EQ(group.Add(row("three")).count(), 3);
    // The capital letter matches "two" and "three". "ten" matches as well, but counts only once
    // the filter is set again.
    group.SetFilter("T");
    EXPECT_EQ(group.Add(row("ten")).count(), 2);
    group.SetFilter("T");
    EXPECT_EQ(group.count(), 3);
}

} // namespace
} // namespace game
