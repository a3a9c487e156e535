/*
 * Buys a new class through the store's window in a game played from the sign-in on, then follows
 * the hero back to the choice of characters. The race that the server keeps must also be the one
 * in the client's list of characters.
 */
#include "client/store/changes/StoreChangeClassWindow.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "data/store/StoreTable.h"
#include "records/team/SimpleTeamInfo.h"
#include "server/accounts/Accounts.h"
#include "tests/support/login/PlayedScenes.h"

namespace game {
namespace {

// The class also changes where the player chooses her character, not only from her next sign-in on.
TEST_F(PlayedScenes, WhoeverHasANewClassChoosesHerselfInThat) {
    // Client and server each keep their own purse, so both get the crystals.
    for (TeamInfo* const each : {&mine(), &client.theirs("Annika")}) each->cashInfo.Add(Platform::Free, 100);
    leadTo({"StoreChangeClassWindow"}, Data::LoadedTable<StoreTable>().Get("NewClass"));
    client.frames(3);
    const auto& window = *WindowManager::get<StoreChangeClassWindow>(false);
    window.dropdown->setLoudly(1);
    // The purchase is only let through once each note is ticked.
    for (const auto& each : window.agrees) client.click(each);
    client.frames(3);
    client.click(window.Btn_Confirm);
    ASSERT_TRUE(client.soon([] { return MessageWindow::isMessageWindowActive(); }));
    client.frames(10);
    client.click(MessageWindow::GetMessageWindow()->Btn_Ok);
    ASSERT_TRUE(client.isAt(SceneType::SelectScene));
    const RaceType now = client.theirs("Annika").raceType();
    EXPECT_NE(now, "Crusader");
    EXPECT_EQ(client.login().teamList()->teamlist.at(0)->race, now);
}

} // namespace
} // namespace game
