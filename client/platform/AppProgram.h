#pragma once

#include "engine/device/Desktop.h"

// The device's vibration.
namespace game::AppProgram {

inline bool EnabledVibrate = true;

inline bool HasVibration() {
    return Vibrator::get().isAvailable();
}
// Once, when it is enabled.
inline void DoVibrate() {
    if (EnabledVibrate) Vibrator::get().vibrate();
}

} // namespace game::AppProgram
