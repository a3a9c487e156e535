/*
 * Turns a page from the server into elements of a common form and draws one of them. An element
 * holds an item, a pet or a vehicle, and both the uid and the drawing go by whichever pointer is
 * set.
 */
#include "client/events/bringback/BringBackElem.h"

#include "client/inventory/details/ItemAbilityWidget.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/PetDescTool.h"
#include "client/texts/VehicleDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/Window.h"
#include "core/time/TimeStringUtil.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "messages/events/BringBack.h"

namespace game {

// One loop serves all three kinds: the member pointer says which field of the element takes the
// row. Null rows are skipped, so there can be fewer elements than rows.
template <class Row>
static void add(std::vector<BringBackElem>& all, const NetMsg::BringBackList& list,
                const List<std::shared_ptr<Row>>& rows, std::shared_ptr<Row> BringBackElem::*member) {
    for (const auto& row : rows) {
        if (!row) continue;
        BringBackElem& each = all.emplace_back();
        each.listKey = list.listKey;
        each.*member = row;
    }
}

std::vector<BringBackElem> BringBackElem::allOf(const NetMsg::BringBackList& list) {
    using enum NetMsg::BringBackSubType;
    std::vector<BringBackElem> all;
    // A list without a key counts as None, matches no kind and gives an empty result.
    const auto kind = list.listKey ? list.listKey->type : None;
    if (kind == Item) add(all, list, list.items, &BringBackElem::item);
    if (kind == Pet) add(all, list, list.pets, &BringBackElem::pet);
    if (kind == Vehicle) add(all, list, list.vehicles, &BringBackElem::vehicle);
    return all;
}

uint64_t BringBackElem::GetUid() const {
    // The first pointer that is set wins, in the same order as in Set. An element with none gives
    // 0, which the confirm window takes as nothing to show.
    return item ? item->Id : pet ? pet->Id : vehicle ? vehicle->Id : 0;
}

void BringBackElem::Set(ItemIconWidget& icon, Label* label, Label* destroyedTime,
                        ItemAbilityWidget* itemAbility) const {
    const RaceType race = Session::raceType();
    uint32_t when = 0;
    if (item) {
        when = item->destroyedTime;
        icon.Set(item->ToItemSchema(), true);
        GUIHelper::setText(label, ItemDescTool::BuildName(ItemType{item->type}, true));
        if (itemAbility) itemAbility->SetItem(mine().level(), *item, race);
    } else if (pet) {
        when = pet->destroyedTime;
        icon.Set(pet->ToPetSchema());
        GUIHelper::setText(label, PetDescTool::buildName(pet->type.get()));
        // The abilities come from the table data of the pet, so they are left out when that is
        // missing. Vehicles do the same.
        if (itemAbility && pet->data()) itemAbility->SetPet(race, *pet->data());
    } else if (vehicle) {
        when = vehicle->destroyedTime;
        icon.Set(vehicle->ToVehicleSchema());
        GUIHelper::setText(label, VehicleDescTool::buildName(vehicle->type.get()));
        if (itemAbility && vehicle->data()) itemAbility->SetVehicle(race, *vehicle->data());
    }
    GUIHelper::setText(destroyedTime, TimeStringUtil::ConvertToDateString(when));
}

} // namespace game
