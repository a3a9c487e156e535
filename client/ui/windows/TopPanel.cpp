#include "client/ui/windows/TopPanel.h"

#include "client/ui/windows/WidgetBase.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TopPanel, Component)

TopPanel* TopPanel::shown() {
    return shown_.empty() ? nullptr : shown_.back();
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
