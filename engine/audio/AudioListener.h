#pragma once

#include "engine/objects/SceneObject.h"
#include "engine/objects/Scenes.h"

namespace game {

// Where sounds of the world are heard from. Only the first active one counts.
class AudioListener : public Component {
public:
    static AudioListener* current() { return Scenes::find<AudioListener>(); }
    COMPONENT
};

} // namespace game
