// Which entries a list of the store shows.
#include <algorithm>

#include "client/app/status/VersionCheckModule.h"
#include "client/net/session/Session.h"
#include "client/net/stores/IMarket.h"
#include "client/store/StoreLockManager.h"
#include "client/store/rules/StoreHelper.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable_Group.h"
#include "state/purse/OfferRules.h"

namespace game {

// Drops null entries and those for real money that have no item id in the present market. One cash
// price out of the two is enough to need an id; entries without a cash price stay in every market.
StoreHelper::Entries StoreHelper::checkIapAble(Entries entries) {
    IMarket& market = IMarket::get();
    const Platform platform = market.marketPlatform();
    const std::string subType = market.marketSubType();
    const auto isUnsold = [&](const StoreData* entry) {
        if (!entry) return true;
        const bool isForMoney = entry->priceInfo.paymentType == RewardType::Cash ||
                                entry->priceInfo2.paymentType == RewardType::Cash;
        return isForMoney && GetMarketItemId(entry->id, platform, subType).empty();
    };
    std::erase_if(entries, isUnsold);
    return entries;
}

// Like FilterLevel, this is true for an entry that is to be left out. An entry without race
// filters passes for every race.
bool StoreHelper::FilterRaceType(const StoreData& data) {
    return !data.racetypeFilters.empty() && !OfferRules::isForRace(data, Session::raceType());
}
bool StoreHelper::FilterLevel(const StoreData& data) {
    const TeamInfo* const team = Session::getTeamInfo();
    // Without team info the player counts as level 1.
    return !OfferRules::isForLevel(data, team ? team->level() : 1);
}

namespace {

// Entries that follow each other, as far as the list has them.
using Chain = std::vector<const StoreData_GroupUnit*>;

// Adds the first step of a chain that can still be bought, or else the last one.
void addStep(StoreHelper::Entries& shown, Chain chain) {
    const auto add = [&](const StoreData_GroupUnit& unit) {
        if (const StoreData* const entry = Data::LoadedTable<StoreTable>().Get(unit.storeid))
            shown.push_back(entry);
    };
    // A lone unit is shown without a look at its purchase count or lock.
    if (chain.size() == 1) return add(*chain[0]);
    std::ranges::stable_sort(chain, {}, &StoreData_GroupUnit::order);
    // In a chain A, B, C, where only C has no child, B is shown once A is bought up or disabled.
    // With A and B both over, C is shown even if it is over too, so the chain does not vanish from
    // the store.
    for (const StoreData_GroupUnit* unit : chain) {
        const bool isLast = unit->childStoreId.empty();
        const bool isOver = !StoreHelper::isAbleCheckPurchasedCount(unit->storeid) ||
                            StoreLockManager::isDisable(unit->storeid);
        if (!isLast && isOver) continue;
        add(*unit);
        if (!isLast) return;
    }
}

} // namespace

StoreHelper::Entries StoreHelper::checkStoreGroup(Entries entries) {
    if (VersionCheckModule::serverGroup() == "REVIEW") return entries; // who reviews the game sees all
    const auto& groups = Data::LoadedTable<StoreTable_Group>();
    Entries shown;
    std::vector<std::pair<int32_t, Chain>> chains; // in the order of the list
    for (const StoreData* entry : entries) {
        if (!entry || FilterRaceType(*entry) || FilterLevel(*entry)) continue;
        const StoreData_GroupUnit* const unit = groups.findGroupUnit(entry->id);
        if (!unit) {
            shown.push_back(entry);
            continue;
        }
        auto chain = std::ranges::find(chains, unit->groupId, &std::pair<int32_t, Chain>::first);
        if (chain == chains.end()) chain = chains.insert(chain, {unit->groupId, {}});
        chain->second.push_back(unit);
    }
    // Chains follow all entries without a group, wherever they stood: X, a1, Y, a2 becomes X, Y
    // and then the step chosen from a1 and a2.
    for (auto& [id, chain] : chains) addStep(shown, std::move(chain));
    return shown;
}

} // namespace game
