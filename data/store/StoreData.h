#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/assets/AssetPath.h"
#include "core/values/RaceType.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/IData.h"
#include "data/store/PeriodDateTime.h"
#include "data/store/StoreCategory.h"
#include "data/store/StoreMenuCategory.h"
#include "data/store/StorePriceInfo.h"

namespace game {

// Whose purchases count towards the limit of an entry.
GAME_ENUM(StoreRestrictType, None, Account, Character)

// When the count of a limited store entry starts again.
GAME_ENUM(StoreRestrictResetType, None, Day, Week, Month, SubscribeDay)

// An entry of the store or of a shop: a row of StoreTable.
class StoreData : public CSVTableData, public IData<std::string> {
public:
    std::string id;
    TexturePath img;
    Text imgPresetId;
    ResourcePath effect;
    List<StoreMenuCategory> menu; // that list it

    // What it gives, as its category has it.
    StoreCategory category = StoreCategory::Point;
    RewardType pointType = RewardType::None; // besides, None for no points
    int32_t pointCount = 0;
    ItemType itemType = ItemType::None;
    Text rewardId1; // a RewardTable row, an event or a kind of system support
    int32_t count1 = 0;
    Text rewardId2;
    int32_t count2 = 0;

    StorePriceInfo priceInfo; // either of the two
    StorePriceInfo priceInfo2;
    float mileageBack = 0;  // see CalcMileageBack
    bool resultEff = false; // the purchase shows an effect

    // Who can buy it, and when.
    int32_t guildLevel = 0; // of guild stores: 0 for any level, -1 for the store of guild castles
    Maybe<PeriodDateTime> periodStart;
    Maybe<PeriodDateTime> periodEnd;
    StoreRestrictType restrictType = StoreRestrictType::None;
    int32_t restrictLimit = 0; // purchases in a period; for a subscription the days that one unit lasts
    StoreRestrictResetType restrictResetType = StoreRestrictResetType::None;
    List<std::string> buildStageFilters; // none for all
    List<RaceType> racetypeFilters;
    int32_t levelFilterMin = 0; // both 0 for all levels
    int32_t levelFilterMax = 0;
    int32_t maxAmountPerBuy = 0;

    int32_t order = 0; // its line in the source
    RewardType rebuyPriceType = RewardType::None;
    int32_t rebuyPrice = 0;

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    const std::string& ToString() const { return id; }
    bool Set(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;

    bool HasPeriod() const { return periodStart.present() || periodEnd.present(); }
    bool IsActivated(const DateTimeOffset& now) const;
    bool IsAbleSale() const;
    // Whether entries of a menu, or of all these menus, are shown.
    static bool IsAbleMenu(StoreMenuCategory menu);
    static bool IsAbleMenu(const List<StoreMenuCategory>& menus);
    bool checkByBuildStage(std::string_view buildStage) const;
    static bool IsRebuyable() { return true; }
    bool showPackageResultEff() const;

    const StorePriceInfo& GetPrice(int32_t priceIndex) const {
        return priceIndex == 0 ? priceInfo : priceInfo2;
    }
    // The mileage that a purchase gives back: for real money by unit, for crystal as a share of the price.
    int32_t CalcMileageBack(int32_t amount, int32_t priceIndex) const;
};

} // namespace game
