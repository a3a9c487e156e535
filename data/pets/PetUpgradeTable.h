#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "data/framework/KeyValueTable.h"

namespace game {

class MersenneTwister;
class PetSchemaBase;

// The settings that all pets share.
class PetUpgradeTable : public KeyValueTable {
public:
    static constexpr int32_t maxGrade = 5; // the best that is offered

    int32_t MaxLevel = 30; // below which a pet can rise
    // By the grade that a caller asks for.
    std::vector<std::string> summonRewardIds = {"Shop_Pet_summon_1", "Shop_Pet_summon_2",
                                                "Shop_Pet_summon_3"};
    std::vector<std::string> searchRewardIds = {"Search_Pet_none", "Search_Pet_0", "Search_Pet_1",
                                                "Search_Pet_2",    "Search_Pet_3", "Search_Pet_4"};
    std::vector<float> abilityRateByLevel = defaultAbilityRates();
    std::vector<std::string> summonPetStoreIds = {"summonpet_1", "summonpet_2", "summonpet_3"};
    float searchDuration = 30;
    float maxIntimacy = 100;
    float intimacyPerGift = 10;
    JSON_MEMBERS(MaxLevel, summonRewardIds, searchRewardIds, abilityRateByLevel, summonPetStoreIds,
                 searchDuration, maxIntimacy, intimacyPerGift)

    // Absent for a grade that has none.
    Text getSummonPetStoreId(int32_t grade) const;
    Text getSearchReward(int32_t grade) const;
    // -1 for another store entry.
    int32_t getSummonLevel(std::string_view storeId) const;
    // 0 for a level outside the list.
    float getAbilityRateByLevel(int32_t level) const;

    bool CanLevelUp(const PetSchemaBase& pet) const;
    // How many rewards a search brings. None for a pet without a row.
    int32_t getSearchRewardCount(const PetSchemaBase& pet, MersenneTwister& random) const;

protected:
    void doSync(ISynchronizer& s) override;

private:
    static std::vector<float> defaultAbilityRates();
};

} // namespace game
