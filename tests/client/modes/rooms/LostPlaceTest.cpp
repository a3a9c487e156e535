// Who loses the connection in line before a battle finds himself there again.
#include "client/guild/battles/GuildBattleFieldWindow.h"
#include "client/login/ReconnectWindow.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/competitions/ArenaWindow.h"
#include "client/modes/competitions/ShowDownSingleWindow.h"
#include "client/modes/dungeons/ResourceDungeonWindow.h"
#include "client/modes/rooms/DungeonWaitingRoom.h"
#include "client/net/SyncedClock.h"
#include "client/ui/windows/Window.h"
#include "data/guild/GuildMemberType.h"
#include "messages/battle/EnterBattle.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/contests/ShowDownSeason.h"
#include "server/subjects/guilds/Guilds.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestHero.h"
#include "tests/support/login/PlayedScenes.h"

namespace game {
namespace {

class LostPlace : public PlayedScenes {
protected:
    LostPlace() : PlayedScenes(12) {}

    template <class Window>
    void expectWayTo(const std::string& fieldId, Ref<Button> Window::*start,
                     const std::function<bool(Window&)>& waits) {
        ASSERT_TRUE(BattleMenu::Open<Window>());
        client.frames(3);
        Window& window = *WindowManager::get<Window>(false);
        client.click(window.*start);
        ASSERT_TRUE(client.soon([&] { return waits(window); }));
        client.game.server.wire.hangUp();
        ASSERT_TRUE(client.soon([] { return Scenes::find<ReconnectWindow>(true) != nullptr; }));
        EXPECT_TRUE(client.until([&] { return CurrentBattle::getFieldId() == fieldId; }, 60));
    }
};

TEST_F(LostPlace, BeforeTheMinesIsKept) {
    expectWayTo<ResourceDungeonWindow>("CrystalCave", &ResourceDungeonWindow::Btn_Start, [](auto& window) {
        return window.state() != ResourceDungeonWindow::State::None;
    });
}

TEST_F(LostPlace, BeforeTheMinesIsKeptWhileHeLooksAtAnother) {
    expectWayTo<ResourceDungeonWindow>(
        "CrystalCave", &ResourceDungeonWindow::Btn_Start, [this](auto& window) {
            if (window.state() == ResourceDungeonWindow::State::None) return false;
            client.click(window.stageList->Objs().at(1)->template get<Component>());
            return true;
        });
}

TEST_F(LostPlace, BeforeTheTowersIsKept) {
    GameServer& game = client.game.server;
    GuildLife::enter(game, *guilds.of(game).find(1), *game.findPlayer(Session::teamId())->team,
                     GuildMemberType::Member);
    expectWayTo<GuildBattleFieldWindow>("GuildField", &GuildBattleFieldWindow::Btn_Start, [](auto& window) {
        return window.lineState() != GuildBattleFieldWindow::State::None;
    });
}

TEST_F(LostPlace, InTheArenaIsAskedForAgain) {
    expectWayTo<ArenaWindow>("DuelRing", &ArenaWindow::Btn_GameStart,
                             [](auto& window) { return window.inQueue(); });
}

// His friends fight on.
TEST_F(LostPlace, AmongFriendsInADungeonIsKept) {
    GameServer& game = client.game.server;
    GameClient* const line = GameClient::Instance;
    const auto annika = Session::instance()->teamInfo;
    TestHero mate(client.game, "Mate", "Crusader", 30);
    GameClient::Instance = line;
    Session::init().setTeamInfo(annika, nullptr, nullptr, {}, nullptr);
    const auto own = [&] { return game.findPlayer(Session::teamId()); };
    const auto isThere = [&] {
        return own() && own()->battle == mate.there().battle && CurrentBattle::hero() &&
               CurrentBattle::getFieldId() == mate.there().fieldId;
    };
    for (const char* const dungeon : {"OgreHall", "StoneCircle"}) {
        for (Player* const each : {own(), &mate.there()}) {
            each->goTo(dungeon, {}, 7);
            each->pushWaiting();
        }
        mate.ask(NetMsg::EnterBattleState());
        ASSERT_TRUE(client.until(isThere, 60)) << dungeon;
        own()->connection.Close();
        ASSERT_TRUE(client.soon([] { return Scenes::find<ReconnectWindow>(true) != nullptr; }));
        EXPECT_TRUE(client.until(isThere, 60)) << dungeon;
    }
}

TEST_F(LostPlace, BeforeAShowdownIsAskedForAgain) {
    const bool rests = ShowDownSeason::now().phase == NetMsg::ShowDownSingleSeasonPhase::OffSeason;
    if (rests) skipDays(1);
    expectWayTo<ShowDownSingleWindow>("StormField", &ShowDownSingleWindow::Btn_GameStart,
                                      [](auto& window) { return window.waitingRoom->isActive(); });
    SyncedClock::instance()->ClearTestTick();
}

} // namespace
} // namespace game
