/*
 * Keeps the enabled panels in a static list, the latest last, and picks the latest that no window
 * covers. isCovered() climbs from a panel to the child of the window root around it and looks for
 * an active window among the children after that. goBack() runs the panel's own handler, or else
 * passes the key to the widget on the same object.
 */
#include "client/ui/windows/TopPanel.h"

#include <algorithm>
#include <ranges>

#include "client/ui/windows/WindowManager.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TopPanel, Component)

// Whether a window was opened over it, as one that the story opens while an offer is read.
static bool isCovered(const TopPanel& panel) {
    const auto* const windows = WindowManager::instance();
    const SceneObject* const root = windows && windows->root ? windows->root->object() : nullptr;
    const SceneObject* own = panel.object();
    while (own && own->parent() != root) own = own->parent();
    // A panel that does not lie under the window root counts as uncovered.
    if (!root || !own) return false;
    const auto all = root->children();
    return std::any_of(std::ranges::find(all, own), all.end(), [own](const SceneObject* each) {
        return each != own && each->activeSelf() && each->get<WidgetWindow>();
    });
}
TopPanel* TopPanel::shown() {
    const auto all = std::views::reverse(shown_);
    const auto found = std::ranges::find_if(all, [](const TopPanel* each) { return !isCovered(*each); });
    return found == all.end() ? nullptr : *found;
}
void TopPanel::goBack() {
    if (onBack) return onBack();
    if (auto* const widget = object()->get<WidgetBase>()) widget->OnCloseClicked();
}
void TopPanel::onEnable() {
    shown_.push_back(this);
}
void TopPanel::onDisable() {
    std::erase(shown_, this);
}

} // namespace game
