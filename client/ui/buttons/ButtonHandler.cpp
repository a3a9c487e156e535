/*
 * Runs a click through the checkers and then the actions, and tints the graphics under the button
 * to match. The checkers and the pressed flag together decide the brightness, so replacing or
 * setting either ends in RefreshGraphics. Nothing here polls the checkers: when the answer of one
 * changes by itself, the look stays until the next refresh. Clicks arrive through listenTo, the
 * pressed look through onMessage.
 */
#include "client/ui/buttons/ButtonHandler.h"

#include "client/ui/buttons/ColorElement.h"
#include "client/ui/lock/CustomRaycaster.h"
#include "engine/templates/Authored.h"

namespace game {

constinit Event<SceneObject&, bool> ButtonHandler::OnButtonClick;

AUTHORED(ButtonHandler, Component)

void ButtonHandler::removeActions() {
    actions_.clear();
    actions2_.clear();
}

void ButtonHandler::setDisable(Checkers checkers) {
    checkers_ = std::move(checkers);
    RefreshGraphics();
}

bool ButtonHandler::interactable() const {
    bool all = true;
    // The copy keeps the checkers alive should one of them replace the list, and &= asks the rest
    // even after a refusal.
    for (const auto& checker : Checkers(checkers_)) all &= checker->Check();
    return all;
}

void ButtonHandler::setPressed(bool pressed) {
    btnPressed_ = pressed;
    RefreshGraphics();
}

Color ButtonHandler::originalColor(Graphic& graphic) {
    for (const Original& each : originalColors_) {
        if (each.graphic == &graphic) return each.color;
    }
    // Destroyed graphics leave null references, which are swept only when a new graphic is added.
    std::erase_if(originalColors_, [](const Original& each) { return !each.graphic; });
    originalColors_.push_back({&graphic, graphic.color});
    return graphic.color;
}

void ButtonHandler::RefreshGraphics() {
    if (!isAutoRefreshGraphics_) return;
    const bool accepts = interactable();
    // The factors multiply: refusing while pressed gives 0.5 * 0.85 = 0.425. They apply to the
    // remembered colour, so repeated refreshes do not darken it further.
    const float bright = (accepts ? 1 : disableC) * (btnPressed_ ? pressedC : 1);
    for (Graphic* graphic : object()->allInTree<Graphic>()) {
        if (auto* colors = graphic->object()->get<ColorElement>()) {
            colors->SetColor(accepts, btnPressed_);
        } else {
            const Color color = originalColor(*graphic);
            graphic->color = {color.r * bright, color.g * bright, color.b * bright, color.a};
        }
    }
}

// Works on copies, because everything that is called here may change or destroy this button.
void ButtonHandler::onClick() {
    if (CustomRaycaster::IsLocked()) return;
    for (const auto& checker : Checkers(checkers_)) {
        if (checker->Check()) continue;
        OnButtonClick(*object(), true);
        checker->OnFailed();
        return;
    }
    OnButtonClick(*object(), false);
    // Actions without an argument run before those that take the object, whatever the order of the
    // Add calls.
    const auto actions = actions_;
    const auto actions2 = actions2_;
    for (const auto& action : actions) {
        if (alive()) action();
    }
    for (const auto& action : actions2) {
        if (alive()) action(*object());
    }
    if (alive()) setPressed(false);
}

void ButtonHandler::listenTo(Button& button) {
    const auto heard = listening_.lock(); // during a click also that of listeners which were removed
    // A second subscription to the same handlers would run the actions twice for one click.
    if (heard && heard == button.clicked.handlers().lock()) return;
    listen(button.clicked, [this] { onClick(); });
    listening_ = button.clicked.handlers();
}

void ButtonHandler::onMessage(std::string_view name, const std::any&) {
    if (name == "onPointerDown") setPressed(true);
    if (name == "onPointerExit") setPressed(false);
}

} // namespace game
