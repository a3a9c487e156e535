// Guilds, from their list to one's own.
#include "client/guild/list/GuildCreateWidget.h"
#include "client/guild/list/GuildListWindow.h"
#include "client/guild/marks/GuildMarkChangeWidget.h"
#include "client/guild/window/GuildWindow.h"
#include "client/ui/windows/Window.h"
#include "messages/guild/GuildMembership.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/Neighbour.h"

namespace game {
namespace {

// Goes through the guild window as a player would: the list, another guild, founding one, one's
// own with somebody asking to join, and changing the mark. Each picture rests on what the steps
// before it left behind.
TEST(Guilds, AreFoundAndFounded) {
    PlayedField play("Village", "Crusader", 12);
    Neighbour mira(play, "Mira", 10);
    play.player.client.addReceiveFilter(&DataStore::init());
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    const auto look = [&](const char* name) {
        // The condition is never true, so this just lets 0.6 seconds pass.
        play.client.until([] { return false; }, 0.6f);
        window.lookUprightToo(name);
    };
    // The team has two records here, and both get the same gold before a guild is founded.
    for (TeamInfo* const each : {play.player.team.get(), &play.player.theirs()}) each->team.gold = 12'345;
    GuildWindow& guilds = *GuildWindow::open();
    look("guild-list");
    guilds.showGuildByName("Night Watch");
    look("guild-other");
    guilds.showList();
    guilds.showCreate();
    play.client.frames(2);
    guilds.create->tmp_guildName->setText("Silver Owls");
    play.client.click(guilds.create->guildMarkGrid->Objs()[11]);
    look("guild-founding");
    play.client.click(guilds.create->Btn_Create);
    play.client.frames(10);
    NetMsg::GuildRequestJoin request;
    // This is the id of the guild just founded, so the frames above have to come first.
    request.guildId = DataStore::myGuildId();
    mira.hero.ask(request);
    look("guild-own");
    WindowManager::open<GuildMarkChangeWidget>();
    look("guild-mark");
}

} // namespace
} // namespace game
