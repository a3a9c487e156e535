/*
 * Checks labels that keep a time up to date: time left, time gone, a deadline or whatever a
 * function of one's own writes. A label has one updater at a time, so a later Set call takes over
 * from the one before. The fixture holds the clock at a fixed moment, and pass() moves it and runs
 * frames so that the updaters notice.
 */
#include "client/ui/time/UITimeUpdater.h"

#include "core/time/PeriodOfDay.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class UITimeUpdaterTest : public testing::Test {
protected:
    TestEngine engine;
    const DateTimeOffset begin = TestClock::utc(2024, 3, 15, 12);
    // Counted in seconds, whatever the name suggests: now + 62 is shown as 1M 2S.
    const uint32_t now = TimeUtil::ToUSec(begin);
    TestClock clock{begin};
    Label* label = SceneObject::create("label", engine.canvas())->add<Label>();

    void pass(int32_t secs) {
        // The clock moves first; the 31 frames then suffice for the next update, however far it
        // jumped.
        clock.set(TimeUtil::FromUSec(TimeUtil::GetCurrentUSec() + secs));
        engine.frames(31);
    }
};

TEST_F(UITimeUpdaterTest, CountsOnceASecondWhileItIsShown) {
    UITimeUpdater::SetRemainTime(label, now + 62, false, true);
    EXPECT_EQ(label->text, "(1M 2S)");
    pass(1);
    EXPECT_EQ(label->text, "(1M 1S)");
    label->object()->setActive(false);
    pass(10);
    EXPECT_EQ(label->text, "(1M 1S)");
    // Shown again, it catches up at once: 62 less 11 seconds is 51.
    label->object()->setActive(true);
    EXPECT_EQ(label->text, "(51S)");
    pass(60);
    EXPECT_EQ(label->text, "()");

    // By now 71 seconds have gone by, and the odd 11 are not shown.
    UITimeUpdater::SetElapsedTime(label, now, true); // takes its place
    EXPECT_EQ(label->text, "1M");
    pass(60);
    EXPECT_EQ(label->text, "2M");
    UITimeUpdater::Stop(label);
    pass(60);
    EXPECT_EQ(label->text, "2M");
    UITimeUpdater::Clear(label);
    EXPECT_EQ(label->text, "");
}

TEST_F(UITimeUpdaterTest, HasAFormForEachUse) {
    // Shared with whatever else formats times, so the old formats are put back at the end.
    auto& formats = TimeStringUtil::fmtStr;
    const TimeStringUtil::FmtStr saved = formats;
    formats.remainToStart.mstr = "opens in {0}M";
    formats.remainToEnd.mstr = "closes in {0}M";
    formats.remainToExpireTemp.mstr = "rented for {0}M";
    const PeriodOfDay period;
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { UITimeUpdater::SetContentTime(label, nullptr, 300, 0, false); }, "opens in 5M"},
        {[&] { UITimeUpdater::SetContentTime(label, &period, 0, 600, false); }, "closes in 10M"},
        {[&] { UITimeUpdater::SetBeforeEntryTime(label, nullptr, 300, 0, false); }, "5M"},
        {[&] { UITimeUpdater::SetItemExpireTime(label, now + 120, false, true, ""); }, "rented for 2M"},
        {[&] { UITimeUpdater::SetItemExpireTime(label, 0, false, true, "for good"); }, "for good"},
        {[&] { UITimeUpdater::SetDeadlineTime(label, 0, true); }, "-"},
        {[&] { UITimeUpdater::SetDeadlineTime(label, now + 84600, false); }, "1D"}, // of 23 h 30 min
        {[&] { UITimeUpdater::SetElapsedTimeForChat(label, now - 3660); }, "1H"},
    };
    for (const auto& [set, text] : cases) {
        set();
        EXPECT_EQ(label->text, text);
    }
    UITimeUpdater::SetDeadlineTime(label, now + 60, false);
    // The clock stands still in pass(0), so the new text can only come from reading the format
    // again.
    formats.deadline.mstr = "{0} min."; // another language
    pass(0);
    EXPECT_EQ(label->text, "1 min.");
    formats = saved;
}

TEST_F(UITimeUpdaterTest, CallsWhatItIsGiven) {
    int calls = 0;
    UITimeUpdater::SetCustomUpdater(label, [&] {
        // The label is destroyed inside its own updater, and the pass after that must not call it
        // again.
        if (++calls == 3) label->object()->destroyNow();
    });
    EXPECT_EQ(calls, 1);
    pass(1);
    EXPECT_EQ(calls, 2);
    pass(1);
    pass(1);
    EXPECT_EQ(calls, 3);
    // A null label is accepted.
    UITimeUpdater::SetRemainTime(nullptr, now, false, false);
}

} // namespace
} // namespace game
