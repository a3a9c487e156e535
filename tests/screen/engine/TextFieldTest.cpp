#include <SDL.h>

#include "engine/ui/TextInput.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// What the system's input method tells.
void push(uint32_t type, const char* text) {
    SDL_Event event{};
    event.type = type;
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
    EXPECT_EQ(name.text(), "안녕하세");
    window.look("text-field-unfinished");

    text.edit();
    text.select(8, 18);
    window.show(2);
    EXPECT_EQ(name.text(), "안녕하세요");
    EXPECT_EQ(text.selectedText(), "at the old");
    window.look("text-field-selected");
}

} // namespace
} // namespace game
