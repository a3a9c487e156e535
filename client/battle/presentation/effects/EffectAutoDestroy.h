#pragma once

#include <memory>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "engine/scene/Particles.h"

namespace game {

// Watches an effect and lets its object go when its particles have ended, or some time after it was told to.
class EffectAutoDestroy {
public:
    enum class Then {
        Pool, // the object goes back to BattleResourcePool, if it comes from there
        Destroy,
        Hide // it belongs to somebody
    };

    // Begins to watch: it ends by itself.
    static std::shared_ptr<EffectAutoDestroy> Init(SceneObject* obj, Then then, bool useFadeOut = false);

    // The object's own particles decide, or the first ones below it; one without any never is.
    bool isAlive() const;
    // After so many seconds, in which it may fade out: 0 for now. True when the object is gone already, or
    // now.
    bool doDestroyResource(float destroyDelay);
    void forget() { sceneObject_ = nullptr; } // somebody else cares for it
    bool Tick();                              // false once there is nothing left to watch

private:
    SceneObject* sceneObject() const; // none once it is gone, or somebody else's
    bool updateDestroying(float deltaTime);
    void onDestroyResource();
    void applyMaterialValue(float value);

    Ref<SceneObject> sceneObject_;
    Pooled pooled_; // the same, if it is lent
    std::vector<Ref<Particles>> particles_;
    Then then_ = Then::Pool;
    bool useFadeOut_ = false;
    float destroyDelay_ = 0; // seconds; 0 while nobody has told it to go
    float destroyLeftTime_ = 0;
};

// Watches all effects that end by themselves, in the order in which they began.
class EffectAutoDestroyModule : public ModuleBase<EffectAutoDestroyModule> {
public:
    std::shared_ptr<EffectAutoDestroy> Alloc();

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
    // What they watch stays as it is: it goes with the stage.
    void OnBattleStageRelease(SceneType, const FieldData*) override { containers_.clear(); }
    void onFrame() override;

private:
    std::vector<std::shared_ptr<EffectAutoDestroy>> containers_;
};

} // namespace game
