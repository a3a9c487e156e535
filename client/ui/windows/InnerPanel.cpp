/*
 * Keeps the enabled panels in one static list, in the order they were enabled, and closes them
 * from the newest back. on() stores a panel's callback, closeLast() runs that of the newest one
 * within the window, and closeAll() repeats this.
 */
#include "client/ui/windows/InnerPanel.h"

#include <ranges>
#include <utility>

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(InnerPanel, Component)

void InnerPanel::on(SceneObject& panel, std::function<void()> close) {
    panel.need<InnerPanel>().close_ = std::move(close);
}

static bool isWithin(const SceneObject* object, const SceneObject& window) {
    while (object && object != &window) object = object->parent();
    return object;
}
bool InnerPanel::closeLast(const SceneObject& window) {
    const auto found = std::ranges::find_if(std::views::reverse(shown_), [&](const InnerPanel* each) {
        return isWithin(each->object(), window);
    });
    if (found == shown_.rend()) return false;
    const auto close = (*found)->close_; // which may destroy it
    if (close) close();
    return true;
}

// Closes all panels of the window, except those that refuse.
void InnerPanel::closeAll(const SceneObject& window) {
    // The count is taken beforehand, so a panel that its callback leaves enabled cannot keep the
    // loop going forever.
    for (std::size_t tries = shown_.size(); tries > 0 && closeLast(window); --tries) {
    }
}

void InnerPanel::onEnable() {
    shown_.push_back(this);
}
void InnerPanel::onDisable() {
    std::erase(shown_, this);
}

} // namespace game
