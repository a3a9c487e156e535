// The prices of the sample game meet: whatever is bought, made, combined, exchanged or taken apart, nobody
// has more gold in the end.
#include <gtest/gtest.h>

#include <limits>
#include <map>

#include "core/random/MersenneTwister.h"
#include "core/settings/Platform.h"
#include "core/text/Format.h"
#include "data/craft/CraftTable.h"
#include "data/craft/ExtractItemAddTable.h"
#include "data/craft/ExtractTable.h"
#include "data/craft/ItemCombineTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "data/rewards/RewardTable.h"
#include "data/store/StoreTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/TeamInfo.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"
#include "state/rewards/StoreRewardInfoCreator.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// Infinity loses against any real cost in std::min and keeps a sum infinite, so a single material
// without a source puts a whole recipe out of reach. As an upper bound it cannot be exceeded.
constexpr double never = std::numeric_limits<double>::infinity();

// Works out two gold values for things of the sample game: worth_, what one can bring at best, and
// cost_, for how little it can be had repeatedly. Worths start at the selling price and rise,
// costs start at infinity and fall. The tests then compare the two with each other or with prices
// straight from the tables.
class Prices : public testing::Test {
protected:
    Prices() {
        for (const ItemData* const item : Data::ItemTable()->GetAll()) {
            // Things that may not be sold get no entry here and count as 0 until their contents or
            // parts give them a worth.
            if (!item->GetFlag(ItemFlag::NoSell)) worth_[item->id] = item->sellPrice;
        }
        for (const StoreData* const entry : Data::StoreTable()->GetAll()) { // for what crystals buy gold
            // Keeps the best rate in gold for one crystal: 1000 gold for 10 crystals would make it
            // 100. It has to be known before the rounds below, as both worths and costs use it.
            if (entry->pointType == RewardType::Gold && entry->priceInfo.paymentType == RewardType::Crystal)
                crystal_ = std::max(crystal_, double{1} * entry->pointCount / entry->priceInfo.price);
        }
        hero_.team.raceType = RaceType("Crusader").rtype();
        hero_.team.level = 20;
        // A value may rest on one computed later in the same pass, so a pass may settle just one
        // link of a chain. A box holding a thing that is worth its parts makes two links. Costs
        // come second because they fall back on worths.
        for (int round = 0; round < 5; ++round) { // as long as chains are
            findWorths();
            findCosts();
        }
    }

    // --- What one of a thing brings at best, by all ways ---

    double worthOf(ItemType item) const {
        const auto found = worth_.find(item);
        return found == worth_.end() ? 0 : found->second;
    }
    double worthOf(const RewardInfo* reward) const {
        double sum = 0;
        if (!reward) return sum;
        for (const PointElem& each : *reward->points->vals) {
            if (each.type == RewardType::Gold) sum += static_cast<double>(each.point);
        }
        for (const CashPurchaseInfo& each : reward->cashPurchaseds) sum += crystal_ * each.crystal;
        for (const auto& each : reward->items) sum += worthOf(ItemType{each->type});
        for (const auto& each : reward->materials) sum += worthOf(ItemType{each->type()}) * each->num;
        for (const auto& each : reward->pets) sum += each->data()->sellPrice;
        for (const auto& each : reward->vehicles) sum += each->data()->sellPrice;
        return sum;
    }
    // On average.
    template <class Draw>
    double average(Draw draw) const {
        // Rewards are random, so a worth found this way is an estimate from 2000 draws and can
        // vary slightly.
        constexpr int times = 2000;
        double sum = 0;
        for (int i = 0; i < times; ++i) sum += worthOf(draw().get());
        return sum / times;
    }
    double worthOf(const Text& rewardId) const {
        const RewardData* const row = rewardId.empty() ? nullptr : Data::RewardTable()->Get(rewardId.get());
        return !row ? 0 : average([&] {
            return RewardInfoCreator::createRewardInfo(MersenneTwister::instance, hero_, -1,
                                                       RewardInfoCreator::BonusInfo::Null, row, 0);
        });
    }
    static const ExtractData* partsOf(const ItemData& item) {
        // Equipment shares one row for its rank, so rank 3 is looked up as "3", while costumes and
        // other things have rows under their own id.
        const bool isEquipment = item.isEquip() && !item.isCostume();
        return Data::ExtractTable()->Get(isEquipment ? toText(item.rank) : item.strId.get());
    }
    void findWorths() {
        for (const ItemData* const item : Data::ItemTable()->GetAll()) {
            // This creates the entry with 0 for things that cannot be sold. The reference stays
            // valid because a std::map does not move its elements.
            double& worth = worth_[item->id];
            if (item->kindType == ItemKindType::Box) worth = std::max(worth, worthOf(item->rewardId));
            const ExtractData* const parts = partsOf(*item);
            if (!parts) continue;
            // With a fee of 50 and parts worth 60, a sword brings 10. If it sells for 25, the
            // maximum below keeps the 25.
            double sum = item->isStackable() ? 0 : -parts->priceGold; // which a whole stack costs once
            for (const CraftMaterial& each : parts->materials) sum += worthOf(each.type) * each.count;
            worth = std::max(worth, sum);
        }
    }

    // --- For how little one can have it, again and again ---

    double costOf(ItemType item) const {
        const auto found = cost_.find(item);
        return found == cost_.end() ? never : found->second;
    }
    double costOf(const StorePriceInfo& price) const {
        if (price.paymentType == RewardType::Gold) return price.price;
        if (price.paymentType == RewardType::Crystal) return price.price * crystal_;
        if (price.paymentType != RewardType::Material) return never;
        double sum = 0; // who pays with what nobody sells does not sell it either
        for (const StorePriceMaterialElem& each : price.GetPaymentMaterials()) {
            const double cost = costOf(each.itemType);
            sum += (cost == never ? worthOf(each.itemType) : cost) * each.reqNum;
        }
        return sum;
    }
    double costOf(const std::vector<CraftMaterial>& materials) const {
        double sum = 0;
        for (const CraftMaterial& each : materials) sum += costOf(each.type) * each.count;
        return sum;
    }
    // Some are a bargain once, or once a week.
    static bool isBargain(const StoreData& entry) {
        return entry.restrictType != StoreRestrictType::None &&
               entry.restrictResetType != StoreRestrictResetType::Day;
    }
    void findCosts() {
        // The right side is evaluated before cost_[item] creates an entry. The other way round,
        // costOf would find the fresh 0, and the minimum would stay there.
        const auto offer = [&](ItemType item, double cost) { cost_[item] = std::min(costOf(item), cost); };
        for (const StoreData* const entry : Data::StoreTable()->GetAll()) {
            if (entry->itemType == ItemType::None || entry->category != StoreCategory::Item) continue;
            if (isBargain(*entry)) continue;
            // Either price will do, and it pays for count1 pieces, so 90 for 3 offers one at 30.
            for (const StorePriceInfo* const price : {&entry->priceInfo, &entry->priceInfo2})
                offer(entry->itemType, costOf(*price) / entry->count1);
        }
        for (const CraftData* const recipe : Data::CraftTable()->GetAll())
            offer(recipe->id, costOf(recipe->materials) + recipe->price);
    }

    // This comes first among the members because the tables are read from the constructor on.
    const SampleData data_;
    TeamInfo hero_;
    std::map<ItemType, double> worth_, cost_;
    double crystal_ = 0;
};

TEST_F(Prices, NothingSellsForMoreThanItCosts) {
    for (const auto& [item, cost] : cost_)
        EXPECT_LE(worthOf(item), cost) << Data::GetItemData(item)->strId.get();
    for (const StoreData* const entry : Data::StoreTable()->GetAll()) {
        if (isBargain(*entry) || entry->category == StoreCategory::ContentOpen) continue;
        const double worth =
            average([&] { return StoreRewardInfoCreator::Create(hero_, *entry, 1, Platform::Free); });
        for (const StorePriceInfo* const price : {&entry->priceInfo, &entry->priceInfo2})
            EXPECT_LE(worth, costOf(*price)) << entry->id;
    }
    for (const ItemCombineData* const recipe : Data::ItemCombineTable()->GetAll()) {
        // If no thing with a known cost fits the recipe, cheapest stays infinite and the check
        // holds. The reward is weighted by its probability, since the materials and the fee are
        // spent on an attempt that may fail.
        double cheapest = never;
        for (const auto& [item, cost] : cost_) {
            if (recipe->IsValidMaterial(*Data::GetItemData(item))) cheapest = std::min(cheapest, cost);
        }
        EXPECT_LE(worthOf(recipe->rewardId) * recipe->probability, 2 * cheapest + recipe->price)
            << recipe->id;
    }
}

// He could sell what goes into it, and buy it for that.
TEST_F(Prices, WhoMakesSomethingPaysNoMoreThanWhoBuysIt) {
    // Holds the cheapest gold price per piece among offers without a limit or a guild level, so
    // that crafting is compared with what anyone can buy at any time.
    std::map<ItemType, double> inStore;
    for (const StoreData* const entry : Data::StoreTable()->GetAll()) {
        const bool isForAll = entry->restrictType == StoreRestrictType::None && entry->guildLevel == 0;
        if (entry->category != StoreCategory::Item || entry->priceInfo.paymentType != RewardType::Gold ||
            !isForAll)
            continue;
        const double price = 1.0 * entry->priceInfo.price / entry->count1;
        const auto [known, isNew] = inStore.emplace(entry->itemType, price);
        known->second = std::min(known->second, price);
    }
    for (const CraftData* const recipe : Data::CraftTable()->GetAll()) {
        double cost = recipe->price;
        for (const CraftMaterial& each : recipe->materials) cost += worthOf(each.type) * each.count;
        const auto bought = inStore.find(recipe->id);
        if (bought != inStore.end())
            EXPECT_LE(cost, bought->second) << Data::GetItemData(recipe->id)->strId.get();
    }
    for (const ItemCombineData* const recipe : Data::ItemCombineTable()->GetAll()) {
        double cheapest = never, brings = 0;
        for (const ItemData* const item : Data::ItemTable()->GetAll()) {
            if (recipe->IsValidMaterial(*item)) cheapest = std::min(cheapest, worthOf(item->id));
        }
        constexpr int times = 2000;
        for (int i = 0; i < times; ++i) {
            const auto reward = RewardInfoCreator::createRewardInfo(
                MersenneTwister::instance, hero_, -1, RewardInfoCreator::BonusInfo::Null,
                Data::RewardTable()->Get(recipe->rewardId.get()), 0);
            // A thing without such an offer gets 0 from operator[] and adds nothing to what
            // combining brings. Dividing by times at each step makes the sum an average.
            for (const auto& each : reward->materials)
                brings += inStore[ItemType{each->type()}] * each->num / times;
        }
        // Three materials worth 10 each and a fee of 20 come to 50, so at a probability of 0.5 the
        // results must cost at least 100 in the store.
        EXPECT_LE(recipe->materialNum * cheapest + recipe->price, recipe->probability * brings) << recipe->id;
    }
}

TEST_F(Prices, TakingApartCostsLessThanItBrings) {
    for (const ExtractData* const recipe : Data::ExtractTable()->GetAll()) {
        double brings = 0;
        for (const CraftMaterial& each : recipe->materials) brings += worthOf(each.type) * each.count;
        // The comparison is strict: with a fee of 60 and parts worth 60, taking apart would gain
        // nothing.
        EXPECT_LT(recipe->priceGold, brings) << recipe->id;
    }
}

// Otherwise a player could make more ore out of ore.
TEST_F(Prices, WhatIsTakenApartGivesNoMoreThanWentIn) {
    for (const CraftData* const recipe : Data::CraftTable()->GetAll()) {
        const ItemData& made = *Data::GetItemData(recipe->id);
        const ExtractData* const parts = partsOf(made);
        for (const CraftMaterial& part : parts ? parts->materials : std::vector<CraftMaterial>()) {
            // Parts that the recipe does not use are not compared. Of those it uses, no more may
            // come back than went in, such as 2 out of 3.
            const auto used = std::ranges::find(recipe->materials, part.type, &CraftMaterial::type);
            if (used != recipe->materials.end()) EXPECT_LE(part.count, used->count) << made.strId.get();
        }
    }
}

// The tables go as far as the things do.
TEST_F(Prices, BetterEquipmentGivesMore) {
    const ExtractItemAddTable& more = *Data::ExtractItemAddTable();
    // Each value is compared with the one before, so entries 0 to 20 must rise strictly. A table
    // that ended at 15 and gave 0 beyond would fail at 16.
    for (int32_t i = 1; i <= 20; ++i) EXPECT_GT(more.GetStrValue(i), more.GetStrValue(i - 1)) << i;
    for (int32_t i = 1; i <= 10; ++i) EXPECT_GT(more.GetTierValue(i), more.GetTierValue(i - 1)) << i;
}

} // namespace
} // namespace game
