#pragma once

#include <string>

#include "core/generic/Enum.h"
#include "core/math/Vector2.h"
#include "engine/objects/SceneObject.h"

namespace game {

class Combatant;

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
    void UpdateBoxCollider(); // looks where the hero is now
    void setNeedAlpha(bool need) const;
    // The distance from a point to the line between two others, and the place there that is nearest to it.
    static double FindDistanceToSegment(Vector2 point, Vector2 p1, Vector2 p2, Vector2& closest);

    void onFrame() override { UpdateBoxCollider(); }
    COMPONENT

private:
    void OnCustomTriggerEnter(const Combatant& hero) const;
    void OnCustomTriggerExit(const Combatant& hero) const;

    TriggerStatus status_ = TriggerStatus::None;
};

} // namespace game
