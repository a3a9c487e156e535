/*
 * Keeps the durability that materials give back, by rank and then by grade number, and finds the
 * entry for a material through the rank and grade of its item data.
 */
#include "data/growth/ItemRestoreTable.h"

#include "core/containers/ContainerExtention.h"
#include "data/items/GradeUtil.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

void ItemRestoreData::sync(ISynchronizer& s) {
    s.sync("rank", rank);
    const auto syncValue = [&](GradeType grade) {
        const int32_t idx = static_cast<int32_t>(grade);
        // The local lets one lambda serve both directions: writing sends the entry of the grade,
        // and only reading stores the value back.
        int32_t value = ContainerExtention::Get(valuesByGrade, idx);
        s.sync(EnumUtil<GradeType>::ToString(grade).c_str(), value);
        if (s.reading()) ContainerExtention::Set(valuesByGrade, idx, value);
    };
    syncValue(GradeType::P);
    for (const GradeType grade : GradeUtil::SupportedItemGrades) syncValue(grade);
}

int32_t ItemRestoreTable::GetRestoreValue(const ItemSchemaBase& restoreMaterial) const {
    const ItemData* const item = restoreMaterial.data();
    // A material without item data and a rank without a row both end in 0.
    const ItemRestoreData* const row = item ? Get(item->rank) : nullptr;
    return row ? ContainerExtention::Get(row->valuesByGrade, static_cast<int32_t>(item->grade)) : 0;
}

} // namespace game
