#include "server/subjects/store/Offers.h"

#include <algorithm>

#include "core/time/TimeUtil.h"
#include "data/events/BattlePassTable.h"
#include "data/framework/Data.h"
#include "data/store/SpecialOfferPopupTable.h"
#include "data/store/StoreTable.h"
#include "data/store/StoreTable_Group.h"
#include "records/cash/InappPurchaseMgr.h"
#include "records/events/EventUserInfo.h"
#include "server/Player.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/store/Purchases.h"
#include "server/subjects/store/StoreLocks.h"
#include "state/purse/OfferRules.h"
#include "state/rewards/RewardInfo.h"

namespace game {

// Whether the entry is open to the player: those of guilds are for members, some only from a certain level of
// the guild on or for the owner of a castle. The store lists those of the present level, but from a thing's
// sources players also come for earlier ones.
static bool isForHim(const Player& player, const StoreData& offer) {
    if (std::ranges::count(offer.menu, StoreMenuCategory::Guild) == 0) return true;
    const auto guild = guilds.seenBy(player).of(player.team->Id());
    if (!guild || offer.guildLevel == 0) return guild != nullptr;
    return offer.guildLevel == -1 ? !guild->castleOwned.empty() : offer.guildLevel <= guild->Level;
}

// Whether a special offer has come up for the player, because he was away or has reached a level. It then
// lasts for a while.
static bool isDue(const Player& player, const StoreData& offer) {
    const auto* const table = Data::GetTable<SpecialOfferPopupTable>();
    const bool hasBegun = StoreTable::GetPurchasedLastTime(offer, *player.team, purchases.of(player)) != 0;
    if (!table || hasBegun) return true;
    const int32_t days = LiveEvents::ofAccount(player).preConnectDay;
    return std::ranges::none_of(table->GetAll(), [&](const SpecialOfferPopupData* each) {
        using enum SpecialOfferPopupData::SpecialOfferPopupType;
        if (each->storeId != offer.id) return false;
        return (each->offerType == Return && days < each->returnCheckDay) ||
               (each->offerType == Level && player.team->level() < each->checkLevel);
    });
}

// Whether the entry belongs to a battle pass that is not running now.
static bool isOfEndedPass(const Player& player, const StoreData& offer) {
    const auto* const table = Data::BattlePassTable();
    if (!table) return false;
    const auto opensIt = [&](const BattlePassData* pass) { return pass && pass->premiumStoreId == offer.id; };
    const auto isOn = [&](const auto& event) {
        return event->eventType == EventDataType::BattlePass && opensIt(table->Get(event->checkValue)) &&
               event->isActivated(TimeUtil::GetCurrentUSec());
    };
    return std::ranges::any_of(table->GetAll(), opensIt) &&
           std::ranges::none_of(LiveEvents::all(player.server), isOn);
}

bool Offers::isOpen(const Player& player, const StoreData& offer) {
    const TeamInfo& team = *player.team;
    return offer.IsAbleSale() && offer.IsActivated(TimeUtil::Now().toLocal()) && isForHim(player, offer) &&
           isDue(player, offer) && !isOfEndedPass(player, offer) && !storeLocks.of(player).has(offer.id) &&
           OfferRules::isForRace(offer, team.raceType()) && OfferRules::isForLevel(offer, team.level());
}

bool Offers::isUnderLimit(const Player& player, const StoreData& offer, int32_t amount) {
    return StoreTable::CheckRestrict(offer, *player.team, purchases.of(player), {}, true,
                                     TimeUtil::GetCurrentUSec(), amount);
}

bool Offers::isItsTurn(const Player& player, const StoreData& offer) {
    const auto& groups = Data::LoadedTable<StoreTable_Group>();
    const StoreData_GroupUnit* unit = groups.findGroupUnit(offer.id);
    while (unit && !unit->isParent()) {
        const StoreData* const before = Data::StoreTable()->Get(unit->parentStoreId.get());
        if (before && isOpen(player, *before)) return !isUnderLimit(player, *before, 1);
        unit = groups.findGroupUnit(unit->parentStoreId.get());
    }
    return true;
}

void Offers::addMileage(RewardInfo& bought, const StoreData& offer, int32_t amount, int32_t priceIdx) {
    const int32_t mileage = offer.CalcMileageBack(amount, priceIdx);
    if (mileage > 0) bought.points.edit().Add(RewardType::Mileage, mileage);
}

} // namespace game
