/*
 * Shows a craftable item as an icon and passes a tap on it to the owner. Set stores the type, the
 * flag and the callback that a later tap reads.
 */
#include "client/upgrade/craft/CraftIconWidget.h"

#include "client/news/events/SpecialInfoManager.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/craft/CraftTable.h"

namespace game {

AUTHORED(CraftIconWidget, Component, icon, notFound)

void CraftIconWidget::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { onClickItem(); });
}

void CraftIconWidget::Set(ItemType itemType, bool isAvailable, std::function<void(ItemType)> onClick) {
    const ItemData* const row = Data::GetItemData(itemType);
    // A type without a row in the item table is kept as None, and the cover lies over it whatever
    // isAvailable says.
    itemType_ = row ? itemType : ItemType::None;
    available_ = isAvailable;
    onClickCallback = std::move(onClick);
    GUIHelper::setSprite(icon, ItemDescTool::getIcon(row));
    EngineHelper::setActive(notFound, !row || !isAvailable);
}

void CraftIconWidget::onClickItem() {
    const CraftData* const recipe = Data::LoadedTable<CraftTable>().Get(itemType_);
    if (!recipe) return;
    // Asked at the tap and not in Set, so an event recipe that has run out in the meantime is
    // refused.
    const bool isOver = recipe->job == JobType::Event && !SpecialInfoManager::isAbleSpecialCraft(itemType_);
    if (isOver || !available_) return Toast::ShowMsg(Toast::Key("craft.unknownReceipe"));
    if (onClickCallback) onClickCallback(itemType_);
}

} // namespace game
