#include "client/modes/dungeons/PathPointPathData.h"

#include "core/math/PlaneGeometry.h"

namespace game {

constexpr float nearEnough = 3;

std::size_t PathPointPathData::findCurPoint(const Vector3& heroPos, std::size_t& passed) const {
    for (std::size_t i = passed + 1; i < pathPoints_.size(); ++i) {
        const Vector3& next = pathPoints_[i];
        const bool isBefore = Vector3::Dot(next - pathPoints_[passed], heroPos - next) < 0;
        if (isBefore && MathHelper::IsFarFrom(heroPos, next, nearEnough)) return i;
        passed = i;
    }
    return pathPoints_.size() - 1;
}

// A call from the very point that was given last looks ahead along the path, without the hero being there
// yet.
std::optional<Vector3> PathPointPathData::GetNextPosition(const Vector3& heroPos) const {
    if (next_ > curIdx_ && heroPos == pathPoints_[next_]) {
        std::size_t passed = next_;
        return pathPoints_[findCurPoint(heroPos, passed)];
    }
    next_ = findCurPoint(heroPos, curIdx_);
    return pathPoints_[next_];
}

} // namespace game
