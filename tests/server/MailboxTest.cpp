#include "server/subjects/Mailbox.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "messages/chat/Mailbox.h"
#include "records/mail/MailSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/Work.h"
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
    mails.erase(mails.begin(), mails.end() - 16);
    const auto news = Mailbox::write(hero.team->Id(), MailType::Normal);
    Mailbox::send(game.server, news);
    next.startTime = UINT32_MAX;
    EXPECT_EQ(hero.ask(next).mails->front()->Id, news->Id) << "clients look for it on the first page";
}

// Who has no room for what he makes has it by mail, as fast as he can ask.
TEST_F(MailboxTest, ThousandsOfLettersHaltNobody) {
    auto& mails = mailboxes.of(hero.there()).mails.edit();
    RewardInfo reward;
    reward.points.edit().Add(RewardType::Gold, 1);
    const auto letter = [&] {
        const auto mail = Mailbox::write(hero.team->Id(), MailType::QuestReward);
        Mailbox::enclose(*mail, reward);
        return mail;
    };
    for (uint32_t i = 0; i < 5000; ++i) {
        mails.push_back(letter());
        mails.back()->createSec += i;
    }
    const double before = Work::now();
    Mailbox::send(game.server, letter());
    EXPECT_LT(Work::now() - before, 0.05);

    const std::size_t all = mails.size();
    hero.ask(Mail_ReceiveReward());
    EXPECT_EQ(mailboxes.of(hero.there()).mails.size(), all - 200) << "the others wait for the next time";

    Mail_Delete strangers;
    for (uint64_t id = 1; id <= 7000; ++id) strangers.mailUids.edit().push_back(id);
    const double asked = Work::now();
    hero.ask(strangers);
    EXPECT_LT(Work::now() - asked, 0.1);
}

} // namespace
} // namespace game
