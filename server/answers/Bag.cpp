// What players do with what they have.
#include <algorithm>
#include <map>

#include "battle/entities/TempObject.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/items/ApplyResult.h"
#include "data/items/BannedItemTable.h"
#include "data/items/ItemData.h"
#include "data/items/ItemTempObjectTable.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/ContentsUnlockTable.h"
#include "messages/inventory/Equipment.h"
#include "messages/inventory/SellItems.h"
#include "messages/inventory/UseItem.h"
#include "messages/tickets/Tickets.h"
#include "records/team/items/ItemSchema.h"
#include "server/Answers.h"
#include "server/State.h"
#include "server/battle/AmongEnemies.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/LostThings.h"
#include "server/subjects/Tiredness.h"
#include "server/subjects/events/Deeds.h"
#include "state/bag/Selling.h"
#include "state/rewards/RewardInfo.h"

namespace game {
namespace {

using namespace NetMsg;

void equipItems(Player& player, const EquipItems& request, EquipItems::Result&) {
    constexpr std::size_t most = 100; // there are fewer places, and each is looked for in the whole bag
    require(request.ids.size() <= most, "item.cannotequip");
    const TeamInfo& team = *player.team;
    for (const uint64_t id : request.ids) {
        const auto item = team.inventory.findItem(id);
        require(item != nullptr, "item.notfound");
        require(!item->unidentified(), "unidentified");
        const ApplyResult result = item->data()->canApply(team.raceType(), team.level(), item->gotcha());
        require(result == ApplyResult::Success, "item.cannotequip");
    }
    needTimeToDress(player, request.ids.size());
    player.team->inventory.equip(request.ids, request.slots);
    player.changed();
}

void unequipItem(Player& player, const UnequipItem& request, UnequipItem::Result&) {
    needTimeToDress(player);
    require(player.team->inventory.unequip(ItemSlotType{request.slotType}) != nullptr, "item.notworn");
    player.changed();
}

// Relieves tiredness by a share of the highest possible value.
void relieve(Player& player, const ItemData& item) {
    Tiredness::rest(player, item.exp.calc(Data::LoadedTable<GameParameters>().fatigueMax));
}

// Until when (USec) a character waits before it uses another thing of that type.
const CharacterState<std::map<ItemType, uint32_t>> itemWaits("itemwaits");

bool hasSupply(const Player& player, ItemType type) {
    if (!player.visit.supplies) return player.team->inventory.hasMaterial(static_cast<int32_t>(type), 1);
    const auto lent = player.visit.supplies->find(type);
    return lent != player.visit.supplies->end() && lent->second > 0;
}
void takeSupply(Player& player, ItemType type) {
    if (player.visit.supplies) {
        --player.visit.supplies->at(type);
    } else {
        player.team->inventory.removeMaterial(static_cast<int32_t>(type), 1);
    }
}

// Whether he may use the item: it has to suit his level, and must not be banned in this kind of battle. Items
// that are lent to him for the battle are always allowed.
bool mayUse(const Player& player, ItemType type) {
    const ItemData* const item = Data::GetItemData(type);
    const FieldData* const field = Data::FieldTable()->Get(player.fieldId);
    const auto* const banned = Data::GetTable<BannedItemTable>();
    if (player.visit.watches) return false; // nobody helps from outside
    if (player.visit.supplies) return true;
    return item && item->canAbleLevel(player.team->level()) == ApplyResult::Success &&
           !(banned && field && banned->IsBanned(field->type, type));
}

// Takes one, unless he lacks it or may not use it, lies dead or has to wait.
Monster& spend(Player& player, ItemType type, float cooltime) {
    Monster& unit = player.needUnit();
    require(hasSupply(player, type) && mayUse(player, type) && !unit.IsDead(), "item.cannotuse");
    const uint32_t now = TimeUtil::GetCurrentUSec();
    uint32_t& waitsUntil = itemWaits.of(player)[type];
    // A slow line may have held up the last request more than this one. The time that is missing now is added
    // to the next wait.
    constexpr uint32_t early = 2; // seconds
    require(now + early >= waitsUntil, "item.cannotuse");
    waitsUntil = std::max(now, waitsUntil) + static_cast<uint32_t>(cooltime);
    takeSupply(player, type);
    return unit;
}

// Counts a potion of rest where a day allows only some.
void countRest(Player& player) {
    TicketUsedNotify news;
    news.ticket = player.team->UseSimpleTicket(ContentType::FatiguePotion, TimeUtil::getGameDay(), 1);
    player.pushLater(news);
}

void useItem(Player& player, const UseItem& request, UseItem::Result& reply) {
    const ItemData* const item = Data::GetItemData(request.itemType);
    const bool rests = item && item->kindType == ItemKindType::FatiguePotion;
    const ItemSkillData* const skill = item ? Data::ItemSkillTable()->Get(item->itemSkill) : nullptr;
    require(skill || rests, "item.cannotuse");
    const bool isCounted =
        rests && Data::LoadedTable<ContentsUnlockTable>().GetDefaultTicket(ContentType::FatiguePotion) > 0;
    require(
        !isCounted || player.team->GetTicketRemain(ContentType::FatiguePotion, TimeUtil::getGameDay()) > 0,
        "item.cannotuse");
    const float cooltime =
        rests ? Data::LoadedTable<GameParameters>().fatiguePotionCooltime : skill->cooltime;
    Monster& unit = spend(player, request.itemType, cooltime);
    reply.monsterUid = unit.getUid();
    reply.itemType = request.itemType;
    if (rests) relieve(player, *item);
    if (isCounted) countRest(player);
    if (skill)
        reply.stateUid = unit.addItemSkillState(player.battle->rules.newUid(), *skill, skill->duration);
    reply.hp = unit.getCurHp();
    reply.mp = unit.getCurMp();
    player.battle->tell(reply, &player);
}

// Places an object before the character, which all players there can see.
void useTempObject(Player& player, const UseTempObject& request, UseTempObject::Result& reply) {
    const ItemTempObjectData* const row = Data::GetItemTempObjectData(request.itemType);
    require(row != nullptr, "item.cannotuse");
    const Monster& unit = spend(player, request.itemType, row->reuseTime);
    BattleWorld& world = player.battle->world();
    const Vector3 place = world.getCollidingPos(unit.getPos(), unit.getPos() + unit.getDirection());
    world.addEntity(std::make_shared<TempObject>(world, place, row->id, row->remainTime), 0, true);
    reply.itemType = row->id;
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
    const auto kinds = static_cast<int32_t>(request.items.size() + request.mats.size());
    if (!sale.throwAway) Deed{AchievementTaskType::ItemSellCount, {}, kinds}.tell(player);
}

void destroyItem(Player& player, const AutoDestroyItem& request, AutoDestroyItem::Result& reply) {
    // The item may also lie in the temporary bag.
    TeamInfo& team = *player.team;
    const uint64_t id = request.targetItemUId;
    const auto item = team.inventory.findItem(id);
    const bool isKept = item && (team.inventory.isEquiped(id) || item->GetFlag(ItemFlag::Locked, false));
    require(!isKept && (team.inventory.removeItem(id) || team.tempInventory.removeItem(id)),
            "item.cannotsell");
    reply.deleteItemUId = request.targetItemUId;
}

const Answers bag(equipItems, unequipItem, useItem, useTempObject, sellItems);
const Answers destroying(ContentLockType::AutoDestroyItem, destroyItem);

} // namespace
} // namespace game
