#include "data/collections/FieldGuideTable.h"

#include "core/containers/ContainerExtention.h"

namespace game {

bool FieldGuideData::IsCompleted(std::span<const int32_t> counts) const {
    int32_t target = 0;
    for (const FieldGuideThumbnail& thumbnail : thumbnails) {
        if (ContainerExtention::Get(counts, target++) < thumbnail.count) return false;
    }
    return true;
}

void FieldGuideData::sync(ISynchronizer&) {
    throw NotImplementedException();
}

std::vector<const FieldGuideData*> FieldGuideTable::getByWeek(FieldGuideType type, int32_t week) const {
    std::vector<const FieldGuideData*> entries;
    for (const FieldGuideData* entry : GetAll()) {
        if (entry->type == type && entry->week == week && !entry->specialreward) entries.push_back(entry);
    }
    return entries;
}

} // namespace game
