/*
 * Drives sliders, toggles and dropdowns through calls and through a simulated pointer, and records
 * what their changed events report. Controls are made on the engine's canvas at given places, so
 * that a click goes through the same hit test as a player's. The main rule under test is which
 * changes are told: a slider reports new values unless set quietly, while a toggle or dropdown set
 * from code stays silent.
 */
#include "engine/templates/Templates.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "tests/support/PressKey.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

template <class T>
T& make(TestEngine& engine, const char* name = "control", Vector2 at = {}) {
    // The name matters, as a control without a label text shows the name of its object.
    T& control = SceneObject::create(name, engine.canvas())->template need<T>();
    Rect::of(*control.object()).anchoredPosition = at;
    return control;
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
    // The range lifts the value to 2, setting 2 again changes nothing, 50 is cut to 10, and the
    // quiet 4 is not told. Not a number falls back to the minimum, 2. The share at 4 was (4 - 2) /
    // (10 - 2) = 0.25.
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
    // The slider is 200 wide, so 22 to the right adds 0.11: 0.61 of 10 is 6.1, rounded to 6. The
    // height of the pointer has no effect during a drag.
    Pointer::move(middle + Vector2(22, 300));
    EXPECT_EQ(slider.value(), 6);
    Pointer::move(middle + Vector2(-500, 0));
    Pointer::release();
    EXPECT_EQ(slider.value(), 0);
    slider.interactable = false;
    engine.click(&slider);
    EXPECT_EQ(slider.value(), 0);
    slider.interactable = true;
    slider.object()->get<Image>()->catchesPointer = false; // it only shows something
    // The fill now catches the press, but the slider must not take it for its own and stays at 10.
    slider.fill->object()->get<Image>()->catchesPointer = true;
    slider.setValue(10);
    Pointer::press(middle);
    Pointer::release();
    EXPECT_EQ(slider.value(), 10);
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
    // The click turns it off, the loud false changes nothing, and the loud true is told. The
    // silent setOn and the click while disabled are absent.
    EXPECT_EQ(changes, (std::vector<bool>{false, true}));
}

TEST(Dropdown, OpensAListAndTellsThePlayersChoice) {
    TestEngine engine;
    auto& dropdown = make<Dropdown>(engine);
    auto& button = make<Button>(engine, "Btn_Below", {0, -50}); // under the open list
    engine.frames(1);
    std::vector<int32_t> changes;
    dropdown.changed.add([&](int32_t value) { changes.push_back(value); });
    dropdown.addOptions({"red", "green", "blue"});
    // An index beyond the options is cut to the last one, and no change is told.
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

    engine.click(&dropdown);
    pressKey(Key::escape);
    EXPECT_FALSE(dropdown.openList());
    // The button lies where the list was open. With the list closed, a click there must not pick
    // an option.
    engine.click(&button);
    EXPECT_EQ(changes, std::vector<int32_t>{1});
}

TEST(Control, KeepsItsValueInTemplatesAndCopies) {
    TestEngine engine;
    Templates::addFile("Ui/Volume", "volume: Slider, Image\n  maximum 10\n  value 4\n  fill: Image\n");
    auto* slider = Templates::make("Ui/Volume", engine.canvas())->get<Slider>();
    EXPECT_FLOAT_EQ(slider->fill->anchorMax.x, 0.4f);
    slider->setValue(8);
    // The copy takes the current value, not the 4 from the template.
    EXPECT_EQ(Templates::copy(*slider->object(), engine.canvas())->get<Slider>()->value(), 8);
}

} // namespace
} // namespace game
