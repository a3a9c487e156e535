/*
 * Shows an object over the screen and passes taps on it to the action that was set last.
 */
#include "client/widgets/guards/FullScreenBlockButton.h"

#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/Attention.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(FullScreenBlockButton, Component, fullScreenBlockButton)

void FullScreenBlockButton::onCreate() {
    GUIHelper::AddButtonHandler(fullScreenBlockButton.get(), [this] {
        // Runs a copy, so that an action that calls SetBlock doesn't destroy itself while it runs.
        if (const auto action = onBlockClick_) action(); // it may set another one
    });
}
void FullScreenBlockButton::SetBlock(std::function<void()> onBlockClick) {
    onBlockClick_ = std::move(onBlockClick);
    fullScreenBlockButton->setActive(true);
}
void FullScreenBlockButton::ClearBlock() {
    // Without this, Attention would be called even when no block was up.
    if (!fullScreenBlockButton->activeSelf()) return;
    fullScreenBlockButton->setActive(false);
    Attention::comesUp(*object()->parent());
}

} // namespace game
