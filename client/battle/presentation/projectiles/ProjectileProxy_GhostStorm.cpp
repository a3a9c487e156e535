/*
 * Sets a ring of ghosts around the projectile and sends one of them at the target whenever an
 * "attack" event comes in. spawnEffect fills ghosts_ from the resource pool, onEvent lets
 * findNearestGhost choose from that list, and endEffects gives the instances back. ghosts_ is thus
 * both the choice for an attack and the sign that the ring already stands.
 */
#include "client/battle/presentation/projectiles/ProjectileProxy_GhostStorm.h"

#include "battle/monsters/Monster.h"
#include "client/battle/presentation/effects/EffectTable.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/presentation/projectiles/GhostStormEffect.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "core/math/PlaneGeometry.h"
#include "data/skills/projectiles/ProjectileData.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ProjectileProxy_GhostStorm, ProjectileProxy)

void ProjectileProxy_GhostStorm::spawnEffect() {
    // A second call while the ring stands does nothing. endEffects empties the list, after which
    // the ring can be set again.
    if (ghosts_.empty()) spawnGhosts(data().ext_GhostStorm->ghostNum, object()->position());
}

void ProjectileProxy_GhostStorm::spawnGhosts(int32_t num, const Vector3& centerPos) {
    const EffectData* const looks = EffectTable::findEffectData(effectOf("sub"));
    if (!looks) return;
    for (int32_t i = 0; i < num; ++i) {
        const Vector3 outwards = Vector3::forward * data().ext_GhostStorm->radius;
        // The circle is shared out evenly: with num 4 the ghosts stand at 0, 90, 180 and 270
        // degrees. With num 0 the loop does not run, so nothing is divided by zero.
        const Vector3 place = centerPos + MathHelper::RotateVector(outwards, 360 * static_cast<float>(i) /
                                                                                 static_cast<float>(num));
        const Pooled ghost = BattleResourcePool::getAvailableInstance(looks->eff, object());
        // Ghosts placed so far are in ghosts_ already, so a ring cut short still attacks and is
        // given back.
        if (!ghost) return;
        ghost->setLocalRotation(Quaternion::Euler(looks->rot.x, looks->rot.y, looks->rot.z));
        ghost->setLocalScale(looks->scale);
        ghost->setPosition(place);
        ghosts_.push_back(ghost);
    }
}

void ProjectileProxy_GhostStorm::endEffects() {
    for (Pooled& ghost : ghosts_) BattleResourcePool::poolResource(ghost);
    // Entries left here would make spawnEffect take the ring for standing, and attacks would go to
    // ghosts that are back in the pool.
    ghosts_.clear();
    ProjectileProxy::endEffects();
}

GhostStormEffect* ProjectileProxy_GhostStorm::findNearestGhost(const Vector3& pos) const {
    // One pass keeps two candidates, and a free ghost wins even when it is farther away: with a
    // busy one at distance 1 and a free one at 5, the free one goes. The nearest busy one is taken
    // when none is free.
    GhostStormEffect *nearest = nullptr, *nearestFree = nullptr;
    const auto isNearer = [&](const GhostStormEffect& ghost, const GhostStormEffect* than) {
        return !than || MathHelper::CalcDist2DSq(ghost.position(), pos) <
                            MathHelper::CalcDist2DSq(than->position(), pos);
    };
    for (const Pooled& each : ghosts_) {
        auto* const ghost = each ? each->get<GhostStormEffect>() : nullptr;
        if (!ghost) continue;
        if (isNearer(*ghost, nearest)) nearest = ghost;
        if (!ghost->attacking() && isNearer(*ghost, nearestFree)) nearestFree = ghost;
    }
    return nearestFree ? nearestFree : nearest;
}

void ProjectileProxy_GhostStorm::onEvent(std::string_view evt,
                                         const IWorldEventCallback::ProjectileEventArg& arg) {
    // "stop" ends here and does not reach the base class; other events are passed on to it.
    if (evt != "attack") return evt == "stop" ? void() : ProjectileProxy::onEvent(evt, arg);
    Monster* const* const target = std::get_if<Monster*>(&arg);
    const WorldProxy* const worldProxy = WorldProxy::instance();
    if (!target || !*target || !worldProxy) return;
    const Combatant* const view = worldProxy->findCombatant(**target);
    GhostStormEffect* const ghost = findNearestGhost((*target)->getPos());
    if (view && ghost) ghost->attack(*view);
}

} // namespace game
