#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "core/containers/Maybe.h"
#include "engine/ui/Layout.h"

namespace game {

class GridLayout;
class PointElem;
class RewardData;
class RewardInfo;

// One kind of points in a list of rewards.
class RewardWidget_Point : public Component {
public:
    Ref<Label> amount;
    Ref<Image> icon;           // may be absent where the template has the picture
    Ref<SceneObject> received; // a mark that the player has it already; may be absent

    void Set(RewardType type, int64_t amt) { Set(type, amt, amt); }
    void Set(RewardType type, int64_t min, int64_t max);
    void SetReceived(bool val);

    bool IsMergeable(RewardType type) const { return type == type_; }
    void AddPoint(int64_t num) { Set(type_, min_ + num, max_ + num); }
    COMPONENT

private:
    RewardType type_{-1};
    int64_t min_ = 0, max_ = 0;
};

// One thing in a list of rewards.
class RewardWidget_Item : public Component {
public:
    Ref<ItemIconWidget> icon;

    void Set(const std::shared_ptr<MaterialSchema>& mat);
    void Set(const std::shared_ptr<ItemSchema>& item, int32_t count); // from 2 on only its type, and how many
    void Set(const std::shared_ptr<PetSchema>& pet) { icon->Set(pet); }
    void Set(const std::shared_ptr<VehicleSchema>& veh) { icon->Set(veh); }
    void Set(const PointElem& point); // without the amount
    void Set(ItemType itemType, int32_t min, int32_t max);
    void Set(const RewardItem& item, bool noCount);

    bool IsMergeable(const RewardItem& item) const;
    void AddMaterialNum(int32_t num);
    COMPONENT
};

// Fills lists with what a player gets. Absent grids, icons, labels and rewards are no error.
//
//     RewardWidget::Set(reply.reward.get(), grid, RewardWidget::GridOption::All, true);
//     RewardWidget::SetGrid(quest.rewardIds, grid, nullptr, nullptr, RewardWidget::GridOption::All, true);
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
                           GridOption option, bool clearGrid);

    // Each entry on a copy of that ground, which is in the grid itself and gets hidden.
    static int32_t SetGridWithBG(const List<std::string>& rewardid, Layout* grid, SceneObject* background,
                                 Label* rewardName, Label* rewardText, GridOption option, bool clearGrid);
    // Only the points of all rows, in place of what was there: each kind once. Without a row nothing happens.
    static int32_t SetPointGrid(const List<std::string>& rewardid, Layout* grid);

    // --- What the server has given ---
    static int32_t Set(const RewardInfo* reward, Layout* grid, GridOption option, bool clearGrid,
                       bool mergeItemsByType = false);

    // --- The first thing alone ---
    static void Set(const RewardData* reward, ItemIconWidget* rewardIcon, Label* rewardName,
                    Label* rewardText);
    static void Set(const RewardData* reward, Image* icon, Label* num);
    static void Set(const RewardItem* rewardItem, Image* icon, Label* num);

    static void ClearGrid(Layout* grid, const SceneObject* except = nullptr);
    static Rect& SetSize(const GridLayout& grid, int32_t col, int32_t row); // as large as so many cells need
};

} // namespace game
