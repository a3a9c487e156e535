#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/events/IWorldEventCallback.h"
#include "client/battle/presentation/effects/IEffectHolder.h"
#include "client/battle/presentation/looks/RendererEffectManager.h"
#include "client/battle/presentation/projectiles/FlightTurns.h"
#include "core/effects/EffectId.h"
#include "data/combat/IRelativePos.h"
#include "engine/loop/FrameOrder.h"
#include "engine/objects/SceneObject.h"

namespace game {

class IProjectileShooter;
class Projectile;
class ProjectileData;
class WorldProxy;

// The view of an arrow, a bolt or whatever else flies from one unit to another. It rides on its shooter until
// it is fired. Its looks are the effects "proxy", "trail", "explosion" and "sub" to "sub2" of its row. It
// must be destroyed before its projectile is.
class ProjectileProxy : public Component, public IEffectHolder {
public:
    // None when nobody sees the shooter.
    static ProjectileProxy* createProjectile(const WorldProxy& worldProxy, const Projectile& projectile,
                                             SceneObject* parent);
    const Projectile* projectile() const { return projectile_; } // none once it was destroyed
    void onFired();                                              // also for each further target of a chain
    // See IWorldEventCallback::onProjectileEvent.
    virtual void onEvent(std::string_view evt, const IWorldEventCallback::ProjectileEventArg& arg);
    void destroy(bool hit);

    // Before it is fired: hangs it on the point of its shooter's body that it will leave, so it turns with
    // that, at the angle of its row. Detach takes it off again.
    void Attach();
    void Detach();

    // --- As one who carries effects ---
    uint64_t starterId() const override;
    Vector3 soundPos() const override { return object()->position(); }
    bool getTrailPos(float rate, const Vector3& startPos, const Vector3& targetPos,
                     Vector3& pos) const override;
    bool getSpawnArgs(const std::string& attachto, SpawnArgs& args) override;
    void playRendererEffect(const std::string& name) override;
    void stopRendererEffect(const std::string& name) override;

    int frameOrder() const override { return FrameOrder::unitViews; }
    void onFrame() override;
    void onDestroy() override { endEffects(); }
    COMPONENT

protected:
    const ProjectileData& data() const;
    EffectId effectOf(const char* key) const;
    virtual void spawnEffect();
    virtual void endEffects();

private:
    void init(const Projectile& projectile, IProjectileShooter& shooter);
    std::shared_ptr<IRelativePos> getTempStartPos() const;
    Vector3 getPathPos(float t) const;
    float calcProxyMoveT();
    void doSpawnEffect(const EffectId& id); // one that stays with it
    void spawnExplosionEffect(const Vector3& pos) const;
    // The effects "sub" to "sub2" at a place of the world; `then` gets each as it comes, which may be later.
    using Spawned = std::function<void(SceneObject& effect)>;
    std::vector<int32_t> doSpawnSubEffects(const Vector3& pos, const Spawned& then) const;
    void spawnArrow(const Vector3& pos) const;
    void spawnMissile(const Monster& target);
    void spawnLightning(const Vector3& pos);

    bool lockRotate = false; // it looks as its shooter does, not where it flies

    const Projectile* projectile_ = nullptr;
    Ref<IProjectileShooter> shooter_;
    bool myEff_ = false; // the player cares for it
    std::shared_ptr<IRelativePos> startPos_, targetPos_;
    Ref<SceneObject> root_; // below which it was made
    std::vector<int32_t> effInstIds_;
    RendererEffectManager::Group rendererEffects_; // null before the first one
    FlightTurns turns_;
    float lastMoveT_ = -1, elapsedMoveTime_ = 0;
};

} // namespace game
