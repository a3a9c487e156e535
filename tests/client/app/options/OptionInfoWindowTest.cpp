#include "client/app/options/OptionInfoWindow.h"

#include "server/Player.h"
#include "tests/support/login/PlayedScenes.h"

namespace game {
namespace {

struct LeavingTest : PlayedScenes {};

// A friend has taken him along, or a dungeon has ended.
TEST_F(LeavingTest, WhoIsCalledToAnotherFieldMeanwhileStillLeavesHisCharacter) {
    Player& player = *client.game.server.findPlayer(Session::teamId());
    player.goTo("WolfMeadow");
    player.pushWaiting();
    OptionInfoWindow::DoGoToChrSelect();
    EXPECT_TRUE(client.isAt(SceneType::SelectScene));
    EXPECT_EQ(Session::teamId(), 0u);
}

} // namespace
} // namespace game
