#pragma once

#include <cstdint>
#include <string>

#include "core/assets/AssetPath.h"
#include "core/generic/Enum.h"
#include "data/characters/JobType.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

enum class AchievementTaskType : int32_t;

// A kind of place in the world where characters gather: a vein, a herb, a shoal.
class ResourceData : public CSVTableData, public IData<std::string> {
public:
    GAME_NESTED_ENUM(ResourceType, none = -1, harvest, search, mine, fishing)

    std::string id;
    ResourcePath model;
    ResourcePath activeEff;
    TexturePath icon;
    // It comes back after a time between these.
    float regenDelayMin = 0;
    float regenDelayMax = 0;
    Text reward; // a RewardTable row
    float harvestTime = 3;
    ResourceType type = ResourceType::harvest;
    // The job that gathering trains, and by how much.
    JobType job = JobType::None;
    int32_t level = 1; // a HarvestTable row
    int32_t exp = 1;

    // What gathering counts for, on all levels and on this one.
    AchievementTaskType getAchievementTask() const;
    AchievementTaskType getAchievementTaskWithLevel() const;

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class ResourceTable : public DataTable<ResourceData, std::string> {};

} // namespace game
