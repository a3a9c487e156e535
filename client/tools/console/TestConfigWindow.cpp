/*
 * Turns a list of named values into rows a developer can edit, then hands that same list to a
 * callback on confirmation. Show() clears the former rows, copies a sample for each value that has
 * a row, and binds the copy directly to the stored element. Edits are thus written as they happen,
 * and OnConfirm() has nothing to collect. The window and the handlers of its rows share ownership
 * of the config, since those handlers refer to elements inside it.
 */
#include "client/tools/console/TestConfigWindow.h"

#include <algorithm>
#include <utility>

#include "client/tools/console/Console.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/sliders/OptionSlider.h"
#include "client/ui/tabs/TabMenu.h"
#include "engine/templates/Authored.h"
#include "engine/templates/Templates.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/layout/Flow.h"

namespace game {

AUTHORED(TestConfigWindow, Component, widgetRoot, Btn_Confirm, toggleTemplate, sliderTemplate, multiTemplate)

// --- The values ---

void TestConfigWindow::Config::add(ConfigVal value) {
    // Names are compared without their type: after a toggle "count", a slider "count" is dropped,
    // and GetSlider("count") then gives 0.
    if (std::ranges::find(configs, value.name, &ConfigVal::name) != configs.end()) return;
    configs.push_back(std::move(value));
}

TestConfigWindow::Config::ConfigVal* TestConfigWindow::Config::Get(const std::string& name, ConfigType type) {
    const auto found = std::ranges::find_if(
        configs, [&](const ConfigVal& each) { return each.name == name && each.type == type; });
    return found == configs.end() ? nullptr : &*found;
}

bool TestConfigWindow::Config::GetToggle(const std::string& name) {
    const ConfigVal* const found = Get(name, ConfigType::Toggle);
    // AddToggle() stores exactly one element, so front() is the toggle itself.
    return found && found->list.front().selected;
}
int32_t TestConfigWindow::Config::GetSlider(const std::string& name) {
    const ConfigVal* const found = Get(name, ConfigType::Slider);
    return found ? found->sliderVal : 0;
}

// --- Its rows ---

void TestConfigWindow::onCreate() {
    for (SceneObject* const sample :
         {toggleTemplate->object(), sliderTemplate->object(), multiTemplate->object()}) {
        // The samples are objects in the scene themselves and would show up as extra rows;
        // addRow() switches its copies on again.
        sample->setActive(false);
    }
    GUIHelper::AddButtonHandler(Btn_Confirm, [this] { OnConfirm(); });
}

namespace {

using Config = TestConfigWindow::Config;

// The rows hold the values: a config may go on without the window, and the window without its owner.
void bindToggle(TabMenu& toggle, const std::shared_ptr<Config>& config, Config::ConfigElem& element) {
    toggle.setText(element.name);
    toggle.setSelected(element.selected);
    // The element is captured by reference and the shared config keeps it alive. Appending to the
    // deque does not move its elements, so a later add() leaves this reference valid.
    toggle.callback = [config, &element](TabMenu& tab) {
        element.selected = !element.selected;
        tab.setSelected(element.selected);
    };
}

void bindSlider(OptionSlider& slider, const std::shared_ptr<Config>& config, Config::ConfigVal& value) {
    const auto tell = [&slider, &value] {
        GUIHelper::setText(slider.tmp_label, format("{0} : {1}", value.name, value.sliderVal));
    };
    const auto changed = [config, tell, &value](int64_t chosen) {
        value.sliderVal = static_cast<int32_t>(chosen);
        tell();
    };
    // AddSlider() stores both limits as int32_t, and any_cast throws on another type. The range
    // goes in before the value, which would otherwise be held to the limits of the sample.
    slider.setRange(std::any_cast<int32_t>(value.list[0].val), std::any_cast<int32_t>(value.list[1].val));
    slider.setValue(value.sliderVal);
    slider.onValueChanged = changed; // after the value: being shown changes nothing
    tell();
    GUIHelper::AddButtonHandler(slider.tmp_label->object(), [changed, &slider] {
        // The number pad may still be open when the row is gone, so it holds a Ref that can be
        // tested, not the plain reference. "changed" uses that plain reference too and must run
        // after the test.
        const auto typed = [changed, slider = Ref(&slider)](int64_t number) {
            if (!slider) return;
            slider->setValue(number); // a number beyond its range counts as the end
            // Reads the slider back instead of storing the typed number: with a range of 1 to 100,
            // typing 500 stores 100.
            changed(slider->value());
        };
        Console::ShowNumPad(typed, slider.value());
    });
}

} // namespace

template <class T>
T& TestConfigWindow::addRow(const Ref<T>& sample) {
    SceneObject* const row = Templates::copy(*sample->object(), widgetRoot->object());
    widgets_.emplace_back(row);
    row->setActive(true);
    return *row->get<T>();
}

// The config must not be null, as its values are read below. Rows of an earlier config are still
// bound to it until ClearWidgets(), and their own pointers keep it alive.
void TestConfigWindow::Show(std::shared_ptr<Config> config, Callback callback) {
    config_ = std::move(config);
    callback_ = std::move(callback);
    object()->setActive(true);
    ClearWidgets();
    if (auto* const rows = object()->getInTree<ScrollView>()) rows->content->anchoredPosition = {}; // its top
    for (Config::ConfigVal& each : config_->configs) {
        if (each.type == ConfigType::Toggle) bindToggle(addRow(toggleTemplate), config_, each.list.front());
        if (each.type == ConfigType::Slider) bindSlider(addRow(sliderTemplate), config_, each);
        // A single selection ends here without a row, as its choice is left to code.
        if (each.type != ConfigType::MultiSelect) continue;
        SceneObject* const row = addRow(multiTemplate).object();
        GUIHelper::setText(row->getInTree<Label>(true), each.name);
        for (Config::ConfigElem& element : each.list) {
            // These toggles are not listed in widgets_: they lie below the row and go away with
            // it.
            SceneObject* const toggle = Templates::copy(*toggleTemplate->object(), row);
            toggle->setActive(true);
            bindToggle(*toggle->get<TabMenu>(), config_, element);
        }
    }
}

void TestConfigWindow::ClearWidgets() {
    // The member is emptied before the loop, so the loop walks a list that nothing else can
    // change.
    for (const Ref<SceneObject>& each : std::exchange(widgets_, {})) {
        if (!each) continue;
        each->setActive(false);
        each->destroy();
    }
}

void TestConfigWindow::OnConfirm() {
    object()->setActive(false); // the callback may show it again
    // A Show() within the callback replaces config_; this copy keeps the values passed to the
    // callback alive until it returns.
    const auto config = config_;
    // Emptying callback_ before the call makes it run once per Show(), and keeps a new callback
    // set from inside it from being wiped afterwards.
    if (const Callback confirmed = std::exchange(callback_, {})) confirmed(*config);
}

} // namespace game
