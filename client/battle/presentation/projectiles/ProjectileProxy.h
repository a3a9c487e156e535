#pragma once

#include "battle/events/IWorldEventCallback.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "engine/loop/FrameOrder.h"

namespace game {

class Projectile;

// The view of an arrow, a bolt or whatever else flies from one unit to another. It must be destroyed before
// its projectile is.
class ProjectileProxy : public Component {
public:
    static ProjectileProxy* createProjectile(const Projectile& projectile, SceneObject* parent);
    const Projectile* projectile() const { return projectile_; } // none once it was destroyed
    void onFired();                                              // also for each further target of a chain
    // See IWorldEventCallback::onProjectileEvent.
    virtual void onEvent(std::string_view /*evt*/, const IWorldEventCallback::ProjectileEventArg&) {}
    void destroy(bool hit);

    int frameOrder() const override { return FrameOrder::unitViews; }
    void onFrame() override;

private:
    const Projectile* projectile_ = nullptr;
    Pooled body_;
    Vector3 lastPos_;
};

} // namespace game
