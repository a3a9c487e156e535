/*
 * Computes where a projectile is at a time t and how long its flight takes. getPos picks a
 * straight, curved, falling or fixed course by moveType and asks for the positions it needs on
 * every call, so a flight follows ends that move. Apart from the path's own fields, the result
 * depends on the shared groundHeight, which DroppedDirect reads.
 */
#include "data/combat/MovePath.h"

#include "core/math/PlaneGeometry.h"
#include "data/combat/IRelativePos.h"
#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

Vector3 MovePath::getPos(const MovePath& path, const IRelativePos& startPos, const IRelativePos& targetPos,
                         float t, float angle) {
    const auto curved = [&](float at, float tilt) {
        return getCurvedPosition(startPos, targetPos, path.midRatio, path.midHeight, at, tilt);
    };
    switch (path.moveType) {
        case MoveType::Curved:
            return curved(t, 0);
        case MoveType::AngleCurved:
            return curved(t, angle);
        case MoveType::CurvedClamp:
            return curved(MathHelper::Clamp01(t), 0);
        case MoveType::Direct:
        case MoveType::DirectClamp:
            return getDirectPosition(startPos, targetPos, t);
        case MoveType::FixedAtTarget:
            return targetPos.getPosition();
        case MoveType::DroppedDirect: {
            Vector3 pos = getDirectPosition(startPos, targetPos, t);
            // Squaring makes the fall speed up: with midRatio 0.5, midHeight 10 and ground 0, t =
            // 0.25 gives Lerp(10, 0, 0.25) = 7.5. With a midRatio of 0 the flight is on the ground
            // from the start and the quotient goes unused.
            const float fall = t / path.midRatio;
            pos.y = t < path.midRatio ? MathHelper::Lerp(path.midHeight, groundHeight, fall * fall)
                                      : groundHeight;
            return pos;
        }
        case MoveType::FixedAtStart:
            break;
    }
    return startPos.getPosition();
}

Vector3 MovePath::getDirectPosition(const IRelativePos& s, const IRelativePos& e, float t) {
    return Vector3::Lerp(s.getPosition(), e.getPosition(), t);
}

Vector3 MovePath::getCurvedPosition(const IRelativePos& s, const IRelativePos& e, float midRatio,
                                    float midHeight, float t, float angle) {
    const Vector3 start = s.getPosition(), end = e.getPosition(), way = end - start;
    // With midRatio 0.5, a level way of 10 and midHeight 4, the untilted control point lies 5
    // along and 4 up.
    Vector3 control = start + way * midRatio;
    if (angle == 0) {
        control.y += midHeight;
    } else {
        control += MathHelper::CalcRotatedHeightVector(way, angle, midHeight);
    }
    return MathHelper::Spline(start, end, control, t);
}

float MovePath::CalcDuration(const Vector3& targetPos, const Vector3& startPos, float speed) const {
    const bool rises = moveType == MoveType::Curved || moveType == MoveType::AngleCurved;
    // The height is a rough allowance for the longer way: distance 20, height 5 and speed 10 take
    // 2.5 seconds.
    return (Vector3::Distance(startPos, targetPos) + (rises ? midHeight : 0)) / speed;
}

void MovePath::cells(CSVCells& c) {
    // An empty cell gives Direct, although a new MovePath starts as Curved.
    c(moveType, MoveType::Direct);
    c(midRatio);
    c(midHeight);
}

void MovePath::sync(ISynchronizer& s) {
    s.syncenum("moveType", moveType);
    s.sync("midRatio", midRatio);
    s.sync("midHeight", midHeight);
}

} // namespace game
