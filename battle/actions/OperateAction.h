#pragma once

#include <cstdint>

#include "battle/actions/ActionState.h"
#include "battle/events/OperateType.h"
#include "core/containers/Maybe.h"

namespace game {

// A unit works on an object of the field. It stands still for that; a step or a mount interrupts it.
class OperateAction final : public ActionState {
public:
    using ActionState::ActionState;
    const char* Name() const override { return "OperateAction"; }

    // Whether the unit may work: not when it is dead, nor in the middle of what ends work: a warp, or a state
    // that keeps from acting.
    static bool isPossible(const Monster& unit);

    // The unit works for `duration` seconds. The quest and its task are for those who hear of it.
    void start(OperateType operateType, uint64_t entityId, float duration, int32_t questId, int32_t taskIdx);
    void stop(); // who heard of its start hears of its end, also when both come in one frame

    float GetCompletionRate() const; // from 0 to 1
    OperateType GetOperationType() const { return operateType_; }

private:
    bool OnUpdate(float deltaTime) override;
    void OnLeave() override;
    void tellEnd(bool finished);
    void doSync(ISynchronizer& s) override;

    OperateType operateType_ = OperateType::Harvest;
    Text npcId_; // travels, but no operation sets it
    float duration_ = 0;
    float remainSec_ = 0;
    uint64_t targetEntityId_ = 0;
};

} // namespace game
