// What the server's replies change in the character's pets and vehicles.
#include "battle/monsters/Monster.h"
#include "client/battle/view/PetProxy.h"
#include "client/battle/view/WorldProxy.h"
#include "client/hud/MainUI.h"
#include "client/hud/control/HeroControlWidget.h"
#include "client/net/Replies.h"
#include "client/net/session/BattlePowerUpHelper.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/news/CollectionNotifierCache.h"
#include "client/news/GameNotificationManager.h"
#include "client/news/NotifierManager.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "messages/pets/PetSearches.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "records/team/items/MaterialSchema.h"
#include "state/companions/CompanionMeal.h"
#include "state/companions/MountStrength.h"
#include "state/companions/PetNaming.h"

namespace game {
namespace {

using namespace NetMsg;

// --- Food ---

void petFed(TeamInfo& mine, const LevelUpPet& asked, const LevelUpPet::Result& reply) {
    // Created before any change and kept until the function returns, so its lifetime spans both
    // the eaten food and the new state of the pet.
    const BattlePowerUpHelper powerUp;
    // What was eaten is taken from the request, as the reply is read just for the pet. If the
    // reply has no pet, the food is still settled and the pet stays as it is.
    CompanionMeal{asked.itemUids, asked.materials}.settle(mine);
    if (reply.pet) mine.setPet(*reply.pet);
    Session::fireInventoryModified();
}

// Follows the same order as petFed: the food is settled, then the vehicle is replaced if the reply
// has one, and the listeners hear of it last, when both are up to date.
void vehicleFed(TeamInfo& mine, const LevelUpVehicle& asked, const LevelUpVehicle::Result& reply) {
    const BattlePowerUpHelper powerUp;
    CompanionMeal{asked.itemUids, asked.materials}.settle(mine);
    if (reply.vehicle) mine.setVehicle(*reply.vehicle);
    Session::fireInventoryModified();
}

// --- Those that go for others, or for money ---

void petsSold(TeamInfo& mine, const SellPet& asked, const SellPet::Result& reply) {
    // The reward comes from the reply, but the pets to remove come from the request. A handler
    // that looked at the reply alone would leave sold pets in the list.
    Session::instance()->applyReward(reply.reward.get());
    for (const uint64_t id : asked.petIds) mine.removePet(id);
    NotifierManager::Notify(NotifyType::Collection);
}
void vehiclesSold(TeamInfo& mine, const SellVehicle& asked, const SellVehicle::Result& reply) {
    Session::instance()->applyReward(reply.reward.get());
    // In spite of its singular name, this field is a list of ids.
    for (const uint64_t id : asked.vehicleId) mine.removeVehicle(id);
    NotifierManager::Notify(NotifyType::Collection);
}

// Applies the result, unless it comes by mail. The window shows new companions one by one, so there is no
// notice here.
template <class Reply>
void takeResult(TeamInfo& mine, const Reply& reply) {
    // The material is taken off whether or not the result comes by mail. With a mailId of 7, for
    // example, the cost is gone at once, and the reward is not applied here.
    if (reply.removedMat) mine.inventory.takeMaterial(reply.removedMat->type(), reply.removedMat->num);
    if (reply.mailId == 0) Session::instance()->applyReward(reply.reward.get(), {.showGetPetVeh = false});
    Session::fireInventoryModified();
}
void petsCombined(TeamInfo& mine, const CombinePet& asked, const CombinePet::Result& reply) {
    // The pets used up are named in the request. They go before the result is applied, and
    // takeResult reports the inventory change after both.
    for (const uint64_t id : asked.materialPets) mine.removePet(id);
    takeResult(mine, reply);
}
void vehiclesCombined(TeamInfo& mine, const CombineVehicle& asked, const CombineVehicle::Result& reply) {
    for (const uint64_t id : asked.materialVehicles) mine.removeVehicle(id);
    takeResult(mine, reply);
}

// --- Who comes along ---

void petChosen(TeamInfo&, const ChangePet&, const ChangePet::Result& reply) {
    const BattlePowerUpHelper powerUp;
    // Takes the id from the reply, not the one asked for, so the server's choice counts.
    Session::SetSelectPetId(reply.petId);
    NotifierManager::Notify(NotifyType::Collection);
}

// Just moves the selection to the pet named by the reply; unlike petChosen it sends no collection
// notice.
void petCalled(TeamInfo&, const RecallPet&, const RecallPet::Result& reply) {
    Session::SetSelectPetId(reply.selectedPetId);
}

// Chooses a vehicle. A hero who is riding changes to it at once, or dismounts when it is none or tired.
void vehicleChosen(TeamInfo& mine, const ChangeVehicle&, const ChangeVehicle::Result& reply) {
    const BattlePowerUpHelper powerUp;
    // Set before the hero mounts below, so that the new choice is already in place when
    // rideVehicle is called.
    Session::SetSelectVehicleId(reply.vehicleId);
    NotifierManager::Notify(NotifyType::Collection);
    const Monster* const hero = CurrentBattle::hero();
    HeroControlWidget* const control = MainUI::instance ? MainUI::instance->heroControlWidget() : nullptr;
    // Without a control widget or a hero, or when the hero is on foot, the choice is stored and
    // nothing else happens.
    if (!control || !hero || !hero->isRiding()) return;
    // Null when the id belongs to none of the player's vehicles. Then isTired is false, no message
    // appears and rideVehicle gets false. A tired vehicle also gives false, but with the message,
    // and it stays chosen.
    const auto mount = mine.findVehicle(reply.vehicleId);
    const bool isTired = mount && !MountStrength::mayBeRidden(*mount);
    if (isTired) Toast::ShowMsg(hint("vehicle.tired"));
    control->rideVehicle(mount && !isTired);
}

// --- Locks and names. They are for whom the player had chosen when he asked ---

void petLocked(TeamInfo& mine, const LockPet& asked, const LockPet::Result& reply) {
    const auto pet = mine.findPet(asked.id);
    // The pet may have left the list between the request and its reply; then there is nothing to
    // lock.
    if (!pet) return;
    // The state comes from the reply. It is written before the cache and the notice, so that both
    // meet the pet as it now is.
    TeamInfo::lockPet(*pet, reply.islocked);
    CollectionNotifierCache::OnAdded(*pet, mine);
    NotifierManager::Notify(NotifyType::Collection);
}
void vehicleLocked(TeamInfo& mine, const LockVehicle& asked, const LockVehicle::Result& reply) {
    const auto vehicle = mine.findVehicle(asked.id);
    if (!vehicle) return;
    TeamInfo::lockVehicle(*vehicle, reply.islocked);
    CollectionNotifierCache::OnAdded(*vehicle, mine);
    NotifierManager::Notify(NotifyType::Collection);
}

void petNamed(TeamInfo& mine, const ChangePetName& asked, const ChangePetName::Result&) {
    // The result is not read; the accepted name is the one in the request.
    PetNaming::settle(mine, asked.petId, asked.nameToChange);
    const WorldProxy* const world = WorldProxy::instance();
    // The view in the world is told just when the renamed pet is the selected one. Without a
    // world, or without a pet in it, the record alone changes.
    PetProxy* const view = world && mine.team.selectedPetId == asked.petId ? world->heroPet() : nullptr;
    if (view) view->onNameChanged(asked.nameToChange);
}

// --- Searches ---

void refreshNews() {
    if (GameNotificationManager::Instance) GameNotificationManager::Instance->RefreshPet();
}

void petsSent(TeamInfo& mine, const SendSearchPet&, const SendSearchPet::Result& reply) {
    for (const auto& each : reply.searchEndTimes) {
        // Empty entries and pets no longer in the list are skipped; the others still get their end
        // times before the news is refreshed.
        if (const auto pet = each ? mine.findPet(each->petId) : nullptr)
            pet->searchEndTime = each->searchEndTime;
    }
    refreshNews();
    NotifierManager::Notify(NotifyType::Collection);
}
void petIsBack(TeamInfo& mine, const RecvSearchPet& asked, const RecvSearchPet::Result& reply) {
    if (const auto pet = mine.findPet(asked.petId)) {
        // The search must end before the refresh, or the news would still count this pet among
        // those searching.
        pet->stopSearching();
        refreshNews(); // of the next one
        CollectionNotifierCache::OnAdded(*pet, mine);
    }
    // Outside the test above: the reward is applied even if the pet is no longer there.
    Session::instance()->applyReward(reply.reward.get());
}

// Built at program start, as it is a global object. It receives the handlers of this file, so a
// new one must be added here too.
const Replies companions(petFed, vehicleFed, petsSold, vehiclesSold, petsCombined, vehiclesCombined,
                         petChosen, petCalled, vehicleChosen, petLocked, vehicleLocked, petNamed, petsSent,
                         petIsBack);

} // namespace
} // namespace game
