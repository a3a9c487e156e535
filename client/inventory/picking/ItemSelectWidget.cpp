/*
 * Fills a grid with what two handlers let through from the player's bag, and hands the tapped
 * thing back to them. refreshItems asks their filters, narrows the result to the selected tab and
 * stores it in items_, materials_ and materialNums_, from which the grid draws through count and
 * Set. A tapped item goes straight to its handler, while a stack may first pass through
 * ItemSplitWidget. The bag can change before that answer comes, so OnSplitCompleted checks the
 * amount again.
 */
#include "client/inventory/picking/ItemSelectWidget.h"

#include "client/inventory/details/ItemDetailWindow.h"
#include "client/inventory/picking/ItemSplitWidget.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

AUTHORED(ItemSelectWidget, WidgetBase, minCount, rows<ItemIconWidget>(grid), Tab_All, Tab_Equip, Tab_Costume,
         Tab_Consume, Tab_Etc, optional(tmp_tabCountAll), optional(tmp_tabCountEquip),
         optional(tmp_tabCountCostume), optional(tmp_tabCountConsumable), optional(tmp_tabCountEtc),
         asksForCount)

void ItemSelectWidget::onCreate() {
    tabs_.init({Tab_All, Tab_Equip, Tab_Costume, Tab_Consume, Tab_Etc});
    tabs_.OnTabChanged = [this](TabMenu&) { Invalidate(); };
    grid->SetEmptyChecker(this);
}

void ItemSelectWidget::SetHandler(const TabMenu* selectedTab, ItemHandler newItemHandler,
                                  MaterialHandler newMaterialHandler, bool includeEquiped) {
    itemHandler_ = std::move(newItemHandler);
    materialHandler_ = std::move(newMaterialHandler);
    includeEquiped_ = includeEquiped;
    tabs_.setSelected(selectedTab);
    refreshItems();
    // An open question came from the earlier handlers, but OnSplitCompleted would give its answer
    // to the new one.
    if (auto* const asking = WindowManager::get<ItemSplitWidget>(false)) asking->Show(false);
}

void ItemSelectWidget::Show(bool show) {
    if (show) grid->Init();
    WidgetBase::Show(show);
}
void ItemSelectWidget::DoInvalidate() {
    refreshItems();
}

// --- What is in the list ---

bool ItemSelectWidget::isIn(const TabMenu* tab, const ItemData& data) const {
    if (!tab || tab == Tab_All) return true;
    if (tab == Tab_Equip) return data.isEquip();
    if (tab == Tab_Costume) return data.isCostume();
    return tab == Tab_Consume ? data.isConsumption() : data.isMaterial();
}

void ItemSelectWidget::refreshItems() {
    struct Tab {
        const TabMenu* tab;
        Label* label;
        int32_t count = 0;
    };
    Tab tabs[] = {{Tab_All, tmp_tabCountAll},
                  {Tab_Equip, tmp_tabCountEquip},
                  {Tab_Costume, tmp_tabCountCostume},
                  {Tab_Consume, tmp_tabCountConsumable},
                  {Tab_Etc, tmp_tabCountEtc}};
    const TabMenu* const selected = tabs_.selected();
    const auto isShown = [&](const ItemData* data, int32_t number) {
        if (!data || number == 0) return false;
        // Counted before the selected tab is looked at: with Tab_Costume selected, a thing that is
        // just an equip adds 1 to Tab_All and Tab_Equip and still stays out of the list. A null
        // tab is skipped because isIn takes null for everything.
        for (Tab& each : tabs) each.count += each.tab && isIn(each.tab, *data);
        return isIn(selected, *data);
    };

    const Inventory& bag = mine().inventory;
    items_ = bag.FindAllItems(
        [&](const ItemSchema& item) {
            auto* const handler = itemHandler_.get();
            return isShown(item.data(), handler ? handler->filter(item) : 0);
        },
        includeEquiped_);
    materialNums_.clear();
    materials_ = bag.FindAllMaterials([&](const MaterialSchema& material) {
        const int32_t number = countOf(material);
        const bool shown = isShown(material.data(), number);
        // Set reads both lists with one index, so a number is stored just for a stack that is
        // kept.
        if (shown) materialNums_.push_back(number);
        return shown;
    });
    for (const Tab& each : tabs) GUIHelper::setInt(each.label, each.count, true);
    grid->SetData(this, true);
}

int32_t ItemSelectWidget::countOf(const MaterialSchema& material) const {
    auto* const handler = materialHandler_.get();
    return handler ? handler->filter(material) : 0;
}

int32_t ItemSelectWidget::count() const {
    // With 3 items, 4 stacks and a minCount of 20 there are 20 places, 13 of them drawn empty.
    return std::max(static_cast<int32_t>(items_.size() + materials_.size()), minCount);
}

void ItemSelectWidget::Set(int32_t idx, SceneObject& obj, bool force) {
    auto* const icon = obj.get<ItemIconWidget>();
    obj.setActive(icon && idx < count());
    if (!icon) return;
    icon->callback = [this](ItemIconWidget& tapped) { OnItemClicked(tapped); };
    // Items can turn the mark on again below; a stack or an empty place could otherwise keep it
    // from what the icon showed before.
    icon->SetSelected(false);
    const auto place = static_cast<std::size_t>(idx);
    if (place < items_.size()) {
        const auto& item = items_[place];
        icon->SetInventory(item, force);
        icon->SetSelected(item == ItemDetailWindow::selectedBelong());
        if (OnItemRefreshed) OnItemRefreshed(item, *icon);
    } else if (place - items_.size() < materials_.size()) {
        // Stacks follow the items: with 3 items, place 3 is stack 0. Places below items_.size()
        // were handled above, so the unsigned difference cannot wrap.
        icon->Set(materials_[place - items_.size()], materialNums_[place - items_.size()], true);
    } else {
        icon->Clear(ItemIconWidget::State::Empty2);
    }
}

// --- Choosing ---

void ItemSelectWidget::OnItemClicked(const ItemIconWidget& icon) {
    if (const auto item = icon.item()) {
        auto* const handler = itemHandler_.get();
        if (handler && !item->GetFlag(ItemFlag::Locked, false)) handler->onSelected(item);
    } else if (const auto material = icon.material()) {
        choose(material);
    }
}

void ItemSelectWidget::choose(const std::shared_ptr<MaterialSchema>& material) {
    auto* const handler = materialHandler_.get();
    if (!handler) return;
    if (!asksForCount) return handler->onSelected(material);
    const int32_t most = countOf(*material);
    if (most < 1) return;
    // Goes the same way as a confirmed answer, so the handler gets a copy with the number here
    // too.
    if (handler->isSelectedOnlyOne(*material)) return OnSplitCompleted(material->type(), most);
    // The type is kept rather than the stack, since OnSplitCompleted looks the stack up afresh.
    ItemSplitWidget::Ask(material, most, most, [self = Ref(this), type = material->type()](int32_t number) {
        if (self) self->OnSplitCompleted(type, number);
    });
}

// Others may have taken from the stack meanwhile.
void ItemSelectWidget::OnSplitCompleted(int32_t type, int32_t number) {
    const auto own = mine().inventory.findMaterial(type);
    // If 10 were confirmed but the filter now allows 6, 6 are taken; if the stack is gone, 0.
    const int32_t taken = own ? std::min(number, countOf(*own)) : 0;
    if (taken < 1) return;
    // The handler exists here: without one countOf gives 0, and the line above has returned.
    materialHandler_.get()->onSelected(std::make_shared<MaterialSchema>(0, type, taken));
}

} // namespace game
