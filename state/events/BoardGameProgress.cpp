/*
 * Moves a piece around a board and keeps all of its state in the numbers of one event row.
 * HandleMoveCount adds the steps, notes the spaces where the piece rests and, at the start space,
 * opens the reward phase. The caller then collects lapReward, calls endLap and moves the piece by
 * the steps that it gives. The rolls are counted in the same row, through DailyPlays, which begins
 * again at 0 on a new day.
 */
#include "state/events/BoardGameProgress.h"

#include <algorithm>

#include "data/framework/Data.h"
#include "records/mail/MailRewardItem.h"
#include "records/mail/MailSchema.h"
#include "state/TeamInfo.h"
#include "state/rewards/RewardInfo.h"

namespace game {

// A lap has no more; where he rests after that gives nothing.
static constexpr int32_t mostVisited =
    EventDataSchema::MaxProgressSlotCount - BoardGameProgress::VisitedPositionStartIndex;

BoardGameProgress::BoardGameProgress(const EventDataInfo& event, EventDataSchema& row)
    : event_(event),
      row_(row),
      board_(Data::LoadedTable<ZozeZizaraTable>().FindBoardData(event.checkValue)),
      plays_(row, CurrentPlayCountIndex, CheckDayIndex) {}

// --- Rolls ---

const ZozeZizaraTokenData* BoardGameProgress::GetCurrentTokenData() const {
    // GetCurrentToken gives a reference, so a board without prices has to be caught before it.
    return board_.tokenData.empty() ? nullptr : &board_.GetCurrentToken(GetCurrentPlayCount());
}

bool BoardGameProgress::isPayable(const ZozeZizaraTokenData& token, const TeamInfo& team) {
    const RewardType points = ZozeZizaraTable::GetRewardType(token.itemType);
    // A price is paid either in points or in materials from the bag, depending on its item type.
    return points != RewardType::None
               ? team.hasPoint(points, token.count)
               : team.inventory.hasMaterial(static_cast<int32_t>(token.itemType), token.count);
}

bool BoardGameProgress::IsNotOverMaxCount() const {
    const auto* const token = GetCurrentTokenData();
    return token && GetCurrentPlayCount() < token->playCount;
}

int32_t BoardGameProgress::GetPreviousMaxDayPlayCount() const {
    return board_.GetPreviousAndCurrentMaxPlayCount(GetCurrentPlayCount()).first;
}
int32_t BoardGameProgress::GetCurrentMaxDayPlayCount() const {
    const auto [from, to] = board_.GetPreviousAndCurrentMaxPlayCount(GetCurrentPlayCount());
    // The table gives running totals: from 3 to 10 means that this price holds for 7 rolls.
    return to - from;
}

// --- The piece ---

int32_t BoardGameProgress::GetCurrentPosition() const {
    const int32_t position = at(CurrentPositionIndex);
    // A stored position that isn't on this board counts as the start.
    return position > 0 && position < board_.spaceCount ? position : 0;
}

void BoardGameProgress::HandleMoveCount(int32_t moveCount) {
    // This also keeps the remainder below from dividing by 0.
    if (moveCount <= 0 || board_.spaceCount <= 0) return;
    const auto next = static_cast<int32_t>((int64_t{GetCurrentPosition()} + moveCount) % board_.spaceCount);
    // The position is always below spaceCount, so the remainder is smaller than the steps exactly
    // when the piece reached or passed the start. On 20 spaces, 5 steps from 10 give 15 and the
    // lap goes on; 5 steps from 17 give 2, so the piece waits at 0 with 2 steps left.
    const bool endsLap = next < moveCount;
    set(CurrentPositionIndex, endsLap ? 0 : next);
    // Landing exactly on the start counts as resting there, still in this lap. When steps are
    // left, the space they lead to isn't noted yet.
    if (!endsLap || next == 0) AddVisitedPositionIndex(next);
    if (!endsLap) return;
    set(LeftMoveIndex, next);
    set(IsRewardPhaseIndex, 1);
}

// --- Rewards ---

const MailRewardItem* BoardGameProgress::GetIndexRewardInfo(int32_t index) const {
    const auto found =
        std::ranges::find_if(*event_.rewards, [=](const auto& unit) { return unit && unit->pos == index; });
    const MailRewardItem* const item = found == event_.rewards->end() ? nullptr : (*found)->rewardItem.get();
    // An item with an empty type counts as no reward.
    return item && !item->type.empty() ? item : nullptr;
}

void BoardGameProgress::AddVisitedPositionIndex(int32_t index) {
    const auto count = static_cast<int32_t>(GetVisitedPositionIndexList().size());
    if (count >= mostVisited || !GetIndexRewardInfo(index)) return;
    set(VisitedPositionStartIndex + count, index);
    set(TotalRewardCount, count + 1);
}

std::vector<int32_t> BoardGameProgress::GetVisitedPositionIndexList() const {
    std::vector<int32_t> spaces;
    // The count comes from the row, so it is limited before it is used to read positions.
    const int32_t count = std::min(at(TotalRewardCount), mostVisited);
    for (int32_t i = 0; i < count; ++i) spaces.push_back(at(VisitedPositionStartIndex + i));
    return spaces;
}

std::shared_ptr<RewardInfo> BoardGameProgress::lapReward(uint64_t teamId) const {
    const auto all = std::make_shared<RewardInfo>();
    for (const int32_t space : GetVisitedPositionIndexList()) {
        const MailRewardItem* const item = GetIndexRewardInfo(space);
        // The rewards are looked up anew in the event, so a noted space may have none by now.
        if (item) all->Merge(MailSchema::exConvertToRewardInfo(*item, teamId).get());
    }
    return all;
}

int32_t BoardGameProgress::endLap() {
    const int32_t left = at(LeftMoveIndex);
    // Setting the count to 0 empties the list of visited spaces, so lapReward must be called
    // before. The steps are read first, as they are cleared too.
    for (const int32_t pos : {LeftMoveIndex, IsRewardPhaseIndex, TotalRewardCount}) set(pos, 0);
    return left;
}

} // namespace game
