// Whoever buys a pack of the sample game, or draws for crystals, has no less than the store sells for as much
// one by one.
#include <gtest/gtest.h>

#include <algorithm>
#include <limits>
#include <map>
#include <vector>

#include "data/framework/Data.h"
#include "data/rewards/RewardTable.h"
#include "data/store/StoreTable.h"
#include "data/store/StoreTable_Market.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// Infinity loses to a finite price in std::min. A positive amount of a part that has no price
// makes the whole sum infinite, and then the comparison with the price passes.
constexpr double never = std::numeric_limits<double>::infinity();
// Gold counted for one crystal, so a price of 5 crystals is worth 500 gold.
constexpr double crystal = 100; // PurseOfGold

// Works out the lowest gold price of a single piece of each thing that the store sells without
// restriction, and measures packs, draws and mileage against these prices.
class SamplePacks : public testing::Test {
protected:
    SamplePacks() {
        for (const StoreData* const entry : Data::StoreTable()->GetAll()) {
            const bool isAlways = entry->restrictType == StoreRestrictType::None;
            // Entries with a restriction are left out, because a buyer cannot count on their
            // price.
            if (!isAlways || entry->category != StoreCategory::Item) continue;
            for (const StorePriceInfo* const price : {&entry->priceInfo, &entry->priceInfo2}) {
                // A thing starts at infinity and sinks to its cheapest price per piece: 10 pieces
                // for 500 gold make 50. Prices in materials use what is known so far, so a
                // material counts only if an earlier entry sells it.
                double& known = things_.try_emplace(entry->itemType, never).first->second;
                known = std::min(known, inGold(*price) / entry->count1);
            }
        }
    }

    // Brings a price to gold. Materials are summed at their own single prices, so 3 pieces of a
    // thing worth 50 add 150. Other means of payment, such as cash or mileage, have no gold value
    // here and give infinity.
    double inGold(const StorePriceInfo& price) const {
        if (price.paymentType == RewardType::Gold) return price.price;
        if (price.paymentType == RewardType::Crystal) return price.price * crystal;
        if (price.paymentType != RewardType::Material) return never;
        double sum = 0;
        for (const StorePriceMaterialElem& each : price.GetPaymentMaterials())
            sum += alone(each.itemType) * each.reqNum;
        return sum;
    }
    double alone(ItemType thing) const { // never for what comes in no other way
        const auto found = things_.find(thing);
        return found == things_.end() ? never : found->second;
    }
    // The cheapest price of one draw among the unrestricted entries for this reward. With most at
    // 10, both a single draw and a bundle of ten count, the latter at a tenth of its price; larger
    // bundles do not.
    double drawn(const Text& rewardId, int32_t most = 1) const { // one of so many, which may be cheaper
        double least = never;
        for (const StoreData* const entry : Data::StoreTable()->GetAll()) {
            const bool isAlways = entry->restrictType == StoreRestrictType::None;
            if (isAlways && entry->rewardId1 == rewardId && entry->count1 <= most)
                least = std::min(least, inGold(entry->priceInfo) / entry->count1);
        }
        return least;
    }
    // The expected worth of a reward in gold, with amounts taken at their maximum: a part worth
    // 200 with max 3 and prob 0.5 adds 300. Nested rewards are valued by recursion, so they must
    // exist and must not lead back to themselves. Parts that are neither items nor rewards count
    // as one Pet_Summon draw.
    double partsOf(const Text& rewardId) const {
        using enum RewardItem::Type;
        const RewardData& row = *Data::RewardTable()->Get(rewardId);
        double sum = 0;
        for (const RewardPoint& point : row.points) sum += point.type == RewardType::Gold ? point.max : 0;
        for (const RewardItem& part : row.items) {
            const double one = part.type == Item     ? alone(part.itemType)
                               : part.type == Reward ? partsOf(part.group)
                                                     : drawn("Pet_Summon");
            sum += one * part.max * part.prob;
        }
        return sum;
    }

private:
    // Members are built before the constructor's body runs, so the sample tables are in place when
    // it reads the store.
    const SampleData data_;
    std::map<ItemType, double> things_;
};

TEST_F(SamplePacks, CostNoMoreThanTheirParts) {
    for (const StoreData* const entry : Data::StoreTable()->GetAll()) {
        // Cash has no gold value; packs for money are measured against crystals in the last test.
        if (entry->priceInfo.paymentType == RewardType::Cash) continue;
        const double price = inGold(entry->priceInfo);
        // An unrestricted entry is itself among the candidates of drawn, so it passes only if no
        // bundle up to its own size is cheaper per draw.
        if (entry->category == StoreCategory::Pet || entry->category == StoreCategory::Vehicle)
            EXPECT_LE(price / entry->count1, drawn(entry->rewardId1, entry->count1)) << entry->id;
        if (entry->category == StoreCategory::Reward)
            EXPECT_LE(price, partsOf(entry->rewardId1) * entry->count1) << entry->id;
    }
}

TEST_F(SamplePacks, MileageBringsAsMuchOfOneThingAsOfAnother) {
    std::vector<double> worths; // of a point, in gold
    for (const StoreData* const entry : Data::StoreTable()->findByPaymentType(RewardType::Mileage)) {
        const double thing = alone(entry->itemType);
        // Two pieces worth 50 gold each for 10 points make 10 gold a point. Things without a gold
        // price are skipped.
        if (thing < never) worths.push_back(thing * entry->count1 / entry->priceInfo.price);
    }
    ASSERT_GE(worths.size(), 2u);
    // The poorest exchange may fall a tenth behind the best one.
    EXPECT_GE(std::ranges::min(worths), std::ranges::max(worths) * 0.9);
}

TEST_F(SamplePacks, ForMoneyHaveTheGoldOfItsCrystals) {
    // Compares by the android price, and needs a market row with such a price for each entry it is
    // given.
    const auto costs = [](const StoreData* entry) {
        const auto* const unit = Data::LoadedTable<StoreTable_Market>().findById(entry->id);
        return (*unit->storeDatasByMarketType.find("android"))->price;
    };
    const auto sold = Data::StoreTable()->findByPaymentType(RewardType::Cash);
    for (const StoreData* const pack : sold) {
        if (pack->category != StoreCategory::Reward) continue;
        for (const StoreData* const crystals : sold) {
            // Each crystal entry that costs no more than the pack sets a floor: if it brings 500
            // crystals, the pack must hold at least 50000 gold worth of parts.
            if (crystals->category == StoreCategory::Point && costs(crystals) <= costs(pack))
                EXPECT_GE(partsOf(pack->rewardId1), crystals->pointCount * crystal) << pack->id;
        }
    }
}

} // namespace
} // namespace game
