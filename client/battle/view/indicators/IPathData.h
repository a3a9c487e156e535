#pragma once

#include <optional>

#include "core/math/Vector3.h"

namespace game {

// Knows where the player's character should go next.
class IPathData {
public:
    virtual ~IPathData() = default;
    // Where somebody at `playerPos` has to go next; none when there is no goal. Asked with a goal it tells
    // the one after that.
    virtual std::optional<Vector3> GetNextPosition(const Vector3& playerPos) const = 0;
};

// A way to one place, which stays the same.
class GoalPathData : public IPathData {
public:
    explicit GoalPathData(const Vector3& goal) : goal_(goal) {}
    std::optional<Vector3> GetNextPosition(const Vector3&) const override { return goal_; }

private:
    const Vector3 goal_;
};

} // namespace game
