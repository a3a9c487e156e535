#include "client/battle/presentation/looks/MaterialAnimations.h"

#include <cmath>

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(RimAlphaPow, Component, mtl, rimCv, colorCv, dimSpeed, colorSpeed)
AUTHORED(TextureUVAni, Component, mtl, textureName, uOffset, vOffset, uSpeed, vSpeed)

// How many turns there were so far, from `most` on anew: a float would soon be too coarse for all of them.
static float turnsOf(float speed, double most) {
    return static_cast<float>(std::fmod(FrameLoop::time() * speed, most));
}

void RimAlphaPow::onFrame() {
    if (!mtl) return;
    mtl->set("_Rimpow", rimCv.at(turnsOf(dimSpeed, 1)));
    mtl->set("_Colorpow", colorCv.at(turnsOf(colorSpeed, 1)));
}

void TextureUVAni::onFrame() {
    if (!mtl) return;
    TextureSlot slot = mtl->texture(textureName);
    constexpr double most = 1024; // pictures, which repeat
    slot.offset = {uOffset + turnsOf(uSpeed, most), vOffset + turnsOf(vSpeed, most)};
    mtl->set(textureName, slot);
}

} // namespace game
