#pragma once

#include <functional>

#include "client/ui/windows/Parts.h"

namespace game {

class ItemIconWidget;
class RewardItem;
struct BattlePassAchievementStatus;

// A task of a pass, with the step that the player is at.
class EventBattlePassMissionItem : public WidgetBase {
public:
    Ref<Label> missionText; // its target, the step's number, how far he is, how far he has to come
    Ref<Slider> progress;
    Ref<Label> pointValue; // that the step earns
    Ref<SceneObject> objProcess, objComplete;

    void initListItem(const BattlePassAchievementStatus& status);
    COMPONENT
};

// What a threshold brings on one of the two tracks.
class EventBattlePassRewardItemSub : public WidgetBase {
public:
    Ref<Label> tmpTxtGoal; // the points that it takes; may be absent
    Ref<ItemIconWidget> rewardIcon;
    Ref<SceneObject> noreward; // shown in its place
    Ref<Button> btnReward;     // takes it
    Ref<SceneObject> btnDisable, btnComplete, markComplete;
    Ref<SceneObject> btnPremiumLock; // over all that while the track is not bought; may be absent

    // Shows a step of the pass. Without a reward there is nothing to receive.
    void initListItem(int32_t point, const RewardItem* rewardItem, bool received, bool available,
                      bool premiumable, std::function<void()> rewardReceive);
    COMPONENT
};

// A line of the pass.
class EventBattlePassRewardItem : public WidgetBase {
public:
    Ref<EventBattlePassRewardItemSub> itemSubNormal, itemSubPremium;
    COMPONENT
};

} // namespace game
