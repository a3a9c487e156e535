/*
 * Checks what players are told about a monster, first on a tooltip built by itself, then in a
 * played field, and last in a panel that follows the pointer. In the field a tap on the target
 * opens the tooltip, its button replaces it with the full window, and another tap on the target
 * brings the tooltip back, so the two never stay open together here. The panel picks the side of
 * the screen away from the pointer.
 */
#include "client/hud/targets/MonsterToolTip.h"

#include "client/battle/view/Combatant.h"
#include "client/hud/targets/BossTargetHud.h"
#include "client/hud/targets/MonsterInfoWindow.h"
#include "client/ui/display/MonsterAttributeDetailWidget.h"
#include "client/ui/display/MonsterAttributeIcon.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/monsters/MonsterDescWindow.h"
#include "data/characters/ChrData.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(MonsterToolTip, TellsWhatAMonsterMayLeave) {
    const SampleData data;
    TestClient client;
    SceneObject* const windows = WindowManager::instance()->root->object();
    // The tooltip is tied to this object and disappears when it is switched off.
    SceneObject& linked = *SceneObject::create("linked", windows);
    auto& tooltip = *Templates::make<MonsterToolTip>("Ui/MonsterTooltip", windows);
    // Joins name, level and drops into one text. A hidden level leaves the space behind the name,
    // so "Wolf " means neither level nor drops are shown.
    const auto shown = [&] {
        const std::string level = tooltip.lv->object()->activeSelf() ? tooltip.lv->text : "";
        const bool drops = tooltip.rewardsObj->activeSelf();
        return tooltip.tmp_name->text + " " + level + (drops ? " with drops" : "");
    };
    tooltip.Show(RaceType("Ogre"), &linked);
    EXPECT_EQ(shown(), "Ogre Lv.7 with drops");
    // Counts only entries that are switched on, so spare ones in the grid do not matter.
    EXPECT_EQ(std::ranges::count_if(tooltip.rewardGrid->Objs(), &SceneObject::activeSelf), 5);
    tooltip.Show("Village.Farmer", &linked);
    EXPECT_EQ(shown(), "Farmer Lv.10");
    // A level of -1 hides the level line.
    tooltip.Show(*Data::GetChrData(RaceType("Wolf")), nullptr, -1, &linked);
    EXPECT_EQ(shown(), "Wolf ");
    tooltip.Show(RaceType("Crusader"), &linked);
    EXPECT_EQ(shown(), "Wolf ") << "that one appears nowhere";

    client.frames(2);
    client.click(tooltip.monsterAttributeIcon);
    client.frames(1);
    EXPECT_TRUE(tooltip.attributeDetail->object()->active());
    // This call keeps the wolf's text, as above, yet it still has to close the detail that the
    // click opened.
    tooltip.Show(RaceType("Crusader"), &linked);
    EXPECT_FALSE(tooltip.attributeDetail->object()->active());
    linked.setActive(false);
    client.frames(2);
    EXPECT_FALSE(tooltip.object()->active());
}

TEST(MonsterToolTip, OpensFromTheTargetOfTheHero) {
    PlayedField play("WolfMeadow");
    play.keepPeace();
    Combatant* const wolf = play.nearest("Wolf");
    play.ui().setBossTarget(*wolf->monster());
    play.client.frames(2);
    play.client.click(play.ui().bossTargetHud());
    EXPECT_EQ(play.ui().monsterTooltip->tmp_name->text, "Wolf");
    EXPECT_TRUE(play.ui().monsterTooltip->object()->active());

    play.client.frames(2);
    play.client.click(play.ui().monsterTooltip->Btn_Info);
    play.client.frames(3);
    // The pointer is kept for the last check, so closing must only hide the window, not destroy
    // it.
    const auto* const window = WindowManager::getOverlay<MonsterInfoWindow>(false);
    ASSERT_TRUE(window && window->isActive());
    EXPECT_FALSE(play.ui().monsterTooltip->object()->active());
    EXPECT_EQ(window->tmp_name->text + " " + window->tmp_tribe->text, "Wolf Animal");
    EXPECT_TRUE(window->rewardGrid->getFirst()->active());

    play.client.click(play.ui().bossTargetHud());
    play.client.frames(2);
    EXPECT_TRUE(play.ui().monsterTooltip->object()->active());
    EXPECT_FALSE(window->isActive()) << "it would lie over the tooltip";
}

TEST(MonsterDescWindow, StandsWhereThePointerIsNot) {
    const SampleData data;
    TestClient client;
    // Hiding has to work even though this test has not shown the panel yet.
    MonsterDescWindow::Hide();
    const auto width = static_cast<float>(Screen::width());
    // On a screen 1000 wide, a pointer at 700 puts the panel's middle at 250, while 500 and 100
    // put it at 750. The exact middle counts as left.
    for (const auto& [pointer, middle] : {std::pair(0.7f, 0.25f), {0.5f, 0.75f}, {0.1f, 0.75f}}) {
        Input::movePointer({pointer * width, 100});
        client.frames(1);
        MonsterDescWindow* const panel = MonsterDescWindow::Show();
        panel->Set(RaceType("Wolf"));
        EXPECT_NEAR(Rect::of(*panel->object()).center().x, middle * width, 1);
        EXPECT_EQ(panel->tmp_name->text, "Wolf");
    }
    MonsterDescWindow::Hide();
    // Hide switches the panel off but keeps the instance for the next Show.
    EXPECT_FALSE(MonsterDescWindow::instance->object()->active());
}

} // namespace
} // namespace game
