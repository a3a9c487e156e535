#pragma once

#include <vector>

#include "core/time/DateTimeOffset.h"

namespace game {

class FieldBattle;
class FieldBossPointData;
class SpawnPointData;

// Monsters that will come, mostly back.
class Respawns {
public:
    explicit Respawns(FieldBattle& battle) : battle_(battle) {}

    void add(const SpawnPointData& point, float hunters); // so many hunt there: the more, the sooner
    // For a field that nobody has entered before. What comes at fixed times may have come since, and is
    // there.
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
