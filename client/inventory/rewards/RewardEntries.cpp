/*
 * Draws single entries of a reward: an amount of points, an item or a monster. The Set overloads
 * of RewardWidget_Item turn the forms a reward can take into calls on one ItemIconWidget, which is
 * cleared where no picture is found. Stackable items of one type can share an icon: IsMergeable
 * tells whether an entry fits it, and AddMaterialNum raises its number.
 */
#include "client/inventory/rewards/RewardEntries.h"

#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "data/items/ItemTable.h"
#include "data/presentation/ImgTable.h"
#include "data/rewards/PointElem.h"
#include "data/rewards/RewardTypeUtil.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

AUTHORED(RewardWidget_Point, Component, amount, optional(icon), optional(received))
AUTHORED(RewardWidget_Item, Component, icon)
AUTHORED(RewardWidget_Monster, Component, tmp_name, optional(tmp_classType))

void RewardWidget_Point::Set(RewardType type, int64_t min, int64_t max) {
    type_ = type;
    min_ = min;
    max_ = max;
    ItemIconWidget::SetPoint(type, icon);
    // Equal bounds are a fixed amount: 5 to 5 is written as 5, but 5 to 9 as a range.
    min == max ? GUIHelper::setLong(amount, min, true) : GUIHelper::setRange(amount, min, max);
    SetReceived(false);
}
void RewardWidget_Point::SetReceived(bool val) {
    EngineHelper::setActive(received, val);
}

void RewardWidget_Item::Set(const std::shared_ptr<MaterialSchema>& mat) {
    icon->Set(mat, -1, true);
}
void RewardWidget_Item::Set(const std::shared_ptr<ItemSchema>& item, int32_t count) {
    if (count < 2) return icon->Set(item, true);
    icon->Set(ItemType{item->type}, count, true);
    // The icon was given just a type and a count, so the item's period has to be marked
    // separately.
    if (IPeriodItemUtil::hasPeriod(*item) && icon->expiredAlert) icon->expiredAlert->ShowOnlyIcon();
}
void RewardWidget_Item::Set(ItemType itemType, int32_t min, int32_t max) {
    // The icon takes one number: 3 to 3 gives 3, while 3 to 5 gives 0.
    icon->Set(itemType, min == max ? min : 0, false);
}

static void setPoint(ItemIconWidget& icon, RewardType type, int32_t count) {
    const TexturePath picture = ItemIconWidget::GetPointIconByRewardType(type, false);
    picture.isEmpty() ? icon.Clear(ItemIconWidget::State::Empty1) : icon.Set(picture, count);
}
void RewardWidget_Item::Set(const PointElem& point) {
    setPoint(*icon, point.type, 0);
}

void RewardWidget_Item::Set(const RewardItem& item, bool noCount) {
    using Type = RewardItem::Type;
    if (item.type == Type::Item) return Set(item.itemType, noCount ? 0 : item.min, noCount ? 0 : item.max);
    if (item.type == Type::Pet) return icon->SetPet(item.petId.get(), 0, 0);
    if (item.type == Type::Vehicle) return icon->SetVehicle(item.vehicleId.get(), 0, 0);
    if (item.type == Type::ItemGroupQuest) {
        const auto items =
            Data::LoadedTable<ItemTable>().getItemsByGroupAndRace(item.group.get(), Session::raceType());
        if (items->empty()) return icon->Clear(ItemIconWidget::State::Empty1);
        // The group is narrowed to the player's race, and its last entry stands for it; the check
        // above keeps back() off an empty list.
        icon->Set(items->back()->id, false);
        icon->SetStrengthen(item.strengthen);
        return icon->SetTier(item.tier);
    }
    const RewardType point = RewardTypeUtil::Convert(item.type);
    // None, Gold and Exp go on to ImgTable, where group is the key of a picture; above, the same
    // field names an item group.
    if (point != RewardType::None && point != RewardType::Gold && point != RewardType::Exp) {
        return setPoint(*icon, point, noCount ? 0 : item.min);
    }
    const ImgData* const image = Data::LoadedTable<ImgTable>().Get(item.group.get());
    image ? icon->SetCustom(ItemType::None, image->img) : icon->Clear(ItemIconWidget::State::Empty1);
}

bool RewardWidget_Item::IsMergeable(const RewardItem& item) const {
    const ItemData* const data = item.itemData();
    return data && item.itemType == icon->itemType() && data->isStackable();
}
void RewardWidget_Item::AddMaterialNum(int32_t num) {
    const auto& shown = icon->material();
    // With 3 shown, adding 5 gives 8; an icon without a material counts as 0. The type stays that
    // of the icon, so IsMergeable has to hold for what is added.
    icon->Set(icon->itemType(), num + (shown ? shown->num : 0), false);
}

void RewardWidget_Monster::Set(const MonsterInfo& monsterInfo) {
    tmp_name->setText(MonsterDescTool::BuildNameWithLevel(monsterInfo));
    EngineHelper::setActive(tmp_classType, true);
}

} // namespace game
