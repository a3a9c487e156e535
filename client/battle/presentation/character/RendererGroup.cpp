#include "client/battle/presentation/character/RendererGroup.h"

#include "engine/scene/Particles.h"

namespace game {

void RendererGroup::Refresh(const SceneObject& root) {
    release();
    for (Renderer* const each : root.allInTree<Renderer>()) {
        if (each->object()->get<Particles>()) continue;
        renderers_.emplace_back(each);
        looks_.push_back({each->materials, {}, each->castsShadows});
    }
    apply();
}

void RendererGroup::release() {
    for (std::size_t i = 0; i < renderers_.size(); ++i) {
        if (!renderers_[i]) continue;
        renderers_[i]->materials = looks_[i].materials;
        renderers_[i]->castsShadows = looks_[i].castsShadows;
    }
    renderers_.clear();
    looks_.clear();
}

void RendererGroup::SetAlpha(float alpha) {
    if (std::exchange(alpha_, alpha) != alpha) apply();
}
void RendererGroup::ShowShadow(bool show) {
    if (std::exchange(shadow_, show) != show) apply();
}

void RendererGroup::apply() {
    for (std::size_t i = 0; i < renderers_.size(); ++i) {
        Renderer* const renderer = renderers_[i];
        Look& look = looks_[i];
        if (!renderer) continue;
        renderer->castsShadows = shadow_ && look.castsShadows;
        renderer->materials = look.materials;
        for (std::size_t m = 0; alpha_ != 1 && m < look.materials.size(); ++m) {
            const Material* const solid = look.materials[m];
            if (m == look.clear.size()) look.clear.push_back(solid ? solid->copy() : nullptr);
            if (!solid) continue;
            Color color = solid->color();
            color.a *= alpha_;
            look.clear[m]->set(Material::mainColor, color);
            renderer->materials[m] = look.clear[m].get();
        }
    }
}

Bounds RendererGroup::CalcBoundBox() const {
    Bounds all;
    for (const auto& each : renderers_) {
        if (!each) continue;
        const Bounds own = each->bounds();
        all = all.extents == Vector3::zero ? own : all.with(own);
    }
    return all;
}

} // namespace game
