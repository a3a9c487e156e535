/*
 * Blends views by drawing cameras into a texture that lies over the screen and fades out. Show
 * makes an object of its own for this, which holds texture, canvas and routine and destroys itself
 * at the end. Cameras are lent to the texture by redirect and given back by restore, which also
 * runs when the object is destroyed early.
 */
#include "client/battle/presentation/camera/CameraBlendingTransition.h"

#include "engine/device/Screen.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(CameraBlendingTransition, Component)

void CameraBlendingTransition::Show(const std::vector<Camera*>& cameras, float blendingDuation,
                                    bool keepRenderingToRT) {
    auto* const made = SceneObject::create("CameraBlendingTransition")->add<CameraBlendingTransition>();
    made->cameras_.assign(cameras.begin(), cameras.end());
    made->showPicture();
    made->start(made->fade(blendingDuation, keepRenderingToRT));
}

void CameraBlendingTransition::showPicture() {
    const Vector2 screen(static_cast<float>(Screen::width()), static_cast<float>(Screen::height()));
    auto* const canvas = object()->add<Canvas>();
    canvas->bare();
    canvas->sortingOrder = 1;
    canvas->reference = screen;
    image_ = SceneObject::create("Image", object())->add<RawImage>();
    image_->texture = &tex_;
    image_->catchesPointer = false;
    Rect::of(*image_->object()).setSize(screen);
}

Routine CameraBlendingTransition::fade(float duration, bool keepRendering) {
    for (float elapsed = 0; elapsed < duration;) {
        // For a still picture this happens in the first pass only, and the cameras are given back
        // after that frame. While game time stands still, elapsed stays 0 and the picture is taken
        // again.
        if (elapsed == 0 || keepRendering) redirect();
        elapsed += FrameLoop::deltaTime();
        image_->color = {1, 1, 1, std::max(1 - elapsed / duration, 0.0f)};
        co_await nextFrame();
        if (!keepRendering) restore();
    }
    restore();
    object()->destroy();
}

// Has the cameras draw into the texture, but in the proportions of the screen.
void CameraBlendingTransition::redirect() {
    // Giving them back first lets the projection be read for the screen; it is then fixed before
    // the square texture becomes the target.
    restore();
    for (const auto& camera : cameras_) {
        if (!camera) continue;
        camera->setProjection(camera->projection());
        camera->target = &tex_;
    }
}

void CameraBlendingTransition::restore() {
    for (const auto& camera : cameras_) {
        // A camera that has been given another target meanwhile is left alone.
        if (!camera || camera->target != &tex_) continue;
        camera->target = nullptr;
        camera->resetProjection();
    }
}

} // namespace game
