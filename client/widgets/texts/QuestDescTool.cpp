/*
 * Finds the messages for a quest's task when it succeeds, fails or is operated.
 */
#include "client/widgets/texts/QuestDescTool.h"

#include "client/assets/text/LocalStringMgr.h"

namespace game {

static Text message(const char* key, int32_t questId, int32_t taskIdx) {
    // Task 0 of quest 12 has the key "12-0.success" for its success. The last argument is the one
    // that MonsterDescTool passes as returnNull.
    return LocalStringMgr::getString("questnames", format(key, questId, taskIdx), true);
}
Text QuestDescTool::BuildTaskSuccessMsg(int32_t questId, int32_t taskIdx) {
    return message("{0}-{1}.success", questId, taskIdx);
}
Text QuestDescTool::BuildTaskFailMsg(int32_t questId, int32_t taskIdx) {
    return message("{0}-{1}.fail", questId, taskIdx);
}
Text QuestDescTool::BuildTaskOperateMsg(int32_t questId, int32_t taskIdx) {
    return message("{0}-{1}.operate", questId, taskIdx);
}

} // namespace game
