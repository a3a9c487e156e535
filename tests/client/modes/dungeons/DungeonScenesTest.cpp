// Each kind of dungeon, from the way there to its result, against the sample game's server.
#include <gmock/gmock.h>

#include "battle/params/DungeonKinds.h"
#include "battle/params/GlobalFieldBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/view/Combatant.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/modes/dungeons/BossDungeonBattleSceneParam.h"
#include "client/modes/dungeons/ChaosDungeonBattleSceneParam.h"
#include "client/modes/dungeons/DailyDungeonBattleSceneParam.h"
#include "client/modes/dungeons/DungeonResult.h"
#include "client/modes/dungeons/ExpDungeonBattleSceneParam.h"
#include "client/modes/dungeons/NormalDungeonBattleSceneParam.h"
#include "client/modes/dungeons/QuestDungeonSceneParam.h"
#include "client/modes/dungeons/ResourceDungeonBattleSceneParam.h"
#include "client/modes/globalfield/GlobalFieldBattleSceneParam.h"
#include "client/modes/tower/InfTowerBattleSceneParam.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/widgets/popups/ReadyStart.h"
#include "core/time/TimeUtil.h"
#include "data/combat/DamageInfo.h"
#include "data/field/kinds/DungeonData.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "engine/device/Screen.h"
#include "messages/battle/Areas.h"
#include "messages/dungeons/ChaosDungeon.h"
#include "messages/dungeons/DailyDungeon.h"
#include "messages/dungeons/ExpDungeon.h"
#include "messages/dungeons/InfTower.h"
#include "messages/dungeons/QuestDungeon.h"
#include "messages/dungeons/ResourceDungeon.h"
#include "messages/eventgames/DiceContest.h"
#include "messages/inventory/UseItem.h"
#include "messages/travel/Warps.h"
#include "records/team/items/MaterialSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "state/rewards/RewardInfo.h"
#include "sync/SynchronizerMem.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestTexts.h"
#include "tests/support/battle/StrikeDead.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using testing::ElementsAre;

// Stands in for the interface, and notes which entrances open.
struct DungeonEntrances : Object, IMainUI {
    std::vector<BattleType> opened;
    // Member initialisers run before the constructor's body, so this still takes the former
    // interface. The destructor puts it back, which is why an object of this type must live no
    // longer than the scope that needs it.
    Ref<IMainUI> before = instance;

    DungeonEntrances() { instance = this; }
    ~DungeonEntrances() override { instance = before; }
    // Only the kind is noted, in the order of the calls; no window opens.
    void openBattle(BattleType type, const std::string&) override { opened.push_back(type); }
};

// Most tests go the same way: play.enter() brings the player into a dungeon, play.fights() waits
// for the battle, and play.end() ends it for the side with the given flag, where 0 is the player's
// own. What follows is read from the result's window, from the scene's interface or from the
// requests that the server has heard. Where only the client's reaction matters, tell() hands a
// message straight to the scene.
class DungeonScenes : public testing::Test {
protected:
    PlayedBattle play;

    // Waits up to 15 seconds for the window. It goes on after a failure, so callers check the
    // pointer before they use it.
    template <class Window>
    Window* result() {
        EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<Window>(); }, 15));
        return WindowManager::get<Window>(false);
    }
    // Counts in the client's copy of the team; the server keeps its own.
    int32_t bag(int32_t type) const { return Session::getTeamInfo()->inventory.countMaterial(type); }
    void tell(const NetMsgResult& message) { play.scene().onMsg(message); }
    template <class Message>
    void tell() {
        tell(Message());
    }
    // Makes a new reward at each call, so two results never share one object.
    static std::shared_ptr<RewardInfo> potions(int32_t count) {
        auto reward = std::make_shared<RewardInfo>();
        reward->materials.edit().push_back(std::make_shared<MaterialSchema>(0, 1, count));
        return reward;
    }
};

// Each dungeon is entered by the request of its window, and left by the result's button.
TEST_F(DungeonScenes, EndWithTheirRewardAndLeadBackToTheirEntrance) {
    // Only the chaos dungeon differs: after it no entrance is expected to open.
    const struct {
        BattleType type;
        bool hasEntrance = true;
    } cases[] = {{BattleType::ExpDungeon},
                 {BattleType::DailyDungeon},
                 {BattleType::DatingDungeon},
                 {BattleType::BossDungeon},
                 {BattleType::ChaosDungeon, false}};
    for (const auto& [type, hasEntrance] : cases) {
        SCOPED_TRACE(toText(type));
        play.enter(type);
        ASSERT_TRUE(play.fights());
        // Read before the end, since the reward arrives together with the result.
        const int64_t gold = Session::getTeamInfo()->getPoint(RewardType::Gold);
        play.end(0);
        auto* const window = result<DungeonResult>();
        ASSERT_TRUE(window);
        EXPECT_GT(Session::getTeamInfo()->getPoint(RewardType::Gold), gold);
        // Of these dungeons, only the one with a boss still has its scene's interface while the
        // result is shown.
        EXPECT_EQ(play.scene().getUI() != nullptr, type == BattleType::BossDungeon);
        EXPECT_TRUE(window->success->activeSelf());
        EXPECT_FALSE(window->grid->object()->children().empty());
        EXPECT_FALSE(window->Close()) << "only its button leads on";
        // Put in place only for the way back. It is gone at the end of each round, so the next
        // dungeon is entered with the real interface again.
        DungeonEntrances entrances;
        play.ui().dialog()->Stop(true, true); // he has read what the boss says
        play.client.click(window->Btn_ReturnSuccess);
        play.arrive("Village");
        // The whole list is compared: the dungeon's own entrance opens once, and no other one
        // does.
        EXPECT_EQ(entrances.opened, hasEntrance ? std::vector{type} : std::vector<BattleType>());
    }
}

// A Yes that was meant for the fight would take the player away from his result.
TEST_F(DungeonScenes, AskNobodyToLeaveWhatIsOver) {
    play.enter(BattleType::ExpDungeon);
    ASSERT_TRUE(play.fights());
    // The question has to be open before the battle ends, because the test is about its closing by
    // itself when the result comes.
    play.client.click(play.ui().mainMenuWindow()->Btn_Exit);
    ASSERT_TRUE(play.client.until([] { return MessageWindow::isMessageWindowActive(); }, 1));
    play.end(0);
    EXPECT_TRUE(play.client.until([] { return !MessageWindow::isMessageWindowActive(); }, 2));
    EXPECT_TRUE(result<DungeonResult>());
}

// On a slow line the player may tap twice.
TEST_F(DungeonScenes, AreEnteredByOneRequest) {
    // The server hears the requests but gives no answer, so the first ones are still pending when
    // the second tap comes.
    play.game.server.wire.silent = true;
    for (int tap = 0; tap < 2; ++tap) {
        ExpDungeonBattleSceneParam::GoToBattle("TrainingGround", 0);
        DailyDungeonBattleSceneParam::GoToBattle("WolfDen", 0);
        ChaosDungeonBattleSceneParam::GoToBattle(1);
        QuestDungeonSceneParam::GoToBattle("LostFarm", 1);
        play.client.frames(3);
    }
    const auto& heard = play.game.server.wire;
    // One of each kind: the second tap adds none, and a pending request for one dungeon does not
    // hold back those for the others.
    EXPECT_THAT((std::vector{heard.all<NetMsg::ExpDungeon_StartBattle>().size(),
                             heard.all<NetMsg::DailyDungeon_StartBattle>().size(),
                             heard.all<NetMsg::ChaosDungeon_StartBattle>().size(),
                             heard.all<NetMsg::QuestDungeon_StartBattle>().size()}),
                testing::Each(1));
}

TEST_F(DungeonScenes, ShowWhoHasWonHoweverTheDeviceIsHeld) {
    for (const auto& [width, height] : {std::pair(1280, 720), {720, 1280}}) {
        SCOPED_TRACE(width);
        Screen::resize(width, height);
        play.enter(BattleType::BossDungeon);
        ASSERT_TRUE(play.fights());
        play.end(0);
        ASSERT_TRUE(result<DungeonResult>());
        // The hero must stand in the middle 70 percent of the width: between 192 and 1088 of 1280
        // pixels, or between 108 and 612 of 720.
        const float x = BattleCamera::instance()->cam()->toScreen(play.hero().getPos()).x;
        EXPECT_GT(x, 0.15f * static_cast<float>(width));
        EXPECT_LT(x, 0.85f * static_cast<float>(width));
        play.leave();
    }
    Screen::resize(1280, 720);
}

TEST_F(DungeonScenes, AreLostToo) {
    play.enter(BattleType::DailyDungeon);
    ASSERT_TRUE(play.fights());
    // Flag 1 is the other side, so the player's team has lost.
    play.end(1);
    auto* const window = result<DungeonResult>();
    ASSERT_TRUE(window);
    EXPECT_TRUE(window->fail->activeSelf());
    EXPECT_FALSE(window->success->activeSelf());
}

// Their boss has fallen long ago. The wolf that he called has not: it goes by itself.
TEST_F(DungeonScenes, AreWonWhenNobodyIsLeft) {
    for (const BattleType type : {BattleType::DailyDungeon, BattleType::NormalDungeon}) {
        SCOPED_TRACE(toText(type));
        play.enter(type);
        ASSERT_TRUE(play.fights());
        play.keepPeace();
        FieldBattle& battle = *play.player.there().battle;
        const SpawnInfoData& wolf = *Data::SpawnInfoTable()->getDatasOfField("WolfMeadow").front();
        // The wolf stands five units beside the hero in the server's world, where the course of
        // the battle is decided.
        const PosRot place{play.there().getPos() + Vector3(5, 0, 0), 0};
        Monster& called = *battle.world().findMonster(battle.rules.addMonster(wolf, 1, place));
        // Without a brain it does nothing of its own, and its 8 seconds alone decide when it goes.
        called.setBrain(nullptr);
        called.setSpawnKeepDuration(8);
        for (Entity& each : battle.world().getEntities()) {
            Monster* const unit = each.asMonster();
            // Everyone but the called wolf and the players is struck dead, so only that wolf can
            // keep the battle open.
            if (unit && unit != &called && !unit->isPlayer()) strikeDead(*unit);
        }
        // After 7 seconds the wolf still has one of its 8 left, so the battle goes on. After 3
        // more, 10 in all, it is gone and the battle is over.
        play.client.wait(7);
        EXPECT_FALSE(play.course().isOver());
        play.client.wait(3);
        EXPECT_TRUE(play.course().isOver());
        play.leave();
    }
}

// Nobody asks the fallen there whether they want to live again. Nor do they drink.
TEST_F(DungeonScenes, AreLostWhenAllHaveFallen) {
    for (const BattleType type : {BattleType::DailyDungeon, BattleType::ExpDungeon, BattleType::DatingDungeon,
                                  BattleType::BossDungeon}) {
        SCOPED_TRACE(toText(type));
        play.enter(type);
        ASSERT_TRUE(play.fights());
        play.keepPeace();
        // This is the server's unit. The battle's refresh() has to follow the change of its
        // health.
        Monster& unit = play.there();
        unit.setCurHp(0.1f * unit.getMaxHp());
        play.player.there().battle->refresh(unit);
        // Drinking is counted by the UseItem requests that the server has heard.
        const auto sips = [this] { return play.game.server.wire.all<NetMsg::UseItem>().size(); };
        // The count in the capture is taken once, before the wait, so the first new request ends
        // it. The outcome is not checked: this only gives him time to drink.
        play.client.until([sips, before = sips()] { return sips() > before; }, 15);
        play.client.frames(15 * 30); // he may drink again
        // Low health once more gives him a reason to drink, so that his death alone has to keep
        // him from it.
        unit.setCurHp(0.1f * unit.getMaxHp());
        DamageInfo blow(AttributeType::System, 1e6f, false, false);
        unit.takeDamage(&unit, blow, false, true);
        // Taken after the deadly blow. Any request that comes until the result is shown would
        // break the equality below.
        const std::size_t before = sips();
        auto* const window = result<DungeonResult>();
        ASSERT_TRUE(window);
        EXPECT_TRUE(window->fail->activeSelf());
        EXPECT_EQ(sips(), before);
        play.leave();
    }
}

// The player sees how hard it is, and counts down to its first area alone.
TEST_F(DungeonScenes, ForExperienceTellTheirDifficulty) {
    // The first call names a field that does not exist. It must not count as a pending request,
    // since that would hold back the real one after it.
    ExpDungeonBattleSceneParam::GoToBattle("Nowhere", 0);
    ExpDungeonBattleSceneParam::GoToBattle("TrainingGround", 0);
    play.arrive("TrainingGround");
    auto& scene = play.scene<ExpDungeonBattleSceneParam>();
    EXPECT_EQ(scene.ui->tmp_areaLabel->text, "1/1");
    // One wave of two fills half of the bar. With no waves at all the part must be 0 and not the
    // outcome of 0 / 0.
    for (const auto& [wave, waves, part] : {std::tuple(1, 2, 0.5f), {0, 0, 0.0f}}) {
        scene.ui->SetWave(wave, waves);
        EXPECT_EQ(scene.ui->waveSlider->value(), part) << waves;
    }
    ASSERT_TRUE(play.fights());
    EXPECT_TRUE(play.ui().readyStart()->isActive());
    // The countdown of the first area is cleared away, so one that is active later could only come
    // from the next area.
    play.ui().readyStart()->ReadyStartReset();
    NetMsg::AreaStartedNotify next;
    next.area = 1;
    next.startTick = -1;
    tell(next);
    play.client.frames(3);
    EXPECT_FALSE(play.ui().readyStart()->isActive());
    EXPECT_EQ(scene.ui->tmp_areaLabel->text, "1/1");
}

// Nobody talks to a player who looks at something else.
TEST_F(DungeonScenes, BeginOnceThePlayerListens) {
    const TestTexts texts;
    TestTexts::load<DialogTable>();
    play.enter(BattleType::ExpDungeon);
    // The client asks for its first area with StartArea, so that request shows that it is ready to
    // begin.
    const auto ready = [&] { return !play.game.server.wire.all<NetMsg::StartArea>().empty(); };
    // A reference, so the wait below sees each new text and not the one from this moment.
    const std::string& told = play.ui().dialogRightTop()->tmp_text->text;
    // With the menu hidden no request may go out for 5 seconds; once it is open again, one must
    // follow within 2.
    play.ui().hideMainMenu();
    EXPECT_FALSE(play.client.until(ready, 5));
    play.ui().openMainMenu();
    EXPECT_TRUE(play.client.until(ready, 2));
    EXPECT_TRUE(play.client.until([&] { return told.starts_with("There are two wolves"); }, 3));
}

// The main menu is hidden by then: that must not hold back what is said, nor the result.
TEST_F(DungeonScenes, EndWithAWordAboutIt) {
    const TestTexts texts;
    TestTexts::load<DialogTable>();
    play.enter(BattleType::BossDungeon);
    ASSERT_TRUE(play.fights());
    play.end(0);
    // Bound to the label itself, so the condition reads whatever is being said at that moment.
    const std::string& told = play.ui().dialog()->tmp_text_balloon->text;
    EXPECT_TRUE(play.client.until([&] { return told.starts_with("Now the goblins"); }, 12));
    // The speech must not stand in the way either: the window still has to open after it.
    EXPECT_TRUE(result<DungeonResult>());
}

// Whoever opens the gate pays, once for each battle.
TEST_F(DungeonScenes, OfChaosTakeATicket) {
    constexpr int32_t ticket = 5603;
    // The two sides get different numbers on purpose. The server needs one ticket to let him in,
    // while the client's copy has two, so that its count goes from 2 to 1 on arrival and can fall
    // once more below.
    play.player.theirs().inventory.addMaterial(ticket, 1);
    Session::getTeamInfo()->inventory.addMaterial(ticket, 2);
    ChaosDungeonBattleSceneParam::GoToBattle(1);
    play.arrive("Rift");
    EXPECT_EQ(bag(ticket), 1);
    auto& scene = play.scene<ChaosDungeonBattleSceneParam>();
    BattleController& controller = *BattleController::instance();
    BattleSimulation& battle = *controller.simulation();
    // The scene is released and set up again for a battle with the same id, which must not cost a
    // second ticket.
    scene.Release(true);
    scene.init(battle, controller);
    EXPECT_EQ(bag(ticket), 1) << "he came back after a reconnect";
    // A changed id makes it another battle. The first round takes the last ticket, 1 to 0; the
    // second finds none and must leave the count at 0 instead of going below it.
    for (const int32_t left : {0, 0}) {
        scene.Release(true);
        battle.param->id += 100;
        scene.init(battle, controller);
        EXPECT_EQ(bag(ticket), left);
    }
    // Waves are counted from 0 inside and from 1 for the player.
    EXPECT_EQ(scene.getCurWaveNum(4), 5);
    // The client's team is replaced by a copy of the server's, as a new sign-in would do. The
    // battle's id is new again, yet this time no ticket may be taken, so the id alone does not
    // decide about paying.
    Session::instance()->teamInfo = SynchronizerMem::Clone(play.player.team);
    Session::getTeamInfo()->inventory.addMaterial(ticket, 1);
    scene.Release(true);
    battle.param->id += 100;
    scene.init(battle, controller);
    EXPECT_EQ(bag(ticket), 1) << "he has started the game again, and signed in straight into the battle";

    // From here on the server's reply is scripted, so that the client has to turn this refusal
    // into words for the player.
    play.game.server.wire.answer<NetMsg::ChaosDungeon_StartBattle>([](const auto& ask) {
        auto reply = std::make_shared<NetMsg::ChaosDungeon_StartBattle::Result>(&ask);
        reply->result = NetMsg::ChaosDungeon_StartBattle::Result::ResultType::AlreadyEntered;
        return reply;
    });
    ChaosDungeonBattleSceneParam::GoToBattle(1);
    EXPECT_TRUE(play.client.until([] { return toast() == "You have been through this gate before."; }, 2));
}

// Beside the reward for all there is what his own dice have won.
TEST_F(DungeonScenes, WithoutAreasRollDice) {
    play.enter(BattleType::NormalDungeon);
    NetMsg::DiceResultNotify roll;
    tell(roll); // of nobody, for nothing
    // His own team, but still no reward: this must add no icon and do no harm.
    roll.teamId = Session::teamId();
    tell(roll);
    // Two wins of the same potion, 2 and 3, are added up under a single icon that says 5.
    for (const int32_t count : {2, 3}) {
        roll.reward = potions(count);
        tell(roll);
    }
    // The 3 potions are still in the message, but another team has won them now. If they were
    // counted, the icon would say 8.
    roll.teamId = 1;
    tell(roll);
    play.end(0);
    auto* const window = result<NormalDungeonResult>();
    ASSERT_TRUE(window);
    ASSERT_EQ(window->itemGrid->object()->children().size(), 1u);
    EXPECT_EQ(window->itemGrid->object()->children()[0]->getInTree<ItemIconWidget>()->tmp_num->text, "5");
    EXPECT_GT(window->completeRewardGrid->object()->children().size(), 2u);
    EXPECT_FALSE(window->nothing->activeSelf());
    // Without a common reward the note that there is nothing has to appear, although his dice have
    // won something.
    window->SetCompleteReward(nullptr); // whose friends have fought alone
    EXPECT_TRUE(window->nothing->activeSelf());
    EXPECT_NE(play.world().getHero()->character()->idleSeq, "victory_loop") << "nobody poses here";
}

// --- The infinite tower ---

TEST_F(DungeonScenes, OfTheTowerBeginAboveTheStagesThatAreWon) {
    // Both the client's and the server's team get the score, before he enters. With 3 stages won
    // he begins on the fourth.
    for (TeamInfo* const each : bothSides(play.player)) each->setInfTowerScore(3);
    play.enter(BattleType::InfTowerDungeon);
    EXPECT_EQ(play.scene<InfTowerBattleSceneParam>().ui->tmp_curStage->text, "Floor 4");
}

TEST_F(DungeonScenes, OfTheTowerGoStageByStage) {
    play.enter(BattleType::InfTowerDungeon);
    ASSERT_TRUE(play.fights());
    auto& scene = play.scene<InfTowerBattleSceneParam>();
    EXPECT_EQ(scene.ui->tmp_curStage->text, "Floor 1");
    // The first area has two waves; for an area that does not exist the answer is 1.
    EXPECT_EQ(scene.getTotalWaveNum(1), 2);
    EXPECT_EQ(scene.getTotalWaveNum(99), 1);
    NetMsg::InfTower_StageNotify stage;
    stage.stage = 2;
    tell(stage);
    EXPECT_EQ(scene.ui->tmp_enterStage->text, "Floor 2");
    EXPECT_TRUE(scene.ui->enterEff->isActive());

    NetMsg::AreaEndedNotify ended;
    // The same message is told twice, and only the winner changes. After a victory of the other
    // side no floor may be called cleared.
    ended.area = 2; // the last one
    ended.winTeamFlag = 1;
    tell(ended);
    play.client.frames(2);
    EXPECT_FALSE(scene.ui->clearEff->isActive());
    ended.winTeamFlag = 0;
    tell(ended);
    play.client.frames(2);
    EXPECT_TRUE(scene.ui->clearEff->isActive());
    EXPECT_EQ(scene.ui->tmp_clearStage->text, "Floor 2 cleared!");

    // The next stage is told while that still stands there.
    for (const auto& [width, height] : {std::pair(1280, 720), {720, 1280}}) {
        SCOPED_TRACE(width);
        Screen::resize(width, height);
        play.client.frames(2);
        // Both effects must still be running, or the comparison of their places would say nothing.
        ASSERT_TRUE(scene.ui->enterEff->isActive() && scene.ui->clearEff->isActive());
        // The upper edge of one may touch the lower edge of the other, but they must not overlap,
        // in either position of the screen.
        EXPECT_LE(Rect::of(*scene.ui->enterEff->object()).max().y,
                  Rect::of(*scene.ui->clearEff->object()).min().y);
    }
}

TEST_F(DungeonScenes, OfTheTowerGiveTheLivingSomeHealth) {
    play.enter(BattleType::InfTowerDungeon);
    ASSERT_TRUE(play.fights());
    Monster& hero = play.hero();
    NetMsg::AreaPreparedNotify notify;
    // An empty entry comes before the hero's, so the scene has to pass over it and still find him.
    notify.positions.edit().push_back(nullptr);
    notify.positions.edit().emplace_back(std::make_shared<NetMsg::PosRotByTeamId>())->monsterUid =
        hero.getUid();
    play.player.team->inventory.setMaterial(itemNumber("SmallHealingPotion"),
                                            0); // no help
    // Health is raised to three tenths, not increased by them: 0.29 becomes 0.3, while 0.5 stays
    // as it is. Someone with 0 has fallen and is not brought back this way.
    const std::pair<float, float> cases[] = {
        {0.29f, 0.3f}, {0.5f, 0.5f}, {0, 0}}; // parts of all that he can have
    for (const auto& [before, after] : cases) {
        hero.setCurHp(before * hero.getMaxHp());
        tell(notify);
        play.client.frames(1);
        // The tolerance is smaller than the step from 0.29 to 0.3, so health left as it was would
        // be noticed.
        EXPECT_NEAR(hero.getCurHpRatio(), after, 0.001f);
    }
}

// A fallen hero's player sees the others fight, until that one lives again.
TEST_F(DungeonScenes, OfTheTowerLetTheFallenWatch) {
    play.enter(BattleType::InfTowerDungeon);
    ASSERT_TRUE(play.fights());
    auto& scene = play.scene<InfTowerBattleSceneParam>();
    Combatant* const wolf = play.nearest("Wolf"); // or only boars have come
    Combatant& friendOfHis = wolf ? *wolf : *play.nearest("Boar");
    // With the hero's flag the enemy becomes one of his side, and so someone whom he can watch.
    friendOfHis.monster()->teamFlag = 0;
    Monster& hero = play.hero();
    // Setting the hero again must bring back the controls of the living, and must hide them once
    // he has fallen.
    play.ui().setHUD(false);
    play.ui().setHero(hero); // the server has told more of him
    EXPECT_TRUE(play.control().object()->activeSelf());
    hero.setCurHp(0);
    scene.onMonsterDie(hero, 0);
    play.ui().setHero(hero);
    EXPECT_FALSE(play.control().object()->activeSelf());
    // The change of view comes with a delay, so it is waited for.
    EXPECT_TRUE(play.client.until([&] { return scene.getWatching() == &friendOfHis; }, 4));
    EXPECT_TRUE(scene.ui->watching->activeSelf());
    hero.setCurHp(10);
    scene.onMonsterRevive(hero);
    play.client.frames(60);
    EXPECT_FALSE(scene.getWatching());
    EXPECT_FALSE(scene.ui->watching->activeSelf());
    // After the revival the camera must follow the hero again, not only stop watching the other
    // one.
    EXPECT_TRUE(BattleCamera::instance()->isMainTarget(&hero));
    EXPECT_TRUE(play.control().object()->activeSelf());
}

TEST_F(DungeonScenes, WithABossLetTheFallenWatchPlayers) {
    play.enter(BattleType::BossDungeon);
    ASSERT_TRUE(play.fights());
    auto& scene = play.scene<BossDungeonBattleSceneParam>();
    BattleWorld& world = play.world().world();
    // Two more fighters with the hero's flag are made from copies of his record. Each needs its
    // own copy, because the id is changed in it.
    for (const uint64_t uid : {901, 902}) {
        const auto info = std::make_shared<MonsterInfo>(*play.hero().getInfo());
        info->Id = uid;
        world.addEntity(world.createMonster(info, 0, play.hero().getPos(), 0, nullptr));
    }
    // The id 0 asks whether nobody is watched.
    const auto watches = [&](uint64_t uid) {
        const Combatant* const watched = scene.getWatching();
        return uid == 0 ? !watched : watched && watched->uid == uid;
    };
    Monster& hero = play.hero();
    hero.setCurHp(0);
    scene.onMonsterDie(hero, 0);
    // He lives again before the view has changed. The change that was already on its way must then
    // not happen in the 150 frames that follow.
    play.client.frames(30);
    hero.setCurHp(10);
    scene.onMonsterRevive(hero);
    play.client.frames(5 * 30);
    EXPECT_TRUE(watches(0) && BattleCamera::instance()->isMainTarget(&hero)) << "he lives again";
    hero.setCurHp(0);
    scene.onMonsterDie(hero, 0);
    EXPECT_TRUE(play.client.until([&] { return watches(902); }, 4));
    // The one who is being watched leaves the world, so the view has to pass to the other fighter
    // by itself.
    world.removeEntity(902);
    EXPECT_TRUE(play.client.until([&] { return watches(901); }, 4)) << "the first one has left";
}

// Auto battle would wait there for an enemy, while his friends fight on.
TEST(BossDungeon, StaysInSightOfAnArcherWhoLeapsBack) {
    // Not built on the fixture, whose battle is made without arguments, as this test needs a
    // certain hero in a certain dungeon.
    PlayedBattle play(BattleType::BossDungeon, "ShadowArrow", 20);
    ASSERT_TRUE(play.fights());
    play.keepPeace();
    play.client.click(play.control().autoBattle);
    // Having a target counts as fighting. He must find one within 5 seconds, and then a single
    // moment without one during the next 25 fails the test.
    const auto fights = [&] { return play.hero().mainTarget() != nullptr; };
    ASSERT_TRUE(play.client.until(fights, 5));
    EXPECT_FALSE(play.client.until([&] { return !fights(); }, 25));
}

// Leaving it tells the result: a success only when it is the best of the week.
TEST_F(DungeonScenes, OfTheTowerRememberTheBest) {
    // First he leaves without any result, then he wins, and then he leaves again with a best one
    // behind him. Only the win counts as a success.
    for (const bool isBest : {false, true, false}) { // he has never been there
        play.enter(BattleType::InfTowerDungeon);
        ASSERT_TRUE(play.fights());
        if (isBest) {
            play.end(0);
        } else {
            play.scene().getUI()->OnExit();
            // The question needs a frame to appear before its button can be looked up.
            play.client.frames(1);
            play.client.click(Scenes::find<MessageWindow>()->Btn_Yes);
        }
        auto* const window = result<InfTowerDungeonResult>();
        ASSERT_TRUE(window);
        EXPECT_EQ(window->success->activeSelf(), isBest);
        EXPECT_EQ(window->failed->activeSelf(), !isBest);
        play.leave();
    }
}

// --- Others ---

TEST_F(DungeonScenes, ForGatheringLeadThePlayerOut) {
    play.enter(BattleType::ResourceDungeon);
    EXPECT_TRUE(play.scene<ResourceDungeonBattleSceneParam>().ui->icon_miner->activeSelf());
    // Each of the two messages only shows a text here; what takes the player out is the server's
    // goTo() below.
    tell<NetMsg::ResourceDungeon_AcquireDenialNotify>();
    EXPECT_EQ(toast(), "You have gathered all that you may today.");
    tell<NetMsg::ResourceDungeon_Alarm_KickOut>();
    EXPECT_EQ(toast(), "Your time here is over.");
    DungeonEntrances entrances;
    // The server moves him without any request from the client, and his entrance has to open on
    // this way too.
    play.player.there().goTo("Village");
    play.player.there().pushWaiting();
    play.arrive("Village");
    EXPECT_THAT(entrances.opened, ElementsAre(BattleType::ResourceDungeon));
}

// The client asks once for the way back.
TEST_F(DungeonScenes, BetweenServersEndWhenTheyClose) {
    using NetMsg::WarpToField;
    play.enter(BattleType::GlobalField);
    const auto& timer = *dynamic_cast<GlobalFieldUI*>(play.scene().getUI())->playTimer;
    auto& param = dynamic_cast<GlobalFieldBattleParam&>(*play.world().simul().param);
    // Without a time limit the timer is hidden instead of showing some number.
    param.limitTimeUtc = {};
    play.client.frames(2);
    EXPECT_FALSE(timer.object()->activeSelf()) << "nobody knows when";
    // Only whole seconds are shown, so the limits are set early in a second. Otherwise the next
    // one might begin within the two frames, and the text would be one second less.
    const auto isSecondYoung = [] { return TimeUtil::Now().ticks % TimeUtil::SecondsToTicks(1) < 3'000'000; };
    EXPECT_TRUE(play.client.until(isSecondYoung, 2)) << "whole ones are shown";
    // 125 seconds are 2 minutes and 5 seconds.
    param.limitTimeUtc = TimeUtil::Now() + TimeUtil::SecondsToTicks(125);
    play.client.frames(2);
    EXPECT_TRUE(timer.object()->activeSelf());
    EXPECT_EQ(timer.tmp_labelTimer->text, "02 : 05");
    // 7325 seconds are 122 minutes and 5 seconds: the minutes go on past 60, as hours have no
    // place of their own.
    param.limitTimeUtc = TimeUtil::Now() + TimeUtil::SecondsToTicks(2 * 3600 + 125);
    play.client.frames(2);
    EXPECT_EQ(timer.tmp_labelTimer->text, "122 : 05");
    auto& wire = play.game.server.wire;
    const auto asked = [&] { return wire.all<WarpToField>().size(); };
    // Only the requests from here on matter, so earlier ones are taken off.
    const std::size_t before = asked();
    // The way back is refused, which tempts the client to ask again in each frame. After 60 more
    // frames there must still be only one new request.
    wire.answer<WarpToField>([](const WarpToField& ask) { return refusal(&ask, "field.notfound"); });
    param.limitTimeUtc = TimeUtil::Now();
    EXPECT_TRUE(play.client.until([&] { return asked() == before + 1; }, 5));
    play.client.frames(60);
    EXPECT_EQ(asked(), before + 1);
}

// The player says yes once more, and finds the entrance open.
TEST_F(DungeonScenes, AskWhoeverWantsToLeave) {
    play.enter(BattleType::NormalDungeon);
    DungeonEntrances entrances;
    // No comes first and must leave him in the dungeon, with a way out that can be clicked again.
    // Then Yes takes him back.
    for (const auto button : {&MessageWindow::Btn_No, &MessageWindow::Btn_Yes}) {
        play.client.click(play.ui().mainMenuWindow()->Btn_Exit);
        play.client.frames(1);
        play.client.click(Scenes::find<MessageWindow>()->*button);
        play.client.frames(2);
    }
    play.arrive("Village");
    EXPECT_THAT(entrances.opened, ElementsAre(BattleType::NormalDungeon));
}

// These settings are for tools: a stage's author makes them, and the field's record keeps them.
TEST(DungeonSettings, GoIntoTheField) {
    const SampleData data;
    TestEngine engine;
    // Sets the number of players for any of these scenes and hands back the same object, so that
    // it can be used within one expression.
    const auto made = [](auto* scene) {
        scene->maxUser = 4;
        return scene;
    };
    auto* const boss = made(SceneObject::create("boss")->add<BossDungeonBattleSceneParam>());
    boss->limitLevels = {10, 20};
    BossDungeonData bossField;
    boss->save(bossField);
    EXPECT_THAT(bossField.limitLevels.get(), ElementsAre(10, 20));
    EXPECT_EQ(bossField.maxUser, 4);
    ChaosDungeonData chaosField;
    made(SceneObject::create("chaos")->add<ChaosDungeonBattleSceneParam>())->save(chaosField);
    // Never set here, so this is the scene's own default on its way into the field.
    EXPECT_EQ(chaosField.spawnCount, 5);
    // save() takes any dungeon's record, but a boss scene refuses one that is not of its own kind.
    EXPECT_THROW(boss->save(chaosField), std::bad_cast);
}

} // namespace
} // namespace game
