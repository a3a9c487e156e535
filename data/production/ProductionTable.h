#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/assets/AssetPath.h"
#include "core/values/RaceType.h"
#include "data/framework/KeyValueTable.h"
#include "data/rewards/RewardType.h"

namespace game {

class TeamInfo;

// The towers in which a character's workers produce rewards. No source file fills it: whoever uses it sets
// the values and then calls OnPostLoadData.
class ProductionTable : public KeyValueTable {
public:
    // How one kind of reward is produced.
    class Setting {
    public:
        RewardType type = RewardType::Exp;
        std::string map = "Map_001";
        std::string icon;
        // The amounts from which the tower has its second and its third model.
        int32_t middleModelAmount = 500;
        int32_t bigModelAmount = 1000;
        std::string model1, model2, model3;
        int32_t frequency = 100;

        // Made of the texts above by OnPostLoadData.
        TexturePath icon2;
        RaceType modelType1, modelType2, modelType3;

        const RaceType& getModelType(int32_t point) const;
    };

    std::vector<Setting> settings;
    std::vector<float> plunderShieldDurationInMin; // by rank
    std::string defaultTower;
    RaceType defaultTowerType; // made of it by OnPostLoadData

    // Seconds for which a tower cannot be plundered. Ranks past the list have the last duration.
    float calcPlunderShieldDuration(int32_t rank) const;
    // The first one of that kind, or null.
    const Setting* find(RewardType type) const;
    float calcProductionMax(const TeamInfo& teamInfo, RewardType type) const;
    // `workers` is a list, of their names or of themselves.
    template <class Workers>
    float calcProductionSpeed(const TeamInfo& /*teamInfo*/, const Workers& workers,
                              RewardType /*type*/) const {
        return static_cast<float>(workers.size());
    }

    bool IsLoaded() const { return true; }
    int32_t getMaxTowerLevel() const { return 10; }
    int32_t getMaxTowerNum() const { return 2; }
    int32_t getMaxSlot() const { return 3; }

    void OnPostLoadData(bool loadFromTable) override;

protected:
    void doSync(ISynchronizer&) override {}
};

} // namespace game
