#pragma once

#include <memory>

#include "client/modes/ResultWindow.h"
#include "client/ui/windows/Parts.h"
#include "engine/ui/layout/GridLayout.h"

namespace game {

class RewardInfo;

// How most dungeons end.
class DungeonResult : public ResultWindow {
public:
    Ref<SceneObject> success, fail;
    Ref<Label> tmp_title;                              // the field
    Ref<GridLayout> grid;                              // what he gets
    Ref<SceneObject> rewardMailSentObj;                // it comes by mail
    Ref<SceneObject> rewardTitle, rewardGuildRaidText; // over it, the latter for a guild's; may be absent
    Ref<Button> Btn_ReturnSuccess, Btn_ReturnFailed;

    // The reward may be null.
    void Set(bool victory, bool rewardMailSent, const std::shared_ptr<RewardInfo>& reward,
             std::function<void()> returned);

    void onCreate() override;
    COMPONENT
};

// Of a normal dungeon, which nobody loses.
class NormalDungeonResult : public ResultWindow {
public:
    Ref<GridLayout> completeRewardGrid;  // for its end
    Ref<SceneObject> nothing;            // says why there is none
    Ref<GridLayout> itemGrid, pointGrid; // what the player has won on his way
    Ref<SceneObject> byDice;             // their title; or none
    Ref<Button> Btn_Return;

    void SetCompleteReward(const std::shared_ptr<RewardInfo>& reward); // or null
    void SetReward(const std::shared_ptr<RewardInfo>& accumedReward);  // the window is lower without any

    void onCreate() override;
    COMPONENT

private:
    float height_ = 0; // with all lists, once it was needed
};

// Of a climb in the infinite tower.
class InfTowerDungeonResult : public ResultWindow {
public:
    Ref<SceneObject> success, failed; // the best of this week, or not
    Ref<Label> tmp_title;             // the stage
    Ref<GridLayout> itemGrid, pointGrid;
    Ref<Rect> rtScrollRect; // through which the items are seen
    Ref<Button> Btn_Return;

    void SetReward(int32_t clearedStage, bool win, const std::shared_ptr<RewardInfo>& accumedReward);

    void onCreate() override;
    COMPONENT

private:
    void arrange(int32_t items);
};

} // namespace game
