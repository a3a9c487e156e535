#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/inventory/rewards/RewardEntries.h"
#include "core/containers/Maybe.h"
#include "engine/ui/layout/Layout.h"

namespace game {

class GridLayout;
class RewardData;
class RewardInfo;
template <class K, class V>
class Dictionary;

// Fills lists with what a player gets. Absent grids, icons, labels and rewards are no error.
//
//     RewardWidget::Set(reply.reward.get(), grid, RewardWidget::GridOption::All, true);
//     RewardWidget::SetGrid(quest.rewardIds, grid, nullptr, nullptr, RewardWidget::GridOption::All, true);
//     RewardWidget::SetSmartGrid(reply.reward.get(), smartGrid, true); // however long
class RewardWidget {
public:
    GAME_NESTED_ENUM(GridOption, ItemOnly, PointOnly, All)
    GAME_NESTED_ENUM(RewardPointType, NoBg, WithBg)

    // --- What rows of RewardTable promise. They give how many entries are new ---
    static int32_t SetGrid(const std::string& rewardid, Layout* grid, Label* rewardName, Label* rewardText,
                           GridOption option);
    static int32_t SetGrid(const List<std::string>& rewardid, Layout* grid, Label* rewardName,
                           Label* rewardText, GridOption option, bool clearGrid);
    static int32_t SetGrid(const RewardData* reward, Layout* grid, Label* rewardName, Label* rewardText,
                           GridOption option, bool clearGrid, const SceneObject* background = nullptr);
    static int32_t SetGridItems(const RewardData* reward, Layout* grid) {
        return SetGrid(reward, grid, nullptr, nullptr, GridOption::ItemOnly, true);
    }
    static int32_t SetGridPoints(const RewardData* reward, Layout* grid) {
        return SetGrid(reward, grid, nullptr, nullptr, GridOption::PointOnly, true);
    }

    // Each entry on a copy of that ground, which is in the grid itself and gets hidden.
    static int32_t SetGridWithBG(const List<std::string>& rewardid, Layout* grid, SceneObject* background,
                                 Label* rewardName, Label* rewardText, GridOption option, bool clearGrid);
    // Only the points of all rows, in place of what was there: each kind once. Without a row nothing happens.
    static int32_t SetPointGrid(const List<std::string>& rewardid, Layout* grid);

    // --- What the server has given ---
    static int32_t Set(const RewardInfo* reward, Layout* grid, GridOption option, bool clearGrid,
                       bool mergeItemsByType = false);
    // Adds these to what the grid shows.
    static void Set(const std::vector<std::shared_ptr<RewardInfo>>& rewards, Layout* grid, GridOption option);
    // Of points only their icons, and no experience or bought crystals.
    static void SetSmartGrid(const RewardInfo* reward, SmartGrid* smartGrid, bool mergeItemsByType);

    // --- Plain lists ---
    // How many there are of each item type.
    static int32_t SetGrid(const Dictionary<int32_t, int32_t>& materials, Layout* grid, bool clearGrid,
                           const SceneObject* background = nullptr);
    static int32_t SetGrid(const std::vector<ItemType>& itemTypes, Layout* grid, bool clearGrid,
                           const SceneObject* background = nullptr);
    // Up to three kinds, of which None is left out, in place of what was there.
    static void SetGridPoints(Layout* grid, RewardType type1, int64_t val1, RewardType type2, int64_t val2,
                              RewardType type3, int64_t val3);

    // --- The first thing alone ---
    static void Set(const RewardData* reward, ItemIconWidget* rewardIcon, Label* rewardName,
                    Label* rewardText);
    static void Set(const RewardData* reward, Image* icon, Label* num);
    static void Set(const RewardItem* rewardItem, Image* icon, Label* num);
    static void Set(const RewardInfo* reward, Image* rewardIcon, Label* rewardName, Label* rewardText);

    static void ClearGrid(Layout* grid, const SceneObject* except = nullptr);
    static Rect& SetSize(const GridLayout& grid, int32_t col, int32_t row); // as large as so many cells need
};

} // namespace game
