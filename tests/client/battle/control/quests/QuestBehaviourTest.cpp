// What the hero does for each kind of task.
#include "client/battle/control/quests/QuestBehaviour.h"

#include <gmock/gmock.h>

#include "client/battle/control/HeroController.h"
#include "client/battle/control/quests/QuestFieldWork.h"
#include "client/battle/control/quests/QuestFights.h"
#include "client/battle/control/quests/QuestVisits.h"
#include "client/battle/control/quests/QuestWindows.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/view/Combatant.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/field/npcs/LobbyNpcMove.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/net/session/CurrentBattle.h"
#include "core/math/PlaneGeometry.h"
#include "data/quests/QuestData.h"
#include "messages/quests/QuestTasks.h"
#include "records/units/MonsterInfo.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/PlayedField.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using testing::ElementsAre;

// What players would see of quests.
class QuestScreen : public Component, public IMainUI {
public:
    // Only the latest talk is kept, as playDialog replaces both this list and its callback, while
    // battles and rewards add up over the whole test.
    std::vector<std::string> dialogs;
    std::function<void()> onDialogsEnded;
    std::vector<BattleType> battles;
    int rewards = 0;

    // Nothing is played here. The talk counts as open until the test itself calls onDialogsEnded,
    // so a test can look at the time in which the player still reads.
    std::shared_ptr<IPopupQueue> playDialog(std::vector<std::string> all, std::function<void()> onEnded,
                                            bool) override {
        dialogs = std::move(all);
        onDialogsEnded = std::move(onEnded);
        return nullptr;
    }
    void offerQuestReward(const QuestInfo&) override { ++rewards; }
    void openBattle(BattleType battle, const std::string&) override { battles.push_back(battle); }
};

// Plays single quest behaviours with a real hero in the village, without the quest manager. A test
// fills row through addTask, begin wraps it in a fresh QuestInfo and hands the behaviour to the
// hero's controller, and until lets the game run. Results show in the messages that reached the
// server, in the screen and in the two counters.
class QuestBehaviourTest : public testing::Test {
protected:
    PlayedField play{"Village"};
    QuestData row;
    std::shared_ptr<QuestInfo> quest;
    QuestScreen& screen = *SceneObject::create("screen")->add<QuestScreen>();
    // Neither is reset by begin, so a test that begins several times has to expect the running
    // total, or set the counter back itself.
    int completed = 0, failed = 0;

    QuestBehaviourTest() {
        row.id = 9001;
        row.category = QuestCategory::NpcQuest;
        // Some tests travel, and the reference to the screen must stay valid when the scene
        // changes under it.
        screen.object()->keepAcrossScenes();
        IMainUI::instance = &screen;
    }
    // The reference points into row.tasks, so another addTask or a clear() may leave it dangling.
    // Use it at once, or take it again. The task belongs to the field where the hero is at this
    // moment, so a test that plays elsewhere has to travel first.
    QuestTask& addTask(QuestTaskType type, const char* npc = "") {
        QuestTask& task = row.tasks.emplace_back();
        task.type = type;
        task.reqValue = 1;
        task.fieldId = CurrentBattle::getFieldId();
        task.npcId = npc;
        return task;
    }
    // Each call replaces quest, so a later setPreCompletedQuest reaches only the behaviour that
    // was begun last.
    template <class Kind>
    void begin() {
        quest = std::make_shared<QuestInfo>(row);
        const auto kind = std::make_shared<Kind>(quest);
        // The conditional yields the member itself and not a copy, so the increment lands in
        // completed or in failed.
        kind->onFinished = [this](bool done) { ++(done ? completed : failed); };
        play.ui().heroController()->Behave(kind);
    }
    // Runs the client until the condition holds and returns false if it does not within the limit.
    // Tests that need a longer or shorter limit than 30 call play.client.until themselves.
    bool until(const std::function<bool()>& condition) { return play.client.until(condition, 30); }
    // Counts from the start of the test, whether or not the server answered. A second message of
    // the same kind therefore shows as 2.
    template <class Message>
    std::size_t sent() const {
        return play.game.server.wire.all<Message>().size();
    }
};

// The three Dialog tasks are played as one talk and reported with one message. The VisitNpc task
// after them ends the run, which is why "Else" must not be among the texts.
TEST_F(QuestBehaviourTest, TalksThatFollowEachOtherAreOne) {
    for (const char* const dialog : {"Hello", "News", "Farewell"}) {
        addTask(QuestTaskType::Dialog, "Village.Blacksmith").dlg = dialog;
    }
    addTask(QuestTaskType::VisitNpc).dlg = "Else";
    begin<QuestBehaviour_Dialog>();
    EXPECT_TRUE(until([&] { return !screen.dialogs.empty(); }));
    EXPECT_THAT(screen.dialogs, ElementsAre("Hello", "News", "Farewell"));
    const Vector3 smith = play.world().npcs().findNpc("Village.Blacksmith")->getPos();
    EXPECT_LE(MathHelper::CalcDist2D(play.hero().getPos(), smith), 3.1f) << "he went there first";
    // A count of zero taken right away would prove nothing, so the behaviour gets some frames in
    // which it could report too early.
    play.client.frames(30);
    EXPECT_EQ(sent<NetMsg::UpdateDialogQuest>(), 0u) << "the player still reads";
    screen.onDialogsEnded();
    EXPECT_TRUE(until([&] { return sent<NetMsg::UpdateDialogQuest>() == 1; }));
    quest->setPreCompletedQuest(); // as the server's news do
    EXPECT_TRUE(until([&] { return completed == 1; }));
}

TEST_F(QuestBehaviourTest, VisitsTakeTheirTime) {
    addTask(QuestTaskType::Operate, "Village.Blacksmith");
    LobbyNpc& smith = *play.world().npcs().findNpc("Village.Blacksmith");
    smith.setting->operateTime = 4; // longer than the three seconds of such a task
    smith.setting->operateSeq = "damage";
    begin<QuestBehaviour_VisitNpc>();
    const auto& body = *play.world().getHero()->character();
    // The time of the visit is measured from here, because the walk to the smith takes an unknown
    // number of frames.
    EXPECT_TRUE(until([&] { return body.CurSequence() == "damage"; }));
    // At 30 frames a second these are 105 frames, or 3.5 seconds: past the usual three, but short
    // of the smith's four. The 60 frames that follow make it 5.5 seconds, by which time the visit
    // must have been told.
    play.client.frames(3 * 30 + 15);
    EXPECT_EQ(sent<NetMsg::VisitNpc>(), 0u);
    play.client.frames(2 * 30);
    EXPECT_EQ(sent<NetMsg::VisitNpc>(), 1u) << "once";
    // Giving up reports a failure through onFinished and must also take the hero out of the
    // smith's sequence, or he would go on with it.
    HeroController::getBehaviour()->giveUp();
    EXPECT_TRUE(until([&] { return failed == 1; }));
    EXPECT_NE(body.CurSequence(), "damage");
}

TEST_F(QuestBehaviourTest, FindsWhoStrollsAbout) {
    addTask(QuestTaskType::VisitNpc, "Village.Farmer");
    const LobbyNpc& farmer = *play.world().npcs().findNpc("Village.Farmer");
    play.client.frames(10 * 30); // she is on her way
    begin<QuestBehaviour_VisitNpc>();
    EXPECT_TRUE(until([&] { return sent<NetMsg::VisitNpc>() == 1; }));
    // The farmer is read again here, so the hero is measured against where she is now and not
    // where she was when he set out.
    EXPECT_LE(MathHelper::CalcDist2D(play.hero().getPos(), farmer.getPos()), 6);
}

// A hero on his way to somebody who walks towards him does not run past her to where she was.
TEST_F(QuestBehaviourTest, MeetsWhoComesTowardsHim) {
    addTask(QuestTaskType::VisitNpc, "Village.Farmer");
    const LobbyNpc& farmer = *play.world().npcs().findNpc("Village.Farmer");
    const float home = farmer.npcPoint->pos.x;
    // He waits 22 to the right of her point, so that she comes towards him whenever she walks to
    // the right.
    play.walkTo(farmer.npcPoint->pos + Vector3(22, 0, 0));
    // True while she is less than 8 from home and has a target further right. At least 14 then lie
    // between the two, enough for the hero to run past her if he steered for an old position.
    const auto isComing = [&] {
        const float now = farmer.getPos().x;
        return now < home + 8 && farmer.object()->get<LobbyNpcMove>()->getTargetPos().x > now;
    };
    ASSERT_TRUE(play.client.until(isComing, 120));
    begin<QuestBehaviour_VisitNpc>();
    // The first value of nearest only has to be larger than the first distance. After that, lost
    // is the most that the distance has grown again since its smallest value: 10, 6, 7 gives a
    // nearest of 6 and a lost of 1.
    float nearest = 100, lost = 0; // metres
    EXPECT_TRUE(until([&] {
        const float way = MathHelper::CalcDist2D(play.hero().getPos(), farmer.getPos());
        nearest = std::min(nearest, way);
        lost = std::max(lost, way - nearest);
        return sent<NetMsg::VisitNpc>() == 1;
    }));
    EXPECT_LT(lost, 2);
}

TEST_F(QuestBehaviourTest, TellsAServerAgainThatHasSaidNothing) {
    // The handler takes the message but gives no answer, so the behaviour can tell silence from a
    // refusal. After silence it has to ask again.
    play.game.server.wire.answer<NetMsg::VisitNpc>([](const NetMsg::VisitNpc&) { return nullptr; });
    addTask(QuestTaskType::VisitNpc, "Village.Blacksmith");
    begin<QuestBehaviour_VisitNpc>();
    ASSERT_TRUE(play.client.until([&] { return sent<NetMsg::VisitNpc>() == 1; }, 60));
    EXPECT_TRUE(play.client.until([&] { return sent<NetMsg::VisitNpc>() == 2; }, 15));
}

// It may see him elsewhere, and has said so. He would wait there for ever.
TEST_F(QuestBehaviourTest, DoesNotWaitForAVisitThatIsRefused) {
    play.game.server.wire.answer<NetMsg::VisitNpc>(
        [](const NetMsg::VisitNpc& ask) { return refusal(&ask, "npc.toofar"); });
    addTask(QuestTaskType::VisitNpc, "Village.Blacksmith");
    begin<QuestBehaviour_VisitNpc>();
    EXPECT_TRUE(play.client.until([&] { return failed == 1; }, 60));
    // Unlike silence, a refusal is final: the behaviour fails and does not send the visit a second
    // time.
    EXPECT_EQ(sent<NetMsg::VisitNpc>(), 1u);
}

// When the line is lost nobody tells of the talk's end, and the hero would wait for ever.
TEST_F(QuestBehaviourTest, ATalkEndsWithItsBattle) {
    addTask(QuestTaskType::VisitNpc, "Village.Blacksmith").dlg = "talk";
    begin<QuestBehaviour_VisitNpc>();
    ASSERT_TRUE(until([&] { return !screen.dialogs.empty(); }));
    // onDialogsEnded is never called here. Entering the village anew ends the battle in which the
    // talk began, and that alone must finish the behaviour.
    play.travel("Village");
    EXPECT_TRUE(until([&] { return completed == 1; }));
}

TEST_F(QuestBehaviourTest, TellsWhyItFails) {
    addTask(QuestTaskType::VisitNpc, "Nobody");
    begin<QuestBehaviour_VisitNpc>();
    EXPECT_TRUE(until([&] { return failed == 1; }));
    EXPECT_EQ(toast(), "The one you are looking for is not here.");

    // "Nobody" is still the one looked for, yet the message is now about the place. The field is
    // therefore judged before the person.
    row.tasks[0].fieldId = "OgreDen";
    begin<QuestBehaviour_VisitNpc>();
    EXPECT_TRUE(until([&] { return failed == 2; }));
    EXPECT_EQ(toast(), "That has to be done in another place.");

    row.tasks.clear();
    addTask(QuestTaskType::CharacterLevelUp).reqValue = 5;
    begin<QuestBehaviour_CharacterLevelUp>();
    EXPECT_TRUE(until([&] { return failed == 3; }));
    EXPECT_EQ(toast(), "You must reach level 5 first.");
    // With the level reached, the same task fails no more but is reported to the server.
    play.hero().getInfo()->level = 5;
    begin<QuestBehaviour_CharacterLevelUp>();
    EXPECT_TRUE(until([&] { return sent<NetMsg::UpdateLevelUpQuest>() == 1; }));
}

TEST_F(QuestBehaviourTest, PeopleWaitForTheHeroWhoFollows) {
    addTask(QuestTaskType::Follow, "Village.Blacksmith");
    LobbyNpc& smith = *play.world().npcs().findNpc("Village.Blacksmith");
    // The path goes into a copy, so the point that the smith had before stays as it was. Path
    // points are offsets from pos: the last one, 12, ends at pos.x + 12.
    const auto point = std::make_shared<NpcPointData>(*smith.npcPoint);
    point->pathPoints = {{6, 0, 0}, {12, 0, 0}};
    smith.setting->npcPoint = point;
    begin<QuestBehaviour_Follow>();
    EXPECT_TRUE(until([&] { return smith.getPos().x > point->pos.x + 4; }));
    EXPECT_TRUE(until([&] { return completed == 1; }));
    EXPECT_NEAR(smith.getPos().x, point->pos.x + 12, 0.1f);
    EXPECT_LE(MathHelper::CalcDist2D(play.hero().getPos(), smith.getPos()), 5);
    EXPECT_TRUE(until([&] { return sent<NetMsg::UpdateFollowQuest>() == 1; }));

    begin<QuestBehaviour_Follow>();
    EXPECT_TRUE(until([&] { return smith.object()->get<LobbyNpcMove>()->moving; }));
    // A hero who cannot walk falls behind, and the smith has to stop for him. Only then is he put
    // 25 away, which is too far to wait for and ends the task.
    play.hero().SetMoveSpeed(0);
    EXPECT_TRUE(until([&] { return !smith.object()->get<LobbyNpcMove>()->moving; }));
    play.hero().setPos(play.hero().getPos() + Vector3(0, 0, 25));
    EXPECT_TRUE(until([&] { return failed == 1; }));
    EXPECT_EQ(toast(), "You have lost them on the way.");
}

TEST_F(QuestBehaviourTest, OffersTheRewardUntilItIsTaken) {
    addTask(QuestTaskType::Reward);
    begin<QuestBehaviour_Reward>();
    // The screen counts the offers but takes none, so more than three of them show that the
    // behaviour keeps asking.
    EXPECT_TRUE(until([&] { return screen.rewards > 3; }));
    quest->setPreCompletedQuest();
    EXPECT_TRUE(until([&] { return completed == 1; }));
}

// The player does the rest, so its course ends.
TEST_F(QuestBehaviourTest, OpensTheWindowsOfOtherBattles) {
    for (const QuestTaskType type : {QuestTaskType::Arena, QuestTaskType::InfTowerDungeon,
                                     QuestTaskType::BossDungeon, QuestTaskType::DailyDungeon}) {
        row.tasks.clear();
        addTask(type);
        begin<QuestBehaviour_Dungeon>();
        EXPECT_TRUE(until([&] { return failed > 0; }));
        // Set back so that the next round waits for its own end and not for that of the round
        // before.
        failed = 0;
    }
    // Four kinds were begun but only three open a battle. DailyDungeon has none to open, so the
    // player is told where to choose it.
    EXPECT_THAT(screen.battles,
                ElementsAre(BattleType::Arena, BattleType::InfTowerDungeon, BattleType::BossDungeon));
    EXPECT_EQ(toast(), "Tap the ⚔️ at the right edge and choose it there.");
    row.tasks.clear();
    addTask(QuestTaskType::ChaosDungeon);
    begin<QuestBehaviour_Dungeon>();
    EXPECT_TRUE(until([] { return toast() == "You have no Rift ticket. The store sells them."; })) << toast();
}

TEST_F(QuestBehaviourTest, EndsWithTheWindowWhereThePlayerDoesIt) {
    addTask(QuestTaskType::EquipStrengthen);
    begin<QuestBehaviour_Window>();
    EXPECT_TRUE(until([] { return WindowManager::isOpened<CharacterWindow>(); }));
    play.client.frames(30);
    // The behaviour lasts as long as the window is open. Its end counts as failed, since closing
    // the window says nothing about whether the task was done.
    EXPECT_EQ(failed, 0);
    WindowManager::get<CharacterWindow>(false)->Close();
    EXPECT_TRUE(until([&] { return failed == 1; }));
}

// The task also counts while the player looks at a friend who comes along.
TEST_F(QuestBehaviourTest, HuntsWhatTheTaskNames) {
    play.travel("WolfMeadow");
    QuestTask& task = addTask(QuestTaskType::HuntMonster);
    task.raceTypes = {RaceType("Boar")};
    begin<QuestBehaviour_HuntMonster>();
    EXPECT_TRUE(until([&] {
        // The hero is healed at each check, so that he does not die before he has found a boar.
        play.hero().setCurHp(play.hero().getMaxHp());
        const Monster* const target = play.hero().mainTarget();
        return target && target->getInfo()->raceType == RaceType("Boar");
    }));
    task.raceTypes = {RaceType("Ogre")};
    begin<QuestBehaviour_HuntMonster>();
    EXPECT_TRUE(until([&] { return failed == 1; })) << "there is none";
}

} // namespace
} // namespace game
