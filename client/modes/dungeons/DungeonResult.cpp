#include "client/modes/dungeons/DungeonResult.h"

#include "client/app/sound/SoundPlayer.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/view/WorldProxy.h"
#include "client/inventory/rewards/RewardWidget.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/texts/FieldDescTool.h"
#include "data/field/FieldData.h"

namespace game {

AUTHORED(DungeonResult, ResultWindow, success, fail, tmp_title, grid, rewardMailSentObj, Btn_ReturnSuccess,
         Btn_ReturnFailed)
AUTHORED(NormalDungeonResult, ResultWindow, completeRewardGrid, itemGrid, pointGrid, Btn_Return)
AUTHORED(InfTowerDungeonResult, ResultWindow, success, failed, tmp_title, itemGrid, pointGrid, Btn_Return)

using Option = RewardWidget::GridOption;

void DungeonResult::onCreate() {
    onClick(Btn_ReturnSuccess, [this] { OnReturn(); });
    onClick(Btn_ReturnFailed, [this] { OnReturn(); });
}

void DungeonResult::Set(bool victory, bool rewardMailSent, const std::shared_ptr<RewardInfo>& reward,
                        std::function<void()> returned) {
    if (SoundPlayer::Instance) SoundPlayer::Instance->StopBgmAndAmbient();
    if (IBattleUI::instance) IBattleUI::instance->hideDeath();
    if (const WorldProxy* const world = WorldProxy::instance())
        tmp_title->setText(FieldDescTool::buildFieldName(world->fieldData().id));
    success->setActive(victory);
    fail->setActive(!victory);
    Btn_ReturnSuccess->object()->setActive(victory);
    Btn_ReturnFailed->object()->setActive(!victory);
    rewardMailSentObj->setActive(rewardMailSent);
    RewardWidget::Set(reward.get(), grid, Option::All, true);
    onReturnToField = std::move(returned);
}

void NormalDungeonResult::onCreate() {
    onClick(Btn_Return, [this] { OnReturn(); });
}
void NormalDungeonResult::SetCompleteReward(const std::shared_ptr<RewardInfo>& reward) {
    RewardWidget::Set(reward.get(), completeRewardGrid, Option::All, true);
}
void NormalDungeonResult::SetReward(const std::shared_ptr<RewardInfo>& accumedReward) {
    RewardWidget::Set(accumedReward.get(), itemGrid, Option::ItemOnly, true);
    RewardWidget::Set(accumedReward.get(), pointGrid, Option::PointOnly, true);
}

void InfTowerDungeonResult::onCreate() {
    onClick(Btn_Return, [this] { OnReturn(); });
}
void InfTowerDungeonResult::SetReward(int32_t clearedStage, bool win,
                                      const std::shared_ptr<RewardInfo>& accumedReward) {
    success->setActive(win);
    failed->setActive(!win);
    GUIHelper::setFormat(tmp_title, clearedStage);
    RewardWidget::Set(accumedReward.get(), itemGrid, Option::ItemOnly, true, true);
    RewardWidget::Set(accumedReward.get(), pointGrid, Option::PointOnly, true);
}

} // namespace game
