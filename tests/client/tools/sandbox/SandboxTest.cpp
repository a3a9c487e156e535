/*
 * Tests the battle sandbox that runs without a server, and the developer tools that hook into
 * battles. The scene tests load the sandbox, wait for its battle and then watch it, restart it or
 * press its keys. The others set up a played field or a bare test battle and check how handlers,
 * reserved skills and the range display are given up with the battle or hero they belong to. Much
 * of this state is static, so several tests end by destroying or resetting it.
 */
#include "battle/monsters/MonsterGenerator.h"
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "client/app/modules/ModuleManager.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/effects/EffectSpawner.h"
#include "client/battle/view/BattleHooks.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/net/GameClient.h"
#include "client/net/session/CurrentBattle.h"
#include "client/tools/MiscModule.h"
#include "client/tools/sandbox/OfflineBattle.h"
#include "client/tools/sandbox/TestController.h"
#include "client/tools/sandbox/TestKeyHandlers.h"
#include "client/tools/sandbox/TestSkillRangeDisplayer.h"
#include "data/field/FieldTable.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillTable.h"
#include "engine/device/Input.h"
#include "engine/scene/Line.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/skills/ShortcutSchema.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedField.h"
#include "tests/support/battle/TestBattle.h"
#include "tests/support/client/OfflineScene.h"

namespace game {
namespace {

class SandboxScene : public testing::Test {
protected:
    OfflineScene scene{"Sandbox"};
    // Found in the loaded scene, so scene has to be declared before it.
    Sandbox::TestGame& sandbox = *Scenes::find<Sandbox::TestGame>();

    void SetUp() override {
        // The battle comes only after the scene has loaded. The assertion ends the set-up and
        // skips the test body if it never does, since the tests use the battle without checking
        // it.
        ASSERT_TRUE(scene.engine.soon([this] { return sandbox.battle(); }));
        scene.engine.frames(5);
    }
    // Looked up at each call, because a battle that begins again has a new hero and a kept
    // reference would be left behind.
    static Monster& hero() { return *CurrentBattle::hero(); }
    void press(Key key) {
        Input::press(key);
        scene.engine.frames(1);
        Input::release(key);
        scene.engine.frames(2);
    }
};

TEST_F(SandboxScene, FightsWithAllSkillsAndWithoutAServer) {
    EXPECT_EQ(Sandbox::TestGame::instance(), &sandbox);
    EXPECT_FALSE(GameClient::Instance->IsConnected(false));
    // Slots are numbered from 100 in the order of the skill table. Default and passive skills are
    // skipped without using up a number, so the first remaining skill is expected at 100 and the
    // next at 101.
    int32_t slot = 100;
    for (const SkillData* const skill : Data::SkillTable()->GetSkills(RaceType("Crusader"))) {
        if (skill->isDefault || skill->isPassive()) continue;
        const auto& shortcuts = Session::getTeamInfo()->shortcuts;
        const auto isIt = [&](const auto& each) {
            return each->subId == slot && each->value == skill->skillType;
        };
        EXPECT_EQ(std::ranges::count_if(shortcuts, isIt), 1) << slot;
        EXPECT_TRUE(hero().findSkill(skill->skillType)) << skill->skillType;
        ++slot;
    }
    ASSERT_TRUE(hero().world.findMyPet(hero().getUid()));
    HeroController& control = *IBattleUI::instance->heroController();
    control.ResetAutoAction();
    const auto fights = [&] { return control.AutoAction == HeroController::AutoActionType::Battle; };
    EXPECT_TRUE(scene.engine.until(fights, 30)) << "the shaman has summoned a wolf";
    // Stands for no result yet, so that any side the battle reports ends the wait.
    int32_t winner = -2;
    sandbox.battle()->won.add([&](int32_t side) { winner = side; });
    const OfflineBattle* const first = sandbox.battle();
    EXPECT_TRUE(scene.engine.until([&] { return winner != -2; }, 120));
    // Read directly after the result, before further frames let the sandbox put another battle in
    // the place of this one.
    EXPECT_TRUE(first->isOver());
    EXPECT_TRUE(scene.engine.until([&] { return !sandbox.battle()->isOver(); }, 6)) << "it begins again";
    EXPECT_FALSE(hero().IsDead());
}

TEST_F(SandboxScene, BeginsAnewWithoutASecondClient) {
    const auto clients = [] { return Scenes::all<GameClient>().size(); };
    const std::size_t before = clients();
    sandbox.my[0].race = RaceType("DarkWizard");
    sandbox.my[0].petType = "Fox";
    sandbox.Reset();
    ASSERT_TRUE(scene.engine.soon([this] { return sandbox.battle(); }));
    // Starting again has to use the client that is there; a second one would show up in this
    // count.
    EXPECT_EQ(clients(), before);
    EXPECT_EQ(Session::raceType(), RaceType("DarkWizard"));
    EXPECT_EQ(Session::getTeamInfo()->getSelectedPet()->type, "Fox");
    EXPECT_FALSE(sandbox.createPlayerPet("Dragon", hero())) << "there is none";
}

TEST_F(SandboxScene, ObeysADevelopersKeys) {
    // Each pair is a key and the pace after it. The bracket slows the battle to 0.9 and space
    // halts it. Slowing a halted battle leaves it at 0, the next space brings it back to 1 and not
    // to 0.9, and 1 is also the upper limit for the right bracket.
    for (const auto& [key, pace] : {std::pair(Key::leftBracket, 0.9f),
                                    {Key::space, 0.0f},
                                    {Key::leftBracket, 0.0f},
                                    {Key::space, 1.0f},
                                    {Key::rightBracket, 1.0f}}) {
        press(key);
        EXPECT_FLOAT_EQ(BattleTime::timeScale(), pace);
    }
    press(Key::i);
    // With two handlers the flag would be switched twice and be false again. The second press puts
    // it back, as it is static and would outlast this test.
    EXPECT_TRUE(Monster::TestNoDecreaseHp) << "one handler has toggled it, once";
    press(Key::i);
    IBattleUI::instance->heroController()->ResetAutoAction();
    EXPECT_TRUE(scene.engine.until([] { return hero().canMove(); }, 5));
    scene.engine.click(dynamic_cast<MainUI&>(*IBattleUI::instance).heroControlWidget()->vehicle);
    EXPECT_TRUE(hero().isRiding()) << "also at war";
    // Counted before the key ends the battle, and compared only afterwards.
    const std::size_t views = sandbox.battle()->worldProxy().combatants().size();
    press(Key::digit2);
    EXPECT_TRUE(scene.engine.until([&] { return sandbox.battle()->isOver(); }, 2));
    EXPECT_GT(views, 5u);
}

// --- In ordinary battles ---

struct Counter : TestKeyHandler {
    int taps = 0;
    // Returns false, and the tests below expect the pick to have its usual effect besides being
    // counted.
    bool OnMonsterPicked(Monster&) override {
        ++taps;
        return false;
    }
};

TEST(TestController, HasOneHandlerForAHeroWhoComesBack) {
    PlayedField play("WolfMeadow");
    const Ref<Component> tools = SceneObject::create("tools")->add<Component>();
    tools->start(ModuleManager::AddModule<MiscModule>());
    play.keepPeace();
    Monster& hero = play.hero();
    Combatant& wolf = *play.nearest("Wolf");
    const auto other = std::make_shared<Counter>();
    TestController::init(other);

    // Entering with this flag makes the hero an observer: a click turns the camera to the wolf but
    // gives the hero no target.
    hero.teamFlag = -1; // he only watches
    BattleHooks::heroEntered(hero);
    wolf.onClick();
    EXPECT_EQ(BattleCamera::instance()->mainTarget(), &wolf);
    EXPECT_EQ(hero.mainTarget(), nullptr);

    hero.teamFlag = 0; // and then fights again
    // The same hero enters a second time, which has to replace his handler and not add another.
    // The counter was registered separately and sees both clicks.
    BattleHooks::heroEntered(hero);
    wolf.onClick();
    EXPECT_EQ(hero.mainTarget(), wolf.monster()) << "the observer's handler is gone";
    EXPECT_EQ(other->taps, 2) << "others stay";
    BattleScene::instance()->destroy(false);
    TestController::destroy();
}

// The local pointer ends with this function, so the reference that is returned relies on the world
// to keep the wolf. It must not be used after the battle is gone.
Monster& addWolf(BattleWorld& world) {
    const auto wolf =
        world.createMonster(MonsterGenerator::generateAI(0, RaceType("Wolf"), 3, true), 0, {}, 0, nullptr);
    world.addEntity(wolf);
    return *wolf;
}

// The next battle has none of its units.
TEST(TestController, ForgetsReservedSkillsWithTheirBattle) {
    TestEngine engine;
    const SampleData data;
    Application::isDevelopment = true;
    Sandbox::TestGame::OnLoad(); // keys work only in a sandbox
    SceneObject::create("sandbox")->add<Sandbox::TestGame>()->setEnabled(false);
    TestBattle battle;
    Monster& wolf = addWolf(battle.world);
    const SkillTarget boar(battle.add(Uid::AI, "Boar", 3, 1));
    const auto begin = [] { TestController::init(std::make_shared<TestKeyHandler>()); };
    begin();
    // Reserved and given up before a single frame has run, so nothing may be left for the
    // controller that begins next.
    TestController::setSkillReserved(wolf, 0, boar, 1);
    TestController::destroy();
    begin();
    engine.frames(2);
    EXPECT_FALSE(wolf.hasSelectedSkill());
    // The same reservation again, this time without giving it up. It takes effect within the same
    // two frames, which proves that the check above did not merely come too early.
    TestController::setSkillReserved(wolf, 0, boar, 2);
    engine.frames(2);
    EXPECT_TRUE(wolf.hasSelectedSkill());
    TestController::destroy();
    // The flag and the scenes are global, so they are put back for later tests. OnLoad() runs
    // again last, as its first call saw the flag switched on.
    Application::isDevelopment = false;
    Scenes::clear();
    Sandbox::TestGame::OnLoad();
}

TEST(TestSkillRangeDisplayer, KeepsTheLastSearchUntilTheNextSkill) {
    TestEngine engine;
    const SampleData data;
    TestBattle battle;
    Monster &wolf = addWolf(battle.world), &boar = battle.add(Uid::AI, "Boar", 3, 1);
    Skill& skill = *wolf.findSkill(0);
    auto& displayer = TestSkillRangeDisplayer::Create(battle.world, nullptr);
    const SkillTarget target(boar);
    battle.world.events.onGetSkillTargetMobs(wolf, skill, target, 0, {&boar});
    // The second search of the same skill takes the place of the first, so there is one history
    // with the later timing and both targets.
    battle.world.events.onGetSkillTargetMobs(wolf, skill, target, 1, {&boar, &wolf});
    ASSERT_EQ(displayer.histories().size(), 1u);
    EXPECT_EQ(displayer.histories()[0].timingNum, 1);
    EXPECT_EQ(displayer.histories()[0].targetMobs[1], &wolf);
    const auto* const reach = displayer.object()->getInTree<Line>();
    ASSERT_TRUE(reach);
    // The line reaches as far forward as the skill's greatest distance.
    EXPECT_FLOAT_EQ(reach->points.at(0).z, skill.getData().maxDist);
    // A newly activated skill clears the old search and hides its line, though another unit uses
    // it.
    battle.world.events.fireSkillActivated(boar, 0, target, 1);
    EXPECT_TRUE(displayer.histories().empty());
    EXPECT_FALSE(reach->object()->active());
    displayer.object()->destroyNow();
    // The world outlives the displayer here. If the displayer were still subscribed, this event
    // would call into a destroyed object.
    battle.world.events.onGetSkillTargetMobs(wolf, skill, target, 0, {&boar}); // nobody looks any more
}

} // namespace
} // namespace game
