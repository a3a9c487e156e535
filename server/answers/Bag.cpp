// What players do with what they have.
#include <map>

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemData.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/parameters/GameParameters.h"
#include "messages/character/Gathering.h"
#include "messages/inventory/Equipment.h"
#include "messages/inventory/SellItems.h"
#include "messages/inventory/UseItem.h"
#include "records/team/items/ItemSchema.h"
#include "server/Answers.h"
#include "server/State.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/LostThings.h"
#include "state/bag/Selling.h"
#include "state/rewards/RewardInfo.h"

namespace game {
namespace {

using namespace NetMsg;

void equipItems(Player& player, const EquipItems& request, EquipItems::Result&) {
    const TeamInfo& team = *player.team;
    for (const uint64_t id : request.ids) {
        const auto item = team.inventory.findItem(id);
        require(item != nullptr, "item.notfound");
        require(!item->unidentified(), "unidentified");
        const ApplyResult result = item->data()->canApply(team.raceType(), team.level(), item->gotcha());
        require(result == ApplyResult::Success, "item.cannotequip");
    }
    player.team->inventory.equip(request.ids, request.slots);
    player.changed();
}

void unequipItem(Player& player, const UnequipItem& request, UnequipItem::Result&) {
    require(player.team->inventory.unequip(ItemSlotType{request.slotType}) != nullptr, "item.notworn");
    player.changed();
}

// It takes a part of the worst tiredness.
void rest(Player& player, const ItemData& item) {
    TeamTable& team = player.team->team;
    const float amount = item.exp.calc(Data::LoadedTable<GameParameters>().fatigueMax);
    FatigueNotify message;
    message.battleFatigue = team.battleFatigue = std::max(team.battleFatigue - amount, 0.0f);
    message.resrcFatigue = team.resrcFatigue = std::max(team.resrcFatigue - amount, 0.0f);
    player.pushLater(message);
}

// Until when (USec) a character waits before it uses another thing of that type.
const CharacterState<std::map<ItemType, uint32_t>> itemWaits("itemwaits");

bool hasSupply(const Player& player, ItemType type) {
    if (!player.supplies) return player.team->inventory.hasMaterial(static_cast<int32_t>(type), 1);
    const auto lent = player.supplies->find(type);
    return lent != player.supplies->end() && lent->second > 0;
}
void takeSupply(Player& player, ItemType type) {
    if (player.supplies) {
        --player.supplies->at(type);
    } else {
        player.team->inventory.removeMaterial(static_cast<int32_t>(type), 1);
    }
}

void useItem(Player& player, const UseItem& request, UseItem::Result& reply) {
    const ItemData* const item = Data::GetItemData(request.itemType);
    const bool rests = item && item->kindType == ItemKindType::FatiguePotion;
    const ItemSkillData* const skill = item ? Data::ItemSkillTable()->Get(item->itemSkill) : nullptr;
    Monster& unit = player.needUnit();
    require((skill || rests) && hasSupply(player, request.itemType), "item.cannotuse");
    require(!unit.IsDead(), "item.cannotuse");
    const uint32_t now = TimeUtil::GetCurrentUSec();
    uint32_t& waitsUntil = itemWaits.of(player)[request.itemType];
    require(now >= waitsUntil, "item.cannotuse");
    const float cooltime =
        rests ? Data::LoadedTable<GameParameters>().fatiguePotionCooltime : skill->cooltime;
    waitsUntil = now + static_cast<uint32_t>(cooltime);
    takeSupply(player, request.itemType);
    reply.monsterUid = unit.getUid();
    reply.itemType = request.itemType;
    if (rests) rest(player, *item);
    if (skill)
        reply.stateUid = unit.addItemSkillState(player.battle->rules.newUid(), *skill, skill->duration);
    reply.hp = unit.getCurHp();
    reply.mp = unit.getCurMp();
    player.battle->tell(reply, &player);
}

void sellItems(Player& player, const SellItems& request, SellItems::Result& reply) {
    const Selling sale{request.items, request.mats, request.throwAway()};
    require(sale.isPossible(*player.team), "item.cannotsell");
    reply.reward = sale.createReward(*player.team);
    for (const uint64_t id : request.items) {
        if (sale.throwAway) LostThings::keep(player, *player.team->inventory.findItem(id));
    }
    sale.settle(player.team->inventory);
    player.reward(reply.reward.get());
}

void destroyItem(Player& player, const AutoDestroyItem& request, AutoDestroyItem::Result& reply) {
    // It may have found no room in the bag.
    const uint64_t id = request.targetItemUId;
    require(player.team->inventory.removeItem(id) || player.team->tempInventory.removeItem(id),
            "item.cannotsell");
    reply.deleteItemUId = request.targetItemUId;
}

const Answers bag(equipItems, unequipItem, useItem, sellItems, destroyItem);

} // namespace
} // namespace game
