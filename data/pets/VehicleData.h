#pragma once

#include <cstdint>
#include <string>

#include "core/assets/AssetPath.h"
#include "core/values/Vec3.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/IData.h"
#include "data/items/GradeType.h"
#include "data/rewards/RewardType.h"

namespace game {

// A kind of mount: a row of VehicleTable.
class VehicleData : public CSVTableData, public IData<std::string> {
public:
    std::string id;
    List<std::string> groups; // rewards name vehicles by these
    ResourcePath model;
    TexturePath icon;
    float moveSpeed = 0;
    float recoverySpeed = 0; // of its fatigue
    float maxFatigue = 0;
    // The bone that carries the rider, who plays that animation sequence, and the rider's place there.
    Text linkbone;
    Text rideani;
    Maybe<Vec3> linkPos;
    Maybe<Vec3> linkRot;
    Maybe<Vec3> windowPos; // of the model in the vehicle window
    float windowScale = 0;
    float shadowSize = 0;
    float hudHeight = 0; // in place of the rider's own
    float probability = 0;
    float modelScale = 0;
    RewardType sellPriceType = RewardType::Topaz;
    int32_t sellPrice = 0;
    SoundPath runStartFx;
    SoundPath runLoopFx;
    float volume = 0; // of both sounds
    float pitch = 0;
    GradeType grade = GradeType::None;
    float combineProb = 0;
    float rebuyProb = 0;

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    const std::string& ToString() const { return id; }
    const TexturePath& getIcon() const { return icon; }

    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

} // namespace game
