// Pets and vehicles are fed, sold, and combined into better ones.
#include <algorithm>
#include <set>

#include "core/random/RandomSelector.h"
#include "data/items/ItemData.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/subjects/LostThings.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/operators/ClosedContents.h"
#include "state/companions/CompanionGrowth.h"
#include "state/companions/CompanionKind.h"
#include "state/companions/CompanionMeal.h"
#include "state/rewards/RewardInfoCreator.h"
#include "state/rewards/RewardInfoHelper.h"

namespace game {
namespace {

using namespace NetMsg;

using Task = AchievementTaskType;

template <class Row>
using Rows = std::vector<std::shared_ptr<Row>>;

// --- Food ---

template <class Row>
void tellMeal(Player& player, int32_t before, int32_t level) {
    // One template serves both kinds, and this constant picks the achievements for the kind at
    // hand.
    constexpr bool isPet = std::is_same_v<Row, PetSchema>;
    if (isPet) Deed{Task::PetLevelUpFeed}.tell(player);
    // A meal may add experience without reaching a new level. Then a pet has only its feeding
    // counted, and a vehicle nothing.
    if (level <= before) return;
    // The first deed tells the levels gained, the second the level reached. From 5 to 8 these are
    // 3 and 8.
    Deed{isPet ? Task::PetLevelUpCount : Task::VehicleLevelUpCount, {}, level - before}.tell(player);
    Deed{isPet ? Task::PetMaxLevel : Task::VehicleMaxLevel, {}, level}.tell(player);
}

// Feeds a pet or vehicle and gives back its new state. Whatever can be refused is checked before
// the record changes.
template <class Row>
std::shared_ptr<Row> feed(Player& player, uint64_t id, const CompanionMeal& meal) {
    TeamInfo& team = *player.team;
    const auto fed = CompanionKind<Row>::find(team, id);
    require(fed != nullptr, "companion.notfound");
    require(!meal.items.empty() || !meal.mats.empty(), "companion.cannoteat");
    require(meal.isPossible(team), "companion.cannoteat");
    const int32_t before = fed->level;
    // The growth is worked out on a separate object that starts from the present experience.
    // Experience and level are written back together, so that they match.
    CompanionGrowth growth(CompanionKind<Row>::name, gradeOf(*fed), fed->exp);
    meal.feed(team, growth);
    fed->exp = growth.exp();
    fed->level = growth.level();
    meal.settle(team);
    tellMeal<Row>(player, before, fed->level);
    // The reply gets a copy, which later changes to the companion do not reach.
    return std::make_shared<Row>(*fed);
}

void levelUpPet(Player& player, const LevelUpPet& request, LevelUpPet::Result& reply) {
    reply.pet = feed<PetSchema>(player, request.petId, {request.itemUids, request.materials});
}
void levelUpVehicle(Player& player, const LevelUpVehicle& request, LevelUpVehicle::Result& reply) {
    reply.vehicle = feed<VehicleSchema>(player, request.vehicleId, {request.itemUids, request.materials});
}

// --- Sales ---

// The character's pets or mounts with these ids. Refuses the request when he lacks one, and for an id that
// comes twice.
template <class Row>
Rows<Row> needAll(const Player& player, const List<uint64_t>& ids) {
    // A set drops repeated ids, so a smaller size shows that one came twice. An empty list is
    // refused too, which lets combine and drawBetter take the first companion without asking.
    require(!ids.empty() && std::set(ids.begin(), ids.end()).size() == ids.size(), "companion.notfound");
    Rows<Row> all;
    for (const uint64_t id : ids) {
        all.push_back(CompanionKind<Row>::find(*player.team, id));
        require(all.back() != nullptr, "companion.notfound");
    }
    return all;
}

// Sells all the companions or none: the loop checks each of them and collects the prices before
// the first is removed.
template <class Row>
std::shared_ptr<RewardInfo> sell(Player& player, const List<uint64_t>& ids) {
    TeamInfo& team = *player.team;
    std::vector<RewardInfoCreator::PointDefInfo> prices;
    for (const auto& each : needAll<Row>(player, ids)) {
        // The one in use, locked ones and those that are away can't be sold.
        const bool isFree =
            each->Id != CompanionKind<Row>::usedId(team) && !each->GetFlag(PetVehicleFlag::Locked);
        require(isFree && !CompanionKind<Row>::isAway(*each), "companion.cannotsell");
        // The price comes from the data of the kind. A companion without data adds no price but is
        // removed with the others.
        if (const auto* const data = each->data()) prices.push_back({data->sellPriceType, data->sellPrice});
    }
    const std::shared_ptr<RewardInfo> reward = RewardInfoCreator::createRewardInfo(team, prices, {}, "sell");
    for (const uint64_t id : ids) CompanionKind<Row>::remove(team, id);
    player.reward(reward.get());
    return reward;
}

void sellPet(Player& player, const SellPet& request, SellPet::Result& reply) {
    reply.reward = sell<PetSchema>(player, request.petIds);
}
void sellVehicle(Player& player, const SellVehicle& request, SellVehicle::Result& reply) {
    reply.reward = sell<VehicleSchema>(player, request.vehicleId);
}

// --- Better ones ---

std::unique_ptr<RewardInfo> create(const PetData& kind) {
    return RewardInfoCreator::createPet(kind.id, false);
}
std::unique_ptr<RewardInfo> create(const VehicleData& kind) {
    return RewardInfoCreator::createVehicle(kind.id, false);
}

// By how much the scroll raises the chance; 0 without a scroll. Throws if the player lacks the scrolls.
float bonusOf(const Player& player, const CombineInfo& rule, ItemType scroll, int32_t count) {
    if (scroll == ItemType::None) return 0;
    const bool helps = std::ranges::count(rule.boostScrolls, scroll) > 0;
    // The scroll has to be one that this rule names, and the player needs one for each group, not
    // one for the whole request.
    require(helps && player.team->inventory.hasMaterial(static_cast<int32_t>(scroll), count),
            "companion.cannotcombine");
    const ItemData* const data = Data::GetItemData(scroll);
    return data ? data->exp.val : 0;
}

// Draws what each group of companions becomes. Those that are lost in failures can be bought back: see
// LostThings.
template <class Row, class Reply>
void drawBetter(Player& player, const Rows<Row>& spent, const CombineInfo& rule, float chance, Reply& reply) {
    // The callers must have checked that reqNum is above 0, or this loop would never end, and that
    // all companions share one grade, since the first one's grade decides what can be won. From
    // grade 3, for example, the list of grade 4 is used.
    const auto& table = Data::LoadedTable<typename CompanionKind<Row>::Table>();
    const auto grade = static_cast<int32_t>(gradeOf(*spent.front()));
    const auto better = table.getListByGrade(GradeType{grade + 1}, false, nullptr);
    reply.reward = std::make_shared<RewardInfo>();
    // Goes from group to group. With 12 companions and a reqNum of 4, the groups start at 0, 4 and
    // 8, and each has a draw of its own.
    for (std::size_t first = 0; first < spent.size(); first += static_cast<std::size_t>(rule.reqNum)) {
        const bool succeeds = MersenneTwister::instance.hits(chance);
        // Among the better ones, combineProb is the weight of the choice. If nothing is chosen in
        // spite of a hit, the group goes the way of a failure.
        const auto* const kind =
            succeeds ? RandomSelector::select(better, [](const auto* each) { return each->combineProb; })
                     : nullptr;
        if (kind) {
            ++reply.successCount;
            reply.reward->Merge(create(**kind).get());
            continue;
        }
        // All companions of a failed group are kept, so for the group that starts at 4 these are 4
        // to 7. In a group that succeeds they are used up for good.
        for (int32_t i = 0; i < rule.reqNum; ++i)
            LostThings::keep(player, *spent[first + static_cast<std::size_t>(i)]);
        reply.reward->Merge(Course::createReward(player, rule.failRewardId.get()).get());
    }
    // Comes after the loop because the reward is complete only when all groups have been merged
    // into it.
    RewardInfoHelper::renewExp(*reply.reward, *player.team);
}

// Checks the request, draws the results, and only then removes the companions and scrolls and
// hands out the reward.
template <class Row, class Reply>
void combine(Player& player, const List<uint64_t>& ids, ItemType scroll, Reply& reply) {
    TeamInfo& team = *player.team;
    const Rows<Row> spent = needAll<Row>(player, ids);
    const GradeType grade = gradeOf(*spent.front());
    const CombineInfo* const rule = CompanionKind<Row>::combining(grade);
    const auto mayGo = [&](const auto& each) { return gradeOf(*each) == grade && canCombine(team, *each); };
    // All companions must have the grade of the first, and that grade needs a rule. The check of
    // reqNum also guards the division below.
    require(rule && rule->reqNum > 0 && std::ranges::all_of(spent, mayGo), "companion.cannotcombine");
    // The division drops a remainder, and multiplying back reveals it: 13 companions with a reqNum
    // of 4 make 3 groups, but 3 times 4 is 12, so the request is refused.
    const auto count = static_cast<int32_t>(ids.size()) / rule->reqNum;
    require(std::ssize(ids) == int64_t{count} * rule->reqNum && count <= rule->MaxCombineCount,
            "companion.cannotcombine");
    const float hotTime = LiveEvents::hotTimes(player).of(CompanionKind<Row>::hotTime);
    // The bonus of the scroll and that of the hot time are added before the rule works out one
    // chance for all groups. A scroll that doesn't fit still stops the request here, before
    // anything is drawn.
    const float chance = rule->CalcProb(bonusOf(player, *rule, scroll, count) + hotTime);

    drawBetter(player, spent, *rule, chance, reply);
    // The companions go only after the draw, which hands the lost ones to LostThings.
    for (const uint64_t id : ids) CompanionKind<Row>::remove(team, id);
    if (scroll != ItemType::None) {
        // One scroll is taken for each group, also for those that failed. The reply names the same
        // number for the client.
        reply.removedMat = std::make_shared<MaterialSchema>(0, static_cast<int32_t>(scroll), count);
        team.inventory.takeMaterial(reply.removedMat->type(), count);
    }
    player.reward(reply.reward.get());
    constexpr bool isPet = std::is_same_v<Row, PetSchema>;
    // Tries and successes are told apart: 3 groups with 1 success give 3 for the first deed and 1
    // for the second. Without any success the second is not told.
    Deed{isPet ? Task::PetCombineTry : Task::VehicleCombineTry, {}, count}.tell(player);
    if (reply.successCount > 0)
        Deed{isPet ? Task::PetCombineSuccess : Task::VehicleCombineSuccess, {}, reply.successCount}.tell(
            player);
}

void combinePet(Player& player, const CombinePet& request, CombinePet::Result& reply) {
    // Only a request with a scroll is refused while the boost is closed. Combining without one
    // goes on.
    const bool isBoosted = request.boostItemScroll != ItemType::None;
    ClosedContents::needOpen(player, ContentLockType::PetCombineBoost, isBoosted);
    combine<PetSchema>(player, request.materialPets, request.boostItemScroll, reply);
}
void combineVehicle(Player& player, const CombineVehicle& request, CombineVehicle::Result& reply) {
    const bool isBoosted = request.boostScrollType != ItemType::None;
    ClosedContents::needOpen(player, ContentLockType::VehicleCombineBoost, isBoosted);
    combine<VehicleSchema>(player, request.materialVehicles, request.boostScrollType, reply);
}

const Answers upkeep(levelUpPet, levelUpVehicle, sellPet, sellVehicle);
// Combining pets and combining vehicles are registered under separate contents, unlike feeding and
// selling, which name none.
const Answers petCombining(ContentLockType::PetCombine, combinePet);
const Answers vehicleCombining(ContentLockType::VehicleCombine, combineVehicle);

} // namespace
} // namespace game
