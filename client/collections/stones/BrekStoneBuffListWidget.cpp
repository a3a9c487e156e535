/*
 * Gives the buff list one entry for each collected stone, at the level the character has it.
 */
#include "client/collections/stones/BrekStoneBuffListWidget.h"

#include "client/collections/BrekStoneDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/collections/BrekStoneTable.h"

namespace game {

AUTHORED(BrekStoneBuffListWidget, BuffListWidget)

void BrekStoneBuffListWidget::collect(const Add& add) const {
    const BrekStoneTable& table = Data::LoadedTable<BrekStoneTable>();
    for (const auto& [id, level] : mine().collection.collected) {
        // Stones share the collected map with other ids, which are passed over here.
        const BrekStoneData* const stone = BrekStoneData::IsBrekStone(id) ? table.Get(id) : nullptr;
        const BrekStoneBuff* const buff = stone ? stone->GetBuff(level) : nullptr;
        // A level without a buff, or with an empty one, adds no line.
        if (buff && !buff->empty()) add(id, *buff);
    }
}

std::string BrekStoneBuffListWidget::nameOf(int32_t id) const {
    return BrekStoneDescTool::BuildName(id);
}

} // namespace game
