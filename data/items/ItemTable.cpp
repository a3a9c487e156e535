#include "data/items/ItemTable.h"

#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"

namespace game {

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
    return DataTable::CheckTableError();
}

bool ItemTable::isEquip(ItemType type) const {
    const ItemData* const item = Get(type);
    return item && item->isEquip();
}

bool ItemTable::IsSameOrigin(const ItemData& src, const ItemData& dest) {
    return src.id == dest.id || src.GetOriginId() == dest.GetOriginId();
}

} // namespace game
