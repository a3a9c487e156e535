#pragma once

#include <cstdint>
#include <vector>

#include "core/math/Vector3.h"
#include "sync/ISyncObject.h"

namespace game {

class BattleWorld;
class Monster;

// A short way for a unit to walk. The walker keeps the index of the way point that it goes to.
class NavPath : public ISyncObjectNullable {
public:
    static constexpr int32_t MaxPathNodeCount = 5;

    std::vector<Vector3> paths; // the way points
    const std::vector<Vector3>& Paths() const { return paths; }

    // The first way points to the target, at the height of the start. False, and an empty path, when no way
    // leads there.
    bool build(const BattleWorld& world, const Vector3& spos, const Vector3& tarpos);
    static NavPath buildPath(const BattleWorld& world, const Vector3& spos, const Vector3& tarpos);
    // A copy; empty for null.
    void SetFrom(const NavPath* src);
    // Leads to a random place so far from the unit.
    void setAround(const Vector3& curpos, const Monster& monster, float range);
    void clear() { paths.clear(); }

    bool isNull() const { return paths.empty(); }
    bool isArrived(int32_t pathIdx) const { return pathIdx >= static_cast<int32_t>(paths.size()); }
    // The last way point. Throws "List is empty".
    Vector3 target() const;

    // Where a walk of moveDist metres leads from curPos. Moves the index on past the way points that it
    // reached.
    Vector3 move(float moveDist, Vector3 curPos, int32_t& curIdxInPath, const BattleWorld& world) const;

    void sync(ISynchronizer& s) override;
};

} // namespace game
