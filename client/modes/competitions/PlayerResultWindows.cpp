/*
 * Fills the windows that tell a player how his own match has ended. Set switches the parts that
 * fit the result and keeps the caller's way back in onReturnToField, while onCreate ties
 * Btn_Return to OnReturn. The weekly showdown window builds on the bounty one: it has the base's
 * Set fill in victory, place and reward, then compares the records before and after the match to
 * show the change in rating, the place of the match and the tiers.
 */
#include "client/modes/competitions/PlayerResultWindows.h"

#include "client/inventory/rewards/RewardWidget.h"
#include "client/modes/RankingWidget.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/buttons/EnterKey.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/labels/UpdownText.h"
#include "data/modes/ShowDownSingleTable.h"
#include "records/competition/ShowDownSingleTeamSchema.h"

namespace game {

AUTHORED(ArenaResultWindow, ResultWindow, win, lose, draw, tmp_rating, Btn_Return)
AUTHORED(ShowDownSingleBountyResultWindow, ResultWindow, win, lose, ranking, rewardGrid, Btn_Return)
AUTHORED(ShowDownSingleResultWindow, ShowDownSingleBountyResultWindow, rating, getpoint, ratingNewRecord,
         getpointPosition, getpointPositionFailed, tierIcon_before, tierName_before, tier_arrow,
         tierIcon_after, tierName_after)

// --- Arena ---

void ArenaResultWindow::onCreate() {
    onClick(Btn_Return, [this] { OnReturn(); });
    object()->add<EnterKey>()->buttons = {Btn_Return};
}
void ArenaResultWindow::Set(ArenaResult result, int32_t ratingBefore, int32_t ratingAfter,
                            std::function<void()> returned) {
    win->setActive(result == ArenaResult::Win);
    lose->setActive(result == ArenaResult::Lose);
    draw->setActive(result == ArenaResult::Draw);
    tmp_rating->Set(ratingBefore, ratingAfter, result);
    onReturnToField = std::move(returned);
}

// --- Showdown ---

void ShowDownSingleBountyResultWindow::onCreate() {
    onClick(Btn_Return, [this] { OnReturn(false); });
    object()->add<EnterKey>()->buttons = {Btn_Return};
}
void ShowDownSingleBountyResultWindow::Set(bool victory, uint32_t position, const RewardInfo* reward,
                                           std::function<void()> returned) {
    win->setActive(victory);
    lose->setActive(!victory);
    ranking->Set(position);
    RewardWidget::Set(reward, rewardGrid, RewardWidget::GridOption::All, true);
    onReturnToField = std::move(returned);
}

// Takes the place of the base's onCreate without calling it, so Btn_Return gets this one handler
// and no EnterKey is added.
void ShowDownSingleResultWindow::onCreate() {
    onClick(Btn_Return, [this] { OnReturn(); });
}
void ShowDownSingleResultWindow::Set(bool victory, uint32_t position, const RewardInfo* reward,
                                     int32_t getPoint, int32_t season, ShowDownSingleTeamSchema before,
                                     const ShowDownSingleTeamSchema& after, std::function<void()> returned) {
    // `returned` is moved on here and must not be used further down.
    ShowDownSingleBountyResultWindow::Set(victory, position, reward, std::move(returned));
    const int32_t earlier = before.GetRating(season), now = after.GetRating(season);
    GUIHelper::setInt(rating, now, true);
    // Only a loss goes without the plus: from 1200 to 1230 the text starts with "+", and an
    // unchanged rating counts as a gain of 0.
    getpoint->setText((now < earlier ? "" : "+") + GUIHelper::buildInt(now - earlier, true));
    // The record from before the match is asked where these points would stand in it. Places count
    // up to the number of ratings it holds, that one included: with seven, place 7 counts and
    // place 8 shows the failed label.
    const int32_t place = before.GetPosition(season, getPoint);
    const bool counts = place <= static_cast<int32_t>(before.ratings.size());
    ratingNewRecord->setActive(counts);
    getpointPosition->object()->setActive(counts);
    getpointPositionFailed->object()->setActive(!counts);
    GUIHelper::setFormat(getpointPosition, place);
    showTiers(earlier, now);
}

void ShowDownSingleResultWindow::showTiers(int32_t before, int32_t after) {
    const auto& table = Data::LoadedTable<ShowDownSingleTable>();
    // GetTier gives a tier and its data, which is null below the first tier. The name is set
    // either way, but the icon is hidden when there is no data to take it from.
    const auto show = [](const auto& tier, Image& icon, Label& name) {
        name.setText(MonsterDescTool::BuildShowDownTier(static_cast<int32_t>(tier.first)));
        icon.object()->setActive(tier.second);
        if (tier.second) GUIHelper::setSprite(&icon, tier.second->icon);
    };
    const auto old = table.GetTier(before, true), reached = table.GetTier(after, true);
    show(old, *tierIcon_before, *tierName_before);
    show(reached, *tierIcon_after, *tierName_after);
    // A change in either direction counts, as long as the tier reached has data. Who drops below
    // the first tier sees the old tier alone. This has to come after show(), which switches
    // tierIcon_after by itself.
    const bool isNew = old.first != reached.first && reached.second;
    for (SceneObject* const each : {tier_arrow.get(), tierIcon_after->object(), tierName_after->object()})
        each->setActive(isNew);
}

} // namespace game
