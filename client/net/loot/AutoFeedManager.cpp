/*
 * Decides whether a piece of equipment is food for the pet or vehicle that the settings name, and
 * builds the level-up requests for the server. OnGetEquip handles a single item, while
 * GetItemsToFeed applies the same test to a whole inventory. Both depend on what the character
 * wears at that moment.
 */
#include "client/net/loot/AutoFeedManager.h"

#include <algorithm>

#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "state/companions/CompanionGrowth.h"
#include "state/companions/CompanionKind.h"

namespace game {

namespace {

// False for a missing companion, and also while there is no level table, without which growth is
// not judged.
template <class Fed>
bool canGrow(const std::shared_ptr<Fed>& fed) {
    return fed && Data::LevelTable() &&
           !CompanionGrowth(CompanionKind<Fed>::name, gradeOf(*fed), fed->exp).isGrownUp();
}

// The item is the only food named; no materials are added. No callbacks are passed, so the answer
// is not handled here.
void Feed(const PetSchema& pet, const ItemSchema& item) {
    NetMsg::LevelUpPet request;
    request.petId = pet.Id;
    request.itemUids = {item.Id};
    request.materials.edit();
    NetMsgExtension::Request(request);
}

void Feed(const VehicleSchema& vehicle, const ItemSchema& item) {
    NetMsg::LevelUpVehicle request;
    request.vehicleId = vehicle.Id;
    request.itemUids = {item.Id};
    request.materials.edit();
    NetMsgExtension::Request(request);
}

} // namespace

std::shared_ptr<TeamUniqueElementSchemaBase> AutoFeedManager::OnGetEquip(const ItemSchema& item) {
    const TeamInfo* team = Session::getTeamInfo();
    if (!team || !setting_ || !IsItemToFeed(item, *setting_)) return nullptr;
    // A petId other than 0 decides for the pet: if that one is missing or grown up, the vehicle is
    // not tried instead.
    if (setting_->petId != 0) {
        const auto pet = team->findPet(setting_->petId);
        if (!canGrow(pet)) return nullptr;
        if (!GetItemsToFeed(team->inventory.items, *setting_).empty()) Feed(*pet, item);
        return pet;
    }
    const auto vehicle = team->findVehicle(setting_->vehicleId);
    if (!canGrow(vehicle)) return nullptr;
    Feed(*vehicle, item);
    return vehicle;
}

bool AutoFeedManager::IsItemToFeed(const ItemSchema& item, const AutoFeedSetting& setting) {
    const TeamInfo* team = Session::getTeamInfo();
    const ItemData* data = item.data();
    if (!team || !data || item.GetFlag(ItemFlag::Locked, false) || item.unidentified()) return false;
    // Strengthened or tiered items are spared unless the settings allow each of these that
    // applies.
    if ((item.strengthen != 0 && !setting.strengthen) || (item.tier != 0 && !setting.tier)) return false;
    // Only gear below the worn piece qualifies: against a worn level of 30, an item of 20 goes and
    // one of 30 stays. With nothing worn in the slot, the item is kept.
    const auto worn = team->inventory.getEquipItem(data->slot);
    return worn && worn->data() && data->reqLvMin < worn->data()->reqLvMin;
}

AutoFeedManager::Items AutoFeedManager::GetItemsToFeed(const Items& inven, const AutoFeedSetting& setting) {
    Items items;
    std::ranges::copy_if(inven, std::back_inserter(items),
                         [&](const auto& item) { return IsItemToFeed(*item, setting); });
    return items;
}

} // namespace game
