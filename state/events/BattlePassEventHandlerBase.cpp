/*
 * Turns the progress in a player's event row into points, and the points into rewards of two
 * tracks. The pass comes from the table by the event's checkValue, and most questions go through
 * that lookup. MakeRewards only builds what is due and leaves the row alone; ReceiveReward then
 * moves the track's count forward and stores the row. Calling the first again without the second
 * makes the same rewards due again. Premium ownership is judged apart from this, by the purchases
 * of a store entry.
 */
#include "state/events/BattlePassEventHandlerBase.h"

#include "core/random/MersenneTwister.h"
#include "data/events/BattlePassTable.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "records/cash/PurchaseSchema.h"
#include "records/cash/PurchaseSchemaExtensions.h"
#include "records/cash/UserPurchaseInfo.h"
#include "records/events/EventDataSchema.h"
#include "state/TeamInfo.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {

namespace {

// How many rewards of a track were received.
int32_t& receivedCount(EventDataSchema& row, bool isPremium) {
    // A reference, so that ReceiveReward can write through it. The count covers the track from its
    // start: 3 means that indexes 0, 1 and 2 were received.
    return isPremium ? row.rewardedDay : row.day;
}

} // namespace

const class BattlePassData* BattlePassEventHandlerBase::BattlePassData() const {
    const auto* const passes = Data::BattlePassTable();
    // Kept once found. While there is no table or no such pass, each call looks again.
    if (!battlePassData_ && passes) battlePassData_ = passes->Get(info->checkValue);
    return battlePassData_;
}

int32_t BattlePassEventHandlerBase::GetTotalEarnedPoint(const TeamInfo& teamInfo,
                                                        const EventUserInfo& eventUserInfo) const {
    const auto* const pass = BattlePassData();
    const auto row = FindEventDataSchema(teamInfo, eventUserInfo, *info);
    int32_t sum = 0;
    for (int32_t i = 0; pass && i < std::ssize(pass->achievements); ++i) {
        // The place of an achievement in the pass is also its position in the row, so reordering
        // the achievements would give saved progress to the wrong ones. Without a row each counts
        // with progress 0.
        sum += pass->achievements[i].GetEarnedPoint(row ? row->getProgressByPos(i) : 0);
    }
    return sum;
}

int32_t BattlePassEventHandlerBase::GetTotalMaxPoint() const {
    const auto* const pass = BattlePassData();
    if (!pass) return 0;
    // Summed once and then kept. A missing pass returned above, so its 0 isn't kept and a later
    // call can still work out the sum.
    if (maxPoint_ < 0) {
        maxPoint_ = 0;
        for (const BattlePassAchievement& achievement : pass->achievements) {
            maxPoint_ += achievement.GetTotalPoint();
        }
    }
    return maxPoint_;
}

// The entry of the store that opens the second track; null for none.
static const StoreData* premiumEntryOf(const class BattlePassData* pass) {
    const auto* const store = Data::StoreTable();
    return pass && store ? store->Get(pass->premiumStoreId) : nullptr;
}

void BattlePassEventHandlerBase::forgetEarlierPass(const EventDataInfo& event, TeamInfo& team,
                                                   UserPurchaseInfo& purchases) {
    const auto* const passes = Data::BattlePassTable();
    const bool isPass = event.eventType == EventDataType::BattlePass && passes;
    const StoreData* const entry = isPass ? premiumEntryOf(passes->Get(event.checkValue)) : nullptr;
    if (!entry) return;
    const auto forget = [&](const std::shared_ptr<IPurchaseSchema>& record) {
        // Only what was bought before the start goes: with a start at 1000, a record of 999 is
        // cleared and one of 1000 stays.
        if (record && record->time < event.startTime) PurchaseSchemaExtensions::clear(*record);
    };
    forget(team.findPurchase(entry->id));
    forget(purchases.findUserPurchase(entry->id));
}

bool BattlePassEventHandlerBase::IsPremiumAvailable(const TeamInfo& teamInfo,
                                                    const UserPurchaseInfo& userPurchaseInfo,
                                                    const InappPurchaseMgr& inappPurchaseMgr,
                                                    uint32_t curTimeSec) const {
    const StoreData* const entry = premiumEntryOf(BattlePassData());
    return entry &&
           StoreTable::GetPurchasedCount(*entry, teamInfo, userPurchaseInfo, inappPurchaseMgr, curTimeSec)
                   .bought > 0;
}

bool BattlePassEventHandlerBase::IsRewardReceived(const TeamInfo& teamInfo,
                                                  const EventUserInfo& eventUserInfo, bool isPremium,
                                                  int32_t rewardIndex) const {
    const auto row = FindEventDataSchema(teamInfo, eventUserInfo, *info);
    // With 3 received, index 2 is behind the player and index 3 is still to come. Without a row
    // nothing was received.
    return row && rewardIndex < receivedCount(*row, isPremium);
}

bool BattlePassEventHandlerBase::IsRewardAvailable(const TeamInfo& teamInfo,
                                                   const EventUserInfo& eventUserInfo, bool isPremium,
                                                   int32_t rewardIndex) const {
    const auto* const pass = BattlePassData();
    return pass &&
           pass->GetRequiredPoint(isPremium, rewardIndex) <= GetTotalEarnedPoint(teamInfo, eventUserInfo) &&
           !IsRewardReceived(teamInfo, eventUserInfo, isPremium, rewardIndex);
}

std::unique_ptr<RewardInfo> BattlePassEventHandlerBase::MakeRewards(const TeamInfo& teamInfo,
                                                                    const EventUserInfo& eventUserInfo,
                                                                    bool msgIsPremium,
                                                                    int32_t msgRewardIndex) const {
    const auto* const pass = BattlePassData();
    if (!pass) return nullptr;
    // The index comes from a player: it may lie far behind the last reward.
    const auto& track = msgIsPremium ? pass->premiumRewards : pass->freeRewards;
    // For a track of 10 rewards, index 50 becomes 9. An empty track gives -1, and the loop doesn't
    // run.
    const int32_t last = std::min(msgRewardIndex, static_cast<int32_t>(track.size()) - 1);

    std::unique_ptr<RewardInfo> rewards;
    // Goes down from the wanted reward to the first that isn't available. With 3 received and
    // points up to index 4, asking for 4 makes 4 and 3 and stops at 2. Asking for 5 stops at once
    // and gives null, though 3 and 4 are open.
    for (int32_t index = last; index >= 0; --index) {
        if (!IsRewardAvailable(teamInfo, eventUserInfo, msgIsPremium, index)) break;
        const RewardItem* const item = pass->GetReward(msgIsPremium, index);
        // A missing entry is skipped and doesn't end the walk, so earlier rewards are still made.
        if (!item) continue;
        auto reward = std::make_unique<RewardInfo>();
        RewardInfoCreator::createRewardItem(teamInfo, MersenneTwister::instance, *item, *reward);
        // The first reward becomes the result and the later ones are merged into it. It isn't
        // created in advance, so that null can tell that there was nothing.
        if (rewards) {
            rewards->Merge(reward.get());
        } else {
            rewards = std::move(reward);
        }
    }
    return rewards;
}

std::shared_ptr<EventDataSchema> BattlePassEventHandlerBase::ReceiveReward(TeamInfo& teamInfo,
                                                                           EventUserInfo& eventUserInfo,
                                                                           bool isPremium,
                                                                           int32_t rewardIndex) const {
    const auto row = FindOrCreateEventDataSchema(teamInfo, eventUserInfo);
    int32_t& received = receivedCount(*row, isPremium);
    // The count never goes back: after 5 received rewards, index 2 leaves it at 5, while index 7
    // raises it to 8.
    received = std::max(received, rewardIndex + 1);
    // The row may have just been created, and is then held by nobody until this hands it over.
    UpdateEventDataSchema(teamInfo, eventUserInfo, *info, row);
    return row;
}

} // namespace game
