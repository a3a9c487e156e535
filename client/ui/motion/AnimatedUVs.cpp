/*
 * Lowers a texture offset each frame by rate times speed and hands it to one material of the
 * object's renderer. The offset moves on even while no enabled renderer or material is there to
 * take it.
 */
#include "client/ui/motion/AnimatedUVs.h"

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AnimatedUVs, Component, materialIndex, uvAnimationRate, textureName, speed, uvOffset, wrap)

void AnimatedUVs::onLateFrame() {
    uvOffset -= uvAnimationRate * (FrameLoop::deltaTime() * speed);
    if (wrap && uvOffset.x < 0) uvOffset.x = 1;
    if (wrap && uvOffset.y < 0) uvOffset.y = 1;

    auto* renderer = object()->get<Renderer>();
    if (!renderer || !renderer->enabled()) return;
    const auto& materials = renderer->ownMaterials();
    // A negative index turns into a huge one here, so the single size check below rejects it too.
    const auto index = static_cast<std::size_t>(materialIndex);
    Material* material = index < materials.size() ? materials[index].get() : nullptr;
    if (!material) return;
    TextureSlot slot = material->texture(textureName);
    slot.offset = uvOffset;
    material->set(textureName, slot);
}

} // namespace game
