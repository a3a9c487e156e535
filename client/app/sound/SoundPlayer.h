#pragma once

#include <string>

#include "core/generic/Event.h"

namespace game {

// Where the game asks for its sounds, by the ids of the sound table.
class SoundPlayer {
public:
    // A short one is wanted. Whoever has the loudspeaker plays it.
    inline static Event<const std::string& /*soundid*/> sfxWanted;

    static void PlaySfx(const std::string& soundid) { sfxWanted(soundid); }
};

} // namespace game
