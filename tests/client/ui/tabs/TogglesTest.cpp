/*
 * Checks two option controls: a row of buttons that stands for a number kept in a SystemOption,
 * and a switch with a sliding knob. A click on a button writes the option and calls back, while
 * updateSelected() goes the other way, from the option to the buttons.
 */
#include "client/app/options/SystemOption.h"
#include "client/ui/tabs/OptionRadio.h"
#include "client/ui/tabs/ToggleSlide.h"
#include "client/ui/windows/WidgetWindow.h"
#include "engine/templates/Authored.h"
#include "tests/support/TestClient.h"

namespace game {

class SettingsWindow : public WidgetWindow {
public:
    Ref<OptionRadio> quality;
    Ref<ToggleSlide> sound;
    COMPONENT
};
AUTHORED(SettingsWindow, WidgetWindow, quality, sound)

namespace {

TEST(OptionRadio, SavesWhatIsChosen) {
    TestClient client;
    std::vector<SystemOption*> all;
    SystemOption quality(all, "quality", 5);
    auto* window = WindowManager::open<SettingsWindow>();
    OptionRadio& radio = *window->quality;
    int changes = 0;
    radio.init(quality, [&] { ++changes; });
    client.frames(1);
    // The 5 it starts with is beyond the last button, so init() brings it down to index 2 without
    // counting a change.
    EXPECT_EQ(quality.get(), 2); // there are no more
    EXPECT_TRUE(radio.btns[2]->selected());
    EXPECT_EQ(changes, 0);

    client.click(radio.btns[1]);
    EXPECT_EQ(quality.get(), 1);
    EXPECT_EQ(radio.group().selected(), radio.btns[1]);
    EXPECT_EQ(changes, 1);

    // No button has the index -1, so none is selected, and values set by code do not count as
    // changes.
    for (const auto& [value, selected] : {std::pair(0, radio.btns[0].get()), {-1, nullptr}}) {
        quality.set(value);
        radio.updateSelected();
        EXPECT_EQ(radio.group().selected(), selected) << value;
    }
    EXPECT_EQ(changes, 1);
}

TEST(ToggleSlide, WorksWithoutATemplate) {
    TestClient client;
    auto* window = WindowManager::open<SettingsWindow>();
    client.frames(1);
    for (const bool isOn : {true, false}) {
        client.click(window->sound);
        EXPECT_EQ(window->sound->tab->selected(), isOn);
    }
}

TEST(ToggleSlide, SlidesItsKnob) {
    TestEngine engine;
    Templates::addFile("Ui/Slide", R"(
slide: ToggleSlide, TabMenu, Image
  tab slide
  transitions knob
  knob: PositionTween, Image
    PositionTween.enabled false
    hideOnFinish false
    duration 0.5
    s 0 0 0
    e 60 0 0
)");
    SceneObject* slide = Templates::make("Ui/Slide", engine.canvas());
    const Rect& knob = Rect::of(*slide->child("knob"));
    engine.frames(1);
    // Each click runs the tween of half a second one way or the other. Three frames later the knob
    // is on its way, and after thirty more it rests exactly at the end: 60 for on, 0 for off.
    for (const auto& [isOn, place] : {std::pair(true, 60.0f), {false, 0.0f}}) {
        engine.click(slide);
        EXPECT_EQ(slide->get<TabMenu>()->selected(), isOn);
        engine.frames(3);
        EXPECT_GT(knob.anchoredPosition.x, 0);
        EXPECT_LT(knob.anchoredPosition.x, 60);
        engine.frames(30);
        EXPECT_EQ(knob.anchoredPosition.x, place);
    }
}

} // namespace
} // namespace game
