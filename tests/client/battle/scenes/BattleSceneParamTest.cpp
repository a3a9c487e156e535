/*
 * Plays battles with a server and a client together and checks the course of a battle scene: its
 * areas, dialogues, deaths, results and the arrival of the sides. enter() begins a battle, and the
 * field decides which scene class runs it. A test then lets the server lead, or calls onMsg,
 * onMonsterDie or setResult on the scene itself, and lets frames pass, thirty to the second.
 * PlainBattle notes which of its hooks were called. The main interface, the field table and the
 * isBroken flag are shared beyond a single battle.
 */
#include "client/battle/scenes/BattleSceneParam.h"

#include <gmock/gmock.h>

#include "battle/params/DungeonKinds.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/scenes/TeamBattleSceneParam.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/net/session/CurrentBattle.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/widgets/popups/ReadyStart.h"
#include "core/generic/EventLink.h"
#include "core/time/GameTime.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTask.h"
#include "engine/templates/Authored.h"
#include "messages/battle/Deaths.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedBattle.h"

namespace game {

using testing::ElementsAre;
using testing::IsEmpty;

// A dungeon that adds nothing but its interface.
class PlainBattle : public BattleSceneParam {
public:
    Ref<DungeonUI> ui;
    std::vector<int32_t> ended; // the sides that have won
    int newBattles = 0, endedAreas = 0;
    // Runs inside doEnd, so a test can change the world just between the end of the battle and the
    // pose.
    std::function<void()> onEnd = [] {};
    // This is static because a test has to set it before the scene exists. It must be set back, or
    // later battles would fail as well.
    inline static bool isBroken = false;
    // A test may change the kind in the middle of a battle, and a later setResult then goes by the
    // new one.
    BattleType kind = BattleType::ExpDungeon;

    using BattleSceneParam::addMsgHandler;
    using BattleSceneParam::C;
    using BattleSceneParam::onHeroDied;
    using BattleSceneParam::openResultWindow;
    using BattleSceneParam::setResult;
    using BattleSceneParam::watchOtherPlayer;

    BattleType battleType() const override { return kind; }
    void doInit() override {
        ui = createDungeonUI<DungeonUI>();
        // The interface has already been created at this point, so the start fails half way.
        if (isBroken) throw Exception("cannot begin");
    }
    DungeonUI* getUI() override { return ui; }
    // A victory of the hero arrives here as 0 and a defeat as 1.
    void doEnd(int32_t winTeamFlag) override {
        ended.push_back(winTeamFlag);
        onEnd();
    }
    void onMonsterDie(Monster& monster, uint64_t) override { onHeroDied(monster, DeathPopUp::DungeonDie); }
    // This waits for nothing and only counts, so a test can see whether the end of an area was
    // carried out at all.
    Routine doEndArea(int32_t, NetMsg::AreaEndedNotify, bool) override {
        ++endedAreas;
        co_return;
    }
    void onNewBattle() override { ++newBattles; }
    COMPONENT
};
// The scene texts written by BattleScenes ask for this class by its name.
AUTHORED(PlainBattle, BattleSceneParam)

class SidesBattle : public TeamBattleSceneParam {
public:
    BattleType battleType() const override { return BattleType::GuildPvP; }
    COMPONENT
};
AUTHORED(SidesBattle, TeamBattleSceneParam)

class ResultSheet : public WidgetWindow {
public:
    COMPONENT
};
AUTHORED(ResultSheet, WidgetWindow)

namespace {

// Stands in for the interface, and notes what dialogues say.
struct Speaker : Object, IMainUI {
    std::vector<std::string> said;
    std::function<void()> onEnded;

    // Takes the place of the real interface. The fixture puts that one back, so a Speaker may only
    // be made after enter() has remembered it.
    Speaker() { instance = this; }
    // The end of the dialogue is only stored. Nobody has finished speaking until the test calls
    // onEnded itself, which lets it hold the battle for as long as it wants.
    std::shared_ptr<IPopupQueue> playDialog(std::vector<std::string> dialogs, std::function<void()> ended,
                                            bool) override {
        said.insert(said.end(), dialogs.begin(), dialogs.end());
        onEnded = std::move(ended);
        return nullptr;
    }
};

class BattleScenes : public testing::Test {
protected:
    BattleScenes() {
        for (const auto& [field, scene] :
             {std::pair("TrainingGround", "PlainBattle"), std::pair("FlagHill", "SidesBattle")}) {
            // Both fields get a victory spot at 5, 0, 5. The tests of the results compare the
            // hero's place with it.
            Templates::addFile(std::string("Scenes/") + field,
                               format("stage: BattleStage, {0}\n  fieldId {1}\n  victory spot\n"
                                      "  spot:\n    position 5 0 5\n",
                                      scene, field));
        }
    }
    void enter(BattleType type = BattleType::ExpDungeon) {
        play.emplace(type);
        // The interface exists only once the battle has been set up, so it cannot be remembered
        // earlier.
        mainUI_ = IMainUI::instance;
    }
    // The body of a destructor runs before the members go, so play is taken down with its own
    // interface in place again.
    ~BattleScenes() { IMainUI::instance = mainUI_; }

    // This counts everything since the battle was set up. Tests therefore expect a running total
    // or compare with a count they took before.
    template <class Message>
    std::size_t sent() const {
        return play->game.server.wire.all<Message>().size();
    }
    PlainBattle& plain() const { return play->scene<PlainBattle>(); }
    // The change goes into the table itself and is still there in the next battle, until a test
    // takes it back.
    static AreaData& area(int32_t number) {
        const FieldData& field = *Data::FieldTable()->Get("TrainingGround");
        return changeable(*field.getAreaData(number));
    }
    void killMonsters() {
        // These are the entities of the server. The client learns of the deaths only through
        // messages, in later frames.
        for (Entity& entity : play->player.there().battle->world().getEntities()) {
            Monster* const unit = entity.asMonster();
            if (unit && unit->teamFlag == BattleRules::monsterSide) kill(*unit);
        }
    }
    static void kill(Monster& unit) {
        DamageInfo hit;
        unit.setCurHp(0);
        unit.dead(hit, nullptr);
    }

    std::optional<PlayedBattle> play;

private:
    Ref<IMainUI> mainUI_;
};

// The server leads through two areas. It waits for the player before each.
TEST_F(BattleScenes, AreFoughtAreaByArea) {
    enter();
    EXPECT_EQ(play->ui().dungeonUIRoot()->children().size(), 1u);
    ASSERT_TRUE(play->fights());
    EXPECT_EQ(sent<NetMsg::StartArea>(), 1u);
    EXPECT_EQ(play->scene().getCurWaveNum(1), 2);
    EXPECT_EQ(play->scene().getTotalWaveNum(1), 2);
    EXPECT_EQ(play->difference(), "");

    const Vector3 far = play->hero().getPos() + Vector3(6, 0, 0); // he leaps as the area ends
    // The client's hero and the server's are moved alike. Otherwise the comparison further down
    // would find a difference that the test itself had made.
    for (Monster* const unit : {&play->hero(), &play->there()})
        unit->warpTo(MonsterWarpType::Dash, far, 0, 2, 0);
    killMonsters();
    // The second StartArea is the one for the next area, whose index is 1 because they count from
    // 0.
    EXPECT_TRUE(play->client.until([&] { return sent<NetMsg::StartArea>() == 2; }, 10));
    const auto* const param = dynamic_cast<const DungeonBattleParam*>(CurrentBattle::param());
    EXPECT_EQ(param->curArea, 1);
    ASSERT_TRUE(play->fights());
    play->client.frames(60);
    EXPECT_EQ(play->difference(), "");
    EXPECT_LT(play->lag(), 0.1f);
    play->leave();
    EXPECT_FALSE(Scenes::find<PlainBattle>());
}

TEST_F(BattleScenes, HearNothingOfABattleThatCouldNotBegin) {
    const LogCapture log;
    play.emplace();
    // The server and the client are there already, but the scene is only made by the journey
    // below, so the flag still comes in time.
    PlainBattle::isBroken = true;
    Player& there = play->player.there();
    there.goTo("TrainingGround");
    there.pushWaiting();
    const auto hasFailed = [&] {
        return std::ranges::any_of(log.lines(),
                                   [](const auto& line) { return line.find("cannot begin") != line.npos; });
    };
    EXPECT_TRUE(TestPlayer::soon(hasFailed));
    PlainBattle::isBroken = false;
    // A message for the battle that failed. Nothing is expected of it but that it and the next
    // frames pass without a crash.
    play->player.client.OnMsg(NetMsg::AreaStartedNotify());
    play->client.frames(3);
}

// What is said before an area is said once, and holds the battle. After it only winners listen.
TEST_F(BattleScenes, SomebodySpeaksBeforeAndAfterAnArea) {
    enter();
    // Without a dialogue the first fight begins unhindered, and the texts to be tested are put in
    // afterwards.
    area(0).predialog = {};
    ASSERT_TRUE(play->fights());
    Speaker speaker;
    area(0).predialog = "before";
    area(0).postdialog = "after";
    NetMsg::AreaPreparedNotify prepared;
    plain().onMsg(prepared);
    play->client.frames(10);
    EXPECT_THAT(speaker.said, ElementsAre("before"));
    // The area is prepared, but the dialogue is still open, so the server has only the request of
    // the first fight.
    EXPECT_EQ(sent<NetMsg::StartArea>(), 1u);
    speaker.onEnded();
    plain().onMsg(prepared);
    // Two more requests have come: one held back until the dialogue ended, and one at once,
    // because this area has already had its say.
    EXPECT_TRUE(play->client.until([&] { return sent<NetMsg::StartArea>() == 3; }, 1));

    NetMsg::AreaEndedNotify ended;
    ended.winTeamFlag = 1;
    // Side 1 has won, so the hero has lost and hears nothing. The same message with 0 below brings
    // the dialogue.
    plain().onMsg(ended);
    ended.winTeamFlag = 0;
    plain().onMsg(ended);
    EXPECT_THAT(speaker.said, ElementsAre("before", "after"));
    const int before = plain().endedAreas;
    NetMsg::AreaStartedNotify next; // the others have not waited for him
    next.area = 1;
    next.startTick = GameTime::GetGameTick();
    // The next area begins while the words after the last one are still being spoken.
    plain().onMsg(next);
    speaker.onEnded();
    play->client.frames(3);
    EXPECT_EQ(plain().endedAreas, before) << "nobody in the next area shall stop";

    plain().start(); // all speak again
    plain().onMsg(prepared);
    play->client.frames(3);
    // Before, after, and before once more, since start() forgets what has been said.
    EXPECT_EQ(speaker.said.size(), 3u);
    const std::size_t ready = sent<NetMsg::StartArea>();
    // The dialogue of area 0 is still open here. Area 1 has none, so its request goes out without
    // waiting.
    prepared.area = 1;
    area(1).predialog = {};
    plain().onMsg(prepared);
    EXPECT_TRUE(play->client.until([&] { return sent<NetMsg::StartArea>() == ready + 1; }, 1));
    speaker.onEnded();
    play->client.frames(10);
    EXPECT_EQ(sent<NetMsg::StartArea>(), ready + 1) << "that was of the area before";
}

// The tasks are shown like a quest for as long as the area lasts.
TEST_F(BattleScenes, AnAreaMayBeWonByTasks) {
    const auto task = std::make_shared<QuestTask>();
    // The quest is looked up anew on every call, because the test exchanges the team info
    // underneath it.
    const auto standIn = [] { return Session::getTeamInfo()->quest.findQuest(QuestInfo::customTaskQuestId); };
    enter();
    area(0).tasks.edit().push_back(task);
    ASSERT_TRUE(play->fights());
    ASSERT_TRUE(standIn());
    EXPECT_EQ(QuestManager::instance().activeQuest(), standIn());
    // For three frames the new team info has no such quest. That must not be mistaken for tasks
    // that have been fulfilled.
    const auto before = std::exchange(Session::instance()->teamInfo, std::make_shared<TeamInfo>());
    play->client.frames(3); // his line was lost, and the server has described him anew
    EXPECT_EQ(sent<NetMsg::EndAreaRequest>(), 0u) << "nothing is won by that";
    Session::instance()->teamInfo = before;
    // In the team info that had the quest its disappearance does mean that the tasks are done, and
    // the client asks for the end of the area.
    Session::getTeamInfo()->quest.removeQuest(QuestInfo::customTaskQuestId);
    EXPECT_TRUE(play->client.until([&] { return sent<NetMsg::EndAreaRequest>() == 1; }, 1));

    // The table still has the task, so the second battle shows it again without further ado.
    play->enter(BattleType::ExpDungeon);
    ASSERT_TRUE(play->fights());
    EXPECT_TRUE(standIn());
    play->leave();
    EXPECT_FALSE(standIn()) << "he has left early";
    // The tasks would otherwise stay in the table for the battles of other tests.
    area(0).tasks = {};
}

TEST_F(BattleScenes, EachBattleCountsDownToItsStart) {
    enter();
    for (int battle = 0; battle < 2; ++battle) {
        const ReadyStart& popUp = *play->ui().readyStart();
        // The two signs follow each other: the first one within 10 s, the second in its place
        // within 3 s, and 2 s later the whole window has closed.
        EXPECT_TRUE(play->client.until([&] { return popUp.isActive() && popUp.ready->activeSelf(); }, 10));
        EXPECT_TRUE(play->client.until([&] { return popUp.start->activeSelf(); }, 3)) << battle;
        EXPECT_FALSE(popUp.ready->activeSelf());
        EXPECT_TRUE(play->client.until([&] { return !popUp.isActive(); }, 2)) << battle;
        play->enter(BattleType::ExpDungeon);
    }
}

TEST_F(BattleScenes, RestartOnlyWithAnotherBattle) {
    enter();
    PlainBattle& scene = plain();
    EXPECT_EQ(scene.newBattles, 1);
    // Both are needed after the release, when the scene is started again by hand with the same
    // simulation.
    BattleController& controller = *BattleController::instance();
    BattleSimulation& simulation = *controller.simulation();
    scene.ui->OnExit();
    EXPECT_TRUE(MessageWindow::isMessageWindowActive());
    // The release has to close the question that OnExit has just opened.
    scene.Release(true);
    EXPECT_FALSE(MessageWindow::isMessageWindowActive()) << "nobody shall leave the next one by it";
    play->client.frames(3); // nothing of the battle is used any more
    EXPECT_THAT(BattleScene::instance()->minimapStore_Entity.list(), IsEmpty());
    scene.init(simulation, controller);
    EXPECT_EQ(scene.newBattles, 1) << "the same one, as after a reconnect";
    scene.Release(true);
    // A battle is known by its id. With the same id a second start counts as the same battle, and
    // only a changed one calls onNewBattle.
    simulation.param->id += 100;
    scene.init(simulation, controller);
    EXPECT_EQ(scene.newBattles, 2);
}

// --- Death ---

TEST_F(BattleScenes, AFallenHeroIsAskedOnceWhereHeLivesAgain) {
    enter();
    ASSERT_TRUE(play->fights());
    int sounds = 0;
    // The link listens as long as it lives. The comparison adds 1 for the sound of a death and 0
    // for any other.
    const EventLink hearing(SoundPlayer::sfxWanted,
                            [&](const std::string& id) { sounds += id == "field_char_die"; });
    Monster& hero = play->hero();
    const auto isAsked = [&] { return play->ui().isDeathShown(); };

    hero.setCurHp(0);
    // Two reports of the same death must give one sound and one question.
    for (int reports = 0; reports < 2; ++reports) plain().onMonsterDie(hero, 0);
    // Any open window will do here, as the question must clear it away when it comes, and not
    // before.
    MessageWindow::ShowOk("bindingfail");
    play->client.frames(80);
    EXPECT_FALSE(isAsked());
    EXPECT_TRUE(MessageWindow::isMessageWindowActive());
    // The question comes about three seconds after the death: not yet after 80 frames, but after
    // 100.
    play->client.frames(20);
    EXPECT_TRUE(isAsked());
    EXPECT_FALSE(MessageWindow::isMessageWindowActive());
    EXPECT_EQ(sounds, 1);

    hero.setCurHp(10);
    plain().onMonsterRevive(hero);
    EXPECT_FALSE(isAsked());
    hero.setCurHp(0);
    plain().onMonsterDie(hero, 0);
    // No revival is reported this time. The question must look at his points again when its time
    // comes.
    hero.setCurHp(10); // before he was asked
    play->client.frames(100);
    EXPECT_FALSE(isAsked());
}

// --- Results ---

TEST_F(BattleScenes, EndWithAPoseAndWhatFollows) {
    enter();
    ASSERT_TRUE(play->fights());
    Combatant& hero = *play->world().getHero();
    bool isOver = false;
    plain().postDungeonDlg = "won";
    Speaker speaker;
    plain().setResult(&hero, true, [&] { isOver = true; });
    // After 3.3 s the battle has not ended yet, and a second later it has.
    play->client.frames(100);
    EXPECT_THAT(plain().ended, IsEmpty());
    play->client.frames(30);
    EXPECT_THAT(plain().ended, ElementsAre(0));
    EXPECT_FALSE(play->ui().hudRoot()->activeSelf());
    EXPECT_EQ(hero.character()->idleSeq, "victory_loop");
    EXPECT_EQ(hero.getPos(), plain().victory->position());
    // Everybody else is taken out of the world for the pose.
    EXPECT_EQ(play->world().GetCombatantCount(), 1);
    play->client.frames(60);
    EXPECT_THAT(speaker.said, ElementsAre("won"));
    // The callback comes last, after the pose and after the dialogue that follows a won dungeon.
    EXPECT_FALSE(isOver);
    speaker.onEnded();
    play->client.frames(2);
    EXPECT_TRUE(isOver);
}

TEST_F(BattleScenes, EndThoughTheHeroHasJustLeft) {
    enter();
    ASSERT_TRUE(play->fights());
    Combatant& hero = *play->world().getHero();
    bool isOver = false;
    // The hero vanishes inside doEnd, after setResult was given him and before he could pose. The
    // callback must come all the same.
    plain().onEnd = [&] { play->world().simul().removeEntity(hero.uid); };
    plain().setResult(&hero, true, [&] { isOver = true; });
    EXPECT_TRUE(play->client.until([&] { return isOver; }, 10));
}

// The window comes alone, and the main menu is there again in the field.
TEST_F(BattleScenes, EndWithAWindow) {
    enter();
    ASSERT_TRUE(play->fights());
    Ref<ResultSheet> sheet;
    play->end(1);
    // The window is opened by the callback, so it appears only when the pose is over.
    plain().setResult(play->world().getHero(), false, [&] {
        PlainBattle::openResultWindow<ResultSheet>([&](ResultSheet& window) { sheet = &window; });
    });
    EXPECT_TRUE(play->client.until([&] { return sheet && sheet->isOpened(); }, 8));
    EXPECT_EQ(play->world().getHero()->character()->idleSeq, "defeat_loop");
    play->player.there().changed(); // his wife comes, whose ring strengthens him
    play->client.frames(60);
    EXPECT_EQ(play->world().getHero()->getPos(), plain().victory->position()) << "he has left the picture";
    sheet->Close();
    play->leave();
    EXPECT_TRUE(play->ui().isMainWndOpened());
}

// Only a raid that was won brings the dead back to their feet for the pose.
TEST_F(BattleScenes, TheDeadGetUpForTheirVictory) {
    enter();
    ASSERT_TRUE(play->fights());
    play->hero().setCurHp(0);
    std::size_t revivals = 0;
    // The count of requests runs on through the three cases: 0, 0 and then 1 for the raid that was
    // won.
    for (const auto& [kind, win] : {std::pair(BattleType::ExpDungeon, true),
                                    {BattleType::BossDungeon, false},
                                    {BattleType::BossDungeon, true}}) {
        plain().kind = kind;
        plain().setResult(play->world().getHero(), win, {});
        play->client.frames(3);
        revivals += kind == BattleType::BossDungeon && win;
        EXPECT_EQ(sent<NetMsg::Revive>(), revivals) << toText(kind) << win;
    }
}

// The server answers late.
TEST_F(BattleScenes, KeepWhoGetsUpInThePicture) {
    enter();
    ASSERT_TRUE(play->fights());
    kill(play->there());
    play->client.frames(10);
    const Combatant& hero = *play->world().getHero();
    plain().setResult(play->world().getHero(), true, {});
    // Five seconds are enough for the pose to be standing when the news of the revival arrives.
    play->client.frames(5 * 30);
    play->player.there().battle->revive(play->there());
    EXPECT_TRUE(play->client.until([&] { return !play->hero().IsDead(); }, 10));
    play->client.frames(30);
    EXPECT_EQ(hero.getPos(), plain().victory->position());
    EXPECT_FALSE(hero.isDisappeared());
}

// A fallen hero watches whoever still stands on his side.
TEST_F(BattleScenes, LetTheFallenWatch) {
    enter();
    ASSERT_TRUE(play->fights());
    Combatant& wolf = *play->nearest("Wolf");
    plain().C(plain().watchOtherPlayer());
    play->hero().setCurHp(0);
    // The fallen hero has nobody on his side, so more than three seconds pass without anyone being
    // watched.
    play->client.frames(95);
    EXPECT_FALSE(plain().getWatching()) << "there is nobody else";
    // The wolf changes to the hero's side. That it is watched soon after shows that the search
    // goes on when it has found nobody.
    wolf.monster()->teamFlag = 0;
    play->client.frames(35);
    EXPECT_EQ(plain().getWatching(), &wolf);
    EXPECT_EQ(BattleCamera::instance()->mainTarget(), &wolf);
}

// One hero has no pose. The other one is in the open field, where nobody waits and the fight may go on around
// him.
TEST_F(BattleScenes, EndWithoutAHeroAndInsideAField) {
    enter();
    ASSERT_TRUE(play->fights());
    auto* const param =
        dynamic_cast<DungeonBattleParam*>(BattleController::instance()->simulation()->param.get());
    param->isFieldDungeon = true;
    int results = 0;
    // With the mark of an open field the result is there within five frames and the interface
    // stays. Without it, below, the result may take up to 7 s and the interface is hidden.
    plain().setResult(nullptr, false, [&] { ++results; });
    play->client.frames(5);
    EXPECT_EQ(results, 1);
    EXPECT_THAT(plain().ended, ElementsAre(1));
    EXPECT_TRUE(play->ui().hudRoot()->activeSelf());
    param->isFieldDungeon = false;
    plain().setResult(nullptr, false, [&] { ++results; });
    EXPECT_TRUE(play->client.until([&] { return results == 2; }, 7));
    EXPECT_FALSE(play->ui().hudRoot()->activeSelf());
    // Leaving the battle has to show the interface again that the result has hidden.
    play->leave();
    EXPECT_TRUE(play->ui().hudRoot()->activeSelf());
}

// --- Sides ---

// Hidden, then one second each: a wait, vanishing, a wait, arriving.
TEST_F(BattleScenes, SidesArriveOneByOne) {
    enter(BattleType::GuildPvP);
    ASSERT_TRUE(play->fights());
    Combatant& hero = *play->world().getHero();
    NetMsg::AreaPreparedNotify notify;
    // The first entry belongs to nobody and has to be passed over without using up any time.
    for (const uint64_t uid : {uint64_t{5}, hero.getUid()}) {
        auto& place = *notify.positions.edit().emplace_back(std::make_shared<NetMsg::PosRotByTeamId>());
        place.monsterUid = uid; // nobody has the first one
        place.pos = {{20, 0, 12}, 90};
    }
    hero.disappear(0);
    play->client.frames(2);
    const std::size_t before = sent<NetMsg::StartArea>();
    play->scene().onMsg(notify);
    // The first three steps take 90 frames and the arrival lasts until about 120. He is therefore
    // still hidden at 100 and to be seen at 112.
    play->client.frames(100);
    EXPECT_TRUE(hero.isDisappeared());
    play->client.frames(12);
    EXPECT_FALSE(hero.isDisappeared());
    EXPECT_NEAR(hero.getPos().x, 20, 0.1f);
    // He can be seen but has not fully arrived, so the server must not be told yet.
    EXPECT_EQ(sent<NetMsg::StartArea>(), before);
    EXPECT_TRUE(play->client.until([&] { return sent<NetMsg::StartArea>() > before; }, 1));
}

} // namespace
} // namespace game
