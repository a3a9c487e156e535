#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Renderer.h"

namespace game {

// All that draws a model. What is set here holds for each part of it; effects that hang on the model keep
// their own look.
class RendererGroup {
public:
    ~RendererGroup() { release(); }

    // After parts have come to the model: collects them all.
    void Refresh(const SceneObject& root);
    // Before parts go back to where others take them: they look again as they came.
    void release();
    const std::vector<Ref<Renderer>>& GetRenderers() const { return renderers_; }

    void SetAlpha(float alpha); // 1 for solid, 0 for nothing at all
    float GetAlpha() const { return alpha_; }
    void ShowShadow(bool show);
    // In the world; size 0 for a model without renderers.
    Bounds CalcBoundBox() const;

private:
    // What a part looks like without this group, and its transparent copies.
    struct Look {
        std::vector<Ref<Material>> materials;
        std::vector<std::unique_ptr<Material>> clear;
        bool castsShadows;
    };
    void apply();

    std::vector<Ref<Renderer>> renderers_;
    std::vector<Look> looks_; // one for each of them
    float alpha_ = 1;
    bool shadow_ = true;
};

} // namespace game
