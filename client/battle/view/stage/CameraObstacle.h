#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/scene/Material.h"

namespace game {

// Something that may stand between the camera and whom it follows: it is clear as long as it does. What is
// there from the start of a stage is looked at by itself; what comes later or moves is dynamic.
class CameraObstacle : public Component {
public:
    float radius = 3;
    float height = 3;
    bool dynamic = false;
    Vector3 offset; // of its middle from the object
    std::string transparentShader = "Transparent/Diffuse";
    float alpha = 0.2f; // how much of it is left

    Vector3 pos() const { return object()->position() + offset; }
    void setNeedAlpha(bool needAlpha) {
        if (needAlpha != inAlpha_) setAlpha(needAlpha);
    }
    void setAlpha(bool value);

    void onEnable() override;
    void onDisable() override;
    COMPONENT

private:
    bool inAlpha_ = false;
    std::vector<Ref<Material>> backupMat_;
    std::vector<std::unique_ptr<Material>> alphaMat_;
};

} // namespace game
