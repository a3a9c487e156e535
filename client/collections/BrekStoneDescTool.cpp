/*
 * Finds the names of stones and of their types in two text tables by number, and gives an icon the
 * material type from the stone's row.
 */
#include "client/collections/BrekStoneDescTool.h"

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Window.h"
#include "data/collections/BrekStoneTable.h"

namespace game {

std::string BrekStoneDescTool::BuildName(int32_t id) {
    return textOf("brekstonenames", id);
}
std::string BrekStoneDescTool::BuildTypeName(BrekStoneTabType type) {
    return textOf("brekstonetypes", type);
}
void BrekStoneDescTool::SetIconTex(const BrekStoneData& data, ItemIconWidget& icon) {
    icon.Set(data.materialType, false);
}

} // namespace game
