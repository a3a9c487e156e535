#pragma once

#include "client/battle/presentation/pools/Pooled.h"
#include "client/battle/presentation/projectiles/ProjectileProxy.h"

namespace game {

class GhostStormEffect;

// A ring of ghosts. The nearest one that has time strikes whom the storm attacks.
class ProjectileProxy_GhostStorm : public ProjectileProxy {
public:
    void onEvent(std::string_view evt, const IWorldEventCallback::ProjectileEventArg& arg) override;
    GhostStormEffect* findNearestGhost(const Vector3& pos) const; // none when there is no ghost
    COMPONENT

protected:
    void spawnEffect() override;
    void endEffects() override;

private:
    void spawnGhosts(int32_t num, const Vector3& centerPos);

    std::vector<Pooled> ghosts_;
};

} // namespace game
