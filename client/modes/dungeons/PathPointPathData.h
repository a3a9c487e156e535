#pragma once

#include <cstddef>
#include <vector>

#include "client/battle/view/indicators/IPathData.h"

namespace game {

// A way through points, which only leads forwards: a point counts as passed once the hero was near it or
// beyond it. It has at least one point.
class PathPointPathData : public IPathData {
public:
    explicit PathPointPathData(std::vector<Vector3> points) : pathPoints_(std::move(points)) {}

    // The last point when he has passed them all.
    std::optional<Vector3> GetNextPosition(const Vector3& heroPos) const override;

private:
    std::size_t findCurPoint(const Vector3& heroPos, std::size_t& passed) const;

    const std::vector<Vector3> pathPoints_;
    mutable std::size_t curIdx_ = 0; // the last one that he has passed
    mutable std::size_t next_ = 0;   // the one that was told last
};

} // namespace game
