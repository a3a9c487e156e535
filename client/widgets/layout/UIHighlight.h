#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

// Marks the template of the frame.
class UIHighlightEffect : public Component {
public:
    COMPONENT
};

// A frame around something that the player should see. The object has a BoxCollider, which is as large as the
// frame will be.
class UIHighlight : public Component {
public:
    static void Set(SceneObject& src, bool on);
    COMPONENT

private:
    Ref<SceneObject> obj_;
};

} // namespace game
