#pragma once

#include <cstdint>

namespace game {

class Entity;
class FieldBattle;
class Monster;
class NpcPointData;
class OperateCmd;
class Player;

// What characters gather at the resources of a field.
class Gathering {
public:
    explicit Gathering(FieldBattle& battle);

    // Gives the order the time that it takes. Throws when the character cannot gather there now.
    static void begin(const Player& player, OperateCmd& order);
    // Whether it can work on that, where it stands now.
    static bool isNear(const Monster& unit, const Entity& thing);
    // Its client forgets where it has gathered.
    static void tellWaits(Player& player);
    static void forgetWaits(const Player& player);

private:
    static void end(Player& player, const NpcPointData& point);
};

} // namespace game
