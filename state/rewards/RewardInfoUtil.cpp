#include "state/rewards/RewardInfoUtil.h"

#include <algorithm>
#include <map>

#include "core/containers/Dictionary.h"
#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "core/tools/FileUtil.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "records/events/EventDataSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game {

namespace {

using Rewards = std::vector<std::shared_ptr<RewardInfo>>;

bool hasExp(const RewardInfo& reward) {
    return reward.exp->gainExp > 0;
}

// A line for each grade that pets or vehicles of the rewards have.
template <class Row>
void addGrades(std::string& text, std::string_view label, const Rewards& rewards,
               const Maybe<std::vector<std::shared_ptr<Row>>> RewardInfo::*part) {
    std::map<GradeType, int32_t> counts;
    for (const auto& reward : rewards) {
        for (const auto& row : (*reward).*part) {
            if (const auto* const data = row->data()) ++counts[data->grade];
        }
    }
    for (const auto& [grade, count] : counts) text += format("{0}_{1}: {2}\n", label, grade, count);
}

void addThings(std::string& text, const RewardInfo& reward) {
    for (const auto& item : reward.items) {
        text += format("i: {0} {1}+\n", ItemType{item->type}, item->strengthen);
    }
    for (const auto& stack : reward.materials) {
        text += format("m: {0} x{1}\n", ItemType{stack->subId}, stack->num);
    }
    for (const auto& vehicle : reward.vehicles) text += format("m: {0}\n", vehicle->type);
    for (const auto& pet : reward.pets) text += format("m: {0}\n", pet->type);
}

} // namespace

bool RewardInfoUtil::IsEmpty(const RewardInfo* reward, RewardFlag checkFlags) {
    if (!reward) return true;
    const auto has = [&](RewardFlag part, bool present) {
        return present && (static_cast<int32_t>(checkFlags) & static_cast<int32_t>(part)) != 0;
    };
    return !(has(RewardFlag::Exp, hasExp(*reward)) ||
             has(RewardFlag::CashPurchased, !reward->cashPurchaseds.empty()) ||
             has(RewardFlag::Points, !reward->points->vals.empty()) ||
             has(RewardFlag::Items, !reward->items.empty()) ||
             has(RewardFlag::Materials, !reward->materials.empty()) ||
             has(RewardFlag::QuestScroll, !reward->questScroll.empty()) ||
             has(RewardFlag::Vehicles, !reward->vehicles.empty()) ||
             has(RewardFlag::Pets, !reward->pets.empty()) ||
             has(RewardFlag::ContentOpen, reward->contentOpen->hasContents()) ||
             has(RewardFlag::CraftRecipes, !reward->craftRecipes.empty()) ||
             has(RewardFlag::SystemSupports, !reward->systemSupports.empty()));
}

int64_t RewardInfoUtil::GetGainExp(const RewardInfo* reward) {
    return reward ? reward->exp->gainExp : 0;
}

int64_t RewardInfoUtil::GetGold(const RewardInfo* reward) {
    return reward ? reward->points->Gold() : 0;
}
int64_t RewardInfoUtil::GetCrystal(const RewardInfo* reward) {
    int64_t crystal = 0;
    if (reward) {
        for (const CashPurchaseInfo& cash : reward->cashPurchaseds) crystal += cash.crystal;
    }
    return crystal;
}

bool RewardInfoUtil::IsGoldExpOnly(const RewardInfo* reward) {
    return !reward ||
           (!reward->exp->isLevelUp &&
            std::ranges::all_of(reward->points->vals,
                                [](const PointElem& val) { return val.type == RewardType::Gold; }) &&
            IsEmpty(reward, RewardFlag::All - RewardFlag::Exp - RewardFlag::Points));
}

int32_t RewardInfoUtil::Count(const RewardInfo* reward) {
    if (!reward) return 0;
    return static_cast<int32_t>(hasExp(*reward) + reward->cashPurchaseds.size() +
                                reward->points->vals.size() + reward->items.size() +
                                reward->materials.size() + reward->questScroll.size() +
                                reward->vehicles.size() + reward->pets.size() + reward->craftRecipes.size());
}

RewardInfoUtil::Entry RewardInfoUtil::get(const RewardInfo* reward, int32_t idx) {
    if (!reward || idx < 0) return {};
    Entry entry;
    const auto lookIn = [&](const auto& list) {
        const auto count = static_cast<int32_t>(list.size());
        if (idx >= 0 && idx < count) entry = list[idx];
        idx -= count;
    };
    if (hasExp(*reward)) lookIn(std::span(&reward->exp.get(), 1));
    lookIn(reward->points->vals);
    lookIn(reward->items);
    lookIn(reward->materials);
    lookIn(reward->questScroll);
    lookIn(reward->vehicles);
    lookIn(reward->pets);
    lookIn(reward->craftRecipes);
    return entry;
}

int32_t RewardInfoUtil::NeedInventorySpace(const RewardInfo* reward,
                                           const std::function<bool(int32_t)>& hasMaterial) {
    if (!reward) return 0;
    const auto newStacks = std::ranges::count_if(
        reward->materials, [&](const auto& stack) { return !hasMaterial(stack->subId); });
    return static_cast<int32_t>(reward->items.size() + newStacks);
}

std::string RewardInfoUtil::BuildSummary(const RewardInfo* reward) {
    if (!reward) return "null";
    std::string text;
    const auto add = [&](std::string_view label, const auto& amount) {
        if (amount > 0) text += format("{0}:{1} ", label, amount);
    };
    add("exp", reward->exp->gainExp);
    if (!reward->cashPurchaseds.empty())
        text += format("cashKinds:{0} cash:{1} ", reward->cashPurchaseds.size(), GetCrystal(reward));
    add("pointKinds", reward->points->vals.size());
    add("items", reward->items.size());
    add("materials", reward->materials.size());
    add("questScroll", reward->questScroll.size());
    add("vehicles", reward->vehicles.size());
    add("pets", reward->pets.size());
    for (const auto& event : reward->contentOpen->eventSchemas) {
        text += format("contentOpen:{0} ", event->eventId());
    }
    add("craftRecipes", reward->craftRecipes.size());
    add("support", reward->systemSupports.size());
    return text;
}

void RewardInfoUtil::WriteRewardStatistic(std::span<const std::shared_ptr<RewardInfo>> drawn) {
    Rewards rewards(drawn.begin(), drawn.end());
    std::erase(rewards, nullptr);
    std::string text;
    addGrades(text, "PET", rewards, &RewardInfo::pets);
    addGrades(text, "VEHICLE", rewards, &RewardInfo::vehicles);
    Dictionary<RewardType, int64_t> points;
    for (const auto& reward : rewards) {
        if (hasExp(*reward)) points[RewardType::Exp] += reward->exp->gainExp;
        for (const PointElem& point : reward->points->vals) points[point.type] += point.point;
        addThings(text, *reward);
    }
    text += "## points ##\n";
    for (const auto& [type, sum] : points) text += format("{0}: {1}\n", type, sum);
    FileUtil::writeText(format("CheatReward_{0}.txt", TimeUtil::Now().toLocal().text("yyMMdd-HHmm")), text);
}

} // namespace game
