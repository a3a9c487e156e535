/*
 * Drives up to three independent effects each frame: a turn about the object's own up axis, a
 * scrolling texture and a sheet of pictures. Scrolling and sheet both write the main texture slot
 * of the first material, each starting from the slot as it is. The sheet counts down the time of
 * one picture, then moves on, and may hide the object at its end. restart() brings turn and sheet
 * back to their beginning, which a pool needs before it lends the object again.
 */
#include "client/battle/presentation/motion/EffectCtrl.h"

#include "client/battle/presentation/pools/PooledObject.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(EffectCtrl, Component, rotationAngle, Loop, maxRotationAngle, UseUVAnimation, uvscrollMoveSpeed,
         uvscrollVertical, UseSpriteAnimation, uvsprite_X, uvsprite_Y, uvsprite_StartFrame, uvsprite_EndFrame,
         uvsprite_FrameSpeed, uvsprite_Loop, uvsprite_LastFrameView)

Material* EffectCtrl::material() const {
    Renderer* const renderer = object()->get<Renderer>();
    return renderer && renderer->material() ? renderer->ownMaterials()[0].get() : nullptr;
}

void EffectCtrl::onStart() {
    if (UseSpriteAnimation) resetSpriteAniParam();
}

void EffectCtrl::restart() {
    rotAngleTotal_ = 0;
    activateRot_ = true;
    const bool isLent = object()->get<PooledObject>(); // then the pool shows it
    // wentOff_ tells that playSprites hid the object, so one that was switched off for another
    // reason stays off.
    if (std::exchange(wentOff_, false) && !isLent) object()->setActive(true);
    if (UseSpriteAnimation) resetSpriteAniParam();
}

void EffectCtrl::onFrame() {
    const float seconds = FrameLoop::deltaTime();
    if (activateRot_) turn(seconds);
    if (UseUVAnimation) scroll(seconds);
    if (UseSpriteAnimation && !stopUVSpriteWorking_) playSprites(seconds);
}

void EffectCtrl::turn(float seconds) {
    const float step = rotationAngle * seconds;
    rotAngleTotal_ += step;
    // The test comes after the step is added, and that step is still carried out: with a limit of
    // 90, a total of 89 and a step of 2, it stops at 91.
    activateRot_ = Loop || rotAngleTotal_ <= maxRotationAngle;
    object()->setLocalRotation(object()->localRotation() * Quaternion::AngleAxis(step, Vector3::up));
}

void EffectCtrl::scroll(float seconds) {
    Material* const surface = material();
    if (!surface) return;
    float& offset = uvscrollVertical ? uvscrollOffset_.y : uvscrollOffset_.x;
    offset += uvscrollMoveSpeed * seconds;
    // A whole picture is taken off, which does not show on a repeating texture: 1.02 goes on as
    // 0.02.
    if (offset > 1) offset -= 1;
    TextureSlot slot = surface->texture();
    slot.offset = uvscrollOffset_;
    surface->set(Material::mainTexture, slot);
}

// --- Pictures of a sheet ---

static float frameTime(int32_t speed) {
    // A speed of 4 gives 0.25 seconds; zero or less counts as 1, which avoids a division by zero.
    return 1 / static_cast<float>(std::max(speed, 1));
}

void EffectCtrl::resetSpriteAniParam() {
    curFrame_ = 0;
    remainFrameTime_ = frameTime(uvsprite_FrameSpeed);
    stopUVSpriteWorking_ = false;
    setUVSprite(0);
}

void EffectCtrl::playSprites(float seconds) {
    if ((remainFrameTime_ -= seconds) > 0) return;
    // Adding instead of setting carries the overrun into the next picture, so uneven frames do not
    // slow the sheet down.
    remainFrameTime_ += frameTime(uvsprite_FrameSpeed);
    if (++curFrame_ >= uvsprite_EndFrame) {
        if (!uvsprite_Loop) {
            stopUVSpriteWorking_ = true;
            wentOff_ = !uvsprite_LastFrameView;
            if (wentOff_) object()->setActive(false);
            // Leaving before setUVSprite keeps the last picture on the surface.
            return;
        }
        curFrame_ = uvsprite_StartFrame;
    }
    setUVSprite(curFrame_);
}

void EffectCtrl::setUVSprite(int32_t frameCount) {
    Material* const surface = material();
    if (!surface || uvsprite_X <= 0 || uvsprite_Y <= 0) return;
    const int32_t tile = frameCount + uvsprite_StartFrame;
    TextureSlot slot = surface->texture();
    slot.scale = {1 / static_cast<float>(uvsprite_X), 1 / static_cast<float>(uvsprite_Y)};
    // Tiles count from the upper left, but offsets from the lower left. In a sheet of 2 by 2, tile
    // 3 has the scale 0.5 and the offset (0.5, 0), the lower right one.
    slot.offset = {slot.scale.x * static_cast<float>(tile % uvsprite_X),
                   1 - slot.scale.y - slot.scale.y * static_cast<float>(tile / uvsprite_X)};
    surface->set(Material::mainTexture, slot);
}

} // namespace game
