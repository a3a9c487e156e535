/*
 * Shows an achievement in two forms: as a line in its list and as a full panel. Both ask
 * AchievementStand for the player's current step, then read the required number and the reward of
 * that same step from the tables. Both receive buttons end in take, which sends the request and
 * itself handles only the refusal for a full bag. What a granted reward changes in the character
 * is done by the reply handlers, not here.
 */
#include "client/events/achievements/AchievementListItem.h"

#include <algorithm>
#include <iterator>

#include "client/inventory/rewards/RewardWidget.h"
#include "client/news/AchievementStand.h"
#include "client/tools/console/MenuOnlyCommands.h"
#include "client/ui/windows/Window.h"
#include "data/items/GradeType.h"
#include "data/quests/AchievementTable.h"
#include "data/rewards/RewardTable.h"
#include "messages/achievements/Achievements.h"

namespace game {

AUTHORED(AchievementListItem, Component, icon, tmp_title, progress, selected, rewards, bgCompleted,
         Btn_Receive, Btn_Img, Btn_RewardComplete)
AUTHORED(AchievementRewardWidget, WidgetBase, tmp_category, tmp_title, tmp_name, items, Btn_Recv)

static void showRewards(Layout* grid, const RewardData* reward) {
    RewardWidget::SetGrid(reward, grid, nullptr, nullptr, RewardWidget::GridOption::All, true);
}
static const RewardData* rewardOf(const AchievementData& data, int32_t step) {
    return Data::RewardTable()->Get(data.getStepReward(step));
}

// A reply without a reward means that the bag has no room for it.
static void take(Component* who, const AchievementData& data) {
    NetMsg::ReceiveAchievementReward request;
    request.achievementId = data.id;
    ask(who, request, [](const NetMsg::ReceiveAchievementReward::Result& reply) {
        if (!reply.reward) Toast::ShowMsg(Toast::Key("achievement.receive.inventoryfull"));
    });
}

// --- In the list ---

// Shows all things, but of the points only the common ones. The detailed view has the others, too.
static void showInLine(Layout* grid, const RewardData* reward) {
    // The table's reward is const, so the shortened list goes into a local copy. For a null reward
    // the copy stays empty, and the grid gets an empty reward instead of null.
    RewardData told;
    if (reward) {
        told.id = reward->id;
        told.items = reward->items;
        // This goes by the order of the enum: types up to and including SkyLight pass. Where a new
        // RewardType is inserted therefore decides whether the list shows it.
        std::ranges::copy_if(reward->points, std::back_inserter(told.points),
                             [](const RewardPoint& each) { return each.type <= RewardType::SkyLight; });
    }
    showRewards(grid, &told);
}

void AchievementListItem::Set(const AchievementData& data, bool isSelected) {
    const AchievementStand stand = AchievementStand::of(data);
    const int32_t required = data.getReqNum(stand.step);
    std::string title = textOf("achievements", data.id);
    if (!stand.isCompleted) title += format("  <color=#33bbff>({0}/{1})</color>", stand.progress, required);
    GUIHelper::setText(tmp_title, title);
    // Both numbers become floats before the division, as 3 of 10 would otherwise give 0 instead of
    // 0.3. A required number of 0 gives an empty bar.
    const float part = required > 0 ? static_cast<float>(stand.progress) / static_cast<float>(required) : 0;
    // Progress can exceed what is required: 12 of 10 gives 1.2 and is cut to 1. A completed entry
    // shows a full bar whatever its numbers are.
    GUIHelper::setValue(progress, stand.isCompleted ? 1 : std::min(part, 1.0f));
    GUIHelper::setSprite(icon, data.icon);
    showInLine(rewards, rewardOf(data, stand.step));
    EngineHelper::setActive(selected, isSelected);
    EngineHelper::setActive(bgCompleted, stand.isCompletable);
    EngineHelper::setActive(Btn_Receive, stand.isCompletable);
    // The middle case, neither waiting nor done. The three stay exclusive as long as a stand is
    // not completable and completed at once.
    EngineHelper::setActive(Btn_Img, !stand.isCompletable && !stand.isCompleted);
    EngineHelper::setActive(Btn_RewardComplete, stand.isCompleted);
    // The handler keeps a reference to data beyond this call, so callers must pass an entry that
    // outlives the line, such as one of the table, and no temporary copy.
    onClick(
        Btn_Receive, [this, &data] { take(this, data); }, "achieve_reward");
}

// --- In full ---

void AchievementRewardWidget::onCreate() {
    // Reads data_ at the click and not now, so this one handler serves whichever entry Set showed
    // last.
    onClick(Btn_Recv, [this] { take(this, *data_); });
    if (!Session::IsManager()) return;
    tmp_name->catchesPointer = true;
    onClick(tmp_name, [this] {
        if (data_ && cheatClick_.click()) AchievementCommand().Execute({toText(data_->id)});
    });
}

// What has to be done, with how much of it.
static std::string describe(const AchievementData& data, int32_t step) {
    const int32_t required = data.getReqNum(step);
    // For this task type the required number is the value of a grade, so the text gets the grade's
    // name instead of a figure.
    const bool isGrade = data.taskType == AchievementTaskType::RareItemGet;
    return textOf("achievementsdetail", data.id,
                  {isGrade ? FormatArg(EnumUtil<GradeType>::ToString(static_cast<GradeType>(required)))
                           : FormatArg(required)});
}

void AchievementRewardWidget::Set(const AchievementData* data) {
    data_ = data;
    EngineHelper::setActive(this, data != nullptr);
    if (!data) return;
    const AchievementStand stand = AchievementStand::of(*data);
    GUIHelper::setText(tmp_category, textOf("achievementcategories", data->category));
    GUIHelper::setText(tmp_name, textOf("achievements", data->id));
    GUIHelper::setText(tmp_title, describe(*data, stand.step));
    showRewards(items, rewardOf(*data, stand.step));
    EngineHelper::setActive(Btn_Recv, stand.isCompletable);
}

} // namespace game
