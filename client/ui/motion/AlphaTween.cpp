/*
 * Fades the graphics of its tree from s to e over time. Play() or an enabling with autoPlay starts
 * the clock, onFrame() advances it, and apply() turns it into an alpha or ends the fade.
 */
#include "client/ui/motion/AlphaTween.h"

#include <utility>

#include "client/ui/motion/Repeat.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AlphaTween, Component, s, e, duration, startDelay, easeType, style, autoPlay, deactivateObject)

void AlphaTween::Play(std::function<void()> callback) {
    elapsed = 0;
    updating = true;
    apply();
    this->callback = std::move(callback);
}

void AlphaTween::Reset() {
    elapsed = 0;
    updating = false;
    show(s);
}

void AlphaTween::setPauseAt(float time) {
    // The time includes the start delay: with a delay of 1, a value of 1.5 stops half a second
    // into the fade.
    elapsed = time;
    apply();
    updating = false;
}

void AlphaTween::apply() {
    const float time = elapsed - startDelay;
    if (!Repeat::isOver(style, time, duration)) {
        const float way = EaseValue::GetEaseVal(Repeat::progress(style, time, duration), easeType, false);
        // Clamped so that easing which overshoots stays between s and e. Half way from 1 to 0.2
        // gives 0.6.
        return show(s + (e - s) * MathHelper::Clamp01(way));
    }
    show(e);
    if (deactivateObject) {
        object()->setActive(false);
    } else {
        updating = false;
    }
    // A copy, since replacing the member would otherwise destroy the function while it runs.
    const auto call = callback; // it may begin another fade
    if (call) call();
}

void AlphaTween::onEnable() {
    if (!autoPlay) return;
    elapsed = 0;
    updating = true;
    apply();
}

void AlphaTween::onFrame() {
    if (!updating) return;
    elapsed += FrameLoop::deltaTime();
    apply();
}

void AlphaTween::collect() {
    collected_ = true;
    for (Graphic* graphic : object()->allInTree<Graphic>(true)) {
        const auto* own = graphic->object()->get<AlphaTween>();
        // A graphic with a tween of its own is left to that one.
        if (!own || own == this) graphics_.push_back({graphic, graphic->color});
    }
}

void AlphaTween::show(float alpha) {
    if (!collected_) collect();
    for (const Faded& faded : graphics_) {
        if (!faded.graphic) continue;
        // Starts from the colour first collected, so fades do not add up: an alpha of 0.5 faded by
        // 0.5 stays 0.25 however often this runs.
        faded.graphic->color = faded.color;
        faded.graphic->color.a *= alpha;
    }
}

} // namespace game
