#include "client/social/chat/LinesView.h"

#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(LinesView, Component, scroll, grid, Btn_Newest)

void LinesView::onCreate() {
    onClick(Btn_Newest, [this] { toNewest(); });
}

void LinesView::toNewest() {
    follows_ = true;
    hidden_ = hidden();
    grid->setPos(0);
    EngineHelper::setActive(Btn_Newest, false);
}

float LinesView::hidden() const {
    return Rect::of(*grid->object()).size().y - scroll->view().size().y;
}
bool LinesView::isAway() const {
    constexpr float nearly = 6; // units
    return hidden() > 0 && scroll->normalizedPosition().y * hidden() > nearly;
}

// Stays at the newest line when the size of the view or of its lines has changed, which is not the player's
// doing.
void LinesView::onLateFrame() {
    const bool isResized = hidden_ != hidden();
    if (isResized && follows_) return toNewest();
    hidden_ = hidden();
    follows_ = !isAway();
    if (Btn_Newest->object()->activeSelf() != isAway()) EngineHelper::setActive(Btn_Newest, isAway());
}

} // namespace game
