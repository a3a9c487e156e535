/*
 * Fills one row of a result list. What a kind of match doesn't count is left blank or hidden, so
 * the same row serves all the lists.
 */
#include "client/modes/competitions/MobaResultItemWidget.h"

#include <algorithm>

#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "core/math/ToInteger.h"
#include "data/characters/presets/MonsterPresetTable.h"

namespace game {

AUTHORED(MobaResultItemWidget, Component, bgIsMe, rank, tmpKill, tmpDeath, tmpPoint, tmpDamage, avatar,
         damage, imgSelectClassIcon, tmpSelectClassName)

static void showCount(Label& label, int32_t count) {
    // Has to come before the test for negative numbers, as notCounted is INT32_MIN: that gives an
    // empty label, -1 a dash and 0 a number.
    if (count == MobaResultItemWidget::notCounted) return label.setText("");
    label.setText(count < 0 ? "-" : GUIHelper::buildInt(count, true));
}

void MobaResultItemWidget::SetData(const ResultData& data) {
    bgIsMe->setActive(data.uid == Session::teamId());
    avatar->SetFighter(data.uid);
    if (EngineHelper::setActive(rank, data.index != notCounted))
        rank->Set(static_cast<uint32_t>(data.index + 1));
    showCount(*tmpKill, data.kill);
    showCount(*tmpDeath, data.death);
    showCount(*tmpPoint, data.point);
    GUIHelper::setInt(tmpDamage, toInteger<int64_t>(data.damage), true);
    // Stays 0 unless damageMax was set in the data beforehand.
    damage->setValue(data.DamageRate());
    SetPreset(data.contentType, data.presetId, *imgSelectClassIcon, *tmpSelectClassName);
}

static const MonsterPresetData* find(ContentType contentType, const std::string& presetId) {
    const auto* const table = Data::MonsterPresetTable();
    // Each kind of match has its own list, and only that one is searched. No table, no list and an
    // unknown id all end in null.
    const auto* const offered = table ? table->getMonsterPresets(contentType) : nullptr;
    if (!offered) return nullptr;
    const auto played = std::ranges::find(*offered, presetId, &MonsterPresetData::id);
    return played == offered->end() ? nullptr : *played;
}

void MobaResultItemWidget::SetPreset(ContentType contentType, const std::string& presetId, Image& icon,
                                     Label& name) {
    const MonsterPresetData* const played = find(contentType, presetId);
    // Set both ways, so a row that is filled again doesn't keep its earlier state.
    icon.object()->setActive(played);
    name.object()->setActive(played);
    if (!played) return;
    MonsterDescTool::SetPortraitIcon(&icon, played->raceType);
    name.setText(MonsterDescTool::BuildName(played->raceType));
}

} // namespace game
