/*
 * Holds one side's team id, rating and preset, and passes the three to a synchronizer by name.
 */
#pragma once

#include <memory>

#include "data/characters/presets/PresetInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

// One side of an arena match.
class ArenaOpponentInfo : public ISyncObjectNullable {
public:
    uint64_t teamId = 0;
    int32_t rating = 0;
    std::shared_ptr<PresetInfo> presetInfo; // in matches with ready-made characters

    // Leaves both numbers 0 and the preset null.
    ArenaOpponentInfo() = default;
    // Takes the pointer by value and moves it into the member, so a caller that passes a copy goes
    // on sharing the preset.
    ArenaOpponentInfo(uint64_t teamId, int32_t rating, std::shared_ptr<PresetInfo> presetInfo)
        : teamId(teamId), rating(rating), presetInfo(std::move(presetInfo)) {}

    void sync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("rating", rating);
        s.sync("presetInfo", presetInfo);
    }
};

} // namespace game
