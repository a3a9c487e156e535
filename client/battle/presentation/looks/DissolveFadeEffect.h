#pragma once

#include <any>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace game {

// In a cut scene: lets things dissolve, or appear, by the value "_Dissolved" of their materials. A timeline
// calls it by "Dissolve_Play" and "Dissolve_SetToStart".
class DissolveFadeEffect : public Component {
public:
    float s = 0, e = 1; // from and to
    float duration = 2; // seconds
    std::vector<Ref<SceneObject>> dissolveTargets;

    void SetDissolved(float val);
    void SetToStart() { SetDissolved(s); }
    void Play();

    void onMessage(std::string_view name, const std::any& argument) override;
    COMPONENT

private:
    Routine fade(float from, float to, float seconds);
};

} // namespace game
