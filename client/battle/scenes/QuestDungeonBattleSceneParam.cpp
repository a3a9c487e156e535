/*
 * Asks the server to start the battle of a quest's dungeon, but sends nothing for a dungeon id
 * that the field table lacks: then a toast shows the id instead.
 */
#include "client/battle/scenes/QuestDungeonBattleSceneParam.h"

#include "client/net/NetMsgExtension.h"
#include "client/ui/toasts/Toast.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/dungeons/QuestDungeon.h"

namespace game {

void QuestDungeonBattleSceneParam::GoToBattle(const std::string& dungeonId, int32_t questId) {
    if (!Data::FieldTable()->Get(dungeonId)) return Toast::ShowMsg("invalid dungeonid " + dungeonId);
    NetMsg::QuestDungeon_StartBattle request;
    request.dungeonId = dungeonId;
    request.questId = questId;
    NetMsgExtension::Request(request);
}

} // namespace game
