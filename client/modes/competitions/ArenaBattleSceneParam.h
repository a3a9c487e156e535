#pragma once

#include "client/modes/competitions/VersusBattleSceneParam.h"
#include "messages/arena/Arena.h"

namespace game {

// A duel for the week's rating, or one with ready-made characters.
class ArenaBattleSceneParam : public VersusBattleSceneParam {
public:
    BattleType battleType() const override { return BattleType::Arena; }
    int32_t myTeamFlag() const override;
    bool IsObserver() const override { return myTeamFlag() == -1; }
    void SetObserverData(BattleSimulation& simulation) override;
    void doInit() override;
    static void takeRecord(const NetMsg::Arena_EndBattle::Result& result); // of the character's week
    COMPONENT

private:
    using Result = NetMsg::Arena_EndBattle::Result;

    void OnGameResult(const Result& result);
    void showToObserver(const Result& result);
    bool isCustom() const; // with ready-made characters
    std::function<void()> wayBack() const;
};

} // namespace game
