// How somebody leads his guild, by taps on the pages for that, while its members hear of it.
#include <gmock/gmock.h>

#include "client/guild/home/GuildBasicWidget.h"
#include "client/guild/manage/GuildInfoChangeWidget.h"
#include "client/guild/manage/GuildManageApplicantsWidget.h"
#include "client/guild/manage/GuildManageBasicWidget.h"
#include "client/guild/manage/GuildManageMembersWidget.h"
#include "client/guild/manage/GuildManageTaxWidget.h"
#include "client/guild/manage/GuildManagerWindow.h"
#include "client/guild/manage/GuildMemberChangeWidget.h"
#include "client/guild/manage/GuildMemberDonateHistoryWidget.h"
#include "client/guild/manage/GuildMemberInfoWidget.h"
#include "client/guild/manage/GuildMemberList.h"
#include "client/guild/manage/GuildMembersWidget.h"
#include "client/guild/window/GuildInfoWindow.h"
#include "client/guild/window/GuildWindow.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/CharacterDescWidget.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "core/time/TimeUtil.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildlife/GuildFunds.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/guild/GuildChatItem.h"
#include "records/guild/GuildMemberInfo.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/ways/LastCondition.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/support/Heard.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/client/Click.h"
#include "tests/support/client/ShownRows.h"
#include "tests/support/client/Told.h"
#include "tests/support/steps/FoundGuild.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using JoinType = GuildSchema::JoinType;
using Rank = GuildMemberType;

// The server files memberships under the team's id, so lookups such as rankOf() and findMember()
// take this number and not the player.
uint64_t id(const TestPlayer& player) {
    return player.team->Id();
}

// Ann leads the Owls; Bob and Cid ask to join.
class GuildManagement : public testing::Test {
protected:
    // The filter is added before the guild is founded, so what the client receives from then on
    // passes through the data store that the pages read. Gold is set in two places because the
    // server and Ann's client keep separate copies. NeedAllow must be set before Bob and Cid ask,
    // so that their requests wait as applications until Ann accepts them.
    GuildManagement() {
        ann.client.addReceiveFilter(&DataStore::init());
        ann.theirs().team.gold = ann.team->team.gold = 1000;
        foundGuild(ann, "Owls", 7);
        owls().info.joinType = JoinType::NeedAllow;
        GuildRequestJoin application;
        application.guildId = owls().Id();
        for (TestPlayer* const each : {&bob, &cid}) each->ask(application);
    }

    // Members are constructed in the order of declaration and destroyed in reverse. The client and
    // the game come before the players, who are built with the game and must be gone before it.
    TestClient client;
    TestGame game;
    TestPlayer bob{game, "Bob", "Crusader", 9}, cid{game, "Cid", "Crusader", 9},
        ann{game, "Ann", "Crusader", 9};

    // Looks the guild up by name at each call and dereferences the result, so the guild must
    // exist. A test that has ended the guild asks find() itself and compares with null.
    Guild& owls() const { return *guilds.of(game.server).find("Owls"); }
    // Reads the server's record, not what Ann's client shows. Somebody without a membership counts
    // as None, which is how a removed member is recognised.
    Rank rankOf(const TestPlayer& player) const {
        const auto state = guilds.of(game.server).membershipOf(id(player));
        return state ? Rank{state->memberType} : Rank::None;
    }
    // Writes the rank straight into the server's records, without Ann's acceptance and without the
    // notices that would follow it. It relies on the applications made in the constructor, since
    // findMember() must already find a record for each player. The closing learn() brings the new
    // ranks to Ann's client.
    void join(std::initializer_list<const TestPlayer*> all) {
        for (const TestPlayer* const each : all) owls().findMember(id(*each))->memberType = 2;
        learn();
    }
    // What a test has changed at the server without a word.
    void learn() {
        // Ann asks for the guild again, and the answer refreshes the records on her client. Tests
        // call this after writing to owls() directly, as such a write sends nothing by itself.
        GuildGetBasicInfo request;
        request.id = owls().Id();
        ann.ask(request);
    }

    // Answers the question that is open, so a step before it must have raised one. The text is
    // read before the tap, while the question still stands, and kept in `asked` for a test to
    // compare later.
    void agree() {
        asked = messageText();
        click(Scenes::find<MessageWindow>()->Btn_Yes);
    }
    std::string asked; // to which she has agreed last
    // A null part counts as not shown. EXPECT_FALSE(isShown(...)) therefore holds both for a
    // window that was never made and for one that is hidden.
    static bool isShown(const Component* part) { return part && part->object()->active(); }
    static bool tells(const char* category, const char* key) { return toast() == textOf(category, key); }

    // The page of a tab for those who lead the guild.
    template <class Page>
    Page& open(const Ref<TabMenu> GuildManagerWindow::*tab, const Ref<Page> GuildManagerWindow::*page) {
        // An active guild window is used again, so a test can go from tab to tab without losing
        // the state of the pages. Tab_Manage is tapped only while no manager window is found. The
        // two member pointers pick the tab to tap and the page to return, and the type of the
        // second one settles Page.
        GuildWindow* const window = GuildWindow::instance() && GuildWindow::instance()->isActive()
                                        ? GuildWindow::instance()
                                        : GuildWindow::open();
        client.frames(10);
        if (!Scenes::find<GuildManagerWindow>()) click(window->Tab_Manage);
        auto& manager = *Scenes::find<GuildManagerWindow>();
        click(manager.*tab);
        return *(manager.*page);
    }
    GuildManageTaxWidget& openFunds() {
        // The funds are usually written at the server by the test, so the client must fetch them
        // before the page shows what there is to distribute.
        learn();
        return open(&GuildManagerWindow::Tab_Tax, &GuildManagerWindow::tax);
    }
    GuildManageMembersWidget& openMembers() {
        return open(&GuildManagerWindow::Tab_Members, &GuildManagerWindow::members);
    }
    // Gives the names in the order of the rows, which lets ElementsAre check the sorting as well
    // as who is there.
    static std::vector<std::string> names(const SmartGrid& grid) {
        std::vector<std::string> names;
        for (const auto* const row : rowsOf<GuildMemberItemWidget>(grid))
            names.push_back(*row->info()->GetName());
        return names;
    }
    // The grid can hold inactive rows beside the shown ones, so these are passed over and a name
    // left in one is not found. A missing row throws with its name, which ends the test there
    // instead of handing a null to click().
    static GuildMemberItemWidget& row(const GuildMemberList& list, const char* name) {
        for (SceneObject* const each : list.grid->Objs()) {
            auto* const found = each->get<GuildMemberItemWidget>();
            if (each->activeSelf() && found->info()->GetName() == name) return *found;
        }
        throw std::runtime_error(std::string("There is no row of ") + name);
    }
    void give(const char* name, Rank rank) {
        click(row(*openMembers().list, name).Btn_Change);
        choose(rank);
    }
    // The panel for a member must be open already. The list of ranks is opened first, as its items
    // are searched by their translated label. The rank must be on offer and differ from the
    // present one: otherwise confirming asks nothing, and agree() has no question to answer.
    void choose(Rank rank) {
        auto& panel = *Scenes::find<GuildMemberChangeWidget>();
        click(panel.memberTypeDrop);
        for (auto* const each : panel.memberTypeDrop->openList()->allInTree<DropdownItem>()) {
            if (each->label->text != textOf("guildmembertypes", rank)) continue;
            click(each);
            // Leaves the loop at once, since the tap may close the list whose items are being
            // walked.
            break;
        }
        click(panel.Btn_Confirm);
        agree();
    }
};

// One long run through the manager window, in which each part builds on the last: accepted
// applicants get ranks and shares, one is removed, and the other becomes master. Most steps are
// checked twice, at the server through rankOf() or owls() and on the page or at the member who
// hears of it.
TEST_F(GuildManagement, LeadsFromApplicantsToANewMaster) {
    // An odd amount, so that an even split between two members leaves something over.
    owls().info.crystal = 1001;
    // These record messages from here on, so they must exist before the steps whose notices they
    // count.
    const Heard<GuildChangeOption::Result> notices(bob.client);
    const Heard<GuildBanMember::Result> removed(cid.client);
    const auto mails = [&](const TestPlayer& player) { return mailboxes.of(player.there()).mails.size(); };
    // Bob may have mail already, so the later check compares with this number instead of expecting
    // exactly one.
    const auto mailsBefore = mails(bob);

    auto& applicants = open(&GuildManagerWindow::Tab_Applicants, &GuildManagerWindow::applicants);
    EXPECT_THAT(names(*applicants.list->grid), ElementsAre("Bob", "Cid"));
    click(row(*applicants.list, "Bob").Btn_Accept);
    EXPECT_EQ(rankOf(bob), Rank::Member);
    EXPECT_FALSE(applicants.isActive());
    // Accepting somebody leaves the page of applicants, so its tab is tapped again before the next
    // one. The second list also shows that Bob is no longer waiting.
    click(Scenes::find<GuildManagerWindow>()->Tab_Applicants);
    EXPECT_THAT(names(*applicants.list->grid), ElementsAre("Cid"));
    click(row(*applicants.list, "Cid").Btn_Accept);

    give("Bob", Rank::Elder);
    EXPECT_EQ(asked, "Give Bob the rank Elder?");
    EXPECT_EQ(rankOf(bob), Rank::Elder);
    auto& panel = *Scenes::find<GuildMemberChangeWidget>();
    EXPECT_EQ(panel.tmp_memberType->text, textOf("guildmembertypes", Rank::Elder));
    // The panel stays open after a rank is given, with the new rank on it, and has to be closed
    // before the next page is used.
    click(panel.Btn_Close);

    auto& funds = openFunds();
    // A tap on the row itself chooses the member for a share.
    for (const char* const name : {"Bob", "Cid"}) click(row(*funds.list, name).object());
    click(funds.Btn_InputTax);
    // Escape must close the number pad and leave the page behind it open. The check is an ASSERT
    // because the following taps need that page.
    Input::press(Key::escape);
    Input::release(Key::escape);
    client.frames(3);
    ASSERT_TRUE(funds.isActive() && !funds.numpad->object()->active()) << "first what is in front";
    click(funds.Btn_InputTax);
    // With 1001 crystals and two members chosen, the greatest equal share is 500. That makes 2 *
    // 500 = 1,000 to distribute and 1001 - 1000 = 1 left.
    click(funds.numpad->Btn_Max);
    click(funds.numpad->Btn_Confirm);
    EXPECT_EQ(funds.crystalToDistribute->text, "1,000");
    EXPECT_EQ(funds.crystalAfterDist->text, "1");
    click(funds.Btn_Distribute);
    agree();
    // Shares are paid one after another, the next being asked for after the answer to the last, so
    // the run needs some frames. Whoever has been paid drops out of the chosen ones, which is why
    // that grid ends empty.
    client.frames(20);
    EXPECT_THAT(names(*funds.selectedGrid), IsEmpty());
    EXPECT_EQ(funds.crystalOwned->text, "1");
    EXPECT_EQ(mails(bob), mailsBefore + 1);

    auto& basic = open(&GuildManagerWindow::Tab_Basic, &GuildManagerWindow::basic);
    // The tags are there to be removed: the members receive the plain words.
    basic.input_notice->setText("We <b>meet</b> at dusk");
    basic.input_chatnotice->setText("Be kind");
    click(basic.LimitLv_20);
    click(basic.Btn_Save);
    EXPECT_TRUE(tells("guild", "savechanges"));
    // Two notices and a level are saved together, and Bob hears of them in a single message.
    ASSERT_THAT(notices.all, SizeIs(1));
    EXPECT_EQ(notices.all[0].notice, "We meet at dusk");
    EXPECT_EQ(notices.all[0].chatNotice, "Be kind");
    EXPECT_EQ(owls().info.joinReqLevel, 20);

    auto& members = openMembers();
    click(row(*members.list, "Cid").Btn_Ban);
    agree();
    EXPECT_EQ(asked, "Remove Cid from the guild?");
    EXPECT_THAT(names(*members.list->grid), ElementsAre("Ann", "Bob"));
    EXPECT_THAT(removed.all, SizeIs(1));
    EXPECT_EQ(rankOf(cid), Rank::None);

    // Handing over the guild has a question of its own, since Ann can't take it back. Afterwards
    // the manager's panel is gone and she is on the home page, with Bob as the master shown there.
    give("Bob", Rank::Master);
    EXPECT_EQ(asked, "Hand the guild over to Bob? Only its new master can undo that.");
    EXPECT_EQ(rankOf(bob), Rank::Master);
    const auto* const home = Scenes::find<GuildBasicWidget>();
    ASSERT_TRUE(home);
    EXPECT_TRUE(isShown(home->Btn_Leave)) << "she is free to go";
    EXPECT_EQ(home->masterAvatar->reqTeamId, id(bob));
    EXPECT_FALSE(isShown(Scenes::find<GuildMemberChangeWidget>()));
}

// She has agreed to both, and would hear nothing of the second one.
TEST_F(GuildManagement, SaysThatALeaderMustWaitForTheLastAnswer) {
    join({&bob, &cid});
    const auto& members = openMembers();
    // The lag starts after the page has opened, so it holds back the answers to the removals and
    // not those the page needs.
    game.server.wire.lag = 300;
    for (const char* const name : {"Bob", "Cid"}) {
        client.wait(5);
        // Clears what was said before, so that the toast read at the end belongs to the second
        // removal.
        Toast::SkipToast();
        click(row(*members.list, name).Btn_Ban);
        agree();
    }
    EXPECT_EQ(toast(), "The last answer is still on its way.");
}

// New records of the members come whenever the guild is asked for again.
TEST_F(GuildManagement, ShowsRanksOfNewRecordsOfTheMembers) {
    join({&bob});
    click(row(*openMembers().list, "Bob").Btn_Change);
    // The records are replaced while the panel is open. A panel that held on to the record it was
    // opened with would go on showing Bob's old rank, although the server has the new one.
    learn();
    choose(Rank::Elder);
    ASSERT_EQ(rankOf(bob), Rank::Elder);
    EXPECT_EQ(Scenes::find<GuildMemberChangeWidget>()->tmp_memberType->text,
              textOf("guildmembertypes", Rank::Elder));
}

TEST_F(GuildManagement, ChoosesTheRankThatAnotherLeaderHasGivenMeanwhile) {
    join({&bob, &cid});
    // Cid needs a leading rank at the server, or his own request to promote Bob would not be
    // granted.
    owls().findMember(id(cid))->memberType = static_cast<int32_t>(Rank::SubMaster);
    click(row(*openMembers().list, "Bob").Btn_Change);
    GuildChangeMemberClassType promotion;
    promotion.memberid = id(bob);
    promotion.type = Rank::Elder;
    cid.ask(promotion);
    client.frames(2);
    auto& panel = *Scenes::find<GuildMemberChangeWidget>();
    EXPECT_EQ(panel.tmp_memberType->text, textOf("guildmembertypes", Rank::Elder));
    // The panel has moved its choice to Elder along with the record. Confirming therefore changes
    // nothing and raises no question; had the choice stayed on the old rank, this tap would offer
    // to undo Cid's promotion.
    click(panel.Btn_Confirm);
    EXPECT_FALSE(isShown(Scenes::find<MessageWindow>())) << "she has chosen nothing";
}

// --- Funds ---

TEST_F(GuildManagement, CountsSharesBeyondWhatATreasuryHolds) {
    join({&bob, &cid});
    // Three shares of 1,500,000,000 make 4,500,000,000, which is more than 32 bits hold. Wrapped,
    // the sum would be 4,500,000,000 - 4,294,967,296 = 205,032,704, less than the 1,600,000,000 in
    // the treasury, and the distribution would seem affordable.
    owls().info.gold = 1'600'000'000;
    auto& funds = openFunds();
    click(funds.pointTypeGrid->Objs()[1]);
    click(funds.Btn_InputTax);
    // The share is entered while nobody is chosen, when a single one still fits the treasury. The
    // total outgrows it only as members are added.
    funds.numpad->SetValue(1'500'000'000);
    click(funds.numpad->Btn_Confirm);
    for (const char* const name : {"Ann", "Bob", "Cid"}) click(row(*funds.list, name).object());
    EXPECT_EQ(funds.crystalToDistribute->text, "4,500,000,000");
    click(funds.Btn_Distribute);
    EXPECT_TRUE(tells("toasts", "guildtax.insufficient"));
    EXPECT_FALSE(isShown(Scenes::find<MessageWindow>()));
}

// The input lock ends before a run does.
TEST_F(GuildManagement, PaysEachMemberOnce) {
    join({&bob, &cid});
    owls().info.crystal = 1000;
    std::vector<std::shared_ptr<GuildDistributeTax::Result>> late;
    // Keeps back the answer to each payment and returns null, so nothing is sent until the test
    // sends it. The size of `late` thus counts the payments that were asked for.
    game.server.wire.answer<GuildDistributeTax>([&](const GuildDistributeTax& ask) {
        late.push_back(std::make_shared<GuildDistributeTax::Result>(&ask));
        late.back()->memberid = ask.memberid;
        return nullptr;
    });
    auto& funds = openFunds();
    for (const char* const name : {"Bob", "Cid"}) click(row(*funds.list, name).object());
    click(funds.Btn_InputTax);
    click(funds.numpad->Btn_Confirm);
    click(funds.Btn_Distribute);
    agree();
    // Two members are chosen but one payment has gone out: the second waits for the answer to the
    // first.
    ASSERT_THAT(late, SizeIs(1));
    client.wait(9);
    game.server.wire.send(*late[0]);
    client.wait(2);
    ASSERT_THAT(late, SizeIs(2));
    // The run is still waiting for Cid's answer, so a second tap must be turned down and not start
    // another run.
    click(funds.Btn_Distribute);
    EXPECT_TRUE(tells("toasts", "guildtax.underway"));
    EXPECT_TRUE(client.until([] { return tells("toasts", "guildtax.unanswered"); }, 10));
    client.frames(2);
    // Bob's answer came and he is off the list. Cid stays chosen because nobody knows yet whether
    // he was paid.
    EXPECT_THAT(names(*funds.selectedGrid), ElementsAre("Cid"));
    // Trying again is refused while the earlier request is open, as it could pay Cid twice. When
    // the late answer arrives it still counts and takes him off the list, and `late` shows that no
    // third payment was asked for.
    click(funds.Btn_Distribute);
    agree();
    EXPECT_EQ(toast(), "The last answer is still on its way.");
    game.server.wire.send(*late[1]);
    client.frames(5);
    EXPECT_THAT(names(*funds.selectedGrid), IsEmpty()) << "he was paid after all";
    EXPECT_THAT(late, SizeIs(2));
}

// --- Notices ---

TEST_F(GuildManagement, KeepsItsLevelWhenANoticeIsSavedInShort) {
    // Level 7 lies between the levels that the manager's page offers, and saving there would lower
    // it to 1. The short panel changes the notice alone, so it must send the level and the way of
    // joining back as they were.
    owls().info.joinReqLevel = 7;
    learn();
    GuildWindow::open();
    client.frames(10);
    click(Scenes::find<GuildBasicWidget>()->Btn_EditNotice);
    auto& panel = *Scenes::find<GuildInfoChangeWidget>();
    panel.notice->setText("Dusk");
    click(panel.Btn_Confirm);
    EXPECT_FALSE(panel.isActive());
    EXPECT_EQ(owls().info.notice, "Dusk");
    EXPECT_EQ(owls().info.joinReqLevel, 7);
    EXPECT_EQ(owls().info.joinType, JoinType::NeedAllow);
}

// Whoever saved later brought the old notice back.
TEST_F(GuildManagement, KeepsWhatAnotherLeaderChangesMeanwhile) {
    join({&bob});
    owls().findMember(id(bob))->memberType = static_cast<int32_t>(Rank::SubMaster);
    auto& page = open(&GuildManagerWindow::Tab_Basic, &GuildManagerWindow::basic);
    // Typed before Bob saves, so his change arrives while Ann has an unsaved one on the page.
    page.input_chatnotice->setText("Bring torches");
    // Bob's request carries all four settings, including a chat notice that competes with the one
    // Ann is typing.
    GuildChangeOption others;
    others.notice = "We meet at nine";
    others.chatNotice = "Nine!";
    others.joinType = JoinType::NeedAllow;
    others.limitLevel = 20;
    bob.ask(others);
    client.frames(10);
    click(page.JoinType_Open);
    click(page.Btn_Save);
    // What Ann touched is hers, the chat notice and the open joining. What she left alone, the
    // notice and the level, keeps Bob's values instead of those her page had opened with.
    EXPECT_EQ(owls().info.notice, "We meet at nine");
    EXPECT_EQ(owls().info.joinReqLevel, 20);
    EXPECT_EQ(owls().info.joinType, JoinType::Open);
    EXPECT_EQ(owls().chatNotice->msg, "Bring torches");
}

TEST_F(GuildManagement, OpensOnTheNextLowerLevel) {
    // A stored level that has no button falls to the nearest one below: 19 becomes 1, 25 becomes
    // 20 and 55 becomes 50.
    const std::pair<int32_t, int32_t> cases[] = {{19, 1}, {25, 20}, {55, 50}};
    for (const auto& [stored, saved] : cases) {
        owls().info.joinReqLevel = stored;
        // The level was written at the server only, so the client's copy is dropped to make the
        // page fetch it again. Nothing is chosen before saving, so the saved level is the one the
        // page opened on.
        DataStore::instance().guilds.clear();
        click(open(&GuildManagerWindow::Tab_Basic, &GuildManagerWindow::basic).Btn_Save);
        EXPECT_EQ(owls().info.joinReqLevel, saved) << stored;
        // Closes the windows so that the next round opens the page anew with its own level.
        WindowManager::close();
        client.frames(5);
    }
}

TEST_F(GuildManagement, EndsOnlyWithALonelyMaster) {
    // Only Bob joins. Cid remains an applicant, and his waiting request does not keep the guild
    // from ending later.
    join({&bob});
    auto& basic = open(&GuildManagerWindow::Tab_Basic, &GuildManagerWindow::basic);
    click(basic.Btn_Destroy);
    EXPECT_TRUE(tells("guild", "destroyerror"));
    // Bob leaves by his own request, and Ann's client has to hear of it without learn() before the
    // second tap can succeed.
    bob.ask(GuildLeave());
    client.frames(5);
    click(basic.Btn_Destroy);
    agree();
    EXPECT_TRUE(isShown(GuildWindow::instance()->Tab_List));
    EXPECT_FALSE(isShown(GuildWindow::instance()->Tab_Manage));
    EXPECT_EQ(guilds.of(game.server).find("Owls"), nullptr);
}

// --- What all members see ---

class GuildMembersPage : public GuildManagement {
protected:
    GuildMembersWidget& openPage() {
        GuildWindow* const window = GuildWindow::open();
        client.frames(10);
        click(window->info->Tab_Members);
        return *Scenes::find<GuildMembersWidget>();
    }
};

TEST_F(GuildMembersPage, GoesOnWhenAnAnswerLacksSomething) {
    join({&bob, &cid});
    // The answer arrives but carries no details of the member. The panel must open all the same
    // and keep the description hidden.
    game.server.wire.answer<GuildGetMemberInfo>(
        [](const GuildGetMemberInfo& ask) { return std::make_shared<GuildGetMemberInfo::Result>(&ask); });
    auto& page = openPage();
    click(row(*page.list, "Bob").object());
    auto& info = *Scenes::find<GuildMemberInfoWidget>();
    EXPECT_FALSE(isShown(info.desc));
    click(info.Btn_Close);

    bool refuses = true;
    game.server.wire.answer<GuildGetDonateHistories>(
        [&](const GuildGetDonateHistories& ask) -> std::shared_ptr<NetMsgResult> {
            // std::exchange yields true once, so the first request is refused and later ones get
            // histories.
            if (std::exchange(refuses, false)) return refusal(&ask, "guild.noright");
            auto reply = std::make_shared<GuildGetDonateHistories::Result>(&ask);
            // The list has a null entry in front of the real one. The null must take up no row, so
            // the gift of 5000 is expected in the first.
            reply->histories.edit() = {nullptr, std::make_shared<GuildDonateHistory>()};
            reply->histories.edit()[1]->skylight = 5000;
            return reply;
        });
    // The first round meets the refusal and shows no lines, the second shows one. In both the sign
    // of loading must be gone, since a refusal ends the waiting too.
    for (const std::size_t lines : {0, 1}) {
        click(row(*page.list, "Bob").Btn_DonateHistory);
        auto& gifts = *Scenes::find<GuildMemberDonateHistoryWidget>();
        EXPECT_FALSE(isShown(gifts.loading.get()->get<Component>()));
        // The grid may keep inactive rows, so only active ones are counted.
        const auto shown = gifts.grid->Objs();
        EXPECT_EQ(std::ranges::count_if(shown, &SceneObject::activeSelf), lines);
        if (lines > 0)
            EXPECT_EQ(shown[0]->get<GuildMemberDonateHistoryItem>()->text->text, "Sky lights given: 5000");
        click(gifts.Btn_Close);
    }
}

TEST_F(GuildMembersPage, GivesTheGuildToWhoeverIsStillThere) {
    join({&bob, &cid});
    constexpr uint32_t long_ = 30 * 24 * 3600;
    // 30 * 24 * 3600 is 2,592,000, thirty days in seconds.
    const uint32_t then = TimeUtil::GetCurrentUSec() - long_;
    // Mastership is kept in several places, which must agree: the guild's master id, the ranks of
    // both members, and the rank in the session of Ann's client.
    owls().info.masterId = id(bob);
    owls().findMember(id(bob))->memberType = static_cast<int32_t>(Rank::Master);
    owls().findMember(id(ann))->memberType = static_cast<int32_t>(Rank::Member);
    Session::instance()->guildJoinState->memberType = static_cast<int32_t>(Rank::Member);
    bob.theirs().team.lastLoginTime = then;
    const uint64_t master = id(bob);
    bob.there().leaveCharacter();
    // Written after Bob has left, so that his leaving can't replace the old time.
    lastConditions.of(game.server, master).at = then; // as if he had left then
    learn();
    EXPECT_FALSE(isShown(row(*openPage().list, "Bob").Btn_Degrade)) << "she is new";

    // Bob has been away long enough, but Ann also has to have been a member for long. Her date of
    // joining is set both at the server, which decides, and in the session, which the page looks
    // at for the button.
    owls().findMember(id(ann))->joined = Session::instance()->guildJoinState->joined = then;
    // Redraws the open page with the new date. The row is then looked up again rather than kept
    // from before.
    WindowManager::Invalidate();
    client.frames(3);
    click(row(*Scenes::find<GuildMembersWidget>()->list, "Bob").Btn_Degrade);
    agree();
    EXPECT_EQ(rankOf(ann), Rank::Master);
    EXPECT_TRUE(tells("toasts", "guild.leads"));
    EXPECT_EQ(rankOf(bob), Rank::Member);
    EXPECT_TRUE(Scenes::find<GuildMembersWidget>()->isActive()) << "he goes on looking at them";
    EXPECT_TRUE(isShown(GuildWindow::instance()->Tab_Manage));
}

// --- Orders and ranks ---

TEST(GuildMemberSort, HasFiveOrders) {
    // The dates of joining run from 1 to 6 and serve as team ids too, so an expected list of ids
    // can be read as a list of dates.
    TestClient client;
    const int32_t week = TimeUtil::getGameWeek();
    const auto member = [&](const char* name, Rank rank, uint32_t joined, bool online, uint32_t login,
                            int32_t points) {
        const auto made = std::make_shared<GuildMemberInfo>();
        made->teamId = joined;
        made->memberType = static_cast<int32_t>(rank);
        made->joinDate = joined;
        made->contributionOfWeek = points;
        // The 99 points belong to last week and must count as none in this one, although they are
        // the highest number here.
        made->thisWeek = points == 99 ? week - 1 : week;
        made->avatar = std::make_shared<AvatarGuildSchema>();
        made->avatar->teamName = name;
        made->avatar->online = online;
        made->avatar->lastLoginTime = login;
        return made;
    };
    const GuildMemberSort::Members all{
        member("_x", Rank::Elder, 5, false, 90, 3),     member("7up", Rank::Master, 4, true, 10, 3),
        member("\u4E00", Rank::Elder, 2, true, 20, 99), member("bo", Rank::Member, 1, false, 80, 7),
        member("Al", Rank::Member, 6, false, 95, 1),    member("\uAC00", Rank::SubMaster, 3, false, 5, 0)};
    // Order 0 goes by rank, 1 by who is online and then by the latest login, 2 by this week's
    // points, 3 by joining, and 4 by name: Hangul, Latin, Han, digits, then the rest. Equal ones
    // follow their joining: in order 2, members 4 and 5 both have 3 points, while 2 with its stale
    // 99 stands beside 3 with 0. The unknown order 9 gives the same as 3.
    const std::pair<int32_t, std::vector<uint64_t>> cases[] = {
        {0, {4, 3, 2, 5, 1, 6}}, {1, {2, 4, 6, 5, 1, 3}}, {2, {1, 4, 5, 6, 2, 3}},
        {3, {1, 2, 3, 4, 5, 6}}, {4, {3, 6, 1, 2, 4, 5}}, {9, {1, 2, 3, 4, 5, 6}}};
    for (const auto& [order, ids] : cases) {
        // Sorting works in place, so each order starts from a fresh copy of the unsorted list.
        auto sorted = all;
        GuildMemberSort::sort(sorted, order);
        std::vector<uint64_t> found;
        for (const auto& each : sorted) found.push_back(each->teamId);
        EXPECT_EQ(found, ids) << order;
    }
}

TEST(GuildMemberChange, OffersTheRanksThatSomebodyMayGive) {
    using enum GuildMemberType;
    struct Case {
        Rank viewer, target;
        std::vector<Rank> ranks;
    };
    // A master may give any of the four ranks, his own included. Others may give those below their
    // own, and the target's present rank is listed too, so that the panel has something to show. A
    // submaster looking at the master thus gets Master alone.
    const Case cases[] = {{Master, Elder, {Master, SubMaster, Elder, Member}},
                          {SubMaster, Member, {Elder, Member}},
                          {SubMaster, SubMaster, {SubMaster, Elder, Member}},
                          {SubMaster, Master, {Master}},
                          {Elder, Member, {Member}}};
    for (const Case& each : cases)
        EXPECT_EQ(GuildMemberChangeWidget::ranks(each.viewer, each.target), each.ranks);
}

} // namespace
} // namespace game
