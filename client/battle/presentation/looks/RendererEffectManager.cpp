/*
 * Loads the renderer effects, builds a group of targets for each model that asks, and steps the
 * groups that have something running. A play call finds the effect by name, hands it to the group
 * and enters the group in the update list; the frame step ticks it there and drops it once it is
 * idle or gone. The names of the moved properties are gathered at loading and given to each new
 * group, so loading has to come before the groups are made.
 */
#include "client/battle/presentation/looks/RendererEffectManager.h"

#include <algorithm>

#include "client/assets/bundles/AssetBundleModule.h"
#include "client/battle/presentation/character/RendererGroup.h"
#include "engine/assets/Assets.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Particles.h"

namespace game {

// --- The effects ---

static std::vector<RendererEffect*> loadEffects() {
    IAssetBundleManager* const bundles =
        AssetBundleModule::Instance ? AssetBundleModule::Instance->GetBundleMgr() : nullptr;
    // A loaded bundle goes first; without one the effects come from the general store.
    Bundle* const own = bundles ? bundles->GetLoadedAssetBundle("renderereffects") : nullptr;
    if (own) return own->loadAll<RendererEffect>("assets/data/RendererEffects");
    return Assets::store().loadAll<RendererEffect>("RendererEffects");
}

static void addOnce(std::vector<std::string>& names, const std::string& name) {
    if (std::ranges::find(names, name) == names.end()) names.push_back(name);
}

Routine RendererEffectManager::DoInit(TaskToken) {
    for (RendererEffect* const each : loadEffects()) {
        effects_.emplace_back(each);
        // A target records the starting values of just these names. An effect whose property were
        // missing here could neither move it nor have it put back.
        for (const auto& animation : each->anims) addOnce(properties_.floatNames, animation.propName);
        for (const auto& animation : each->colors) addOnce(properties_.colorNames, animation.propName);
    }
    co_return;
}

const RendererEffect* RendererEffectManager::load(const std::string& name) const {
    const auto found = std::ranges::find_if(
        effects_, [&](const RendererEffect* each) { return each && each->name() == name; });
    return found == effects_.end() ? nullptr : found->get();
}

// --- The models ---

RendererEffectManager::Group RendererEffectManager::CreateGroup(const std::vector<Ref<Renderer>>& renderers) {
    if (!Instance) return nullptr;
    std::vector<RendererEffectTarget> targets;
    for (Renderer* const each : renderers) {
        // Empty references are left out, so a group may have no targets and is still a group.
        if (each) targets.emplace_back(*each, Instance->properties_);
    }
    return std::make_unique<RendererEffectTargetGroup>(std::move(targets));
}
RendererEffectManager::Group RendererEffectManager::CreateGroup(const RendererGroup& renderers) {
    return CreateGroup(renderers.GetRenderers());
}
RendererEffectManager::Group RendererEffectManager::CreateGroup(const SceneObject& object) {
    std::vector<Ref<Renderer>> renderers;
    for (Renderer* const each : object.allInTree<Renderer>(true)) {
        if (!each->object()->get<Particles>()) renderers.emplace_back(each);
    }
    return CreateGroup(renderers);
}

void RendererEffectManager::play(RendererEffectTargetGroup* targetGroup, const std::string& name,
                                 const std::string& shaderKeyword) {
    const RendererEffect* const eff = Instance && targetGroup ? Instance->load(name) : nullptr;
    if (!eff) return;
    targetGroup->Play(*eff, shaderKeyword);
    auto& running = Instance->updateList_;
    const auto isIt = [&](const RendererEffectTargetGroup* each) { return each == targetGroup; };
    // A group that stood here twice would be ticked twice a frame, and its effects would run at
    // double speed.
    if (std::ranges::none_of(running, isIt)) running.emplace_back(targetGroup);
}
void RendererEffectManager::stop(RendererEffectTargetGroup* targetGroup, const std::string& name,
                                 const std::string& shaderKeyword) {
    // This only marks the effects. The group stays in the update list, since the next ticks have
    // to clean up and restore the looks.
    if (targetGroup) targetGroup->Stop(name, shaderKeyword);
}

void RendererEffectManager::onFrame() {
    // The test does the work: asking whether a group may go is what moves it on. A group dropped
    // as idle comes back with its next play.
    std::erase_if(updateList_, [](RendererEffectTargetGroup* each) {
        return !each || !each->Tick(FrameLoop::deltaTime());
    });
}

} // namespace game
