#pragma once

#include "core/json/JsonMembers.h"

namespace game {

class ISynchronizer;

// What a character gains at one level of fatigue.
class FatigueState {
public:
    float expRate = 0;
    float limit = 0;         // the level ends at this share of the highest fatigue
    float resrcProbRate = 0; // of the chances that resources drop
    JSON_MEMBERS(expRate, limit, resrcProbRate)

    FatigueState() = default;
    FatigueState(float limit, float expRate, float resrcProbRate)
        : expRate(expRate), limit(limit), resrcProbRate(resrcProbRate) {}

    void sync(ISynchronizer& s);
};

} // namespace game
