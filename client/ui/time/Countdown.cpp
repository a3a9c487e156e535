/*
 * Compares the real clock with startTime_ on each frame and changes picture and sound only when
 * the remaining number does. A totalSec_ of 0 means stopped.
 */
#include "client/ui/time/Countdown.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Countdown, Component, num, sprite)

void Countdown::SetStart(int32_t sec) {
    if (sec <= 0 || sprite.empty()) return;
    // No remainder is ever -1, so the first show always draws.
    lastRemainSec_ = -1;
    startTime_ = FrameLoop::realTime();
    totalSec_ = sec;
    object()->setActive(true);
    show();
}

void Countdown::SetStop() {
    totalSec_ = 0;
    object()->setActive(false);
}

void Countdown::show() {
    if (totalSec_ == 0) return;
    // For 5 seconds, begun starts at 1 and remain at 4; after 4.2 seconds begun is 5 and remain 0.
    const auto begun = static_cast<int32_t>(FrameLoop::realTime() - startTime_) + 1; // a begun second counts
    const int32_t remain = std::max(0, totalSec_ - begun);
    if (remain == lastRemainSec_) return;
    lastRemainSec_ = remain;
    SoundPlayer::PlaySfx("count_down");
    num->picture = sprite[std::min<std::size_t>(remain, sprite.size() - 1)];
    num->setNativeSize();
}

} // namespace game
