/*
 * Decides for each obstacle whether it hides the camera's target, and makes it clear or solid.
 * Obstacles come from two lists: one is filled when a stage begins, the other by dynamic obstacles
 * as they are enabled. onLateFrame passes both to doUpdate, but only after a noticeable move or on
 * a new stage.
 */
#include "client/battle/view/stage/CameraObstacleManager.h"

#include <cmath>

#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/view/stage/CameraObstacle.h"
#include "core/math/MathHelper.h"
#include "core/math/PlaneGeometry.h"
#include "engine/objects/Scenes.h"

namespace game {

constexpr float MinPosDelta = 0.5f; // less is no move

void CameraObstacleManager::AddDynamic(CameraObstacle* obstacle) {
    dynamics_.emplace_back(obstacle);
}
void CameraObstacleManager::RemoveDynamic(CameraObstacle* obstacle) {
    std::erase_if(dynamics_, [=](const auto& each) { return each == obstacle; });
}

void CameraObstacleManager::OnBattleStageInit(const FieldData&) {
    for (CameraObstacle* each : Scenes::all<CameraObstacle>()) list_.emplace_back(each);
    isNewStage_ = true;
}

void CameraObstacleManager::onLateFrame() {
    const BattleCamera* camera = BattleCamera::instance();
    if (!camera) return;
    const Vector3 target = camera->targetPos(), pos = camera->object()->position();
    const float tangent = camera->tanTheta();
    // The last values are stored only when obstacles are looked at, so slow drift adds up until it
    // passes the limit. Without a camera this line is not reached, and isNewStage_ stays set until
    // there is one.
    if (!std::exchange(isNewStage_, false) && MathHelper::IsNear2d(target, lastCamTarget_, MinPosDelta) &&
        MathHelper::IsNear2d(pos, lastCamPos_, MinPosDelta) &&
        MathHelper::Approximately(tangent, lastCamTanTheta_, 0.1f)) {
        return;
    }
    lastCamTarget_ = target;
    lastCamPos_ = pos;
    lastCamTanTheta_ = tangent;
    for (const auto* list : {&list_, &dynamics_}) {
        for (const auto& each : *list) {
            if (each) doUpdate(target, pos, tangent, *each);
        }
    }
}

void CameraObstacleManager::doUpdate(const Vector3& camTarget, const Vector3& camPos, float camTanTheta,
                                     CameraObstacle& obstacle) {
    const Vector3 pos = obstacle.pos();
    const float reach = obstacle.radius + obstacle.height;
    bool hides = false;
    if (!MathHelper::IsFarFrom(pos, camTarget, reach)) {
        const float way = camTarget.z - pos.z;
        const float towards = std::abs(way) > 0.00001f ? std::copysign(1.0f, way) : 0;
        const float gap = camPos.z - (pos.z + towards * obstacle.radius);
        const float shadow = reach / camTanTheta;
        // The target must be beyond the obstacle's middle, the camera short of the face on the
        // target's side, and the target within the shadow. With target z 10, obstacle z 6, camera
        // z 0, radius and height 3, no offset and tangent 1: way is 4, gap -9 and shadow 6, so it
        // hides.
        hides = way * gap < 0 && !(gap >= 0 && gap < obstacle.offset.z) && way * way < shadow * shadow;
    }
    obstacle.setNeedAlpha(hides);
}

} // namespace game
