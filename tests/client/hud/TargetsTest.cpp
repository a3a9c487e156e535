// Whom the player looks at, and how he chooses.
#include <gmock/gmock.h>

#include "battle/simulation/BattleSimulation.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/huds/HPBarWidget.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/view/Combatant.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/hud/targets/MonsterToolTip.h"
#include "client/hud/targets/PickedPlayerHUD.h"
#include "client/widgets/HeroPortraitWidget.h"
#include "data/abilities/BaseAbilityClassType.h"
#include "engine/device/Input.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

using testing::ElementsAre;
using Type = PickingTarget::TargetType;

// A bare target whose handler records what picking does to it: clicks counts the calls of
// onClick() and picked keeps the last value from onPicked(). The tests set kind and alive to
// choose its type or to make it invalid.
struct Thing : Component, PickingTarget::IHandler {
    Type kind = Type::NPC;
    bool alive = true, picked = false;
    int clicks = 0;

    std::string getTagName() const override { return object()->name; }
    Type getTargetType() const override { return kind; }
    void onClick() override { ++clicks; }
    bool isValid() const override { return alive; }
    Vector3 getTagPos() const override { return object()->position(); }
    Vector3 getTagAddPos() const override { return {}; }
    void onPicked(bool show) override { picked = show; }
};

// Each test begins with the hero three units beside a wolf. The references to the panels, the list
// and the wolf are taken from play, which therefore has to be declared before them.
class TargetsTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow"};
    TestTexts texts;
    MainTargetHud& panel = *play.ui().mainTargetHud();
    BossTargetHud& bossPanel = *play.ui().bossTargetHud();
    PickedPlayerHUD& list = *play.control().pickHUD;
    Combatant& wolf = *play.nearest("Wolf");

    void SetUp() override {
        play.keepPeace();
        play.walkTo(wolf.getPos() + Vector3(-3, 0, 0));
    }
    // Puts a Thing where the hero stands, so its distance is zero until a test moves it. Gives
    // back the component, whose records the test reads, and the box, which list.Show() takes.
    std::pair<Thing*, PickingTarget*> add(const char* name, Type kind) {
        auto* const thing = SceneObject::create(name)->add<Thing>();
        thing->kind = kind;
        thing->object()->setPosition(play.hero().getPos());
        return {thing, &PickingTarget::AddTo(*thing->object(), {}, Vector3::one, *thing)};
    }
    // Finds by trial where to tap: it goes over the screen in steps of 20, row by row, and takes
    // the first point whose ray has the wanted handler as its first hit. Something that stands in
    // front is therefore not tapped by mistake.
    void tap(const PickingTarget::IHandler& what) {
        for (Vector2 at; at.y < 720; at = at.x < 1280 ? at + Vector2(20, 0) : Vector2(0, at.y + 20)) {
            const auto hits = PickingTarget::RaycastAll(BattleCamera::ScreenPointRenderTargetToRay(at));
            if (hits.empty() || hits[0]->handler.get() != &what) continue;
            Input::movePointer(at);
            play.client.frames(1);
            return play.control().joystick->onTabCallback();
        }
        ADD_FAILURE() << "out of sight";
    }
    // Names in the order of the tags, leaving out those that are switched off. A closed list
    // offers nothing, even if its tags are still active.
    std::vector<std::string> offered() const {
        std::vector<std::string> names;
        for (const auto& tag : list.tags) {
            if (list.isOpened() && tag->object()->activeSelf()) names.push_back(tag->target()->getTagName());
        }
        return names;
    }
};

TEST_F(TargetsTest, ThePanelFollowsTheHerosTarget) {
    play.hero().SetMainTarget(wolf.monster());
    play.client.frames(2);
    EXPECT_TRUE(panel.root->activeSelf());
    EXPECT_EQ(panel.tmp_name->text, "Lv." + std::to_string(wolf.monster()->Level()) + " Wolf");
    // The target is not set again between pause and resume, so the panel has to come back by
    // itself.
    play.world().simul().pause(-1);
    play.client.frames(2);
    EXPECT_FALSE(panel.root->activeSelf());
    play.world().simul().resume();
    play.client.frames(2);
    EXPECT_TRUE(panel.root->activeSelf());

    // Auto battle is on before the click, so that the checks show the button ending it as well as
    // dropping the target.
    play.ui().heroController()->setAutoAction(HeroController::AutoActionType::Battle);
    play.client.click(panel.Btn_Close);
    EXPECT_FALSE(panel.root->activeSelf());
    EXPECT_FALSE(play.hero().mainTarget());
    EXPECT_EQ(play.ui().heroController()->AutoAction, HeroController::AutoActionType::None);

    play.hero().SetMainTarget(wolf.monster());
    // One unit past his sight: the wolf lives on, and distance alone ends the choice.
    wolf.monster()->setPos(play.hero().getPos() + Vector3(play.hero().getSight() + 1, 0, 0));
    play.client.frames(5);
    EXPECT_EQ(panel.curTargetType(), MainTargetHud::MainTargetType::None) << "out of sight";
    EXPECT_FALSE(play.hero().mainTarget());
}

TEST_F(TargetsTest, ThePanelGoesWithTheFallen) {
    wolf.onClick();
    play.client.frames(2);
    ASSERT_TRUE(panel.root->activeSelf());
    play.client.click(panel.root);
    const SceneObject& tooltip = *play.ui().monsterTooltip->object();
    play.client.frames(2);
    EXPECT_TRUE(tooltip.active());
    wolf.monster()->setCurHp(0);
    play.client.frames(2);
    EXPECT_FALSE(panel.root->activeSelf());
    EXPECT_FALSE(tooltip.active()) << "it tells of him";
    wolf.onClick(); // he lies there for a while
    play.client.frames(2);
    EXPECT_FALSE(panel.root->activeSelf());
}

// The server has heard of his choice long after it.
TEST_F(TargetsTest, WhomThePlayerLeavesStaysAwayOnASlowLine) {
    play.game.server.wire.lag = 15; // frames
    wolf.onClick();
    play.client.frames(2);
    // Two frames after the click, with a lag of 15, the server cannot know the choice yet. The 40
    // frames that follow are more than twice the lag, so what it says about the old choice should
    // have arrived by the check.
    play.client.click(panel.Btn_Close);
    play.client.frames(40);
    EXPECT_FALSE(panel.root->activeSelf());
    EXPECT_FALSE(play.hero().mainTarget());
}

// The server does not hear of all whom he attacks.
TEST_F(TargetsTest, NewDataOfTheHeroLeaveHimHisTarget) {
    play.hero().SetMainTarget(wolf.monster());
    play.player.there().changed();
    play.client.frames(10);
    EXPECT_EQ(play.hero().mainTarget(), wolf.monster());
}

// What else the player taps meanwhile is no reason.
TEST_F(TargetsTest, TheSecondTapOnAnEnemyAttacks) {
    const HeroController& hero = *play.ui().heroController();
    Thing& chest = *add("Chest", Type::NPC).first;
    chest.object()->setPosition(play.hero().getPos() + Vector3(0, 0, -4));
    tap(wolf);
    EXPECT_EQ(play.hero().mainTarget(), wolf.monster());
    tap(chest);
    EXPECT_EQ(chest.clicks, 1);
    EXPECT_FALSE(hero.TargetedAttack);
    // The wolf was tapped once before the chest, so this counts as the second tap and starts the
    // attack.
    tap(wolf);
    EXPECT_TRUE(hero.TargetedAttack);
}

// Some NPCs stand in a field only while a quest needs them.
TEST(NpcTarget, ThePanelGoesWithHim) {
    PlayedField play("Village");
    LobbyNpc& farmer = *play.world().npcs().findNpc("Village.Farmer");
    play.walkTo(farmer.getPos() + Vector3(2, 0, 0));
    farmer.onClick();
    play.client.frames(5);
    const MainTargetHud& panel = *play.ui().mainTargetHud();
    EXPECT_TRUE(panel.root->activeSelf());
    play.ui().setMainTarget(nullptr); // a wolf that he fought is dead
    play.client.frames(2);
    EXPECT_EQ(panel.targetNpc(), &farmer);
    EXPECT_TRUE(panel.root->activeSelf());
    farmer.Hide();
    play.client.frames(2);
    EXPECT_FALSE(panel.root->activeSelf());
}

TEST_F(TargetsTest, ABossHasSeveralBars) {
    Monster& boss = *wolf.monster();
    boss.getInfo()->classType = BaseAbilityClassType::Boss_Warrior;
    play.ui().setBossTarget(boss);
    play.ui().setMainTarget(&boss);
    const float most = boss.getMaxHp();
    // This class has six bars, each for a sixth of the health, and the text counts the one in use.
    // At 0.49 of the health, 0.49 * 6 = 2.94, so the third bar is in use and 0.94 full. At 0.1 it
    // is 0.6 of the last bar. Full health is a full sixth bar, not an empty seventh.
    const std::tuple<float, const char*, float> cases[] = {
        {1, "x6", 1}, {0.49f, "x3", 0.94f}, {0.1f, "x1", 0.6f}};
    for (const auto& [rate, bars, share] : cases) {
        boss.setCurHp(most * rate);
        play.client.frames(1);
        EXPECT_EQ(bossPanel.tmp_Gauge->text, bars);
        EXPECT_NEAR(bossPanel.hpGauge->hp->value(), share, 0.02f);
    }
    EXPECT_FALSE(panel.hpGauge->object()->activeSelf()) << "once is enough";
    EXPECT_TRUE(panel.portrait->object()->active());
    boss.setCurHp(most);
    play.client.frames(1);
    // Only the class changes and the health stays full. The text gets from x6 to x9 if the bars
    // are counted by the present class, not kept from when the boss was set.
    boss.getInfo()->classType = BaseAbilityClassType::BigBoss_Warrior;
    play.client.frames(1);
    EXPECT_EQ(bossPanel.tmp_Gauge->text, "x9") << "as if another one with as much health had come";
    boss.setCurHp(0);
    play.client.frames(1);
    EXPECT_FALSE(bossPanel.object()->activeSelf());
}

TEST_F(TargetsTest, APlayerChoosesAmongSeveralThings) {
    const auto [player, playerBox] = add("Ann", Type::Player);
    const auto [smith, smithBox] = add("Smith", Type::NPC);
    const auto [gate, gateBox] = add("Gate", Type::Portal);
    // A single thing is no choice: it is clicked at once and no list opens.
    list.Show({playerBox});
    EXPECT_EQ(player->clicks, 1);
    EXPECT_FALSE(list.isOpened());

    // All stand at the same place, so the order given counts. The first, Ann, is clicked at once,
    // which makes two with the click before. The first three are offered, last one first, and
    // Fourth is left out.
    list.Show({playerBox, smithBox, gateBox, add("Fourth", Type::Player).second});
    EXPECT_EQ(player->clicks, 2) << "the nearest one at once";
    EXPECT_THAT(offered(), ElementsAre("Gate", "Smith", "Ann"));
    EXPECT_TRUE(gate->picked && smith->picked && player->picked);
    play.client.frames(1);
    play.client.click(list.tags[1]->object());
    EXPECT_FALSE(list.isOpened());
    EXPECT_EQ(smith->clicks, 1);
    EXPECT_TRUE(smith->picked && !gate->picked && !player->picked);
}

TEST_F(TargetsTest, TheChoiceEndsByItself) {
    const auto [a, boxA] = add("a", Type::NPC);
    const auto [b, boxB] = add("b", Type::NPC);
    const auto [c, boxC] = add("c", Type::NPC);
    list.Show({boxA, boxB, boxC});
    // Either of these would end the first list, one being invalid and the other too far away. The
    // second list holds neither.
    a->alive = false;
    b->object()->setPosition(play.hero().getPos() + Vector3(100, 0, 0));
    const auto [d, boxD] = add("d", Type::NPC);
    list.Show({boxC, boxD}); // those of the first list count no more
    // 270 frames are nine seconds at 30 a second; the 40 after them go past the ten.
    play.client.frames(30 * 9);
    EXPECT_TRUE(list.isOpened());
    play.client.frames(40);
    EXPECT_FALSE(list.isOpened()) << "after ten seconds";

    wolf.onClick();
    list.Show({boxC, boxD});
    play.client.frames(1);
    EXPECT_TRUE(list.isOpened());
    play.client.click(panel.Btn_Close);
    EXPECT_FALSE(list.isOpened()) << "with the panel of whom he had in view";

    list.Show({boxC, boxD});
    // Of two things one goes away, so a single one is left and the list closes, though c is still
    // near.
    d->object()->setPosition(play.hero().getPos() + Vector3(21, 0, 0));
    play.client.frames(4);
    EXPECT_FALSE(list.isOpened()) << "too far";
    d->object()->setPosition(play.hero().getPos());
    list.Show({boxC, boxD});
    c->alive = false;
    play.client.frames(1);
    EXPECT_FALSE(list.isOpened()) << "nothing to choose";
}

} // namespace
} // namespace game
