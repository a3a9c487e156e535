/*
 * Represents a rectangle of grid cells as an entity. The full constructor converts centre and size
 * to cells once, and isInArea() converts each position it is asked about. An object made for sync
 * has no rectangle until sync() brings one; until then it contains no position and has no
 * collider.
 */
#include "battle/entities/AreaEntity.h"

#include "battle/world/BattleWorld.h"
#include "battle/world/RectBoundCollider.h"
#include "core/ids/Uid.h"
#include "sync/ISynchronizer.h"

namespace game {

AreaEntity::AreaEntity(BattleWorld& world) : Entity(world) {
    setProxy(nullProxy<IEntityProxy>());
}

AreaEntity::AreaEntity(BattleWorld& world, const Vector3& center, const Vector2& size, bool collision)
    : AreaEntity(world) {
    uid_ = Uid::genMon(Uid::Etc);
    area_ = std::make_shared<RectBoundCollider>(world.convertToGridPos(center),
                                                BattleWorld::convertToGridSize(size), false);
    collision_ = collision;
}

bool AreaEntity::isInArea(const Vector3& pos) const {
    // The test works on whole cells, so two positions in the same cell get the same answer.
    const GridPos cell = world.convertToGridPos(pos);
    return area_ && area_->isInArea(cell.X, cell.Y);
}

Vector3 AreaEntity::place() const {
    // The origin stands for "not placed", so an entity set exactly there is still shown at the
    // middle of its rectangle.
    return area_ && getPos() == Vector3::zero ? world.convertToScreenPos(area_->center) : getPos();
}

std::shared_ptr<const IDynamicCollider> AreaEntity::collider() const {
    // The rectangle exists without collision too, since isInArea() needs it; the flag alone
    // decides whether it is offered as a collider.
    return collision_ ? area_ : nullptr;
}

void AreaEntity::sync(ISynchronizer& s) {
    Entity::sync(s);
    s.sync("_uid", uid_);
    s.sync("_collision", collision_);
    s.sync("_collider", area_);
}

StartArea::StartArea(int32_t /*level*/, BattleWorld& world, const Vector3& center, const Vector2& size,
                     float /*angle*/, bool collision)
    : AreaEntity(world, center, size, collision) {}

FlagGoalArea::FlagGoalArea(int32_t /*level*/, BattleWorld& world, const Vector3& center, const Vector2& size,
                           float /*angle*/, bool collision)
    : AreaEntity(world, center, size, collision) {}

} // namespace game
