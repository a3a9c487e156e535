/*
 * Runs the client side of a world boss battle: it creates the interface, passes the damage ranking
 * on to it, and takes the result through reward, end of the fight and result window.
 */
#include "client/modes/worldboss/WorldBossBattleSceneParam.h"

#include "client/modes/DamageRankingWidget.h"
#include "client/modes/worldboss/WorldBossResult.h"
#include "client/net/NetMsgExtension.h"
#include "data/field/kinds/WorldBossData.h"
#include "engine/templates/Authored.h"
#include "messages/battle/States.h"
#include "messages/dungeons/WorldBoss.h"

namespace game {

using namespace NetMsg;

AUTHORED(WorldBossBattleSceneParam, BattleSceneParam)

void WorldBossBattleSceneParam::doInit() {
    ui = createDungeonUI<WorldBossUI>();
    addMsgHandler<WorldBoss_Result>([this](const auto& result) { OnGameResult(result); });
    addMsgHandler<DamageRanking>([this](const auto& ranking) {
        if (ui) ui->damageRankWidget->Set(ranking.elems);
    });
}

void WorldBossBattleSceneParam::OnGameResult(const WorldBoss_Result& result) {
    if (ui) ui->EndGame();
    const bool win = result.winTeamFlag == myTeamFlag();
    takeReward(result.reward, result.rewardMailSent);
    endFight();
    // The lambda runs apart from this call, so it copies the message, which is held here just by
    // reference. The inner one copies it again and refers to the field data alone.
    setResult(hero(), win, [=, this] {
        const WorldBossData& field = *getData<WorldBossData>(); // which stays
        openResultWindow<WorldBossResult>([=, &field](WorldBossResult& window) {
            window.Set(win, field, result.rewardMailSent, result.reward, DungeonUI::entrance(field.type));
        });
    });
}

// The id is taken by value because a coroutine keeps its own copy of such a parameter while it
// waits.
Routine WorldBossBattleSceneParam::initTest(std::string fieldId) {
    WorldBoss_Enter request;
    request.dungeonId = fieldId;
    request.dungeonIndex = 0;
    co_await NetMsgExtension::RequestRoutine(request, {});
}

} // namespace game
