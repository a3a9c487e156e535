/*
 * Fills the costume list, previews a costume on the hero and moves costumes into the sale cart.
 * Almost every change ends in Invalidate or DoInvalidate, which rebuilds the worn places, the
 * filtered list and the preview from the player's current state. A tap on a costume has two
 * meanings: with the cart open it adds the costume to the sale, otherwise it opens the details,
 * and the costume open there is what the preview puts on. The grid asks this window for its size
 * and cells, so filtered_ must be rebuilt before the grid is refreshed.
 */
#include "client/inventory/bag/CostumeWindow.h"

#include <algorithm>

#include "client/inventory/filter/ItemFilterTab.h"
#include "client/news/badges/LocalSavedNotifier.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemSlotTypeUtil.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "state/bag/ItemOrder.h"

namespace game {

AUTHORED(CostumeWindow, WidgetWindow, equipedCostumes, subCostumes, Tab_costumeType, tabs, Tab_SortDesc,
         Btn_Sell, modelViewer, sellWidget, optional(filterTab), detailWindowPivot, shade,
         rows<ItemIconWidget>(grid), itemEmptyCount)

std::string CostumeWindow::TabData::getText() const {
    return textOf("slotnames", toText(slotType));
}

void CostumeWindow::TabData::initNotifier(TabMenu&, INotifierWidget* notifier) {
    // A notifier of another kind, or none, fails the cast and is left as it is.
    if (auto* const badge = dynamic_cast<ItemTabNotifierWidget*>(notifier)) badge->slotType = slotType;
}

void CostumeWindow::onCreate() {
    // None goes first because Show picks index 0, so the window opens on the tab without a slot
    // filter.
    tabDatas_.push_back(std::make_shared<TabData>(ItemSlotType::None));
    // Walks the enum by number, so the costume slots from Costume_Set to Costume_HeadUp have to
    // stay contiguous; a value put between them would get a tab too.
    for (auto slot = static_cast<int32_t>(ItemSlotType::Costume_Set);
         slot <= static_cast<int32_t>(ItemSlotType::Costume_HeadUp); ++slot) {
        tabDatas_.push_back(std::make_shared<TabData>(ItemSlotType{slot}));
    }
    onClick(Btn_Sell, [this] { OnSell(); });
    Tab_costumeType->callback = [this](TabMenu& tab) { OnToggle(tab); };
    Tab_SortDesc->callback = [this](TabMenu& tab) {
        TabMenu::Toggle(tab);
        Invalidate();
    };
    if (filterTab) filterTab->containAction = [this] { AutoContainer(); };
    InnerPanel::on(sellWidget, [this] { sellWidget->Close(); });
}

// --- Shown and hidden ---

void CostumeWindow::Show(bool show) {
    if (show) {
        // Toggling from a known state makes the window open on the same set of places, whichever
        // was shown when it was last closed.
        Tab_costumeType->setSelected(false);
        OnToggle(*Tab_costumeType);
        details().onSellCallback = [this](const auto& row) { OnSellCallback(row); };
        // The preview and the mark in the list depend on what is open in detail, so both are
        // redrawn once it closes.
        details().onClosed = [this] { Invalidate(); };
        details().Show(false);
        InnerPanel::on(&details(), [this] { details().Close(); });
        grid->SetEmptyChecker(this);
        grid->SetData(this, false);
        const auto onTabChanged = [this](const std::shared_ptr<TabData>& tab) {
            selectedTab_ = tab->slotType;
            // The list still holds the old tab's rows here, so the jump to the top is only noted
            // and DoInvalidate makes it after the refresh.
            gridPosReset_ = true;
            Invalidate();
        };
        tabs->init<TabData>(onTabChanged, 0, tabDatas_);
        gridPosReset_ = true;
    } else {
        // An open cart would keep isSelling() true, and the window would come back in the middle
        // of a sale.
        sellWidget->Close();
    }
    WidgetWindow::Show(show);
}

void CostumeWindow::onEnable() {
    listen(Session::onModifiedInventory, [this] { Invalidate(); });
}

void CostumeWindow::onFrame() {
    // Checked in each frame, so the shade follows the details however they were opened or closed.
    EngineHelper::setActive(shade, details().isActive());
    WidgetWindow::onFrame();
}

void CostumeWindow::OnToggle(TabMenu& tab) {
    TabMenu::Toggle(tab);
    // Exactly one of the two panels is active afterwards. Set reads subCostumes->isActive() to
    // decide which places a tapped costume is meant for.
    EngineHelper::setActive(equipedCostumes, tab.selected());
    EngineHelper::setActive(subCostumes, !tab.selected());
}

// --- What is shown ---

void CostumeWindow::DoInvalidate() {
    const auto hero = mine().CreateHero();
    const auto onTapped = [this](ItemSlotWidget& slot) { OnDeselect(slot); };
    equipedCostumes->Set(*hero, 0, true, onTapped);
    subCostumes->Set(*hero, 0, true, onTapped);
    refreshInfos();
    if (details().isActive()) details().DoInvalidate();
    showPreview(*hero);
    // The flag is cleared as it is read, so a later refresh, such as one after a change in the
    // bag, keeps the player's scroll position.
    if (std::exchange(gridPosReset_, false)) grid->setPos(0);
}

// Shows the hero in the costume that is open in detail, in place of what he wears in that slot.
void CostumeWindow::showPreview(const MonsterInfo& hero) {
    // The changes below go to the clone's own item list, so the hero that the panels were filled
    // from keeps what he wears.
    const auto preview = hero.Clone(); // with a list of its own
    preview->teamId = 0;
    const auto open = std::dynamic_pointer_cast<ItemSchema>(ItemDetailWindow::selectedBelong());
    if (open && open->data()) {
        // Whatever is worn in the same slot goes first, so the slot ends up with one costume. If
        // the open costume is itself worn, it is taken out here and put back below, not doubled.
        std::erase_if(*preview->items, [&](const std::shared_ptr<ItemSchema>& worn) {
            return worn->data() && worn->data()->slot == open->data()->slot;
        });
        preview->items->push_back(open);
    }
    *preview->items = ItemSlotTypeUtil::RemoveStatEquipment(*preview->items);
    modelViewer->LoadCharacter(*preview, "LobbyAni_stand");
}

void CostumeWindow::refreshInfos() {
    if (isSelling()) sellWidget->DoInvalidate();
    // A costume is listed if it belongs to the selected tab and, during a sale, if the cart's
    // filter lets it through. Things without data are left out before their slot is read.
    filtered_ = mine().inventory.FindAllItems(
        [this](const ItemSchema& item) {
            const ItemData* const data = item.data();
            const bool isIn = data && data->isCostume() &&
                              (selectedTab_ == ItemSlotType::None || data->slot == selectedTab_);
            return isIn && (!isSelling() || sellWidget->filterItem(item));
        },
        false);
    sortByRating(filtered_, mine().level(), false);
    grid->Refresh(true);
}

int32_t CostumeWindow::count() const {
    const auto all = static_cast<int32_t>(filtered_.size());
    constexpr int32_t line = 5;
    // Short lists are padded to itemEmptyCount places, longer ones to full lines of five. With the
    // default of 20, 3 costumes give 20 places and 21 give (21 + 4) / 5 * 5 = 25.
    return all < itemEmptyCount ? itemEmptyCount : (all + line - 1) / line * line;
}

void CostumeWindow::Set(int32_t idx, SceneObject& obj, bool force) {
    auto* const icon = obj.get<ItemIconWidget>();
    if (!icon) return;
    obj.setActive(true);
    const auto all = static_cast<int32_t>(filtered_.size());
    // Places past the end get no item. Turning the order round mirrors the filled places alone:
    // with 7 costumes, place 0 shows row 6 and place 6 shows row 0, while the empty places stay at
    // the end.
    const auto item = idx < all ? filtered_[Tab_SortDesc->selected() ? all - idx - 1 : idx] : nullptr;
    if (auto* const badge = obj.getInTree<ItemNotifierWidget>(true)) badge->Set(item.get());
    // The first test keeps empty places unmarked when nothing is open, as two null pointers would
    // compare equal.
    icon->SetSelected(item && item == ItemDetailWindow::selectedBelong());
    if (!item) return icon->Clear(ItemIconWidget::State::Empty2);
    icon->SetInventory(item, force);
    // The costume is taken from the tapped icon at the time of the tap, not captured here.
    icon->callback = [this](ItemIconWidget& tapped) {
        const auto costume = tapped.item();
        if (!costume || !costume->data()) return;
        // The distance between the two ranges of slots. It is taken from the first pair and used
        // for the rest, so the _Sub slots must follow the same order as the plain ones:
        // Costume_Set leads to Costume_Set_Sub, the slot after it to the one after
        // Costume_Set_Sub.
        constexpr auto toAppearance = static_cast<int32_t>(ItemSlotType::Costume_Set_Sub) -
                                      static_cast<int32_t>(ItemSlotType::Costume_Set);
        const int32_t slot = static_cast<int32_t>(costume->data()->slot);
        OnItemClicked(costume, ItemSlotType{subCostumes->isActive() ? slot + toAppearance : slot});
    };
}

// --- Taps ---

void CostumeWindow::OnItemClicked(const std::shared_ptr<ItemSchema>& item, ItemSlotType slotType) {
    // Opening a costume and putting it up for sale both count as having seen it, and so does a tap
    // on a locked one, which is then ignored in a sale.
    LocalSavedNotifier::items.Read(toText(item->Id));
    if (!isSelling()) return selectItem(item, slotType);
    if (item->GetFlag(ItemFlag::Locked, false)) return;
    sellWidget->addItem(item);
    DoInvalidate();
}

void CostumeWindow::selectItem(const std::shared_ptr<ItemSchema>& item, ItemSlotType slotType) {
    // The target slot has to be in place before ShowRow opens the details with it.
    details().extraParams = {static_cast<int32_t>(slotType)};
    details().ShowRow(item);
    Invalidate();
}

void CostumeWindow::OnDeselect(ItemSlotWidget& slot) {
    // Despite the name this opens the details of what is worn. The place already knows its own
    // slotType, so no shift between the two ranges is needed; an empty place does nothing.
    if (slot.item()) selectItem(slot.item(), slot.slotType);
}

// --- Selling ---

void CostumeWindow::OnSell() {
    if (isSelling()) return void(sellWidget->Close());
    // Details and cart are not kept open together, since taps go to the cart from here on.
    if (details().isActive()) details().Close();
    sellWidget->Show(true);
    sellWidget->sellTo = "costume";
    sellWidget->onSell = [this] { Invalidate(); };
    Invalidate();
}

void CostumeWindow::AutoContainer() {
    // Draws on the whole wardrobe, not just the selected tab. Needs filterTab; onCreate ties this
    // to the filter's own action, and only if there is one.
    sellWidget->addAll(filterTab->GetItemList(mine().inventory.costumes));
    Invalidate();
}

void CostumeWindow::OnSellCallback(const ItemDetailWindow::Row& row) {
    // OnSell works as a switch, so calling it during a sale would end the sale instead of adding
    // to it.
    if (!isSelling()) OnSell();
    // OnItemClicked looks at the slot only outside a sale, so None will do here.
    if (const auto item = std::dynamic_pointer_cast<ItemSchema>(row)) OnItemClicked(item, ItemSlotType::None);
}

} // namespace game
