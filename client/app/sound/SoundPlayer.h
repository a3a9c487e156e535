#pragma once

#include <string>

#include "client/app/sound/SfxHandle.h"
#include "core/generic/Event.h"

namespace game {

// Where the game asks for its sounds, by the ids of the sound table.
class SoundPlayer {
public:
    // A short one is wanted. Whoever has the loudspeaker plays it.
    inline static Event<const std::string& /*soundid*/> sfxWanted;

    static void PlaySfx(const std::string& soundid) { sfxWanted(soundid); }
    // Until it is stopped. None for an unknown one, as the next.
    static SfxHandle* PlaySfxLoop(const std::string& soundid) { return SfxHandle::play(soundid, true); }
    // Heard from a place of the world.
    static SfxHandle* PlaySfx3D(const std::string& soundid, const Vector3& position) {
        SfxHandle* const made = SfxHandle::play(soundid, false);
        if (made) made->heardFrom(position);
        return made;
    }
};

} // namespace game
