#include "data/items/ItemTable.h"

#include <algorithm>

#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/framework/Data.h"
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

} // namespace

void ItemTable::OnPostLoadData(bool loadFromTable) {
    DataTable::OnPostLoadData(loadFromTable);
    for (const auto& [id, item] : datas) item->subGrades.clear();
    for (const auto& [id, item] : datas) {
        const ItemType representativeId = item->representativeId;
        if (item->disabled || representativeId == ItemType::None || representativeId == id) continue;
        if (const auto* representative = datas.find(representativeId)) {
            (*representative)->AddSubGrades(*item);
        } else {
            Logger::Error(format("[ItemData] representativeData == null ItemType:{0} representativeId:{1}",
                                 id, representativeId));
        }
    }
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

bool ItemTable::IsSameOrigin(const ItemData& src, const ItemData& dest) {
    return src.id == dest.id || src.GetOriginId() == dest.GetOriginId();
}

} // namespace game
