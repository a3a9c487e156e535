// Labels that change by themselves, and one that limits its height.
#include <gtest/gtest.h>

#include "client/social/SimpleTextWidget.h"
#include "client/social/chat/ChatLog.h"
#include "client/widgets/labels/CountingWidget.h"
#include "client/widgets/labels/PriceWidgetText.h"
#include "client/widgets/labels/UpdownText.h"
#include "engine/ui/Rect.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

template <class T>
T& make(TestClient& client) {
    return *Templates::make<T>("", client.canvas());
}

TEST(CountingWidget, CountsInSteps) {
    TestClient client;
    auto& score = make<CountingWidget>(client);
    // From 0 to 100 in 0.5 seconds with an interval of 0.1 makes five steps of 20. Where there is
    // more time than numbers, as from 0 to 3 in 2 seconds, no number is skipped and each step is
    // 1. Zero seconds go straight from the first number to the last. Only numbers above zero carry
    // a plus sign.
    const std::tuple<int32_t, int32_t, float, std::string> cases[] = {
        {0, 100, 0.5f, "0 +20 +40 +60 +80 +100 "},
        {0, 3, 2, "0 +1 +2 +3 "},
        {2, -1, 2, "+2 +1 0 -1 "},
        {5, 9, 0, "+5 +9 "}};
    for (const auto& [from, to, seconds, expected] : cases) {
        score.interval = 0.1f;
        score.BeginCounting(from, to, seconds);
        std::string seen, last;
        EXPECT_TRUE(client.until(
            [&] {
                // Notes a text only when it differs from the last one, so a number that stands for
                // several frames is listed once.
                if (score.tmp_labelNumber->text != last) seen += (last = score.tmp_labelNumber->text) + " ";
                return score.IsDone();
            },
            3));
        EXPECT_EQ(seen, expected);
    }
    score.BeginCounting(0, 50, 5);
    client.frames(40);
    // The new count replaces the running one. If the old one went on, it would write over the
    // "+7". A count from 7 to 7 still takes its full time, so it is not done yet.
    score.BeginCounting(7, 7, 1);
    client.frames(20);
    EXPECT_EQ(score.tmp_labelNumber->text, "+7") << "the first one has ended";
    EXPECT_FALSE(score.IsDone());

    score.delay = score.interval = 0; // in each frame, with what is whole of the number
    score.BeginCounting(3, 0, 3);
    // Three frames are about a tenth of a second out of three, which leaves 2.9. The number is
    // cut, not rounded, or it would still read 3.
    client.frames(3);
    EXPECT_EQ(score.tmp_labelNumber->text, "+2");
    // The way from 36 to -3 is 39 long. A third of it is 13, and 36 - 13 gives 23.
    score.BeginCounting(36, -3, 0.4f);
    client.frames(4);
    EXPECT_EQ(score.tmp_labelNumber->text, "+23") << "a third of the way";
}

TEST(UpdownText, RunsFromTheOldRatingToTheNew) {
    TestClient client;
    auto& rating = make<UpdownText>(client);
    rating.Set(1200, 1185, ArenaResult::Lose);
    // The old rating stands there at once, before any frame has passed. Only the arrow of the
    // result is in sight, and it is placed to the left of the number.
    EXPECT_EQ(rating.txt->text, "1,200");
    EXPECT_TRUE(!rating.up->object()->activeSelf() && rating.down->object()->activeSelf() &&
                !rating.draw->object()->activeSelf());
    EXPECT_LT(rating.down->anchoredPosition.x, Rect::of(*rating.txt->object()).anchoredPosition.x);
    client.wait(1);
    EXPECT_TRUE(rating.getCur() < 1200 && rating.getCur() > 1185);
    client.wait(1.1f);
    EXPECT_EQ(rating.txt->text, "1,185");
    // Without a duration the new rating has to appear within the call itself.
    rating.duration = 0;
    rating.Set(1185, 1190, ArenaResult::Win);
    EXPECT_EQ(rating.txt->text, "1,190");
}

TEST(PriceWidgetText, StandsWhereItsRoomWants) {
    using Align = PriceWidgetText::Align;
    TestClient client;
    auto& price = make<PriceWidgetText>(client);
    Rect &icon = Rect::of(*price.icontext->object()), &number = Rect::of(*price.tmp_num->object());
    Rect::of(*price.object()).setSize({200, 30});
    icon.setSize({20, 20});
    price.tmp_num->setText("1,200");
    // The row is the icon of 20, a gap of 5 and the number.
    const float width = price.tmp_num->preferredWidth(), all = 20 + width + 5;
    // The room is 200 wide, so its edges lie at -100 and 100, and the positions are those of the
    // centres. On the left the icon stands at -100 + 10 and the number starts 25 behind the edge.
    // On the right the number ends at 100, and the icon's centre lies another 5 + 10 before the
    // number's start.
    const std::tuple<Align, float, float> cases[] = {
        {Align::Left, -90, -75 + width / 2},
        {Align::Center, -all / 2 + 7.5f, -all / 2 + 25 + width / 2},
        {Align::Right, 85 - width, 100 - width / 2}};
    for (const auto& [align, iconAt, numberAt] : cases) {
        price.align = align;
        price.Layout();
        EXPECT_NEAR(icon.anchoredPosition.x, iconAt, 0.01f) << toText(align);
        EXPECT_NEAR(number.anchoredPosition.x, numberAt, 0.01f) << toText(align);
    }
}

TEST(SimpleTextWidget, LimitsItsHeight) {
    TestClient client;
    auto& box = make<SimpleTextWidget>(client);
    box.text->wraps = false;
    Rect& rect = Rect::of(*box.object());
    // Sets the height back to 77 before each text, so a result of 77 means that Set left it alone.
    const auto heightOf = [&](const std::string& text) {
        rect.setSize({300, 77});
        box.Set(text);
        return rect.size().y;
    };
    // The comma sets the text first and then measures it, which gives the height of one line.
    const float line = (box.text->setText("a"), box.text->preferredHeight());
    box.minHeight = line * 2;
    box.maxHeight = line * 4;
    EXPECT_EQ(heightOf("a"), line * 2);
    EXPECT_EQ(heightOf("a\nb\nc"), 77);
    EXPECT_EQ(heightOf("a\nb\nc\nd\ne\nf"), line * 4);
    box.maxHeight = 0;
    EXPECT_EQ(heightOf("a"), 77) << "a lower limit alone does nothing";

    // The player is 5, so the message from 7 is somebody else's and stays plain. One with sender 0
    // is written in yellow.
    Session::getTeamInfo()->team.Id = 5;
    using Logs = std::vector<std::shared_ptr<ChatLog>>;
    const auto said = [](uint64_t senderId, const char* msg) {
        ChatLog log;
        log.senderId = senderId;
        log.msg = msg;
        return std::make_shared<ChatLog>(log);
    };
    box.Set(Logs{said(7, "Hello"), said(0, "It rains")});
    EXPECT_EQ(box.text->text, "Hello\n<color=yellow>It rains</color>");
    box.Set(Logs());
    EXPECT_EQ(box.text->text, "");
    WhisperManager::WhisperContainer whispers(7);
    whispers.chatLogs = {said(7, "Psst")};
    box.Set(&whispers);
    EXPECT_EQ(box.text->text, "Psst");
    // An absent whisper log must empty the box and not leave the last text standing.
    box.Set(nullptr);
    EXPECT_EQ(box.text->text, "");
}

} // namespace
} // namespace game
