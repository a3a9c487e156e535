/*
 * Draws a column of option buttons and runs the choice of the one pressed. open() makes an object
 * that outlives scene changes and starts Loop(), which waits for the press noted by onPanel() and
 * then destroys the object.
 */
#include "client/ui/messages/TestSelectWindow.h"

#include <algorithm>

#include "engine/device/Screen.h"
#include "engine/objects/SceneObject.h"

namespace game {

Running TestSelectWindow::open(const std::string& curVal, Buttons buttons) {
    SceneObject* const object = SceneObject::create("TestSelectWindow");
    object->keepAcrossScenes();
    auto* const window = object->add<TestSelectWindow>();
    window->curVal = curVal;
    window->buttons_ = std::move(buttons);
    return window->startForLife(window->Loop());
}

void TestSelectWindow::onPanel(QuickPanel& panel) {
    // Whole steps, at least 1: a height of 1080 gives 1, and 1440 gives 2.
    const int32_t scaleX = std::max(Screen::width() / 1280, 1), scaleY = std::max(Screen::height() / 720, 1);
    panel.setScale({static_cast<float>(scaleX), static_cast<float>(scaleY)});
    panel.fontSize = 40;
    if (!curVal.empty()) panel.label("curVal : " + curVal);
    const auto height = static_cast<float>(Screen::height() / 10);
    panel.buttonSize = {400, height};
    const float shown = std::min(static_cast<float>(buttons_.size()), 7.0f);
    const float above = curVal.empty() ? 20 : 100; // the label's line and the edge
    const float room = static_cast<float>(Screen::height()) / static_cast<float>(scaleY) - above;
    // Up to seven buttons show before scrolling, if they fit. Ten of them at a height of 1440 want
    // 7 * (144 + 8) + 12 = 1076, but below a current value only 720 - 100 = 620 is left.
    panel.scroll("options", {420, std::min(shown * (height + 8) + 12, room)}, scrpos, [&] {
        for (const OptionButton& each : buttons_) {
            if (panel.button(each.text) && !close) {
                // Set before the choice runs, so that a further press before the window goes is
                // ignored.
                close = true;
                each.choose();
            }
            if (each.drawn) each.drawn();
        }
    });
}

Routine TestSelectWindow::Loop() {
    co_await until([this] { return close || buttons_.empty(); });
    object()->destroy();
}

} // namespace game
