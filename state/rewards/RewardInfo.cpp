/*
 * Merges rewards and turns them into the short form of a mail and back. A merge shares the records
 * of items, pets and vehicles between both rewards, but copies stacks and adds them up by kind.
 * Sending folds plain items into a stack, strips ids and drops empty parts; receiving unfolds such
 * stacks and gives new ids. After sending, a part may therefore be absent and not just empty,
 * which is why the code tests for presence before it edits.
 */
#include "state/rewards/RewardInfo.h"

#include <algorithm>

#include "core/ids/Uid.h"
#include "core/math/CappedSum.h"
#include "data/items/ItemData.h"
#include "records/base/SyncRows.h"
#include "records/quests/QuestScrollSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

constexpr int32_t mostItems = 30000; // a longer list could not be read back

// By value: a reward that is doubled is merged with itself.
template <class T>
void append(List<T>& list, const List<T> added) {
    if (!added.empty()) list.edit().insert(list.edit().end(), added.begin(), added.end());
}

// Adds stacks to those of the same kind. New ones are copies: the counts of the other reward stay its own.
template <class Stack>
void addStacks(List<std::shared_ptr<Stack>>& stacks, const List<std::shared_ptr<Stack>>& added) {
    // When a reward is merged with itself, each stack finds one of its own kind. Nothing is then
    // pushed into the list during the walk, and a count of 5 becomes 10.
    for (const auto& stack : added) {
        const auto same = std::ranges::find(stacks, stack->subId, &Stack::subId);
        if (same == stacks.end()) {
            stacks.edit().push_back(std::make_shared<Stack>(*stack));
        } else {
            (*same)->num = cappedSum((*same)->num, stack->num);
        }
    }
}

// Makes two gains read as one: levels 3 to 4 merged with 4 to 6 give 3 to 6, with the gained
// amounts added up to a cap.
void addExp(Maybe<GainExpInfo>& exp, const GainExpInfo& added) {
    GainExpInfo& sum = exp.edit();
    sum.prevLevel = std::min(sum.prevLevel, added.prevLevel);
    sum.isLevelUp = sum.isLevelUp || added.isLevelUp;
    sum.newLevel = std::max(sum.newLevel, added.newLevel);
    sum.newExp = std::max(sum.newExp, added.newExp);
    sum.gainExp = cappedSum(sum.gainExp, added.gainExp);
}

// Changes the records themselves, so a reward that shares them after a merge sees the zeros too.
template <class T>
void stripIds(const List<std::shared_ptr<T>>& things) {
    for (const auto& thing : things) {
        thing->Id = 0;
        thing->teamId = 0;
    }
}

template <class T>
void giveIds(const List<std::shared_ptr<T>>& things) {
    for (const auto& thing : things) {
        if (thing->Id == 0) thing->Id = Uid::genUnique();
    }
}

template <class... T>
void dropEmpty(List<T>&... lists) {
    const auto drop = [](auto& list) {
        if (list.empty()) list.reset();
    };
    (drop(lists), ...);
}

// A material without a data row counts as stackable, so it stays a stack when a mail is received.
bool isStackable(const MaterialSchema& material) {
    const ItemData* const data = material.data();
    return !data || data->isStackable();
}

} // namespace

void RewardInfo::SetCrystalReward(Platform platform, int64_t crystal, Text storeId) {
    cashPurchaseds.edit().push_back({platform, std::move(storeId), crystal});
}

void RewardInfo::Merge(const RewardInfo* reward) {
    if (!reward) return;
    append(cashPurchaseds, reward->cashPurchaseds);
    if (reward->exp.present()) addExp(exp, reward->exp);
    for (const PointElem& point : reward->points->vals) points.edit().Add(point.type, point.point);
    append(items, reward->items);
    append(vehicles, reward->vehicles);
    append(pets, reward->pets);
    if (reward->contentOpen.present()) contentOpen.edit().Merge(reward->contentOpen);
    append(systemSupports, reward->systemSupports);
    addStacks(materials, reward->materials);
    addStacks(questScroll, reward->questScroll);
    // Carries over a list that is present but empty, which the loop alone would miss.
    if (reward->craftRecipes.present()) craftRecipes.edit();
    for (const ItemType recipe : reward->craftRecipes) {
        auto& recipes = craftRecipes.edit();
        // Each recipe is kept once. In a merge with itself all are found, so the list does not
        // grow while it is walked.
        if (std::ranges::find(recipes, recipe) == recipes.end()) recipes.push_back(recipe);
    }
    checkProbMaterials = checkProbMaterials || reward->checkProbMaterials;
}

void RewardInfo::prepareToSendMail() {
    // Folding comes first, so that the stack it may add goes through the steps below with the
    // others.
    ConvertItemsIfAllItemIsSimple();
    stripIds(items);
    stripIds(vehicles);
    stripIds(pets);
    for (const auto& material : materials) material->teamId = 0;
    dropEmpty(items, materials, vehicles, pets, questScroll, craftRecipes, systemSupports);
    if (exp->gainExp == 0) exp.reset();
    if (points->vals.empty()) points.reset();
}

void RewardInfo::prepareToReceiveMail() {
    const auto unpack = [this](const std::shared_ptr<MaterialSchema>& material) {
        // The room shrinks with each stack that is unpacked: with 29990 items in the list, a stack
        // of 10 is unpacked, but one of 11 stays whole.
        if (isStackable(*material) || material->num > mostItems - std::ssize(items)) return false;
        for (int32_t i = 0; i < material->num; ++i) {
            const auto item = std::make_shared<ItemSchema>(0, 0);
            item->type = material->subId;
            items.edit().push_back(item);
        }
        return true;
    };
    // Has to run before giveIds, so that the unpacked items get ids as well.
    if (materials.present()) std::erase_if(materials.edit(), unpack);
    giveIds(items);
    giveIds(vehicles);
    giveIds(pets);
}

void RewardInfo::ConvertItemsIfAllItemIsSimple() {
    // Also keeps items[0] below from reading an empty list.
    if (items.size() < 2) return;
    const int32_t type = items[0]->type;
    // All or nothing: three plain items of one type become a stack of 3, but one different item
    // among them leaves the whole list as it is.
    if (!std::ranges::all_of(items, [&](const auto& item) { return item->IsSimpleTypeOf(type); })) return;
    const auto count = static_cast<int32_t>(items.size());
    materials.edit().push_back(std::make_shared<MaterialSchema>(0, type, count));
    items.reset();
}

void RewardInfo::sync(ISynchronizer& s) {
    s.sync("exp", exp);
    s.sync("points", points);
    s.sync("cashPurchaseds", cashPurchaseds);
    syncRows(s, "items", items);
    syncRows(s, "materials", materials);
    syncRows(s, "questScroll", questScroll);
    syncRows(s, "vehicles", vehicles);
    syncRows(s, "pets", pets);
    s.sync("contentOpen", contentOpen);
    s.syncenum("craftRecipes", craftRecipes);
    s.sync("systemSupports", systemSupports);
}

} // namespace game
