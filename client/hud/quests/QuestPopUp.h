#pragma once

#include <memory>
#include <string>

#include "client/widgets/popups/PopUpBase.h"
#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/layout/Layout.h"

namespace game {

class QuestData;
class QuestInfo;
class RewardInfo;
enum class ApplyRewardResult : int32_t;

// What the player is asked about a quest: to take its reward, another one for the day, or to drop it. He may
// have rewards taken by themselves, a moment after they are shown.
class QuestPopUp : public PopUpBase {
public:
    GAME_NESTED_ENUM(PopUpType, ReceiveReward, DailyQuestAccept, DailyQuestDrop)

    Ref<Label> tmp_chapter, tmp_title;
    Ref<Layout> pointGrid, itemGrid;
    Ref<SceneObject> rewardPoints, rewardItems; // around these lists
    Ref<Layout> layoutRect;                     // around all
    Ref<Button> Btn_Close, Btn_Accept, Btn_Drop, Btn_Receive;
    Ref<Toggle> Btn_mainQuestAutoProgress; // may be absent

    std::shared_ptr<QuestInfo> quest;
    PopUpType popupType{};
    double nextTime = 0;   // of the game, before which no reward is taken by itself
    int32_t delayTime = 2; // seconds

    // It comes in the next frame; not for a quest that the tables do not know.
    void Show(const std::shared_ptr<QuestInfo>& quest, PopUpType popupType);
    void UpdateAll(); // in each frame, also while it is not shown

    void OnAccept();
    void OnDrop();
    void OnReject();
    void OnReceive();
    // Whether there is a reward, and room for it without the temporary bag.
    bool IsCanGetReward() const;
    void ToggleValueChanged(const Toggle& toggle);

    void onCreate() override;
    COMPONENT

private:
    void showRewards(const List<std::string>& rewardIds);
    ApplyRewardResult checkReward() const;
    void receive();

    std::weak_ptr<QuestInfo> refused_; // the server has kept its reward: the player must ask again
};

} // namespace game
