/*
 * Feeds the buff list from the character's collected entries and builds each name from a
 * collection id.
 */
#include "client/collections/sets/CollectionBuffListWidget.h"

#include "client/collections/CollectionDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/collections/CollectionTable.h"

namespace game {

AUTHORED(CollectionBuffListWidget, BuffListWidget)

void CollectionBuffListWidget::collect(const Add& add) const {
    const CollectionTable& table = Data::LoadedTable<CollectionTable>();
    for (const auto& [id, value] : mine().collection.collected) {
        // collected may hold ids of other table types, which must not be looked up in this table.
        // Unknown, disabled and locked collections add nothing.
        if (CollectionInfo::GetCollectionTableType(id) != CollectionTableType::Collection) continue;
        const CollectionData* const data = table.Get(id);
        if (!data || data->disabled || data->IsContentLocked()) continue;
        for (const SkillBuffUnit& buff : data->buffs) add(id, buff);
    }
}

std::string CollectionBuffListWidget::nameOf(int32_t id) const {
    return CollectionDescTool::BuildName(id);
}

} // namespace game
