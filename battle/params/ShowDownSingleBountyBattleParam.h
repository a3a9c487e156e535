#pragma once

#include "battle/params/ShowDownBattleParam.h"
#include "data/rewards/PriceInfo.h"
#include "records/competition/ShowDownSingleBountyTeamSchema.h"

namespace game {

class RewardInfo;

class ShowDownSingleBountyMember : public ShowDownMember {
public:
    std::shared_ptr<ShowDownSingleBountyTeamSchema> showdownbounty;

    bool is(uint64_t teamId) const override { return showdownbounty && showdownbounty->teamId == teamId; }

protected:
    void syncRow(ISynchronizer& s) override { s.sync("showdownbounty", showdownbounty); }
};

// The battle of all against all for what its players have put into the pot.
class ShowDownSingleBountyBattleParam : public ShowDownBattleParam<ShowDownSingleBountyMember> {
public:
    Maybe<PriceInfo> totalBounty; // the pot

    bool IsGlobalDungeon() const override { return true; }

    // The share of the pot for a place, counted in single precision and at most all of it. Null without a
    // pot, and for a place that gets nothing.
    std::unique_ptr<RewardInfo> GetRewardResult(int32_t position) const;

protected:
    void doSync(ISynchronizer& s) override {
        ShowDownBattleParam::doSync(s);
        s.sync("totalBounty", totalBounty);
    }
};

} // namespace game
