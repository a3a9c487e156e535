/*
 * Loads store entries from CSV rows or through the synchronizer, and answers whether an entry is
 * on sale, shown in a menu or meant for a build stage. Set reads by position while sync goes by
 * key, so a new field needs a place in both. The sale, menu and mileage rules work on the loaded
 * fields alone; the current time and the build stage come from the caller.
 */
#include "data/store/StoreData.h"

#include <algorithm>

#include "core/math/ToInteger.h"
#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// Takes three cells: payment type, materials, amount. Set calls it twice in a row, so the second
// price must follow the first in the same layout.
StorePriceInfo readPrice(CSVLineReader& reader) {
    StorePriceInfo price;
    price.paymentType = reader.ParseEnum(RewardType::None);
    price.materialItemTypes = reader.ParseEnumList<ItemType>();
    price.price = reader.ParseInt();
    return price;
}

bool contains(const auto& list, const auto& value) {
    return std::ranges::find(list, value) != list.end();
}

} // namespace

bool StoreData::Set(CSVLineReader& reader) {
    id = reader.Next();
    // A row without an id is refused before its other cells are read.
    if (id.empty()) return false;
    // This is the row's position in the source and not a column of its own.
    order = reader.Line();
    img = reader.ParseTexture();
    imgPresetId = reader.ParseString();
    effect = reader.ParseResource();
    menu = reader.ParseEnumList<StoreMenuCategory>();
    category = reader.ParseEnum(StoreCategory::Point);
    rewardId1 = reader.ParseString();
    count1 = reader.ParseInt();
    rewardId2 = reader.ParseString();
    count2 = reader.ParseInt();
    pointType = reader.ParseEnum(RewardType::None);
    pointCount = reader.ParseInt();
    itemType = reader.ParseEnum(ItemType::None);
    priceInfo = readPrice(reader);
    priceInfo2 = readPrice(reader);
    mileageBack = reader.ParseFloat();
    resultEff = reader.ParseBool();
    guildLevel = reader.ParseInt();
    periodStart = PeriodDateTime::Parse(reader.Next(), false);
    periodEnd = PeriodDateTime::Parse(reader.Next(), true);
    restrictType = reader.ParseEnum(StoreRestrictType::None);
    restrictLimit = reader.ParseInt();
    restrictResetType = reader.ParseEnum(StoreRestrictResetType::None);
    buildStageFilters = reader.ParseStrList();
    racetypeFilters = reader.ParseRaceList();
    levelFilterMin = reader.ParseInt();
    levelFilterMax = reader.ParseInt();
    maxAmountPerBuy = reader.ParseInt();
    rebuyPriceType = reader.ParseEnum(RewardType::None);
    rebuyPrice = reader.ParseInt();
    return true;
}

void StoreData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("img", img);
    // Some keys differ from their fields, such as presetId here, count for count1 and
    // platformFilters for buildStageFilters. Renaming them to match would change the synced form.
    s.sync("presetId", imgPresetId);
    s.sync("effect", effect);
    s.syncenum("menu", menu);
    s.syncenum("category", category);
    s.sync("rewardId1", rewardId1);
    s.sync("count", count1);
    s.sync("rewardId2", rewardId2);
    s.sync("count2", count2);
    s.syncenum("pointType", pointType);
    s.sync("pointCount", pointCount);
    s.syncenum("itemType", itemType);
    // Both prices are written out field by field beside the entry's other keys, instead of through
    // StorePriceInfo::sync, which uses different keys.
    s.syncenum("paymentType", priceInfo.paymentType);
    s.syncenum("materialItemTypes", priceInfo.materialItemTypes);
    s.sync("price", priceInfo.price);
    s.syncenum("paymentType2", priceInfo2.paymentType);
    s.syncenum("materialItemTypes", priceInfo2.materialItemTypes);
    s.sync("price2", priceInfo2.price);
    s.sync("mileageBack", mileageBack);
    s.sync("resultEff", resultEff);
    s.sync("guildLevel", guildLevel);
    s.sync("periodStart", periodStart);
    s.sync("periodEnd", periodEnd);
    s.syncenum("restrictType", restrictType);
    s.sync("restrictLimit", restrictLimit);
    s.syncenum("restrictResetType", restrictResetType);
    s.sync("order", order);
    s.sync("platformFilters", buildStageFilters);
    s.sync("racetypeFilters", racetypeFilters);
    s.sync("levelFilterMin", levelFilterMin);
    s.sync("levelFilterMax", levelFilterMax);
    s.sync("maxAmountPerBuy", maxAmountPerBuy);
    s.syncenum("rebuyPriceType", rebuyPriceType);
    s.sync("rebuyPrice", rebuyPrice);
}

bool StoreData::IsActivated(const DateTimeOffset& now) const {
    // An entry without either bound is active at any time. With just one, GetAbsDate puts the
    // missing end beyond all times.
    return !HasPeriod() || PeriodDateTime::IsBetween(now, periodStart, periodEnd);
}

bool StoreData::IsAbleSale() const {
    // A first price in real money makes an entry sellable whatever its menus are. Otherwise a
    // single None or UnAbleStore among them blocks it; the second price plays no part.
    return priceInfo.paymentType == RewardType::Cash ||
           (!contains(menu, StoreMenuCategory::None) && !contains(menu, StoreMenuCategory::UnAbleStore));
}

bool StoreData::IsAbleMenu(StoreMenuCategory menu) {
    // NotShowButSale is refused here but not by IsAbleSale, which is how an entry can be sold
    // without being listed.
    return menu != StoreMenuCategory::None && menu != StoreMenuCategory::NotShowButSale &&
           menu != StoreMenuCategory::UnAbleStore;
}

bool StoreData::IsAbleMenu(const List<StoreMenuCategory>& menus) {
    // One hidden menu is enough to hide the entry, while an empty list counts as shown.
    return std::ranges::all_of(menus, [](StoreMenuCategory menu) { return IsAbleMenu(menu); });
}

bool StoreData::checkByBuildStage(std::string_view buildStage) const {
    // The filter applies only when both sides are filled: an entry without filters fits every
    // stage, and an empty stage accepts every entry.
    return buildStageFilters.empty() || buildStage.empty() || contains(buildStageFilters, buildStage);
}

bool StoreData::showPackageResultEff() const {
    return contains(menu, StoreMenuCategory::Package) && category != StoreCategory::ContentOpen;
}

int32_t StoreData::CalcMileageBack(int32_t amount, int32_t priceIndex) const {
    if (mileageBack <= 0) return 0;
    // Index 0 means the first price and any other index the second, so the payment type tested
    // below depends on the price chosen.
    const StorePriceInfo& price = GetPrice(priceIndex);
    const auto units = static_cast<float>(amount);
    // For real money the rate is an amount per unit: a rate of 5 for 3 units gives 15.
    if (price.paymentType == RewardType::Cash) return toInteger<int32_t>(mileageBack * units);
    if (price.paymentType != RewardType::Crystal) return 0;
    // For crystal the rate is a share of the price: 0.5 of 300 for 2 units gives 300.
    return toInteger<int32_t>(mileageBack * static_cast<float>(price.price) * units);
}

} // namespace game
