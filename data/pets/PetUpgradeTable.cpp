#include "data/pets/PetUpgradeTable.h"

#include "core/containers/ContainerExtention.h"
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
    return ContainerExtention::IndexOf2(summonPetStoreIds, [&](const auto& id) { return id == storeId; });
}

float PetUpgradeTable::getAbilityRateByLevel(int32_t level) const {
    return ContainerExtention::Get(abilityRateByLevel, level);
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
