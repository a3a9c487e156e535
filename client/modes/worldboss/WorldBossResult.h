#pragma once

#include <memory>
#include <vector>

#include "client/modes/ResultWindow.h"
#include "client/ui/windows/Parts.h"
#include "core/containers/Maybe.h"
#include "engine/ui/layout/GridLayout.h"

namespace game {

class MaterialSchema;
class RewardInfo;
class WorldBossData;

// How the fight against a world boss has ended.
class WorldBossResult : public ResultWindow {
public:
    Ref<SceneObject> success, fail;
    Ref<Image> successBossImg, failBossImg;
    Ref<Label> successMessage, failMessage; // with a place for the boss
    Ref<Button> Btn_ReturnSuccess, Btn_ReturnFailed;
    Ref<GridLayout> itemRewardGrid, pointRewardGrid;
    Ref<SceneObject> rewardTitle, rewardMailSentObj, noReward; // or none
    Ref<Rect> rtScrollRect;                                    // where the things are to be seen

    // The reward may be null. What it has twice is one entry then.
    void Set(bool victory, const WorldBossData& data, bool rewardMailSent,
             const std::shared_ptr<RewardInfo>& reward, std::function<void()> returned);
    // What there is twice becomes one entry, at the front.
    static void SumSameMaterials(List<std::shared_ptr<MaterialSchema>>& rewards);

    void onCreate() override;
    COMPONENT

private:
    void RewardGridSort(int32_t count);
};

} // namespace game
