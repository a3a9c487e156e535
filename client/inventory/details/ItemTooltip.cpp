#include "client/inventory/details/ItemTooltip.h"

#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/texts/MonsterDescTool.h"
#include "client/widgets/texts/PetDescTool.h"
#include "client/widgets/texts/VehicleDescTool.h"
#include "data/items/ItemData.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

AUTHORED(ItemTooltipPetVehicle, Component, imgIcon, gradeWidget, tmp_name, tmp_desc)
AUTHORED(ItemTooltip, Component, wndItem, companion)

void ItemTooltipPetVehicle::Set(const PetData& pet) {
    show(pet.icon, pet.grade, PetDescTool::buildName(pet.id), MonsterDescTool::BuildDesc(pet.raceType));
}
void ItemTooltipPetVehicle::Set(const VehicleData& vehicle) {
    show(vehicle.icon, vehicle.grade, VehicleDescTool::buildName(vehicle.id),
         VehicleDescTool::buildHistory(vehicle.id));
}
void ItemTooltipPetVehicle::show(const TexturePath& icon, GradeType grade, const std::string& name,
                                 const std::string& desc) {
    GUIHelper::setSprite(imgIcon, icon);
    gradeWidget->object()->setActive(true);
    gradeWidget->Set(grade, false);
    tmp_name->setText(name);
    tmp_desc->setText(desc);
    object()->setActive(true);
}

void ItemTooltip::showOnly(const Component* panel, SceneObject* target) {
    if (Modal* const modal = Modal::instance()) modal->Show(*object(), target, {}, true);
    if (panel != wndItem) wndItem->Show(false);
    if (panel != companion) companion->object()->setActive(false);
}

void ItemTooltip::Show(const ItemIconWidget& icon) {
    if (icon.pet() && icon.pet()->data()) return ShowPet(*icon.pet()->data(), icon.object());
    if (icon.vehicle() && icon.vehicle()->data()) return ShowVehicle(*icon.vehicle()->data(), icon.object());
    if (icon.item()) return show(icon.item(), icon.object(), true);
    if (!ShowItemWnd(Data::GetItemData(icon.itemType()), icon.object(), icon.withGrade())) Hide();
}
void ItemTooltip::Show(ItemType type, SceneObject* target) {
    ShowItemWnd(Data::GetItemData(type), target, false);
}

void ItemTooltip::show(const std::shared_ptr<IBelongItem>& row, SceneObject* target, bool withGrade) {
    showOnly(wndItem, target);
    wndItem->showGrade = withGrade;
    wndItem->onClosed = [this] { Hide(); };
    wndItem->ShowRow(row);
}
bool ItemTooltip::ShowItemWnd(const ItemData* data, SceneObject* target, bool withGrade) {
    if (!data) return false;
    std::shared_ptr<IBelongItem> row;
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

void ItemTooltip::ShowPet(const PetData& pet, SceneObject* target) {
    showOnly(companion, target);
    companion->Set(pet);
}
void ItemTooltip::ShowVehicle(const VehicleData& vehicle, SceneObject* target) {
    showOnly(companion, target);
    companion->Set(vehicle);
}

} // namespace game
