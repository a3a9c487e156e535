#include "client/social/chat/LinesView.h"

#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(LinesView, Component, scroll, grid, Btn_Newest)

void LinesView::onCreate() {
    onClick(Btn_Newest, [this] { toNewest(); });
}

void LinesView::toNewest() {
    grid->setPos(0);
    EngineHelper::setActive(Btn_Newest, false);
}

bool LinesView::isAway() const {
    constexpr float nearly = 6; // units
    const float hidden = Rect::of(*grid->object()).size().y - scroll->view().size().y;
    return hidden > 0 && scroll->normalizedPosition().y * hidden > nearly;
}

void LinesView::onLateFrame() {
    if (Btn_Newest->object()->activeSelf() != isAway()) EngineHelper::setActive(Btn_Newest, isAway());
}

} // namespace game
