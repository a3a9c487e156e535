/*
 * Tests whether a reward fits a character, sorts out what must wait when the bag is full, and
 * books the reward. checkApplyReward changes nothing; makeWait builds on it and edits the reward,
 * giving an expiration tick to what finds no place. applyReward does not test for room itself, so
 * that has to be settled before. Its helper applyItemRewards then reads the expiration to send a
 * thing to the temporary inventory or to the bag.
 */
#include <algorithm>

#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/parameters/GameParameters.h"
#include "records/events/EventDataSchema.h"
#include "records/quests/QuestScrollSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "state/TeamInfo.h"
#include "state/rewards/ApplyRewardResult.h"
#include "state/rewards/RewardInfo.h"

// Whether a character has room for a reward, and how it gets it.
namespace game {

namespace {

// Gives 0 when the reward has no support of the type, which checkApplyReward takes as no expansion
// asked for.
int64_t sumOf(const List<SystemSupport>& supports, SystemSupport::SupportType type) {
    int64_t sum = 0;
    for (const SystemSupport& support : supports)
        sum += support.curType == type ? support.supportValueInt : 0;
    return sum;
}

// An item without data counts as no costume.
bool isCostume(const std::shared_ptr<ItemSchema>& item) {
    const ItemData* const data = item->data();
    return data && data->isCostume();
}

// Whether so many more fit where there is room for max. Nothing fits always.
template <class Row>
bool fits(std::size_t held, const List<std::shared_ptr<Row>>& added, int32_t max) {
    // With 9 held, 2 added and a max of 10, 11 <= 10 fails. An empty list passes even when more
    // than max are held already.
    return added.empty() || static_cast<int64_t>(held + added.size()) <= max;
}

} // namespace

// The tests run in a fixed order and the first that fails gives the result, so a caller learns of
// one obstacle at a time. A null reward succeeds.
ApplyRewardResult TeamInfo::checkApplyReward(const RewardInfo* reward, bool useTempInven) const {
    using enum ApplyRewardResult;
    if (!reward) return Success;
    for (const auto& event : reward->contentOpen->eventSchemas) {
        if (findEventDataSchema(event->eventId())) return AlreadyHasContents;
    }

    const auto& limits = Data::LoadedTable<GameParameters>();
    using enum SystemSupport::SupportType;
    const int64_t places = sumOf(reward->systemSupports, ExpandInventory);
    // Without the test for 0, a character already above the maximum would be refused rewards that
    // expand nothing. With a maximum of 100, a size of 95 and 10 more places, 100 < 105 refuses.
    if (places != 0 && limits.getExpandInventoryMaxCount() < places + team.CurrentInventorySize()) {
        return MaxInventorySize;
    }
    const int64_t storagePlaces = sumOf(reward->systemSupports, ExpandWarehouse);
    if (storagePlaces != 0 &&
        limits.getExpandWarehouseMaxCount() < storagePlaces + team.CurrentWarehouseSize()) {
        return MaxWarehouseSize;
    }

    if (!fits(vehicleList.size(), reward->vehicles, limits.MaxVehicleCount)) return VehicleFull;
    if (!fits(petList.size(), reward->pets, limits.MaxPetCount)) return PetFull;
    // Costumes have a limit of their own, and too many of them fail here before useTempInven is
    // looked at.
    const auto costumes = std::ranges::count_if(reward->items, isCostume);
    if (!reward->items.empty() && limits.MaxCostumeCount < costumes + std::ssize(inventory.costumes)) {
        return InventoryFull;
    }

    const auto needed =
        inventory.calcNeedEmptyInventory(reward->items, reward->materials, reward->checkProbMaterials);
    // General and craft places are tested apart, and a need of 0 passes without asking, so a full
    // bag still takes what adds to its stacks. Failing that, one free place in the temporary
    // inventory is enough for the whole reward.
    const bool hasRoom = (needed.general == 0 || hasEmptyInventory(needed.general)) &&
                         (needed.craft == 0 || hasEmptyCraftInventory(needed.craft));
    const bool canWait = useTempInven && tempInventory.Count() < limits.MaxTempInventory;
    return hasRoom || canWait ? Success : InventoryFull;
}

// What has its place in the bag gets there: else a hunter with a full bag would lose what only adds to a
// stack, once nothing more can wait.
bool TeamInfo::makeWait(RewardInfo& reward) const {
    // False means that the reward was left untouched, either because it fits or because something
    // other than the bag forbids it.
    if (checkApplyReward(&reward, false) != ApplyRewardResult::InventoryFull) return false;
    const auto& limits = Data::LoadedTable<GameParameters>();
    int32_t places = getEmptyInventoryCount();
    int32_t crafts = team.CurrentCraftInventorySize() - getTotalCraftInventoryCount();
    int32_t costumes = limits.MaxCostumeCount - static_cast<int32_t>(inventory.costumes.size());
    // Answers and reserves in one step: a thing that needs a new place takes it from the counter
    // of its kind, so it must be asked once per thing. With 2 places left, three ordinary items
    // give true, true, false. What joins a stack in the bag costs no place.
    const auto fits = [&](const auto& thing) {
        if (thing.isStackable() && inventory.hasMaterial(thing.itemType(), 1)) return true;
        const ItemData* const data = thing.data();
        int32_t& left = data && data->isCostume() ? costumes : data && data->isMaterial() ? crafts : places;
        return left > 0 && left-- > 0;
    };
    const bool isAnyPlaceFree = tempInventory.Count() < limits.MaxTempInventory;
    const auto canWait = [&](const auto& thing) {
        return isAnyPlaceFree || (thing.isStackable() && tempInventory.hasMaterial(thing.itemType(), 1));
    };
    // Drops what can neither fit nor wait, and keeps the rest. The counters carry on between the
    // two calls, so items get their places before materials do.
    const auto sort = [&](auto& things) {
        if (things.empty()) return;
        std::erase_if(things.edit(), [&](const auto& thing) {
            if (fits(*thing)) return false;
            thing->expiredTick = TempInventory::getExpiredTick();
            return !canWait(*thing);
        });
    };
    sort(reward.items);
    sort(reward.materials);
    return true;
}

const RewardInfo* TeamInfo::applyReward(const RewardInfo* reward, std::vector<PointElem>* listForLog,
                                        bool ignoreTempInven, bool checkPointRange) {
    if (!reward) return nullptr;
    for (const auto& vehicle : reward->vehicles) addVehicle(vehicle);
    for (const auto& pet : reward->pets) addPet(pet);
    applyItemRewards(reward->items, reward->materials, ignoreTempInven);
    for (const PointElem& point : reward->points->vals) addPoint(point, listForLog, checkPointRange);
    for (const CashPurchaseInfo& cash : reward->cashPurchaseds) addCrystal(cash);
    // Level and experience are set to finished values, not added, so the reward must have been
    // calculated from what the character has now; RewardInfoHelper::renewExp does that for store
    // purchases.
    if (reward->exp->gainExp > 0) {
        team.level = reward->exp->newLevel;
        team.exp = reward->exp->newExp;
    }
    for (const auto& scroll : reward->questScroll) scrollQuest.Add(scroll->subId, scroll->num);
    return reward;
}

void TeamInfo::applyItemRewards(const List<std::shared_ptr<ItemSchema>>& addedItems,
                                const List<std::shared_ptr<MaterialSchema>>& addedMaterials,
                                bool ignoreTempInven) {
    for (const auto& item : addedItems) {
        if (!ignoreTempInven && shouldBeAddedToTemp(*item)) {
            tempInventory.addItem(item);
        } else if (inventory.addItem(item) && shouldBeAddedToTemp(*item)) {
            item->setBelong(); // or it would wait, and expire, from the next log-in on
        }
    }
    for (const auto& stack : addedMaterials) {
        if (!ignoreTempInven && shouldBeAddedToTemp(*stack)) {
            // The waiting stack decides when the pieces expire, and its tick is copied back so
            // that the reward shows the same one.
            stack->expiredTick = tempInventory.addMaterial(stack->subId, stack->num)->expiredTick;
            continue;
        }
        // A stack of this kind that is still waiting is moved before the new pieces are added to
        // the bag.
        if (ignoreTempInven && tempInventory.findMaterial(stack->subId)) moveItems({stack->ID()});
        inventory.addMaterial(stack->subId, stack->num);
    }
}

bool TeamInfo::shouldBeAddedToTemp(const IBelongItem& belong) {
    return belong.HasExpiration();
}

} // namespace game
