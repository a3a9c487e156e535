#include "client/widgets/layout/UprightPlace.h"

#include "engine/device/Screen.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UprightPlace, Component, upright, uprightScale)

void UprightPlace::place() {
    const bool isUpright = Screen::height() > Screen::width();
    if (isUpright == isUpright_) return;
    isUpright_ = isUpright;
    const float scale = isUpright ? uprightScale : 1;
    object()->setLocalScale({scale, scale, 1});
    Rect& rect = Rect::of(*object());
    if (isUpright) {
        flat_ = {rect.anchorMin, rect.anchorMax, rect.sizeDelta, rect.pivot, rect.anchoredPosition};
        return rect.place(upright);
    }
    rect.setAnchors(flat_.anchorMin, flat_.anchorMax);
    rect.setSizeDelta(flat_.sizeDelta);
    rect.pivot = flat_.pivot;
    rect.anchoredPosition = flat_.anchoredPosition;
}

} // namespace game
