#pragma once

#include "battle/params/ShowDownBattleParam.h"
#include "records/competition/ShowDownSingleTeamSchema.h"

namespace game {

class ShowDownSingleMember : public ShowDownMember {
public:
    std::shared_ptr<ShowDownSingleTeamSchema> showdown;

    bool is(uint64_t teamId) const override { return showdown && showdown->teamId == teamId; }

protected:
    void syncRow(ISynchronizer& s) override { s.sync("showdown", showdown); }
};

// The weekly battle of all against all.
class ShowDownSingleBattleParam : public ShowDownBattleParam<ShowDownSingleMember> {
public:
    // What a place is worth: 1 for the last one, and one more for each place above.
    int32_t GetRewardPoint(int32_t position) const {
        return static_cast<int32_t>(members.size()) - position + 1;
    }
};

} // namespace game
