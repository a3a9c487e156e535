#include "client/ui/rendering/RendererHelper.h"

#include "engine/device/Screen.h"

namespace game::RendererHelper {

static Renderers below(const SceneObject& object) {
    return object.allInTree<Renderer>();
}

void ApplyMaterial(Renderer& renderer, const Convert& convert) {
    renderer.ownMaterials();
    for (Ref<Material>& material : renderer.materials) material = convert(material);
}

void ApplyMaterials(const Renderers& renderers, const Convert& convert) {
    for (Renderer* renderer : renderers) ApplyMaterial(*renderer, convert);
}
void ApplyMaterials(const Renderers& renderers, const Apply& apply) {
    for (Renderer* renderer : renderers) {
        for (Material* material : renderer->ownMaterials()) {
            if (material) apply(*material);
        }
    }
}
void ApplyMaterials(const SceneObject& object, const Convert& convert) {
    ApplyMaterials(below(object), convert);
}
void ApplyMaterials(const SceneObject& object, const Apply& apply) {
    ApplyMaterials(below(object), apply);
}

void RecoveryRendererShader(const SceneObject& object) {
    for (Renderer* renderer : below(object)) {
        for (Material* material : renderer->materials) {
            if (!material || !material->shader) continue;
            if (Shader* shader = Shader::named(material->shader->name())) material->shader = shader;
        }
    }
}

std::unique_ptr<RenderTexture> CreateRenderTarget(float scale) {
    const auto pixels = [scale](int32_t side) { return static_cast<float>(side) * scale; };
    const float width = pixels(Screen::width());
    const float height = pixels(Screen::height());
    const auto isSide = [](float side) { return side >= 1 && side <= Picture::maxSide; };
    if (!isSide(width) || !isSide(height)) return nullptr;
    return std::make_unique<RenderTexture>(static_cast<int32_t>(width), static_cast<int32_t>(height));
}

} // namespace game::RendererHelper
