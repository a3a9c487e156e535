#include "engine/ui/Label.h"

#include "tests/support/TestEngine.h"

namespace game {
namespace {

Label& makeLabel(TestEngine& engine, const char* text) {
    auto* label = SceneObject::create("label", engine.canvas())->add<Label>();
    label->setText(text);
    return *label;
}

TEST(Label, MeasuresItsTextWithoutItsTags) {
    struct Case {
        const char *text, *plain;
        float width;
    };
    // Tags need not be nested or closed: a colour may end inside bold text, and a stray closing
    // tag vanishes. Sizes do nest, so 40, 20, 40 and the usual 20 give 20 + 10 + 20 + 10 = 60.
    // What is no known tag stays as text and is measured, 17 letters in the seventh case. With a
    // line break the widest line counts.
    const Case cases[] = {{"four", "four", 40},
                          {"<color=red>re<b>d</color> b</b>", "red b", 50},
                          {"<size=50%>half</size>!", "half!", 30},
                          {"<size=40>A<size=20>b</size>C</size>d", "AbCd", 60},
                          {"<sprite=3>5", "5", 20}, // a sprite is as wide as a letter
                          {"<indent=19>in</indent=19>", "in", 39},
                          {"a < b <3 <none> <", "a < b <3 <none> <", 170},
                          {"</u><#FF0000>never closed", "never closed", 120},
                          {"long line<br>short", "long line\nshort", 90},
                          {"", "", 0}};
    TestEngine engine;
    for (const Case& each : cases) {
        Label& label = makeLabel(engine, each.text);
        EXPECT_FLOAT_EQ(label.preferredWidth(), each.width) << each.text;
        // Wrapping would add line breaks of its own to a text wider than the rect, and the
        // comparison with plain would fail.
        label.wraps = false;
        EXPECT_EQ(label.lines().plain(), each.plain);
    }
}

TEST(Label, BreaksLinesBetweenWords) {
    TestEngine engine;
    Label& label = makeLabel(engine, "one <b>two</b>, three andaverylongword");
    // Nine letters fit into 90. "one two, " fills that with its blank, and the last word, longer
    // than a whole line, is cut after nine letters.
    Rect::of(*label.object()).setSize({90, 24});
    EXPECT_EQ(label.lines().plain(), "one two, \nthree \nandaveryl\nongword");
    EXPECT_FLOAT_EQ(label.preferredHeight(), 4 * 24);
    label.setText("문을 누르고 걸으세요..");
    EXPECT_EQ(label.lines().plain(), "문을 누르고 \n걸으세요..");
    label.setText("按住屏幕左侧走到村长那..好");
    EXPECT_EQ(label.lines().plain(), "按住屏幕左侧走到村\n长那..好") << "no blanks between words";
    // Nine letters would fit here too, but then the stops would begin the second line, so the
    // letter before them moves down with them.
    label.setText("按住屏幕左侧走到村..");
    EXPECT_EQ(label.lines().plain(), "按住屏幕左侧走到\n村..") << "no line begins with a full stop";
    label.setText("<size=30>big</size>\nsmall");
    EXPECT_FLOAT_EQ(label.preferredHeight(), 36 + 24);
}

TEST(Label, ShowsWhatFits) {
    struct Case {
        const char* text;
        LabelFit fit;
        const char* shown; // in 90 x 24: nine letters of the usual size
        float size;
    };
    // Dots take the place of a letter, so eight letters and the dots fill the 90, and a blank
    // right before the dots is dropped. Smaller looks for a whole size that fits: eleven letters
    // of size 16 take 88, of size 17 they would take 93.5. The 25 letters do not fit even at 13,
    // where the shrinking ends and the dots take over.
    const Case cases[] = {{"nine char", LabelFit::Dots, "nine char", 20},
                          {"a long name", LabelFit::Free, "a long name", 20},
                          {"a long name", LabelFit::Dots, "a long n…", 20},
                          {"a very <b>lon</b>g name", LabelFit::Dots, "a very l…", 20},
                          {"longer, <b>xy</b>", LabelFit::Dots, "longer,…", 20},
                          {"a long name", LabelFit::Smaller, "a long name", 16},
                          {"a name that is never seen", LabelFit::Smaller, "a name that…", 13},
                          {"", LabelFit::Dots, "", 20}};
    TestEngine engine;
    for (const auto& [text, fit, shown, size] : cases) {
        Label& label = makeLabel(engine, text);
        Rect::of(*label.object()).setSize({90, 24});
        label.wraps = false;
        label.fit = fit;
        EXPECT_EQ(label.lines().plain(), shown);
        // An empty text is left out here because it need not have a first piece.
        if (*text) EXPECT_EQ(label.lines().pieces[0].size, size) << text;
    }
    // Wrapped, the text needs three lines and 48 has room for two. The dots go to the end of the
    // last line that is seen.
    Label& label = makeLabel(engine, "one two three four");
    Rect::of(*label.object()).setSize({90, 48});
    label.fit = LabelFit::Dots;
    EXPECT_EQ(label.lines().plain(), "one two \nthree…") << "its third line is missing";
}

TEST(Label, FindsTheLinkUnderAPoint) {
    TestEngine engine;
    Label& label =
        makeLabel(engine, "hi <color=#0099cc><u><link=chr>Ann</link></u></color> and <link=guild>Us</link>");
    Rect& rect = Rect::of(*label.object());
    rect.setSize({100, 48}); // "hi Ann and" over "Us"
    // The upper left corner, from which linkAt counts to the right and down. "Ann" then covers 30
    // to 60 of the first line and "Us" 0 to 20 of the second.
    const Vector2 corner = rect.min() + Vector2(0, 48);
    const auto linkAt = [&](float x, float y) { return label.linkAt(corner + Vector2(x, -y)); };
    EXPECT_EQ(linkAt(35, 10), 0);
    EXPECT_EQ(linkAt(65, 10), -1);
    EXPECT_EQ(linkAt(5, 30), 1);
    EXPECT_EQ(linkAt(35, 30), -1);
    EXPECT_EQ(label.links()[0].id, "chr");
    EXPECT_EQ(label.links()[1].text, "Us");
    // Aligned to the right, "Us" covers 80 to 100. Both lines fill the height of 48, so the second
    // number moves nothing.
    label.alignment = {1, 1};
    EXPECT_EQ(linkAt(95, 30), 1);
}

} // namespace
} // namespace game
