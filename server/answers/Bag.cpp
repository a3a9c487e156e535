// What players do with what they have.
#include "core/random/MersenneTwister.h"
#include "data/framework/Data.h"
#include "data/growth/ItemStrengthenTable.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemData.h"
#include "data/items/ItemTable.h"
#include "data/items/sets/ItemSkillTable.h"
#include "messages/growth/StrengthenItem.h"
#include "messages/inventory/Equipment.h"
#include "messages/inventory/SellItems.h"
#include "messages/inventory/UseItem.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "server/Answers.h"
#include "server/battle/FieldBattle.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {
namespace {

using namespace NetMsg;

void equipItems(Player& player, const EquipItems& request, EquipItems::Result&) {
    Inventory& bag = player.team->inventory;
    for (const uint64_t id : request.ids) {
        const auto item = bag.findItem(id);
        require(item && item->data()->canAbleLevel(player.team->level()) == ApplyResult::Success,
                "item.cannotequip");
    }
    for (std::size_t i = 0; i < request.ids.size(); ++i) {
        const auto item = bag.findItem(request.ids[i]);
        const auto slot = request.slots.present() ? ItemSlotType{request.slots[i]} : item->data()->slot;
        bag.unequip(slot);
        bag.equip(item, slot);
    }
    player.changed();
}

void unequipItem(Player& player, const UnequipItem& request, UnequipItem::Result&) {
    require(player.team->inventory.unequip(ItemSlotType{request.slotType}) != nullptr, "item.notworn");
    player.changed();
}

void useItem(Player& player, const UseItem& request, UseItem::Result& reply) {
    const ItemData* const item = Data::GetItemData(request.itemType);
    const ItemSkillData* const skill = item ? Data::ItemSkillTable()->Get(item->itemSkill) : nullptr;
    Monster* const unit = player.unit();
    const auto type = static_cast<int32_t>(request.itemType);
    require(skill && unit && !unit->IsDead() && player.team->inventory.hasMaterial(type, 1),
            "item.cannotuse");
    player.team->inventory.removeMaterial(type, 1);
    reply.monsterUid = unit->getUid();
    reply.itemType = request.itemType;
    reply.stateUid = unit->addItemSkillState(player.battle->rules.newUid(), *skill, skill->duration);
    reply.hp = unit->getCurHp();
    reply.mp = unit->getCurMp();
    player.battle->tell(reply, &player);
}

void sellItems(Player& player, const SellItems& request, SellItems::Result& reply) {
    Inventory& bag = player.team->inventory;
    std::vector<RewardInfoCreator::PointDefInfo> prices;
    const auto price = [&](const ItemData& item, int32_t count) {
        if (!request.throwAway()) prices.push_back({item.sellPriceType, item.sellPrice * count});
    };
    for (const uint64_t id : request.items) {
        const auto item = bag.findItem(id);
        require(item && !bag.isEquiped(id) && (request.throwAway() || ItemTable::CanSell(*item)),
                "item.cannotsell");
        price(*item->data(), 1);
    }
    for (const auto& stack : request.mats) {
        const auto own = bag.findMaterial(stack->subId);
        require(own && stack->num > 0 && own->num >= stack->num, "item.cannotsell");
        price(*own->data(), stack->num);
    }
    for (const uint64_t id : request.items) bag.removeItem(id);
    for (const auto& stack : request.mats) bag.removeMaterial(stack->subId, stack->num);
    reply.reward = RewardInfoCreator::createRewardInfo(*player.team, prices, {}, "sell");
    player.reward(reply.reward.get());
}

void strengthenItem(Player& player, const StrengthenItem& request, StrengthenItem::Result& reply) {
    TeamInfo& team = *player.team;
    const auto item = team.inventory.findItem(request.itemId);
    const ItemData* const stone = Data::GetItemData(request.stone);
    require(item && stone && item->data()->IsValidStrengthenStone(stone), "item.cannotstrengthen");
    const auto& table = *Data::ItemStrengthenTable();
    const int32_t target = item->strengthen + 1;
    const auto* const chances = table.GetUpgradeData(target, *item->data());
    const int32_t cost = table.GetStrengthenCost(target, *item->data());
    require(chances && team.hasPoint(RewardType::Gold, cost) &&
                team.inventory.hasMaterial(static_cast<int32_t>(request.stone), 1),
            "item.cannotstrengthen");
    team.reducePoint(RewardType::Gold, cost, reply.points.edit());
    team.inventory.removeMaterial(static_cast<int32_t>(request.stone), 1);
    MersenneTwister& random = MersenneTwister::instance;
    if (random.NextDouble() < table.CalcStrengthenSuccessProb(target, request.stone, *item->data(), 0, 0)) {
        ++item->strengthen;
    } else if (random.NextDouble() < chances->GetDestroyProb(false)) {
        reply.result = ItemStrengthenResult::Destroyed;
        team.inventory.takeOff(item);
        team.inventory.removeItem(item->Id);
    } else if (random.NextDouble() < chances->GetDownProb(false)) {
        reply.result = ItemStrengthenResult::Downgraded;
        --item->strengthen;
    } else {
        reply.result = ItemStrengthenResult::Failed;
    }
    reply.item = item;
    player.changed();
}

const Answers bag(equipItems, unequipItem, useItem, sellItems, strengthenItem);

} // namespace
} // namespace game
