#pragma once

#include <memory>

#include "client/modes/competitions/RankRewards.h"
#include "client/modes/competitions/SeasonWindow.h"
#include "messages/arena/Arena.h"

namespace game {

class ArenaHistoryWindow;
class ArenaRankWindow;
class ArenaRewardInfo;
class ArenaStateWidget;

// The way into the arena: how the player stands this week, who looks for an opponent, and what the last week
// has brought him.
class ArenaWindow : public SeasonWindow {
public:
    Ref<ArenaStateWidget> arenaState;
    Ref<Label> remainTime;    // of the arena's hours
    Ref<SceneObject> finding; // while he waits for an opponent
    Ref<Button> Btn_GameStart, Btn_CancelBattle;
    Ref<Button> Btn_History, Btn_TopRanks;
    Ref<SceneObject> myRewardEmpty; // in place of the next
    Ref<ClearRewardItem> myReward;  // what his rank of the last week brings
    // --- These lie over it ---
    Ref<ArenaHistoryWindow> history;
    Ref<ArenaRankWindow> topRanks;
    Ref<ClearRewardWidget_Arena> rewardWidget;

    void SetInfo(const NetMsg::Arena_GetInfo::Result& info); // his ranks, as the server knows them
    void EnterArenaQueue();
    void LeaveArenaQueue();
    bool inQueue() const { return inQueue_; }

    void Show(bool show) override;
    bool Close() override; // who waits leaves the queue first
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

protected:
    void onShowRewarInfo(bool show) override;
    void OnClaimReward() override;
    void DoClaimReward() override;

private:
    void RefreshArenaInfo();
    void setInQueue(bool inQueue);
    const ArenaRewardInfo* lastReward() const; // null for none
    void SetMyReward();

    bool inQueue_ = false;
    std::shared_ptr<RankSchema> lastRank; // of the last week, null for none
    int32_t week_ = 0;                    // in which the server has told it
};

} // namespace game
