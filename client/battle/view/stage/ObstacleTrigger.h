#pragma once

#include <string>

#include "core/generic/Enum.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Makes a wall or a roof transparent while the hero is behind it. It sits on a BoxCollider that looks from
// there to him: he must be in its depth, and no farther from the middle of its back than half its width.
class ObstacleTrigger : public Component {
public:
    GAME_NESTED_ENUM(TriggerStatus, None, GoInside, Inside, GoOut)

    std::string transparentShader = "Transparent/Diffuse";
    float alpha = 0.2f;
    Ref<SceneObject> targetObject; // has a MeshRenderer

    TriggerStatus CurrentTriggerStatus() const { return status_; }
    // Heights do not matter.
    bool isInside(const Vector3& heroPos) const;

    void onFrame() override;
    COMPONENT

private:
    void setNeedAlpha(bool need) const;

    TriggerStatus status_ = TriggerStatus::None;
};

} // namespace game
