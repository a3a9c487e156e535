/*
 * Clicks, types and presses keys in a TextInput and checks its text, caret and selection, the
 * reason an edit ends, and how it works with an input method. The helpers run a frame after each
 * step, because the input reads keys and typed text frame by frame. Each test gets a new fixture
 * with its own engine and one input; those that need more call make() with another height, so that
 * the inputs do not lie on each other.
 */
#include "engine/ui/TextInput.h"

#include "engine/device/Desktop.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class TextInputTest : public testing::Test {
protected:
    // Has to stand before input: members are made in this order, and make() needs the canvas.
    TestEngine engine;
    TextInput& input = make("first", 0);

    TextInput& make(const char* name, float y) {
        auto& made = SceneObject::create(name, engine.canvas())->need<TextInput>();
        Rect::of(*made.object()).anchoredPosition = {0, y};
        return made;
    }
    // Holds the other keys down around this one, with a frame while it is down and another after
    // all are up, so that both changes are noticed and the same key can be pressed again.
    void press(Key key, std::initializer_list<Key> held = {}) {
        for (const Key each : held) Input::press(each);
        Input::press(key);
        engine.frames(1);
        Input::release(key);
        for (const Key each : held) Input::release(each);
        engine.frames(1);
    }
    void type(const char* text) {
        Input::type(text);
        engine.frames(1);
    }
    // The place before that letter of its first line, which is as wide as the others.
    Vector2 letter(float number, float line = 0) const {
        const Label& label = *input.label;
        const Vector2 corner = label.cornerOf(0) +
                               Vector2(number, -1.2f * (line + 0.5f)) * label.letterSize() * Vector2(0.5f, 1);
        return label.object()->toWorld(corner);
    }
};

TEST_F(TextInputTest, EndsItsEditOnceAndSaysWhy) {
    auto& button = SceneObject::create("Btn_Ok", engine.canvas())->need<Button>();
    Rect::of(*button.object()).anchoredPosition = {0, 100};
    std::vector<std::string> story;
    input.editEnded.add([&](const std::string& text, TextInput::End end) {
        story.push_back(text + " " + EnumUtil<TextInput::End>::ToString(end));
    });
    button.clicked.add([&] { story.emplace_back("click"); });
    engine.frames(1);
    const auto write = [&](const char* text) {
        // Empties it without a word to the listeners, so that each part of the story holds only
        // its own letter.
        input.setQuietly("");
        engine.click(&input);
        EXPECT_EQ(TextInput::focused(), &input);
        type(text);
    };
    write("a");
    press(Key::enter);
    write("b");
    engine.click(&button);
    write("c");
    // Ends the edit with the text kept. Switching it on again does not give the focus back.
    input.object()->setActive(false);
    input.object()->setActive(true);
    EXPECT_EQ(TextInput::focused(), nullptr);
    write("d");
    press(Key::escape);
    // The end of the edit comes before the click, so a button's handler finds the text finished. A
    // cancelled edit returns to the text it began with, here an empty one, and the "d" is lost.
    EXPECT_EQ(story,
              (std::vector<std::string>{"a Enter", "b FocusLost", "click", "c SwitchedOff", " Cancelled"}));
}

TEST_F(TextInputTest, CountsItsLimitInUtf16Units) {
    input.limit = 4;
    engine.click(&input);
    // The string is written in two parts because a c right after \x80 would be read as one more
    // hex digit. Two letters and the face make four units, so the c finds no room.
    type(
        "ab\xF0\x9F\x98\x80"
        "c"); // a face of two units
    EXPECT_EQ(input.text(), "ab\xF0\x9F\x98\x80");
    // One step crosses the whole face. Backspace then takes the b, which leaves three units and
    // room for the x alone.
    press(Key::left);
    press(Key::backspace);
    type("xyz"); // what stands behind the caret stays
    EXPECT_EQ(input.text(), "ax\xF0\x9F\x98\x80");
    EXPECT_EQ(input.label->text, input.text());
    EXPECT_FALSE(input.placeholder->object()->active());
    // Deletes what is behind the caret, again the whole face and not one of its units.
    press(Key::remove);
    EXPECT_EQ(input.text(), "ax");
    input.setText("abc\xF0\x9F\x98\x80"); // no half of it
    EXPECT_EQ(input.text(), "abc");
}

TEST_F(TextInputTest, TakesOnlyWhatItsKindAllows) {
    struct Case {
        TextInput::Kind kind;
        bool multiLine;
        const char *typed, *text;
    };
    // The rules hold for text set by code as well as for typed text. A line break is dropped
    // unless several lines are allowed. A whole number keeps a minus at its start and loses the
    // later one, the dot and the letter.
    const Case cases[] = {{TextInput::Kind::Any, false, "a\nb", "ab"},
                          {TextInput::Kind::Any, true, "a\nb", "a\nb"},
                          {TextInput::Kind::WholeNumber, false, "-1-2.x3", "-123"}};
    for (const Case& each : cases) {
        input.kind = each.kind;
        input.multiLine = each.multiLine;
        input.setText(each.typed);
        EXPECT_EQ(input.text(), each.text);
    }
}

// --- What is selected ---

TEST_F(TextInputTest, SelectsByThePointer) {
    input.setText("one two-three");
    engine.frames(1);
    // From before the fifth letter to before the eighth, which is "two". Typing then replaces the
    // selection.
    engine.drag(letter(4), letter(7));
    EXPECT_EQ(input.selectedText(), "two");
    type("2");
    EXPECT_EQ(input.text(), "one 2-three");

    // 8.4 is nearer to the place before that letter than to the one behind it, so the caret goes
    // to 8. The second press at the same spot selects from 6 to 11, because the hyphen ends a
    // word.
    Pointer::press(letter(8.4f));
    Pointer::release();
    EXPECT_EQ(input.caret(), 8);
    Pointer::press(letter(8.4f));
    Pointer::release();
    EXPECT_EQ(input.selectedText(), "three") << "two presses select the word";

    // Held for a frame before the press, so that it is known to be down. The selection then runs
    // from the start of the word, 6, to the place pressed, 0.
    Input::press(Key::leftShift);
    engine.frames(1);
    Pointer::press(letter(0));
    Pointer::release();
    Input::release(Key::leftShift);
    engine.frames(1);
    EXPECT_EQ(input.selectedText(), "one 2-");
}

TEST_F(TextInputTest, SelectsByKeys) {
    struct Case {
        std::vector<std::pair<Key, std::vector<Key>>> keys;
        const char* selected;
        int32_t caret;
    };
    const Key shift = Key::leftShift, control = Key::rightControl;
    // Each case starts behind the last letter, at 15; the second line begins at 11. Left without
    // shift only drops the selection and stops at its left end, 14. Up keeps the column, 4 in both
    // lines, and a second up with no line above does not lose it, so down returns to 15.
    const Case cases[] = {
        {{{Key::left, {shift}}, {Key::left, {shift}}}, "ur", 13},
        {{{Key::left, {shift}}, {Key::left, {}}}, "", 14},
        {{{Key::left, {control}}}, "", 11},
        {{{Key::left, {control}}, {Key::left, {control, shift}}}, "three\n", 5},
        {{{Key::home, {}}}, "", 11},
        {{{Key::home, {control}}, {Key::right, {control, shift}}}, "one", 3},
        {{{Key::up, {}}}, "", 4},
        {{{Key::up, {}}, {Key::end, {shift}}}, " three", 10},
        {{{Key::up, {}}, {Key::up, {}}, {Key::down, {}}}, "", 15},
        {{{Key::a, {control}}}, "one, three\nfour", 15},
    };
    input.multiLine = true;
    // Wide enough that the first line does not wrap, or home, end and up would stop at other
    // places.
    Rect::of(*input.object()).setSize({300, 100});
    for (const auto& [keys, selected, caret] : cases) {
        input.setText("one, three\nfour");
        input.edit();
        input.setCaret(15);
        for (const auto& [key, held] : keys) {
            for (const Key each : held) Input::press(each);
            press(key);
            for (const Key each : held) Input::release(each);
            engine.frames(1);
        }
        EXPECT_EQ(input.selectedText(), selected) << caret;
        EXPECT_EQ(input.caret(), caret);
    }
}

TEST_F(TextInputTest, CopiesCutsAndPastes) {
    input.setText("old mill");
    input.edit();
    input.select(0, 4);
    press(Key::c, {Key::leftControl});
    EXPECT_EQ(Clipboard::get().text(), "old ");
    input.select(4, 8);
    press(Key::x, {Key::leftControl});
    EXPECT_EQ(Clipboard::get().text(), "mill");
    EXPECT_EQ(input.text(), "old ");
    // The caret stands behind what was pasted, so the second paste follows the first.
    press(Key::v, {Key::leftControl});
    press(Key::v, {Key::leftControl});
    EXPECT_EQ(input.text(), "old millmill");

    input.kind = TextInput::Kind::Password;
    input.setText("secret");
    input.selectAll();
    // A password can be neither copied nor cut: the clipboard keeps the "mill" from before, and
    // the text stays whole.
    press(Key::c, {Key::leftControl});
    press(Key::x, {Key::leftControl});
    EXPECT_EQ(Clipboard::get().text(), "mill");
    EXPECT_EQ(input.text(), "secret");
}

TEST_F(TextInputTest, TabLeadsToTheNextThatCanBeReached) {
    TextInput &hidden = make("hidden", 60), &off = make("off", 120), &last = make("last", 180);
    last.setText("all of it");
    off.interactable = false;
    // Made last and put at the same place, so it lies over that input and a player could not press
    // it.
    auto* cover = SceneObject::create("cover", engine.canvas())->add<Image>();
    Rect::of(*cover->object()).anchoredPosition = Rect::of(*hidden.object()).anchoredPosition;
    engine.click(&input);
    // Passes over the covered one and the one that is not interactable. The text reached is
    // selected as a whole, so typing would replace it.
    press(Key::tab);
    EXPECT_EQ(TextInput::focused(), &last);
    EXPECT_EQ(last.selectedText(), "all of it");
    // After the last comes the first again, and with shift the way leads back from the first to
    // the last.
    press(Key::tab);
    EXPECT_EQ(TextInput::focused(), &input);
    press(Key::tab, {Key::leftShift});
    EXPECT_EQ(TextInput::focused(), &last);
}

// --- Input methods ---

TEST_F(TextInputTest, ShowsTheUnfinishedSyllable) {
    input.setText("[x]");
    input.edit();
    input.select(1, 2);
    // Plays an input method for one frame: typed is what it has finished, unfinished is what it is
    // still working on, which replaces what it showed before.
    const auto compose = [&](const char* typed, const char* unfinished) {
        Input::type(typed);
        Input::compose(unfinished);
        engine.frames(1);
    };
    compose("", "ㅎ");
    compose("", "하");
    // The label shows the syllable in the place of the selected x, but it is not part of the text
    // yet; marks() tells where it stands.
    EXPECT_EQ(input.label->text, "[하]");
    EXPECT_EQ(input.text(), "[]");
    EXPECT_EQ(input.marks().unfinished, TextInput::Range(1, 2));
    press(Key::backspace); // the input method has it
    EXPECT_EQ(input.text(), "[]");
    for (const Key key : {Key::enter, Key::escape}) { // they end the syllable
        Input::press(key);
        engine.frames(1);
        // The key belongs to the input method, so it is hidden from whoever asks for it later in
        // the frame, and the edit goes on.
        EXPECT_FALSE(Input::wentDown(key)) << "it would answer a question, or close the window";
        EXPECT_EQ(TextInput::focused(), &input);
        Input::release(key);
        engine.frames(1);
    }
    // One syllable is finished and the next begun in the same frame. The finished one goes into
    // the text, before the unfinished one.
    compose("한", "ㄱ");
    EXPECT_EQ(input.text(), "[한]");
    EXPECT_EQ(input.label->text, "[한ㄱ]");
    compose("글", "");
    // Nothing is unfinished now, so the key is the input's own again and deletes a finished
    // syllable.
    press(Key::backspace);
    EXPECT_EQ(input.text(), "[한]");

    compose("", "그");
    TextInput& other = make("other", 60);
    other.setText("other");
    // The focus moves while a syllable is unfinished. It goes into the text of the input it was
    // begun in; if it went to the new one, it would replace the selection there.
    other.edit();
    other.selectAll();
    engine.frames(1);
    EXPECT_EQ(input.text(), "[한그]") << "nobody thinks that it is missing yet";
    EXPECT_EQ(input.label->text, input.text());
    EXPECT_EQ(other.selectedText(), "other");
}

} // namespace
} // namespace game
