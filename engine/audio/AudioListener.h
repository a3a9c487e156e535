#pragma once

#include "engine/objects/SceneObject.h"
#include "engine/objects/Scenes.h"

namespace game {

// Where sounds of the world are heard from. Only the first one counts that is active and enabled.
class AudioListener : public Component {
public:
    static AudioListener* current() {
        AudioListener* const first = Scenes::find<AudioListener>();
        if (!first || first->enabled()) return first;
        for (AudioListener* const each : Scenes::all<AudioListener>()) {
            if (each->enabled()) return each;
        }
        return nullptr;
    }
    COMPONENT
};

} // namespace game
