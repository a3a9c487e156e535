#pragma once

#include "core/math/Vector3.h"

namespace game {

class Monster;

// Names a unit without keeping it: the unit shares one such link with all who follow it, and clears it when
// it leaves the world.
struct MonsterLink {
    Monster* monster = nullptr;
    // Where it was when it left.
    Vector3 lastPos;
    Vector3 lastCenter;
    float lastRot = 0;

    void Destroy();
};

// For links that may be missing.
namespace MonsterLinkInterface {

inline bool IsValid(const MonsterLink* link) {
    return link && link->monster;
}
inline bool IsLinkOf(const MonsterLink* link, const Monster* target) {
    return link && link->monster == target;
}

} // namespace MonsterLinkInterface

} // namespace game
