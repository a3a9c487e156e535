// Players gather for the boss of the day, fight him together, and find themselves in their room again.
#include "client/modes/rooms/DungeonWaitingRoom.h"

#include <gmock/gmock.h>

#include "client/hud/MainUI.h"
#include "client/hud/popups/travel/DungeonRoomInvitePopUp.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/inventory/details/ItemDetailWindow.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/competitions/ShowDownSingleWindow.h"
#include "client/modes/dungeons/BossDungeonWindow.h"
#include "client/modes/dungeons/DungeonResult.h"
#include "client/modes/rooms/DungeonRoomListItem.h"
#include "client/modes/rooms/DungeonWaitingSlot.h"
#include "client/net/stores/PartyManager.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/party/PartyPopUpMenu.h"
#include "client/social/party/PartyWidget.h"
#include "client/social/users/UserListWidget.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "engine/ui/Rect.h"
#include "messages/party/Party.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "messages/rooms/DungeonRoomStart.h"
#include "messages/travel/Warps.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/contests/DungeonRooms.h"
#include "server/subjects/contests/ShowDownSeason.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/BattleMenuTest.h"
#include "tests/support/client/OtherPlayer.h"
#include "tests/support/steps/BossOfToday.h"

namespace game {
namespace {

using namespace NetMsg;
using State = DungeonWaitingRoom::StartingState;

// The player acts through his own client's windows, while the mate mostly acts by messages: ask()
// where the answer matters, tell() where none is read. The tests compare two views of one room.
// count() reads what the player's window shows, isWith() what the server keeps, and the two agree
// only once the messages between them have arrived. That is why most checks are polled with
// until().
class WaitingRoom : public BattleMenuTest {
protected:
    OtherPlayer mate{play, "Mate", "DarkWizard", 20};

    // Opens the room by its tile in the menu of battles and its button there.
    DungeonWaitingRoom& open() {
        play.client.click(openBy<BossDungeonWindow>(&BattleMenu::Btn_BOSSDUNGEON).Btn_Create);
        EXPECT_TRUE(play.client.until([&] { return count() == 1; }, 3));
        return room();
    }
    static DungeonWaitingRoom& room() { return *WindowManager::get<DungeonWaitingRoom>(true); }
    // Gives 0 when the window is inactive, even if its slots still hold teams, so waiting for a
    // number above 0 also proves that the room is on display. It can count no more than there are
    // slots: with five members and four slots it gives 4.
    static int count() {
        int members = 0;
        for (const SceneObject* const each : room().slots->Objs())
            members += room().isActive() && each->get<DungeonWaitingSlot>()->team ? 1 : 0;
        return members;
    }
    // The room id comes from the client and the dungeon from the server's entry for that id. The
    // entry is used without a check, so this may be called only while the room exists on both
    // sides, which means after open() and before the room ends.
    DungeonQueue_Enqueue invitation() const {
        DungeonQueue_Enqueue request;
        request.roomId = room().roomId();
        request.dungeonId = dungeonRooms.of(play.game.server).find(request.roomId)->dungeonId;
        return request;
    }
    // The server's answer to the mate is not looked at. What decides is that the player's window
    // shows the second member, so a true result covers the request, the server's news and the
    // display.
    bool isJoinedByMate() {
        mate.ask(invitation());
        return play.client.until([&] { return count() == 2; }, 3);
    }
    // Runs one whole round: open, start, fight, return to the village. The callback is called in
    // the middle of the battle, when the player's window cannot help a mate to find the room, so
    // it is handed the request for joining.
    void fightAlone(const std::function<void(const DungeonQueue_Enqueue&)>& meanwhile) {
        open();
        // Made before the start, while both sides surely have the room. Its dungeon id also tells
        // below which field to wait for.
        const DungeonQueue_Enqueue invited = invitation();
        play.client.click(room().Btn_Start);
        play.arrive(invited.dungeonId.get());
        // A failed ASSERT leaves only this helper. The test that called it goes on with its next
        // line, so further failures may follow from the first one.
        ASSERT_TRUE(play.fights());
        meanwhile(invited);
        play.end(0);
        ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<game::DungeonResult>(); }, 20));
        play.client.click(WindowManager::get<game::DungeonResult>(false)->Btn_ReturnSuccess);
        play.arrive("Village");
    }
    // Looks at the first room of the server alone, and takes a server without rooms as one with 0
    // members. So isWith(0) holds when the room has been removed, and a test with two rooms has to
    // expect that either may come first.
    bool isWith(uint64_t members) { // at the server
        auto& all = dungeonRooms.of(play.game.server).all;
        return play.client.until(
            [&] { return all.empty() ? members == 0 : all.begin()->second.members.size() == members; }, 3);
    }
};

TEST_F(WaitingRoom, LeadsAllIntoTheBattleAndIsThereAfterwards) {
    open();
    ASSERT_TRUE(isJoinedByMate());
    // Copied as a string now, because the name is needed twice below, and invitation() would look
    // the room up anew each time.
    const std::string dungeon = invitation().dungeonId;
    play.client.click(room().Btn_Start);
    ASSERT_TRUE(play.client.until([] { return room().startingState() == State::WillBeStarted; }, 3));
    // The start is already under way, so a second click must not ask for another one.
    EXPECT_FALSE(room().Btn_Start->interactable);
    const Countdown& countdown = *room().startCountdown;
    // The picture changes as the time runs, so it is polled until the 3 comes by. A single look
    // could fall on another number.
    EXPECT_TRUE(play.client.until([&] { return countdown.num->picture == countdown.sprite[3]; }, 4));
    play.arrive(dungeon);
    // A request to leave, sent on the way into the dungeon, would take him out of the room at the
    // server, and the two members expected after the battle would not be there.
    EXPECT_TRUE(play.game.server.wire.all<DungeonQueue_Dequeue>().empty()) << "he leaves nothing";
    ASSERT_TRUE(play.fights());
    // Compares the battles themselves, not their kind: both have to stand in the same one, not
    // each in a copy of the dungeon.
    EXPECT_EQ(mate.there().battle, play.player.there().battle);
    play.end(0);
    ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<game::DungeonResult>(); }, 20));
    play.client.click(WindowManager::get<game::DungeonResult>(false)->Btn_ReturnSuccess);
    play.arrive("Village");
    EXPECT_TRUE(play.client.until([&] { return count() == 2; }, 3)) << "his mate is still there";
    EXPECT_FALSE(room().full->activeSelf()) << "it would lie under talks and rewards";
    // The room came back folded, and its start button has to be unfolded before it can be clicked.
    play.client.click(room().Btn_Maximize);
    play.client.frames(2);
    play.client.click(room().Btn_Start);
    // His mate has not come back, and reads what keeps him. Here both have one window.
    EXPECT_TRUE(tells("You can go there only from an open field.") ||
                tells("Somebody of you cannot go there yet."));
    // Brings the mate out of the finished dungeon. An open field has a battle of its own, so the
    // pointer is set again once he has arrived there, and only then can the next start succeed.
    mate.ask(WarpToField());
    ASSERT_TRUE(play.client.until([this] { return mate.there().battle != nullptr; }, 3));
    play.client.click(room().Btn_Start);
    play.arrive(dungeon);
}

// He was invited, and found the room while its leader fought alone.
TEST_F(WaitingRoom, KeepsWhoeverHasComeMeanwhile) {
    // The mate joins between the start of the battle and its end, so the server has to keep the
    // room open to newcomers while its leader is away.
    fightAlone([this](const DungeonQueue_Enqueue& invited) { mate.ask(invited); });
    EXPECT_TRUE(play.client.until([&] { return count() == 2; }, 3));
}
// Nobody could invite who sits there alone.
TEST_F(WaitingRoom, IsOverWhenWhoeverHasComeMeanwhileIsGoneAgain) {
    fightAlone([this](const DungeonQueue_Enqueue& invited) {
        mate.ask(invited);
        // Lets the joining take effect before he leaves again. The case is about a room that had
        // two members for a moment.
        play.client.frames(5);
        mate.ask(DungeonQueue_Dequeue());
    });
    // Asked at the server, since count() would also give 0 if merely the window were closed.
    EXPECT_TRUE(isWith(0));
}

TEST_F(WaitingRoom, LeavesHisPartyInReachWhenItIsFolded) {
    PartyWidget& party = *play.ui().mainMenuWindow()->party.made();
    play.client.click(party.Btn_Create);
    play.client.frames(5);
    play.client.click(party.createConfirm->Btn_Private);
    play.client.frames(10);
    // The window's handler is called directly in place of a search for the mate in a list. His
    // joining below is a message of its own.
    party.onInvite(mate.team->Id());
    play.client.frames(10);
    PartyJoin join;
    join.partyId = PartyManager::instance().fieldPartyId();
    mate.ask(join);
    open();
    play.client.click(room().Btn_Minimize);
    // Once wide and once tall, since the folded room and the party menu lie elsewhere in each
    // shape and could cover one another in just one of them.
    for (const auto& [width, height] : {std::pair(1280, 720), std::pair(720, 1280)}) {
        Screen::resize(width, height);
        play.client.frames(40);
        // The second entry of the party, after the player himself. at() throws if the mate has not
        // joined, which is clearer than a click on nothing.
        play.client.click(party.grid->Objs().at(1));
        play.client.frames(5);
        const PartyPopUpMenu& menu = *party.popUp;
        for (const Button* const each : {menu.Btn_Follow.get(), menu.Btn_SetMaster.get(), menu.Btn_Ban.get()})
            EXPECT_TRUE(Pointer::reaches(*each->object())) << each->object()->name << width;
        play.client.click(menu.Btn_Close);
    }
    // The size belongs to the whole program and would otherwise stay at 720 x 1280 for the tests
    // that follow.
    Screen::resize(1280, 720);
}

// Each of two guilds may have opened one, and wait for the other for ever.
TEST_F(WaitingRoom, SaysThatAFlagTakesAnotherGuild) {
    // Opened by hand with room id 7, without one at the server. The news below must carry the same
    // id, as the window ignores those of other rooms.
    play.ui().showDungeonWaitingRoom_Normal(7, "FlagHill", true, false);
    // Lets one more player enter with a guild chosen here, and returns the hint the room shows
    // then. The calls build on each other: after the first there is guild 1 alone, after the
    // second there are guilds 1 and 2, and the hint changes.
    const auto enters = [&](TestPlayer& player, uint64_t guildId) {
        DungeonRoomEnterNotify news;
        news.roomId = 7;
        news.masterId = play.player.team->Id();
        const auto card = player.team->getAvatar();
        card->guildId = guildId;
        news.addEnteringTeam(card);
        room().OnMsg(news);
        play.client.frames(2);
        return room().state_NotStarting->get<Label>()->text;
    };
    EXPECT_EQ(enters(play.player, 1), "Another guild has to join this room.");
    EXPECT_EQ(enters(mate, 2), "The leader decides when it begins.");
}

TEST_F(WaitingRoom, GoesAlongThroughTheFieldsUntilHeLeaves) {
    open();
    // A change of field folds the room but does not end it. He is still its one member on the
    // other side.
    play.travel("WolfMeadow");
    ASSERT_TRUE(play.client.until([&] { return count() == 1; }, 3));
    EXPECT_FALSE(room().full->activeSelf());
    play.client.click(room().Btn_Maximize);
    play.client.frames(2);
    EXPECT_TRUE(room().full->activeSelf());
    room().OnCloseClicked();
    EXPECT_TRUE(isWith(0));
    // Having left, he travels once more, because a change of field is what would bring the room
    // back if the client still remembered it.
    play.travel("Village");
    EXPECT_FALSE(room().isActive());
}

// The room has ended with a lost connection, for example. What the player lacks for a new one is no news
// then.
TEST_F(WaitingRoom, IsForgottenWhenItIsGone) {
    open();
    // Uses up the tickets in the client's copy of the team and in the server's, so an attempt to
    // open a new room would be refused with the message looked for below.
    for (TeamInfo* const each : bothSides(play.player))
        each->UseSimpleTicket(ContentType::Battle_BossDungeon, TimeUtil::getGameDay(), 2);
    // Removes the room without a word to the client, which still believes in it when the journey
    // begins.
    dungeonRooms.of(play.game.server).all.clear();
    play.travel("WolfMeadow");
    EXPECT_FALSE(tells("You have no ticket, or none left for today."));
    EXPECT_FALSE(room().isActive());
}

TEST_F(WaitingRoom, HasALeaderWhoInvitesAndRemoves) {
    play.travel("Village"); // he sees who is there
    open();
    // Both have to listen before the first invitation is sent, since they are asked later for what
    // arrived in the meantime.
    Heard<DungeonRoomInvite::Notify> invited(mate.client);
    Heard<DungeonRoomBan::Notify> removed(mate.client);
    play.client.click(room().Tab_ChangeOption);
    // The return type auto& hands out the server's own entry. With plain auto the lambda would
    // return a copy of the room.
    const auto rooms = [this]() -> auto& {
        return dungeonRooms.of(play.game.server).all.begin()->second;
    };
    EXPECT_TRUE(play.client.until([&] { return !rooms().isPublic; }, 3));
    // To somebody without an invitation a private room looks like one that does not exist. The
    // same request succeeds further down, once he has been invited.
    EXPECT_EQ(mate.ask(invitation()).result, DungeonQueue_Enqueue::ResultCode::RoomIsNotExists);

    play.client.click(room().Btn_Invite);
    play.client.frames(3);
    auto& list = *WindowManager::getOverlay<InviteWindow>(false);
    play.client.click(list.userTabGrid->Objs()[3]); // who is near
    // Looked up afresh at each use, because the list fills only when the server has answered.
    // Until then there is no active row and the result is null.
    const auto row = [&] {
        SceneObject* const first = list.userListWidget->userGrid->getFirstActivated();
        return first ? first->get<UserListItem>() : nullptr;
    };
    ASSERT_TRUE(play.client.until([&] { return row() && row()->teamId() == mate.team->Id(); }, 3));
    play.client.click(row()->Btn_invite);
    EXPECT_TRUE(tells("Your invitation is on its way."));
    play.client.click(row()->Btn_invite);
    // The text contains the seconds left, and these depend on how long the check before took: 30
    // at once, or 27 when three have passed.
    EXPECT_TRUE(tells("You have just invited them. Try again in 30 s.") ||
                tells("You have just invited them. Try again in 27 s."));
    // Still one, so the second click was stopped by the waiting time and sent the mate nothing.
    ASSERT_EQ(invited.all.size(), 1u);
    EXPECT_EQ(invited.all[0].roomId, room().roomId());
    list.Close();
    ASSERT_TRUE(isJoinedByMate());

    const auto places = room().slots->Objs();
    // The leader sits in the first place and cannot remove himself. The mate has the second.
    EXPECT_FALSE(places[0]->get<DungeonWaitingSlot>()->Btn_Ban->object()->active());
    play.client.click(places[1]->get<DungeonWaitingSlot>()->Btn_Ban);
    EXPECT_TRUE(play.client.until([&] { return count() == 1 && removed.all.size() == 1; }, 3));
    // Being removed also ends the invitation, so the request that let him in before is refused
    // again.
    EXPECT_EQ(mate.ask(invitation()).result, DungeonQueue_Enqueue::ResultCode::RoomIsNotExists);
}

// What the server tells of the first choice knows nothing of the second one.
TEST_F(WaitingRoom, KeepsBothChoicesOfItsLeaderOnASlowLine) {
    open();
    play.game.server.wire.lag = 10;
    play.client.frames(12);
    play.client.click(room().Tab_ChangeOption);
    // Shorter than the lag of 10, so the second choice is made while the answer to the first is
    // still on its way. That answer describes a room without automatic start.
    play.client.frames(6);
    play.client.click(room().Tab_AutoStart);
    // Here until() is meant to fail: the choice has to stay selected for the whole time. A single
    // look could miss that the late answer had switched it off for a moment.
    EXPECT_FALSE(play.client.until([] { return !room().Tab_AutoStart->selected(); }, 1));
    const auto& there = dungeonRooms.of(play.game.server).all.begin()->second;
    EXPECT_TRUE(there.isAutoStart && !there.isPublic);
}

// Somebody else leads it, until he leaves.
TEST_F(WaitingRoom, IsJoinedByAnInvitation) {
    const DungeonRoomCreate create = bossOfToday();
    const auto its = mate.ask(create);
    DungeonRoomInvite invite;
    invite.roomId = its.roomId;
    invite.invitee = Session::teamId();
    EXPECT_EQ(mate.ask(invite).result, DungeonRoomInvite::ResultCode::Success);
    EXPECT_EQ(mate.ask(invite).result, DungeonRoomInvite::ResultCode::Busy) << "he has just been asked";
    auto& popUp = play.ui().popups->dungeonRoomInvite;
    ASSERT_TRUE(play.client.until([&] { return popUp.isActive(); }, 10));
    MainMenuWindow& bar = *play.ui().mainMenuWindow();
    play.client.click(bar.tabBattleMenu);
    // Makes sure that the menu really was open. Otherwise the check after the acceptance would
    // hold without anything having been closed.
    ASSERT_TRUE(bar.battleMenu.isActive());
    ChatWindow::Show();
    play.client.click(popUp->Btn_Accept);
    ASSERT_TRUE(play.client.until([&] { return count() == 2; }, 3));
    EXPECT_FALSE(bar.battleMenu.isActive()) << "it would lie over the room";
    EXPECT_FALSE(ChatWindow::isFullOpened()) << "so would this";
    EXPECT_FALSE(room().Btn_Start->object()->activeSelf());
    const bool wasPublic = room().Tab_ChangeOption->selected();
    // He is a guest here, so his click must change nothing, even after some frames in which an
    // answer could have come.
    play.client.click(room().Tab_ChangeOption);
    play.client.frames(5);
    EXPECT_EQ(room().Tab_ChangeOption->selected(), wasPublic);
    mate.tell(DungeonRoomStart());
    ASSERT_TRUE(play.client.until([] { return room().startingState() == State::WillBeStarted; }, 3));
    // The leader goes during the countdown. That cancels the start and leaves the player as the
    // only member, who now gets the start button he lacked as a guest.
    mate.ask(DungeonQueue_Dequeue());
    EXPECT_TRUE(tells("The start was cancelled."));
    EXPECT_TRUE(play.client.until([] { return room().Btn_Start->object()->activeSelf(); }, 3));
    EXPECT_EQ(count(), 1);
}

// Three are there, and go as soon as the player comes.
class FilledRoom : public WaitingRoom {
protected:
    OtherPlayer mira{play, "Mira", "DarkWizard", 20}, otto{play, "Otto", "DarkWizard", 20};
    // Initialised before the body of the constructor runs, which needs it to open the room and to
    // name its dungeon.
    const DungeonRoomCreate create = bossOfToday();

    FilledRoom() {
        DungeonRoomChangeOption option;
        option.isPublic = option.isAutoStart = true;
        DungeonQueue_Enqueue enter;
        enter.dungeonId = create.dungeonId;
        // The room has to be created before anything else, as its id is part of the requests of
        // the others. With the mate, Mira and Otto inside, the player is the fourth, and his
        // coming triggers the start.
        enter.roomId = mate.ask(create).roomId;
        mate.tell(option);
        for (OtherPlayer* const each : {&mira, &otto}) each->ask(enter);
    }
    void fill() { play.client.click(openBy<BossDungeonWindow>(&BattleMenu::Btn_BOSSDUNGEON).Btn_Join); }
};

// The start is told in the moment in which the last one comes.
TEST_F(FilledRoom, BeginsByItself) {
    fill();
    play.arrive(create.dungeonId.get());
}

// Heroes fight on while they wait. One has just fallen, or is between two fields.
TEST_F(FilledRoom, BeginsByItselfOnceAllCanGo) {
    Monster& fallen = *otto.there().unit();
    fallen.setCurHp(0);
    fill();
    // The room is full, but one of the four cannot go, so the start is held back although the last
    // one has come.
    ASSERT_TRUE(isWith(4));
    play.client.wait(1);
    // Nobody joins or clicks after this. The server has to notice by itself that the fourth can go
    // now.
    fallen.setCurHp(fallen.getMaxHp());
    play.arrive(create.dungeonId.get());
}

// Both have opened one.
TEST_F(WaitingRoom, IsLeftForThatOfAFriend) {
    open();
    DungeonRoomInvite invite;
    invite.roomId = mate.ask(bossOfToday()).roomId;
    invite.invitee = Session::teamId();
    EXPECT_EQ(mate.ask(invite).result, DungeonRoomInvite::ResultCode::Success);
    auto& popUp = play.ui().popups->dungeonRoomInvite;
    ASSERT_TRUE(play.client.until([&] { return popUp.isActive(); }, 10));
    play.client.click(popUp->Btn_Accept);
    ASSERT_TRUE(play.client.until([&] { return count() == 2; }, 3));
    // Gives a late message about the old room time to arrive. If it took him out of the new one,
    // the server would have one member left there.
    play.client.frames(30);
    EXPECT_TRUE(isWith(2));
}

// The player's old room would take him out of the new one when it closes.
TEST_F(WaitingRoom, IsJoinedFromTheLineOfAShowdown) {
    const bool rests = ShowDownSeason::now().phase == ShowDownSingleSeasonPhase::OffSeason;
    // Between two seasons nobody can line up for a showdown, so the test moves on to a day on
    // which one runs.
    if (rests) skipDays(1);
    const DungeonRoomCreate create = bossOfToday();
    DungeonRoomInvite invite;
    invite.roomId = mate.ask(create).roomId;
    invite.invitee = Session::teamId();
    EXPECT_EQ(mate.ask(invite).result, DungeonRoomInvite::ResultCode::Success);
    auto& popUp = play.ui().popups->dungeonRoomInvite;
    ASSERT_TRUE(play.client.until([&] { return popUp.isActive(); }, 10));
    // Client and server each check with their own copy of the team, so both need the level.
    for (TeamInfo* const each : bothSides(play.player)) each->team.level = 20;
    BattleMenu::Open<ShowDownSingleWindow>();
    play.client.frames(5);
    auto& line = *WindowManager::get<ShowDownSingleWindow>(true);
    play.client.click(line.Btn_GameStart);
    ASSERT_TRUE(play.client.until([&] { return line.waitingRoom->isActive(); }, 3));
    play.client.click(line.waitingRoom->Btn_Minimize); // it lies over the invitation
    play.client.frames(2);
    play.client.click(popUp->Btn_Accept);
    ASSERT_TRUE(play.client.until([&] { return count() == 2; }, 3));
    play.client.frames(30);
    EXPECT_TRUE(isWith(2));
    // Accepting has to end the waiting for the showdown as well, not just cover its window.
    EXPECT_FALSE(line.waitingRoom->isActive());
}

TEST_F(WaitingRoom, StandsInTheListOfItsDungeon) {
    const DungeonRoomCreate create = bossOfToday();
    const uint64_t id = mate.ask(create).roomId;
    DungeonRoomGetList ask;
    ask.dungeonId = create.dungeonId;
    const auto rooms = play.player.ask(ask).rooms;
    ASSERT_EQ(rooms.size(), 1u);
    auto& row = *Templates::make<DungeonRoomListItem>("", play.ui().mainMenuWindow()->battleWindowPivot);
    uint64_t chosen = 0;
    row.Set(*rooms[0], [&](const DungeonRoomInfo& info) { chosen = info.roomId; });
    // Polled, as the avatar fills in the name some time after the row was set.
    EXPECT_TRUE(play.client.until([&] { return row.avatar->tmp_name->text == "Mate"; }, 3));
    EXPECT_EQ(row.memberCount->text, "1");
    play.client.frames(2);
    EXPECT_GE(Rect::of(*row.avatar->object()).size().y, 60) << "his name lies over his guild";
    // The row calls the function given to Set() with its own room. The 0 from above would remain
    // if the click did not reach it.
    play.client.click(&row);
    EXPECT_EQ(chosen, id);
}

// The second player has a ticket as well, and keeps it. The first one looks at something else before the
// answer comes.
TEST_F(WaitingRoom, OpensWithATicketForAll) {
    const auto ticket = itemNumber("Ticket_ChaosDungeon");
    const auto other = itemNumber("GoblinEar");
    // The player's team exists at the client and at the server, and both copies get the items, so
    // no message is needed to bring them in line. For the mate the server's copy is enough.
    for (TeamInfo* const each : {&mine(), &play.player.theirs(), mate.there().team.get()}) {
        each->inventory.addMaterial(ticket, 1);
        each->inventory.addMaterial(other, 1);
    }
    auto& bag = *WindowManager::open<CharacterWindow>();
    bag.showMaterialDetail(mine().inventory.findMaterial(ticket));
    play.client.frames(2);
    play.client.click(Scenes::find<ItemDetailWindow>()->Btn_Use);
    // The window for the item closes and shows another one before the server has answered. The
    // room must still open for the ticket, so what was used has to be remembered apart from what
    // is on display.
    Scenes::find<ItemDetailWindow>()->Close();
    bag.showMaterialDetail(mine().inventory.findMaterial(other));
    ASSERT_TRUE(play.client.until([&] { return count() == 1; }, 3));
    ASSERT_TRUE(isJoinedByMate());
    play.client.click(room().Btn_Start);
    play.arrive("Rift");
    EXPECT_EQ(mine().inventory.countMaterial(ticket), 0);
    // The ticket of whoever opened the room pays for both.
    EXPECT_EQ(mate.there().team->inventory.countMaterial(ticket), 1);
}

// What the server may say besides.
TEST_F(WaitingRoom, ShowsWhatTheServerTells) {
    open();
    const auto member = [](uint64_t id) {
        auto card = std::make_shared<AvatarGuildSchema>();
        card->teamId = id;
        card->raceType = RaceType("Hunter");
        return card;
    };
    DungeonRoomEnterNotify enter;
    // One above the real id, so the news belongs to a different room and must leave the single
    // member as he was.
    enter.roomId = room().roomId() + 1;
    enter.masterId = Session::teamId();
    enter.addEnteringTeam(member(901));
    room().OnMsg(enter);
    play.client.frames(2);
    EXPECT_EQ(count(), 1) << "that is another room";
    enter.roomId = room().roomId();
    // The message still holds 901 from before and gets it once more. It must count once: the
    // player and four others make 5, of whom four find a place.
    for (const uint64_t id : {901, 902, 903, 904}) enter.addEnteringTeam(member(id));
    room().OnMsg(enter);
    play.client.frames(2);
    EXPECT_EQ(count(), 4);
    EXPECT_EQ(room().userNum->text, "5") << "one without a place";
    room().OnMsg(DungeonRoomStart::FindingMatchNotify());
    EXPECT_TRUE(room().state_FindingMatch->activeSelf());
    EXPECT_FALSE(room().Btn_Start->interactable);
    room().OnMsg(DungeonRoomStart::WillBeStartedNotify()); // nobody has to say that he is ready
    play.client.frames(5);
    EXPECT_TRUE(play.game.server.wire.all<DungeonRoomReady>().empty());
    // Has to exist before the removal, since it records only what is logged during its life.
    const LogCapture log;
    room().OnMsg(DungeonRoomBan::Notify());
    EXPECT_FALSE(room().isActive());
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("subscribeGuildPvPState False")));
    EXPECT_TRUE(WindowManager::get<BossDungeonWindow>(false)->isActive()) << "where he has come from";
}

// The battle begins when its hour ends, and that may be tomorrow's.
TEST(WaitingRoomOfAllAgainstAll, TellsHowLongItLastsAfterMidnight) {
    TestClient client;
    const SampleData data;
    // A Saturday, one hour after midnight. By the count of the evening before, that is hour 25.
    const TestClock saturday(TestClock::local(2026, 9, 5, 1));
    PeriodOfDay night;
    night.dayOfWeek = DayOfWeek::Friday;
    night.startSec = 22 * 3600;
    // Hours above 24 belong to the next morning: the period of Friday ends at hour 26, which is
    // Saturday at 2. From hour 25 that leaves 26 - 25 = 1 hour, although the weekday is no longer
    // the one in the row.
    night.endSec = 26 * 3600;
    auto& row = changeable(*Data::FieldInfoTable()->Get("StormField"));
    row.periods = {std::make_shared<PeriodOfDay>(night)};
    auto* const room = WindowManager::get<DungeonWaitingRoom_ShowDownSingle>(true);
    room->Set(0, "StormField");
    room->Show(true);
    client.frames(2);
    EXPECT_EQ(room->timeToStart->text, "1h");
}

} // namespace
} // namespace game
