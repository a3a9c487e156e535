#include "client/inventory/selling/SellWidget.h"

#include <algorithm>

#include "client/answers/Unanswered.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/inventory/selling/SellHelper.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "data/parameters/GameParameters.h"
#include "messages/inventory/SellItems.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

AUTHORED(SellWidget, WidgetBase, rows<ItemIconWidget>(grid), Btn_Clear, optional(Btn_Sell), tmp_sellTotalGold,
         tmp_sellTotalTopaz, optional(tmp_sellCount))

void SellWidget::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Clear, [this] { Clear(); });
    onClick(Btn_Sell, [this] { OnSell(); });
}

void SellWidget::Show(bool show) {
    if (show) list_.Clear();
    sale_ = nullptr; // what is under way is the last of it
    WidgetBase::Show(show);
}
bool SellWidget::Close() {
    if (onClose && !onClose()) return false;
    const bool closed = WidgetBase::Close();
    if (closed) Clear(); // or lists would still leave out what was in it
    return closed;
}
void SellWidget::Clear() {
    list_.Clear();
    Invalidate();
    WindowManager::Invalidate();
}

// --- The cart ---

void SellWidget::addItem(const std::shared_ptr<ItemSchema>& item) {
    if (item->noSell()) return Toast::ShowMsg(Toast::Key("invalid_itemflag_nosell"));
    list_.AddItem(item, 0);
    InvalidateNow();
}

// Adds a material to the cart, each type once. It is found by its type: who picks a part of a stack gives a
// copy.
void SellWidget::put(const std::shared_ptr<MaterialSchema>& mat, int32_t number) {
    const auto same = std::ranges::find(list_.elements, mat->type(), &ItemMaterialList::Element::itemType);
    if (same != list_.elements.end()) return same->addNum(number);
    const auto own = mine().inventory.findMaterial(mat->type());
    list_.AddMaterial(own ? own : mat, number, true, 0);
}

void SellWidget::addMaterial(const std::shared_ptr<MaterialSchema>& mat, int32_t number) {
    put(mat, number);
    leaveOutWhatIsGone(); // the player may have been asked a while ago
    InvalidateNow();
}

void SellWidget::addAll(const std::vector<std::shared_ptr<ItemSchema>>& items,
                        const std::vector<std::shared_ptr<MaterialSchema>>& mats) {
    for (const auto& each : items) {
        const bool isFree = !each->GetFlag(ItemFlag::Locked, false) && filterItem(*each);
        if (isFree) list_.AddItem(each, 0);
    }
    for (const auto& each : mats) {
        const int32_t left = filterMaterial(*each, each->num);
        if (left > 0) put(each, left);
    }
    InvalidateNow();
}

bool SellWidget::filterItem(const ItemSchema& item) const {
    return !item.noSell() && !list_.hasItem(item);
}

int32_t SellWidget::filterMaterial(const MaterialSchema& mat, int32_t number) {
    const ItemData* const data = mat.data();
    if (!data || data->GetFlag(ItemFlag::NoSell)) return 0;
    const auto picked = std::ranges::find(list_.elements, mat.type(), &ItemMaterialList::Element::itemType);
    if (picked == list_.elements.end()) return number;
    if (picked->matNum > number) picked->matNum = number;
    return number - picked->matNum;
}

// --- The sale ---

void SellWidget::OnSell() {
    std::vector<std::shared_ptr<ItemSchema>> items;
    list_.forEachItems([&](const std::shared_ptr<ItemSchema>& item) { items.push_back(item); });
    const auto sell = [self = Ref(this), sale = list_] {
        if (!self) return;
        self->sale_ = std::make_shared<ItemMaterialList>(sale);
        SoundPlayer::PlaySfx("selling");
        self->sellNextPage();
    };
    SellHelper::CheckSpecialItems(sell, "confirm.sellspecial", items);
}

// Brings the cart up to date with the bag: the player may have used up, lost or put on something meanwhile.
void SellWidget::leaveOutWhatIsGone() {
    const Inventory& bag = mine().inventory;
    for (ItemMaterialList::Element& each : list_.elements) {
        if (each.mat) each.matNum = std::min(each.matNum, bag.countMaterial(each.mat->type()));
    }
    std::erase_if(list_.elements, [&](const ItemMaterialList::Element& each) {
        return each.item ? !bag.findItem(each.item->Id) || bag.isEquiped(each.item->Id) : each.matNum < 1;
    });
}

// Takes off what was sold. The rest of a stack stays, as the player may have added to it meanwhile.
void SellWidget::takeOut(const ItemMaterialList::Element& sold) {
    std::erase_if(list_.elements, [&](ItemMaterialList::Element& each) {
        if (each.item != sold.item || each.mat != sold.mat) return false;
        each.matNum -= sold.matNum;
        return each.matNum < 1;
    });
}

// Sells as many things as one request may name, then the next ones, as long as the cart is open. Sold things
// leave the cart, even when a later request is refused.
void SellWidget::sellNextPage() {
    leaveOutWhatIsGone();
    std::erase_if(sale_->elements, [this](ItemMaterialList::Element& each) {
        if (each.mat) each.matNum = std::min(each.matNum, list_.getNumOfItem(*each.mat));
        return each.item ? !list_.hasItem(*each.item) : each.matNum < 1;
    });
    const int32_t page = std::max(1, Data::LoadedTable<GameParameters>().MaxSellItemCount);
    NetMsg::SellItems request;
    request.sellTo = sellTo;
    if (sale_->pack(&request.items.edit(), &request.mats.edit(), 0, page) < 0) return InvalidateNow();
    const auto takeOutPage = [this, page, sale = sale_] {
        auto& left = sale->elements;
        const auto end = left.begin() + std::min(page, sale->Count());
        std::for_each(left.begin(), end, [this](const auto& each) { takeOut(each); });
        left.erase(left.begin(), end);
    };
    const auto sold = [this, takeOutPage, sale = sale_](const NetMsg::SellItems::Result&) {
        takeOutPage();
        if (sale == sale_ && !sale->elements.empty()) return sellNextPage();
        ShortcutSlotDataMgr::refreshSlotUI();
        InvalidateNow();
        if (onSell) onSell();
    };
    ask(this, request, sold, [this, takeOutPage](const ReqError&) {
        if (!isLineLost()) return;
        takeOutPage(); // they may be sold, and of a stack he would sell as many once more
        InvalidateNow();
    });
}

// --- What is shown ---

void SellWidget::DoInvalidate() {
    leaveOutWhatIsGone();
    int64_t gold = 0, topaz = 0;
    list_.forEach([&](int32_t type, int32_t number) {
        const ItemData* const data = Data::GetItemData(type);
        if (!data) return;
        const int64_t price = int64_t{data->sellPrice} * number;
        if (data->sellPriceType == RewardType::Gold) gold += price;
        if (data->sellPriceType == RewardType::Topaz) topaz += price;
    });
    GUIHelper::setLong(tmp_sellTotalGold, gold, true);
    GUIHelper::setLong(tmp_sellTotalTopaz, topaz, true);
    if (tmp_sellCount) {
        const int32_t most = Data::LoadedTable<GameParameters>().MaxSellItemCount;
        tmp_sellCount->setText(format("({0}/{1})", count(), most));
    }
    GUIHelper::SetInteractable(Btn_Clear, count() > 0);
    GUIHelper::SetInteractable(Btn_Sell, count() > 0);
    grid->SetData(this, true);
}

void SellWidget::Set(int32_t idx, SceneObject& obj, bool force) {
    auto* const icon = obj.get<ItemIconWidget>();
    const ItemMaterialList::Element* const element = list_.Get(idx);
    obj.setActive(icon && element);
    if (!icon || !element) return;
    element->item ? icon->SetInventory(element->item, force) : icon->Set(element->itemType(), element->num());
    icon->callback = [this, tapped = *element](ItemIconWidget&) { OnIconClicked(tapped); };
}

void SellWidget::OnIconClicked(const ItemMaterialList::Element& tapped) {
    if (tapped.item && tapped.item->GetFlag(ItemFlag::Locked, false)) return;
    std::erase_if(list_.elements, [&](const ItemMaterialList::Element& each) {
        return each.item == tapped.item && each.mat == tapped.mat;
    });
    if (onClicked) onClicked();
    WindowManager::Invalidate();
    InvalidateNow();
}

} // namespace game
