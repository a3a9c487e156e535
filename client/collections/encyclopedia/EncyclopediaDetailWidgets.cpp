/*
 * Fills the detail panes of the encyclopedia for pets, vehicles, costumes and groups of items. Set
 * of the base class stores the entry and redraws at once; each pane then finds out with dataAs or
 * GetItems what it was given. The acquire buttons look for the encyclopedia window among their
 * parents and pass it the id, so the panes hold no link to it.
 */
#include "client/collections/encyclopedia/EncyclopediaDetailWidgets.h"

#include <algorithm>

#include "client/collections/encyclopedia/EncyclopediaListItem.h"
#include "client/collections/encyclopedia/EncyclopediaWindow.h"
#include "client/inventory/details/ItemAbilityWidget.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/ModelViewer.h"
#include "data/encyclopedia/EncyclopediaItem.h"
#include "data/encyclopedia/EncyclopediaPetTable.h"
#include "data/encyclopedia/EncyclopediaVehicleTable.h"
#include "data/items/ItemData.h"
#include "data/items/ItemSlotTypeUtil.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(EncyclopediaDetailBaseWidget, WidgetBase)
AUTHORED(EncyclopediaDetailWidget_PVC, EncyclopediaDetailBaseWidget, title, ability, modelViewer, Btn_Acquire)
AUTHORED(EncyclopediaDetailListItem, Component, icon, title, ability, Btn_Acquire)
AUTHORED(EncyclopediaDetailWidget_Item, EncyclopediaDetailBaseWidget, title,
         rows<EncyclopediaDetailListItem>(list))

using EngineHelper::setActive;

static EncyclopediaWindow* windowOf(const Component& part) {
    return part.object()->getInParents<EncyclopediaWindow>();
}

void EncyclopediaDetailBaseWidget::Set(const IEncyclopediaData& entry) {
    // Only the address is kept. The entry has to live for as long as the pane can be refreshed or
    // clicked.
    data_ = &entry;
    DoInvalidate();
}

// --- Pets, vehicles and costumes ---

void EncyclopediaDetailWidget_PVC::onCreate() {
    onClick(Btn_Acquire, [this] { OnAcquire(); });
}

void EncyclopediaDetailWidget_PVC::DoInvalidate() {
    if (!data()) return;
    title->setText(EncyclopediaTexts::nameOf(*data()));
    // A costume shown earlier may have hidden the abilities, so they are switched on again before
    // the kind is known.
    setActive(ability, true);
    const RaceType& race = mine().raceType();
    // Each branch needs both the kind and its table row. An entry without a row matches none of
    // them, and the model viewer keeps what it had.
    if (const auto* const pet = dataAs<EncyclopediaPetData>(); pet && pet->data()) {
        ability->SetPet(race, *pet->data());
        modelViewer->LoadPet(PetSchema(0, 0, pet->id));
    } else if (const auto* const vehicle = dataAs<EncyclopediaVehicleData>(); vehicle && vehicle->data()) {
        ability->SetVehicle(race, *vehicle->data());
        modelViewer->LoadVehicle(VehicleSchema(0, 0, vehicle->id));
    } else if (const auto* const costume = dataAs<EncyclopediaItem>(); costume && costume->data()) {
        showCostume(*costume);
    }
}

// Shows the player's character with this costume alone over its equipment.
void EncyclopediaDetailWidget_PVC::showCostume(const EncyclopediaItem& costume) {
    ItemSchemaBase plain;
    plain.type = static_cast<int32_t>(costume.itemId);
    // SetItem's result tells whether there is something to show; a costume without abilities hides
    // the part.
    setActive(ability, ability->SetItem(mine().level(), plain, mine().raceType()));
    // Worn costumes are taken off a clone, so the hero that CreateHero returned is not the one
    // being changed.
    const auto preview = mine().CreateHero()->Clone();
    preview->teamId = 0;
    // Comes before the preview is put on, so that it cannot sweep away the costume to be shown
    // along with the worn ones.
    std::erase_if(*preview->items, [](const std::shared_ptr<ItemSchema>& worn) {
        return ItemSlotTypeUtil::IsCostumeSlot(worn->equipedSlot);
    });
    preview->addPreviewEquip(costume.itemId);
    modelViewer->LoadCharacter(*preview, "LobbyAni_stand");
}

void EncyclopediaDetailWidget_PVC::OnAcquire() {
    EncyclopediaWindow* const window = windowOf(*this);
    // Here the kind alone decides. Unlike in DoInvalidate, the table row is not asked for, because
    // the id is enough.
    if (const auto* const pet = dataAs<EncyclopediaPetData>()) {
        window->ShowAcquirablesPet(pet->id);
    } else if (const auto* const vehicle = dataAs<EncyclopediaVehicleData>()) {
        window->ShowAcquirablesVehicle(vehicle->id);
    } else if (const auto* const costume = dataAs<EncyclopediaItem>()) {
        window->ShowAcquirablesItem(costume->itemId);
    }
}

// --- Groups ---

void EncyclopediaDetailWidget_Item::DoInvalidate() {
    const auto* const items = data() ? data()->GetItems() : nullptr;
    // An entry that is no group leaves the title and the list as they were.
    if (!items) return;
    title->setText(EncyclopediaTexts::nameOf(*data()));
    std::vector<const EncyclopediaItem*> all;
    // The rows get pointers into the entry's own list; the items are not copied.
    for (const EncyclopediaItem& each : *items) all.push_back(&each);
    list->SetData<EncyclopediaDetailListItem>(
        all, [](const EncyclopediaItem* item, EncyclopediaDetailListItem& row) { row.Set(*item); });
}

void EncyclopediaDetailListItem::Set(const EncyclopediaItem& item) {
    icon->Set(item.itemId, false);
    title->setText(ItemDescTool::BuildName(item.itemId));
    const ItemData* const data = item.data();
    // Abilities are shown for items with a skill, so from an itemSkill of 1 on, and for wedding
    // rings even with 0. An item without a row shows none.
    const bool tells = data && (data->itemSkill >= 1 || data->kindType == ItemKindType::WeddingRing);
    if (setActive(ability, tells)) ability->SetItem(item.itemId, mine().raceType());
    // The id is captured by value, so the click does not depend on the reference passed to Set.
    onClick(Btn_Acquire, [this, type = item.itemId] { windowOf(*this)->ShowAcquirablesItem(type); });
}

} // namespace game
