/*
 * Sells extra places for the bag or the warehouse, one step at a time. A Kind carries member
 * pointers for the current size, the highest size and the store item, so the same code serves both
 * windows. Offer checks the limits and opens the window, DoInvalidate shows the step, and OnYes
 * buys it and calls Offer again with the same kind. The offers thus go on until a limit is met,
 * which ends in a toast.
 */
#include "client/inventory/storage/ExpentionWindow.h"

#include "client/app/sound/SoundPlayer.h"
#include "client/store/rules/Purchase.h"
#include "client/ui/windows/Window.h"
#include "data/parameters/GameParameters.h"
#include "data/store/StoreTable.h"

namespace game {

AUTHORED(ExpentionWindow, ModalWindow, before, after, addCount, price, Btn_Yes)
AUTHORED(ExpentionInvenWindow, ExpentionWindow)
AUTHORED(ExpentionWarehouseWindow, ExpentionWindow)

const ExpentionWindow::Kind ExpentionWindow::bag{
    "ExpentionInvenWindow", &TeamTable::CurrentInventorySize, &GameParameters::getExpandInventoryMaxCount,
    &GameParameters::getExpandInventoryStoreItem, "inventory.expandfull"};
const ExpentionWindow::Kind ExpentionWindow::warehouse{
    "ExpentionWarehouseWindow", &TeamTable::CurrentWarehouseSize, &GameParameters::getExpandWarehouseMaxCount,
    &GameParameters::getExpandWarehouseStoreItem, "warehouse.expandfull"};

static const StoreData* stepOf(const ExpentionWindow::Kind& kind) {
    return Data::LoadedTable<StoreTable>().Get((Data::LoadedTable<GameParameters>().*kind.storeItem)());
}

void ExpentionWindow::Offer(const Kind& kind) {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team) return;
    // Two limits have to leave room: the size must be below the highest one, and the purchases so
    // far below the step's restrictLimit. If either is used up, control falls through to the
    // toast, while a missing store item returns without one.
    if ((team->team.*kind.size)() < (Data::LoadedTable<GameParameters>().*kind.most)()) {
        const StoreData* const step = stepOf(kind);
        if (!step) return;
        if (team->GetPurchaseCount(TimeUtil::GetCurrentUSec(), *step) < step->restrictLimit) {
            SoundPlayer::PlaySfx("message_box");
            return void(WindowManager::open(kind.window, false));
        }
    }
    Toast::ShowMsg(Toast::Key(kind.full));
}

void ExpentionWindow::onCreate() {
    onClick(Btn_Yes, [this] { OnYes(); });
}

void ExpentionWindow::DoInvalidate() {
    const StoreData* const step = stepOf(kind());
    if (!step) return;
    const int32_t size = (mine().team.*kind().size)();
    GUIHelper::setInt(before, size, true);
    // With 50 places and a count1 of 10, the labels read 50 and 60.
    GUIHelper::setInt(after, size + step->count1, true);
    addCount->setParams({step->count1});
    const StorePriceInfo& cost = step->priceInfo;
    price->Set(cost, 1);
    // The payment type is copied into the closure, so it doesn't lean on the local reference cost
    // when it runs later.
    const auto goToShop = [this, type = cost.paymentType] {
        ButtonHandler::OnGoToShop_Point("notenough_point", type);
        return Close();
    };
    GUIHelper::SetInteractable(Btn_Yes, ButtonHandler::Checker(mine().hasPoint(cost.paymentType, cost.price),
                                                               Toast::Key("notenough_point"), goToShop));
}

void ExpentionWindow::OnYes() {
    const StoreData* const step = stepOf(kind());
    if (!step) return;
    DoBuy(this, {*step}, [this](const NetMsg::BuyItem::Result&) {
        // Closing comes first, because Offer may open the window of the same kind again for the
        // next step.
        Close();
        Offer(kind());
    });
}

} // namespace game
