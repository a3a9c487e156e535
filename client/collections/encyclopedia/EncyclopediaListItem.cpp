/*
 * Gives an entry its name and fills its row in the list. The entry arrives through its interface,
 * so both nameOf and Set find its concrete kind by trying casts in turn. The two chains stand
 * apart: a new kind of entry needs a branch in each, or it shows without a name or with the wrong
 * icon. Names of groups come from the window's own texts, the others from the tool for their kind.
 */
#include "client/collections/encyclopedia/EncyclopediaListItem.h"

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/PetDescTool.h"
#include "client/texts/VehicleDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/encyclopedia/EncyclopediaCategoryTable.h"
#include "data/encyclopedia/EncyclopediaEquipTable.h"
#include "data/encyclopedia/EncyclopediaPetTable.h"
#include "data/encyclopedia/EncyclopediaVehicleTable.h"

namespace game {

AUTHORED(EncyclopediaListItem, Component, icon, title, selected)
AUTHORED(EncyclopediaFilterItem, Component, title, selected)

std::string EncyclopediaTexts::wordFor(const std::string& key) {
    const Text text = LocalStringMgr::getString("EncyclopediaWindow", key, true);
    return text.empty() ? key : text.get();
}

std::string EncyclopediaTexts::nameOf(const IEncyclopediaData& entry) {
    if (const auto* const pet = dynamic_cast<const EncyclopediaPetData*>(&entry))
        return PetDescTool::buildName(pet->id);
    if (const auto* const vehicle = dynamic_cast<const EncyclopediaVehicleData*>(&entry))
        return VehicleDescTool::buildName(vehicle->id);
    if (const auto* const item = dynamic_cast<const EncyclopediaItem*>(&entry))
        return ItemDescTool::BuildName(item->itemId);
    if (const auto* const equip = dynamic_cast<const EncyclopediaEquipData*>(&entry))
        return ItemDescTool::BuildName(equip->id);
    // A group is tried last and named by its id. A kind that no cast matches ends up with an empty
    // name.
    const auto* const group = dynamic_cast<const EncyclopediaCategoryData*>(&entry);
    return group ? wordFor(group->id) : "";
}

void EncyclopediaListItem::Set(const IEncyclopediaData& entry, bool isSelected) {
    title->setText(EncyclopediaTexts::nameOf(entry));
    EngineHelper::setActive(selected, isSelected);
    // An entry with items of its own shows no icon. If no branch below matches, the icon keeps its
    // former content, so this line alone decides whether that is seen.
    EngineHelper::setActive(icon, !entry.GetItems());
    if (const auto* const pet = dynamic_cast<const EncyclopediaPetData*>(&entry)) {
        icon->Set(pet->data());
    } else if (const auto* const vehicle = dynamic_cast<const EncyclopediaVehicleData*>(&entry)) {
        icon->Set(vehicle->data());
    } else if (const auto* const item = dynamic_cast<const EncyclopediaItem*>(&entry)) {
        icon->Set(item->itemId, true);
    } else if (const auto* const equip = dynamic_cast<const EncyclopediaEquipData*>(&entry)) {
        icon->Set(equip->id, true);
    }
}

} // namespace game
