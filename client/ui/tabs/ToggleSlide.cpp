/*
 * Makes a tab a sliding switch: onStart replaces its click callback with OnToggle, which turns the
 * selection and plays the transitions.
 */
#include "client/ui/tabs/ToggleSlide.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ToggleSlide, Component, optional(tab), transitions)

void ToggleSlide::onStart() {
    if (!tab) return;
    tab->callback = [self = Ref(this)](TabMenu& clicked) {
        if (self) self->OnToggle(clicked);
    };
}

void ToggleSlide::OnToggle(TabMenu& clicked) {
    clicked.setSelected(!clicked.selected());
    for (PositionTween* each : transitions) {
        // Asked after the turn: switching on passes false, switching off true.
        if (each) each->Play(!clicked.selected());
    }
}

// Without a template the object itself is the switch.
void ToggleSlide::bare() {
    if (object()->children().empty()) tab = &object()->need<TabMenu>();
}

} // namespace game
