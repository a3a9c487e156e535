/*
 * Shows one of three panels, for an item, a pet or a vehicle, beside the target that asked for it.
 * Show(icon) chooses the panel by what the icon holds; a bare type is first turned into a made-up
 * row. The ways to a panel meet in showOnly, which notes the target, puts up the modal and clears
 * the other panels, and then the chosen one is filled. The target is kept so that a "Hide" message
 * can also close the window around it.
 */
#include "client/inventory/details/ItemTooltip.h"

#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Overlays.h"
#include "client/ui/windows/Window.h"
#include "data/characters/levels/LevelTable.h"
#include "data/items/ItemData.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

AUTHORED(ItemTooltip, Component, wndItem, wndPet, wndVehicle)

// A window above all others would lie over the one that the player goes to.
void ItemTooltip::onMessage(std::string_view name, const std::any&) {
    if (name != "Hide") return;
    Hide();
    SceneObject* const above = Overlays::around(target_);
    auto* const window = above ? above->get<WidgetWindow>() : nullptr;
    if (window) window->Close();
}

void ItemTooltip::showOnly(const Component* panel, SceneObject* target) {
    target_ = target;
    if (Modal* const modal = Modal::instance()) modal->Show(*object(), target, {}, true);
    // The item panel is hidden through its own Show, which also drops its row, its pick for the
    // quick slots and its mark as the open window; setActive alone would leave the row and the
    // mark. If it is the chosen panel, ShowRow opens it afterwards.
    if (panel != wndItem) wndItem->Show(false);
    EngineHelper::setActive(wndPet, panel == wndPet);
    EngineHelper::setActive(wndVehicle, panel == wndVehicle);
}

// What the icon really holds goes before its mere type, so a player's own item is told with its
// own values. If the type is unknown too, the tooltip is hidden and does not go on showing the
// last thing.
void ItemTooltip::Show(const ItemIconWidget& icon) {
    if (icon.pet()) return ShowPet(*icon.pet(), icon.object());
    if (icon.vehicle()) return ShowVehicle(*icon.vehicle(), icon.object());
    if (icon.item()) return show(icon.item(), icon.object(), true);
    if (!ShowItemWnd(Data::GetItemData(icon.itemType()), icon.object(), icon.withGrade())) Hide();
}
void ItemTooltip::Show(ItemType type, SceneObject* target) {
    ShowItemWnd(Data::GetItemData(type), target, false);
}

void ItemTooltip::show(const std::shared_ptr<IBelongItem>& row, SceneObject* target, bool withGrade) {
    showOnly(wndItem, target);
    // Set before ShowRow, because the window reads it while it fills itself.
    wndItem->showGrade = withGrade;
    // The item window can close by itself, for instance when its row leaves the bag; the tooltip
    // around it then goes too.
    wndItem->onClosed = [this] { Hide(); };
    wndItem->ShowRow(row);
}
bool ItemTooltip::ShowItemWnd(const ItemData* data, SceneObject* target, bool withGrade) {
    if (!data) return false;
    std::shared_ptr<IBelongItem> row;
    // The row has to be of the class that fits the data, since the window tells items and stacks
    // apart by it. A stack is made with a count of 1.
    if (data->isStackable()) {
        row = std::make_shared<MaterialSchema>(0, data->GetIdNum(), 1);
    } else {
        const auto item = std::make_shared<ItemSchema>();
        item->type = data->GetIdNum();
        row = item;
    }
    show(row, target, withGrade);
    return true;
}

// A pet or mount as it is at the highest level. The row may be the player's own, so it is a copy that grows.
template <class Row>
static std::shared_ptr<Row> grown(const Row& row, std::string_view curve) {
    const auto copy = std::make_shared<Row>(row);
    copy->level = Data::LoadedTable<LevelTable>().GetMaxLevel(curve);
    return copy;
}

void ItemTooltip::ShowPet(const PetSchema& pet, SceneObject* target) {
    showOnly(wndPet, target);
    wndPet->Set(grown(pet, "pet"));
}
void ItemTooltip::ShowVehicle(const VehicleSchema& vehicle, SceneObject* target) {
    showOnly(wndVehicle, target);
    wndVehicle->Set(grown(vehicle, "vehicle"));
}
void ItemTooltip::ShowPet(const PetData& pet, SceneObject* target) {
    showOnly(wndPet, target);
    wndPet->Set(pet);
}
void ItemTooltip::ShowVehicle(const VehicleData& vehicle, SceneObject* target) {
    showOnly(wndVehicle, target);
    wndVehicle->Set(vehicle);
}

} // namespace game
