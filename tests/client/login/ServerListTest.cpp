/*
 * Drives two windows of the login with lists built in memory: one lets a player pick a game
 * server, the other finds the server by his characters. A test shows the list, lets two frames
 * pass so that the rows are there, reads their labels and clicks one. The callback writes the
 * chosen server index into a local variable, and the window has to be closed after that. Null
 * entries in either list get no row.
 */
#include "client/login/FindMyCharacterWindow.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "engine/templates/Templates.h"
#include "tests/support/TestClient.h"
#include "tests/support/client/ShownRows.h"

namespace game {
namespace {

using NetMsg::GameServerStatus;

std::shared_ptr<GameServerStatus> server(int32_t idx, int32_t users, bool locked = false, bool full = false) {
    const auto server = std::make_shared<GameServerStatus>();
    server->idx = idx;
    server->users = users;
    server->lockLogin = locked;
    server->rectrictChrCreate = full;
    return server;
}

TEST(SelectServerWindow, TellsHowFullServersAre) {
    const SampleData data;
    TestClient client;
    auto* window = WindowManager::openSimple<SelectServerWindow>();
    int32_t selected = 0;
    // Eight entries give seven words, as null is skipped. Server 5 is locked and full and reads
    // Closed, so the lock goes before the ban on new characters. A count of -9 reads Quiet, just
    // like 0.
    const SelectServerWindow::Servers servers{server(1, 0),
                                              server(2, 340),
                                              nullptr,
                                              server(3, 700),
                                              server(4, 5000),
                                              server(5, 0, true, true),
                                              server(6, 0, false, true),
                                              server(7, -9)};
    window->Show(servers, [&](int32_t idx) { selected = idx; });
    client.frames(2);

    const auto rows = rowsOf<SelectServerItem>(*window->grid);
    std::string states;
    for (const SelectServerItem* each : rows) states += each->status->text + " ";
    EXPECT_EQ(states, "Quiet Busy Crowded Crowded Closed No new characters Quiet ");
    EXPECT_FALSE(rows[0]->maxLevel->object()->activeSelf());
    EXPECT_EQ(rows[1]->maxLevel->text, "Lv.20") << "as the parameters say";

    // The null stood at index 2 of the list, so rows[2] is the server with idx 3. The callback has
    // to report that idx, not the place of the row.
    client.click(rows[2]->object());
    EXPECT_TRUE(selected == 3 && !window->isActive());
}

TEST(FindMyCharacterWindow, SelectsTheServerOfACharacter) {
    TestClient client;
    auto* window = WindowManager::openSimple<FindMyCharacterWindow>();
    const auto character = [](const char* name, int32_t serverIdx) {
        const auto character = std::make_shared<NetMsg::MyCharacter>();
        character->name = name;
        character->serverIdx = serverIdx;
        return character;
    };
    int32_t selected = 0;
    // Server 9 is not in the list. Its row falls back to the bare number, and the character can
    // still be chosen.
    window->Show({character("Ann", 1), nullptr, character("Ben", 9)}, {nullptr, server(1, 0)},
                 [&](int32_t idx) { selected = idx; });
    client.frames(2);
    const auto rows = rowsOf<FindMyCharacterItem>(*window->grid);
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_EQ(rows[0]->chrName->text, "Ann");
    EXPECT_EQ(rows[1]->serverName->text, "9") << "nobody knows that server";
    client.click(rows[1]->Btn_Select);
    EXPECT_TRUE(selected == 9 && !window->isActive());
}

TEST(FindMyCharacterWindow, SaysSoWhenThereIsNone) {
    TestClient client;
    auto* window =
        Templates::make<FindMyCharacterWindow>("Ui/Windows/FindMyCharacterWindow", client.canvas());
    // Both calls go to the same window: the first shows the notice for an empty list, and the
    // second has to hide it again for a single character without name or server.
    window->Show({}, {}, {});
    EXPECT_TRUE(window->grid->nothing->active());
    window->Show({std::make_shared<NetMsg::MyCharacter>()}, {}, {});
    EXPECT_FALSE(window->grid->nothing->active());
}

} // namespace
} // namespace game
