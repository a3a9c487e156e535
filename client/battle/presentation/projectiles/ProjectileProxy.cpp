#include "client/battle/presentation/projectiles/ProjectileProxy.h"

#include "battle/monsters/Monster.h"
#include "battle/projectiles/Projectile.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "data/skills/SkillProjectileFireData.h"

namespace game {

ProjectileProxy* ProjectileProxy::createProjectile(const Projectile& projectile, SceneObject* parent) {
    auto* const made = SceneObject::create("projectile", parent)->add<ProjectileProxy>();
    made->projectile_ = &projectile;
    made->lastPos_ = StayOnGround::on(projectile.shooter().getPos(), 1);
    made->onFrame();
    return made;
}
void ProjectileProxy::onFired() {
    if (body_ || !projectile_) return;
    const bool isArrow = projectile_->firedata().projectileName.get().starts_with("Arrow");
    body_ = BattleResourcePool::getAvailableInstance(
        ResourcePath(isArrow ? "Effect/Arrow" : "Effect/FireBolt"), object());
}

void ProjectileProxy::onFrame() {
    if (!projectile_) return;
    const Vector3 pos = projectile_->getPos();
    const Vector3 at = StayOnGround::on(pos, std::max(pos.y, 1.0f)); // at the height of hands
    object()->setPosition(at);
    if (at != lastPos_) object()->lookAt(at + (at - lastPos_));
    lastPos_ = at;
}

void ProjectileProxy::destroy(bool) {
    projectile_ = nullptr;
    BattleResourcePool::poolResource(body_);
    object()->destroy();
}

} // namespace game
