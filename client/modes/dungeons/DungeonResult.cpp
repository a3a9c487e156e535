/*
 * Shows how a dungeon ended, in three windows that share one way of filling reward lists. The
 * caller hands over the outcome and the rewards, and the code switches the matching parts on or
 * off. The helper fill also hides an empty list, and the windows then read that active state to
 * decide on titles, notes and height. The return buttons and the enter key lead to OnReturn.
 */
#include "client/modes/dungeons/DungeonResult.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/view/WorldProxy.h"
#include "client/inventory/rewards/RewardWidget.h"
#include "client/modes/worldboss/WorldBossResult.h"
#include "client/net/session/CurrentBattle.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/buttons/EnterKey.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/layout/RowsHeight.h"
#include "data/field/FieldData.h"
#include "engine/ui/ScrollView.h"
#include "state/rewards/RewardInfo.h"

namespace game {

AUTHORED(DungeonResult, ResultWindow, success, fail, tmp_title, grid, rewardMailSentObj, Btn_ReturnSuccess,
         Btn_ReturnFailed, optional(rewardTitle), optional(rewardGuildRaidText))
AUTHORED(NormalDungeonResult, ResultWindow, completeRewardGrid, nothing, itemGrid, pointGrid, Btn_Return,
         optional(byDice))
AUTHORED(InfTowerDungeonResult, ResultWindow, success, failed, tmp_title, rtScrollRect, itemGrid, pointGrid,
         Btn_Return)

using Option = RewardWidget::GridOption;

// A list with nothing in it is not shown, nor the view in which it moves.
static void fill(GridLayout& grid, const std::shared_ptr<RewardInfo>& reward, Option option) {
    const bool hasAny = RewardWidget::Set(reward.get(), &grid, option, true, true) > 0;
    grid.object()->setActive(hasAny);
    // The parent is looked up because a grid may lie directly in the window; then only the grid
    // itself is switched.
    if (auto* const view = grid.object()->parent()->get<ScrollView>()) view->object()->setActive(hasAny);
}

void DungeonResult::onCreate() {
    onClick(Btn_ReturnSuccess, [this] { OnReturn(); });
    onClick(Btn_ReturnFailed, [this] { OnReturn(); });
    // Both buttons are given to the key, though Set leaves just one of them active.
    object()->add<EnterKey>()->buttons = {Btn_ReturnSuccess, Btn_ReturnFailed};
}

void DungeonResult::Set(bool victory, bool rewardMailSent, const std::shared_ptr<RewardInfo>& reward,
                        std::function<void()> returned) {
    if (SoundPlayer::Instance) SoundPlayer::Instance->StopBgmAndAmbient();
    if (IBattleUI::instance) IBattleUI::instance->hideDeath();
    // Without a world the title keeps the text it had, as there is no field to name.
    if (const WorldProxy* const world = WorldProxy::instance())
        tmp_title->setText(FieldDescTool::buildFieldName(world->fieldData().id));
    // The kind of battle chooses between the two headings, so that exactly one is switched on: the
    // guild text for a guild raid, the usual one otherwise.
    const bool isOfGuild = CurrentBattle::getBattleType() == BattleType::GuildRaid;
    EngineHelper::setActive(rewardTitle, !isOfGuild);
    EngineHelper::setActive(rewardGuildRaidText, isOfGuild);
    success->setActive(victory);
    fail->setActive(!victory);
    Btn_ReturnSuccess->object()->setActive(victory);
    Btn_ReturnFailed->object()->setActive(!victory);
    rewardMailSentObj->setActive(rewardMailSent);
    fill(*grid, reward, Option::All);
    // After a defeat the room for the rewards holds a few words of comfort.
    if (auto* const height = object()->get<RowsHeight>()) height->heightWithout = victory ? 240 : 0;
    // Only stored here. The window does not call it while it is being filled.
    onReturnToField = std::move(returned);
}

void NormalDungeonResult::onCreate() {
    onClick(Btn_Return, [this] { OnReturn(); });
    object()->add<EnterKey>()->buttons = {Btn_Return};
}
void NormalDungeonResult::SetCompleteReward(const std::shared_ptr<RewardInfo>& reward) {
    fill(*completeRewardGrid, reward, Option::All);
    // Reads the state that fill has just set, so it must come after it: the note shows exactly
    // when the list is empty.
    nothing->setActive(!completeRewardGrid->object()->activeSelf());
}
void NormalDungeonResult::SetReward(const std::shared_ptr<RewardInfo>& accumedReward) {
    fill(*itemGrid, accumedReward, Option::ItemOnly);
    fill(*pointGrid, accumedReward, Option::PointOnly);
    // Both grids must be filled before this, because their active state is the answer. One of them
    // with content is enough to keep the title and the full height.
    const bool hasAny = itemGrid->object()->activeSelf() || pointGrid->object()->activeSelf();
    EngineHelper::setActive(byDice, hasAny);
    if (!byDice) return;
    Rect& frame = Rect::of(*object());
    // The full height is taken once, before the first change. Measuring it again after the window
    // was lowered would take the strip off twice.
    if (height_ == 0) height_ = frame.size().y;
    const Vector2 high = frame.toLocal(Rect::of(*byDice).max());
    const Vector2 low = frame.toLocal(Rect::of(*itemGrid->object()->parent()).min());
    // Without rewards the strip from the top of the title to the bottom of the item list's parent
    // is cut off. With a height of 600, high.y 50 and low.y -150, that leaves 600 - 200 = 400;
    // with rewards it is 600 again.
    frame.setSize({frame.size().x, height_ - (hasAny ? 0 : high.y - low.y)});
}

void InfTowerDungeonResult::onCreate() {
    onClick(Btn_Return, [this] { OnReturn(); });
    object()->add<EnterKey>()->buttons = {Btn_Return};
}
void InfTowerDungeonResult::SetReward(int32_t clearedStage, bool win,
                                      const std::shared_ptr<RewardInfo>& accumedReward) {
    success->setActive(win);
    failed->setActive(!win);
    for (Component* const each : {static_cast<Component*>(tmp_title), static_cast<Component*>(rtScrollRect),
                                  static_cast<Component*>(pointGrid)})
        each->object()->setActive(win);
    // After a loss the title, the items and the points are hidden already, so their old contents
    // can stay.
    if (!win) return;
    GUIHelper::setFormat(tmp_title, clearedStage);
    // Stacks are summed in this local object, while the points below are still read from
    // accumedReward. A null reward leaves it as constructed.
    RewardInfo shown; // what several floors have brought of a kind is one stack, at the front
    if (accumedReward) shown = *accumedReward;
    WorldBossResult::SumSameMaterials(shown.materials);
    arrange(RewardWidget::Set(&shown, itemGrid, Option::ItemOnly, true, true));
    fill(*pointGrid, accumedReward, Option::PointOnly);
}

// Centres the rewards, with smaller gaps when there are many. If they do not fit, the row begins at the left
// and can be scrolled.
void InfTowerDungeonResult::arrange(int32_t items) {
    rtScrollRect->object()->setActive(items > 0);
    if (items == 0) return;
    constexpr float wide = 30, narrow = 18;
    const auto count = static_cast<float>(items);
    // There is one gap fewer than there are items. For cells 100 wide and a room of 600, four
    // items need 490 with wide gaps and keep them. Five would need 620, so they get narrow ones
    // and take 572.
    const auto widthWith = [&](float gap) { return itemGrid->cellSize.x * count + gap * (count - 1); };
    const float room = rtScrollRect->size().x;
    itemGrid->spacing.x = widthWith(wide) <= room ? wide : narrow;
    // The row is never narrower than the view. In the same room, five items give 600, while six
    // need 690 even with narrow gaps and reach beyond it.
    Rect::of(*itemGrid->object())
        .setSize({std::max(room, widthWith(itemGrid->spacing.x)), rtScrollRect->size().y});
}

} // namespace game
