// Other players: who they are, who is the best, where they are, and who behaves badly.
#include "client/social/people/OtherChrInfoDetailPanel.h"
#include "client/social/people/OtherChrInfoWindow.h"
#include "client/social/people/PlayerLocationWidget.h"
#include "client/social/rankings/RankWindow.h"
#include "client/social/reports/BadUserReportUI.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/InfoWidget.h"
#include "tests/screen/PlayedScreen.h"
#include "tests/support/client/Neighbour.h"

namespace game {
namespace {

// Ann and Bob are made from the base class's play, which is built before them. Ann is the one who
// is looked at; Bob is simply one more player.
class PeopleLook : public PlayedScreen {
protected:
    Neighbour ann{play, "Ann"}, bob{play, "Bob"};
};

TEST_F(PeopleLook, ShowsAnother) {
    play.ui().showOtherChrInfo(ann.id());
    look("other-player");
    auto& about = *WindowManager::getOverlay<OtherChrInfoWindow>(false);
    play.client.click(about.Panel_detail->Tab_Costume);
    look("other-costumes");
    play.client.click(about.Panel_detail->ability_default);
    look("other-abilities");
    play.client.click(about.Btn_ReportBadUser);
    look("other-report");
    // The report is cancelled, not sent, and put away before the window it was opened from is
    // closed.
    play.client.click(Scenes::find<BadUserReportUI>()->btnCancel);
    about.Close();
    play.ui().showPlayerLocation(ann.id());
    // The location widget gets two frames to appear before it is clicked, and that click leads to
    // the picture of the place.
    play.client.frames(2);
    play.client.click(play.ui().playerLocation.made());
    look("other-place");
}

TEST_F(PeopleLook, ShowsTheBest) {
    // Opened without naming a player or a list, so the first picture shows what the window starts
    // with.
    auto* const ranks = WindowManager::open<RankWindow>();
    look("ranks");
    play.client.click(ranks->Btn_ShowTopRankBuffs);
    look("ranks-buffs");
}

} // namespace
} // namespace game
