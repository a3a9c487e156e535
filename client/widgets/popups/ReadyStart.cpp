/*
 * Chooses between the two pictures by the game tick in each frame and closes itself after the
 * second. Show keeps battle and tick from its first call; after ReadyStartReset the next onFrame
 * closes the popup, and Show works again.
 */
#include "client/widgets/popups/ReadyStart.h"

#include "client/app/sound/SoundPlayer.h"
#include "core/time/GameTime.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ReadyStart, PopUpBase, ready, start, readyDuration, startDuration)

void ReadyStart::Show(const BattleSimulation& simulation, int64_t startTick) {
    if (!isFirst_) return;
    isFirst_ = false;
    simul_ = &simulation;
    startTick_ = startTick;
    ready->setActive(false);
    start->setActive(false);
    DoShow();
    if (!sfxHandle_) sfxHandle_ = SoundPlayer::PlaySfx("pvp_ready");
}

void ReadyStart::ReadyStartReset() {
    isFirst_ = true;
    simul_ = nullptr;
    SfxHandle::StopSafe(sfxHandle_);
}

void ReadyStart::onFrame() {
    if (!simul_) return DoClose();
    const int64_t now = GameTime::GetGameTick(), end = startTick_ + GameTime::secToTicks(startDuration);
    // If a second had 20 ticks, a start at 1000 with the default durations would show ready from
    // 960 to 999 and start from 1000 to 1019, and close at 1020.
    ready->setActive(now >= startTick_ - GameTime::secToTicks(readyDuration) && now < startTick_);
    start->setActive(now >= startTick_ && now < end);
    if (now >= end) DoClose();
}

} // namespace game
