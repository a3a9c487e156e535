// Players marry, adopt and leave each other.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/hud/dialogs/Dialog.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/FamilyList.h"
#include "client/net/stores/FriendList.h"
#include "client/news/IngamePushManager.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/family/FamilyLeaveWindow.h"
#include "client/social/family/FamilyUserListItem.h"
#include "client/social/family/FamilyWindow.h"
#include "client/social/family/ProposeRequestWindow.h"
#include "client/social/family/ProposeResponseWidget.h"
#include "client/social/users/ChatUserTab.h"
#include "client/social/users/InviteWindow.h"
#include "client/social/users/UserListWidget.h"
#include "client/ui/windows/Window.h"
#include "core/generic/EventLink.h"
#include "messages/family/FamilyAdoptions.h"
#include "messages/family/FamilyMembers.h"
#include "messages/family/FamilyProposals.h"
#include "records/team/items/MaterialSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/Heard.h"
#include "tests/support/PressKey.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/Click.h"
#include "tests/support/client/Neighbour.h"
#include "tests/support/client/Told.h"
#include "tests/support/steps/StandBy.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::SizeIs;
using Place = FamilyTreeIcon::RelationType;

// The player stands in the village with two neighbours, Mira and Zoe, who have clients of their
// own. What he does goes through his windows, by clicks. What they do is sent as messages from
// their clients, and some frames must then run before his client shows the outcome.
class FamilyTest : public testing::Test {
protected:
    FamilyTest() {
        play.keepPeace();
        // A proposal costs a ring and gold, so both team objects of the player and of Mira are
        // filled alike. Zoe gets nothing here; a test in which she proposes has to provide for
        // her.
        for (TestPlayer* const each : {&play.player, static_cast<TestPlayer*>(&mira)}) {
            for (TeamInfo* const team : {each->team.get(), &each->theirs()}) {
                team->team.gold = 10'000;
                team->inventory.addMaterial(ring, 2);
            }
        }
        Session::instance()->friendList->AddNearBy(first.id()); // the second one's sign-in has forgotten it
    }
    uint64_t own() const { return play.player.team->Id(); }

    void pressBack() {
        pressKey(Key::escape);
        play.client.frames(10);
    }
    // Can be called at any point of a test: the way through the menu is taken just when the window
    // is not open yet.
    FamilyWindow& openFamily() {
        if (!WindowManager::isOpened<FamilyWindow>()) {
            click(play.ui().mainMenuWindow()->tabMainMenu);
            click(play.ui().mainMenuWindow()->mainMenu->Btn_Family);
        }
        return *WindowManager::get<FamilyWindow>(false);
    }
    // Reads what the window shows, not what the store holds, so it also proves that the window was
    // refreshed.
    std::string nameAt(Place place) {
        return openFamily().basic->panel->findIcon(place)->icon->tmp_name->text;
    }
    // Invites him to that place, from the list of those around.
    void inviteTo(Place place, const TestPlayer& whom) {
        click(openFamily().basic->panel->findIcon(place)->icon);
        auto& list = *WindowManager::getOverlay<InviteWindow>(false);
        for (SceneObject* const each : list.userTabGrid->Objs()) {
            auto* const tab = each->get<ChatUserTab>();
            // The start of the label is enough, whatever follows it.
            if (each->active() && tab->getText().starts_with("Nearby")) click(tab);
        }
        // Read after the click on the tab, which decides who is listed. The grid can hold inactive
        // rows too, and those must not be clicked.
        for (SceneObject* const each : list.userListWidget->userGrid->Objs()) {
            auto* const row = each->get<UserListItem>();
            if (each->active() && row->teamId() == whom.team->Id()) return click(row->Btn_invite);
        }
        // Marks the test as failed but lets it go on, so a later check may fail as a result of
        // this one.
        ADD_FAILURE() << "not there: " << whom.team->Name().get();
    }
    // Opens the user list at that tab and gives its first row. The caller must know that there is
    // one, and that it is the one meant.
    FamilyUserListItem& row(UserListTab tab) {
        ChatWindow::Show(0, {}, ChatWindow::MenuCategory::UserList, tab);
        play.client.frames(5);
        auto& list = *WindowManager::get<ChatWindow>(false)->userListWidget;
        return *list.familyUserGrid->getFirst()->get<FamilyUserListItem>();
    }

    void propose(TestPlayer& from) {
        FamilyProposeRequest request;
        request.targetId = own();
        request.ringType = ring;
        // The role the proposer takes for herself: with MOTHER, the player reads that he would be
        // the father.
        request.memberType = FamilyMemberType::MOTHER;
        from.ask(request);
        play.client.frames(10);
    }
    // Runs no frames. A caller who wants the player's client to hear of it has to do that.
    static void accept(TestPlayer& who, uint64_t proposer) {
        FamilyProposeAnswer answer;
        answer.proposerId = proposer;
        answer.accepted = true;
        who.ask(answer);
    }
    // Mira is the one who proposes, which makes her the head. Her id then stands for the family in
    // later messages.
    void marryMira() {
        propose(mira);
        click(ProposeResponseWidget::GetMessageWindow()->arrivedWidget->btn_accept);
    }
    // Sends a message that needs little more than one id. The member pointer says which field
    // takes it, and if the message has an "accepted" field, that is set to yes; the check is made
    // at compile time, so messages without one work too.
    template <class Message>
    void tell(TestPlayer& from, uint64_t Message::*who, uint64_t whom) {
        Message message;
        message.*who = whom;
        if constexpr (requires { message.accepted; }) message.accepted = true;
        NetMsgExtension::Request(message, from.client);
        play.client.frames(10);
    }

    // The order of these members matters: the neighbours are built from the field, and the
    // references below them point into what was built before.
    PlayedField play{"Village", "Crusader", 12};
    const int32_t ring = itemNumber("Wedding_Ring01");
    Neighbour first{play, "Mira", 10}, second{play, "Zoe", 10};
    TestHero &mira = first.hero, &zoe = second.hero;
    // The session's own list, so it follows each answer without being fetched again.
    const FamilyList& family = *Session::instance()->familyList;
};

TEST_F(FamilyTest, HeProposesWithARing) {
    EXPECT_EQ(nameAt(Place::Spouse), "Nobody yet");
    // The count includes the player himself.
    EXPECT_EQ(openFamily().basic->familyCount_text->text, "1 of 9 members");
    inviteTo(Place::Spouse, mira);
    auto& window = *WindowManager::get<ProposeRequestWindow>(false);
    ASSERT_TRUE(window.isActive());
    click(window.sellBtn);
    EXPECT_EQ(toast(), "Choose a ring first.");
    // He starts with two. With one left, choosing it empties the choice, which must not look as if
    // he had none.
    mine().inventory.removeMaterial(ring, 1);
    const auto cells = [&] { return std::ranges::count_if(window.grid->Objs(), &SceneObject::active); };
    EXPECT_EQ(cells(), 5);
    click(window.grid->getFirst()->get<ItemIconWidget>());
    EXPECT_EQ(cells(), 1);
    EXPECT_FALSE(window.grid->nothing->activeSelf()) << "his only ring is chosen, not missing";
    mine().inventory.addMaterial(ring, 1);
    click(window.sellBtn);
    // Goes back one step, from the confirmation to the choice of a ring, and does not close the
    // window.
    pressBack();
    EXPECT_TRUE(window.isActive()) << "he can choose another ring";
    int32_t told = 0;
    // Listens from here on, so the first time he pressed the button is not counted.
    const EventLink hearing(PelandroMgr::EventCheck, [&](auto) { ++told; });
    click(window.sellBtn);
    EXPECT_EQ(told, 1) << "the partner counts those who want to";
    const auto& notes = window.confirmProposeWidget->lines;
    // There are three notes to tick. With two ticked, Yes sends nothing and the window stays;
    // after the third, the same button sends the proposal.
    click(notes[0]);
    click(notes[1]);
    click(window.confirmProposeWidget->btn_yes);
    EXPECT_TRUE(window.isActive()) << "he has not read all of it";
    click(notes[2]);
    // Collects what reaches Mira's client from now on, so it has to exist before the click that
    // sends the proposal.
    const Heard<FamilyAddRequestNotify> heard(mira.client);
    click(window.confirmProposeWidget->btn_yes);
    ASSERT_THAT(heard.all, SizeIs(1));
    EXPECT_EQ(heard.all[0].request->memberType, FamilyMemberType::MOTHER);
    // One of two rings and 1,000 of 10,000 gold are gone as soon as he has asked, before she
    // answers.
    EXPECT_EQ(mine().inventory.countMaterial(ring), 1);
    EXPECT_EQ(mine().team.gold, 9'000);
    click(ProposeResponseWidget::GetMessageWindow()->completeProposeWidget->btn_show_list);
    ChatWindow& chat = *WindowManager::get<ChatWindow>(false);
    click(chat.Btn_ChatList);
    EXPECT_TRUE(chat.chatTabGrid->Objs().at(1)->get<TabMenu>()->selected())
        << "he still speaks to all around";
    // His own proposal is listed in the same tab as those he receives, with a status instead of a
    // question.
    EXPECT_EQ(row(UserListTab::Propose).Txt_status->text, "Has not answered you yet.");

    accept(mira, own());
    play.client.frames(10);
    // Her yes is announced in a message box. It and the chat are closed before he goes to the
    // family window.
    click(MessageWindow::GetMessageWindow()->Btn_Ok);
    ChatWindow::Hide();
    EXPECT_EQ(nameAt(Place::Spouse), "Mira");
    EXPECT_NE(openFamily().basic->panel->ringBuffValue->text, "---");
}

TEST_F(FamilyTest, HeAnswersAProposal) {
    // With this off, a proposal that arrives opens no window and is found just in the list.
    mine().options.allowProposePopup = false;
    ChatWindow::Show(0, {}, ChatWindow::MenuCategory::UserList, UserListTab::Propose);
    play.client.frames(5);
    const auto& list = *WindowManager::get<ChatWindow>(false)->userListWidget;
    // A grid without rows and one whose first row is hidden both count as an empty list.
    EXPECT_FALSE(list.familyUserGrid->getFirst() && list.familyUserGrid->getFirst()->active());
    propose(mira);
    // Read without opening the list again: an open list has to take in the new proposal by itself.
    EXPECT_TRUE(list.familyUserGrid->getFirst()->active()) << "the list was open";
    EXPECT_EQ(ProposeResponseWidget::GetMessageWindow(), nullptr);
    FamilyUserListItem& proposal = row(UserListTab::Propose);
    EXPECT_EQ(proposal.Txt_roleValue->text, "You: the father");
    // Refusing from the list takes the proposal out of the store too.
    click(proposal.Btn_proposeCancel);
    EXPECT_TRUE(family.ProposeRequest().empty());

    propose(mira);
    // The list's button opens the window in spite of the option, because here the player asks for
    // it himself.
    click(row(UserListTab::Propose).Btn_propose);
    click(ProposeResponseWidget::GetMessageWindow()->arrivedWidget->btn_accept);
    EXPECT_TRUE(family.isMarried(own()));
    EXPECT_EQ(ProposeResponseWidget::GetMessageWindow(), nullptr);

    using enum ProposeResponseWidget::WindowType;
    // The option holds back proposals that arrive, not the news that he is married.
    auto& success = *ProposeResponseWidget::Show(Success, "Mira", mira.team->Id())->successProposeWidget;
    EXPECT_EQ(success.txt_title->text, "You are married to Mira!");
    click(success.btn_accept);
    EXPECT_EQ(ProposeResponseWidget::GetMessageWindow(), nullptr);

    const auto* const gone = ProposeResponseWidget::Show(Arrived, "Zoe", zoe.team->Id());
    EXPECT_EQ(gone, nullptr) << "he wants none that come by themselves";
    // The last argument asks for the window regardless of the option; the same call without it
    // gave none.
    const auto* const late = ProposeResponseWidget::Show(Arrived, "Zoe", zoe.team->Id(), {}, true);
    EXPECT_FALSE(late->arrivedWidget->ringIcon->object()->activeSelf()) << "it would be his own ring";
}

TEST_F(FamilyTest, HeIsAdoptedByWhomHisSpouseHasLeftBehind) {
    auto offer = std::make_shared<FamilySchema>();
    offer->char_nid = mira.team->Id();
    offer->family_nid = own();
    offer->memberType = FamilyMemberType::CHILD;
    offer->state = FamilyState::ADOPTREQUEST_SPOUSE;
    offer->spouseId = 4711; // a character that no longer exists
    // The offer goes straight into the store, past the server, since it names a spouse who does
    // not exist.
    Session::instance()->familyList->SetFamily(nullptr, nullptr, {offer});
    using enum ProposeResponseWidget::WindowType;
    const auto& panel =
        *ProposeResponseWidget::Show(ArrivedAdopt, "Mira", mira.team->Id())->arrivedFamilyAdoptWidget;
    play.client.frames(10);
    // The two spaces are right: the missing spouse's name is empty, and the sentence is still
    // built around it.
    EXPECT_EQ(panel.txt_message->text, "Mira and  want to adopt you.");
    // The offer was given no time, so its end is far in the past. The rest is shown as zero and
    // does not go below it.
    EXPECT_TRUE(panel.txt_remaintime->text.starts_with("0d 0h 0m")) << "it has ended long ago";
}

// Otherwise she would wait for ever for his Yes, and he for her.
TEST_F(FamilyTest, WhoseAnswerIsLostWithTheLineIsAskedAgain) {
    propose(mira);
    // From here the server's answers stay away, so his yes goes out and nothing comes back.
    play.game.server.wire.silent = true;
    click(ProposeResponseWidget::GetMessageWindow()->arrivedWidget->btn_accept);
    // The request is not removed on the click alone; without an answer it stays open.
    EXPECT_TRUE(family.FindRequest(mira.team->Id(), own()));
    GameClient::Instance->Disconnect(DisconnectType::Graceful);
    play.client.frames(3);
    // The store forgets it with the connection. If it stayed, the same request would look already
    // known when it is sent again, and nobody would be asked.
    EXPECT_FALSE(family.FindRequest(mira.team->Id(), own())) << "so it is news when he is back";
}

// A second proposal must not take the place of the first, and the Yes that is meant for it.
TEST_F(FamilyTest, HeMarriesWhomHeAnswers) {
    // The fixture has given her nothing, and without a ring and gold she could not propose.
    zoe.theirs().team.gold = 10'000;
    zoe.theirs().inventory.addMaterial(ring, 1);
    propose(mira);
    propose(zoe);
    // Zoe's proposal came later and has to wait: the window still asks about Mira.
    auto& first = *ProposeResponseWidget::GetMessageWindow()->arrivedWidget;
    EXPECT_NE(first.txt_title->text.find("Mira"), std::string::npos);
    click(first.btn_reject);
    play.client.frames(10);
    // Fetched again, because refusing Mira brings up the proposal that was waiting.
    auto& second = *ProposeResponseWidget::GetMessageWindow()->arrivedWidget;
    EXPECT_NE(second.txt_title->text.find("Zoe"), std::string::npos);
    click(second.btn_accept);
    // The yes counts for the name that was shown when he pressed it.
    EXPECT_EQ(family.GetSpouse(own())->memberId, zoe.team->Id());
}

TEST_F(FamilyTest, ANoticeLastsForAFewSeconds) {
    propose(mira);
    ProposeNoticeWidget& notice = *ProposeResponseWidget::GetMessageWindow()->noticeWidget;
    EXPECT_FALSE(notice.object()->active());
    // Set by hand, without a second proposal, so that the time can be measured from a known
    // moment.
    notice.Set("Zoe", true);
    EXPECT_EQ(notice.txt_message->text, "Zoe proposes to you as well");
    // Still there after 2.8 seconds and gone after 3.1, so it lasts for about three.
    play.client.wait(2.8f);
    EXPECT_TRUE(notice.object()->active());
    play.client.wait(0.3f);
    EXPECT_FALSE(notice.object()->active());
}

// The player accepted a proposal, and nothing happened.
TEST_F(FamilyTest, HeHearsThatSheHasMarriedMeanwhile) {
    // True while at least one proposal waits among the pushed news.
    const auto isNews = [] {
        const auto& news = IngamePushManager::Instance->Datas();
        return std::ranges::count(news, PushType::Propose_Requested, &IngamePushManager::PushData::type) > 0;
    };
    propose(mira);
    EXPECT_TRUE(isNews());
    FamilyProposeRequest other;
    other.targetId = zoe.team->Id();
    other.ringType = ring;
    other.memberType = FamilyMemberType::MOTHER;
    // Mira asks Zoe while her question to the player is still open. This takes a second ring, and
    // the fixture has given her two.
    mira.ask(other);
    accept(zoe, mira.team->Id());
    play.client.frames(10);
    // Her marriage withdraws the news from the player, but the window he already had stays open,
    // and that is the case to be tested.
    EXPECT_FALSE(isNews());
    // The answer comes too late. He must be told so, and the click must not marry him.
    click(ProposeResponseWidget::GetMessageWindow()->arrivedWidget->btn_accept);
    EXPECT_EQ(toast(), "That question is no longer open.");
    EXPECT_FALSE(family.isMarried(own()));
}

TEST_F(FamilyTest, TheyAdoptAChildAndSendItAway) {
    marryMira();
    // An adoption needs three steps in this order: one parent asks, the other agrees, then the
    // child accepts. The row's buttons and status change with each.
    inviteTo(Place::Child1, zoe);
    click(MessageWindow::GetMessageWindow()->Btn_Yes);
    EXPECT_TRUE(play.client.until([] { return toast() == "Your spouse has to agree."; }, 1));
    EXPECT_TRUE(row(UserListTab::Child).Btn_spouse_reject->object()->active()) << "he can take it back";
    // Mira agrees as the spouse; her answer names the child.
    tell(mira, &FamilyAdoptAnswerToSpouse::targetId, zoe.team->Id());
    EXPECT_EQ(row(UserListTab::Child).Txt_status->text, "You wait for the answer.");
    // Zoe's answer names the family instead, by the id of its head. Now there are three: the
    // player, Mira and Zoe.
    tell(zoe, &FamilyAdoptAnswerToParent::familyId, mira.team->Id());
    EXPECT_EQ(family.getFamilyCount_ContainSelf(), 3);
    ChatWindow::Hide();
    EXPECT_EQ(nameAt(Place::Child1), "Zoe");

    // Sending a child away needs both parents as well: Mira asks, and nothing happens until the
    // player agrees.
    tell(mira, &FamilyDeleteChildRequestToSpouse::targetId, zoe.team->Id());
    openFamily().Close();
    ChatWindow::Show(0, {}, ChatWindow::MenuCategory::UserList, UserListTab::Family);
    play.client.frames(5);
    auto& grid = *WindowManager::get<ChatWindow>(false)->userListWidget->familyUserGrid;
    auto* const child = grid.Objs()[1]->get<FamilyUserListItem>();
    // The click below would part him from whoever stands in that row, so the test stops here if it
    // is not Zoe.
    ASSERT_EQ(child->teamId(), zoe.team->Id());
    click(child->Btn_delete_child_agree);
    EXPECT_FALSE(family.IsFamily(zoe.team->Id()));
}

TEST_F(FamilyTest, OnlyOpenRequestsHaveAnswers) {
    marryMira(); // she is the head
    inviteTo(Place::Child1, zoe);
    click(MessageWindow::GetMessageWindow()->Btn_Yes);
    // One real row is filled again and again with made-up requests, so each state can be tested
    // without being played through.
    FamilyUserListItem& line = row(UserListTab::Child);
    // Gives the names of the visible buttons in the order of the table below, each followed by a
    // space: "part keep " means that those two are shown and the other six are not.
    const auto answers = [&](FamilyMemberType type, FamilyState state, uint64_t from, uint64_t to) {
        line.Set(std::make_shared<FamilySchema>(from, to, state, type, 0, 0u));
        std::string shown;
        for (const auto& [button, name] : {std::pair(line.Btn_propose, "propose "),
                                           {line.Btn_proposeCancel, "refuse "},
                                           {line.Btn_spouse_accept, "agree "},
                                           {line.Btn_spouse_reject, "withdraw "},
                                           {line.Btn_delete_child_request, "send "},
                                           {line.Btn_delete_child_cancel, "cancel "},
                                           {line.Btn_delete_child_agree, "part "},
                                           {line.Btn_delete_child_refuse, "keep "}}) {
            if (button->object()->activeSelf()) shown += name;
        }
        return shown;
    };
    using enum FamilyState;
    constexpr auto child = FamilyMemberType::CHILD, father = FamilyMemberType::FATHER;
    const uint64_t head = mira.team->Id(), other = zoe.team->Id();
    // Zoe's open proposal to him can be accepted or refused; once it is refused, as in the next
    // line, no button is left.
    EXPECT_EQ(answers(father, REQUESTED, other, own()), "propose refuse ");
    EXPECT_EQ(answers(father, REFUSED, other, own()), "");
    // The head has asked for the child, so he, as her spouse, is the one who may agree. With the
    // ids exchanged, the request comes from Zoe, who is not of his family.
    EXPECT_EQ(answers(child, ADOPTREQUEST_HEAD, head, other), "agree ");
    EXPECT_EQ(answers(child, ADOPTREQUEST_HEAD, other, head), "") << "another family";
    EXPECT_EQ(answers(child, ACCEPTED, head, other), "");
    // The head wants to send the child away, and her spouse decides. In the next line the spouse
    // is the one who asked, which is himself, so he can just take it back.
    EXPECT_EQ(answers(child, DELETE_CHILD_REQUEST_HEAD, head, other), "part keep ");
    EXPECT_EQ(answers(child, DELETE_CHILD_REQUEST_SPOUSE, head, other), "cancel ");
}

TEST_F(FamilyTest, HeIsAdoptedAndLeavesAtTheElder) {
    // Here the player is the child: Mira and Zoe marry by messages alone, and Mira takes the role
    // of the father. That is why her name is expected in that place later.
    FamilyProposeRequest proposal;
    proposal.targetId = zoe.team->Id();
    proposal.ringType = ring;
    proposal.memberType = FamilyMemberType::FATHER;
    mira.ask(proposal);
    accept(zoe, mira.team->Id());
    FamilyAdoptRequestToSpouse wish;
    wish.targetId = own();
    mira.ask(wish);
    // With Zoe's consent the offer reaches the player, and the frames run in tell() let his client
    // hear of it.
    tell(zoe, &FamilyAdoptAnswerToSpouse::targetId, own());
    EXPECT_EQ(toast(), "Mira wants to adopt you. Answer in the chat, under Players.");
    click(row(UserListTab::Child).Btn_child_accept);
    auto& offer = *ProposeResponseWidget::GetMessageWindow()->arrivedFamilyAdoptWidget;
    EXPECT_EQ(offer.txt_message->text, "Mira and Zoe want to adopt you.");
    click(offer.btn_accept);
    ChatWindow::Hide();
    EXPECT_EQ(nameAt(Place::Father), "Mira");
    openFamily().Close();

    play.world().npcs().findNpc("Village.Elder")->onClick();
    // The window does not open with the click; the hero first needs time to get to the elder.
    ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<FamilyLeaveWindow>(); }, 30));
    auto& window = *WindowManager::get<FamilyLeaveWindow>(false);
    // A child of the family has no marriage to end, so this button just tells him so.
    click(window.btn_applyDivorce);
    EXPECT_EQ(toast(), "You are not married.");
    click(window.btn_applyLeaveFamily);
    FamilyLeavePopupWidget& popup = *window.familyLeavePopupWidget;
    // Closes the question but leaves the elder's window open, so that the next click can bring the
    // question up again.
    pressBack();
    EXPECT_FALSE(popup.isActive());
    click(window.btn_applyLeaveFamily);
    click(popup.btn_apply);
    EXPECT_TRUE(family.IsChild(own())) << "he has not read it";
    for (const auto& note : popup.lines) click(note);
    // Puts a refusal in place of the server's own answer, to show that a failed attempt neither
    // ends his membership nor blocks the button.
    play.game.server.wire.answer<FamilyLeaveRequest>(
        [](const FamilyLeaveRequest& ask) { return refusal(&ask, "family.none"); });
    click(popup.btn_apply);
    EXPECT_TRUE(family.IsChild(own()));
    // Closes the message if the refusal was told in a box, which could otherwise lie over the
    // button.
    if (auto* const told = MessageWindow::GetMessageWindow()) click(told->Btn_Ok);
    // An empty function takes the refusal away again, and the server answers by itself.
    play.game.server.wire.answer<FamilyLeaveRequest>({});
    // Read after the refused attempt, so the 500 is what the successful one costs. The notes are
    // still ticked from before.
    const int64_t gold = mine().team.gold;
    click(popup.btn_apply); // he can try again
    EXPECT_FALSE(family.IsChild(own()));
    EXPECT_FALSE(window.isActive());
    EXPECT_EQ(mine().team.gold, gold - 500);
}

// The button would do nothing.
TEST_F(FamilyTest, TheQuestionAboutADivorceGoesWithTheMarriage) {
    marryMira();
    play.world().npcs().findNpc("Village.Elder")->onClick();
    ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<FamilyLeaveWindow>(); }, 30));
    auto& window = *WindowManager::get<FamilyLeaveWindow>(false);
    click(window.btn_applyDivorce);
    EXPECT_TRUE(window.divorcePopupWidget->isActive());
    // Mira is put beside the elder before her request goes out.
    standBy(mira, "Village.Elder");
    FamilyLeaveRequest leave;
    // Her own id, as she is the head of this family.
    leave.familyId = mira.team->Id();
    leave.isDivorce = true;
    mira.ask(leave);
    play.client.frames(10);
    EXPECT_FALSE(family.isMarried(own()));
    // He pressed nothing. The news of the divorce alone has to close the question he had open.
    EXPECT_FALSE(window.divorcePopupWidget->isActive());
}

TEST_F(FamilyTest, TheElderOnlyTalksToThoseBesideHim) {
    marryMira();
    // The elder's words come from this table, and the check on the dialog's text further down
    // depends on it.
    TestTexts::load<DialogTable>();
    LobbyNpc& elder = *play.world().npcs().findNpc("Village.Elder");
    elder.setting->shopDialogId = "FamilyShop"; // as the village's scene has it
    elder.onClick();
    ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<FamilyLeaveWindow>(); }, 30));
    auto& window = *WindowManager::get<FamilyLeaveWindow>(false);
    click(window.btn_applyDivorce);
    EXPECT_EQ(window.divorcePopupWidget->title_msg->text, "Divorce Mira?");
    AvatarManager::Remove(mira.team->Id());
    window.SelectDivorce();
    EXPECT_EQ(window.divorcePopupWidget->title_msg->text, "Divorce xxx?") << "until her name is known";
    // With no gold the divorce fails on the price. The question closes, the window stays, and the
    // elder's opening words are back.
    mine().team.gold = 0;
    window.ApplyDivorceLeave();
    EXPECT_EQ(toast(), textOf("toasts", "insufficientcrystal"));
    EXPECT_FALSE(window.divorcePopupWidget->isActive());
    EXPECT_EQ(window.dialog->tmp_text->text, "You want to leave your family? Think it over.");
    // Twelve units away is too far from the elder, so his window closes by itself, and the
    // marriage is as it was.
    play.walkTo(play.hero().getPos() - Vector3(12, 0, 0));
    EXPECT_FALSE(window.isActive());
    EXPECT_TRUE(family.isMarried(own()));
}

} // namespace
} // namespace game
