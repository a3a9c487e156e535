/*
 * Ticks an FPSAnalyzer every frame and rewrites the label when it reports; a ping of 0.05 shows as
 * 50 ms.
 */
#include "client/app/log/HUDFPS.h"

#include <cmath>

#include "client/net/GameClient.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(HUDFPS, Component, text)

void HUDFPS::onCreate() {
    frames_.Add(this, [this](int32_t fps) {
        text->setText(format("{0} FPS  {1} ms", fps, std::lround(GameClient::lastPing * 1000)));
    });
}

} // namespace game
