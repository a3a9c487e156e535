#include "client/inventory/rewards/RewardWidget.h"

#include "client/inventory/rewards/RewardWidgetFactory.h"
#include "client/ui/lists/GridHelper.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/texts/ItemDescTool.h"
#include "data/items/ItemTable.h"
#include "data/presentation/ImgTable.h"
#include "data/rewards/RewardTable.h"
#include "data/rewards/RewardTypeUtil.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game {

AUTHORED(RewardWidget_Point, Component, amount, optional(icon), optional(received))
AUTHORED(RewardWidget_Item, Component, icon)

// --- One entry ---

void RewardWidget_Point::Set(RewardType type, int64_t min, int64_t max) {
    type_ = type;
    min_ = min;
    max_ = max;
    ItemIconWidget::SetPoint(type, icon);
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
    if (IPeriodItemUtil::hasPeriod(*item) && icon->expiredAlert) icon->expiredAlert->ShowOnlyIcon();
}
void RewardWidget_Item::Set(ItemType itemType, int32_t min, int32_t max) {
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
        icon->Set(items->back()->id, false);
        icon->SetStrengthen(item.strengthen);
        return icon->SetTier(item.tier);
    }
    const RewardType point = RewardTypeUtil::Convert(item.type);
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
    icon->Set(icon->itemType(), num + (shown ? shown->num : 0), false);
}

// --- Lists ---

namespace {

// How many there are more.
template <class... Thing>
int32_t add(const Layout& grid, const Thing&... thing) {
    return RewardWidgetFactory::CreateItem(*grid.object(), thing...) ? 1 : 0;
}
int32_t addPoints(const Layout& grid, RewardType type, int64_t amount) {
    SceneObject& group = *grid.object();
    return RewardWidgetFactory::CreatePoint(group, type, amount, RewardWidgetSetting::GetPointType(group))
               ? 1
               : 0;
}

template <class Entry, class Thing>
Entry* findSame(const Layout& grid, const Thing& thing) {
    for (const SceneObject* each : grid.object()->children()) {
        auto* const entry = each->activeSelf() ? each->getInTree<Entry>() : nullptr;
        if (entry && entry->IsMergeable(thing)) return entry;
    }
    return nullptr;
}

int32_t addPoint(Layout& grid, const RewardPoint& point) {
    auto* const same = findSame<RewardWidget_Point>(grid, point.type);
    if (!same) return addPoints(grid, point.type, point.min);
    same->AddPoint(point.min);
    return 0;
}

int32_t addItem(Layout& grid, const RewardItem& item) {
    if (item.type == RewardItem::Type::ItemGroup && !item.group->empty()) {
        const auto all = Data::LoadedTable<ItemTable>().getItemsByGroup(item.group.get());
        int32_t count = 0;
        for (const ItemData* each : *all) count += add(grid, each->id, item.min, item.max);
        return count;
    }
    auto* const same = findSame<RewardWidget_Item>(grid, item);
    if (!same) return add(grid, item, false);
    same->AddMaterialNum(item.min);
    return 0;
}

void addItems(const std::vector<std::shared_ptr<ItemSchema>>& items, Layout& grid, bool mergeByType) {
    std::vector<std::pair<std::shared_ptr<ItemSchema>, int32_t>> entries; // with how many there are
    for (const auto& item : items) {
        const auto same = std::ranges::find_if(
            entries, [&](const auto& each) { return mergeByType && each.first->type == item->type; });
        same == entries.end() ? void(entries.emplace_back(item, 1)) : void(++same->second);
    }
    for (const auto& [item, count] : entries) add(grid, item, count);
}

} // namespace

int32_t RewardWidget::SetGrid(const std::string& rewardid, Layout* grid, Label* rewardName, Label* rewardText,
                              GridOption option) {
    if (rewardid.empty()) return 0;
    return SetGrid(Data::LoadedTable<RewardTable>().Get(rewardid), grid, rewardName, rewardText, option,
                   true);
}

int32_t RewardWidget::SetGrid(const List<std::string>& rewardid, Layout* grid, Label* rewardName,
                              Label* rewardText, GridOption option, bool clearGrid) {
    int32_t count = 0;
    for (const std::string& each : *rewardid) {
        count += SetGrid(Data::LoadedTable<RewardTable>().Get(each), grid, rewardName, rewardText, option,
                         std::exchange(clearGrid, false));
    }
    return count;
}

int32_t RewardWidget::SetGrid(const RewardData* reward, Layout* grid, Label* rewardName, Label* rewardText,
                              GridOption option, bool clearGrid) {
    if (clearGrid) ClearGrid(grid);
    if (!reward || !grid) return 0;
    int32_t count = 0;
    if (option != GridOption::ItemOnly) {
        for (const RewardPoint& each : reward->points) count += addPoint(*grid, each);
    }
    if (option != GridOption::PointOnly) {
        for (const RewardItem& each : reward->items) count += addItem(*grid, each);
    }
    const ItemData* const first = reward->items.empty() ? nullptr : reward->items.front().itemData();
    if (first) GUIHelper::setText(rewardName, ItemDescTool::BuildName(first->id, true));
    if (first) GUIHelper::setText(rewardText, ItemDescTool::BuildDesc(first->id));
    return count;
}

int32_t RewardWidget::Set(const RewardInfo* reward, Layout* grid, GridOption option, bool clearGrid,
                          bool mergeItemsByType) {
    if (!reward || clearGrid) ClearGrid(grid);
    if (!reward || !grid) return 0;
    const std::size_t before = grid->object()->children().size();
    const auto point = [&](RewardType type, int64_t amount) {
        if (option != GridOption::ItemOnly) addPoints(*grid, type, amount);
    };
    if (reward->exp->gainExp > 0) point(RewardType::Exp, reward->exp->gainExp);
    for (const PointElem& each : *reward->points->vals) point(each.type, each.point);
    int64_t crystals = 0;
    for (const CashPurchaseInfo& each : *reward->cashPurchaseds) crystals += each.crystal;
    if (!reward->cashPurchaseds->empty()) point(RewardType::Crystal, crystals);
    if (option != GridOption::PointOnly) {
        for (const auto& each : *reward->materials) {
            RewardWidgetFactory::CreateMaterial(*grid->object(), each);
        }
        addItems(*reward->items, *grid, mergeItemsByType);
        for (const auto& each : *reward->pets) add(*grid, each);
        for (const auto& each : *reward->vehicles) add(*grid, each);
    }
    return static_cast<int32_t>(grid->object()->children().size() - before);
}

void RewardWidget::Set(const RewardData* reward, ItemIconWidget* rewardIcon, Label* rewardName,
                       Label* rewardText) {
    if (!reward) {
        if (rewardIcon) rewardIcon->Clear(ItemIconWidget::State::Empty1);
        GUIHelper::setText(rewardName, "");
        return GUIHelper::setText(rewardText, "");
    }
    if (!rewardIcon) return;
    if (!reward->items.empty()) {
        const RewardItem& first = reward->items.front();
        rewardIcon->Set(first);
        rewardIcon->SetStrengthen(first.strengthen);
        rewardIcon->SetTier(first.tier);
        GUIHelper::setText(rewardName, ItemDescTool::BuildName(first.itemType, true));
    } else if (!reward->points.empty()) {
        rewardIcon->SetPoint(reward->points.front().type, reward->points.front().min);
        GUIHelper::setText(rewardName, textOf("pointnames", reward->points.front().type));
    }
}

void RewardWidget::ClearGrid(Layout* grid, const SceneObject* except) {
    if (!grid) return;
    for (SceneObject* child : grid->object()->children()) {
        if (child != except) GridHelper::poolResource(*child);
    }
}

} // namespace game
