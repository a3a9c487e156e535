/*
 * Checks which pictures the icon settings choose for ranks, points, buffs and heroes, and how the
 * grade widget draws them. Lookups go through tables in the settings object, which can be changed,
 * and give an empty result where no entry fits. The widget remembers its last grade and skips
 * drawing the same one again.
 */
#include "client/inventory/icons/ItemIconSettings.h"

#include <gtest/gtest.h>

#include "client/inventory/icons/ItemGradeWidget.h"
#include "core/generic/EnumUtil.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(ItemIconSettings, FindsTheGroundOfARank) {
    ItemIconSettings settings;
    // Ranks below 5, negative ones included, share the None picture, and from 50 upwards it stays
    // P. So no rank runs off either end.
    const std::pair<int32_t, const char*> cases[] = {{-3, "None"}, {4, "None"}, {5, "C"},   {37, "UR"},
                                                     {49, "URS"},  {50, "P"},   {1000, "P"}};
    for (const auto& [rank, name] : cases) {
        EXPECT_EQ(settings.GetSpriteByRank(rank).path(),
                  "Icon/EquipNEtc_sprite/n_grade_item_" + std::string(name) + ".png");
    }
    // With the table emptied there is no picture to fall back on, and the result is empty.
    settings.TexturePathWithKeys.clear();
    EXPECT_FALSE(settings.GetSpriteByRank(5));
}

TEST(ItemIconSettings, KnowsPointsBuffsAndHeroes) {
    ItemIconSettings settings;
    EXPECT_EQ(settings.GetPointIconByRewardType(RewardType::Gold, true).path(),
              "Icon/Point_sprite/coin_nobg.png");
    EXPECT_EQ(settings.GetPointIconByRewardType(RewardType::ArenaPoint, false).path(),
              "Icon/Point_sprite/arena.png");
    EXPECT_FALSE(settings.GetPointIconByRewardType(RewardType::Cash, false));
    EXPECT_EQ(settings.GetSpriteByBuffType(5).path(), "Icon/EquipNEtc_sprite/icon_buff_5.png");
    EXPECT_FALSE(settings.GetSpriteByBuffType(10));
    EXPECT_EQ(settings.GetHeroIconByHeroType(HeroType::D_W).path(), "Icon/Etc/icon_race_DW.png");

    // The default entry for buff 5 is still in the list; the added one must win over it.
    settings.BuffItemSlotIconPath.push_back({TexturePath("icons/Other.png"), 5});
    EXPECT_EQ(settings.GetSpriteByBuffType(5).path(), "icons/Other.png") << "the later one counts";
}

TEST(ItemGradeWidget, DrawsEachGradeOnce) {
    TestEngine engine;
    auto* const widget = Templates::make<ItemGradeWidget>("Ui/Widgets/ItemGradeWidget", engine.canvas());
    widget->Set(GradeType::URS, true);
    EXPECT_FALSE(widget->img->object()->active()) << "it has no large picture";
    widget->Set(GradeType::URS, false);
    EXPECT_FALSE(widget->img->object()->active()) << "nothing is drawn for the same grade";
    // Clearing makes the widget forget its grade, so the same one is drawn after all.
    widget->ClearGrade();
    widget->Set(GradeType::URS, false);
    EXPECT_EQ(widget->img->caption, "URS");
    widget->Set(GradeType::CashWeapon1_1, false);
    EXPECT_FALSE(widget->img->object()->active());

    std::string tapped;
    // Setting a callback replaces the former one; if this were still called, the tap below would
    // fail the test.
    widget->SetCallback([](GradeType) { FAIL(); });
    widget->SetCallback([&](GradeType grade) { tapped += toText(grade); });
    widget->Set(GradeType::S, false);
    engine.frames(1);
    engine.click(widget);
    EXPECT_EQ(tapped, "S");
}

} // namespace
} // namespace game
