/*
 * Dresses the character and then clears his bag. TestScenario_AutoEquip lets the CharacterWindow
 * choose among what he owns, while TestScenario_CheatEquips asks for potions and the best items by
 * cheat messages, gathers their ids in ids_ and puts them on with a single request. Both end in
 * sellTheRest, which fills the cart with what isUseless picks and confirms the sale. Dressing has
 * to come before selling, because items are judged against what he wears at that moment.
 */
#include "client/tools/scenarios/TestScenario_CheatEquips.h"

#include <algorithm>

#include "client/inventory/bag/CharacterWindow.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/tools/scenarios/TestScenarioContext.h"
#include "client/ui/windows/WindowManager.h"
#include "core/generic/EnumUtil.h"
#include "data/framework/Data.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemData.h"
#include "data/items/ItemTable.h"
#include "messages/inventory/Equipment.h"
#include "messages/inventory/ItemCheats.h"
#include "records/team/items/ItemSchema.h"
#include "state/TeamInfo.h"
#include "state/rewards/RewardInfo.h"

namespace game {

AUTHORED(TestScenario_AutoEquip, TestScenarioBase)
AUTHORED(TestScenario_CheatEquips, TestScenario_AutoEquip)

Routine TestScenario_AutoEquip::DoTest(std::shared_ptr<Context>, std::shared_ptr<Config>) {
    co_await NeedCharacter();
    const auto* const window = WindowManager::open<CharacterWindow>();
    co_await Click(window ? window->equip->autoEquip : nullptr, 1);
    co_await sellTheRest();
}

// --- The sale ---

bool TestScenario_AutoEquip::isUseless(const ItemSchema& item) {
    const ItemData* const data = item.data();
    if (!data || !(data->isEquip() || data->isCostume())) return false;
    if (item.unidentified()) return false; // nobody knows yet
    const TeamInfo& mine = *teamInfo();
    // These two refusals and being a costume settle the matter at once. Whatever else canApply
    // answers, the item goes on to the comparison with the worn one.
    const ApplyResult use =
        data->canApply(mine.raceType(), mine.level(), item.GetFlag(ItemFlag::Gotcha, false));
    if (data->isCostume() || use == ApplyResult::Err_RaceType || use == ApplyResult::Err_NoShieldCharacter)
        return true;
    // An item goes if it beats the worn one neither in required level nor in strengthening. Beside
    // a worn one of level 30 at +5, another of 30 at +5 is sold, while 28 at +6 and 32 at +0 stay.
    // An empty slot counts as level 0 and +0.
    const auto worn = mine.inventory.getEquipItem(data->slot);
    return data->reqLvMin <= (worn && worn->data() ? worn->data()->reqLvMin : 0) &&
           item.strengthen <= (worn ? worn->strengthen : 0);
}

Routine TestScenario_AutoEquip::sellTheRest() {
    const Ref<CharacterWindow> window = WindowManager::isOpened<CharacterWindow>()
                                            ? WindowManager::get<CharacterWindow>(false)
                                            : WindowManager::open<CharacterWindow>();
    if (!window || !window->inventory->isSelling())
        co_await Click(window ? window->inventory->Btn_Sell : nullptr, 1);
    // The list is longer than what is in sight, and each tap changes it.
    const auto rows = window->inventory->rows();
    // The walk goes over the rows as they were before the first tap, and pick looks up the present
    // place of each item anew. A row that holds no ItemSchema gives null in the cast and is passed
    // over.
    for (auto row = rows.rbegin(); row != rows.rend(); ++row) {
        const auto item = std::dynamic_pointer_cast<ItemSchema>(*row);
        if (item && isUseless(*item)) co_await pick(window, item);
    }
    co_await Click(window->inventory->sellWidget->Btn_Sell, 1);
    co_await ClickYes(); // some of it may be precious
    co_await CloseWindow(window, 10);
}

// Puts an item into the cart, by a tap on its tile.
Routine TestScenario_AutoEquip::pick(Ref<CharacterWindow> window, std::shared_ptr<ItemSchema> item) {
    // The coroutine takes window and item by value, so its frame holds both across the waits.
    InventoryWidget& bag = *window->inventory;
    const auto place = std::ranges::find(bag.rows(), item) - bag.rows().begin();
    bag.grid->setPos(static_cast<int32_t>(place));
    co_await seconds(0.1);
    for (SceneObject* const cell : bag.grid->Objs()) {
        const auto* const icon = cell->active() ? cell->get<ItemIconWidget>() : nullptr;
        // Items are compared by pointer, so a second item with the same values is not mistaken for
        // this one. If no active cell shows it, nothing is tapped.
        if (!icon || icon->GetBelong() != item) continue;
        co_await Click(cell->get<Button>(), 1);
        break;
    }
}

// --- Cheats ---

Routine TestScenario_CheatEquips::DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config>) {
    co_await NeedCharacter();
    auto slot = static_cast<int32_t>(ShortcutSlotIdx::QuickSlotStartIdx);
    for (const ItemType potion : std::vector<ItemType>(*context->autoUseItems)) {
        if (!Data::GetItemData(potion)) continue; // not every game has it
        // The slot moves on only for a potion that exists, so no gap is left: if the second of
        // three is unknown, the third takes the place right after the first.
        co_await GetPotionAndSet(potion, 100, ShortcutSlotIdx{slot++}, true);
    }
    // The ids live in a member, so those of an earlier run have to go first.
    ids_.clear();
    for (const ItemSlotType each : EnumUtil<ItemSlotType>::GetValues()) co_await getBest(each, context);
    // A full bag leaves some outside.
    std::erase_if(ids_, [](uint64_t id) { return !teamInfo()->inventory.findItem(id); });
    if (!ids_.empty()) {
        NetMsg::EquipItems request;
        request.ids = ids_;
        co_await Ask(request);
        WindowManager::Invalidate();
    }
    co_await sellTheRest();
}

// The slot is filled first and switched to automatic use afterwards, with a second after each
// step, so every potion takes at least two seconds.
Routine TestScenario_CheatEquips::GetPotionAndSet(ItemType type, int32_t count, ShortcutSlotIdx slot,
                                                  bool autoUse) {
    co_await CheatItem(type, count, 0, {});
    ShortcutSlotDataMgr::setSlot(slot, static_cast<int32_t>(type));
    co_await seconds(1);
    ShortcutSlotDataMgr::setSlotAutoUse(slot, autoUse);
    co_await seconds(1);
}

Routine TestScenario_CheatEquips::getBest(ItemSlotType slot, std::shared_ptr<Context> context) {
    const ItemData* const best =
        Data::LoadedTable<ItemTable>().GetBestItemForLevel(slot, teamInfo()->raceType(), teamInfo()->level());
    if (!best || !(best->isEquip() || best->isAccessory())) co_return;
    NetMsg::CheatItem request;
    request.type = best->id;
    request.count = 1;
    request.strengthen = context->testCheatItemStrenthen;
    request.tier = context->testCheatItemTier;
    // One piece is asked for, so the first item of the reward is the one to wear. Without a
    // reward, or with an id of 0, the slot adds nothing to ids_.
    co_await Ask(request, [this](const NetMsg::CheatItem::Result& reply) {
        const bool hasItem = reply.reward && !reply.reward->items->empty();
        if (hasItem && reply.reward->items->front()->Id != 0)
            ids_.push_back(reply.reward->items->front()->Id);
    });
}

} // namespace game
