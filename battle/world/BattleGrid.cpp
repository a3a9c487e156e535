#include "battle/world/BattleGrid.h"

#include "core/generic/Exception.h"
#include "core/text/Format.h"

namespace game {

BattleGrid::BattleGrid(const FieldData& fieldData, bool /*useSharedCollision*/, bool /*useSharedPathFinder*/)
    : fieldData(fieldData) {}

BattleGrid::~BattleGrid() = default;

void BattleGrid::addDynamicCollider(uint64_t id, std::shared_ptr<const IDynamicCollider> collider) {
    if (dynamicColliders_.emplace(id, std::move(collider)).second) return;
    throw ArgumentException(format("An item with the same key has already been added. Key: {0}", id));
}

void BattleGrid::removeDynamicCollider(uint64_t id) {
    dynamicColliders_.erase(id);
}

} // namespace game
