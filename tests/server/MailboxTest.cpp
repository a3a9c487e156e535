/*
 * Fills the mailbox of one hero and checks that he can page through it, finds a new letter first
 * and opens rewards in portions. Letters are put in on the server's side, while he reads and opens
 * them through his client. Sizes are compared with what the mailbox holds, not with the number
 * sent.
 */
#include "server/subjects/Mailbox.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "messages/chat/Mailbox.h"
#include "records/mail/MailSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

using namespace NetMsg;

class MailboxTest : public testing::Test {
protected:
    TestEngine engine;
    TestGame game;
    TestPlayer hero{game, "Trickster", "Crusader", 9};
};

TEST_F(MailboxTest, LettersOfOneSecondAreAllThere) {
    for (int i = 0; i < 25; ++i)
        Mailbox::send(game.server, Mailbox::write(hero.team->Id(), MailType::Normal));
    Mail_GetList next;
    next.count = 10;
    next.startTime = UINT32_MAX;
    std::set<uint64_t> seen;
    // Each page starts at the oldest second seen so far. The 25 letters of one second fill more
    // than a page of ten, so this start may not move between pages. The set drops letters that
    // come twice.
    for (int page = 0; page < 4; ++page) {
        for (const auto& mail : hero.ask(next).mails) {
            seen.insert(mail->Id);
            next.startTime = std::min(next.startTime, mail->createSec);
        }
    }
    EXPECT_EQ(seen.size(), mailboxes.of(hero.there()).mails.size());

    auto& mails = mailboxes.of(hero.there()).mails.edit();
    const auto createdAt = [](const auto& each) { return each->createSec; };
    std::ranges::sort(mails, {}, createdAt);
    // Sorted by age, so the 16 newest stay, still more than a page.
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
        mails.push_back(Mailbox::write(hero.team->Id(), MailType::QuestReward));
        Mailbox::enclose(*mails.back(), reward);
        // Gives each letter a second of its own.
        mails.back()->createSec += i;
    }
    const std::size_t all = mails.size();
    hero.ask(Mail_ReceiveReward());
    EXPECT_EQ(mailboxes.of(hero.there()).mails.size(), all - 200) << "the others wait for the next time";
}

} // namespace
} // namespace game
