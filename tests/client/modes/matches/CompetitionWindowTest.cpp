// Players open rooms, find each other there, choose sides and skills, fight, and are in their room again.
#include "client/modes/matches/CompetitionWindow.h"

#include <gmock/gmock.h>

#include "battle/params/BattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/hud/MainUI.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/modes/competitions/MatchResultWindows.h"
#include "client/modes/competitions/PlayerResultWindows.h"
#include "client/modes/matches/CompetitionCreateWidget.h"
#include "client/modes/matches/CompetitionCreateWidget_Global.h"
#include "client/modes/matches/CompetitionManager.h"
#include "client/modes/matches/SkillPresetSelectWidget.h"
#include "client/modes/rooms/DungeonWaitingSlot.h"
#include "client/net/login/LoginModule.h"
#include "client/net/login/LoginStep.h"
#include "client/net/stores/AvatarManager.h"
#include "client/social/users/ChatFindUserWidget.h"
#include "client/social/users/InviteWindow.h"
#include "client/social/users/UserListWidget.h"
#include "client/ui/windows/Window.h"
#include "messages/character/Profile.h"
#include "messages/competition/CompetitionMembers.h"
#include "messages/competition/CompetitionRooms.h"
#include "messages/inventory/UseItem.h"
#include "messages/travel/Warps.h"
#include "records/units/MonsterInfo.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/subjects/contests/MatchRooms.h"
#include "server/subjects/operators/Managers.h"
#include "tests/support/Heard.h"
#include "tests/support/PressKey.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/BattleMenuTest.h"
#include "tests/support/client/OtherPlayer.h"
#include "tests/support/client/Told.h"
#include "tests/support/steps/OpenMatch.h"

namespace game {
namespace {

using namespace NetMsg::Competition;
using testing::ElementsAre;

// Fixture of a client that plays against a server in the same process. The player himself goes
// through the interface: open, choose and openRoom click their way into a room. The others have no
// window here, so joins, isReady, watches and theirRoom send their messages straight to the
// server. Results are read on both sides: window(), room() and list() are what the client shows,
// rooms() and own() what the server holds. Frames have to run between the two, since a message
// takes effect on the other side only after some of them.
class Matches : public BattleMenuTest {
protected:
    OtherPlayer mira{play, "Mira", "DarkWizard", 20};

    static CompetitionWindow& window() { return *WindowManager::get<CompetitionWindow>(true); }
    // Dereferences the widget without a check, so it must not be called before the window has one.
    // That is why isInRoom looks at the pointer first.
    static CompetitionWaitingWidget& room() { return *window().WaitingWidget(); }
    static CompetitionRoomListWidget& list() { return *window().roomList; }
    MatchRooms& rooms() { return matchRooms.of(play.game.server); }
    // Takes the first entry of the server's map, so there must be at least one room. Where two are
    // open at once it may be the wrong one; tests with several rooms keep an id, or ask rooms().of
    // or rooms().find.
    MatchRooms::Room& own() { return rooms().all.begin()->second; }

    void open() {
        play.client.click(play.ui().mainMenuWindow()->tabMainMenu);
        play.client.frames(2);
        play.client.click(play.ui().mainMenuWindow()->mainMenu->Btn_Competition);
        play.client.frames(10);
    }
    // Selects the tab whose data carries this type. If no tab does, nothing is selected and
    // nothing complains, and a test would go on with the kind that was open before. The frames
    // afterwards leave time for the list to be asked for and answered.
    void choose(ContentType type) {
        for (const auto& tab : window().tabsRoomType->GetDatas()) {
            if (static_cast<const BattleTypeTabData&>(*tab).contentType == type)
                window().tabsRoomType->SetSelected(tab);
        }
        play.client.frames(10);
    }
    // Enters own(), with no password unless one is given. The room must be open already.
    void joins(OtherPlayer& who, const char* password = "") {
        CompetitionJoin request;
        request.roomId = own().info.roomId;
        request.password = password;
        who.ask(request);
        play.client.frames(10);
    }
    // Sends back a copy of the server's own record in which just the state differs, so that side,
    // place and skills stay as they are. The player must have joined before, because the record
    // found is dereferenced unchecked. The card is taken out of the copy.
    void isReady(OtherPlayer& who) {
        CompetitionChangeUserInfo request;
        request.roomId = own().info.roomId;
        request.userInfo = std::make_shared<UserInfo>(*own().find(who.team->Id()));
        request.userInfo->clientInfo = nullptr;
        request.userInfo->state = WaitingState::Ready;
        who.tell(request);
        play.client.frames(20);
    }
    // Goes the same way as isReady but changes the type and leaves the state alone. It comes after
    // joins: one enters first and moves over to those who watch afterwards.
    void watches(OtherPlayer& who) {
        CompetitionChangeUserInfo request;
        request.roomId = own().info.roomId;
        request.userInfo = std::make_shared<UserInfo>(*own().find(who.team->Id()));
        request.userInfo->clientInfo = nullptr;
        request.userInfo->type = UserType::Observer;
        who.tell(request);
        play.client.frames(20);
    }
    // Opens a room with the values of openMatch. Whether it is public follows from the password:
    // "wolf" makes it closed, an empty one makes it public. The id is looked up by the player's
    // team, so it is right also when other rooms are open.
    uint64_t theirRoom(OtherPlayer& who, const char* title, const char* password = "") {
        CompetitionCreate request = openMatch();
        request.title = title;
        request.password = password;
        request.isPublic = request.password.empty();
        who.ask(request);
        return rooms().of(who.team->Id())->info.roomId;
    }
    // The order of the conditions matters: room() may be called only once the widget is known to
    // exist. Being static, it can be polled from lambdas that capture nothing.
    static bool isInRoom() { return window().isActive() && window().WaitingWidget() && room().isActive(); }
    // Leaves the panel's fields as they are and changes only the kind. The player leads the room
    // that results. A failure here is recorded but doesn't stop the test that called it.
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

// The panel is closed by the time of a refusal, with all that was written.
TEST_F(Matches, EndAtAnyScoreThatFitsIntoItsField) {
    open();
    choose(ContentType::Battle_Moba);
    play.client.click(list().btnRoomCreate);
    play.client.frames(2);
    // The score has a tab of its own, which is chosen before its field is written to.
    play.client.click(list().createWidget->tabScoreSuddenDeath);
    list().createWidget->inputScoreSuddenDeath->setText("99999");
    play.client.click(list().createWidget->btnRoomCreate);
    ASSERT_TRUE(play.client.until([] { return isInRoom(); }, 3));
    // Five nines were typed and four arrive: 99999 becomes 9999, a number the server accepts, so
    // the room opens instead of being refused.
    EXPECT_EQ(own().info.scoreSuddenDeath, 9999);
}

// The list is there before the answer.
TEST_F(Matches, InviteWhoIsFoundByName) {
    auto& wire = play.game.server.wire;
    const Heard<CompetitionInvite::Notify> invited(mira.client);
    openRoom();
    play.client.click(room().btnInvite);
    play.client.frames(2);
    const auto& invitation = *WindowManager::getOverlay<InviteWindow>(false);
    EXPECT_FALSE(invitation.findUserWidget->input->editing()) << "a phone's keyboard would cover the list";
    // From here on the server leaves this question without an answer, so the row for Mira has to
    // appear from the search alone. The empty handler further down brings the usual answer back.
    wire.answer<NetMsg::GetDetailTeamInfo>([](const auto&) { return nullptr; });
    play.client.click(invitation.findUserWidget->input);
    invitation.findUserWidget->input->setText("Mira");
    play.client.click(invitation.findUserWidget->Btn_find);
    play.client.frames(10);
    wire.answer<NetMsg::GetDetailTeamInfo>({});
    // Now her details do arrive, by way of another window, while the list is already showing her.
    // The row must still be there to be tapped afterwards.
    play.ui().showOtherChrInfoByName("Mira");
    play.client.frames(20);
    WindowManager::getOverlay("OtherChrInfoWindow", false)->Close(); // what she tells of herself
    play.client.frames(10);
    SceneObject* const row = invitation.userListWidget->userGrid->getFirst();
    ASSERT_TRUE(row);
    play.client.click(row->need<UserListItem>().Btn_invite);
    play.client.frames(10);
    EXPECT_EQ(invited.all.size(), 1u);
    EXPECT_EQ(toast(), "Your invitation is on its way.");
}

// The server has closed it with his connection.
TEST_F(Matches, AreArrangedAnewByWhoWasLostAndComesBack) {
    openRoom();
    play.game.server.wire.hangUp();
    play.client.frames(5);
    // Called directly, in place of a whole new login. The client still remembers a room at this
    // moment, and has to find out that the server no longer has it.
    CompetitionManager::Instance->OnLogIn(*play.player.team);
    play.client.frames(2);
    // Zero is the number of no room.
    EXPECT_EQ(CompetitionManager::Instance->GetRoomId(), 0u);
    EXPECT_FALSE(isInRoom());
    EXPECT_TRUE(window().isActive() && list().isActive());
}

TEST_F(Matches, TakeBackWhoHasLostHisLine) {
    openRoom();
    // With Mira inside, the room is not empty when its leader drops out, and so it stays open for
    // him to come back to.
    joins(mira);
    // Kept beforehand, because the character is left below and the same one has to be selected
    // again.
    const uint64_t teamId = Session::teamId();
    // Written straight into the server's record, and a class other than his own Crusader. If he
    // were entered as a newcomer, this value would be lost, and the check at the end would show
    // it.
    own().find(teamId)->presetInfo = std::make_shared<PresetInfo>(PresetInfo{"ArenaDarkWizard", {}});
    play.player.there().leaveCharacter();
    ASSERT_TRUE(play.client.until([this] { return own().info.members.size() == 1; }, 5));
    play.player.select(teamId);
    play.arrive("Village");
    // Comes after the arrival in the village: he has a character and a place in the world again
    // before the client asks about his room.
    CompetitionManager::Instance->OnLogIn(*play.player.team);
    EXPECT_TRUE(play.client.until([] { return isInRoom(); }, 5));
    EXPECT_EQ(own().info.members.size(), 2u);
    EXPECT_EQ(own().find(teamId)->presetInfo->presetId, "ArenaDarkWizard");
    play.client.frames(2);
    EXPECT_TRUE(room().btnStart->object()->active()) << "he leads it again";
}

TEST_F(Matches, AreArrangedInRoomsToWhichTheirPlayersComeBack) {
    // Remembered now, since the match lends him a character of another level and his own has to be
    // back afterwards.
    const int32_t level = play.hero().getInfo()->level;
    openRoom();
    EXPECT_EQ(room().tmpContentName->text, "Arena");
    joins(mira);
    // Too early on purpose: Mira has joined but has not said that she is ready.
    play.client.click(room().btnStart);
    EXPECT_TRUE(tells("Somebody is not ready yet."));
    isReady(mira);
    // Holds messages back for 8 frames. The second tap on the button comes after 3, while the
    // first is still on its way, and must not bring up a refusal.
    play.game.server.wire.lag = 8;
    play.client.click(room().btnStart);
    play.client.frames(3);
    play.client.click(room().btnStart);
    EXPECT_FALSE(tells("They are fighting already."));
    play.game.server.wire.lag = 0;
    play.arrive("DuelRing");
    ASSERT_TRUE(play.fights());
    EXPECT_FALSE(window().isActive());
    EXPECT_EQ(play.hero().getInfo()->level, 30) << "a ready-made one";
    // Both have to be in the very same battle on the server, not in two of the same kind.
    EXPECT_EQ(mira.there().battle, play.player.there().battle);
    EXPECT_EQ(own().info.members.size(), 2u) << "he has not left";
    EXPECT_EQ(play.difference(), "");
    NetMsg::UseItem potion;
    potion.itemType = itemType("HealingPotion");
    // Counted before the potion is drunk, in the client's copy of the inventory, and compared with
    // the server's copy afterwards. The server accepts the use, yet the number stays: what is
    // drunk belongs to the lent character.
    const int32_t potions = mine().inventory.countMaterial(static_cast<int32_t>(potion.itemType));
    EXPECT_EQ(play.player.refused(potion), "") << "it has its own";
    EXPECT_EQ(play.player.theirs().inventory.countMaterial(static_cast<int32_t>(potion.itemType)), potions);

    play.end(0);
    ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<ArenaResultWindow>(); }, 20));
    // Either he has no arena record at all, or it stands at the rating that everybody starts with.
    // The first condition also guards the second, which reads the record.
    EXPECT_TRUE(play.player.theirs().arena.absent() ||
                play.player.theirs().arena->GetRating(TimeUtil::getGameWeek()) ==
                    ArenaTeamSchema::DefaultRating)
        << "it counts in no ranking";
    play.client.click(WindowManager::get<ArenaResultWindow>(false)->Btn_Return);
    play.arrive("Village");
    ASSERT_TRUE(play.client.until([] { return isInRoom(); }, 3));
    play.client.frames(5);
    EXPECT_EQ(play.hero().getInfo()->level, level);
    EXPECT_EQ(room().red->title->text, "Team 1  1 / 1");
    EXPECT_EQ(room().blue->title->text, "Team 2  1 / 1");
    // Closing the window while in the room means leaving it, and so the lead passes to Mira.
    window().Close();
    EXPECT_TRUE(play.client.until([this] { return own().isLedBy(mira.team->Id()); }, 3))
        << "who is left leads it";
}

// Sides, rules and prices of each kind, and the way back from each.
TEST_F(Matches, OfAllKindsEndWhereTheyWereArranged) {
    OtherPlayer roland(play, "Roland", "Crusader", 20);
    // The player's team exists twice, in the client and on the server, and both copies get the
    // same gold, so that both can be compared with one number at the end. For the other two the
    // server's copy is enough.
    for (TeamInfo* const each :
         {&mine(), &play.player.theirs(), mira.there().team.get(), roland.there().team.get()}) {
        each->team.gold = 2000;
        each->team.level = 20;
    }
    struct {
        ContentType type;
        const char* field;
        // A function instead of a pointer, because the result window does not exist yet when this
        // table is made. It is looked up anew at each call, also while the test waits for the
        // button.
        std::function<Button*()> back;
        int64_t gold; // what the winner has afterwards
    } const kinds[] = {
        {ContentType::Battle_Moba, "TwinTowers",
         [] { return WindowManager::get<MobaResultWindow>(true)->Btn_Return.get(); }, 2000},
        {ContentType::Battle_ShowDownSingle, "StormField",
         [] { return WindowManager::get<ShowDownSingleResultWindow>(true)->Btn_Return.get(); }, 2000},
        {ContentType::Battle_ShowDownSingleBounty, "BountyField",
         [] { return WindowManager::get<ShowDownSingleBountyResultWindow>(true)->Btn_Return.get(); },
         2000 - 500 + 700}};
    // The kinds run one after another on the same purse. The first two leave the 2000 untouched;
    // the bounty takes 500 and gives the winner 700, which makes 2200. It has to stay last, or the
    // kind after it would begin with 2200 and miss its expected sum.
    for (const auto& [type, field, back, gold] : kinds) {
        openRoom(type);
        joins(mira);
        joins(roland);
        watches(roland);
        isReady(mira);
        play.client.click(room().btnStart);
        play.arrive(field);
        ASSERT_TRUE(play.fights()) << field;
        const auto& param = *play.world().simul().param;
        // The two who fight must be on different sides. Roland, who watches, belongs to neither,
        // and for him the flag is -1.
        EXPECT_NE(param.getPlayerTeamFlag(mira.team->Id()), param.getPlayerTeamFlag(Session::teamId()))
            << field;
        EXPECT_EQ(param.getPlayerTeamFlag(roland.team->Id()), -1) << field;
        // Ends the fight in favour of the player's side, whichever that is, since the expected
        // gold is that of the winner.
        play.end(play.course().sideOf(Session::teamId()));
        ASSERT_TRUE(play.client.until([&] { return back()->object()->active(); }, 20)) << field;
        play.client.click(back());
        play.arrive("Village");
        EXPECT_TRUE(play.client.until([] { return isInRoom(); }, 3)) << field;
        EXPECT_EQ(mine().team.gold, gold) << field;
        EXPECT_EQ(play.player.theirs().team.gold, gold) << field;
        EXPECT_EQ(mine().showDownSingle.GetRating(TimeUtil::getGameWeek()), 0) << "it counts in no ranking";
        // Closing goes step by step: first out of the room, then the window itself. The next round
        // opens it again from the menu.
        window().Close();
        window().Close();
        // The others have no result window with a button to click, so they ask for the way back
        // themselves. The wait makes sure that both stand in a field again before the next room is
        // opened.
        for (OtherPlayer* const each : {&mira, &roland}) each->ask(NetMsg::WarpToField());
        ASSERT_TRUE(play.client.until([&] { return mira.there().battle && roland.there().battle; }, 3));
        // Mira and Roland are still listed in the old room. Without this, own() could return that
        // one in the next round, and they would join the wrong room.
        rooms().all.clear();
    }
}

// Those who watch see no interface there, and no result.
TEST_F(Matches, ForABountyLetThoseGoWhoWatch) {
    OtherPlayer roland(play, "Roland", "Crusader", 20);
    for (TeamInfo* const each :
         {&mine(), &play.player.theirs(), mira.there().team.get(), roland.there().team.get()}) {
        each->team.gold = 2000;
        each->team.level = 20;
    }
    openRoom(ContentType::Battle_ShowDownSingleBounty);
    // The leader moves over to those who watch before anybody joins, which leaves the two sides to
    // Mira and Roland.
    play.client.click(room().observers->Btn_Join);
    for (OtherPlayer* const each : {&mira, &roland}) {
        joins(*each);
        isReady(*each);
    }
    play.client.click(room().btnStart);
    play.arrive("BountyField");
    // Waits for the server's course and not for play.fights(), because the client of one who
    // watches shows no interface to go by.
    ASSERT_TRUE(play.client.until([this] { return play.course().isFighting(); }, 30));
    play.ui().mainMenuWindow()->Close(); // by the back key
    play.client.frames(2);
    ASSERT_TRUE(MessageWindow::isMessageWindowActive());
    // The back key has asked whether he wants to leave. He says no, so that he is still watching
    // when the fight ends.
    MessageWindow::GetMessageWindow()->OnNo();
    play.end(play.course().sideOf(mira.team->Id()));
    // Nothing is clicked here: the server itself has to take him back to the village, since he
    // gets no result window.
    EXPECT_TRUE(play.client.until([this] { return play.player.there().fieldId == "Village"; }, 15));
    play.arrive("Village");
    EXPECT_TRUE(play.client.until([] { return isInRoom(); }, 3));
}

TEST_F(Matches, AreFoundInAList) {
    OtherPlayer roland(play, "Roland", "Crusader", 20);
    const uint64_t locked = theirRoom(mira, "Only for the brave", "wolf");
    theirRoom(roland, "Fight me!");
    open();
    // Reads the rows as the player sees them. The grid can hold rows that are switched off, and
    // these are left out; otherwise titles from an earlier list could be counted.
    const auto titles = [] {
        std::vector<std::string> shown;
        for (const SceneObject* const row : list().grid->Objs()) {
            if (row->active()) shown.push_back(row->get<CompetitionRoomListItem>()->title->text);
        }
        return shown;
    };
    EXPECT_THAT(titles(), ElementsAre("Only for the brave", "Fight me!"));
    play.client.click(list().publicOnly);
    play.client.frames(10);
    EXPECT_THAT(titles(), ElementsAre("Fight me!"));
    // A second tap takes the filter off again, so that both rooms are there for what follows.
    play.client.click(list().publicOnly);
    play.client.frames(10);
    // Two rooms fill no second page, so the number has to stay at 1.
    play.client.click(list().btnNextPage);
    play.client.frames(10);
    EXPECT_EQ(list().tmpPage->text, "1") << "the server knows the last one";

    // The answer about another kind comes late.
    std::optional<CompetitionGetRoomList::Result> late;
    // Catches the request for the other kind: its result is put aside and nothing is sent. The
    // test delivers it later by hand, when the player has already gone back to the first kind.
    play.game.server.wire.answer<CompetitionGetRoomList>([&](const CompetitionGetRoomList& request) {
        late.emplace(&request);
        return nullptr;
    });
    choose(ContentType::Battle_Moba);
    // Has to come before the next choice, or the request for the arena list would be swallowed
    // too.
    play.game.server.wire.answer<CompetitionGetRoomList>({});
    choose(ContentType::Battle_Arena);
    ASSERT_TRUE(late);
    // This result belongs to the kind he has left. If the client took it for the open tab, the two
    // arena rooms would vanish from the list.
    play.player.there().push(*late);
    play.client.frames(10);
    EXPECT_THAT(titles(), ElementsAre("Only for the brave", "Fight me!"));

    // The first row is Mira's locked room. The panel is opened once for each of three tries:
    // without a password, closed again, and with the right one.
    play.client.click(list().grid->Objs()[0]->get<CompetitionRoomListItem>()->Btn_Join);
    play.client.frames(3);
    play.client.click(list().joinWidget->btnJoin);
    EXPECT_TRUE(tells("It takes an invitation or the password."));
    play.client.click(list().grid->Objs()[0]->get<CompetitionRoomListItem>()->Btn_Join);
    play.client.frames(3);
    window().Close();
    EXPECT_TRUE(window().isActive() && !list().joinWidget->isActive()) << "only the panel closes";
    play.client.click(list().grid->Objs()[0]->get<CompetitionRoomListItem>()->Btn_Join);
    play.client.frames(3);
    list().joinWidget->inputPassword->setText("wolf");
    pressKey(Key::enter); // he has typed it without a tap
    ASSERT_TRUE(play.client.until([] { return isInRoom(); }, 3));
    EXPECT_EQ(CompetitionManager::Instance->GetRoomId(), locked);
}

// Who chooses his place, or his skills, and says at once that he is ready, would have the old ones again.
TEST_F(Matches, KeepWhatIsChosenBeforeTheServerAnswers) {
    for (TeamInfo* const each : {&play.player.theirs(), mira.there().team.get()}) {
        each->team.gold = 2000;
        each->team.level = 20;
    }
    CompetitionCreate request;
    request.title = "For gold";
    request.contentType = ContentType::Battle_ShowDownSingleBounty;
    request.fieldId = "BountyField";
    request.isPublic = true;
    mira.ask(request);
    CompetitionManager::Instance->JoinCompetition(own().info.roomId, "");
    ASSERT_TRUE(play.client.until([] { return isInRoom(); }, 3));
    // His gold goes only after he has joined, and only in the server's record. Having none keeps
    // him from getting ready as one who fights, but not from watching.
    play.player.theirs().team.gold = 0;
    play.game.server.wire.lag = 10;
    play.client.frames(20);
    play.client.click(room().btnReady);
    play.client.frames(20);
    // A reference into the server's record, read again further down. It shows the later changes
    // only because the server alters this record in place.
    const UserInfo& he = *own().find(Session::teamId());
    ASSERT_EQ(he.state, WaitingState::Wait) << "he cannot pay";

    // The two taps are 2 frames apart and the lag is 10, so the second message leaves before the
    // first is answered. If it were built from what the server last confirmed, it would name him a
    // fighter again, and one who cannot pay: he would end neither watching nor ready.
    play.client.click(room().observers->Btn_Join);
    play.client.frames(2);
    play.client.click(room().btnReady);
    play.client.frames(5);
    EXPECT_EQ(he.type, UserType::Observer);
    EXPECT_EQ(he.state, WaitingState::Ready);
}

// Whoever is about to sell his sword would come to a match instead.
TEST_F(Matches, AskNobodyWhoHasAnotherQuestionBeforeHim) {
    theirRoom(mira, "Only for the brave");
    bool isSold = false;
    // The question that is open first. Its callback writes to a local variable, so it has to be
    // answered before the test ends.
    MessageWindow::ShowYesNo("quest.dropconfirm",
                             [&](auto answer) { isSold = answer == MessageWindowResultType::Yes; });
    CompetitionInvite invite;
    invite.targetId = Session::teamId();
    mira.tell(invite);
    // Time enough for the invitation to arrive. If it replaced the open question, the Yes below
    // would answer the invitation, and isSold would stay false.
    play.client.frames(30);
    MessageWindow::GetMessageWindow()->OnYes();
    EXPECT_TRUE(isSold);
    play.client.frames(2);
    ASSERT_TRUE(play.client.until([] { return MessageWindow::isMessageWindowActive(); }, 3));
    EXPECT_EQ(messageText(), "Mira invites you to a custom match. Will you come?");
}

TEST_F(Matches, InviteOthersWhoMayDecline) {
    openRoom();
    // Hides the fixture's own() in this test. A number is what is needed here: there will be two
    // rooms, and this one is to be looked for after it has gone.
    const uint64_t own = CompetitionManager::Instance->GetRoomId();
    theirRoom(mira, "Only for the brave");
    CompetitionInvite invite;
    invite.targetId = Session::teamId();
    mira.tell(invite);
    ASSERT_TRUE(play.client.until([] { return MessageWindow::isMessageWindowActive(); }, 3));
    EXPECT_EQ(messageText(), "Mira invites you to a custom match. Will you come?");
    MessageWindow::GetMessageWindow()->OnNo();
    play.client.frames(10);
    EXPECT_EQ(CompetitionManager::Instance->GetRoomId(), own) << "he is still in his own";
    EXPECT_EQ(rooms().of(mira.team->Id())->info.members.size(), 1u);

    play.client.wait(31); // she does not pester him
    mira.tell(invite);
    ASSERT_TRUE(play.client.until([] { return MessageWindow::isMessageWindowActive(); }, 3));
    MessageWindow::GetMessageWindow()->OnYes();
    EXPECT_TRUE(play.client.until([&] { return CompetitionManager::Instance->GetRoomId() != own; }, 3));
    play.client.frames(5);
    EXPECT_EQ(rooms().find(own), nullptr) << "nobody is left there";
    // He is a guest now, so the button for getting ready takes the place of the one that starts
    // the match.
    EXPECT_TRUE(room().btnReady->object()->activeSelf());
    EXPECT_FALSE(room().btnStart->object()->activeSelf());
    play.client.click(room().btnReady);
    play.client.frames(10);
    // Whoever is ready keeps his place. The tap must bring up the message instead of moving him.
    play.client.click(room().observers->Btn_Join);
    EXPECT_TRUE(tells("You have said that you are ready. Take that back first."));

    // Being sent away is the same message as leaving: Mira, who leads, sends it with the player's
    // team in it, and the type tells the two apart.
    CompetitionLeave ban;
    ban.roomId = CompetitionManager::Instance->GetRoomId();
    ban.teamId = Session::teamId();
    ban.leaveType = LeaveType::Ban;
    mira.tell(ban);
    EXPECT_TRUE(play.client.until([] { return list().isActive(); }, 3));
    EXPECT_EQ(CompetitionManager::Instance->GetRoomId(), 0u);
    EXPECT_TRUE(tells("You were sent away from there. Its leader may invite you again."));
}

// He has tapped another room before, and the answer comes while he is asked.
TEST_F(Matches, HaveWhoAgreesToComeDuringALateAnswer) {
    OtherPlayer roland(play, "Roland", "Crusader", 20);
    const uint64_t hers = theirRoom(mira, "Only for the brave"), his = theirRoom(roland, "For all");
    CompetitionManager& matches = *CompetitionManager::Instance;
    CompetitionInvite invite;
    invite.targetId = Session::teamId();
    mira.tell(invite);
    ASSERT_TRUE(play.client.until([] { return MessageWindow::isMessageWindowActive(); }, 3));
    // Holds back the answer about Roland's room, while Mira's question is already open. The lag is
    // taken off again below, so that later messages are quick.
    play.game.server.wire.lag = 200; // frames
    matches.JoinCompetition(his, "");
    play.client.wait(1);
    play.game.server.wire.lag = 0;
    // Makes sure that the late answer has really arrived and put him into Roland's room before he
    // agrees to go to Mira's.
    ASSERT_TRUE(play.client.until([&] { return matches.GetRoomId() == his; }, 10));
    // One Yes may be enough, or the client may have to ask once more after the change of rooms.
    // Both are accepted; after two he has to be in her room.
    for (int i = 0; i < 2 && matches.GetRoomId() != hers; ++i) {
        ASSERT_TRUE(play.client.until([] { return MessageWindow::isMessageWindowActive(); }, 3)) << i;
        MessageWindow::GetMessageWindow()->OnYes();
        play.client.wait(1);
    }
    EXPECT_EQ(matches.GetRoomId(), hers);
}

TEST_F(Matches, HaveLeadersWhoSendAwayWhomTheyMean) {
    OtherPlayer roland(play, "Roland", "Crusader", 20);
    openRoom(ContentType::Battle_Moba);
    joins(mira);
    joins(roland);
    const auto slot = [](CompetitionSideWidget& side, std::size_t i) {
        return side.grid->Objs().at(i)->get<DungeonWaitingSlot>();
    };
    ASSERT_EQ(slot(*room().blue, 0)->tmp_name->text, "Mira");
    // Somebody comes in her place of whom nothing is known yet.
    auto stranger = std::make_shared<UserInfo>();
    // A team that this server does not know, so there is no name to show for it. It goes directly
    // into the widget, and the server's room still has Mira.
    stranger->teamId = 31901;
    stranger->type = UserType::Member2;
    room().Leave(mira.team->Id());
    room().UpdateUserInfo(stranger);
    play.client.frames(2);
    // The slot was Mira's a moment ago. A button that stayed on from then could still carry her
    // number.
    EXPECT_FALSE(slot(*room().blue, 0)->Btn_Ban->object()->active()) << "nobody can send her away by it";
    room().Leave(stranger->teamId);
    // Puts her back from the server's record, so that the client agrees with the server again
    // before the real tap.
    room().UpdateUserInfo(own().find(mira.team->Id()));
    play.client.frames(2);

    EXPECT_FALSE(slot(*room().red, 0)->Btn_Ban->object()->active()) << "himself";
    play.client.click(slot(*room().blue, 0)->Btn_Ban);
    // Only the one in the tapped slot goes. Roland, who is in the room as well, has to stay.
    EXPECT_TRUE(play.client.until([this] { return !own().find(mira.team->Id()); }, 3));
    EXPECT_TRUE(own().find(roland.team->Id()));
}

// The list would close under his finger, and what lies below it would take the tap.
TEST_F(Matches, LetThePlayerChooseHisClassWhileOthersGetReady) {
    openRoom();
    joins(mira);
    auto& classes = *room().red->grid->Objs().at(0)->get<DungeonWaitingSlot>()->selectPreset;
    play.client.click(&classes);
    play.client.frames(2);
    ASSERT_TRUE(classes.openList());
    // Her message changes the room while the list of classes is open, and the slots are brought up
    // to date around it.
    isReady(mira);
    EXPECT_TRUE(classes.openList());

    // Set only after isReady, which uses the same kind of message and would be refused as well.
    play.game.server.wire.answer<CompetitionChangeUserInfo>(
        [](const auto& request) { return refusal(&request, "contents.closed"); });
    // Chooses as a tap would, with the message to the server that follows from it. That is
    // refused, so the choice has to fall back from 1 to 0.
    classes.setLoudly(1);
    play.client.frames(10);
    EXPECT_EQ(classes.value(), 0) << "he still has the class that the server knows";
}

// The client keeps their cards for a day, and shows them in all its lists.
TEST_F(Matches, TellHowTheirPlayersAreNow) {
    openRoom();
    joins(mira);
    // Changed only after she has joined, so the card that the client got at that time is already
    // out of date.
    mira.theirs().team.level = 21;
    mira.there().changed();
    play.client.wait(1);
    isReady(mira);
    EXPECT_EQ(AvatarManager::GetLevel(mira.team->Id()), 21);
}

TEST_F(Matches, KnowThoseOfOtherServersByTheCardThatTheyBring) {
    openRoom();
    // Hands a member straight to the widget, as it would come from a server that knows him. His
    // team is not on this one, so his name can come only from the card.
    const auto enters = [](std::shared_ptr<NetClientInfo> brings) {
        auto member = std::make_shared<UserInfo>();
        member->teamId = 902;
        member->type = UserType::Member2;
        member->clientInfo = std::move(brings);
        room().UpdateUserInfo(member);
    };
    auto who = std::make_shared<NetClientInfo>();
    who->avt = std::make_shared<AvatarGuildSchema>();
    who->avt->teamId = 902;
    who->avt->teamName = "Noor";
    enters(who);
    // The second record has no card. It must not wipe out the name that the first one brought.
    enters(nullptr); // what he changes later comes without it
    play.client.frames(20);
    EXPECT_EQ(room().blue->grid->Objs().at(0)->get<DungeonWaitingSlot>()->tmp_name->text, "Noor");
}

// Other servers may mean by such a number that there is no limit.
TEST_F(Matches, ListThoseWhoComeWhereNoPlacesAreCounted) {
    openRoom();
    CompetitionRoomInfoNotify notify;
    // A copy, so the limits change for the client alone, and the server still lets Mira in. Taken
    // literally, -1 leaves no place at all: a test such as 0 < -1 fails for the very first one.
    notify.room = std::make_shared<CompetitionRoomInfo>(own().info);
    notify.room->maxMemberCount = notify.room->maxObserverCount = -1;
    play.player.there().push(notify);
    joins(mira);
    play.client.frames(20);
    EXPECT_EQ(room().blue->grid->Objs().at(0)->get<DungeonWaitingSlot>()->tmp_name->text, "Mira");
}

// Who has opened the room goes, and the next one leads it.
TEST_F(Matches, HaveNewLeadersWhenTheFirstOnesGo) {
    theirRoom(mira, "Fight me!");
    CompetitionManager::Instance->JoinCompetition(own().info.roomId, "");
    ASSERT_TRUE(play.client.until([] { return isInRoom(); }, 3));
    play.client.click(room().btnReady);
    // Kept for the whole test, to follow his state and later his side on the server.
    const auto me = own().find(Session::teamId());
    ASSERT_TRUE(play.client.until([&] { return me->state == WaitingState::Ready; }, 3));
    CompetitionLeave leave;
    leave.roomId = own().info.roomId;
    leave.teamId = mira.team->Id();
    mira.tell(leave);
    // The button to start belongs to the leader, so its appearance tells that the client has heard
    // of the change.
    ASSERT_TRUE(play.client.until([] { return room().btnStart->object()->activeSelf(); }, 3));
    play.client.frames(2);
    // He came second and was put on the blue side. Taking over the lead does not move him to the
    // other one. The name hides the fixture's mine() from here on.
    const auto& mine = *room().blue->grid->Objs().at(0)->get<DungeonWaitingSlot>();
    EXPECT_EQ(mine.teamId(), Session::teamId());
    EXPECT_TRUE(mine.MasterMark->activeSelf());
    EXPECT_FALSE(mine.Btn_Ban->object()->active()) << "nobody sends himself away";
    // He was ready before he became the leader. A guest would be held in his place by that, but a
    // leader has no button to take it back with, so he must be able to move.
    play.client.click(room().red->Btn_Join);
    EXPECT_TRUE(play.client.until([&] { return me->type == UserType::Member; }, 3)) << "he was ready";
}

TEST_F(Matches, TakeTheSkillsThatWereChosen) {
    openRoom();
    const auto requests = [this] { return play.game.server.wire.all<CompetitionChangeUserInfo>().size(); };
    const auto skillsThere = [this] { return own().find(Session::teamId())->presetInfo->skillTypes.get(); };
    SkillPresetSelectWidget& skills = *room().skillPresetSelectWidget;
    const auto tap = [&](std::size_t i) {
        play.client.click(skills.grid->Objs().at(i));
        play.client.frames(2);
    };
    play.client.click(room().btnSelectSkillPreset);
    play.client.frames(2);
    // The taps on 0, 1 and 2 fill three slots in turn. The second tap on 1 takes that skill out
    // and leaves a gap in the middle, and 3 goes into the gap. So the result is 10, 13, 12 and not
    // 10, 12, 13.
    for (const std::size_t i : {0, 1, 2, 1, 3}) tap(i);
    play.client.click(skills.btnApply);
    play.client.frames(10);
    EXPECT_EQ(skillsThere(), (std::vector<int32_t>{10, 13, 12})) << "the others keep their slots";
    const auto told = play.game.server.wire.all<CompetitionChangeUserInfo>().back()->userInfo->clientInfo;
    ASSERT_TRUE(told);
    EXPECT_EQ(told->name, play.player.team->Name());
    EXPECT_FALSE(told->avt) << "the server has his card";
    const std::size_t before = requests();
    // A copy of his record in which the skills differ from those he chose, as if the server had
    // stored something else.
    auto record = std::make_shared<UserInfo>(*own().find(Session::teamId()));
    record->presetInfo =
        std::make_shared<PresetInfo>(PresetInfo{record->presetInfo->presetId, std::vector{10, 0}});
    for (int i = 0; i < 3; ++i) room().UpdateUserInfo(record); // a server may keep them in another form
    play.client.frames(10);
    // Three such records may lead to one correction at most. A client that answered each of them
    // would never come to rest with a server that keeps the skills in its own form.
    EXPECT_LE(requests(), before + 1) << "he says it once";

    // The question that closing asks is about this class, also when the next one is open.
    room().UpdateUserInfo(own().find(Session::teamId()));
    // Takes the first skill out without applying it, so there is an unsaved change when the window
    // is closed. Closing then asks, and he stays in the room until he has answered.
    tap(0);
    window().Close();
    play.client.frames(2);
    EXPECT_TRUE(isInRoom());
    ASSERT_TRUE(MessageWindow::isMessageWindowActive());
    // Opens another class while the question about the first is still waiting. The Yes must save
    // 0, 13, 12 for the Crusader, and nothing for the Dark Wizard.
    skills.Show("ArenaDarkWizard", {}, {});
    MessageWindow::GetMessageWindow()->OnYes();
    EXPECT_EQ(ClientSaveData::GetSkillPresetSelected("ArenaCrusader").get(),
              (std::vector<int32_t>{0, 13, 12}));
    EXPECT_TRUE(ClientSaveData::GetSkillPresetSelected("ArenaDarkWizard").empty());
    EXPECT_TRUE(play.client.until([&] { return skillsThere() == std::vector<int32_t>{0, 13, 12}; }, 3));
}

// On the way to another character the windows are destroyed before the message is answered.
TEST_F(Matches, KeepSkillsThatAreConfirmedWhenTheirWindowIsGone) {
    openRoom();
    play.client.click(room().btnSelectSkillPreset);
    play.client.frames(2);
    play.client.click(room().skillPresetSelectWidget->grid->Objs().at(0));
    play.client.frames(2);
    window().Close();
    ASSERT_TRUE(MessageWindow::isMessageWindowActive());
    const std::size_t before = play.game.server.wire.all<CompetitionChangeUserInfo>().size();
    // Destroys the window under the open question. What the answer needs, the class and the chosen
    // skills, must therefore not be read from the widget any more.
    window().object()->destroy();
    play.client.frames(2);
    MessageWindow::GetMessageWindow()->OnYes();
    play.client.frames(10);
    EXPECT_THAT(ClientSaveData::GetSkillPresetSelected("ArenaCrusader").get(), ElementsAre(10));
    // The choice is kept in the saved data, but with the window gone no change goes out to the
    // server.
    EXPECT_EQ(play.game.server.wire.all<CompetitionChangeUserInfo>().size(), before);
}

TEST_F(Matches, KnowTheSkillsOfWhoComesBack) {
    const std::vector<int32_t> saved{10, 13};
    // Saved before the room is opened, as if chosen on an earlier day. Nothing is tapped here: the
    // client has to send these by itself.
    ClientSaveData::SetSkillPresetSelected("ArenaCrusader", saved);
    openRoom();
    // Keeps the room open while he is away.
    joins(mira);
    // Between leaving and coming back the server has no record of him, so its absence counts as
    // not yet there and is not read through.
    const auto areThere = [&] {
        const auto me = own().find(Session::teamId());
        return me && me->presetInfo->skillTypes.get() == saved;
    };
    EXPECT_TRUE(play.client.until(areThere, 3));
    window().Close();
    ASSERT_TRUE(play.client.until([this] { return !own().find(Session::teamId()); }, 3));
    // His old record went when he left. The client has to send the saved skills a second time,
    // though it has already done so for this same room.
    CompetitionManager::Instance->JoinCompetition(own().info.roomId, "");
    EXPECT_TRUE(play.client.until(areThere, 3));
}

// He hears of himself there before he hears of the room.
TEST_F(Matches, KnowTheSkillsOfWhoComesFromAnotherRoom) {
    const std::vector<int32_t> saved{10, 13};
    ClientSaveData::SetSkillPresetSelected("ArenaCrusader", saved);
    const auto areThere = [&] {
        const auto me = own().find(Session::teamId());
        return me && me->presetInfo->skillTypes.get() == saved;
    };
    openRoom();
    EXPECT_TRUE(play.client.until(areThere, 3));
    // Joining the room he is already in must not upset what the client remembers of having sent
    // his skills.
    CompetitionManager::Instance->JoinCompetition(own().info.roomId, ""); // he is told of his room once more
    play.client.frames(10);
    window().Close();
    play.client.frames(10);
    // His first room was empty when he left it, so Mira's is the one that own() finds from here
    // on.
    CompetitionManager::Instance->JoinCompetition(theirRoom(mira, "Duel"), "");
    EXPECT_TRUE(play.client.until(areThere, 3));
    play.client.frames(10);
    // Skills sent before the client knows the new room would go out with the number 0, and the
    // refusal would show up as a message.
    EXPECT_EQ(toast(), "") << "there is no room without a number";
}

TEST_F(Matches, OfGuildsAreOpenedByThoseWhoRunTheGame) {
    play.joinGuild();
    open();
    choose(ContentType::Battle_GlobalMoba);
    EXPECT_FALSE(list().btnRoomCreate->object()->activeSelf());
    const auto user = LoginModule::Instance->user();
    // Two entries, the first of them null: the window has to cope with a gap in this list.
    user->gameServerList = {nullptr, std::make_shared<NetMsg::GameServerStatus>()};
    // Sets both flags at once, the server's and that of the client's login, so that the two agree
    // on who he is.
    user->isManager = managers.of(play.player.there()) = true;
    // The list has already decided that there is no button for him, so it has to be drawn again
    // after the change.
    list().Invalidate();
    play.client.frames(2);
    play.client.click(list().btnRoomCreate);
    play.client.frames(2);
    CompetitionCreateWidget_Global& panel = *list().createWidget_global;
    play.client.click(panel.btnCreate);
    EXPECT_TRUE(tells("Choose both guilds first."));
    // Searches a guild by name and takes it for the side whose button was tapped. The ASSERT in it
    // leaves only this lambda, and the test goes on after a failure.
    const auto pick = [&](Button* button, const char* name) {
        play.client.click(button);
        play.client.frames(2);
        CompetitionGuildSearchWidget_Global& search = *panel.guildSearchWidget;
        search.inputGuildName->setText(name);
        play.client.click(search.btnGuildSearch);
        ASSERT_TRUE(play.client.until([&] { return search.found->activeSelf(); }, 3)) << name;
        play.client.click(search.btnInvite);
        play.client.frames(2);
    };
    pick(panel.btnGuild, "Wanderers");
    play.client.click(panel.btnGuild2);
    play.client.frames(2);
    // Cancelling the search for the second guild closes the whole panel, and the first guild,
    // already chosen, is forgotten with it. Both have to be picked again after reopening.
    play.client.click(panel.guildSearchWidget->btnCancel);
    play.client.frames(2);
    EXPECT_FALSE(panel.isActive()) << "he begins anew";
    play.client.click(list().btnRoomCreate);
    play.client.frames(2);
    EXPECT_EQ(panel.tmpGuildName->text, "");
    pick(panel.btnGuild, "Wanderers");
    pick(panel.btnGuild2, "Night Watch");
    play.client.click(panel.btnCreate);
    ASSERT_TRUE(play.client.until([] { return isInRoom(); }, 3));
    play.client.frames(2);
    EXPECT_EQ(room().tmpRoomName->text, "Wanderers – Night Watch");
    // Nobody is on this side, for the one who opened the room is not from this guild. The match
    // can be started all the same.
    EXPECT_EQ(room().blue->title->text, "Night Watch  0 / 3");
    play.client.click(room().btnStart);
    play.arrive("HighTowers");
    EXPECT_TRUE(play.fights());
}

} // namespace
} // namespace game
