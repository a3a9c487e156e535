/*
 * Fades a flash by counting its alpha down, and puts text and colour into the player's label. Show
 * sets the count back to full, also in the middle of a fade, and onFrame switches the object off
 * once it falls below zero.
 */
#include "client/social/screenshot/ScreenShotCanvasManager.h"

#include "client/ui/windows/Window.h"
#include "engine/loop/FrameLoop.h"

namespace game {

AUTHORED(ScreenShotFlash, Component, duration)
AUTHORED(ScreenShotCanvasManager, Component, flash, infoText, textBackground, img_logo, txt_PlayerInfo)

void ScreenShotFlash::Show() {
    currentAlpha_ = 1;
    object()->setActive(true);
}

void ScreenShotFlash::onFrame() {
    GUIHelper::setAlpha(object()->get<Image>(), std::max(currentAlpha_, 0.0f));
    // Drawn first and lowered afterwards, so the first frame has full strength. With a duration of
    // 0.3, a frame of 0.03 seconds takes off a tenth.
    currentAlpha_ -= FrameLoop::realDeltaTime() / duration;
    if (currentAlpha_ < 0) object()->setActive(false);
}

void ScreenShotCanvasManager::SetPlayerInfo(const std::string& text, const Color& color) {
    txt_PlayerInfo->setText(text);
    txt_PlayerInfo->color = color;
}

} // namespace game
