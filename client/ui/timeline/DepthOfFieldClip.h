#pragma once

#include "client/ui/timeline/SignalClip.h"
#include "engine/scene/Camera.h"

namespace game {

// Lets the camera of its object blur what is out of focus.
class DepthOfFieldComponent : public Component {
public:
    bool playOnDemand = false; // whenever the component is enabled
    float focusDistance = 10;  // these as PostEffects has them
    float aperture = 5.6f;
    float focalLength = 50;
    PostEffects::Kernel kernelSize = PostEffects::Kernel::Medium;

    void Apply(float newFocusDistance, float newAperture, float newFocalLength,
               PostEffects::Kernel newKernelSize);
    // Off, the camera shows no other effects either.
    void Click(bool on);
    void Submit(); // gives the camera these values

    void onEnable() override;
    COMPONENT

private:
    Camera* camera() const { return object()->get<Camera>(); } // or none
};

// Blurs what is out of focus while the timeline is within the clip.
class DepthOfFieldClip : public SignalClip<DepthOfFieldComponent> {
public:
    float focusDistance = 10;
    float aperture = 5.6f;
    float focalLength = 50;
    PostEffects::Kernel kernelSize = PostEffects::Kernel::Medium;

    void onBegin(Timeline&) override;
    void onEnd(Timeline&) override;
    COMPONENT

protected:
    void Apply(DepthOfFieldComponent& lens) override;
};

} // namespace game
