/*
 * Tells of one gained item, material, pet or vehicle whether it is worth using, how it looks and
 * how it is put to use. The methods branch on which member of got is set. The checks read the
 * player's team as it is at the moment of the call, so an answer may change later, and equipNow
 * only sends a request.
 */
#include "client/hud/popups/items/GotThing.h"

#include "battle/monsters/Monster.h"
#include "client/hud/MainUI.h"
#include "client/hud/control/HeroControlWidget.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/CurrentBattle.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/PetDescTool.h"
#include "client/texts/VehicleDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemTable.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "messages/inventory/Equipment.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

// --- Whether it is any good ---

static bool isWearable(const ItemSchema& item) {
    // An item without data counts as not wearable, which also keeps the calls below from a null
    // pointer.
    const ItemData* const data = item.data();
    return data && data->isEquip() &&
           data->canApply(mine().raceType(), mine().level(), item.gotcha()) == ApplyResult::Success;
}

// Without a team the answer is no. An item must be wearable, identified and better than what is
// worn in its place, while a material falls through to the last line and gives false.
bool GotThing::checkEquipNow() const {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team) return false;
    if (got.item) {
        return isWearable(*got.item) && !got.item->unidentified() &&
               team->inventory.isBetterThanEquipped(*got.item, team->level());
    }
    if (got.pet) return team->isBetterThanCurPet(*got.pet);
    return got.vehicle && team->isBetterThanCurVehicle(*got.vehicle);
}

// Items, pets and vehicles are found by their own id. A material is found by its type in either
// inventory, so another one of the same type counts as well.
bool GotThing::ExistCheck() const {
    const TeamInfo& team = mine();
    if (got.item) return team.findItem(got.item->Id, true) != nullptr;
    if (got.mat) {
        return team.inventory.findMaterial(got.mat->type()) ||
               team.tempInventory.findMaterial(got.mat->type());
    }
    if (got.pet) return team.findPet(got.pet->Id) != nullptr;
    // With none of the four members set the answer is yes, as there is nothing that could be
    // missing.
    return !got.vehicle || team.findVehicle(got.vehicle->Id);
}

// Items match by the slot in their data, and one without data matches nothing. Any two pets share
// a place, and so do any two vehicles; two materials never do.
bool GotThing::CheckIsSameSlot(const GotThing& other) const {
    if (got.item && other.got.item) {
        const ItemData *const one = got.item->data(), *const two = other.got.item->data();
        return one && two && one->slot == two->slot;
    }
    return (got.pet && other.got.pet) || (got.vehicle && other.got.vehicle);
}

// Strictly more: with equal prices, or when data is missing on either side, the answer is false.
template <class Data>
static bool isWorthMore(const Data* one, const Data* two) {
    return one && two && one->sellPrice > two->sellPrice;
}
// Items are compared by their rating at the player's present level, pets and vehicles by their
// sell price. Things of different kinds give false. The slots of two items are not compared here,
// which is what CheckIsSameSlot is for.
bool GotThing::IsBetterThanItem(const GotThing& other) const {
    if (got.item && other.got.item) {
        const auto rating = [](ItemSchema& item) { return ItemTable::CalcRating(item, mine().level()); };
        return isWearable(*got.item) && rating(*got.item) > rating(*other.got.item);
    }
    if (got.pet && other.got.pet) return isWorthMore(got.pet->data(), other.got.pet->data());
    return got.vehicle && other.got.vehicle && isWorthMore(got.vehicle->data(), other.got.vehicle->data());
}

// --- How players see it ---

void GotThing::setTo(ItemIconWidget& icon, Label& label, bool nameonly) const {
    std::string name;
    if (got.item) {
        icon.Set(got.item, true);
        name = ItemDescTool::BuildName(got.item->itemType(), true);
    } else if (got.mat) {
        icon.Set(got.mat, -1, true);
        name = ItemDescTool::BuildName(got.mat->type(), true);
    } else if (got.pet) {
        icon.Set(got.pet);
        name = PetDescTool::buildName(got.pet->type);
    } else if (got.vehicle) {
        icon.Set(got.vehicle);
        name = VehicleDescTool::buildName(got.vehicle->type);
    } else {
        // Nothing is set, so the icon and the label stay as they were.
        return;
    }
    // Either the bare name becomes the whole text, or it is put into the format that belongs to
    // the label.
    nameonly ? label.setText(name) : GUIHelper::setFormat(&label, name);
}

// The message is always the whole text, whatever nameonly says.
void GetHarvestResultInfo::setTo(ItemIconWidget& icon, Label& label, bool) const {
    icon.SetCustom(ItemType::None, path);
    label.setText(msg);
}

// --- Its use ---

uint64_t GotThing::uid() const {
    // Gives 0 for a material, which is known by its type and not by an id.
    if (got.item) return got.item->Id;
    if (got.pet) return got.pet->Id;
    return got.vehicle ? got.vehicle->Id : 0;
}

// Runs when the answer to ChangeVehicle has come. By then the hero or the main screen may be gone,
// so each is tested first.
static void ride() {
    const Monster* const hero = CurrentBattle::hero();
    HeroControlWidget* const control = MainUI::instance ? MainUI::instance->heroControlWidget() : nullptr;
    if (hero && hero->vehicle && control) control->rideVehicle(true);
}

void GotThing::equipNow(TeamInfo& teamInfo) {
    using namespace NetMsg;
    // Tested before the kinds are told apart, so that no request goes out for something that still
    // lies in the temporary bag.
    if (teamInfo.tempInventory.findItem(uid())) {
        return Toast::ShowMsg(Toast::Key("tempinventoryitem.equipe"));
    }
    // A material matches none of these branches and sends nothing.
    if (got.item) {
        EquipItems request;
        request.ids = std::vector{uid()};
        NetMsgExtension::Request(request);
    } else if (got.pet) {
        ChangePet request;
        request.petId = uid();
        NetMsgExtension::Request(request);
    } else if (got.vehicle) {
        ChangeVehicle request;
        request.vehicleId = uid();
        NetMsgExtension::Request(request, [](const ChangeVehicle::Result&) { ride(); });
    }
}

} // namespace game
