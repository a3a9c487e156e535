// Players make their equipment better.
#include <algorithm>

#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/growth/ItemRegradeTable.h"
#include "data/growth/ItemTierTable.h"
#include "data/items/ItemData.h"
#include "data/items/options/SlotAddProbTable.h"
#include "messages/growth/IdentifyItem.h"
#include "messages/growth/ItemOptions.h"
#include "messages/growth/StrengthenItem.h"
#include "messages/system/CharacterMsgs.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/Announcements.h"
#include "server/subjects/LostThings.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/operators/ClosedContents.h"
#include "state/growth/Improvement.h"
#include "state/growth/Strengthening.h"

namespace game {
namespace {

using namespace NetMsg;

// Tells all players when an item has reached a level that few have.
void announceStrength(const Player& player, const ItemSchema& item, int32_t before) {
    constexpr int32_t rare = 7;
    // Both conditions are needed: from +6 to +7 and from +7 to +8 is news, from +8 down to +7 is
    // not, nor is +5 to +6.
    if (item.strengthen <= before || item.strengthen < rare) return;
    const auto news = std::make_shared<ItemStrengthen>();
    news->avt = GuildLife::cardOf(player.server, player.team->Id());
    news->itemType = ItemType{item.type};
    news->strengthen = item.strengthen;
    announce(player, news);
}

void tellStrength(Player& player, const ItemSchema& item, int32_t before) {
    const std::string name = item.data()->strId.get();
    if (item.strengthen != before) // a failure may lower it, and he asks the operators
        Logger::Info(
            format("{0} has {1} +{2}, which was +{3}", player.team->Name(), name, item.strengthen, before),
            player.connection.sessionIdx());
    // The try counts whatever came of it. The two deeds below are told only when the level has
    // risen.
    Deed{AchievementTaskType::ItemStrengthenTry, name}.tell(player);
    if (item.strengthen <= before) return;
    Deed{AchievementTaskType::ItemStrengthenCount, name}.tell(player);
    Deed{AchievementTaskType::ItemMaxStrengthen, {}, item.strengthen}.tell(player);
}

// What the player has chosen for the attempt. The requests for one and for several items have the same
// fields.
template <class Request>
Strengthening attemptOf(const Player& player, const Request& request) {
    // The protection can be closed apart from strengthening itself, so it has to be open only for
    // those who use it.
    const bool isGuarded = request.durabledownGuardType != ItemType::None;
    ClosedContents::needOpen(player, ContentLockType::ItemStrengthenProtect, isGuarded);
    return {request.stone, request.durabledownGuardType, LiveEvents::hotTimes(player)};
}

// The draw is made on a copy, which also becomes the reply. The item in the bag stays as it was
// until settle, so the price and the record of a lost item go by its state before the attempt.
void strengthenItem(Player& player, const StrengthenItem& request, StrengthenItem::Result& reply) {
    TeamInfo& team = *player.team;
    const Strengthening attempt = attemptOf(player, request);
    const auto item = team.inventory.findItem(request.itemId);
    // Read before the null check, hence the 0, which is never used: without an item the next line
    // throws.
    const int32_t before = item ? item->strengthen : 0;
    require(item && attempt.isPossible(team, *item), "item.cannotstrengthen");
    reply.item = std::make_shared<ItemSchema>(*item);
    reply.result = attempt.draw(MersenneTwister::instance, *reply.item);
    // Priced by the item in the bag and not by the copy, whose level the draw may have changed.
    team.reducePoint(RewardType::Gold, Strengthening::price(*item), reply.points.edit());
    // Has to come before settle, while the item is still there as it was.
    if (reply.result == ItemStrengthenResult::Destroyed) LostThings::keep(player, *item);
    attempt.settle(team, *reply.item, reply.result);
    player.changed();
    tellStrength(player, *reply.item, before);
    announceStrength(player, *reply.item, before);
}

// --- Several at once ---

// What he has but does not wear, each once, when the rule holds for all of them.
template <class Rule>
Inventory::Items itemsOf(const Player& player, const List<uint64_t>& ids, Rule isAllowed,
                         const char* otherwise) {
    const Inventory& bag = player.team->inventory;
    Inventory::Items items;
    for (const uint64_t id : *ids) {
        const auto item = bag.findItem(id);
        // Each entry is paid for and drawn by itself, so an item named twice would be handled
        // twice. With the ids 5, 5 the second one refuses the whole request.
        const bool isNew = std::ranges::find(items, item) == items.end();
        // The null test stands first, because the rule gets the item itself. A single item that
        // fails stops all, and the callers have changed nothing by then.
        require(item && isNew && !bag.isEquiped(id) && isAllowed(*item), otherwise);
        items.push_back(item);
    }
    // An empty request is refused, so callers can count on at least one item.
    require(!items.empty(), otherwise);
    return items;
}

// Takes a stone for each item. Throws if there are too few, or they are of the wrong kind.
std::shared_ptr<MaterialSchema> stonesFor(const Player& player, const Inventory::Items& items, ItemType stone,
                                          ItemKindType kind, const char* otherwise) {
    const ItemData* const data = Data::GetItemData(stone);
    const auto type = static_cast<int32_t>(stone), count = static_cast<int32_t>(items.size());
    require(data && data->kindType == kind && player.team->inventory.hasMaterial(type, count), otherwise);
    // Nothing leaves the bag here; this is only a record of what is to be paid. The callers take
    // it: reidentifyItem and addSlots by removeMaterial, regradeItem by Improvement::replace.
    return std::make_shared<MaterialSchema>(player.team->Id(), type, count);
}

// All items, stones and gold are checked before the first draw, so the request is refused as a
// whole or carried out for each item. After that every item has its own luck.
void strengthenItems(Player& player, const StrengthenItemMulti& request, StrengthenItemMulti::Result& reply) {
    constexpr const char* otherwise = "item.cannotstrengthen";
    TeamInfo& team = *player.team;
    const Strengthening attempt = attemptOf(player, request);
    const auto isAllowed = [&](const ItemSchema& item) {
        // All items have to stand one level below the target: for +5 each must be +4. The level
        // before, needed at the end, is thereby the same for all.
        return item.strengthen + 1 == request.targetStrengthen && attempt.isPossible(team, item);
    };
    const auto items = itemsOf(player, request.itemIds, isAllowed, otherwise);
    reply.stoneCount = static_cast<int32_t>(items.size());
    // isAllowed looks at the items one by one, so the stones for all of them together are counted
    // here. A guard that was not chosen is None and costs nothing.
    for (const ItemType each : {attempt.stone, attempt.guard}) {
        const bool isPaid = each == ItemType::None ||
                            team.inventory.hasMaterial(static_cast<int32_t>(each), reply.stoneCount);
        require(isPaid, otherwise);
    }
    // Summed for all items first, because gold that is enough for each alone may not be enough for
    // all.
    int64_t gold = 0;
    for (const auto& each : items) gold += Strengthening::price(*each);
    require(team.hasPoint(RewardType::Gold, gold), otherwise);
    team.reducePoint(RewardType::Gold, gold, reply.points.edit());
    for (const auto& item : items) {
        auto& result =
            *reply.results.edit().emplace_back(std::make_shared<StrengthenItemMulti::ResultElem>());
        result.itemId = item->Id;
        // A copy for the draw, as in strengthenItem, so that a lost item is kept as it was before.
        result.item = std::make_shared<ItemSchema>(*item);
        result.result = attempt.draw(MersenneTwister::instance, *result.item);
        if (result.result == ItemStrengthenResult::Destroyed) LostThings::keep(player, *item);
        attempt.settle(team, *result.item, result.result);
    }
    player.changed();
    // After a draw the old level can no longer be read from the result, but isAllowed has made
    // sure that it was one below the target.
    for (const auto& result : reply.results)
        tellStrength(player, *result->item, request.targetStrengthen - 1);
}

void reidentifyItem(Player& player, const ReidentifyItem& request, ReidentifyItem::Result& reply) {
    constexpr const char* otherwise = "item.cannotreidentify";
    const auto items = itemsOf(player, request.itemUids, Improvement::canReidentify, otherwise);
    const auto price = stonesFor(player, items, request.stoneType, ItemKindType::ReidentifyStone, otherwise);
    // Paid before the first draw, with as many stones as there are items.
    player.team->inventory.removeMaterial(price->type(), price->num);
    reply.removed.edit().push_back(price);
    for (const auto& item : items) {
        item->tier = Data::ItemTierTable()->Identify(IdentifyType::Reidentify, 1, MersenneTwister::instance);
        // The rating kept with the item was worked out with the old tier and would stay in use.
        item->ClearCachedRating();
        // The reply gets a copy, as the item in the bag is itself changed here.
        reply.results.edit().push_back(std::make_shared<ItemSchema>(*item));
    }
    player.changed();
}

// Draws the new grade, which is never lower than the present one.
GradeType drawGrade(const ItemSchema& item, float luck) {
    const ItemData& data = *item.data();
    const GradeType drawn = Data::ItemRegradeTable()->Regrade(data.rank, luck, MersenneTwister::instance,
                                                              data.grade, GradeType::RS);
    // Goes down from the drawn grade until the item has a variant. If the draw is two grades up
    // and only the next grade exists, that one is given; if neither exists, the present grade
    // stays.
    for (auto grade = drawn; grade > data.grade; grade = GradeType{static_cast<int32_t>(grade) - 1}) {
        if (Improvement::variantOf(item, grade)) return grade;
    }
    return data.grade;
}

void regradeItem(Player& player, const RegradeItem& request, RegradeItem::Result& reply) {
    constexpr const char* otherwise = "item.cannotregrade";
    const auto items = itemsOf(player, request.itemUids, Improvement::canRegrade, otherwise);
    const auto price = stonesFor(player, items, request.stoneType, ItemKindType::RegradeStone, otherwise);
    reply.removed.edit().push_back(price);
    for (const auto& item : items) {
        // A new object with the same id and owner. The old one is left untouched, as the deeds
        // below compare the two.
        const auto now = std::make_shared<ItemSchema>(item->Id, item->teamId);
        // The stone's exp value serves as the luck of the draw.
        const ItemData* const variant =
            Improvement::variantOf(*item, drawGrade(*item, price->data()->exp.val));
        // Without a variant the item keeps its type, and the stone is spent all the same.
        now->type = variant ? variant->GetIdNum() : item->type;
        now->CopyExceptTypeFrom(*item);
        reply.results.edit().push_back(now);
    }
    // Up to here the bag is unchanged. This puts the new items in place of the old ones and takes
    // the stones.
    Improvement::replace(player.team->inventory, request.itemUids, reply.removed, reply.results);
    player.changed();
    // Counts attempts, not successes: with three items of which one rises, this tells 3 and the
    // loop tells of one.
    Deed{AchievementTaskType::ItemRegradeCount, {}, static_cast<int32_t>(items.size())}.tell(player);
    for (std::size_t i = 0; i < items.size(); ++i) {
        // Results were added in the order of the items, so the same index means the same item
        // before and after.
        const ItemData &before = *items[i]->data(), &now = *(*reply.results)[i]->data();
        if (now.grade <= before.grade) continue;
        Deed{AchievementTaskType::ItemGradeUpCount, now.strId.get()}.tell(player);
        Deed{AchievementTaskType::ItemMaxGrade, {}, static_cast<int32_t>(now.grade)}.tell(player);
    }
}

void addSlots(Player& player, const ItemSlotAdds& request, ItemSlotAdds::Result& reply) {
    constexpr const char* otherwise = "item.cannotaddslot";
    TeamInfo& team = *player.team;
    const ItemType stone{request.sloatAddMaterialType};
    const auto items = itemsOf(player, request.itemIds, Improvement::canAddSlot, otherwise);
    const auto price = stonesFor(player, items, stone, ItemKindType::SlotExpand, otherwise);
    int64_t gold = 0;
    // The price depends on the item, so it is added up before anything is drawn or changed.
    for (const auto& each : items) gold += Improvement::slotPrice(*each);
    require(team.hasPoint(RewardType::Gold, gold), "slotadd.notenoughgold");
    team.reducePoint(RewardType::Gold, gold, reply.points.edit());
    // Gold and stones are gone before the draws, so a failed one costs as much as a success.
    team.inventory.removeMaterial(price->type(), price->num);
    for (const auto& item : items) {
        // The chance goes by the slots that the item has now, the stone and the item's grade, so
        // it is worked out anew for each.
        const float chance = Data::SlotAddProbTable()->CalcSlotAddSuccessProb(
            OptionSlotNum{item->optionSlotGrade}, stone, item->data()->grade);
        // On a failure the item stays as it is and does not appear in the results. The reply may
        // therefore list fewer items than the request, or none.
        if (!MersenneTwister::instance.hits(chance)) continue;
        ++item->optionSlotGrade;
        reply.results.edit().push_back(std::make_shared<ItemSlotAdds::ResultElem>());
        reply.results->back()->item = std::make_shared<ItemSchema>(*item);
    }
    // Read after the payment: the stones that are left, not those spent.
    reply.slotaddMaterialCount = team.inventory.countMaterial(price->type());
    player.changed();
}

// Each kind of improvement is registered under a lock type of its own, unlike the warehouse, whose
// handlers share one.
const Answers strengthening(ContentLockType::ItemStrengthen, strengthenItem);
const Answers batches(ContentLockType::ItemMultiStrengthen, strengthenItems);
const Answers newTiers(ContentLockType::ItemReidentify, reidentifyItem);
const Answers newGrades(ContentLockType::ItemRegrade, regradeItem);
const Answers newSlots(ContentLockType::ItemSlotAdds, addSlots);

} // namespace
} // namespace game
