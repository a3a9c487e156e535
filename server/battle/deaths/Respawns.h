#pragma once

#include <vector>

#include "core/time/DateTimeOffset.h"

namespace game {

class FieldBattle;
class FieldBossPointData;
class SpawnPointData;

// Lets the monsters of a field appear when their time has come, mostly again after their death.
class Respawns {
public:
    explicit Respawns(FieldBattle& battle) : battle_(battle) {}

    // Call it when the monster of that point has died. The more players hunt there, the sooner it comes back.
    void add(const SpawnPointData& point, float hunters);
    // Call it for a point whose monster is not there when the field starts. A monster with fixed times
    // appears at once if it would still be there from its last time.
    void begin(const SpawnPointData& point);
    void update(); // once a frame

private:
    struct Respawn {
        const SpawnPointData* point;
        DateTimeOffset time;
    };

    void stay(const FieldBossPointData& point);

    FieldBattle& battle_;
    std::vector<Respawn> waiting_;
};

} // namespace game
