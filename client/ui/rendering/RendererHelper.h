#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/RenderTexture.h"
#include "engine/scene/Renderer.h"

// Changes the materials of whatever is drawn. Each renderer gets copies of its own first, so others that
// share a material keep theirs.
namespace game::RendererHelper {

using Renderers = std::vector<Renderer*>;
using Convert = std::function<Material*(Material* material)>; // gives the one that takes its place
using Apply = std::function<void(Material& material)>;

// These answer false when there is nothing to change, or no function for it.
bool ApplyMaterial(Renderer* renderer, const Convert& convert);
bool ApplyMaterials(const Renderers& renderers, const Convert& convert);
bool ApplyMaterials(const Renderers& renderers, const Apply& apply);
// Changes the materials of an object and all active ones below it.
bool ApplyMaterials(const SceneObject& object, const Convert& convert);
bool ApplyMaterials(const SceneObject& object, const Apply& apply);

// Replaces each renderer of one class.
template <class T, class Function>
Renderers& DoFilter(Renderers& renderers, Function function) {
    for (Renderer*& renderer : renderers) {
        if (T* found = dynamic_cast<T*>(renderer)) renderer = function(found);
    }
    return renderers;
}

// Shaders are looked for by their names again: other bundles may have come. Materials that are shared change
// for all.
void RecoveryRendererShader(const SceneObject& object);

// A target as large as the screen times the scale. None when that is no size.
std::unique_ptr<RenderTexture> CreateRenderTarget(float scale);
inline void ReleaseRenderTarget(std::unique_ptr<RenderTexture>& target) {
    target = nullptr;
}

// Draws the outline of a box in the plane of its middle, for one frame. For developers.
void DrawBounds(const Bounds& bounds, const Color& color = {1, 0, 0, 1});

} // namespace game::RendererHelper
