#pragma once

#include <cstdint>
#include <string>

#include "core/assets/AssetPath.h"
#include "core/values/RaceType.h"
#include "core/values/Vec3.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/IData.h"
#include "data/items/GradeType.h"
#include "data/items/ItemType.h"
#include "data/pets/PetSkillLevelType.h"
#include "data/rewards/RewardType.h"

namespace game {

// A kind of pet: a row of PetTable.
class PetData : public CSVTableData, public IData<std::string> {
public:
    std::string id;
    RaceType raceType; // the race that it looks like
    GradeType grade = GradeType::None;
    List<std::string> groups; // rewards name pets by these
    TexturePath icon;
    Maybe<Vec3> windowPos; // of the model in the pet window
    Maybe<Vec3> windowScale;
    // How far it stays from its owner: it follows from the larger distance up to the smaller one.
    float followMin = 0;
    float followMax = 0;
    float search = 0; // how much it finds
    PetSkillLevelType petSkillLevelType = PetSkillLevelType::type1;
    float durability = 0;
    ItemType favoriteFood = ItemType::None;
    float intimacy = 0;
    float intimacyDecSpeed = 0;
    RewardType sellPriceType = RewardType::Topaz;
    int32_t sellPrice = 0;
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
