// Who loses the connection in line before a battle finds himself there again.
#include "client/GameContentsModule.h"
#include "client/app/loading/UnifiedSceneManager.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/guild/battles/GuildBattleFieldWindow.h"
#include "client/hud/MainUI.h"
#include "client/hud/popups/travel/DungeonRoomInvitePopUp.h"
#include "client/login/ReconnectWindow.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/WaitAgain.h"
#include "client/modes/competitions/ArenaWindow.h"
#include "client/modes/competitions/ShowDownSingleWindow.h"
#include "client/modes/dungeons/ResourceDungeonWindow.h"
#include "client/modes/globalfield/GlobalFieldWindow.h"
#include "client/modes/matches/CompetitionManager.h"
#include "client/modes/rooms/DungeonWaitingRoom.h"
#include "client/net/stores/PartyManager.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/guild/GuildMemberType.h"
#include "messages/battle/EnterBattle.h"
#include "messages/competition/CompetitionMembers.h"
#include "messages/competition/CompetitionRooms.h"
#include "messages/dungeons/ResourceDungeon.h"
#include "messages/global/GlobalField.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/travel/FieldChannels.h"
#include "records/guild/AvatarGuildSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/contests/DungeonRooms.h"
#include "server/subjects/contests/MatchRooms.h"
#include "server/subjects/contests/ShowDownSeason.h"
#include "server/subjects/guilds/Guilds.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/Told.h"
#include "tests/support/login/PlayedScenes.h"
#include "tests/support/steps/BossOfToday.h"
#include "tests/support/steps/JoinParty.h"
#include "tests/support/steps/OpenMatch.h"

namespace game {
namespace {

using namespace NetMsg;

// The tests share one course: bring the player into some wait, cut his connection, see the
// ReconnectWindow, then check where he ends up. The helpers differ in the moment of the cut.
// expectWayTo cuts when the window already shows that he waits, lose when the server has the
// request but its answer is still on the way, and loseInSilence cuts nothing and only holds the
// answers back.
class LostPlace : public PlayedScenes {
protected:
    LostPlace() : PlayedScenes(12) {}

    // The start button comes as a pointer to a member and the sign of waiting as a predicate, so
    // one body serves windows that have no common interface for either. A failed ASSERT returns
    // from this helper and not from the test, which is why the callers have nothing left to do
    // after it.
    template <class Window>
    void expectWayTo(const std::string& fieldId, Ref<Button> Window::*start,
                     const std::function<bool(Window&)>& waits) {
        ASSERT_TRUE(BattleMenu::Open<Window>());
        client.frames(3);
        Window& window = *WindowManager::get<Window>(false);
        client.click(window.*start);
        // The cut has to come after this. Before it the request might still be without an answer,
        // and that case belongs to lose.
        ASSERT_TRUE(client.soon([&] { return waits(window); }));
        client.game.server.wire.hangUp();
        ASSERT_TRUE(client.soon([] { return Scenes::find<ReconnectWindow>(true) != nullptr; }));
        // Only the field is compared, so it does not matter here whether the server has kept his
        // place or the client has asked for it anew. The limit has to cover the way back, the rest
        // of the wait and the loading.
        EXPECT_TRUE(client.until([&] { return CurrentBattle::getFieldId() == fieldId; }, 60));
    }

    // Looked up anew at each call instead of being kept over a break. Conditions that are polled
    // while he may be away have to test it for null first.
    Player* own() { return client.game.server.findPlayer(Session::teamId()); }
    // Somebody else, beside the player whose windows are seen.
    std::unique_ptr<TestHero> meet() {
        // The instance of the client and the team of the session are noted before the second hero
        // is made and put back afterwards. Without that, Session::teamId(), and own() with it,
        // could mean the friend instead of the player whose windows are clicked.
        GameClient* const line = GameClient::Instance;
        const auto annika = Session::instance()->teamInfo;
        auto mate = std::make_unique<TestHero>(client.game, "Mate", "Crusader", 30);
        GameClient::Instance = line;
        Session::init().setTeamInfo(annika, nullptr, nullptr, {}, nullptr);
        return mate;
    }
    // The friend opens a room for today's boss, and the player accepts the invitation there.
    uint64_t acceptInto(TestHero& mate) {
        // The popup is filled by hand with the room number from the friend's reply, so the test
        // does not depend on an invitation that arrives by message. The friend has to ask first,
        // because the number exists only then.
        const DungeonRoomCreate create = bossOfToday();
        const uint64_t room = mate.ask(create).roomId;
        DungeonRoomInvitePopUp& invitation = *MainUI::instance->popups->dungeonRoomInvite.get();
        invitation.Show(create.dungeonId.get(), room, 0, AvatarGuildSchema());
        client.wait(1);
        client.click(invitation.Btn_Accept);
        return room;
    }
    // His line goes when the server has heard that, and before he hears it.
    template <class Message>
    void lose(const std::function<void()>& ask) {
        LoopbackServer& server = client.game.server.wire;
        server.lag = 600; // frames: his friend would take 30 seconds of silence for a lost line, too
        // Forgets earlier requests of the same type. Else the wait below would end at once on an
        // old one, and the line would break before the new request has arrived.
        server.received.clear();
        ask();
        ASSERT_TRUE(client.soon([&] { return !server.all<Message>().empty(); }));
        // Closed while the answer is still held back by the lag, so the client knows nothing of
        // what the server has done.
        own()->connection.Close();
        // Has to be taken back before he returns, or the answers to his new login would be 600
        // frames late as well.
        server.lag = 0;
        ASSERT_TRUE(client.soon([] { return Scenes::find<ReconnectWindow>(true) != nullptr; }));
        // Only the closing of the window is waited for. plays() is asked once, right after it, so
        // he has to be in a scene by then.
        ASSERT_TRUE(client.soon([] { return !Scenes::find<ReconnectWindow>(true); }) && plays());
    }
    // Nothing breaks: the request runs out of time before the game notices.
    void loseInSilence(const std::function<void()>& ask) {
        LoopbackServer& server = client.game.server.wire;
        // More than 160 times the lag in lose, so no answer gets through before the client gives
        // up by itself.
        server.lag = 100'000;
        ask();
        ASSERT_TRUE(client.until([] { return Scenes::find<ReconnectWindow>(true) != nullptr; }, 60));
        // From here answers come at once again, which the way back needs. It is set only after the
        // ReconnectWindow is seen, so the loss itself is the client's own finding.
        server.lag = 0;
        ASSERT_TRUE(client.soon([] { return !Scenes::find<ReconnectWindow>(true); }) && plays());
    }
};

TEST_F(LostPlace, BeforeTheMinesIsKept) {
    // Any state but None counts as waiting, so the test does not depend on how far the line has
    // moved when the connection goes.
    expectWayTo<ResourceDungeonWindow>("CrystalCave", &ResourceDungeonWindow::Btn_Start, [](auto& window) {
        return window.lineState() != ResourceDungeonWindow::State::None;
    });
}

// The second line breaks before he sees the field.
TEST_F(LostPlace, BeforeTheMinesIsKeptWhileHisLineFailsAgain) {
    ASSERT_TRUE(BattleMenu::Open<ResourceDungeonWindow>());
    client.frames(3);
    const auto& window = *WindowManager::get<ResourceDungeonWindow>(false);
    client.click(window.Btn_Start);
    ASSERT_TRUE(client.soon([&] { return window.lineState() != ResourceDungeonWindow::State::None; }));
    client.game.server.wire.hangUp();
    ASSERT_TRUE(client.soon([] { return Scenes::find<ReconnectWindow>(true) != nullptr; }));
    ASSERT_TRUE(client.soon([] { return !Scenes::find<ReconnectWindow>(true); }));
    client.frames(2);
    // Makes sure that the test meets its case: with a hero on the field the second cut would come
    // too late to prove anything.
    ASSERT_FALSE(CurrentBattle::hero());
    client.game.server.wire.hangUp();
    EXPECT_TRUE(client.until([] { return CurrentBattle::getFieldId() == "CrystalCave"; }, 60));
}

// The scene is there in the moment in which the second line breaks.
TEST_F(LostPlace, IsAskedForOnceHeIsBack) {
    bool isDone = false;
    doWhenBack([&] { isDone = true; });
    // Copied after doWhenBack and before the cut, so that the test can call it by hand and play a
    // load that ends just while the line is down.
    const auto whenLoaded = UnifiedSceneManager::postLoadCallback;
    client.game.server.wire.hangUp();
    ASSERT_TRUE(client.soon([] { return Scenes::find<ReconnectWindow>(true) != nullptr; }));
    whenLoaded();
    // The load has ended, but there is no connection over which anything could be asked. The task
    // must be put off and not used up, since the next line still expects it after his return.
    EXPECT_FALSE(isDone);
    EXPECT_TRUE(client.soon([&] { return isDone; }));
}

// Else it would be asked for when the next line breaks, perhaps hours later.
TEST_F(LostPlace, IsAskedForOnceHeIsBackAlsoElsewhere) {
    // A counter and not a flag, so that a task that runs a second time is noticed too.
    int32_t times = 0;
    doWhenBack([&] { ++times; });
    client.game.server.wire.hangUp();
    ASSERT_TRUE(client.soon([] { return Scenes::find<ReconnectWindow>(true) != nullptr; }));
    ASSERT_TRUE(client.soon([] { return !Scenes::find<ReconnectWindow>(true); }));
    client.frames(2);
    ASSERT_FALSE(CurrentBattle::hero());
    // The server sends him to another field while his way back is still open. Moves on the server
    // are followed by pushWaiting throughout these tests, for goTo as for goHome.
    own()->goTo("WolfMeadow");
    own()->pushWaiting();
    ASSERT_TRUE(client.soon([] { return CurrentBattle::getFieldId() == "WolfMeadow"; }) && plays());
    EXPECT_EQ(times, 1);
}

// The server has called him while his line was silent, and leads him there at once.
TEST_F(LostPlace, BeforeTheMinesIsNotAskedForThere) {
    ASSERT_TRUE(BattleMenu::Open<ResourceDungeonWindow>());
    client.frames(3);
    const auto& window = *WindowManager::get<ResourceDungeonWindow>(false);
    client.click(window.Btn_Start);
    ASSERT_TRUE(client.soon([&] { return window.lineState() != ResourceDungeonWindow::State::None; }));
    // The test adds no request of its own. He is in line already, and the lag keeps the server's
    // call from reaching him until the client notices the silence.
    loseInSilence([] {});
    // Compared without waiting: when loseInSilence returns he is playing, and that has to be in
    // the mines already.
    EXPECT_EQ(CurrentBattle::getFieldId(), "CrystalCave");
    // The field alone would not show a needless second request for a place. A message on the
    // screen would.
    EXPECT_EQ(toast(), "");
}

// The window closes with the line, and he would stand there without a word.
TEST_F(LostPlace, BeforeTheMinesIsAskedForAgainWithoutAnAnswer) {
    ASSERT_TRUE(BattleMenu::Open<ResourceDungeonWindow>());
    client.frames(3);
    auto& window = *WindowManager::get<ResourceDungeonWindow>(false);
    // Unlike in the tests before, the window has not yet shown that he waits when the line goes.
    // What he asked for has to be remembered from the click on.
    lose<ResourceDungeon_StartBattle>([&] { client.click(window.Btn_Start); });
    EXPECT_TRUE(client.until([] { return CurrentBattle::getFieldId() == "CrystalCave"; }, 60));
}

TEST_F(LostPlace, BeforeTheMinesIsKeptWhileHeLooksAtAnother) {
    expectWayTo<ResourceDungeonWindow>(
        "CrystalCave", &ResourceDungeonWindow::Btn_Start, [this](auto& window) {
            // The predicate also acts. It returns false until he is in line, then picks the second
            // stage and returns true, which ends the polling, so the click happens once.
            // CrystalCave is still expected: what counts is the stage he lined up for and not the
            // one selected when the line breaks.
            if (window.lineState() == ResourceDungeonWindow::State::None) return false;
            client.click(window.stageList->Objs().at(1)->template get<Component>());
            return true;
        });
}

TEST_F(LostPlace, BeforeTheTowersIsKept) {
    GameServer& game = client.game.server;
    // He is entered into guild 1 directly on the server, before the window opens. The guild is
    // dereferenced without a check, so the server's data has to contain it.
    GuildLife::enter(game, *guilds.of(game).find(1), *game.findPlayer(Session::teamId())->team,
                     GuildMemberType::Member);
    expectWayTo<GuildBattleFieldWindow>("GuildField", &GuildBattleFieldWindow::Btn_Start, [](auto& window) {
        return window.lineState() != GuildBattleFieldWindow::State::None;
    });
}

// Else he would be sent to the battle that he did not want.
TEST_F(LostPlace, ThatHeHasGivenUpIsNotAskedForAgain) {
    // Both kinds of loss in turn, first the broken line and then the silent one. The second round
    // can start only because the first has left him out of the line, which its last check
    // confirms.
    for (const bool isSilent : {false, true}) {
        ASSERT_TRUE(BattleMenu::Open<ResourceDungeonWindow>());
        client.frames(3);
        auto& window = *WindowManager::get<ResourceDungeonWindow>(false);
        const auto waits = [&] { return window.lineState() != ResourceDungeonWindow::State::None; };
        client.click(window.Btn_Start);
        ASSERT_TRUE(client.soon(waits));
        client.frames(3);
        const auto leave = [&] { client.click(window.Btn_Leave); };
        isSilent ? loseInSilence(leave) : lose<ResourceDungeon_Leave>(leave);
        // Leaves time for a mistaken new request to show itself. Checked at once, the window could
        // look right merely because nothing has happened yet.
        client.wait(1);
        EXPECT_FALSE(waits()) << isSilent;
    }
}

TEST_F(LostPlace, InTheArenaIsAskedForAgain) {
    expectWayTo<ArenaWindow>("DuelRing", &ArenaWindow::Btn_GameStart,
                             [](auto& window) { return window.inQueue(); });
}

// The player loses his line while his friends fight on.
TEST_F(LostPlace, AmongFriendsInADungeonIsKept) {
    const auto friendly = meet();
    TestHero& mate = *friendly;
    // Compares the battle itself on the server and not only the name of the field, because a new
    // battle in the same dungeon, without his friend, would have the same name. The hero and the
    // field are then checked on the client's side.
    const auto isThere = [&] {
        return own() && own()->battle == mate.there().battle && CurrentBattle::hero() &&
               CurrentBattle::getFieldId() == mate.there().fieldId;
    };
    for (const char* const dungeon : {"OgreHall", "StoneCircle", "OldCastle"}) {
        // Both get the same dungeon and the same number, and the friend then enters by his own
        // request. The loop goes on to the next dungeon without going home, so each round also
        // starts from a hero who has just come back.
        for (Player* const each : {own(), &mate.there()}) {
            each->goTo(dungeon, {}, 7);
            each->pushWaiting();
        }
        mate.ask(EnterBattleState());
        ASSERT_TRUE(client.until(isThere, 60)) << dungeon;
        own()->connection.Close();
        ASSERT_TRUE(client.soon([] { return Scenes::find<ReconnectWindow>(true) != nullptr; }));
        EXPECT_TRUE(client.until(isThere, 60)) << dungeon;
    }
}

// The server does not know his channel yet when it tells him of his party again: he would be asked to go to
// the first one.
TEST_F(LostPlace, InTheChannelOfThePartyThatHeLeadsIsKept) {
    addModules<GameContentsModule>();
    const auto mate = meet();
    ChangeFieldChannel change;
    change.newChannelNumber = 1;
    NetMsgExtension::Request(change);
    // own()->room is what the server holds and ChannelNumber() what the player sees. Both have to
    // say 1, or he would be in one channel and be shown another.
    const auto isThere = [&] {
        return own() && own()->battle && own()->room == 1 && plays() &&
               MainUI::instance->ChannelNumber() == 1;
    };
    ASSERT_TRUE(client.until(isThere, 60));
    // The party is formed only after he has reached channel 1, so at the break he is a leader
    // outside the first channel.
    joinParty(mate->there(), *own());
    ASSERT_TRUE(client.soon([] { return PartyManager::instance().IsMaster(); }));
    own()->connection.Close();
    ASSERT_TRUE(client.soon([] { return Scenes::find<ReconnectWindow>(true) != nullptr; }));
    // Waits for the party as well as for the channel. Without IsMaster() the next check could pass
    // only because the news of the party has not arrived yet.
    ASSERT_TRUE(client.until([&] { return isThere() && PartyManager::instance().IsMaster(); }, 60));
    EXPECT_FALSE(MessageWindow::isMessageWindowActive());
}

// The player has said Yes when he loses his line, and his friends wait for him.
TEST_F(LostPlace, ToWhichFriendsHaveInvitedHimIsTaken) {
    addModules<CompetitionManager>();
    // The test has added the manager itself and tells it of the login by hand, before any
    // competition is joined.
    CompetitionManager::Instance->OnLogIn(mine());
    const auto mate = meet();
    const DungeonRoomCreate create = bossOfToday();
    const uint64_t room = mate->ask(create).roomId;
    DungeonRoomInvitePopUp& invitation = *MainUI::instance->popups->dungeonRoomInvite.get();
    invitation.Show(create.dungeonId.get(), room, 0, AvatarGuildSchema());
    client.wait(1);
    lose<DungeonQueue_Enqueue>([&] { client.click(invitation.Btn_Accept); });
    const auto& gathering = *dungeonRooms.of(client.game.server).find(room);
    // Asked of the server's room, since the friends wait there. The short limit suffices because
    // lose returns only when he is playing again.
    EXPECT_TRUE(client.until([&] { return gathering.has(Session::teamId()); }, 5));

    mate->ask(openMatch());
    const uint64_t id = matchRooms.of(client.game.server).of(mate->team->Id())->info.roomId;
    // The same loss for a room of another kind, with its own message and its own manager. The room
    // number is read from the server through the friend's team.
    lose<Competition::CompetitionJoin>([&] { CompetitionManager::Instance->JoinCompetition(id, ""); });
    const auto isInRoom = [id] { return CompetitionManager::Instance->GetRoomId() == id; };
    EXPECT_TRUE(client.until(isInRoom, 5));

    // After the next one he is in their battle again, and only then back in the room.
    const auto fights = [] { return CurrentBattle::hero() && CurrentBattle::getFieldId() == "OgreHall"; };
    for (Player* const each : {own(), &mate->there()}) {
        each->goTo("OgreHall", {}, 7);
        each->pushWaiting();
    }
    mate->ask(EnterBattleState());
    ASSERT_TRUE(client.until(fights, 60));
    own()->connection.Close();
    ASSERT_TRUE(client.soon([] { return Scenes::find<ReconnectWindow>(true) != nullptr; }));
    // fights() looks at the client alone and might still be true from before the break. The server
    // must have him in a battle, too.
    ASSERT_TRUE(client.until([&] { return own() && own()->battle && fights(); }, 60));
    // Leaving the battle is what lets him into the room again, so the room is checked after this
    // and not before.
    own()->goHome();
    own()->pushWaiting();
    EXPECT_TRUE(client.until(isInRoom, 60));
}

// After a battle he is on his way back into their room, too.
TEST_F(LostPlace, InTheRoomOfHisFriendsIsAskedForAgain) {
    const auto mate = meet();
    const uint64_t room = acceptInto(*mate);
    // The number is compared as well, because an open window could belong to some other room.
    const auto isInRoom = [room] {
        const auto* const window = WindowManager::get<DungeonWaitingRoom>(false);
        return window && window->isActive() && window->roomId() == room;
    };
    ASSERT_TRUE(client.until(isInRoom, 5));

    LoopbackServer& server = client.game.server.wire;
    // Gives nullptr in place of a reply, so the request to return to the room is heard but leads
    // to nothing before the line breaks.
    server.answer<DungeonQueue_Enqueue>([](const auto&) { return nullptr; });
    // acceptInto has already sent one such request, which would satisfy the wait below.
    server.received.clear();
    own()->goTo("WolfMeadow", {}, 0);
    own()->pushWaiting();
    ASSERT_TRUE(client.soon([&] { return !server.all<DungeonQueue_Enqueue>().empty(); }));
    // Put back before the cut, so that the request he makes after his return gets the server's own
    // answer.
    server.answer<DungeonQueue_Enqueue>({});
    own()->connection.Close();
    ASSERT_TRUE(client.soon([] { return Scenes::find<ReconnectWindow>(true) != nullptr; }));
    EXPECT_TRUE(client.until(isInRoom, 60));
}

// Others have filled it meanwhile, or the server was started anew. Nothing else tells him that nobody waits.
TEST_F(LostPlace, InARoomThatIsGoneIsSaidToBeLost) {
    const auto mate = meet();
    acceptInto(*mate);
    const auto isShown = [] {
        const auto* const window = WindowManager::get<DungeonWaitingRoom>(false);
        return window && window->isActive();
    };
    ASSERT_TRUE(client.until(isShown, 5));
    own()->connection.Close();
    ASSERT_TRUE(client.soon([] { return Scenes::find<ReconnectWindow>(true) != nullptr; }));
    // Emptied after the loss is seen and before he is back, so the client still believes in its
    // room when it asks for it.
    dungeonRooms.of(client.game.server).all.clear();
    EXPECT_TRUE(client.until([] { return toast() == "No room is open to you there now."; }, 60));
    EXPECT_FALSE(isShown());
}

// The panel would lie over a field in which players attack each other.
TEST_F(LostPlace, BeforeTheSharedFieldEndsWhenHeIsThere) {
    ClientSaveData::SelectedGameServerIdx.set(1);
    // Level and ticket are set on both sides, in the server's team and in the client's, because a
    // direct change sends no message that would carry it over.
    for (TeamInfo* const each : {own()->team.get(), &mine()}) {
        each->team.level = 30;
        each->inventory.addMaterial(itemNumber("BorderTicket"), 1);
    }
    ASSERT_TRUE(BattleMenu::Open<GlobalFieldWindow>());
    client.wait(1);
    const auto& window = *WindowManager::get<GlobalFieldWindow>(false);
    LoopbackServer& server = client.game.server.wire;
    // Short, but enough to keep the answer on its way when the line is closed just below. It stays
    // in force for the way back.
    server.lag = 15;
    client.click(window.m_enterPlay);
    ASSERT_TRUE(client.soon([&] { return !server.all<GlobalField_Enter>().empty(); }));
    own()->connection.Close();
    ASSERT_TRUE(client.soon([] { return Scenes::find<ReconnectWindow>(true) != nullptr; }));
    ASSERT_TRUE(client.until([] { return CurrentBattle::getFieldId() == "Borderland"; }, 60) && plays());
    client.wait(1);
    EXPECT_FALSE(window.isActive());
}

TEST_F(LostPlace, BeforeAShowdownIsAskedForAgain) {
    const bool rests = ShowDownSeason::now().phase == ShowDownSingleSeasonPhase::OffSeason;
    // In the off-season there would be no line to wait in. One day is skipped and the phase is not
    // read again, so the test counts on the pause being over by then.
    if (rests) skipDays(1);
    expectWayTo<ShowDownSingleWindow>("StormField", &ShowDownSingleWindow::Btn_GameStart,
                                      [](auto& window) { return window.waitingRoom->isActive(); });
}

TEST_F(LostPlace, BeforeAShowdownIsAskedForAgainWithoutAnAnswer) {
    const bool rests = ShowDownSeason::now().phase == ShowDownSingleSeasonPhase::OffSeason;
    if (rests) skipDays(1);
    ASSERT_TRUE(BattleMenu::Open<ShowDownSingleWindow>());
    client.frames(3);
    const auto& window = *WindowManager::get<ShowDownSingleWindow>(false);
    // A showdown is asked for with the same message type as a place in a dungeon room, here
    // without the waiting room having been seen first.
    lose<DungeonQueue_Enqueue>([&] { client.click(window.Btn_GameStart); });
    EXPECT_TRUE(client.until([] { return CurrentBattle::getFieldId() == "StormField"; }, 60));
}

} // namespace
} // namespace game
