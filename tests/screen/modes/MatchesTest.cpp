/*
 * Sets up matches in the competition window and looks at the lists, rooms and widgets on the way.
 * The client of the player clicks through the interface, while two other players speak to the same
 * server by messages, so that there are foreign rooms to list and guests in the player's own. The
 * server is also read directly where the test needs something that the screen does not give, such
 * as the number of a room. The order matters throughout: a room must exist before it is joined,
 * and be joined before anyone in it is ready.
 */
#include "client/hud/MainUI.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/modes/matches/CompetitionCreateWidget.h"
#include "client/modes/matches/CompetitionCreateWidget_Global.h"
#include "client/modes/matches/CompetitionWindow.h"
#include "client/modes/matches/SkillPresetSelectWidget.h"
#include "client/net/login/LoginModule.h"
#include "client/net/login/LoginStep.h"
#include "client/ui/windows/Window.h"
#include "messages/competition/CompetitionMembers.h"
#include "messages/competition/CompetitionRooms.h"
#include "server/subjects/contests/MatchRooms.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/client/OtherPlayer.h"
#include "tests/support/steps/OpenMatch.h"

namespace game {
namespace {

using namespace NetMsg::Competition;

// Goes through the tabs of the window and selects the one whose content type fits, then lets ten
// frames pass for the list to follow. The cast is unchecked, so the tabs must all hold
// BattleTypeTabData. A type without a tab leaves the selection as it is.
void choose(PlayedBattle& play, CompetitionWindow& matches, ContentType type) {
    for (const auto& tab : matches.tabsRoomType->GetDatas()) {
        if (static_cast<const BattleTypeTabData&>(*tab).contentType == type)
            matches.tabsRoomType->SetSelected(tab);
    }
    play.client.frames(10);
}

TEST(Matches, HaveRoomsOfTheirOwn) {
    PlayedBattle play;
    OtherPlayer mira(play, "Mira", "DarkWizard", 20), roland(play, "Roland", "ShadowArrow", 20);
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    CompetitionCreate theirs = openMatch(ContentType::Battle_Moba, "TwinTowers");
    theirs.title = "Only for the brave";
    theirs.time = 10;
    mira.ask(theirs);
    // The same request serves twice. Roland's room keeps the map and the time of Mira's but gets
    // its own title and a password, so the list shows a public room beside a private one.
    theirs.title = "Friends of Roland";
    theirs.isPublic = false;
    theirs.password = "wolf";
    roland.ask(theirs);
    play.client.click(play.ui().mainMenuWindow()->tabMainMenu);
    play.client.frames(2);
    play.client.click(play.ui().mainMenuWindow()->mainMenu->Btn_Competition);
    play.client.frames(10);
    auto& matches = *WindowManager::get<CompetitionWindow>(false);
    // Looked at before a tab is chosen, so the rooms of the others are not in the list yet.
    window.lookUprightToo("match-rooms-none");
    choose(play, matches, ContentType::Battle_Moba);
    window.lookUprightToo("match-rooms");
    play.client.click(matches.roomList->btnRoomCreate);
    play.client.frames(5);
    window.lookUprightToo("match-create");
    play.client.click(matches.roomList->createWidget->btnRoomCreate);
    play.client.frames(30);
    window.lookUprightToo("match-room-alone");

    CompetitionJoin join;
    // The room was made by clicks, so its number is asked of the server, which finds it by the
    // team of the player. This needs the frames above, in which the request reached the server.
    join.roomId = matchRooms.of(play.game.server).of(Session::teamId())->info.roomId;
    mira.ask(join);
    roland.ask(join);
    CompetitionChangeUserInfo ready;
    ready.roomId = join.roomId;
    ready.userInfo = std::make_shared<UserInfo>();
    ready.userInfo->teamId = mira.team->Id();
    ready.userInfo->state = WaitingState::Ready;
    ready.userInfo->type = UserType::Member2;
    // Told and not asked, unlike the joining above. The message is then changed and used again for
    // Roland, who keeps the state of being ready but watches instead of fighting.
    mira.tell(ready);
    ready.userInfo->teamId = roland.team->Id();
    ready.userInfo->type = UserType::Observer;
    roland.tell(ready);
    play.client.frames(30);
    window.lookUprightToo("match-room");
    CompetitionWaitingWidget& room = *matches.WaitingWidget();
    play.client.click(room.btnSelectSkillPreset);
    play.client.frames(5);
    SkillPresetSelectWidget& skills = *room.skillPresetSelectWidget;
    // Takes the first and the third, so the picture shows chosen skills beside one that is not.
    for (const std::size_t i : {0, 2}) play.client.click(skills.grid->Objs()[i]);
    play.client.frames(5);
    window.lookUprightToo("match-skills");
}

// Others have less to choose from, and more to read.
TEST(Matches, TellWhatABountyCosts) {
    PlayedBattle play;
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    // Gold and level are set on both sides alike, so that the client and the server agree on what
    // the player can pay and enter. It is done before the window is opened.
    for (TeamInfo* const each : bothSides(play.player)) {
        each->team.gold = 2000;
        each->team.level = 20;
    }
    auto& matches = *WindowManager::open<CompetitionWindow>(
        true, static_cast<int32_t>(ContentType::Battle_ShowDownSingleBounty));
    play.client.frames(10);
    play.client.click(matches.roomList->btnRoomCreate);
    play.client.frames(5);
    play.client.click(matches.roomList->createWidget->btnRoomCreate);
    play.client.frames(30);
    window.lookUprightToo("match-bounty");
    matches.Close();
    play.client.frames(10);
    // The widget for the password is opened by hand with a number and a title, so no private room
    // has to exist. The window is used again after Close, here and below, so closing must leave
    // the object alive.
    matches.roomList->joinWidget->Init(1, "Friends of Roland");
    play.client.frames(5);
    window.lookUprightToo("match-password");
    matches.Close();
    auto& guilds = *matches.roomList->createWidget_global;
    guilds.Show(true);
    play.client.frames(5);
    window.lookUprightToo("match-guilds");
    const auto servers = LoginModule::Instance->user();
    // The search for guilds needs a server to choose from, and the test adds one itself. Index 0
    // is the new entry as long as the list was empty before.
    servers->gameServerList.edit().push_back(std::make_shared<NetMsg::GameServerStatus>());
    servers->gameServerList[0]->idx = 1;
    play.client.click(guilds.btnGuild);
    play.client.frames(5);
    guilds.guildSearchWidget->inputGuildName->setText("Night Watch");
    play.client.click(guilds.guildSearchWidget->btnGuildSearch);
    play.client.frames(10);
    window.lookUprightToo("match-guild-search");
}

} // namespace
} // namespace game
