/*
 * Uses the skill buttons of a played hero, from the tap to the end of the cooldown, and checks
 * what they show, what they refuse and where they aim. Button 0 is the attack; button 1 takes its
 * skill from the first shortcut slot of whichever of the two sets is in use. A long press changes
 * whether auto battle uses a slot, and the change does not hold if the server refuses it.
 */
#include "client/hud/control/HeroSkillBtn.h"

#include "battle/skills/Skill.h"
#include "battle/skills/SkillManager.h"
#include "client/battle/control/skills/SkillTargetingEffect.h"
#include "client/battle/view/Combatant.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/net/shortcuts/IShortcutSlotDataSource.h"
#include "client/widgets/skills/SkillIconWidget.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/skills/SkillData.h"
#include "messages/character/Shortcuts.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedField.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

class HeroSkillBtnTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow", "DarkWizard", 10};
    HeroSkillBtnTest() { play.keepPeace(); }

    HeroSkillBtn& button(int number) const { return *play.control().heroSkillBtns[number]; }
    // A second of pressing is a long press; the frames after the release leave time for what
    // follows from it.
    void hold(HeroSkillBtn& btn) {
        Pointer::press(Rect::of(*btn.object()).center());
        play.client.frames(30);
        Pointer::release();
        play.client.frames(3);
    }
};

TEST_F(HeroSkillBtnTest, CountsDownUntilTheSkillIsReadyAgain) {
    HeroSkillBtn& fire = button(1);
    play.walkTo(play.nearest("Wolf")->getPos() + Vector3(-4, 0, 0));
    play.client.click(&fire);
    EXPECT_TRUE(play.client.until([&] { return fire.cooltimeSlider->object()->activeSelf(); }, 10));
    const auto* const area = Scenes::find<SkillTargetingEffect>();
    ASSERT_TRUE(area) << "the ground lights up";
    EXPECT_EQ(area->CurState(), SkillTargetingEffect::State::Fading);
    play.client.frames(1);
    // A message may still be there from earlier, so the text is compared with what it was and not
    // with nothing.
    const std::string before = toast();
    play.client.click(&fire);
    EXPECT_EQ(toast(), before) << "a tap before that does nothing";
    // Read from the hero in ticks, so the button is measured against his cooldown and not against
    // itself.
    const auto rest = [&] {
        int64_t remain = 0, total = 0;
        play.hero().getCooltime(fire.getSkillType(), remain, total);
        return GameTime::ticksToSec(remain);
    };
    EXPECT_TRUE(play.client.until([&] { return rest() < 0.2f; }, 30));
    // Less than 0.2 seconds remain and the label still says 1: it rounds up, so it does not show 0
    // before the skill is ready.
    EXPECT_EQ(fire.tmp_cooltimeLabel->text, "1");
    EXPECT_LT(fire.cooltimeSlider->value(), 0.1f);
    EXPECT_TRUE(play.client.until([&] { return fire.canUsableObject->active(); }, 1));
    EXPECT_FALSE(fire.cooltimeSlider->object()->active());
    WidgetWindow* const bag =
        WindowManager::open<CharacterWindow>(true); // it covers the buttons for a moment
    // The signal that the skill is ready lasts a moment. Hidden for five frames and shown again,
    // it must still come to its end.
    play.client.frames(5);
    bag->Close();
    play.client.frames(50);
    EXPECT_FALSE(fire.canUsableObject->active());
}

TEST_F(HeroSkillBtnTest, TellsTheLevelWhereTheIconHasAPlaceForIt) {
    HeroSkillBtn& fire = button(1);
    fire.icon->tmp_level = SceneObject::create("level", fire.icon->object())->add<Label>();
    // Run again, as the label did not exist when the button was first set up.
    fire.init(play.hero(), play.control());
    EXPECT_EQ(fire.icon->tmp_level->text, "1");
}

// The hero walks up to the enemy first, and the player may think of something else meanwhile.
TEST_F(HeroSkillBtnTest, OnlyTheSkillThatComesNextIsLarger) {
    Combatant& wolf = *play.nearest("Wolf");
    // Too far to strike, so the chosen skill has to wait while he walks and can be replaced or
    // given up.
    play.walkTo(wolf.getPos() + Vector3(-14, 0, 0));
    play.hero().SetMainTarget(wolf.monster());
    const auto larger = [&] {
        std::vector<int> all;
        for (int i = 0; i < 7; ++i) {
            if (button(i).object()->localScale().x > 1) all.push_back(i);
        }
        return all;
    };
    for (const int chosen : {1, 4}) {
        play.client.click(&button(chosen));
        // The second choice takes the place of the first: after button 4, button 1 is back to its
        // size.
        EXPECT_EQ(larger(), std::vector{chosen});
    }
    play.holdStick({-1, 0});
    play.client.frames(3);
    play.releaseStick();
    EXPECT_EQ(larger(), std::vector<int>());
}

// The server keeps this choice of the player.
TEST_F(HeroSkillBtnTest, ALongPressTellsAutoBattleToUseItOrNot) {
    const auto isUsed = [&] { return ShortcutSlotDataMgr::IsSlotAutoUse(ShortcutSlotIdx::SkillSlot_1_0); };
    HeroSkillBtn& fire = button(1);
    ASSERT_TRUE(isUsed());
    EXPECT_TRUE(fire.readyObject->active());
    hold(fire);
    EXPECT_FALSE(fire.readyObject->active());
    EXPECT_FALSE(isUsed());
    hold(fire);
    EXPECT_TRUE(isUsed());
    EXPECT_TRUE(fire.readyObject->active());
    hold(button(0));
    hold(button(6));
    // The two presses on button 1 account for both messages.
    EXPECT_EQ(play.game.server.wire.all<NetMsg::ChangeShortcutAuto>().size(), 2u)
        << "not the attack, nor a locked slot";
    play.game.server.wire.answer<NetMsg::ChangeShortcutAuto>(
        [](const auto& ask) { return refusal(&ask, "request.toooften"); });
    hold(fire);
    EXPECT_TRUE(fire.readyObject->active()) << "nothing has changed";
}

TEST_F(HeroSkillBtnTest, SaysWhyItCannotBeUsed) {
    button(6).onTab();
    EXPECT_EQ(toast(), "Opens at level 15.");
    ShortcutSlotDataMgr::source()->Remove(ShortcutSlotIdx::SkillSlot_1_0);
    ShortcutSlotDataMgr::refreshSlotUI();
    EXPECT_FALSE(button(1).icon->object()->active());
    EXPECT_TRUE(button(1).cooltimeSlider->object()->active());
    button(1).onTab();
    EXPECT_EQ(toast(), "Learn a skill in the menu, under Skills, and put it here.");
    play.hero().setCurMp(0);
    button(2).onTab();
    EXPECT_EQ(toast(), "Not enough mana.");
}

// Nobody is near: it strikes ahead of him, or where he stands.
TEST_F(HeroSkillBtnTest, AimsWithoutATarget) {
    // All others fall, so no enemy is left to aim at.
    for (const auto& [uid, view] : play.world().combatants()) {
        if (view->monster() != &play.hero()) view->monster()->setCurHp(0);
    }
    for (const auto& each : play.control().heroSkillBtns) {
        const Skill* const skill = play.hero().findSkill(each->getSkillType());
        if (!skill || skill->isPassive()) continue;
        const SkillData& data = skill->getData();
        const SkillTargetInfo target = each->getSkillTargetInfo();
        if (target.monsterUid != 0) continue; // himself
        // One unit short of the reach but at least 0.5: a maxDist of 10 aims 9 ahead, while a
        // maxDist of 1 gives 0 and so 0.5. Skills on himself aim where he stands. The point lies
        // 0.8 above his own position.
        const float ahead =
            data.targetType == MonsterSkillTargetType::Self ? 0 : std::max(data.maxDist - 1, 0.5f);
        const Vector3 aimed = play.hero().getPos() + play.hero().getDirection() * ahead + Vector3(0, 0.8f, 0);
        EXPECT_LT(Vector3::Distance(target.pos, aimed), 0.01f) << data.skillType;
    }
}

// Players can step aside while they see where the blow will fall.
TEST(SkillTargetingEffect, WarnsOfTheSkillsOfABoss) {
    PlayedField play("OgreDen", "Crusader", 15);
    play.walkTo(play.nearest("Ogre")->getPos() + Vector3(-3, 0, 0));
    const auto isWarned = [&] {
        // Run at each check, which keeps him alive on both sides until the ogre uses such a skill.
        play.hero().setCurHp(play.hero().getMaxHp());
        play.there().setCurHp(play.there().getMaxHp());
        const auto* const area = Scenes::find<SkillTargetingEffect>();
        return area && area->object()->name.starts_with("TargetingEffectObj_Boss");
    };
    EXPECT_TRUE(play.client.until(isWarned, 60));
}

TEST_F(HeroSkillBtnTest, TheSecondSetOfSkillsOpensLater) {
    TabMenu& change = *play.control().skillPresetChange;
    EXPECT_FALSE(change.object()->activeSelf());
    for (TeamInfo* const team : bothSides(play.player)) {
        team->team.level = 20;
    }
    // Skill 11 goes into the first place of the second set, where button 1 finds it after the
    // change.
    ShortcutSlotDataMgr::setSlot(ShortcutSlotIdx::SkillSlot_2_0, 11);
    play.client.frames(10);
    play.control().refresh();
    EXPECT_TRUE(change.object()->activeSelf());
    EXPECT_TRUE(change.selected());
    change.OnClick();
    EXPECT_TRUE(play.client.until([&] { return !change.selected(); }, 2));
    EXPECT_EQ(button(1).getSkillType(), 11);
    play.client.frames(1);
    // The change itself has a cooldown: nearly the whole of it is left, and a second click is
    // refused.
    EXPECT_NEAR(play.control().imgSkillPresetChangeDisabled->fill, 1, 0.01f);
    change.OnClick();
    EXPECT_EQ(toast(), "You cannot change your skills again yet.");
}

// He cannot go back for minutes.
TEST_F(HeroSkillBtnTest, AnEmptySetOfSkillsSaysSo) {
    for (TeamInfo* const team : bothSides(play.player)) team->team.level = 20;
    // At level 20 the second set can be chosen, but this test has put nothing into it.
    play.control().refresh();
    play.control().skillPresetChange->OnClick();
    const auto isTold = [] { return toast().starts_with("This set is still empty."); };
    EXPECT_TRUE(play.client.until(isTold, 2));
}

TEST_F(HeroSkillBtnTest, WhoSignsInAnewSeesHowLongHisSkillsStay) {
    for (TeamInfo* const team : bothSides(play.player)) {
        // Changed 60 seconds ago with two thirds of the wait left, which makes 180 seconds in all:
        // 1 - 60 / 180 = 2 / 3. The tolerance of 0.05 allows nine seconds for the travel.
        team->skillPresetChangeTime = TimeUtil::Now() + TimeUtil::SecondsToTicks(-60);
    }
    play.travel("Village");
    play.client.frames(1);
    EXPECT_NEAR(play.control().imgSkillPresetChangeDisabled->fill, 2 / 3.0f, 0.05f);
}

} // namespace
} // namespace game
