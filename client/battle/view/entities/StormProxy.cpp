#include "client/battle/view/entities/StormProxy.h"

#include "core/log/Logger.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(StormProxyEffect, Component, effScalePivot)

void StormProxyEffect::SetRadius(float radius) {
    if (effScalePivot) effScalePivot->setLocalScale(Vector3::one * (radius / EffectScaleRate));
}

const ResourcePath StormProxy::resrcPath("Effect/Vexa_Final_Effect/Common/fx_pk_floor_01.prefab");

StormProxy* StormProxy::create(Storm& storm, WorldProxy& worldProxy) {
    auto* const made = make<StormProxy>("Storm", storm);
    made->init(storm, worldProxy, resrcPath);
    if (made->model()) made->eff_ = made->model()->getInTree<StormProxyEffect>();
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
