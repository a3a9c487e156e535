/*
 * Announces the outcome of a siege and of the boss fight between servers. The castle notice
 * appears whoever has won, while the other one first compares the winner's server with the one
 * that the player has selected.
 */
#include "client/hud/popups/news/ResultNews.h"

#include "client/app/storage/ClientSaveData.h"
#include "client/texts/FieldDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/texts/SystemDescTool.h"
#include "client/ui/windows/Window.h"
#include "messages/castle/CastleBattle.h"
#include "messages/global/GlobalField.h"

namespace game {

AUTHORED(CastleBattleResultPopUp, TimedPopUp, msg)
AUTHORED(GlobalFieldResultPopUp, TimedPopUp, win, lose, msg)

void CastleBattleResultPopUp::Show(const DataStore::Castle& castle) {
    // A castle may have no owner, or one with an empty name; both are shown as a dash.
    const bool isOwned = castle.ownerGuild && !castle.ownerGuild->name.empty();
    GUIHelper::setFormat(msg, isOwned ? std::string(castle.ownerGuild->name) : "-",
                         FieldDescTool::buildFieldName(castle.castleId));
    ShowForAWhile();
}

void GlobalFieldResultPopUp::Show(const NetMsg::GlobalField_BossKilledNotify& notify) {
    // The call to DoClose also ends a notice that is still up from an earlier kill.
    if (notify.winnerServer != ClientSaveData::SelectedGameServerIdx.get()) return DoClose();
    win->setActive(true);
    lose->setActive(false);
    // With an index of 0 or less there is no server to name, and msg keeps the text that it has.
    if (notify.winnerServer > 0) {
        msg->setText(textOf("etcmsg", "globalfieldresult.bosskilled",
                            {SystemDescTool::BuildServerName(notify.winnerServer), notify.killerName,
                             MonsterDescTool::BuildName(notify.bossType)}));
    }
    ShowForAWhile();
}

} // namespace game
