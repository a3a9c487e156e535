#include "data/items/ItemTable.h"

#include <algorithm>
#include <cmath>

#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/abilities/MonsterAbilityTypeUtil.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "data/items/ApplyResult.h"
#include "data/rewards/RewardTable.h"
#include "records/team/items/ItemSchemaBase.h"

namespace game {

namespace {

bool mayGiveNothing(const RewardData& reward) {
    return reward.pickType == RewardPickType::EachProb && !reward.items.empty() && reward.points.empty() &&
           std::ranges::all_of(reward.items, [](const RewardItem& item) { return item.prob < 1; });
}

bool checkBox(const ItemData& box) {
    const RewardTable* const rewards = Data::GetTable<RewardTable>();
    const RewardData* const reward = rewards ? rewards->Get(box.rewardId) : nullptr;
    if (reward && !mayGiveNothing(*reward)) return true;
    Logger::Error(format(reward ? "{0} Box has reward ({1}), which is not guaranteed. (Use EachProbMin1 or "
                                  "change prob to 1)"
                                : "{0} Box has invalid rewardId ({1})",
                         box.id, box.rewardId));
    return false;
}

// Abilities that are fractions count a thousandfold.
float ratingWeight(MonsterAbilityType type) {
    using namespace MonsterAbilityTypeUtil;
    const bool fraction = isResistAbility(type) || isAttrAttackAbility(type) || isTenacityAbility(type) ||
                          isDamageRaceAbility(type);
    return fraction ? 1000 : 1;
}

float calcRating(const ItemSchemaBase& info, const ItemData& data, int32_t chrLevel) {
    const int32_t levelPenalty = ItemData::CalcLevelPenalty(info.gotcha(), data, chrLevel);
    float rating = 0;
    for (const ItemBuffOpInfo& buff : data.buffs) {
        const Amount amount =
            ItemBuffOpInfo::getAmount(levelPenalty, data, info.strengthen, info.tier, info.broken(), buff);
        rating += amount.val * ratingWeight(buff.abilityType);
    }
    return std::trunc(rating);
}

} // namespace

void ItemTable::OnPostLoadData(bool loadFromTable) {
    DataTable::OnPostLoadData(loadFromTable);
    fillSubGrades();
    fillGroups();
}

void ItemTable::fillSubGrades() {
    for (ItemData* item : datas) item->subGrades.clear();
    for (ItemData* item : datas) {
        const ItemType representativeId = item->representativeId;
        if (item->disabled || representativeId == ItemType::None || representativeId == item->id) continue;
        if (ItemData* const representative = datas.find(representativeId)) {
            representative->AddSubGrades(*item);
        } else {
            Logger::Error(format("[ItemData] representativeData == null ItemType:{0} representativeId:{1}",
                                 item->id, representativeId));
        }
    }
}

void ItemTable::fillGroups() {
    groupList_.clear();
    for (const ItemData* item : GetAll()) {
        if (item->representativeId != ItemType::None && item->representativeId != item->id) continue;
        for (const std::string& group : item->groups) groupList_[group].push_back(item);
    }
}

List<const ItemData*> ItemTable::getItemsByGroup(std::string_view groupName) const {
    const auto* const group = groupList_.find(groupName);
    if (!group) return {};
    List<const ItemData*> items = *group;
    std::erase_if(items.edit(), [](const ItemData* item) { return item->disabled; });
    return items;
}

List<const ItemData*> ItemTable::getItemsByGroupAndRace(std::string_view groupName,
                                                        const RaceType& race) const {
    List<const ItemData*> items = getItemsByGroup(groupName);
    if (items.absent()) return items;
    const ChrData* const chrData = Data::GetChrData(race);
    std::erase_if(items.edit(), [&](const ItemData* item) {
        return !chrData || item->canApplyByRace(*chrData) != ApplyResult::Success;
    });
    return items;
}

bool ItemTable::CheckTableError() const {
    bool ok = DataTable::CheckTableError();
    for (const ItemData* item : GetAll()) {
        const bool isBox = item->kindType == ItemKindType::Box || item->kindType == ItemKindType::SendMailBox;
        if (isBox && !checkBox(*item)) ok = false;
    }
    return ok;
}

bool ItemTable::isEquip(ItemType type) const {
    const ItemData* const item = Get(type);
    return item && item->isEquip();
}

bool ItemTable::CanSell(const ItemSchemaBase& item) {
    const ItemData* const data = item.data();
    return data && data->sellPrice > 0;
}

float ItemTable::CalcRating(ItemSchemaBase& info, int32_t chrLevel) {
    float rating = 0;
    if (info.GetCachedRating(chrLevel, rating)) return rating;
    const ItemData* const data = info.data();
    if (!data) {
        Logger::Error(format("Wrong itemtype, current is {0}", info.type));
        return 0;
    }
    if (data->isCostume()) return 100;
    rating = calcRating(info, *data, chrLevel);
    info.SetCachedRating(chrLevel, rating);
    return rating;
}

int32_t ItemTable::CompareTo(int32_t chrLevel, ItemSchemaBase& l, ItemSchemaBase& r, bool ascending) {
    const std::pair left(CalcRating(l, chrLevel), l.type);
    const std::pair right(CalcRating(r, chrLevel), r.type);
    const int32_t order = (left > right) - (left < right);
    return ascending ? order : -order;
}

bool ItemTable::IsSameOrigin(const ItemData& src, const ItemData& dest) {
    return src.id == dest.id || src.GetOriginId() == dest.GetOriginId();
}

} // namespace game
