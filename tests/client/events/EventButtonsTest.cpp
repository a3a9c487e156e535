#include "tests/support/client/PlayedEvents.h"

namespace game {
namespace {

using EventButtons = PlayedEvents;

// A cut scene that the log-out ends shows all windows again before they go.
TEST_F(EventButtons, AreShownAgainAfterTheLogOut) {
    play.ui().hideUI();
    Session::instance()->teamInfo = nullptr;
    play.ui().showUI();
    EXPECT_TRUE(play.ui().mainMenuWindow()->object()->active());
    Session::instance()->teamInfo = play.player.team;
}

} // namespace
} // namespace game
