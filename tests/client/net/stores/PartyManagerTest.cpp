/*
 * Feeds party notifications to the client and checks what PartyManager keeps, asks and sends. A
 * field party and a dungeon party are held side by side, and in both the first member listed is
 * the master. The helpers join() and leaves() speak as the server; the player is team 1 and stands
 * on channel 1. Questions to the player go through the one message window, so several tests turn
 * on whether it is open, what Yes or No sends, and whether a question that waited still makes
 * sense.
 */
#include "client/net/stores/PartyManager.h"

#include "battle/params/FieldBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/IMainUI.h"
#include "data/field/FieldData.h"
#include "data/parameters/GameParameters.h"
#include "messages/party/Party.h"
#include "messages/travel/FieldChannels.h"
#include "tests/support/battle/SeenBattle.h"
#include "tests/support/client/ServedClient.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using namespace NetMsg;

// By default the member is online in a field, in no battle and on no channel.
std::shared_ptr<PartyMember> member(uint64_t teamId, uint64_t battle = 0, int32_t channel = -1) {
    const auto member = std::make_shared<PartyMember>();
    member->teamId = teamId;
    member->state = std::make_shared<PartyMemberState>();
    member->state->battleStateId = battle;
    member->state->channelNumber = channel;
    member->state->fieldId = "Village";
    member->state->setOnline(true);
    return member;
}

std::string textOf(const PartyManager::Members& members) {
    // A dash stands for no party at all, while a party that is there but empty gives an empty
    // text. A question mark follows a member who has no state.
    std::string text = members.present() ? "" : "-";
    for (const auto& member : members) text += toText(member->teamId) + (member->state ? " " : "? ");
    return text;
}

struct MainUI : Component, IMainUI {};

class PartyManagerTest : public testing::Test {
protected:
    PartyManagerTest() {
        Session::getTeamInfo()->team.Id = 1;
        PartyManager::init();
        // The manager is shared by the tests, and the disconnection empties both parties.
        party.OnDisconnected(client.client, *client.client.object()->getInTree<Network>());
        IMainUI::instance = SceneObject::create("MainUI")->add<MainUI>();
        IMainUI::instance->setChannelNumber(1);
    }

    void join(uint64_t id, PartyManager::Members members, PartyType type = PartyType::Field) {
        PartyStateNotify notify;
        notify.partyId = id;
        notify.partyType = type;
        notify.members = std::move(members);
        client.tell(notify);
    }
    void leaves(uint64_t teamId, PartyType type = PartyType::Field) {
        PartyMemberLeaveNotify notify;
        notify.partyType = type;
        notify.teamId = teamId;
        client.tell(notify);
    }

    ServedClient client;
    // Bound before the constructor body runs, hence before PartyManager::init(), which must
    // therefore keep the same instance.
    PartyManager& party = PartyManager::instance();
};

TEST_F(PartyManagerTest, EndsForWhoLeavesHisCharacter) {
    join(7, std::vector{member(1), member(2)});
    join(8, std::vector{member(1), member(2)}, PartyType::Dungeon);
    Session::instance()->Logout();
    // isMember() looks through both parties, so one check shows that both have ended.
    EXPECT_FALSE(PartyManager::isMember(2));
}

TEST_F(PartyManagerTest, KeepsBothPartiesAndTellsOfEachChange) {
    std::string seen;
    const auto look = [&] {
        seen =
            textOf(party.GetMembers(PartyType::Field)) + "/" + textOf(party.GetMembers(PartyType::Dungeon));
    };
    client.canvas()->add<Component>()->listen(PartyManager::onPartyStateChanged, look);
    look();
    EXPECT_EQ(seen, "/") << "after a lost connection both are there and empty";

    const auto invited = std::make_shared<PartyMember>();
    invited->teamId = 3;
    join(9, {member(1), nullptr, member(2), invited});
    join(0, {member(5)}, PartyType::Dungeon);
    EXPECT_EQ(seen, "1 2 3? /5 ");
    // 3 is listed but has no state yet, so he does not count as a member.
    EXPECT_TRUE(party.IsMaster() && PartyManager::isMember(5) && !PartyManager::isMember(3));

    PartyMemberStateNotify state;
    state.teamId = 3;
    state.state = std::make_shared<PartyMemberState>();
    // The state turns the invited 3 into a full member. The next one is for 4, who was not listed,
    // and adds him at the end.
    client.tell(state);
    state.teamId = 4;
    client.tell(state);
    leaves(2);
    EXPECT_EQ(seen, "1 3 4 /5 ");
    // It is the player who leaves here, so the whole dungeon party goes, not just one entry.
    leaves(1, PartyType::Dungeon);
    EXPECT_EQ(seen, "1 3 4 /-");
    state.partyType = PartyType::Dungeon;
    client.tell(state); // there is no such party
    EXPECT_EQ(seen, "1 3 4 /-");
}

TEST_F(PartyManagerTest, AsksToFollowTheMasterOfANewParty) {
    // The master is on channel 3 and the player on 1, which raises the question.
    join(9, {member(2, 0, 3), member(1)});
    ASSERT_TRUE(MessageWindow::isMessageWindowActive());
    MessageWindow::GetMessageWindow()->OnYes();
    const ChangeFieldChannel& request = *client.asked<ChangeFieldChannel>(1)[0];
    EXPECT_TRUE(request.currentChannelNumber == 1 && request.newChannelNumber == 3);
    ChangeFieldChannel::Result moved(&request);
    moved.channelNumber = 3;
    client.tell(moved);
    EXPECT_EQ(IMainUI::instance->ChannelNumber(), 3);

    // The master's channel differs again, but only a party with a new id leads to a question.
    join(9, {member(2, 0, 5), member(1)}); // the same party
    EXPECT_FALSE(MessageWindow::isMessageWindowActive());

    const auto signsIn = member(2, 0, 0); // as the player: both had lost their lines
    // This party is new, but its master is in no field yet, so there is nowhere to follow him.
    signsIn->state->fieldId = {};
    join(10, {signsIn, member(1)});
    EXPECT_FALSE(MessageWindow::isMessageWindowActive());
}

TEST_F(PartyManagerTest, FollowsTheMasterWhoGoesOnBeforeTheAnswer) {
    join(9, {member(2, 0, 3), member(1)});
    PartyMemberStateNotify onward;
    onward.teamId = 2;
    onward.state = member(2, 0, 2)->state;
    client.tell(onward);
    MessageWindow::GetMessageWindow()->OnYes();
    // The target is read when the player says yes: the question came up for channel 3, and the
    // request goes to 2.
    EXPECT_EQ(client.asked<ChangeFieldChannel>(1)[0]->newChannelNumber, 2);
}

TEST_F(PartyManagerTest, AQuestionThatHadToWaitIsAskedOnlyIfItStillCounts) {
    const auto closeOther = [this] {
        MessageWindow::GetMessageWindow()->OnNo();
        // The waiting question gets a few frames in which it could come up.
        client.frames(3);
    };
    // Another question holds the window, so the party's has to wait behind it.
    MessageWindow::ShowYesNo("guild.confirmleave", {});
    join(9, {member(2, 0, 3), member(1)});
    IMainUI::instance->setChannelNumber(3); // he has gone there by himself
    closeOther();
    EXPECT_FALSE(MessageWindow::isMessageWindowActive());

    MessageWindow::ShowYesNo("guild.confirmleave", {});
    // The player is on 3 and the master on 2, so the question would still count, had the player
    // not left the party.
    join(10, {member(2, 0, 2), member(1)});
    party.LeaveFieldParty();
    closeOther();
    EXPECT_FALSE(MessageWindow::isMessageWindowActive());
}

TEST_F(PartyManagerTest, AnInvitationIsAnsweredOrEnds) {
    PartyInvite::Notify invitation;
    invitation.partyId = 7;
    client.tell(invitation);
    MessageWindow::GetMessageWindow()->OnYes();
    PartyJoin::Result late(client.asked<PartyJoin>(1)[0]);
    EXPECT_EQ(client.server.all<PartyJoin>()[0]->partyId, 7u);
    late.expired = true;
    client.tell(late);
    EXPECT_EQ(toast(), "The invitation has ended.");
    client.tell(invitation);
    MessageWindow::GetMessageWindow()->OnNo();
    // Declining is sent as leaving the party of the invitation.
    EXPECT_EQ(client.asked<PartyLeave>(1)[0]->partyId, 7u);

    Toast::SkipToast();
    join(9, {member(1), member(2)});
    client.tell(invitation);
    leaves(1); // as its master
    // The invitation to 7 outlasts leaving party 9 as its master. It is gone once the player has
    // been in 9 again as second and left.
    EXPECT_TRUE(MessageWindow::isMessageWindowActive());
    join(9, {member(2), member(1)});
    leaves(1);
    EXPECT_FALSE(MessageWindow::isMessageWindowActive());
    EXPECT_EQ(textOf(party.GetMembers(PartyType::Field)), "-");
}

TEST_F(PartyManagerTest, ThoseWhoFightTogetherGainMore) {
    const SampleData data;
    const std::vector<float>& bonus = Data::GameParameters()->party.expBonus;
    const FieldData field;
    BattleSimulation battle(std::make_shared<FieldBattleParam>(), field);
    // Matches the battle id that the first three members carry; the fourth is in battle 5.
    battle.param->id = 8;
    join(9, {member(1, 8), member(2, 8), member(3, 8), member(4, 5)});
    EXPECT_EQ(party.getPartyExpBonus(), 0) << "no battle";
    const SeenBattle view(1, battle);
    // The table is indexed by the number of members in the battle seen, the player included: three
    // here, so entry 3.
    EXPECT_EQ(party.getPartyExpBonus(), bonus[3]);
    join(0, {member(1, 8)}, PartyType::Dungeon);
    // With a dungeon party present the three fighters of the field party no longer count, and in
    // the new one the player is alone.
    EXPECT_EQ(party.getPartyExpBonus(), 0);
}

} // namespace
} // namespace game
