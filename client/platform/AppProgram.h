#pragma once

#include "engine/device/Desktop.h"

// The device's vibration.
namespace game::AppProgram {

inline bool EnabledVibrate = true;

inline bool HasVibration() {
    return Vibrator::get().isAvailable();
}
// Vibrates once, when that is enabled.
inline void DoVibrate() {
    if (EnabledVibrate) Vibrator::get().vibrate();
}

} // namespace game::AppProgram
