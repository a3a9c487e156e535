/*
 * Turns world positions into grid cells and back, and tells whether a cell is free, from the
 * static grid and the registered colliders. The constructor takes centre, rotation and size from
 * the field, and both conversions between positions and cells rest on them. The static grid may be
 * shared with other battles, so it is copied before the first cell is blocked. Without a static
 * grid the static checks let every cell pass.
 */
#include "battle/world/BattleGrid.h"

#include "battle/world/IDynamicCollider.h"
#include "core/generic/Exception.h"
#include "core/math/MathHelper.h"
#include "core/math/ToInteger.h"
#include "core/math/Vector2.h"
#include "core/pools/ListPooled.h"
#include "core/text/Format.h"
#include "core/values/Tuple2.h"
#include "data/field/CollisionData.h"
#include "data/field/FieldData.h"
#include "data/paths/PathFinder.h"

namespace game {
namespace {

// Rounds down for negative values too; cutting off the fraction would put -0.5 and 0.5 into the
// same cell.
int32_t floorToInteger(float value) {
    return toInteger<int32_t>(std::floor(value));
}

} // namespace

BattleGrid::BattleGrid(const FieldData& fieldData, bool useSharedCollision, bool useSharedPathFinder)
    : fieldData(fieldData),
      worldCenter_(fieldData.getCenterPos().pos),
      gridWidth_(fieldData.sizex),
      gridHeight_(fieldData.sizez) {
    const float radians = fieldData.getCenterPos().rot * MathHelper::Deg2Rad;
    sine_ = MathHelper::Sin(radians);
    cosine_ = MathHelper::Cos(radians);

    const Text& id = fieldData.id;
    staticCollisionGrid_ =
        useSharedCollision ? fieldData.GetSharedCollisionData() : FieldData::loadCollisionData(id.get());
    // Has to come before the path finder, whose own copy is computed from this grid.
    if (!staticCollisionGrid_) return;
    pathFinder3_ = useSharedPathFinder
                       ? fieldData.GetSharedPathFinder()
                       : FieldData::loadPathFinder(
                             id.get(), FieldData::loadPrecomputeMap(id.get(), staticCollisionGrid_));
}

BattleGrid::~BattleGrid() = default;

GridPos BattleGrid::convertToGridPos(const Vector3& pos) const {
    // Turns the offset back by the field's rotation, then moves the origin from the centre to the
    // corner. Unrotated and 10 wide, an x offset of -0.5 gives -1 + 5 = cell 4.
    const Vector3 v = pos - worldCenter_;
    return {floorToInteger(cosine_ * v.x + sine_ * v.z) + gridWidth_ / 2,
            floorToInteger(cosine_ * v.z - sine_ * v.x) + gridHeight_ / 2};
}

Vector3 BattleGrid::convertToScreenPos(const GridPos& pos) const {
    // The half leads to the cell's middle: cell 4 of 10 gives 4 - 5 + 0.5 = -0.5. The height is
    // that of the field's centre.
    const float x = static_cast<float>(pos.X - gridWidth_ / 2) + 0.5f;
    const float z = static_cast<float>(pos.Y - gridHeight_ / 2) + 0.5f;
    return worldCenter_ + Vector3{cosine_ * x - sine_ * z, 0, cosine_ * z + sine_ * x};
}

GridPos BattleGrid::convertToGridSize(const Vector2& size) {
    return {floorToInteger(size.x), floorToInteger(size.y)};
}

bool BattleGrid::isValidGridPos(const GridPos& pos) const {
    return 0 <= pos.X && pos.X < gridWidth_ && 0 <= pos.Y && pos.Y < gridHeight_;
}

void BattleGrid::clipPosInWorld(Vector3& pos) const {
    const GridPos cell = convertToGridPos(pos);
    pos = convertToScreenPos(
        {MathHelper::Clamp(cell.X, 0, gridWidth_ - 1), MathHelper::Clamp(cell.Y, 0, gridHeight_ - 1)});
}

void BattleGrid::flipPos(Vector3& pos) const {
    pos.x = static_cast<float>(gridWidth_) - pos.x;
}

bool BattleGrid::isStaticMovable(int32_t gx, int32_t gy) const {
    return !staticCollisionGrid_ || staticCollisionGrid_->isMovable(gx, gy);
}

bool BattleGrid::isDynamicMovable(int32_t gx, int32_t gy) const {
    for (const auto& [id, collider] : dynamicColliders_) {
        if (!collider->isMovable(gx, gy)) return false;
    }
    return true;
}

uint8_t BattleGrid::getStaticCollision(int32_t x, int32_t y) const {
    return staticCollisionGrid_ ? staticCollisionGrid_->getData(x, y) : CollisionData::Movable;
}

bool BattleGrid::Unclosed(int32_t gx, int32_t gy) const {
    constexpr int32_t depth = 5;
    ListPooled<Tuple2> history;
    return !staticCollisionGrid_ || staticCollisionGrid_->Unclosed(gx, gy, *history, depth);
}

bool BattleGrid::Unclosed(const Vector3& worldPos) const {
    const GridPos cell = convertToGridPos(worldPos);
    return Unclosed(cell.X, cell.Y);
}

void BattleGrid::addDynamicCollider(uint64_t id, std::shared_ptr<const IDynamicCollider> collider) {
    if (dynamicColliders_.emplace(id, std::move(collider)).second) return;
    throw ArgumentException(format("An item with the same key has already been added. Key: {0}", id));
}

void BattleGrid::removeDynamicCollider(uint64_t id) {
    dynamicColliders_.erase(id);
}

void BattleGrid::addStaticCollider(const GridPos& gridPos) {
    if (!staticCollisionGrid_) return;
    // Copies on the first change only. Both pointers then share the copy, so later blocks are
    // written directly and seen by the checks.
    if (!ownGrid_) staticCollisionGrid_ = ownGrid_ = std::make_shared<CollisionData>(*staticCollisionGrid_);
    ownGrid_->setData(gridPos.X, gridPos.Y, CollisionData::Blocked);
}

void BattleGrid::setStaticCollisionData(std::shared_ptr<const CollisionData> grid) {
    staticCollisionGrid_ = std::move(grid);
    // Otherwise the next blocked cell would go into the old copy, which the checks no longer read.
    ownGrid_ = nullptr;
}

} // namespace game
