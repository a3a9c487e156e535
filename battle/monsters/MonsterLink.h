#pragma once

namespace game {

class Monster;

// Names a unit without keeping it: the unit shares one such link with all who follow it, and clears it when
// it leaves the world.
struct MonsterLink {
    Monster* monster = nullptr;

    void Destroy() { monster = nullptr; }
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
