// What players make of what they have.
#include "state/craft/Crafting.h"

#include <algorithm>
#include <set>
#include <utility>

#include "core/generic/EnumUtil.h"
#include "core/ids/Uid.h"
#include "core/random/MersenneTwister.h"
#include "data/craft/CraftTable.h"
#include "data/craft/SpecialCraftTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "messages/craft/CraftItem.h"
#include "messages/inventory/ItemCheats.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/LostThings.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/operators/Managers.h"
#include "state/craft/SpecialCrafting.h"

namespace game {
namespace {

using namespace NetMsg;

// --- By a recipe ---

void pay(TeamInfo& team, const Crafting::Needed& needed, List<std::shared_ptr<MaterialSchema>>& removed) {
    // Both callers have checked before this that the team owns these amounts, so nothing is
    // refused here.
    for (const auto& [type, count] : needed) {
        // Entries below 1 neither touch the inventory nor show up in the reply.
        if (count < 1) continue;
        const auto id = static_cast<int32_t>(type), number = static_cast<int32_t>(count);
        team.inventory.removeMaterial(id, number);
        // The reply lists the number taken away, not the number left.
        removed.edit().push_back(std::make_shared<MaterialSchema>(team.Id(), id, number));
    }
}

// Festivals have recipes of their own.
bool isOpen(const Player& player, const CraftData& recipe) {
    // Recipes of any other job need no event.
    if (recipe.job != JobType::Event) return true;
    const auto event =
        LiveEvents::findOpening(player, AchievementTaskType::SpecialCraft, static_cast<int32_t>(recipe.id));
    // Without a matching event the recipe counts as closed, and craft answers as if it did not
    // exist.
    return event && event->isActivated(TimeUtil::GetCurrentUSec());
}

// Tells CraftAny once with the whole number, but the grade deeds once for each item. With times 3
// and three items of grade None that is one CraftAny of 3, three CraftGrade and three
// CraftGradeNone.
void countMade(Player& player, ItemType makes, int32_t times, const auto& items) {
    const ItemData* const thing = Data::GetItemData(makes);
    // A type without a row still counts, only with an empty id.
    Deed{AchievementTaskType::CraftAny, thing ? thing->strId.get() : "", times}.tell(player);
    for (const auto& item : items) {
        const ItemData* const row = Data::GetItemData(item->type);
        if (!row) continue;
        Deed{AchievementTaskType::CraftGrade, EnumUtil<GradeType>::ToString(row->grade)}.tell(player);
        if (row->grade == GradeType::None) Deed{AchievementTaskType::CraftGradeNone}.tell(player);
    }
}

// Shared by the normal request and the cheat. All checks come before the first change, so a
// refused request costs nothing. Once they have passed, the materials and the price for the full
// count are gone, however many pieces succeed: with count 5 and 3 successes the team pays for 5,
// and 3 are counted as made.
void craft(Player& player, ItemType makes, int32_t count, bool callsGroup, CraftItem::Result& reply) {
    TeamInfo& team = *player.team;
    const CraftData* const recipe = Data::LoadedTable<CraftTable>().Get(makes);
    const bool isOfAJob = recipe && recipe->job != JobType::None; // runes are made in another way
    // Must stay the first check, because the lines below dereference the recipe, which is null for
    // an unknown type.
    require(isOfAJob && !recipe->IsContentLocked() && recipe->IsAvailable(&team), "craft.unknown");
    require(isOpen(player, *recipe), "craft.unknown");
    const Crafting work{*recipe, count, LiveEvents::hotTimes(player)};
    require(Crafting::isSkilled(team, *recipe), "craft.needlevel");
    // Zero and negative counts are refused here as well, before the price and the room for this
    // count are asked for.
    require(count > 0 && count <= Crafting::possibleCount(team, *recipe), "craft.needmaterials");
    require(team.hasPoint(recipe->priceType, work.price()), "store.notenough");
    require(work.hasRoom(team), "store.noroom");

    // Luck is drawn before anything is paid, while the team still has its materials.
    Crafting::Made made = work.draw(MersenneTwister::instance, team, callsGroup);
    pay(team, Crafting::needed(recipe->materials, count), reply.removed);
    if (work.price() > 0) team.reducePoint(recipe->priceType, work.price(), reply.points.edit());
    // Only the reward is moved out; made.succeeded is still read below.
    reply.reward = std::move(made.reward);
    Earnings::makeRoom(player, *reply.reward); // luck may have made what takes other places
    reply.job = recipe->job;
    // Read before the experience is added, because tellJobLevel needs the old level once the new
    // one is in place.
    const int32_t before = team.team.GetJobLevel(recipe->job);
    // Experience follows the number of successes, not the number asked for.
    reply.exp = team.team.AddJobExp(recipe->job, team.calcGainJobExp(*recipe, made.succeeded));
    reply.succeedCount = made.succeeded;
    player.reward(reply.reward.get());
    if (made.succeeded > 0) countMade(player, makes, made.succeeded, reply.reward->items);
    tellJobLevel(player, recipe->job, before);
}

// A normal request cannot force the call of a group; that flag comes only from cheatCraft.
void craftItem(Player& player, const CraftItem& request, CraftItem::Result& reply) {
    craft(player, request.itemType, request.count, false, reply);
}
// The cheat only adds the forced call. Skill, materials, price and room are checked as for
// everyone. Who may not cheat gets the same answer as for an unknown recipe.
void cheatCraft(Player& player, const CheatCraft& request, CraftItem::Result& reply) {
    require(mayCheat(player), "craft.unknown");
    craft(player, request.itemType, request.count, request.forceCall, reply);
}

// --- Of another item ---

// Refuses items that are named twice or worn.
void needItems(const Inventory& bag, const List<uint64_t>& uids, const SpecialCrafting& work, ItemType type) {
    // The set drops repeated ids, so a size that differs from the list shows a repetition: 7, 7, 9
    // gives a set of 2 against a list of 3.
    const std::set<uint64_t> ids(uids.begin(), uids.end());
    require(!ids.empty() && std::cmp_less_equal(ids.size(), Crafting::mostEquipsAtOnce) &&
                ids.size() == uids.size(),
            "craft.needitem");
    for (const uint64_t id : ids) {
        const auto item = bag.findItem(id);
        // The null check has to come first, as the other conditions read the item.
        require(
            item && !item->equiped() && item->type == static_cast<int32_t>(type) && work.isGoodEnough(*item),
            "craft.needitem");
    }
}

// Turns each named item into one try of its own, which succeeds or fails apart from the others.
// The item is used up either way, and materials and price are due for all tries together, before
// the first one is drawn.
void specialCraftItem(Player& player, const SpecialCraftItem& request, SpecialCraftItem::Result& reply) {
    TeamInfo& team = *player.team;
    const auto* const recipe = Data::LoadedTable<SpecialCraftTable>().Get(request.craftId);
    require(recipe != nullptr, "craft.unknown");
    const SpecialCrafting work{*recipe};
    needItems(team.inventory, request.resItemUIds, work, recipe->resItemId);
    // needItems has already held this between 1 and mostEquipsAtOnce, so the products below stay
    // within that many times the recipe.
    const auto times = static_cast<int64_t>(request.resItemUIds.size());
    const auto needed = Crafting::needed(recipe->resMaterials, times);
    // Since times has 64 bits, the product is computed in 64 bits too: a price of 500 for 3 items
    // makes 1500.
    const int64_t price = recipe->price * times;
    require(Crafting::has(team, needed), "craft.needmaterials");
    require(team.hasPoint(recipe->priceType, price), "store.notenough");

    pay(team, needed, reply.removed);
    if (price > 0) team.reducePoint(recipe->priceType, price, reply.points.edit());
    for (const uint64_t id : request.resItemUIds) {
        // Needs no null check: needItems has found every id, and because none is repeated, no
        // earlier round can have removed this one.
        const auto used = team.inventory.findItem(id);
        const auto made = work.draw(MersenneTwister::instance, *used);
        // Each used item gets a unit, also after a failure; then newuid keeps its initial value,
        // because it is set only when something was made.
        const auto unit = std::make_shared<SpecialCraftResultUidUnit>();
        unit->orguid = id;
        reply.resultUids.edit().push_back(unit);
        reply.deleteItems.edit().push_back(id);
        // Has to happen before removeItem, while the item is still in the inventory.
        if (!made) LostThings::keep(player, *used);
        team.inventory.removeItem(id);
        if (!made) continue;
        // The id must be set before the item enters the inventory, where items are found by it.
        made->Id = unit->newuid = Uid::genUnique();
        team.inventory.addItem(made);
        // The reply gets an object of its own, apart from the one in the inventory.
        reply.rewardItems.edit().push_back(std::make_shared<ItemSchema>(*made));
    }
    // Counts successes only, so a request in which every try fails tells no deed.
    if (const auto made = static_cast<int32_t>(reply.rewardItems->size()); made > 0)
        countMade(player, recipe->resultItemType, made, reply.rewardItems);
    player.changed();
}

const Answers crafting(ContentLockType::Craft, craftItem, cheatCraft);
const Answers specialCrafting(ContentLockType::SpecialCraft, specialCraftItem);

} // namespace
} // namespace game
