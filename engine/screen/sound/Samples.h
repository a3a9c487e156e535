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

    // Any thread may do it. Throws for a damaged file, for kinds of samples that no game uses and for a
    // sound that is longer than its file can account for.
    static Samples decode(const Sound& sound);
    // The same sound on one channel: only such a sound can come from a place.
    Samples mixed() const;
};

} // namespace game
