// What players learn of others, and do with them.
#include "client/social/people/OtherChrInfoWindow.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/reports/ErrorReportModule.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/field/loading/SceneLoader.h"
#include "client/inventory/bag/ItemSlotWidget.h"
#include "client/inventory/details/ItemTooltip.h"
#include "client/inventory/sources/AcquirableListWidget.h"
#include "client/net/stores/FamilyList.h"
#include "client/net/stores/FriendList.h"
#include "client/net/stores/PartyManager.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/family/ProposeRequestWindow.h"
#include "client/social/family/ProposeResponseWidget.h"
#include "client/social/people/OtherChrInfoDetailPanel.h"
#include "client/social/people/PlayerLocationWidget.h"
#include "client/social/reports/BadUserReportUI.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/InfoWidget.h"
#include "engine/device/Screen.h"
#include "messages/character/Profile.h"
#include "messages/datastore/Reports.h"
#include "messages/friends/Friends.h"
#include "messages/party/PartyInvitations.h"
#include "records/team/DetailTeamInfo.h"
#include "records/team/items/ItemSchema.h"
#include "server/GameServer.h"
#include "tests/support/Heard.h"
#include "tests/support/PressKey.h"
#include "tests/support/client/Neighbour.h"
#include "tests/support/client/Told.h"
#include "tests/support/login/StatusFile.h"
#include "tests/support/web/TestWebServer.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::HasSubstr;
using testing::SizeIs;

// Looks at other players through their profile, the report form and the location widget. The name
// of the fixture is the subject of the sentence that each test's name continues.
class OtherPlayers : public testing::Test {
protected:
    // Opens the profile and waits for its window, because the data comes from the server first. If
    // a window is there from an earlier call, the wait ends at once and the frames after it have
    // to bring the new data. The window is used without a check, so a test in which none should
    // appear must not call this.
    OtherChrInfoWindow& look(uint64_t teamId) {
        play.ui().showOtherChrInfo(teamId);
        play.client.until([] { return WindowManager::getOverlay<OtherChrInfoWindow>(false) != nullptr; }, 3);
        play.client.frames(10);
        return *WindowManager::getOverlay<OtherChrInfoWindow>(false);
    }
    void choose(Component* button) {
        play.client.click(button);
        play.client.frames(10);
    }
    // Waits for exactly this text, since most notices come some frames after the tap.
    bool tells(const std::string& text) {
        return play.client.soon([&] { return toast() == text; });
    }
    // A button can be in sight and yet take no taps. This asks for the second, so it also works
    // for buttons that stay visible.
    static bool isOffered(Button* button) { return button->object()->need<ButtonHandler>().interactable(); }

    PlayedField play{"Village"};
    Neighbour ann{play, "Ann"};
};

TEST_F(OtherPlayers, ShowTheirGearAndNumbers) {
    OtherChrInfoWindow& window = look(ann.id());
    OtherChrInfoDetailPanel& detail = *window.Panel_detail;
    // The slot was filled from what the server sent. The item's id is therefore compared with the
    // hero's own record, and not with another widget.
    const auto worn = detail.equip->slotOf(ItemSlotType::Equip_Weapon)->item();
    ASSERT_TRUE(worn);
    EXPECT_EQ(worn->Id, ann.hero.team->inventory.getEquipItem(ItemSlotType::Equip_Weapon)->Id);
    EXPECT_NE(detail.ability_default->tmp_battlepower->text, "");
    // The tabs exclude each other: opening the costume hides the gear.
    choose(detail.Tab_Costume);
    EXPECT_TRUE(detail.costume->isActive());
    EXPECT_FALSE(detail.equip->isActive());
    choose(detail.ability_default);
    EXPECT_TRUE(detail.info->isActive());
    choose(detail.closeAbilityDetail);
    EXPECT_FALSE(detail.info->isActive());
}

// The details of an item would lie under the window, and beyond the edges of an upright screen.
TEST_F(OtherPlayers, LetTheirGearBeLookedAt) {
    // The tooltip is made before it is needed. The same object then serves for both shapes of the
    // screen, so the reference holds through the loop.
    const auto& details = *play.ui().itemTooltip.Get(true)->wndItem;
    for (const auto& [width, height] : {std::pair(1280, 720), std::pair(720, 1280)}) {
        Screen::resize(width, height);
        choose(look(ann.id()).Panel_detail->equip->slotOf(ItemSlotType::Equip_Weapon));
        ASSERT_TRUE(details.isActive());
        choose(details.Btn_Close);
        EXPECT_FALSE(details.isActive()) << width;
    }
    // The size belongs to the whole program and not to this client, so it is put back for the
    // tests that follow.
    Screen::resize(1280, 720);
}

TEST_F(OtherPlayers, GoWhenTheirGearLeadsElsewhere) {
    const OtherChrInfoWindow& window = look(ann.id());
    choose(window.Panel_detail->equip->slotOf(ItemSlotType::Equip_Weapon));
    // Takes the first source listed for the item. It leads the player away, so the profile has to
    // close.
    choose(play.ui().itemTooltip.Get(true)->object()->getInTree<AcquirableListItem>());
    EXPECT_FALSE(window.isActive());
}

TEST_F(OtherPlayers, AreInvitedByWhoeverLeads) {
    // Puts the manager back to its beginning, so the player leads no party and the first refusal
    // applies.
    PartyManager::init();
    choose(look(ann.id()).Btn_InviteToParty);
    EXPECT_TRUE(tells("Only its leader invites to a party. To make one, tap Party."));
    // There is still no party to lead, yet the answer is another one: whether it is the player
    // himself is checked first.
    choose(look(play.player.team->Id()).Btn_InviteToParty);
    EXPECT_TRUE(tells("This is you."));
}

TEST_F(OtherPlayers, BecomeFriendsOrAreNotHeardAnyMore) {
    // Set up before anything is sent, as it hears only what comes later.
    Heard<FriendListAddNotify> heard(ann.hero.client);
    OtherChrInfoWindow& window = look(ann.id());
    choose(window.Btn_Block);
    choose(MessageWindow::GetMessageWindow()->Btn_Yes);
    EXPECT_TRUE(mine().blockUserInfo.isBlock(ann.id()));
    // Blocking swaps the two buttons: Btn_Block goes and Btn_Unblock can be tapped. Friendship and
    // whispering are switched off until then.
    EXPECT_FALSE(window.Btn_Block->object()->active());
    EXPECT_FALSE(isOffered(window.Btn_AddFriend));
    EXPECT_FALSE(isOffered(window.Btn_Whisper));
    // The window offers no second block, so the function behind the button is called directly. It
    // refuses by itself and does not rely on the button being hidden.
    OtherChrInfoWindow::BlockUser(ann.id(), "Ann");
    EXPECT_TRUE(tells("You have blocked that player already."));
    choose(window.Btn_Unblock);
    EXPECT_TRUE(window.Btn_Block->object()->active());
    choose(window.Btn_AddFriend);
    EXPECT_THAT(heard.all, SizeIs(1));
    EXPECT_FALSE(window.isActive());
    // The request for friendship has closed the window, so it is opened anew for the whisper.
    choose(look(ann.id()).Btn_Whisper);
    EXPECT_TRUE(ChatWindow::isFullOpened());
}

// The player answers among his requests.
TEST_F(OtherPlayers, WhoHaveAskedAreNotAskedAgain) {
    // The window is open before the request arrives, so the button has to change while it is
    // shown, not only when it is filled.
    OtherChrInfoWindow& window = look(ann.id());
    FriendListAddRequest request;
    request.friendId = play.player.team->Id();
    NetMsgExtension::Request(request, ann.hero.client);
    const FriendList& friends = *Session::instance()->friendList;
    ASSERT_TRUE(play.client.soon([&] { return friends.IsFriend(ann.id()) == FriendType::Requested; }));
    // The friend list knows of the request already; the window follows some frames later.
    play.client.frames(2);
    EXPECT_FALSE(isOffered(window.Btn_AddFriend));
}

TEST_F(OtherPlayers, AreWhisperedToOverTheBattle) {
    // Opens a window that covers the field. To whisper, both this one and the profile have to give
    // way to the chat.
    const WidgetWindow* const covering = leadTo({.window = "AchievementWindow"});
    ASSERT_TRUE(covering && covering->isActive());
    choose(look(ann.id()).Btn_Whisper);
    EXPECT_TRUE(ChatWindow::isFullOpened());
    EXPECT_FALSE(covering->isActive());
    EXPECT_FALSE(WindowManager::getOverlay<OtherChrInfoWindow>(false)->isActive());
}

TEST_F(OtherPlayers, AreNotTheirOwn) {
    const OtherChrInfoWindow& window = look(play.player.team->Id());
    for (Button* const each : {window.Btn_AddFriend.get(), window.Btn_Whisper.get(), window.Btn_Block.get(),
                               window.Btn_ReportBadUser.get()})
        EXPECT_FALSE(isOffered(each));
}

TEST_F(OtherPlayers, AreProposedTo) {
    // The three taps show the order of the refusals: who is unmarried cannot adopt, nobody marries
    // himself, and for Ann no rule stands in the way, so the window for proposing opens.
    choose(look(ann.id()).Btn_Adopt);
    EXPECT_TRUE(tells("Only those who are married can adopt others."));
    choose(look(play.player.team->Id()).Btn_Propose);
    EXPECT_TRUE(tells("You cannot marry yourself."));
    choose(look(ann.id()).Btn_Propose);
    auto* const window = WindowManager::get<ProposeRequestWindow>(false);
    ASSERT_TRUE(window && window->isActive());
    EXPECT_EQ(window->tmp_target->text, "Will Ann marry you?");

    // Each of them may have asked the other one.
    for (const auto& [from, to, toast] :
         {std::tuple(play.player.team->Id(), ann.id(), "You have proposed already."),
          std::tuple(ann.id(), play.player.team->Id(), "Answer this player's proposal first.")}) {
        auto proposal = std::make_shared<FamilySchema>();
        proposal->char_nid = from;
        proposal->family_nid = to;
        proposal->memberType = FamilyMemberType::FATHER;
        // Sets no marriage and no parents, just the one open proposal. Its direction decides the
        // text: from the player to Ann it is his own, and from Ann to the player it is one he has
        // to answer.
        Session::instance()->familyList->SetFamily(nullptr, nullptr, {proposal});
        play.client.frames(10);
        ProposeResponseWidget::CloseWnd(); // asks him about hers, which he answers later
        choose(look(ann.id()).Btn_Propose);
        EXPECT_TRUE(tells(toast));
    }
}

TEST_F(OtherPlayers, StayInViewWhenTheHouseIsFull) {
    const uint64_t own = play.player.team->Id();
    std::vector<std::shared_ptr<FamilySchema>> children;
    // Three children are the limit, so with 78, 79 and 80 the house is full.
    for (const uint64_t id : {78, 79, 80})
        children.push_back(
            std::make_shared<FamilySchema>(own, id, FamilyState::ACCEPTED, FamilyMemberType::CHILD, 0, 0));
    // The marriage is needed too. Without it, adopting would be refused for being unmarried before
    // the children are counted.
    const FamilySchema marriage(own, 77, FamilyState::ACCEPTED, FamilyMemberType::FATHER, 0, 0);
    const auto isAway = [](uint64_t) { return false; };
    Session::instance()->familyList->SetFamily(std::make_shared<Family>(&marriage, children, isAway), nullptr,
                                               {});
    OtherChrInfoWindow& window = look(ann.id());
    choose(window.Btn_Adopt);
    EXPECT_TRUE(tells("Your family has three children already."));
    EXPECT_TRUE(window.isActive());
}

// --- Who behaves badly ---

TEST_F(OtherPlayers, AreReported) {
    std::vector<BadUserReport> reports;
    // Keeps what the game server gets and gives no reply. The thanks checked below therefore do
    // not depend on one.
    play.game.server.wire.answer<BadUserReport>([&](const BadUserReport& report) {
        reports.push_back(report);
        return nullptr;
    });
    int status = 200;
    TestWebServer tracker([&](const TestWebServer::Request&) { return TestWebServer::Reply{"", status}; });
    // The client finds the tracker by the status file. The address is known only once the test's
    // web server runs, and the file has to be written before the modules start.
    writeStatus(R"({"ServerInfo": {"ServerState": {"State": "Normal"}, "RedmineUrl": ")" + tracker.address() +
                R"("}})");
    play.ui().start(ModuleManager::AddModule<VersionCheckModule>());
    play.ui().start(ModuleManager::AddModule<ErrorReportModule>());
    play.client.frames(10);

    OtherChrInfoWindow& window = look(ann.id());
    choose(window.Btn_ReportBadUser);
    auto* form = Scenes::find<BadUserReportUI>();
    ASSERT_TRUE(form);
    EXPECT_EQ(form->badUserName->text(), "Ann");
    // With an empty description nothing is sent and the form stays open, so the same form can be
    // filled in and sent below.
    choose(form->btnSubmit);
    EXPECT_THAT(reports, SizeIs(0)) << "it says nothing yet";
    form->description->setText("She took my herbs.");
    choose(form->btnSubmit);
    EXPECT_FALSE(Scenes::find<BadUserReportUI>());
    ASSERT_THAT(reports, SizeIs(1));
    EXPECT_EQ(reports[0].badUserId, ann.id());
    EXPECT_TRUE(tells("Thank you. The developers have your report."));
    // One report goes to two places: the game server gets the id of the player, and the tracker
    // gets a text for people to read.
    ASSERT_THAT(tracker.requests(), SizeIs(1));
    // In a multipart body a field's name is followed by an empty line and then by its value. The
    // last part thus shows that Hunter was sent as the reporter and does not merely occur
    // somewhere.
    for (const char* const part : {"[BAD USER] Ann", "She took my herbs.", "name=\"reporter\"\r\n\r\nHunter"})
        EXPECT_THAT(tracker.requests()[0].body, HasSubstr(part));
    choose(window.Btn_ReportBadUser);
    EXPECT_TRUE(Scenes::find<BadUserReportUI>()) << "the first one is done";
    // Closing by the key and closing by the button must both leave the way free for another form.
    pressKey(Key::escape);
    choose(window.Btn_ReportBadUser);
    ASSERT_TRUE(Scenes::find<BadUserReportUI>()) << "he has thought better of it";
    choose(Scenes::find<BadUserReportUI>()->btnCancel);
    EXPECT_FALSE(Scenes::find<BadUserReportUI>());
}

// A quest may lead the hero into another field before the player has written all.
TEST_F(OtherPlayers, AreReportedWhileTheHeroGoesOn) {
    // The form is opened without a profile. A Ref becomes false when its object is gone, so it can
    // be asked later whether the form has outlived the change of field.
    Ref<BadUserReportUI> form = BadUserReportUI::Show("Ann", ann.id());
    form->description->setText("She took my herbs.");
    play.travel("WolfMeadow");
    ASSERT_TRUE(form);
    EXPECT_EQ(form->description->text(), "She took my herbs.");
    choose(form->btnSubmit);
    // No tracker was set up here, so the thanks differ from those in the test above, but the
    // report still counts as sent.
    EXPECT_TRUE(tells("Your report has arrived.")) << "also where no tracker takes it";
    form = BadUserReportUI::Show("Ann", ann.id());
    // Leaving for the choice of a character ends the form, unlike a journey between fields.
    SceneLoader::asked(SceneType::SelectScene);
    play.client.frames(2);
    EXPECT_FALSE(form) << "he plays somebody else now";
}

// --- Where they are ---

TEST_F(OtherPlayers, AreFoundWhereTheyAre) {
    play.ui().showPlayerLocation(ann.id());
    PlayerLocationWidget& place = *play.ui().playerLocation.made();
    // Compares only the beginning, because the channel stands in the same text.
    EXPECT_TRUE(play.client.soon([&] { return place.fieldName->text.starts_with("Village"); }))
        << place.fieldName->text;
    EXPECT_THAT(place.fieldName->text, HasSubstr("CH.1"));
    choose(&place);
    EXPECT_TRUE(place.popUp->active());
    // Asks for an id that is neither Ann's nor the player's. The check follows with no frame
    // between, so the old place has to be cleared by the call itself, before any answer.
    play.ui().showPlayerLocation(play.player.team->Id() + 1000);
    EXPECT_EQ(place.fieldName->text, "-") << "that was Ann's";
    pressKey(Key::escape);
    EXPECT_FALSE(place.isActive());
    int asked = 0;
    // Set only after the widget is closed, so it counts just the questions sent from then on. None
    // may come during the long wait.
    play.game.server.wire.answer<GetPlayerLocation>([&](const GetPlayerLocation&) {
        ++asked;
        return nullptr;
    });
    play.client.wait(35);
    EXPECT_EQ(asked, 0) << "nobody looks";
}

// The answer for another one comes when the player asks for somebody else already.
TEST_F(OtherPlayers, AreNotMistakenForEachOther) {
    play.game.server.wire.answer<GetPlayerLocation>([&](const GetPlayerLocation& ask) {
        auto reply = std::make_shared<GetPlayerLocation::Result>(&ask);
        // The reply is complete and names a place, but for another player than was asked for. The
        // widget has to compare the ids and go on showing none.
        reply->teamId = 12345;
        reply->connected = true;
        reply->fieldId = "Village";
        return reply;
    });
    play.ui().showPlayerLocation(ann.id());
    play.client.frames(20);
    EXPECT_EQ(play.ui().playerLocation.made()->fieldName->text, "-");
}

TEST_F(OtherPlayers, HaveNoProfileWithoutAHero) {
    play.game.server.wire.answer<GetDetailTeamInfo>([&](const GetDetailTeamInfo& ask) {
        auto reply = std::make_shared<GetDetailTeamInfo::Result>(&ask);
        // An empty record stands for a player without a hero. The answer does arrive, but no
        // window may open for it, which is why this test asks the interface directly and does not
        // use look().
        reply->teamInfo = std::make_shared<DetailTeamInfo>();
        return reply;
    });
    play.ui().showOtherChrInfo(ann.id());
    play.client.frames(20);
    EXPECT_FALSE(WindowManager::getOverlay<OtherChrInfoWindow>(false));
}

} // namespace
} // namespace game
