/*
 * Shows what a character wears, place by place. A panel passes the character to each of its slots;
 * SetMonster finds the item worn there, keeps what is needed for drawing and calls DoInvalidate.
 * Since that draws from the kept fields and the current selection, a panel can redraw its slots
 * without the character at hand. Taps end in OnClick, which runs the callback given to SetMonster.
 */
#include "client/inventory/bag/ItemSlotWidget.h"

#include <algorithm>

#include "client/inventory/details/ItemDetailWindow.h"
#include "client/ui/windows/Window.h"
#include "data/characters/ChrData.h"
#include "data/items/ItemSlotTypeUtil.h"
#include "data/items/ItemTable.h"
#include "messages/inventory/Equipment.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(ItemSlotWidget, WidgetBase, slotType, icon, optional(sign), optional(locked),
         optional(appearanceCopied))
AUTHORED(SlotPanelWidget, WidgetBase, slots)
AUTHORED(EquipPanelWidget, SlotPanelWidget, optional(autoEquip))
AUTHORED(CostumePanelWidget, SlotPanelWidget)
AUTHORED(RuneSlotWidget, ItemSlotWidget)
AUTHORED(RunePanelWidget, SlotPanelWidget)

using EngineHelper::setActive;

// --- One place ---

void RuneSlotWidget::setLocked(bool isLocked) {
    setActive(locked, isLocked);
}

// "Costume_Hat_Sub" shows a hat.
static std::string nameOf(ItemSlotType slotType) {
    std::string name = toText(slotType);
    // Cuts the four characters of the suffix, so both places of a pair give the same name and the
    // same sign.
    if (name.ends_with("_Sub")) name.resize(name.size() - 4);
    return name;
}

void ItemSlotWidget::onCreate() {
    if (sign) sign->sign = Look::signOf(nameOf(slotType));
    onClick(this, [this] { OnClick(); });
}
void ItemSlotWidget::OnClick() {
    if (callback_) callback_(*this);
}

void ItemSlotWidget::SetInteractable(bool on) {
    GUIHelper::SetInteractable(object(), on);
    setActive(locked, !on);
}

// The distance from a costume's place to its appearance place is measured once, on the Set pair,
// and used for every costume. If that distance were 10, a costume in place 21 would be checked
// against place 31. The enum must therefore keep both groups in the same order; a sum that is no
// appearance place is rejected.
bool ItemSlotWidget::IsHaveAppearance(const ItemSchema* item, const MonsterInfo& monster) {
    constexpr auto toAppearance =
        static_cast<int32_t>(ItemSlotType::Costume_Set_Sub) - static_cast<int32_t>(ItemSlotType::Costume_Set);
    if (!item || !item->data() || !item->data()->isCostume()) return false;
    const int32_t shown = item->equipedSlot + toAppearance;
    return ItemSlotTypeUtil::IsCostumeAppearanceSlotOnly(shown) && monster.getEquipItem(ItemSlotType{shown});
}

void ItemSlotWidget::SetMonster(const MonsterInfo& monster, int32_t weddingRing, bool allowCheckStat,
                                Callback onTapped) {
    callback_ = std::move(onTapped);
    allowCheckStat_ = allowCheckStat;
    const bool isRing = slotType == ItemSlotType::Wedding_Ring;
    // The ring's type is kept in the ring's place alone, and that place takes no item below, so
    // item_ and weddingRing_ are never both set.
    weddingRing_ = isRing ? weddingRing : 0;
    const auto worn =
        std::ranges::find(*monster.items, static_cast<int32_t>(slotType), &ItemSchema::equipedSlot);
    item_ = isRing || worn == monster.items->end() ? nullptr : *worn;
    isHaveAppearanceItem_ = IsHaveAppearance(item_.get(), monster);
    const ChrData* const race = monster.data();
    // Only the shield's place can be barred, and only when the class is known and needs no shield.
    // Without class data it stays open.
    SetInteractable(slotType != ItemSlotType::Equip_Shield || !race || race->needShield());
    DoInvalidate();
}

void ItemSlotWidget::DoInvalidate() {
    setActive(appearanceCopied, isHaveAppearanceItem_);
    const bool isEmpty = !item_ && weddingRing_ == 0;
    setActive(sign, isEmpty);
    if (!setActive(icon, !isEmpty)) return;
    item_ ? icon->Set(item_, true) : icon->Set(ItemType{weddingRing_}, 1, false);
    icon->addIcon.SetDiable();
    icon->SetSelected(item_ && item_ == ItemDetailWindow::selectedBelong());
    icon->callback = nullptr; // the icon explains itself
    // A callback is also set when the stats are withheld and nobody listens: OnClick then does
    // nothing, and the tap does not fall back to the icon's own explanation.
    if (callback_ || !allowCheckStat_) icon->callback = [this](ItemIconWidget&) { OnClick(); };
    if (!allowCheckStat_) icon->SetNotAllowCheckStat();
}

// --- All of a kind ---

void SlotPanelWidget::Set(const MonsterInfo& monster, int32_t weddingRing, bool allowCheckStat,
                          const ItemSlotWidget::Callback& onTapped) {
    for (ItemSlotWidget* const slot : slots) {
        if (slot) slot->SetMonster(monster, weddingRing, allowCheckStat, onTapped);
    }
}
void SlotPanelWidget::DoInvalidate() {
    for (ItemSlotWidget* const slot : slots) {
        if (slot) slot->DoInvalidate();
    }
}

// Empty entries are passed over, and the first slot with this type wins.
ItemSlotWidget* SlotPanelWidget::slotOf(ItemSlotType slotType) const {
    const auto found =
        std::ranges::find_if(slots, [=](const auto& each) { return each && each->slotType == slotType; });
    return found == slots.end() ? nullptr : found->get();
}

// --- The best that there is ---

void EquipPanelWidget::onCreate() {
    onClick(autoEquip, [this] { OnAutoEquip(); });
}

// Gathers the places this panel really has, without the ring's, which holds no item of the
// character. If nothing is found to put on, no request is sent.
void EquipPanelWidget::OnAutoEquip() {
    std::vector<ItemSlotType> places;
    for (const ItemSlotWidget* const slot : slots) {
        if (slot && slot->slotType != ItemSlotType::Wedding_Ring) places.push_back(slot->slotType);
    }
    const Inventory& bag = mine().inventory;
    NetMsg::EquipItems request;
    request.ids = ItemTable::foreachMaxItem(mine().team, bag, bag.items, places);
    if (!request.ids.empty()) ask(this, request);
}

} // namespace game
