#pragma once

#include "engine/device/Desktop.h"

// The phone's vibrator, whatever the player's options say.
namespace game::MobileVibration {

// Milliseconds of rest and of shaking, by turns; `repeat` as in Vibrator.
inline void Vibrate(const std::vector<int64_t>& pattern, int32_t repeat) {
    Vibrator::get().vibrate(pattern, repeat);
}
inline void Cancel() {
    Vibrator::get().cancel();
}
// The short buzz with which a drag begins or a held button acts.
inline void VibratePeek() {
    Vibrator::get().vibrate(70);
}

} // namespace game::MobileVibration
