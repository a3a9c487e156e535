/*
 * Puts a picture behind a window and sizes it, either to cover the layer or, with line effects, to
 * the parent's width. Set also leaves a callback with ScreenFit that runs it again with the same
 * picture.
 */
#include "client/ui/windows/BGLayer.h"

#include <algorithm>

#include "client/ui/display/ScreenFit.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(BGLayer, Component, img, optional(cam), lineEffects, shouldShowLineEffectSprites)

void BGLayer::Set(Texture* sprite) {
    if (cam) cam->object()->setActive(sprite);
    object()->setActive(sprite);
    if (!sprite) return;
    img->picture = sprite;
    // Set would show the layer again, so a hidden one is left alone.
    img->object()->need<ScreenFit>().fit = [layer = Ref(this)] {
        if (layer && layer->object()->activeSelf()) layer->Set(layer->img->picture);
    };
    const bool lines = std::ranges::count(shouldShowLineEffectSprites, sprite->name()) > 0;
    for (const auto& each : lineEffects) {
        if (each) each->setActive(lines);
    }
    Rect& rect = Rect::of(*img->object());
    if (lines) {
        rect.setSize({Rect::of(*img->object()->parent()).size().x, rect.size().y});
    } else {
        fit(*sprite);
    }
}

void BGLayer::fit(const Texture& sprite) {
    if (sprite.width() <= 0 || sprite.height() <= 0) return;
    const Vector2 picture(sprite.width(), sprite.height());
    const Vector2 layer = Rect::of(*object()).size();
    // The larger ratio covers both sides: a 1000x500 picture on a 1000x1000 layer grows by 2 to
    // 2000x1000.
    Rect::of(*img->object()).setSize(picture * std::max(layer.x / picture.x, layer.y / picture.y));
}

} // namespace game
