// What the server's replies change in what the character knows, and in its pets and vehicles.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "client/widgets/BattlePowerUpHelper.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "messages/character/Settings.h"
#include "messages/character/Shortcuts.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "messages/quests/SkillLevels.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/skills/ShortcutSchema.h"
#include "state/purse/Payment.h"
#include "state/skills/SkillLearning.h"

namespace game {
namespace {

using namespace NetMsg;

void learned(TeamInfo& mine, const LevelUpSkill& asked, const LevelUpSkill::Result& reply) {
    const BattlePowerUpHelper powerUp;
    mine.team.gold = reply.gold;
    mine.setSkillLevel(asked.skillType, reply.level);
}

void trained(TeamInfo& mine, const LevelUpMastery&, const LevelUpMastery::Result& reply) {
    const BattlePowerUpHelper powerUp;
    mine.skillInfo.SetMasteryLevel(reply.masteryType, reply.level);
}

void forgotten(TeamInfo& mine, const ResetSkillPoints&, const ResetSkillPoints::Result&) {
    Payment::payMaterial(mine, Data::LoadedTable<GameParameters>().resetSkillPrice, 1);
    SkillLearning::forgetAll(mine);
}

void attackChosen(TeamInfo& mine, const SetDefaultAttackAttrType& asked,
                  const SetDefaultAttackAttrType::Result&) {
    Payment::payMaterial(mine, Data::LoadedTable<GameParameters>().setDefaultAttackAttrTypePrice, 1);
    mine.team.defaultAttackAttrType = asked.attributeType;
}

void slotChanged(TeamInfo& mine, const ChangeShortcut& asked, const ChangeShortcut::Result&) {
    if (asked.removeSlot != ShortcutSlotIdx::None) mine.removeShortcutSlot(asked.removeSlot);
    if (asked.addSlot != ShortcutSlotIdx::None)
        mine.addShortcutSlot(asked.addSlot, asked.value, asked.autouse);
}

void useSwitched(TeamInfo& mine, const ChangeShortcutAuto&, const ChangeShortcutAuto::Result& reply) {
    for (const auto& each : mine.shortcuts) {
        if (each->slot() == reply.onslot) each->autouse = true;
        if (each->slot() == reply.offslot) each->autouse = false;
    }
}

// What the character found last may lie in the temporary bag.
template <class Fed>
void eat(TeamInfo& mine, const Fed& asked) {
    for (const uint64_t id : asked.itemUids) {
        if (!mine.inventory.removeItem(id)) mine.removeItemInTemp(id);
    }
    for (const auto& stack : asked.materials) mine.inventory.takeMaterial(stack->subId, stack->num);
}

void petFed(TeamInfo& mine, const LevelUpPet& asked, const LevelUpPet::Result& reply) {
    const BattlePowerUpHelper powerUp;
    eat(mine, asked);
    if (reply.pet) mine.setPet(*reply.pet);
}

void vehicleFed(TeamInfo& mine, const LevelUpVehicle& asked, const LevelUpVehicle::Result& reply) {
    const BattlePowerUpHelper powerUp;
    eat(mine, asked);
    if (reply.vehicle) mine.setVehicle(*reply.vehicle);
}

void petChosen(TeamInfo&, const ChangePet&, const ChangePet::Result& reply) {
    const BattlePowerUpHelper powerUp;
    Session::SetSelectPetId(reply.petId);
}

void petCalled(TeamInfo&, const RecallPet&, const RecallPet::Result& reply) {
    Session::SetSelectPetId(reply.selectedPetId);
}

void vehicleChosen(TeamInfo&, const ChangeVehicle&, const ChangeVehicle::Result& reply) {
    const BattlePowerUpHelper powerUp;
    Session::SetSelectVehicleId(reply.vehicleId);
}

const Replies skills(learned, trained, forgotten, attackChosen, slotChanged, useSwitched, petFed, vehicleFed,
                     petChosen, petCalled, vehicleChosen);

} // namespace
} // namespace game
