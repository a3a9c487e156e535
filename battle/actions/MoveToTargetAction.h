#pragma once

#include <cstdint>

#include "battle/actions/ActionState.h"
#include "battle/skills/SkillTarget.h"
#include "battle/world/NavPath.h"

namespace game {

// A unit walks along a path until it is near enough to a target. One without a path ends at once.
class MoveToTargetAction final : public ActionState {
public:
    using ActionState::ActionState;
    const char* Name() const override { return "MoveToTargetAction"; }

    // Up to that distance. The path is copied and may be null.
    void start(float dist, const SkillTarget& target, const NavPath* path);
    void stop(); // it does not arrive

    bool isMoving() const { return IsActive() && !path_.isArrived(pathIdx_); }
    const SkillTarget& getTarget() const { return target_; }
    const NavPath& getPath() const { return path_; }
    int32_t getPathIdx() const { return pathIdx_; }
    float getMoveToDist() const { return moveToDist_; }
    float getRemainDist() const; // to the target itself, on the ground

private:
    bool OnUpdate(float deltaTime) override;
    void OnLeave() override;
    void doSync(ISynchronizer& s) override;

    SkillTarget target_;
    NavPath path_;
    int32_t pathIdx_ = 0;
    float moveToDist_ = 0;
};

} // namespace game
