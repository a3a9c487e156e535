/*
 * Holds the state of one normal dungeon battle, namely its panel and the dice winnings, and
 * answers the battle scene's questions about kind, panel and deaths. The winnings start anew with
 * each battle, are merged as rolls arrive and are read once the result comes.
 */
#pragma once

#include "client/battle/scenes/BattleSceneParam.h"
#include "client/modes/dungeons/DungeonUIs.h"
#include "state/rewards/RewardInfo.h"

namespace game {

namespace NetMsg {
class DiceResultNotify;
}

// A dungeon without areas, whose players roll dice for what lies there.
class NormalDungeonBattleSceneParam : public BattleSceneParam {
public:
    // save copies it into the field data, from where NormalDungeonWindow shows it; that window
    // bars nobody by it.
    int32_t recommendedLevel = 0;
    Ref<NormalDungeonUI> ui;
    std::shared_ptr<RewardInfo> accumedReward = std::make_shared<RewardInfo>(); // won by dice

    BattleType battleType() const override { return BattleType::NormalDungeon; }
    DungeonUI* getUI() override { return ui; }
    Routine initTest(std::string fieldId) override;
    void doInit() override;
    void doStart() override {}
    void onMonsterDie(Monster& monster, uint64_t) override {
        onHeroDied(monster, DeathPopUp::DungeonDie, ""); // without a sound
    }
    void save(FieldData& data) const override;
    COMPONENT

protected:
    // Puts a new object in place of the old one instead of emptying it, since the callback of an
    // earlier result may still hold the old one for its window.
    void onNewBattle() override { accumedReward = std::make_shared<RewardInfo>(); }

private:
    void OnGameResult(const std::shared_ptr<RewardInfo>& reward);
    void OnDiceResultNotify(const NetMsg::DiceResultNotify& roll) const;
};

} // namespace game
