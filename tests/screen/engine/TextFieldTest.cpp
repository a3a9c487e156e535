/*
 * Plays the part of the system's keyboard: pushes SDL events into the queue, lets the window run
 * some frames to take them, and then reads the text and the focus of the fields. A field must be
 * in editing and have had its frames before the first event comes. What the player is still
 * composing arrives as SDL_TEXTEDITING and is kept apart from the finished SDL_TEXTINPUT.
 */
#include <SDL.h>

#include "engine/device/Input.h"
#include "engine/ui/TextInput.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// What the system's input method tells.
void push(uint32_t type, const char* text) {
    SDL_Event event{};
    event.type = type;
    // The buffers of both events have the same size, 32 bytes, the final zero included. Longer
    // text would be cut off without notice; a Hangul syllable takes 3 bytes in UTF-8.
    SDL_strlcpy(type == SDL_TEXTINPUT ? event.text.text : event.edit.text, text,
                SDL_TEXTINPUTEVENT_TEXT_SIZE);
    SDL_PushEvent(&event);
}

TEST(TextField, ShowsWhatIsSelectedAndUnfinished) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    Folders::program = sampleDataDir().parent_path();
    const auto make = [&](const char* name, float y) -> TextInput& {
        auto& made = SceneObject::create(name, engine.canvas())->need<TextInput>();
        Rect::of(*made.object()).anchoredPosition = {0, y};
        Rect::of(*made.object()).setSize({400, 38});
        return made;
    };
    TextInput &name = make("name", 40), &text = make("text", -40);
    text.setText("Meet me at the old mill");
    name.edit();
    window.show(2);
    push(SDL_TEXTINPUT, "안녕하세");
    push(SDL_TEXTEDITING, "요");
    window.show(2);
    // The last syllable is still being composed, so it is shown but is not yet part of the text.
    EXPECT_EQ(name.text(), "안녕하세");
    window.look("text-field-unfinished");

    // Moving on to another field completes the open syllable in the first one.
    text.edit();
    // The end is not included: 8 is the "a" of "at" and 18 the space after "old".
    text.select(8, 18);
    window.show(2);
    EXPECT_EQ(name.text(), "안녕하세요");
    EXPECT_EQ(text.selectedText(), "at the old");
    window.look("text-field-selected");
}

void pushKey(SDL_Keycode key, int times = 1) {
    // Even rounds press and odd ones release, so 9 times are 18 events.
    for (int i = 0; i < 2 * times; ++i) {
        SDL_Event event{};
        event.type = i % 2 == 0 ? SDL_KEYDOWN : SDL_KEYUP;
        event.key.keysym.sym = key;
        SDL_PushEvent(&event);
    }
}

// A phone's keyboard tells at once what it replaces and what by, each letter as a key besides.
TEST(TextField, FollowsAScreenKeyboard) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    auto& text = SceneObject::create("text", engine.canvas())->need<TextInput>();
    text.edit();
    window.show(2);
    push(SDL_TEXTINPUT, "ㅎ");
    // The syllable grows by replacement: a backspace removes the former state, then the new one
    // comes. All of it waits in the queue together, so the order of keys and text must be kept, or
    // more or less than one syllable remains.
    for (const char* syllable : {"하", "한"}) {
        pushKey(SDLK_BACKSPACE);
        push(SDL_TEXTINPUT, syllable);
    }
    window.show(2);
    EXPECT_EQ(text.text(), "한");

    pushKey(SDLK_BACKSPACE);
    // For these characters SDL's key codes equal the ASCII values, and '\r' is the return key. The
    // letters must not be entered a second time, and return must not end the editing.
    for (const char letter : std::string_view("wood\rdeer")) pushKey(letter);
    push(SDL_TEXTINPUT, "wood\ndeer");
    window.show(2);
    EXPECT_EQ(text.text(), "wood deer"); // a field with one line
    EXPECT_EQ(TextInput::focused(), &text);

    // As many as "wood deer" has characters, the space for the line break included.
    pushKey(SDLK_BACKSPACE, 9);
    push(SDL_TEXTINPUT, "wolf");
    window.show(2);
    EXPECT_EQ(text.text(), "wolf");
}

TEST(TextField, LetsAScreenKeyboardBePutAway) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    auto& text = SceneObject::create("text", engine.canvas())->need<TextInput>();
    text.edit();
    window.show(2);
    push(SDL_TEXTINPUT, "wolf");
    window.show(2);
    SDL_StopTextInput(); // what the system does then
    window.show(2);
    EXPECT_FALSE(SDL_IsTextInputActive());
    // The field has to notice that text input was stopped from outside and give up its focus,
    // rather than start it again. What was typed stays.
    EXPECT_EQ(TextInput::focused(), nullptr);
    EXPECT_EQ(text.text(), "wolf");
}

// It closes the console, also while the developer writes there.
TEST(TextField, LeavesTheConsoleItsKey) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    SceneObject::create("text", engine.canvas())->need<TextInput>().edit();
    window.show(2);
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = SDLK_BACKQUOTE;
    SDL_PushEvent(&event);
    window.show(2);
    EXPECT_TRUE(Input::isHeld(Key::backQuote));
    // No release was pushed, and the state of the keys is static: it would still be held in the
    // next test.
    Input::releaseAll();
}

} // namespace
} // namespace game
