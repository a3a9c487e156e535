#pragma once

#include <vector>

#include "core/containers/Maybe.h"
#include "core/math/Vector3.h"
#include "engine/objects/Component.h"

namespace game {

// On an NPC: leads it along a path, once. It stands wherever somebody clears `moving`.
class LobbyNpcMove : public Component {
public:
    bool moving = false;

    // The points lie around the base position, from which it starts. The speed is in metres per second.
    void startMove(const Vector3& basePos, const List<Vector3>& points, float speed);
    void stopMove();
    bool isArrived() const { return targetIdx_ >= points_.size(); }
    Vector3 getTargetPos() const; // to which it walks now; where it stands, when it does

    void onFrame() override;
    void onDisable() override { stopMove(); }

private:
    void walk(const Vector3& direction); // zero to stand

    Vector3 basePos_;
    std::vector<Vector3> points_;
    float speed_ = 0;
    std::size_t targetIdx_ = 0;
};

} // namespace game
