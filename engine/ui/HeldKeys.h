#pragma once

#include "engine/device/Input.h"

namespace game {

// Whether the player holds these keys while he writes.
bool holdsShift();
bool holdsControl();

// Whether a key has gone down, or acts again after a while because it is held. The caller keeps how long that
// has been, one number for all its keys.
bool repeats(Key key, float& heldFor);

} // namespace game
