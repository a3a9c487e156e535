/*
 * Suggests tradable items while the player types part of a name. Each frame compares the field
 * with the text last searched for; a difference leads through FilterName, which fills
 * filteredList_, to DoInvalidate, which shows either the grid or the hint to type more. Set fills
 * the grid's rows, and a tap passes the item's id to callback. The searchable names are built on
 * first need and again when the language has changed.
 */
#include "client/store/market/ExchangeSearchItemBtnsWidget.h"

#include <algorithm>

#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/text/Utf16.h"
#include "data/items/ItemTable.h"

namespace game {

AUTHORED(ExchangeSearchItemBtn, WidgetBase, icon, tmp_name)
AUTHORED(ExchangeSearchItemBtnsWidget, WidgetBase, input, rows<ExchangeSearchItemBtn>(grid), typeMore)

// --- One of them ---

void ExchangeSearchItemBtn::onCreate() {
    onClick(object(), [this] {
        if (itemData_ && callback_) callback_(*itemData_);
    });
}

void ExchangeSearchItemBtn::Set(const ItemData& item, Callback chosen) {
    itemData_ = &item;
    callback_ = std::move(chosen);
    icon->Set(item.id, false);
    icon->callback = [this](ItemIconWidget&) { callback_(*itemData_); };
    tmp_name->setText(ItemDescTool::BuildName(item.id, true));
}

// --- What the player types ---

void ExchangeSearchItemBtnsWidget::onFrame() {
    if (typed() != filter_) OnInputChanged();
    WidgetBase::onFrame();
}

void ExchangeSearchItemBtnsWidget::showPanel() {
    object()->setActive(true);
    grid->SetData(this, false);
    FilterName();
    DoInvalidate();
}

bool ExchangeSearchItemBtnsWidget::typeEnough() const {
    // Counted in UTF-16 units: one Hangul syllable is 1 and too short, "ab" is 2 and enough.
    return utf16Length(typed()) >= 2;
}

void ExchangeSearchItemBtnsWidget::OnInputChanged() {
    FilterName();
    DoInvalidate();
    grid->setPos(0);
}

void ExchangeSearchItemBtnsWidget::RefreshList() {
    std::vector<const ItemData*> items = Data::GetItemDataAll();
    std::erase_if(items,
                  [](const ItemData* item) { return item->disabled || item->GetFlag(ItemFlag::NoTrade); });
    // Matches come back in the order of adding, so this sort decides how they are listed: by
    // level, then by id for equal levels.
    std::ranges::sort(items, {}, [](const ItemData* item) { return std::pair(item->level, item->id); });
    language_ = LocalStringMgr::CurLang();
    list_.emplace();
    for (const ItemData* item : items) list_->add(*item, ItemDescTool::BuildName(item->id, false, true));
}

void ExchangeSearchItemBtnsWidget::FilterName() {
    filteredList_.clear();
    // Stored before the early return, or onFrame would keep seeing a difference while the text is
    // too short.
    filter_ = typed();
    if (!typeEnough()) return;
    if (!list_ || language_ != LocalStringMgr::CurLang()) RefreshList();
    filteredList_ = list_->find(filter_);
}

// --- What is seen ---

void ExchangeSearchItemBtnsWidget::DoInvalidate() {
    EngineHelper::setActive(grid, typeEnough());
    typeMore->setActive(!typeEnough());
    if (!typeEnough()) {
        EngineHelper::setActive(grid->nothing, false);
    } else if (grid->HasData()) {
        grid->Refresh(true);
    }
}

void ExchangeSearchItemBtnsWidget::Set(int32_t idx, SceneObject& obj, bool) {
    obj.get<ExchangeSearchItemBtn>()->Set(*filteredList_[idx], [this](const ItemData& item) {
        if (callback) callback(item.id);
    });
}

} // namespace game
