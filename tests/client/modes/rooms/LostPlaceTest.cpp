// Who loses the connection in line before a battle finds himself there again.
#include "client/guild/battles/GuildBattleFieldWindow.h"
#include "client/login/ReconnectWindow.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/dungeons/ResourceDungeonWindow.h"
#include "client/ui/windows/Window.h"
#include "data/guild/GuildMemberType.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/guilds/Guilds.h"
#include "tests/support/login/PlayedScenes.h"

namespace game {
namespace {

class LostPlace : public PlayedScenes {
protected:
    LostPlace() : PlayedScenes(12) {}

    template <class Window>
    void expectWayTo(const std::string& fieldId) {
        ASSERT_TRUE(BattleMenu::Open<Window>());
        client.frames(3);
        Window& window = *WindowManager::get<Window>(false);
        client.click(window.Btn_Start);
        ASSERT_TRUE(client.soon([&] { return window.Btn_Leave->object()->active(); }));
        client.game.server.wire.hangUp();
        ASSERT_TRUE(client.soon([] { return Scenes::find<ReconnectWindow>(true) != nullptr; }));
        EXPECT_TRUE(client.until([&] { return CurrentBattle::fieldId() == fieldId; }, 40));
    }
};

TEST_F(LostPlace, BeforeTheMinesIsKept) {
    expectWayTo<ResourceDungeonWindow>("CrystalCave");
}

TEST_F(LostPlace, BeforeTheTowersIsKept) {
    GameServer& game = client.game.server;
    GuildLife::enter(game, *guilds.of(game).find(1), *game.findPlayer(Session::teamId())->team,
                     GuildMemberType::Member);
    expectWayTo<GuildBattleFieldWindow>("GuildField");
}

} // namespace
} // namespace game
