#pragma once

#include "engine/scene/Camera.h"

namespace game {

// Shows the pictures of two cameras on one screen object while one fades into the other. Animations call it.
class CrossFadeControl : public Component {
public:
    Ref<Camera> camera_1, camera_2;
    Ref<Texture> renderTexture_1, renderTexture_2; // they draw into these meanwhile
    Ref<SceneObject> screenObj;

    void OnFade_Start();
    void OnFade_End();

    void onMessage(std::string_view message, const std::any& argument) override;
    COMPONENT
};

} // namespace game
