#pragma once

#include <cstdint>
#include <vector>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/growth/IdentifyType.h"

namespace game {

class MersenneTwister;

// One tier of items. Chances are from 0 to 1 and hold when the better tiers were not drawn.
class ItemTierData : public CSVTableData, public IData<int32_t> {
public:
    static constexpr int32_t JobLevelCount = 10;

    int32_t tier = 0;
    float probNormal = 0;
    float probHighclass = 0;
    float probGotcha = 0; // not in use: lottery items have ItemTierProbByGotchaTable
    float probReidentify = 0;
    std::vector<float> craftProb;    // by the crafter's job level, from 0 on
    std::vector<float> abilityRates; // by the index of an ability's value

    float GetProb(IdentifyType type) const;
    // An index outside the rates takes the one at that end.
    float GetAbilityRate(int32_t abilityIdx) const;

    int32_t GetId() const override { return tier; }
    void SetId(int32_t value) override { tier = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// How good an item of one type can turn out.
class ItemTierTable : public DataTable<ItemTierData, int32_t> {
public:
    // The highest tier of an item; the lowest is 0.
    static constexpr int32_t MaxTier = 10;

    void OnPostLoadData(bool loadFromTable) override;

    // 0 for a tier without a row and a negative index.
    float GetAbilityRate(int32_t tier, int32_t levelValueIdx) const;

    // Draw the tier of an item that is identified or crafted, with all chances times `multiple`. One draw for
    // each tier from the highest down to the one that comes out, 0 when none does.
    uint8_t Identify(IdentifyType type, float multiple, MersenneTwister& random) const;
    uint8_t Craft(int32_t jobLv, MersenneTwister& random, float multiple) const;

private:
    template <class ProbOf>
    uint8_t pick(float multiple, MersenneTwister& random, ProbOf probOf) const;

    std::vector<const ItemTierData*> tiers_; // the highest first
};

} // namespace game
