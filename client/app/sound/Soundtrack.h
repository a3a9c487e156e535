#pragma once

#include <string>
#include <vector>

#include "core/assets/AssetPath.h"
#include "core/generic/Event.h"

namespace game {

// The music: one track at a time, made of tunes that follow each other.
class Soundtrack {
public:
    // Whoever plays music hears what is wanted.
    inline static Event<const std::string& /*trackName*/, const std::vector<SoundPath>&, bool /*random*/>
        wanted;

    static void PlaySoundTrack(const std::string& trackName, const std::vector<SoundPath>& paths,
                               bool bRandom) {
        wanted(trackName, paths, bRandom);
    }
};

} // namespace game
