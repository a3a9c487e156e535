#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/WidgetBase.h"
#include "data/rewards/RewardItem.h"
#include "engine/ui/Label.h"

namespace game {

class RewardPoint;

// What a mode of battle gives: a row for each rank, floor or tier. A mode derives from it and says which.
class ClearRewardWidget : public WidgetBase {
public:
    using Items = std::vector<RewardItem>;
    using Rewards = std::vector<std::pair<int32_t /*key*/, Items>>; // a rank, a floor

    Ref<SmartGrid> grid;

    // What players see of a row of RewardTable: its things and, behind them, its points as things. Groups, of
    // which nobody knows what they bring, and what other classes get are left out.
    static Items rewardValidate(const Items& items, const std::vector<RewardPoint>& points);
    static Items itemsOf(const std::string& rewardId); // the same; nothing for an unknown row

    void DoInvalidate() override; // the grid begins at getInitPos
    COMPONENT

protected:
    virtual Rewards getRewards() { return {}; }
    virtual int32_t getInitPos() { return 0; }  // of a row
    virtual int32_t getCleared() { return -1; } // the highest key that is done, -1 for none
    // The title of a row, with a place for its key.
    virtual std::string getStringFmt(int32_t /*key*/) { return {}; }
    virtual void InvalidateGrid();
};

// A row of a ClearRewardWidget.
class ClearRewardItem : public Component {
public:
    Ref<SceneObject> cleared, notclear; // one of them; either may be absent, as the title
    Ref<Label> tmp_title;
    Ref<SmartGrid> grid;

    void Set(int32_t key, const ClearRewardWidget::Items& items, const std::string& fmt, int32_t clearIdx);
    COMPONENT
};

} // namespace game
