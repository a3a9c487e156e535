/*
 * Looks up the names of adventure areas and stages and the descriptions of stages, each by its
 * number in a text table of its own.
 */
#include "client/texts/AdventureDescTool.h"

#include "client/ui/windows/Window.h"

namespace game {

std::string AdventureDescTool::buildAreaName(int32_t area) {
    return textOf("areanames", area);
}
std::string AdventureDescTool::buildStageName(int32_t stageId) {
    return textOf("stagenames", stageId);
}
std::string AdventureDescTool::buildStageDesc(int32_t stageId) {
    return textOf("stagedescs", stageId);
}

} // namespace game
