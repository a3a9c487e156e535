#pragma once

#include <cstdint>
#include <string>

#include "core/assets/AssetPath.h"
#include "core/effects/EffectId.h"
#include "core/math/Vector3.h"

namespace game {

class Authored;

// One effect: what comes, when, where, and for how long. A template of data holds it.
class EffectData {
public:
    ResourcePath eff;          // what it shows
    float delay = 0;           // seconds until it comes
    float lifetime = 0;        // seconds; 0: until its particles have ended
    std::string attachto;      // a point of its holder: see IEffectHolder::getSpawnArgs
    bool leaveToWorld = false; // it stays where it came
    Vector3 pos, rot;          // rot in degrees
    Vector3 scale = Vector3::one;
    bool ignoreEffectCounter = false; // it comes however many there are
    bool lowPriority = false;         // it is the first to stay away when there are many

    void authored(Authored& fields);
};

// All effects, in groups as EffectPath names them.
namespace EffectTable {

// None for an unknown one.
const EffectData* findEffectData(const EffectId& id);

} // namespace EffectTable

// The effects that all units share.
namespace EtcEffId {

extern const EffectId appearpc, appearmob, appearboss, disappear, ride, heal, rewardcoin, levelup, critical,
    revivestart, frozenend;

} // namespace EtcEffId
} // namespace game
