/*
 * Plays the quest manager inside a whole client with its server and checks which quest is active
 * after each event. A test puts a quest into the client's log, activates it, lets frames pass and
 * then does what should end the quest or leave it: an order of the player, a battle, a lock, a
 * refused dungeon. The manager is one shared instance, while the log and the controller belong to
 * the game being played. Where the server has to follow the progress, the same quest is put into
 * its log as well.
 */
#include "client/battle/control/quests/QuestManager.h"

#include "client/battle/control/HeroController.h"
#include "client/battle/control/MoveBehaviours.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/indicators/IPathData.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/net/session/CurrentBattle.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/widgets/popups/WarpFieldPopUp.h"
#include "core/generic/EventLink.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/FieldData.h"
#include "data/quests/QuestTable.h"
#include "messages/battle/FighterModes.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/events/Deeds.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using Action = HeroController::AutoActionType;

class QuestManagerTest : public testing::Test {
protected:
    // Stands first because the references below are bound to parts of it, and members are built in
    // the order in which they are declared.
    PlayedField play{"Village"};
    QuestManager& quests = QuestManager::instance();
    HeroController& controller = *play.ui().heroController();
    QuestTotalInfo& log = play.player.team->quest;
    QuestData row; // of a quest that only the client knows

    QuestManagerTest() {
        // The quest is made up here, so its texts are too. The key of a name is the quest's id,
        // and that of a task adds the task's index, as in "9001-0".
        play.client.texts.set("questnames", "9001", "A test");
        play.client.texts.set("questnames", "9001-0", "Pass it");
    }
    // Has a single task.
    std::shared_ptr<QuestInfo> take(QuestTaskType type, QuestCategory category = QuestCategory::NpcQuest) {
        row.id = 9001;
        row.category = category;
        row.chapter = 1;
        // Replaces whatever tasks an earlier call left by one fresh task. Other fields of row,
        // such as levelMin, keep their values from call to call.
        row.tasks.assign(1, {});
        row.tasks[0].type = type;
        row.tasks[0].reqValue = 1;
        const auto quest = std::make_shared<QuestInfo>(row);
        // The id is the same each time, so in tests that loop over cases the quest of the round
        // before has to go first.
        log.removeQuest(row.id);
        log.setQuest(quest);
        return quest;
    }
};

TEST_F(QuestManagerTest, ThePlayerTakesTheHeroBack) {
    // The second argument tells whether the server started the quest. False stands for the
    // player's own choice.
    quests.activateQuest(log.mainQuest(), false);
    EXPECT_EQ(quests.activeQuest(), log.mainQuest());
    play.holdStick({0, 1});
    play.client.frames(30);
    play.releaseStick();
    EXPECT_TRUE(quests.activeQuest()) << "he goes on when the stick rests";
    play.client.frames(30);
    EXPECT_TRUE(HeroController::getBehaviour());
    // The goal is the place where he stands already, so it is the order itself that ends the quest
    // and not any walking.
    controller.moveTo("Village", play.hero().getPos(), 1, false, {});
    EXPECT_FALSE(quests.activeQuest()) << "something else to do ends it";
    quests.activateQuest(log.mainQuest(), false);
    play.ui().heroControlWidget()->toggleAutoBattle();
    play.client.frames(30);
    EXPECT_FALSE(quests.activeQuest()) << "also a fight";
    EXPECT_EQ(controller.AutoAction, Action::Battle);
}

// The hero identifies a thing while he is on his way to the scholar, who is going to ask for just that.
TEST_F(QuestManagerTest, WhatIsDoneBeforeTheTalkNeedsNoTalk) {
    // Both logs get the quest, the client's and the server's: the deed is told on the server's
    // side, and its progress must come back to the client.
    for (QuestTotalInfo* const each : {&log, &play.player.theirs().quest})
        each->setQuestList({std::make_shared<QuestInfo>(*Data::QuestTable()->Get(10))});
    quests.activateQuest(log.mainQuest(), false);
    play.client.frames(5);
    Deed{AchievementTaskType::ItemIdentifyCount, "CopperNecklace"}.tell(play.player.there());
    // The limit is short on purpose. The step has to come from the deed, while he is still on his
    // way, and not from a talk at the end of it. The last step below has time for the walk.
    EXPECT_TRUE(play.client.until([&] { return log.mainQuest()->taskIdx >= 2; }, 1));
    EXPECT_EQ(quests.activeQuest(), log.mainQuest()) << "he goes on to tell of it";
    EXPECT_TRUE(play.client.until([&] { return log.mainQuest()->taskIdx == 3; }, 60));
}

// What he would hear then does not count, and he would have to hear it again.
TEST_F(QuestManagerTest, WhoIsSentElsewhereByTheMapIsToldNothing) {
    TestTexts::load<DialogTable>();
    const Vector3 away = play.hero().getPos();
    const Vector3 smith = play.world().npcs().findNpc("Village.Blacksmith")->getPos();
    const auto isThere = [&] { return !MathHelper::IsFarFrom(play.hero().getPos(), smith, 4); };
    quests.activateQuest(log.mainQuest(), false);
    // While the map is open the hero may arrive, but the talk must not begin. The order to go
    // elsewhere then comes before he has heard anything.
    WindowManager::open("WorldMapWindow", false);
    EXPECT_TRUE(play.client.until(isThere, 60));
    play.client.frames(30);
    controller.moveTo("Village", away, 1, false, {});
    play.ui().openMainMenu();
    play.client.frames(30);
    EXPECT_FALSE(play.ui().dialog()->isBusy());
    // The same quest without a window in the way does lead to the talk, which shows that the
    // silence before was due to the new order.
    quests.activateQuest(log.mainQuest(), false);
    EXPECT_TRUE(play.client.until([&] { return play.ui().dialog()->isBusy(); }, 60));
}

TEST_F(QuestManagerTest, ArrowsLeadTheWay) {
    Combatant& hero = *play.world().getHero();
    // ofField is a goal that no quest would give, so it is easy to see whose goal the arrows
    // follow.
    const Vector3 start = hero.getPos(), ofField(1, 2, 3);
    hero.SetPathData(std::make_shared<GoalPathData>(ofField));
    quests.activateQuest(log.mainQuest(), false);
    play.client.frames(30);
    HeroBehaviour* const way = HeroController::getBehaviour();
    ASSERT_TRUE(way && way->alertAutoMove());
    const auto shown = hero.pathData();
    const auto place = shown->GetNextPosition(start);
    ASSERT_TRUE(place);
    EXPECT_NE(*place, ofField);
    // The arrow and the behaviour must agree: the distance to the place shown is the way that the
    // hero still has to go.
    EXPECT_NEAR(MathHelper::CalcDist2D(*place, hero.getPos()), way->GetAutoMoveRemainDist(play.hero()),
                0.001);
    quests.DeactivateQuest();
    // This asks the object taken while the quest was active. It has to look up the goal at each
    // call, so that it falls back to that of the field as soon as the quest is gone.
    EXPECT_EQ(shown->GetNextPosition(start), ofField);
}

// What the hero did by himself until then.
TEST_F(QuestManagerTest, AutoPlayYieldsToTheQuestOfThePlayer) {
    // An automatic fight stops for a quest that the player chose, but goes on if the server
    // started it. Collecting stops even for the server's quest.
    struct {
        Action before;
        bool fromServer;
        Action after;
    } const cases[] = {{Action::Battle, false, Action::None},
                       {Action::Battle, true, Action::Battle},
                       {Action::Collect, true, Action::None}};
    for (const auto& each : cases) {
        // Set anew in each round, since activating the quest may have changed it in the round
        // before.
        controller.setAutoAction(each.before);
        quests.activateQuest(log.mainQuest(), each.fromServer);
        EXPECT_EQ(controller.AutoAction, each.after);
    }
}

// Each attempt tells the server that he has no target.
TEST_F(QuestManagerTest, LeavesToThePlayerWhatNobodyElseCanDo) {
    quests.activateQuest(take(QuestTaskType::StrengthenItem), false);
    play.client.frames(60);
    EXPECT_TRUE(quests.activeQuest());
    // Sixty frames and a single message: he tries once and then leaves it to the player, while the
    // quest stays active. Trying in each frame would flood the server.
    EXPECT_EQ(play.game.server.wire.all<NetMsg::SetMainTarget>().size(), 1u);
    play.travel("WolfMeadow");
    EXPECT_EQ(play.game.server.wire.all<NetMsg::SetMainTarget>().size(), 2u)
        << "somewhere else he tries again";
}

TEST_F(QuestManagerTest, SaysWhyAQuestIsClosed) {
    struct Operators : ContentLocks {
        LockType state = LockType::None;
        // Only this pair of type and subInfo is locked. If the manager asked for another one, it
        // would find the quest open and the first two cases would fail.
        LockType lockCheck(ContentLockType type, const std::string& subInfo) override {
            return type == ContentLockType::MainQuest && subInfo == "500" ? state : LockType::None;
        }
    } operators;
    using enum ContentLocks::LockType;
    struct {
        ContentLocks::LockType state;
        int32_t levelMin;
        const char* why;
    } const cases[] = {{Disable, 0, "We are still working on that."},
                       {Lock, 0, "That is not open on this server."},
                       {None, 30, "That quest needs level 30."}};
    for (const auto& each : cases) {
        const auto quest = take(QuestTaskType::VisitNpc, QuestCategory::Main);
        operators.state = each.state;
        // Set after the quest was made, and still it counts, because QuestInfo reads the row and
        // keeps no copy of this value. The dungeon's id in a later test relies on the same.
        row.levelMin = each.levelMin;
        quests.activateQuest(quest, false);
        EXPECT_FALSE(quests.activeQuest());
        EXPECT_EQ(toast(), each.why);
    }
}

TEST_F(QuestManagerTest, ABattleEndsAllQuestsButItsOwn) {
    // A quest stays if its task is done in that kind of battle, as Resource is in a
    // ResourceDungeon. The Field case shows that an ordinary field does not end a hunt.
    struct {
        BattleType battle;
        QuestTaskType task;
        bool stays;
    } const cases[] = {{BattleType::Arena, QuestTaskType::Arena, true},
                       {BattleType::Arena, QuestTaskType::HuntMonster, false},
                       {BattleType::BossDungeon, QuestTaskType::BossDungeon, true},
                       {BattleType::ResourceDungeon, QuestTaskType::Resource, true},
                       {BattleType::WorldBoss, QuestTaskType::StrengthenItem, false},
                       {BattleType::Field, QuestTaskType::HuntMonster, true}};
    for (const auto& each : cases) {
        quests.activateQuest(take(each.task), false);
        // Without this check the cases that expect no quest would also pass if none had been
        // activated.
        ASSERT_TRUE(quests.activeQuest());
        quests.DeactiveQuestWhenBattleContents(each.battle);
        EXPECT_EQ(quests.activeQuest() != nullptr, each.stays) << toText(each.battle);
    }
}

TEST_F(QuestManagerTest, RemembersDailyQuestsThatEndWithTheStory) {
    const auto done = [](int32_t id, int32_t task) {
        const auto quest = std::make_shared<QuestInfo>();
        quest->questId = id;
        quest->taskIdx = task;
        quest->cur = 1;
        return quest;
    };
    log.AddQuest(101, 1, 0);
    int heard = 0;
    const EventLink hearing(quests.OnQuestChanged, [&](const QuestInfo*, const QuestTotalInfo&) { ++heard; });
    // Both quests are reported in one call. The daily one must be entered in completeds although
    // the log is empty afterwards, and listeners hear of the whole report once.
    quests.OnReceiveUpdateQuest({done(1, 0), done(101, 1)}, {});
    EXPECT_TRUE(log.quests.empty());
    EXPECT_TRUE(log.completeds.contains(101));
    EXPECT_EQ(heard, 1);
}

// The server knows of no such quest.
TEST_F(QuestManagerTest, ADungeonThatHeMayNotEnterEndsTheQuest) {
    const auto quest = take(QuestTaskType::ClearDungeon);
    row.tasks[0].dungeonId = "LostFarm";
    quests.activateQuest(quest, false);
    // The end has to come from the failed entry, as nothing else here gives the hero another
    // order.
    EXPECT_TRUE(play.client.until([&] { return !quests.activeQuest(); }, 3));
}

// If the quest went on, the hero could only ask the same question again.
TEST_F(QuestManagerTest, AFieldThatThePlayerDeclinesEndsTheQuest) {
    log.setQuestList({std::make_shared<QuestInfo>(*Data::QuestTable()->Get(2))});
    quests.activateQuest(log.mainQuest(), false);
    EXPECT_TRUE(play.client.until([&] { return play.ui().warpFieldPopUp()->isActive(); }, 30));
    play.client.click(play.ui().warpFieldPopUp()->Btn_Cancel);
    play.client.frames(10);
    EXPECT_FALSE(quests.activeQuest());
    // The extra frames would show a journey that began in spite of the player's no.
    play.client.frames(200);
    EXPECT_EQ(CurrentBattle::getFieldId(), "Village");
}

// There is nothing that he could do for it himself during the battle.
TEST(Quests, ThatAskForABattleOfGuildsGoOnAfterIt) {
    PlayedBattle play;
    play.joinGuild();
    play.client.texts.set("questnames", "9001", "A test");
    play.client.texts.set("questnames", "9001-0", "Fight");
    QuestData row;
    row.id = 9001;
    row.category = QuestCategory::NpcQuest;
    row.tasks.push_back({});
    row.tasks[0].type = QuestTaskType::GuildBattle;
    row.tasks[0].reqValue = 3;
    // Unlike the quests from take, this one is known to the server too, so that it can still be
    // there once the battle has begun.
    for (QuestTotalInfo* const log : {&play.player.team->quest, &play.player.theirs().quest})
        log->setQuest(std::make_shared<QuestInfo>(row));
    QuestManager& quests = QuestManager::instance();
    quests.activateQuest(play.player.team->quest.findQuest(9001), false);
    play.enter(BattleType::GuildPvP);
    ASSERT_TRUE(play.fights());
    play.client.wait(2);
    EXPECT_TRUE(quests.activeQuest());
}

} // namespace
} // namespace game
