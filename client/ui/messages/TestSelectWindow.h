#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/loop/Task.h"
#include "engine/ui/QuickPanel.h"

namespace game {

// Lets testers and managers choose one of some values: a column of large buttons over everything else. It
// stays until one is pressed. Without any it closes at once, and nobody is called.
class TestSelectWindow : public PanelTool {
public:
    template <class T>
    struct Option {
        std::string txt; // on the button
        T val;
        std::function<T(const T& val)>
            custom; // gives the value for the next time that it is drawn; may be none
    };

    // The current value, if there is a text for it, stands above the buttons. The task ends when the window
    // has gone.
    template <class T>
    static Running Show(const std::string& curVal, const std::vector<Option<T>>& options,
                        const std::function<void(const T& val)>& callback) {
        Buttons buttons;
        for (const Option<T>& each : options) {
            const auto val = std::make_shared<T>(each.val);
            std::function<void()> drawn;
            if (each.custom) drawn = [val, custom = each.custom] { *val = custom(*val); };
            buttons.push_back({each.txt, [callback, val] { callback(*val); }, drawn});
        }
        return open(curVal, std::move(buttons));
    }

    void onPanel(QuickPanel& panel) override;

private:
    struct OptionButton {
        std::string text;
        std::function<void()> choose, drawn; // the second may be none
    };
    using Buttons = std::vector<OptionButton>;
    static Running open(const std::string& curVal, Buttons buttons);
    Routine Loop();

    std::string curVal;
    Buttons buttons_;
    bool close = false;
    Vector2 scrpos;
};

} // namespace game
