// Players make new things of old ones: options, inheritance, repairs, and what is in a thing.
#include <set>

#include "core/random/MersenneTwister.h"
#include "data/framework/Data.h"
#include "data/growth/ItemRestoreTable.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ItemData.h"
#include "data/items/options/ItemOptionListTable.h"
#include "messages/craft/ExtractItem.h"
#include "messages/growth/InheritItem.h"
#include "messages/growth/ItemOptions.h"
#include "messages/growth/RestoreItem.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/events/Deeds.h"
#include "state/growth/Extraction.h"
#include "state/growth/Inheritance.h"
#include "state/growth/Restoration.h"
#include "state/rewards/ApplyRewardResult.h"
#include "state/rewards/RewardInfo.h"

namespace game {
namespace {

using namespace NetMsg;

// Gives the item in the bag itself, not a copy, so what callers change on it stays changed. It
// also makes sure that the item has its data, which is why they read data() without a test.
std::shared_ptr<ItemSchema> itemOf(const Player& player, uint64_t id) {
    const auto item = player.team->inventory.findItem(id);
    require(item && item->data(), "item.notfound");
    return item;
}

// --- Options ---

void addOption(Player& player, const AddOptionToItem& request, AddOptionToItem::Result& reply) {
    TeamInfo& team = *player.team;
    const auto& upgrades = *Data::ItemUpgradeTable();
    const auto item = itemOf(player, request.itemId);
    require(!item->data()->isCashAccessory(), "nooption_cashacc");
    const auto stone = static_cast<int32_t>(request.stone);
    // The price follows the item's option slot grade, not the stone.
    const int32_t price = upgrades.getOptionPrice(item->optionSlotGrade);
    const bool able = upgrades.CanAddOptionToItem(*item, request.stone) == AddOptionResult::Able;
    require(able && !item->broken() && !item->unidentified(), "item.cannotaddoption");
    require(team.inventory.hasMaterial(stone, 1) && team.hasPoint(RewardType::Gold, price),
            "item.cannotaddoption");
    // The option is drawn before anything is paid, so a draw that gives none costs neither gold
    // nor stone.
    const auto* const option = Data::ItemOptionListTable()->getItemOptionDataByRandom(request.stone);
    require(option, "item.cannotaddoption");
    team.reducePoint(RewardType::Gold, price, reply.points.edit());
    team.inventory.removeMaterial(stone, 1);
    reply.newOptionSlot = item->addOption(option->id);
    // A copy taken after the change, so the reply shows the new option and does not follow later
    // changes of the item.
    reply.item = std::make_shared<ItemSchema>(*item);
    player.changed();
    Deed{AchievementTaskType::ItemAddOption}.tell(player);
}

void deleteOption(Player& player, const DeleteOptionFromItem& request, DeleteOptionFromItem::Result& reply) {
    const auto item = itemOf(player, request.itemId);
    // The request names both the slot and the option it expects there. If the slot has since got
    // another option, the request fails instead of removing the wrong one. An option id of 0 is
    // refused before the slot is looked at.
    require(request.optionId != 0 && item->GetOption(request.slotNum) == request.optionId, "item.nooption");
    item->removeOption(request.slotNum, request.optionId);
    reply.item = std::make_shared<ItemSchema>(*item);
    player.changed();
}

// --- Inheritance ---

void inherit(Player& player, const InheritItem& request, InheritItem::Result& reply) {
    TeamInfo& team = *player.team;
    const auto source = itemOf(player, request.srcItemUid), target = itemOf(player, request.targetItemUid);
    // Without the boost, the ticket is None, whatever type the request carries.
    const ItemType ticket = request.useBoost ? request.boostItemType : ItemType::None;
    require(!source->unidentified(), "unidentified");
    require(!source->noInherit(), "noinherit");
    require(Inheritance::isPossible(team, *source, *target, ticket), "item.cannotinherit");
    // The price is taken from both items as they are before the draw.
    team.reducePoint(RewardType::Topaz, Inheritance::price(*source, *target), reply.points.edit());
    reply.srcItemRemoved = source->Id;
    // The draw works on this copy in the reply, not on the item in the bag. Only settle, which
    // must come last, carries the result over to the team.
    reply.targetItem = std::make_shared<ItemSchema>(*target);
    Inheritance::draw(MersenneTwister::instance, *source, *reply.targetItem, ticket);
    Inheritance::settle(team, source->Id, *reply.targetItem, ticket);
    player.changed();
}

// --- Repairs ---

std::shared_ptr<ItemSchema> wornOutItem(const Player& player, uint64_t id) {
    auto item = itemOf(player, id);
    // An item without durability or without wear is refused, so no stone or material is spent on
    // it.
    require(Data::ItemUpgradeTable()->HasDurability(item.get()) && Restoration::lacks(*item) > 0,
            "item.isfine");
    return item;
}

void restoreByStone(Player& player, const RestoreItemByStone& request, RestoreItemByStone::Result& reply) {
    Inventory& bag = player.team->inventory;
    const auto item = wornOutItem(player, request.itemId);
    const auto [type, count] = Restoration::CalcRestoreStoneCount(*item, request.useSub);
    // A type of None means that no stone fits. A count of 0 is allowed: the mending is then free,
    // and neither this check nor the removal below touches the bag. A count of 3 needs 3 stones in
    // the bag.
    require(type != ItemType::None && (count < 1 || bag.hasMaterial(static_cast<int32_t>(type), count)),
            "item.cannotrestore");
    if (count > 0) bag.removeMaterial(static_cast<int32_t>(type), count);
    // Stones mend all that is lacking, unlike materials, whose worth is added up.
    Restoration::mend(*item, Restoration::lacks(*item));
    reply.removedType = type;
    reply.removedCount = count;
    reply.item = std::make_shared<ItemSchema>(*item);
    player.changed();
    Deed{AchievementTaskType::ItemRestoreCount}.tell(player);
}

void restoreByItems(Player& player, const RestoreItemByItems& request, RestoreItemByItems::Result& reply) {
    const auto item = wornOutItem(player, request.itemId);
    // The set drops repeated ids, so a material named twice is counted and removed once: 7, 7, 9
    // becomes 7 and 9.
    const std::set<uint64_t> ids(request.materialItemIds.begin(), request.materialItemIds.end());
    // Wide enough to add up many materials. It is narrowed only after it has been capped.
    int64_t value = 0;
    for (const uint64_t id : ids) {
        const auto material = itemOf(player, id);
        require(Restoration::isMaterial(*material, *item), "item.cannotrestore");
        value += Data::ItemRestoreTable()->GetRestoreValue(*material);
    }
    const int32_t most = Data::ItemUpgradeTable()->maxDurability;
    // A broken item needs materials worth a full durability, while one that is merely worn takes
    // any worth above zero. If the most is 100, then 60 is enough for a worn item but not for a
    // broken one.
    require(value > 0 && (value >= most || !item->broken()), "item.cannotrestore");
    // A loop of its own: every material has passed its check by now, so a bad one late in the list
    // does not cost the earlier ones.
    for (const uint64_t id : ids) player.team->inventory.removeItem(id);
    // Worth beyond the full durability is lost: 250 with a most of 100 counts as 100.
    Restoration::mend(*item, static_cast<int32_t>(std::min<int64_t>(value, most)));
    reply.materialItemIds.edit().assign(ids.begin(), ids.end());
    reply.item = std::make_shared<ItemSchema>(*item);
    player.changed();
    Deed{AchievementTaskType::ItemRestoreCount}.tell(player);
}

// --- Taking things apart ---

void addThing(const Player& player, ExtractType type, uint64_t id, Extraction& work) {
    const TeamInfo& team = *player.team;
    // Serves pets and vehicles alike. The null test comes first, so an id that the team does not
    // have is refused before it is read.
    const auto add = [&](const auto& companion) {
        require(companion && work.suits(team, *companion), "item.cannotextract");
        work.add(*companion);
    };
    if (type == ExtractType::Pet) return add(team.findPet(id));
    if (type == ExtractType::Vehicle) return add(team.findVehicle(id));
    const auto item = itemOf(player, id);
    require(work.suits(*item), "item.cannotextract");
    work.add(*item);
}

void extract(Player& player, const ExtractItem& request, ExtractItem::Result& reply) {
    TeamInfo& team = *player.team;
    // Gathers what the things give and what it costs. Until the gold is taken below, the team
    // stays as it is, so any check on the way can still refuse the whole request.
    Extraction work(request.type);
    // As with repairs, an id named twice counts once, or a thing would yield its materials twice.
    const std::set<uint64_t> ids(request.ids.begin(), request.ids.end());
    for (const uint64_t id : ids) addThing(player, request.type, id, work);
    for (const auto& [type, count] : *request.materials) {
        // A passing stack with no id of its own, made to ask whether this type and count can be
        // taken apart. The stack in the bag is not touched here.
        const MaterialSchema stack(0, type, count);
        // Materials go only with the extraction of items. A count of zero or less is refused
        // before the bag is asked.
        require(request.type == ExtractType::Item && count > 0 && team.inventory.hasMaterial(type, count) &&
                    work.suits(stack),
                "item.cannotextract");
        work.add(stack);
    }
    // Things that would yield nothing are refused, so nobody pays gold for an empty result.
    require(!work.materials().empty() && team.hasPoint(RewardType::Gold, work.price()), "item.cannotextract");
    // Serves only to ask whether the yield fits into the bag. The reward is not applied from here:
    // settle makes the real change.
    RewardInfo result;
    for (const CraftMaterial& each : work.materials()) {
        const auto type = static_cast<int32_t>(each.type);
        result.materials.edit().push_back(std::make_shared<MaterialSchema>(team.Id(), type, each.count));
        reply.AddMaterial(type, each.count);
    }
    // Must come before the gold is taken, so that a full bag costs nothing.
    require(team.checkApplyReward(&result, false) == ApplyRewardResult::Success, "insufficient_inventory");
    team.reducePoint(RewardType::Gold, work.price(), reply.points.edit());
    reply.removed.edit().assign(ids.begin(), ids.end());
    reply.removedMaterials = request.materials;
    // Reads the removed ids from the reply, so that list has to be filled first.
    work.settle(team, *reply.removed, *request.materials, *reply.addedMaterials);
    Deed{AchievementTaskType::ExtractAny}.tell(player);
}

// Each group stands under its own content lock, so a handler added to one of these lists comes
// under that lock too. The two ways of repair are locked apart from each other.
const Answers options(ContentLockType::ItemOption, addOption, deleteOption);
const Answers inheritance(ContentLockType::ItemInherit, inherit);
const Answers repairsByStone(ContentLockType::ItemRestoreByStone, restoreByStone);
const Answers repairsByItems(ContentLockType::ItemRestoreByEquipment, restoreByItems);
const Answers extraction(ContentLockType::Extract, extract);

} // namespace
} // namespace game
