#pragma once

#include <cstdint>

#include "battle/actions/ActionState.h"
#include "battle/world/NavPath.h"

namespace game {

// A unit walks back to a place and does nothing else meanwhile.
class RetreatAction final : public ActionState {
public:
    using ActionState::ActionState;
    const char* Name() const override { return "RetreatAction"; }

    void start(const Vector3& pos);
    void stop();
    bool isMoving() const { return !path_.isArrived(pathIdx_); }

private:
    bool OnUpdate(float deltaTime) override;
    void OnLeave() override;
    void doSync(ISynchronizer& s) override;

    NavPath path_;
    int32_t pathIdx_ = 0;
};

} // namespace game
