/*
 * Keeps the model of a storm as wide as the entity's radius by scaling a pivot inside it in each
 * frame, and tints its materials once at the start.
 */
#include "client/battle/view/entities/StormProxy.h"

#include "core/log/Logger.h"
#include "engine/scene/Renderer.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(StormProxyEffect, Component, effScalePivot, color)

void StormProxyEffect::SetRadius(float radius) {
    // A radius of 3.5 gives 3.5 / 1.75 = scale 2.
    if (effScalePivot) effScalePivot->setLocalScale(Vector3::one * (radius / EffectScaleRate));
}

void StormProxyEffect::onStart() {
    for (Renderer* const each : object()->allInTree<Renderer>()) {
        for (const auto& material : each->ownMaterials()) material->set(Material::mainColor, color);
    }
}

const ResourcePath StormProxy::resrcPath("Effect/Vexa_Final_Effect/Common/fx_pk_floor_01.prefab");

StormProxy* StormProxy::create(Storm& storm, WorldProxy& worldProxy) {
    auto* const made = make<StormProxy>("Storm", storm);
    made->init(storm, worldProxy, resrcPath);
    // The model may be missing or lack this component; eff_ then stays empty and onFrame skips the
    // scaling.
    if (made->model()) made->eff_ = made->model()->getInTree<StormProxyEffect>();
    // Sets the size at once, not only with the first regular frame.
    made->onFrame();
    return made;
}

void StormProxy::onFrame() {
    if (eff_ && entity()) eff_->SetRadius(entity()->radius());
}
void StormProxy::Damage() {
    Logger::Info("Damage by Storm");
}

} // namespace game
