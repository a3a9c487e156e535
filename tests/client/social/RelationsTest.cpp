// Three players invite, ask, accept, refuse and leave each other all at once, over a slow line.
#include <algorithm>
#include <functional>
#include <random>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "client/net/stores/FamilyList.h"
#include "client/net/stores/FriendList.h"
#include "client/net/stores/PartyManager.h"
#include "messages/family/FamilyProposals.h"
#include "messages/friends/Friends.h"
#include "messages/party/PartyInvitations.h"
#include "server/GameServer.h"
#include "server/subjects/social/Families.h"
#include "server/subjects/social/Friends.h"
#include "server/subjects/social/Parties.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/Neighbour.h"

namespace game {
namespace {

using namespace NetMsg;

// One played client and two neighbours share a field. Requests are drawn at random, and afterwards
// the stores of the played client are compared with what the server holds about him. The list of
// players keeps addresses of the members declared above it, so that order has to stay.
class Relations : public testing::Test {
protected:
    PlayedField play{"Village", "Crusader", 40};
    Neighbour bert{play, "Bert", 40}, cora{play, "Cora", 40};
    const std::vector<TestPlayer*> all{&play.player, &bert.hero, &cora.hero};
    const int32_t ring = itemNumber("Wedding_Ring01");
    // The seed is the one of the test run, so running with the same seed draws the same requests.
    std::mt19937 random{static_cast<unsigned>(testing::UnitTest::GetInstance()->random_seed())};

    Relations() {
        for (const TestPlayer* const each : all) {
            // The client's copy and the server's copy are filled alike. With 100 rings and this
            // much gold a proposal does not fail for want of either.
            for (TeamInfo* const team : {each->team.get(), &each->theirs()}) {
                team->team.gold = 1'000'000;
                team->inventory.addMaterial(ring, 100);
            }
        }
    }
    // Gives 0 to count - 1. A count of zero would divide by zero.
    std::size_t below(std::size_t count) { return random() % count; }

    // The played hero is always one of the two, as asker or as asked, because the comparison looks
    // at his client. Bert and Cora never ask each other.
    void askAnything() {
        const TestPlayer* pair[] = {all[0], all[1 + below(2)]}; // he and one of the others
        if (below(2) == 0) std::swap(pair[0], pair[1]);
        const TestPlayer &by = *pair[0], &to = *pair[1];
        const uint64_t id = to.team->Id();
        // Takes the request by value and fills in the one field that differs, named by a pointer
        // to member.
        const auto send = [&](auto request, auto member, auto value) {
            request.*member = value;
            NetMsgExtension::Request(request, by.client);
        };
        FamilyProposeRequest proposal;
        proposal.ringType = ring;
        proposal.memberType = FamilyMemberType::FATHER;
        FamilyProposeAnswer answer;
        answer.accepted = below(5) == 0; // a marriage ends all that
        // Read from the server at this moment. With a slow line the party may have changed before
        // the request arrives.
        const uint64_t party = play.game.server.parties.idFor(to.there());
        // One of eight ways is drawn, whether or not it makes sense just then: he may leave a
        // party he is not in or answer a proposal nobody made. Both sides must still agree
        // afterwards.
        const std::function<void()> ways[] = {
            [&] { send(PartyInvite(), &PartyInvite::targetId, id); },
            [&] { send(PartyJoin(), &PartyJoin::partyId, party); },
            [&] { send(PartyLeave(), &PartyLeave::partyId, party); },
            [&] { send(PartyBan(), &PartyBan::teamId, id); },
            [&] { send(FriendListAddRequest(), &FriendListAddRequest::friendId, id); },
            [&] { send(FriendListRemoveRequest(), &FriendListRemoveRequest::friendId, id); },
            [&] { send(proposal, &FamilyProposeRequest::targetId, id); },
            [&] { send(answer, &FamilyProposeAnswer::proposerId, id); }};
        ways[below(std::size(ways))]();
    }
    // The server's view, as a set of ids so that the order of the members does not matter.
    std::set<uint64_t> members() {
        std::set<uint64_t> ids;
        for (const Player* const each : play.game.server.parties.membersWith(play.player.there()))
            ids.insert(each->team->Id());
        return ids;
    }
    std::set<uint64_t> seenMembers() {
        std::set<uint64_t> ids;
        for (const auto& each : PartyManager::instance().GetMembers(PartyType::Field)) {
            // Entries without a state do not count, and he himself is left out. The comparison
            // holds because the server's list of those with him leaves him out too.
            if (each->state && each->teamId != play.player.team->Id()) ids.insert(each->teamId);
        }
        return ids;
    }
    // What his client has otherwise than the server.
    std::string differences() {
        std::string all;
        // Gathers the differences instead of stopping at the first, so a failure names them
        // together.
        const auto compare = [&](std::string_view what, uint64_t whose, const auto& seen, const auto& there) {
            if (seen != there) all += format("{0} of {1}. ", what, whose);
        };
        const Player& there = play.player.there();
        const uint64_t own = there.team->Id();
        compare("party", own, seenMembers(), members());
        const Families& known = families.of(there);
        const FamilyList& family = *Session::instance()->familyList;
        for (const uint64_t other : {bert.id(), cora.id()}) {
            compare("friendship", other, Session::instance()->friendList->IsFriend(other),
                    friends.of(there).typeOf(other));
            // A proposal has a direction, so his to the other and the other's to him are looked up
            // separately.
            for (const auto& [from, to] : {std::pair(own, other), std::pair(other, own)}) {
                const auto request = known.find(from, to);
                // The server may still hold a proposal that was accepted, but the client should no
                // longer show it as open.
                compare("proposal", from, family.FindRequest(from, to) != nullptr,
                        request && !request->IsAccepted());
            }
            compare("marriage", other, family.isMarried(other), known.areRelated(own, other));
        }
        return all;
    }
};

TEST_F(Relations, AreTheSameOnBothSidesWhoeverAsksFirst) {
    // Ends at the first round that fails, since later rounds would start from a state that already
    // differs.
    for (int round = 0; round < 40 && !HasFailure(); ++round) {
        play.game.server.wire.lag = below(20);
        for (int i = 0; i < 6; ++i) {
            askAnything();
            // Between none and three frames pass, fewer than most of the possible lags, so
            // requests and answers cross on the line.
            play.client.frames(static_cast<int>(below(4)));
        }
        // The longest lag is 19 frames, so 45 is more than the 38 of a way there and back.
        play.client.frames(45);
        // The result is not looked at here. The next line compares again and prints what still
        // differs.
        play.client.soon([&] { return differences().empty(); }); // a busy machine lets clients wait
        EXPECT_EQ(differences(), "");
    }
}

} // namespace
} // namespace game
