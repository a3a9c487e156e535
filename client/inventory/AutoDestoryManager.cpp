/*
 * Keeps unwanted finds out of the bag during auto battle and has the server destroy them. The
 * start of an auto battle loads the saved filter, and its end clears it. In between, each batch of
 * finds runs through checkAutoDestory, which takes matches out of the loot and puts them in a
 * queue. onFrame empties that queue one request at a time, so items already queued are still
 * destroyed after the filter is cleared.
 */
#include "client/inventory/AutoDestoryManager.h"

#include <algorithm>

#include "client/app/storage/HeroDependency.h"
#include "client/battle/control/HeroController.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/HeroNews.h"
#include "client/net/session/Session.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/windows/WindowManager.h"
#include "data/items/ItemData.h"
#include "messages/inventory/SellItems.h"
#include "records/team/items/ItemSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game {

namespace {

// Looks for the id in both the bag and the temporary inventory, because the item may wait in
// either.
void OnAutoDestroyResult(const NetMsg::AutoDestroyItem::Result& result) {
    TeamInfo* const team = Session::getTeamInfo();
    if (!team) return;
    team->inventory.removeItem(result.deleteItemUId);
    team->tempInventory.removeItem(result.deleteItemUId);
    WindowManager::Invalidate();
}

void processAutoDestroy(const std::shared_ptr<ItemSchema>& item) {
    NetMsg::AutoDestroyItem request;
    request.targetItemUId = item->Id;
    request.reqType = 1;
    // The closure shares ownership of the item, which has left the queue by now and could not be
    // given back otherwise.
    const auto refused = [item, owner = Session::teamId()](const ReqError&) {
        // A refusal may arrive after another team has logged in, and the item must not land in
        // that one's bag.
        if (Session::teamId() != owner) return;
        RewardInfo kept;
        kept.items.edit().push_back(item);
        Session::instance()->applyReward(&kept);
    };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<NetMsg::AutoDestroyItem>(OnAutoDestroyResult),
                             refused);
}

} // namespace

void AutoDestoryManager::onEnable() {
    listen(HeroController::autoBattleBegun,
           [this] { StartAutoDestroy(ItemFilter::saved(ItemFilter::WidgetType::AutoDestroy)); });
    listen(HeroController::autoBattleOver, [this] { StopAutoDestroy(); });
    listen(heroNews.finds, [this](RewardInfo& loot) {
        if (!loot.items.present()) return;
        // The predicate does more than test: each item it takes out of the loot has also been
        // queued for destruction.
        std::erase_if(loot.items.edit(), [this](const auto& item) { return checkAutoDestory(item); });
    });
}

bool AutoDestoryManager::checkAutoDestory(const std::shared_ptr<ItemSchema>& targetItem) {
    if (!targetItem || choices_.empty() || ContentLocks::get().isLock(ContentLockType::AutoDestroyItem, true))
        return false;
    const ItemData* const data = targetItem->data();
    if (!data) return false;
    const EquipChoice& choice = choices_.of(*data);
    if (!choice.GradeCheck(*targetItem) || !choice.OptionCheck(*targetItem) || !choice.ClassCheck(*data))
        return false;
    // An item reported twice is queued once, but the answer is true both times, so the second
    // report stays out of the bag too.
    const auto isKnown = [&](const auto& waiting) { return waiting->Id == targetItem->Id; };
    if (std::ranges::none_of(reserveAutoDeleteItemList_, isKnown)) {
        reserveAutoDeleteItemList_.push_back(targetItem);
    }
    return true;
}

// Destroys one item in each frame.
void AutoDestoryManager::onFrame() {
    if (reserveAutoDeleteItemList_.empty()) return;
    // A copy, not a reference: the erase below would leave a reference to the front dangling.
    const auto item = reserveAutoDeleteItemList_.front();
    reserveAutoDeleteItemList_.erase(reserveAutoDeleteItemList_.begin());
    if (Session::getTeamInfo()) processAutoDestroy(item);
}

// What he throws away was chosen for a class. It may be just what another one wears.
void AutoDestoryManager::OnLogIn(TeamInfo& team) {
    using Saved = AutoDestoryManager;
    const std::string now = team.raceType().ToString();
    const std::string before = ClientSaveData::HeroDependency::Get<Saved>(team.Id());
    if (before == now) return;
    // With nothing stored yet, the filter is kept and only the present class is noted. A stored
    // class that differs replaces the filter with an empty one.
    if (!before.empty()) ItemFilter().save(ItemFilter::WidgetType::AutoDestroy);
    ClientSaveData::HeroDependency::Set<Saved>(team.Id(), now);
}

// The server still has what waits; it comes back with the character.
void AutoDestoryManager::OnLogOut() {
    StopAutoDestroy();
    reserveAutoDeleteItemList_.clear();
}

} // namespace game
