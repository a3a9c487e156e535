/*
 * Saving comes before Apply(), because Apply() reads the value back from the preferences for both
 * the action and the listeners.
 */
#include "client/app/options/SystemOption.h"

#include "engine/device/Preferences.h"

namespace game {

int32_t SystemOption::get() const {
    return static_cast<int32_t>(Preferences::number(key, defval));
}

void SystemOption::set(int32_t val) {
    Preferences::set(key, int64_t{val});
    Preferences::save();
    Apply();
    if (choose_) choose_(val);
}

void SystemOption::Apply() {
    if (apply_) apply_(get());
    changed(get());
}

} // namespace game
