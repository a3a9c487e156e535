#pragma once

#include <functional>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "core/math/Vector3.h"
#include "engine/objects/Component.h"

namespace game {

class LobbyNpc;

// On an NPC: leads it along a path.
class LobbyNpcMove : public Component {
public:
    GAME_NESTED_ENUM(MoveType, None, // once, and it stays at the end
                     PingPong,       // to the end and back, again and again
                     Loop)           // from the end to the beginning, again and again

    bool moving = false;                      // it stands wherever somebody clears this
    bool isArrived = false;                   // at the end, for good
    std::function<void(LobbyNpc&)> onArrived; // or none. Again in each frame from then on.

    // The points lie around the base position, from which it starts. The speed is in metres per second.
    void startMove(const Vector3& basePos, const List<Vector3>& points, float speed, MoveType type);
    void resumeMove() { moving = true; }
    void stopMove();
    Vector3 getTargetPos(); // to which it walks now; where it stands, when it does

    LobbyNpc* npc() const;

    void onEnable() override { moving = true; }
    void onFrame() override;
    void onDisable() override { stopMove(); }

private:
    bool moveToTargetPos(const Vector3& target); // true when it is there
    void setNextIdx();
    Vector3 point() const;
    Vector3 arrive();
    void turnModel(const Vector3& direction) const; // zero to stand

    MoveType moveType_ = MoveType::None;
    bool reverse_ = false; // it is on the way back
    Vector3 basePos_;
    std::vector<Vector3> points_;
    float speed_ = 0;
    int32_t targetIdx_ = 0; // -1 for the base position
};

} // namespace game
