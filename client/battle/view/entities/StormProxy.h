#pragma once

#include "battle/entities/FieldObjectProxies.h"
#include "battle/entities/Storm.h"
#include "client/battle/view/entities/EntityView.h"

namespace game {

// Gives the model of a storm its radius.
class StormProxyEffect : public Component {
public:
    static constexpr float EffectScaleRate = 1.75f; // the radius of the model at scale 1

    Ref<SceneObject> effScalePivot;
    Color color{1, 1, 1, 0.9f}; // of its light, which one sees through

    void SetRadius(float radius);
    void onStart() override;
    COMPONENT
};

// The storm that closes in on the players: it is as wide as the entity is now.
class StormProxy : public ViewOfEntity<Storm, IStormProxy> {
public:
    static const ResourcePath resrcPath;

    static StormProxy* create(Storm& storm, WorldProxy& worldProxy);
    void Damage() override;
    void onFrame() override;

private:
    Ref<StormProxyEffect> eff_;
};

} // namespace game
