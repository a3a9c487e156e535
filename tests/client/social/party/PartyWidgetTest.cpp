// Players make a party, and see each other in it.
#include "client/social/party/PartyWidget.h"

#include "client/battle/control/HeroController.h"
#include "client/battle/view/Combatant.h"
#include "client/hud/guides/GameGuidePopUp.h"
#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/PartyManager.h"
#include "client/social/party/CompanyWidget.h"
#include "client/social/party/PartyInviteListWidget.h"
#include "client/social/party/PartyMemberWidget.h"
#include "client/social/party/PartyPopUpMenu.h"
#include "client/social/users/InviteWindow.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "engine/loop/FrameLoop.h"
#include "messages/party/Party.h"
#include "messages/travel/FieldChannels.h"
#include "records/guild/AvatarGuildSchema.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/social/Parties.h"
#include "tests/support/Heard.h"
#include "tests/support/client/Click.h"
#include "tests/support/client/Neighbour.h"
#include "tests/support/client/Told.h"
#include "tests/support/steps/JoinParty.h"
#include "tests/support/steps/TakeName.h"

namespace game {
namespace {

using namespace NetMsg;

// Drives the party panel of one player, with Ann beside him as the other side. Her steps are sent
// as requests from her own client or made on the server, so the player's panel learns of them as
// it would of any other player's. Checks look at the widgets, at the client's PartyManager and at
// the server's parties.
class PartyWidgetTest : public testing::Test {
protected:
    PartyWidget& panel() { return *play.ui().mainMenuWindow()->party.made(); }
    // Rows hold members and also those who are invited. The leader is in row 0, so after
    // bringAnn() Ann is in row 1. An index without a row throws.
    PartyMemberWidget& row(std::size_t i) { return *panel().grid->Objs().at(i)->get<PartyMemberWidget>(); }
    void wait(float seconds = 1.5f) { TestHero::wait(seconds); }
    void answerYes() { click(MessageWindow::GetMessageWindow()->Btn_Yes); }
    // Counts what the client knows of the field party. Somebody who is only invited has a row but
    // is not counted.
    std::size_t members() const { return PartyManager::instance().GetMembers(PartyType::Field).size(); }
    // The first tap only opens the choice between kinds of party; the second one makes a private
    // party.
    void create() {
        click(panel().Btn_Create);
        click(panel().createConfirm->Btn_Private);
    }
    // Goes the whole way of an invitation: the player makes a party and invites, and Ann joins by
    // its id. The id is read only after the wait, when the client knows its party. Afterwards
    // there are two members, and the player leads.
    void bringAnn() {
        create();
        panel().onInvite(ann.id());
        wait();
        PartyJoin request;
        request.partyId = PartyManager::instance().fieldPartyId();
        EXPECT_FALSE(ann.hero.ask(request).expired);
        wait();
    }
    // Somebody else's party, to which the player is invited.
    uint64_t invitedBy(TestHero& hero) {
        // The request comes from the other hero's client and names the player. The id returned is
        // the server's, so a test can compare it with the party that the player's client ends up
        // in.
        PartyInvite request;
        request.targetId = play.player.team->Id();
        NetMsgExtension::Request(request, hero.client);
        wait(0.5f);
        return game().parties.idFor(hero.there());
    }
    GameServer& game() { return play.game.server; }

    PlayedField play{"Village"};
    Neighbour ann{play, "Ann"};
};

TEST_F(PartyWidgetTest, MakesAPartyAndInvitesByTaps) {
    EXPECT_FALSE(panel().Btn_Invite->object()->active());
    click(panel().Btn_Create);
    // The handlers are called directly, with no frame between them, so the second tap comes before
    // any answer to the first. It must neither make a second party nor bring up a complaint.
    for (int32_t taps = 0; taps < 2; ++taps)
        panel().createConfirm->Btn_Private->clicked(); // the line is slow
    wait(0.5f);
    EXPECT_EQ(toast(), "");
    ASSERT_EQ(members(), 1u) << "it lasts with one";
    EXPECT_FALSE(panel().Btn_Create->object()->active());
    EXPECT_FALSE(panel().createConfirm->isActive());

    // Collects what reaches Ann's client from here on, so it has to exist before the invitation is
    // sent.
    const Heard<PartyInvite::Notify> invited(ann.hero.client);
    click(panel().Btn_Invite);
    EXPECT_TRUE(WindowManager::getOverlay<InviteWindow>(false)->isActive());
    // Invites by the panel's own handler instead of picking Ann in the window, which is only
    // checked for opening and then closed.
    panel().onInvite(ann.id());
    WindowManager::getOverlay<InviteWindow>(false)->Close();
    wait();
    ASSERT_EQ(invited.all.size(), 1u);
    EXPECT_EQ(invited.all[0].invitorName, "Hunter");
    EXPECT_TRUE(row(1).inviting->active());

    const Heard<PartyInviteCancel::Notify> canceled(ann.hero.client);
    // A tap on a row that is still an invitation asks whether to take it back; for a member it
    // opens the menu. After a yes Ann is told, and the party goes on with one member.
    click(&row(1));
    EXPECT_EQ(messageText(), "Take back the invitation for Ann?");
    answerYes();
    EXPECT_EQ(canceled.all.size(), 1u);
    EXPECT_EQ(members(), 1u);
}

TEST_F(PartyWidgetTest, OpensAgainByATapOnAPhoto) {
    bringAnn();
    click(panel().Btn_Minimize);
    ASSERT_FALSE(row(1).hidable->active());
    // A minimized row has an area of its own for taps, which opens the whole panel again.
    click(row(1).clickAreaOnMinimized);
    EXPECT_TRUE(row(1).hidable->active());
}

TEST_F(PartyWidgetTest, ShowsHowMembersAreAndWhere) {
    bringAnn();
    ASSERT_EQ(members(), 2u);
    EXPECT_TRUE(row(0).avatar->leaderMark->active());
    EXPECT_EQ(row(1).avatar->tmp_name->text, "Ann");
    EXPECT_TRUE(row(1).gauge->active());
    EXPECT_FLOAT_EQ(row(1).hp->value(), 1);
    // Her health changes on the server only, so the row has to get it by the party's news. Half of
    // the maximum makes the slider read about 0.5; the tolerance allows for rounding and for small
    // changes while waiting.
    ann.hero.there().unit()->setCurHp(ann.hero.there().unit()->getMaxHp() / 2);
    wait(2.5f);
    EXPECT_NEAR(row(1).hp->value(), 0.5f, 0.1f);
    ann.hero.travel("WolfMeadow");
    wait(2.5f);
    // Health is shown for members in the same field. For one who is elsewhere, the channel and the
    // name of the map take its place.
    EXPECT_FALSE(row(1).gauge->active());
    EXPECT_EQ(row(1).mapChannel->text, "CH.1 Wolf Meadow");
}

TEST_F(PartyWidgetTest, TellsWhoHasGoneToADungeon) {
    bringAnn();
    ann.hero.there().goTo("OldMine");
    ann.hero.there().pushWaiting();
    const std::string news = "Ann has gone to Old Mine. To follow, tap the name in your party.";
    EXPECT_TRUE(play.client.until([&] { return toast() == news; }, 4)) << toast();

    // The text has no hint about following this time. The player tries it all the same by the
    // menu, and is told that no way leads there.
    ann.hero.there().goTo("BurningBridge"); // where nobody can follow
    ann.hero.there().pushWaiting();
    EXPECT_TRUE(play.client.until([&] { return toast() == "Ann has gone to Burning Bridge."; }, 4))
        << toast();
    click(&row(1));
    click(panel().popUp->Btn_Follow);
    EXPECT_TRUE(
        play.client.until([&] { return toast() == "No way leads there. The training is in the menu."; }, 4))
        << toast();
}

TEST_F(PartyWidgetTest, WhoFollowsAndComesToABattleIsToldOfNoWay) {
    bringAnn();
    click(&row(1));
    click(panel().popUp->Btn_Follow);
    // The order to follow is given first and is still in force when the battle begins.
    play.travel("TrainingGround");
    bool isTold = false;
    const auto ends = [&] {
        // The notice may come and go between two frames that matter, so each poll keeps what
        // earlier ones have seen. The condition itself is only that the hero has no behaviour
        // left, which ends the following.
        isTold = isTold || toast() == "No way leads there. The training is in the menu.";
        return !HeroController::getBehaviour();
    };
    EXPECT_TRUE(play.client.until(ends, 60));
    EXPECT_FALSE(isTold);
}

TEST_F(PartyWidgetTest, SeesTheNewNameOfAMember) {
    bringAnn();
    takeName(ann.hero, "Annabel");
    wait(1);
    EXPECT_EQ(row(1).avatar->tmp_name->text, "Annabel");
}

// What the client knows of other players is kept for minutes, and a member may have a new level since.
TEST_F(PartyWidgetTest, SeesTheLevelThatAMemberHasReached) {
    bringAnn();
    // Reads her level once, so the client has a card with level 1 before the server's record
    // changes. The menu must then show 2 and not what was kept.
    EXPECT_EQ(AvatarManager::GetLevel(ann.id()), 1);
    ann.hero.theirs().team.level = 2;
    wait(2.5f);
    click(&row(1));
    EXPECT_EQ(panel().popUp->avatar->tmp_level->text, "Lv.2");
}

TEST_F(PartyWidgetTest, FollowsAndLeadsByItsMenu) {
    bringAnn();
    PartyPopUpMenu& menu = *panel().popUp;
    click(&row(1));
    ASSERT_TRUE(menu.object()->active());
    // Leaving is for the player's own row; this menu is Ann's.
    EXPECT_FALSE(menu.Btn_Leave->object()->active());
    const Vector3 aside = play.hero().getPos() + Vector3(12, 0, 0);
    // Ann goes about 12 away and is not moved by the test after that. The gap can fall below 4
    // only if the player's hero walks after her.
    ann.hero.walkTo(SkillTarget(aside), 0.5f);
    click(menu.Btn_Follow);
    const auto gap = [&] { return (play.hero().getPos() - ann.hero.unit()->getPos()).magnitude(); };
    EXPECT_TRUE(TestHero::play([&] { return gap() < 4; }, 20)) << gap();

    click(menu.Btn_SetMaster);
    EXPECT_EQ(messageText(), "Make Ann the leader?");
    answerYes();
    EXPECT_FALSE(PartyManager::instance().IsMaster());
    EXPECT_FALSE(panel().Btn_Invite->object()->active());
    // Only a leader can put somebody out, so this also shows that the server has taken Ann as the
    // leader. The player is left without a party, and the button to create one comes back.
    PartyBan ban;
    ban.teamId = play.player.team->Id();
    NetMsgExtension::Request(ban, ann.hero.client);
    wait();
    EXPECT_EQ(members(), 0u);
    EXPECT_TRUE(panel().Btn_Create->object()->active());
}

TEST_F(PartyWidgetTest, OneInvitationIsAcceptedAndTheOthersAreDeclined) {
    Neighbour bob(play, "Bob");
    const uint64_t first = invitedBy(ann.hero);
    invitedBy(bob.hero);
    PartyInviteListWidget& list = *panel().inviteListWidget;
    ASSERT_EQ(list.invitInfos().size(), 2u);
    // The notice is about the latest invitation, while the list keeps both in the order in which
    // they came.
    EXPECT_EQ(toast(), "Bob invites you to a party.");
    GameGuidePopUp& guide = *play.ui().popups->gameGuide.get();
    guide.Show(GameGuideType::Weapons, false);
    play.client.frames(2);
    EXPECT_FALSE(guide.object()->active()) << "it would lie on them";
    EXPECT_EQ(list.tmp_count->text, "2") << "there is room for one";
    const Heard<PartyInviteRejectUser::Notify> declined(bob.hero.client);
    // Entry 0 is Ann's invitation. By accepting it the player declines Bob's without a tap, and
    // the empty list closes.
    click(list.grid->Objs().at(0)->get<PartyInviteWidget>()->btnAccept);
    EXPECT_EQ(PartyManager::instance().fieldPartyId(), first);
    EXPECT_EQ(declined.all.size(), 1u);
    EXPECT_FALSE(list.object()->activeSelf());
}

// Whoever invites somebody has a party from then on, and friends who meet all do.
TEST_F(PartyWidgetTest, WhoHasInvitedAFriendMayStillJoinAnother) {
    const Neighbour bob(play, "Bob");
    const uint64_t party = invitedBy(ann.hero);
    // By this invitation the player gets a party of his own. Accepting Ann's must take him out of
    // it, and Bob's invitation is cancelled, as the party it was for is given up.
    panel().onInvite(bob.id());
    wait(0.5f);
    const Heard<PartyInviteCancel::Notify> canceled(bob.hero.client);
    click(panel().inviteListWidget->grid->Objs().at(0)->get<PartyInviteWidget>()->btnAccept);
    EXPECT_EQ(PartyManager::instance().fieldPartyId(), party) << toast();
    EXPECT_EQ(members(), 2u);
    EXPECT_EQ(canceled.all.size(), 1u);
}

// What ends an invitation after a while also ends a membership.
TEST_F(PartyWidgetTest, StaysThoughAnotherMemberInvitedHimJustWhenHeJoined) {
    Neighbour bob(play, "Bob");
    // Ann and Bob share a party before the player comes, so he is the third member.
    joinParty(bob.hero.there(), ann.hero.there());
    invitedBy(ann.hero);
    PartyInviteListWidget& list = *panel().inviteListWidget;
    // The handler is called directly, so no time passes before the next line. The server's
    // invitation from Bob then meets an acceptance that is still on its way.
    list.grid->Objs().at(0)->get<PartyInviteWidget>()->btnAccept->clicked();
    game().parties.invite(bob.hero.there(), play.player.there());
    wait(0.5f);
    EXPECT_EQ(members(), 3u);
    EXPECT_FALSE(list.object()->activeSelf());
    // Longer than an invitation lasts, which is somewhere between 28 and 34 seconds. If Bob's were
    // still open, its end would fall into this wait.
    wait(35);
    EXPECT_EQ(members(), 3u);
}

TEST_F(PartyWidgetTest, AsksAboveTheWindowThatLiesOverIt) {
    invitedBy(ann.hero);
    EXPECT_FALSE(MessageWindow::isMessageWindowActive()) << "he sees it";
    // Clears the first invitation, so the second one arrives as a new one, now with a window over
    // the panel. The list cannot be seen then, and a question on top asks instead.
    panel().inviteListWidget->CancelAll();
    WindowManager::open("ExchangeWindow", true);
    const uint64_t party = invitedBy(ann.hero);
    ASSERT_TRUE(MessageWindow::isMessageWindowActive());
    answerYes();
    EXPECT_EQ(PartyManager::instance().fieldPartyId(), party);
    EXPECT_FALSE(panel().inviteListWidget->object()->activeSelf());
}

TEST_F(PartyWidgetTest, AsksNothingMoreOnceTheListIsInSight) {
    // Another question is open already when the invitation arrives. Once it is answered the list
    // is in sight, so the invitation stays there and no question of its own follows.
    MessageWindow::ShowYesNo("changechannel.confirm", {});
    invitedBy(ann.hero);
    answerYes();
    wait(3);
    EXPECT_EQ(messageText(), "");
    EXPECT_EQ(panel().inviteListWidget->invitInfos().size(), 1u);
}

TEST_F(PartyWidgetTest, InvitationsEndByThemselves) {
    const Heard<PartyInviteRejectUser::Notify> declined(ann.hero.client);
    invitedBy(ann.hero);
    // The limit is taken from both sides: after about 28 seconds the invitation is still there,
    // and after about 33 it is gone and the inviter has been told.
    wait(28);
    EXPECT_EQ(panel().inviteListWidget->invitInfos().size(), 1u);
    wait(5);
    EXPECT_TRUE(panel().inviteListWidget->invitInfos().empty());
    EXPECT_EQ(declined.all.size(), 1u);
    invitedBy(ann.hero);
    // A second invitation is declined at once when the player makes his own party, without waiting
    // for its end. That is the second refusal Ann hears.
    create();
    EXPECT_EQ(declined.all.size(), 2u) << "his own party counts more";
    EXPECT_EQ(members(), 1u);
}

// The end of the first one declined both.
TEST_F(PartyWidgetTest, WhoIsInvitedTwiceMayStillComeWhenTheFirstInvitationEnds) {
    invitedBy(ann.hero);
    wait(20);
    invitedBy(ann.hero);
    // The first invitation is about 33 seconds old by now and has ended, while the second is about
    // 12 and still holds. They are for the same party, so the end of the older one must not take
    // away the newer.
    wait(12);
    PartyInviteListWidget& list = *panel().inviteListWidget;
    ASSERT_EQ(list.invitInfos().size(), 1u);
    click(list.grid->Objs().at(0)->get<PartyInviteWidget>()->btnAccept);
    EXPECT_EQ(members(), 2u);
}

// Who invites him asks again once he is back, and one answer would decline the other.
TEST_F(PartyWidgetTest, ALostLineEndsInvitationsWithoutAnAnswer) {
    const Heard<PartyInviteRejectUser::Notify> declined(ann.hero.client);
    invitedBy(ann.hero);
    GameClient::connectionLost();
    wait(0.5f);
    EXPECT_TRUE(panel().inviteListWidget->invitInfos().empty());
    EXPECT_TRUE(declined.all.empty());
}

// A player in the middle of a fight cannot go to another one.
TEST_F(PartyWidgetTest, WhoFightsElsewhereIsAskedForNoChannel) {
    // Ann changes her channel, so that joining or following her could bring up the question about
    // changing channels. The player is in a battle by then and must not be asked.
    ChangeFieldChannel change;
    change.newChannelNumber = 1;
    NetMsgExtension::Request(change, ann.hero.client);
    wait();
    play.travel("TrainingGround");
    invitedBy(ann.hero);
    click(panel().inviteListWidget->grid->Objs().at(0)->get<PartyInviteWidget>()->btnAccept);
    EXPECT_EQ(members(), 2u);
    EXPECT_FALSE(MessageWindow::isMessageWindowActive());
    // Ann leads this party, so she is in row 0 here, unlike in the tests that use bringAnn().
    click(&row(0));
    click(panel().popUp->Btn_Follow);
    EXPECT_FALSE(MessageWindow::isMessageWindowActive()) << "nor when he follows";
}

// A phone on a train loses its connection again and again.
TEST_F(PartyWidgetTest, WhoLosesTheLineKeepsHisPlace) {
    bringAnn();
    // Both ids are read while she is connected. The account is needed to log her in again, and the
    // party to see that she returns to the same one.
    const uint64_t party = PartyManager::instance().fieldPartyId(), account = ann.hero.there().account->id;
    ann.hero.there().setAccount(nullptr);
    wait();
    // A member who is cut off keeps her row, which is only marked.
    ASSERT_EQ(panel().grid->Objs().size(), 2u);
    EXPECT_TRUE(row(1).disconnected->active());
    // Asks the store of players and not the party, since other lists take their state from there.
    // It counts as online only if the card comes within the call.
    const auto isOnlineByCard = [this] {
        bool online = false;
        AvatarManager::once(ann.id(), nullptr, [&](uint64_t, const auto& card) { online = card->online; });
        return online;
    };
    EXPECT_FALSE(isOnlineByCard());
    {
        // The same account comes back by a new connection. It must find the old party, and the
        // marks must go from the row and from the card.
        const TestHero again(play.game, "Ann", "Crusader", 1, account);
        seeAgain(play);
        wait();
        EXPECT_FALSE(row(1).disconnected->active());
        EXPECT_TRUE(isOnlineByCard()) << "lists of players showed her as away";
        EXPECT_EQ(game().parties.idFor(again.there()), party);
        again.there().setAccount(nullptr);
    }
    // Passes a long time in one step, much longer than her place is kept for her.
    FrameLoop::step(200);
    play.client.wait(1); // until the server has closed what was silent
    const TestHero late(play.game, "Ann", "Crusader", 1, account);
    // For somebody without a party the server gives the player's own id, so this equality means
    // that she is in none.
    EXPECT_EQ(game().parties.idFor(late.there()), ann.id()) << "she has none any longer";
}

// The units of a battle go with it.
TEST_F(PartyWidgetTest, KeepsNoCompanionsOfABattleThatIsOver) {
    auto& company = *panel().companyWidget;
    // The village has no companions to show, so a row is put together by hand. Its widgets are set
    // before the row gets its unit.
    auto* const row = SceneObject::create("row", panel().object())->add<CompanyMemberWidget>();
    row->hp = SceneObject::create("hp", row->object())->add<Slider>();
    {
        // The link lives only in this block. After it, what ties the row to the unit is what the
        // row itself keeps.
        const UnitLink unit(&play.hero());
        row->icon = SceneObject::create("icon", row->object())->add<HeroPortraitWidget>();
        row->lv = SceneObject::create("lv", row->object())->add<Label>();
        row->vip = SceneObject::create("vip", row->object());
        row->Set(unit);
    }
    play.client.frames(2);
    EXPECT_GT(row->hp->value(), 0);
    // The unit goes with the old field, while the row goes on being updated. The frames after the
    // journey must pass without it, and the company must no longer be shown.
    play.travel("WolfMeadow");
    play.client.frames(2);
    EXPECT_FALSE(company.IsActivated());
}

// Works on the server alone, with three heroes and no widgets, so no button keeps anybody from
// sending what is not allowed.
TEST(ServerParties, OnlyTheMasterDecides) {
    TestEngine engine;
    TestGame game;
    TestHero ann(game, "Ann", "Crusader"), bob(game, "Bob", "Crusader"), cid(game, "Cid", "Crusader");
    PartyCreate create;
    NetMsgExtension::Request(create, ann.client);
    TestHero::wait(0.5f);
    NetMsgExtension::Request(create, bob.client); // he finds hers
    TestHero::wait(0.5f);
    // Counts by the server's own list; a hero without a party gives 0.
    const auto with = [&](TestHero& hero) { return game.server.parties.membersWith(hero.there()).size(); };
    EXPECT_EQ(with(ann), 1u);
    PartyBan ban;
    ban.teamId = ann.team->Id();
    // Neither of the two leads Ann's party, so both requests have no effect and she is still in
    // it.
    NetMsgExtension::Request(ban, bob.client);
    NetMsgExtension::Request(ban, cid.client);
    TestHero::wait(0.5f);
    EXPECT_EQ(with(ann), 1u);
    create.option = PartyCreate::Option::Private;
    NetMsgExtension::Request(create, cid.client);
    TestHero::wait(0.5f);
    EXPECT_EQ(with(cid), 0u);
}

} // namespace
} // namespace game
