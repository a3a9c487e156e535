#pragma once

#include <vector>

#include "core/generic/Event.h"
#include "engine/objects/SceneObject.h"
#include "engine/scene/Camera.h"

namespace game {

// Tells which of many places a camera sees and how far away they are. Each begins as one that is not seen.
class CullingGroup : public Component {
public:
    struct Sphere {
        Vector3 center;
        float radius = 0;
    };

    std::vector<Sphere> spheres;
    // Where each band of distances ends, rising. What is beyond the last one is not seen; without any all is
    // near.
    std::vector<float> bands;
    Ref<Camera> camera;    // none for the current one
    Ref<SceneObject> from; // where distances begin; none for the camera
    // Tells of each sphere that has changed: its place in the list, whether it is seen now, and in which
    // band.
    Event<int32_t, bool, int32_t> onChanged;
    void forget() { states_.clear(); } // each is one that is not seen again

    int frameOrder() const override;
    void onLateFrame() override;
    COMPONENT

private:
    struct State {
        bool seen = false;
        int32_t band = 0;
        bool operator==(const State&) const = default;
    };
    std::vector<State> states_;
};

} // namespace game
