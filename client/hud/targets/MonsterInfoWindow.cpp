/*
 * Fills the window of one monster from the MonsterInfo it was opened with, joined with two table
 * rows: the character row for its kind and the spawn row for its rewards. Without a MonsterInfo
 * nothing is changed.
 */
#include "client/hud/targets/MonsterInfoWindow.h"

#include "client/inventory/rewards/RewardEntries.h"
#include "client/inventory/rewards/RewardItemProvider.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/HeroPortraitWidget.h"
#include "data/characters/ChrData.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(MonsterInfoWindow, WidgetWindow, portrait, tmp_name, tmp_level, tmp_tribe, tmp_attproperty,
         tmp_specialability, rows<RewardWidget_Item>(rewardGrid))

void MonsterInfoWindow::DoInvalidate() {
    const auto info = getParam<std::shared_ptr<MonsterInfo>>();
    if (!info) return;
    const ChrData* const row = Data::GetChrData(info->raceType);
    portrait->Set(info->raceType, false);
    tmp_name->setText(MonsterDescTool::BuildName(info->raceType));
    tmp_level->setText(toText(info->level));
    // A race without a row leaves the kind empty, while the rest is still filled.
    tmp_tribe->setText(row ? MonsterDescTool::BuildRaceGroupName(toText(row->raceGroupType)) : "");
    tmp_attproperty->setText(MonsterDescTool::BuildMagicAttrName(*info));
    tmp_specialability->setText("-----");

    // A new provider each time, so no rewards of an earlier monster remain. Without a spawn row
    // the grid gets it empty.
    const auto drops = std::make_shared<RewardItemProvider>();
    const SpawnInfoData* const spawn = Data::SpawnInfoTable()->Get(info->spawnInfoId.get());
    if (spawn) drops->Set(*spawn->rewardIds, *spawn->rewardIdsByRank, {});
    rewardGrid->SetData(drops, true);
}

} // namespace game
