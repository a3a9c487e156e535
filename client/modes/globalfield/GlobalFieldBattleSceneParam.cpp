/*
 * Creates the panel of the shared field and hands it each damage ranking that the server sends.
 * Without a panel the ranking is dropped.
 */
#include "client/modes/globalfield/GlobalFieldBattleSceneParam.h"

#include "engine/templates/Authored.h"
#include "messages/battle/States.h"

namespace game {

AUTHORED(GlobalFieldBattleSceneParam, BattleSceneParam)

void GlobalFieldBattleSceneParam::doInit() {
    ui_ = createDungeonUI<GlobalFieldUI>();
    addMsgHandler<NetMsg::DamageRanking>([this](const auto& ranking) { OnDamageRanking(ranking); });
}
void GlobalFieldBattleSceneParam::OnDamageRanking(const NetMsg::DamageRanking& ranking) {
    if (ui_) ui_->showRanking(ranking.elems);
}

} // namespace game
