/*
 * Drives the mailbox through paging, notices of new mail, deletion, rewards and the timed reload.
 * MailStock is static, so the fixture resets it before each test, and page requests are left
 * unanswered unless a test answers them itself. A test usually calls MailStock, picks up the
 * request the client sent, and tells a result made from that very request. Much of it turns on one
 * rule: the list must have neither gaps nor doubles, even when pages overlap, cross or end in the
 * middle of a second.
 */
#include "client/net/stores/MailStock.h"

#include "client/GameContentsModule.h"
#include "client/app/modules/ModuleManager.h"
#include "core/generic/EventLink.h"
#include "messages/base/ServerError.h"
#include "messages/chat/Mailbox.h"
#include "tests/support/TestClock.h"
#include "tests/support/client/ServedClient.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using namespace NetMsg;
using Ids = std::vector<uint64_t>;

class MailStockTest : public testing::Test {
protected:
    MailStockTest() {
        MailStock::init();
        MailStock::ClearMails();
        MailStock::OnNewMail(0, 0);
        // Without an answer the requests stay open, so each test decides when a page arrives and
        // what it holds.
        client.server.answer<Mail_GetList>([](const Mail_GetList&) { return nullptr; });
    }

    std::shared_ptr<MailSchema> mail(uint64_t id, uint32_t age, uint32_t expireSec = 0) const {
        const auto mail = std::make_shared<MailSchema>();
        mail->Id = id;
        mail->createSec = now - age;
        mail->expireSec = expireSec;
        return mail;
    }
    static Ids ids() {
        Ids ids;
        for (const auto& mail : MailStock::mails()) ids.push_back(mail->Id);
        return ids;
    }

    // The order matters: now reads the clock, so the clock must be set before it.
    const TestClock clock{TestClock::utc(2026, 1, 1)};
    const uint32_t now = TimeUtil::GetCurrentUSec();
    ServedClient client;
};

TEST_F(MailStockTest, LoadsPageByPageWithoutGapsOrDoubles) {
    MailStock::refreshMails(false);
    MailStock::refreshMails(true); // one is on its way
    // The first page starts 600 seconds ahead of the clock.
    EXPECT_EQ(client.asked<Mail_GetList>(1)[0]->startTime, now + 600);
    Mail_GetList::Result page(client.server.all<Mail_GetList>()[0]);
    // The null is dropped, and so is mail 3, whose expiry lies a second back; an expiry of 0 means
    // none. The rest is sorted newest first, hence 2 before 1.
    page.mails = {mail(1, 50), nullptr, mail(2, 10), mail(3, 20, now - 1)};
    client.tell(page);
    EXPECT_EQ(ids(), (Ids{2, 1})); // one has expired
    EXPECT_FALSE(MailStock::hasMore());

    MailStock::refreshMails(false);
    const auto requests = client.asked<Mail_GetList>(2);
    EXPECT_EQ(requests.size(), 2u);
    // The start time is exclusive. The oldest known mail is from now - 50, so asking from now - 49
    // covers that whole second again.
    EXPECT_EQ(requests[1]->startTime, now - 49) << "others of that second may follow";
    ServerError error;
    error.msg = "not_in_battlestate";
    // The error names the open request by its packet index, and so ends the waiting for it.
    error.reqPacketIdx = requests[1]->packetIdx;
    client.tell(error);
    EXPECT_FALSE(MailStock::waitServerNotify);
    // Mail 1 is known and is not doubled; 4 is the oldest and goes to the end.
    MailStock::addMails({mail(1, 50), mail(4, 60)});
    EXPECT_EQ(ids(), (Ids{2, 1, 4}));
    EXPECT_EQ(MailStock::mailCount(), 3);
    EXPECT_EQ(MailStock::getMails(MailCategoryType::Max).size(), 3u);
    EXPECT_TRUE(MailStock::getMails(MailCategoryType::Guild).empty());
}

// The player opens his mailbox while the first page is still on its way, and many mails come meanwhile.
TEST_F(MailStockTest, MailsBetweenTwoFirstPagesAreAllThere) {
    MailStock::refreshMails(true);
    MailStock::OnNewMail(now - 10, 5);
    // Unlike a repeated refresh without news, this one is sent although the first is still open,
    // because a notice came in between.
    MailStock::refreshMails(true);
    const auto requests = client.asked<Mail_GetList>(2);
    Mail_GetList::Result first(requests[0]), second(requests[1]);
    first.mails = {mail(2, 90), mail(1, 100)};
    second.mails = {mail(5, 10), mail(4, 20)};
    client.tell(first);
    client.tell(second);
    // The pages leave a hole between mail 4 at now - 20 and mail 2 at now - 90, where mail 3 may
    // be. The client asks by itself from one second after mail 4.
    EXPECT_EQ(client.asked<Mail_GetList>(3)[2]->startTime, now - 19);
}

// Long mails fill a page before there are as many as the client has asked for.
TEST_F(MailStockTest, MoreNewMailsThanAPageHoldsAreAllThere) {
    MailStock::OnNewMail(now - 90, 2);
    MailStock::addMails({mail(1, 100), mail(2, 90)});
    MailStock::OnNewMail(now - 10, 5);
    MailStock::refreshMails(true);
    Mail_GetList::Result newest(client.asked<Mail_GetList>(1)[0]);
    newest.mails = {mail(5, 10), mail(4, 20)};
    client.tell(newest);
    const auto next = client.asked<Mail_GetList>(2)[1];
    EXPECT_EQ(next->startTime, now - 19);
    Mail_GetList::Result others(next);
    // Mail 4 comes again because its second is covered twice. Mail 2 was known already, so the
    // page reaches the old list and the hole is closed.
    others.mails = {mail(4, 20), mail(3, 30), mail(2, 90)};
    client.tell(others);
    EXPECT_EQ(ids(), (Ids{5, 4, 3, 2, 1}));
    client.frames(5);
    EXPECT_EQ(client.server.all<Mail_GetList>().size(), 2u) << "from there on all is known";
}

// As when somebody gets several rewards at once.
TEST_F(MailStockTest, MailsOfOneSecondAreAllThere) {
    std::vector<std::shared_ptr<MailSchema>> all;
    // Seven mails are 10 seconds old, seven are 20 and six are 30, newest first as the answer
    // below needs them.
    for (uint64_t id = 1; id <= 20; ++id) all.push_back(mail(id, id < 8 ? 10 : id < 15 ? 20 : 30));
    client.server.answer<Mail_GetList>([&](const Mail_GetList& asked) {
        const auto page = std::make_shared<Mail_GetList::Result>(&asked);
        for (const auto& each : all) {
            // Strictly earlier than the start time and no more than asked for. A page may
            // therefore end inside one of the seconds, and the next has to cover that second again
            // without losing or doubling a mail.
            if (each->createSec < asked.startTime && std::ssize(page->mails) < asked.count)
                page->mails.edit().push_back(each);
        }
        return page;
    });
    MailStock::OnNewMail(now, 20);
    for (int page = 0; page < 3; ++page) {
        MailStock::refreshMails(false);
        client.frames(5);
    }
    EXPECT_EQ(MailStock::mails().size(), 20u);
}

TEST_F(MailStockTest, ANewMailIsNewsUntilTheListIsLoaded) {
    int heard = 0;
    const EventLink hearing(MailStock::onNewMail, [&] { ++heard; });
    Mail_NewMail::Result notice;
    notice.mailTimeSec = now;
    client.tell(notice);
    EXPECT_EQ(toast(), "You have new mail.");
    EXPECT_TRUE(heard == 1 && MailStock::mailCount() == 1 && MailStock::needRefresh);
    EXPECT_EQ(MailStock::lastestMailTime(), now);
    MailStock::OnNewMail(now - 9, 5);
    // An older notice does not turn the latest time back.
    EXPECT_EQ(MailStock::lastestMailTime(), now);
    MailStock::refreshMails(true);
    // The flag falls when the request goes out; no page has come yet.
    EXPECT_FALSE(MailStock::needRefresh);
}

TEST_F(MailStockTest, DeletedMailsGoAtOnce) {
    MailStock::addMails({mail(1, 1), mail(2, 2), mail(3, 3)});
    // Positions 0 and 2 are mails 1 and 3, since the list is sorted by age. They leave it before
    // the server has answered.
    MailStock::Delete({MailStock::mails()[0], MailStock::mails()[2]}, {});
    EXPECT_EQ(ids(), Ids{2});
    EXPECT_EQ(MailStock::mailCount(), 1);
    const auto asked = client.asked<Mail_Delete>(1)[0];
    EXPECT_EQ(asked->mailUids, (Ids{1, 3}));
    // While the deletion is open its ids are held back, so a page that was already on its way
    // cannot restore mail 1.
    MailStock::addMails({mail(1, 1), mail(2, 2)}); // asked for before
    EXPECT_EQ(ids(), Ids{2}) << "it does not come back";
    client.tell(Mail_Delete::Result(asked));
    MailStock::addMails({mail(1, 1)});
    EXPECT_EQ(ids(), (Ids{1, 2})) << "what the server says now, counts";
}

TEST_F(MailStockTest, TellsWhatBecameOfTheAttachments) {
    using enum ApplyRewardResult;
    // One full inventory decides the text. Otherwise no result, or a single NotExist, means
    // nothing to take, and two results mean all was taken, even if both are NotExist.
    const std::pair<std::vector<ApplyRewardResult>, std::string> cases[] = {
        {{Success, InventoryFull},
         "You have no room for all of that. Make some in your bag, or among your pets and mounts."},
        {{NotExist}, "There is nothing to take."},
        {{NotExist, Success}, "You have taken all there was."},
        {{}, "There is nothing to take."},
        {{NotExist, NotExist}, "You have taken all there was."}};
    std::size_t asked = 0;
    for (const auto& [results, text] : cases) {
        MailStock::ClearMails();
        MailStock::addMails({mail(1, 1), mail(2, 2)});
        MailStock::receive({}, {}, {});
        // Requests pile up over the rounds, so the last one belongs to this case.
        Mail_ReceiveReward::Result answer(client.asked<Mail_ReceiveReward>(++asked).back());
        answer.results.edit().push_back(nullptr);
        for (const ApplyRewardResult result : results) {
            const auto element = std::make_shared<Mail_ReceiveReward::ResultElem>();
            // The null already in the list makes size() 1 for the first result and 2 for the
            // second, which are the ids of the two mails.
            element->mailUid = answer.results.size();
            element->result = result;
            answer.results.edit().push_back(element);
        }
        client.tell(answer);
        EXPECT_EQ(toast(), text);
        // Each result removes its mail unless the inventory was full. For Success with
        // InventoryFull that is 1 + 2 - 2 = 1 mail left; with no results both stay.
        const auto left =
            std::ranges::count(results, InventoryFull) + 2 - static_cast<int64_t>(results.size());
        EXPECT_EQ(static_cast<int64_t>(ids().size()), left) << text;
    }
}

TEST_F(MailStockTest, IsLoadedAgainNowAndThenWhileSomebodyPlays) {
    client.canvas()->add<Component>()->start(ModuleManager::AddModule<GameContentsModule>());
    const auto passes = [&](float seconds) { client.wait(seconds); };
    const auto requests = [&] { return client.server.all<Mail_GetList>().size(); };
    passes(290);
    // The reset starts the 300 seconds anew: 589 have passed after the next wait without a
    // request, and only 301 after the reset does one go out.
    GameContentsModule::Instance->resetMailRefreshTime();
    passes(299);
    EXPECT_EQ(requests(), 0u);
    passes(2);
    client.asked<Mail_GetList>(1);
    passes(300); // though nobody has answered
    client.asked<Mail_GetList>(2);
    // Without team info nobody is playing, so a wait longer than the period sends nothing.
    Session::instance()->teamInfo = nullptr;
    passes(400);
    EXPECT_EQ(requests(), 2u);
}

} // namespace
} // namespace game
