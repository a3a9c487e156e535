/*
 * Gathers the renderers of a model and keeps transparency, light probes and shadows alike on them.
 * Refresh collects them anew and applies the stored settings, and each setter changes one setting
 * on all. applyAlpha swaps in a transparent shader and remembers the former one by material in
 * shaders_, until release puts everything back.
 */
#include "client/battle/presentation/character/RendererGroup.h"

#include "client/assets/loading/AssetLoader.h"
#include "engine/scene/Particles.h"

namespace game {

static void collect(const SceneObject& part, std::vector<Ref<Renderer>>& renderers) {
    if (part.get<Particles>()) return; // an effect, with all that hangs on it
    for (Renderer* const each : part.all<Renderer>()) renderers.emplace_back(each);
    for (const SceneObject* const child : part.children()) {
        // Hidden children are left out with all below them, so Refresh is needed once they are
        // shown.
        if (child->activeSelf()) collect(*child, renderers);
    }
}

void RendererGroup::Refresh(const SceneObject& root) {
    renderers_.clear();
    collect(root, renderers_);
    // New parts come with settings of their own, so the stored ones are applied again.
    SetRenderersPropertiesAll(alpha_, lightProbe_, shadow_);
}

void RendererGroup::release() {
    // Before the lists are cleared, as the way back needs shaders_. The stored settings stay: with
    // an alpha of 0.5 the parts leave solid, and the next Refresh applies 0.5 again.
    SetRenderersPropertiesAll(1, true, true);
    renderers_.clear();
    shaders_.clear();
}

// Skips renderers that have gone with their object.
static void SetRenderersProperty(const std::vector<Ref<Renderer>>& renderers, const auto& apply) {
    for (Renderer* const each : renderers) {
        if (each) apply(*each);
    }
}

void RendererGroup::SetRenderersPropertiesAll(float alpha, bool lightProbe, bool shadow) {
    SetRenderersProperty(renderers_, [=, this](Renderer& each) {
        each.usesLightProbes = lightProbe;
        applyAlpha(each, alpha);
        each.castsShadows = shadow;
    });
}

void RendererGroup::SetAlpha(float alpha) {
    if (std::exchange(alpha_, alpha) == alpha) return;
    SetRenderersProperty(renderers_, [=, this](Renderer& each) { applyAlpha(each, alpha); });
}
void RendererGroup::SetLightProbe(bool use) {
    if (std::exchange(lightProbe_, use) == use) return;
    SetRenderersProperty(renderers_, [use](Renderer& each) { each.usesLightProbes = use; });
}
void RendererGroup::ShowShadow(bool show) {
    if (std::exchange(shadow_, show) == show) return;
    SetRenderersProperty(renderers_, [show](Renderer& each) { each.castsShadows = show; });
}

// What it has on, and what an effect may have put aside for now.
static std::vector<Material*> materialsOf(const Renderer& renderer) {
    std::vector<Material*> all;
    for (Material* const each : renderer.materials) {
        if (each) all.push_back(each);
    }
    for (const auto& each : renderer.copies()) all.push_back(each.get());
    return all;
}

// Only a model that is seen through needs materials of its own. A solid one keeps those that it shares.
void RendererGroup::applyAlpha(Renderer& renderer, float alpha) {
    static const ResourcePath alphaShaderPath("shaders/TGP_Outline_Basic_Rim_OneLight_Alpha.shader");
    if (alpha == 1) {
        for (Material* const each : materialsOf(renderer)) {
            const auto own = shaders_.find(each->id());
            // Never made transparent, so there is nothing to restore.
            if (own == shaders_.end()) continue;
            each->shader = own->second;
            each->set("_Alpha", 1.0f);
        }
        return;
    }
    // First of all, or other models that share the materials would fade as well.
    renderer.ownMaterials();
    for (Material* const each : materialsOf(renderer)) {
        // Keeps the first entry: on the way from 0.5 to 0.3 the material already has the
        // transparent shader, which must not replace the remembered one.
        shaders_.try_emplace(each->id(), each->shader);
        each->shader = AssetLoader::LoadShader(alphaShaderPath, true);
        each->set("_Alpha", alpha);
    }
}

Bounds RendererGroup::CalcBoundBox() const {
    Bounds all;
    for (const auto& each : renderers_) {
        if (!each) continue;
        const Bounds own = each->bounds();
        // The first box is taken as it is, since joining it to the empty one would count that
        // one's point too.
        all = all.extents == Vector3::zero ? own : all.with(own);
    }
    return all;
}

} // namespace game
