/*
 * Plays one match per test, from the wait before it to its result, through one shared template.
 * The test chooses the type of battle, the name of the pictures, the winner handed to the end of
 * the battle and the window expected afterwards. The stages must follow one another, as the fight
 * has to run before it can be ended and the result opens after that.
 */
#include "client/hud/guides/GameGuidePopUp.h"
#include "client/modes/competitions/MatchResultWindows.h"
#include "client/modes/competitions/PlayerResultWindows.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedBattle.h"

namespace game {
namespace {

// From the last seconds before a match to its result.
template <class ResultWindow>
void look(BattleType type, const std::string& name, int32_t winner, bool watches = false) {
    PlayedBattle play;
    play.enter(type, watches);
    play.ui().popups->gameGuide->Show(GameGuideType::ItemCraft, false); // until he closes it
    const auto see = [&](const char* what) {
        TestWindow window{play.client}; // only for what is looked at: it takes long to draw a battle
        play.client.frames(2);
        // Without a display the picture is left out but the match goes on, so the checks of the
        // fight and of the result window count there as well.
        if (window) window.lookUprightToo(name + what);
    };
    see("-waits");
    // A failed assertion in a helper leaves the helper and not the test. That is enough here, as
    // the tests do nothing after their one call.
    ASSERT_TRUE(play.fights());
    play.client.frames(60);
    see("-fights");
    play.end(winner);
    EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<ResultWindow>(); }, 20));
    play.client.frames(30);
    see("-result");
    if constexpr (std::is_same_v<ResultWindow, MobaResultWindow>) {
        // Two tests expect this kind of window. The watched Arena goes on to the fighters, while
        // Moba ends here with its result.
        if (type != BattleType::Arena) return;
        play.client.click(WindowManager::get<MobaResultWindow>(false)->Btn_Fighters);
        play.client.frames(30);
        see("-fighters");
    }
}

TEST(Competitions, ShowTheArena) {
    look<ArenaResultWindow>(BattleType::Arena, "arena", 0);
}
TEST(Competitions, ShowTheArenaToWhoeverWatches) {
    look<MobaResultWindow>(BattleType::Arena, "arena-watched", 1, true);
}
TEST(Competitions, ShowTheTeamArena) {
    look<MobaResultWindow>(BattleType::Moba, "moba", 0);
}
TEST(Competitions, ShowTheArenaOfAllServers) {
    look<GlobalMobaResultWindow>(BattleType::GlobalMoba, "globalmoba", 0);
}
TEST(Competitions, ShowTheShowdown) {
    look<ShowDownSingleResultWindow>(BattleType::ShowDown_Single, "showdown", 0);
}
TEST(Competitions, ShowTheBounty) {
    look<ShowDownSingleBountyResultWindow>(BattleType::ShowDown_SingleBounty, "bounty", 1);
}

} // namespace
} // namespace game
