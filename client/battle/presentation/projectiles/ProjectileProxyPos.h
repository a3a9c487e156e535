#pragma once

#include <memory>
#include <string>

#include "data/combat/IRelativePos.h"
#include "engine/objects/SceneObject.h"

namespace game {

class IProjectileShooter;

// Where a projectile starts or arrives, as players see it: at a body or one of its bones, or at a fixed
// place. When that is gone it stays where it was last.
class ProjectileProxyPos final : public IRelativePos {
public:
    explicit ProjectileProxyPos(const Vector3& pos = {}) : offset_(pos) {}
    // firePos is "center", "bottom", "top" or a bone; empty for the right hand. The offset counts from there
    // and turns with it.
    ProjectileProxyPos(const IProjectileShooter& shooter, const std::string& firePos, const Vector3& offset);

    Vector3 getBasePos() const { return base_ ? base_->position() : Vector3::zero; } // without the offset
    Vector3 getPosition() const override;
    void addOffset(const Vector3& offset) { offset_ += offset; }
    void makeAbsolute() override;

private:
    void hangOn(const IProjectileShooter& shooter, const std::string& firePos);

    Vector3 offset_;
    Ref<SceneObject> base_; // none for a fixed place
    bool isFixed_ = true;
    mutable Vector3 last_;
};

// A place of the simulation, which knows no hills.
class ProjectilePosOnHills final : public IRelativePos {
public:
    explicit ProjectilePosOnHills(std::shared_ptr<const IRelativePos> pos) : pos_(std::move(pos)) {}
    Vector3 getPosition() const override { return pos_ ? lift(pos_->getPosition()) : fixed_; }
    void makeAbsolute() override;

    static Vector3 lift(const Vector3& pos); // as high above the hills as above the flat ground

private:
    std::shared_ptr<const IRelativePos> pos_; // null for a fixed one
    Vector3 fixed_;
};

} // namespace game
