#include "client/modes/competitions/MobaResultItemWidget.h"

#include <algorithm>

#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "client/widgets/texts/MonsterDescTool.h"
#include "data/characters/presets/MonsterPresetTable.h"

namespace game {

AUTHORED(MobaResultItemWidget, Component, bgIsMe, tmpRank, tmpKill, tmpDeath, tmpPoint, tmpDamage, avatar,
         damage, optional(imgSelectClassIcon), optional(tmpSelectClassName))

static void showCount(Label& label, int32_t count) {
    if (count == MobaResultItemWidget::notCounted) return label.setText("");
    label.setText(count < 0 ? "-" : GUIHelper::buildInt(count, true));
}

void MobaResultItemWidget::SetData(const ResultData& data) {
    bgIsMe->setActive(data.uid == Session::teamId());
    avatar->SetFighter(data.uid);
    showCount(*tmpRank, data.index < 0 ? data.index : data.index + 1);
    showCount(*tmpKill, data.kill);
    showCount(*tmpDeath, data.death);
    showCount(*tmpPoint, data.point);
    GUIHelper::setInt(tmpDamage, static_cast<int64_t>(data.damage), true);
    damage->setValue(data.DamageRate());
    showClass(data);
}

void MobaResultItemWidget::showClass(const ResultData& data) {
    const auto* const table = Data::MonsterPresetTable();
    const auto* const offered = table ? table->getMonsterPresets(data.contentType) : nullptr;
    if (!offered) return;
    const auto played = std::ranges::find(*offered, data.presetId, &MonsterPresetData::id);
    if (played == offered->end()) return;
    if (imgSelectClassIcon) MonsterDescTool::SetPortraitIcon(imgSelectClassIcon, (*played)->raceType);
    GUIHelper::setText(tmpSelectClassName, MonsterDescTool::BuildName((*played)->raceType));
}

} // namespace game
