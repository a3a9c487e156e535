/*
 * Moves one dissolve value over time and writes it to the materials of each target. Messages from
 * outside either start the run, a routine that goes on frame by frame, or put the start value in
 * place without one.
 */
#include "client/battle/presentation/looks/DissolveFadeEffect.h"

#include "client/ui/rendering/RendererHelper.h"
#include "core/math/MathHelper.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(DissolveFadeEffect, Component, s, e, duration, dissolveTargets)

void DissolveFadeEffect::SetDissolved(float val) {
    for (const SceneObject* const each : dissolveTargets) {
        if (!each) continue;
        RendererHelper::ApplyMaterials(*each, [val](Material& material) { material.set("_Dissolved", val); });
    }
}

void DissolveFadeEffect::Play() {
    start(fade(s, e, duration));
}
Routine DissolveFadeEffect::fade(float from, float to, float seconds) {
    for (float elapsed = 0; elapsed < seconds; co_await nextFrame()) {
        elapsed += FrameLoop::deltaTime();
        SetDissolved(MathHelper::Lerp(from, to, elapsed / seconds));
    }
    // The last step seldom falls exactly on the end, so the end value is written once more. With a
    // duration of 0 the loop is skipped and this is the only write.
    SetDissolved(to);
}

void DissolveFadeEffect::onMessage(std::string_view name, const std::any&) {
    if (name == "Dissolve_Play") Play();
    if (name == "Dissolve_SetToStart") SetToStart();
}

} // namespace game
