#pragma once

#include <optional>

namespace game {

class Authored;

// From where the battle's camera looks at its target. Lengths in metres, angles in degrees. At angle 0 it
// stands on the target's +x side.
struct ViewConfig {
    float targetheight = 1; // above the target: there it looks
    float heightZoomed = 4; // its own height above the target, near it
    float height = 0;       // and far away
    float angleBefore = 0;  // where the sweep of a victory begins
    float angle = 0;
    float distZoomed = 5; // from the target on the ground, near it
    float dist2 = 25;     // and far away
    float interpolationSpeed = 0;

    // Leads another one towards this; one that is none yet becomes it at once.
    void Interpolate(std::optional<ViewConfig>& lastConfig, float deltaTime) const;
    ViewConfig Clone() const { return *this; }

    void authored(Authored& fields);
    bool operator==(const ViewConfig&) const = default;
};

} // namespace game
