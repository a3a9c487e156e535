#include "engine/templates/Templates.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

template <class T>
T& make(TestEngine& engine, const char* name = "control", Vector2 at = {}) {
    T& control = SceneObject::create(name, engine.canvas())->template need<T>();
    Rect::of(*control.object()).anchoredPosition = at;
    return control;
}

void press(TestEngine& engine, Key key) {
    Input::press(key);
    engine.frames(1);
    Input::release(key);
    engine.frames(1);
}

TEST(Slider, ReportsEachChangeAndOnlyThose) {
    TestEngine engine;
    auto& slider = make<Slider>(engine);
    std::vector<float> changes;
    slider.changed.add([&](float value) { changes.push_back(value); });
    slider.setRange(2, 10);
    slider.setValue(2);
    slider.setValue(50);
    slider.setQuietly(4);
    EXPECT_FLOAT_EQ(slider.share(), 0.25f);
    EXPECT_FLOAT_EQ(slider.fill->size().x, 50);
    slider.setValue(std::numeric_limits<float>::quiet_NaN());
    EXPECT_EQ(changes, (std::vector<float>{2, 10, 2}));
}

TEST(Slider, FollowsThePointerAtOnce) {
    TestEngine engine;
    auto& slider = make<Slider>(engine);
    slider.wholeNumbers = true;
    slider.setRange(0, 10);
    const Vector2 middle = Rect::of(*slider.object()).center();
    Pointer::press(middle);
    EXPECT_EQ(slider.value(), 5);
    Pointer::move(middle + Vector2(22, 300));
    EXPECT_EQ(slider.value(), 6);
    Pointer::move(middle + Vector2(-500, 0));
    Pointer::release();
    EXPECT_EQ(slider.value(), 0);
    slider.interactable = false;
    engine.click(&slider);
    EXPECT_EQ(slider.value(), 0);
}

TEST(Toggle, TellsOnlyWhatThePlayerDoes) {
    TestEngine engine;
    auto& toggle = make<Toggle>(engine);
    std::vector<bool> changes;
    toggle.changed.add([&](bool on) { changes.push_back(on); });
    EXPECT_FALSE(toggle.mark->active());
    engine.frames(1);
    EXPECT_EQ(toggle.object()->getInTree<Label>()->text, "Control");
    toggle.setOn(true);
    EXPECT_TRUE(toggle.mark->active());
    engine.click(&toggle);
    toggle.setLoudly(false);
    toggle.setLoudly(true);
    toggle.interactable = false;
    engine.click(&toggle);
    EXPECT_EQ(changes, (std::vector<bool>{false, true}));
}

TEST(TextInput, EndsItsEditOnceAndSaysWhy) {
    TestEngine engine;
    auto& input = make<TextInput>(engine);
    auto& button = make<Button>(engine, "Btn_Ok", {0, 100});
    std::vector<std::string> story;
    input.editEnded.add([&](const std::string& text, TextInput::End end) {
        story.push_back(text + " " + EnumUtil<TextInput::End>::ToString(end));
    });
    button.clicked.add([&] { story.emplace_back("click"); });
    engine.frames(1);
    const auto write = [&](const char* text) {
        input.setQuietly("");
        engine.click(&input);
        EXPECT_EQ(TextInput::focused(), &input);
        Input::type(text);
        engine.frames(1);
    };
    write("a");
    press(engine, Key::enter);
    write("b");
    engine.click(&button);
    write("c");
    input.object()->setActive(false);
    input.object()->setActive(true);
    EXPECT_EQ(TextInput::focused(), nullptr);
    write("d");
    press(engine, Key::escape);
    EXPECT_EQ(story,
              (std::vector<std::string>{"a Enter", "b FocusLost", "click", "c SwitchedOff", " Cancelled"}));
}

TEST(TextInput, CountsItsLimitInUtf16Units) {
    TestEngine engine;
    auto& input = make<TextInput>(engine);
    input.limit = 4;
    engine.click(&input);
    Input::type(
        "ab\xF0\x9F\x98\x80"
        "c"); // a face of two units
    engine.frames(1);
    EXPECT_EQ(input.text(), "ab\xF0\x9F\x98\x80");
    press(engine, Key::left);
    press(engine, Key::backspace);
    Input::type("xyz"); // what stands behind the caret stays
    engine.frames(1);
    EXPECT_EQ(input.text(), "ax\xF0\x9F\x98\x80");
    EXPECT_EQ(input.label->text, input.text());
    EXPECT_FALSE(input.placeholder->object()->active());
    press(engine, Key::remove);
    EXPECT_EQ(input.text(), "ax");
    input.setText("abc\xF0\x9F\x98\x80"); // no half of it
    EXPECT_EQ(input.text(), "abc");
}

TEST(TextInput, TakesOnlyWhatItsKindAllows) {
    struct Case {
        TextInput::Kind kind;
        bool multiLine;
        const char *typed, *text;
    };
    const Case cases[] = {{TextInput::Kind::Any, false, "a\nb", "ab"},
                          {TextInput::Kind::Any, true, "a\nb", "a\nb"},
                          {TextInput::Kind::WholeNumber, false, "-1-2.x3", "-123"}};
    for (const Case& each : cases) {
        TestEngine engine;
        auto& input = make<TextInput>(engine);
        input.kind = each.kind;
        input.multiLine = each.multiLine;
        input.setText(each.typed);
        EXPECT_EQ(input.text(), each.text);
    }
}

TEST(Dropdown, OpensAListAndTellsThePlayersChoice) {
    TestEngine engine;
    auto& dropdown = make<Dropdown>(engine);
    auto& button = make<Button>(engine, "Btn_Below", {0, -50}); // under the open list
    engine.frames(1);
    std::vector<int32_t> changes;
    dropdown.changed.add([&](int32_t value) { changes.push_back(value); });
    dropdown.addOptions({"red", "green", "blue"});
    dropdown.setValue(7);
    EXPECT_EQ(dropdown.label->text, "blue");
    engine.click(&dropdown);
    ASSERT_TRUE(dropdown.openList());
    const auto items = dropdown.openList()->allInTree<DropdownItem>();
    ASSERT_EQ(items.size(), 3U);
    EXPECT_EQ(items[1]->label->text, "green");
    engine.click(items[1]);
    EXPECT_EQ(dropdown.label->text, "green");
    EXPECT_FALSE(dropdown.openList());
    engine.frames(1);

    engine.click(&dropdown);
    Pointer::press({5, 5});
    EXPECT_FALSE(dropdown.openList());
    engine.click(&button);
    EXPECT_EQ(changes, std::vector<int32_t>{1});
}

TEST(Control, KeepsItsValueInTemplatesAndCopies) {
    TestEngine engine;
    Templates::addFile("Ui/Volume", "volume: Slider, Image\n  maximum 10\n  value 4\n  fill: Image\n");
    auto* slider = Templates::make("Ui/Volume", engine.canvas())->get<Slider>();
    EXPECT_FLOAT_EQ(slider->fill->anchorMax.x, 0.4f);
    slider->setValue(8);
    EXPECT_EQ(Templates::copy(*slider->object(), engine.canvas())->get<Slider>()->value(), 8);
}

} // namespace
} // namespace game
