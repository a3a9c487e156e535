#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/loop/Task.h"
#include "engine/ui/QuickPanel.h"

namespace game {

// Lets testers and managers choose one of some values: a column of large buttons over everything else. It
// stays until one is pressed, so without any it stays for ever.
class TestSelectWindow : public PanelTool {
public:
    template <class T>
    struct Option {
        std::string txt; // on the button
        T val;
    };

    // The current value, if there is a text for it, stands above the buttons. The task ends when the window
    // has gone.
    template <class T>
    static Running Show(const std::string& curVal, const std::vector<Option<T>>& options,
                        const std::function<void(const T& val)>& callback) {
        Buttons buttons;
        for (const Option<T>& each : options) {
            buttons.emplace_back(each.txt, [callback, val = each.val] { callback(val); });
        }
        return open(curVal, std::move(buttons));
    }

    void onPanel(QuickPanel& panel) override;

private:
    using Buttons = std::vector<std::pair<std::string, std::function<void()>>>;
    static Running open(const std::string& curVal, Buttons buttons);
    Routine Loop();

    std::string curVal;
    Buttons buttons_;
    bool close = false;
    Vector2 scrpos;
};

} // namespace game
