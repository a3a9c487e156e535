#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <span>
#include <vector>

#include "core/generic/Enum.h"
#include "core/ids/GridPos.h"
#include "core/math/Vector3.h"

namespace game {

class CollisionData;
class FieldData;
class IDynamicCollider;
struct Vector2;

namespace JPSPlus {
class PathFinder;
}

// The ground of a battle: a grid of one cell for each metre, turned and centred like its field, and all rules
// of movement on it. A cell can be walked on when the field's own grid and the colliders of all entities
// allow it. Without a grid of its own a field is free everywhere.
class BattleGrid {
public:
    static constexpr int32_t gridCountPerMeter = 1;
    static constexpr float gridSize = 1;

    // The field must outlive the battle. Battles share its grid and each thread's path finder, unless they
    // ask for their own.
    BattleGrid(const FieldData& fieldData, bool useSharedCollision, bool useSharedPathFinder);
    BattleGrid(const BattleGrid&) = delete;
    BattleGrid& operator=(const BattleGrid&) = delete;
    ~BattleGrid();

    const FieldData& fieldData;

    // --- Cells and positions ---

    int32_t getGridWidth() const { return gridWidth_; }
    int32_t getGridHeight() const { return gridHeight_; }
    Vector3 getWorldCenter() const { return worldCenter_; }
    float getGroundHeight() const { return worldCenter_.y; }

    GridPos convertToGridPos(const Vector3& pos) const;
    Vector3 convertToScreenPos(const GridPos& pos) const; // the cell's centre
    static GridPos convertToGridSize(const Vector2& size);
    static Vector3 alignToGridPos(const Vector3& pos) { return pos; }
    bool isValidGridPos(const GridPos& pos) const;
    bool isValidPosInWorld(const Vector3& pos) const { return isValidGridPos(convertToGridPos(pos)); }
    // Moves it to the centre of the nearest cell, also when it is inside.
    void clipPosInWorld(Vector3& pos) const;
    // Mirrors x.
    void flipPos(Vector3& pos) const;

    // --- What can be walked on ---

    bool isMovable(int32_t gx, int32_t gy) const {
        return isStaticMovable(gx, gy) && isDynamicMovable(gx, gy);
    }
    bool isMovable(const GridPos& gpos) const { return isMovable(gpos.X, gpos.Y); }
    bool isMovable(const Vector3& pos) const { return isMovable(convertToGridPos(pos)); }
    bool isStaticMovable(int32_t gx, int32_t gy) const;
    bool isDynamicMovable(int32_t gx, int32_t gy) const;
    uint8_t getStaticCollision(int32_t x, int32_t y) const;
    // Whether the cell is more than a small pocket in walls.
    bool Unclosed(int32_t gx, int32_t gy) const;
    bool Unclosed(const Vector3& worldPos) const;

    // The world does this for its entities. An id that is there already throws.
    void addDynamicCollider(uint64_t id, std::shared_ptr<const IDynamicCollider> collider);
    void removeDynamicCollider(uint64_t id);
    // Blocks a cell for this battle alone.
    void addStaticCollider(const GridPos& gridPos);
    void setStaticCollisionData(std::shared_ptr<const CollisionData> grid);

    // --- Straight lines ---

    using CellCallback = std::function<void(const GridPos&)>;
    using CellPredicate = std::function<bool(int32_t gx, int32_t gy)>;

    // Whether all cells from s to e are free. A diagonal step needs both cells beside it. `collided` is the
    // last free cell, s when that is blocked itself.
    bool getEndOfMovablePos(const GridPos& s, const GridPos& e, GridPos& collided,
                            const CellCallback& checkedPosCallback = {}) const;
    bool getEndOfMovablePos(const GridPos& s, const GridPos& e) const;
    Vector3 getEndOfMovablePos(const Vector3& from, const Vector3& to) const;
    // The target when the way is free, else the centre of the last free cell.
    Vector3 getCollidingPos(const Vector3& from, const Vector3& target) const;

    // Looks for a free cell from s towards e: false when there is one, which is `emptyPos`, and otherwise
    // true with `emptyPos` at e. Cells outside the field's grid are never free.
    bool getNearestMovablePosFromImmovable(const GridPos& s, const GridPos& e, GridPos& emptyPos,
                                           const CellPredicate& movable) const;
    bool getNearestMovablePosFromImmovable(const GridPos& s, const GridPos& e, GridPos& emptyPos) const;
    // Looks from a blocked cell towards the middle of the field, and passes over small pockets: true when it
    // had to look and found one. A free cell gives itself and false.
    bool getNearestMovablePosFromImmovable(const GridPos& pos, GridPos& emptyPos) const;
    // The nearest free place towards the hero.
    Vector3 getNearestMovablePosFromImmovable(const Vector3& worldPos, const Vector3& heroPos) const;
    // The nearest free place towards the middle of the field, or worldPos.
    Vector3 getNearestMovablePosFromImmovable(const Vector3& worldPos) const;

    // Where a step from pos to newpos ends when newpos is blocked: along the wall.
    Vector3 getSlidedPos(const Vector3& pos, const Vector3& newpos) const;
    // The centre of the nearest free cell around that of pos, or pos.
    Vector3 getSlidedStop(const Vector3& pos) const;

    // Where a walk of moveDist metres in a direction of length 1 ends. It slides along the walls that it
    // meets.
    Vector3 walk(Vector3 pos, const Vector3& dir, float moveDist) const;

    // The cell and those up to radius - 1 steps away, the nearest first. Some may lie outside the grid.
    static void getGridPosList(std::vector<GridPos>& result, const GridPos& gridPos, float radius);

    // --- Walking paths ---

    GAME_NESTED_ENUM(DebugPathType, Normal, MakingOptimal, Beautified)
    using PathCallback = std::function<void(const std::vector<GridPos>& cells, DebugPathType type)>;

    // The way points from start to the target, which is the last one; `beautified` leaves out those that are
    // not needed. False, and the result untouched, when no way leads there.
    bool buildPath3(const Vector3& start, const Vector3& target, std::vector<Vector3>& result,
                    bool beautified, const PathCallback& debugCallback = {}, bool failedLog = false) const;
    // The steps of that search, on the corners of a path between s and e.
    void buildOptimalPath(const GridPos& s, const GridPos& e, std::vector<GridPos>& nodes,
                          const PathCallback& debugCallback) const;
    void beautifyNodes(const Vector3& target, std::vector<GridPos>& nodes,
                       std::vector<Vector3>& result) const;
    static float calcPathDist(const GridPos& s, const GridPos& e, const std::vector<GridPos>& nodes);
    // Whether no step leads away from e.
    static bool checkPathDirection(const GridPos& s, const GridPos& e, const std::vector<GridPos>& nodes);

    // Null without a grid.
    const JPSPlus::PathFinder* PathFinder() const { return pathFinder3_.get(); }
    // How far the path finder can jump from a cell in each of the eight directions.
    std::span<const int16_t> getStaticDistances(int32_t x, int32_t y) const;

private:
    bool findPath(const GridPos& s, const GridPos& g, std::vector<GridPos>& nodes) const;

    Vector3 worldCenter_;
    float sine_ = 0; // of the field's rotation
    float cosine_ = 1;
    int32_t gridWidth_;
    int32_t gridHeight_;
    std::shared_ptr<const CollisionData> staticCollisionGrid_; // null for none
    std::shared_ptr<CollisionData> ownGrid_; // the same one, once this battle has changed it
    std::shared_ptr<const JPSPlus::PathFinder> pathFinder3_;
    std::map<uint64_t, std::shared_ptr<const IDynamicCollider>> dynamicColliders_;
};

} // namespace game
