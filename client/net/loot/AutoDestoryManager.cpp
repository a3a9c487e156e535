/*
 * Picks out found equipment that matches the player's lists and asks the server to destroy it.
 * checkAutoDestory only decides and queues; onFrame later takes the queue from the front and sends
 * one request per frame. The answer then either removes the item from the character's inventories
 * or, on an error, gives it to the player as a reward. Three empty lists mean that the feature is
 * off.
 */
#include "client/net/loot/AutoDestoryManager.h"

#include <algorithm>

#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/windows/WindowManager.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "messages/inventory/SellItems.h"
#include "records/team/items/ItemSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game {

namespace {

using CheckList = AutoDestoryManager::CheckList;

bool holds(const CheckList& list, const std::string& key) {
    return std::ranges::find(list, key) != list.end();
}

// An unidentified item matches only the prefixed key: with grade C, "Unidentified_C" must be
// listed and "C" alone does not do. The item's data must exist, which checkAutoDestory ensures.
bool hasGrade(const CheckList& list, const ItemSchema& item) {
    return holds(list, (item.unidentified() ? "Unidentified_" : "") + toText(item.data()->grade));
}

// An empty set of races passes at once only when the item has no armor type. With an armor type it
// matches no class, so the item is kept.
bool hasClass(const CheckList& list, const ItemData& data) {
    const auto races = data.getAvailableRaces();
    if (!races.present()) return false;
    if (races.empty() && !data.ExistArmorType()) return true;
    return std::ranges::any_of(races, [&](const RaceType& race) {
        const ChrData* const row = Data::GetChrData(race);
        return row && holds(list, toText(row->classType));
    });
}

// Above slot grade 3 the slots are not counted, and the item is looked up as "Option_0".
bool hasOptions(const CheckList& list, const ItemSchema& item) {
    const int32_t count = item.optionSlotGrade <= 3 ? item.getOptionSlotCount() : 0;
    return holds(list, format("Option_{0}", count));
}

void destroyItem(const std::shared_ptr<ItemSchema>& item) {
    NetMsg::AutoDestroyItem request;
    request.targetItemUId = item->Id;
    request.reqType = 1;
    const auto destroyed = [](const NetMsg::AutoDestroyItem::Result& result) {
        TeamInfo* const team = Session::getTeamInfo();
        if (!team) return;
        team->inventory.removeItem(result.deleteItemUId);
        team->tempInventory.removeItem(result.deleteItemUId);
        WindowManager::Invalidate();
    };
    // The item was held back from the bag, so it is handed over here. The team id from the time of
    // the request keeps it from reaching another character chosen meanwhile.
    const auto refused = [item, owner = Session::teamId()](const ReqError&) {
        if (Session::teamId() != owner) return;
        RewardInfo kept;
        kept.items.edit().push_back(item);
        Session::instance()->applyReward(&kept);
    };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<NetMsg::AutoDestroyItem>(destroyed), refused);
}

} // namespace

void AutoDestoryManager::StartAutoDestroy(CheckList armor, CheckList weapon, CheckList accessory) {
    armorCheckList_ = std::move(armor);
    weaponCheckList_ = std::move(weapon);
    accessoryCheckList_ = std::move(accessory);
}

// The slot is tested first, so a weapon uses its own list whatever its kindType is. Other kinds
// get an empty list, which no grade matches; it is static because a reference is returned.
const CheckList& AutoDestoryManager::listFor(const ItemData& data) const {
    static const CheckList none;
    if (data.slot == ItemSlotType::Equip_Weapon) return weaponCheckList_;
    if (data.kindType == ItemKindType::Accessory) return accessoryCheckList_;
    return data.kindType == ItemKindType::Equip ? armorCheckList_ : none;
}

bool AutoDestoryManager::checkAutoDestory(const std::shared_ptr<ItemSchema>& targetItem) {
    const bool isOn = !armorCheckList_.empty() || !weaponCheckList_.empty() || !accessoryCheckList_.empty();
    if (!targetItem || !isOn || ContentLocks::get().isLock(ContentLockType::AutoDestroyItem, true))
        return false;
    const ItemData* const data = targetItem->data();
    if (!data) return false;
    const CheckList& list = listFor(*data);
    if (!hasGrade(list, *targetItem) || !hasClass(list, *data) || !hasOptions(list, *targetItem))
        return false;
    // An item checked twice waits only once, yet the answer is true both times.
    const auto isKnown = [&](const auto& waiting) { return waiting->Id == targetItem->Id; };
    if (std::ranges::none_of(reserveAutoDeleteItemList_, isKnown)) {
        reserveAutoDeleteItemList_.push_back(targetItem);
    }
    return true;
}

// One in each frame.
void AutoDestoryManager::onFrame() {
    if (reserveAutoDeleteItemList_.empty()) return;
    // A copy, since the erase below would leave a reference to the front naming the next item.
    const auto item = reserveAutoDeleteItemList_.front();
    reserveAutoDeleteItemList_.erase(reserveAutoDeleteItemList_.begin());
    if (Session::getTeamInfo()) destroyItem(item);
}

// The server still has what waits; it comes back with the character.
void AutoDestoryManager::OnLogOut() {
    // Stopping empties only the lists, so the queue has to be cleared as well.
    StopAutoDestroy();
    reserveAutoDeleteItemList_.clear();
}

} // namespace game
