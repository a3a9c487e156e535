#pragma once

#include "engine/animation/Timeline.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Lighting.h"

namespace game {

// The place where a ModelViewer puts its model. A scene may have one in front of its own camera; the others
// are made from Ui/ModelViewerHelper, far from everything else, and have cameras of their own.
class ModelViewerHelper : public Component {
public:
    Ref<SceneObject> modelPos; // turned as the player has turned it
    Ref<Camera> viewerCamera;
    Ref<Timeline> director; // for windows to play; may be absent
    Lighting light;         // in which that camera sees the model

    void onEnable() override;
    COMPONENT

private:
    Lighting sceneLight_;
};

} // namespace game
