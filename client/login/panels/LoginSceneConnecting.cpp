/*
 * Counts time down per frame and writes the localized text with dotCount full stops behind it.
 */
#include "client/login/panels/LoginSceneConnecting.h"

#include "client/assets/text/LabelLocalFormat.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LoginSceneConnecting, Component)

void LoginSceneConnecting::onFrame() {
    checkTime -= FrameLoop::deltaTime();
    if (checkTime < 0) {
        // Adding keeps the overshoot, so the pace doesn't drift: -0.02 becomes 0.48, not 0.5.
        checkTime += 0.5f;
        dotCount = (dotCount + 1) % 4;
    }
    const auto* const text = object()->get<LabelLocalFormat>();
    if (!text) return;
    text->label()->setText(LocalStringMgr::getString(text->category, text->stringkey) +
                           std::string(static_cast<std::size_t>(dotCount), '.'));
}

} // namespace game
