/*
 * Checks an effect that writes a text into a label bit by bit and then calls back once.
 */
#include "client/ui/text/TypingEffect.h"

#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(TypingEffect, WritesWholeCharacters) {
    TestEngine engine;
    auto* label = SceneObject::create("label", engine.canvas())->add<Label>();
    int finished = 0;
    // Characters of one, two and four bytes: each step must add a whole one, so just three texts
    // are seen.
    TypingEffect::begin(*label, "a\xC3\xA9\xF0\x9F\x98\x80", 3, [&] { ++finished; }); // aé😀
    std::vector<std::string> seen;
    engine.until(
        [&] {
            if (seen.empty() || seen.back() != label->text) seen.push_back(label->text);
            return finished > 0;
        },
        5);
    EXPECT_EQ(seen, (std::vector<std::string>{"a", "a\xC3\xA9", "a\xC3\xA9\xF0\x9F\x98\x80"}));
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(label->object()->get<TypingEffect>()->enabled());
}

TEST(TypingEffect, EndsWithAnyText) {
    TestEngine engine;
    auto* label = SceneObject::create("label", engine.canvas())->add<Label>();
    // Nothing, a stray following byte, two of them, and a first byte that promises three more. The
    // effect must still reach its end.
    for (const char* text : {"", "\xA9", "\xA9\x80", "\xF0"}) { // parts of characters
        bool finished = false;
        TypingEffect::begin(*label, text, 1, [&] { finished = true; });
        EXPECT_TRUE(engine.until([&] { return finished; }, 2)) << text;
    }
}

TEST(TypingEffect, BeginsAnewWithAnotherText) {
    TestEngine engine;
    auto* label = SceneObject::create("label", engine.canvas())->add<Label>();
    std::string story;
    TypingEffect::begin(*label, "first", 1, [&] { story += "first "; });
    engine.frames(10);
    // Replaces the running effect, whose callback is then never called. The first letter shows at
    // once.
    TypingEffect::begin(*label, "next", 1, [&] { story += "next "; });
    EXPECT_EQ(label->text, "n");
    engine.frames(60);
    EXPECT_EQ(label->text, "next");
    // There is nothing to write, so the callback runs inside begin(), without a frame.
    TypingEffect::begin(*label, "", 1, [&] { story += "empty "; });
    EXPECT_EQ(label->text, "");
    EXPECT_EQ(story, "next empty ");
}

} // namespace
} // namespace game
