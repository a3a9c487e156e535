#pragma once

#include <cstdint>

namespace game {

class Entity;
class FieldBattle;
class Monster;
class NpcPointData;
class OperateCmd;
class Player;

// Lets characters gather at the resources of a field, and work on other things, such as flags.
class Gathering {
public:
    explicit Gathering(FieldBattle& battle);

    // Sets how long the ordered work takes. Refuses the request when the character cannot do it now.
    static void begin(const Player& player, OperateCmd& order);
    // Whether the unit stands near enough to work on something that is no resource.
    static bool isNear(const Monster& unit, const Entity& thing);
    // Tells the client how long each resource where the character has gathered stays empty for it. Clients do
    // not keep that.
    static void tellWaits(Player& player);
    static void forgetWaits(const Player& player); // all resources are there again at once
private:
    static void end(Player& player, const NpcPointData& point);
};

} // namespace game
