/*
 * Runs the client's side of a tower battle. Server messages announce stages and the final result,
 * and the area hooks prepare survivors and show a cleared stage. A player whose hero falls watches
 * another until the hero revives or an area is prepared. The result is compared with the stored
 * score, saved, and then shown in the result window.
 */
#include "client/modes/tower/InfTowerBattleSceneParam.h"

#include "battle/monsters/Monster.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/view/WorldProxy.h"
#include "client/modes/dungeons/DungeonResult.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "data/modes/InfTowerTable.h"
#include "engine/templates/Authored.h"
#include "messages/dungeons/InfTower.h"
#include "records/competition/InfTowerSchema.h"

namespace game {

using namespace NetMsg;

AUTHORED(InfTowerBattleSceneParam, BattleSceneParam, battlePowerRecommended, limitTime)

constexpr float leastHp = 0.3f; // that somebody has when an area begins

// --- Stages ---

static const InfTowerData* rowOf(int32_t area) {
    return Data::InfTowerTable()->Get(area);
}
int32_t InfTowerBattleSceneParam::getStageNum(int32_t area) {
    const InfTowerData* const row = rowOf(area);
    return row ? row->stage : 1;
}
int32_t InfTowerBattleSceneParam::getTotalWaveNum(int32_t area) const {
    const InfTowerData* const row = rowOf(area);
    // An area without a row counts as one wave, as it counts as stage 1 above.
    return row ? static_cast<int32_t>(row->waves.size()) : 1;
}

// --- The climb ---

void InfTowerBattleSceneParam::doInit() {
    ui = createDungeonUI<InfTowerUI>();
    const auto* const data = getData<InfTowerDungeonData>();
    if (ui) ui->SetStageAndLimitTime(static_cast<float>(data->limitTime), getStageNum(curArea()));
    // The handlers are set up here, ahead of doStart(), and reach the UI only after a test, since
    // there may be none.
    addMsgHandler<InfTower_Result::Result>([this](const auto& result) {
        OnGameResult(result.stageRecord, result.reward, result.rewardMailSent);
    });
    addMsgHandler<InfTower_StageNotify>([this](const auto& notify) {
        if (ui) ui->ShowStageStartEff(notify.stage);
    });
}

void InfTowerBattleSceneParam::doStart() {
    checkDeadHero();
    if (ui) ui->ShowStageStartEff(getStageNum(curArea()));
}

Routine InfTowerBattleSceneParam::doPrepareArea(int32_t, AreaPreparedNotify notify) {
    // The watching ends with the old area.
    watching_.stop();
    for (const auto& place : notify.positions) {
        Monster* const monster = place ? simul()->world().findMonster(place->monsterUid) : nullptr;
        if (!monster || monster->IsDead()) continue;
        // Lifts weak survivors to the minimum: with 1000 at most, 250 becomes 300 and 600 stays.
        // The dead are skipped above, so this revives nobody.
        const float least = leastHp * monster->getMaxHp();
        if (monster->getCurHp() < least) monster->setCurHp(least);
    }
    co_return;
}

Routine InfTowerBattleSceneParam::doEndArea(int32_t area, AreaEndedNotify notify, bool fromServer) {
    const InfTowerData* const row = rowOf(area);
    const Monster* const monster = CurrentBattle::hero();
    const InfTowerData* const next = rowOf(area + 1);
    // A stage may span several areas. If areas 4 and 5 belong to stage 2 and area 6 to stage 3,
    // only the end of 5 clears stage 2. The very last row has no next one and also ends its stage.
    const bool isLast = row && (!next || next->stage != row->stage);
    // The effect is kept for a stage end that the server confirms and the hero's own team has won.
    if (!fromServer || !isLast || !monster || notify.winTeamFlag != monster->teamFlag || !ui) co_return;
    ui->SetWave(0, 0);
    ui->ShowStageClearEff(row->stage);
    co_await nextFrame();
}

// --- Who falls watches the others ---

void InfTowerBattleSceneParam::onMonsterDie(Monster& monster, uint64_t) {
    hideFallenHero(monster);
    // While one watch is running, a further death does not start a second.
    if (isMainTarget(monster) && !watching_) watching_ = C(watchOtherPlayer());
}

void InfTowerBattleSceneParam::onMonsterRevive(Monster& monster) {
    if (worldProxy() && worldProxy()->isHero(&monster)) {
        // The hero's return ends the watching and gives the battle UI back to him before the base
        // class goes on.
        watching_.stop();
        if (IBattleUI::instance) IBattleUI::instance->setHero(monster);
    }
    BattleSceneParam::onMonsterRevive(monster);
}

// --- The end ---

void InfTowerBattleSceneParam::OnGameResult(int32_t stageRecord, const std::shared_ptr<RewardInfo>& reward,
                                            bool rewardMailSent) {
    takeReward(reward, rewardMailSent);
    TeamInfo& team = *Session::getTeamInfo();
    // Read before setInfTowerScore() overwrites it, or no climb would count as a win. From 12
    // cleared, a record of 13 wins and 12 does not. Without a tower record it starts from 0.
    const int32_t before = team.infTower.present() ? team.infTower->GetCleared() : 0;
    const bool win = before < stageRecord;
    team.setInfTowerScore(stageRecord);
    endFight();
    // The window opens later, so the lambda copies what it needs; its copy of the shared pointer
    // keeps the reward alive.
    setResult(hero(), win, [=] {
        openResultWindow<InfTowerDungeonResult>([=](InfTowerDungeonResult& window) {
            window.SetReward(stageRecord, win, reward);
            window.onReturnToField = DungeonUI::entrance(BattleType::InfTowerDungeon);
        });
    });
}

void InfTowerBattleSceneParam::save(FieldData& data) const {
    BattleSceneParam::save(data);
    // The data must be of the tower's own kind: a cast to a reference throws otherwise.
    auto& tower = dynamic_cast<InfTowerDungeonData&>(data);
    tower.battlePowerRecommended = battlePowerRecommended;
    tower.limitTime = limitTime;
}

Routine InfTowerBattleSceneParam::initTest(std::string) {
    co_await NetMsgExtension::RequestRoutine(InfTower_StartBattle(), {});
}

} // namespace game
