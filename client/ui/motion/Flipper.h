#pragma once

#include <functional>

#include "engine/ui/Rect.h"

namespace game {

// Turns a card over about its vertical axis. Angles are in degrees.
class Flipper : public Component {
public:
    Ref<Rect> rectTransform; // the card
    float originalRotation = 0;

    // How the card lies; it does so again when this component is disabled.
    void SetOriginalRotation(float rotation);
    void ResetRotation();

    // Turns it from 0 almost half around, after a delay; times are in seconds. The callback changes the face:
    // it comes once, when the card stands on its edge.
    void StartFlip(float duration, float delay, std::function<void()> callback = nullptr,
                   bool flipBackwards = false);
    // The same turn from where it is, at once.
    void FlipImmediately(bool flipBackwards = false);

    void onDisable() override { ResetRotation(); }
    COMPONENT

private:
    Routine FlipRoutine(float duration, float delay, std::function<void()> callback, bool flipBackwards);
    float angle() const;
    void setAngle(float angle);
};

} // namespace game
