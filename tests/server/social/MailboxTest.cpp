/*
 * Checks how letters reach a mailbox, how clients page through and open them, and how they make
 * room or grow old. Most letters are built with Mailbox::write and delivered by Mailbox::send,
 * with a reward enclosed where one matters; the hero's client then lists or opens them, and the
 * server's own list shows what is left. Time is the state behind many cases: passDays runs the
 * server on each day, while a single long skipDays is a time in which it did not run. Old letters
 * are forgotten when a later send or request touches the mailbox, so the tests do one of these
 * before they look.
 */
#include "server/subjects/social/Mailbox.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <set>

#include "core/json/JsonSerialize.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "messages/chat/Mailbox.h"
#include "messages/chat/SendMail.h"
#include "records/mail/MailRewardItem.h"
#include "records/mail/MailSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/operators/LoggedItems.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

using namespace NetMsg;

class MailboxTest : public testing::Test {
protected:
    TestEngine engine;
    TestGame game;
    TestPlayer hero{game, "Trickster", "Crusader", 9};

    // With a server that is on each day. Otherwise letters would have a new month.
    static void passDays(int days) {
        for (int day = 0; day < days; ++day) {
            skipDays(1);
            TestEngine::frames(1);
        }
    }
};

// Phones add a blank behind each word that they suggest.
TEST_F(MailboxTest, LettersFindWhoeverIsMeant) {
    const TestPlayer other(game, "Good", "Crusader", 9, 9001);
    Mail_SendMsg letter;
    letter.title = letter.msg = "Hello";
    // Case and a blank at the end do not matter, but a longer name is another name. "Good Man"
    // must not fall back to "Good".
    for (const char* const name : {"Good", "good ", "Good Man"}) {
        letter.receiverName = name;
        const bool isMeant = letter.receiverName != "Good Man";
        // Only this one error is compared, so a letter refused for some other reason would still
        // count as having found its receiver.
        EXPECT_EQ(hero.ask(letter).error == Mail_SendMsg::Error::NoReceiver, !isMeant) << name;
    }
}

TEST_F(MailboxTest, LettersOfOneSecondAreAllThere) {
    for (int i = 0; i < 25; ++i)
        Mailbox::send(game.server, Mailbox::write(hero.team->Id(), MailType::Normal));
    Mail_GetList next;
    next.count = 10;
    next.startTime = UINT32_MAX;
    std::set<uint64_t> seen;
    // A client can only ask for letters up to a time, and these 25 are written in one go. Pages
    // cut strictly at ten would return the same ones again or skip the rest of that second; the
    // set counts repeated letters once.
    for (int page = 0; page < 4; ++page) {
        for (const auto& mail : hero.ask(next).mails) {
            seen.insert(mail->Id);
            // The oldest time seen so far becomes the start of the next page, as the only mark a
            // client has of where it stopped.
            next.startTime = std::min(next.startTime, mail->createSec);
        }
    }
    EXPECT_EQ(seen.size(), mailboxes.of(hero.there()).mails.size());

    auto& mails = mailboxes.of(hero.there()).mails.edit();
    const auto createdAt = [](const auto& each) { return each->createSec; };
    std::ranges::sort(mails, {}, createdAt);
    // After sorting by age the newest 16 stay, which is still more than a page. The new letter may
    // share its second with them, so the time alone would not put it first.
    mails.erase(mails.begin(), mails.end() - 16);
    const auto news = Mailbox::write(hero.team->Id(), MailType::Normal);
    Mailbox::send(game.server, news);
    next.startTime = UINT32_MAX;
    EXPECT_EQ(hero.ask(next).mails->front()->Id, news->Id) << "clients look for it on the first page";
}

// Who makes things with a full bag has them by mail: there may be more letters than one request can open.
TEST_F(MailboxTest, OpensTwoHundredLettersAtOnce) {
    auto& mails = mailboxes.of(hero.there()).mails.edit();
    RewardInfo reward;
    reward.points.edit().Add(RewardType::Gold, 1);
    for (uint32_t i = 0; i < 250; ++i) {
        // The letters go straight into the list, because Mailbox::send would keep a full mailbox
        // at 200 and there would never be 250 to open.
        mails.push_back(Mailbox::write(hero.team->Id(), MailType::QuestReward));
        Mailbox::enclose(*mails.back(), reward);
        mails.back()->createSec += i;
    }
    const std::size_t all = mails.size();
    // The request names no letters, which means as many as one request may open. Opened ones leave
    // the mailbox, so its size shows how many there were.
    hero.ask(Mail_ReceiveReward());
    EXPECT_EQ(mailboxes.of(hero.there()).mails.size(), all - 200) << "the others wait for the next time";
}

// The last ones are those of a seller who has sold something, and of whom somebody has left.
TEST_F(MailboxTest, NewsReplaceOldOnesInAFullMailbox) {
    const auto& mails = mailboxes.of(hero.there()).mails;
    const auto tell = [&](int32_t number) {
        Mailbox::send(game.server, Mailbox::write(hero.team->Id(), MailType::Notice, toText(number)));
    };
    // Of 250 notices at most 200 can stay, so at least fifty have to go. "1" is among the first
    // sent and must be gone, while "249" is the last entry.
    for (int32_t number = 0; number < 250; ++number) tell(number);
    EXPECT_EQ(mails.size(), 200u);
    EXPECT_EQ(mails->back()->title, "249");
    EXPECT_EQ(std::ranges::count(*mails, Text("1"), &MailSchema::title), 0);
}

// A friend has paid for a present, and a month would be over before he sees it.
TEST_F(MailboxTest, WhatTheGameSendsWaitsForWhoIsAway) {
    const uint64_t id = hero.team->Id();
    RewardInfo present;
    present.vehicles.edit().push_back(std::make_shared<VehicleSchema>(1, id, "Pony"));
    // The end is a fixed moment, a week from now, and would be long past when he opens the letter.
    // The checks below expect the week to be counted anew.
    present.vehicles->front()->periodEndTime = IPeriodItemUtil::endAfter(7 * TimeUtil::Const_SecPerDay);
    hero.there().leaveCharacter();
    // Emptying the mailbox makes the gift the first letter, which the next step relies on to reach
    // its reward. With the hero away, it is found by his id.
    mailboxes.of(game.server, id).mails = {};
    Mailbox::send(game.server, Mailbox::write(id, MailType::Gift), present);
    Text& things = mailboxes.of(game.server, id).mails->front()->reward;
    things = replaceAll(things, R"("vehicles":[)", R"("vehicles":[null,)"); // a damaged row harms no other
    Mailbox::send(game.server, Mailbox::write(id, MailType::Normal, "Where are you?"));
    passDays(90);
    Mailbox::send(game.server, Mailbox::write(id, MailType::Notice, "Not sold")); // which forgets old ones
    hero.select(id);
    Mail_GetList all;
    all.count = 10;
    all.startTime = UINT32_MAX;
    // The lambda keeps its own copy of the reply's letters, so they stay valid while it is used.
    // It gives the first letter of that type, or null.
    const auto find = [mails = hero.ask(all).mails](MailType type) {
        const auto found = std::ranges::find(*mails, static_cast<int32_t>(type), &MailSchema::type);
        return found == mails->end() ? nullptr : *found;
    };
    EXPECT_FALSE(find(MailType::Normal)) << "what players write grows old";
    const auto gift = find(MailType::Gift);
    ASSERT_TRUE(gift);
    const auto daysTo = [](uint32_t end) {
        // Some seconds go by between sending and checking; rounding turns 29.99 days into 30.
        return std::lround(static_cast<double>(TimeUtil::GetRemainUSec(end)) / TimeUtil::Const_SecPerDay);
    };
    // After 90 days away he still has a full month, so it runs from his return and not from the
    // day of sending.
    EXPECT_EQ(daysTo(gift->expireSec), 30);
    Mail_ReceiveReward opening;
    opening.mailUids = {gift->Id};
    const auto reward = hero.ask(opening).reward;
    // The null row put into the text is skipped, and the pony behind it is still handed over.
    ASSERT_EQ(reward->vehicles.size(), 1u);
    EXPECT_EQ(daysTo(reward->vehicles->front()->periodEndTime), 7) << "he rides it for a week";
}

// He asks the operators for it, and they cannot look into his mailbox.
TEST_F(MailboxTest, TheLogSaysWhichPresentsHaveGrownOld) {
    // One thing of each kind is enclosed, so that each has to appear in the log line. The two
    // swords show both forms: "+12" for the strengthened one and the plain name for the other.
    RewardInfo present;
    present.points.edit().Add(RewardType::Gold, 500);
    present.SetCrystalReward(Platform::Character, 20, "");
    const auto sword = makeItem("FineSword_A", 9001);
    sword->strengthen = 12;
    present.items.edit() = {sword, makeItem("WornSword_C", 9002)};
    present.materials.edit() = {std::make_shared<MaterialSchema>(0, itemNumber("HerbTea"), 3)};
    present.pets.edit() = {std::make_shared<PetSchema>(9003, 0, "Owl")};
    Mailbox::send(game.server, Mailbox::write(hero.team->Id(), MailType::CastleTaxDistributed), present);
    const auto ofOperators = Mailbox::write(hero.team->Id(), MailType::OperationTool);
    ofOperators->reward = JsonSerialize::serializeToJson(*LoggedItems::read("CopperRing")); // in another form
    Mailbox::send(game.server, ofOperators);
    passDays(31);
    // Capturing starts after the days have passed, so the lines it finds come from the status
    // request below, which is what makes the server forget the letters.
    const LogCapture log;
    hero.ask(Mail_GetStatus());
    EXPECT_THAT(
        log.lines(),
        testing::Contains(testing::AllOf(
            testing::HasSubstr("it is gone: CastleTaxDistributed of 2026-01-01"),
            testing::HasSubstr("500 Gold, 20 Crystal, 3 HerbTea, FineSword_A +12, WornSword_C, Owl"))));
    EXPECT_THAT(log.lines(), testing::Contains(testing::EndsWith("with CopperRing")));
    const auto& letters = *mailboxes.of(hero.there()).mails;
    // Two letters with presents are gone, but the player is told in a single one.
    EXPECT_EQ(
        std::ranges::count_if(
            letters, [](const auto& each) { return each->title->starts_with("<en>You had not emptied"); }),
        1);
}

// Friends come back from their holidays, and nobody could empty his mailbox meanwhile.
TEST_F(MailboxTest, NoLetterGrowsOldWhileTheServerIsOff) {
    RewardInfo present;
    present.points.edit().Add(RewardType::Gold, 500);
    const auto gift = Mailbox::write(hero.team->Id(), MailType::Gift);
    Mailbox::send(game.server, gift, present);
    // A frame here lets the server run once more before the gap, so that the 40 days count as time
    // without it.
    TestEngine::frames(1);
    skipDays(40);
    Mailbox::send(game.server, Mailbox::write(hero.team->Id(), MailType::Notice)); // which forgets old ones
    const auto isThere = [&] {
        // The request comes first because it makes the server drop what is too old. The pointers
        // are then compared, so only this very letter counts.
        hero.ask(Mail_GetStatus());
        return std::ranges::count(*mailboxes.of(hero.there()).mails, gift) == 1;
    };
    EXPECT_TRUE(isThere());
    // Only days with a running server are counted: 29 of them leave the gift in place, and two
    // more make 31, which is past the month. The 40 days before do not shorten it.
    passDays(29);
    EXPECT_TRUE(isThere());
    passDays(2);
    EXPECT_FALSE(isThere());
}

// Then what comes again goes into the last letter that is like it.
TEST_F(MailboxTest, RentedThingsWaitAlsoWhereLettersAreMany) {
    const uint64_t id = hero.team->Id();
    hero.there().leaveCharacter();
    // A hundred letters are enough for the server to put the second gift into the first one
    // instead of adding another.
    for (int32_t i = 0; i < 100; ++i)
        Mailbox::send(game.server, Mailbox::write(id, MailType::Notice, toText(i)));
    for (uint64_t i = 1; i <= 2; ++i) {
        RewardInfo present;
        present.vehicles.edit().push_back(std::make_shared<VehicleSchema>(i, id, "Pony"));
        present.vehicles->front()->periodEndTime = IPeriodItemUtil::endAfter(7 * TimeUtil::Const_SecPerDay);
        Mailbox::send(game.server, Mailbox::write(id, MailType::Gift, "Ann"), present);
        // Each wait is longer than the week of the pony. The first has run out before the second
        // is added, and both have when the letter is opened.
        skipDays(20);
    }
    Mail_ReceiveReward opening;
    opening.mailUids = {mailboxes.of(game.server, id).mails->back()->Id};
    hero.select(id);
    const auto reward = hero.ask(opening).reward;
    // One letter was opened and gives both ponies, so the second was added to the first and did
    // not replace it.
    ASSERT_EQ(reward->vehicles.size(), 2u);
    for (const auto& pony : reward->vehicles)
        EXPECT_GT(TimeUtil::GetRemainUSec(pony->periodEndTime), 6 * TimeUtil::Const_SecPerDay);
}

} // namespace
} // namespace game
