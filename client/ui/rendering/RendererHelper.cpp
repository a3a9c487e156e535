/*
 * Helpers that change the materials of one renderer or of a whole object tree, look shaders up
 * again, make a render target in proportion to the screen and outline bounds. The forms of
 * ApplyMaterials narrow down to ApplyMaterial, which replaces each entry by what convert returns.
 */
#include "client/ui/rendering/RendererHelper.h"

#include <algorithm>

#include "client/ui/helpers/EngineHelper.h"
#include "engine/device/Screen.h"
#include "engine/scene/Line.h"

namespace game::RendererHelper {

static Renderers renderersBelow(const SceneObject& object) {
    return object.allInTree<Renderer>();
}

bool ApplyMaterial(Renderer* renderer, const Convert& convert) {
    if (!renderer || renderer->materials.empty() || !convert) return false;
    renderer->ownMaterials();
    // An empty entry goes to convert as well, so convert has to cope with it.
    for (Ref<Material>& material : renderer->materials) material = convert(material);
    return true;
}

bool ApplyMaterials(const Renderers& renderers, const Convert& convert) {
    // Counts instead of asking whether any succeeds, as that would stop at the first success and
    // leave the other renderers unchanged.
    return std::ranges::count_if(renderers, [&](auto* each) { return ApplyMaterial(each, convert); }) > 0;
}
bool ApplyMaterials(const Renderers& renderers, const Apply& apply) {
    // Must be asked here: the wrapper below is callable even when apply is empty, and would fail
    // only when it calls it.
    if (!apply) return false;
    const auto change = [&](Material* material) {
        if (material) apply(*material);
        return material;
    };
    // Naming the type Convert picks the overload above, which then puts the same material back.
    return ApplyMaterials(renderers, Convert(change));
}
bool ApplyMaterials(const SceneObject& object, const Convert& convert) {
    return ApplyMaterials(renderersBelow(object), convert);
}
bool ApplyMaterials(const SceneObject& object, const Apply& apply) {
    return ApplyMaterials(renderersBelow(object), apply);
}

void RecoveryRendererShader(const SceneObject& object) {
    for (Renderer* renderer : renderersBelow(object)) {
        for (Material* material : renderer->materials) {
            if (!material || !material->shader) continue;
            // Where no shader goes by that name, the material keeps the one it has.
            if (Shader* shader = Shader::named(material->shader->name())) material->shader = shader;
        }
    }
}

std::unique_ptr<RenderTexture> CreateRenderTarget(float scale) {
    const auto pixels = [scale](int32_t side) { return static_cast<float>(side) * scale; };
    const float width = pixels(Screen::width());
    const float height = pixels(Screen::height());
    // Checked before the cast, as turning a float that is out of range into an integer is
    // undefined. Half of 1920 by 1080 gives 960 by 540; a scale of 0 gives no target.
    const auto isSide = [](float side) { return side >= 1 && side <= Picture::maxSide; };
    if (!isSide(width) || !isSide(height)) return nullptr;
    return std::make_unique<RenderTexture>(static_cast<int32_t>(width), static_cast<int32_t>(height));
}

// Outlines a flat rectangle at the depth of the centre, not the whole box, with one new object for
// each edge.
void DrawBounds(const Bounds& bounds, const Color& color) {
    const Vector3 low = bounds.min(), high = bounds.max();
    const float z = bounds.center.z;
    const Vector3 left(low.x, low.y, z), right(high.x, low.y, z), top(low.x, high.y, z),
        across(high.x, high.y, z);
    for (const auto& [from, to] : {std::pair(left, right), {left, top}, {right, across}, {top, across}}) {
        auto* const line = SceneObject::create("bounds")->add<Line>();
        line->points = {from, to};
        line->startWidth = line->endWidth = 0.05f;
        line->colors = Gradient(color, color);
        // The line runs its own removal after a delay of 0, so an outline that should stay has to
        // be drawn again and again.
        line->start(EngineHelper::delayed(0, [line] { line->object()->destroy(); }));
    }
}

} // namespace game::RendererHelper
