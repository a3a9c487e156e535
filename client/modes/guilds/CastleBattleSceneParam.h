#pragma once

#include "client/battle/scenes/Sides.h"
#include "client/battle/scenes/TeamBattleSceneParam.h"
#include "client/modes/guilds/CastleBattleUI.h"

namespace game {

namespace NetMsg {
class CastleBattle_Result;
}

// Guilds besiege a castle: who holds the most towers at the end has it. All of a guild are dressed alike.
class CastleBattleSceneParam : public TeamBattleSceneParam {
public:
    // The costumes of each guild, by its team flag.
    std::vector<ItemType> teamItem0, teamItem1, teamItem2, teamItem3, teamItem4, teamItem5, teamItem6,
        teamItem7, teamItem8, teamItem9;
    Ref<CastleBattleUI> ui;

    BattleType battleType() const override { return BattleType::CastleBattle; }
    DungeonUI* getUI() override { return ui; }
    Items GetOverrideItems(bool myChr, const Monster& monster) const override;
    Routine initTest(std::string fieldId) override;
    void doInit() override;
    void onFrame() override;
    COMPONENT

protected:
    void onArrived(Combatant& combatant) override;

private:
    void OnStateNotify(const NetMsg::CastleBattle_StateNotify& notify);
    void OnGameResult(const NetMsg::CastleBattle_Result& result);

    mutable CostumeOverriderByTeamFlag costumes_; // made when somebody asks
};

} // namespace game
