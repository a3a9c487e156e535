/*
 * Covers short messages that run across the screen, from the single banner up to the notices that
 * operators write. The first fixture feeds the banner directly and records the texts it shows; the
 * board for scrolling news is tested by itself. The later tests put the data manager in between:
 * it takes what the server sends and hands it to the banner when it is due. Time is played in
 * frames, 30 to the second, and longer stretches are bridged by setting or skipping the clock.
 */
#include <gtest/gtest.h>

#include "client/hud/notices/NoticeBoard.h"
#include "client/news/NoticeDataManager.h"
#include "client/news/NoticeDirectMsg.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "tests/support/PlayedField.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

std::shared_ptr<NoticeInfoScheme> makeNotice(uint64_t uid, const char* title, uint32_t repeatCount = 1) {
    auto notice = std::make_shared<NoticeInfoScheme>();
    notice->uid = uid;
    notice->type = NoticeType::DirectMsg;
    notice->title = title;
    notice->repeatCount = repeatCount;
    return notice;
}

class NoticeBanner : public testing::Test {
protected:
    const SampleData data;
    TestClient client;
    NoticeDirectMsg& banner = *Templates::make<NoticeDirectMsg>("Ui/Prefabs/NoticeDirectMsgUI", nullptr);
    std::string seen;

    // The tests begin with a closed banner, so that the first text has to open it.
    NoticeBanner() { banner.Close(); }
    // All texts that the banner shows within that time.
    std::string within(float seconds) {
        std::string all;
        // 9 seconds are 270 frames, each looked at once. A text is added when it differs from the
        // frame before, so a repeated one counts twice because the scroll area is hidden in
        // between.
        for (int i = 0; i < seconds * 30; ++i) {
            const std::string now = banner.scrollArea->object()->active() ? banner.targetMsg->text : "";
            if (now != seen && !now.empty()) all += now + " ";
            // This is kept from one call to the next, so a text that is still running when a call
            // begins is not told again.
            seen = now;
            client.frames(1);
        }
        return all;
    }
};

TEST_F(NoticeBanner, ShowsNoticesBeforePlainTexts) {
    banner.setDirectMsgData("plain");
    banner.setDirectMsgData("last");
    // The plain text runs already and is not interrupted, but the notice overtakes the one that
    // still waits. It is shown twice, as its count says.
    banner.setDirectMsgData(*makeNotice(7, "<en>twice<ko>두 번", 2));
    banner.setDirectMsgData(*makeNotice(7, "again", 2)); // it still waits
    // A count of zero and an empty title both mean that nothing is shown.
    banner.setDirectMsgData(*makeNotice(8, "never", 0));
    banner.setDirectMsgData(*makeNotice(9, ""));
    EXPECT_EQ(within(9), "plain ") << "it runs for ten seconds and its own length";
    EXPECT_EQ(within(100), "twice twice last ");
    EXPECT_FALSE(banner.object()->activeSelf());

    // The banner's own limit cuts the 500 repeats down to 2.
    banner.maxCount = 2;
    banner.scrollTime = banner.repeatTerm = 0;
    banner.setDirectMsgData(*makeNotice(7, "short", 500));
    EXPECT_EQ(within(2), "short short ") << "without a time each is over at once";
}

TEST_F(NoticeBanner, TakesBackWhatWasWithdrawn) {
    banner.setDirectMsgData(*makeNotice(1, "one", 3));
    banner.setDirectMsgData(*makeNotice(2, "two"));
    // This takes away the two repeats that are left but not the run that has begun; then the next
    // notice follows.
    banner.removeDirectMsg(1);
    EXPECT_EQ(within(40), "one two ") << "the one that is shown runs on";
    banner.setDirectMsgData(*makeNotice(1, "one"));
    banner.removeDirectMsg(2);
    EXPECT_TRUE(banner.object()->activeSelf()) << "that was another one";
    // Here no other notice waits behind it, and the banner closes at once.
    banner.removeDirectMsg(1);
    EXPECT_FALSE(banner.object()->activeSelf());
}

TEST_F(NoticeBanner, GoesOnWhileItsTextIsCorrected) {
    banner.setDirectMsgData(*makeNotice(1, "five", 2));
    // Unlike removeDirectMsg, this leaves the banner open: the current run ends normally, and the
    // second of the two is dropped.
    banner.removeWaiting(1);
    EXPECT_TRUE(banner.object()->activeSelf());
    EXPECT_EQ(within(40), "five ");
}

TEST(NoticeBoardTest, KeepsNewsApart) {
    TestClient client;
    client.texts.set("noticeboard", "taken", "{0} is taken");
    for (const char* each : {"A", "B"}) NoticeBoard::ShowMsg("taken", each);
    NoticeBoard& board = *NoticeBoard::instance;
    board.scrollSpeed = 200;
    // The messages on the board now, without the labels that are inactive.
    const auto texts = [&] {
        std::vector<Label*> all;
        for (SceneObject* const each : board.dispRect->object()->children()) {
            if (each->activeSelf()) all.push_back(each->get<Label>());
        }
        return all;
    };
    // The second message is held back until the first has moved far enough to leave the gap.
    ASSERT_EQ(texts().size(), 1u);
    EXPECT_EQ(texts()[0]->text, "A is taken");
    ASSERT_TRUE(client.until([&] { return texts().size() == 2; }, 3));
    const auto first = texts()[0], second = texts()[1];
    const float gap = Rect::of(*second->object()).min().x - Rect::of(*first->object()).max().x;
    // At a speed of 200 and 30 frames a second a message moves by almost 7 in a frame, so the gap
    // cannot be met exactly.
    EXPECT_NEAR(gap, board.space, 10);
    EXPECT_TRUE(client.until([&] { return texts().empty(); }, 10));

    board.scrollSpeed = 1e6f; // past the board within a frame
    NoticeBoard::ShowMsg("taken", "C");
    client.frames(3);
    // The board has run empty, and a new message must start it again.
    NoticeBoard::ShowMsg("taken", "D");
    EXPECT_EQ(texts().size(), 1u);
}

// Twenty minutes lie between two showings.
TEST(NoticeDataManagerTest, AnnouncesWhatTheServerTells) {
    PlayedField play("Village");
    // At 10:25 the showing of 10:20 is past, yet a player who hears of the notice now sees it at
    // once.
    TestClock clock(TestClock::utc(2026, 5, 1, 10, 25));
    auto& manager = *SceneObject::create("notices")->add<NoticeDataManager>();
    manager.start(manager.DoInit({}));
    // The search includes inactive objects, since the banner is hidden at this point.
    const auto* const banner = Scenes::find<NoticeDirectMsg>(true);
    const auto isShown = [&] { return banner->object()->activeSelf(); };
    ASSERT_FALSE(isShown());

    const auto at = [](int32_t hour, int32_t minute) {
        return static_cast<uint32_t>(TimeUtil::ToUSec(TestClock::utc(2026, 5, 1, hour, minute)));
    };
    NetMsg::Notice_DirectMsg message;
    message.noticeInfo = makeNotice(5, "Hello");
    message.noticeInfo->startTime = at(10, 0);
    message.noticeInfo->endTime = at(11, 0);
    message.noticeInfo->repeatTerm = 20;
    play.player.there().push(message);
    EXPECT_TRUE(play.client.soon(isShown));
    const Rect& place = Rect::of(*banner->scrollArea->object());
    EXPECT_GT(place.min().y, 600) << "at the top of the screen, not outside of it";
    EXPECT_GT(place.min().x, 0);
    EXPECT_TRUE(play.client.until([&] { return !isShown(); }, 30));

    // The times are counted from the start at 10:00, so the next showing is due at 10:40. Counted
    // from the first sight at 10:25 it would be 10:45, and minute 41 would show nothing.
    for (const auto& [minute, shows] : {std::pair(39, false), {41, true}, {59, false}}) {
        clock.set(TestClock::utc(2026, 5, 1, 10, minute));
        play.client.frames(3);
        EXPECT_EQ(isShown(), shows) << minute;
        // The banner has to run out before the clock moves on, or the next minute would find the
        // old showing.
        play.client.until([&] { return !isShown(); }, 30);
    }
    clock.set(TestClock::utc(2026, 5, 1, 11, 5));
    play.client.frames(3);
    EXPECT_FALSE(isShown()) << "it has ended";

    // This one has no times of its own, and it is shown although the earlier notice with the same
    // uid has ended.
    message.noticeInfo = makeNotice(5, "Hello");
    play.player.there().push(message);
    EXPECT_TRUE(play.client.soon(isShown));
    NetMsg::Notice_DeleteMsg withdrawn;
    withdrawn.uid = 5;
    play.player.there().push(withdrawn);
    EXPECT_TRUE(play.client.soon([&] { return !isShown(); }));
}

// As operators write it into their file.
class Announcement : public testing::Test {
protected:
    const TestClient client;
    const TempFolder folder;
    // The game is given the folder before the file is written into it, so the server has to pick
    // the file up while it runs.
    TestGame game{folder.path};
    const TestPlayer player{game, "Hunter", "Crusader"};
    const NoticeDirectMsg* banner;

    Announcement() {
        auto& manager = *SceneObject::create("notices")->add<NoticeDataManager>();
        manager.start(manager.DoInit({}));
        banner = Scenes::find<NoticeDirectMsg>(true);
        folder.write("operators.json", R"({"notices": [{"text": "Back soon", "everyMinutes": 10}]})");
    }
    // How often it runs across the screen.
    int32_t within(int32_t minutes) const {
        int32_t times = 0;
        for (bool isShown = false; minutes > 0; --minutes) {
            for (int32_t second = 0; second < 20; ++second) {
                TestClient::frames(30);
                const bool now = banner->scrollArea->object()->active();
                if (now && !isShown) ++times;
                isShown = now;
            }
            skipSeconds(40);
        }
        return times;
    }
};

TEST_F(Announcement, IsShownOnceEachTime) {
    EXPECT_EQ(within(5), 1);
    // One showing every ten minutes makes 6 in an hour.
    EXPECT_EQ(within(60), 6);
}

// Both are due at once, and the second waits for the first.
TEST_F(Announcement, LeavesAnotherItsTimes) {
    // Replaces the file that the fixture has written, before any time has passed.
    folder.write("operators.json", R"({"notices": [{"text": "Back soon", "everyMinutes": 10},
                                                   {"text": "Be kind", "everyMinutes": 10}]})");
    EXPECT_EQ(within(5), 2);
    // Two notices with 6 showings each: neither may swallow a turn of the other.
    EXPECT_EQ(within(60), 12);
}

TEST_F(Announcement, EndsForWhoIsAwayWhenItIsWithdrawn) {
    EXPECT_EQ(within(5), 1);
    game.server.wire.hangUp();
    within(20);
    EXPECT_EQ(within(60), 0);
}

} // namespace
} // namespace game
