#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/modes/competitions/RankRewards.h"
#include "client/modes/competitions/SeasonWindow.h"
#include "client/modes/rooms/DungeonWaitingRoom.h"
#include "messages/showdown/ShowDownSingle.h"

namespace game {

class FieldInfoData;
enum class DayOfWeek : int32_t;

// How the player stands in this week's showdowns.
class ShowDownSingleStateWidget : public WidgetBase {
public:
    Ref<Image> tierIcon; // hidden below the first tier
    Ref<Label> tmp_tier, tmp_rating, tmp_ranking;
    Ref<SceneObject> isBattleObj; // he fights now, in place of the ranking

    void SetMyRanking(int32_t itsSeason, uint32_t ranking, bool isInBattle);
    void DoInvalidate() override;
    COMPONENT

private:
    int32_t season = 0; // the game week, 0 until it is known
    uint32_t myRank = 0;
    bool inBattle = false;
};

// The rounds of a day.
class ShowDownSingleRoundInfo : public Component {
public:
    Ref<Label> textRound, textTime;

    void SetRoundInfo(DayOfWeek day, int32_t startRound, int32_t endRound, const std::string& startTime,
                      const std::string& endTime);
    COMPONENT
};

// The way into the showdown: the player's week, the rounds of each day, the room in which all gather, and the
// rewards when the season is over.
class ShowDownSingleWindow : public SeasonWindow {
public:
    Ref<ShowDownSingleStateWidget> stateWidget;
    Ref<SceneObject> roundLoading; // until the server has answered for the first time
    Ref<Label> remainTime;         // of this round, or until the next one
    Ref<Label> round;              // its number
    Ref<SmartGrid> roundInfos;
    Ref<Button> Btn_GameStart;
    // --- These lie over it ---
    Ref<DungeonWaitingRoom_ShowDownSingle> waitingRoom;
    Ref<ClearRewardWidget_ShowDownSingle> rewardWidget;

    void SetInfo(const NetMsg::ShowDownSingle_GetInfo::Result& info); // the week, as the server knows it
    void EnterQueue();
    // Shows only a small sign instead of the window, or the whole window again. A tap on the sign also opens
    // it. The player keeps his place in the room.
    void SetMinimized(bool val);

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onFrame() override;
    COMPONENT

    // The first and the last round of that day; when the first one begins and the last one ends.
    static std::pair<int32_t, int32_t> GetStartEndRound(const FieldInfoData& info, DayOfWeek day);
    static std::pair<std::string, std::string> GetStartEndTime(const FieldInfoData& info, DayOfWeek day);

protected:
    void onShowRewarInfo(bool show) override;
    void OnClaimReward() override;
    void DoClaimReward() override;

private:
    void RefreshInfo();
    void onPhase(const NetMsg::ShowDownSingleSeasonStateNotify& notify);
    void showRounds(const std::string& fieldId);
    std::vector<ItemType> rewards() const; // of the present week

    Ref<SceneObject> minimized;
    std::vector<Ref<SceneObject>> hidden_; // while that is shown
    bool isInited = false, inBattle = false;
    bool joins_ = false;    // he has asked for a place in the room, and has no answer yet
    uint32_t myRanking = 0; // 0 for none
    int32_t season = 0;     // the game week, 0 until it is known
    NetMsg::ShowDownSingleSeasonPhase phase{};
    uint32_t phaseEndSec = 0; // USec
};

} // namespace game
