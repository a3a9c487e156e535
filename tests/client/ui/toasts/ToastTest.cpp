/*
 * Shows toasts through the static calls of Toast and checks their text, their size and how long
 * they stay. One Toast object is made at the first text and used again for the next ones, so a new
 * message replaces the old one and starts its time anew. Time moves only with the engine's frames,
 * and the tests of other screen sizes set 1280 by 720 again at their end.
 */
#include "client/ui/toasts/Toast.h"

#include <gtest/gtest.h>

#include "client/app/sound/SoundPlayer.h"
#include "client/assets/text/LocalStringMgr.h"
#include "core/generic/EventLink.h"
#include "engine/device/Screen.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

TEST(Toast, ShowsTheLatestTextAndFades) {
    TestEngine engine;
    std::vector<std::string> sounds;
    // The link is declared after the list it writes to, so it is gone before the list is.
    const EventLink hearing(SoundPlayer::sfxWanted, [&](const std::string& id) { sounds.push_back(id); });

    Toast::SkipToast(); // there was none yet
    // A null key and an empty text show nothing: not even the Toast object is made for them.
    Toast::ShowMsg(ToastKey::Null);
    Toast::ShowMsg("");
    EXPECT_EQ(Scenes::find<Toast>(), nullptr);

    Toast::ShowMsg("first");
    auto* toast = Scenes::find<Toast>();
    engine.frames(45);
    Toast::ShowMsg("The second one");
    // Three seconds have passed since the first text, more than the two a short text gets, so it
    // shows that the second began its own time.
    engine.frames(45); // it has all its time
    EXPECT_EQ(toast->textUILabel->text, "The second one");
    // The strip is as wide as its text and 30 more.
    EXPECT_FLOAT_EQ(Rect::of(*toast->root->object()).size().x, toast->textUILabel->preferredWidth() + 30);
    EXPECT_TRUE(toast->object()->active());
    EXPECT_TRUE(engine.until([&] { return !toast->object()->active(); }, 2));

    Toast::ShowMsg("third");
    EXPECT_EQ(Scenes::find<Toast>(), toast);
    Toast::SkipToast();
    EXPECT_FALSE(toast->root->object()->active());
    // One sound for each text shown. The null key, the empty text and the two skips made none.
    EXPECT_EQ(sounds, std::vector<std::string>(3, "toast_message"));
}

TEST(Toast, ALongTextStaysUntilItIsRead) {
    TestEngine engine;
    // Short texts stay 2 seconds, longer ones longer. The Korean sentence has fewer characters
    // than the English one, yet it stays 5.8 seconds against 3.8.
    const std::pair<const char*, float> cases[] = {
        {"Full", 2},
        {"You are too new in your guild to buy at the castle.", 3.8f},
        {"또", 2},
        {"길드에 가입한 지 얼마 되지 않아 아직 성 상점을 쓸 수 없습니다.", 5.8f}};
    for (const auto& [text, seconds] : cases) {
        Toast::ShowMsg(text);
        const Toast& toast = *Scenes::find<Toast>();
        // Each time is checked to within 0.2 on both sides: a toast of 2 seconds is still there at
        // 1.8 and gone by 2.2.
        EXPECT_FALSE(engine.until([&] { return !toast.object()->active(); }, seconds - 0.2f)) << text;
        EXPECT_TRUE(engine.until([&] { return !toast.object()->active(); }, 0.4f)) << text;
    }
}

TEST(Toast, IsReadAlsoWhenItsFirstFrameTakesLong) {
    TestEngine engine;
    Toast::ShowMsg("Full");
    // This step alone is longer than the toast's 2 seconds. Its time must count from after it, so
    // the toast goes between 1.5 and 2.5 seconds later.
    FrameLoop::step(4); // in which a window was loaded
    const Toast& toast = *Scenes::find<Toast>();
    EXPECT_FALSE(engine.until([&] { return !toast.object()->active(); }, 1.5f));
    EXPECT_TRUE(engine.until([&] { return !toast.object()->active(); }, 1));
}

TEST(Toast, ALongTextStaysOnTheScreenOfAnUprightPhone) {
    TestEngine engine;
    Screen::resize(720, 1280);
    for (const char* const text : {"You need a fortune ticket. You can win some on the journey through the "
                                   "valley and in the blacksmith's game.",
                                   "Full"}) {
        Toast::ShowMsg(text);
        engine.frames(2);
        const Toast& toast = *Scenes::find<Toast>();
        const Rect& strip = Rect::of(*toast.root->object());
        EXPECT_LE(strip.size().x, Rect::of(*toast.object()).size().x) << text;
        EXPECT_GE(strip.size().y, toast.textUILabel->preferredHeight()) << text;
        // Only the long text breaks into lines. The std::string makes this compare the letters,
        // not the pointers.
        EXPECT_EQ(toast.textUILabel->wraps, text != std::string("Full"));
    }
    Screen::resize(1280, 720);
}

TEST(Toast, GrowsWithTheScreen) {
    TestEngine engine;
    Screen::resize(1920, 1080);
    Toast::ShowMsg("Full");
    engine.frames(2);
    // 1920 is 1.5 times 1280, as 1080 is of 720.
    EXPECT_FLOAT_EQ(Scenes::find<Toast>()->textUILabel->object()->scale().x, 1.5f);
    Screen::resize(1280, 720);
}

TEST(Toast, FindsItsTextByCategoryAndKey) {
    TestEngine engine;
    TestTexts texts;
    texts.set("toasts", "full", "Full {0}");
    texts.set("errormsgs", "full", "It is full {0}");
    // Without parameters, or with an empty list, the {0} stays in the text. KeyWithParam2 names
    // the category itself, where the others look under "toasts".
    const std::pair<ToastKey, const char*> cases[] = {
        {Toast::Key("full"), "Full {0}"},
        {Toast::KeyWithParam("full", {}), "Full {0}"},
        {Toast::KeyWithParam("full", {3}), "Full 3"},
        {Toast::KeyWithParam2("errormsgs", "full", {"now"}), "It is full now"}};
    for (const auto& [key, text] : cases) {
        Toast::ShowMsg(key);
        EXPECT_EQ(Scenes::find<Toast>()->textUILabel->text, text);
        // The splash message takes the same keys and must find the same text.
        SplashMessage::ShowMsg(key);
        EXPECT_EQ(Scenes::find<SplashMessage>()->msgText->text, text);
    }
}

} // namespace
} // namespace game
