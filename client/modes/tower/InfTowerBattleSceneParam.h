#pragma once

#include "client/battle/scenes/BattleSceneParam.h"
#include "client/modes/dungeons/DungeonUIs.h"

namespace game {

// The infinite tower: stage after stage, until nobody is left or the time is over. Each area is one or a
// part of one.
class InfTowerBattleSceneParam : public BattleSceneParam {
public:
    int32_t battlePowerRecommended = 100;
    int32_t limitTime = 60; // seconds
    Ref<InfTowerUI> ui;

    static int32_t getStageNum(int32_t area); // 1 where nobody knows

    BattleType battleType() const override { return BattleType::InfTowerDungeon; }
    DungeonUI* getUI() override { return ui; }
    int32_t getTotalWaveNum(int32_t area) const override;
    int32_t getCurWaveNum(int32_t) const override { return 0; }
    Routine initTest(std::string fieldId) override;
    void doInit() override;
    void doStart() override;
    Routine doPrepareArea(int32_t area, NetMsg::AreaPreparedNotify notify) override;
    Routine doEndArea(int32_t area, NetMsg::AreaEndedNotify notify, bool fromServer) override;
    void onMonsterDie(Monster& monster, uint64_t killerId) override;
    void onMonsterRevive(Monster& monster) override;
    void save(FieldData& data) const override;
    COMPONENT

private:
    void OnGameResult(int32_t stageRecord, const std::shared_ptr<RewardInfo>& reward, bool rewardMailSent);

    Running watching_;
};

} // namespace game
