#pragma once

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "core/json/JsonMembers.h"

namespace game {

class CSVCells;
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

    // 3 cells. Direct without a type.
    void cells(CSVCells& c);

    void sync(ISynchronizer& s);

    bool operator==(const MovePath&) const = default;
};

} // namespace game
