/*
 * Loads a field's collision grid, the precomputed map that needs the grid and the path finder that
 * needs the map, each on first demand, and keeps them in the field for sharing. Each getter first
 * asks the one below it, so asking for the path finder loads the whole chain. groundLock_ guards
 * the three cached pointers.
 */
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/paths/PathFinder.h"

namespace game {

std::shared_ptr<CollisionData> FieldData::loadCollisionData(std::string_view fieldId) {
    auto grid = std::make_shared<CollisionData>();
    const bool loaded = Data::loadBinary("cab_collisiondata", std::string(fieldId) + ".bytes",
                                         [&](BinaryReader& reader) { grid->Load(reader); });
    return loaded ? grid : nullptr;
}

std::shared_ptr<const JPSPlus::PrecomputeMap> FieldData::loadPrecomputeMap(
    std::string_view fieldId, std::shared_ptr<const CollisionData> colData) {
    auto map = std::make_shared<JPSPlus::PrecomputeMap>(std::move(colData));
    // A map comes back whether or not its file loads, so a null from GetSharedPrecomputeMap means
    // that the grid is missing.
    Data::loadBinary("cab_precomputemap", std::string(fieldId) + ".bytes",
                     [&](BinaryReader& reader) { map->LoadMap(reader); });
    return map;
}

std::shared_ptr<const JPSPlus::PathFinder> FieldData::loadPathFinder(
    std::string_view fieldId, std::shared_ptr<const JPSPlus::PrecomputeMap> map) {
    return std::make_shared<JPSPlus::PathFinder>(std::string(fieldId), std::move(map));
}

std::shared_ptr<const CollisionData> FieldData::GetSharedCollisionData() const {
    const std::scoped_lock lock(groundLock_);
    // Loading under the lock keeps two threads from both reading the file. A failed load leaves
    // null here, so the next call tries again.
    if (!collision_) collision_ = loadCollisionData(id);
    return collision_;
}

std::shared_ptr<const JPSPlus::PrecomputeMap> FieldData::GetSharedPrecomputeMap() const {
    // Fetched before locking, because GetSharedCollisionData takes the same lock.
    std::shared_ptr<const CollisionData> grid = GetSharedCollisionData();
    const std::scoped_lock lock(groundLock_);
    if (!precomputeMap_ && grid) precomputeMap_ = loadPrecomputeMap(id, std::move(grid));
    return precomputeMap_;
}

std::shared_ptr<const JPSPlus::PathFinder> FieldData::GetSharedPathFinder() const {
    std::shared_ptr<const JPSPlus::PrecomputeMap> map = GetSharedPrecomputeMap();
    const std::scoped_lock lock(groundLock_);
    if (!pathFinder_ && map) pathFinder_ = loadPathFinder(id, std::move(map));
    return pathFinder_;
}

// Whoever still holds a shared pointer keeps that data; the field itself loads anew on the next
// request.
void FieldData::ClearSharedDatas() const {
    const std::scoped_lock lock(groundLock_);
    collision_ = nullptr;
    precomputeMap_ = nullptr;
    pathFinder_ = nullptr;
}

} // namespace game
