#pragma once

#include <map>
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
    // Before parts go back to where others take them: they are solid again, and throw shadows.
    void release();
    const std::vector<Ref<Renderer>>& GetRenderers() const { return renderers_; }

    void SetAlpha(float alpha); // 1 for solid, 0 for nothing at all
    float GetAlpha() const { return alpha_; }
    void SetLightProbe(bool use);
    void ShowShadow(bool show);
    // In the world; size 0 for a model without renderers.
    Bounds CalcBoundBox() const;

private:
    void SetRenderersPropertiesAll(float alpha, bool lightProbe, bool shadow);
    void applyAlpha(Renderer& renderer, float alpha);

    std::vector<Ref<Renderer>> renderers_;
    std::map<int32_t, Ref<Shader>> shaders_; // by material id, from before it let light through
    float alpha_ = 1;
    bool lightProbe_ = true, shadow_ = true;
};

} // namespace game
