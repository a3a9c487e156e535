#pragma once

#include <any>
#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/generic/Enum.h"
#include "core/generic/Exception.h"
#include "core/generic/Type.h"
#include "core/text/Format.h"
#include "engine/objects/SceneObject.h"

namespace game {

class Button;
class Flow;
class OptionSlider;
class TabMenu;

// Lets a developer adjust some named values before something runs. It is a part of the console:
//
//     const auto config = std::make_shared<TestConfigWindow::Config>();
//     config->AddSlider("count", 1, 100, 1);
//     Console::ShowConfigWindow(config, [](auto& chosen) { give(chosen.GetSlider("count")); });
class TestConfigWindow : public Component {
public:
    GAME_NESTED_ENUM(ConfigType, Toggle, MultiSelect, SingleSelect, Slider)
    class Config;
    using Callback = std::function<void(Config& config)>;

    Ref<Flow> widgetRoot; // has the rows
    Ref<Button> Btn_Confirm;
    // What rows are copies of.
    Ref<TabMenu> toggleTemplate;
    Ref<OptionSlider> sliderTemplate;
    Ref<Flow> multiTemplate; // its first label has the name

    // Takes the place of what it showed before, which is never confirmed then. Each change goes into the
    // values at once. The callback may be none.
    void Show(std::shared_ptr<Config> config, Callback callback);

    void onCreate() override;
    COMPONENT

private:
    void OnConfirm();
    void ClearWidgets();
    template <class T>
    T& addRow(const Ref<T>& sample);

    std::vector<Ref<SceneObject>> widgets_;
    std::shared_ptr<Config> config_;
    Callback callback_;
};

// The values, in the order of their rows. The first one of a name stays: adding another does nothing.
class TestConfigWindow::Config {
public:
    struct ConfigElem {
        bool selected = false;
        std::any val;     // absent for a toggle
        std::string name; // of the value, as it is shown
    };
    struct ConfigVal {
        ConfigType type;
        std::string name;
        std::vector<ConfigElem> list; // of a slider: the least and the most
        int32_t sliderVal = 0;
    };
    std::deque<ConfigVal> configs; // the rows that show them go on when one is added

    void AddToggle(const std::string& name, bool selected) {
        add({ConfigType::Toggle, name, {{selected, {}, name}}});
    }
    void AddSlider(const std::string& name, int32_t min, int32_t max, int32_t defVal) {
        add({ConfigType::Slider, name, {{false, min, {}}, {false, max, {}}}, defVal});
    }
    template <class T>
    void AddMultiSelect(const std::string& name, const std::vector<T>& vals) { // all of them selected
        add({ConfigType::MultiSelect, name, elements(vals, true)});
    }
    // No row: what is selected is chosen by code.
    template <class T>
    void AddSingleSelect(const std::string& name, const std::vector<T>& vals) {
        add({ConfigType::SingleSelect, name, elements(vals, false)});
    }

    ConfigVal* Get(const std::string& name, ConfigType type); // null for none

    // --- false, 0, an empty list or a default T for what is not there ---
    bool GetToggle(const std::string& name);
    int32_t GetSlider(const std::string& name);
    // These throw when the values are of another type.
    template <class T>
    std::vector<T> GetMultiSelecteds(const std::string& name) {
        std::vector<T> selected;
        const ConfigVal* const found = Get(name, ConfigType::MultiSelect);
        if (!found) return selected;
        for (const ConfigElem& each : found->list) {
            if (each.selected) selected.push_back(valueOf<T>(each));
        }
        return selected;
    }
    template <class T>
    T GetSingleSelected(const std::string& name) {
        if (const ConfigVal* const found = Get(name, ConfigType::SingleSelect)) {
            for (const ConfigElem& each : found->list) {
                if (each.selected) return valueOf<T>(each);
            }
        }
        return {};
    }

private:
    void add(ConfigVal value);
    template <class T>
    static std::vector<ConfigElem> elements(const std::vector<T>& vals, bool selected) {
        std::vector<ConfigElem> list;
        for (const T& each : vals) list.push_back({selected, each, toText(each)});
        return list;
    }
    template <class T>
    static const T& valueOf(const ConfigElem& element) {
        if (const T* const value = std::any_cast<T>(&element.val)) return *value;
        throw InvalidCastException(element.name + " is no " + typeOf<T>().name);
    }
};

} // namespace game
