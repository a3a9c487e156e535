#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

class Camera;
class LobbyCamera;

// Where a character stands outside the game, with the camera that looks at it.
class LobbyMap : public Component {
public:
    Ref<Camera> cam;
    Ref<SceneObject> chrpivot; // for the character
    Ref<SceneObject> map;      // may be absent
    Ref<LobbyCamera> lobbycam; // the camera's; none before it was first shown

    void show(bool val);
    COMPONENT
};

} // namespace game
