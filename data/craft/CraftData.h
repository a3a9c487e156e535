#pragma once

#include <cstdint>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/values/Amount.h"
#include "data/characters/JobType.h"
#include "data/craft/CraftMaterial.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/IData.h"
#include "data/items/ItemFlag.h"
#include "data/locks/ILockableData.h"
#include "data/rewards/RewardType.h"

namespace game {

class TeamInfo;

// A recipe: a row of CraftTable.
class CraftData : public CSVTableData, public IData<ItemType>, public ILockableData {
public:
    ItemType id = ItemType::None; // what it makes
    Text rewardId;
    float prob = 0; // of success, 0 for certain
    JobType job = JobType::None;
    Text category; // under which the craft window lists it
    int32_t reqJobLevel = 0;
    RewardType priceType = RewardType::Exp;
    int32_t price = 0;
    // For the job, while its level is not above that one.
    int32_t exp = 0;
    int32_t limitedJobLevelForExp = 0;
    List<int32_t> craftGroup;
    // Another group of recipes that this one may call on, and the chance of it.
    int32_t craftCallGroup = 0;
    Amount craftCallProb;
    int32_t optionSlotNumProbType = 0; // a CraftGradeProbTable row
    bool hide = false;                 // until the character has unlocked it
    std::vector<CraftMaterial> materials;
    List<ItemFlag> flags; // that the item may get
    float flagProb = 0;
    std::string notifierId; // of the notice that the recipe is new

    // Whether a character, null for nobody, may use it.
    bool IsAvailable(const TeamInfo* teamInfo) const;
    // The chance that it calls on another group.
    float getProb() const { return craftCallProb.type == Amount::Type::RATE ? craftCallProb.val : 0; }

    ItemType GetId() const override { return id; }
    void SetId(ItemType value) override { id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

} // namespace game
