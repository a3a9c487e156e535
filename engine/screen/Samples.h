#pragma once

#include <cstdint>
#include <vector>

#include "engine/audio/AudioClip.h"

namespace game {

// A sound as loudspeakers want it.
struct Samples {
    int32_t channels = 0; // one or two
    int32_t frequency = 0;
    std::vector<int16_t> values; // of all channels by turns

    // Any thread may do it. Throws for a damaged file and for kinds of samples that no game uses.
    static Samples decode(const Sound& sound);
    // Of one channel: only such a sound can come from a place.
    Samples mixed() const;
};

} // namespace game
