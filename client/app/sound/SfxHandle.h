#pragma once

#include <string>

#include "engine/audio/AudioSource.h"
#include "engine/objects/SceneObject.h"

namespace game {

// A sound on an object of its own, which goes when it has ended.
class SfxHandle : public Component {
public:
    // Seconds until it begins, as SoundTable has it, with the volume that the player has set. False for an
    // unknown sound.
    static bool load(AudioSource& source, const std::string& soundid, float& delay);
    // None for an unknown sound.
    static SfxHandle* play(const std::string& soundid, bool loop);

    void heardFrom(const Vector3& pos); // it comes from there, and fades with the distance
    void Stop() { object()->destroy(); }

    void onFrame() override;

private:
    Ref<AudioSource> source_;
};

} // namespace game
