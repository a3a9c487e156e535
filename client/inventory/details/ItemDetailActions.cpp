/*
 * Connects the controls of the window of one thing to what they do. onCreate binds buttons and
 * tabs; the handlers read item_, material_, data_ and row_ when they run, so they act on what is
 * shown at that moment. Wearing, marking and identifying are requests to the server, and
 * askAndRefresh redraws the window when the answer comes. Selling is handed to a callback, while
 * improving and crafting lead to other windows. Identifying plays its effect in a routine before
 * it asks.
 */
#include "client/inventory/details/ItemDetailWindow.h"
#include "client/tools/console/Console.h"
#include "client/ui/drag/TestClick.h"
#include "client/ui/lock/LockUI.h"
#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "data/craft/CraftTable.h"
#include "data/items/ItemData.h"
#include "data/quests/ContentType.h"
#include "messages/growth/IdentifyItem.h"
#include "messages/inventory/Equipment.h"
#include "messages/inventory/TempInventory.h"
#include "records/team/items/MaterialSchema.h"

// What the controls of a thing's window do. How a thing is used is in ItemDetailUse.cpp.
namespace game {

using namespace NetMsg;

// Refreshes the details by itself: the window around them may know nothing of the change.
template <class Request>
static void askAndRefresh(ItemDetailWindow* window, const Request& request) {
    ask(window, request, [window](const typename Request::Result&) { window->Invalidate(); });
}

void ItemDetailWindow::onCreate() {
    onClick(Btn_Close, [this] { Close(); });
    onClick(
        Btn_Equip, [this] { OnEquip(); }, "equip_install");
    onClick(
        Btn_UnEquip, [this] { OnUnequip(); }, "equip_release");
    onClick(Btn_Use, [this] { OnUse(); });
    onClick(Btn_Sell, [this] { OnSell(); });
    onClick(Btn_Sell2, [this] { OnSell(); });
    onClick(Btn_Strengthen, [this] { OnStrengthen(); });
    onClick(Btn_Restore, [this] { OnRestore(); });
    onClick(Btn_Option, [this] { OnOption(); });
    onClick(Btn_Inherit, [this] { OnInherit(); });
    onClick(Btn_IdentifyNormal, [this] { OnIdentify(false); });
    onClick(Btn_IdentifyHigh, [this] { OnIdentify(true); });
    onClick(Btn_MoveToInventory, [this] { OnMoveToInventory(); });
    onClick(Btn_CreateRune, [this] { OnCreateRune(); });
    onClick(Btn_ShowIdentifyProbs, [this] { OnIdentifyShowProbs(); });
    onClick(Btn_ShowOptionStoneRates, [this] { OnOptionStoneRateShowProbs(); });
    onClick(Btn_ShowChances, [this] { leadTo({"StoreProbabilityWindow"}, data_); });
    if (Session::IsManager()) { // three quick taps give him more of its type
        tmp_name->catchesPointer = true;
        // The counter is shared by pointer, so copies of this handler go on counting the same
        // taps.
        onClick(tmp_name, [this, taps = std::make_shared<TestClick>(3, 1)] {
            if (!data_ || !taps->click()) return;
            Console::Show(true);
            Console::ShowCheatItemPad(*data_);
        });
    }
    // The tabs may be absent, so each is bound only if it is there.
    if (Tab_Lock) Tab_Lock->callback = [this](TabMenu& tab) { OnLock(tab); };
    if (Tab_HideCostume) Tab_HideCostume->callback = [this](TabMenu& tab) { OnHideCostume(tab); };
    if (Tab_Fix) Tab_Fix->callback = [this](TabMenu& tab) { OnFix(tab); };
}

// --- Wearing and selling ---

void ItemDetailWindow::OnEquip() {
    EquipItems request;
    request.ids = {item_->Id};
    // A first extra parameter names the slot to use instead of the item's usual one. It must hold
    // an int32_t, or the any_cast throws.
    request.slots = {extraParams.empty() ? static_cast<int32_t>(data_->slot)
                                         : std::any_cast<int32_t>(extraParams.front())};
    askAndRefresh(this, request);
}

void ItemDetailWindow::OnUnequip() {
    UnequipItem request;
    // Here too the extra parameter goes before the slot the item says it is in.
    request.slotType = extraParams.empty() ? item_->equipedSlot : std::any_cast<int32_t>(extraParams.front());
    askAndRefresh(this, request);
}

void ItemDetailWindow::OnSell() {
    // Looks the item up again in what the player has now, as it may have gone since the window was
    // opened; then nothing is sold. Without an item_ it is a material, and the flag of its row
    // decides below.
    const auto item = item_ ? mine().findItem(item_->Id) : nullptr;
    if (item_ && !item) return;
    if (item ? item->noSell() : data_->GetFlag(ItemFlag::NoSell)) {
        return Toast::ShowMsg(Toast::Key("invalid_itemflag_nosell"));
    }
    // The sale itself is up to the callback, which gets the row before the window closes.
    if (onSellCallback) onSellCallback(row_);
    Close();
}

// --- Its marks. The tabs show what the server has answered ---

void ItemDetailWindow::OnLock(TabMenu& tab) {
    // An item with Id 0 can't be named in a request, so it gets no mark.
    if (!item_ || item_->Id == 0) return;
    LockItem request;
    request.id = item_->Id;
    // The tab still shows the old state, so its opposite is asked for: an unselected tab sends
    // true.
    request.islocked = !tab.selected();
    askAndRefresh(this, request);
}

void ItemDetailWindow::OnHideCostume(TabMenu& tab) {
    if (!item_ || item_->Id == 0) return;
    HideCostume request;
    request.id = item_->Id;
    request.isHide = !tab.selected();
    askAndRefresh(this, request);
}

// Marks a thing as fixed, or takes the mark away. Things that wait in the temporary bag have no such mark: of
// a stack there, the one in the bag gets it.
void ItemDetailWindow::OnFix(TabMenu& tab) {
    FixItem request;
    // An item is named by its id and a material by its type, with 0 for the one that doesn't
    // apply. When both are 0 nothing is sent.
    request.id = item_ ? item_->Id : 0;
    request.matType = material_ ? material_->type() : 0;
    request.isFixed = !tab.selected();
    if (request.id != 0 || request.matType != 0) askAndRefresh(this, request);
}

// --- Making it better ---

// Opens the way with the item. It is none when a tutorial presses the button while something else is shown.
static void improve(const std::shared_ptr<ItemSchema>& item, const Way& way) {
    if (item) leadTo(way, item);
}

void ItemDetailWindow::OnStrengthen() {
    improve(item_, {"ItemStrengthenWindow", ContentLockType::ItemStrengthen});
}
void ItemDetailWindow::OnOption() {
    improve(item_, {"ItemOptionWindow", ContentLockType::ItemOption});
}
void ItemDetailWindow::OnInherit() {
    improve(item_, {"ItemInheritWindow", ContentLockType::ItemInherit});
}
void ItemDetailWindow::OnRestore() {
    improve(item_, {"ItemRestoreWindow"});
}

void ItemDetailWindow::OnCreateRune() {
    leadTo({"RuneCreateWindow"}, material_);
}

void ItemDetailWindow::OnIdentify(bool highclass) {
    // While identifying_ is set a further tap is ignored, so that the request isn't sent twice for
    // one effect.
    if (identifying_ || ContentLocks::get().isLock(ContentLockType::ItemIdentify, true)) return;
    identifying_ = start(CoOnIdentify(highclass));
}

Routine ItemDetailWindow::CoOnIdentify(bool highclass) {
    // Puts the effect and the shine out in its destructor. That also happens when the routine is
    // destroyed during the wait, so neither can stay on.
    struct Effect {
        Ref<SceneObject> object;
        Ref<ItemIconWidget> icon;
        ~Effect() {
            EngineHelper::setActive(object, false);
            if (icon) icon->DisableItemIconShine();
        }
    };
    // The request is made up before the wait, so it names the item that was tapped even if item_
    // has changed by the time it is sent.
    IdentifyItem request;
    request.itemUids = {item_->Id};
    request.highclass = highclass;
    {
        // Lock and effect live in this inner block, so both are gone before the request is sent.
        const Effect effect{identifyEff, icon};
        // Asked for 1 more than the wait below, so that the lock doesn't run out before the effect
        // ends.
        const auto lock = LockUI::Lock(identifyEffDuration + 1, false);
        EngineHelper::setActive(identifyEff, true);
        icon->EnableItemIconShine();
        co_await seconds(identifyEffDuration);
    }
    askAndRefresh(this, request);
}

// --- Chances ---

template <class Panel>
static void showOver(ItemDetailWindow& window, Panel& panel) {
    // Switched off first, so without a modal to show it the panel stays hidden.
    panel.object()->setActive(false);
    if (Modal* const modal = Modal::instance()) modal->Show(*panel.object(), window.object(), {}, true);
}

void ItemDetailWindow::OnIdentifyShowProbs() {
    if (auto* const panel = identifyConfirm_.Get(true)) showOver(*this, *panel);
}

void ItemDetailWindow::OnOptionStoneRateShowProbs() {
    if (!material_ || data_->kindType != ItemKindType::OptionStone) return;
    auto* const panel = optionStoneRate_.Get(true);
    if (!panel) return;
    // The panel has to know its stone before it is shown.
    panel->stone = data_->id;
    showOver(*this, *panel);
}

// --- Its way ---

void ItemDetailWindow::OnMoveToInventory() {
    // Without room the player gets a toast, no request is sent, and the window stays open.
    if (!mine().hasEmptyInventory(*data_, 1)) return Toast::ShowMsg(Toast::Key("inventory.full_cantmove"));
    MoveInventoryFromTemp request;
    request.items = {row_->ID()};
    // Closes instead of refreshing, since the thing shown has left the temporary bag.
    ask(this, request, [this](const MoveInventoryFromTemp::Result&) { Close(); });
}

void ItemDetailWindow::onClickCraftable(ItemType itemType) {
    object()->sendUp("Hide"); // what tells of it over the craft window
    const CraftData* const recipe = Data::LoadedTable<CraftTable>().Get(itemType);
    // A missing recipe isn't taken for a rune: it goes on to the craft window as null.
    if (recipe && recipe->job == JobType::None) return OnCreateRune(); // runes belong to no job
    leadTo({"ItemCraftWindow", ContentLockType::Craft, ContentType::Craft}, recipe);
}

bool ItemDetailWindow::DoClose(bool closeStrengthen) {
    for (const char* each : {"ItemOptionWindow", "ItemRestoreWindow", "ItemStrengthenWindow"}) {
        WidgetWindow* const window = WindowManager::get(each, false);
        // Compared as text, since two equal literals needn't have the same address. The strengthen
        // window is left open unless closeStrengthen asks for it.
        const bool stays = !closeStrengthen && each == std::string_view("ItemStrengthenWindow");
        if (window && window->isActive() && !stays) window->Close();
    }
    // Named with its class to run the base version, whatever this class makes of Close.
    return WidgetWindow::Close();
}

} // namespace game
