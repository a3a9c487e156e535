/*
 * Checks how the name of a part becomes a caption: a prefix such as Btn_ and an ending such as
 * Slider go, and the rest is split into words.
 */
#include "engine/look/PartName.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(PartName, SaysWhatPlayersRead) {
    // A name that says only what kind of part it is, such as "slider", leaves an empty caption,
    // but "title" stays a word. Letters without capitals pass unchanged.
    const std::pair<const char*, const char*> cases[] = {
        {"Btn_ReceiveAll", "Receive all"},
        {"tmp_members", "Members"},
        {"contributionSlider", "Contribution"},
        {"HPPotion2", "HP potion 2"},
        {"Btn_UnEquip", "Unequip"},
        {"title", "Title"},
        {"memberGridView", "Member"},
        {"slider", ""},
        {"gauge", ""},
        {"검은늑대", "검은늑대"},
        {"", ""},
    };
    for (const auto& [name, caption] : cases) EXPECT_EQ(PartName::caption(name), caption) << name;
}

} // namespace
} // namespace game
