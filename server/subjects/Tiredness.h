#pragma once

namespace game {

class Player;
class TeamTable;

// Characters tire while they fight and while they gather, and gain less then. They recover as they rest, also
// while nobody plays them. FatigueTable says how fast, GameParameters what it costs them.
struct Tiredness {
    static void rest(Player& player, float amount); // takes so much off both
    static float expRate(const TeamTable& team);    // of what it gains by a kill
    static float findRate(const TeamTable& team);   // of its chances where it gathers
};

} // namespace game
