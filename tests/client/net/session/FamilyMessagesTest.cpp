/*
 * Checks how family messages from the server become pushes and change the player's FamilyList. A
 * test sends a message with told(), the listener writes each push to the log as type, id and name,
 * and told() returns what that one message has added. Most pushes need a character's name, so the
 * constructor first has AvatarManager ask for each character and answers with a card.
 */
#include "client/net/session/FamilyMessages.h"

#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/FamilyList.h"
#include "client/news/IngamePushManager.h"
#include "messages/character/Profile.h"
#include "records/guild/AvatarGuildSchema.h"
#include "tests/support/client/ServedClient.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using namespace NetMsg;
using enum FamilyState;
using enum FamilyMemberType;

// The player is 1. The character 5 is called "N5", and 404 no longer exists.
class FamilyMessagesTest : public testing::Test {
protected:
    FamilyMessagesTest() {
        // Relations are judged from the player's side, so his id has to be set before a message
        // arrives.
        Session::getTeamInfo()->team.Id = 1;
        Session::getTeamInfo()->team.teamName = "N1";
        AvatarManager::StaticInit();
        for (const uint64_t id : {2, 4, 5, 6, 404}) meet(id);
        listener->listen(IngamePushManager::pushed,
                         [this](PushType type, const IngamePushManager::Subject& about) {
                             log += toText(type);
                             // A push that is not about a person leaves just its type, as in
                             // "Family_Leave ".
                             const auto* person = std::get_if<IngamePushManager::Person>(&about);
                             if (person) log += format(":{0}:{1}", person->id, person->name);
                             log += " ";
                         });
    }

    // Tells the client the character's name.
    void meet(uint64_t teamId) {
        // The callback does nothing, because only the name that AvatarManager keeps afterwards
        // matters.
        AvatarManager::Get(teamId, listener, [](const auto&...) {});
        GetAvatarGuild::Result card;
        card.teamId = teamId;
        // For 404 the card comes without an avatar, so that character stays without a name.
        if (teamId != 404) card.avatar = std::make_shared<AvatarGuildSchema>();
        if (teamId != 404) card.avatar->teamName = format("N{0}", teamId);
        // met counts the requests made so far; the newest one is at the back, and the card must
        // carry its number to be taken as the reply.
        card.reqPacketIdx = client.asked<GetAvatarGuild>(++met).back()->packetIdx;
        client.tell(card);
    }
    std::string told(const NetMsgResult& message) {
        // Cleared first, so that the result holds the pushes of this message alone.
        log.clear();
        client.tell(message);
        return log;
    }
    // The first id is the one who asks: relation(5, 1, REQUESTED, FATHER) is a proposal by 5 to
    // the player.
    static std::shared_ptr<FamilySchema> relation(uint64_t from, uint64_t to, FamilyState state,
                                                  FamilyMemberType type) {
        return std::make_shared<FamilySchema>(from, to, state, type, 0, 0);
    }
    // A family of the first, who is married to the second, with a child.
    static std::shared_ptr<Family> family(uint64_t head, uint64_t spouse, uint64_t child) {
        const auto marriage = relation(head, spouse, ACCEPTED, FATHER);
        return std::make_shared<Family>(marriage.get(), std::vector{relation(head, child, ACCEPTED, CHILD)},
                                        [](uint64_t) { return false; });
    }
    // Gives the player both kinds of family: his marriage, headed by himself with spouse 2 and
    // child 3, and that of his parents 7 and 8, whose child he is. Messages name a family by the
    // id of its head, here 1 and 7.
    void live() {
        FamilyInfoLoadNotify load;
        load.myMarriageFamily = family(1, 2, 3);
        load.parentFamily = family(7, 8, 1);
        client.tell(load);
    }

    ServedClient client;
    Component* listener = SceneObject::create("listener")->add<Component>();
    std::string log;
    std::size_t met = 0;
    // Refers to the list in the session, which the client above must have created first.
    FamilyList& list = *Session::instance()->familyList;
};

TEST_F(FamilyMessagesTest, TellsOfRequests) {
    std::string asked;
    listener->listen(FamilyMessages::proposed,
                     [&](const Text& name, uint64_t teamId) { asked = format("{0}:{1}", name, teamId); });
    const auto asks = [this](std::shared_ptr<FamilySchema> request) {
        FamilyAddRequestNotify notify;
        notify.request = std::move(request);
        return told(notify);
    };
    // For a proposal to the player the push carries his own id, 1, with the name of the one who
    // asks; for his own proposal below, both belong to the other person.
    EXPECT_EQ(asks(relation(5, 1, REQUESTED, FATHER)), "Propose_Requested:1:N5 ");
    EXPECT_EQ(asked, "N5:5");
    EXPECT_TRUE(list.IsSendPropose(5));
    EXPECT_EQ(asks(relation(1, 6, REQUESTED, FATHER)), "Propose_RequestSent:6:N6 ");
    // Nobody can be named for 404, so nothing is pushed.
    EXPECT_EQ(asks(relation(1, 404, REQUESTED, FATHER)), "");
    EXPECT_EQ(asks(nullptr), "");
    EXPECT_EQ(asks(relation(1, 6, ADOPTREQUEST_SPOUSE, CHILD)), "") << "who is no parent";
    live();
    EXPECT_EQ(asks(relation(1, 6, ADOPTREQUEST_SPOUSE, CHILD)), "Adopt_Spouse_Requested:6:N6 ");
    // The same adoption, now in the state REQUESTED, tells that the spouse has agreed.
    EXPECT_EQ(asks(relation(1, 6, REQUESTED, CHILD)), "Adopt_Spouse_Accepted:6:N6 ");

    const auto ends = [this](FamilyState state, FamilyMemberType type) {
        FamilyDeleteRequestNotify notify;
        notify.family = relation(1, 6, state, type);
        return told(notify);
    };
    EXPECT_EQ(ends(REFUSED, CHILD), "Adopt_Child_Refuse:6:N6 ");
    EXPECT_EQ(ends(DELETE_REQUESTED, CHILD), "Adopt_Child_Request_Refuse:6:N6 ");
    // A refused proposal pushes nothing here, unlike a refused adoption; its push comes from
    // FamilyProposeNotify.
    EXPECT_EQ(ends(REFUSED, FATHER), "");
    // The request must be gone from the list too, not just announced.
    EXPECT_EQ(list.FindRequest(1, 6), nullptr);
}

TEST_F(FamilyMessagesTest, TellsOfAProposalThatHasComeWhileHeWasAway) {
    FamilyInfoLoadNotify load;
    // One proposal to the player and one by him; only the first is news.
    load.requests.edit() = {relation(5, 1, REQUESTED, FATHER), relation(1, 6, REQUESTED, FATHER)};
    EXPECT_EQ(told(load), "Propose_Requested:1:N5 ");
    // The first load has put the request in the list, so the same one is not told again.
    EXPECT_EQ(told(load), "") << "he knows";
}

TEST_F(FamilyMessagesTest, TellsOfAnswersToAProposal) {
    using enum FamilyProposeNotify::MessageType;
    FamilyProposeNotify notify;
    notify.name = "N5";
    notify.messageType = Timeout;
    // A proposal that ran out of time is passed over without a push.
    EXPECT_EQ(told(notify), "");
    notify.messageType = Refuse;
    EXPECT_EQ(told(notify), "Propose_Refuse:1:N5 ");
    // A refusal also shows the player a message, besides the push.
    EXPECT_EQ(messageText(), "N5 has refused your proposal.");
    notify.messageType = Accept;
    EXPECT_EQ(told(notify), "Propose_Accepted:1:N5 ");
}

TEST_F(FamilyMessagesTest, TellsOfMembersAndOfTheEnd) {
    live();
    FamilyListAddNotify born;
    born.familyId = 1;
    born.member = std::make_shared<FamilyMemberInfo>(4, CHILD, ACCEPTED, true);
    EXPECT_EQ(told(born), "Adopt_Child_Accepted:4:N4 ");
    FamilyListRemoveNotify leaves;
    leaves.familyId = 1;
    leaves.memberId = 4;
    EXPECT_EQ(told(leaves), "Family_Leave_Member:4:N4 ");
    // Member 4 left with the first message, so repeating it finds nobody to report.
    EXPECT_EQ(told(leaves), "");

    struct Case {
        uint64_t familyId;
        bool isDivorce;
        uint64_t requestorId;
        const char* expected;
    };
    // The family, the divorce flag and who asked decide the push. In family 7 without a divorce,
    // requestor 1 is the player himself, so he leaves; requestor 7 is his parent, so he is
    // expelled.
    const Case cases[] = {{1, true, 1, "Family_Destroy "},
                          {1, true, 2, "Family_MyMarriageFamily_Broken "},
                          {7, true, 8, "Family_ParentFamily_Divorced "},
                          {7, false, 1, "Family_Leave "},
                          {7, false, 7, "Family_ParentFamily_Expelled "}};
    for (const Case& each : cases) {
        // The case before has removed a family, so both are loaded afresh.
        live();
        FamilyDestroyedNotify ended;
        ended.familyId = each.familyId;
        ended.isDivorce = each.isDivorce;
        ended.requestorId = each.requestorId;
        EXPECT_EQ(told(ended), each.expected);
        // Only the end of family 1 leaves him without a family of his own; losing his parents'
        // family does not touch it.
        EXPECT_EQ(list.MyFamilyId() == 0, each.familyId == 1);
    }
}

} // namespace
} // namespace game
