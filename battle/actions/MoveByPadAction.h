#pragma once

#include <cstdint>

#include "battle/actions/ActionState.h"
#include "core/math/Vector3.h"

namespace game {

class BattleWorld;

// A unit walks in one of 16 directions (MathHelper::DirIdxToDir); -1 is none.
class MoveByPadAction final : public ActionState {
public:
    using ActionState::ActionState;
    const char* Name() const override { return "MoveByPadAction"; }

    void start(int8_t dirIdx);
    void stop();
    int8_t getMoveDir() const { return dirIdxMoving_; }

    // Where a walk of moveDist metres in a direction of length 1 ends. It slides along the walls that it
    // meets; without the switch, which is for tests by hand, it goes through them.
    static Vector3 move(float moveDist, const Vector3& pos, const Vector3& dir, const BattleWorld& world);
    static inline bool _collision = true;

    // The end of any walk: out of a wall, and all hear of it.
    static void moveStop(Monster& monster);

private:
    bool OnUpdate(float deltaTime) override;
    void OnLeave() override;
    void doSync(ISynchronizer& s) override;

    int8_t dirIdxDesired_ = 0;
    int8_t dirIdxMoving_ = 0;
};

} // namespace game
