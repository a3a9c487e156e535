/*
 * Finds the text by quest and task: quest 12, task 3 has the key "12-3.fail".
 */
#include "client/widgets/QuestDescTool.h"

#include "client/assets/text/LocalStringMgr.h"

namespace game {

Text QuestDescTool::BuildTaskFailMsg(int32_t questId, int32_t taskIdx) {
    return LocalStringMgr::getString("questnames", format("{0}-{1}.fail", questId, taskIdx), true);
}

} // namespace game
