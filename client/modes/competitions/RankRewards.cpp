/*
 * Lists what the ranks and tiers of a week bring. The arena widget gathers its rank rewards from
 * the table when it is first shown and hands them to its base through getRewards. The showdown
 * widget keeps what Set was given and asks for a redraw; InvalidateGrid then fills both grids from
 * the table, along with the player's own rating, rank and tier.
 */
#include "client/modes/competitions/RankRewards.h"

#include <algorithm>

#include "client/modes/RankingWidget.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/values/ColorText.h"
#include "data/modes/ArenaTable.h"

namespace game {

AUTHORED(ClearRewardWidget_Arena, ClearRewardWidget)
AUTHORED(ClearRewardWidget_ShowDownSingle, ClearRewardWidget,
         rows<ClearRewardItem_ShowDownSingle>(gradeRewardGrid), myRating, myRanking, inBattleObj, myTierIcon)
AUTHORED(ClearRewardItem_ShowDownSingle, Component, bg, tierIcon, tmp_tierName, tmp_reward)
AUTHORED(ClearRewardItem_ShowDownSingleByRank, Component, ranking, tmp_reward)

// --- Arena ---

std::string ClearRewardWidget_Arena::GetStringFmt(int32_t rank) {
    // The rank itself is not put in here, only the format for it: rank 1 gets the plain one, rank
    // 10 the same with "~" before it.
    return (rank < 2 ? "" : "~") + LocalStringMgr::getString("formatstr", "rank");
}

void ClearRewardWidget_Arena::Show(bool show) {
    const ArenaData* const arena = show ? Data::ArenaTable()->findArenaData("normal") : nullptr;
    // Filled once and kept, as another pass would add the same ranks again. When hiding, or
    // without data for "normal", the list stays as it is.
    if (arena && rewardsNormal.empty()) {
        for (const ArenaRewardInfo& band : arena->rankRewards) {
            Items items = itemsOf(band.reward);
            // A rank whose reward comes to no items gets no entry.
            if (!items.empty()) rewardsNormal.emplace_back(band.rank, std::move(items));
        }
    }
    // Comes last, so that getRewards already has the list when the base shows the window.
    ClearRewardWidget::Show(show);
}

// --- Showdown ---

void ClearRewardWidget_ShowDownSingle::Set(int32_t rating, uint32_t rank, bool isInBattle) {
    lastWeekRating = rating;
    lastWeekRanking = rank;
    inBattle = isInBattle;
    Invalidate();
}

void ClearRewardWidget_ShowDownSingle::InvalidateGrid() {
    const auto& table = Data::LoadedTable<ShowDownSingleTable>();
    // Both lists are copied, since the table is shared and const while sorting and erasing change
    // them. Ranks go from the best, 1, downwards; equal ones keep their order in the table.
    auto ranks = table.rankRewards;
    std::ranges::stable_sort(ranks, {}, &ShowDownSingleRankReward::rank);
    auto tiers = table.tiers;
    std::erase_if(tiers, [](const auto& tier) { return tier.rewardItemType == ItemType::None; });
    // The tier that needs the highest rating comes first. Those without a reward were dropped
    // above, while a rank without one keeps its row and shows "-".
    std::ranges::stable_sort(tiers, std::greater(), &ShowDownSingleTierData::limitRating);
    grid->SetData<ClearRewardItem_ShowDownSingleByRank>(
        ranks, [](const auto& reward, ClearRewardItem_ShowDownSingleByRank& row) { row.Set(reward); });
    gradeRewardGrid->SetData<ClearRewardItem_ShowDownSingle>(
        tiers, [](const auto& tier, ClearRewardItem_ShowDownSingle& row) { row.Set(tier); });

    GUIHelper::setInt(myRating, lastWeekRating, true);
    GUIHelper::setInt(myRanking, lastWeekRanking, true);
    myRanking->object()->setActive(!inBattle);
    inBattleObj->setActive(inBattle);
    // Null when the rating lies below the first tier, hence the check before the icon is read.
    const ShowDownSingleTierData* const tier = table.GetTier(lastWeekRating, true).second;
    myTierIcon->object()->setActive(tier);
    if (tier) GUIHelper::setSprite(myTierIcon, tier->icon);
}

static std::string nameOf(ItemType reward) {
    return reward == ItemType::None ? "-" : textOf("itemnames", reward);
}

// White for a text that is no colour.
static Color colorOf(const Text& text) {
    const Maybe<Color> color = parseColor(text);
    return color.present() ? *color : Color{1, 1, 1};
}

void ClearRewardItem_ShowDownSingle::Set(const ShowDownSingleTierData& tier) {
    GUIHelper::setSprite(tierIcon, tier.icon);
    bg->color = colorOf(tier.rewardBgColor);
    tmp_tierName->setText(MonsterDescTool::BuildShowDownTier(static_cast<int32_t>(tier.tier)));
    tmp_reward->setText(nameOf(tier.rewardItemType));
}
void ClearRewardItem_ShowDownSingleByRank::Set(const ShowDownSingleRankReward& reward) {
    ranking->Set(static_cast<uint32_t>(reward.rank));
    tmp_reward->setText(nameOf(reward.rewardItemType));
}

} // namespace game
