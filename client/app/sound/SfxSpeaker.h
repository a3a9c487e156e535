#pragma once

#include <string>
#include <vector>

#include "engine/audio/AudioSource.h"

namespace game {

// Plays the short sounds that SoundPlayer is asked for, as SoundTable has them. Of more than eight at once
// the one that has been heard longest gives way.
class SfxSpeaker : public Component {
public:
    void onCreate() override;
    void onEnable() override;
    COMPONENT

private:
    void play(const std::string& soundid);

    std::vector<Ref<AudioSource>> sources_; // the one that began first comes first
};

} // namespace game
