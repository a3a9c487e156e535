#pragma once

#include <memory>

#include "client/inventory/details/ItemDetailWindow.h"

namespace game {

// A pet or a vehicle in short.
class ItemTooltipPetVehicle : public Component {
public:
    Ref<Image> imgIcon;
    Ref<ItemGradeWidget> gradeWidget;
    Ref<Label> tmp_name, tmp_desc;

    void Set(const PetData& pet);
    void Set(const VehicleData& vehicle);
    COMPONENT

private:
    void show(const TexturePath& icon, GradeType grade, const std::string& name, const std::string& desc);
};

// Tells what a thing is, over all windows, until the next tap. The game has one: `IMainUI::itemTooltip()`.
// Icons use it by themselves.
class ItemTooltip : public Component {
public:
    Ref<ItemDetailWindow> wndItem;
    Ref<ItemTooltipPetVehicle> companion;

    void Show(const ItemIconWidget& icon); // nothing for an icon that shows none of these
    void Show(ItemType type);              // nothing for an unknown one
    void ShowItemWnd(const std::shared_ptr<IBelongItem>& row) { show(row, true); }
    bool ShowItemWnd(const ItemData* data, bool withGrade); // one that nobody has; false for none
    void ShowPet(const PetData& pet);
    void ShowVehicle(const VehicleData& vehicle);
    void Hide() { object()->setActive(false); }

    void onCreate() override;
    COMPONENT

private:
    void show(const std::shared_ptr<IBelongItem>& row, bool withGrade);
    void showOnly(const Component* panel);
};

} // namespace game
