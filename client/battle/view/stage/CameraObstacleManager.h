#pragma once

#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "core/math/Vector3.h"

namespace game {

class CameraObstacle;

// Lets players see through whatever hides the one that the battle's camera follows.
class CameraObstacleManager : public ModuleBase<CameraObstacleManager> {
public:
    void AddDynamic(CameraObstacle* obstacle);
    void RemoveDynamic(CameraObstacle* obstacle);
    // Clear when it stands before the target, as the camera looks along z; the tangent is that of its pitch.
    static void doUpdate(const Vector3& camTarget, const Vector3& camPos, float camTanTheta,
                         CameraObstacle& obstacle);

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
    void OnBattleStageInit(const FieldData&) override;
    void OnBattleStageRelease(SceneType, const FieldData*) override { list_.clear(); }
    int frameOrder() const override { return FrameOrder::followers; }
    void onLateFrame() override;

private:
    std::vector<Ref<CameraObstacle>> list_, dynamics_;
    // When they were looked at last.
    Vector3 lastCamTarget_, lastCamPos_;
    float lastCamTanTheta_ = 0;
    bool isNewStage_ = false; // whose obstacles nobody has looked at
};

} // namespace game
