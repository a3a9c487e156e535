#include "client/battle/presentation/looks/MaterialAnimations.h"

#include <cmath>

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(RimAlphaPow, Component, mtl, rimCv, colorCv, dimSpeed, colorSpeed)
AUTHORED(TextureUVAni, Component, mtl, textureName, uOffset, vOffset, uSpeed, vSpeed)

void RimAlphaPow::onFrame() {
    if (!mtl) return;
    const auto part = [](float speed) {
        const double turns = FrameLoop::time() * speed;
        return static_cast<float>(turns - std::trunc(turns));
    };
    mtl->set("_Rimpow", rimCv.at(part(dimSpeed)));
    mtl->set("_Colorpow", colorCv.at(part(colorSpeed)));
}

void TextureUVAni::onFrame() {
    if (!mtl) return;
    const auto time = static_cast<float>(FrameLoop::time());
    TextureSlot slot = mtl->texture(textureName);
    slot.offset = {uOffset + time * uSpeed, vOffset + time * vSpeed};
    mtl->set(textureName, slot);
}

} // namespace game
