#include "client/widgets/guards/FullScreenBlockButton.h"

#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(FullScreenBlockButton, Component, fullScreenBlockButton)

void FullScreenBlockButton::onCreate() {
    GUIHelper::AddButtonHandler(fullScreenBlockButton.get(), [this] {
        if (const auto action = onBlockClick_) action(); // it may set another one
    });
}
void FullScreenBlockButton::SetBlock(std::function<void()> onBlockClick) {
    onBlockClick_ = std::move(onBlockClick);
    fullScreenBlockButton->setActive(true);
}

} // namespace game
