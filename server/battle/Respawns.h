#pragma once

#include <vector>

#include "core/time/DateTimeOffset.h"

namespace game {

class FieldBattle;
class SpawnPointData;

// Monsters that have died and will come back.
class Respawns {
public:
    explicit Respawns(FieldBattle& battle) : battle_(battle) {}

    void add(const SpawnPointData& point, float hunters); // so many hunt there: the more, the sooner
    void update();                                        // once a frame

private:
    struct Respawn {
        const SpawnPointData* point;
        DateTimeOffset time;
    };

    FieldBattle& battle_;
    std::vector<Respawn> waiting_;
};

} // namespace game
