// Who may marry and adopt whom, and how that ends, whoever asks for what.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "messages/base/ServerError.h"
#include "messages/battle/EnterBattle.h"
#include "messages/family/FamilyAdoptions.h"
#include "messages/family/FamilyMembers.h"
#include "messages/family/FamilyProposals.h"
#include "messages/friends/Friends.h"
#include "messages/friends/SocialMembers.h"
#include "messages/login/SelectTeam.h"
#include "messages/login/Teams.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/ways/WaysOut.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Families.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/steps/StandBy.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using testing::UnorderedElementsAre;

// Three players who can afford a wedding, and the steps that lead to a family. Requests with a
// reply go through ask() and refused(), those without one through send(), agree() and join(),
// where an empty string means that no error came.
class ServerFamilies : public testing::Test {
protected:
    // The body runs after all members are made, so the players and the ring number are there.
    // Tests for poor players take the gold away again.
    ServerFamilies() {
        for (TestPlayer* const each : {&ann, &bob, &cid}) {
            each->theirs().team.gold = 10'000;
            each->theirs().inventory.addMaterial(ring, 5);
        }
    }
    static uint64_t id(const TestPlayer& player) { return player.team->Id(); }

    FamilyProposeRequest proposalTo(const TestPlayer& whom) const {
        FamilyProposeRequest request;
        request.targetId = id(whom);
        request.ringType = ring;
        request.memberType = FamilyMemberType::MOTHER;
        return request;
    }
    static FamilyProposeAnswer answerTo(const TestPlayer& proposer, bool accepted = true) {
        FamilyProposeAnswer answer;
        answer.proposerId = id(proposer);
        answer.accepted = accepted;
        return answer;
    }
    // The family gets the id of the one who proposes: after marry(ann, bob) it is Ann's id, also
    // when Bob acts for the family later.
    void marry(TestPlayer& a, TestPlayer& b) {
        a.ask(proposalTo(b));
        b.ask(answerTo(a));
    }
    static FamilyAdoptRequestToSpouse adoptionOf(const TestPlayer& child) {
        FamilyAdoptRequestToSpouse request;
        request.targetId = id(child);
        return request;
    }
    // What the server answers to a request that has no reply.
    template <class Message>
    static std::string send(TestPlayer& player, uint64_t Message::*who, uint64_t whom, bool accepted = true) {
        Message message;
        message.*who = whom;
        // Lets requests without such a field through as well; the parameter then has no effect.
        if constexpr (requires { message.accepted; }) message.accepted = accepted;
        // Has to listen before the request goes out, or a quick error would be missed. Silence
        // during the ten frames below counts as consent.
        const Heard<ServerError> errors(player.client);
        NetMsgExtension::Request(message, player.client);
        TestEngine::frames(10);
        return errors.all.empty() ? "" : errors.all[0].msg.get();
    }
    static std::string agree(TestPlayer& spouse, const TestPlayer& child, bool accepted = true) {
        return send(spouse, &FamilyAdoptAnswerToSpouse::targetId, id(child), accepted);
    }
    // The child names the family and not a parent, so head has to be the one who proposed the
    // marriage.
    static std::string join(TestPlayer& child, const TestPlayer& head, bool accepted = true) {
        return send(child, &FamilyAdoptAnswerToParent::familyId, id(head), accepted);
    }
    // The order matters: the spouse is asked first, and the child can answer only when the spouse
    // has agreed. Errors of agree() and join() are not looked at here and would show only in the
    // test's own checks.
    void adopt() { // Cid comes to Ann and Bob
        marry(ann, bob);
        ann.ask(adoptionOf(cid));
        agree(bob, cid);
        join(cid, ann);
    }
    Families& all() { return families.of(game.server); }

    TestEngine engine;
    TestGame game;
    const int32_t ring = itemNumber("Wedding_Ring01");
    TestPlayer ann{game, "Ann", "Crusader", 10}, bob{game, "Bob", "Crusader", 10},
        cid{game, "Cid", "Crusader", 10};
};

TEST_F(ServerFamilies, AMarriageTakesARingAndTwoWhoWantIt) {
    const Heard<FamilyProposeNotify> heard(ann.client);
    const Heard<FamilyCreatedNotify> created(bob.client);
    ann.ask(proposalTo(bob));
    // The price is taken with the proposal and not with the answer: one ring of five, and 1,000 of
    // the 10,000 gold.
    EXPECT_EQ(ann.theirs().inventory.countMaterial(ring), 4);
    EXPECT_EQ(ann.theirs().team.gold, 9'000);
    EXPECT_EQ(ann.refused(answerTo(ann)), "family.norequest") << "nobody accepts for another one";
    EXPECT_EQ(cid.refused(answerTo(ann)), "family.norequest");
    // Now Bob has two proposals. When he accepts Ann's, Cid's has to vanish with it, so a single
    // relation is left at the end.
    cid.ask(proposalTo(bob));
    bob.ask(answerTo(ann));
    ASSERT_THAT(created.all, SizeIs(1));
    EXPECT_EQ(created.all[0].family->FamilyId(), id(ann));
    ASSERT_THAT(heard.all, SizeIs(1));
    EXPECT_EQ(heard.all[0].name, "Bob");
    EXPECT_EQ(bob.refused(answerTo(cid)), "family.norequest") << "he has one already";
    // Open requests and marriages lie in the same list.
    EXPECT_THAT(all().relations.get(), SizeIs(1));
}

TEST_F(ServerFamilies, NobodyProposesWhoMayNot) {
    // Just below the age limit: 9 is refused, while the others may marry with 10.
    TestPlayer kid(game, "Kid", "Crusader", 9);
    // Spoils one field of a proposal that is otherwise good, so that the refusal can only come
    // from this field.
    const auto refusedWith = [&](auto change) {
        auto request = proposalTo(bob);
        change(request);
        return ann.refused(request);
    };
    EXPECT_EQ(refusedWith([&](auto& it) { it.targetId = id(ann); }), "character.notfound");
    const uint64_t aldric = guilds.of(game.server).find("Wanderers")->info.masterId; // who never plays
    EXPECT_EQ(refusedWith([&](auto& it) { it.targetId = aldric; }), "family.notwanted");
    EXPECT_EQ(refusedWith([&](auto& it) { it.targetId = id(kid); }), "family.tooyoung");
    EXPECT_EQ(refusedWith([&](auto& it) { it.memberType = FamilyMemberType::CHILD; }), "family.norequest");
    EXPECT_EQ(refusedWith([&](auto& it) { it.ringType = itemNumber("IronOre"); }), "family.noring");
    bob.theirs().options.allowPropose = false;
    EXPECT_EQ(ann.refused(proposalTo(bob)), "family.notwanted");
    bob.theirs().options.allowPropose = true;
    // One less than the 1,000 gold that a proposal costs.
    ann.theirs().team.gold = 999;
    EXPECT_EQ(ann.refused(proposalTo(bob)), "family.cannotpay");
    EXPECT_EQ(ann.theirs().inventory.countMaterial(ring), 5) << "it costs nothing until then";
    ann.theirs().team.gold = 10'000;
    ann.ask(proposalTo(bob));
    EXPECT_EQ(ann.refused(proposalTo(bob)), "family.asked");
    // The open proposal blocks both directions, so two players cannot propose to each other at
    // once and pay twice.
    EXPECT_EQ(bob.refused(proposalTo(ann)), "family.asked");
    bob.ask(answerTo(ann));
    EXPECT_EQ(cid.refused(proposalTo(bob)), "family.hemarried");
    // The reason tells who is married already: "hemarried" is about the one who is asked,
    // "married" about the one who asks.
    EXPECT_EQ(bob.refused(proposalTo(cid)), "family.married");
}

// His client asks him in the first pause, over all buttons.
TEST_F(ServerFamilies, NobodyIsAskedInAFightWithOthers) {
    WaysOut::struck(bob.there(), cid.there());
    EXPECT_EQ(ann.refused(proposalTo(bob)), "family.busy");
    EXPECT_EQ(ann.theirs().inventory.countMaterial(ring), 5);
    // The blow counts as a fight for a while; after eleven seconds Bob can be asked again. The
    // proposal made now stays open for the second half of the test.
    TestEngine::wait(11);
    EXPECT_EQ(ann.refused(proposalTo(bob)), "");

    // Nor when he has lost the line in it, and is back.
    bob.ask(EnterBattleState());
    WaysOut::struck(bob.there(), cid.there());
    const Heard<FamilyAddRequestNotify> heard(bob.client);
    // This request usually brings the open questions along. During the fight the question is held
    // back but not lost: it comes by itself once the fight is over.
    bob.ask(SocialMembers());
    EXPECT_THAT(heard.all, IsEmpty());
    TestEngine::wait(12);
    EXPECT_THAT(heard.all, SizeIs(1));
}

TEST_F(ServerFamilies, NobodyIsAskedWithoutEnd) {
    marry(ann, bob);
    for (int i = 0; i < 10; ++i) {
        EXPECT_EQ(ann.refused(adoptionOf(cid)), "");
        agree(bob, cid);
        // The child's refusal closes the request. Otherwise the next round would fail because one
        // is still open, and not because of the number. Ten rounds pass, the eleventh is refused.
        join(cid, ann, false);
    }
    EXPECT_EQ(ann.refused(adoptionOf(cid)), "request.toooften");
}

// One player may have ten characters.
TEST_F(ServerFamilies, NoRivalKeepsTwoFriendsApart) {
    for (uint64_t rival = 1; rival <= 10; ++rival) {
        // Puts ten open proposals to Bob straight into the list, with the ids 1 to 10 as
        // proposers, so no ten players have to sign in. They carry the present time, because old
        // requests are dropped.
        all().relations.edit().push_back(
            std::make_shared<FamilySchema>(rival, id(bob), FamilyState::REQUESTED, FamilyMemberType::FATHER,
                                           ring, TimeUtil::GetCurrentUSec()));
    }
    // The ten count against Bob as the one who is asked, not as the one who asks.
    EXPECT_EQ(bob.refused(proposalTo(cid)), "") << "nobody else fills his own ten";
    EXPECT_EQ(ann.refused(proposalTo(bob)), "family.toomany");
    // Each has to ask the other before they are friends. Then the same proposal passes, though
    // Bob's ten places are still taken.
    send(ann, &FriendListAddRequest::friendId, id(bob));
    send(bob, &FriendListAddRequest::friendId, id(ann));
    EXPECT_EQ(ann.refused(proposalTo(bob)), "");
}

TEST_F(ServerFamilies, ThreeHaveToWantAnAdoption) {
    EXPECT_EQ(ann.refused(adoptionOf(cid)), "family.notmarried");
    marry(ann, bob);
    EXPECT_EQ(ann.refused(adoptionOf(bob)), "family.related");
    EXPECT_EQ(bob.refused(adoptionOf(ann)), "family.related");
    const Heard<FamilyAddRequestNotify> asked(cid.client);
    // This time Bob asks, though the family bears Ann's id. Either parent can begin, and the other
    // one has to agree.
    bob.ask(adoptionOf(cid));
    EXPECT_EQ(agree(bob, cid), "family.notyou") << "his spouse has to";
    EXPECT_EQ(join(cid, ann), "family.norequest") << "not yet";
    // The child hears nothing of it before the spouse has agreed; the next two checks show that
    // the agreement sends the question.
    EXPECT_THAT(asked.all, IsEmpty());
    EXPECT_EQ(agree(ann, cid), "");
    EXPECT_THAT(asked.all, SizeIs(1));
    const Heard<FamilyInfoLoadNotify> born(cid.client);
    EXPECT_EQ(join(cid, ann), "");
    ASSERT_THAT(born.all, SizeIs(1));
    EXPECT_EQ(born.all[0].parentFamily->FamilyId(), id(ann));
    // The one who proposed comes first, then the spouse, then the child.
    EXPECT_THAT(all().membersOf(id(ann)), ElementsAre(id(ann), id(bob), id(cid)));
    EXPECT_EQ(cid.refused(proposalTo(ann)), "family.hemarried");
}

// Else whom he has blocked would turn to him through his wife, again and again.
TEST_F(ServerFamilies, NobodyIsAskedForTheOneWhomHeHasBlocked) {
    marry(ann, bob);
    // Goes through all four pairs of who is blocked and who asks. The name is taken off the list
    // after each turn, so that just one parent is blocked at a time.
    for (const TestPlayer* const blocked : {&ann, &bob}) {
        cid.theirs().blockUserInfo.Add(id(*blocked), blocked->team->Name());
        for (TestPlayer* const asks : {&ann, &bob})
            EXPECT_EQ(asks->refused(adoptionOf(cid)), "family.notwanted");
        cid.theirs().blockUserInfo.Remove(id(*blocked));
    }
    ann.ask(adoptionOf(cid));
    cid.theirs().blockUserInfo.Add(id(ann), "Ann");
    // The list is looked at again when the spouse agrees, since days may lie between the question
    // and this answer.
    EXPECT_EQ(agree(bob, cid), "family.notwanted") << "he has done so since";
}

// A divorce costs crystals, and only both parents can send a child away.
TEST_F(ServerFamilies, NobodyIsBoundToWhomHeHasBlockedSinceHeAsked) {
    ann.ask(proposalTo(bob));
    ann.theirs().blockUserInfo.Add(id(bob), "Bob");
    // Here the list of the one who asked counts, not that of the one who answers.
    EXPECT_EQ(bob.refused(answerTo(ann)), "family.notwanted");
    // The refusal also clears the request away. Without it the proposal in marry() below would be
    // turned down as already asked.
    EXPECT_EQ(bob.refused(answerTo(ann, false)), "") << "he may still refuse";

    ann.theirs().blockUserInfo.Remove(id(bob));
    marry(ann, bob);
    ann.ask(adoptionOf(cid));
    agree(bob, cid);
    ann.theirs().blockUserInfo.Add(id(cid), "Cid");
    // The same rule at the last step of an adoption: a parent has blocked the child since, so the
    // yes is turned down and the no is taken.
    EXPECT_EQ(join(cid, ann), "family.notwanted");
    EXPECT_EQ(join(cid, ann, false), "");
}

TEST_F(ServerFamilies, NobodyBecomesTheChildOfHisChild) {
    adopt();
    TestPlayer dan(game, "Dan", "Crusader", 10);
    // The fixture has provided only for Ann, Bob and Cid, so Dan needs gold and a ring of his own.
    dan.theirs().team.gold = 10'000;
    dan.theirs().inventory.addMaterial(ring, 1);
    marry(dan, cid);
    EXPECT_EQ(cid.refused(adoptionOf(ann)), "family.related");
    EXPECT_EQ(dan.refused(adoptionOf(ann)), "family.related") << "she is his wife's mother";
    EXPECT_EQ(ann.refused(adoptionOf(dan)), "family.related") << "his wife would be his sister";
}

TEST_F(ServerFamilies, BothParentsSendAChildAway) {
    adopt();
    // Both the wish and the answer name the child; the server finds the family and the other
    // parent by it.
    const auto ask = [&](TestPlayer& by) {
        return send(by, &FamilyDeleteChildRequestToSpouse::targetId, id(cid));
    };
    const auto answer = [&](TestPlayer& by, bool agrees) {
        return send(by, &FamilyDeleteChildAnswerToSpouse::targetId, id(cid), agrees);
    };
    // Cid belongs to the family but has no spouse, and so he cannot start this at all.
    EXPECT_EQ(ask(cid), "family.notmarried");
    EXPECT_EQ(answer(ann, true), "family.norequest");
    EXPECT_EQ(ask(ann), "");
    EXPECT_EQ(answer(ann, true), "family.notyou");
    EXPECT_EQ(answer(bob, false), "");
    EXPECT_THAT(all().childrenOf(id(ann)), SizeIs(1));
    // Bob's no has ended Ann's request, and the child is still there. Now the parts are changed:
    // Bob asks, and the answer is up to Ann.
    ask(bob);
    const Heard<FamilyDestroyedNotify> heard(cid.client);
    EXPECT_EQ(answer(ann, true), "");
    EXPECT_THAT(all().childrenOf(id(ann)), IsEmpty());
    EXPECT_THAT(heard.all, SizeIs(1));

    const uint64_t own = id(ann);
    ann.there().leaveCharacter();
    // Gives the server time to deliver a letter after she has left, if it wrongly had one for her.
    TestEngine::frames(60);
    const auto isAboutIt = [](const auto& mail) {
        return mail->title->starts_with("<en>Your family is smaller");
    };
    EXPECT_TRUE(std::ranges::none_of(mailboxes.of(game.server, own).mails, isAboutIt)) << "it was her wish";
}

TEST_F(ServerFamilies, ADivorceEndsTheFamilyForAll) {
    adopt();
    FamilyLeaveRequest leave;
    leave.familyId = id(ann);
    leave.isDivorce = true;
    // Cid is brought to the same place as Bob, so that his refusal has to do with the family and
    // not with where he stands.
    for (TestPlayer* const each : {&bob, &cid}) {
        each->ask(EnterBattleState());
        standBy(*each, "Village.Elder");
    }
    EXPECT_EQ(cid.refused(leave), "family.none") << "that is for the parents";
    // One below the price of 3,000. With the exact sum the divorce goes through and leaves him
    // with 0.
    bob.theirs().team.gold = 2'999;
    EXPECT_EQ(bob.refused(leave), "family.cannotpay");
    bob.theirs().team.gold = 3'000;
    const Heard<FamilyDestroyedNotify> heard(cid.client);
    bob.ask(leave);
    EXPECT_EQ(bob.theirs().team.gold, 0);
    // The adoption goes with the marriage, so the list is empty and the child is told as well.
    EXPECT_TRUE(all().relations.empty());
    ASSERT_THAT(heard.all, SizeIs(1));
    EXPECT_TRUE(heard.all[0].isDivorce);
}

TEST_F(ServerFamilies, WhoDeletesHisCharacterIsMarriedToNobody) {
    adopt();
    const Heard<FamilyDestroyedNotify> heard(ann.client);
    bob.theirs().team.level = 30;
    DeleteTeam gone;
    gone.teamId = id(bob);
    bob.ask(gone);
    TestEngine::frames(5);
    // Cid's adoption ends too, although he and Ann are both still there.
    EXPECT_TRUE(all().relations.empty());
    EXPECT_THAT(heard.all, SizeIs(1));
}

TEST_F(ServerFamilies, RelativesWhoPlayGiveTheirBonus) {
    adopt();
    // Makes a new hero at each call, so the list shows who is playing at that moment.
    const auto buffs = [](TestPlayer& whose) { return whose.there().createHero()->familyBuffs.get(); };
    EXPECT_THAT(buffs(ann), UnorderedElementsAre(ring, 104, 107));
    EXPECT_THAT(buffs(cid), UnorderedElementsAre(101, 102));
    // Looks for one bonus with the sum and not for one per relative: 3 means an amount of 0.03.
    // The small tolerance is for rounding in floating point.
    const auto health = [&](int32_t rate) {
        const auto hero = ann.there().createHero();
        return std::ranges::any_of(hero->staticBufs, [&](const SkillBuffUnit& each) {
            return each.abilityType == MonsterAbilityType::MaxHp &&
                   std::abs(each.amount.val - rate / 100.0f) < 0.0001f;
        });
    };
    EXPECT_TRUE(health(3)) << "2% by the spouse, 1% by the child";
    bob.there().leaveCharacter();
    // Only 104 goes when Bob leaves. The ring's own bonus stays, and so does 107, as Cid is still
    // playing.
    EXPECT_THAT(buffs(ann), UnorderedElementsAre(ring, 107));
}

// Requests also reach players who were away when they were asked.
TEST_F(ServerFamilies, AreThereAtTheNextSignIn) {
    const uint64_t away = id(bob);
    bob.there().leaveCharacter();
    ann.ask(proposalTo(bob));
    // Stays through both sign-ins: the first message brings the open proposal, the second the
    // marriage and no request any more.
    const Heard<FamilyInfoLoadNotify> heard(bob.client);
    bob.select(away);
    ASSERT_THAT(heard.all, SizeIs(1));
    ASSERT_THAT(heard.all[0].requests.get(), SizeIs(1));
    bob.ask(answerTo(ann));
    bob.select(away);
    ASSERT_THAT(heard.all, SizeIs(2));
    EXPECT_EQ(heard.all[1].myMarriageFamily->WeddingRingType(), ring);
    EXPECT_TRUE(heard.all[1].requests.empty());
}

// Else the other parent and the child wait for an answer to what he has never heard of.
TEST_F(ServerFamilies, AParentWhoWasAwayHearsWhomHisSpouseWantsToAdopt) {
    marry(ann, bob);
    // Both ways round, because the family bears Ann's id: once the one who proposed is away, once
    // the other.
    for (const auto& [asks, away] : {std::pair(&ann, &bob), std::pair(&bob, &ann)}) {
        const uint64_t own = id(*away);
        away->there().leaveCharacter();
        asks->ask(adoptionOf(cid));
        away->select(own);
        away->ask(EnterBattleState());
        const Heard<FamilyAddRequestNotify> heard(away->client);
        // The question comes with the reply to this request, once he is back in the game.
        away->ask(SocialMembers());
        ASSERT_THAT(heard.all, SizeIs(1));
        EXPECT_EQ(heard.all[0].request->family_nid, id(cid));
        // A refusal closes the request, so the second round can ask for the same child again.
        EXPECT_EQ(agree(*away, cid, false), "");
    }
}

TEST_F(ServerFamilies, AParentWhoIsAwayFindsALetterWhenTheChildRefuses) {
    marry(ann, bob);
    ann.ask(adoptionOf(cid));
    EXPECT_EQ(agree(bob, cid), "");
    const uint64_t away = id(ann);
    ann.there().leaveCharacter();
    EXPECT_EQ(send(cid, &FamilyAdoptAnswerToParent::familyId, away, false), "");
    // The text has to be the whole of "T/Cid", with the name of the child who refused, and there
    // has to be exactly one such letter.
    EXPECT_EQ(std::ranges::count(mailboxes.of(game.server, away).mails, "T/Cid", &MailSchema::msg), 1);
}

TEST_F(ServerFamilies, AChildThatIsAwayFindsALetterWithTheQuestion) {
    marry(ann, bob);
    ann.ask(adoptionOf(cid));
    const uint64_t away = id(cid);
    cid.there().leaveCharacter();
    // Takes only letters that have both the right beginning and Ann's name at the end, for she is
    // the one who asked.
    const auto letters = [&] {
        return std::ranges::count_if(mailboxes.of(game.server, away).mails, [](const auto& mail) {
            return mail->msg->starts_with("<en>Answer in the chat") && mail->msg->ends_with(".;—;T/Ann");
        });
    };
    EXPECT_EQ(letters(), 0) << "the other parent has not agreed yet";
    EXPECT_EQ(send(bob, &FamilyAdoptAnswerToSpouse::targetId, away), "");
    EXPECT_EQ(letters(), 1);
}

// Friends come back from their holidays.
TEST_F(ServerFamilies, AProposalStillHasItsDaysAfterTheServerWasOffForWeeks) {
    ann.ask(proposalTo(bob));
    // Each jump is followed by a frame. Without these the server would see 20 and 6 days as a
    // single jump of 26.
    TestEngine::frames(1);
    skipDays(20);
    TestEngine::frames(1);
    skipDays(6);
    TestEngine::frames(1);
    // The 20 days do not count against the proposal, so after 6 more it still stands. One more day
    // makes 7, and then it is dropped.
    EXPECT_THAT(all().relations.get(), SizeIs(1));
    skipDays(1);
    TestEngine::frames(1);
    EXPECT_THAT(all().relations.get(), IsEmpty());
}

// The player has given a ring and gold for the proposal.
TEST_F(ServerFamilies, WhoIsAwayFindsALetterAboutHisProposal) {
    const uint64_t away = id(ann);
    const auto proposeAndGo = [&] {
        ann.ask(proposalTo(bob));
        ann.there().leaveCharacter();
    };
    // Needs at least one letter in the box, as back() of an empty list is undefined. The type
    // belongs to the result because a yes and a no have the same text, "T/Bob".
    const auto lastLetter = [&] {
        const auto& mails = mailboxes.of(game.server, away).mails;
        return std::pair{MailType{mails->back()->type}, mails->back()->msg.get()};
    };
    proposeAndGo();
    bob.ask(answerTo(ann, false));
    EXPECT_EQ(lastLetter(), std::pair(MailType::ProposeRejected, std::string("T/Bob")));
    // She has to be back to propose a second time, which costs her another ring and another 1,000
    // gold.
    ann.select(away);
    proposeAndGo();
    bob.ask(answerTo(ann));
    EXPECT_EQ(lastLetter(), std::pair(MailType::Notice, std::string("T/Bob")));
    bob.ask(EnterBattleState());
    // A divorce is asked for beside the elder, so Bob goes there first.
    standBy(bob, "Village.Elder");
    FamilyLeaveRequest leave;
    leave.familyId = away;
    leave.isDivorce = true;
    bob.ask(leave);
    EXPECT_TRUE(
        mailboxes.of(game.server, away).mails->back()->title->starts_with("<en>Your spouse has left you"));
}

// The server does not know yet that his line is broken, and takes him for somebody who reads it in the game.
TEST_F(ServerFamilies, WhoLosesHisLineWithTheAnswerFindsALetter) {
    const auto letters = [&](uint64_t whose) {
        return std::ranges::count(mailboxes.of(game.server, whose).mails, "T/Bob", &MailSchema::msg);
    };
    const uint64_t away = id(ann);
    marry(ann, bob);
    ann.client.Disconnect(DisconnectType::Graceful);
    // The letter is written only when the server notices the broken line, so this waits for it and
    // does not count at once.
    EXPECT_TRUE(TestPlayer::soon([&] { return letters(away) == 1; }));
    EXPECT_EQ(letters(id(bob)), 0) << "who has said yes";
}

TEST_F(ServerFamilies, WhatNobodyAnswersIsForgotten) {
    ann.ask(proposalTo(bob));
    const Heard<FamilyDeleteRequestNotify> heard(bob.client);
    // Makes the request 7 days older, counted in seconds, and leaves the clock alone. That is just
    // the age at which it is dropped.
    all().relations.edit()[0]->last_update_time -= 7 * 24 * 3600;
    TestEngine::frames(5);
    // The one who was asked is told as well, so that the question does not stay on his screen.
    EXPECT_THAT(heard.all, SizeIs(1));
    EXPECT_TRUE(all().relations.empty());
}

} // namespace
} // namespace game
