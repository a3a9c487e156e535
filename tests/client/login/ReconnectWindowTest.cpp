/*
 * Cuts the line between a game client and a loopback server at chosen moments and checks what the
 * player finds afterwards. A test brings both sides into some state, hangs up, waits until the
 * reconnect window is there, waits until it is gone and then compares. The first wait is needed
 * because the window is also absent before the client has noticed the loss. The tests reach into
 * the data of both sides directly, so one side can be changed while the other knows nothing of it.
 * The last group is about attempts that fail or must not be repeated, some of which end at the
 * login scene.
 */
#include "client/login/ReconnectWindow.h"

#include <algorithm>
#include <set>

#include "client/GameContentsModule.h"
#include "client/app/options/OptionManager.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/battle/control/quests/AutoDailyQuest.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/loading/GlobalServer.h"
#include "client/guild/dungeons/GuildExpDungeonWidget.h"
#include "client/guild/home/GuildBasicWidget.h"
#include "client/guild/list/GuildListWindow.h"
#include "client/guild/siege/GuildCastleBattleWindow.h"
#include "client/guild/unions/GuildUnionWindow.h"
#include "client/guild/window/GuildInfoWindow.h"
#include "client/guild/window/GuildWindow.h"
#include "client/hud/MainUI.h"
#include "client/hud/PopUps.h"
#include "client/hud/control/HarvestWidget.h"
#include "client/hud/control/HeroControlWidget.h"
#include "client/hud/control/areas/AutoBattleWindow.h"
#include "client/net/login/WithdrawalManager.h"
#include "client/net/loot/AutoFeedManager.h"
#include "client/net/stores/MailStock.h"
#include "client/platform/PlatformUtil.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/rankings/RankWindow.h"
#include "client/store/market/ExchangeSchemaWidget.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/popups/WarpFieldPopUp.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "engine/device/Application.h"
#include "messages/battle/EnterBattle.h"
#include "messages/castle/CastleBattle.h"
#include "messages/dungeons/BossDungeon.h"
#include "messages/global/AuthToGlobalServer.h"
#include "messages/guildbattles/GuildPvP.h"
#include "messages/guildbattles/GuildUnions.h"
#include "messages/guildlife/GuildChat.h"
#include "messages/login/Ping.h"
#include "messages/login/SelectTeam.h"
#include "messages/login/TimeSync.h"
#include "messages/quests/QuestLog.h"
#include "messages/quests/QuestTasks.h"
#include "messages/travel/Warps.h"
#include "records/guild/GuildExpDungeonSchema.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/mail/MailSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/guilds/Castles.h"
#include "server/subjects/guilds/GuildUnions.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/store/PlatformPurchases.h"
#include "tests/support/Finish.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"
#include "tests/support/client/Told.h"
#include "tests/support/login/PlayedScenes.h"
#include "tests/support/login/TestPlatform.h"

namespace game {
namespace {

class ReconnectWindowTest : public PlayedScenes {
protected:
    // Null as long as no such window is found. That it is gone says only that reconnecting has
    // ended, not that it went well, so the tests also ask plays() or look at the scene.
    static ReconnectWindow* window() { return Scenes::find<ReconnectWindow>(true); }

    // Takes the player into that guild, as both sides know.
    Guild& enterGuild(uint64_t id) {
        GameServer& game = client.game.server;
        const auto guild = guilds.of(game).find(id);
        // The call changes the server's guild and team, and its result goes straight into the
        // client's session, so both agree without waiting for a message. The guild and the player
        // must exist, since both are dereferenced here.
        Session::instance()->guildJoinState = GuildLife::enter(
            game, *guild, *game.findPlayer(Session::teamId())->team, GuildMemberType::Member);
        return *guild;
    }

    // The base class is complete before this reference is bound, so it can rely on the client that
    // is already running.
    LoopbackServer& server = client.game.server.wire;
};

TEST_F(ReconnectWindowTest, BringsThePlayerBackIntoHisField) {
    const Ref<WorldProxy> before = WorldProxy::instance();
    // This mail exists only in the client. If it were still there at the end, the old stock would
    // have survived the new sign-in.
    MailStock::addMails({std::make_shared<MailSchema>()});
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    EXPECT_FALSE(ReconnectWindow::Show()) << "one is enough";
    ASSERT_TRUE(client.soon([] { return !window(); }));
    EXPECT_TRUE(plays());
    // The reference was taken before the loss and has to be empty now: the field is built anew,
    // not carried on with the old world.
    EXPECT_FALSE(before);
    EXPECT_EQ(Session::getTeamInfo()->Name(), "Annika");
    EXPECT_TRUE(MailStock::mails().empty()) << "the server tells which he has now";
    EXPECT_EQ(messageText(), "");
}

// His last choice was on its way.
TEST_F(ReconnectWindowTest, KeepsWhatThePlayerHasForbiddenOthers) {
    // Set in the client's copy alone, with no request, so the server still holds the older value
    // when the line goes. Afterwards both copies are compared, as signing in again must not bring
    // the older value back.
    Session::getTeamInfo()->options.allowWhisper = false;
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    ASSERT_TRUE(client.soon([] { return !window(); }) && plays());
    EXPECT_FALSE(Session::getTeamInfo()->options.allowWhisper);
    EXPECT_FALSE(client.theirs("Annika").options.allowWhisper);
}

TEST_F(ReconnectWindowTest, WhoLeavesTheGameMeanwhileForLongSignsInHimself) {
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    Application::paused(true);
    // Clearing the time between the pause and the return makes his absence look very long without
    // any waiting. Before the pause it would be too early, and after the return too late to
    // matter.
    Session::instance()->pausedTime = {}; // long ago
    Application::paused(false);
    EXPECT_TRUE(client.isAt(SceneType::LoginScene));
    // The login scene alone does not prove that the attempt was dropped. These frames give one
    // still under way the time to sign him in after all.
    client.frames(200);
    EXPECT_TRUE(!window() && Session::teamId() == 0);
}

TEST_F(ReconnectWindowTest, GoesOnceHisCharacterIsThere) {
    // A handler that returns null leaves the request without a reply, and setting an empty handler
    // brings back the server's usual answer. Many tests below use this pair to hold one step open
    // while the line goes.
    server.answer<NetMsg::EnterBattleState>([](const auto&) { return nullptr; });
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    ASSERT_TRUE(client.soon([] { return !window(); }));
    // The window has closed although entering the field was never answered, so it waits for the
    // chosen character and not for the hero in the field.
    EXPECT_FALSE(CurrentBattle::hero());
    server.answer<NetMsg::EnterBattleState>({});
    server.hangUp(); // on his way into the field
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    EXPECT_TRUE(plays());
}

// Otherwise the next way into another field would take the player out of his party.
TEST_F(ReconnectWindowTest, WhoWasOnTheGlobalServerIsBackOnHisOwn) {
    LoopbackServer global;
    // The bare result is enough for the client to take itself as signed in there; no second game
    // server has to run behind this line.
    global.answer<NetMsg::AuthToGlobalServer>([](const NetMsg::AuthToGlobalServer& ask) {
        return std::make_shared<NetMsg::AuthToGlobalServer::Result>(&ask);
    });
    EXPECT_TRUE(
        finish(client, GlobalServer::ProcessGlobalServerConnection(SceneType::Battle, global.address())));
    // Only his own server hangs up. The other one is left alone, so the flag checked at the end
    // has to be cleared by the reconnect.
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    ASSERT_TRUE(client.soon([] { return !window(); }) && plays());
    EXPECT_FALSE(GlobalServer::AuthGlobalServer());
}

// It would lead him out of where he is.
TEST_F(ReconnectWindowTest, WhoIsBackStaysThereWhenHeClosesAnOldMessage) {
    LoginModule::Instance->onError({"timeout", "", LoginErrorType::TimeOut}); // on his way into a battle
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    ASSERT_TRUE(client.soon([] { return !window(); }) && plays());
    // Closing a message can set off what was planned for its end. The ten frames let such a
    // request reach the server, where even a single warp would show.
    MessageWindow::CloseWnd();
    client.frames(10);
    EXPECT_TRUE(server.all<NetMsg::WarpToField>().empty());
}

TEST_F(ReconnectWindowTest, NobodyAnswersWhatTheServerCannotHear) {
    MessageWindow* const question = MessageWindow::ShowYesNo("confirm_selectcharacter", {});
    client.frames(1);
    // Proves that the button can be tapped at all. Without it, the opposite result further down
    // could have some other cause than the reconnect window.
    ASSERT_TRUE(Pointer::reaches(*question->Btn_Yes->object()));
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    client.frames(1);
    EXPECT_FALSE(Pointer::reaches(*question->Btn_Yes->object()));
}

// At night nobody is there to begin the hunt again.
TEST_F(ReconnectWindowTest, WhoHuntsByHimselfGoesOnWithAllThatGoesWithIt) {
    addModules<AutoFeedManager>();
    Player& player = *client.game.server.findPlayer(Session::teamId());
    player.team->quest.quests.clear(); // the story of newcomers begins by itself
    // The quests are cleared on both sides: the client acts on its own copy, but the server's
    // would bring the story back after the new sign-in.
    Session::getTeamInfo()->quest.quests.clear();
    // He is moved on the server first, and what waits for him is pushed afterwards. The client
    // needs its own time to follow, hence the wait for the field id.
    player.goTo("WolfMeadow");
    player.pushWaiting();
    ASSERT_TRUE(client.soon([] { return CurrentBattle::getFieldId() == "WolfMeadow"; }) && plays());
    MainUI& ui = *MainUI::instance;
    // The hunt is begun with the player's own taps, including the confirmation, so it is set up
    // the way the game does it and not by setting a mode.
    client.click(ui.heroControlWidget()->autoBattle);
    client.frames(1);
    client.click(WindowManager::get<AutoBattleWindow>(false)->m_btnConfirm);
    const AutoFeedSetting feeding{.petId = 501};
    AutoFeedManager::Instance->StartAutoFeed(feeding);
    ASSERT_EQ(ui.heroController()->AutoAction, HeroController::AutoActionType::Battle);
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    ASSERT_TRUE(client.soon([] { return !window(); }) && plays());
    // This is still the main UI from before the loss, but its hero has come anew. The mode has to
    // be set again for him without a tap.
    EXPECT_EQ(ui.heroController()->AutoAction, HeroController::AutoActionType::Battle);
    EXPECT_EQ(AutoFeedManager::Instance->GetSetting(), feeding);
}

// On a slow line he is back later than he would have left the field. The next map may have been downloaded
// only meanwhile.
TEST_F(ReconnectWindowTest, WhoIsOnHisWayGoesOn) {
    Session::getTeamInfo()->quest.quests.clear();
    client.game.server.findPlayer(Session::teamId())->team->quest.quests.clear();
    MainUI& ui = *MainUI::instance;
    // The pop-up is looked up on each call and may not exist yet, so it is tested before it is
    // asked whether it is active.
    const auto leaves = [&] { return ui.warpFieldPopUp() && ui.warpFieldPopUp()->isActive(); };
    // The first round leads out and the second back, so the second starts from a field that was
    // itself reached after a reconnect.
    for (const std::string goal : {"WolfMeadow", "Village"}) {
        ui.heroController()->moveTo(goal, {}, 3, false, {});
        ASSERT_TRUE(client.until(leaves, 60));
        // At 30 frames a second, 15 frames delay what is sent by half a second. That makes the
        // reconnect outlast the moment at which he would have left.
        server.lag = 15; // frames
        server.hangUp();
        ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
        // Started while the window is still open, so the check of the next map runs beside the
        // reconnect.
        if (goal == "Village") GlobalRoutine::Get(FieldBattleSceneParam::GoToBattleCheck(goal));
        ASSERT_TRUE(client.until([] { return !window(); }, 30));
        server.lag = 0;
        EXPECT_TRUE(plays());
        EXPECT_TRUE(client.until([&] { return CurrentBattle::getFieldId() == goal; }, 60)) << goal;
        EXPECT_TRUE(plays());
    }
}

// His phone has no signal at the gate: his request runs out of time before the game notices.
TEST_F(ReconnectWindowTest, WhoIsOnHisWayGoesOnAfterASilentLine) {
    Session::getTeamInfo()->quest.quests.clear();
    client.game.server.findPlayer(Session::teamId())->team->quest.quests.clear();
    // The request to warp arrives but gets no reply, so the client is left waiting at the gate.
    server.answer<NetMsg::WarpToField>([](const auto&) { return nullptr; });
    MainUI::instance->heroController()->moveTo("WolfMeadow", {}, 3, false, {});
    ASSERT_TRUE(client.until([this] { return !server.all<NetMsg::WarpToField>().empty(); }, 60));
    // Nobody hangs up here. At 30 frames a second this is about 55 minutes, far beyond the 60
    // seconds waited below, so the client has to conclude by itself that the line is dead.
    server.lag = 100'000;
    ASSERT_TRUE(client.until([] { return window() != nullptr; }, 60));
    // The usual answer and the speed come back only once the loss was noticed. Earlier, the warp
    // could still succeed; later, the reconnect would fall silent as well.
    server.answer<NetMsg::WarpToField>({});
    server.lag = 0;
    ASSERT_TRUE(client.soon([] { return !window(); }) && plays());
    EXPECT_TRUE(client.until([] { return CurrentBattle::getFieldId() == "WolfMeadow"; }, 60));
}

// The server has heard of his visit, or not. Until he is back it refuses all that he tells it.
TEST_F(ReconnectWindowTest, WhoWorksOnAQuestGoesOnWithIt) {
    const auto visits = [this] { return server.all<NetMsg::VisitNpc>().size(); };
    // The first visit reaches the server and stays unanswered, so the task is neither done nor
    // refused when the line goes.
    server.answer<NetMsg::VisitNpc>([](const auto&) { return nullptr; });
    ASSERT_TRUE(client.until([&] { return visits() == 1; }, 60));
    server.answer<NetMsg::VisitNpc>({});
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    ASSERT_TRUE(client.soon([] { return !window(); }));
    EXPECT_TRUE(QuestManager::instance().activeQuest()) << "only the first one would begin again by itself";
    // What the server has received is not cleared in between, so the count goes from 1 to 2 only
    // if he visits again after the reconnect.
    EXPECT_TRUE(plays() && client.until([&] { return visits() == 2; }, 30));
}

// The server has counted what he did, or has not heard of it, and he does not know. Nobody has to tap the
// quest again.
TEST_F(ReconnectWindowTest, WhoHasDoneATaskGoesOnWithTheNextOne) {
    addModules<GameContentsModule>();
    OptionManager::options.autoQuestProgress.set(1);
    Player& player = *client.game.server.findPlayer(Session::teamId());
    // Both sides have to start at the same task, quest 2 with task 1. Otherwise the first
    // reconnect would change his quest for a reason that has nothing to do with the visit.
    for (TeamInfo* const each : {player.team.get(), Session::getTeamInfo()}) {
        each->quest.quests.clear();
        each->quest.AddQuest(2, 1, 0); // to the blacksmith, who gives the reward
    }
    QuestManager::instance().activateQuest(Session::getTeamInfo()->quest.mainQuest(), false);
    // A lambda that returns a value cannot use the ASSERT macros, so the steps are joined with &&
    // and the first one that fails ends the chain. The caller asserts the outcome.
    const auto comesBack = [&] {
        server.hangUp();
        return client.soon([] { return window() != nullptr; }) && client.soon([] { return !window(); }) &&
               plays();
    };
    const auto& quests = QuestManager::instance();
    // The two stages can be followed by numbers: the visit ends task 1 of quest 2, which leads to
    // (2, 2), and the reward ends quest 2, which leads to (3, 0).
    const auto isAt = [&](int32_t quest, int32_t task) {
        return quests.activeQuest() && quests.activeQuest()->questId == quest &&
               quests.activeQuest()->taskIdx == task;
    };
    // Leaves a gap between the arrival of the visit and its answer. The line is cut in that gap,
    // when the server has counted the visit and the client has not heard so.
    server.lag = 15;
    ASSERT_TRUE(client.until([this] { return !server.all<NetMsg::VisitNpc>().empty(); }, 60));
    ASSERT_TRUE(comesBack());
    EXPECT_TRUE(client.until([&] { return isAt(2, 2); }, 5));
    // It takes the reward by itself in a moment, when the server does not know yet who he is.
    ASSERT_TRUE(client.until([] { return MainUI::instance->popups->quest.isActive(); }, 60));
    ASSERT_TRUE(comesBack());
    EXPECT_TRUE(client.until([&] { return isAt(3, 0); }, 60));
}

TEST_F(ReconnectWindowTest, WhoTakesOnQuestsByHimselfStillTakesTheNextOne) {
    const int32_t daily = 101;
    Player& player = *client.game.server.findPlayer(Session::teamId());
    for (TeamInfo* const each : {player.team.get(), Session::getTeamInfo()}) {
        each->team.level = 10;
        each->quest.quests.clear();
        each->quest.AddQuest(7, 1, 0); // of another chapter
    }
    // With no quest active, whatever is active at the end was taken up by the automatic run.
    QuestManager::instance().DeactivateQuest();
    // The request to accept stays open, so the automatic run is waiting for a reply that was lost
    // with the line. To reach quest 101 it has to ask again.
    server.answer<NetMsg::AcceptQuest>([](const auto&) { return nullptr; });
    AutoDailyQuest::StartDailyQuestAuto(1);
    // Time for the request to leave. The usual answer must not come back before that, or the quest
    // would be accepted at once and nothing would be interrupted.
    client.frames(5);
    server.answer<NetMsg::AcceptQuest>({});
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    ASSERT_TRUE(client.soon([] { return !window(); }) && plays());
    const auto& quests = QuestManager::instance();
    const auto isAtIt = [&] { return quests.activeQuest() && quests.activeQuest()->questId == daily; };
    EXPECT_TRUE(client.until(isAtIt, 10));
}

// He fights around one place, and has been led away from it.
TEST_F(ReconnectWindowTest, WhoIsOnHisWayBackToHisHuntGoesOnWithIt) {
    Player& player = *client.game.server.findPlayer(Session::teamId());
    player.team->quest.quests.clear();
    Session::getTeamInfo()->quest.quests.clear();
    player.goTo("WolfMeadow");
    player.pushWaiting();
    ASSERT_TRUE(client.soon([] { return CurrentBattle::getFieldId() == "WolfMeadow"; }) && plays());
    const auto hunts = [] {
        return MainUI::instance->heroController()->AutoAction == HeroController::AutoActionType::Battle;
    };
    HeroController& hero = *MainUI::instance->heroController();
    HeroController::MonsterSpawns areas;
    // Only the points where monsters appear are taken from the field, so the hunt is bound to
    // places and not to wherever he stands.
    for (const auto& point : *CurrentBattle::getFieldData()->npcs) {
        if (point->npcType == NpcType::MonsterSpawnArea) areas.edit().push_back(point);
    }
    // The places are given before the mode is set, so that the hunt has them from its start.
    hero.ApplyAutoBattleMonsterSpawns(areas, true);
    hero.setAutoAction(HeroController::AutoActionType::Battle);
    // He leaves the mode by himself to walk to those places, so at the loss the mode no longer
    // says that he hunts. The reconnect has to remember the hunt behind the walk.
    ASSERT_TRUE(client.until([&] { return !hunts(); }, 60)) << "he begins too far away";
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    ASSERT_TRUE(client.soon([] { return !window(); }) && plays());
    EXPECT_TRUE(client.until(hunts, 60));
}

TEST_F(ReconnectWindowTest, WhoWatchesTheSiegeHearsOfItAgain) {
    addModules<GameContentsModule>();
    Ref<GuildCastleBattleWindow> page = WindowManager::open<GuildCastleBattleWindow>();
    // The page shows a dash until it knows the phase. The reference is tested too, because the
    // page itself might not outlive the reconnect.
    const auto knows = [&] { return page && page->phase->text != "-"; };
    ASSERT_TRUE(client.soon(knows));
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    ASSERT_TRUE(client.soon([] { return !window(); }) && plays());
    // Checked at once, the text could still be the one from before the loss.
    client.frames(60); // all is forgotten, and comes again
    EXPECT_TRUE(knows());
}

// All guilds are forgotten with the line. A member hears of his own one first, as if the other had ended.
TEST_F(ReconnectWindowTest, WhoLooksAtAGuildStillSeesIt) {
    addModules<GameContentsModule>();
    // The stranger has to come first, since joining lasts: in the second round he belongs to guild
    // 2 and still looks at guild 1.
    for (const bool isMember : {false, true}) {
        if (isMember) enterGuild(2);
        GuildWindow* const guild = GuildWindow::open();
        guild->showGuild(1);
        ASSERT_TRUE(client.soon([&] { return guild->info->isActive() && guild->otherGuildId() == 1; }));
        server.hangUp();
        ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
        ASSERT_TRUE(client.soon([] { return !window(); }) && plays());
        // The answers about both guilds need time to arrive. A page that falls back to his own
        // guild, or a toast, would only appear during these frames.
        client.frames(60);
        EXPECT_TRUE(guild->info->isActive() && guild->info->guild()) << isMember;
        EXPECT_NE(toast(), textOf("errormsgs", "guild.notfound")) << isMember;
    }
}

TEST_F(ReconnectWindowTest, WhoIsSentAwayMeanwhileLeavesThePagesOfHisGuild) {
    addModules<GameContentsModule>();
    GameServer& game = client.game.server;
    Guild& guild = enterGuild(1);
    GuildWindow& seen = *GuildWindow::open();
    ASSERT_TRUE(client.soon([&] { return seen.info->isActive(); }));
    // The page is left on another tab than the one it opened with, so he is deep inside his
    // guild's pages when he loses it.
    seen.info->selectTab(seen.info->Tab_Store);
    client.frames(10);
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    // He is removed while the line is down, so no notice can reach him. The client has to find out
    // from what it is told after signing in.
    GuildLife::remove(game, guild, Session::teamId());
    ASSERT_TRUE(client.soon([] { return !window(); }) && plays());
    client.frames(60);
    // The window itself stays open and falls back to the list, which needs no guild of his own.
    EXPECT_TRUE(seen.list->isActive());
    EXPECT_FALSE(seen.info->isActive());
}

TEST_F(ReconnectWindowTest, WhoLooksAtAnAllyStillSeesIt) {
    addModules<GameContentsModule>();
    GameServer& game = client.game.server;
    enterGuild(1);
    // A finished union between his guild 1 and guild 2, which makes guild 2 the ally on the page.
    const auto ally = std::make_shared<GuildUnionSchema>();
    ally->unionUid = 5;
    ally->fromGuildId = 1;
    ally->toGuildId = 2;
    ally->UnionComplete(GuildUnionSchema::UnionType::Complete, 1);
    guildUnions.of(game).all.push_back(ally);
    // The union was put straight into the server's list, which tells nobody. The client has to ask
    // for it before its page can show an ally.
    NetMsgExtension::Request(NetMsg::GuildUnionList());
    client.frames(10);
    GuildWindow::open()->showUnion();
    const auto seesIt = [] {
        const auto* const page = Scenes::find<GuildUnionWindow>();
        return page && page->basic->isActive() && page->basic->guild();
    };
    ASSERT_TRUE(client.soon(seesIt));
    client.frames(10);
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    ASSERT_TRUE(client.soon([] { return !window(); }) && plays());
    client.frames(60);
    EXPECT_TRUE(seesIt());
}

// Another member has opened it while the line was lost.
TEST_F(ReconnectWindowTest, SeesTheDungeonThatHisGuildHasOpenedMeanwhile) {
    addModules<GameContentsModule>();
    Guild& guild = enterGuild(1);
    GuildWindow::open()->showGuildExpDungeon();
    // Looked up anew on each call, so after the reconnect it gives the page that is there then and
    // not a pointer from before.
    const auto page = [] { return GuildWindow::instance()->info->page<GuildExpDungeonWidget>(); };
    // Waiting for the selection is more than politeness to the page: the dungeon below takes its
    // field from it, and would otherwise dereference null.
    ASSERT_TRUE(client.soon([&] { return page() && page()->selected(); }));
    client.frames(20);
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    // Opened on the server only after the loss was noticed, so no push can have told the client.
    // The page must show the battle from what it asks for again.
    const auto dungeon = std::make_shared<GuildExpDungeonSchema>();
    dungeon->Id = 7;
    dungeon->fieldId = page()->selected()->id;
    dungeon->created = TimeUtil::GetCurrentUSec();
    guild.addExpDungeon(dungeon);
    ASSERT_TRUE(client.soon([] { return !window(); }) && plays());
    EXPECT_TRUE(client.soon([&] { return page()->battle->active(); }));
}

// The fights may have begun or ended meanwhile, and the server says so only once.
TEST_F(ReconnectWindowTest, HearsAgainHowTheSeasonOfHisGuildStands) {
    addModules<GameContentsModule>();
    enterGuild(1);
    GuildWindow::open()->showGuildPvP();
    client.frames(30);
    const auto asked = [this] { return server.all<NetMsg::GetGuildPvPRanking>().size(); };
    // Opening the page asks exactly once. So a second request later belongs to the reconnect and
    // not to some regular refresh.
    ASSERT_EQ(asked(), 1u);
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    ASSERT_TRUE(client.soon([] { return !window(); }) && plays());
    EXPECT_TRUE(client.soon([&] { return asked() == 2; }));
}

// The line goes before the answer comes: nobody tells him that there are no offers and no ranks.
TEST_F(ReconnectWindowTest, SeesWhatAnOpenWindowHasAskedFor) {
    const auto comesBack = [&] {
        server.hangUp();
        return client.soon([] { return window() != nullptr; }) && client.soon([] { return !window(); }) &&
               plays();
    };
    // No frame passes between opening the window and hanging up, so the offers are asked for, or
    // about to be, but not yet there.
    const Ref<WidgetWindow> market = WindowManager::open("ExchangeWindow", true);
    ASSERT_TRUE(comesBack());
    EXPECT_TRUE(market->isActive() && client.soon([] { return Scenes::find<ExchangeSchemaWidget>(); }));
    const Ref<RankWindow> ranks = WindowManager::open<RankWindow>(true);
    ASSERT_TRUE(comesBack());
    // A first row has to appear without the window being opened again, so the request that was
    // lost must have been repeated.
    EXPECT_TRUE(ranks->isActive() && client.soon([&] { return ranks->grid->getFirst() != nullptr; }));
}

// The dungeon that he was about to see is no longer his.
TEST_F(ReconnectWindowTest, BringsHimBackWhoLosesTheLineWhileABattleLoads) {
    const std::string home = CurrentBattle::getFieldId();
    Player& player = *client.game.server.findPlayer(Session::teamId());
    MainUI& ui = *MainUI::instance;
    // Gives him some work to be interrupted, so that leaving the field can be seen to end it.
    ui.showHarvest(60, "Digging");
    player.goTo("OldCastle");
    player.pushWaiting();
    // Holds the loading screen, which keeps the client between the two fields for as long as the
    // test needs.
    LoadingUI::TestLoadingPause = true;
    ASSERT_TRUE(client.soon([] { return Scenes::active().name == "OldCastle"; }));
    EXPECT_FALSE(ui.heroControlWidget()->harvest->object()->activeSelf()) << "his work has ended";
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    EXPECT_FALSE(Scenes::find<LoadingUI>()->isLoading())
        << "it would enter his own field as if it were the other";
    // Let go only after the loss, so the battle is never entered. The flag is static and would
    // hold every later load too, including the one into his own field.
    LoadingUI::TestLoadingPause = false;
    ASSERT_TRUE(client.soon([] { return !window(); }));
    EXPECT_TRUE(plays());
    EXPECT_EQ(messageText(), "");
    EXPECT_EQ(CurrentBattle::getFieldId(), home);
}

// Who knows how it has ended has lost nothing.
TEST_F(ReconnectWindowTest, TellsWhoHasLostHisBattle) {
    const auto isTold = [] { return toast() == "You lost the connection, and your place in the battle."; };
    const NetMsg::BossDungeon_Result won;
    const NetMsg::CastleBattle_Result siege;
    // Each row gives the battle, the result he is told before the loss, or null for none, and how
    // often the line goes. The last row loses it twice, and the message must survive the second
    // loss.
    const std::tuple<const char*, const NetMsgResult*, int> battles[] = {
        {"OgreHall", &won, 1}, {"OldCastle", &siege, 1}, {"OgreHall", nullptr, 1}, {"OldCastle", nullptr, 2}};
    for (const auto& [field, result, lines] : battles) { // the second one breaks before he sees his field
        Player& player = *client.game.server.findPlayer(Session::teamId());
        player.goTo(field);
        player.pushWaiting();
        ASSERT_TRUE(client.soon([id = field] { return CurrentBattle::getFieldId() == id; }) && plays());
        if (result) player.push(*result);
        client.frames(5);
        for (int line = 0; line < lines; ++line) {
            // The scene exists but his hero does not, so this is the moment between signing in and
            // standing in the field.
            const auto isComing = [] { return BattleScene::instance() && !CurrentBattle::hero(); };
            if (line > 0) ASSERT_TRUE(client.soon(isComing));
            server.hangUp();
            ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
            ASSERT_TRUE(client.soon([] { return !window(); }));
        }
        ASSERT_TRUE(plays());
        // With a result the toast must stay away for the whole wait, and without one it must come.
        // So the outcome of the wait has to equal the absence of a result.
        EXPECT_EQ(client.soon(isTold), !result) << field << lines;
    }
}

// He has entered it, and would stand in his field again without a word.
TEST_F(ReconnectWindowTest, TellsWhoHasLostHisBattleOnTheWay) {
    const std::string home = CurrentBattle::getFieldId();
    client.game.server.findPlayer(Session::teamId())->goTo("TowerFloor1");
    client.game.server.findPlayer(Session::teamId())->pushWaiting();
    // No field data means that the old field is gone and the new one is not there yet. The line is
    // cut in exactly this gap.
    ASSERT_TRUE(client.soon([] { return !CurrentBattle::getFieldData(); }));
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    ASSERT_TRUE(client.soon([] { return !window(); }) && plays());
    EXPECT_EQ(CurrentBattle::getFieldId(), home);
    EXPECT_TRUE(
        client.soon([] { return toast() == "You lost the connection, and your place in the battle."; }));
}

// He would read that the server does not answer, and be led out of what he has paid for.
TEST_F(ReconnectWindowTest, IsNotNeededByWhoseLineIsSilentForAMomentOnTheWayToADungeon) {
    Player& player = *client.game.server.findPlayer(Session::teamId());
    // The lag stands for one second only and is then taken back, so hangs(20) sets 20 * 30 = 600
    // frames. It returns after that one second, long before the silence is over.
    const auto hangs = [&](float seconds) {
        server.lag = static_cast<uint64_t>(seconds * 30); // frames
        client.wait(1);
        server.lag = 0;
    };
    const std::function<void()> silences[] = {
        [&] {
            // The two silences follow each other closely: one second passes inside hangs and 19 in
            // the wait, so the next one of 14 seconds begins as the 20 seconds run out.
            hangs(20);
            client.wait(19);
            hangs(14); // before the clock is set
        },
        [&] {
            // Waits until the clock has been asked for three times since the list was cleared, and
            // only then falls silent, in one stretch of 33 * 30 = 990 frames.
            ASSERT_TRUE(client.soon([&] { return server.all<NetMsg::TimeSync>().size() == 3; }));
            hangs(33);
        }};
    for (const auto& fallsSilent : silences) {
        // Cleared so that the ping awaited next, and the time requests counted later, belong to
        // this round. Each silence then starts at the same point between two pings.
        server.received.clear();
        ASSERT_TRUE(
            client.until([&] { return !server.all<NetMsg::Ping>().empty(); }, 15)); // the next in 10 s
        player.goTo("OgreHall");
        player.pushWaiting();
        ASSERT_TRUE(client.soon([] { return !CurrentBattle::getFieldData(); }));
        fallsSilent();
        // The window also ends the wait, so a needless reconnect shows at once instead of after 60
        // seconds. The second condition below tells the two endings apart.
        const auto isThere = [] { return CurrentBattle::getFieldId() == "OgreHall" || window(); };
        EXPECT_TRUE(client.until(isThere, 60) && !window());
        EXPECT_EQ(messageText(), "");
        player.goTo("Village");
        player.pushWaiting();
        ASSERT_TRUE(client.soon([] { return CurrentBattle::getFieldId() == "Village"; }) && plays());
    }
}

// There is no loading screen here, as the map is there.
TEST_F(ReconnectWindowTest, AloneSignsInWhenTheLineGoesBeforeABattleIsEntered) {
    for (const bool hasBegun : {false, true}) { // the client may hear of the field and the end in one frame
        Player& player = *client.game.server.findPlayer(Session::teamId());
        // The battle takes place on the map where he already is, which is why nothing has to be
        // loaded.
        player.goTo(CurrentBattle::getFieldId());
        player.pushWaiting();
        if (hasBegun) {
            ASSERT_TRUE(client.soon([] { return !WorldProxy::instance(); }));
        }
        // From here on only what the reconnect sends is counted. An entry asked for before the
        // loss would otherwise make it two.
        server.received.clear();
        server.hangUp();
        ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
        ASSERT_TRUE(client.soon([] { return !window(); }));
        EXPECT_TRUE(plays());
        // The list holds messages of all types behind base pointers, so the cast picks out the
        // entries and gives null for the others.
        const auto isEntry = [](const auto& each) {
            return dynamic_cast<const NetMsg::EnterBattleState*>(each.get()) != nullptr;
        };
        EXPECT_EQ(std::ranges::count_if(server.received, isEntry), 1) << "the earlier battle asked as nobody";
    }
}

TEST_F(ReconnectWindowTest, WhoIsBackReadsWhatHisGuildHasSaidMeanwhile) {
    enterGuild(1);
    int asked = 0;
    server.answer<NetMsg::GuildChatHistory>([&](const NetMsg::GuildChatHistory& ask) {
        ++asked;
        return std::make_shared<NetMsg::GuildChatHistory::Result>(&ask);
    });
    // The chat stays open for 20 frames so that its request can leave and be answered before it is
    // hidden again.
    const auto look = [&] {
        ChatWindow::Show();
        client.frames(20);
        ChatWindow::Hide();
    };
    look();
    look();
    // Two looks and one request: the history is kept while the line holds. This makes the second
    // request at the end a sign that the reconnect has dropped it.
    EXPECT_EQ(asked, 1);
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
    ASSERT_TRUE(client.soon([] { return !window(); }) && plays());
    look();
    EXPECT_EQ(asked, 2);
}

// The line is lost once before the siege is announced, and once when the others go there.
TEST_F(ReconnectWindowTest, KeepsHisPlaceInTheLineForASiege) {
    skipToHour(18);
    GameServer& game = client.game.server;
    Siege::take(game, "OldCastle", enterGuild(1).Id());
    // Collects from its construction on, so it has to be there before the first request is sent.
    const Heard<NetMsg::CastleBattle_StartingNotify> told(*GameClient::Instance);
    for (const float wait : {4.5f, 14.5f}) {
        const std::size_t before = told.all.size();
        NetMsg::CastleBattle_Enter request;
        request.castleId = "OldCastle";
        NetMsgExtension::Request(request);
        client.wait(wait);
        server.hangUp();
        // There is no wait for the window here. What counts is that he is taken to the castle,
        // whatever the client shows on the way.
        EXPECT_TRUE(client.soon([] { return CurrentBattle::getFieldId() == "OldCastle"; })) << wait;
        // Exactly one more than before this round: the notice is neither lost with the line nor
        // told twice.
        EXPECT_EQ(told.all.size(), before + 1) << "he knows why";
        // He has to be outside again, or the second round would find him in the castle from the
        // start.
        FieldBattleSceneParam::GoBackToField();
        EXPECT_TRUE(client.until([] { return CurrentBattle::getFieldId() != "OldCastle"; }, 30) && plays());
    }
}

TEST_F(ReconnectWindowTest, GivesUpAfterSixAttempts) {
    // Stopped before the line is cut, so not even the first attempt can find a server.
    server.stop();
    server.hangUp();
    // Filled on every check. A set keeps each text once, however many frames it was shown.
    std::set<std::string> counts;
    const double begin = FrameLoop::time();
    ASSERT_TRUE(client.until(
        [&] {
            if (window()) counts.insert(window()->outputText->label()->text);
            // Until the message comes, the stored login type has to stay, as each further attempt
            // belongs to the same sign-in. It is given up only at the end, where -1 is expected.
            EXPECT_TRUE(!messageText().empty() || ClientSaveData::PlatformLoginType.get() == 1);
            return !messageText().empty();
        },
        60));
    // 1.5 and five times 7 make 36.5 seconds, so with the tolerance anything from 34.5 to 38.5
    // passes.
    EXPECT_NEAR(FrameLoop::time() - begin, 1.5 + 5 * 7, 2);
    EXPECT_TRUE(counts.contains("Reconnecting (1/5)...") && counts.contains("Reconnecting (5/5)."));
    EXPECT_TRUE(std::ranges::none_of(counts, [](auto& text) { return text.find('6') != text.npos; }));
    EXPECT_EQ(ClientSaveData::PlatformLoginType.get(), -1);
    MessageWindow::CloseWnd(); // the back key does that
    EXPECT_TRUE(client.isAt(SceneType::LoginScene));
    EXPECT_FALSE(window());
}

TEST_F(ReconnectWindowTest, ACharacterThatDoesNotComeIsAFailedAttempt) {
    // Two ways to fail: the server refuses the character, or it answers without an error and no
    // character comes with the result. The second must not be taken for success.
    for (const bool isRefused : {true, false}) {
        server.answer<NetMsg::SelectTeam>([=, this](const NetMsg::SelectTeam& request) {
            std::shared_ptr<NetMsgResult> reply = refusal(&request, "character.notfound");
            if (!isRefused)
                reply = std::make_shared<NetMsg::SelectTeam::Result>(&request); // and nobody before
            // The handler replaces itself with the usual answer, so only the first attempt fails
            // and the next one can succeed.
            server.answer<NetMsg::SelectTeam>({});
            return reply;
        });
        server.hangUp();
        ASSERT_TRUE(client.soon([] { return window() != nullptr; }));
        // Waits longer than elsewhere, because the window has to stay through the failed attempt
        // and the one after it.
        ASSERT_TRUE(client.until([] { return !window(); }, 30)) << isRefused;
        EXPECT_TRUE(plays());
    }
}

TEST_F(ReconnectWindowTest, WhoeverHasGivenUpTheAccountElsewhereIsAskedWhetherItStays) {
    addModules<WithdrawalManager>();
    TestPlatform platform;
    platform.answer("Account/Check", R"({"resultCode": 1, "withdrawalUserNid": "77"})");
    // Read before the loss, to compare it with the account that the withdrawal is offered for.
    const std::string key = PlatformUtil::getGuestKey();
    server.hangUp();
    ASSERT_TRUE(client.isAt(SceneType::LoginScene));
    // No error is shown on the way. What he has to decide is kept in the withdrawal info instead.
    EXPECT_EQ(messageText(), "");
    const auto info = WithdrawalManager::Instance->getWithdrawalInfo();
    ASSERT_TRUE(info);
    EXPECT_EQ(info->guestKey, key);
}

TEST_F(ReconnectWindowTest, WhoeverComesBackToClosedServersReadsSo) {
    TestPlatform platform;
    platform.answer("Account/Check", R"({"resultCode": 2})"); // the operators have not said why
    server.hangUp();
    // Waits for the message and not for the window, as a closed server is an answer and no failed
    // attempt.
    ASSERT_TRUE(client.soon([] { return MessageWindow::isMessageWindowActive(); }));
    EXPECT_EQ(messageText(), "The server is closed. Please come back later.");
}

// For what was refunded while he played. He does so where characters are chosen.
TEST_F(ReconnectWindowTest, WhoeverHasToPayAgainReadsSoAtOnce) {
    Player& player = *client.game.server.findPlayer(Session::teamId());
    PurchaseInfoSchema* const refunded = platformPurchases.of(player).begin({}, 1);
    // The purchase was completed first and taken back later. Both fields are set on the server
    // only, so he learns of it when he signs in again.
    refunded->progress = static_cast<int32_t>(ePurchaseProgress::Confirmed);
    refunded->voidedType = static_cast<int32_t>(ePurchaseVoidedStatus::ePURCAHSE_VOIDED);
    const std::size_t before = server.all<NetMsg::SelectTeam>().size();
    server.hangUp();
    ASSERT_TRUE(client.soon([] { return MessageWindow::isMessageWindowActive(); }));
    EXPECT_EQ(messageText(), "A purchase was refunded. Please buy it again before you play.");
    // Just one more request: the refusal reaches him at the first attempt and is not tried again.
    EXPECT_EQ(server.all<NetMsg::SelectTeam>().size(), before + 1);
}

// Otherwise two devices with the same account would send each other away for ever.
TEST_F(ReconnectWindowTest, LeavesTheAccountToWhoeverSignsInWithItMeanwhile) {
    // Plays the other device. The notice goes out before the session is closed, so that the client
    // knows why it loses the line a second time.
    server.answer<NetMsg::SelectTeam>([this](const NetMsg::SelectTeam& request) {
        // The usual answer is back at once, so a second attempt would succeed. The count of one at
        // the end shows that none was made.
        server.answer<NetMsg::SelectTeam>({});
        // Made without a request, so it arrives as a notice from the server and not as the reply
        // to the choice of a character.
        server.send(*refusal(nullptr, "DisconnectByDuplicated"));
        request.session->Close();
        return nullptr;
    });
    server.received.clear();
    server.hangUp();
    EXPECT_TRUE(client.isAt(SceneType::LoginScene));
    EXPECT_EQ(server.all<NetMsg::SelectTeam>().size(), 1u);
    EXPECT_FALSE(window() || Session::instance()->KickFromServer);
}

TEST_F(ReconnectWindowTest, WhoeverTheServerHasSentAwayHasToSignIn) {
    // Set by hand in place of the server's notice. With it, a lost line leads to the login scene
    // and not to an attempt.
    Session::instance()->KickFromServer = true;
    server.hangUp();
    EXPECT_TRUE(client.isAt(SceneType::LoginScene));
    EXPECT_FALSE(window());
    // It has to be cleared on the way, or it would still stand after the next sign-in and keep a
    // simple loss from being repaired.
    EXPECT_FALSE(Session::instance()->KickFromServer);
}

} // namespace
} // namespace game
