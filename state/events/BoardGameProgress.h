#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "data/events/EventDataInfo.h"
#include "data/events/ZozeZizaraTable.h"
#include "state/events/DailyPlays.h"

namespace game {

class MailRewardItem;
class RewardInfo;
class TeamInfo;

// How far somebody is in a board game. Each roll of the dice costs something, and moves his piece around the
// board. It never passes the start, the space 0: there the lap ends, and he takes what lay on the spaces
// where he has rested. Then the piece goes the steps that were left.
//
// The client keeps his row by the same steps as the server. For one call: it refers to both arguments.
class BoardGameProgress {
public:
    // Which of the row's numbers are what. From the last one on are the spaces where he has rested.
    enum Position : int32_t {
        CurrentPositionIndex,
        LeftMoveIndex,
        IsRewardPhaseIndex, // 1: the lap has ended, and its rewards wait
        TotalRewardCount,   // how many spaces there are
        CurrentPlayCountIndex,
        CheckDayIndex, // on which these rolls were made
        VisitedPositionStartIndex
    };

    BoardGameProgress(const EventDataInfo& event, EventDataSchema& row);

    // --- Rolls of this game day ---
    int32_t GetCurrentPlayCount() const { return plays_.count(); }
    void SaveCurrentPlayCount(int32_t count) { plays_.set(count); }
    // What the next one costs; null for a board without prices.
    const ZozeZizaraTokenData* GetCurrentTokenData() const;
    static bool isPayable(const ZozeZizaraTokenData& token, const TeamInfo& team);
    bool IsNotOverMaxCount() const; // he may roll once more
    // At the present price: how many came before it, and how many it holds for. Zeros when the day's rolls
    // are used up.
    int32_t GetPreviousMaxDayPlayCount() const;
    int32_t GetCurrentMaxDayPlayCount() const;

    // --- The piece ---
    int32_t GetCurrentSpaceCount() const { return board_.spaceCount; }
    int32_t GetCurrentPosition() const;
    void HandleMoveCount(int32_t moveCount); // it goes so many steps

    // --- Rewards ---
    const MailRewardItem* GetIndexRewardInfo(int32_t index) const; // of a space; null for none
    bool GetIsRewardPhase() const { return at(IsRewardPhaseIndex) == 1; }
    std::vector<int32_t> GetVisitedPositionIndexList() const;     // those with a reward, in their order
    std::shared_ptr<RewardInfo> lapReward(uint64_t teamId) const; // of all of them
    int32_t endLap(); // they are taken. Gives the steps that are left

private:
    int32_t at(int32_t pos) const { return row_.getProgressByPos(pos); }
    void set(int32_t pos, int32_t value) { row_.setProgressByPos(pos, value, false); }
    void AddVisitedPositionIndex(int32_t index);

    const EventDataInfo& event_;
    EventDataSchema& row_;
    const ZozeZizaraBoardData& board_;
    DailyPlays plays_;
};

} // namespace game
