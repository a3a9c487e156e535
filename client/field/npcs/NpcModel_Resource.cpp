/*
 * Shows a resource that can be gathered, bright when it is ready and dull while it is in cooltime
 * or hidden. A routine checks the cooltime at once and then each second, so that it recovers
 * without a visit; setStatus and isOperatable check in between. The checks meet in
 * invalidateActivationState, which touches the looks only when the result changes.
 */
#include "client/field/npcs/NpcModel_Resource.h"

#include "client/assets/loading/AssetLoader.h"
#include "client/battle/view/BattleController.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/net/session/Session.h"
#include "client/news/HarvestManager.h"
#include "data/craft/ResourceTable.h"
#include "data/framework/Data.h"
#include "engine/assets/ObjectAsset.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(NpcModel_Resource, Component, ActiveColor, InactiveColor)

static SceneObject* makePart(const ResourcePath& path, SceneObject* parent, float angle) {
    const ObjectAsset* const source = path ? AssetLoader::LoadSceneObject(path, true, true) : nullptr;
    SceneObject* const made = source ? source->make(parent) : nullptr;
    if (!made) return nullptr;
    made->setLocalRotation(Quaternion::Euler(0, angle, 0));
    // Parts start hidden: setStatus shows the model, and activation the effect.
    made->setActive(false);
    return made;
}

NpcModel_Resource* NpcModel_Resource::Create(FieldSettingNpc* npcSetting, SceneObject* pivot,
                                             const Vector3& pos, float angle) {
    const auto point = npcSetting ? npcSetting->npcPoint : nullptr;
    const ResourceData* const row = point ? Data::ResourceTable()->Get(point->resourceId.get()) : nullptr;
    if (!row) return nullptr;
    SceneObject* const res = SceneObject::create("res", pivot);
    SceneObject* const model = makePart(row->model, res, angle);
    if (!model) {
        // The outer object exists by now and has to go too, or an empty one would stay below the
        // pivot.
        res->destroy();
        return nullptr;
    }
    res->setLocalPosition(pos);
    auto* const made = res->add<NpcModel_Resource>();
    made->npcPoint_ = point;
    made->model_ = model;
    // A row without an effect, or one that does not load, gives null here, and the resource works
    // without it.
    made->activeEff_ = makePart(row->activeEff, res, angle);
    return made;
}

// --- Whether there is something to be had ---

void NpcModel_Resource::onEnable() {
    start(refresh());
}
Routine NpcModel_Resource::refresh() {
    for (;; co_await seconds(1)) doUpdateActivation();
}

void NpcModel_Resource::doUpdateActivation() {
    // Before there are a battle and team info nothing is updated. setStatus has kept isShow_ by
    // then, so a later pass of the routine catches up.
    if (!npcPoint_ || !BattleController::instance() || !Session::getTeamInfo()) return;
    cooltimeDone_ = !HarvestManager::IsInCooltime(npcPoint_->uid());
    invalidateActivationState();
}

// Effects lend the model other materials: these are its own.
void NpcModel_Resource::prepareLooks() {
    // The group marks that this was done. The materials are gathered before it is made, and so
    // before the first effect plays.
    if (rendererEffects_ || !model_) return;
    for (Renderer* const each : model_->allInTree<Renderer>(true)) {
        const auto& own = each->ownMaterials();
        materials_.insert(materials_.end(), own.begin(), own.end());
    }
    rendererEffects_ = RendererEffectManager::CreateGroup(*model_);
}

void NpcModel_Resource::invalidateActivationState() {
    const bool activated = isShow_ && cooltimeDone_;
    // isActivated_ is empty at first and equals neither true nor false, so the first pass sets the
    // looks in either case.
    if (activated == isActivated_) return;
    isActivated_ = activated;
    if (activeEff_) activeEff_->setActive(activated);
    prepareLooks();
    for (const auto& each : materials_) {
        if (each) each->set("_TintColor", activated ? ActiveColor : InactiveColor);
    }
    constexpr const char* dull = "deactivated";
    if (activated) {
        RendererEffectManager::stop(rendererEffects_.get(), dull);
    } else {
        RendererEffectManager::play(rendererEffects_.get(), dull);
    }
}

void NpcModel_Resource::setStatus(bool show) {
    // The flag is set before the update, which reads it: hiding a ready resource also switches off
    // its effect and dulls it.
    isShow_ = show;
    if (model_) model_->setActive(show);
    doUpdateActivation();
}
bool NpcModel_Resource::isOperatable() {
    // The routine may be up to a second behind, so the cooltime is checked again before the
    // answer.
    doUpdateActivation();
    return isShow_ && isActivated_ == true;
}
bool NpcModel_Resource::raytest(const Ray& ray) const {
    return object()->active() && meetsBox(ray, object()->position(), {2, 1, 2});
}

} // namespace game
