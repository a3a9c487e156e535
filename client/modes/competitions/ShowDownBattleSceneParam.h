#pragma once

#include <algorithm>
#include <utility>

#include "client/modes/competitions/VersusBattleSceneParam.h"
#include "messages/showdown/ShowDownSingleBattle.h"
#include "messages/showdown/ShowDownSingleBounty.h"

namespace game {

// All against all, in a storm that closes in.
class ShowDownBattleSceneParam : public VersusBattleSceneParam {
public:
    int32_t myTeamFlag() const override;
    bool IsObserver() const override;
    COMPONENT

protected:
    // The storm, in the messages of this kind.
    template <class StateNotify, class StormDamage>
    void hearOfStorm() {
        addMsgHandler<StateNotify>([this](const StateNotify& notify) {
            if (notify.evt == StateNotify::EventType::Storm && ui()) ui()->ShowStorm();
        });
        addMsgHandler<StormDamage>(
            [this](const StormDamage& storm) { OnStormDamage(storm.teamId, storm.damage); });
    }
    template <class Members>
    void watch(BattleSimulation& simulation, const Members& members) {
        ObserverManager::TeamIds all;
        for (const auto& member : members) {
            if (const uint64_t id = idOf(member)) all.push_back(id);
        }
        ObserverManager::Instance->SetObserverData(simulation, battleType(), std::move(all), {});
    }
    ShowDownUI* ui() { return static_cast<ShowDownUI*>(getUI()); }
    void takeReward(const std::shared_ptr<RewardInfo>& reward, bool win); // a defeat can be heard
    void onHeroWaits() override;

private:
    static uint64_t idOf(const std::shared_ptr<ShowDownSingleMember>& member) {
        return member && member->showdown ? member->showdown->teamId : 0;
    }
    static uint64_t idOf(const std::shared_ptr<ShowDownSingleBountyMember>& member) {
        return member && member->showdownbounty ? member->showdownbounty->teamId : 0;
    }
    void OnStormDamage(uint64_t teamId, float damage);
};

// The one that counts for the week: it is won by a better record.
class ShowDownSingleBattleSceneParam : public ShowDownBattleSceneParam {
public:
    BattleType battleType() const override { return BattleType::ShowDown_Single; }
    void SetObserverData(BattleSimulation& simulation) override;
    void doInit() override;
    COMPONENT

protected:
    void onNewBattle() override;

private:
    using Result = NetMsg::ShowDownSingle_Result;

    ShowDownSingleBattleParam& param() const { return *getParam<ShowDownSingleBattleParam>(); }
    void OnGameResult(const Result& result);
    void showMine(const Result& result);
    void showWinner(const Result& result); // somebody else
    void showResult(bool win, const Result& result, const ShowDownSingleTeamSchema& before);

    bool isOver_ = false; // for the player, who has seen his result
};

// The one for a bounty: who is left wins.
class ShowDownSingleBountyBattleSceneParam : public ShowDownBattleSceneParam {
public:
    BattleType battleType() const override { return BattleType::ShowDown_SingleBounty; }
    void SetObserverData(BattleSimulation& simulation) override;
    void doInit() override;
    COMPONENT

private:
    void OnGameResult(const NetMsg::ShowDownSingleBounty_Result& result);
    static Routine leadHome(std::function<void()> back);
};

} // namespace game
