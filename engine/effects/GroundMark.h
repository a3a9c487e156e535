#pragma once

#include <memory>

#include "engine/loop/FrameOrder.h"
#include "engine/scene/Renderer.h"

namespace game {

// Bends the flat model below its object to the ground, wherever it moves: a ring under somebody, a mark on
// the way. Where there is no ground it stays flat.
class GroundMark : public Component {
public:
    float above = 0.05f; // the ground, so that no hill hides it
    Color color{1, 1, 1, 1};

    int frameOrder() const override { return FrameOrder::followers; }
    void onStart() override;
    void onLateFrame() override;
    COMPONENT

private:
    Ref<MeshRenderer> model_;
    std::unique_ptr<Mesh> bent_; // its own copy
    std::vector<Vector3> flat_;
};

} // namespace game
