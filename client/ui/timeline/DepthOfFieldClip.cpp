/*
 * Carries depth of field settings from a clip to a component and from there to the camera's post
 * effects. Apply only stores the values in the component; the camera gets them from Submit, which
 * Click(true) runs when the clip begins.
 */
#include "client/ui/timeline/DepthOfFieldClip.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(DepthOfFieldComponent, Component, playOnDemand, focusDistance, aperture, focalLength, kernelSize)
AUTHORED(DepthOfFieldClip, TimelineClip, optional(module), focusDistance, aperture, focalLength, kernelSize)

// --- The camera ---

void DepthOfFieldComponent::Apply(float newFocusDistance, float newAperture, float newFocalLength,
                                  PostEffects::Kernel newKernelSize) {
    focusDistance = newFocusDistance;
    aperture = newAperture;
    focalLength = newFocalLength;
    kernelSize = newKernelSize;
}

void DepthOfFieldComponent::Submit() {
    if (!camera()) return;
    PostEffects& effects = camera()->effects;
    effects.depthOfField = true;
    effects.focusDistance = focusDistance;
    effects.aperture = aperture;
    effects.focalLength = focalLength;
    effects.kernelSize = kernelSize;
}

// Turning it off leaves depthOfField and its values set in the camera's effects and changes only
// their common switch. Turning it on submits first, so the effects start with the present values.
void DepthOfFieldComponent::Click(bool on) {
    if (on) Submit();
    if (camera()) camera()->effects.on = on;
}

void DepthOfFieldComponent::onEnable() {
    if (playOnDemand) Click(true);
}

// --- The clip ---

void DepthOfFieldClip::Apply(DepthOfFieldComponent& lens) {
    lens.Apply(focusDistance, aperture, focalLength, kernelSize);
}
void DepthOfFieldClip::onBegin(Timeline&) {
    if (module) module->Click(true);
}
void DepthOfFieldClip::onEnd(Timeline&) {
    if (module) module->Click(false);
}

} // namespace game
