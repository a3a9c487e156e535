#include "client/battle/presentation/effects/EffectAutoDestroy.h"

#include <algorithm>
#include <utility>

#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Material.h"

namespace game {

std::shared_ptr<EffectAutoDestroy> EffectAutoDestroy::Init(SceneObject* obj, Then then, bool useFadeOut) {
    auto* const module = EffectAutoDestroyModule::Instance.get();
    const auto handle = module ? module->Alloc() : std::make_shared<EffectAutoDestroy>();
    handle->sceneObject_ = obj;
    handle->pooled_ = Pooled(obj);
    handle->then_ = then;
    handle->useFadeOut_ = useFadeOut;
    for (Particles* const each : obj->allInTree<Particles>(true)) each->destroyAtEnd = false;
    Particles* const first = obj->getInTree<Particles>(); // of those that the player's graphics allow
    if (!first) return handle;
    if (!first->emits) first->loop = false; // else it would never end
    for (Particles* const each : first->object()->allInTree<Particles>(true)) {
        handle->particles_.emplace_back(each);
    }
    return handle;
}

SceneObject* EffectAutoDestroy::sceneObject() const {
    SceneObject* const object = sceneObject_;
    return then_ == Then::Pool && object && object->get<PooledObject>() && !pooled_ ? nullptr : object;
}

// Whether any particle still lives. When the effect's owner is hidden for a while, particles that repeat
// count as living: they go on when he is seen again.
bool EffectAutoDestroy::isAlive() const {
    const SceneObject* const object = sceneObject();
    if (!object) return false; // its particles may serve another effect by now
    const bool isHidden = then_ == Then::Pool && object->activeSelf() && !object->active();
    return std::ranges::any_of(particles_, [isHidden](const Particles* each) {
        return each && (each->alive(false) || (isHidden && each->loop && each->object()->activeSelf()));
    });
}

bool EffectAutoDestroy::Tick() {
    if (!sceneObject()) return false;
    if (isAlive() && updateDestroying(FrameLoop::deltaTime())) return true;
    doDestroyResource(0);
    return false;
}

bool EffectAutoDestroy::updateDestroying(float deltaTime) {
    if (destroyDelay_ == 0) return true;
    destroyLeftTime_ -= deltaTime;
    if (useFadeOut_) applyMaterialValue(destroyLeftTime_ / destroyDelay_);
    return destroyLeftTime_ > 0;
}

bool EffectAutoDestroy::doDestroyResource(float destroyDelay) {
    const SceneObject* const object = sceneObject();
    if (!object) return true;
    const bool isOff = !object->activeSelf(); // it has switched itself off, or its owner has
    if (isOff && then_ != Then::Pool) return true;
    if (destroyDelay != 0 && !isOff) {
        destroyDelay_ = destroyLeftTime_ = destroyDelay;
        return false;
    }
    onDestroyResource();
    return true;
}

void EffectAutoDestroy::onDestroyResource() {
    if (useFadeOut_ && destroyDelay_ != 0) applyMaterialValue(1); // for the next time
    SceneObject& object = *std::exchange(sceneObject_, nullptr);
    if (then_ == Then::Hide) {
        object.setActive(false);
    } else if (then_ == Then::Pool) {
        BattleResourcePool::poolResource(&object);
    } else {
        object.destroy();
    }
}

void EffectAutoDestroy::applyMaterialValue(float value) {
    for (Particles* each : sceneObject_->allInTree<Particles>(true)) {
        if (!each->materials.empty()) each->ownMaterials()[0]->set("_FadeOut", value);
    }
}

// --- The module ---

std::shared_ptr<EffectAutoDestroy> EffectAutoDestroyModule::Alloc() {
    return containers_.emplace_back(std::make_shared<EffectAutoDestroy>());
}

// Goes by index, as each step may add effects to the list.
void EffectAutoDestroyModule::onFrame() {
    for (std::size_t i = 0; i < containers_.size();) {
        const auto each = containers_[i];
        bool goesOn = false;
        FrameLoop::guarded("an effect's end", [&] { goesOn = each->Tick(); });
        if (goesOn) {
            ++i;
        } else {
            std::erase(containers_, each);
        }
    }
}

} // namespace game
