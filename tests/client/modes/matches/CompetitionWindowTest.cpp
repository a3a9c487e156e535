// Players open rooms, find each other there, choose sides and skills, fight, and are in their room again.
#include "client/modes/matches/CompetitionWindow.h"

#include "client/hud/MainUI.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/modes/competitions/PlayerResultWindows.h"
#include "client/modes/matches/CompetitionCreateWidget.h"
#include "client/modes/matches/CompetitionManager.h"
#include "client/modes/rooms/DungeonWaitingSlot.h"
#include "client/ui/windows/Window.h"
#include "messages/competition/CompetitionMembers.h"
#include "messages/competition/CompetitionRooms.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/MatchRooms.h"
#include "tests/support/OtherPlayer.h"
#include "tests/support/PlayedBattle.h"

namespace game {
namespace {

using namespace NetMsg::Competition;

class Matches : public testing::Test {
protected:
    PlayedBattle play;
    OtherPlayer mira{play.game, "Mira", 20};

    static CompetitionWindow& window() { return *WindowManager::get<CompetitionWindow>(true); }
    static CompetitionWaitingWidget& room() { return *window().WaitingWidget(); }
    static CompetitionRoomListWidget& list() { return *window().roomList; }
    MatchRooms& rooms() { return matchRooms.of(play.game.server); }
    MatchRooms::Room& own() { return rooms().all.begin()->second; }

    void open() {
        play.client.click(play.ui().mainMenuWindow()->tabMainMenu);
        play.client.frames(2);
        play.client.click(play.ui().mainMenuWindow()->mainMenu->Btn_Competition);
        play.client.frames(10);
    }
    void choose(ContentType type) {
        for (const auto& tab : window().tabsRoomType->GetDatas()) {
            if (static_cast<const BattleTypeTabData&>(*tab).contentType == type) window().tabsRoomType->SetSelected(tab);
        }
        play.client.frames(10);
    }
    void joins(OtherPlayer& who, const char* password = "") {
        CompetitionJoin request;
        request.roomId = own().info.roomId;
        request.password = password;
        who.ask(request);
        play.client.frames(10);
    }
    void isReady(OtherPlayer& who) {
        CompetitionChangeUserInfo request;
        request.roomId = own().info.roomId;
        request.userInfo = std::make_shared<UserInfo>(*own().find(who.teamId));
        request.userInfo->clientInfo = nullptr;
        request.userInfo->state = WaitingState::Ready;
        who.tell(request);
        play.client.frames(20);
    }
    bool tells(const std::string& text) {
        return play.client.until(
            [&] {
                const auto* const shown = Scenes::find<Toast>();
                return shown && shown->textUILabel->text == text;
            },
            3);
    }
    static bool isInRoom() { return window().isActive() && window().WaitingWidget() && room().isActive(); }
    void openRoom(ContentType type = ContentType::Battle_Arena) {
        open();
        choose(type);
        play.client.click(list().btnRoomCreate);
        play.client.frames(2);
        play.client.click(list().createWidget->btnRoomCreate);
        EXPECT_TRUE(play.client.until([] { return isInRoom(); }, 3));
        play.client.frames(2);
    }
};

TEST_F(Matches, AreArrangedInRoomsToWhichTheirPlayersComeBack) {
    const int32_t level = play.hero().getInfo()->level;
    openRoom();
    EXPECT_EQ(room().tmpContentName->text, "Duel");
    joins(mira);
    play.client.click(room().btnStart);
    EXPECT_TRUE(tells("Somebody is not ready yet."));
    isReady(mira);
    play.client.click(room().btnStart);
    play.arrive("DuelRing");
    ASSERT_TRUE(play.fights());
    EXPECT_FALSE(window().isActive());
    EXPECT_EQ(play.hero().getInfo()->level, 30) << "a ready-made one";
    EXPECT_EQ(mira.there().battle, play.player.there().battle);
    EXPECT_EQ(own().info.members.size(), 2u) << "he has not left";
    EXPECT_EQ(play.difference(), "");

    play.end(0);
    ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<ArenaResultWindow>(); }, 20));
    EXPECT_TRUE(play.player.theirs().arena.absent() || play.player.theirs().arena->GetRating(TimeUtil::getGameWeek()) ==
                                                           ArenaTeamSchema::DefaultRating)
        << "it counts in no ranking";
    play.client.click(WindowManager::get<ArenaResultWindow>(false)->Btn_Return);
    play.arrive("Village");
    ASSERT_TRUE(play.client.until([] { return isInRoom(); }, 3));
    play.client.frames(5);
    EXPECT_EQ(play.hero().getInfo()->level, level);
    EXPECT_EQ(room().red->title->text, "Team 1  1 / 1");
    EXPECT_EQ(room().blue->title->text, "Team 2  1 / 1");
    window().Close();
    EXPECT_TRUE(play.client.until([this] { return own().isLedBy(mira.teamId); }, 3)) << "who is left leads it";
}

} // namespace
} // namespace game
