/*
 * Ties a window to one person in the field for as long as the hero stands near him. Show looks him
 * up by the window's parameter, lets the subclass reject him through FilterError, and only then
 * opens and lets him speak. From there onFrame measures the distance and calls Close, which
 * silences the dialog and closes the details too. goods() reads the same seller_, so it is empty
 * until he was found.
 */
#include "client/store/traders/ShopWindow.h"

#include "battle/monsters/Monster.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/net/session/CurrentBattle.h"
#include "client/store/StoreLockManager.h"
#include "client/store/traders/ShopDetailWidget.h"
#include "client/ui/windows/Window.h"
#include "core/log/Logger.h"
#include "core/math/PlaneGeometry.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "data/parameters/BattleParameter.h"
#include "data/store/StoreTable.h"

namespace game {

AUTHORED(ShopWindow, WidgetWindow, dialog, optional(btnClose), optional(grid), optional(detailWnd))

void ShopWindow::onCreate() {
    onClick(btnClose, [this] { Close(); });
}

// --- Who offers it ---

static StoreMenuCategory menuOf(const LobbyNpc& seller) {
    return seller.setting ? seller.setting->shopCategory : StoreMenuCategory::None;
}

bool ShopWindow::isTrader(const LobbyNpc& seller) {
    return seller.npcPoint->npcType == NpcType::NpcShop && menuOf(seller) != StoreMenuCategory::None;
}

std::vector<const StoreData*> ShopWindow::goods() const {
    if (!seller_) return {};
    const std::string stage = toText(BuildSetting::currentSetting().buildStage);
    return StoreLockManager::checkLocked(
        Data::LoadedTable<StoreTable>().findByMenuCategory(menuOf(*seller_), stage));
}

bool ShopWindow::FindSeller() {
    const auto id = getParam<std::string>();
    const WorldProxy* const world = WorldProxy::instance();
    // Set even if FilterError then rejects him: Seller() can be non-null although the window did
    // not open.
    seller_ = world ? world->npcs().findNpc(id) : nullptr;
    if (!seller_) Logger::Error("Not Exist Shop NPC (" + id + ")");
    return seller_ && !FilterError(*seller_);
}

bool ShopWindow::talks() const {
    return seller_ && seller_->setting && !seller_->setting->shopDialogId.empty();
}
void ShopWindow::talk() {
    // Cleared even if he has nothing to say, or the words of the previous seller would remain.
    dialog->ClearAndStop();
    if (talks()) dialog->Play({seller_->setting->shopDialogId}, nullptr, false);
}

bool ShopWindow::isNear() const {
    const Monster* const hero = CurrentBattle::hero();
    // A missing seller or hero counts as not near, so onFrame closes the window then as well. The
    // border itself is still near: for a parameter of 3, a distance of 6 passes.
    return seller_ && hero &&
           MathHelper::CalcDist2D(hero->getPos(), seller_->getPos()) <=
               2 * Data::BattleParameter()->NpcMoveToDist2;
}

// --- Open and closed ---

void ShopWindow::Show(bool show) {
    if (detailWnd) detailWnd->Show(false);
    if (show && !FindSeller()) return void(WidgetWindow::Close());
    WidgetWindow::Show(show);
    if (show) talk();
}

bool ShopWindow::Close() {
    dialog->ClearAndStop();
    if (detailWnd) detailWnd->Close();
    return WidgetWindow::Close();
}

void ShopWindow::onFrame() {
    WidgetWindow::onFrame();
    if (isActive() && !isNear()) Close();
}

} // namespace game
