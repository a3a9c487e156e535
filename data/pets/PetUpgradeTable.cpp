/*
 * Answers questions about pets from shared settings: lists indexed by grade or level, where an
 * index outside gives an absent or zero result, and a level limit. The search reward count
 * combines such a rate with the pet's own row and a random draw.
 */
#include "data/pets/PetUpgradeTable.h"

#include <cmath>

#include "core/containers/ContainerExtention.h"
#include "core/math/ToInteger.h"
#include "core/random/MersenneTwister.h"
#include "data/pets/PetData.h"
#include "records/team/pets/PetSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

Text entryOf(const std::vector<std::string>& ids, int32_t index) {
    if (index < 0 || index >= std::ssize(ids)) return {};
    return ids[index];
}

} // namespace

std::vector<float> PetUpgradeTable::defaultAbilityRates() {
    std::vector<float> rates;
    // Gives 30 rates, from 1.00 at index 0 to 1.29 at index 29. Counting in whole percents keeps
    // rounding errors from adding up.
    for (int32_t percent = 100; percent < 130; ++percent) rates.push_back(static_cast<float>(percent) / 100);
    return rates;
}

Text PetUpgradeTable::getSummonPetStoreId(int32_t grade) const {
    return entryOf(summonPetStoreIds, grade);
}

Text PetUpgradeTable::getSearchReward(int32_t grade) const {
    return entryOf(searchRewardIds, grade);
}

int32_t PetUpgradeTable::getSummonLevel(std::string_view storeId) const {
    // The reverse of getSummonPetStoreId: with the default list, summonpet_2 gives 1, and 1 gives
    // summonpet_2.
    return ContainerExtention::IndexOf2(summonPetStoreIds, [&](const auto& id) { return id == storeId; });
}

float PetUpgradeTable::getAbilityRateByLevel(int32_t level) const {
    return ContainerExtention::Get(abilityRateByLevel, level);
}

bool PetUpgradeTable::CanLevelUp(const PetSchemaBase& pet) const {
    return pet.GetLevel() < MaxLevel;
}

int32_t PetUpgradeTable::getSearchRewardCount(const PetSchemaBase& pet, MersenneTwister& random) const {
    const PetData* const data = pet.data();
    if (!data) return 0;
    // At rate 1.0 and search 100, `most` is 50, so the draw times 0.1 lies between 0 and 5, and
    // 2.5 gives 2.
    const float most = getAbilityRateByLevel(pet.GetLevel()) * data->search * 0.5f;
    return toInteger<int32_t>(std::nearbyint(random.Next(0.0f, most) * 0.1f)); // halves to the even neighbour
}

void PetUpgradeTable::doSync(ISynchronizer& s) {
    s.sync("summonRewardIds", summonRewardIds);
    s.sync("searchRewardIds", searchRewardIds);
    s.sync("abilityRateByLevel", abilityRateByLevel);
    s.sync("summonPetStoreIds", summonPetStoreIds);
    s.sync("searchDuration", searchDuration);
    s.sync("maxIntimacy", maxIntimacy);
    s.sync("intimacyPerGift", intimacyPerGift);
}

} // namespace game
