/*
 * Works out where a projectile starts or arrives, either from a body and an offset that turns with
 * it or from a place of the simulation lifted onto the hills. Both kinds follow their source until
 * makeAbsolute freezes the present position.
 */
#include "client/battle/presentation/projectiles/ProjectileProxyPos.h"

#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/presentation/projectiles/IProjectileShooter.h"
#include "core/text/TextUtil.h"
#include "data/characters/ChrData.h"

namespace game {

ProjectileProxyPos::ProjectileProxyPos(const IProjectileShooter& shooter, const std::string& firePos,
                                       const Vector3& offset)
    : offset_(offset), isFixed_(false) {
    hangOn(shooter, firePos);
    getPosition(); // it may be gone before anybody asks
}

void ProjectileProxyPos::hangOn(const IProjectileShooter& shooter, const std::string& firePos) {
    Character* const body = shooter.character();
    base_ = body ? body->model.get() : shooter.rightHandBone();
    if (!body || firePos == "bottom") return;
    if (toLower(firePos) == "top") {
        // The top point of the character's data replaces the offset that was given.
        const Vec3& top = *body->chrData.topEffPos();
        offset_ = {top.x, top.y, top.z};
        return;
    }
    SceneObject* const bone = firePos.empty()       ? body->rightHandBone()
                              : firePos == "center" ? nullptr
                                                    : body->findBone(firePos);
    if (bone) {
        base_ = bone;
    } else {
        // Without a bone the model is the base, so the offset is raised: to the body's centre for
        // "center" or an unknown bone, by 0.5 for a missing right hand.
        offset_.y += firePos.empty() ? 0.5f : body->bodyCenter().y;
    }
}

Vector3 ProjectileProxyPos::getPosition() const {
    if (isFixed_) return offset_;
    if (base_) last_ = base_->position() + base_->rotation() * offset_;
    return last_;
}

void ProjectileProxyPos::makeAbsolute() {
    // Must be read before isFixed_ is set, since afterwards offset_ itself is the world position.
    offset_ = getPosition();
    isFixed_ = true;
    base_ = nullptr;
}

void ProjectilePosOnHills::makeAbsolute() {
    fixed_ = getPosition();
    pos_ = nullptr;
}
Vector3 ProjectilePosOnHills::lift(const Vector3& pos) {
    // A place 1.5 above groundHeight ends up 1.5 above the hill; one below it counts as 0.
    return StayOnGround::on(pos, std::max(pos.y - StayOnGround::groundHeight, 0.0f));
}

} // namespace game
