#include "client/inventory/rewards/RewardWidget.h"

#include "client/inventory/rewards/RewardWidgetFactory.h"
#include "client/ui/lists/GridHelper.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/IconManager.h"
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

// Where new entries go.
struct Target {
    Layout& grid;
    const SceneObject* background = nullptr; // each gets a copy of it, if it is there

    SceneObject& group() const { return *grid.object(); }

    // How many there are more.
    int32_t AddObj(SceneObject* entry) const {
        if (!entry || !background) return entry ? 1 : 0;
        SceneObject* const ground = Templates::copy(*background, &group());
        ground->setActive(true);
        entry->setParent(ground, false);
        Rect::of(*entry).place("left 0 right 0 top 0 bottom 0");
        return 1;
    }
    template <class... Thing>
    int32_t add(const Thing&... thing) const {
        return AddObj(RewardWidgetFactory::CreateItem(group(), thing...));
    }
    int32_t addPoints(RewardType type, int64_t amount) const {
        const auto look = RewardWidgetSetting::GetPointType(group());
        return AddObj(RewardWidgetFactory::CreatePoint(group(), type, amount, look));
    }
};

template <class Entry, class Thing>
Entry* findSame(const Layout& grid, const Thing& thing) {
    for (const SceneObject* each : grid.object()->children()) {
        auto* const entry = each->activeSelf() ? each->getInTree<Entry>() : nullptr;
        if (entry && entry->IsMergeable(thing)) return entry;
    }
    return nullptr;
}

int32_t addPoint(const Target& target, const RewardPoint& point) {
    auto* const same = findSame<RewardWidget_Point>(target.grid, point.type);
    if (!same) return target.addPoints(point.type, point.min);
    same->AddPoint(point.min);
    return 0;
}

int32_t addItem(const Target& target, const RewardItem& item) {
    if (item.type == RewardItem::Type::ItemGroup && !item.group->empty()) {
        const auto all = Data::LoadedTable<ItemTable>().getItemsByGroup(item.group.get());
        int32_t count = 0;
        for (const ItemData* each : *all) count += target.add(each->id, item.min, item.max);
        return count;
    }
    auto* const same = findSame<RewardWidget_Item>(target.grid, item);
    if (!same) return target.add(item, false);
    same->AddMaterialNum(item.min);
    return 0;
}

void addItems(const std::vector<std::shared_ptr<ItemSchema>>& items, const Target& target, bool mergeByType) {
    std::vector<std::pair<std::shared_ptr<ItemSchema>, int32_t>> entries; // with how many there are
    for (const auto& item : items) {
        const auto same = std::ranges::find_if(
            entries, [&](const auto& each) { return mergeByType && each.first->type == item->type; });
        same == entries.end() ? void(entries.emplace_back(item, 1)) : void(++same->second);
    }
    for (const auto& [item, count] : entries) target.add(item, count);
}

int32_t addRow(const RewardData* reward, const Target& target, Label* rewardName, Label* rewardText,
               RewardWidget::GridOption option) {
    if (!reward) return 0;
    int32_t count = 0;
    if (option != RewardWidget::GridOption::ItemOnly) {
        for (const RewardPoint& each : reward->points) count += addPoint(target, each);
    }
    if (option != RewardWidget::GridOption::PointOnly) {
        for (const RewardItem& each : reward->items) count += addItem(target, each);
    }
    const ItemData* const first = reward->items.empty() ? nullptr : reward->items.front().itemData();
    if (first) GUIHelper::setText(rewardName, ItemDescTool::BuildName(first->id, true));
    if (first) GUIHelper::setText(rewardText, ItemDescTool::BuildDesc(first->id));
    return count;
}

const RewardData* rowOf(const std::string& rewardId) {
    return Data::LoadedTable<RewardTable>().Get(rewardId);
}

} // namespace

int32_t RewardWidget::SetGrid(const std::string& rewardid, Layout* grid, Label* rewardName, Label* rewardText,
                              GridOption option) {
    if (rewardid.empty()) return 0;
    return SetGrid(rowOf(rewardid), grid, rewardName, rewardText, option, true);
}

int32_t RewardWidget::SetGrid(const List<std::string>& rewardid, Layout* grid, Label* rewardName,
                              Label* rewardText, GridOption option, bool clearGrid) {
    int32_t count = 0;
    for (const std::string& each : *rewardid) {
        count += SetGrid(rowOf(each), grid, rewardName, rewardText, option, std::exchange(clearGrid, false));
    }
    return count;
}

int32_t RewardWidget::SetGrid(const RewardData* reward, Layout* grid, Label* rewardName, Label* rewardText,
                              GridOption option, bool clearGrid) {
    if (clearGrid) ClearGrid(grid);
    return grid ? addRow(reward, {*grid}, rewardName, rewardText, option) : 0;
}

int32_t RewardWidget::SetGridWithBG(const List<std::string>& rewardid, Layout* grid, SceneObject* background,
                                    Label* rewardName, Label* rewardText, GridOption option, bool clearGrid) {
    EngineHelper::setActive(background, false);
    if (!grid) return 0;
    if (clearGrid && !rewardid->empty()) ClearGrid(grid, background);
    int32_t count = 0;
    for (const std::string& each : *rewardid) {
        count += addRow(rowOf(each), {*grid, background}, rewardName, rewardText, option);
    }
    return count;
}

int32_t RewardWidget::SetPointGrid(const List<std::string>& rewardid, Layout* grid) {
    if (rewardid->empty() || !grid) return 0;
    ClearGrid(grid);
    std::vector<std::pair<RewardType, uint32_t>> sums; // in the order in which the kinds come
    for (const std::string& id : *rewardid) {
        const RewardData* const row = rowOf(id);
        if (!row) continue;
        for (const RewardPoint& point : row->points) {
            auto sum = std::ranges::find(sums, point.type, &std::pair<RewardType, uint32_t>::first);
            if (sum == sums.end()) sum = sums.insert(sum, {point.type, 0});
            sum->second += static_cast<uint32_t>(point.min);
        }
    }
    int32_t count = 0;
    for (const auto& [type, sum] : sums) count += Target{*grid}.addPoints(type, static_cast<int32_t>(sum));
    return count;
}

int32_t RewardWidget::Set(const RewardInfo* reward, Layout* grid, GridOption option, bool clearGrid,
                          bool mergeItemsByType) {
    if (!reward || clearGrid) ClearGrid(grid);
    if (!reward || !grid) return 0;
    const Target target{*grid};
    const std::size_t before = grid->object()->children().size();
    const auto point = [&](RewardType type, int64_t amount) {
        if (option != GridOption::ItemOnly) target.addPoints(type, amount);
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
        addItems(*reward->items, target, mergeItemsByType);
        for (const auto& each : *reward->pets) target.add(each);
        for (const auto& each : *reward->vehicles) target.add(each);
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

void RewardWidget::Set(const RewardData* reward, Image* icon, Label* num) {
    if (reward && !reward->items.empty()) return Set(&reward->items.front(), icon, num);
    if (!reward) return Set(static_cast<const RewardItem*>(nullptr), icon, num);
    EngineHelper::setActive(icon, true);
    if (reward->points.empty()) return;
    ItemIconWidget::SetPoint(reward->points.front().type, icon);
    GUIHelper::setInt(num, static_cast<int32_t>(reward->points.front().min), true);
}

void RewardWidget::Set(const RewardItem* rewardItem, Image* icon, Label* num) {
    EngineHelper::setActive(icon, rewardItem != nullptr);
    if (!rewardItem) return GUIHelper::setText(num, "");
    using Type = RewardItem::Type;
    using IconManager::IconType;
    const auto show = [icon](IconType kind, const std::string& id) {
        GUIHelper::setSprite(icon, IconManager::getIcon(kind, id));
    };
    switch (rewardItem->type) {
        case Type::Item:
            IconManager::setIcon(icon, rewardItem->itemData());
            return GUIHelper::setInt(num, rewardItem->min, true);
        case Type::Pet:
            return show(IconType::petType, rewardItem->petId.get());
        case Type::Vehicle:
            return show(IconType::vehicleType, rewardItem->vehicleId.get());
        case Type::Gold:
        case Type::Crystal:
        case Type::WarpPoint:
        case Type::Topaz:
            ItemIconWidget::SetPoint(RewardTypeUtil::Convert(rewardItem->type), icon);
            return GUIHelper::setInt(num, rewardItem->min, true);
        default:
            return;
    }
}

Rect& RewardWidget::SetSize(const GridLayout& grid, int32_t col, int32_t row) {
    const auto length = [](int32_t cells, float cell, float gap) {
        return cell * static_cast<float>(cells) + gap * static_cast<float>(cells - 1);
    };
    Rect& rect = Rect::of(*grid.object());
    rect.setSize({length(col, grid.cellSize.x, grid.spacing.x) + grid.padding.left + grid.padding.right,
                  length(row, grid.cellSize.y, grid.spacing.y) + grid.padding.top + grid.padding.bottom});
    return rect;
}

void RewardWidget::ClearGrid(Layout* grid, const SceneObject* except) {
    if (!grid) return;
    for (SceneObject* child : grid->object()->children()) {
        if (child != except) GridHelper::poolResource(*child);
    }
}

} // namespace game
