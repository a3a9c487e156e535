/*
 * Fills the window that ends a world boss fight. Set works on its own copy of the reward, merges
 * equal materials there, and hands the copy to two grids, one for items and one for points. The
 * counts that come back decide which parts are visible and how RewardGridSort lays out the items.
 * Either the success or the fail half is active, and picture and message go to that half alone.
 */
#include "client/modes/worldboss/WorldBossResult.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "client/battle/control/IBattleUI.h"
#include "client/inventory/rewards/RewardWidget.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/buttons/EnterKey.h"
#include "client/ui/windows/Window.h"
#include "data/field/kinds/WorldBossData.h"
#include "data/presentation/ImgTable.h"
#include "records/team/items/MaterialSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game {

AUTHORED(WorldBossResult, ResultWindow, success, successBossImg, successMessage, fail, failBossImg,
         failMessage, Btn_ReturnSuccess, Btn_ReturnFailed, itemRewardGrid, pointRewardGrid,
         optional(rewardTitle), optional(rewardMailSentObj), optional(noReward), rtScrollRect)

void WorldBossResult::onCreate() {
    onClick(Btn_ReturnSuccess, [this] { OnReturn(); });
    onClick(Btn_ReturnFailed, [this] { OnReturn(); });
    object()->add<EnterKey>()->buttons = {Btn_ReturnSuccess, Btn_ReturnFailed};
}

// Adds up stacks of the same material. The sums are new objects, because those of the reward may already lie
// in the player's bag.
void WorldBossResult::SumSameMaterials(List<std::shared_ptr<MaterialSchema>>& rewards) {
    auto& all = rewards.edit();
    for (std::size_t i = 0; i < all.size(); ++i) {
        // Holds the type by value, since the entry at i is erased below while the test is still in
        // use.
        const auto isSame = [type = all[i]->type()](const auto& each) { return each->type() == type; };
        if (std::ranges::count_if(all, isSame) < 2) continue;
        const auto sum = std::make_shared<MaterialSchema>(*all[i]);
        sum->num = 0;
        for (const auto& each : all) sum->num += isSame(each) ? each->num : 0;
        std::erase_if(all, isSame);
        // The loop skips nothing by this. Entries before i are already unique, so one goes in
        // front and i + 1 is the first unseen entry. With A, B, A, B the list becomes A, B, B and
        // then B, A, with the sums in it.
        all.insert(all.begin(), sum);
    }
}

void WorldBossResult::Set(bool victory, const WorldBossData& data, bool rewardMailSent,
                          const std::shared_ptr<RewardInfo>& reward, std::function<void()> returned) {
    onReturnToField = std::move(returned);
    std::unique_ptr<RewardInfo> shown;
    if (reward) {
        // Merging changes the list, so it is done on a copy that lives until the grids are filled.
        // Without a reward both grids get null.
        shown = std::make_unique<RewardInfo>(*reward);
        SumSameMaterials(shown->materials);
    }
    using Option = RewardWidget::GridOption;
    const int32_t items = RewardWidget::Set(shown.get(), itemRewardGrid, Option::ItemOnly, true);
    const int32_t points = RewardWidget::Set(shown.get(), pointRewardGrid, Option::PointOnly, true);
    RewardGridSort(items);
    itemRewardGrid->object()->parent()->setActive(items > 0);
    pointRewardGrid->object()->setActive(points > 0);

    if (SoundPlayer::Instance) SoundPlayer::Instance->StopBgmAndAmbient();
    if (IBattleUI::instance) IBattleUI::instance->hideDeath();
    if (MessageWindow::isMessageWindowActive()) MessageWindow::CloseWnd();

    success->setActive(victory);
    fail->setActive(!victory);
    GUIHelper::setSprite(victory ? successBossImg : failBossImg, Data::ImgTable()->getFieldImg(data.id));
    const SpawnPointData* const boss = data.getBoss();
    GUIHelper::setFormat(victory ? successMessage : failMessage,
                         boss ? MonsterDescTool::BuildName(boss->race()) : std::string());
    EngineHelper::setActive(rewardTitle, true);
    EngineHelper::setActive(rewardMailSentObj, rewardMailSent);
    // Says that there is nothing only if no mail was sent either. With 0 items, 0 points and a
    // mail it stays hidden.
    EngineHelper::setActive(noReward, !rewardMailSent && items + points == 0);
}

// Puts the rewards in the middle while they fit. Else the row begins at the left and can be moved.
void WorldBossResult::RewardGridSort(int32_t count) {
    // Width of the row: the cells and the gaps between them, one fewer than the cells. Five cells
    // of 100 need 620 with wide gaps and 572 with narrow ones. A room of 600 therefore takes
    // narrow gaps and stays centred, while one of 560 starts at the left.
    const auto width = [&](float space) {
        const auto cells = static_cast<float>(count);
        return cells * itemRewardGrid->cellSize.x + (cells - 1) * space;
    };
    constexpr float wide = 30, narrow = 18;
    const float room = rtScrollRect->size().x;
    const Vector2 place(count > 0 && room < width(narrow) ? 0 : 0.5f, 0.5f);
    Rect& grid = Rect::of(*itemRewardGrid->object());
    grid.setAnchors(place, place);
    grid.pivot = place;
    if (count > 0) itemRewardGrid->spacing = {room >= width(wide) ? wide : narrow, 0};
}

} // namespace game
