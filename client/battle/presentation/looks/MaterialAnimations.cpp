#include "client/battle/presentation/looks/MaterialAnimations.h"

#include <cmath>

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(RimAlphaPow, Component, mtl, rimCv, colorCv, dimSpeed, colorSpeed)
AUTHORED(TextureUVAni, Component, mtl, textureName, uOffset, vOffset, uSpeed, vSpeed)

// What is left of the turns so far. A float would soon be too coarse for all of them.
static float partOf(float speed) {
    const double turns = FrameLoop::time() * speed;
    return static_cast<float>(turns - std::trunc(turns));
}

void RimAlphaPow::onFrame() {
    if (!mtl) return;
    mtl->set("_Rimpow", rimCv.at(partOf(dimSpeed)));
    mtl->set("_Colorpow", colorCv.at(partOf(colorSpeed)));
}

void TextureUVAni::onFrame() {
    if (!mtl) return;
    TextureSlot slot = mtl->texture(textureName);
    slot.offset = {uOffset + partOf(uSpeed), vOffset + partOf(vSpeed)};
    mtl->set(textureName, slot);
}

} // namespace game
