/*
 * Records how a pooled object looks when it is made, and puts that back before each new loan.
 * Saving must come before anybody changes the object, or the changes would become its initial
 * state.
 */
#include "client/battle/presentation/pools/BattleResource.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BattleResource, PooledObject)

void BattleResource::SaveInitialState() {
    // Saving again does not count the object twice, and the destructor takes off only what was
    // counted here.
    if (!std::exchange(isCounted_, true)) ++resourceCount_;
    initialLocalRotation_ = object()->localRotation();
    initialLocalScale_ = object()->localScale();
    particleStates_.clear();
    for (Particles* const each : object()->allInTree<Particles>(true)) {
        // Particles that destroyed themselves at their end would be missing at the next loan.
        each->destroyAtEnd = false;
        particleStates_.push_back({each, each->startSize, each->startSpeed});
    }
    pictures_.clear();
    for (EffectCtrl* const each : object()->allInTree<EffectCtrl>(true)) pictures_.emplace_back(each);
}

void BattleResource::RestoreInitialState() {
    // The position is not recorded: it starts at the parent's origin, and the borrower places it.
    object()->setLocalPosition({});
    object()->setLocalRotation(initialLocalRotation_);
    object()->setLocalScale(initialLocalScale_);
    for (const ParticleInitState& each : particleStates_) {
        // A part may have been destroyed during an earlier loan.
        if (!each.particle) continue;
        each.particle->startSize = each.startSize;
        each.particle->startSpeed = each.startSpeed;
    }
    for (EffectCtrl* const each : pictures_) {
        if (each) each->restart();
    }
}

BattleResource::~BattleResource() { // many were never active
    if (isCounted_) --resourceCount_;
}

} // namespace game
