#pragma once

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "core/json/JsonMembers.h"
#include "core/math/Vector3.h"

namespace game {

class CSVCells;
class IRelativePos;
class ISynchronizer;

// The shape of a projectile's flight.
class MovePath {
public:
    GAME_NESTED_ENUM(MoveType, Curved, Direct, AngleCurved, FixedAtStart, FixedAtTarget, DroppedDirect,
                     CurvedClamp, DirectClamp)

    MoveType moveType = MoveType::Curved;
    // Curves bend towards a point at this part of the way, raised by this height. DroppedDirect falls from
    // this height during this part of the flight.
    float midRatio = 0;
    float midHeight = 0;
    JSON_MEMBERS(moveType, midRatio, midHeight)

    // Where DroppedDirect ends: the y of the field's centre. For all battles; a client sets it before each.
    static inline float groundHeight = 0;

    // Where a flight from start to target is at t, which goes from 0 to 1. The angle tilts an AngleCurved one
    // sideways, in degrees.
    static Vector3 getPos(const MovePath& path, const IRelativePos& startPos, const IRelativePos& targetPos,
                          float t, float angle);
    static Vector3 getDirectPosition(const IRelativePos& s, const IRelativePos& e, float t);
    // t is not held between 0 and 1.
    static Vector3 getCurvedPosition(const IRelativePos& s, const IRelativePos& e, float midRatio,
                                     float midHeight, float t, float angle);
    // Seconds for the flight. The speed is above 0.
    float CalcDuration(const Vector3& targetPos, const Vector3& startPos, float speed) const;

    // 3 cells. Direct without a type.
    void cells(CSVCells& c);

    void sync(ISynchronizer& s);

    bool operator==(const MovePath&) const = default;
};

} // namespace game
