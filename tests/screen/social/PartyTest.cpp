/*
 * Looks at the party panel from its making to its smallest form, at invitations from others, and
 * at the camera that takes pictures of the game. Neighbours act through their own clients, so
 * invitations and joining pass through the server. The waits between the steps matter: each step
 * builds on the answer to the one before.
 */
#include "client/net/stores/PartyManager.h"
#include "client/social/party/PartyMemberWidget.h"
#include "client/social/party/PartyPopUpMenu.h"
#include "client/social/party/PartyWidget.h"
#include "client/social/screenshot/ScreenShotWidget.h"
#include "client/ui/windows/Window.h"
#include "core/tools/FileUtil.h"
#include "engine/loop/Background.h"
#include "messages/party/Party.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/client/Neighbour.h"

namespace game {
namespace {

TEST(Party, StandsBesideTheBattle) {
    PlayedField play("Village");
    Neighbour ann(play, "Ann"), bob(play, "Bob");
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    PartyWidget& panel = *play.ui().mainMenuWindow()->party.made();
    play.client.click(panel.Btn_Create);
    play.client.frames(5);
    window.lookUprightToo("party-create");
    play.client.click(panel.createConfirm->Btn_Public);
    // The party must exist before anybody can be invited to it.
    TestHero::wait(1);
    panel.onInvite(ann.id());
    TestHero::wait(1);
    NetMsg::PartyJoin request;
    // Ann joins by the id that the player's own client has learned, so the party must have reached
    // it by now.
    request.partyId = PartyManager::instance().fieldPartyId();
    ann.hero.ask(request);
    // Ann leaves for another field and Bob gives no answer here, so the panel has a member far
    // away and an invitation still open.
    ann.hero.travel("WolfMeadow");
    panel.onInvite(bob.id());
    TestHero::wait(2);
    Toast::SkipToast(); // it lies over the map of a phone
    window.lookUprightToo("party");
    play.client.click(panel.grid->Objs()[1]);
    play.client.frames(5);
    // Unlike the other pictures of the panel, the menu gets only a plain look().
    window.look("party-menu");
    play.client.click(panel.popUp->Btn_Close);
    play.client.click(play.ui().mainMenuWindow()->tab_targetSelect);
    play.client.frames(5);
    window.lookUprightToo("party-and-targets");
    play.client.click(panel.Btn_Minimize);
    play.client.frames(5);
    window.lookUprightToo("party-small");
}

TEST(Party, ShowsInvitations) {
    PlayedField play("Village");
    Neighbour ann(play, "Ann"), bob(play, "Bob");
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    NetMsg::PartyInvite request;
    request.targetId = play.player.team->Id();
    // The same request goes out through each neighbour's client, which makes Ann and then Bob the
    // one who invites. The wait lets the first invitation appear before the second comes.
    for (const TestPlayer* const each : {&ann.hero, &bob.hero}) {
        NetMsgExtension::Request(request, each->client);
        TestHero::wait(3);
    }
    window.lookUprightToo("party-invitations");
}

TEST(ScreenShots, ShowTheGame) {
    PlayedField play("Village");
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    ScreenShotWidget& camera = *play.ui().mainMenuWindow()->screenShotWidget.made();
    play.client.click(camera.btn_openCaptureUI);
    play.client.click(camera.btn_capture);
    // The picture is saved in the background, so frames and background work take turns until a
    // path is known. With 300 rounds of 10 ms, about 3 seconds are given to the background at
    // most.
    for (int i = 0; i < 300 && camera.lastSavedPath().empty(); ++i) {
        window.show(1);
        finishBackground(std::chrono::milliseconds(10));
    }
    // A path alone does not prove a picture; the size shows that the file has real content.
    EXPECT_TRUE(FileUtil::readBytes(camera.lastSavedPath()).size() > 10000) << "a picture of the village";
    play.client.wait(5);
    window.lookUprightToo("camera");
}

} // namespace
} // namespace game
