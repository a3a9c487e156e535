#pragma once

#include <memory>

#include "client/inventory/details/ItemDetailWindow.h"
#include "client/skills/pets/PetDescWidget.h"

namespace game {

// Tells what a thing is, over all windows. The game has one, which icons use by themselves:
//
//     MainUI::instance->itemTooltip.Get(true)->Show(type, object());
//
// The target is what it belongs to: it goes when that is no longer shown.
class ItemTooltip : public Component {
public:
    Ref<ItemDetailWindow> wndItem;
    Ref<PetDescWidget> wndPet;
    Ref<VehicleDescWidget> wndVehicle;

    void Show(const ItemIconWidget& icon);         // nothing for an icon without a thing
    void Show(ItemType type, SceneObject* target); // nothing for an unknown one
    void ShowItemWnd(const std::shared_ptr<IBelongItem>& row, SceneObject* target) {
        show(row, target, true);
    }
    // Shows an item that nobody has; false for none.
    bool ShowItemWnd(const ItemData* data, SceneObject* target, bool withGrade);
    // Pets and vehicles are shown as they are at the highest level.
    void ShowPet(const PetSchema& pet, SceneObject* target);
    void ShowVehicle(const VehicleSchema& vehicle, SceneObject* target);
    void ShowPet(const PetData& pet, SceneObject* target);
    void ShowVehicle(const VehicleData& vehicle, SceneObject* target);
    void Hide() { object()->setActive(false); }
    void onMessage(std::string_view name, const std::any&) override; // "Hide", from ways out of it
    COMPONENT

private:
    void show(const std::shared_ptr<IBelongItem>& row, SceneObject* target, bool withGrade);
    void showOnly(const Component* panel, SceneObject* target);

    Ref<SceneObject> target_;
};

} // namespace game
