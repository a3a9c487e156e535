#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <vector>

#include "client/ui/lists/SmartGrid.h"
#include "data/rewards/RewardItem.h"

namespace game {

class ItemData;
class RewardPoint;

// All that rows of RewardTable can give to the player, for a list without amounts. Boxes and groups are what
// is in them.
class RewardItemProvider : public SmartGrid::IDataProvider {
public:
    // A line of the list.
    struct Elem {
        const ItemData* itemData = nullptr; // of a group
        const RewardItem* rewardItem = nullptr;
    };

    // Shows these rewards, in place of the last ones.
    void Set(const std::vector<std::string>& rewards);
    void Set(const std::string& rewardId) { Set(std::vector{rewardId}); }
    void Set(const std::vector<std::string>& rewardIds, const std::vector<std::string>& rewardIdsByRank,
             const std::vector<std::string>& rewardIds2);
    void Clear();
    const std::vector<Elem>& List() const { return list_; }

    int32_t count() const override { return static_cast<int32_t>(list_.size()); }
    void Set(int32_t idx, SceneObject& obj, bool force) override;

private:
    void AddToList(const std::string& rewardId);
    void addPoint(const RewardPoint& point);

    std::vector<Elem> list_;
    std::deque<RewardItem> items_;  // of the list, which outlives changes of the rows
    std::vector<std::string> open_; // rows that are being listed: one inside itself adds nothing
};

} // namespace game
