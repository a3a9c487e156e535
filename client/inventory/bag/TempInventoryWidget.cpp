/*
 * Shows the belongings that wait in the temporary inventory, and a button that leads there with
 * the time left until the next one expires. The panel draws its rows from the player's current
 * data; a tap opens the details in the surrounding character window, and the move-all button
 * requests a transfer of what the bag can take.
 */
#include "client/inventory/bag/TempInventoryWidget.h"

#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "messages/inventory/TempInventory.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

AUTHORED(TempInventoryButton, Component, tmp_text, optional(alertEffect))
AUTHORED(TempInventoryWidget, WidgetBase, rows<ItemIconWidget>(grid), Btn_Close, Btn_MoveAll)

// --- The button ---

void TempInventoryButton::Show(std::function<void()> onClicked) {
    object()->setActive(true);
    onClick(this, std::move(onClicked));
    // Without a team the time is 0, which also keeps the alert off.
    const TeamInfo* const team = Session::getTeamInfo();
    const uint32_t next = team ? team->tempInventory.getExpirationTime() : 0;
    UITimeUpdater::SetRemainTimePlane(tmp_text, next, true, "");
    EngineHelper::setActive(alertEffect, false); // it begins anew
    EngineHelper::setActive(alertEffect, next != 0);
}

// --- The panel ---

void TempInventoryWidget::onCreate() {
    onClick(Btn_Close, [this] { Close(); });
    onClick(Btn_MoveAll, [this] { OnClickMoveAll(); });
}

void TempInventoryWidget::Show(bool show) {
    WidgetBase::Show(show);
    if (!show) return;
    grid->setPos(0);
    TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_12);
}

bool TempInventoryWidget::Close() {
    WindowManager::Invalidate(); // its tab shows it
    return WidgetBase::Close();
}

// An icon carries an item or a material, and each has its own detail view. Outside a character
// window the tap does nothing.
static void open(CharacterWindow* window, const ItemIconWidget& icon) {
    if (window && icon.item()) window->showItemDetail(icon.item());
    if (window && icon.material()) window->showMaterialDetail(icon.material());
}

void TempInventoryWidget::DoInvalidate() {
    grid->SetData2<ItemIconWidget>(
        mine().tempInventory.belongs, [this](const auto& row, ItemIconWidget& icon, bool) {
            icon.Set(row);
            icon.callback = [this](ItemIconWidget& tapped) { open(getParent<CharacterWindow>(), tapped); };
        });
}

// Each belonging is tested alone, for one place, and nothing is reserved for those before it: with
// one place free, three different items can all pass. Entries whose type has no data are left out.
std::vector<uint64_t> TempInventoryWidget::getMoveableItems() {
    std::vector<uint64_t> ids;
    for (const auto& each : mine().tempInventory.belongs) {
        const ItemData* const data = Data::GetItemData(each->itemType());
        if (data && mine().hasEmptyInventory(*data, 1)) ids.push_back(each->ID());
    }
    return ids;
}

void TempInventoryWidget::OnClickMoveAll() {
    if (mine().tempInventory.belongs.empty()) return;
    NetMsg::MoveInventoryFromTemp request;
    request.items = getMoveableItems();
    // Something is waiting here but none of it fits, so the player gets a message in place of an
    // empty request.
    if (request.items.empty()) return Toast::ShowMsg(Toast::Key("inventory.full_cantmove"));
    ask(this, request);
}

} // namespace game
