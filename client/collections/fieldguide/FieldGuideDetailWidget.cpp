/*
 * Shows one entry of the field guide and asks the server for its reward. Set remembers the entry,
 * and DoInvalidate draws its targets, rewards and button from it and from the player's progress.
 * The entry is borrowed and has to stay alive as long as the widget may draw or submit it, while
 * each reward cell keeps a copy of its reward. A submission checks the progress again before it
 * sends anything.
 */
#include "client/collections/fieldguide/FieldGuideDetailWidget.h"

#include <numeric>

#include "client/collections/FieldGuideDescTool.h"
#include "client/collections/fieldguide/FieldGuideThumbnailWidget.h"
#include "client/hud/MainUI.h"
#include "client/inventory/details/ItemTooltip.h"
#include "client/ui/windows/Window.h"
#include "data/collections/FieldGuideTable.h"
#include "messages/travel/FieldGuide.h"
#include "messages/travel/FieldGuideCheats.h"
#include "state/collections/GuideProgress.h"

namespace game {

AUTHORED(FieldGuideRewardWidget, Component, icon, tmp_count)
AUTHORED(FieldGuideDetailWidget, WidgetBase, tmp_title, rows<FieldGuideThumbnailWidget>(thumbnailGrid),
         rows<FieldGuideRewardWidget>(rewardList), btnSubmitCompleted, optional(dummyImg))

// --- What it gives ---

void FieldGuideRewardWidget::onCreate() {
    GUIHelper::AddLongButtonAndAddListener(object(), {},
                                           [this] {
                                               // A cell that was never filled has no reward, and a
                                               // long press on it does nothing.
                                               if (reward_) explain(*reward_, *object());
                                           },
                                           {});
}

void FieldGuideRewardWidget::Set(const FieldGuideReward& reward) {
    reward_ = std::make_shared<FieldGuideReward>(reward); // the entry may change
    FieldGuideDescTool::applyRewardInfo(icon, &reward);
    GUIHelper::setInt(tmp_count, reward.count, true);
}

void FieldGuideRewardWidget::explain(const FieldGuideReward& reward, SceneObject& place) {
    // Without the main UI there is no tooltip to show it in.
    if (reward.isPointType || !MainUI::instance) return;
    MainUI::instance->itemTooltip.Get(true)->Show(reward.GetItemType(), &place);
}

// --- The entry ---

void FieldGuideDetailWidget::onCreate() {
    onClick(btnSubmitCompleted, [this] { OnSubmitCompleted(); });
    // Whatever is added after this line runs only where the image exists.
    if (!dummyImg) return;
    onClick(dummyImg, [this] {
        // The order matters: click_ is asked only for a manager, so presses by other players
        // aren't counted.
        if (Session::IsManager() && click_.click()) cheat();
    });
}

void FieldGuideDetailWidget::Set(const FieldGuideData* entry) {
    if (!entry) return;
    data_ = entry;
    DoInvalidate();
}

void FieldGuideDetailWidget::DoInvalidate() {
    // A redraw may come before the first Set.
    if (!data_) return;
    tmp_title->setText(FieldGuideDescTool::BuildName(data_->id));
    // The grid gets positions instead of thumbnails, as a cell needs the entry together with its
    // target. Three thumbnails give 0, 1 and 2.
    std::vector<int32_t> targets(data_->thumbnails.size());
    std::iota(targets.begin(), targets.end(), 0);
    thumbnailGrid->SetData<FieldGuideThumbnailWidget>(
        targets, [this](int32_t target, FieldGuideThumbnailWidget& cell) { cell.Set(*data_, target, true); });
    // Pointers into the entry are enough here, because the cells copy what they show.
    std::vector<const FieldGuideReward*> rewards;
    for (const FieldGuideReward& each : data_->rewards) rewards.push_back(&each);
    rewardList->SetData<FieldGuideRewardWidget>(
        rewards, [](const FieldGuideReward* reward, FieldGuideRewardWidget& cell) { cell.Set(*reward); });
    // The button can be unusable for two reasons, and this picks the message for it: the reward
    // was taken already, or the entry isn't finished yet.
    const bool isTaken = mine().isFieldGuideElementRewarded(data_->id);
    GUIHelper::SetInteractable(
        btnSubmitCompleted, GuideProgress::isTakable(mine(), *data_),
        Toast::Key(isTaken ? "fieldguide.already_elementrewarded" : "fieldguide.notreport_elementrewarded"));
}

void FieldGuideDetailWidget::OnSubmitCompleted() {
    if (ContentLocks::get().isLock(ContentLockType::FieldGuide, true)) return;
    // Asked again at the click, since the progress may have changed after the button was drawn.
    // Without this a reward could be requested twice.
    if (!data_ || !GuideProgress::isTakable(mine(), *data_)) return;
    NetMsg::FieldGuide_SubmitCompleted request;
    request.type = data_->type;
    request.id = data_->id;
    // The toast waits for the answer, so it doesn't announce a reward that is only requested.
    ask(this, request, [](const NetMsg::FieldGuide_SubmitCompleted::Result&) {
        Toast::ShowMsg(Toast::Key("fieldguide.elementrewarded"));
    });
}

void FieldGuideDetailWidget::cheat() {
    // For a completed entry there is nothing left to clear, so nothing is sent.
    if (!data_ || mine().isFieldGuideCompleted(data_->id)) return;
    NetMsg::CheatFieldGuideClear request;
    request.id = data_->id;
    ask(this, request);
}

} // namespace game
