/*
 * Shows the sources of an item, pet or vehicle as lines that can be tapped. The list comes from
 * the manager's cache, and DoSet() hides the widget when it is empty. Lines share ownership of
 * their source, so they keep it even if the cache drops the list.
 */
#include "client/inventory/sources/AcquirableListWidget.h"

#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"

namespace game {

AUTHORED(AcquirableListItem, Component, text)
AUTHORED(AcquirableListWidget, Component, grid)

void AcquirableListItem::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { onTap(); });
}
void AcquirableListItem::Set(std::shared_ptr<const AcquirableData> source) {
    data_ = std::move(source);
    text->setText(data_->BuildString());
}
void AcquirableListItem::onTap() {
    const auto source = data_; // the line may go with the tooltip
    object()->sendUp("Hide");
    if (source) source->OnClick();
}

bool AcquirableListWidget::Set(ItemType itemType) {
    const ItemData* const row = Data::GetItemData(itemType);
    // An unknown item has no row and is asked for under its own type.
    const bool isVariant = row && row->representativeId != ItemType::None;
    return DoSet(AcquirableInfoManager::GetAcquirableDatasItem(isVariant ? row->representativeId : itemType));
}
bool AcquirableListWidget::SetPet(const std::string& petType) {
    return DoSet(AcquirableInfoManager::GetAcquirableDatasPet(petType));
}
bool AcquirableListWidget::SetVehicle(const std::string& vehicleType) {
    return DoSet(AcquirableInfoManager::GetAcquirableDatasVehicle(vehicleType));
}

bool AcquirableListWidget::DoSet(const AcquirableInfoManager::Sources& sources) {
    object()->setActive(!sources.empty());
    // Without a grid nothing is drawn, but the answer still tells whether there are sources.
    if (sources.empty() || !grid) return !sources.empty();
    grid->SetData2<AcquirableListItem>(
        sources, [](const auto& source, AcquirableListItem& line, bool) { line.Set(source); });
    // Starts a new list at the top, wherever the last one was scrolled to.
    grid->setPos(0);
    return true;
}

} // namespace game
