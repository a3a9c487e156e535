/*
 * Sends the stack shown in the detail window on by its kind: into a dungeon room, to a store menu,
 * to an upgrade window, to a count dialog or straight into use. OnUse is the entry and relies on
 * material_ and data_, which Show has filled. Kinds with a case of their own return from it; the
 * others go on to the inherit check and, failing that, use one piece through DoUseSlotItem.
 */
#include <algorithm>

#include "client/inventory/bag/CharacterWindow.h"
#include "client/inventory/details/ItemDetailWindow.h"
#include "client/inventory/picking/ItemSplitWidget.h"
#include "client/modes/rooms/RoomAnswer.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/store/StoreLockManager.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/ItemTotalWorkType.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ItemData.h"
#include "data/store/StoreTable.h"
#include "records/team/items/MaterialSchema.h"

// What becomes of a stack that the player uses.
namespace game {

using namespace NetMsg;

// The tab serves twice: lockOf derives the lock from it, and it goes along as the second param.
// The data may be null, as for SlotExpand.
static void work(ItemTotalWorkType tab, const ItemData* data) {
    leadTo({"ItemTotalWorkWindow", lockOf(tab)}, data, tab);
}

// --- Tickets ---

static void enterChaosDungeon(ItemType ticket) {
    if (!CurrentBattle::isInField()) return Toast::ShowMsg(Toast::Key("battlemenu.onlyinfield"));
    if (ContentLocks::get().isLock_Battle(ContentType::Battle_ChaosDungeon, true)) return;
    CreateTicketDungeon request;
    request.itemType = ticket;
    const auto answered = [](const DungeonQueue_Enqueue::Result& room) { showRoom(room, *room.dungeonId); };
    ask(WindowManager::instance(), request, answered); // the room is there in any case
}

static bool pays(const StorePriceInfo& price, ItemType ticket) {
    return std::ranges::find(*price.materialItemTypes, ticket) != price.materialItemTypes->end();
}

// The menu of the store in which one pays with this ticket.
static StoreMenuCategory FindMenuCategoryOfTicket(const ItemData& ticket) {
    constexpr std::string_view extracts = "Extract_Equipment_";
    constexpr std::pair<ItemType, StoreMenuCategory> summons[] = {
        {ItemType{6968}, StoreMenuCategory::Pet},
        {ItemType{8187}, StoreMenuCategory::Pet},
        {ItemType{6969}, StoreMenuCategory::Vehicle},
        {ItemType{8188}, StoreMenuCategory::Vehicle}};
    // These ids are settled before the stores are searched, so no store row can send them
    // elsewhere: 8187 matches the second pair and gives Pet.
    for (const auto& [type, menu] : summons) {
        if (ticket.id == type) return menu;
    }
    const std::string name = EnumUtil<ItemType>::ToString(ticket.id);
    if (name.size() > extracts.size() && name.starts_with(extracts)) return StoreMenuCategory::Equipment;
    // The first store in table order wins that takes the ticket in either price, is not disabled
    // and has a menu other than None. A store with None alone is passed over, and if no store is
    // left the answer is Costume.
    for (const StoreData* each : Data::LoadedTable<StoreTable>().GetAll()) {
        if (!pays(each->priceInfo, ticket.id) && !pays(each->priceInfo2, ticket.id)) continue;
        if (StoreLockManager::isDisable(each->id)) continue;
        for (const StoreMenuCategory menu : *each->menu) {
            if (menu != StoreMenuCategory::None) return menu;
        }
    }
    return StoreMenuCategory::Costume;
}

static void spendTicket(const ItemData& ticket) {
    constexpr ItemType resetSkillpoints{5604};
    if (ticket.id == resetSkillpoints) return void(leadTo({"SkillWindow"}));
    ButtonHandler::DoGoToShop(FindMenuCategoryOfTicket(ticket), nullptr);
}

// --- All kinds ---

void ItemDetailWindow::OnUse() {
    if (!material_) return;
    switch (data_->kindType) {
        case ItemKindType::TicketChaosDungeon:
            return enterChaosDungeon(data_->id);
        case ItemKindType::TicketStore:
            return spendTicket(*data_);
        case ItemKindType::IdentifyStone:
            return work(ItemTotalWorkType::MultiIdentify, data_);
        case ItemKindType::ReidentifyStone:
            return work(ItemTotalWorkType::MultiReidentify, data_);
        case ItemKindType::RegradeStone:
            return work(ItemTotalWorkType::Regrade, data_);
        case ItemKindType::SlotExpand:
            return work(ItemTotalWorkType::SlotAdd, nullptr);
        case ItemKindType::SendMailBox:
            if (CharacterWindow::CheckBoxLevel(*data_)) leadTo({"OpenSendMailBoxWindow"}, material_);
            return;
        case ItemKindType::ExpPotion:
            // The answer may come when the window is gone, so the callback holds a Ref and tests
            // it.
            return ItemSplitWidget::Ask(material_, 1, material_->num, [self = Ref(this)](int32_t count) {
                if (self) self->DoUseSlotItem(count);
            });
        default:
            break;
    }
    // Inherit tickets are told by the upgrade table, not by kindType, so this stands before the
    // plain use, which would otherwise take them.
    if (Data::LoadedTable<ItemUpgradeTable>().IsInheritTicket(data_->id)) {
        return void(leadTo({"ItemInheritWindow", ContentLockType::ItemInherit}, data_));
    }
    DoUseSlotItem(1);
}

// Uses the thing. When none is left, the window closes.
void ItemDetailWindow::DoUseSlotItem(int32_t count) {
    // Captures nothing of the window, so it can run after that has closed. Closing is left to
    // closeWhenGone.
    const auto used = [] {
        Session::fireInventoryModified();
        WindowManager::Invalidate();
    };
    ShortcutSlotDataMgr::useSlotItem(data_->id, used, false, true, count);
}

} // namespace game
