/*
 * Hands the timings and the shared strength and length of the shakes to a synchronizer.
 */
#include "core/effects/CameraShake.h"

#include "sync/ISynchronizer.h"

namespace game {

void CameraShake::sync(ISynchronizer& s) {
    s.sync("timings", timings);
    s.sync("intensity", intensity);
    s.sync("decay", decay);
    s.sync("duration", duration);
}

} // namespace game
